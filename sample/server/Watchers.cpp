/*
 * Keeps the audience of a battle with two sides. A call of open starts everything afresh and has
 * to come first, because the other methods read the layout and the watchers it sets. After that
 * playSecond drives what happens by the clock of the fight, while the requests let the player
 * cheer, send soldiers, invite others and pick boxes. If the player watches a side, he holds the
 * first place in its list, and findPlayer depends on that.
 */
#include "sample/server/Watchers.h"

#include "Game/Protocol/CountryPointRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/VersusRecords.h"
#include "sample/server/Fight.h"
#include "sample/server/Land.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"

namespace sample {

static constexpr Answer<Watchers> kAnswers[] = {
    { 150, &Watchers::cheer },
    { 151, &Watchers::support },
    { 152, &Watchers::pickBox },
    { 153, &Watchers::invite },
};
static const RegisterFeature<Watchers> kRegistration(kAnswers);

static constexpr int kBonusOfCheer = 5; // per cent
static constexpr int kCheerSeconds = 10, kSupportSeconds = 5;
static constexpr int kMostSupports = 10; // a day
static constexpr int kSeats = 5; // of each side
static constexpr AwardTriple kSupportSoldiers { kAwardTroops, kSoldiers, 20 };
static constexpr int kBoxInterval = 12, kBoxFalls = 5, kBoxGoes = 11; // seconds; the others take what is left

// A name may fill all 32 bytes without a closing zero, so the length is bounded by the field.
static std::string textOf(const char (&field)[32]) { return { field, strnlen(field, sizeof(field)) }; }

void Watchers::open(const S2CWatchLayout& sides)
{
    layout = sides;
    // The box loses its count but keeps its id, so the numbering goes on from battle to battle.
    box.count = kills[0] = kills[1] = nextCheer = nextSupport = 0;
    player.send(layout);
    for (int side = 0; side < 2; ++side) {
        watchers[side].clear();
        // Before the others are added, as findPlayer looks only at the front of each side.
        if (side == layout.watchSide && isPlayerWatching()) {
            watchers[side].push_back({ player.role.playerId, player.role.portraitId, {}, player.attributes.level });
            setField(watchers[side].back().name, textOf(player.role.name));
        }
        // Three on the first side and two on the second. With the player that makes four at most,
        // which leaves a seat to invite someone.
        for (int i = 0; i < 3 - side; ++i)
            addWatcher(side, i);
        tellWatchers(side);
    }
}

/// Of a country's people, or of all countries' on the versus map.
static const Person& watcherOf(int camp, int number)
{
    static constexpr int kFirstCommoner = 20;
    // On the versus map successive numbers go round the countries, from 1 to kCountries and over
    // again.
    return commonerOf(camp < kVersusFirstCamp ? camp : 1 + number % kCountries, kFirstCommoner + number);
}

void Watchers::addWatcher(int side, int number)
{
    // The first side takes numbers 0 to 4 and the second 5 to 9, so nobody sits on both: number 2
    // of the second side is 7, and so commoner 27.
    const Person& person = watcherOf(layout.camps[side], side * kSeats + number); // also of one country
    watchers[side].push_back({ person.id, person.portrait, {}, person.level });
    setField(watchers[side].back().name, person.name);
}

// One who owns a side of the battle is no watcher.
bool Watchers::isPlayerWatching() const { return std::ranges::count(layout.ownerIds, player.role.playerId) == 0; }

/// Null unless he watches one of the sides.
WatcherRole* Watchers::findPlayer()
{
    // The pointer leads into the vector and holds only until someone is added to that side.
    for (std::vector<WatcherRole>& side : watchers)
        if (!side.empty() && side.front().playerId == player.role.playerId)
            return &side.front();
    return nullptr;
}

std::string Watchers::nameOf(int side) const { return textOf(layout.names[side]); }

void Watchers::tellWatchers(int side)
{
    int cheers = 0;
    for (const WatcherRole& watcher : watchers[side])
        cheers += watcher.inspireTimes;
    // Three cheers on a side make 15 per cent. The closing 0 is the place where sendListWith puts
    // the number of watchers.
    player.sendListWith(std::array { 130, side, cheers, cheers * kBonusOfCheer, 0 }, watchers[side]);
}

void Watchers::report(int side, const std::string& text)
{
    S2CCountryBattleReport line { .side = side };
    setField(line.text, text);
    player.send(line);
}

void Watchers::playSecond(const Fight& fight)
{
    static constexpr int kFirstCheer = 4; // a second later for the second side
    const int second = fight.getSecond();
    for (int side = 0; side < 2; ++side) {
        if (second == 1) {
            tellWatchers(side); // the client has left the battle before, and its watchers with it
            report(side, nameOf(side) + (side == 0 ? " takes the field." : " takes up the fight."));
        }
        // The last in the list is a commoner, since open seats at least two of them behind the
        // player.
        if (second == kFirstCheer + side)
            addCheer(side, watchers[side].back());
        // Catches up one by one: if 2 were reported and the fight now counts 5, three lines go
        // out.
        for (; kills[side] < fight.sides[side].kills; ++kills[side])
            report(side, nameOf(side) + " has routed a troop of " + nameOf(1 - side) + ".");
    }
    // Boxes fall at seconds 5, 17 and 29, in rows 0, 1 and 2, and then from row 0 again. What is
    // left of them goes at 11, 23 and 35.
    if (second % kBoxInterval == kBoxFalls && isPlayerWatching()) {
        box = { .boxId = box.boxId + 1, .count = 2, .column = 1, .row = second / kBoxInterval % 3 };
        player.send(box);
    } else if (second % kBoxInterval == kBoxGoes && box.count > 0) {
        removeBox();
    }
}

// --- What a watcher does ---

void Watchers::addCheer(int side, WatcherRole& watcher)
{
    // Counted up first, so a watcher's third cheer brings his bonus to 15.
    watcher.inspireBonus = ++watcher.inspireTimes * kBonusOfCheer;
    player.send(S2CCountryWatcherInspireNotify { .playerId = watcher.playerId, .bonus = watcher.inspireBonus });
    tellWatchers(side);
}

void Watchers::cheer(const Request& request)
{
    WatcherRole* own = findPlayer();
    if (!own || player.now() < nextCheer)
        return refuse(request);
    nextCheer = player.now() + kCheerSeconds;
    succeed(request, nextCheer);
    addCheer(layout.watchSide, *own);
}

void Watchers::support(const Request& request)
{
    enum { kTooSoon = 1, kNoSoldiers, kNotNeeded, kTooOften };
    const auto decline
        = [&](int why) { player.send(S2CCommonAwardResult { .requestId = request.id(), .result = why }); };
    if (!findPlayer())
        return decline(kNotNeeded);
    if (player.now() < nextSupport)
        return decline(kTooSoon);
    if (player.counter(kCounterWatchSupports) >= kMostSupports)
        return decline(kTooOften);
    // The last of the checks, so a declined request costs no soldiers. The waiting time and the
    // counter move only once he has paid.
    if (!player.pay({ kSupportSoldiers }))
        return decline(kNoSoldiers);
    nextSupport = player.now() + kSupportSeconds;
    player.addToCounter(kCounterWatchSupports);
    player.reward(request.id(), 0, { money(kMerit, 10) });
    report(layout.watchSide, textOf(player.role.name) + " sends soldiers to " + nameOf(layout.watchSide) + ".");
}

/// A countryman follows each invitation while the player's side has a seat.
void Watchers::invite(const Request& request)
{
    const int side = layout.watchSide;
    // The request is accepted even when no seat is free; then simply nobody comes.
    accept(request);
    // kNeitherSide is 2 and there are two lists, so it must be ruled out before the side serves as
    // an index.
    if (side == kNeitherSide || std::ssize(watchers[side]) >= kSeats)
        return;
    addWatcher(side, static_cast<int>(watchers[side].size()));
    tellWatchers(side);
}

void Watchers::pickBox(const Request& request)
{
    static constexpr AwardTriple kContent = coin(200);
    // Both checks are needed: an emptied box keeps its id, and a late request may name a box that
    // another has replaced.
    if (box.count < 1 || request.word(1) != box.boxId)
        return;
    player.give(kContent);
    player.send(
        S2CTreasureBoxAward { .boxId = box.boxId, .award = { kContent.type, kContent.awardId, kContent.count } });
    // A box holds two portions. After the first pick the client hears what remains, and after the
    // second that the box is gone.
    if (--box.count == 0)
        return removeBox();
    S2CTreasureBox rest = box;
    rest.id = 133;
    player.send(rest);
}

void Watchers::removeBox()
{
    box.count = 0;
    player.send(S2CTreasureBox { .id = 134, .boxId = box.boxId });
}

} // namespace sample
