#pragma once

#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskListItem.h"

class UiPlayerItemCircle;
struct CountryBattleEntry;

/// A battle somewhere on the map, with both of its sides.
class UiCountryWarMainTaskBattleListItem : public UiCountryWarMainTaskListItem {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarMainTaskBattleListItem.csb";

    void onInit() override;
    void refreshUi(int index) override;
    void updateListItemInfo(const CountryBattleEntry* battle);

private:
    enum Interest { kOwn, kOwnCamp, kOthers }; // in the order of the buttons
    template <class T> using Sides = std::array<T*, 2>;

    Interest showSide(const CountryBattleEntry& battle, int side);
    void onClickedBtn() const;

    engine::Text* txtPlace = nullptr;
    engine::BitmapText* fntNumber = nullptr;
    engine::ImageView* imgKind = nullptr;
    std::array<engine::Widget*, 3> buttons {};
    Sides<engine::BitmapText> fntPowers {};
    Sides<engine::Text> txtNames {};
    Sides<engine::ImageView> imgCamps {};
    Sides<engine::Node> imgOwnCamps {};
    Sides<engine::Node> imgOwnBacks {};
    Sides<engine::Node> imgEnemyBacks {};
    Sides<engine::Node> imgOwns {};
    Sides<UiPlayerItemCircle> portraits {};
    int battleId = 0; // the list is sorted anew and shortened without a word
};
