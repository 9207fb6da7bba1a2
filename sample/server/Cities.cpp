#include "sample/server/Cities.h"

#include "sample/server/Player.h"
#include "sample/server/Tables.h"

#include <map>
#include <queue>

namespace sample {

static constexpr int kVersusFirstCamp = 11;

static constexpr Answer<Cities> kAnswers[] = {
    { 118, &Cities::enterWorld },
    { 119, &Cities::sendCity },
    { 120, &Cities::sendSlot },
    { 121, &Cities::ignore }, // the player has left the map
    { 409, &Cities::enterVersus },
    { 410, &Cities::ignore },
    { 441, &Cities::chooseLine },
};
static const RegisterFeature<Cities> kRegistration(kAnswers);

static const Person* personOfCamp(int camp, int number)
{
    std::vector<const Person*> people;
    for (const Person& person : kPeople)
        if (person.camp == camp)
            people.push_back(&person);
    return people.empty() ? nullptr : people[static_cast<size_t>(number) % people.size()];
}

void Cities::hold(CountrySlot& slot, const Person* person)
{
    static constexpr int kPlayersTroop = 2;
    slot.slotState = person ? kSlotHeld : kSlotEmpty;
    slot.holderKind = person ? kPlayersTroop : 0;
    slot.starCount = person ? person->peerage : 0;
    slot.holderId = person ? person->id : 0;
    slot.holderPortrait = person ? person->portrait : 0;
    setField(slot.holderName, person ? person->name : "");
}

void Cities::fill(std::vector<City>& cities, EnumConfigGenre genre, int firstCamp) const
{
    const std::vector<SlotConfig> slots = readTable<SlotConfig>();
    for (const CityConfig& row : readTable<CityConfig>(genre)) {
        City city;
        const int camp = row.camp > 0 ? row.camp + firstCamp - 1 : 0;
        city.entry = { .cityId = row.id,
            .cityKind = row.cityType,
            .holderCamp = camp,
            .isCanton = row.cityType == kCantonCity,
            .level = std::max(1, row.evolution),
            .captureTime = player.now() - 86'400,
            .defenseRatio = 1 };
        if (const Person* holder = personOfCamp(row.camp, row.id))
            setField(city.entry.holderName, holder->name);
        for (const SlotConfig& slot : slots)
            if (slot.cityType == row.cityType && city.slots.size() < kCitySlots) {
                city.slots.push_back({ .slotId = slot.slotID, .isVice = slot.slotID != 1, .holderCamp = camp });
                if ((row.id + slot.slotID) % 2 == 0) // half of them are free
                    hold(city.slots.back(), personOfCamp(row.camp, row.id + slot.slotID));
            }
        cities.push_back(std::move(city));
    }
}

Cities::Cities(Player& owner)
    : Feature(owner)
    , roads(readTable<RoadConfig>())
{
    fill(maps[0], kGenreCity, 1);
    fill(maps[1], kGenreVersusCity, kVersusFirstCamp);
    currentCity = getCapital(player.role.camp);
}

void Cities::enter()
{
    static constexpr int kOpen = 2;
    player.send(S2CCountryWarState { .state = kOpen, .campScores = { 0, 120, 90, 80, 110, 70, 60, 75, 100 } });
}

void Cities::sendCities()
{
    std::vector<CountryCity> list;
    for (const City& city : maps[stage])
        list.push_back(city.entry);
    player.sendListWith(std::array { 117, stage, 0 }, list);
}

void Cities::enterWorld(const Request&)
{
    stage = 0;
    sendCities();
}

void Cities::enterVersus(const Request&)
{
    stage = 1;
    sendCities();
}

Cities::City* Cities::find(int cityId)
{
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
    return const_cast<Cities*>(this)->find(cityId, slotId);
}

const CountryCity* Cities::findCity(int cityId) const
{
    const City* city = const_cast<Cities*>(this)->find(cityId);
    return city ? &city->entry : nullptr;
}

int Cities::getCapital(int camp) const
{
    for (const City& city : maps[0])
        if (city.entry.cityKind == kCapitalCity && city.entry.cityId / 100 == camp)
            return city.entry.cityId;
    return 0;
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
    record.buildPoints = 40;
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
    currentCity = request.word(1);
    const City* city = find(currentCity);
    if (!city)
        return;
    S2CCountryCityInfo info {};
    describe(info, city->entry, stage);
    info.cityKind = city->entry.cityKind;
    info.slotCount = static_cast<int>(city->slots.size());
    std::copy(city->slots.begin(), city->slots.end(), info.slots);
    player.send(info, offsetof(S2CCountryCityInfo, slots) + city->slots.size() * sizeof(CountrySlot));
}

/// What a slot's holder shows.
template <class Record> static void describe(Record& record, const CountrySlot& slot, int stage, int cityId)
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
    const Person* person = findPerson(slot.holderId);
    record.heroCount = slot.holderId > 0 ? 3 : 0;
    for (int i = 0; i < record.heroCount; ++i)
        record.heroes[i] = { (person ? person->camp : 1) * 100 + 1 + i, 5, 25, 0, 1.F };
    record.garrisonCount = slot.holderId > 0 ? 1 : 0;
}

