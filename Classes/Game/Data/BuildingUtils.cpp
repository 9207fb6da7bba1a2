/*
 * Works out times, gold prices, output and storage for the buildings of the home city, and writes
 * such values into text widgets. Most calculations take a base value from a config table, found by
 * type and level, and apply a percentage from the player's total attributes. Running work is
 * judged by its start and duration against the server's clock, through secondsLeft. Nothing is
 * cached here, so a result holds only for the moment of the call. Collecting output joins these
 * parts: it estimates what waits, compares that with the store and then sends the request, after a
 * question if needed.
 */
#include "Game/Data/BuildingUtils.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/CollegeTables.h"
#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Framework/MessageBox.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Text.h"

#include <algorithm>

namespace {

constexpr int kForageProducer = 9;
// Type 11, for example, is turned by materialOf into 11 - 10 + 3 = kind 4.
constexpr int kFirstMaterialProducer = 10; // 10 to 12 produce the kinds 3 to 5 of economy type 1

bool isMaterial(int produceType, int kind) { return produceType == 1 && kind >= kFirstMaterial && kind <= 5; }
// The attributes of the materials follow each other in the order of the kinds, so the kind serves
// as an offset. A kind outside 3 to 5 would read some other attribute, which is why callers check
// first.
float materialBonus(int kind) { return player().getTotalAttribute(kTotalMaterialProduction + kind - kFirstMaterial); }
float materialCapacity(int kind) { return player().getTotalAttribute(kTotalMaterialCapacity + kind - kFirstMaterial); }
int materialOf(int type) { return type - kFirstMaterialProducer + kFirstMaterial; }
bool isMaterialProducer(int type) { return type >= kFirstMaterialProducer && type <= 12; }

/// The production bonus of a type of building, in percent.
float produceBonus(int type)
{
    if (type == kForageProducer)
        return player().getTotalAttribute(kTotalForageProduction);
    return isMaterialProducer(type) ? materialBonus(materialOf(type)) : 0;
}

/// Start and duration come from the server and may be anything.
int secondsLeft(int start, int duration)
{
    // The sum is made in 64 bits and clamped before it is narrowed, so extreme values can't wrap
    // around. Start 1000 and duration 600 give 400 at time 1200 and -100 at time 1700: a negative
    // result means the work is over.
    return static_cast<int>(std::clamp<int64_t>(int64_t { start } + duration - serverNow(), INT32_MIN, INT32_MAX));
}

/// A time shortened by a speed bonus in percent.
int withSpeed(int seconds, float bonus) { return truncate(static_cast<float>(seconds) / (bonus / 100 + 1)); }

// Applied after withSpeed. Both steps drop fractions, so swapping them could change the result by
// a second.
int withPeerage(int seconds)
{
    return truncate(Figure::getInstance()->getPeerageSpeedRate() * static_cast<float>(seconds));
}

/// What the seconds cost when one gold buys as many as the constant says.
int goldFor(int seconds, int constant)
{
    // Rounds up, so a started block costs a full gold: at 60 seconds per gold, 61 seconds cost (61
    // + 59) / 60 = 2. A constant of 0 gives 0 and avoids a division by zero.
    const int perGold = Figure::getInstance()->getInitValue(constant);
    return perGold ? (seconds + perGold - 1) / perGold : 0;
}

/// Null unless the building exists and its tables know it. A building that is still to be built counts as level 1.
const BuildingLevelConfig* levelOf(const BuildingEntry& building)
{
    // Type -1 marks an entry without a building.
    if (building.type == -1 || !findConfig<BuildingTypeConfig>(building.type))
        return nullptr;
    return findConfig<BuildingLevelConfig>(building.type, building.level == 0 ? 1 : building.level);
}

std::string sumText(int base, int bonus) { return std::to_string(base) + " + " + std::to_string(bonus); }

std::pair<int, int> workOf(const BuildingEntry& building)
{
    // A start below 1 means that no work was begun. Otherwise the state follows from the clock
    // alone: 2 as soon as less than a second is left, with the negative rest hidden as 0.
    if (building.workStart < 1)
        return { 0, 0 };
    const int left = secondsLeft(building.workStart, building.workDuration);
    return left < 1 ? std::pair(2, 0) : std::pair(1, left);
}

// Unlike workOf, this neither looks for a missing start nor stops at 0, so callers can get a
// negative number for work that is over.
int leftOf(const BuildingEntry& building)
{
    return building.type == -1 ? 0 : secondsLeft(building.workStart, building.workDuration);
}

float percentOf(int start, int duration)
{
    // Subtracts the share that is left: with 450 of 600 seconds to go, 450 * 100 / 600 = 75 and
    // the result is 25. The product needs 64 bits for long times. The division drops fractions, so
    // 100 is reached shortly before the end, and later calls go above 100. A duration of 0 gives
    // 0.
    const int64_t done = duration ? 100 - secondsLeft(start, duration) * int64_t { 100 } / duration : 0;
    return static_cast<float>(done);
}

float percentOf(const BuildingEntry& building)
{
    // Here -1 stands for a missing building; one that stands idle with a duration of 0 gives 0.
    return building.type == -1 ? -1 : percentOf(building.workStart, building.workDuration);
}

BuildingEntry barracks() { return homeCity().getBuildingEntryByType(kFirstBarracks, 0); }
BuildingEntry hospital() { return homeCity().getBuildingEntryByType(kHospital, 0); }

constexpr int kStrengthText = 824;

} // namespace

