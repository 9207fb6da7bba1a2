#pragma once

#include "engine/Forward.h"

#include <string>

// What the screens that show the player himself have in common.

inline constexpr int kHighestVipPicture = 15;

/// Towards his next level; full where the table knows none.
void showExperience(engine::Text* label, engine::LoadingBar* bar);
/// The ways to get coins.
void openCoinGains();
