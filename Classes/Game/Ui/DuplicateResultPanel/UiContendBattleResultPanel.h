#pragma once

#include "Game/Ui/DuplicateResultPanel/BattleReportPanel.h"

class UiPlayerItemContend;

/// The result of a battle of the contest.
class UiContendBattleResultPanel : public BattleReportPanel {
public:
    void refreshBattleStatistics(bool) override;
    void refreshRewards();
    void refreshBaseInfo();
    void refresh() override { showRewardCells(); }
    static void closePanel();
    /// The auto-play waits for its end.
    bool isPlayingAnimation() const;

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    std::array<UiPlayerItemContend*, 2> players {}; // the player, then his opponent
};
