/*
 * Lists the player's past events, a row for each, from the challenges that the versus handler
 * holds. onShow() asks for them, and their arrival sets the row count through refreshList(). The
 * list then has each row read its record by index, so the rows keep no copy of it.
 */
#include "Game/Ui/VersusPanel/UiVersusRecordPanel.h"

#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/VersusPanel/Kinds.h"
#include "Game/Ui/VersusPanel/UiVersusHeroItem.h"
#include "Game/Ui/VersusPanel/VersusRules.h"

static const RegisterUi<UiVersusRecordPanel> kRegistration(kUiVersusRecordPanel);

void UiVersusRecordItem::onInit()
{
    bindParts(badges, "player_%d");
    bind(ownMark, "nod_ji");
    autoToRootSize();
}

void UiVersusRecordItem::setInfoByIndex(int index)
{
    // A row whose index has no record keeps what it showed.
    if (index < 0 || index >= versus().challengeCount)
        return;
    const DungeonChallengeDTO& record = versus().challenges[index];
    setText(getWidget<engine::Text>("txt_time"), record.title);
    // Winner 0 marks the left side and 1 the right; another value marks neither.
    showFrame(getWidget<engine::ImageView>("img_result_left"), record.winner == 0 ? kVersusWinnerMark : "");
    showFrame(getWidget<engine::ImageView>("img_result_right"), record.winner == 1 ? kVersusWinnerMark : "");
    // Hidden first, since the loop shows it only on finding the player, and a row may be filled
    // again with another record.
    ownMark->setVisible(false);
    for (int slot = 0; slot < std::ssize(badges); ++slot) {
        UiVersusHeroItem* badge = badges[slot];
        badge->setVisible(record.playerIds[slot] > 0);
        // An id of 0 or less is an empty slot, and its badge stays hidden.
        if (record.playerIds[slot] <= 0)
            continue;
        badge->setChallengeInfo(record, slot);
        badge->setMVP(record.marks[slot]);
        if (record.playerIds[slot] == player().role.playerId) {
            ownMark->setVisible(true);
            ownMark->setPosition(badge->getBoundNode()->getPosition());
        }
    }
}

void UiVersusRecordPanel::bindMembers()
{
    bindClose();
    bindList(rows, "list_items", [](UiVersusRecordItem* row, int index) { row->setInfoByIndex(index); },
        { .emptyNote = "txt_empty" });
}

void UiVersusRecordPanel::onShow()
{
    // Observed before the request, so that the answer finds it.
    observe(kChallengesArrived, &UiVersusRecordPanel::refreshList);
    versus().requestChallengeList();
}

void UiVersusRecordPanel::refreshList() { rows->setCount(versus().challengeCount); }
