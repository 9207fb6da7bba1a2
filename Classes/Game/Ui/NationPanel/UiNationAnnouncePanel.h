#pragma once

#include "Game/Ui/GuildPanel/AnnouncePanel.h"

/// Any official writes the nation's announcement.
class UiNationAnnouncePanel : public AnnouncePanel {
protected:
    void bindMembers() override;
    void explainCover() const override;
    bool send(const std::string& text) override;
};
