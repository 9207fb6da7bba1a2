#pragma once

#include "Game/Framework/UiTemplate.h"

/// Writes the announcement of the guild, or of the nation.
class UiGuildAnnouncePanel : public UiTemplate {
public:
    enum { kOfGuild, kOfNation };
    /// Decides where the text goes. Who may write is settled when the panel opens, by the type that it had then.
    void setPanelType(int type) { panelType = type; }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;

private:
    bool isKnownType() const { return panelType == kOfGuild || panelType == kOfNation; }
    bool mayWrite() const;
    void explainCover() const;
    void publish();

    engine::EditBox* editText = nullptr;
    int panelType = kOfGuild;
};
