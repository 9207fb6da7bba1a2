#pragma once

#include "Game/Framework/UiTemplate.h"

class UiCountryWarCityHeroItem;
class UiCountryWarSlotHeroItem;

/// The bandits that the player looks at: their strength, what beating them brings and costs, and how long they stay.
class UiCountryWarCityBanditTroopInfoPanel : public UiTemplate {
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onTriggerTaskGuide() override { } // only for the bandits that the guide leads to

    void refreshUi();
    void showPrice();
    void onRefreshTimer();
    static void handleBtnAttackClick();
    static void dispatchToCity();

    engine::Text* txtTime = nullptr;
    UiCountryWarCityHeroItem* badge = nullptr;
    std::array<UiCountryWarSlotHeroItem*, 5> heroes {};
};
