#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiHeroRectangeItem;
struct HeroEntry;

/// One of the player's own heroes in a list of the country war: portrait, troops, action force, name and city.
class UiCountryWarSetHeroItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarSetHeroItem.csb";

    void onInit() override;
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id) { heroId = id; } // refresh() draws him
    virtual int getForage() const { return forage; }
    virtual void setForage(int amount) { forage = amount; }
    /// When the city is named: 0 while the hero is out on the map, 1 and 3 always, otherwise never.
    virtual int getHeroType() const { return displayType; }
    virtual void setHeroType(int type) { displayType = type; }
    virtual bool getSelected() const { return isSelected; }
    virtual void setSelected(bool selected) { isSelected = selected; }

    void refresh();
    /// The cell still shows its hero: its owner hides it.
    void clear();
    void showBlood(bool shown); // hidden at first and by clear()
    void setActionForce(int force);
    /// For the campaign: only portrait and name.
    void duplicateUi();

private:
    void showCity(const HeroEntry& hero);

    UiHeroRectangeItem* head = nullptr;
    engine::Node* imgBloodBg = nullptr;
    engine::LoadingBar* barBlood = nullptr;
    std::array<engine::Node*, 10> imgForces {};
    engine::Text* txtName = nullptr;
    engine::Text* txtCity = nullptr;

    int heroId = -1;
    int displayType = -1;
    int forage = 0;
    bool isSelected = false;
};
