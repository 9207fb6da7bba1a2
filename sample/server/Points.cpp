/*
 * Runs the world map around one player: fields that are gathered, robbed and renewed, and bands of
 * bandits that are fought until they fall. A march goes out, gathers and returns; tick() moves it
 * on whenever its endTime has passed, and its field is free as soon as it turns home. The player's
 * own groups and the simulated parties share this path and differ by `party`. Fights go to Battles
 * as a Plan, whose callbacks come later and therefore find fields and bands again by id.
 * `lookedAt` keeps a target out of the random renewal, and `robbed` holds gatherers at their field
 * until the fight is decided.
 */
#include "Game/Data/PropNumbers.h"
#include "Game/Protocol/CountryPointRecords.h"
#include "Game/Protocol/CountryWatchRecords.h"
#include "Game/Protocol/MailRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/Battles.h"
#include "sample/server/Deeds.h"
#include "sample/server/Fronts.h"
#include "sample/server/Heroes.h"
#include "sample/server/Letters.h"
#include "sample/server/Marches.h"
#include "sample/server/Power.h"
#include "sample/server/Tables.h"

namespace sample {

/// Resource points with those who gather there, and the bandits of the world map.
struct Points : Feature {
    explicit Points(Player& owner);
    void enterMap(int stage) override;
    void tick() override;
    void renewOwner() override;

    void sendResource(const Request& request);
    void gather(const Request& request);
    void retreat(const Request& request);
    void attackGathering(const Request& request);
    void deployAttack(const Request& request);
    void protect(const Request& request);
    void beginProtection(const Request& request);
    void leaveBattle(const Request&) { player.find<Battles>()->giveUp(false); }
    void sendBandits(const Request& request);
    void attackBandits(const Request& request);
    void deploy(const Request& request) { player.find<Battles>()->begin(heroesOf(request, 1)); }
    void giveUpBandits(const Request&) { player.find<Battles>()->giveUp(true); }

    // The pointer leads into a vector. addResource() and replace() can move the elements, so fetch
    // it again after them.
    ResourcePoint* findResource(int resourceId);
    BanditPoint* findBandits(int id); // by their own id or by their place's
    Team teamOf(const BanditPoint& band) const;
    ResourceInfo describe(const ResourcePoint& point) const;
    ResourcePoint& addResource(const ResourcePosConfig& place);
    BanditPoint& addBandits(const BanditPosConfig& place);
    ResourcePoint* findFreeResource(int camp); // near its capital
    template <class Places, class Taken> const auto& pickFreePlace(const Places& places, const Taken& taken)
    {
        const auto* place = &dice.pick(places);
        // Draws until a place is neither a camp site nor in use, so at least one free place must
        // exist. The constructor leaves some empty, and replace() removes the old entry before it
        // draws.
        while (Land::isCampSite(place->cityID) || std::ranges::count(taken, place->id, &Taken::value_type::pointId) > 0)
            place = &dice.pick(places);
        return *place;
    }
    void replace(int id); // a resource or bandits: another comes at a free place
    void occupy(ResourcePoint& point, int playerId, int camp, int stars, std::string_view name);
    void vacate(int resourceId);
    void setPointState(int resourceId, int state);
    void raidPlayer();
    void setScene();
    void renewPoints();
    void endLives();

    // One march: `march` is what the map shows, while `task` is filled only for the player's own,
    // which have party -1. task.groupId ties it to the group in Marches.
    struct Gathering {
        int resourceId = 0;
        GatherMarching march {};
        GatherInfo task {}; // of the player's own
        int endTime = 0; // of the phase
        int arrival = 0; // at the point
        int loot = 0; // of the player's own, once it turns home
        int party = -1; // which of the others' it is
        bool waitsForPlayer = false; // it goes on only while he is on the map
        bool hasLeft() const { return march.phase == kGatherReturning; } // and the field is free
    };
    // Marches on their way home are passed over, since their field may already have a new holder.
    auto findGatherers(int resourceId)
    {
        return std::ranges::find_if(gatherings,
            [=](const Gathering& gathering) { return gathering.resourceId == resourceId && !gathering.hasLeft(); });
    }
    int freeId(int resourceId) const;
    Gathering& setOut(const ResourcePoint& point, int cityId);
    Gathering& setOutOwn(ResourcePoint& point, int groupId, std::span<const CountryGuardHero> heroes);
    void setOutParty(int party);
    void turnHome(Gathering& gathering);
    bool callHome(int resourceId);
    void tellPhase(Gathering& gathering, GatherPhase phase);
    void finish(const Gathering& gathering);
    void tellTasks();

