#pragma once

#include "Game/Framework/UiTemplate.h"

struct S2CPlayerValue;

/// The game connection was lost: one button brings it back, and the player to where he was. What can't be resumed ends
/// at the login.
class UiLoseConnectPanel : public UiTemplate {
public:
    void tryRetreatBattle();
    void jumpToStage(int stage);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void onClickSure();
    void reconnect();
    void onRevPlayerReconnectRequest(const S2CPlayerValue* answer);
    void resumeStage();
    void resumeBattle();
    void resumeCountryWar();
    void resumeVersus();

    engine::Widget* btnSure = nullptr;
};
