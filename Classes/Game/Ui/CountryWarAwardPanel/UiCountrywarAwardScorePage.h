#pragma once

#include "Game/Ui/CountryWarAwardPanel/WarAwardPages.h"

class UiGuildDailyRewardListItem;

/// The player's share of what his camp's cities yielded in a day, and those cities.
class UiCountrywarAwardScorePage : public WarAwardPage {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardScorePage.csb";

    void onInit() override;

private:
    void showEntry(CountryAwardEntry& entry) override;

    engine::Text* txtCityCount = nullptr;
    engine::Text* txtTotalExploit = nullptr;
    engine::Text* txtOwnExploit = nullptr;
    engine::Text* txtShare = nullptr;
    engine::Text* txtPostBonus = nullptr;
    std::array<UiAwardItem*, 4> awards {};
    UiList<UiGuildDailyRewardListItem>* cityRows = nullptr;
};
