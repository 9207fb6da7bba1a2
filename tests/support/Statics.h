#pragma once

#include <map>
#include <string>

/// The game's variables that live as long as the process, by name, with their bytes: what a login does not end by
/// itself. Constants and the 2D layer's own are left out.
std::map<std::string, std::string> copyStatics();
