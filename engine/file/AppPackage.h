#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

namespace engine {
class ZipReader;
}

namespace engine::files {

/// The application as a phone installs it: a zip archive, whose files are read where they lie, from any thread.
class AppPackage {
public:
    explicit AppPackage(const std::string& path);
    ~AppPackage();
    AppPackage(const AppPackage&) = delete;
    AppPackage& operator=(const AppPackage&) = delete;

    int64_t size(const std::string& name) const; // -1 = not there
    /// At the beginning of that file. Null when it is missing or damaged.
    std::unique_ptr<ZipReader> open(const std::string& name) const;

private:
    struct Entry {
        uint64_t place;
        int64_t size;
    };
    std::string_view archive; // mapped, not read: it may be larger than the memory
    std::unordered_map<std::string, Entry> entries;
};

} // namespace engine::files
