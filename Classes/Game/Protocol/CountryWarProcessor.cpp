/*
 * Hands the server's country war records to their handlers and keeps the cities and slots of the
 * map on show. Cities are held twice, as short records in cities and long ones in cityInfos,
 * paired by index when a list arrives; later broadcasts patch the stored copies and then, for most
 * kinds, post a message. stageType is the gate: city lists, city and slot answers and their
 * broadcasts are dropped when they name another map. init() must run before records can arrive,
 * since it registers the handlers, and clear() takes them off again.
 */
#include "Game/Protocol/CountryWarProcessor.h"

#include "Game/Assistance/NewGuideManager.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotAllListPanel.h"
#include "Game/World/CountryWarBarbarianTroopManager.h"
#include "Game/World/CountryWarCollectTroopManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "engine/base/Utf8.h"
#include "engine/loop/Director.h"

// Pairs each incoming record id with its handler; init() registers the table and clear()
// unregisters the same one. Outgoing requests use numbers of their own: request 119 asks for a
// city, whereas incoming 119 is a slot. A handler that is missing here does not get its record,
// and some of those listed are defined in other source files of the class.
const Incoming<CountryWarProcessor> CountryWarProcessor::kIncoming[] = {
    // Cities and slots
    { 117, &CountryWarProcessor::processCityList },
    { 118, &CountryWarProcessor::processCityInfo },
    { 119, &CountryWarProcessor::processSlotInfo },
    { 125, &CountryWarProcessor::broadcastCityInfo },
    { 126, &CountryWarProcessor::broadcastSlotInfo },
    { 272, &CountryWarProcessor::processCountryStageClear },
    { 322, &CountryWarProcessor::broadcastCityLevel },
    { 324, &CountryWarProcessor::broadcastCityCanton },
    // Troops on their way
    { 144, &CountryWarProcessor::processSyncAllHeroMovements },
    { 145, &CountryWarProcessor::processAddHeroMovements },
    { 146, &CountryWarProcessor::processUpdateHeroMovements },
    { 350, &CountryWarProcessor::processRemoveHeroMovements },
    { 176, &CountryWarProcessor::processConvoyMovementAllSync },
    { 177, &CountryWarProcessor::processConvoyMovementAdd },
    { 178, &CountryWarProcessor::processConvoyMovementUpdate },
    { 179, &CountryWarProcessor::processConvoyMovementRemove },
    { 225, &CountryWarProcessor::processCountryCollectMovementList },
    { 226, &CountryWarProcessor::processCountryCollectMovementAdd },
    { 227, &CountryWarProcessor::processCountryCollectMovementSync },
    { 228, &CountryWarProcessor::processCountryCollectMovementRemove },
    { 341, &CountryWarProcessor::processEncampTaskListSync },
    { 347, &CountryWarProcessor::processEncampTaskMainAdd },
    { 348, &CountryWarProcessor::processEncampTaskMainUpdate },
    { 349, &CountryWarProcessor::processEncampTaskMainRemove },
    { 343, &CountryWarProcessor::processEncampCityListSync },
    { 342, &CountryWarProcessor::processCountryTocampTaskSelfList },
    { 344, &CountryWarProcessor::processCountryTocampTaskSelfAdd },
    { 345, &CountryWarProcessor::processCountryTocampTaskSelfUpdate },
    { 346, &CountryWarProcessor::processCountryTocampTaskSelfRemove },
    // Resource points and bandits
    { 220, &CountryWarProcessor::processCountryResourcePointList },
    { 221, &CountryWarProcessor::processCountryResourcePointAdd },
    { 222, &CountryWarProcessor::processCountryResourcePointSync },
    { 223, &CountryWarProcessor::processCountryResourcePointRemove },
    { 224, &CountryWarProcessor::processCountryResourcePointRemoveAll },
    { 229, &CountryWarProcessor::processCountryResourceInfoResponse },
    { 230, &CountryWarProcessor::processCountryGatherTaskSelfList },
    { 184, &CountryWarProcessor::processBarbarianStateSync },
    { 232, &CountryWarProcessor::processCountryBanditPointList },
    { 233, &CountryWarProcessor::processCountryBanditPointAdd },
    { 234, &CountryWarProcessor::processCountryBanditPointSync },
    { 235, &CountryWarProcessor::processCountryBanditPointRemove },
    { 236, &CountryWarProcessor::processCountryBanditPointRemoveAll },
    { 237, &CountryWarProcessor::processCountryBanditInfoResponse },
    { 241, &CountryWarProcessor::processCountryBattleReport },
    { 122, &CountryWarProcessor::processCountryResourceTransferList },
    { 123, &CountryWarProcessor::processCountryResourceTransferAdd },
    { 215, &CountryWarProcessor::processCountryResourceTransferUpdate },
    // Garrisons and guards
    { 120, &CountryWarProcessor::processSlotDefenseListAllResponse },
    { 121, &CountryWarProcessor::processSlotDefenseListResponse },
    { 231, &CountryWarProcessor::processCountryDefenseTaskSelfList },
    // Watching battles
    { 127, &CountryWarProcessor::processCountryWatchBattleLayout },
    { 137, &CountryWarProcessor::processCountryWatchOnlineState },
    { 128, &CountryWarProcessor::processCountryWatchHeroDeloy },
    { 129, &CountryWarProcessor::processCountryWatchTroopCoummands },
    { 130, &CountryWarProcessor::processCountryWatchRootersList },
    { 131, &CountryWarProcessor::processCountryWatchInspireNotify },
    { 132, &CountryWarProcessor::processCountryWatchTreasureBoxDrop },
    { 133, &CountryWarProcessor::processCountryWatchTreasureBoxFlush },
    { 134, &CountryWarProcessor::processCountryWatchTreasureBoxRemove },
    { 135, &CountryWarProcessor::processCountryWatchTreasureBoxAward },
    { 317, &CountryWarProcessor::processWatcherInvateNotify },
    { 218, &CountryWarProcessor::processBattleRobNotifyMaster },
    { 219, &CountryWarProcessor::processBattleRobNotifyRobber },
    // Standings, awards, mercenaries
    { 180, &CountryWarProcessor::processLordLordListResponse },
    { 181, &CountryWarProcessor::processLordAppointPlayerListResponse },
    { 182, &CountryWarProcessor::processLordCityLordListResponse },
    { 183, &CountryWarProcessor::processLordLordItemBroadInfo },
    { 273, &CountryWarProcessor::processCountryCupCupResponse },
    { 274, &CountryWarProcessor::processCountryCupCampResponse },
    { 275, &CountryWarProcessor::processCountryCupLordResponse },
    { 280, &CountryWarProcessor::processCountryWarRewardList },
    { 168, &CountryWarProcessor::processCountryAwardRankingResponse },
    { 282, &CountryWarProcessor::processCountryMercenaryHires },
    { 323, &CountryWarProcessor::processCountrySupportPoolHeros },
    { 284, &CountryWarProcessor::processCountryBattleList },
    { 285, &CountryWarProcessor::processCountryBattleListAdd },
    { 286, &CountryWarProcessor::processCountryBattleListRemove },
    { 313, &CountryWarProcessor::processCountryNoticePublish },
};

