/*
 * Keeps the guide's place, a group and a frame, and moves it on. nextFrame() goes from step to
 * step, nextGroup() from group to group, and finishGroup() reports a finished group to the server
 * and notes it in the player's record. breathe() is to be called regularly, since it ends the
 * steps that wait for a state of the game and not for a tap. Groups from kFirstOneOffGroup on are
 * a second kind: they are shown and recorded without moving the guide's place.
 */
#include "Game/Assistance/NewGuideManager.h"

#include "Game/Assistance/GuideWords.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/GuideRecords.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/TaskProcessor.h"

#include <utility>

static constexpr int kGroupsOfBlock = 100;
static constexpr int kGroupAfterMapTour = 402, kMapTourGroup = 10'020;
static constexpr float kStageChangeSeconds = 2;

NewGuideManager* NewGuideManager::m_pInstance = nullptr;

NewGuideManager* NewGuideManager::sharedNewGuideManager()
{
    if (!m_pInstance)
        m_pInstance = new NewGuideManager;
    return m_pInstance;
}

void NewGuideManager::purgeManager()
{
    // The pointer is emptied before the release, so nobody can get the old manager while it goes.
    // The next sharedNewGuideManager() makes a new one.
    if (NewGuideManager* gone = std::exchange(m_pInstance, nullptr))
        gone->release();
}

void NewGuideManager::clear()
{
    // Only the place is forgotten. The player's record of finished groups stays, and build() finds
    // the place again from it.
    currentGroup = currentFrame = voiceId = -1;
    peerageTaskWait = 0;
    isBuildingUpgrading = isBuildingSpeedUpFree = isTraining = isHealing = false;
    isResearching = isResearchSpeedUpFree = false;
}

GuideConfig* NewGuideManager::getCurrentRow() const { return guide::findStep(currentGroup, currentFrame); }

bool NewGuideManager::isInGuide() const
{
    // Both numbers must be equal: with a step of 3 and a peerage of 4 the player is not in the
    // guide, and breathe() does nothing.
    return !isGuideFinishByGuideStep(kGuideComplete) && guide::playerStep() == player().attributes.peerage;
}

bool NewGuideManager::isGuideFinishByGuideStep(int step) const { return guide::playerStep() >= step; }

int NewGuideManager::getWorkTimeLeft(int work)
{
    switch (work) {
    case kGuideUpgrade:
        return BuildingUtils::getBuildingUpgradeLeftTime();
    case kGuideResearch:
        return homeCollege().getLeftResearchTime();
    case kGuideTraining:
        return BuildingUtils::getBarrackTrainLeftTime();
    case kGuideHealing:
        return BuildingUtils::getHospitalHealLeftTime();
    default:
        return 0;
    }
}

bool* NewGuideManager::findWorkFlag(int work)
{
    // The index is the distance from kGuideUpgrade, so the order here must be that of the work
    // numbers. Other numbers give null, by which breathe() tells work from the other ways to
    // finish.
    bool* const flags[] = { &isBuildingUpgrading, &isResearching, &isTraining, &isHealing };
    return work >= kGuideUpgrade && work <= kGuideHealing ? flags[work - kGuideUpgrade] : nullptr;
}

// --- From group to group

int NewGuideManager::getNextGuideGoupId(int group) const
{
    // The last ordinary number and the one-off groups have no successor.
    if (group >= kFirstOneOffGroup - 1)
        return -1;
    // Numbers may have gaps: if 201 follows 101 in the table, 102 is not found and the first row
    // with a greater group gives 201. That needs rows sorted by group.
    if (!guide::findStep(group + 1, 1))
        for (const GuideConfig* row : allConfigs<GuideConfig>())
            if (row->groupID > group)
                return row->groupID < kFirstOneOffGroup ? row->groupID : -1;
    return group + 1;
}

void NewGuideManager::finishGroup(int group, int frame)
{
    const GuideConfig* row = guide::findStep(group, frame);
    if (!row)
        return;
    player().requestSetGuideValue(group, row->peerage);
    // Negative for an ordinary group. The third one-off group has index 2 and sets
    // dynamicGuides[2]; the upper bound keeps other numbers out of the array.
    if (const int index = group - kFirstOneOffGroup; index < 0) {
        player().roleGuide.finishedGroup = group;
        player().attributes.counters[kCounterGuide] = row->peerage;
    } else if (index < kOneOffGroups && !player().isDynamicGuideFinish(group)) {
        player().roleGuide.dynamicGuides[index] = 1;
    }
}

void NewGuideManager::finishGroupCurPeerage()
{
    if (currentGroup < 0) // the guide is over: its first block would set the server's record back
        return;
    // Group 402 gives (402 / 100 + 1) * 100 = 500, so its block ends with 499.
    const int blockEnd = (currentGroup / kGroupsOfBlock + 1) * kGroupsOfBlock;
    int lastGroup = -1, lastFrame = -1;
    for (const GuideConfig* row : allConfigs<GuideConfig>()) {
        if (row->groupID >= blockEnd)
            break;
        // Overwritten by each row before the end of the block, so the last one stays. This too
        // needs the table sorted by group.
        lastGroup = row->groupID;
        lastFrame = row->frameID;
    }
    currentGroup = getNextGuideGoupId(lastGroup);
    currentFrame = 1;
    // One report is enough for the whole block: the record holds just the last finished group, and
    // build() goes on behind it.
    finishGroup(lastGroup, lastFrame);
}

