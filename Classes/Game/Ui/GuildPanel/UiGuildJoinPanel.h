#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Protocol/GuildRecords.h"

class UiGuildJoinListItem;

/// The guilds of the player's own camp, to join or to apply to.
class UiGuildJoinPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

private:
    void onRecvJoinApply(const S2CCommonResult& answer);
    void onRecvGuildAppliedInfo() { refresh(); }
    static void onRecvGuildList();
    static void onRecvGuildApplyApproved();

    UiList<UiGuildJoinListItem>* rows = nullptr;
    engine::Text* txtCount = nullptr;
    std::vector<GuildBase> listed;
};
