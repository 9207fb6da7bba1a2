/*
 * Keeps a guild form's two choices exclusive: one flag out of a row, and one of two ways to join.
 * bindForm() must run first, since the other methods use the widgets that it binds. Derived panels
 * then set the starting values and read selectedFlag and isApprovalNeeded() when they send.
 */
#include "Game/Ui/GuildPanel/GuildFormPanel.h"

#include "Game/Ui/Screen.h"

void GuildFormPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void GuildFormPanel::bindForm(int checkBoxSound)
{
    bindClose();
    bindClicks(flags, "btn_flag_%d", [this](int flag) { onClickedFlag(flag); });
    bindAll(marks, "img_select_%d");
    bindAll(letters, "txt_flag_name_%d");
    // The box's new state is ignored: both boxes are set anew, so a tap on the selected one cannot
    // leave the two of them off.
    bindCheckBox(checkAuto, "checkbox_auto", [this](bool) { setApprovalNeeded(false); }, checkBoxSound);
    bindCheckBox(checkApproval, "checkbox_approval", [this](bool) { setApprovalNeeded(true); }, checkBoxSound);
}

void GuildFormPanel::onClickedFlag(int index)
{
    selectedFlag = index;
    showOneOf(marks, index);
    for (int flag = 0; flag < kGuildFlags; ++flag)
        flags[flag]->setEnabled(flag != index);
}

void GuildFormPanel::showInitial(std::string_view guildName)
{
    for (int flag = 0; flag < kGuildFlags; ++flag) {
        setText(letters[flag], guildFlagLetter(guildName));
        letters[flag]->setTextColor(g_GuildFlagColor[flag]);
    }
}

void GuildFormPanel::setApprovalNeeded(bool isNeeded)
{
    checkAuto->setSelected(!isNeeded);
    checkApproval->setSelected(isNeeded);
}

bool GuildFormPanel::isApprovalNeeded() const { return checkApproval->isSelected(); }
