/*
 * Runs one player's versus event as a state machine around info, the record that the client gets.
 * A request starts the match or ends the fight early, and tick moves on when a phase's time is up;
 * either way begin enters the next phase, counts the scores and settles a finished fight.
 * VersusWar holds the figures of the fight by player id, and scores, records and the situation
 * list are computed from them. All of these rely on the line-up and camps that listPlayers gives.
 */
#include "Game/Data/VersusTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/VersusRecords.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/VersusPanel/VersusRules.h"
#include "sample/server/Calendar.h"
#include "sample/server/Heroes.h"
#include "sample/server/Marches.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"
#include "sample/server/VersusWar.h"

#include <ctime>
#include <utility>

namespace sample {

/// The versus event: two sides on a small map. It gathers players until the player asks for a match, and is over when
/// he leaves its map or its time is up. The side with more points wins, the first one when they are level.
struct Versus : Feature {
    explicit Versus(Player& owner);
    void enter() override;
    void tick() override;

    void open(const Request&);
    void close(const Request&) { isOpen = false; }
    void join(const Request&);
    void quit(const Request&);
    void match(const Request&);
    void leaveMap(const Request&);
    void sendSituation(const Request&);
    void receive(const Request& request);
    void beginWeek();
    void sendChallenges(const Request&) { player.sendList(364, challenges); }

    void begin(VersusState state);
    bool countScores();
    void settle();
    VersusWar& war() const { return *player.find<VersusWar>(); }
    void tell();
    DungeonPlayerInfo self() const;
    std::vector<DungeonPlayerInfo> listPlayers(size_t others) const;
    DungeonChallengeDTO recordOf(int time, int winner) const;

    const std::vector<DungeonRankConfig> ranks = readTable<DungeonRankConfig>();
    S2CVersusInfo info {};
    std::vector<DungeonChallengeDTO> challenges; // the newest first
    bool isIn = false;
    bool isOpen = false; // its panel
    DayWatch weeks { player, gameWeek };
};

// 446 and 447 share one handler, which tells them apart by the request's id.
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
// Six others make three for each side. Nine make five for the second and four for the first, where
// the player is the fifth.
static constexpr size_t kWaitingOthers = 6, kAllOthers = 9;

// The start of the state lies in the past, but joining has no time limit, so tick does not react
// to it.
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
}

void Versus::enter()
{
    if (player.isVeteran && challenges.empty())
        challenges = { recordOf(player.now() - kDay, 1) };
}

// --- Who is in it ---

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
    // The index decides the camp: 0, 2, 4 go to the second and 1, 3, 5 to the first.
    // versusPlayerOf splits them the same way when it picks who takes a city, so change both
    // together or points land on the wrong side. first() needs at least as many entries as it is
    // asked for.
    for (const Person* person : versusPlayers().first(others)) // the sides in turn
        players.push_back(playerOf(*person, players.size() % 2 ? kVersusFirstCamp : kVersusSecondCamp));
    // The full line-up holds him whether he has joined or not: settle clears isIn before it writes
    // the record, and he must still be in it.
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
    // While this is set, tick sends changed scores during a fight.
    isOpen = true;
    std::vector<DungeonPlayerInfo> best = listPlayers(kAllOthers);
    // Stable, so the player, who comes last in the list, stays behind others of his level.
    std::ranges::stable_sort(best, std::greater {}, &DungeonPlayerInfo::rankLevel);
    war().tellScore();
    player.sendList(365, best);
    tell();
}

void Versus::join(const Request&)
{
    // pay stands last in the condition, so gold is taken only when he can join and has not done so
    // yet.
    if (info.state == kVersusJoining && !isIn && player.pay({ gold(kJoinCost) }))
        isIn = true;
    tell();
}

/// He gets his gold back. Only a match takes one of the day's attempts.
void Versus::quit(const Request&)
{
    // exchange clears the flag and returns its old value, so a second request finds false and
    // brings no second refund.
    if (info.state == kVersusJoining && std::exchange(isIn, false))
        player.give(gold(kJoinCost));
    tell();
}

// --- The phases ---

void Versus::match(const Request&)
{
    if (info.state != kVersusJoining || !isIn)
        return;
    player.addToCounter(kCounterVersusJoined);
    begin(kVersusMatching);
}

void Versus::leaveMap(const Request&)
{
    player.find<Marches>()->enlistHeroes(false);
    // Leaving cuts short only a running fight; other phases go on by the clock.
    if (info.state == kVersusFighting)
        begin(kVersusResult);
}

