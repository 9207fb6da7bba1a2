#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Resources/Speedups.h"

struct GuildWorkEntry;

/// Shortens a running work with props, or ends it for gold or for free.
class UiBuildingSpeedupPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void saveRunningData() override { saved = work; }
    void revertRunningData() override;

    /// The kind is a buildingSpeedupType. The target is a building's place in the list, a subject, or a march.
    void setSpeedupTypeWithIndex(int target, int kind);
    void refreshUi();
    void refreshTimer();

private:
    struct Work {
        int kind = -1;
        int target = -1;
    };

    void toMoveAccelFrame();
    void showHelps(const GuildWorkEntry& entry, float percent);
    void listProps();
    void showTitle();
    void showProgress(float percent, int secondsLeft);
    void showMarchProgress();
    void onAccelFinished();
    void onAccelUpgraded(const int& propId);

    void refreshFinishWorkButtons();
    void refreshTrainFinishWorkButton();
    void refreshUpgradeFinishWorkButton();
    void refreshColleageFinishWorkButton();
    void refreshHealingFinishWorkButton();
    void showFinishOf(const GuildWorkEntry& entry, int secondsLeft);
    void showPrice(int gold);

    void onClickFinishWorkButton();
    void finishTrainWork();
    void finishUpgradeWork();
    void finishColleageWork();
    void finishHealingWork();
    void payToFinish(int noGoldText, std::function<void()> request) const;

    engine::ListView* list = nullptr;
    engine::LoadingBar* bar = nullptr;
    engine::Text* txtTime = nullptr;
    engine::Text* txtPrice = nullptr;
    engine::Node* txtHelp = nullptr;
    RichTextEx* txtFreeFinish = nullptr;
    engine::Node* nodeFree = nullptr;
    engine::Node* nodeForGold = nullptr;

    Work work;
    Work saved;
    int price = 0; // as last shown
};
