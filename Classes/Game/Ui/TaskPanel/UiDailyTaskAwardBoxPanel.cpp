/*
 * Shows what one activity box holds: once the panel is built, setAwardId looks the box up by
 * number, fills a cell for each award and shows either the received picture or the confirm button.
 */
#include "Game/Ui/TaskPanel/UiDailyTaskAwardBoxPanel.h"

#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/TaskRules.h"

static const RegisterUi<UiDailyTaskAwardBoxPanel> kRegistration(kUiDailyTaskAwardBoxPanel);

static constexpr int kNeedFormat = 463;

void UiDailyTaskAwardBoxPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiDailyTaskAwardBoxPanel::bindMembers()
{
    bindClose();
    hold(btnConfirm, bindClose("btn_confirm"));
    bindClick("touch_layout", [this] { close(); }, kNoSound);
    bind(txtTips, "txt_box_tips");
    bind(imgReceived, "img_received");
    bindParts(awards, "award_item_%d");
}

void UiDailyTaskAwardBoxPanel::setAwardId(int number)
{
    const DailyAwardBox* box = findDailyBox(number);
    // The cells are bound only once the panel has its root node; without it, or without such a
    // box, nothing is changed.
    if (!getRootNode() || !box)
        return;
    const AwardSlots& slots = box->awards;
    const int count = static_cast<int>(awardsOf(slots).size());
    for (int slot = 0; slot < count; ++slot)
        awards[slot]->setAward(slots.types[slot], slots.ids[slot], slots.counts[slot]);
    // Each further cell is 5 frames on: one or two awards stay at frame 0, four go to frame 10.
    gotoFrameAndPause(5 * std::max(0, count - 2)); // the first frame shows two cells
    setText(txtTips, formatText(kNeedFormat, box->activity));
    imgReceived->setVisible(isReceived(*box));
    btnConfirm->setVisible(!isReceived(*box));
}
