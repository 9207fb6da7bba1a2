/*
 * Keeps marches, convoys, gathering parties, camps and the player's own groups in step with the
 * server. For each of them a full list replaces what is held, and later records add, change or
 * remove single entries by id. Handlers change the held list first and then tell the map's troop
 * managers or the listeners, except where a listener or a lookup still needs the old entry. Camps
 * are held both in one list and by city, and the two must change together. The state of the
 * player's own groups is also written into their heroes, so each change to a group has to reach
 * the hero bag.
 */
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/World/CountryWarCollectTroopManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/CountryWarTocampTroopManager.h"

// Checked when a single group is added: with 16 held, a further one is ignored.
static constexpr int kMaxGroups = 16; // of one player

// --- Requests ---

static void sendMarch(int id, int cityId, int mode, const std::vector<int>& groupIds)
{
    RequestMarch request { .id = id, .cityId = cityId, .mode = mode, .count = 0, .groupIds = {} };
    // Limits the count to the ids that fit into the request; the copy below relies on this, and
    // ids beyond it are left out.
    request.count = static_cast<int32_t>(std::min(groupIds.size(), std::size(request.groupIds)));
    std::copy_n(groupIds.begin(), request.count, request.groupIds);
    // Sends the head and the used ids only. With three groups that is the offset of groupIds plus
    // 12 bytes, and with none just the head.
    sendRecord(request, offsetof(RequestMarch, groupIds) + static_cast<size_t>(request.count) * sizeof(int32_t));
}

void CountryWarProcessor::requestMoveToCity(int cityId, const std::vector<int>& groupIds, int mode)
{
    sendMarch(139, cityId, mode, groupIds);
}

void CountryWarProcessor::requestEscape(const std::vector<int>& groupIds)
{
    // An escape is a march to the player's own capital with mode 0, sent under its own number.
    sendMarch(142, player().getCapitalCityId(), 0, groupIds);
}

void CountryWarProcessor::requestMoveToCityBack(int movementId) { sendWords(140, movementId); }

void CountryWarProcessor::requestMoveToCityAccel(int movementId) { sendWords(141, movementId); }

void CountryWarProcessor::requestCityEncamps(int cityId)
{
    // Remembers which city was asked about.
    currentCityId = cityId;
    sendWords(422, cityId);
}

void CountryWarProcessor::requestHeroGroupRevive(int groupId) { sendWords(424, groupId); }

void CountryWarProcessor::requestHeroGroupState(int groupId, int mode) { sendWords(425, groupId, mode); }

void CountryWarProcessor::requestConvoyInfoDetail(int convoyId) { sendWords(178, convoyId); }

// --- Hero troops between cities ---

int CountryWarProcessor::getMoveMentlLeftTime(int movementId) const
{
    const MovementGroup* march = marches.getById(movementId);
    // Zero stands for an unknown march as well as for one that has arrived, so callers can't tell
    // the two apart.
    if (!march)
        return 0;
    // Start and duration are added in 64 bits, so the sum can't overflow. A start of 1000 and a
    // duration of 60 leave 10 at time 1050; at 1100 the result is -40, which the clamp turns into
    // 0.
    const int64_t left = int64_t { march->startTime } + march->duration - serverNow();
    return static_cast<int>(std::clamp<int64_t>(left, 0, INT32_MAX));
}

void CountryWarProcessor::processSyncAllHeroMovements(unsigned, const void* record, unsigned length)
{
    if (marches.replace(record, length))
        post(kMarchesChanged);
}

// Takes the record by value, so that limitHeroes works on a copy and the received bytes stay as
// they were. Listeners get a pointer to this copy, which ends with the call, and must copy what
// they want to keep.
static void postMarch(Message<S2CMarch> message, S2CMarch record)
{
    limitHeroes(record.march);
    post(message, &record);
}

void CountryWarProcessor::processAddHeroMovements(unsigned, const void* record, unsigned length)
{
    // A march the list does not take is not announced either.
    if (const auto* arrived = readRecord<S2CMarch>(record, length); arrived && marches.append(arrived->march))
        postMarch(kMarchAdded, *arrived);
}

void CountryWarProcessor::processUpdateHeroMovements(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CMarch>(record, length)) {
        marches.update(arrived->march);
        postMarch(kMarchChanged, *arrived);
    }
}