bool BuildingUtils::isMultipleBuildingType(int type)
{
    const auto* config = findConfig<BuildingTypeConfig>(type);
    return config && config->multiple > 0;
}

void BuildingUtils::clearAllBuildingsUi() { UiManager::getInstance()->closeNormalPanels(); }

// The level is the one being built, not the present one. A bonus of 25 percent turns 1000 seconds
// into 1000 / 1.25 = 800. A bonus of 0 or less leaves the table's time as it is.
int BuildingUtils::calculateUpgradeRealTime(int type, int level)
{
    const auto* config = findConfig<BuildingLevelConfig>(type, level);
    if (!config)
        return 0;
    const float bonus = player().getTotalAttribute(kTotalBuildSpeed);
    return bonus > 0 ? withSpeed(config->consumeTime, bonus) : config->consumeTime;
}

int BuildingUtils::calculateStudyRealTime(int subject, int level, int& baseTime)
{
    // The caller passes the level already reached, and the cost stands in the record of the next
    // one.
    const auto* config = findConfig<CollegeLevelConfig>(subject, level + 1);
    if (!config)
        return 0;
    baseTime = config->consumeTime;
    return withSpeed(baseTime, player().getTotalAttribute(kTotalResearchSpeed));
}

int BuildingUtils::calculateHealConsumeTime(int soldiers)
{
    if (soldiers <= 0)
        return 0;
    // The constant is in tenths of a second per soldier. Multiplying first keeps the tenths: 7
    // soldiers at 15 give 105 / 10 = 10 seconds, where dividing first would give 7.
    const int seconds = soldiers * Figure::getInstance()->getInitValue(init_value_type_heal_time) / 10;
    return withPeerage(std::max(0, withSpeed(seconds, player().getTotalAttribute(kTotalHealingSpeed))));
}

int BuildingUtils::calculateBarrackTrainTime(int soldiers)
{
    const int seconds = soldiers * Figure::getInstance()->getInitValue(init_value_type_train_time) / 10;
    return withPeerage(withSpeed(seconds, player().getTotalAttribute(kTotalTrainingSpeed)));
}

int BuildingUtils::calculateHealQuickGold(int seconds)
{
    // The least price of 1 matters when the constant is 0 and goldFor returns 0. Time that has run
    // out still costs nothing.
    return seconds <= 0 ? 0 : std::max(1, goldFor(seconds, init_value_type_heal_gold));
}

int BuildingUtils::calculateTrainQuickGold(int seconds)
{
    return seconds <= 0 ? 0 : std::max(1, goldFor(seconds, init_value_type_train_gold));
}

int BuildingUtils::calculateBuildingLeveQuickGold(int seconds)
{
    // The player's free seconds come off first. With 300 free and 60 seconds per gold, 360 seconds
    // cost 1 gold and 300 cost none.
    return goldFor(std::max(0, seconds - player().attributes.freeSpeedUpSeconds), init_value_type_build_gold);
}

