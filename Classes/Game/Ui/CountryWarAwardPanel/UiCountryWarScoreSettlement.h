#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

/// The zone's camps by their stage, the kings of the first three, and the time until the cup is settled.
class UiCountryWarSettlementAwardPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarAward/countryWarSettlementAwardPage.csb";

    void onInit() override;
    void onShow() override;

private:
    void refreshTimer();
    void showKing(int place, int camp);

    engine::Text* txtTimeLeft = nullptr;
    std::array<engine::ImageView*, 8> flags {};
    std::array<engine::ImageView*, 8> barBackgrounds {};
    std::array<engine::LoadingBar*, 8> bars {};
    std::array<engine::ImageView*, 3> kingPortraits {};
    std::array<engine::Text*, 3> kingNames {};
    std::array<engine::BitmapText*, 3> kingCamps {};
    int endTime = 0;
};

/// The first tab of the country war's awards.
class UiCountryWarScoreSettlement : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/countryWarAward/countryWarScoreSettlement.csb";

    void onInit() override { bindPart<UiCountryWarSettlementAwardPage>("settlement_award_page")->show(); }
};
