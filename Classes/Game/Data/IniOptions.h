#pragma once

#include "Game/Data/INIReader.h"

#include <memory>
#include <string>

/// Settings that are looked up by section and name. Before the first load every one is empty or 0, whatever the
/// default.
class IniOptions {
public:
    std::string GetString(const std::string& section, const std::string& name, const std::string& defaultValue) const;
    int GetInteger(const std::string& section, const std::string& name, int defaultValue) const;
    float GetReal(const std::string& section, const std::string& name, float defaultValue) const;
    bool GetBoolean(const std::string& section, const std::string& name, bool defaultValue) const;

protected:
    /// A missing file counts as an empty one.
    bool readFile(const char* name);

    std::unique_ptr<INIReader> reader;
};
