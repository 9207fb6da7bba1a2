#pragma once

inline constexpr int kBattleFrame = 130; // bus message of every frame; payload: float, the seconds since the last

// All objects of a battle, stepped and dropped in one fixed order.
void updateBattleContainers(float dt);
void destroyBattleContainers();
