#pragma once

#include "Game/Framework/UiTemplate.h"

class UiCountryWarSeasonCountryItem;

/// The running cup: how long it lasts, and how the camps stand in it.
class UiCountryWarSeasonPanel : public UiTemplate {
private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;
    void onSituation();
    void refreshTimer();

    engine::Text* txtDates = nullptr;
    engine::Text* txtTimeLeft = nullptr;
    engine::Text* txtZone = nullptr;
    engine::BitmapText* fntSeason = nullptr;
    std::array<UiCountryWarSeasonCountryItem*, 8> campRows {};
    bool hasSituation = false; // from an earlier opening too
    int endTime = -1;
};
