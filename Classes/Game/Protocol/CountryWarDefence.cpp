/*
 * Sends the requests about the garrison of a city slot and keeps the guard lists that come back.
 * The list of one slot goes to slotDefense and the full list to wholeDefense, both through
 * takeDefense, and a message tells listeners to read the stored copy. The two list requests also
 * make their slot the current one, while dispatches and withdrawals leave currentCityId and
 * currentSlot alone. The lookups at the end judge by stored records and ask the server nothing.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/TeamRequests.h"
#include "Game/Runtime/Post.h"

// --- Requests ---

void CountryWarProcessor::requestSlotDefenseList(int cityId, int slotId)
{
    currentCityId = cityId;
    currentSlot = slotId;
    sendWords(124, cityId, slotId);
}

void CountryWarProcessor::requestSlotDefenseAllList(int cityId, int slotId)
{
    currentCityId = cityId;
    currentSlot = slotId;
    sendWords(129, cityId, slotId);
}

void CountryWarProcessor::requestHeroWithDrawSlot(int cityId, int slotId) { sendWords(122, cityId, slotId); }

void CountryWarProcessor::requestHeroRevokeSlot(int cityId, int slotId) { sendWords(123, cityId, slotId); }

void CountryWarProcessor::requestDispatchHeroToSlotDefense(int cityId, int slotId, int group)
{
    C2SCountryDefenseGroup request { .cityId = cityId, .slotId = slotId, .group = group };
    request.count = copyTeam(kDefenseMission, request.heroes);
    sendRecord(request);
}

void CountryWarProcessor::requestWithdrawHeroFromSlotDefense(int cityId, int slotId, int guardId)
{
    sendWords(126, cityId, slotId, guardId);
}

void CountryWarProcessor::requestRevokeDefenseGuard(int cityId, int slotId, int guardId)
{
    sendWords(127, cityId, slotId, guardId);
}

void CountryWarProcessor::requestRevokeQuarterGuard(int cityId, int slotId, int guardId)
{
    sendWords(128, cityId, slotId, guardId);
}

// --- Answers ---

static bool takeDefense(SlotDefense& defense, const void* record, unsigned length)
{
    static constexpr CountedRecord kLayout { offsetof(S2CSlotDefense, count), sizeof(S2CSlotDefense), true };
    // The guards are copied first: if the record is refused, garrison and count keep their earlier
    // values and the callers post nothing.
    const std::optional<int> count = copyEntries<CountryGuardInfo>(record, length, defense.guards, kLayout);
    if (!count)
        return false;
    defense.garrison = static_cast<const S2CSlotDefense*>(record)->garrison;
    limitHeroes(defense.garrison);
    defense.count = *count;
    return true;
}

void CountryWarProcessor::processSlotDefenseListResponse(unsigned, const void* record, unsigned length)
{
    if (takeDefense(slotDefense, record, length))
        post(kSlotDefenseArrived);
}

void CountryWarProcessor::processSlotDefenseListAllResponse(unsigned, const void* record, unsigned length)
{
    if (!takeDefense(wholeDefense, record, length))
        return;
    // The sort is stable, so guards with equal isQuartered stay in the order they were sent: A1 B0
    // C1 D0 becomes B0 D0 A1 C1. Only the first count entries belong to this list.
    std::stable_sort(wholeDefense.guards, wholeDefense.guards + wholeDefense.count,
        [](const CountryGuardInfo& a, const CountryGuardInfo& b) { return a.isQuartered < b.isQuartered; });
    post(kWholeDefenseArrived);
}

void CountryWarProcessor::processCountryDefenseTaskSelfList(unsigned, const void* record, unsigned length)
{
    ownDefences.replace(record, length, { offsetof(S2CDefenseTasks, count), sizeof(S2CDefenseTasks) });
}

// --- Lookups ---

bool CountryWarProcessor::isSlotLastTroop(bool warn) const
{
    static constexpr int kMainSlot = 1;
    // Reads the slot held in slotInfo, so that slot's answer must have arrived before. Slots other
    // than 1 give false even when they are empty.
    const bool isLast = slotInfo.slotId == kMainSlot && slotInfo.garrisonCount == 0 && slotInfo.quarterCount == 0;
    if (isLast && warn)
        showMessageWarn(1489);
    return isLast;
}

bool CountryWarProcessor::checkHeroDefensableInCity(int cityId, int heroType)
{
    const S2CCountryCityInfo* info = getCountryCityInfoByCityId(cityId);
    const auto* hero = findConfig<HeroConfig>(heroType);
    // An unknown city or hero passes. Otherwise the star must reach the city's: with neededStar 3,
    // a hero of 3 passes and one of 2 does not.
    return !info || !hero || hero->star >= info->neededStar;
}
