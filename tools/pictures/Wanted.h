#pragma once

#include <filesystem>
#include <map>
#include <string>

struct PictureSize {
    int width = 0; // 0 = what its kind has
    int height = 0;
};

/// The pictures that layouts and code name, each in the file or the sheet that it is looked for in.
struct Wanted {
    std::map<std::string, PictureSize> files;
    std::map<std::string, std::map<std::string, PictureSize>> sheets; // by the path of the ".plist"
};

/// Reads `root`/sample/res and `root`/Classes.
Wanted findWanted(const std::filesystem::path& root);
