#pragma once

#include "Game/Ui/GuildPanel/GuildFormPanel.h"

/// The guild's flag, and who may join it.
class UiGuildSettingPanel : public GuildFormPanel {
protected:
    void bindMembers() override;
    void onShow() override;

private:
    void refreshUi();
    void stepLevel(int step);
    void save();

    engine::EditBox* editLevel = nullptr;
};
