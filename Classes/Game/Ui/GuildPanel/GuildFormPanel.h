#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/GuildPanel/UiGuildFlagWidget.h"

/// What the founding and the settings of a guild share: one of five flags, and one of two ways to join.
class GuildFormPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindForm(int checkBoxSound);

    void onClickedFlag(int index);
    void showInitial(std::string_view guildName);
    void setApprovalNeeded(bool isNeeded);
    bool isApprovalNeeded() const;

    int selectedFlag = 0; // outlives the layout

private:
    std::array<engine::Widget*, kGuildFlags> flags {};
    std::array<engine::Node*, kGuildFlags> marks {};
    std::array<engine::Text*, kGuildFlags> letters {};
    engine::CheckBox* checkAuto = nullptr;
    engine::CheckBox* checkApproval = nullptr;
};
