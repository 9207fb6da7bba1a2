#pragma once

#include "engine/file/Files.h"

#include <set>

namespace engine {

/// Names that led to nothing usable. Such a search asks every package and folder, so it is made, and logged, once
/// until files are written or packages change.
class MissingFiles {
public:
    bool contains(std::string_view name)
    {
        if (const unsigned now = files::lookupGeneration(); now != generation) {
            generation = now;
            names.clear();
        }
        return names.contains(name);
    }
    void add(std::string_view name) { names.emplace(name); } // after contains()

private:
    std::set<std::string, std::less<>> names;
    unsigned generation = 0;
};

} // namespace engine
