/*
 * Declares a row that works on its own copy of a convoy, which updateListItemInfo replaces and the
 * ticking clock reads.
 */
#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/ConvoyPanel/ConvoyRules.h"
#include "Game/Ui/ConvoyPanel/UiConvoyGroupPlayerPortrait.h"

/// The player's own convoy while it is on the road.
class UiConvoyAwardListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/convoy/convoyAwardListItem.csb";

    void onInit() override;
    void updateListItemInfo(const ConvoyInfo& shown);

private:
    void showYield();
    void refreshTimer();
    void showClock(const ConvoyClock& clock, bool isRunning);
    void goToConvoy() const;

    // The negative owner marks a row that has not been filled; refreshTimer returns at once while
    // it stands.
    ConvoyInfo convoy { .ownerId = -1 };
    ConvoyPortraits portraits {};
    std::array<engine::ImageView*, 2> imgYields {};
    engine::Node* imgRunning = nullptr;
    engine::Text* txtTime = nullptr;
    engine::LoadingBar* barTime = nullptr;
    engine::Widget* btnGet = nullptr;
    engine::Widget* btnGo = nullptr;
};
