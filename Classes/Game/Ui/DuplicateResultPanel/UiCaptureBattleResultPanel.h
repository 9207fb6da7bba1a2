#pragma once

#include "Game/Ui/DuplicateResultPanel/BattleReportPanel.h"

struct S2CCountryBattleReport;

/// The result of a single battle on the map: against barbarians and bandits, at a robbery, with mercenaries.
class UiCaptureBattleResultPanel : public BattleReportPanel {
public:
    void refreshBattleStatistics(bool) override;
    void refreshBattleBandit();
    void refreshRewards();
    void refresh() override { showRewardCells(); }
    static int getBattleResult(); // 0 won, 1 lost

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void playOutcome();
    static void onRecieveBanditInfo(const S2CCountryBattleReport* report);

    engine::Text* txtBanditResult = nullptr;
    bool isFilled = false;
};
