#pragma once

#include "sample/server/Battles.h"

namespace sample {

/// The troops of those heroes on offer whom a team names by their keys.
Team hire(const std::vector<DeployedHero>& team);

} // namespace sample
