#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiHeroRectangeItem;

/// One of the player's heroes in a city: portrait, troops and action force. A tap opens the slot that he holds or
/// guards.
class UiCountryWarCityPrivateSetHeroItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/UiCountryWarCityPrivateSetHeroItem.csb";

    void onInit() override;
    virtual int getHeroID() const { return heroId; }
    virtual void setHeroID(int id) { heroId = id; } // refresh() draws him

    void refresh();
    /// The cell still shows its hero: its owner hides it.
    void clear();
    void showBlood(bool shown); // hidden at first and by clear()
    void setGray(bool gray);
    void setActionForce(int force);
    void updateHeroCountryWarState();

private:
    UiHeroRectangeItem* head = nullptr;
    engine::Node* layerHead = nullptr;
    engine::Node* imgState = nullptr;
    engine::Node* imgBloodBg = nullptr;
    engine::LoadingBar* barBlood = nullptr;
    std::array<engine::Node*, 10> imgForces {};
    engine::Text* txtName = nullptr;
    int heroId = -1;
};
