// What starts a step of the new-player guide.

#include "Game/Assistance/GuideWords.h"
#include "Game/Assistance/NewGuideManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/GuideRecords.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/NationPanel/Kinds.h"

static bool isBattleFor(int chapter, int stage)
{
    return user().getCurrentBattleType() == kStageBattle && campaign().currentChapter == chapter
        && campaign().currentStage == stage;
}

static bool isFirstVictory(const GuideConfig& row)
{
    const auto [chapter, stage, hero, phase] = guide::numbersOf(row.condition);
    // The pass count must already include the battle just won: 1 is the first victory, 2 a
    // repeated one.
    return isBattleFor(chapter, stage) && campaign().getStagePassTime(chapter, stage) == 1;
}

static bool namesPanel(const GuideConfig& row, int kind)
{
    return HelperUtils::getUiKindByString(row.condition) == kind;
}

static bool isConditionMet(const GuideConfig& row, int value)
{
    // A condition is read in two ways: as up to four numbers here, or as the name of a panel in
    // namesPanel(). Which one holds depends on the trigger.
    const auto [first, second, hero, phase] = guide::numbersOf(row.condition);
    const bool isStageOpen = campaign().getStageStatus(first, second) == kStageOpen;
    switch (row.triggerStyle) {
    case kGuideOnLevel:
        // An upper bound: with 5 in the table a player of level 5 still gets the step, one of
        // level 6 does not.
        return player().attributes.level <= first;
    case kGuideOnOpenStage:
        return isStageOpen;
    case kGuideOnValue:
    case kGuideOnWorkStart:
        return value == first;
    case kGuideOnSkillReady:
        // A hero of 0 in the table stands for any; otherwise the value must be that hero's type.
        return isBattleFor(first, second) && isStageOpen && (hero == 0 || hero == value);
    case kGuideOnOpen:
        return namesPanel(row, value);
    case kGuideOnVictory:
        return isFirstVictory(row);
    case kGuideOnClose:
        // Closing the chapter panel counts only while the player has the peerage of the step;
        // other panels need the name alone.
        return namesPanel(row, value)
            && (value != kUiNationPeerageChapter || player().attributes.peerage == row.peerage);
    case kGuideOnDeployment:
        return isBattleFor(first, second) && isStageOpen;
    case kGuideWhileWorking:
        // Reads the remaining time itself, so callers may pass any value.
        return NewGuideManager::getWorkTimeLeft(first) > 0;
    default:
        return false;
    }
}

/// The first step of a one-off group that is not done yet. Their numbers have no gap.
template <class Test> static const GuideConfig* findOneOff(GuideTrigger kind, Test fits)
{
    for (int group = kFirstOneOffGroup; group < kFirstOneOffGroup + kOneOffGroups; ++group) {
        const GuideConfig* row = guide::findStep(group, 1);
        // One test for two ends: a group without a first step returns its null row, which stops
        // the search behind the last group.
        if (!row || (row->triggerStyle == kind && !player().isDynamicGuideFinish(group) && fits(*row)))
            return row;
    }
    return nullptr;
}

bool NewGuideManager::acceptsTriggers() const
{
    // A visible layer refuses new triggers, so that they cannot replace a step which the player
    // has not finished.
    return GameOptions::GetInst()->skipNewGuide <= 0 && !isGuideFinishByGuideStep(kGuideComplete)
        && !guide::isLayerVisible();
}

// The step at the guide's place comes first. Only when it does not take the event, and a panel was
// opened, are the one-off groups asked. For kGuideWhileWorking an unmet condition does not mean
// waiting: the step is passed.
bool NewGuideManager::triggerNewGuide(int kind, int value)
{
    if (!acceptsTriggers())
        return false;
    const GuideConfig* row = getCurrentRow();
    const bool isAwaited = row && row->triggerStyle == kind;
    if (isAwaited && isConditionMet(*row, value))
        showCurrent();
    else if (isAwaited && kind == kGuideWhileWorking)
        nextFrame(false); // the work is over
    else
        return kind == kGuideOnOpen && triggerOpenUi(value);
    return true;
}

bool NewGuideManager::triggerOpenUi(int kind)
{
    const GuideConfig* row = findOneOff(kGuideOnOpen, [kind](const GuideConfig& one) { return namesPanel(one, kind); });
    if (!row)
        return false;
    post(kOneOffGuideStarts);
    // Not setNewGuideAndShow(): the ordinary guide keeps its place and goes on from there
    // afterwards.
    showNewGuide(row->groupID, 1);
    return true;
}

