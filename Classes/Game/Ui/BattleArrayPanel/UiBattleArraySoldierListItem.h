#pragma once

#include "Game/Framework/UiComponent.h"

#include <span>

/// What the player keeps in one city.
struct CityResource {
    int cityId = 0;
    int forage = 0;
    int soldiers = 0;
};

/// The soldiers and the forage of one city, or of all.
class UiBattleArraySoldierListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/school/schoolSoldierInfoListItem.csb";

    void onInit() override;
    void refreshUi(const CityResource& city);
    void refreshTotalUi(std::span<const CityResource> cities);
    void refreshBg(int index); // every second row is shaded

private:
    void showAmounts(const CityResource& amounts);

    engine::Text* txtCity = nullptr;
    engine::Text* txtSoldiers = nullptr;
    engine::Text* txtForage = nullptr;
    engine::Node* imgBackground = nullptr;
    engine::ImageView* imgCity = nullptr;
};
