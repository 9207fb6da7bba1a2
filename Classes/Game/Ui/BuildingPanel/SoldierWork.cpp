/*
 * Describes training and healing as two constant tables of numbers and functions, so that the
 * windows can follow one path for both. soldierWorkOf() picks the table, and its holder calls
 * through it for limits, times, prices and requests. The methods work on whichever table they are
 * called on; countAffordable() builds on costOf() by pricing a single soldier.
 */
#include "Game/Ui/BuildingPanel/SoldierWork.h"

#include "Game/Data/BuildingUtils.h"
#include "Game/Data/Figure.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/HospitalProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/GameText.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"

#include <algorithm>
#include <climits>

static HospitalProcessor& hospital() { return *HospitalProcessor::sharedHospitalProcessor(); }

// The lambdas capture nothing, so they turn into plain function pointers and the table can be
// constexpr. The player and the city are looked up at each call. The fields must keep the order of
// the struct's declaration.
static constexpr SoldierWork kTraining {
    .buildingType = kFirstBarracks,
    .speedup = kSpeedupTraining,
    .frame = 0,
    .orderText = 1077,
    .atOnceText = 1078,
    .runningFormat = 309,
    .busyText = 1018,
    .cancelText = 1058,
    .coinsConstant = 60,
    .materialConstant = 61,
    .held = [] { return player().getSoldierCount(); },
    .capacity = BuildingUtils::getBarrackCapcity,
    .secondsFor = BuildingUtils::calculateBarrackTrainTime,
    .goldFor = BuildingUtils::calculateTrainQuickGold,
    .progress = BuildingUtils::getBarrackTrainInfo,
    .percent = BuildingUtils::getBarrackTrainPercent,
    .request = [](int atOnce, int soldiers) { homeCity().requestBarrackTrain(atOnce, soldiers); },
    .requestCancel = [] { homeCity().requestBarrackTrainCancel(); },
};

static constexpr SoldierWork kHealing {
    .buildingType = kHospital,
    .speedup = kSpeedupHealing,
    .frame = 5,
    .orderText = 1079,
    .atOnceText = 1080,
    .runningFormat = 308,
    .busyText = 1186,
    .cancelText = 1185,
    .coinsConstant = 62,
    .materialConstant = 63,
    .held = [] { return player().getInjureSoldierCount(); },
    .capacity = BuildingUtils::getHospitalCapacity,
    .secondsFor = BuildingUtils::calculateHealConsumeTime,
    .goldFor = BuildingUtils::calculateHealQuickGold,
    .progress = BuildingUtils::getBarrackHealInfo,
    .percent = BuildingUtils::getHospitalHealPercent,
    .request = [](int atOnce, int soldiers) { hospital().requestHealSoldiers(atOnce, soldiers); },
    .requestCancel = [] { hospital().requestHealCancel(); },
};

// Any mode but the hospital's means training. The tables are static, so the reference may be kept.
const SoldierWork& soldierWorkOf(int mode) { return mode == kHospitalMode ? kHealing : kTraining; }

std::string SoldierWork::describe() const
{
    return formatText(runningFormat, homeCity().getBuildingEntryByType(buildingType, 0).workCount);
}

std::vector<DynamicResourceEntry> SoldierWork::costOf(int soldiers) const
{
    // Wood, stone and iron share one constant. If it were 5, then 100 soldiers would need 500 of
    // each.
    const int coins = soldiers * Figure::getInstance()->getInitValue(coinsConstant);
    const int each = soldiers * Figure::getInstance()->getInitValue(materialConstant);
    return { { kAwardMoney, kCoins, coins }, { kAwardMoney, kWood, each }, { kAwardMoney, kStone, each },
        { kAwardMoney, kIron, each } };
}

int SoldierWork::countAffordable(int most) const
{
    // Starts at the largest int so that the first resource replaces it. If a soldier cost 2 coins
    // and 1 of each material, a stock of 900 coins, 300 wood, 500 stone and 500 iron would give
    // min(450, 300, 500, 500) = 300. When every resource is needed, `most` plays no part, so the
    // result can exceed it and the caller has to apply its own limit.
    int count = INT_MAX;
    for (const DynamicResourceEntry& one : costOf(1))
        count = std::min(count, one.need >= 1 ? player().getEconomyByType(one.type, one.param) / one.need : most);
    return count;
}
