/*
 * Forwards typed lookups to the INIReader of the file loaded last and narrows its 64-bit and
 * double results to int and float.
 */
#include "Game/Data/IniOptions.h"

#include "engine/file/Files.h"

bool IniOptions::readFile(const char* name)
{
    // A new load replaces the reader, so settings of an earlier file are dropped, not merged.
    reader = std::make_unique<INIReader>(engine::files::fullPath(name));
    // A bad line gives a positive number and still counts as loaded; only a negative result is a
    // failure.
    return reader->ParseError() >= 0;
}

std::string IniOptions::GetString(
    const std::string& section, const std::string& name, const std::string& defaultValue) const
{
    return reader ? reader->Get(section, name, defaultValue) : "";
}

int IniOptions::GetInteger(const std::string& section, const std::string& name, int defaultValue) const
{
    return reader ? static_cast<int>(reader->GetInteger(section, name, defaultValue)) : 0;
}

float IniOptions::GetReal(const std::string& section, const std::string& name, float defaultValue) const
{
    return reader ? static_cast<float>(reader->GetReal(section, name, defaultValue)) : 0;
}

bool IniOptions::GetBoolean(const std::string& section, const std::string& name, bool defaultValue) const
{
    return reader && reader->GetBoolean(section, name, defaultValue);
}
