#pragma once

/// The works that props can shorten.
enum buildingSpeedupType {
    kSpeedupTraining = 0,
    kSpeedupUpgrade = 1,
    kSpeedupResearch = 2,
    kSpeedupHealing = 3,
    kSpeedupMarch = 4,
    kSpeedupTransfer = 5,
};

/// Asks the server to spend props on a work, and shows the wait. The id is that of the building, the march or the
/// transfer; for the last two the server chooses the prop.
void requestSpeedupWithProps(buildingSpeedupType kind, int id, int propId, int count);
