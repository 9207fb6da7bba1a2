#pragma once

#include "Game/Ui/CountryWarPanel/MarchPanel.h"

class CountryWarMapTroop;
class UiPlayerItemCircle;

/// A march of the world map: whose it is and where it goes. The player speeds up or calls back his own, attacks an
/// enemy's, and watches or joins its battle.
class UiCountryWarMoveTroopInfoPanel : public MarchPanel {
public:
    /// Its own member, since openPanel() finds the panel by the class of the setter.
    void refreshPanel(int id) { MarchPanel::refreshPanel(id); }

private:
    void bindMembers() override;
    void onShow() override;
    void refreshBaseInfo() override;
    void refreshProps();
    void onTimerRefresh() override;
    void onTroopAccelFinished();

    void askToReturn();
    void callBack(int askedId);
    void speedUp();
    void attackFrom(int (CountryWarMapTroop::*cityOf)() const);
    void enterBattle(bool isWatching);

    UiPlayerItemCircle* portrait = nullptr;
    std::array<engine::BitmapText*, 2> cityNames {};
    RichTextEx* txtReturnPrice = nullptr;
    RichTextEx* txtSpeedUpPrice = nullptr;
    RichTextEx* txtSpeedUpsLeft = nullptr;
};
