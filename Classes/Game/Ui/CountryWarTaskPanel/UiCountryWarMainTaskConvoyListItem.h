/*
 * Declares the task panel's convoy row, which draws itself from updateListItemInfo and not from a
 * list index.
 */
#pragma once

#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskListItem.h"

class UiCountryWarSlotHeroItem;

/// The player's own convoy, and how long it still travels.
class UiCountryWarMainTaskConvoyListItem : public UiCountryWarMainTaskListItem {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarMainTaskConvoyListItem.csb";

    void onInit() override;
    // The index carries nothing here: the panel's convoy page has one entry at most, upTo(1)
    // giving index 0.
    void refreshUi(int) override { updateListItemInfo(); }
    void updateListItemInfo();

private:
    void refreshTimer();
    void showClock(bool isRunning, int endTime, int duration);

    engine::Text* txtTime = nullptr;
    engine::Node* imgRunning = nullptr;
    engine::Node* imgFinished = nullptr;
    engine::LoadingBar* barTime = nullptr;
    std::array<UiCountryWarSlotHeroItem*, 5> cells {};
    bool isDrawn = false;
};
