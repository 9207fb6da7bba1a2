#pragma once

#include "Game/Data/ActivityTables.h"
#include "Game/Protocol/ActivityRecords.h"

#include <optional>
#include <span>
#include <vector>

// The steps of the activities, and how far the player is in them: for rows, pages and dots alike.

enum StepState : int32_t { kStepUnearned = 0, kStepReady = 1, kStepReceived = 2 };

/// Where a list keeps an activity's progress and the states of its steps, the first step at 0.
struct StepWords {
    int32_t* progress = nullptr; // null, and no states, for an activity that is not counted in steps
    std::span<int32_t> states;
};
StepWords stepWordsOf(S2CActivityList& list, int type);

/// The list that the server sent last.
const S2CActivityList& heldActivities();
int activityProgress(int type);
/// Of the step with this number, from 1; nothing for a step that the list has no word for.
std::optional<int> stepState(int type, int number);

/// In the order of their ids: those of the group that is running, and those of all groups.
std::vector<const NewActivityConfig*> runningSteps(int type);
std::vector<const NewActivityConfig*> allSteps(int type);

/// One of a step's five awards, from 0.
inline AwardTriple awardOf(const NewActivityConfig& step, int place)
{
    return { step.awardType[place], step.awardParam[place], step.awardCount[place] };
}

/// Both are numbers of game days.
int festivalToday();
int festivalDayOf(const NewActivityConfig& step);
