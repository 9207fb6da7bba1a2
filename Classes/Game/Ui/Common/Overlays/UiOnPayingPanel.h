#pragma once

#include "Game/Framework/UiTemplate.h"

/// The panel of OnPayingInst: it counts down, and then lets the player tap it away.
class UiOnPayingPanel : public UiTemplate {
public:
    void resetWaittingTime();
    void playAnimation(const std::string& name) { playUiAnimation(name, true); }

protected:
    void loadUiTypeConfiguration() override { stackUi = false; }
    void bindMembers() override;
    void onShow() override;

private:
    void refreshTimer();

    engine::Text* txtCountdownTitle = nullptr;
    engine::Text* txtCountdown = nullptr;
    engine::Text* txtCloseTitle = nullptr;
    engine::Widget* layoutTouch = nullptr;
    int countdown = 0; // seconds
};