    const Land& land = Land::get();
    std::vector<ResourcePoint> resources;
    std::vector<BanditPoint> bandits;
    std::vector<Gathering> gatherings;
    std::vector<int> departures; // when each party of the others sets out; 0 while it is under way
    std::set<int> foughtBandits; // by the player
    // The origin from which describe() counts the rounds of gatherers that have no march of the
    // player's.
    const int firstTime = player.now();
    // Must match `resources` and `bandits` entry for entry: describe() and sendBandits() read it
    // with at(), which throws for a missing id.
    std::map<int, int> endTimes; // of each resource and each band, by its id
    int lastResource = 0;
    int banditCount = 0; // ever
    int lookedAt = 0; // the resource or the bandits; nobody else takes them
    int robbed = 0; // the resource whose gatherers he attacks; they stay until he has fought them, and for some time
    std::vector<DeployedHero> robbers; // his team
    int renewTime = 0;
    int raidTime = 0; // at which his gathering is attacked, once
    bool hasScene = false;
    Dice dice { 4 };
};

// replace() tells a band from a resource by this bound alone, and findBandits() accepts the id of
// a place as well, so the ranges must not meet.
static constexpr int kFirstBandits = 1'000'000; // above the ids of places and resources
static constexpr int kSecondsOfWay = 60, kSecondsOfGathering = 600;
static constexpr int kSecondsToRaid = 1200;
static constexpr int kParties = 24, kSecondsOfParty = 40; // at the point
static constexpr int kSecondsOfTurn = 60; // in which one resource and one band go, and others come

static constexpr Answer<Points> kAnswers[] = {
    { 261, &Points::sendResource },
    { 262, &Points::gather },
    { 263, &Points::retreat },
    { 264, &Points::attackGathering },
    { 265, &Points::deployAttack },
    { 266, &Points::protect },
    { 267, &Points::beginProtection },
    { 268, &Points::leaveBattle },
    { 269, &Points::sendBandits },
    { 270, &Points::attackBandits },
    { 271, &Points::deploy },
    { 272, &Points::giveUpBandits },
};
// Constructed during static initialisation, before a Player is made from the registered features.
static const RegisterFeature<Points> kRegistration(kAnswers);

// --- What lies on the map ---

Points::Points(Player& owner)
    : Feature(owner)
{
    // `i` counts only places that are no camp sites, as the first condition stops the second. Of
    // six such places the sixth stays empty, and below, of three the third; pickFreePlace() needs
    // these gaps.
    for (size_t i = 0; const ResourcePosConfig& place : land.resourcePlaces)
        if (!Land::isCampSite(place.cityID) && i++ % 6 < 5)
            addResource(place);
    for (size_t i = 0; const BanditPosConfig& place : land.banditPlaces)
        if (!Land::isCampSite(place.cityID) && i++ % 3 < 2)
            addBandits(place);
}

ResourcePoint& Points::addResource(const ResourcePosConfig& place)
{
    // The old count chooses the type and the raised one is the id: the first resource has id 1 and
    // the first type. Types take turns after that.
    const ResourceTypeConfig& type
        = land.resourceTypes[static_cast<size_t>(lastResource++) % land.resourceTypes.size()];
    endTimes[lastResource] = player.now() + type.continueTime;
    return resources.emplace_back(
        ResourcePoint { .resourceId = lastResource, .pointId = place.id, .resourceType = type.id });
}

BanditPoint& Points::addBandits(const BanditPosConfig& place)
{
    const BanditTypeConfig& type = land.banditTypes[static_cast<size_t>(banditCount) % land.banditTypes.size()];
    // Ids go on rising and are not used again, so foughtBandits need not be cleared when a band is
    // replaced.
    const int banditId = kFirstBandits + banditCount++;
    endTimes[banditId] = player.now() + type.continueTime;
    return bandits.emplace_back(BanditPoint { .banditId = banditId,
        .pointId = place.id,
        .banditType = type.id,
        .maxLife = type.armyCount,
        .life = type.armyCount });
}

/// From the end of the list: the first points stay free for the player. Nobody is still on his way home from there.
ResourcePoint* Points::findFreeResource(int camp)
{
    // The field that the player has open is not given away under his eyes. The result is null when
    // nothing near the capital is free.
    for (auto point = resources.rbegin(); point != resources.rend(); ++point)
        if (const auto* place = findRow(land.resourcePlaces, point->pointId); point->occupantId == 0
            && point->resourceId != lookedAt && land.isNearCapital(camp, place->posX, place->posY)
            && std::ranges::find(gatherings, point->resourceId, &Gathering::resourceId) == gatherings.end())
            return &*point;
    return nullptr;
}

void Points::occupy(ResourcePoint& point, int playerId, int camp, int stars, std::string_view name)
{
    // Changes the entry without telling the client; the caller sends it, or enterMap() does with
    // the whole list.
    point.occupantId = playerId;
    point.occupantCamp = camp;
    point.starCount = stars;
    point.pointState = 1;
    setField(point.occupantName, name);
}

void Points::vacate(int resourceId)
{
    // An attack on this field has lost its target, so the mark goes too.
    if (resourceId == robbed)
        robbed = 0;
    if (ResourcePoint* point = findResource(resourceId)) {
        *point = { .resourceId = resourceId, .pointId = point->pointId, .resourceType = point->resourceType };
        player.sendEntry(222, *point);
    }
}

/// Some points are taken as long as they last. Near the player's capital one of them and some bandits are fought over,
/// and a group of his gathers.
void Points::setScene()
{
    const int camp = player.role.camp;
    // Indexes 4, 14, 24 and so on, with the next of kPeople each time: index 14 goes to the
    // second. These holders have no march, so no phase ever ends their stay.
    for (size_t i = 4; i < resources.size(); i += 10) {
        const Person& person = kPeople[i / 10 % std::size(kPeople)];
        occupy(resources[i], person.id, person.camp, person.peerage, person.name);
    }
    raidTime = player.now() + kSecondsToRaid;
    Fronts& fronts = *player.find<Fronts>();
    if (ResourcePoint* point = findFreeResource(camp)) {
        const Person& gatherer = commonerOf(camp, 2);
        occupy(*point, gatherer.id, camp, gatherer.peerage, gatherer.name);
        point->pointState = 2;
        fronts.openBattle(kGatherBattle, point->resourceId, fronts.enemy(2), gatherer);
    }
    // Searched from the end, like the fields, and left after the first band near the capital.
    for (auto band = bandits.rbegin(); band != bandits.rend(); ++band)
        if (const auto* place = findRow(land.banditPlaces, band->pointId);
            land.isNearCapital(camp, place->posX, place->posY)) {
            band->banditState = 1;
            // Of 90 there remain 60. This comes before teamOf(), so the power given to the front
            // is that of the reduced troops. renewPoints() also spares a band that is no longer
            // whole.
            band->life = band->maxLife * 2 / 3;
            fronts.openBattle(kBanditBattle, band->banditId, fronts.enemy(3),
                { .name = "Bandits", .portrait = 1, .fighting = powerOf(teamOf(*band)) });
            break;
        }
    Marches& marches = *player.find<Marches>();
    // A group that gathers according to Marches needs a field and a march here as well. When no
    // field is free near the capital, it gets neither.
    for (const CountryEncampInfo& group : marches.getGroups())
        if (ResourcePoint* point = group.encampState == war::kGathering ? findFreeResource(camp) : nullptr) {
            marches.encamp(group.groupId, findRow(land.resourcePlaces, point->pointId)->cityID);
            marches.setState(group.groupId, war::kGathering, 3600); // in which no field runs empty
            Gathering& own
                = setOutOwn(*point, group.groupId, std::span(group.heroes).first(static_cast<size_t>(group.heroCount)));
            // setOutOwn() makes a march that is just leaving; these lines put it at the field.
            own.march.phase = own.task.state = kGathering;
            // Set back by 61 seconds, so that the way of 60 is already over and the client shows
            // no figure on it.
            own.march.startTime -= kSecondsOfWay + 1;
            // The gathering ends together with the state of the group.
            own.endTime = player.now() + group.stateDuration;
            own.arrival = player.now();
            own.waitsForPlayer = true;
        }
}

void Points::enterMap(int stage)
{
    // Done at the first entry and not in the constructor, because it needs Fronts and Marches,
    // which find() may not know while the features are still being made.
    if (!std::exchange(hasScene, true))
        setScene();
    tellTasks();
    if (stage != kWorldMap)
        return;
    // Only a party that sets out before the player's eyes has a figure: all do so anew, those of his country first. But
    // those at the field that he opened last may have just beaten him, and those whom he attacks wait for him.
    std::erase_if(gatherings, [this](const Gathering& gathering) {
        // The player's own marches, and those at the field he looks at or attacks, stay as they
        // are.
        if (gathering.party < 0 || gathering.resourceId == lookedAt || gathering.resourceId == robbed)
            return false;
        // The field of a march on its way home is already free and may have a new holder, who must
        // not be driven off.
        if (!gathering.hasLeft())
            vacate(gathering.resourceId);
        return true;
    });
    departures.clear();
    for (int party = 0; party < kParties; ++party) {
        // A party that was kept goes on with 0, and finish() gives it its next departure. With
        // eight countries, party 10 would leave after 4 + 2 + 3 = 9 seconds.
        const bool isUnderWay = std::ranges::count(gatherings, party, &Gathering::party) > 0;
        departures.push_back(isUnderWay ? 0 : player.now() + 4 + party % kCountries + party / kCountries * 3);
    }
    // A full turn from now, so that nothing is exchanged right after the lists below have been
    // sent.
    renewTime = player.now() + kSecondsOfTurn;
    if (raidTime != 0) // behind the one on his place, whose notice it would cover
        raidTime = std::max(raidTime, player.now() + 2 * kSecondsWithoutRaids);

    std::vector<GatherMarching> marches;
    for (const Gathering& gathering : gatherings)
        marches.push_back(gathering.march);
    // Resources first, as the marches refer to their places.
    player.sendList(220, resources);
    player.sendList(225, marches);
    player.sendList(232, bandits);
}

/// A point that nobody cares for goes.
void Points::renewPoints()
{
    renewTime = player.now() + kSecondsOfTurn;
    // One draw per turn: when it hits a held or opened field, nothing goes this time. replace()
    // takes the id by value because it erases the very entry drawn here.
    if (const ResourcePoint& point = dice.pick(resources); point.occupantId == 0 && point.resourceId != lookedAt)
        replace(point.resourceId);
    // A band that has lost troops stays until its time is over or it is beaten.
    if (const BanditPoint& band = dice.pick(bandits); band.life == band.maxLife && band.banditId != lookedAt)
        replace(band.banditId);
}

/// A field waits for those who gather there, or are on their way.
void Points::endLives()
{
    // The pair is copied and the iterator moved on before replace() erases that entry; other
    // iterators of a map remain valid. Ids of bands match no gathering, so bands go as soon as
    // their time is up.
    for (auto next = endTimes.begin(); next != endTimes.end();)
        if (const auto [id, endTime] = *next++; endTime <= player.now() && findGatherers(id) == gatherings.end())
            replace(id);
}

void Points::replace(int id)
{
    // The id alone tells the kind, so callers need not say it.
    const bool isResource = id < kFirstBandits;
    player.find<Fronts>()->closeBattle(isResource ? kGatherBattle : kBanditBattle, id);
    player.sendWords(isResource ? 223 : 235, id);
    // The client has been told that the old one is gone; its end time goes with it, and the add
    // function below sets a new one.
    endTimes.erase(id);
    if (isResource) {
        // Erased before a place is drawn: the old place is then free too and may come up again.
        std::erase_if(resources, [id](const ResourcePoint& gone) { return gone.resourceId == id; });
        player.sendEntry(221, addResource(pickFreePlace(land.resourcePlaces, resources)));
    } else {
        std::erase_if(bandits, [id](const BanditPoint& gone) { return gone.banditId == id; });
        player.sendEntry(233, addBandits(pickFreePlace(land.banditPlaces, bandits)));
    }
}

ResourcePoint* Points::findResource(int resourceId)
{
    for (ResourcePoint& point : resources)
        if (point.resourceId == resourceId)
            return &point;
    return nullptr;
}

BanditPoint* Points::findBandits(int id)
{
    for (BanditPoint& point : bandits)
        if (point.banditId == id || point.pointId == id)
            return &point;
    return nullptr;
}

// --- Gathering ---

ResourceInfo Points::describe(const ResourcePoint& point) const
{
    const ResourceTypeConfig* type = findRow(land.resourceTypes, point.resourceType);
    // Only the end is stored, so the start is the end less the full duration. Gatherers without a
    // march of the player's work in rounds of 600 seconds: 1500 seconds after firstTime, the
    // present round began 300 seconds ago.
    ResourceInfo info { .gatherId = point.resourceId,
        .pointId = point.pointId,
        .resourceType = point.resourceType,
        .baseSpeed = type->collectSpeed,
        .amount = type->produceCount,
        .startTime = endTimes.at(point.resourceId) - type->continueTime,
        .duration = type->continueTime,
        .gathererId = point.occupantId,
        .camp = point.occupantCamp,
        .starCount = point.starCount,
        .robberId = point.resourceId == robbed ? player.role.playerId : 0,
        .runStart = player.now() - (player.now() - firstTime) % kSecondsOfGathering,
        .runDuration = kSecondsOfGathering,
        .runSpeed = type->collectSpeed,
        .state = point.pointState };
    std::memcpy(info.gathererName, point.occupantName, sizeof(info.gathererName));
    // The player's id is not among these people, so his own field skips this and is filled by the
    // loop below.
    if (const Person* person = findPerson(point.occupantId)) {
        info.gathererPortrait = person->portrait;
        info.fighting = person->fighting;
        info.heroCount = Battles::show(Battles::teamOf(*person), info.heroes);
    }
    for (const Gathering& gathering : gatherings) {
        if (gathering.party >= 0 || gathering.resourceId != point.resourceId || gathering.hasLeft())
            continue;
        info.gathererPortrait = player.role.portraitId;
        info.fighting = gathering.task.fighting;
        // While the troop is still on its way this lies in the future. The true duration is known
        // only once it gathers.
        info.runStart = gathering.arrival;
        if (gathering.march.phase == kGathering)
            info.runDuration = gathering.endTime - gathering.arrival;
        for (const CountryGuardHero& hero : std::span(gathering.task.heroes, gathering.task.heroCount))
            info.heroes[info.heroCount++] = { hero.heroConfigId, hero.grade, hero.level, hero.tactic, 1.F };
    }
    return info;
}

void Points::sendResource(const Request& request)
{
    // One variable serves both kinds, so opening a band gives the field free again, and the other
    // way round.
    lookedAt = request.word(1);
    if (const ResourcePoint* point = findResource(lookedAt))
        player.sendEntry(229, describe(*point));
    else
        refuse(request); // its time was over just now
}

/// With what the groups are by now.
void Points::tellTasks()
{
    std::vector<GatherInfo> tasks;
    // Power and heroes are read again from Marches each time. A march whose group no longer exists
    // is left out, and with none left an empty list goes out.
    for (Gathering& gathering : gatherings)
        for (const CountryEncampInfo& group : player.find<Marches>()->getGroups())
            if (gathering.party < 0 && gathering.task.groupId == group.groupId) {
                gathering.task.fighting = group.fighting;
                std::ranges::copy(group.heroes, gathering.task.heroes);
                tasks.push_back(gathering.task);
            }
    player.sendList(230, tasks);
}

void Points::renewOwner()
{
    // The name is copied into fields and marches alike, so both need the new one. Nothing is sent
    // from here.
    for (ResourcePoint& point : resources)
        if (point.occupantId == player.role.playerId)
            std::memcpy(point.occupantName, player.role.name, sizeof(point.occupantName));
    for (Gathering& gathering : gatherings)
        if (gathering.party < 0)
            std::memcpy(gathering.march.ownerName, player.role.name, sizeof(gathering.march.ownerName));
}

/// Of a march and its task: that of the resource, unless others are still on their way home from there.
int Points::freeId(int resourceId) const
{
    static constexpr int kNext = 1'000'000;
    const auto isTaken = [&](const Gathering& gathering) { return gathering.march.movementId == resourceId; };
    // If a march from field 7 is still returning, the next gets 1'000'007, and a third would get
    // 2'000'007.
    return std::ranges::any_of(gatherings, isTaken) ? freeId(resourceId + kNext) : resourceId;
}

/// Of the point's occupant.
Points::Gathering& Points::setOut(const ResourcePoint& point, int cityId)
{
    // The point must be occupied already, since owner, camp and name come from it. The id is
    // chosen while the new march is not yet in the list. The returned reference holds until the
    // next march is added.
    Gathering& gathering = gatherings.emplace_back(Gathering { .resourceId = point.resourceId,
        .march = { .movementId = freeId(point.resourceId),
            .phase = kGatherGoing,
            .pointId = point.pointId,
            .ownerId = point.occupantId,
            .camp = point.occupantCamp,
            .cityId = cityId,
            .startTime = player.now(),
            .duration = kSecondsOfWay },
        .endTime = player.now() + kSecondsOfWay,
        .arrival = player.now() + kSecondsOfWay });
    std::memcpy(gathering.march.ownerName, point.occupantName, sizeof(point.occupantName));
    return gathering;
}

Points::Gathering& Points::setOutOwn(ResourcePoint& point, int groupId, std::span<const CountryGuardHero> heroes)
{
    // Must come before setOut(), which reads the holder from the point.
    occupy(
        point, player.role.playerId, player.role.camp, player.attributes.peerage, engine::fieldText(player.role.name));
    Gathering& gathering = setOut(point, findRow(land.resourcePlaces, point.pointId)->cityID);
    const int count = static_cast<int>(heroes.size());
    // Task and march share the movement id, by which they belong together even when an older march
    // is returning from the same field.
    gathering.task = { .taskId = gathering.march.movementId,
        .pointId = point.pointId,
        .gatherId = gathering.march.movementId,
        .resourceType = point.resourceType,
        .groupId = groupId,
        .heroCount = count };
    std::ranges::copy(heroes, gathering.task.heroes);
    // The first hero leads, so the list must not be empty; gather() refuses such a request.
    gathering.march.leaderHeroType = gathering.task.heroes[0].heroConfigId;
    gathering.march.soldiers = count;
    return gathering;
}

/// The countries take turns, beginning with the player's. Every third party is of the country beyond the front.
void Points::setOutParty(int party)
{
    // For a player of camp 3, with eight countries, party 0 goes to country 3 and party 6 to (2 +
    // 6) % 8 + 1 = 1.
    const int country = (player.role.camp - 1 + party) % kCountries + 1;
    ResourcePoint* point = findFreeResource(country);
    // 0 marks it as under way until finish() names a new time. Without a free field it tries again
    // in a minute.
    departures[static_cast<size_t>(party)] = point ? 0 : player.now() + kSecondsOfWay;
    if (!point)
        return;
    // The second round of parties comes from across the front but gathers near this country's
    // capital. In the player's own country, such a holder is one that gather() lets him attack.
    const Person& person
        = commonerOf(party / kCountries == 1 ? land.getFront(country).enemyCamp : country, dice.below(40));
    occupy(*point, person.id, person.camp, person.peerage, person.name);
    Gathering& gathering
        = setOut(*point, land.wander(findRow(land.resourcePlaces, point->pointId)->cityID, 1, dice).back());
    // setOut() leaves -1 here, which would make the march one of the player's own.
    gathering.party = party;
    gathering.march.leaderHeroType = leaderOf(person);
    gathering.march.soldiers = dice.between(1, 5);
    player.sendEntry(222, *point);
    player.sendEntry(226, gathering.march);
}

void Points::gather(const Request& request)
{
    const auto asked = request.as<C2SCountryResourceGatherRequest>();
    ResourcePoint* point = findResource(asked.gatherId);
    std::vector<CountryGuardHero> heroes;
    // Heroes that the player does not have are dropped silently, and so are those after the fifth.
    for (const DeployedHero& chosen : heroesOf(request, 3))
        if (const HeroEntry* hero = player.find<Heroes>()->all().find(chosen.heroId); hero && heroes.size() < 5)
            heroes.push_back(Marches::memberOf(*hero));
    if (const Person* holder = point ? findPerson(point->occupantId) : nullptr;
        holder && holder->camp != player.role.camp && !heroes.empty()) {
        // On a field held by another camp the request becomes an attack. The team is kept, because
        // attackGathering() comes as a separate request.
        robbers = heroesOf(request, 3);
        // The field attacked before goes back to its normal state first. With none, `robbed` is 0,
        // which no resource has, and setPointState() ignores it.
        setPointState(std::exchange(robbed, point->resourceId), kGathering);
        setPointState(robbed, kGatherFighting);
        return accept(request);
    }
    // Troops on their way home still count against the limit.
    const auto ownGatherings = std::ranges::count_if(gatherings, [](const Gathering& each) { return each.party < 0; });
    if (!point || point->occupantId != 0 || heroes.empty()
        || static_cast<float>(ownGatherings) >= bonusOf(player, kTotalGatherLimit))
        return refuse(request);
    const Gathering& gathering = setOutOwn(*point, asked.group, heroes);
    player.sendEntry(222, *point);
    player.sendEntry(226, gathering.march);
    // 60 seconds out, 600 at the field and 60 back: the group is busy for 720 seconds. tellTasks()
    // follows, as it reads the groups.
    player.find<Marches>()->setState(asked.group, war::kGathering, 2 * kSecondsOfWay + kSecondsOfGathering);
    tellTasks();
    countDeed(player, Deed::Gather);
    accept(request);
}

void Points::tick()
{
    // Nothing moves while he is on another stage. Phases that ended meanwhile are made up for when
    // he is back.
    if (player.find<Cities>()->getStage() != kWorldMap) // his gatherers rest with the other troops of the world
        return;
    const bool isAlive = player.find<Cities>()->isAlive();
    if (isAlive && raidTime != 0 && raidTime <= player.now())
        raidPlayer();
    if (isAlive)
        endLives();
    if (isAlive && renewTime <= player.now())
        renewPoints();
    for (size_t party = 0; isAlive && party < departures.size(); ++party)
        if (departures[party] != 0 && departures[party] <= player.now())
            setOutParty(static_cast<int>(party));

    // `i` advances only past a march that has nothing due, so a late one runs through several
    // phases in one tick. Arrival at 1000 and a tick at 1700 give gathering until 1600, the way
    // home until 1660, and the finish.
    for (size_t i = 0; i < gatherings.size();) {
        Gathering& gathering = gatherings[i];
        const bool isOwn = gathering.party < 0;
        // Pushed 40 seconds ahead at each tick, so these gatherers cannot leave while the attack
        // is pending, and stay that long after it has failed.
        if (gathering.resourceId == robbed && gathering.march.phase == kGathering)
            gathering.endTime = player.now() + kSecondsOfParty;
        // When isAlive is false, the others' marches rest, and so do those that wait for the
        // player; his remaining ones go on.
        if (gathering.endTime > player.now() || (!isAlive && (!isOwn || gathering.waitsForPlayer))) {
            ++i;
        } else if (gathering.march.phase == kGatherGoing) {
            // The record keeps the times of the way out: they are over, and so its figure goes.
            gathering.endTime += isOwn ? kSecondsOfGathering : kSecondsOfParty;
            tellPhase(gathering, kGathering);
        } else if (gathering.march.phase == kGathering) {
            turnHome(gathering);
        } else {
            // Copied because the erasure ends the reference. finish() must find the march gone
            // from the list, or tellTasks() would report it again.
            const Gathering done = gathering;
            gatherings.erase(gatherings.begin() + static_cast<std::ptrdiff_t>(i));
            finish(done);
        }
    }
}

void Points::turnHome(Gathering& gathering)
{
    // A stay that ended unnoticed ends at its own time, a recalled one now.
    gathering.march.startTime = std::min(gathering.endTime, player.now());
    const ResourceTypeConfig* type = findRow(land.resourceTypes, gathering.task.resourceType);
    // Only time at the field counts, so a troop called back on its way brings nothing. 100 seconds
    // at a speed of 5 give 500, at most what the field holds. This must run before tellPhase()
    // changes the phase.
    if (type && gathering.march.phase == kGathering)
        gathering.loot
            = std::clamp((gathering.march.startTime - gathering.arrival) * type->collectSpeed, 0, type->produceCount);
    // The way back takes the full minute, even for a troop that was recalled halfway.
    gathering.endTime = gathering.march.startTime + kSecondsOfWay;
    vacate(gathering.resourceId);
    tellPhase(gathering, kGatherReturning);
}

void Points::tellPhase(Gathering& gathering, GatherPhase phase)
{
    // March and task both carry the phase and must change together.
    gathering.march.phase = gathering.task.state = phase;
    player.sendEntry(227, gathering.march);
    if (gathering.party < 0)
        tellTasks();
}

void Points::finish(const Gathering& gathering)
{
    player.sendWords(228, gathering.march.movementId);
    // True for gatherers beaten at their field: they never turned home, so the field is still
    // theirs.
    if (!gathering.hasLeft())
        vacate(gathering.resourceId);
    if (gathering.party >= 0) {
        // The party sets out again after a short pause, by way of tick().
        departures[static_cast<size_t>(gathering.party)] = player.now() + dice.between(3, 15);
        return;
    }
    const ResourceTypeConfig* type = findRow(land.resourceTypes, gathering.task.resourceType);
    player.give(AwardTriple { type->produceType, type->produceParam, gathering.loot });
    MailDetailGather report { .strength = gathering.task.fighting };
    // Without loot the report has no awards at all, rather than one with a count of 0.
    if (gathering.loot > 0)
        report.awards = { { type->produceType }, { type->produceParam }, { gathering.loot } };
    for (int i = 0; i < gathering.task.heroCount; ++i) {
        const CountryGuardHero& hero = gathering.task.heroes[i];
        report.heroTypes[i] = hero.heroConfigId, report.heroLevels[i] = hero.level, report.heroGrades[i] = hero.grade;
    }
    sendReport(player, "The gatherers are back",
        gathering.loot > 0 ? "Your troop has brought home what it gathered." : "Your troop has brought nothing home.",
        report);
    // The group is free for other work from here on, and the tasks are told without this march.
    player.find<Marches>()->setState(gathering.task.groupId, war::kEncamped);
    tellTasks();
}

/// False when no party of his is there, or on the way there.
bool Points::callHome(int resourceId)
{
    for (Gathering& gathering : gatherings)
        if (gathering.party < 0 && gathering.resourceId == resourceId && !gathering.hasLeft()) {
            // Otherwise a troop from the opening scene would stand still on its way home while
            // isAlive is false.
            gathering.waitsForPlayer = false;
            turnHome(gathering);
            return true;
        }
    return false;
}

void Points::retreat(const Request& request) { callHome(request.word(1)) ? accept(request) : refuse(request); }

void Points::attackGathering(const Request& request)
{
    const ResourcePoint* point = findResource(request.word(1));
    const Person* holder = point ? findPerson(point->occupantId) : nullptr;
    if (!holder)
        return refuse(request);
    // Holds the id and not the pointer, because the list of resources may have changed by the time
    // the battle is over.
    const auto decide = [this, id = point->resourceId](bool won) {
        // The gatherers keep the field, and tick() no longer prolongs their stay.
        if (!won)
            return setPointState(std::exchange(robbed, 0), kGathering);
        // finish() removes the figure, frees the field and plans the party's next departure.
        if (const auto party = findGatherers(id); party != gatherings.end()) {
            const Gathering beaten = *party;
            gatherings.erase(party);
            return finish(beaten);
        }
        // Holders placed by setScene() have no march, only the field and perhaps a battle on the
        // front.
        player.find<Fronts>()->closeBattle(kGatherBattle, id);
        vacate(id);
    };
    Battles::Plan plan { .kind = kGatherBattle, .enemy = holder };
    const ResourceInfo shown = describe(*point); // with the loot that the player has read there
    const ResourceTypeConfig* type = findRow(land.resourceTypes, point->resourceType);
    // Speed times the seconds of the round shown: 5 for 300 seconds gives 1500. The lower bound
    // leaves some loot even when the round has just begun.
    const int loot = shown.runSpeed * (player.now() - shown.runStart);
    plan.spoils.goods = { { type->produceType, type->produceParam, std::max(loot, 1) } };
    plan.finished = [decide](bool won, int) { decide(won); };
    // A battle given up counts as lost.
    plan.abandoned = [decide] { decide(false); };
    player.find<Battles>()->prepare(std::move(plan), robbers);
}

/// The troops are the answer.
void Points::deployAttack(const Request&) { player.find<Battles>()->begin(); }

void Points::setPointState(int resourceId, int state)
{
    // Unknown and unoccupied fields are passed over, so callers may hand in an id whose field has
    // gone.
    if (ResourcePoint* point = findResource(resourceId); point && point->occupantId != 0) {
        point->pointState = state;
        player.sendEntry(222, *point);
    }
}

void Points::raidPlayer()
{
    // Cleared first: when none of his troops is gathering at this moment, the raid does not come
    // at all.
    raidTime = 0;
    for (const Gathering& gathering : gatherings)
        if (gathering.party < 0 && gathering.march.phase == kGathering) {
            // protect() asks for the same enemy again, so that the player fights the one announced
            // here.
            const Person& robber = player.find<Fronts>()->enemy(4);
            S2CRobNotice notice {
                .battleKind = kGatherBattle, .secondValue = robber.portrait, .targetId = gathering.resourceId
            };
            setField(notice.name, robber.name);
            player.send(notice);
            return setPointState(gathering.resourceId, kGatherFighting);
        }
}

void Points::protect(const Request& request)
{
    const ResourcePoint* point = findResource(request.word(1));
    // Only for a field of his own that raidPlayer() has put under attack.
    if (!point || point->occupantId != player.role.playerId || point->pointState != kGatherFighting)
        return refuse(request);
    const Person& robber = player.find<Fronts>()->enemy(4);
    Battles::Plan plan {
        .kind = kGatherBattle, .enemy = &robber, .isDefence = true, .enemies = Battles::raidersOf(robber)
    };
    const auto decide = [this, id = point->resourceId](bool won) {
        // The fight is over either way. After a defeat the troop goes home with what it has
        // gathered so far.
        setPointState(id, kGathering);
        if (!won)
            callHome(id);
    };
    plan.finished = [decide](bool won, int) { decide(won); };
    plan.abandoned = [decide] { decide(false); };
    accept(request);
    // A field in the player's name has a march of his that has not turned home, since turnHome()
    // gives up the field. findGatherers() therefore finds one here.
    player.find<Battles>()->prepare(
        std::move(plan), player.find<Marches>()->teamOf(findGatherers(point->resourceId)->task.groupId));
}

void Points::beginProtection(const Request& request)
{
    accept(request);
    // Starts the battle that protect() has prepared.
    player.find<Battles>()->begin();
}

// --- Bandits ---

/// Three heroes, who share the soldiers that are left.
Team Points::teamOf(const BanditPoint& band) const
{
    static constexpr int kHeroes = 3, kLeader = 921, kGrade = 2;
    // The level of the type is added to a base of 9: type level 3 gives heroes of level 12.
    const int level = 9 + findRow(land.banditTypes, band.banditType)->level;
    Team team;
    for (int row = 0; row < kHeroes; ++row) {
        DeployHeroItem& troop = team.emplace_back(Battles::makeEnemy(kLeader + row, level, kGrade, row, 8));
        // Adding the row before dividing spreads the remainder: 100 soldiers become 33, 33 and 34,
        // which is 100 again.
        troop.maxLife = (band.maxLife + row) / kHeroes;
        troop.life = (band.life + row) / kHeroes;
    }
    return team;
}

void Points::sendBandits(const Request& request)
{
    const BanditPoint* point = findBandits(request.word(1));
    // An empty record answers for a band that has gone, rather than a refusal.
    if (!point)
        return player.send(S2CBanditInfo {});
    // The band's own id, even if the request named its place, because renewPoints() compares with
    // that.
    lookedAt = point->banditId;
    const Team team = teamOf(*point);
    const int duration = findRow(land.banditTypes, point->banditType)->continueTime;
    // The start is worked out from the stored end. isFirstAttack tells the client whether
    // attackBandits() will ask for a token.
    S2CBanditInfo answer { .info = { .banditId = point->banditId,
                               .cityId = findRow(land.banditPlaces, point->pointId)->cityID,
                               .pointId = point->pointId,
                               .banditType = point->banditType,
                               .startTime = endTimes.at(point->banditId) - duration,
                               .duration = duration,
                               .maxLife = point->maxLife,
                               .life = point->life,
                               .starCount = 3,
                               .fighting = powerOf(team),
                               .isFighting = point->banditState,
                               .isFirstAttack = !foughtBandits.contains(point->banditId) } };
    answer.info.heroCount = Battles::show(team, answer.info.heroes);
    player.send(answer);
}

void Points::attackBandits(const Request& request)
{
    static constexpr int kBeaten = 3; // by others
    const BanditPoint* point = findBandits(request.word(1));
    // A band that is gone has its own code, so it differs from the refusal for a missing token.
    if (!point)
        return fail(request, kBeaten);
    // The first attack on a band costs a token and later ones are free: pay() is not reached once
    // the id has been noted.
    if (!foughtBandits.contains(point->banditId) && !player.pay({ prop(kRaidToken) }))
        return refuse(request);
    accept(request);
    foughtBandits.insert(point->banditId);
    const BanditTypeConfig* type = findRow(land.banditTypes, point->banditType);
    Battles::Plan plan { .kind = kBanditBattle };
    plan.spoils.goods = { { type->awardType, type->awardParam, type->awardCount } };
    // Built from the life that is left, so a second fight meets fewer soldiers.
    plan.enemies = teamOf(*point);
    // The band is looked up again by id after the fight, as it may have been replaced in the
    // meantime.
    plan.finished = [this, id = point->banditId](bool won, int) {
        BanditPoint* fought = findBandits(id);
        if (!won || !fought)
            return;
        // Each victory takes half of the full strength: 100 falls to 50, then to 0. A band with
        // soldiers left stays and is told anew; otherwise replace() brings another.
        fought->life -= fought->maxLife / 2; // the others are on their feet again
        if (fought->life > 0)
            return player.sendEntry(234, *fought);
        replace(id);
    };
    player.find<Battles>()->prepare(std::move(plan), heroesOf(request, 3));
}

} // namespace sample
