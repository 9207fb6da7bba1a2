/*
 * Lists the player's own works and then those of other members, and lets the player help with all
 * of them in one request. refresh asks the server for the list; when it or a change to the works
 * arrives, the rows are built anew from the guild data. A changed help count asks for the list
 * again.
 */
#include "Game/Ui/GuildPanel/UiOthersHelpPanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/GuildPanel/UiOthersHelpListItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiOthersHelpPanel> kRegistration(kUiOthersHelpPanel);

void UiOthersHelpPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiOthersHelpPanel::bindMembers()
{
    bindClose();
    bindClick(btnHelpAll, "btn_ok", [] {
        beginWait();
        guild().requestGuildWorkHelpAssistAll();
    });
    bind(emptyNote, "node_blank_page");
    bind(list, "listView");
    list->removeAllItems();
    HelperUtils::enableListViewScrollBar(list);
}

void UiOthersHelpPanel::onShow()
{
    observe(kHelpCountChanged, &UiOthersHelpPanel::onRecvHelpNotify);
    observeAnswer(
        { kHelpWorksArrived, kWorksChanged, kWorkAdded, kWorkChanged }, &UiOthersHelpPanel::onRecvGuildWorkHelpList);
}

// Unlike refresh, this asks without beginWait, as no action of the player's led to it.
void UiOthersHelpPanel::onRecvHelpNotify() { guild().requestGuildWorkHelpList(); }

void UiOthersHelpPanel::refresh()
{
    beginWait();
    guild().requestGuildWorkHelpList();
}

void UiOthersHelpPanel::onRecvGuildWorkHelpList()
{
    static constexpr int kSlots = UiOthersHelpListItem::kSlots;
    const int own = guild().works.getCount();
    const int all = own + guild().helpWorks.getCount();
    // The row count is rounded up. With 3 own works and 2 of others, all is 5 and (5 + 1) / 2
    // gives 3 rows. Place 4 falls in row 2, slot 0, and is number 4 - 3 = 1 among the others'
    // works.
    fillList<UiOthersHelpListItem>(list, (all + kSlots - 1) / kSlots, [own, all](UiOthersHelpListItem* row, int index) {
        for (int place = index * kSlots; place < std::min(all, (index + 1) * kSlots); ++place) {
            UiOthersHelpListSingleItem* slot = row->getItem(place % kSlots);
            slot->setHelpIndex(place < own, place < own ? place : place - own);
            slot->show();
        }
    });
    emptyNote->setVisible(all == 0);
    list->setVisible(all > 0);
    // Own works don't count here: the button needs at least one work of another member.
    btnHelpAll->setVisible(all > own);
}
