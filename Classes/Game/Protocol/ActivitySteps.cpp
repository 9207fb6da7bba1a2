/*
 * Maps an activity type to the words of the activity list that hold its progress and step states,
 * so that callers need not know how each activity is laid out. Progress and state lookups go
 * through this mapping. The step searches walk the config table instead, and the running ones keep
 * only the group that the server named for the type.
 */
#include "Game/Protocol/ActivitySteps.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Runtime/TimeUtils.h"

static S2CActivityList& held() { return ActivityProcessor::sharedActivityProcessor()->activities; }

StepWords stepWordsOf(S2CActivityList& list, int type)
{
    // For arrays that begin with the progress: the 8 words of newZone become one progress and the
    // states of steps 1 to 7.
    const auto split = [](std::span<int32_t> words) { return StepWords { words.data(), words.subspan(1) }; };
    switch (type) {
    case kActivityNewZone:
        return split(list.newZone);
    case kActivityOnline:
        // Progress and states are separate fields here, so the states need no word cut off.
        return { &list.onlineSeconds, list.onlineStates };
    case kActivityGrowUpGift:
        return split(list.growGifts);
    case kActivityGrowthFund:
        return split(list.fund);
    case kActivityEverydayCharge:
        return { &list.everydayCharge, list.everydayChargeStates };
    case kActivityTotalChargeGift:
        return split(list.totalChargeGift);
    case kActivityTotalChargeReal:
        return split(list.totalChargeReal);
    case kActivityDailyTotalCharge:
        return split(list.dailyTotalCharge);
    case kActivityTotalConsume:
        return split(list.totalConsume);
    default:
        return {};
    }
}

const S2CActivityList& heldActivities() { return held(); }

int activityProgress(int type)
{
    const int32_t* progress = stepWordsOf(held(), type).progress;
    return progress ? *progress : 0;
}

std::optional<int> stepState(int type, int number)
{
    const std::span<const int32_t> states = stepWordsOf(held(), type).states;
    // The seven online states accept numbers 1 to 7. A type without steps has an empty span, so
    // every number gives nothing.
    if (number < 1 || number > std::ssize(states))
        return std::nullopt;
    return states[number - 1];
}

std::vector<const NewActivityConfig*> allSteps(int type)
{
    std::vector<const NewActivityConfig*> steps;
    const int rows = allConfigs<NewActivityConfig>().size();
    // Expects the ids to run from 1 up to the number of rows; an id without a row is passed over.
    for (int id = 1; id <= rows; ++id)
        if (const auto* step = findConfig<NewActivityConfig>(id); step && step->activityType == type)
            steps.push_back(step);
    return steps;
}

std::vector<const NewActivityConfig*> runningSteps(int type)
{
    // The type is an index into the 17 groups, so it has to be checked before the group is read.
    if (type < 0 || type >= std::ssize(held().groups))
        return {};
    std::vector<const NewActivityConfig*> steps = allSteps(type);
    const int group = held().groups[type].group;
    // Compares the group alone; whether the activity is open is left to the caller.
    std::erase_if(steps, [group](const NewActivityConfig* step) { return step->activityGroup != group; });
    return steps;
}

int festivalToday() { return TimeUtils::calcGreenTime(serverNow()); }

int festivalDayOf(const NewActivityConfig& step) { return TimeUtils::parseDayString(step.conditionDay.c_str()); }
