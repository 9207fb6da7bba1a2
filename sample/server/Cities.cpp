#include "sample/server/Cities.h"

#include "sample/server/Player.h"

namespace sample {

static constexpr int kVersusFirstCamp = 11;

static constexpr Answer<Cities> kAnswers[] = {
    { 118, &Cities::enterWorld },
    { 119, &Cities::sendCity },
    { 120, &Cities::sendSlot },
    { 121, &Cities::leaveWorld },
    { 409, &Cities::enterVersus },
    { 410, &Cities::ignore },
};
static const RegisterFeature<Cities> kRegistration(kAnswers);

static const Person* personOfCamp(int camp, int number)
{
    const auto count = std::ranges::count(kPeople, camp, &Person::camp);
    auto place = count == 0 ? 0 : number % count;
    for (const Person& person : kPeople)
        if (person.camp == camp && place-- == 0)
            return &person;
    return nullptr;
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

void Cities::fill(std::vector<City>& cities, const std::vector<CityConfig>& rows, int firstCamp) const
{
    for (const CityConfig& row : rows) {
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
        for (const SlotConfig& slot : Land::get().slots)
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
{
    fill(maps[kWorldMap], Land::get().cities, 1);
    fill(maps[kVersusMap], Land::get().versusCities, kVersusFirstCamp);
    currentCity = Land::get().getCapital(player.role.camp);
}

void Cities::enter()
{
    static constexpr int kOpen = 2;
    isWatched = false;
    player.send(S2CCountryWarState { .state = kOpen, .campScores = { 0, 120, 90, 80, 110, 70, 60, 75, 100 } });
}

/// The cities come last: the client's stage waits for them.
void Cities::open(int map)
{
    stage = map;
    isWatched = map == kWorldMap;
    player.enterMap(map);
    std::vector<CountryCity> list;
    for (const City& city : maps[stage])
        list.push_back(city.entry);
    player.sendListWith(std::array { 117, stage, 0 }, list);
}

void Cities::enterWorld(const Request&) { open(kWorldMap); }

void Cities::enterVersus(const Request&) { open(kVersusMap); }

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

void Cities::change(int cityId, const std::function<void(CountryCity&)>& how)
{
    if (City* city = stage == kWorldMap ? find(cityId) : nullptr) {
        how(city->entry);
        if (isWatched)
            tellCity(*city);
    }
}

void Cities::handOver(int cityId, const Person& winner)
{
    change(cityId, [&](CountryCity& city) {
        city.warState = 0;
        city.holderCamp = winner.camp;
        city.captureTime = player.now();
        setField(city.holderName, winner.name);
        for (CountrySlot& slot : find(cityId)->slots) {
            slot.holderCamp = winner.camp;
            hold(slot, slot.isVice ? nullptr : &winner);
        }
    });
}

} // namespace sample