CountryWarProcessor* CountryWarProcessor::sharedCountryWarProcessor() { return shared(true); }

int CountryWarProcessor::init()
{
    // Goes first because it unregisters the table: after registerIncoming it would take the
    // handlers off again. It also keeps a second init() from registering them twice.
    clear();
    registerIncoming(kIncoming);
    // clear() leaves the stores from here on as they are, so a store that has to start empty must
    // be listed here as well.
    cities.clear();
    currentCityId = currentSlot = 0;
    treasureBoxes.clear();
    lordListValue = 0;
    lords.clear();
    cityLords = {};
    lordCandidates.clear();
    barbarians = {};
    marches.clear();
    convoys.clear();
    seasonAwards.clear();
    seasonRanking = {};
    seasonRanks.clear();
    mercenaries.clear();
    supporters.clear();
    std::fill(std::begin(selectedMercenaries), std::end(selectedMercenaries), 0);
    // These run last, when the mercenaries, supporters and the selection have already been
    // emptied.
    collectSupportHeros();
    collectSupportPoolSelect();
    calculateSupportLimit();
    return 1;
}

void CountryWarProcessor::clear()
{
    unregisterIncoming(kIncoming);
    std::fill(std::begin(cityInfos), std::end(cityInfos), S2CCountryCityInfo {});
    stageType = 0;
    isSlotJump = isDispatchingFromCity = false;
    clearData();
}

