#pragma once

#include "Game/Ui/GuildPanel/AnnouncePanel.h"

/// Writes the announcement of the guild, or of the nation.
class UiGuildAnnouncePanel : public AnnouncePanel {
public:
    enum { kOfGuild, kOfNation };
    /// Decides where the text goes. Who may write is settled when the panel opens, by the type that it had then.
    void setPanelType(int type) { panelType = type; }

protected:
    void bindMembers() override;
    void explainCover() const override;
    bool send(const std::string& text) override;

private:
    bool isKnownType() const { return panelType == kOfGuild || panelType == kOfNation; }
    bool mayWrite() const;

    int panelType = kOfGuild;
};
