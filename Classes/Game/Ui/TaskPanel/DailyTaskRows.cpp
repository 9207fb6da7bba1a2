/*
 * Fills three kinds of list rows for the daily task page: a task, the awards of an activity box,
 * and a range of ranking places. Each row binds its widgets once in onInit and is filled later by
 * type or index, possibly many times. The rows keep no server data of their own; counters, boxes
 * and ranks are read again at each fill. A tap sends a request through TaskProcessor.
 */
#include "Game/Ui/TaskPanel/DailyTaskRows.h"

#include "Game/Data/GuideTables.h"
#include "Game/Data/TaskTables.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/TaskRules.h"
#include "Game/Ui/TaskPanel/UiTaskAwardItem.h"

static TaskProcessor& tasks() { return *TaskProcessor::sharedTaskProcessor(); }

// --- A task

static bool leadsToHelp(const DailyTaskConfig& task)
{
    // Only the first step of the task's guide decides; a task without such a step counts as
    // leading to a place.
    const auto* step = findConfig<TaskGuideConfig>(task.guideId, 1);
    return step && (step->guideType == TaskGuideConfig::kHelpPanel || step->guideType == TaskGuideConfig::kWarHelp);
}

void UiTaskListItem::onInit()
{
    // The lambda reads taskType at the moment of the tap, so this one binding serves whatever task
    // the row shows later.
    bindTouchArea(btnGo, "btn_go_forward", [this] { tasks().goForwardDailyTask(taskType); }, kClickSound);
    bindAll(goLabels, { "txt_btn_get", "txt_btn_open_help" });
    bind(txtTitle, "txt_task_title");
    bind(txtPoints, "txt_active_degree");
    bind(imgIcon, "img_task_icon");
    bind(imgFinished, "img_task_finished");
    bind(imgDouble, "img_double");
    bind(barProgress, "bar_task_progress");
}

void UiTaskListItem::setTaskType(int type)
{
    taskType = type;
    const auto* task = findConfig<DailyTaskConfig>(type);
    // Sets both states, so a row hidden for an unknown type comes back when it gets a known one.
    getRootNode()->setVisible(task != nullptr);
    if (!task)
        return;
    const int done = tasks().getDailyTaskFinishCount(type);
    // For such a task the title reads like "3/10+" and the points form a span like "5-20";
    // otherwise they read "3/10" and "5".
    const bool isOpenEnded = task->exploit >= 1;
    showFrame(imgIcon, task->icon);
    imgFinished->setVisible(done >= task->count);
    btnGo->setVisible(done < task->count);
    barProgress->setPercent(static_cast<float>(percentOf(done, task->count)));
    setText(txtTitle, formatted(isOpenEnded ? "%s (%d/%d+)" : "%s (%d/%d)", task->desc, done, task->count));
    setText(txtPoints, isOpenEnded ? formatted("%d-%d", task->point1, task->point2) : std::to_string(task->point1));
    // The bool serves as the index: false shows txt_btn_get, true shows txt_btn_open_help.
    showOneOf(goLabels, leadsToHelp(*task));
    imgDouble->setVisible(doubleAwardFlag(type) == 1);
}

// --- The awards of a box

void UiDailtTaskAwardListItem::onInit()
{
    bind(imgTop, "Image_top");
    bind(imgBottom, "Image_bto");
    bindParts(awards, "item_%d");
    bindAll(marks, "Sprite_ok_%d");
    for (int slot = 0; slot < kSlots; ++slot)
        bindTouchArea(pickAreas[slot], formatted("layout_touch_%d", slot), [this, slot] { pick(slot); }, kClickSound);
}

void UiDailtTaskAwardListItem::updateItemIndex(int index)
{
    static constexpr engine::Color kGrey { 123, 123, 123 };
    setItemIndex(index);
    const DailyAwardBox* listed = findDailyBox(index + 1);
    // When no box is listed an empty one stands in and isOpen stays false, so the row turns grey
    // and offers nothing to pick.
    const DailyAwardBox box = listed ? *listed : DailyAwardBox {};
    const bool isOpen = listed && isReached(box);
    // Holds the picked slot counted from 1, or 0 while none of the first four is picked.
    const int chosen = listed ? player().getCounter(box.choiceCounter) : 0;
    const int fifth = listed ? player().getCounter(box.weekCounter) : 0;
    showFrame(imgTop, isOpen ? "task/Task_everyday_common.png" : "task/Task_everyday_common_normal.png");
    showFrame(imgBottom, isOpen ? "task/Task_everyday_moon.png" : "task/Task_everyday_moon_normal.png");

    for (int slot = 0; slot < kSlots; ++slot) {
        const AwardTriple award { box.awards.types[slot], box.awards.ids[slot], box.awards.counts[slot] };
        const bool isForCard = slot == kCardSlot;
        // An empty slot, and the fifth one without the card, stay grey even in an open box.
        const bool isLit = isOpen && award.type != 0 && (!isForCard || holdsDailyAwardCard());
        showAward(awards[slot], award);
        awards[slot]->getBoundNode()->setColor(isLit ? kPureWhite : kGrey);
        awards[slot]->setMaskImgColor(isLit ? kPureWhite : kGrey);
        marks[slot]->setVisible(isForCard ? fifth == 1 : chosen == slot + 1);
        // The two counters work apart: with chosen at 2 the first four slots can no longer be
        // tapped, while the fifth still can if it is lit and its own counter is 0.
        pickAreas[slot]->setVisible(isLit && (isForCard ? fifth : chosen) == 0);
    }
}

void UiDailtTaskAwardListItem::pick(int slot)
{
    marks[slot]->setVisible(true);
    const int number = getItemIndex() + 1;
    const DailyAwardBox* box = findDailyBox(number);
    // Checked again at the tap, because the activity and the counters may have changed since the
    // row was filled.
    if (!box || !isReached(*box) || player().getCounter(slot == kCardSlot ? box->weekCounter : box->choiceCounter) > 0)
        return;
    beginWait();
    if (slot == kCardSlot)
        tasks().requestRecvDailyTaskAwardWeek(number);
    else
        tasks().requestRecvDailyTaskAward(number, slot + 1);
}

// --- A range of the ranking

void UiCountryWarTaskStageAwardListItem::onInit()
{
    UiCountryWarStageAwardListItem::onInit();
    bind(imgMedal, "img_rank_bg");
}

void UiCountryWarTaskStageAwardListItem::showRange(const RankRange& range)
{
    UiCountryWarStageAwardListItem::showRange(range);
    // In the last range of the table the own mark depends on whether that range spans the player's
    // rank.
    if (range.isEndOfTable)
        imgOwn->setVisible(range.spans(player().topList.ownRank));
    // A range of one place takes its picture by that place: 2 gives PHB_Frame_Ranking_2.png.
    showFrame(imgMedal, range.isSinglePlace() ? formatted("rankingPanel/PHB_Frame_Ranking_%d.png", range.last) : "");
}
