#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiBuildingInfoComponent;
struct BuildingEntry;

/// Base of the parts that show a building with its upgrade: the level header, the button that begins the upgrade, the
/// countdown with its four buttons while it runs, and the sign of the highest level.
class UiBuildingWorkPart : public UiBindComponent {
public:
    void onInit() override;
    /// The building's place in the list; -1 without one. The first of its type, unless a page knows better.
    virtual int getEntryIndex() const;
    virtual void refreshTimer();

protected:
    BuildingEntry getBuilding() const;
    void followWork();
    /// Whether this building's countdown shows.
    virtual bool isAtWork(const BuildingEntry& building) const;
    virtual void onClickUpgrade();
    virtual void onClickCancel();

    UiBuildingInfoComponent* header = nullptr;
    int buildingType = -1;

private:
    void finishForFree();

    engine::Widget* btnUpgrade = nullptr;
    std::array<engine::Widget*, 3> workButtons {}; // by WorkButton
    engine::Node* countdown = nullptr;
    engine::Text* txtTime = nullptr;
    engine::LoadingBar* bar = nullptr;
    engine::Node* nodeLevelMax = nullptr;
};
