#pragma once

#include "Game/Ui/GuildPanel/LogPanel.h"

/// What has happened in the guild.
class UiGuildLogPanel : public LogPanel {
protected:
    void bindMembers() override;
    void onShow() override;
    void refresh() override;
};
