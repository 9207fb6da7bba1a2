/*
 * Keeps the world map at war around the player: a besieged home city that he is invited to watch,
 * and two border cities that change hands in turn. The first visit to the world map sets the
 * scene; from then on tick starts and ends fights by nextTime, with foughtCity telling which of
 * the two is due. City changes go through Cities, while the list of battles is kept here and each
 * opening or closing is told to the client.
 */
#include "sample/server/Fronts.h"

#include "Game/Protocol/CountryWatchRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Player.h"

namespace sample {

static const RegisterFeature<Fronts> kRegistration;

static constexpr int kFoughtSlot = 2; // of the besieged city

const Person& Fronts::enemy(int number) const
{
    return commonerOf(Land::get().getFront(player.role.camp).enemyCamp, number);
}

const Person& Fronts::besieger() const { return *peopleOf(player.role.camp).front(); }

const Person& Fronts::defenderAgainst(const Person& attacker, int streak)
{
    const std::vector<const Person*> enemies = peopleOf(Land::get().getFront(attacker.camp).enemyCamp);
    // At streak 1 the first enemy weaker than the attacker is taken, otherwise the first who is at
    // least as strong. Against 5000, that is 4999 or less, or 5000 or more. If none fits, the
    // first enemy steps in, so the list must not be empty.
    const auto found = std::ranges::find_if(
        enemies, [&](const Person* enemy) { return (enemy->fighting < attacker.fighting) == (streak == 1); });
    return found == enemies.end() ? *enemies.front() : **found;
}

std::pair<const Person*, const Person*> Fronts::sidesOf(BattleKind kind, int targetId) const
{
    // The attacker comes first, the defender second; both are null when no such battle is open.
    for (const CountryBattleEntry& battle : battles)
        if (battle.battleKind == kind && battle.targetId == targetId)
            return { findPerson(battle.playerIds[0]), findPerson(battle.playerIds[1]) };
    return {};
}

void Fronts::enterMap(int stage)
{
    if (stage != kWorldMap)
        return;
    // Zero marks a scene not yet set. Each later visit only puts off the next step and, if need
    // be, the invitation.
    if (nextTime == 0)
        setScene();
    nextTime = player.now() + kSecondsToFight;
    invitationTime = std::max(invitationTime, nextTime);
    player.sendList(284, battles);
}

/// The home cities furthest from the capital; its neighbours stay at peace.
void Fronts::setScene()
{
    const std::span<const int> home = Land::get().getHomeCities(player.role.camp);
    // Counts back from the last city and wraps before index 0: of six cities, places 0 to 4 give 5
    // to 1, and place 5 gives 5 again. It needs at least two cities, or the remainder would divide
    // by zero.
    const auto cityAt = [&](size_t place) { return home[home.size() - 1 - place % (home.size() - 1)]; };
    Cities& cities = *player.find<Cities>();
    cities.change(cityAt(0), [&](CountryCity& city) {
        city.safeState = kCityProtected;
        city.safeEndTime = player.now() + 7200;
    });
    cities.change(cityAt(1), [&](CountryCity& city) {
        city.safeState = kCityWarned;
        city.safeEndTime = player.now() + 1800;
    });
    cities.change(cityAt(2), [](CountryCity& city) { city.defenseRatio = 0.4F; });
    besiegedCity = cityAt(3);
    cities.change(besiegedCity, [](CountryCity& city) { city.warState = 1; });
    const Person& defender = defenderAgainst(besieger(), 1);
    cities.besiege(besiegedCity, kFoughtSlot, defender);
    openBattle(kCaptureBattle, besiegedCity, besieger(), defender);
}

void Fronts::invite()
{
    const Battles& fights = *player.find<Battles>();
    // Worked out before the other checks, so that watching is noticed on any tick. Once it is
    // false, tick stops calling this.
    invites = !(fights.isFighting() && fights.getKind() == kWatchedBattle);
    if (!invites || fights.isFighting() || !player.find<Cities>()->isAlive() || player.now() < invitationTime)
        return;
    invitationTime = player.now() + kSecondsToInvitation;
    S2CWatchInvitation invitation { .ownerId = besieger().id, .cityId = besiegedCity, .slotId = kFoughtSlot };
    setField(invitation.name, besieger().name);
    player.send(invitation);
}

// --- The front: in turn the enemy's city and the own one go to the other side, and then back. ---

void Fronts::tick()
{
    if (invites)
        invite();
    if (!player.find<Cities>()->isAlive() || player.now() < nextTime)
        return;
    if (foughtCity == 0)
        beginFight();
    else
        endFight();
}

// Whoever does not hold the city attacks it, so the answer changes as soon as it is handed over.
int Fronts::attackerOf(int cityId) const
{
    const int own = player.role.camp;
    return player.find<Cities>()->findCity(cityId)->holderCamp == own ? Land::get().getFront(own).enemyCamp : own;
}

void Fronts::beginFight()
{
    Cities& cities = *player.find<Cities>();
    const Land::Front& front = Land::get().getFront(player.role.camp);
    // The turn advances even when the player is involved there. As nextTime then stays put, the
    // next tick tries the other city.
    const int cityId = turn++ % 2 == 0 ? front.enemyCity : front.ownCity;
    if (cities.concernsPlayer(cityId)) // he has plans of his own there
        return;
    foughtCity = cityId;
    nextTime = player.now() + kSecondsOfFight;
    cities.change(cityId, [](CountryCity& city) { city.warState = 1; });
    openBattle(kCaptureBattle, cityId, commonerOf(attackerOf(cityId), turn),
        commonerOf(cities.findCity(cityId)->holderCamp, turn));
}

void Fronts::endFight()
{
    Cities& cities = *player.find<Cities>();
    const int cityId = std::exchange(foughtCity, 0);
    // The time of the fight is taken off, so that one fight starts kSecondsOfTurn after the last,
    // if the ticks are on time.
    nextTime = player.now() + kSecondsOfTurn - kSecondsOfFight;
    closeBattle(kCaptureBattle, cityId);
    if (cities.concernsPlayer(cityId))
        cities.change(cityId, [](CountryCity& city) { city.warState = 0; });
    else
        cities.handOver(cityId, commonerOf(attackerOf(cityId), turn));
}

// --- The list of battles ---

void Fronts::openBattle(BattleKind kind, int targetId, const Person& attacker, const Person& defender)
{
    // Index 0 is the attacker and 1 the defender in every array. The growing id is what
    // closeBattle later names to the client.
    CountryBattleEntry battle { .battleId = ++lastBattle,
        .battleKind = kind,
        .targetId = targetId,
        .playerIds = { attacker.id, defender.id },
        .portraits = { attacker.portrait, defender.portrait },
        .fightings = { attacker.fighting, defender.fighting },
        .camps = { attacker.camp, defender.camp } };
    setField(battle.names[0], attacker.name);
    setField(battle.names[1], defender.name);
    battles.push_back(battle);
    player.sendEntry(285, battle);
}

void Fronts::closeBattle(BattleKind kind, int targetId)
{
    // The test also tells the client of each battle that it removes; without a match nothing is
    // sent.
    std::erase_if(battles, [&](const CountryBattleEntry& battle) {
        if (battle.battleKind != kind || battle.targetId != targetId)
            return false;
        player.sendWords(286, battle.battleId);
        return true;
    });
}

} // namespace sample