// The order matters: a new war clears the old figures before countScores reads them, the scores
// are final before settle compares them, and tell comes last so that the client sees the outcome.
void Versus::begin(VersusState state)
{
    info.state = state;
    info.stateStart = player.now();
    if (state == kVersusFighting)
        war().begin();
    countScores();
    if (state == kVersusResult)
        settle();
    tell();
}

void Versus::tick()
{
    // The entries must follow the order of VersusState. The one for joining is never read, as only
    // match ends that phase.
    static constexpr int kSeconds[] = { 0, 0, 4, 4, 30 * 60, 90, 10 }; // by state
    // This comes before the phases, so that an event settled in the same tick sets its award
    // counter after the reset and counts for the new week.
    if (weeks.countNewDays(player) > 0)
        beginWeek();
    const int passed = player.now() - info.stateStart;
    // begin stamps the new phase with the present time, so a very late tick moves on by one phase
    // only and gives that one its full length.
    if (info.state != kVersusJoining && passed >= kSeconds[info.state])
        return begin(info.state == kVersusResting ? kVersusJoining : static_cast<VersusState>(info.state + 1));
    // countScores stands before isOpen because info has to stay current even while the panel is
    // closed.
    if (info.state == kVersusFighting && countScores() && isOpen)
        tell();
}

/// Of both sides; true when anything is new.
bool Versus::countScores()
{
    const S2CVersusInfo old = info;
    std::ranges::fill(info.scores, 0);
    // The comparison serves as an index, 1 for the second camp and 0 for the first. Figures
    // outlast their war until the next one begins, so the scores still stand in the result phase.
    for (const DungeonPlayerInfo& who : listPlayers(kAllOthers))
        info.scores[who.camp == kVersusSecondCamp] += war().figuresOf(who.playerId)[VersusWar::kScore];
    for (const int side : { 0, 1 })
        info.cityCounts[side] = player.find<Cities>()->countVersusCities(kVersusFirstCamp + side);
    return std::memcmp(&old, &info, sizeof(info)) != 0;
}

void Versus::settle()
{
    static constexpr int kScoreOfVictory = 60;
    S2CPlayerAttribute& own = player.attributes;
    // This only stops further cities from falling; recordOf below still reads the figures.
    war().end();
    isIn = false;
    info.result = info.scores[1] > info.scores[0];
    challenges.insert(challenges.begin(), recordOf(player.now(), info.result));
    // Set before the return for a defeat, so having fought is enough to open the weekly awards.
    player.setCounter(kCounterVersusWeekAward, 1);
    if (info.result != 0)
        return;
    player.earn(kVersusPoints, kScoreOfVictory);
    // Taking the maximum over all ranks reached makes the order of the table irrelevant and keeps
    // the level from falling.
    for (const DungeonRankConfig& rank : ranks)
        if (own.versusScore >= rank.score)
            own.dungeonLevel = std::max(own.dungeonLevel, rank.id);
    own.dungeonRanking = std::max(own.dungeonRanking - 1, 1);
    player.send(S2CPlayerValue { .id = 362, .value = own.dungeonLevel });
    player.send(S2CPlayerValue { .id = 363, .value = own.dungeonRanking });
}

// --- Looking at it ---

/// Of five heroes, the best first: their grades, and the first one's type.
struct BestHeroes {
    std::array<int32_t, 5> grades {};
    int type = 0;
};

static BestHeroes bestHeroesOf(const Person& person)
{
    static constexpr int kGarrisonGrade = 3, kLeastGarrison = 3; // what everybody sees of him
    BestHeroes best { .type = leaderOf(person) };
    // With a fighting of 12000 the first grade is 2 + 2 - 0 = 4, and the row is 4, 3, 3, 1, 0: the
    // third would be 2 but is raised to the garrison's grade.
    for (int i = 0; i < std::ssize(best.grades); ++i)
        best.grades[i] = std::max(2 + person.fighting / 6000 - i, i < kLeastGarrison ? kGarrisonGrade : 0);
    return best;
}

static BestHeroes bestHeroesOf(Player& player)
{
    // Sorting a copy leaves the order of his own hero list alone.
    std::vector<HeroEntry> heroes(player.find<Heroes>()->all().begin(), player.find<Heroes>()->all().end());
    std::ranges::stable_sort(heroes, std::greater {}, &HeroEntry::grade);
    BestHeroes best { .type = heroes.empty() ? 0 : heroes.front().heroType };
    for (size_t i = 0; i < std::min(best.grades.size(), heroes.size()); ++i)
        best.grades[i] = heroes[i].grade;
    return best;
}

