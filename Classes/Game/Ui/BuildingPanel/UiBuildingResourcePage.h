#pragma once

#include "Game/Ui/BuildingPanel/UiBuildingWorkPart.h"

class UiBuildingValueRow;
struct BuildingLevelConfig;

/// A building on a field: what it produces and stores, beside all of its type. It is upgraded or pulled down.
class UiBuildingResourcePage : public UiBuildingWorkPart {
public:
    static constexpr const char* kLayout = "ui/building/buildingResourcePage.csb";

    void onInit() override;
    void setBuildingInfo(int type, int station);
    int getEntryIndex() const override;
    void refreshUi();
    void refreshTimer() override;

private:
    bool isAtWork(const BuildingEntry& building) const override;
    void showProduce();
    void showValues(const BuildingLevelConfig& level);
    void pullDown();

    std::array<UiBuildingValueRow*, 4> rows {};
    engine::Node* idleButtons = nullptr;
    engine::Node* txtUpgrading = nullptr;
    engine::Node* txtConstructing = nullptr;
    int stationId = 0;
};
