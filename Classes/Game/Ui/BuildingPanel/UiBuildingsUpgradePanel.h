#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/BuildingPanel/Conditions.h"

class UiBuildingInfoComponent;
struct BuildingEntry;
struct BuildingLevelConfig;

/// What a building's next level gives and needs. It is queued, bought at once, or free when it takes little time.
class UiBuildingsUpgradePanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

    virtual int getEntryIndex() const { return entryIndex; }
    /// The building's place in the list.
    virtual void setEntryIndex(int index);
    void refreshUi();
    void tryQuickUpgrade();

private:
    static constexpr int kRows = 4;

    BuildingEntry getBuilding() const;
    void showLevel(const BuildingLevelConfig& level);
    void showValues(const BuildingLevelConfig& level);
    void queueUpgrade();
    void upgradeForFree();

    UiBuildingInfoComponent* header = nullptr;
    std::array<engine::Node*, kRows> rows {};
    std::array<engine::Text*, kRows> titles {};
    std::array<engine::Text*, kRows> currentValues {};
    std::array<engine::Text*, kRows> nextValues {};
    engine::ListView* list = nullptr;
    engine::Widget* btnUpgrade = nullptr;
    engine::Widget* btnImmediate = nullptr;
    engine::Widget* btnFree = nullptr;
    engine::Widget* btnTrain = nullptr;
    engine::Node* nodeLevelMax = nullptr;

    int entryIndex = -1;
    int price = 0; // as last shown
    Conditions conditions;
};