void NewGuideManager::nextGroup()
{
    finishGroup(currentGroup, currentFrame);
    hideNewGuide();
    const GuideConfig* entry = guide::findStep(getNextGuideGoupId(currentGroup), kGuideEntryFrame);
    if (!entry)
        return;
    UiManager::getInstance()->closeNormalPanels();
    currentGroup = entry->groupID;
    currentFrame = kGuideEntryFrame;
    // isConditionMet() has no case for kGuideOnPeerage, so triggerNewGuide() could not start such
    // a step later. Other steps with a trigger wait for it.
    if (entry->triggerStyle < 1 || entry->triggerStyle == kGuideOnPeerage)
        showCurrent();
}

// --- From step to step

void NewGuideManager::passOneOffStep(const GuideConfig& row)
{
    // One-off groups go up frame by frame. nextFrameID is not followed, and currentGroup and
    // currentFrame keep the place of the ordinary guide.
    if (guide::findStep(row.groupID, row.frameID + 1))
        return showNewGuide(row.groupID, row.frameID + 1);
    finishGroup(row.groupID, row.frameID);
    hideNewGuide();
}

void NewGuideManager::nextFrame(bool skipsTrigger)
{
    // A one-off step on the layer comes first: what ends now is that step, not the ordinary one
    // that waits behind it.
    if (const GuideConfig* shown = guide::shownStep(); shown && shown->groupID >= kFirstOneOffGroup)
        return passOneOffStep(*shown);
    const GuideConfig* done = getCurrentRow();
    if (!done)
        return;
    // After frame 3 a nextFrameID of 7 leads to 7, and one of 0 leads to 4.
    int frame = done->nextFrameID > 0 ? done->nextFrameID : currentFrame + 1;
    if (!guide::findStep(currentGroup, frame)) {
        // A named frame that does not exist hides the guide and keeps its place. Only running past
        // the last frame in sequence finishes the group.
        if (done->nextFrameID > 0)
            return hideNewGuide();
        finishGroup(currentGroup, currentFrame);
        currentGroup = getNextGuideGoupId(currentGroup);
        frame = 1;
    }
    currentFrame = frame;

    GuideConfig* next = getCurrentRow();
    // The place has already moved on here. The first step after the map tour stays hidden until
    // that one-off group is done.
    if (!next || (currentGroup == kGroupAfterMapTour && frame == 1 && !player().isDynamicGuideFinish(kMapTourGroup)))
        return hideNewGuide();
    if (next->triggerStyle >= 1 && !skipsTrigger) {
        // After a change of the stage a step does not wait for its trigger, only for the loading screen.
        if (done->finishType != kFinishAtHome && done->finishType != kFinishOnWorldMap)
            return hideNewGuide();
        if (done->finishType == kFinishAtHome ? guide::isOnAMap() : guide::isAtHome())
            next->delay += kStageChangeSeconds;
    }
    showCurrent();
}

void NewGuideManager::skipFrame()
{
    if (!getCurrentRow())
        return;
    hideNewGuide();
    // Counts up by one and stops at the first missing frame. The step found becomes the current
    // one but is not shown; its trigger does that.
    for (int frame = currentFrame + 1; const GuideConfig* row = guide::findStep(currentGroup, frame); ++frame)
        if (row->triggerStyle > 0) {
            currentFrame = frame;
            return;
        }
    // No later step has a trigger, so the group counts as done and the guide waits, hidden, at the
    // first step of the next.
    finishGroup(currentGroup, currentFrame);
    currentGroup = getNextGuideGoupId(currentGroup);
    currentFrame = 1;
}

// --- Steps that end without the player

/// No award of a peerage task has waited for a moment.
bool NewGuideManager::hasPeerageTaskRested(float dt)
{
    static constexpr float kRestSeconds = 0.8f;
    const int task = TaskProcessor::sharedTaskProcessor()->getCurrentPeerageTaskId();
    const bool waits = nations().isPeerageTaskFinished(task) == kPeerageTaskMet;
    // A waiting award sets the time back to 0. With a dt of 0.5 and none waiting, the first call
    // gives 0.5 and false, the second 1.0 and true.
    peerageTaskWait = waits ? 0 : peerageTaskWait + dt;
    if (peerageTaskWait <= kRestSeconds)
        return false;
    peerageTaskWait = 0;
    return true;
}

static bool isFirstDailyBoxOutOfReach()
{
    const S2CDayTaskAwardList& list = TaskProcessor::sharedTaskProcessor()->dailyBoxes;
    // An empty list answers false, so the step does not end before there are boxes to judge by.
    return list.count > 0
        && (player().getCounter(list.boxes[0].choiceCounter) > 0
            || player().attributes.dailyActivity < list.boxes[0].activity);
}

void NewGuideManager::breathe(float dt)
{
    const GuideConfig* row = isInGuide() ? getCurrentRow() : nullptr;
    if (!row || guide::stage() == kBattleStage) // the next group closes all panels: after a battle the way home too
        return;
    const int finish = row->finishType;
    if (bool* isWorking = findWorkFlag(finish)) {
        // The flag is needed besides the time: work that has not begun has 0 seconds left too, and
        // the step would end at once.
        if (*isWorking && getWorkTimeLeft(finish) <= 1) {
            nextGroup();
            *isWorking = false;
        }
    } else if (finish == kFinishOutOfWar ? !player().isInCountryWar()
                                         : finish == kFinishPeerageTaskTaken && hasPeerageTaskRested(dt)) {
        nextGroup();
    } else if (finish == kFinishOnWorldMap ? guide::isOnWorldMap() : finish == kFinishAtHome && guide::isAtHome()) {
        // nextFrame() sees from the finish type that the stage has changed, and so does not hold
        // back a step with a trigger.
        nextFrame(false);
    } else if (finish == kFinishNoDailyBox && isFirstDailyBoxOutOfReach()) {
        // No change of the stage here, so without true a next step with a trigger would stay
        // hidden.
        nextFrame(true);
    }
}
