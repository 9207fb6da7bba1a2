/*
 * Declares the school's page and the window that hosts it. refreshUi of the page runs the three
 * narrower refreshes, which are public and can also be called one by one.
 */
#pragma once

#include "Game/Ui/BuildingPanel/BlockWindows.h"

class UiBattleArrayListItem;

/// The school's upgrade, beside the player's soldiers, his campaign team and his saved groups.
class UiBuildingSchoolPage : public UiBuildingBlockPage {
public:
    static constexpr const char* kLayout = "ui/building/buildingSchoolPage.csb";

    void onInit() override;
    void refreshUi() override;
    void refreshSoldierInfoList();
    void refreshDuplicateItem();
    void refreshTeamList();

private:
    void showCount(std::string_view name, int count);

    // Created in onInit and added to the page's node tree; it is null until then.
    UiBattleArrayListItem* campaignTeam = nullptr;
    UiList<UiBattleArrayListItem>* teams = nullptr;
};

class UiBuildingSchoolPanel : public UiBuildingBlockWindow {
public:
    void bindMembers() override { bindWindow<UiBuildingSchoolPage>("buildingPage"); }
};
