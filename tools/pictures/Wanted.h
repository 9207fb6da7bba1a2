#pragma once

#include <filesystem>
#include <map>
#include <string>

struct Picture {
    int width = 0; // 0 = what its kind has
    int height = 0;
    std::string shows; // words that count in place of its name
    std::string text; // written on it
    std::string line; // of the list that names it, as "mail.pictures:3" with its folder
};

/// The pictures that layouts and code name, each in the file or the sheet that it is looked for in.
struct Wanted {
    std::map<std::string, Picture> files;
    std::map<std::string, std::map<std::string, Picture>> sheets; // by the path of the ".plist"
};

/// Reads `root`/sample/res and `root`/Classes. Throws where a list cannot be followed.
Wanted findWanted(const std::filesystem::path& root);
