#pragma once

#include "Game/Ui/Common/Resources/Speedups.h"

// What a player can do about the running works of his home city, from the main screen and from the buildings' windows.

/// Its index in the list of buildings; -1 when no building is upgraded.
int findUpgradedBuilding();
/// Ends a work that has little time left, without cost. False when there is none to end.
bool finishUpgradeFree();
bool finishResearchFree();
/// For the work of this kind in the city.
void openSpeedup(buildingSpeedupType work);
/// The same, but only while a research runs.
void speedUpResearch();
