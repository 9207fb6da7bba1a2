#pragma once

#include "Game/Ui/BuildingPanel/UiBuildingWorkPart.h"

/// A building's two effects now and at the next level, its upgrade, and the research that runs. Of the college also
/// its specialties.
class UiBuildingColleagePage : public UiBuildingWorkPart {
public:
    static constexpr const char* kLayout = "ui/building/buildingColleagePage.csb";

    void onInit() override;
    void onShow() override;
    virtual int getBuildingType() const { return buildingType; }
    virtual void setBuildingType(int type);
    void refreshUi();
    void refreshTimer() override;

private:
    static constexpr int kEffects = 2;

    void onClickUpgrade() override;
    void showEffects(int level);
    void listSpecialties();

    std::array<engine::Text*, kEffects> titles {};
    std::array<engine::ImageView*, kEffects> icons {};
    std::array<engine::Text*, kEffects> currentValues {};
    std::array<engine::Text*, kEffects> nextValues {};
    engine::Node* research = nullptr;
    engine::Text* txtResearch = nullptr;
    engine::Text* txtResearchTime = nullptr;
    engine::LoadingBar* barResearch = nullptr;
    engine::ListView* list = nullptr;
};

/// The same in the window that serves any building. An upgrade cannot be cancelled here.
class UiBuildingPoliticPage : public UiBuildingColleagePage {
public:
    static constexpr const char* kLayout = "ui/building/buildingPoliticPage.csb";

private:
    void onClickCancel() override { }
};