void CountryWarProcessor::processRemoveHeroMovements(unsigned, const void* record, unsigned length)
{
    if (const auto* gone = readRecord<S2CRemoved>(record, length)) {
        // The troop on the map is freed by id even if no such march is held; the call below then
        // does nothing.
        CountryWarMapTroopManager::getInstance()->freeTroop(gone->removedId);
        removeHeroMovementGroup(gone->removedId);
    }
}

void CountryWarProcessor::removeHeroMovementGroup(int movementId)
{
    const MovementGroup* march = marches.getById(movementId);
    if (!march)
        return;
    // Posted while the march is still in the list, so a listener can look it up. The second
    // message follows the removal and finds the list without it. The march pointer must not be
    // used once the entry is removed.
    if (march->ownerId == player().role.playerId)
        post(kOwnMarchEnded);
    marches.remove(movementId);
    post(kMarchesChanged);
}

// --- Convoys ---

ConvoyMovement* CountryWarProcessor::getConvoyMovementByMemberId(int playerId)
{
    // Returns the first convoy that has this player among its members. The pointer leads into the
    // list and is good only until the list changes.
    for (ConvoyMovement& convoy : convoys)
        if (std::find(std::begin(convoy.memberIds), std::end(convoy.memberIds), playerId) != std::end(convoy.memberIds))
            return &convoy;
    return nullptr;
}

void CountryWarProcessor::processConvoyMovementAllSync(unsigned, const void* record, unsigned length)
{
    if (!convoys.replace(record, length, { .isLoose = true }))
        return;
    CountryWarConvoyTroopManager& troops = *CountryWarConvoyTroopManager::getInstance();
    // The manager is given the new list, so the replacement must come first. Its movement infos
    // are then cleared and added anew from that list; clearing after the loop would lose them all.
    troops.keepTroopsOf(convoys);
    troops.onRemoveAllMovement();
    for (const ConvoyMovement& convoy : convoys)
        troops.onAddMovementInfo(convoy);
}

void CountryWarProcessor::processConvoyMovementAdd(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CConvoyMovement>(record, length);
    // A convoy the list refuses must not reach the troop manager, or the map would know one that
    // the list lacks.
    if (!arrived || !convoys.append(arrived->convoy))
        return;
    CountryWarConvoyTroopManager::getInstance()->onAddMovementInfo(arrived->convoy);
    post(kConvoyAdded, arrived);
}

void CountryWarProcessor::processConvoyMovementUpdate(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CConvoyMovement>(record, length);
    if (!arrived)
        return;
    // A convoy may have got another movement id since it was added.
    const auto held = std::find_if(convoys.begin(), convoys.end(),
        [arrived](const ConvoyMovement& convoy) { return convoy.convoyId == arrived->convoy.convoyId; });
    if (held == convoys.end())
        return;
    // Writes by position, because a lookup by the new movement id would miss an entry still held
    // under the old one. The whole entry is replaced, its movement id included.
    convoys.set(static_cast<int>(held - convoys.begin()), arrived->convoy);
    CountryWarConvoyTroopManager::getInstance()->onUpdateMovementInfo(arrived->convoy);
    post(kConvoyChanged, arrived);
}

void CountryWarProcessor::processConvoyMovementRemove(unsigned, const void* record, unsigned length)
{
    const auto* gone = readRecord<S2CRemoved>(record, length);
    if (!gone)
        return;
    // List, troop and movement info are cleared before the post, so listeners no longer find the
    // convoy. All of this runs even if the id was not held.
    removeConvoyMovementGroup(gone->removedId);
    CountryWarConvoyTroopManager::getInstance()->freeTroop(gone->removedId);
    CountryWarConvoyTroopManager::getInstance()->onRemoveMovementInfo(gone->removedId);
    const int movementId = gone->removedId;
    post(kConvoyRemoved, &movementId);
}

void CountryWarProcessor::removeConvoyMovementGroup(int movementId) { convoys.remove(movementId); }

// --- Gathering parties ---

void CountryWarProcessor::processCountryCollectMovementList(unsigned, const void* record, unsigned length)
{
    if (!gatherMarches.replace(record, length))
        return;
    // Runs after the replacement, since the manager compares its troops with the parties now held.
    CountryWarCollectTroopManager::getInstance()->keepTroopsOf(gatherMarches);
    post(kGatherMarchesArrived);
}

void CountryWarProcessor::processCountryCollectMovementAdd(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CGatherMarch>(record, length);
        arrived && gatherMarches.append(arrived->march))
        post(kGatherMarchAdded, arrived);
}

