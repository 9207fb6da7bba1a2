#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

class UiTaskAwardItem;

/// A rank of the ladder: three awards of which the player may take one, and a weekly one.
class UiVersusRankItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/versus/versusRankRewardsPanelItem.csb";

    void onInit() override;
    void updateItemIndex(int rankLevel);
    void refreshItemInfo();

private:
    static constexpr int kSlots = 4, kWeeklySlot = 3;

    void showBanners(bool isReached);
    void claim(int slot);

    int level = -1;
    std::array<UiTaskAwardItem*, kSlots> awards {};
    std::array<engine::Node*, kSlots> ticks {};
    std::array<engine::Widget*, kSlots> touchAreas {};
};

/// The ladder of the versus ranks, with the player's score on it.
class UiVersusRankPanel : public UiTemplate {
public:
    static int calcDungeonRankProgressPercent();

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;
    void refreshOneItem();

    engine::ScrollView* ladder = nullptr;
};
