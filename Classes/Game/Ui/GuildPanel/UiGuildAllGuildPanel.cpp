/*
 * Asks for the list of guilds each time the panel is shown and displays the answer. The processor
 * stores the guilds, refreshUi() passes their count to the list, and the list calls fillRow() for
 * an index to copy that entry into a row.
 */
#include "Game/Ui/GuildPanel/UiGuildAllGuildPanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/GuildPanel/GuildListItems.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildAllGuildPanel> kRegistration(kUiGuildAllGuildPanel);

static void fillRow(UiGuildAllGuildListItem* row, int index)
{
    // An index without an entry leaves the row as it was.
    if (const GuildBase* entry = guild().guilds.getByIndex(index))
        row->setGuildBase(*entry);
}

void UiGuildAllGuildPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void UiGuildAllGuildPanel::bindMembers()
{
    bindClick("btn_close", [this] { closeWithAniamtionIfPosssible(); }, kNoSound);
    bindList(rows, "listItems", fillRow, { .gradual = true, .touchScale = 0.99f, .emptyNote = "txt_empty" });
    HelperUtils::enableListViewScrollBar(rows->getListView());
}

void UiGuildAllGuildPanel::onShow()
{
    // Observed before the request goes out, so that its answer finds a listener.
    observeAnswer(kGuildsArrived, &UiGuildAllGuildPanel::onRecvGuildList);
    beginWait();
    guild().requestList();
}

void UiGuildAllGuildPanel::refreshUi() { rows->setCount(guild().guilds.getCount()); }