void CountryWarProcessor::processCountryCollectMovementSync(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CGatherMarch>(record, length)) {
        gatherMarches.update(arrived->march);
        post(kGatherMarchChanged, arrived);
    }
}

void CountryWarProcessor::processCountryCollectMovementRemove(unsigned, const void* record, unsigned length)
{
    const auto* gone = readRecord<S2CRemoved>(record, length);
    if (!gone)
        return;
    const int movementId = gone->removedId;
    // Takes out all entries with this id, and the message goes out even when there were none. It
    // carries only the id, as the party itself is gone by then.
    gatherMarches.removeAll(movementId);
    post(kGatherMarchRemoved, &movementId);
}

// --- Camps at the cities ---

void CountryWarProcessor::processEncampTaskListSync(unsigned, const void* record, unsigned length)
{
    if (!encamps.replace(record, length))
        return;
    // Rebuilt from nothing, so troops that are missing from the new list do not linger under their
    // old city.
    encampsByCity.clear();
    for (const CountryEncampMain& encamp : encamps)
        encampsByCity[encamp.cityId].troops.push_back(encamp);
    CountryWarTocampTroopManager::getInstance()->keepTroopsOf(encamps);
}

void CountryWarProcessor::processEncampTaskMainAdd(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CEncamp>(record, length);
    // The city's list is touched only once the main list has taken the camp, which keeps the two
    // alike.
    if (!arrived || !encamps.append(arrived->encamp))
        return;
    // The index operator creates the city's entry if this is its first camp.
    encampsByCity[arrived->encamp.cityId].troops.push_back(arrived->encamp);
    post(kEncampAdded, arrived);
}

static void removeFromCity(std::unordered_map<int, CityEncampTroops>& encampsByCity, const CountryEncampMain& encamp)
{
    // Uses find, because the index operator would create an entry for a city that has none. A city
    // whose last camp goes keeps its entry with an empty list.
    if (const auto city = encampsByCity.find(encamp.cityId); city != encampsByCity.end())
        std::erase_if(city->second.troops,
            [&encamp](const CountryEncampMain& troop) { return troop.encampId == encamp.encampId; });
}

void CountryWarProcessor::processEncampTaskMainUpdate(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CEncamp>(record, length);
    // A change to a camp that is not held is ignored, not taken as a new one.
    const CountryEncampMain* held = arrived ? encamps.getById(arrived->encamp.encampId) : nullptr;
    if (!held)
        return;
    // Has to run before encamps.update, which overwrites the old cityId. If camp 7 goes from city
    // 3 to city 5, it is erased under 3 and added under 5; searching with the new city would leave
    // a stale copy under 3. A camp that stays in its city moves to the end of that city's list.
    removeFromCity(encampsByCity, *held); // it may have gone to another city
    encampsByCity[arrived->encamp.cityId].troops.push_back(arrived->encamp);
    encamps.update(arrived->encamp);
    post(kEncampChanged, arrived);
}

void CountryWarProcessor::processEncampTaskMainRemove(unsigned, const void* record, unsigned length)
{
    const auto* gone = readRecord<S2CRemoved>(record, length);
    if (!gone)
        return;
    const int encampId = gone->removedId;
    // The held entry is needed to learn the city, so this comes before the removal from the main
    // list.
    if (const CountryEncampMain* held = encamps.getById(encampId))
        removeFromCity(encampsByCity, *held);
    encamps.removeAll(encampId);
    post(kEncampRemoved, &encampId);
}

void CountryWarProcessor::processEncampCityListSync(unsigned, const void* record, unsigned length)
{
    // These camps are not kept here. Listeners get a pointer to a local vector and must copy what
    // they need before returning.
    std::vector<CountryEncampInfo> encampments;
    if (copyEntries(record, length, encampments))
        post(kCityEncampsArrived, &encampments);
}

// --- The player's own groups. Their heroes show what the group does. ---

static std::span<const CountryGuardHero> heroesOf(const CountryEncampInfo& group)
{
    // A view into the group, good only while the group stays in place. The count must lie between
    // 0 and the size of the array, because the cast would make a negative one huge.
    return { group.heroes, static_cast<size_t>(group.heroCount) };
}