int BuildingUtils::calculateResearchQuickGold(int seconds)
{
    // Research gets no free seconds, unlike building.
    return goldFor(std::max(0, seconds), init_value_type_research_gold);
}

// Exactly the free limit no longer counts as free, while 0 seconds do if the limit is above 0.
bool BuildingUtils::isWorkFree(int seconds) { return seconds >= 0 && seconds < player().attributes.freeSpeedUpSeconds; }

std::string BuildingUtils::calculateResourceProducePerhour(int type, int station)
{
    const BuildingLevelConfig* level = levelOf(homeCity().getBuildingEntryByType(type, station));
    if (!level)
        return {};
    // The percentage is cut to a whole number before it is applied: 12.9 percent of 200 becomes 12
    // * 200 / 100 = 24.
    return sumText(level->produceValue, truncate(produceBonus(type)) * level->produceValue / 100);
}

std::string BuildingUtils::calculateResourceTotalProducePerhour(int type)
{
    int sum = 0;
    int bonus = 0;
    for (const BuildingEntry& building : homeCity().getBuildingEntrysByType(type)) {
        const BuildingLevelConfig* level = levelOf(building);
        if (!level)
            continue;
        sum += level->produceValue;
        // Here the fraction of the percentage counts, but the running sum is cut after each
        // building: 12.9 percent of 200 adds 25.8, so two such buildings give 25 and then 50. The
        // result can thus differ from the single texts added up.
        bonus
            = truncate(produceBonus(type) * static_cast<float>(level->produceValue) / 100 + static_cast<float>(bonus));
    }
    return sumText(sum, bonus);
}

std::string BuildingUtils::calculateResourceCapcity(int type, int station)
{
    const BuildingLevelConfig* level = levelOf(homeCity().getBuildingEntryByType(type, station));
    // The store of one building is its first effect value, without bonuses.
    return level ? std::to_string(level->effectValue[0]) : "";
}

int BuildingUtils::calculateResourceTotalCapcity(int type)
{
    // Forage has a fixed limit; the limits of materials come from the player's attributes.
    if (type == kForageProducer)
        return getForageCapcity();
    return isMaterialProducer(type) ? truncate(materialCapacity(materialOf(type))) : 0;
}

int BuildingUtils::calculateResourceCapacity(int produceType, int kind)
{
    // Anything but a material gives 0, forage included. tryCollectBuildingProduce takes that as no
    // limit.
    return isMaterial(produceType, kind) ? truncate(materialCapacity(kind)) : 0;
}

int BuildingUtils::calculateResourceCapacity(int buildingId)
{
    const BuildingEntry building = homeCity().getBuildingEntryById(buildingId);
    // Uses the level as it stands, without the step from 0 to 1 that levelOf makes.
    const auto* level = findConfig<BuildingLevelConfig>(building.type, building.level);
    return level ? calculateResourceCapacity(level->produceType, level->produceParam) : 0;
}

// A fraction and not a percentage: a bonus of 25 gives 0.25, ready for the factor plus + 1.
float BuildingUtils::calculateProducePlus(int produceType, int kind)
{
    if (produceType == 2 && kind == 0)
        return player().getTotalAttribute(kTotalForageProduction) / 100;
    return isMaterial(produceType, kind) ? materialBonus(kind) / 100 : 0;
}

