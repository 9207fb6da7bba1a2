#pragma once

#include "Game/Framework/UiTemplate.h"

/// The menu with the guild's settings and announcement, and the ways out of it.
class UiGuildManagePanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
};
