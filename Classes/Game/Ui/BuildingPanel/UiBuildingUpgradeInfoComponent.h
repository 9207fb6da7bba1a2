#pragma once

#include "Game/Ui/BuildingPanel/UiBuildingWorkPart.h"

/// The upgrade block of the buildings that stand once: level, present values and the upgrade.
class UiBuildingUpgradeInfoComponent : public UiBuildingWorkPart {
public:
    static constexpr const char* kLayout = "ui/building/buildingUpgradeInfoComponent.csb";

    void onInit() override;
    void setBuildingType(int type);
    /// Header and values, which the clock leaves alone. It ends the wait.
    void refreshUi();

private:
    static constexpr int kRows = 3; // strength, and two effects

    std::array<engine::Node*, kRows> rows {};
    std::array<engine::Text*, kRows> titles {};
    std::array<engine::Text*, kRows> values {};
    std::array<engine::ImageView*, kRows> icons {};
};
