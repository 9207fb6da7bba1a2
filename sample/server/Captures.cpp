#include "Game/Protocol/CountryGuardRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Heroes.h"
#include "sample/server/Marches.h"

namespace sample {

/// Fights for the slots of cities, the guards who defend them, and the other fights of the map.
struct Captures : Feature {
    using Feature::Feature;
    void enterMap(int stage) override;

    void attack(const Request& request);
    void deploy(const Request& request) { player.find<Battles>()->begin(heroesOf(request, 1)); }
    void goOn(const Request& request);
    void leave(const Request&) { player.find<Battles>()->giveUp(false); }
    void attackBarbarians(const Request& request);
    void attackEncampment(const Request& request);

    void sendGuards(const Request& request);
    void withdraw(const Request& request);
    void guard(const Request& request);
    void withdrawGuard(const Request& request);

    Battles::Plan planCapture();
    void tellDefences();

    std::vector<DefendInfo> defences;
    std::vector<DeployedHero> attackers;
    int streak = 0; // battles since the player's last attack
    bool hasBegun = false;
};

static constexpr Answer<Captures> kAnswers[] = {
    { 122, &Captures::withdraw },
    { 123, &Captures::withdraw },
    { 124, &Captures::sendGuards },
    { 125, &Captures::guard },
    { 126, &Captures::withdrawGuard },
    { 127, &Captures::accept },
    { 128, &Captures::accept },
    { 129, &Captures::sendGuards },
    { 131, &Captures::refuse }, // no transport is under way
    { 132, &Captures::refuse },
    { 133, &Captures::attack },
    { 134, &Captures::deploy },
    { 135, &Captures::goOn },
    { 136, &Captures::deploy },
    { 137, &Captures::leave },
    { 138, &Captures::leave },
    { 194, &Captures::attackBarbarians },
    { 195, &Captures::deploy },
    { 196, &Captures::leave },
    { 257, &Captures::leave },
    { 258, &Captures::ignore }, // nobody attacks the player's slots
    { 259, &Captures::refuse },
    { 260, &Captures::leave },
    { 336, &Captures::attack },
    { 337, &Captures::deploy },
    { 412, &Captures::attack },
    { 413, &Captures::deploy },
    { 414, &Captures::goOn },
    { 415, &Captures::deploy },
    { 416, &Captures::leave },
    { 417, &Captures::leave },
    { 418, &Captures::ignore },
    { 419, &Captures::refuse },
    { 420, &Captures::leave },
    { 426, &Captures::attackEncampment },
    { 427, &Captures::deploy },
    { 428, &Captures::refuse },
    { 429, &Captures::refuse },
    { 430, &Captures::leave },
};
static const RegisterFeature<Captures> kRegistration(kAnswers);

// --- Battles ---

Battles::Plan Captures::planCapture()
{
    Cities& cities = *player.find<Cities>();
    const int city = cities.getCurrentCity(), slot = cities.getCurrentSlot();
    const CountrySlot* fought = cities.findSlot(city, slot);
    const Person* holder = fought ? findPerson(fought->holderId) : nullptr;
    Battles::Plan plan { .kind = cities.getStage() == 0 ? kCaptureBattle : kVersusBattle,
        .enemy = holder ? holder : &kPeople[3] };
    // The main slot takes the city with it; the guards who come after the first make off.
    const bool isMainSlot = fought && !fought->isVice && fought->holderId != player.role.playerId;
    plan.siege = { .streak = ++streak, .end = isMainSlot ? kCityFell : streak > 1 ? kEnemyWithdrew : 0 };
    plan.finished = [&cities, city, slot](bool won, int) {
        if (won)
            cities.capture(city, slot);
    };
    return plan;
}

void Captures::attack(const Request& request)
{
    const Cities& cities = *player.find<Cities>();
    if (!cities.findSlot(cities.getCurrentCity(), cities.getCurrentSlot()))
        return refuse(request);
    accept(request);
    streak = 0;
    attackers = heroesOf(request, 3);
    player.find<Battles>()->prepare(planCapture(), attackers);
}

/// The next battle of consecutive captures.
void Captures::goOn(const Request& request)
{
    accept(request);
    player.find<Battles>()->prepare(planCapture(), attackers);
}

void Captures::attackBarbarians(const Request& request)
{
    Battles::Plan plan { .kind = kBarbarianBattle };
    for (int row = 0; row < 3; ++row)
        plan.enemies.push_back(Battles::makeEnemy(923 + row, 20, 4, row, 8));
    accept(request);
    player.find<Battles>()->prepare(std::move(plan), heroesOf(request, 3));
}

void Captures::attackEncampment(const Request& request)
{
    const Person* owner = findPerson(request.word(1));
    if (!owner || owner->camp == player.role.camp)
        return refuse(request);
    accept(request);
    player.find<Battles>()->prepare({ .kind = kEncampBattle, .enemy = owner }, heroesOf(request, 3));
}

// --- Guards ---

static CountryGuardInfo guardOf(const Person& person, int id)
{
    CountryGuardInfo guard { .guardId = id,
        .ownerId = person.id,
        .ownerPortrait = person.portrait,
        .fighting = person.fighting,
        .starCount = person.peerage,
        .heroCount = 1,
        .heroes = { { 1, person.camp * 100 + 2, 5, 25, 0, 100, 900, 900 } } };
    setField(guard.ownerName, person.name);
    return guard;
}

void Captures::sendGuards(const Request& request)
{
    Cities& cities = *player.find<Cities>();
    cities.look(request);
    const CountrySlot* slot = cities.findSlot(request.word(1), request.word(2));
    S2CSlotDefense answer { .id = request.id() == 129 ? 120 : 121 };
    std::vector<CountryGuardInfo> guards;
    if (slot && slot->holderId > 0) {
        answer.garrison = { .kind = slot->holderKind,
            .starCount = slot->starCount,
            .fighting = 20'000,
            .ownerId = slot->holderId,
            .ownerPortrait = slot->holderPortrait,
            .heroCount = 1,
            .heroes = { { slot->holderCamp * 100 + 1, 5, 25, 0, 1.F } } };
        std::memcpy(answer.garrison.ownerName, slot->holderName, sizeof(slot->holderName));
        for (const Person& person : kPeople)
            if (person.camp == slot->holderCamp && person.id != slot->holderId)
                guards.push_back(guardOf(person, person.id));
    }
    for (const DefendInfo& defence : defences)
        if (defence.cityId == request.word(1) && defence.slotId == request.word(2)) {
            CountryGuardInfo own { .guardId = defence.groupId,
                .ownerId = player.role.playerId,
                .ownerPortrait = player.role.portraitId,
                .fighting = defence.fighting,
                .heroCount = defence.heroCount };
            std::memcpy(own.ownerName, player.role.name, sizeof(own.ownerName));
            std::memcpy(own.heroes, defence.heroes, sizeof(own.heroes));
            guards.push_back(own);
        }
    answer.count = static_cast<int>(guards.size());
    std::string record(reinterpret_cast<const char*>(&answer), sizeof(answer));
    record.append(reinterpret_cast<const char*>(guards.data()), guards.size() * sizeof(CountryGuardInfo));
    player.sendBytes(record);
}

void Captures::withdraw(const Request& request)
{
    player.find<Cities>()->leave(request.word(1), request.word(2));
    accept(request);
}

/// A group may be at its post from the beginning.
void Captures::enterMap(int)
{
    for (const CountryEncampInfo& group : player.find<Marches>()->getGroups())
        if (!hasBegun && group.encampState == kDefending) {
            defences.push_back({ .cityId = group.cityId,
                .slotId = group.slotIndex,
                .groupId = group.groupId,
                .fighting = group.fighting,
                .heroCount = group.heroCount });
            std::ranges::copy(group.heroes, defences.back().heroes);
            player.find<Cities>()->capture(group.cityId, group.slotIndex);
        }
    hasBegun = true;
    tellDefences();
}

void Captures::tellDefences() { player.sendListWith(std::array { 231, 0, 0 }, defences); }

void Captures::guard(const Request& request)
{
    const auto asked = request.as<C2SCountryDefenseGroup>();
    DefendInfo defence { .cityId = asked.cityId, .slotId = asked.slotId, .groupId = asked.group, .state = 1 };
    for (const DeployedHero& chosen : heroesOf(request, 4))
        if (const HeroEntry* hero = player.find<Heroes>()->all().find(chosen.heroId)) {
            defence.heroes[defence.heroCount++] = { hero->heroId, hero->heroType, hero->grade, hero->level,
                hero->tactic, hero->actionForce, hero->armyCapacity, hero->soldiers };
            defence.fighting += 1000;
        }
    if (defence.heroCount == 0 || !player.find<Cities>()->findSlot(asked.cityId, asked.slotId))
        return refuse(request);
    defences.push_back(defence);
    accept(request);
    tellDefences();
}

void Captures::withdrawGuard(const Request& request)
{
    const auto left = std::erase_if(defences, [&request](const DefendInfo& defence) {
        return defence.cityId == request.word(1) && defence.slotId == request.word(2)
            && defence.groupId == request.word(3);
    });
    if (left > 0)
        player.find<Marches>()->setState(request.word(3), kEncamped);
    accept(request);
    tellDefences();
}

} // namespace sample
