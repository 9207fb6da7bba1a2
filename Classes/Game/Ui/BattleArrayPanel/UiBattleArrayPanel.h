#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/BattleArrayPanel/UiBattleArraySoldierListItem.h"

class UiBattleArrayListItem;
class UiHeroRectangeItem;

/// All of the player's teams at a glance, with the heroes whom he dreams of and his soldiers. Other panels edit them.
class UiBattleArrayPanel : public UiTemplate {
public:
    static void jumpToEditHeroGroup(int index);
    void refreshPursueHero();
    void refreshDuplicateItem();
    void refreshTeamList();
    void refreshSoldierInfoList();

protected:
    void loadUiTypeConfiguration() override { setStyle({ .adaptIPhoneX = true }); }
    void bindMembers() override;
    void onShow() override;

private:
    UiBattleArrayListItem* campaignTeam = nullptr;
    UiList<UiBattleArrayListItem>* teams = nullptr;
    std::array<UiHeroRectangeItem*, 5> dreamHeroes {};
    UiList<UiBattleArraySoldierListItem>* soldierRows = nullptr;
    engine::Text* txtSoldiers = nullptr;
    engine::Text* txtInjured = nullptr;
    engine::Widget* btnCure = nullptr;
    std::vector<CityResource> cities;
};
