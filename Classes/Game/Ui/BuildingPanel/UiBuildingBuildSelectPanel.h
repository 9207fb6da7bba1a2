#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Manor/BuildingWindow.h"

/// A type of building that could stand on the field.
class UiBuildingsBuildSelectListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/building/buildingBuildSelectItem.csb";

    void onInit() override;
    virtual int getStationId() const { return stationId; }
    virtual void setStationId(int field) { stationId = field; }
    void setBuildingType(int type);

private:
    int buildingType = -1;
    int stationId = -1;
};

/// What a free field offers.
class UiBuildingBuildSelectPanel : public UiTemplate, public BuildingWindow {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;

    void showBuilding(int /*type*/, int station) override { setStationId(station); }
    virtual int getStationId() const { return stationId; }
    virtual void setStationId(int field);

private:
    engine::ListView* list = nullptr;
    int stationId = 0;
};
