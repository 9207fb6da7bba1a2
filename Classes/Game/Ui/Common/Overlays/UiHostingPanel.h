#pragma once

#include "Game/Framework/UiTemplate.h"

#include <optional>

/// Where the player chooses the tasks of the auto-play, and starts or stops it.
class UiHostingPanel : public UiTemplate {
private:
    static constexpr int kBoxes = 20;

    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlurScene }); }
    void bindMembers() override;
    void onShow() override;

    void onClickedCheckBox(int index);
    void tick(int index, bool isTicked);
    void tickConvoy(bool isTicked); // refused, with a tip, while convoys are closed to the player
    void start();
    void showUseCount();
    void refreshTimer();
    void onNewGuideTriggerOpenDynamicUi();

    std::array<engine::CheckBox*, kBoxes> boxes {};
    std::array<std::optional<bool>, kBoxes> choices; // outlive the layout
    engine::Widget* btnStart = nullptr;
    engine::Widget* btnStop = nullptr;
    engine::Text* txtUseCount = nullptr;
};
