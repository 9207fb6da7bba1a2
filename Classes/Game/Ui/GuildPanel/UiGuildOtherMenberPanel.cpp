/*
 * Lists the members of a guild given by number. Opening the panel only starts listening; the
 * caller must then call requsetMenber, which empties the shared member list and the rows before
 * asking, so that no members of the guild shown before remain.
 */
#include "Game/Ui/GuildPanel/UiGuildOtherMenberPanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/GuildPanel/UiGuildMemberListItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildOtherMenberPanel> kRegistration(kUiGuildOtherMenberPanel);

void UiGuildOtherMenberPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiGuildOtherMenberPanel::bindMembers()
{
    bindClose();
    bindList(rows, "list_items", [](UiGuildOtherMenberListItem* row, int) { row->refresh(); },
        { .gradual = true, .touchScale = 0.99f });
    HelperUtils::enableListViewScrollBar(rows->getListView());
}

void UiGuildOtherMenberPanel::onShow() { observeAnswer(kGuildMembersArrived, &UiGuildOtherMenberPanel::refresh); }

void UiGuildOtherMenberPanel::requsetMenber(int guildId)
{
    guild().members.clear();
    refresh();
    beginWait();
    guild().requestMemberList(guildId);
}

void UiGuildOtherMenberPanel::refresh()
{
    // There are no rows to fill while the panel has no root node.
    if (getRootNode())
        rows->setCount(sortGuildMembers());
}
