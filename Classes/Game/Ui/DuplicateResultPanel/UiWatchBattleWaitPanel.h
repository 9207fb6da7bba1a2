#pragma once

#include "Game/Framework/UiTemplate.h"

class UiBindComponent;

/// The two who will fight for a slot next, and the time until they do: for watchers and for the defender.
class UiWatchBattleWaitPanel : public UiTemplate {
public:
    void refresh() override;
    void showOperateBack();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void refreshTimer();
    static void onRecvUiCloseNormalPanels();
    void onRecvCountryPrepareCancel();
    void onRecvEnterPreparationBattle() { close(); }
    void leave();

    UiBindComponent* operate = nullptr;
    engine::Text* txtCountDown = nullptr;
};
