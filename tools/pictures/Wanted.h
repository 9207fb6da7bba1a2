#pragma once

#include <filesystem>
#include <map>
#include <string>

struct Picture {
    int width = 0; // 0 = what its kind has
    int height = 0;
    std::string shows; // words that count in place of its name
    std::string text; // written on it
};

/// The pictures that layouts and code name, each in the file or the sheet that it is looked for in.
struct Wanted {
    std::map<std::string, Picture> files;
    std::map<std::string, std::map<std::string, Picture>> sheets; // by the path of the ".plist"
};

/// Reads `root`/sample/res and `root`/Classes.
Wanted findWanted(const std::filesystem::path& root);
