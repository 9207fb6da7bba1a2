#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiHeroRectangeItem;
struct CountryGuardHero;
struct CountrySlotHero;

/// Anybody's hero as a record of the country war carries him: in a slot, a garrison or a marching troop. A touch
/// explains him.
class UiCountryWarSlotHeroItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSlotHeroItem.csb";

    void onInit() override;
    /// Both show the troop bar. An unknown hero leaves the cell as it was.
    void setSlotData(const CountrySlotHero& hero);
    void setSlotData(const CountryGuardHero& hero);
    void clear();
    void setBloodVisible(bool visible);
    void setTouchEnable(bool enabled);

private:
    void draw(int type, int grade, int level, int tactic, float percent);

    UiHeroRectangeItem* head = nullptr;
    engine::LoadingBar* barBlood = nullptr;
    engine::Text* txtName = nullptr;
    engine::Widget* layoutTouch = nullptr;
    int heroType = -1;
};
