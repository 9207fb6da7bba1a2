#include "Game/Protocol/ArenaRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Player.h"
#include "sample/server/VipPurchases.h"

namespace sample {

/// The arena: its opponents and the player's rank.
struct Arena : Feature {
    using Feature::Feature;

    void enterArena(const Request&);
    void changeOpponents(const Request&);
    void challenge(const Request& request);
    void deploy(const Request& request);
    void leave(const Request&) { player.find<Battles>()->giveUp(false); }
    void endPause(const Request& request);
    void sendTopList(const Request&);

    int ownRank = 40;
    int firstOpponent = 0;
    int nextChallenge = 0;
};

static constexpr int kPause = 300; // seconds between two challenges

static constexpr Answer<Arena> kAnswers[] = {
    { 32, &Arena::enterArena },
    { 33, &Arena::changeOpponents },
    { 34, &Arena::challenge },
    { 35, &Arena::leave },
    { 36, &Arena::deploy },
    { 38, &Arena::endPause },
    { 39, &Arena::leave },
    { 164, &Arena::sendTopList },
};
static const RegisterFeature<Arena> kRegistration(kAnswers);

void Arena::enterArena(const Request&)
{
    player.send(S2CArenaValue { .value = ownRank });
    player.send(S2CArenaValue { .id = 107, .value = nextChallenge });
    std::vector<ArenaOpponent> opponents;
    for (int i = 0; i < 3; ++i) {
        const Person& person = kPeople[(firstOpponent + i) % static_cast<int>(std::size(kPeople))];
        opponents.push_back({ .playerId = person.id,
            .portrait = person.portrait,
            .fighting = person.fighting,
            .level = person.level,
            .rank = std::max(1, ownRank - 3 + i) });
        setField(opponents.back().name, person.name);
    }
    player.sendList(55, opponents);
}

void Arena::changeOpponents(const Request& request)
{
    firstOpponent += 3;
    enterArena(request);
}

void Arena::challenge(const Request& request)
{
    const Person* person = findPerson(request.word(1));
    if (!person || player.counter(kCounterArenaChallenges) < 1 || player.now() < nextChallenge)
        return refuse(request);
    Battles::Plan plan { .kind = kArenaBattle, .enemy = person, .messages = { 56, 57, 58, 59 } };
    plan.finished = [this](bool won, int) {
        ownRank = std::max(1, ownRank - (won ? 3 : 0));
        nextChallenge = player.now() + kPause;
        player.send(S2CArenaValue { .value = ownRank });
        player.send(S2CArenaValue { .id = 107, .value = nextChallenge });
    };
    player.find<Battles>()->prepare(std::move(plan));
}

/// A challenge is spent when the fight begins: who withdraws before keeps it.
void Arena::deploy(const Request& request)
{
    player.setCounter(kCounterArenaChallenges, std::max(player.counter(kCounterArenaChallenges) - 1, 0));
    player.find<Battles>()->begin(heroesOf(request, 1));
}

void Arena::endPause(const Request& request)
{
    const auto prices = nextPurchase(player, player.counter(kCounterArenaResets), &VipLevelConfig::resetArenaTime);
    if (!prices || !player.pay({ gold(prices->arenaPrice) }))
        return refuse(request);
    player.addToCounter(kCounterArenaResets);
    player.addToCounter(kCounterArenaChallenges);
    nextChallenge = player.now();
    player.send(S2CArenaValue { .id = 107, .value = nextChallenge });
    accept(request);
}

void Arena::sendTopList(const Request&)
{
    // Skill counts in the arena too.
    const auto list = topPlayers([](const TopPlayerEntry& entry) { return entry.valueB + entry.valueD * 5; });
    player.sendListWith(std::array { 161, 0, 0 }, list);
}

} // namespace sample
