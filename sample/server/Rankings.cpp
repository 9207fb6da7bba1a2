/*
 * Answers with the ranking lists, the standing of the camps and the celebrities, built anew for
 * each request, with the player set among the others where his rank belongs. rankedPlayer turns
 * him into an entry like theirs, worthIn picks the value that a list compares, rankIn counts who
 * is ahead, and listFor puts him in. The feature has no fields of its own; that the celebrity
 * award has been paid is kept in one of the player's counters.
 */
#include "Game/Data/TaskTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Ui/RankingPanel/RankingKinds.h"
#include "sample/server/Deeds.h"
#include "sample/server/Nation.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Profile.h"
#include "sample/server/Tables.h"

namespace sample {

/// The best players, the celebrities, and how the camps stand.

struct Rankings : Feature {
    using Feature::Feature;

    void enter() override { sendList(kStrengthRanking); } // the profile shows his place in it
    void sendList(int type);
    void sendTopList(const Request& request) { sendList(request.word(1)); }
    void sendSituation(const Request&);
    void sendCelebrities(const Request&);
    void payCelebrity(const Request& request);
};

static constexpr Answer<Rankings> kAnswers[] = {
    { 163, &Rankings::sendTopList },
    { 173, &Rankings::sendSituation },
    { 325, &Rankings::sendCelebrities },
    { 326, &Rankings::payCelebrity },
};
static const RegisterFeature<Rankings> kRegistration(kAnswers);

static int worthIn(int listType, const TopPlayerEntry& entry)
{
    // The cases must agree with the fields that rankedPlayer fills. A type without a case, also an
    // unknown one from the client, is compared by valueB, the power.
    switch (listType) {
    case kLevelRanking:
        return entry.valueA;
    case kPeerageRanking:
        return entry.peerage;
    case kContestList:
        return entry.valueD;
    case kExploitRanking:
        return entry.valueC;
    default:
        return entry.valueB;
    }
}

TopPlayerEntry rankedPlayer(const Player& player)
{
    const S2CPlayerAttribute& own = player.attributes;
    TopPlayerEntry entry { .playerId = player.role.playerId,
        .portraitId = player.role.portraitId,
        .camp = own.camp,
        .valueA = own.level,
        .valueB = own.fighting,
        .peerage = own.peerage,
        .vipLevel = own.vipLevel,
        .valueC = own.exploit,
        .officialType = own.officialType,
        .contestLevel = own.contestLevel,
        .valueD = own.contestScore };
    std::memcpy(entry.name, player.role.name, sizeof(entry.name));
    return entry;
}

static int rankIn(int type, const Player& player)
{
    static constexpr size_t kEverybody = 1000;
    const auto worth = [type](const TopPlayerEntry& entry) { return worthIn(type, entry); };
    const int own = worth(rankedPlayer(player));
    // Only those strictly above him count, so equals share the better rank: among 900, 800 and 800
    // he is second with 800.
    return 1 + static_cast<int>(std::ranges::count_if(topPlayers(worth, kEverybody), [&](const TopPlayerEntry& other) {
        return worth(other) > own;
    }));
}

/// The first of a ranking, and he among them if he belongs there.
static std::vector<TopPlayerEntry> listFor(const Player& player, int type, int ownRank)
{
    auto list = rankingFor(player, [type](const TopPlayerEntry& entry) { return worthIn(type, entry); });
    // Ranks start at 1, so rank 3 goes to index 2. In a list of ten the old third becomes fourth
    // and the tenth drops out, which keeps the length; the ranks are then numbered again. If his
    // rank lies beyond the end, the list stays as it is.
    if (ownRank <= std::ssize(list)) {
        list.insert(list.begin() + ownRank - 1, rankedPlayer(player));
        list.pop_back();
        for (int rank = 1; TopPlayerEntry & entry : list)
            entry.rank = rank++;
    }
    return list;
}

void Rankings::sendList(int type)
{
    static constexpr int kDayRanking = 6; // that of the daily tasks
    // His place in the daily ranking comes from dayRankOf, in the others from comparing values.
    const int ownRank = type == kDayRanking ? dayRankOf(player) : rankIn(type, player);
    player.sendListWith(std::array { 160, type, ownRank, 0 }, listFor(player, type, ownRank));
}

void Rankings::sendSituation(const Request&)
{
    S2CCountrySituationResponse situation {};
    for (int i = 0; i < std::ssize(kFirstStandings); ++i) {
        situation.nationLevels[i] = kFirstStandings[i].level;
        // The first camp at level 2 would get 1150 * 2 + 50 * 1 = 2350.
        situation.evolutions[i] = 1150 * kFirstStandings[i].level + 50 * (i + 1);
        situation.captures[i] = 6 * kFirstStandings[i].cantons + i;
    }
    // The list lives until the end of this statement, long enough for the copy; it must have three
    // entries at least.
    std::copy_n(listFor(player, kExploitRanking, rankIn(kExploitRanking, player)).begin(), 3, situation.topPlayers);
    situation.totalScore = player.attributes.exploit;
    const auto tasks = readTable<DailyTaskConfig>(); // one of them counts the day's
    // Without such a task scoreToday stays 0.
    if (const DailyTaskConfig* task = findRow(tasks, static_cast<int>(Deed::EarnExploits)))
        situation.scoreToday = player.counter(task->counter);
    player.send(situation);
}

void Rankings::sendCelebrities(const Request&)
{
    static constexpr int kHolders[] = { 5, 1, 2, 5, 4, 3, 6, 7, 8 }; // the strongest leads the arena too
    S2CCelebrityListResponse list {};
    for (int i = 0; i < std::ssize(kHolders); ++i) {
        const Person& person = kPeople[kHolders[i]];
        // The holders are indexes into kPeople, which therefore needs nine people at least.
        // ownRank, 5 to 13 here, is replaced below for slots 0 and 3.
        CelebrityEntry& celebrity = list.celebrities[i] = {
            .slot = i, .playerId = person.id, .portraitId = person.portrait, .value = person.fighting, .ownRank = i + 5
        };
        setField(celebrity.name, person.name);
    }
    static constexpr int kFirstOfArena = 0, kStrongestTeam = 3;
    for (const auto& [slot, ownRank] : { std::pair(kFirstOfArena, arenaRankOf(player)),
             std::pair(kStrongestTeam, rankIn(kStrengthRanking, player)) }) {
        CelebrityEntry& celebrity = list.celebrities[slot];
        celebrity.ownRank = ownRank;
        // Below the first place he only learns his rank and the holder stays; as the first he
        // takes the holder's place.
        if (ownRank > 1)
            continue;
        celebrity.playerId = player.role.playerId;
        celebrity.portraitId = player.role.portraitId;
        celebrity.value = player.attributes.fighting;
        std::memcpy(celebrity.name, player.role.name, sizeof(celebrity.name));
    }
    list.celebrities[9] = { .slot = 9 }; // nobody yet
    player.send(list);
}

void Rankings::payCelebrity(const Request& request)
{
    if (player.counter(kCounterCelebrityAward) > 0)
        return refuseAward(request);
    // Marked before the reward is given; another request is refused as long as the counter is
    // above 0.
    player.setCounter(kCounterCelebrityAward, 1);
    player.reward(request.id(), 0, { { 1, 1, 20 } });
}

} // namespace sample
