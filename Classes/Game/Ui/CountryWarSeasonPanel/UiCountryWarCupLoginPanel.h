#pragma once

#include "Game/Framework/UiTemplate.h"

/// Greets the player once a day with the cup's leader and the days that are left.
class UiCountryWarCupLoginPanel : public UiTemplate {
private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur }); }
    void bindMembers() override;
    void onShow() override;
    void refreshTimer();

    engine::Text* txtCamp = nullptr;
    engine::BitmapText* fntSeason = nullptr;
    engine::BitmapText* fntDays = nullptr;
    int endTime = -1;
};
