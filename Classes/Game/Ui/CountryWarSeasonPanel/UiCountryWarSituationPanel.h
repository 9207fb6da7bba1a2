#pragma once

#include "Game/Framework/UiTemplate.h"

class UiCampRadar;
class UiCountryWarSituationCountryItem;
class UiCountryWarSituationPlayerItem;

/// How the eight camps stand, as a chart and as a table, and who has fought best.
class UiCountryWarSituationPanel : public UiTemplate {
private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onSituation();

    engine::Text* txtTotal = nullptr;
    engine::Text* txtToday = nullptr;
    UiCampRadar* chart = nullptr;
    std::array<UiCountryWarSituationCountryItem*, 8> campRows {};
    std::array<UiCountryWarSituationPlayerItem*, 3> playerRows {};
};