void BuildingUtils::calculateResourceProducce(int buildingId, int& produce, int& capacity)
{
    constexpr int kStepSeconds = 300;
    constexpr int kMostSteps = 150;
    // Cleared before the first return, so the caller never reads stale numbers.
    produce = 0;
    capacity = 0;
    const BuildingEntry asked = homeCity().getBuildingEntryById(buildingId);
    if (asked.type == -1)
        return;
    for (const BuildingEntry& building : homeCity().getBuildingEntrysByType(asked.type)) {
        const auto* level = findConfig<BuildingLevelConfig>(building.type, building.level);
        if (!level)
            continue;
        // Set before the waiting check, so the limit is known even when nothing can be collected
        // yet. Each building overwrites it, as the limit belongs to the whole type.
        capacity = calculateResourceCapacity(level->produceType, level->produceParam);
        const int elapsed = serverNow() - building.workStart;
        if (elapsed < kStepSeconds)
            return; // the buildings after this one wait for it
        // Output grows in steps of five minutes, twelve to the hour, and stops after 150 steps or
        // 12.5 hours. An hourly value of 1200 gives 100 a step; after 1000 seconds that is 3 steps
        // and 300. The division by 12 drops the remainder in each step.
        const int produced = std::min(elapsed / kStepSeconds, kMostSteps) * (level->produceValue / 12);
        const float plus = calculateProducePlus(level->produceType, level->produceParam);
        // With a bonus of 0.25, 300 becomes 375. Fractions are lost for each building, not once
        // for the sum.
        produce += truncate((plus + 1) * static_cast<float>(produced));
    }
}

void BuildingUtils::tryCollectBuildingProduce(int buildingId)
{
    constexpr int kStoreFullText = 1187;
    const int type = homeCity().getBuildingEntryById(buildingId).type;
    if (type == -1)
        return;
    int produce = 0;
    int capacity = 0;
    calculateResourceProducce(buildingId, produce, capacity);
    // What the player holds lives in two places: forage is a resource, the materials are kinds of
    // money. Other types count as 0.
    const int held = type == kForageProducer ? player().getResourceByType(kForage)
        : isMaterialProducer(type)           ? player().getEconomyByType(kAwardMoney, materialOf(type))
                                             : 0;
    // With a limit of 10,000 and 9,800 held, 375 more would not fit, so the player is asked. A
    // limit below 1 skips the question.
    if (capacity < 1 || capacity >= held + produce) {
        homeCity().requestBuildingResource(buildingId);
        return;
    }
    // The id is captured by value because the answer may come after this method has returned. Any
    // other answer sends nothing.
    showMessageBox(1, kStoreFullText, nullptr, [buildingId](auto*, int event) {
        if (event == kMessageBoxSure)
            homeCity().requestBuildingResource(buildingId);
    });
}

int BuildingUtils::getHospitalCapacity() { return truncate(player().getTotalAttribute(kTotalHospitalCapacity)); }

int BuildingUtils::getBarrackMaxTrain()
{
    // The training bonus raises the number of soldiers, not the speed: 500 with 20 percent gives
    // 600.
    return truncate(
        player().getTotalAttribute(kTotalBarracksCount) * (player().getTotalAttribute(kTotalTrainingCount) / 100 + 1));
}

std::pair<int, int> BuildingUtils::getBarrackTrainInfo() { return workOf(barracks()); }
std::pair<int, int> BuildingUtils::getBarrackHealInfo() { return workOf(hospital()); }
int BuildingUtils::getBarrackTrainLeftTime() { return leftOf(barracks()); }
int BuildingUtils::getHospitalHealLeftTime() { return leftOf(hospital()); }
int BuildingUtils::getBarrackTrainCount() { return barracks().workCount; }
float BuildingUtils::getBarrackTrainPercent() { return percentOf(barracks()); }
float BuildingUtils::getHospitalHealPercent() { return percentOf(hospital()); }

int BuildingUtils::getBuildingUpgradeLeftTime()
{
    const GuildWorkEntry work = homeCity().getUpgradingEntry();
    // Never more than the full duration, even when the server's clock is still before the start.
    // It may fall below 0 when the work is over.
    return work.workId == -1 ? 0 : std::min(secondsLeft(work.start, work.duration), work.duration);
}

float BuildingUtils::getBuildingUpgradePercent()
{
    const GuildWorkEntry work = homeCity().getUpgradingEntry();
    return work.workId == -1 ? -1 : percentOf(work.start, work.duration);
}

void BuildingUtils::setStateAttr(engine::Text* text, state_attribute_value_type type, const std::string& name,
    int value, state_attribute_symbol symbol)
{
    // Any symbol other than none and minus is written as a plus. The sign is put before the number
    // as it is, so value should come without one. A named value of 5 with plus and percent reads
    // "Attack +5%".
    const char* sign = symbol == state_attribute_symbol_none ? "" : symbol == state_attribute_symbol_minus ? "-" : "+";
    const char* unit = type == state_attribute_value_type_number ? "" : "%";
    text->setString((name.empty() ? "" : name + " ") + sign + std::to_string(value) + unit);
}

