#pragma once

#include "Game/Ui/GuildPanel/GroupMailPanel.h"

/// An official's mail to everybody of his nation.
class UiNationMailPanel : public GroupMailPanel {
public:
    UiNationMailPanel();

protected:
    void bindMembers() override;
    int getMaxSendNum() const override { return 3; }
    bool maySend() const override;
    void requestSend(const std::string& title, const std::string& content) override;
};
