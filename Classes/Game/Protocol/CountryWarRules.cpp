/*
 * Decides what the player may do in cities and slots, and sums up how cantons and nations develop,
 * from config tables and the city records that the processor holds. Nothing here changes the
 * processor's fields: results leave as return values or through output references, and checks may
 * show a message. Slot questions share one bounded scan over a city's slots, and the attack and
 * guard checks build on its counts. Those two checks judge whatever slot slotInfo describes at the
 * moment of the call. Evolution is summed per canton seat first, then over all seats and capitals.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Data/NationTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/World/CountryManager.h"

static int ownCamp() { return player().getStageCampSide(); }

// --- When ---

/// The versus map knows no truce.
bool CountryWarProcessor::isCountryWarInBattleState() const { return isOnVersusMap() || player().isInCountryWar(); }

// Both conditions must hold: the state is truce or balance, and the city is the player's practice
// city or capital. Any other city is refused even in a truce.
bool CountryWarProcessor::isCountryStateCityOperable(int cityId) const
{
    const int state = player().getCountryWarState();
    const CountryManager& map = *CountryManager::getInstance();
    return (state == kWarTruce || state == kWarBalance)
        && (cityId == map.getMyPracticeCityID() || cityId == map.getMyCapitalCityID());
}

// With warn false the answer is the same but no message appears, so it suits silent tests.
bool CountryWarProcessor::canCountryWarAction(bool warn) const
{
    const bool isBanned = player().attributes.countryWarBan > 0;
    if (isBanned && warn)
        showMessageWarn(1345);
    return !isBanned;
}

// --- Slots ---

template <class Test> static int countSlots(const S2CCountryCityInfo* info, Test isCounted)
{
    // The record's own slot count is clamped to the array size, so a negative count gives 0 and a
    // too large one cannot run past the slots. A null info counts as 0.
    return info ? static_cast<int>(
                      std::count_if(info->slots, info->slots + std::clamp(info->slotCount, 0, kCitySlots), isCounted))
                : 0;
}

int CountryWarProcessor::hasOccupiedCityViceSlotCount(int cityId)
{
    return countSlots(getCountryCityInfoByCityId(cityId),
        [camp = ownCamp()](const CountrySlot& slot) { return slot.isVice == 1 && slot.holderCamp == camp; });
}

// Camp 0 counts as no holder, so such a slot is neither own nor enemy. The own and enemy counts
// therefore need not add up to the number of vice slots.
int CountryWarProcessor::hasOccupiedCityViceSlotEnmyCount(int cityId)
{
    return countSlots(getCountryCityInfoByCityId(cityId), [camp = ownCamp()](const CountrySlot& slot) {
        return slot.isVice == 1 && slot.holderCamp != camp && slot.holderCamp != 0;
    });
}

// Unlike hasOccupiedCityViceSlotCount, this takes any nonzero isVice and also requires a nonzero
// holderKind, so the two counts can differ for the same city.
int CountryWarProcessor::getSelfViceSlotOccupyedCount(int cityId)
{
    return countSlots(getCountryCityInfoByCityId(cityId), [camp = ownCamp()](const CountrySlot& slot) {
        return slot.isVice != 0 && slot.holderKind != 0 && slot.holderCamp == camp;
    });
}

// Uses countSlots only as a loop, to inherit its null check and bounds. The lambda's true merely
// satisfies the counter, whose result is dropped.
template <class Test> static std::vector<int> findSlots(const S2CCountryCityInfo* info, Test isWanted)
{
    std::vector<int> slotIds;
    countSlots(info, [&](const CountrySlot& slot) {
        if (isWanted(slot))
            slotIds.push_back(slot.slotId);
        return true;
    });
    return slotIds;
}

// A vice slot qualifies when it is the own camp's or empty. The main slot must be the own camp's,
// and the camp must also occupy at least one vice slot in that city.
std::vector<int> CountryWarProcessor::getGarrasionableSlots(int cityId)
{
    const int camp = ownCamp();
    const bool holdsVice = getSelfViceSlotOccupyedCount(cityId) > 0;
    return findSlots(getCountryCityInfoByCityId(cityId), [=](const CountrySlot& slot) {
        const bool isOwn = slot.holderCamp == camp;
        return slot.isVice == 1 ? isOwn || slot.slotState == kSlotEmpty : slot.isVice == 0 && isOwn && holdsVice;
    });
}

// As for garrisons, except that an empty vice slot does not qualify: the own camp must already
// hold it.
std::vector<int> CountryWarProcessor::getQuarterableSlots(int cityId)
{
    const int camp = ownCamp();
    const bool holdsVice = getSelfViceSlotOccupyedCount(cityId) > 0;
    return findSlots(getCountryCityInfoByCityId(cityId), [=](const CountrySlot& slot) {
        return slot.holderCamp == camp && (slot.isVice == 1 || (slot.isVice == 0 && holdsVice));
    });
}

// Lists a main slot without looking at how many vice slots have been taken;
// canAttackCurrentCitySlot tests that.
std::vector<int> CountryWarProcessor::getAttackableSlots(int cityId)
{
    return findSlots(getCountryCityInfoByCityId(cityId), [camp = ownCamp()](const CountrySlot& slot) {
        return slot.holderCamp != camp && slot.slotState == kSlotHeld && (slot.isVice == 0 || slot.isVice == 1);
    });
}

bool CountryWarProcessor::canAttackCurrentCitySlot()
{
    const int cityId = slotInfo.cityId;
    const auto* city = findConfig<CityConfig>(cityId);
    if (!city)
        return false;
    if (!isCountryWarInBattleState() && !isCountryStateCityOperable(cityId))
        return refuse(424);
    const S2CCountryCityInfo* info = getCountryCityInfoByCityId(cityId);
    // Without a city record the conditions below are not tested and the attack is allowed.
    if (!info)
        return true;
    if (info->safeState == kCityProtected)
        return refuse(299);
    if (slotInfo.slotState == kSlotFighting || slotInfo.slotState == kSlotPreparing)
        return refuse(321);
    if (slotInfo.isVice != 0 || slotInfo.holderCamp == ownCamp())
        return true;

    // The main slot falls only after some of the others. By the city's type: how many, and what that type is called.
    static constexpr struct {
        int neededValue;
        int textId;
    } kRules[] = { { 81, 388 }, { 82, 386 }, { 83, 387 }, { 84, 388 } };
    // Guards the table index. A type outside 0 to 3 has no rule, so it is refused with text 0 and
    // a needed count of 0.
    const bool isKnown = city->cityType >= 0 && city->cityType < static_cast<int>(std::size(kRules));
    // The table holds the key of a configured value, not the count itself. For type 1 the key is
    // 82; if that value were 3, two own vice slots would refuse the attack and three would allow
    // it.
    const int needed = isKnown ? Figure::getInstance()->getInitValue(kRules[city->cityType].neededValue) : 0;
    if (isKnown && hasOccupiedCityViceSlotCount(cityId) >= needed)
        return true;
    const int textId = isKnown ? kRules[city->cityType].textId : 0;
    showMessageWarnFormat(618, gameText(textId).c_str(), needed);
    return false;
}

bool CountryWarProcessor::canGuardCurrentCitySlot()
{
    const int cityId = slotInfo.cityId;
    const auto* city = findConfig<CityConfig>(cityId);
    if (!city)
        return false;
    if (!isCountryWarInBattleState() && !isCountryStateCityOperable(cityId))
        return refuse(288);
    // Vice slots pass at once, and so does the main slot while no other camp holds a vice slot.
    if (slotInfo.isVice != 0 || hasOccupiedCityViceSlotEnmyCount(cityId) == 0)
        return true;
    // The comparison is strict: type 1 needs at least three own vice slots, type 2 two, and types
    // 0 and 3 one.
    static constexpr struct {
        int moreThan;
        int textId;
    } kRules[] = { { 0, 1155 }, { 2, 1153 }, { 1, 1154 }, { 0, 1155 } }; // by the city's type
    if (city->cityType < 0 || city->cityType >= static_cast<int>(std::size(kRules)))
        return refuse(0);
    const auto& rule = kRules[city->cityType];
    return hasOccupiedCityViceSlotCount(cityId) > rule.moreThan || refuse(rule.textId);
}

// --- How cantons and nations develop ---

void CountryWarProcessor::calculateCantonEvolution(int cityId, int& own, int& total)
{
    // Cleared before the lookups, so an unknown city yields 0 and 0 and callers can add the result
    // unchecked.
    own = total = 0;
    const CountryCity* seat = cities.getById(cityId);
    const auto* seatConfig = findConfig<CityConfig>(cityId);
    if (!seat || !seatConfig)
        return;
    // The seat's canton state doubles the whole group, not just the seat. With a seat of 10 and
    // two cities of 5, where the own camp holds the seat and one city, own is 30 and total 40.
    const int factor = seat->isCanton > 0 ? 2 : 1;
    const auto add = [&, camp = ownCamp()](const CountryCity& city, const CityConfig& config) {
        total += config.evolution * factor;
        if (city.holderCamp == camp)
            own += config.evolution * factor;
    };
    add(*seat, *seatConfig);
    for (const CityConfig* config : allConfigs<CityConfig>())
        if (config->belong == cityId)
            if (const CountryCity* city = cities.getById(config->id))
                add(*city, *config);
}

void CountryWarProcessor::calculateNationEvolutionSpeed(int camp, int& speed, int& weaken)
{
    static constexpr int kCamps = 14;
    speed = weaken = 0;
    for (const CityConfig* city : allConfigs<CityConfig>())
        if (city->cityType == kCantonCity && getCountryCityInfoByCityId(city->id)) {
            int own = 0, total = 0;
            calculateCantonEvolution(city->id, own, total);
            speed += own;
        }
    // A capital counts only if both its record and its config are found. Its evolution is added
    // once, without the canton factor.
    for (int each = 1; each <= kCamps; ++each) {
        const int capital = getCapitalCityConfigId(each);
        const S2CCountryCityInfo* info = getCountryCityInfoByCityId(capital);
        const auto* config = findConfig<CityConfig>(capital);
        if (info && config && info->holderCamp == ownCamp())
            speed += config->evolution;
    }
    // weaken stays 0 when the camp has no nation entry or its level has no config.
    if (const NationEntry* nation = nations().getNationEntryByCamp(camp))
        if (const auto* level = findConfig<NationLevelConfig>(nation->level))
            weaken = level->weaken;
}

int CountryWarProcessor::calculateCampCanton(int camp) const
{
    int count = 0;
    for (const CityConfig* config : allConfigs<CityConfig>())
        if (const CountryCity* city = cities.getById(config->id))
            count += city->holderCamp == camp && city->isCanton == 1;
    return count;
}

// Compares levels instead of relying on table order; among equal levels the first stays. The
// pointer leads to the shared config entry, not a copy.
CityLevelConfig* CountryWarProcessor::getLastLevelCityConfigByType(int cityType) const
{
    CityLevelConfig* last = nullptr;
    for (CityLevelConfig* config : allConfigs<CityLevelConfig>())
        if (config->type == cityType && (!last || config->level > last->level))
            last = config;
    return last;
}
