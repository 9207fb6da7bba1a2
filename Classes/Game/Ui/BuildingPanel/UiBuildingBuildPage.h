#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/BuildingPanel/Conditions.h"

class UiBuildingInfoComponent;
class UiBuildingValueRow;

/// A building that does not stand yet: what it would give, what it needs, and the two ways to build it.
class UiBuildingBuildPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/building/buildingBuildPage.csb";

    void onInit() override;
    virtual int getBuildingType() const { return buildingType; }
    virtual void setBuildingType(int type);
    virtual int getStationId() const { return stationId; }
    virtual void setStationId(int field) { stationId = field; }
    void refreshUi();

private:
    void showTime(int plainSeconds);
    void showValues(const BuildingLevelConfig& first);
    void build(int how) const;

    UiBuildingInfoComponent* header = nullptr;
    std::array<UiBuildingValueRow*, 4> rows {};
    engine::ListView* list = nullptr;

    int buildingType = -1;
    int stationId = -1;
    int price = 0; // as last shown
    Conditions conditions;
};
