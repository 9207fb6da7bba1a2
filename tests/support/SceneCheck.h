#pragma once

#include <string>
#include <vector>

/// Compares what stands on the battle board or on a map with what the client knows: nobody stands there twice, and no
/// figure without a troop behind it. Each finding is a line that names the troop.
std::vector<std::string> checkScene();
