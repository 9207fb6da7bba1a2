#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Protocol/CountryTroopRecords.h"

class UiCountryWarSlotHeroItem;

/// A troop that camps at a city, and what the player can do about it: attack it, fight its battle, or watch that.
class UiCountryWarTocampItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarToCampItem.csb";

    void onInit() override;
    void setItemInfo(const CountryEncampInfo& encamp);

private:
    void showButtons();
    void attack() const;

    engine::ImageView* imgCamp = nullptr;
    engine::ImageView* imgHead = nullptr;
    engine::Node* imgHeadRed = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtNameRed = nullptr;
    engine::Text* txtPower = nullptr;
    engine::BitmapText* fntNumber = nullptr;
    engine::Widget* btnAttack = nullptr;
    engine::Widget* btnFight = nullptr;
    engine::Widget* btnWatch = nullptr;
    std::array<UiCountryWarSlotHeroItem*, 5> heroes {};
    CountryEncampInfo info {};
};
