/*
 * Moves the player's groups and other people's marches along the roads of two maps. groups and
 * marches belong to the map in view, restingGroups and restingMarches to the other, and changeMap
 * swaps them; tick works on the first pair. When a group changes, tell passes its new state to its
 * heroes, the client and Encampments, so a change without it leaves these behind. A march of the
 * player's carries his group's groupId, one of the others a place that is filled again when it
 * ends. getGroups forms the groups on first use and must come before code that needs them.
 */
#include "sample/server/Marches.h"

#include "Game/Protocol/VersusRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Deeds.h"
#include "sample/server/Encampments.h"
#include "sample/server/Fronts.h"
#include "sample/server/Heroes.h"
#include "sample/server/Power.h"
#include "sample/server/Tables.h"

namespace sample {

static constexpr int kMarches = 64, kMostMarches = 496; // of others
static constexpr int kEscapeRequest = 142;
// Added to the group's id: group 3 gets the record 900003.
static constexpr int kFirstOwnRecord = 900'000; // the ids of the player's records are not those of his groups
static constexpr int kEscapeRow = 13, kCallBackRow = 89, kSpeedUpLimitRow = 90, kSpeedUpRow = 91, kRoadRow = 99;
// The price of a mode is in row 92 plus the mode: 93 for mode 1 and 94 for mode 2.
static constexpr int kRevivalRow = 92; // of the constants; the prices of the two modes follow
// Four for each of the eight countries, as startOther deals the places out in turn.
static constexpr int kMarchesAtHome = 32; // the first ones keep to the capitals' surroundings

static constexpr Answer<Marches> kAnswers[] = {
    { 139, &Marches::march },
    { 140, &Marches::callBack },
    { 141, &Marches::speedUp },
    { 142, &Marches::march },
    { 253, &Marches::rob },
    { 254, &Marches::beginRobbery },
    { 255, &Marches::protect },
    { 256, &Marches::beginProtection },
    { 424, &Marches::revive },
    { 425, &Marches::setMode },
    { 428, &Marches::protectCamp },
    { 429, &Marches::beginProtection },
    { 442, &Marches::speedUpCity },
};
static const RegisterFeature<Marches> kRegistration(kAnswers);

static RoleBlock roleOf(const Person& person)
{
    RoleBlock role { .playerId = person.id, .camp = person.camp, .portraitId = person.portrait };
    setField(role.name, person.name);
    return role;
}

static RoleBlock soldiersOf(int camp)
{
    RoleBlock role { .camp = camp };
    setField(role.name, "Soldiers");
    return role;
}

void Marches::enterMap(int stage)
{
    // getGroups fills groups for the world map, so it has to run before changeMap can swap the
    // lists.
    getGroups();
    if (stage != map)
        changeMap();
    enlistHeroes(map == kVersusMap);
    player.sendList(342, groups);
    if (map == kWorldMap) {
        // The roads are filled before the movements are gathered below, so the new marches reach
        // the client in that one list. They also bring the march of place 0, which fightOrRest
        // looks for.
        fillRoads();
        fightTime = player.now() + kSecondsOfPeace;
    }
    std::vector<MovementGroup> movements;
    for (const March& march : marches)
        movements.push_back(march.entry);
    player.sendLongList(144, 145, movements);
}

void Marches::changeMap()
{
    // With two maps, one step leads to the other and back. A hero has one record for both, which
    // is why placeHeroes must write the groups that have come into view into it after the swap.
    map = map == kWorldMap ? kVersusMap : kWorldMap;
    groups.swap(restingGroups);
    marches.swap(restingMarches);
    for (CountryEncampInfo& group : groups) {
        if (group.encampState == war::kFallen) // those whom it was given on the other map go home
            player.earn(kSoldierCurrency, loseAll(group));
        placeHeroes(group);
        showCamp(group);
    }
}

/// The client tells the heroes of the two maps apart by this. Whom he has bought, he keeps by his type.
void Marches::enlistHeroes(bool isForVersus)
{
    static constexpr int kVersusHero = -1;
    Bag<HeroEntry>& heroes = player.find<Heroes>()->all();
    const int supportId = isForVersus ? kVersusHero : 0;
    // A positive supportId is left as it is; the others become -1 for the versus map and 0 for the
    // world map. The exchange returns the old value, so heroes who had the right one already are
    // not sent again.
    for (const CountryEncampInfo& group : groups)
        for (const CountryGuardHero& member : std::span(group.heroes).first(static_cast<size_t>(group.heroCount)))
            if (HeroEntry* hero = heroes.find(member.heroId);
                hero && hero->supportId <= 0 && std::exchange(hero->supportId, supportId) != supportId)
                heroes.tell(*hero);
}

void Marches::renewVersus()
{
    // The versus groups are to be made anew, so they are first swapped out of view. Forming the
    // groups before that keeps getGroups from adding a second set later.
    getGroups();
    if (map == kVersusMap)
        changeMap();
    restingMarches.clear();
    restingGroups.clear();
    for (const HeroGroupRecord& saved : player.find<Heroes>()->getSavedGroups())
        if (saved.count > 0)
            restingGroups.push_back(formGroup(saved, kVersusMap));
}

// --- The player's groups ---

const std::vector<CountryEncampInfo>& Marches::getGroups()
{
    // The flag is set first, so the lists are formed once. A veteran's errands are given out
    // before the loop that places heroes and shows camps, so that both start from the changed
    // states.
    if (!std::exchange(hasFormedGroups, true)) {
        for (const HeroGroupRecord& saved : player.find<Heroes>()->getSavedGroups())
            if (saved.count > 0) {
                groups.push_back(formGroup(saved, kWorldMap));
                restingGroups.push_back(formGroup(saved, kVersusMap));
            }
        raidTime = player.now() + kSecondsToRaid;
        if (player.isVeteran)
            sendOnErrands();
        for (const CountryEncampInfo& group : groups) {
            placeHeroes(group);
            showCamp(group);
        }
    }
    return groups;
}

/// It camps at the capital, or at the keep of his side.
CountryEncampInfo Marches::formGroup(const HeroGroupRecord& saved, int onMap) const
{
    const bool isVersus = onMap == kVersusMap;
    CountryEncampInfo group { .encampId = kFirstOwnRecord + saved.groupId,
        .groupId = saved.groupId,
        .ownerId = player.role.playerId,
        .ownerCamp = isVersus ? kVersusFirstCamp : player.role.camp,
        .cityId = isVersus ? Land::get().versusCities.front().id : Land::get().getCapital(player.role.camp),
        .encampState = war::kEncamped };
    player.sign(group);
    // Saved heroes who are not found are passed over and the rest close up. So heroCount can be
    // lower than the saved count, and the first one found leads.
    for (const int heroId : saved.heroIds)
        if (const HeroEntry* hero = player.find<Heroes>()->all().find(heroId))
            group.heroes[group.heroCount++] = memberOf(*hero);
    group.leaderHeroType = group.heroes[0].heroConfigId;
    muster(group);
    return group;
}

CountryGuardHero Marches::memberOf(const HeroEntry& hero)
{
    return { hero.heroId, hero.heroType, hero.grade, hero.level, hero.tactic, hero.actionForce, hero.armyCapacity,
        hero.soldiers };
}

void Marches::muster(CountryEncampInfo& group) const
{
    // Copies the heroes' present values into the group and sums their strength. A member whose
    // hero is gone keeps his old entry and adds nothing.
    group.fighting = 0;
    for (CountryGuardHero& member : std::span(group.heroes).first(static_cast<size_t>(group.heroCount)))
        if (const HeroEntry* hero = player.find<Heroes>()->all().find(member.heroId)) {
            member = memberOf(*hero);
            group.fighting += powerOf(*hero);
        }
}

int Marches::loseAll(CountryEncampInfo& group)
{
    // Soldiers belong to the hero and not to the group, so the loss holds on both maps. The number
    // taken is returned: 300 and 200 give 500. muster then brings the zeros into the group's own
    // copies.
    int count = 0;
    for (const CountryGuardHero& member : group.heroes)
        if (HeroEntry* hero = player.find<Heroes>()->all().find(member.heroId))
            count += std::exchange(hero->soldiers, 0);
    muster(group);
    return count;
}

void Marches::follow(const HeroEntry& hero)
{
    const auto isOfHis = [&](const CountryEncampInfo& group) {
        return std::ranges::count(group.heroes, hero.heroId, &CountryGuardHero::heroId) > 0;
    };
    // The group on the resting map is brought up to date in silence, since the client was given
    // the groups of the map in view.
    if (const auto group = std::ranges::find_if(restingGroups, isOfHis); group != restingGroups.end())
        muster(*group);
    if (const auto group = std::ranges::find_if(groups, isOfHis); group != groups.end()) {
        muster(*group);
        tell(*group);
    }
}

/// Only on this word does the map count its cities' heroes anew, and rebuild the list of the player's troops.
static void tellHeroesMoved(Player& player, int count)
{
    player.sendList(154, std::vector<HeroStateChange>(static_cast<size_t>(count)));
}

// A change of a group (345) would not tell the client that those who have left are free.
void Marches::regroup(const HeroGroupRecord& saved)
{
    // old points into groups, so the erasure comes last, after its camp, its record id and its
    // hero count were used. The heroes are cleared by hand, because some of them may be in no
    // group afterwards.
    if (CountryEncampInfo* old = findGroup(saved.groupId)) {
        for (const CountryGuardHero& member : old->heroes)
            if (HeroEntry* hero = player.find<Heroes>()->all().find(member.heroId))
                hero->state = hero->cityId = hero->march = hero->slotIndex = hero->groupValue = 0;
        old->encampState = war::kFallen; // so that its camp goes
        player.find<Encampments>()->follow(*old);
        player.sendWords(346, old->encampId);
        tellHeroesMoved(player, old->heroCount);
        groups.erase(groups.begin() + (old - groups.data()));
    }
    std::erase_if(restingGroups, [&](const CountryEncampInfo& group) { return group.groupId == saved.groupId; });
    if (saved.count == 0)
        return;
    restingGroups.push_back(formGroup(saved, map == kWorldMap ? kVersusMap : kWorldMap));
    const CountryEncampInfo& group = groups.emplace_back(formGroup(saved, map));
    placeHeroes(group);
    player.sendEntry(344, group);
    tellHeroesMoved(player, group.heroCount);
    showCamp(group);
}

void Marches::showCamp(const CountryEncampInfo& group) { player.find<Encampments>()->follow(group); }

/// Of the last four, one marches to the front, one defends, one gathers and one has fallen, cut off behind the
/// enemy's lines. Captures and Points see to the slot and the resource.
void Marches::sendOnErrands()
{
    const Land& land = Land::get();
    // Needs at least four groups, and two home cities beside the capital for home[1] and home[2].
    const std::span<CountryEncampInfo> last = std::span(groups).last(4);
    const std::span<const int> home = land.getHomeCities(player.role.camp);
    last[0].cityId = home[1];
    startOwn(last[0], land.findWay(home[1], land.getFront(player.role.camp).ownCity));
    last[1].encampState = war::kGarrisoned;
    last[1].cityId = home[2];
    last[1].slotIndex = 2;
    last[2].encampState = war::kGathering;
    last[3].encampState = war::kFallen;
    last[3].cityId = land.getHomeCities(land.getFront(player.role.camp).enemyCamp)[1];
    last[3].stateDuration = 8 * 3600;
    last[3].stateTime = player.now();
    loseAll(last[3]);
}

CountryEncampInfo* Marches::findGroup(int groupId)
{
    // Looks on the map in view. The pointer holds until a group is added or removed.
    for (CountryEncampInfo& group : groups)
        if (group.groupId == groupId)
            return &group;
    return nullptr;
}

/// The heroes of a list that is asked for later must say the same.
void Marches::placeHeroes(const CountryEncampInfo& group)
{
    // encampState is the index, so the order must follow war::GroupState.
    static constexpr HeroState kStates[]
        = { kHeroEncamped, kHeroMoving, kHeroGarrisoned, kHeroDefending, kHeroGathering, kHeroRetreating, kHeroFallen };
    for (const CountryGuardHero& member : std::span(group.heroes).first(static_cast<size_t>(group.heroCount)))
        if (HeroEntry* hero = player.find<Heroes>()->all().find(member.heroId)) {
            hero->state = kStates[group.encampState];
            hero->cityId = group.cityId;
            hero->march = group.targetCityId;
            hero->slotIndex = group.slotIndex;
            // The moment at which the state ends: begun at 1000 for 600 seconds, it gives 1600. It
            // is 0 for a state that setState has set without a duration.
            hero->groupValue = group.stateTime + group.stateDuration;
        }
}

void Marches::tell(const CountryEncampInfo& group)
{
    placeHeroes(group);
    player.sendEntry(345, group);
    tellHeroesMoved(player, group.heroCount);
    showCamp(group);
}

void Marches::setState(int groupId, war::GroupState state, int seconds, int slotId)
{
    // The fight, the opponent and the target belong to the old state and are cleared with it. A
    // start time is set just for states that last a while.
    if (CountryEncampInfo* group = findGroup(groupId)) {
        group->encampState = state;
        group->slotIndex = slotId;
        group->fightFlag = group->opponentId = group->targetCityId = 0;
        group->stateTime = seconds > 0 ? player.now() : 0;
        group->stateDuration = seconds;
        tell(*group);
    }
}

void Marches::encamp(int groupId, int cityId)
{
    if (CountryEncampInfo* group = findGroup(groupId)) {
        group->cityId = cityId;
        setState(groupId, war::kEncamped);
    }
}

void Marches::changeCountry()
{
    // The versus groups are left alone, as they stand for a side and not for a country. World
    // groups that are resting are changed without a word, and enterMap sends them later.
    for (CountryEncampInfo& group : map == kWorldMap ? groups : restingGroups) {
        group.ownerCamp = player.role.camp;
        group.cityId = player.attributes.capitalCityId;
        group.fightFlag = group.opponentId = 0; // who raids his camp finds nobody
        if (map == kWorldMap)
            tell(group);
    }
}

void Marches::renewOwner()
{
    for (CountryEncampInfo& group : restingGroups)
        player.sign(group);
    for (CountryEncampInfo& group : groups) {
        player.sign(group);
        tell(group);
    }
    for (March& march : marches)
        if (march.groupId > 0) {
            player.sign(march.entry);
            player.sendEntry(146, march.entry);
        }
}

// --- On the roads ---

Marches::March& Marches::start(const std::vector<int>& way, const RoleBlock& owner, int heroType)
{
    // Records the march and sends nothing, so that callers can finish the entry first. An empty
    // way gives city 0 at both ends. Path places beyond the way stay 0, which marks its end for
    // callBack. The returned reference holds until marches changes.
    MovementGroup entry { .movementId = ++lastMovement,
        .stageType = map,
        .ownerId = owner.playerId,
        .ownerPortrait = owner.portraitId,
        .camp = owner.camp,
        .leaderHeroType = heroType,
        .startCity = way.empty() ? 0 : way.front(),
        .targetCity = way.empty() ? 0 : way.back(),
        .startTime = player.now(),
        .duration = Land::get().getSeconds(way),
        .heroCount = 1,
        .heroes = { { heroType, 5, 25, 0, 1.F } } };
    std::memcpy(entry.ownerName, owner.name, sizeof(entry.ownerName));
    std::copy_n(way.begin(), std::min(way.size(), std::size(entry.path)), entry.path);
    marches.push_back({ entry });
    return marches.back();
}

Marches::March& Marches::startOwn(CountryEncampInfo& group, const std::vector<int>& way)
{
    March& march = start(way, player.role, group.leaderHeroType);
    static constexpr int kMarchSpeed = 5; // its row of the total attributes, from 0
    // The bonus is a percentage of speed, so it divides the time: 25 turns 100 seconds into 80.
    march.entry.duration
        = static_cast<int>(static_cast<float>(march.entry.duration) / (bonusOf(player, kMarchSpeed) / 100 + 1));
    march.groupId = march.entry.groupId = group.groupId;
    march.entry.camp = map == kVersusMap ? kVersusFirstCamp : player.role.camp;
    march.entry.heroCount = group.heroCount;
    for (int i = 0; i < group.heroCount; ++i) {
        const CountryGuardHero& hero = group.heroes[i];
        march.entry.heroes[i] = { hero.heroConfigId, hero.grade, hero.level, hero.tactic, 1.F };
    }
    // The group repeats the target and times of its march. Nothing is sent yet, so march can still
    // turn this state into an escape.
    group.encampState = war::kMarching;
    group.fightFlag = group.opponentId = 0; // who raids his camp finds nobody
    group.targetCityId = march.entry.targetCity;
    group.stateTime = march.entry.startTime;
    group.stateDuration = march.entry.duration;
    return march;
}

/// The countries take turns, beginning with the player's.
Marches::March& Marches::startOther(int place)
{
    const Land& land = Land::get();
    // For a player of camp 3, place 0 gives country 3, place 5 gives 8 and place 6 gives 1. The
    // round goes up after eight places.
    const int country = (player.role.camp - 1 + place) % kCountries + 1;
    const int round = place / kCountries;
    const bool isAtHome = place < kMarchesAtHome;
    // Near home the first three cities, the capital among them, are left out as starting points,
    // so a country needs more than three.
    const CityConfig& from
        = isAtHome ? *land.findCity(dice.pick(land.getHomeCities(country).subspan(3))) : dice.pick(land.cities);
    // At home, rounds 0 and 2 bring intruders from the country across the front. Other marches
    // belong to the owner of the city, or to the country whose turn it is where the city has none.
    const bool isIntruder = isAtHome && round % 2 == 0;
    const Person& person = commonerOf(isIntruder ? land.getFront(country).enemyCamp
            : from.camp > 0                      ? from.camp
                                                 : country,
        dice.below(40));
    const int leader = leaderOf(person);

    const int firstCity = place == 0 ? land.getCapital(country) : from.id; // past the player's idle groups
    March& march = start(land.wander(firstCity, isAtHome ? dice.between(2, 3) : dice.between(3, 9), dice),
        round % 4 == 3 ? soldiersOf(person.camp) : roleOf(person), leader);
    march.place = place;
    march.entry.kind = place % 13 == 12; // a retreat
    march.entry.marker = place % 11 == 5 ? 2 : 0;
    march.entry.heroCount = dice.between(1, 5);
    // Goes on through the camp's five hero types from the one after the leader. With leader 203 of
    // camp 2 come 204, 205, 201 and 202, so none appears twice.
    for (int i = 1; i < march.entry.heroCount; ++i)
        march.entry.heroes[i] = { person.camp * 100 + 1 + (leader - 1 + i) % 5, 4, 22, 0, 1.F };
    return march;
}

/// Nobody hears of those that are new or have begun anew since the last visit: they are well under way.
void Marches::fillRoads()
{
    std::vector<int> free;
    // The places of ended marches are gathered while erasing, and new places are added up to the
    // number wanted. startOther runs after both, because it adds to marches.
    std::erase_if(marches, [&](const March& march) {
        const bool isOver = march.place >= 0 && march.entry.startTime + march.entry.duration <= player.now();
        if (isOver)
            free.push_back(march.place);
        return isOver;
    });
    while (places < (player.find<Cities>()->life == Life::Crowded ? kMostMarches : kMarches))
        free.push_back(places++);
    for (const int place : free) {
        MovementGroup& entry = startOther(place).entry;
        // Moves the start into the past: near the capitals by less than a third of the time, so
        // that they are still close to where they began, elsewhere so that over ten seconds
        // remain. A longer march of ten seconds or less keeps its start, since Dice::below gives 0
        // then.
        entry.startTime -= dice.below(place < kMarchesAtHome ? entry.duration / 3 : entry.duration - 10);
    }
}

void Marches::sendSoldiers(int cityId, int count)
{
    const int camp = player.role.camp;
    const std::span<const int> home = Land::get().getHomeCities(camp);
    // The comparison is the index: soldiers leave from home[0], the capital, or from home[1] when
    // the capital is where they go.
    const std::vector<int> way = Land::get().findWay(home[cityId == home[0]], cityId);
    MovementGroup& entry = start(way, soldiersOf(camp), camp * 100 + 1).entry;
    std::fill_n(entry.heroes + 1, count - 1, entry.heroes[0]);
    entry.heroCount = count;
    player.sendEntry(145, entry);
}

void Marches::tick()
{
    const bool isAlive = player.find<Cities>()->isAlive();
    if (isAlive && player.now() >= fightTime)
        fightOrRest();
    // raidTime first holds when a raid begins and then when it ends; 0 means that none is due.
    // While the versus map is in view, a due raid waits.
    if (raidTime != 0 && player.now() >= raidTime && map == kWorldMap) {
        if (raidedGroup != 0)
            endRaid();
        else if (isAlive)
            raidCamp();
    }
    // Ended marches go to a list of their own before anyone arrives, since arrive can start new
    // ones and so alter marches. While Cities is not alive, marches that hold a place stay on the
    // road past their time, and the rest still arrive.
    std::vector<March> arrived;
    std::erase_if(marches, [&](const March& march) {
        const bool isOver
            = (isAlive || march.place < 0) && march.entry.startTime + march.entry.duration <= player.now();
        if (isOver)
            arrived.push_back(march);
        return isOver;
    });
    for (const March& march : arrived)
        arrive(march);
    for (CountryEncampInfo& group : groups) {
        if (group.encampState == war::kFallen && group.stateTime + group.stateDuration <= player.now())
            setState(group.groupId, war::kEncamped);
        if (group.modeDuration > 0 && group.modeTime + group.modeDuration <= player.now()) {
            group.groupMode = group.modeTime = group.modeDuration = 0;
            tell(group);
        }
    }
}

void Marches::arrive(const March& march)
{
    player.sendWords(350, march.entry.movementId);
    if (march.groupId > 0)
        encamp(march.groupId, march.entry.targetCity);
    else if (march.place >= 0)
        player.sendEntry(145, startOther(march.place).entry);
}

void Marches::setUnderAttack(int movementId, bool isAttacked)
{
    if (March* march = findMarch(movementId)) {
        march->entry.isFighting = isAttacked;
        player.sendEntry(146, march->entry);
    }
}

/// The first march is an intruder at the player's capital. After a fight it goes on from where it stood.
void Marches::fightOrRest()
{
    MovementGroup& entry = std::ranges::find(marches, 0, &March::place)->entry;
    entry.isFighting = !entry.isFighting;
    // The march stood still during the fight, so its start moves by the fight's length. Were that
    // 20 seconds, a march begun at 100 and stopped at 130 would go on at 150 with its start at
    // 120, still 30 seconds along.
    if (!entry.isFighting)
        entry.startTime += kSecondsOfFight;
    fightTime = player.now() + (entry.isFighting ? kSecondsOfFight : kSecondsOfPeace);
    player.sendEntry(146, entry);
}

void Marches::raidCamp()
{
    // From here on the time marks the raid's end. It is set even if no group is idle, and then the
    // next attempt comes after that span.
    raidTime = player.now() + kSecondsOfRaid;
    const auto idle = std::ranges::find(groups, war::kEncamped, &CountryEncampInfo::encampState);
    if (idle == groups.end())
        return;
    raidedGroup = idle->groupId;
    idle->fightFlag = 1;
    idle->opponentId = player.find<Fronts>()->enemy(0).id;
    tell(*idle);
}

/// He keeps his camp, whether he has defended it or not.
void Marches::endRaid()
{
    // Zero keeps tick from starting another raid. raidedGroup keeps its value, and the cleared
    // fightFlag makes protectCamp answer that the fight is over.
    raidTime = 0;
    if (CountryEncampInfo* group = findGroup(raidedGroup)) {
        group->fightFlag = group->opponentId = 0;
        tell(*group);
    }
}

// --- Requests ---

/// Each road costs forage, and an escape to the capital coins besides.
void Marches::march(const Request& request)
{
    const auto asked = request.as<RequestMarch>();
    const bool isEscape = request.id() == kEscapeRequest;
    bool isMoving = false;
    // Groups are judged one by one, and one that cannot go does not hold back the rest; the
    // request is accepted when at least one has set out. A way of fewer than two cities leads
    // nowhere, so there is nothing to march.
    for (int i = 0; i < std::clamp(asked.count, 0, 16); ++i) {
        CountryEncampInfo* group = findGroup(asked.groupIds[i]);
        const std::vector<int> way = group ? Land::get().findWay(group->cityId, asked.cityId) : std::vector<int> {};
        if (!group || group->encampState != war::kEncamped || way.size() < 2
            || way.size() > std::size(MovementGroup {}.path))
            continue;
        // Four cities make three roads, and so three times the price in forage. An escape adds
        // coins for each hero. Payment is the last test, so a group that fails the others costs
        // nothing.
        const int roads = static_cast<int>(way.size()) - 1;
        const int escaping = isEscape ? group->heroCount : 0;
        if (!player.pay({ forage(roads * constant(kRoadRow)), coin(escaping * constant(kEscapeRow)) }))
            continue;
        MovementGroup& entry = startOwn(*group, way).entry;
        if (isEscape) {
            entry.kind = 1;
            group->encampState = war::kEscaping;
        } else if (asked.mode == 1) {
            entry.marker = 2; // hidden
        }
        player.sendEntry(145, entry);
        tell(*group);
        countDeed(player, Deed::March);
        isMoving = true;
    }
    if (isMoving)
        accept(request);
    else
        refuse(request);
}

Marches::March* Marches::findMarch(int movementId)
{
    for (March& march : marches)
        if (march.entry.movementId == movementId)
            return &march;
    return nullptr;
}

/// One of the player's own that is no escape.
MovementGroup* Marches::findSteered(int movementId)
{
    March* march = findMarch(movementId);
    return march && march->groupId > 0 && march->entry.kind == 0 ? &march->entry : nullptr;
}

void Marches::callBack(const Request& request)
{
    MovementGroup* entry = findSteered(request.word(1));
    if (!entry || !player.pay({ forage(constant(kCallBackRow)) }))
        return refuse(request);
    // The way back takes as long as the way so far. If 30 of 100 seconds are gone, the start is
    // set 70 seconds back and 30 remain.
    const int gone = player.now() - entry->startTime;
    std::swap(entry->startCity, entry->targetCity);
    // Just the used part is turned, up to the first 0: 4, 7, 9, 0 becomes 9, 7, 4, 0.
    std::reverse(std::begin(entry->path), std::ranges::find(entry->path, 0));
    entry->startTime = player.now() - (entry->duration - gone); // as far as it has come
    player.sendEntry(146, *entry);
    followMarch(*entry);
    accept(request);
}

void Marches::speedUp(const Request& request)
{
    MovementGroup* entry = findSteered(request.word(1));
    if (entry && hasten(*entry))
        accept(request);
    else
        refuse(request);
}

bool Marches::hasten(MovementGroup& entry)
{
    if (entry.speedUps >= constant(kSpeedUpLimitRow) || !player.pay({ coin(constant(kSpeedUpRow)) }))
        return false;
    // Takes off a quarter of the time left: with 80 seconds to go, the start moves back by 20 and
    // 60 remain.
    entry.startTime -= (entry.startTime + entry.duration - player.now()) / 4;
    ++entry.speedUps;
    player.sendEntry(146, entry);
    followMarch(entry);
    return true;
}

/// The group tells the same target and time as its march.
void Marches::followMarch(const MovementGroup& entry)
{
    if (CountryEncampInfo* group = findGroup(entry.groupId)) {
        group->targetCityId = entry.targetCity;
        group->stateTime = entry.startTime;
        tell(*group);
    }
}

void Marches::rob(const Request& request)
{
    const int movementId = request.word(1);
    const March* march = findMarch(movementId);
    if (!march || march->entry.camp == player.role.camp)
        return refuse(request);
    Battles::Plan plan { .kind = kTransferBattle, .enemy = findPerson(march->entry.ownerId) };
    if (!plan.enemy)
        plan.enemy = &commonerOf(march->entry.camp, 0);
    for (int place = 0; const CountrySlotHero& hero : std::span(march->entry.heroes, march->entry.heroCount)) {
        plan.enemies.push_back(Battles::makeEnemy(hero.heroType, hero.level, hero.grade, place % 3, 8 + place / 3));
        ++place;
    }
    // Keeps the id and not the pointer, since the march may have ended or moved within the vector
    // before the battle is over. A beaten march is copied before it is erased, because arrive
    // still needs its id and place to report the end and to start the next one.
    plan.finished = [this, movementId](bool won, int) {
        if (const March* beaten = findMarch(movementId); beaten && won) {
            const March ended = *beaten;
            marches.erase(marches.begin() + (beaten - marches.data()));
            arrive(ended);
        }
    };
    accept(request);
    player.find<Battles>()->prepare(std::move(plan), heroesOf(request, 3));
}

void Marches::beginRobbery(const Request& request) { player.find<Battles>()->begin(heroesOf(request, 1)); }

void Marches::protect(const Request& request)
{
    const int movementId = request.word(1);
    const MovementGroup* entry = findSteered(movementId);
    if (!entry || !entry->isFighting)
        return refuse(request);
    const Person& robber = commonerOf(Land::get().getFront(player.role.camp).enemyCamp, 1);
    accept(request);
    player.find<Battles>()->prepare(
        { .kind = kTransferBattle,
            .enemy = &robber,
            .isDefence = true,
            .enemies = Battles::raidersOf(robber),
            .finished = [this, movementId](bool, int) { setUnderAttack(movementId, false); } },
        teamOf(entry->groupId));
}

std::vector<DeployedHero> Marches::teamOf(int groupId) const
{
    std::vector<DeployedHero> team;
    for (const HeroGroupRecord& saved : player.find<Heroes>()->getSavedGroups())
        for (int i = 0; saved.groupId == groupId && i < saved.count; ++i)
            team.push_back({ saved.heroIds[i], saved.rows[i], saved.columns[i] });
    return team;
}

void Marches::protectCamp(const Request& request)
{
    static constexpr int kFightIsOver = 3;
    const CountryEncampInfo* group = findGroup(raidedGroup);
    // The client names the camp by its record id, not by the group's. The raid can run out before
    // the request comes, which clears fightFlag.
    if (!group || group->encampId != request.word(1) || !group->fightFlag)
        return fail(request, kFightIsOver);
    accept(request);
    player.find<Battles>()->prepare({ .kind = kEncampBattle,
                                        .enemy = findPerson(group->opponentId),
                                        .isDefence = true,
                                        .finished = [this](bool, int) { endRaid(); } },
        teamOf(raidedGroup));
}

void Marches::beginProtection(const Request& request)
{
    accept(request);
    player.find<Battles>()->begin();
}

void Marches::speedUpCity(const Request& request)
{
    // Marches pay one by one, so when the coins run out the later ones keep their pace. Those at
    // the limit of speed-ups are passed over.
    for (March& march : marches)
        if (march.groupId > 0 && march.entry.targetCity == request.word(1))
            hasten(march.entry);
}

void Marches::revive(const Request& request)
{
    // The state is tested before paying, so a group that has recovered in the meantime costs no
    // gold.
    if (const CountryEncampInfo* group = findGroup(request.word(1));
        group && group->encampState == war::kFallen && player.pay({ gold(constant(kRevivalRow)) }))
        setState(group->groupId, war::kEncamped);
}

void Marches::setMode(const Request& request)
{
    const int mode = std::clamp(request.word(2), 0, 2);
    CountryEncampInfo* group = findGroup(request.word(1));
    // Mode 0 ends a mode early and is free. The others last 3600 seconds from now, after which
    // tick clears them.
    if (group && (mode == 0 || player.pay({ forage(constant(kRevivalRow + mode)) }))) {
        group->groupMode = mode;
        group->modeTime = mode == 0 ? 0 : player.now();
        group->modeDuration = mode == 0 ? 0 : 3600;
        tell(*group);
    }
}

} // namespace sample
