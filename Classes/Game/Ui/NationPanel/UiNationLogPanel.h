#pragma once

#include "Game/Ui/GuildPanel/LogPanel.h"

/// What has happened in the nation.
class UiNationLogPanel : public LogPanel {
protected:
    void bindMembers() override;
    void onShow() override;

private:
    void onRecvLog();
};
