#pragma once

#include "Game/Ui/DuplicateResultPanel/BattleReportPanel.h"

/// The result of one battle for a city's slot. The winner may go on against the next defender until a deadline.
class UiCaptureBattleResultSequencePanel : public BattleReportPanel {
public:
    void refreshBattleStatistics(bool) override;
    void refreshRewards();
    void refreshBaseInfo();
    void refresh() override;
    static void closePanel();
    static void consecAttack();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void onRefreshTimer();
    static void onCaptureContinueDispach();
    void onRecvBattleStop();
    void offerNextBattle(bool isOffered);
    static void retreat();

    engine::Widget* btnBack = nullptr;
    engine::Widget* btnRetreat = nullptr;
    engine::Widget* btnNext = nullptr;
    engine::Text* txtTimer = nullptr;
    bool isStopped = false; // by the server
    bool isExpiryTold = false;
};
