#pragma once

#include "Game/Framework/UiBindComponent.h"

/// One work in the list: what runs and how long, or what waits.
class UiMainQueueRow : public UiBindComponent {
public:
    enum Button { kGoButton, kSpeedupButton, kFreeButton, kButtons };

    void onInit() override;
    void showButton(int button); // and no other
    /// Without a name the old one stays.
    void showRunning(const std::string& what, int secondsLeft, bool isFree);
    void showIdle();
    void showCount(const std::string& count);
    void showFinished();

    engine::Widget* buttons[kButtons] = {};

private:
    engine::Text* txtType = nullptr;
    engine::Text* txtTime = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Node* imgTime = nullptr;
    engine::Node* imgCount = nullptr;
};

/// The list of the city's works: upgrade, research, healing and training. Each can be begun, shortened or ended.
class UiMainQueue : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/mainPanel/mainQueuePanel.csb";
    enum Row { kUpgradeRow, kResearchRow, kHealingRow, kTrainingRow, kRows };

    void onInit() override;
    void refreshInfo();
    void onClickedBtn(int row, int button);

private:
    void onSecond() { refreshInfo(); }
    void showUpgrade();
    void showResearch();
    void showHealing(int soldiers);
    void showTraining();

    UiMainQueueRow* rows[kRows] = {};
};
