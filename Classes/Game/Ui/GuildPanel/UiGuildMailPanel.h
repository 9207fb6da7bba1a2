#pragma once

#include "Game/Ui/GuildPanel/GroupMailPanel.h"

/// A mail to all members of the guild.
class UiGuildMailPanel : public GroupMailPanel {
public:
    UiGuildMailPanel();

protected:
    void bindMembers() override;
    int getMaxSendNum() const override;
    bool maySend() const override;
    void requestSend(const std::string& title, const std::string& content) override;
};