void CountryWarProcessor::clearData()
{
    // Drops the points, the gatherers, the camps and the player's own lists. Cities, marches and
    // convoys are not touched.
    resourcePoints.clear();
    banditPoints.clear();
    gatherMarches.clear();
    encamps.clear(); // what the map shows at the cities stays until the next list
    ownGatherings.clear();
    ownDefences.clear();
    ownTroopGroups.clear();
}

// --- Requests ---

void CountryWarProcessor::requestCityList() { sendWords(118); }

void CountryWarProcessor::requestVersusEnter() { sendWords(409, 0); }

void CountryWarProcessor::requestVersusLevel() { sendWords(410, 0); }

void CountryWarProcessor::requestLeaveCountryMap() { sendWords(121); }

void CountryWarProcessor::requestCityInfo(int cityId)
{
    // Remembers the city at sending time, before an answer exists; currentSlot keeps its earlier
    // value.
    currentCityId = cityId;
    sendWords(119, cityId);
}

void CountryWarProcessor::requestSlotInfo(int cityId, int slotId)
{
    currentCityId = cityId;
    currentSlot = slotId;
    isSlotJump = false; // the answer to an earlier jump was lost
    sendWords(120, cityId, slotId);
}

void CountryWarProcessor::jumpSlotBySoltId(int cityId, int slotId)
{
    beginWait();
    requestSlotInfo(cityId, slotId);
    // Must come after requestSlotInfo, which resets the flag; set before it, the flag would be
    // lost and processSlotInfo would not open the panel. The wait begun above is ended there too.
    isSlotJump = true;
}

void CountryWarProcessor::jumpSlotByHeroId(int heroId)
{
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    // Only in these two states is the hero's slot used. With an unknown hero or another state
    // nothing is sent and no wait begins.
    if (hero && (hero->state == kHeroGarrisoned || hero->state == kHeroDefending))
        jumpSlotBySoltId(hero->cityId, hero->slotIndex);
}

void CountryWarProcessor::requestSoldierLine(int row, int column) { sendWords(441, row, column); }

void CountryWarProcessor::requestCityAllSpeed(int cityId) { sendWords(442, cityId); }

// --- Answers about cities and slots ---

/// Records about a city name the map that it lies on, right after their id.
static bool isOfStage(const void* record, int stageType)
{
    // Reads eight bytes without a check, so callers must have had the length accepted by
    // countEntries before. Copying avoids any demand on the record's alignment.
    int32_t words[2];
    std::memcpy(words, record, sizeof(words));
    return words[1] == stageType;
}

/// What the short form of a city tells about the long one.
static void updateInfo(S2CCountryCityInfo& info, const CountryCity& city)
{
    // The index can have belonged to another city in the previous list. If it held city 12 and now
    // gets 15, all but the map goes back to defaults, until the long record of 15 arrives; if the
    // city is the same, its slots and building values survive the new list.
    if (info.cityId != city.cityId)
        info = { .stageType = info.stageType }; // the slots were another city's
    info.cityId = city.cityId;
    info.cityKind = city.cityKind;
    war::copyState(info, city);
}

void CountryWarProcessor::processCityList(unsigned, const void* record, unsigned length)
{
    // The record id lies at 0, the map at 4, the number of cities at 8, and the cities start at
    // 12.
    static constexpr CountedRecord kLayout { .countAt = 8, .head = 12 };
    if (countEntries(record, length, sizeof(CountryCity), kLayout)) {
        // A sound list of another map ends here without a message, unlike a broken one, which
        // reaches the post below.
        if (!isOfStage(record, stageType))
            return;
        cities.replace(record, length, kLayout);
        // This sets up the pairing of cityInfos[i] with the city at index i that the lookups rely
        // on. It needs the list to hold no more cities than cityInfos has room for.
        for (int i = 0; i < cities.getCount(); ++i)
            updateInfo(cityInfos[i], *cities.getByIndex(i));
    }
    post(kCityListArrived); // after a broken list too: a stage waits for it
}

