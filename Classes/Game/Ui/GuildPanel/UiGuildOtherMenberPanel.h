#pragma once

#include "Game/Framework/UiTemplate.h"

class UiGuildOtherMenberListItem;

/// The members of any guild.
class UiGuildOtherMenberPanel : public UiTemplate {
public:
    void requsetMenber(int guildId); // 0 or less: the own guild

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

private:
    UiList<UiGuildOtherMenberListItem>* rows = nullptr;
};
