#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/RankingPanel/RankingLine.h"

class UiRankingItem;

/// The best guilds and players in seven lists, and the player's own place below each.
class UiRankingPanel : public UiTemplate {
public:
    void setRankType(int kind);

private:
    using buttonType = int; // a tab's place among the buttons

    void loadUiTypeConfiguration() override { setStyle({ .adaptIPhoneX = true }); }
    void bindMembers() override;
    void onShow() override;
    void onHide() override { currentKind = kStrengthRanking; } // each showing begins with it
    void saveRunningData() override { savedKind = currentKind; }
    void revertRunningData() override { setRankType(savedKind); }

    void selectedRankButton(buttonType button);
    void setRankTitle(buttonType button);
    void onShowRank();
    void refreshList();
    void updateSelfRank();

    UiTabs* tabs = nullptr;
    std::array<engine::Node*, 7> tabLabels {};
    engine::ListView* listTabs = nullptr;
    engine::Node* playerHeads = nullptr;
    engine::Node* guildHeads = nullptr;
    std::array<engine::Text*, 2> valueHeads {};
    UiList<UiRankingItem>* rows = nullptr;
    engine::Node* txtNoRank = nullptr;
    UiRankingLine* ownLine = nullptr;
    engine::BitmapText* txtOwnRank = nullptr;
    engine::Node* nodeNoGuild = nullptr;

    int currentKind = kNoRanking;
    int savedKind = kNoRanking;
};
