/*
 * Shows past fights of the contest, either everyone's or the player's own. setPanelType() sets the
 * texts and sends the matching request; when the answer arrives, the list takes its length from
 * contest().recordCount and each row draws itself from contest().records. Both lists use the same
 * records, so the last answer decides what is shown.
 */
#include "Game/Ui/ContendPanel/UiContendRecordPanel.h"

#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/VersusRecords.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/ContendPanel/UiPlayerItemContend.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiContendRecordPanel> kRegistration(kUiContendRecordPanel);
static const RegisterUi<UiContendChallengeRecordPanel> kShellRegistration(kUiContendChallengeRecordPanel);

// --- A row

void UiContendRecordListItem::onInit()
{
    // Left is index 0 and right is index 1 here, as in the arrays of a record.
    bindParts(players, { "player_contend_item_left", "player_contend_item_right" });
    bindAll(imgSelf, { "img_self_left", "img_self_right" });
    bindParts(teams[0], "deploy_item_left_%d", 1);
    bindParts(teams[1], "deploy_item_right_%d", 1);
    autoToRootSize();
}

void UiContendRecordListItem::refreshUi(int index)
{
    // The shared count may have changed since the list was built, so a row outside it keeps its
    // content.
    if (index < 0 || index >= contest().recordCount)
        return;
    const ContendRecord& record = contest().records[index];
    setText(getWidget<engine::BitmapText>("txt_bm_battle_index"), index + 1);
    for (size_t side = 0; side < players.size(); ++side) {
        players[side]->bindData(record.playerIds[side], engine::fieldText(record.names[side]), record.portraits[side],
            record.peerages[side], record.contestLevels[side]);
        imgSelf[side]->setVisible(record.playerIds[side] == player().role.playerId);
        // Heroes keep their places here, gaps included. Level and grade belong to the whole record
        // and apply to both teams.
        for (size_t place = 0; UiPlayerHeroDeloyItem * cell : teams[side]) {
            cell->clear();
            cell->setHeroWithParams(record.heroTypes[side][place++], record.level, record.grade);
        }
    }
    // A streak of 1 shows the plain win picture and an empty frame name; 2 takes the mark for two,
    // and 3 or more the mark for three.
    const char* streakMark = record.streak >= 3 ? "Contend_combo_3.png" : "Contend_combo_2.png";
    getWidget("image_left_win")->setVisible(record.streak == 1);
    showFrame(getWidget<engine::ImageView>("image_left_win_count"), record.streak == 1 ? "" : streakMark);
}

// --- The panel

void UiContendRecordPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .stack = false, .adaptIPhoneX = true });
}

void UiContendRecordPanel::bindMembers()
{
    bindClose();
    bindList(rows, "list_items", [](UiContendRecordListItem* row, int index) { row->refreshUi(index); },
        { .gradual = true, .touchScale = 0.95f, .emptyNote = "txt_empty" });
}

void UiContendRecordPanel::onShow()
{
    observeAnswer(kChallengesArrived, &UiContendRecordPanel::onRecvContendChallengeList);
}

void UiContendRecordPanel::setPanelType(int type)
{
    static constexpr int kTitleTexts[] = { 1304, 1305 }, kEmptyTexts[] = { 1307, 1308 }; // by type
    beginWait();
    if (!getRootNode() || (type != kAllChallenges && type != kOwnChallenges))
        return;
    // The type is the index into both text arrays, so the check above has to come first.
    setText(getWidget<engine::BitmapText>("fnt_title"), gameText(kTitleTexts[type]));
    setText(getWidget<engine::Text>("txt_empty"), gameText(kEmptyTexts[type]));
    if (type == kAllChallenges)
        contest().requestContendAllChallenge();
    else
        contest().requestContendSelfChallenge();
}

void UiContendRecordPanel::onRecvContendChallengeList() { rows->setCount(contest().recordCount); }

void UiContendChallengeRecordPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .stack = false, .adaptIPhoneX = true });
}
