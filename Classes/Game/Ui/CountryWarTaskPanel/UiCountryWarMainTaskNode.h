#pragma once

#include "Game/Framework/UiBindComponent.h"

/// A button for each kind of task on the world map, which lights up and counts while the player has such tasks.
class UiCountryWarMainTaskNode : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countrywarMainTaskItem.csb";
    enum PeerageTipType { kDefendTip = 0, kDevelopTip = 2, kGatherTip = 3, kTocampTip = 4, kResurrectTip = 5 };

    void onInit() override;
    void refreshTimer();

    /// Whether one of a young lord's tasks for the next peerage is of this kind.
    static bool isShowPeerageTip(PeerageTipType tip);
    /// The tip's background: 2 while the player's camp takes part, 1 while only others do, else 0.
    static int getTaskStatus(int mine, int all) { return mine > 0 ? 2 : all > 0 ? 1 : 0; }
    /// Widens the background to its text.
    static void adaptTaskTipBg(engine::Node* background, const engine::Node* text);

private:
    /// The last two are null for the convoy and the battles.
    struct Category {
        engine::Widget* btnIdle = nullptr;
        engine::Widget* btnBusy = nullptr;
        UiBindComponent* effect = nullptr;
        engine::Text* txtTip = nullptr;
        engine::ImageView* imgTip = nullptr;
        engine::Node* nodeTip = nullptr;
        engine::Node* imgPeerage = nullptr;
    };

    Category bindCategory(
        const char* word, const char* busyButton, const char* effect, const std::function<void()>& action);
    void bindPeerageTip(Category& category, const char* tipNode, const char* image);
    UiBindComponent* bindEffect(const char* name);
    void arrangeForVersus();
    static void showBusy(const Category& category, bool isBusy);
    static void showCount(const Category& category, int count, int limit, int status);
    static void showTasks(const Category& category, int count, int limit, PeerageTipType tip);
    void showConvoy();
    void showBattles();

    Category gather, defend, convoy, battle, tocamp, resurrect;
    engine::Node* imgLeader = nullptr;
    engine::Node* imgMember = nullptr;
    engine::Node* imgConvoyAward = nullptr;
    engine::Node* nodeBattle = nullptr;
};
