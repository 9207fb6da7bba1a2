#pragma once

#include "sample/server/People.h"

namespace sample {

/// The nine who meet the player in the versus event: five on the second side, and four on his own.
std::span<const Person* const> versusPlayers();
/// Any number names one who fights there for a side, 1 or 2. On the third are some who hold its cities.
const Person& versusPlayerOf(int side, int number);

} // namespace sample
