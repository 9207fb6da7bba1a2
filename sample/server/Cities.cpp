/*
 * Holds the cities of two maps, the world and the versus war, with the slots in each city and the
 * guards queued behind each slot. The constructor fills both maps from the configuration. After
 * that stage says which map the player is on, and find searches only that one, so changes made
 * through it depend on the stage. Queues are keyed by map, city and slot and are made by queueOf
 * when first needed. When a slot changes hands, its queue and holder are updated first and the
 * client is told afterwards; a main slot takes its city along.
 */
#include "sample/server/Cities.h"

#include "Game/Protocol/VersusRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Marches.h"
#include "sample/server/Nation.h"
#include "sample/server/Player.h"
#include "sample/server/Power.h"
#include "sample/server/VersusWar.h"

namespace sample {

static constexpr Answer<Cities> kAnswers[] = {
    { 118, &Cities::enterWorld },
    { 119, &Cities::sendCity },
    { 120, &Cities::sendSlot },
    { 121, &Cities::leaveWorld },
    { 409, &Cities::enterVersus },
};
static const RegisterFeature<Cities> kRegistration(kAnswers);

static constexpr int kVersusThirdCamp = 13; // holds what neither side has taken

// Picks by position among the people of the camp and wraps around: with four people, number 6
// gives the third. The count of places goes down only at people of that camp, because the camp is
// tested first. Gives null when the camp has nobody. The number must not be negative.
static const Person* personOfCamp(int camp, int number)
{
    const auto count = std::ranges::count(kPeople, camp, &Person::camp);
    auto place = count == 0 ? 0 : number % count;
    for (const Person& person : kPeople)
        if (person.camp == camp && place-- == 0)
            return &person;
    return nullptr;
}

// Writes all that a slot shows of its holder, or clears it for null. The camp is the person's own,
// so callers on whose map camps are numbered differently set holderCamp again afterwards. The
// queue of guards is left alone.
void Cities::hold(CountrySlot& slot, const Person* person)
{
    static constexpr int kPlayersTroop = 2;
    slot.holderCamp = person ? person->camp : 0;
    slot.slotState = person ? kSlotHeld : kSlotEmpty;
    slot.holderKind = person ? kPlayersTroop : 0;
    slot.starCount = person ? person->peerage : 0;
    slot.holderId = person ? person->id : 0;
    slot.holderPortrait = person ? person->portrait : 0;
    setField(slot.holderName, person ? person->name : "");
}

static constexpr int kBackwardCantonSeat = 107; // a level too low to become a canton

/// The seats of a country's cantons follow its capital in the table.
static bool isCantonAtFirst(const CityConfig& seat)
{
    // The range is tested first because the camp then serves as an index. With a capital of id 10
    // and three cantons, seats up to id 13 pass.
    return seat.camp >= 1 && seat.camp <= kCountries
        && seat.id - Land::get().getCapital(seat.camp) <= kFirstStandings[seat.camp - 1].cantons;
}

/// Half of the vice slots are free.
static bool isHeldAtFirst(int cityId, const CountrySlot& slot)
{
    // In city 4, vice slot 2 is held, as the sum 6 is even, and vice slot 3 is free. A main slot
    // is always held.
    return !slot.isVice || (cityId + slot.slotId) % 2 == 0;
}

/// A country may attack these places of its practice city.
static bool isSparringPlace(const CountryCity& city, const CountrySlot& slot)
{
    static constexpr int kPracticeCity = 0;
    return city.cityKind == kPracticeCity && slot.isVice && isHeldAtFirst(city.cityId, slot);
}

void Cities::garrisonForSparring(int cityId, CountrySlot& slot)
{
    // The holder keeps the wildfolk's camp instead of the city's, unlike the other slots that fill
    // hands out.
    hold(slot, &commonerOf(kWildfolk, cityId + slot.slotId));
}

// Turns configuration rows into cities with slots. Rows number their camps from 1, and firstCamp
// shifts them to the numbers used on the map: with firstCamp 1 they stay the same, and camp 0,
// nobody's, is never shifted.
void Cities::fill(std::vector<City>& cities, const std::vector<CityConfig>& rows, int firstCamp) const
{
    static constexpr int kChiefSlot = 1; // who holds it has the city
    for (const CityConfig& row : rows) {
        City city;
        const int camp = row.camp > 0 ? row.camp + firstCamp - 1 : 0;
        // Takes the camp as numbered in the row, before the shift. The halving on the versus map
        // lets neighbouring slots share a player: in city 10, slots 2 and 3 both give number 6.
        const auto holderOf = [&](int ofCamp, int slotId) {
            return firstCamp == kVersusFirstCamp ? &versusPlayerOf(ofCamp, (row.id + slotId) / 2)
                                                 : personOfCamp(ofCamp, row.id + slotId);
        };
        // The capture is dated one day back, 86,400 seconds. The level never falls below 1, even
        // where the backward seat loses one.
        city.entry = { .cityId = row.id,
            .cityKind = row.cityType,
            .holderCamp = camp,
            .isCanton = row.cityType == kCantonCity && (firstCamp == kVersusFirstCamp || isCantonAtFirst(row)),
            .level = std::max(1, row.evolution - (row.id == kBackwardCantonSeat)),
            .captureTime = player.now() - 86'400,
            .defenseRatio = 1 };
        if (const Person* holder = holderOf(row.camp, kChiefSlot))
            setField(city.entry.holderName, holder->name);
        // The limit on slots matters beyond this loop, because sendCity copies all of them into an
        // array inside its record.
        for (const SlotConfig& slot : Land::get().slots)
            if (slot.cityType == row.cityType && city.slots.size() < kCitySlots) {
                city.slots.push_back({ .slotId = slot.slotID, .isVice = slot.slotID != kChiefSlot });
                CountrySlot& made = city.slots.back();
                // Tested first, since such a place also counts as held at first and would
                // otherwise get a holder from the city's own camp.
                if (isSparringPlace(city.entry, made))
                    garrisonForSparring(row.id, made);
                else if (isHeldAtFirst(row.id, made)) {
                    hold(made, holderOf(row.camp, slot.slotID));
                    // Replaces the person's camp with the map's. A slot for which nobody was found
                    // has kind 0 and stays without a camp.
                    made.holderCamp = made.holderKind == 0 ? 0 : camp;
                }
            }
        cities.push_back(std::move(city));
    }
}

Cities::Cities(Player& owner)
    : Feature(owner)
{
    fill(maps[kWorldMap], Land::get().cities, 1);
    renewVersus();
    currentCity = Land::get().getCapital(player.role.camp);
}

void Cities::renewVersus()
{
    // Old queues must go before the cities are made again. The new cities have the same ids, and
    // queueOf would otherwise return the guards of the last war.
    std::erase_if(queues, [](const auto& queue) { return queue.first[0] == kVersusMap; });
    maps[kVersusMap].clear();
    fill(maps[kVersusMap], Land::get().versusCities, kVersusFirstCamp);
}

void Cities::enter()
{
    isOpen = isWatched = false;
    sendCities(stage); // the nation's screens need them in the home city too
}

/// A city's protection ends, and so does the time of a station.
void Cities::tick()
{
    // Protection that runs out while the player is on the versus map stays in place until he
    // returns, because change acts only on the world map.
    for (const City& city : maps[kWorldMap])
        if (city.entry.safeState != 0 && city.entry.safeEndTime <= player.now())
            change(city.entry.cityId, [](CountryCity& entry) { entry.safeState = 0; });
    // Only quartered guards have an end. The others stay in the queue however old their endTime
    // is.
    const auto isOver
        = [this](const CountryGuardInfo& guard) { return guard.isQuartered && guard.endTime <= player.now(); };
    for (auto& [place, queue] : queues)
        if (place[0] == stage && std::erase_if(queue.guards, isOver) > 0)
            tellSlot(*find(place[1]), *find(place[1], place[2]));
}

void Cities::sendCities(int map)
{
    // Only the entries are sent. Slots follow when the client asks for a city or a slot.
    std::vector<CountryCity> list;
    for (const City& city : maps[map])
        list.push_back(city.entry);
    player.sendListWith(std::array { 117, map, 0 }, list);
}

/// The cities come last: the client's stage waits for them. A window over the world map asks for nothing else.
void Cities::open(int map)
{
    if (!isWatched || map != kWorldMap) {
        // Must be worked out before stage is overwritten, as it asks where the player comes from.
        isOpen = map == kWorldMap && stage == kWorldMap; // from the versus map he goes home, which asks for them too
        isWatched = false;
        stage = map;
        player.enterMap(map);
    }
    sendCities(map);
}

void Cities::enterWorld(const Request&) { open(kWorldMap); }

void Cities::enterVersus(const Request&) { open(kVersusMap); }

Cities::City* Cities::find(int cityId)
{
    // An id that belongs only to the other map gives null. The pointer leads into the vector, so
    // one to a versus city must not be kept across renewVersus.
    for (City& city : maps[stage])
        if (city.entry.cityId == cityId)
            return &city;
    return nullptr;
}

CountrySlot* Cities::find(int cityId, int slotId)
{
    if (City* city = find(cityId))
        for (CountrySlot& slot : city->slots)
            if (slot.slotId == slotId)
                return &slot;
    return nullptr;
}

const CountrySlot* Cities::findSlot(int cityId, int slotId) const
{
    // The cast lets the const and the plain callers share one search, which itself changes
    // nothing.
    return const_cast<Cities*>(this)->find(cityId, slotId);
}

const CountryCity* Cities::findCity(int cityId) const
{
    const City* city = const_cast<Cities*>(this)->find(cityId);
    return city ? &city->entry : nullptr;
}

std::vector<int> Cities::getWorldCitiesOf(int camp) const
{
    std::vector<int> ids;
    for (const City& city : maps[kWorldMap])
        if (city.entry.holderCamp == camp)
            ids.push_back(city.entry.cityId);
    return ids;
}

// A city concerns the player if he last looked at it, holds a slot in it or has a guard queued
// there. conquerNext passes over such cities.
bool Cities::concernsPlayer(int cityId) const
{
    const int playerId = player.role.playerId;
    const auto isHis = [&](const CountrySlot& slot) {
        // Looks the queue up without queueOf, so that merely asking does not create guards.
        const auto queue = queues.find({ stage, cityId, slot.slotId });
        return slot.holderId == playerId
            || (queue != queues.end()
                && std::ranges::count(queue->second.guards, playerId, &CountryGuardInfo::ownerId) > 0);
    };
    const City* city = const_cast<Cities*>(this)->find(cityId);
    return cityId == currentCity || (city && std::ranges::any_of(city->slots, isHis));
}

void Cities::look(const Request& request)
{
    currentCity = request.word(1);
    currentSlot = request.word(2);
}

/// The part that the detailed record and the broadcast share.
template <class Record> static void describe(Record& record, const CountryCity& city, int stage)
{
    record.stageType = stage;
    record.cityId = city.cityId;
    record.level = city.level;
    // Level 3 gives 940.
    record.buildPoints = 100 * city.level * city.level + 40; // a little beyond its level
    record.warState = city.warState;
    record.safeState = city.safeState;
    record.safeEndTime = city.safeEndTime;
    record.holderCamp = city.holderCamp;
    record.isCanton = city.isCanton;
    record.captureTime = city.captureTime;
    std::memcpy(record.holderName, city.holderName, sizeof(record.holderName));
    record.defenseRatio = city.defenseRatio;
    record.neededDefenders = 1;
    record.neededStar = 0;
}

void Cities::sendCity(const Request& request)
{
    // Remembered even if no such city is found, and concernsPlayer reads it later.
    currentCity = request.word(1);
    const City* city = find(currentCity);
    if (!city)
        return;
    S2CCountryCityInfo info {};
    describe(info, city->entry, stage);
    info.cityKind = city->entry.cityKind;
    info.slotCount = static_cast<int>(city->slots.size());
    std::copy(city->slots.begin(), city->slots.end(), info.slots);
    // Sends the record only as far as its last used slot, so the length depends on the city.
    player.send(info, offsetof(S2CCountryCityInfo, slots) + city->slots.size() * sizeof(CountrySlot));
}

static constexpr int kGarrisonGrade = 3, kGarrisonLevel = 20;

/// The heroes with whom somebody holds a slot.
static int garrisonCount(const CountrySlot& slot) { return slot.isVice ? 2 : 3; }

/// With the same heroes as he will have in the slot.
static CountryGuardInfo guardOf(const Person& person, int post, const CountrySlot& slot)
{
    // The power is that of one hero at the garrison level times their number, so a main slot
    // counts for three and a vice slot for two.
    CountryGuardInfo guard { .guardId = person.id,
        .ownerId = person.id,
        .ownerPortrait = person.portrait,
        .officialType = post,
        .fighting = garrisonCount(slot) * computersPowerAt(kGarrisonLevel),
        .starCount = person.peerage,
        .heroCount = garrisonCount(slot) };
    for (int i = 0; i < guard.heroCount; ++i) {
        // The types are consecutive, starting with the first hero of the person's camp.
        const int type = firstHeroOf(person.camp) + i, army = armyOf(type, kGarrisonLevel, kGarrisonGrade);
        guard.heroes[i] = { i + 1, type, kGarrisonGrade, kGarrisonLevel, 0, 10, army, army };
    }
    setField(guard.ownerName, person.name);
    return guard;
}

// Makes the guards on the first call for a place and returns the same queue afterwards, even if it
// has become empty. A holder whom findPerson does not know, such as nobody, gets an empty queue.
// Callers that want no invented guards must therefore put an entry in place beforehand, as capture
// and fall do.
Cities::Queue& Cities::queueOf(int cityId, const CountrySlot& slot)
{
    const auto [place, isNew] = queues.try_emplace({ stage, cityId, slot.slotId });
    std::vector<CountryGuardInfo>& guards = place->second.guards;
    if (const Person* holder = isNew ? findPerson(slot.holderId) : nullptr) {
        for (const int post : { kJudge, kGovernor, kReeve }) {
            // The post is part of the number, so that the three guards tend to be different
            // people.
            const int number = cityId + slot.slotId + post;
            if (stage == kVersusMap) {
                // versusPlayerOf counts camps from 1, so the shift made by fill is taken back:
                // kVersusFirstCamp becomes 1.
                guards.push_back(guardOf(versusPlayerOf(slot.holderCamp - kVersusFirstCamp + 1, number), 0, slot));
                continue;
            }
            const Person* guard = officialOf(player, holder->camp, post, number);
            // If nobody holds the post, a commoner of the same camp stands in and carries no post.
            guards.push_back(guard ? guardOf(*guard, post, slot) : guardOf(commonerOf(holder->camp, number), 0, slot));
        }
        // Each post has added one guard, so there is a last one. It is stationed for four hours,
        // 14,400 seconds, after which tick removes it.
        guards.back().isQuartered = 1;
        guards.back().endTime = player.now() + 4 * 3600;
    }
    return place->second;
}

int Cities::countGuards(int cityId, const CountrySlot& slot, bool isQuartered)
{
    // Counting can also create the queue, since it goes through queueOf.
    return static_cast<int>(std::ranges::count(queueOf(cityId, slot).guards, isQuartered,
        [](const CountryGuardInfo& guard) { return guard.isQuartered != 0; }));
}

// Collects who defends a slot. A known person shows his battle team while the slot is being fought
// over, and the standard heroes otherwise. For any other holder the player's own group is looked
// up by the number that capture stored. An empty slot keeps no heroes.
CountrySlotGarrison Cities::garrisonOf(int cityId, const CountrySlot& slot)
{
    CountrySlotGarrison garrison { .kind = slot.holderKind,
        .starCount = slot.starCount,
        .ownerId = slot.holderId,
        .ownerPortrait = slot.holderPortrait };
    std::memcpy(garrison.ownerName, slot.holderName, sizeof(slot.holderName));
    if (const Person* person = findPerson(slot.holderId)) {
        garrison.officialType = postTypeOf(player, person->id);
        if (slot.slotState == kSlotFighting) { // with the team that others watch
            const Team team = Battles::teamOf(*person);
            garrison.fighting = powerOf(team);
            garrison.heroCount = Battles::show(team, garrison.heroes);
            return garrison;
        }
        garrison.fighting = garrisonCount(slot) * computersPowerAt(kGarrisonLevel);
        // The counter is a reference to heroCount, so the record has the right number when the
        // loop ends.
        for (int& count = garrison.heroCount; count < garrisonCount(slot); ++count)
            garrison.heroes[count] = { firstHeroOf(person->camp) + count, kGarrisonGrade, kGarrisonLevel, 0, 1.F };
    } else if (const int groupId = queueOf(cityId, slot).ownGarrison) {
        garrison.officialType = player.attributes.officialType;
        // If the group is no longer among the marches, the power and the heroes stay blank.
        for (const CountryEncampInfo& group : player.find<Marches>()->getGroups())
            if (group.groupId == groupId) {
                garrison.fighting = group.fighting;
                for (const CountryGuardHero& hero : std::span(group.heroes, group.heroCount))
                    garrison.heroes[garrison.heroCount++]
                        = { hero.heroConfigId, hero.grade, hero.level, hero.tactic, 1.F };
            }
    }
    return garrison;
}

// Fills what the detailed answer and the broadcast have in common. The record must arrive zeroed,
// because the guard counts are added up in place.
template <class Record> void Cities::describeSlot(Record& record, int cityId, const CountrySlot& slot)
{
    record.stageType = stage;
    record.cityId = cityId;
    record.slotId = slot.slotId;
    record.holderCamp = slot.holderCamp;
    record.slotState = slot.slotState;
    record.holderKind = slot.holderKind;
    record.badge = slot.badge;
    record.starCount = slot.starCount;
    record.holderId = slot.holderId;
    record.holderPortrait = slot.holderPortrait;
    std::memcpy(record.holderName, slot.holderName, sizeof(record.holderName));
    const CountrySlotGarrison garrison = garrisonOf(cityId, slot);
    record.heroCount = garrison.heroCount;
    std::ranges::copy(garrison.heroes, record.heroes);
    const Queue& queue = queueOf(cityId, slot);
    for (const CountryGuardInfo& guard : queue.guards)
        ++(guard.isQuartered ? record.quarterCount : record.garrisonCount);
    record.guardTime = queue.guardTime;
}

void Cities::sendSlot(const Request& request)
{
    // Noted first, since the search below reads currentCity and currentSlot.
    look(request);
    if (const CountrySlot* slot = find(currentCity, currentSlot)) {
        S2CCountrySlotInfo info {};
        describeSlot(info, currentCity, *slot);
        info.isVice = slot->isVice;
        info.fighting = garrisonOf(currentCity, *slot).fighting;
        player.send(info);
    }
}

void Cities::tellCity(const City& city)
{
    S2CCountryBroadCityInfo info {};
    describe(info, city.entry, stage);
    player.send(info);
}

void Cities::tellSlot(const City& city, const CountrySlot& slot)
{
    S2CCountryBroadSlotInfo info {};
    describeSlot(info, city.entry.cityId, slot);
    player.send(info);
}

void Cities::capture(int cityId, int slotId, int groupId)
{
    City* city = find(cityId);
    CountrySlot* slot = find(cityId, slotId);
    if (!slot)
        return;
    // On the versus map the player fights for the first camp there, whatever his country is.
    const int camp = stage == 0 ? player.role.camp : kVersusFirstCamp;
    // Replaces the whole queue, so the former holder's guards are gone. It has to happen before
    // tellTaken, which describes the slot and its queue to the client.
    queues[{ stage, cityId, slotId }] = { .ownGarrison = groupId };
    slot->holderCamp = camp;
    slot->starCount = player.attributes.peerage;
    slot->slotState = kSlotHeld;
    slot->holderKind = 2;
    slot->holderId = player.role.playerId;
    signHolder(*slot);
    tellTaken(*city, *slot);
}

void Cities::signHolder(CountrySlot& slot) const
{
    slot.holderPortrait = player.role.portraitId;
    std::memcpy(slot.holderName, player.role.name, sizeof(slot.holderName));
}

// Slots, cities and guards keep copies of the owner's name and portrait, so a change to the role
// must be carried into each of them, on both maps. Nothing is sent from here.
void Cities::renewOwner()
{
    for (std::vector<City>& cities : maps)
        for (City& city : cities)
            for (CountrySlot& slot : city.slots)
                if (slot.holderId == player.role.playerId) {
                    signHolder(slot);
                    // A city bears the name of whoever holds its main slot, so a vice slot leaves
                    // it alone.
                    if (!slot.isVice)
                        std::memcpy(city.entry.holderName, slot.holderName, sizeof(slot.holderName));
                }
    for (auto& [place, queue] : queues)
        for (CountryGuardInfo& guard : queue.guards)
            if (guard.ownerId == player.role.playerId)
                player.sign(guard);
}

void Cities::fall(int cityId, int slotId, int camp, const Person& winner)
{
    CountrySlot* slot = find(cityId, slotId);
    if (!slot || slot->holderKind != 0) // a guard has stepped in
        return;
    // An empty entry is stored instead of erasing the key. With the key missing, queueOf would
    // raise fresh guards for the winner.
    queues[{ stage, cityId, slotId }] = {};
    hold(*slot, &winner);
    // Overrides the camp that hold took from the winner, as the camp passed in is the one used on
    // this map.
    slot->holderCamp = camp;
    tellTaken(*find(cityId), *slot);
}

/// Who has taken the main slot has the city.
void Cities::tellTaken(City& city, const CountrySlot& slot)
{
    tellSlot(city, slot);
    // If the camp already had the city, its capture time and strategy stay as they are, and only
    // the slot is reported.
    if (slot.isVice || city.entry.holderCamp == slot.holderCamp)
        return;
    city.entry.holderCamp = slot.holderCamp;
    city.entry.captureTime = player.now();
    std::memcpy(city.entry.holderName, slot.holderName, sizeof(slot.holderName));
    tellCity(city);
    if (stage == kWorldMap)
        turnStrategy(player, city.entry.cityId, slot.holderCamp == player.role.camp);
}

// The player gives up a slot. The first queued guard who is a known person takes it over for the
// same camp; guards of other owners are passed over. Without such a guard the slot becomes empty,
// or goes back to the wildfolk if it is a sparring place.
void Cities::leave(int cityId, int slotId)
{
    CountrySlot* slot = find(cityId, slotId);
    if (!slot)
        return;
    Queue& queue = queueOf(cityId, *slot);
    queue.ownGarrison = 0;
    const auto next
        = std::ranges::find_if(queue.guards, [](const CountryGuardInfo& guard) { return findPerson(guard.ownerId); });
    // Saved because hold is about to overwrite it.
    const int camp = slot->holderCamp;
    hold(*slot, next == queue.guards.end() ? nullptr : findPerson(next->ownerId));
    if (next != queue.guards.end()) {
        slot->holderCamp = camp;
        // The guard now holds the slot and must not stand in the queue as well. He is erased last,
        // since the iterator is needed until then.
        queue.guards.erase(next);
    } else if (const City& city = *find(cityId); isSparringPlace(city.entry, *slot)) {
        // Here the key is erased on purpose, so that queueOf makes new guards for the wildfolk.
        queues.erase({ stage, cityId, slotId });
        garrisonForSparring(cityId, *slot);
    }
    tellSlot(*find(cityId), *slot);
}

std::vector<std::array<int, 2>> Cities::getSparringPlacesOfPlayer() const
{
    std::vector<std::array<int, 2>> places;
    for (const City& city : maps[kWorldMap])
        for (const CountrySlot& slot : city.slots)
            if (slot.holderId == player.role.playerId && isSparringPlace(city.entry, slot))
                places.push_back({ city.entry.cityId, slot.slotId });
    return places;
}

// Sets up the vice slots of a city under attack: the defender holds the one fought over, and
// commoners of his camp hold the rest. Slot 3 is preparing unless it is itself the one fought
// over. The city must exist on the current map. The client is not told here.
void Cities::besiege(int cityId, int foughtSlot, const Person& defender)
{
    for (CountrySlot& slot : find(cityId)->slots)
        if (slot.isVice) {
            hold(slot, slot.slotId == foughtSlot ? &defender : &commonerOf(defender.camp, slot.slotId));
            slot.slotState = slot.slotId == foughtSlot ? kSlotFighting : slot.slotId == 3 ? kSlotPreparing : kSlotHeld;
        }
}

void Cities::setSlotState(int cityId, int slotId, int state)
{
    if (CountrySlot* slot = find(cityId, slotId)) {
        slot->slotState = state;
        tellSlot(*find(cityId), *slot);
    }
}

// Applies a change to a world city, and only while the player is on the world map. The change is
// made even if the map is not open, but it is broadcast only if it is.
void Cities::change(int cityId, const std::function<void(CountryCity&)>& how)
{
    if (City* city = stage == kWorldMap ? find(cityId) : nullptr) {
        how(city->entry);
        if (isOpen)
            tellCity(*city);
    }
}

// Gives a whole city to the winner. He holds the main slot, and the vice slots become empty. The
// erased queues are made anew on demand, with guards of the winner for the main slot and none for
// the empty ones.
void Cities::occupy(City& city, int map, int camp, const Person& winner)
{
    city.entry.warState = 0;
    city.entry.holderCamp = camp;
    city.entry.captureTime = player.now();
    setField(city.entry.holderName, winner.name);
    for (CountrySlot& slot : city.slots) {
        queues.erase({ map, city.entry.cityId, slot.slotId });
        hold(slot, slot.isVice ? nullptr : &winner);
        if (!slot.isVice)
            slot.holderCamp = camp;
    }
}

void Cities::handOver(int cityId, const Person& winner)
{
    // The search inside cannot fail, because change runs the function only after finding the same
    // city on the same map.
    change(cityId, [&](const CountryCity&) { occupy(*find(cityId), kWorldMap, winner.camp, winner); });
    turnStrategy(player, cityId, winner.camp == player.role.camp);
}

int Cities::countVersusCities(int camp) const
{
    return static_cast<int>(
        std::ranges::count(maps[kVersusMap], camp, [](const City& city) { return city.entry.holderCamp; }));
}

/// The first camp begins at the far end, so that the city in front of its keep is left to the player.
bool Cities::conquerNext(int camp, const Person& winner)
{
    std::vector<City>& cities = maps[kVersusMap];
    const auto isNextToOwn = [&](const City& city) {
        return std::ranges::any_of(cities, [&](const City& own) {
            return own.entry.holderCamp == camp && Land::get().areJoined(own.entry.cityId, city.entry.cityId);
        });
    };
    for (size_t i = 0; i < cities.size(); ++i) {
        // With five cities the first camp tries indexes 4 to 0 and the other 0 to 4.
        City& city = cities[camp == kVersusFirstCamp ? cities.size() - 1 - i : i];
        if (city.entry.holderCamp != kVersusThirdCamp || concernsPlayer(city.entry.cityId) || !isNextToOwn(city))
            continue;
        occupy(city, kVersusMap, camp, winner);
        // The conquest goes on while the player is elsewhere, but he is told of it only on the
        // versus map.
        if (stage == kVersusMap)
            tellCity(city);
        return true;
    }
    return false;
}

} // namespace sample
