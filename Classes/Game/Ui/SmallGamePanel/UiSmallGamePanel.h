#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiTemplate.h"

/// A place in the list of games. There is only one game, and every place leads to it.
class UiSmallGameItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/smallGame/SmallGameItem.csb";
    void onInit() override;
};

/// The games that run on the client alone.
class UiSmallGamePanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void refresh() override;

private:
    std::array<UiSmallGameItem*, 10> slots {};
};
