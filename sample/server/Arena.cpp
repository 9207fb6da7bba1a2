/*
 * Keeps the player's place on a ladder of player ids, offers him opponents near it and turns a won
 * fight into a new place. The constructor seats him among the top players; enterArena and
 * changeOpponents show whom he may challenge. A fight goes through challenge, which hands Battles
 * a plan, then deploy, which spends the challenge. The plan's finished callback moves him up and
 * starts the pause that endPause can buy off. tick sends the daily award by the same ladder.
 */
#include "Game/Data/AwardTables.h"
#include "Game/Protocol/ArenaRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/RankingRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Calendar.h"
#include "sample/server/Letters.h"
#include "sample/server/Nation.h"
#include "sample/server/Profile.h"
#include "sample/server/Tables.h"
#include "sample/server/VipPurchases.h"

namespace sample {

/// The arena: a ladder on which the player takes the place of whom he beats.
struct Arena : Feature {
    explicit Arena(Player& owner);
    void tick() override;

    void enterArena(const Request&);
    void changeOpponents(const Request&);
    void challenge(const Request& request);
    void deploy(const Request& request);
    void leave(const Request&) { player.find<Battles>()->giveUp(false); }
    void endPause(const Request& request);
    void sendTopList(const Request&);

    void climbTo(int opponentId);
    // Counts from 0, while everything told to the client adds 1. The constructor puts his id in
    // and climbTo only swaps entries, so the search finds him.
    int ownPlace() const { return static_cast<int>(std::ranges::find(ladder, player.role.playerId) - ladder.begin()); }

    std::vector<int> ladder; // who holds each place, the best first
    int changes = 0; // of the opponents
    int nextChallenge = 0;
    DayWatch days { player };
};

static constexpr int kPause = 300; // seconds between two challenges
// An index into the ladder, so a new player is told place 40.
static constexpr int kFirstPlace = 39, kOffered = 3;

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

/// Skill counts in the arena too.
static int worthOf(const TopPlayerEntry& entry) { return entry.valueB + entry.valueD * 5; }

Arena::Arena(Player& owner)
    : Feature(owner)
{
    // Asks for 78 others, so that with a full list 39 stand above him and 39 below. The insert
    // needs at least 39 entries.
    for (const TopPlayerEntry& entry : topPlayers(worthOf, 2 * kFirstPlace))
        ladder.push_back(entry.playerId);
    ladder.insert(ladder.begin() + kFirstPlace, player.role.playerId);
}

int arenaRankOf(const Player& player) { return player.find<Arena>()->ownPlace() + 1; }

/// Midnight pays each place.
void Arena::tick()
{
    if (days.countNewDays(player) == 0)
        return;
    // The first row whose ranking reaches his place wins and ends the search, so the rows must
    // rise by ranking. Several missed days still bring one letter.
    const int place = ownPlace() + 1;
    for (const ArenaAwardConfig& award : readTable<ArenaAwardConfig>())
        if (award.ranking >= place)
            return sendLetter(player, "Your rank in the arena", "The herald",
                "You have held place " + std::to_string(place) + ".",
                { money(kMerit, award.gold), money(kHonor, award.guildb) });
}

/// The next ones above him, or those further up after each change.
void Arena::enterArena(const Request&)
{
    static constexpr int kChoices = 4;
    player.send(S2CArenaValue { .value = ownPlace() + 1 });
    player.send(S2CArenaValue { .id = 107, .value = nextChallenge });
    std::vector<ArenaOpponent> opponents;
    // From index 39 the first offer is 36 to 38, after one change 33 to 35, after three 27 to 29,
    // and the fourth change starts again. Near the top the start stops at 0, and since the player
    // himself is no Person he is skipped: from index 1 he sees 0, 2 and 3.
    for (int place = std::max(ownPlace() - kOffered * (1 + changes % kChoices), 0); opponents.size() < kOffered;
        ++place)
        if (const Person* person = findPerson(ladder[static_cast<size_t>(place)])) {
            opponents.push_back({ .playerId = person->id,
                .portrait = person->portrait,
                .fighting = person->fighting,
                .level = person->level,
                .rank = place + 1 });
            setField(opponents.back().name, person->name);
        }
    player.sendList(55, opponents);
}

void Arena::changeOpponents(const Request& request)
{
    ++changes;
    enterArena(request);
}

void Arena::climbTo(int opponentId)
{
    const auto own = std::ranges::find(ladder, player.role.playerId), beaten = std::ranges::find(ladder, opponentId);
    // Beating somebody lower changes nothing, nor does an id that is not on the ladder, for which
    // the search gives the end.
    if (beaten < own)
        std::iter_swap(own, beaten);
}

void Arena::challenge(const Request& request)
{
    const Person* person = findPerson(request.word(1));
    if (!person || player.counter(kCounterArenaChallenges) < 1 || player.now() < nextChallenge)
        return refuse(request);
    Battles::Plan plan { .kind = kArenaBattle, .enemy = person, .messages = { 56, 57, 58, 59 } };
    plan.spoils.goods.push_back(money(kHonor, 20));
    // Keeps the opponent's id rather than the pointer. The pause starts after a defeat too, but
    // not after leave, which drops the fight without calling this.
    plan.finished = [this, id = person->id](bool won, int) {
        if (won)
            climbTo(id);
        nextChallenge = player.now() + kPause;
        player.send(S2CArenaValue { .value = ownPlace() + 1 });
        player.send(S2CArenaValue { .id = 107, .value = nextChallenge });
    };
    player.find<Battles>()->prepare(std::move(plan), savedTeam(player, kFirstTeam));
}

/// A challenge is spent when the fight begins: who withdraws before keeps it.
void Arena::deploy(const Request& request)
{
    player.setCounter(kCounterArenaChallenges, std::max(player.counter(kCounterArenaChallenges) - 1, 0));
    deployTeam(player, kFirstTeam, request);
}

void Arena::endPause(const Request& request)
{
    const auto prices = nextPurchase(player, player.counter(kCounterArenaResets), &VipLevelConfig::resetArenaTime);
    // Nothing is charged when no further purchase is open, and nothing is counted unless the
    // payment went through.
    if (!prices || !player.pay({ gold(prices->arenaPrice) }))
        return refuse(request);
    player.addToCounter(kCounterArenaResets);
    player.addToCounter(kCounterArenaChallenges);
    // challenge refuses only while now is less than this, so he may fight at once.
    nextChallenge = player.now();
    player.send(S2CArenaValue { .id = 107, .value = nextChallenge });
    accept(request);
}

void Arena::sendTopList(const Request&)
{
    static constexpr size_t kListed = 20;
    std::vector<TopPlayerEntry> list;
    for (const int id : std::span(ladder).first(kListed)) {
        const Person* person = findPerson(id);
        // The one id on the ladder without a Person is the player's own.
        list.push_back(person ? rankedPerson(*person, 0) : rankedPlayer(player));
        list.back().officialType = postTypeOf(player, id);
        list.back().rank = static_cast<int>(list.size());
    }
    player.sendListWith(std::array { 161, 0, 0 }, list);
}

} // namespace sample
