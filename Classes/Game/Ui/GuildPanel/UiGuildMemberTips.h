#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Protocol/GuildRecords.h"
#include "Game/Ui/GuildPanel/GuildRules.h"

/// The pop-up with what the player may do to one member.
class UiGuildMemberTips : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/guildPanel/guildMemberTips.csb";

    void onInit() override;
    void setTarget(const MemberEntry& member) { target = member; }
    /// Takes the size of its rows, or hides without any.
    void refresh();

private:
    static bool checkOperateOfCountryState();
    void choose(MemberOperation operation);

    engine::ListView* list = nullptr;
    float rowHeight = 0;
    MemberEntry target {};
};
