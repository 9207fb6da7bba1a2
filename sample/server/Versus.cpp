#include "Game/Data/VersusTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/VersusRecords.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/VersusPanel/VersusRules.h"
#include "sample/server/Marches.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"
#include "sample/server/VersusPlayers.h"

#include <ctime>
#include <utility>

namespace sample {

/// The versus event: two sides on a small map. It gathers players until the player asks for a match, and is over when
/// he leaves its map or its time is up. His side wins.
struct Versus : Feature {
    explicit Versus(Player& owner);
    void tick() override;

    void open(const Request&);
    void close(const Request&) { isOpen = false; }
    void join(const Request&);
    void quit(const Request&);
    void match(const Request&);
    void leaveMap(const Request&);
    void sendSituation(const Request&);
    void receive(const Request& request);
    void sendChallenges(const Request&) { player.sendList(364, challenges); }

    void begin(VersusState state);
    void settle();
    void tell();
    DungeonPlayerInfo self() const;
    std::vector<DungeonPlayerInfo> listPlayers(size_t others) const;
    DungeonChallengeDTO recordOf(int time, int winner) const;

    const std::vector<DungeonRankConfig> ranks = readTable<DungeonRankConfig>();
    S2CVersusInfo info {};
    std::vector<DungeonChallengeDTO> challenges; // the newest first
    bool isIn = false;
    bool isOpen = false; // its panel
};

static constexpr Answer<Versus> kAnswers[] = {
    { 405, &Versus::open },
    { 406, &Versus::join },
    { 407, &Versus::quit },
    { 408, &Versus::match },
    { 410, &Versus::leaveMap },
    { 411, &Versus::close },
    { 445, &Versus::sendSituation },
    { 446, &Versus::receive },
    { 447, &Versus::receive },
    { 448, &Versus::sendChallenges },
};
static const RegisterFeature<Versus> kRegistration(kAnswers);

static constexpr int kJoinCost = 100; // gold
static constexpr size_t kWaitingOthers = 6, kAllOthers = 9;

Versus::Versus(Player& owner)
    : Feature(owner)
    , info {
        .state = kVersusJoining, .stateStart = player.now() - 300, .ownCamp = kVersusFirstCamp, .mainCities = { 1, 25 }
    }
{
    player.attributes.dungeonRanking = 99;
    if (!player.isVeteran)
        return;
    player.attributes.versusScore = 250;
    player.attributes.dungeonLevel = 2;
    player.attributes.dungeonRanking = 14;
    challenges = { recordOf(player.now() - kDay, 1) };
}

// --- Who is in it ---

std::span<const Person* const> versusPlayers()
{
    static constexpr size_t kCount = 9;
    static const std::vector<const Person*> kAll = [] {
        std::vector<const Person*> all;
        for (const std::span<const Person> people : { std::span<const Person>(kPeople), commoners() })
            for (const Person& person : people)
                if (isOnline(person) && all.size() < kCount)
                    all.push_back(&person);
        return all;
    }();
    return kAll;
}

const Person& versusPlayerOf(int side, int number)
{
    if (side != 1 && side != 2)
        return commonerOf(side, number);
    const size_t first = side % 2, count = (versusPlayers().size() - first + 1) / 2;
    return *versusPlayers()[first + 2 * (static_cast<size_t>(number) % count)];
}

static DungeonPlayerInfo playerOf(const Person& person, int camp)
{
    DungeonPlayerInfo entry {
        .playerId = person.id, .portrait = person.portrait, .rankLevel = person.fighting / 3000, .camp = camp
    };
    setField(entry.name, person.name);
    return entry;
}

DungeonPlayerInfo Versus::self() const
{
    DungeonPlayerInfo entry { .playerId = player.role.playerId,
        .portrait = player.role.portraitId,
        .rankLevel = player.attributes.dungeonLevel,
        .camp = info.ownCamp };
    std::ranges::copy(player.role.name, entry.name);
    return entry;
}

/// The player comes last.
std::vector<DungeonPlayerInfo> Versus::listPlayers(size_t others) const
{
    std::vector<DungeonPlayerInfo> players;
    for (const Person* person : versusPlayers().first(others)) // the sides in turn
        players.push_back(playerOf(*person, players.size() % 2 ? kVersusFirstCamp : kVersusSecondCamp));
    if (isIn || others == kAllOthers)
        players.push_back(self());
    return players;
}

/// The panel needs the players after every info.
void Versus::tell()
{
    player.send(info);
    player.sendList(
        339, listPlayers(info.state == kVersusJoining || info.state == kVersusResting ? kWaitingOthers : kAllOthers));
}

void Versus::open(const Request&)
{
    isOpen = true;
    std::vector<DungeonPlayerInfo> best = listPlayers(kAllOthers);
    std::ranges::stable_sort(best, std::greater {}, &DungeonPlayerInfo::rankLevel);
    player.send(S2CVersusSelf { .startTime = info.stateStart, .score = 40, .level = 2 });
    player.sendList(365, best);
    tell();
}

void Versus::join(const Request&)
{
    if (info.state == kVersusJoining && !isIn && player.pay({ gold(kJoinCost) })) {
        isIn = true;
        player.addToCounter(kCounterVersusJoined);
    }
    tell();
}

/// He gets his gold back, but not the attempt.
void Versus::quit(const Request&)
{
    if (info.state == kVersusJoining && std::exchange(isIn, false))
        player.give(gold(kJoinCost));
    tell();
}

// --- The phases ---

void Versus::match(const Request&)
{
    if (info.state == kVersusJoining && isIn)
        begin(kVersusMatching);
}

void Versus::leaveMap(const Request&)
{
    player.find<Marches>()->enlistHeroes(false);
    if (info.state == kVersusFighting)
        begin(kVersusResult);
}

void Versus::begin(VersusState state)
{
    info.state = state;
    info.stateStart = player.now();
    if (state == kVersusFighting) {
        std::ranges::fill(info.cityCounts, 1);
        std::ranges::fill(info.scores, 0);
        player.send(S2CVersusSelf { .startTime = info.stateStart, .score = 40, .level = 2 });
    }
    if (state == kVersusResult)
        settle();
    tell();
}

void Versus::tick()
{
    static constexpr int kSeconds[] = { 0, 0, 4, 4, 30 * 60, 90, 10 }; // by state
    static constexpr int kSecondsOfScore = 5, kSecondsOfCity = 15, kMostCities = 8;
    const int passed = player.now() - info.stateStart;
    if (info.state != kVersusJoining && passed >= kSeconds[info.state])
        return begin(info.state == kVersusResting ? kVersusJoining : static_cast<VersusState>(info.state + 1));
    if (const int rounds = passed / kSecondsOfScore; info.state == kVersusFighting && info.scores[0] != 12 * rounds) {
        info.scores[0] = 12 * rounds;
        info.scores[1] = 9 * rounds;
        info.cityCounts[0] = std::min(1 + passed / kSecondsOfCity, kMostCities);
        info.cityCounts[1] = std::max(info.cityCounts[0] - 1, 1);
        if (isOpen)
            tell();
    }
}

void Versus::settle()
{
    static constexpr int kScoreOfVictory = 60;
    S2CPlayerAttribute& own = player.attributes;
    isIn = false;
    challenges.insert(challenges.begin(), recordOf(player.now(), info.result));
    player.earn(kVersusPoints, kScoreOfVictory);
    for (const DungeonRankConfig& rank : ranks)
        if (own.versusScore >= rank.score)
            own.dungeonLevel = std::max(own.dungeonLevel, rank.id);
    own.dungeonRanking = std::max(own.dungeonRanking - 1, 1);
    player.send(S2CPlayerValue { .id = 362, .value = own.dungeonLevel });
    player.send(S2CPlayerValue { .id = 363, .value = own.dungeonRanking });
    player.setCounter(kCounterVersusWeekAward, 1);
}

// --- Looking at it ---

void Versus::sendSituation(const Request&)
{
    S2CDungeonSituationMemberList situation { .heroGrades = { 6, 5 } };
    setField(situation.heroNames[0], "Alden Marsh");
    setField(situation.heroNames[1], "Brannoc Thorn");
    for (const DungeonPlayerInfo& who : listPlayers(kAllOthers)) {
        const int side = who.camp == kVersusFirstCamp ? 0 : 1, number = situation.count++, worth = who.rankLevel;
        DungeonMemberBase& member = situation.members[number] = { .side = side,
            .playerId = who.playerId,
            .portrait = who.portrait,
            .figures = { number % 3, worth + 2, number % 4, 1 + number % 2, worth / 2, 20 * worth },
            .rankLevel = worth,
            .heroGrades = { 6 - side, 5, 4 - number % 2, 3, number % 3 } };
        std::ranges::copy(who.name, member.name);
        for (size_t row = 0; row < std::size(situation.figures); ++row)
            situation.figures[row][side] += member.figures[row];
        situation.lastFigures[side] += member.figures[4];
    }
    player.send(situation);
}

/// The first camp has the slots 0 to 4. The first of each camp is its best.
DungeonChallengeDTO Versus::recordOf(int time, int winner) const
{
    static constexpr int kGameZone = 8 * 3600, kSlotsOfCamp = 5;
    DungeonChallengeDTO record { .winner = winner };
    const std::time_t local = time + kGameZone;
    std::tm date {};
    std::strftime(record.title, sizeof(record.title), "%Y-%m-%d %H:%M", gmtime_r(&local, &date));
    int nextSlots[] = { 0, kSlotsOfCamp };
    for (const DungeonPlayerInfo& who : listPlayers(kAllOthers)) {
        const int side = who.camp == kVersusFirstCamp ? 0 : 1, slot = nextSlots[side]++;
        record.playerIds[slot] = who.playerId;
        record.portraits[slot] = who.portrait;
        record.levels[slot] = who.rankLevel;
        record.marks[slot] = slot % kSlotsOfCamp != 0 ? 0 : side == winner ? 2 : 1;
        std::ranges::copy(who.name, record.names[slot]);
    }
    return record;
}

/// One of the first three awards of a rank that he has reached, or its weekly one. The counter keeps the choice.
void Versus::receive(const Request& request)
{
    static constexpr int kWeeklyRequest = 447, kWeeklyAward = 3;
    const DungeonRankConfig* rank = findRow(ranks, request.word(1));
    const bool isWeekly = request.id() == kWeeklyRequest;
    const int choice = isWeekly ? 1 : std::clamp(request.word(2), 1, 3);
    if (!rank || player.attributes.versusScore < rank->score
        || (isWeekly && player.counter(kCounterVersusWeekAward) < 1))
        return refuse(request);
    const int counter = isWeekly ? rank->counter2 : rank->counter1, award = isWeekly ? kWeeklyAward : choice - 1;
    if (player.counter(counter) > 0)
        return refuse(request);
    player.setCounter(counter, choice);
    accept(request); // this ends the wait
    player.reward(
        request.id(), rank->id, { { rank->awardType[award], rank->awardParam[award], rank->awardCount[award] } });
}

} // namespace sample
