#pragma once

#include "Game/Ui/DuplicateResultPanel/BattleReportPanel.h"

class UiBindComponent;
class UiPlayerItemCircle;

/// The result of a battle that the player has watched. At a capture he may stay for the next one.
class UiWatchBattleResultPanel : public BattleReportPanel {
public:
    void refresh() override;
    void showOperateContinueBack() { offerNextBattle(true); }
    void showOperateBack() { offerNextBattle(false); }

protected:
    void bindMembers() override;
    void onShow() override;

private:
    void showViewpoint();
    void showWinner();
    void showPlayers();
    void offerNextBattle(bool isOffered);
    void refreshTimer();
    void onRecvCountryWatcherContinueCancel();
    void leave();

    UiBindComponent* operate = nullptr;
    std::array<UiPlayerItemCircle*, 2> players {}; // left, right
    engine::Node* nodeCountdown = nullptr;
    engine::Text* txtCountDown = nullptr;
    bool isCancelled = false; // by the server
};
