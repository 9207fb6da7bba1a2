/*
 * Declares a panel that shows a background, a hero, a tip and a progress bar; its progress comes
 * from outside through updateProgress, and it answers false when asked whether it can handle a
 * back press.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"

class UiBindComponent;

/// The loading screen between two stages.
class UiStageLoadingPanel : public UiTemplate {
public:
    UiStageLoadingPanel();
    ~UiStageLoadingPanel() override;
    void updateProgress(float percent);
    static int randomHeroType();
    bool canHandleBackPress() override { return false; }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void refreshLoadingInfo();

    engine::ImageView* background = nullptr;
    engine::ImageView* hero = nullptr;
    engine::Text* txtTip = nullptr;
    engine::LoadingBar* bar = nullptr;
    UiBindComponent* marker = nullptr; // runs along with the bar
};
