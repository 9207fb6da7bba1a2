#pragma once

#include "Game/Framework/UiTemplate.h"

/// For a player without a guild: found one, or join one.
class UiGuildWelcomePanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;

private:
    static void onRecvGuildApplyApproved();
};