void Cities::sendSlot(const Request& request)
{
    look(request);
    if (const CountrySlot* slot = find(currentCity, currentSlot)) {
        S2CCountrySlotInfo info {};
        describe(info, *slot, stage, currentCity);
        info.isVice = slot->isVice;
        info.fighting = slot->holderId > 0 ? 20'000 : 0;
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
    describe(info, slot, stage, city.entry.cityId);
    player.send(info);
}

void Cities::capture(int cityId, int slotId)
{
    City* city = find(cityId);
    CountrySlot* slot = find(cityId, slotId);
    if (!slot)
        return;
    const int camp = stage == 0 ? player.role.camp : kVersusFirstCamp;
    slot->holderCamp = camp;
    slot->slotState = kSlotHeld;
    slot->holderKind = 2;
    slot->holderId = player.role.playerId;
    slot->holderPortrait = player.role.portraitId;
    std::memcpy(slot->holderName, player.role.name, sizeof(slot->holderName));
    tellSlot(*city, *slot);
    if (slot->isVice || city->entry.holderCamp == camp)
        return;
    city->entry.holderCamp = camp;
    city->entry.captureTime = player.now();
    std::memcpy(city->entry.holderName, player.role.name, sizeof(city->entry.holderName));
    tellCity(*city);
}

void Cities::leave(int cityId, int slotId)
{
    if (CountrySlot* slot = find(cityId, slotId)) {
        hold(*slot, nullptr);
        tellSlot(*find(cityId), *slot);
    }
}

// --- Ways ---

std::vector<int> Cities::findWay(int from, int to) const
{
    std::map<int, std::vector<int>> neighbours;
    for (const RoadConfig& road : roads) {
        neighbours[road.cityID1].push_back(road.cityID2);
        neighbours[road.cityID2].push_back(road.cityID1);
    }
    std::map<int, int> cameFrom { { from, from } };
    std::queue<int> open({ from });
    for (; !open.empty() && !cameFrom.contains(to); open.pop())
        for (const int next : neighbours[open.front()])
            if (cameFrom.emplace(next, open.front()).second)
                open.push(next);
    if (!cameFrom.contains(to))
        return {};
    std::vector<int> way { to };
    while (way.back() != from)
        way.push_back(cameFrom[way.back()]);
    std::reverse(way.begin(), way.end());
    return way;
}

int Cities::getSeconds(const std::vector<int>& way) const
{
    int seconds = 0;
    for (size_t i = 1; i < way.size(); ++i)
        for (const RoadConfig& road : roads)
            if ((road.cityID1 == way[i - 1] && road.cityID2 == way[i])
                || (road.cityID2 == way[i - 1] && road.cityID1 == way[i]))
                seconds += road.consumeTime;
    return std::max(seconds, 1);
}

} // namespace sample