static void updateHeroes(const CountryEncampInfo& group)
{
    // Indexed by encampState, as is the image table in getGroupStateImg, so a new state needs an
    // entry in both at the same position. State 4, for example, gives kHeroGathering, while -1 or
    // 7 fall outside and give kHeroFree.
    static constexpr HeroState kStates[]
        = { kHeroEncamped, kHeroMoving, kHeroGarrisoned, kHeroDefending, kHeroGathering, kHeroRetreating, kHeroFallen };
    const bool isKnown = group.encampState >= 0 && group.encampState < static_cast<int>(std::size(kStates));
    for (const CountryGuardHero& member : heroesOf(group)) {
        HeroEntry* hero = heroBag().getHeroEntryById(member.heroId);
        // A member that is not in the bag is skipped, and the others are still updated.
        if (!hero)
            continue;
        hero->state = isKnown ? kStates[group.encampState] : kHeroFree;
        hero->cityId = group.cityId;
        hero->march = group.targetCityId;
        hero->slotIndex = group.slotIndex;
        // The time at which the state ends: a stateTime of 1000 with a duration of 300 gives 1300.
        // The sum is made in 64 bits and then cut to the field's 32.
        hero->groupValue = static_cast<int32_t>(int64_t { group.stateTime } + group.stateDuration);
        hero->actionForce = member.actionForce;
        hero->armyCapacity = member.maxSoldiers;
        hero->soldiers = member.soldiers;
    }
}

static void releaseHeroes(const CountryEncampInfo& group)
{
    // Clears the fields that tie a hero to the group. Force, capacity and soldiers keep the values
    // last written by updateHeroes.
    for (const CountryGuardHero& member : heroesOf(group))
        if (HeroEntry* hero = heroBag().getHeroEntryById(member.heroId))
            hero->state = hero->cityId = hero->march = hero->slotIndex = hero->groupValue = 0;
}

void CountryWarProcessor::processCountryTocampTaskSelfList(unsigned, const void* record, unsigned length)
{
    if (ownTroopGroups.replace(record, length))
        std::for_each(ownTroopGroups.begin(), ownTroopGroups.end(), updateHeroes);
}

void CountryWarProcessor::processCountryTocampTaskSelfAdd(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2COwnGroup>(record, length);
    if (!arrived || ownTroopGroups.getCount() >= kMaxGroups)
        return;
    ownTroopGroups.append(arrived->group);
    // Takes the group just appended, the last one, back out of the list, so the heroes show what
    // is held.
    updateHeroes(*ownTroopGroups.getByIndex(ownTroopGroups.getCount() - 1));
    post(kOwnGroupsChanged);
}

void CountryWarProcessor::processCountryTocampTaskSelfUpdate(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2COwnGroup>(record, length);
    // An update for an unknown group ends here, so the lookup by the same id below finds its
    // entry.
    if (!arrived || !ownTroopGroups.update(arrived->group))
        return;
    updateHeroes(*ownTroopGroups.getById(arrived->group.encampId));
    post(kOwnGroupsChanged);
}

void CountryWarProcessor::processCountryTocampTaskSelfRemove(unsigned, const void* record, unsigned length)
{
    const auto* gone = readRecord<S2CRemoved>(record, length);
    if (!gone)
        return;
    // The hero ids are known only through the held group, so the heroes must be released before it
    // is removed. The loop covers each group with this id, just as removeAll does.
    for (const CountryEncampInfo& group : ownTroopGroups)
        if (group.encampId == gone->removedId)
            releaseHeroes(group);
    ownTroopGroups.removeAll(gone->removedId);
    post(kOwnGroupsChanged);
}

std::vector<int> CountryWarProcessor::getGroupIndexsByType(int encampState) const
{
    std::vector<int> indexes;
    // A state of -1 selects all groups. The results are positions in the list, not ids, and go
    // stale when a group is added or removed.
    for (int i = 0; i < ownTroopGroups.getCount(); ++i)
        if (encampState == -1 || ownTroopGroups.getByIndex(i)->encampState == encampState)
            indexes.push_back(i);
    return indexes;
}

const char* CountryWarProcessor::getGroupStateImg(int encampState)
{
    // States 2 and 3 share one image. A state outside the table gives an empty string, never a
    // null pointer.
    static constexpr const char* kImages[] = { "common/TY_Icon_Hero_State_ZhaYing.png",
        "common/TY_Icon_Hero_State_YiDong.png", "common/TY_Icon_Hero_State_JuShou.png",
        "common/TY_Icon_Hero_State_JuShou.png", "common/TY_Icon_Hero_State_CaiJi.png",
        "common/TY_Icon_Hero_State_CheTao.png", "common/TY_Icon_Hero_State_ZhenWang.png" };
    return encampState >= 0 && encampState < static_cast<int>(std::size(kImages)) ? kImages[encampState] : "";
}
