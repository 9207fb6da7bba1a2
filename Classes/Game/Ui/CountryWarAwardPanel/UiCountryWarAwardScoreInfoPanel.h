#pragma once

#include "Game/Framework/UiTemplate.h"

class UiCountryWarAwardScoreCaptureListItem;

/// The cities that count for the score of the player's camp today. It is empty until its opener chooses a tab.
class UiCountryWarAwardScoreInfoPanel : public UiTemplate {
public:
    enum Tab { kOccupyTab, kCaptureTab, kLostTab, kTabCount };
    void onClickedTab(int tab);

private:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .stack = false }); }
    void bindMembers() override;

    UiTabs* tabs = nullptr;
    std::array<engine::Node*, kTabCount> emptyNotes {};
    std::array<engine::Text*, kTabCount> totals {};
    UiList<UiCountryWarAwardScoreCaptureListItem>* rows = nullptr;
    std::vector<int> cityIds;
};
