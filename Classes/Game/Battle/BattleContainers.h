#pragma once

#include "Game/Runtime/Message.h"

#include <span>

struct DeployHeroItem;

inline constexpr Message<float> kBattleFrame { 130 }; // every frame; the seconds since the last

// All objects of a battle, stepped and dropped in one fixed order.
void updateBattleContainers(float dt);
void destroyBattleContainers();

/// Loads the faces of these troops and fills the animation pool for them, behind the loading screen: all troops are
/// deployed in one frame.
void prepareTroops(std::span<const DeployHeroItem> troops);
