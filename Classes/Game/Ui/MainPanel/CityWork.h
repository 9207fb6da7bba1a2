#pragma once

// What a player can do about the running works of his home city, from the main screen and from its list of works.

/// Its index in the list of buildings; -1 when no building is upgraded.
int findUpgradedBuilding();
/// Ends a work that has little time left, without cost. False when there is none to end.
bool finishUpgradeFree();
bool finishResearchFree();
/// UiBuildingSpeedupPanel::Work
void openSpeedup(int work);