void CountryWarProcessor::processCityInfo(unsigned, const void* record, unsigned length)
{
    static constexpr CountedRecord kLayout { offsetof(S2CCountryCityInfo, slotCount),
        offsetof(S2CCountryCityInfo, slots) };
    // The slots are counted from the record's length and its count field, with everything before
    // slots as the head. This must succeed before isOfStage may read the record.
    const std::optional<int> count = countEntries(record, length, sizeof(CountrySlot), kLayout);
    if (!count || !isOfStage(record, stageType))
        return;
    // A record with few slots is shorter than the struct, so it is copied into a full one instead
    // of being cast.
    auto arrived = copyHead<S2CCountryCityInfo>(record, length);
    // Keeps later loops over slotCount inside the slots array, however many the server sent.
    arrived.slotCount = std::min(*count, kCitySlots);
    // A city without a stored record is not added, but the message below still carries it.
    if (S2CCountryCityInfo* info = getCountryCityInfoByCityId(arrived.cityId))
        *info = arrived;
    post(kCityInfoArrived, &arrived);
}

void CountryWarProcessor::processSlotInfo(unsigned, const void* record, unsigned length)
{
    // Comes before the checks, so that a broken record or one of another map also ends the wait
    // that a jump began.
    endWait();
    const auto* arrived = readRecord<S2CCountrySlotInfo>(record, length);
    if (!arrived || arrived->stageType != stageType)
        return;
    slotInfo = *arrived;
    limitHeroes(slotInfo);
    // Listeners may change slotInfo while the message is out, for instance through a new record;
    // the copy makes sure that the panel below shows this answer.
    const S2CCountrySlotInfo shown = slotInfo;
    post(kSlotInfoArrived, &shown);
    // Reads and resets the flag in one step, so one jump opens the panel once. It is read after
    // the post: a listener that asks for another slot by requestSlotInfo thereby cancels the jump.
    if (!std::exchange(isSlotJump, false))
        return;
    if (auto* panel
        = UiManager::getInstance()->openUi<UiCountryWarCitySlotAllListPanel>(kUiCountryWarCitySlotAllListPanel))
        panel->bindData(shown, 1);
}

void CountryWarProcessor::broadcastCityInfo(unsigned, const void* record, unsigned length)
{
    const auto* change = readRecord<S2CCountryBroadCityInfo>(record, length);
    if (!change || change->stageType != stageType)
        return;
    // The long and the short record are looked up separately, because a long one can still exist
    // for a city that the present list no longer has.
    if (S2CCountryCityInfo* info = getCountryCityInfoByCityId(change->cityId)) {
        war::copyState(*info, *change);
        info->buildPoints = change->buildPoints;
        info->valueE = change->valueE;
        info->neededDefenders = change->neededDefenders;
        info->neededStar = change->neededStar;
    }
    bool isCountChanged = false;
    if (CountryCity* city = cities.getById(change->cityId)) {
        const int ownCamp = player().getStageCampSide();
        // Must be worked out before copyState overwrites the holder. With own camp 1, a change
        // from 2 to 1 or from 1 to 3 alters the count, while 2 to 3 does not.
        isCountChanged = (city->holderCamp == ownCamp) != (change->holderCamp == ownCamp);
        war::copyState(*city, *change);
        setFieldTerminated(city->holderName, engine::fieldText(change->holderName));
    }
    // Sent even if neither record was found, and only after both were patched, so listeners read
    // new values.
    post(kCityChanged, change);
    if (isCountChanged)
        post(kOwnCityCountChanged);
}

