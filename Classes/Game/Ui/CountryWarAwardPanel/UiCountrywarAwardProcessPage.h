#pragma once

#include "Game/Ui/CountryWarAwardPanel/WarAwardPages.h"

class UiCampRadar;

/// An award for the camp's place and the player's place in it, of a day or of a whole cup.
class UiCountrywarAwardProcessPage : public WarAwardPage {
public:
    static constexpr const char* kLayout = "ui/task/countryAwardProcessPage.csb";

    void onInit() override;

private:
    void showEntry(CountryAwardEntry& entry) override;
    bool isEarned(const CountryAwardEntry& entry) const override;
    void showCampOrder(const CountryAwardEntry& entry);

    engine::Text* txtCampRank = nullptr;
    engine::Text* txtOwnRank = nullptr;
    engine::ImageView* imgOwnCamp = nullptr;
    std::array<engine::ImageView*, 8> campFlags {}; // by place
    UiCampRadar* chart = nullptr;
    std::array<UiAwardItem*, 4> awards {};
};