void BuildingUtils::setStateAttr(
    engine::Text* text, state_attribute_value_type type, int value, state_attribute_symbol symbol)
{
    setStateAttr(text, type, "", value, symbol);
}

void BuildingUtils::setBuildingEffectValue(engine::Text* name, engine::Text* value, int effectType, int amount)
{
    const auto* effect = findConfig<BuildingEffectConfig>(effectType);
    if (!effect)
        return;
    name->setString(effect->name);
    setStateAttr(value, static_cast<state_attribute_value_type>(effect->datatype), amount,
        static_cast<state_attribute_symbol>(effect->symbol));
}

void BuildingUtils::setBuildingEffectIcon(engine::ImageView* image, int effectType)
{
    if (const auto* effect = findConfig<BuildingEffectConfig>(effectType))
        image->loadTexture(effect->icon, engine::PictureKind::Frame);
}

void BuildingUtils::setBuildingEffectUpgradeValue(
    engine::Text* name, engine::Text* current, engine::Text* next, int type, int level, int effectSlot, int valueSlot)
{
    const auto* now = findConfig<BuildingLevelConfig>(type, level);
    // The current level decides which effect is shown; its name and format are used for the next
    // level too.
    const auto* effect = now ? findConfig<BuildingEffectConfig>(now->effectType[effectSlot]) : nullptr;
    if (!effect)
        return;
    const auto titleOf = [&](const BuildingLevelConfig& config) {
        return getBuildingEffectValueTitle(
            effect->datatype, static_cast<float>(config.effectValue[valueSlot]), effect->symbol);
    };
    name->setString(effect->name);
    current->setString(titleOf(*now));
    const auto* then = findConfig<BuildingLevelConfig>(type, level + 1);
    // At the highest level there is no next record, and "0" is shown in its place.
    next->setString(then ? titleOf(*then) : "0");
}

void BuildingUtils::setBuildingEffectUpgradeStrength(
    engine::Text* label, engine::Text* current, engine::Text* next, int type, int level)
{
    // A level without a record shows "0", so the three texts are filled even for an unknown
    // building.
    const auto strengthAt = [type](int level) {
        const auto* config = findConfig<BuildingLevelConfig>(type, level);
        return config ? HelperUtils::strFromIntAdd(config->strength) : "0";
    };
    label->setString(gameText(kStrengthText));
    current->setString(strengthAt(level));
    next->setString(strengthAt(level + 1));
}

void BuildingUtils::setBuildingEffectUpgradeProduce(
    engine::Text* title, engine::Text* current, engine::Text* next, int type, int level)
{
    const auto* now = findConfig<BuildingLevelConfig>(type, level);
    // Without a record for the current level the three texts keep what they had.
    if (!now)
        return;
    title->setString(getBuildingProduceTitle(now->produceType, now->produceParam));
    current->setString(HelperUtils::strFromIntAdd(now->produceValue));
    const auto* then = findConfig<BuildingLevelConfig>(type, level + 1);
    next->setString(then ? HelperUtils::strFromIntAdd(then->produceValue) : "0");
}

void BuildingUtils::setBuildingStrengthValue(engine::Text* label, engine::Text* value, int strength)
{
    label->setString(gameText(kStrengthText));
    value->setString("+" + std::to_string(strength));
}

std::string BuildingUtils::getBuildingEffectValueTitle(int isPercent, float value, int symbol)
{
    return isPercent ? HelperUtils::strPercentFromFloat(value, symbol) : HelperUtils::strFromFloat(value, symbol);
}

std::string BuildingUtils::getBuildingProduceTitle(int economyType, int kind)
{
    constexpr int kSoldiersFormat = 311;
    constexpr int kResourceFormat = 312;
    // Kind 1 of economy type 2 has its own wording; the rest share the other format.
    const bool isSoldiers = economyType == 2 && kind == 1;
    return formatText(
        isSoldiers ? kSoldiersFormat : kResourceFormat, HelperUtils::getEconomyTypeName(economyType, kind));
}