void CountryWarProcessor::broadcastSlotInfo(unsigned, const void* record, unsigned length)
{
    const auto* change = readRecord<S2CCountryBroadSlotInfo>(record, length);
    if (!change || change->stageType != stageType)
        return;
    // The slot inside the city's long record and the single slot in slotInfo are separate copies,
    // so both need the change.
    if (S2CCountryCityInfo* info = getCountryCityInfoByCityId(change->cityId)) {
        const auto slot = std::find_if(std::begin(info->slots), std::end(info->slots),
            [change](const CountrySlot& each) { return each.slotId == change->slotId; });
        if (slot != std::end(info->slots))
            war::copyHolder(*slot, *change);
    }
    // slotInfo describes one slot only; a change to another slot must not overwrite it.
    if (slotInfo.cityId == change->cityId && slotInfo.slotId == change->slotId) {
        war::copyHolder(slotInfo, *change);
        std::ranges::copy(change->holderName, slotInfo.holderName); // kept as it came, also without a NUL
        slotInfo.heroCount = change->heroCount;
        std::copy(std::begin(change->heroes), std::end(change->heroes), slotInfo.heroes);
        // Has to follow the copying of heroCount, which is taken over as it was sent.
        limitHeroes(slotInfo);
        slotInfo.garrisonCount = change->garrisonCount;
        slotInfo.quarterCount = change->quarterCount;
        slotInfo.guardTime = change->guardTime;
    }
    // The record is const, so the heroes are limited in a copy, and listeners get that copy
    // instead of the record.
    S2CCountryBroadSlotInfo shown = *change;
    limitHeroes(shown);
    post(kSlotChanged, &shown);
}

void CountryWarProcessor::broadcastCityLevel(unsigned, const void* record, unsigned length)
{
    const auto* change = readRecord<S2CCountryCityLevel>(record, length);
    if (!change)
        return;
    // Here the city is found by its id alone; no map is compared, unlike in the city and slot
    // broadcasts.
    if (CountryCity* city = cities.getById(change->cityId))
        city->level = change->level;
    S2CCountryCityInfo* info = getCountryCityInfoByCityId(change->cityId);
    // Without a long record the level in the short one has still changed, but kCityLevelChanged is
    // not posted.
    if (!info)
        return;
    info->level = change->level;
    info->buildPoints = change->buildPoints;
    info->builders = change->builders;
    info->demolishers = change->demolishers;
    info->buildSpeed = change->buildSpeed;
    info->demolishSpeed = change->demolishSpeed;
    post(kCityLevelChanged);
}

void CountryWarProcessor::broadcastCityCanton(unsigned, const void* record, unsigned length)
{
    const auto* change = readRecord<S2CCountryCityCanton>(record, length);
    if (!change)
        return;
    // Neither of the two writes is followed by a message, so a view sees the new value only when
    // it next reads the city.
    if (S2CCountryCityInfo* info = getCountryCityInfoByCityId(change->cityId))
        info->isCanton = change->isCanton;
    if (CountryCity* city = cities.getById(change->cityId))
        city->isCanton = change->isCanton;
}

// Runs some time after the record arrived. The player can have changed stage by then, so the stage
// is asked for again, and outside the manor and the war map nothing is closed.
static void leaveClearedStage()
{
    const GameManager& game = *GameManager::getInstance();
    if (!game.isInStage(kManorStage) && !game.isInStage(kCountryWarStage))
        return;
    UiManager::getInstance()->closeNormalPanels();
    NewGuideManager::sharedNewGuideManager()->countryStageClear();
}

void CountryWarProcessor::processCountryStageClear(unsigned, const void*, unsigned)
{
    // On the war map the stored movements and the troops that stand for them are removed together,
    // records first. On other stages the records stay, and only the warning and the delayed step
    // follow.
    if (GameManager::getInstance()->getcurrStage() == kCountryWarStage) {
        gatherMarches.clear();
        convoys.clear();
        marches.clear();
        encamps.clear();
        encampsByCity.clear();
        CountryWarCollectTroopManager::getInstance()->freeAllTroop();
        CountryWarConvoyTroopManager::getInstance()->freeAllTroop();
        CountryWarBarbarianTroopManager::getInstance()->freeAllTroop();
        CountryWarMapTroopManager::getInstance()->freeAllTroop();
        CountryWarTocampTroopManager::getInstance()->freeAllTroop();
    }
    showMessageWarn(1189);
    // The delay hangs on the scene that is running now, and leaveClearedStage decides for itself
    // whether it still applies.
    HelperUtils::performFuntionDelay(engine::Director::getInstance()->getRunningScene(), leaveClearedStage, 1);
}

