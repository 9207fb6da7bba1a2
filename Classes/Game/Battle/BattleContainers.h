#pragma once

// All objects of a battle, stepped and dropped in one fixed order.
void updateBattleContainers(float dt);
void destroyBattleContainers();
