/*
 * Finds the props that give a resource, orders them by what the player holds, and checks the
 * conditions for their use. The check and its warning both rest on propConditionProgress(), so a
 * new kind of condition has to be added there first.
 */
#include "Game/Ui/Common/Resources/PropRules.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/PropTables.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/SortBy.h"

static constexpr int kFirstConditionFormat = 172; // one for each condition
static constexpr int kTenths = 10; // in which the activities count what was recharged

int heldProps(int propId) { return propBag().getItemCount(propId); }

std::vector<int> propsGiving(int resType, std::optional<int> resParam)
{
    std::vector<int> propIds;
    // Without a parameter the prop's own is compared with itself, which lets any pass.
    for (const PropResourceConfig* prop : allConfigs<PropResourceConfig>())
        if (prop->resType == resType && prop->resParam == resParam.value_or(prop->resParam))
            propIds.push_back(prop->id);
    return propIds;
}

std::vector<int> heldFirst(std::vector<int> propIds)
{
    // False sorts before true: holding 5 and 9 but not 3 gives 5, 9, 3.
    sortBy(propIds, [](int propId) { return std::tuple(heldProps(propId) <= 0, propId); });
    return propIds;
}

std::optional<int> propConditionProgress(const PropMainConfig& prop)
{
    const S2CActivityList& activities = ActivityProcessor::sharedActivityProcessor()->activities;
    switch (prop.conditionType) {
    case kNeedsLevel:
        return player().attributes.level;
    case kNeedsRechargeToday:
        // Whole units only: 995 tenths count as 99.
        return activities.dailyTotalCharge[0] / kTenths;
    case kNeedsRechargeThisWeek:
        return activities.totalChargeReal[0] / kTenths;
    case kNeedsTotalRecharge:
        return player().getCounter(kCounterTotalRecharge);
    default:
        return std::nullopt;
    }
}

bool isPropConditionMet(const PropMainConfig& prop)
{
    // A prop without a known condition is compared with its own number and so passes.
    return propConditionProgress(prop).value_or(prop.condition) >= prop.condition;
}

bool requirePropCondition(const PropMainConfig& prop)
{
    if (isPropConditionMet(prop))
        return true;
    // The texts follow the order of PropCondition, so kNeedsRechargeThisWeek takes 172 + 3 - 1 =
    // 174.
    showMessageWarnFormat(kFirstConditionFormat + prop.conditionType - kNeedsLevel, prop.condition);
    return false;
}