// --- Lookups ---

int CountryWarProcessor::getCountryCityInfoIdxByCityId(int cityId) const
{
    // The present list has priority, and its index is valid for cityInfos too because
    // processCityList pairs them.
    if (const int index = cities.getIndex(cityId); index >= 0)
        return index;
    // A shorter list leaves the records behind its end as they were.
    const S2CCountryCityInfo* const end = std::end(cityInfos);
    // After a list of 30 cities and then one of 28, the long records at 28 and 29 remain and can
    // still be found. The test for an id above 0 keeps a search for 0 from hitting an empty
    // record.
    const S2CCountryCityInfo* const found = std::find_if(cityInfos + cities.getCount(), end,
        [cityId](const S2CCountryCityInfo& info) { return cityId > 0 && info.cityId == cityId; });
    return found == end ? -1 : static_cast<int>(found - cityInfos);
}

S2CCountryCityInfo* CountryWarProcessor::getStageCountryCityInfoByIndex(int index, int)
{
    // An index of -1 gives null, which lets getCountryCityInfoByCityId pass on a failed search
    // unchecked. The second argument has no influence on the result.
    return index >= 0 && index < kMaxCities ? &cityInfos[index] : nullptr;
}

S2CCountryCityInfo* CountryWarProcessor::getCountryCityInfoByCityId(int cityId)
{
    return getStageCountryCityInfoByIndex(getCountryCityInfoIdxByCityId(cityId), stageType);
}

int CountryWarProcessor::getHoldCityCountByCamp(int camp) const
{
    // Counts the cities of the last list with the holders that broadcasts have set since; before a
    // list has arrived the result is 0.
    return static_cast<int>(std::count_if(
        cities.begin(), cities.end(), [camp](const CountryCity& city) { return city.holderCamp == camp; }));
}

int CountryWarProcessor::getCampCityCountByType(int camp, int cityKind) const
{
    return static_cast<int>(std::count_if(cities.begin(), cities.end(),
        [=](const CountryCity& city) { return city.holderCamp == camp && city.cityKind == cityKind; }));
}

int CountryWarProcessor::getCapitalCityConfigId(int camp) const
{
    // The type that marks a capital depends on the map: 1 on map 0, 2 on the others. The first
    // matching row wins, and 0 means that the camp has none.
    const int capital = stageType == 0 ? 1 : 2;
    for (const CityConfig* city : allConfigs<CityConfig>())
        if (city->area == camp && city->cityType == capital)
            return city->id;
    return 0;
}

std::vector<int> CountryWarProcessor::getTodayScoredCitys(int kind) const
{
    static constexpr int kCaptured = 0, kLost = 2;
    std::vector<int> scored;
    const int ownCamp = player().getCountryWarSide();
    // The loop does not run for a kind outside 0 to 2. Kinds 0 and 1 both pick the cities that the
    // own camp holds now, kind 2 the rest: with own camp 1 and holders 1, 2, 1, kind 0 gives the
    // first and third city and kind 2 the second.
    for (int i = 0; kind >= kCaptured && kind <= kLost && i < cities.getCount(); ++i)
        if ((cityInfos[i].holderCamp == ownCamp) == (kind != kLost))
            scored.push_back(cityInfos[i].cityId);
    return scored;
}

int CountryWarProcessor::getCountryWarSeasonNo() const { return user().getCountryCup(); }

PlayerCityResource CountryWarProcessor::getPlayerResourceByCityId(int cityId) const
{
    // The city id is filled in only if the player's camp on this map is also his country war side
    // and the city is listed; otherwise it is 0. The other fields keep their defaults.
    const bool isOwnMap = player().getStageCampSide() == player().getCountryWarSide();
    return { .cityId = isOwnMap && cities.getIndex(cityId) >= 0 ? cityId : 0 };
}
