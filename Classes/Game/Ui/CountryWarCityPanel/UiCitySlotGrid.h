#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiCountryWarCityHeroItem;
struct CountrySlot;
struct S2CCountryCityInfo;

/// The middle of the city panel: the grounds of the three sizes of city, a badge for each slot, and the arrows and the
/// warning of a siege. It is bound to the panel's root, and has no layout of its own.
class UiCitySlotGrid : public UiBindComponent {
public:
    void onInit() override;
    /// At each opening: nothing is left of the last city.
    void reset();

    void showGround(int cityType);
    void showCovers(bool shown);
    void refreshCitySlotInfo(const S2CCountryCityInfo& city);
    void refreshCitySlot(const S2CCountryCityInfo& city, int index);
    void refreshDirector(const S2CCountryCityInfo& city);
    UiCountryWarCityHeroItem* findBadge(int cityType, int index) const; // null where that type has none

    std::function<void(UiCountryWarCityHeroItem*)> onSlotTapped;

private:
    struct Size {
        engine::Node* node = nullptr;
        engine::Node* ground = nullptr;
        engine::Node* warning = nullptr;
        engine::Node* cover = nullptr;
        std::vector<UiCountryWarCityHeroItem*> badges;
    };
    const Size* sizeOf(int cityType) const;
    void drawAllDirector(const S2CCountryCityInfo& city, bool isOwn);
    void drawDirector(const UiCountryWarCityHeroItem* source, const UiCountryWarCityHeroItem* chief, bool isOwn);
    void showRedWarnEffect(int cityType);

    std::array<Size, 3> sizes; // small, middle, big
    engine::Node* arrows = nullptr;
};
