#pragma once

#include <map>
#include <string>

/// The settings of one INI file, as texts. Section and name are found without regard to case. Repeated names and
/// indented lines that continue a value join with a line break.
class INIReader {
public:
    explicit INIReader(const std::string& path);

    /// 0, or the number of the first bad line; empty lines are not counted.
    int ParseError() const { return error; }
    /// An absent name gives the default, an empty value is a value.
    std::string Get(const std::string& section, const std::string& name, const std::string& defaultValue) const;
    /// "0x1F" and "010" are read as hexadecimal and octal.
    int64_t GetInteger(const std::string& section, const std::string& name, int64_t defaultValue) const;
    double GetReal(const std::string& section, const std::string& name, double defaultValue) const;
    bool GetBoolean(const std::string& section, const std::string& name, bool defaultValue) const;

private:
    static int ValueHandler(void* reader, const char* section, const char* name, const char* value);

    int error = 0;
    std::map<std::string, std::string> values; // by lower-case "section.name"
};
