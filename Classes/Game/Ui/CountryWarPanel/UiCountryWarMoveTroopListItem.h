#pragma once

#include "Game/Framework/UiComponent.h"

#include <span>

class UiCountryWarSlotHeroItem;
struct CountrySlotHero;

/// The heroes of a march, side by side.
class UiCountryWarMoveTroopListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/UiCountryWarMoveTroopInfoListItem.csb";

    void onInit() override;
    void onClose() override { reset(); }
    void bindData(std::span<const CountrySlotHero> heroes); // the first five
    UiCountryWarSlotHeroItem* getItem(int index) const;
    void reset();

private:
    std::array<UiCountryWarSlotHeroItem*, 5> cells {};
};
