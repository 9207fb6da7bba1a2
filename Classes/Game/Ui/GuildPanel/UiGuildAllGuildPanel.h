#pragma once

#include "Game/Framework/UiTemplate.h"

class UiGuildAllGuildListItem;

/// The guilds of all camps, the greatest first.
class UiGuildAllGuildPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    void refreshUi();
    void onRecvGuildList() { refreshUi(); }

    UiList<UiGuildAllGuildListItem>* rows = nullptr;
};
