#pragma once

#include <ctime>
#include <string>

/// The sample game's folder, built beside the programs: its packages lie where the client looks for them.
std::string sampleFolder(); // ends with "/"

/// Lets the file layer read the sample game and write to this folder. Packages of an older build that an earlier run
/// copied there are dropped: the client would only notice another size. The dated tables are moved to `now`. False when
/// the folder can't be written; the log names it.
bool useSample(const std::string& writableFolder, std::time_t now = std::time(nullptr));