void Versus::sendSituation(const Request&)
{
    static const std::vector<HeroConfig> kHeroes = readTable<HeroConfig>();
    S2CDungeonSituationMemberList situation {};
    for (const DungeonPlayerInfo& who : listPlayers(kAllOthers)) {
        const int side = who.camp == kVersusFirstCamp ? 0 : 1;
        const Person* person = findPerson(who.playerId);
        // The line-up holds known people and the player, so whoever is not found is the player
        // himself.
        const BestHeroes best = person ? bestHeroesOf(*person) : bestHeroesOf(player);
        const VersusWar::Figures& figures = war().figuresOf(who.playerId);
        DungeonMemberBase& member = situation.members[situation.count++]
            = { .side = side, .playerId = who.playerId, .portrait = who.portrait, .rankLevel = who.rankLevel };
        std::ranges::copy(who.name, member.name);
        std::ranges::copy(figures, member.figures);
        std::ranges::copy(best.grades, member.heroGrades);
        for (size_t row = 0; row < std::size(situation.figures); ++row)
            situation.figures[row][side] += figures[row];
        situation.lastFigures[side] += figures[VersusWar::kVictories];
        // Each side shows the best hero among its members. On equal grades the earlier one stays,
        // and a type without a row is passed over.
        if (const HeroConfig* hero = findRow(kHeroes, best.type); hero && best.grades[0] > situation.heroGrades[side]) {
            situation.heroGrades[side] = best.grades[0];
            setField(situation.heroNames[side], hero->name);
        }
    }
    player.send(situation);
}

/// The first camp has the slots 0 to 4.
DungeonChallengeDTO Versus::recordOf(int time, int winner) const
{
    static constexpr int kSlotsOfCamp = 5;
    DungeonChallengeDTO record { .winner = winner };
    const std::time_t end = time;
    std::tm local {};
    std::strftime(record.title, sizeof(record.title), "%Y-%m-%d %H:%M", localtime_r(&end, &local));
    // The full line-up has five on each side and so fills both blocks exactly; a sixth on the
    // first side would overwrite the second block.
    int nextSlots[] = { 0, kSlotsOfCamp }, bestSlots[] = { 0, kSlotsOfCamp };
    for (const DungeonPlayerInfo& who : listPlayers(kAllOthers)) {
        const int side = who.camp == kVersusFirstCamp ? 0 : 1, slot = nextSlots[side]++;
        record.playerIds[slot] = who.playerId;
        record.portraits[slot] = who.portrait;
        record.levels[slot] = who.rankLevel;
        std::ranges::copy(who.name, record.names[slot]);
        const auto scoreIn = [&](int place) { return war().figuresOf(record.playerIds[place])[VersusWar::kScore]; };
        // Only a higher score replaces the best, so with level scores the first of each camp gets
        // the mark.
        if (scoreIn(slot) > scoreIn(bestSlots[side]))
            bestSlots[side] = slot;
    }
    // The best of the winners gets 2 and the best of the losers 1.
    for (const int side : { 0, 1 })
        record.marks[bestSlots[side]] = side == winner ? 2 : 1;
    return record;
}

/// The weekly awards can be taken once more, after the first event.
void Versus::beginWeek()
{
    // receive notes weekly awards in counter2, so zero opens them again. The choice in counter1 is
    // kept.
    for (const DungeonRankConfig& rank : ranks)
        player.attributes.counters[rank.counter2] = 0;
    player.setCounter(kCounterVersusWeekAward, 0);
}

/// One of the first three awards of a rank that he has reached, or its weekly one. The counter keeps the choice.
void Versus::receive(const Request& request)
{
    static constexpr int kWeeklyRequest = 447, kWeeklyAward = 3;
    const DungeonRankConfig* rank = findRow(ranks, request.word(1));
    const bool isWeekly = request.id() == kWeeklyRequest;
    // The clamp keeps the index below within the first three awards. Choice 2 is stored in
    // counter1 and pays award 1; a weekly request stores 1 in counter2 and pays award 3.
    const int choice = isWeekly ? 1 : std::clamp(request.word(2), 1, 3);
    if (!rank || player.attributes.versusScore < rank->score
        || (isWeekly && player.counter(kCounterVersusWeekAward) < 1))
        return refuse(request);
    const int counter = isWeekly ? rank->counter2 : rank->counter1, award = isWeekly ? kWeeklyAward : choice - 1;
    if (player.counter(counter) > 0)
        return refuse(request);
    // Any value above zero marks the award as taken, so a repeated request is refused above.
    player.setCounter(counter, choice);
    accept(request); // this ends the wait
    player.reward(
        request.id(), rank->id, { { rank->awardType[award], rank->awardParam[award], rank->awardCount[award] } });
}

} // namespace sample
