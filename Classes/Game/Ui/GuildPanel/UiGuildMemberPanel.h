#pragma once

#include "Game/Framework/UiTemplate.h"

class UiGuildMemberListItem;
class UiGuildMemberTips;
struct MemberEntry;

/// The members of the player's own guild.
class UiGuildMemberPanel : public UiTemplate {
public:
    /// The pop-up hangs from that point to the left.
    void showTips(engine::Vec2 worldPoint, const MemberEntry& member);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void refreshUi();

    UiList<UiGuildMemberListItem>* rows = nullptr;
    UiGuildMemberTips* tips = nullptr;
};