bool NewGuideManager::triggerDuplicateDynamicSkill(int heroType)
{
    const GuideConfig* row = findOneOff(kGuideOnSkillReady, [heroType](const GuideConfig& one) {
        const auto [chapter, stage, hero, phase] = guide::numbersOf(one.condition);
        // The hero must match exactly. Unlike in isConditionMet(), a 0 in the table does not stand
        // for any hero.
        return guide::stage() == kBattleStage && isBattleFor(chapter, stage) && hero == heroType;
    });
    if (row)
        showNewGuide(row->groupID, 1);
    return row;
}

static bool isSkillStep(const GuideConfig* row) { return row && row->showStyle == kShowSkill; }

/// The battle was won before the player had used the skill of which a step tells.
bool NewGuideManager::triggerDuplicateSuccess()
{
    if (guide::isLayerVisible())
        return false;
    if (const GuideConfig* row = getCurrentRow();
        row && (row->triggerStyle == kGuideOnSkillReady || isSkillStep(row)) && isFirstVictory(*row)) {
        // With skill steps at frames 3 and 4 and the guide at 3, this stops at 4, and nextFrame()
        // then goes to 5.
        while (isSkillStep(guide::findStep(currentGroup, currentFrame + 1))) // its card is pressed, and then let go
            ++currentFrame;
        nextFrame(false);
        // The new step may wait for the very victory that is being handled, so its trigger is
        // given here. The 0 is not read: isFirstVictory() asks the campaign.
        if (const GuideConfig* next = getCurrentRow(); next && next->triggerStyle == kGuideOnVictory)
            triggerNewGuide(kGuideOnVictory, 0);
    }
    return true;
}

void NewGuideManager::countryStageClear()
{
    // Goes back to the group's entry step, whichever step it had reached. A group without one is
    // left as it is.
    if (isInGuide() && getCurrentRow() && guide::findStep(currentGroup, kGuideEntryFrame))
        setNewGuideAndShow(currentGroup, kGuideEntryFrame);
}

// --- After a login

void NewGuideManager::build()
{
    currentGroup = currentFrame = -1;
    peerageTaskWait = 0;
    int group = getNextGuideGoupId(player().roleGuide.finishedGroup);
    // The first step is tried before the entry step. A failed try leaves the group unchanged, so
    // the second one asks for the same group. If neither starts, the guide waits hidden at frame 1
    // for triggerNewGuide().
    if (guide::findStep(group, 1) && !trigger(group, 1) && !trigger(group, kGuideEntryFrame)) {
        currentGroup = group;
        currentFrame = 1;
    }
}

/// With the step of the next group in its place, when what it leads to is done.
bool NewGuideManager::showOrPassGroup(int& group, int frame, bool isDone)
{
    if (isDone)
        finishGroup(++group, frame);
    setNewGuideAndShow(group, frame);
    return true;
}

/// Where it answers true, that step is the current one.
bool NewGuideManager::trigger(int& group, int frame)
{
    const GuideConfig* row = acceptsTriggers() ? guide::findStep(group, frame) : nullptr;
    if (!row)
        return false;
    const auto [first, second, third, fourth] = guide::numbersOf(row->condition);
    switch (row->triggerStyle) {
    case kGuideOnLevel:
    case kGuideWhileWorking:
        // The 0 stands for no value: these two conditions look at the level and at the remaining
        // time only.
        return isConditionMet(*row, 0) && showOrPassGroup(group, frame, false);
    case kGuideOnOpenStage: {
        const int status = campaign().getStageStatus(first, second);
        // A stage that is neither open nor won answers false, and build() leaves the step waiting.
        return (status == kStageOpen || status == kStageWon) && showOrPassGroup(group, frame, status == kStageWon);
    }
    case kGuideOnPeerage:
        return !user().getLogonTrigger() && player().attributes.peerage == first
            && showOrPassGroup(group, frame, false);
    case kGuideOnWorkStart:
        // As a first step it is not started here, so that build() goes on to try the entry step.
        if (frame != kGuideEntryFrame)
            return false;
        if (bool* isWorking = findWorkFlag(first)) {
            *isWorking = getWorkTimeLeft(first) >= 1;
            // Work with at least one second left keeps its flag, by which breathe() later ends the
            // step. With less it counts as done, and the next group is shown.
            return showOrPassGroup(group, frame, !*isWorking);
        }
        // The number names no work that could be looked up, so the step becomes the current one
        // without being shown and waits for its trigger.
        currentGroup = group;
        currentFrame = frame;
        return true;
    default:
        return false;
    }
}
