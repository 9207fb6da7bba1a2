#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Manor/BuildingWindow.h"

class UiBuildingColleagePage;

/// The window of the college.
class UiBuildingColleagePanel : public UiTemplate, public BuildingWindow {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onTriggerTaskGuide() override { } // the guide goes on when the specialties stand

    void showBuilding(int type, int /*station*/) override { setBuildingType(type); }
    virtual int getBuildingType() const { return buildingType; }
    virtual void setBuildingType(int type);

private:
    void refreshUi();

    UiBuildingColleagePage* page = nullptr;
    int buildingType = -1;
};
