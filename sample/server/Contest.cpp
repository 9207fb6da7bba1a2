/*
 * Runs a stage for two as a small state machine: placing, fighting, resting, then the next from
 * the queue. tick() calls goOn() when phaseEnd has passed, and begin() sets each new phase with
 * its end and tells the client. When the player's turn comes he stands alone in the idle phase
 * until meet() takes his ticket and prepares a battle, whose result returns through rate() to
 * endFight(). Fights among others are decided by their power, unless the player watches one: then
 * the battle shown decides.
 */
#include "sample/server/Contest.h"

#include "Game/Data/PropNumbers.h"
#include "Game/Data/VersusTables.h"
#include "Game/Protocol/ContendRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Ui/ContendPanel/ContendRules.h"
#include "sample/server/Battles.h"
#include "sample/server/Land.h"
#include "sample/server/Nation.h"
#include "sample/server/Player.h"
#include "sample/server/Power.h"

#include <deque>
#include <numeric>

namespace sample {

/// The daily contest. Two fight on its stage, the winner stays, and the next of the queue steps up. When it is the
/// player's turn the winner makes way, so that he waits alone for his opponent. It goes on only while he looks,
/// waits or fights.
struct Contest : Feature {
    explicit Contest(Player& owner);
    // A fight that is still open when the player enters counts as lost.
    void enter() override { cancel(); }
    void tick() override;

    void enterHall(const Request&);
    void leaveHall(const Request&) { isInHall = false; }
    void sendHeroes(const Request&);
    void saveTeam(const Request& request);
    void joinQueue(const Request& request);
    void leaveQueue(const Request&) { dropPlayer(); }
    void invite(const Request&);
    void watch(const Request& request);
    void leaveWatching(const Request&) { tell(); }
    void deploy(const Request& request);
    void retreat(const Request& request);
    void sendRecords(const Request& request);

    void begin(ContendState next, int seconds);
    void goOn();
    void callNext();
    void dropPlayer();
    void meet();
    void startFight(const std::vector<DeployedHero>& order);
    void cancel();
    void endFight(int winningSide);
    void rate(bool hasWon);

    void tell();
    S2CContendPlayers describe(int firstId, int secondId) const;
    ContendRecord recordOf(int winnerId, int loserId, int victories) const;
    bool isPlayer(int id) const { return id == player.role.playerId; }
    bool isWaiting() const;
    Battles& battles() const { return *player.find<Battles>(); }

    // Its fighting value is worked out anew whenever the team changes. Zero or less means that
    // there is no team, which keeps the player out of the queue and off the stage.
    S2CContendTeam team {};
    // Side 0 is whoever stayed, side 1 the newcomer. The player fights on side 0, so endFight(1)
    // means that he has lost.
    int stage[2] = { kPeople[3].id, kPeople[5].id }; // 0 for nobody
    int streak = 2; // of who won last
    int winner = 0; // a side, while they rest
    std::deque<int> queue { kPeople[7].id, kPeople[8].id };
    int calls = 0; // of others into the queue
    ContendState phase = kContendFighting;
    // In seconds of player.now(). It starts as long past, so the first visit to the hall gives the
    // opening fight its time.
    int phaseEnd = 0;
    bool isInHall = false;
    std::deque<ContendRecord> records; // the newest first
};

static constexpr int kGrade = 8, kLevel = 50; // of every hero
static constexpr int kSecondsAlone = 10, kSecondsOfPlacing = 4, kSecondsOfFight = 30, kSecondsOfRest = 5;
static constexpr int kPlacingRow = 57; // of the constants: the seconds that the player has for it
static constexpr int kLongestFight = 180; // of one that the player is in, or watches
// The player's opponent in each of his contest fights, and the one who takes his place if he stops
// waiting on the stage.
static constexpr const Person& kOpponent = kPeople[6];

static constexpr Answer<Contest> kAnswers[] = {
    { 147, &Contest::watch },
    { 352, &Contest::enterHall },
    { 353, &Contest::leaveHall },
    { 354, &Contest::sendHeroes },
    { 355, &Contest::saveTeam },
    { 356, &Contest::joinQueue },
    { 357, &Contest::leaveQueue },
    { 358, &Contest::retreat },
    { 359, &Contest::deploy },
    { 360, &Contest::retreat },
    { 361, &Contest::leaveWatching },
    { 362, &Contest::sendRecords },
    { 363, &Contest::sendRecords },
    { 364, &Contest::invite },
};
static const RegisterFeature<Contest> kRegistration(kAnswers);

static DeployHeroItem troopOf(int heroType, int row, int column)
{
    DeployHeroItem troop = Battles::makeEnemy(heroType, kLevel, kGrade, row, column);
    troop.fighting = barePowerOf(heroType, kLevel, kGrade);
    return troop;
}

static Team troopsOf(const S2CContendTeam& team)
{
    Team troops;
    // The first type of 0 ends the team, so heroes must fill the arrays from the front without
    // gaps. The third of them gets troopId 3 and heroId 2000003.
    for (int i = 0; i < std::ssize(team.heroTypes) && team.heroTypes[i] != 0; ++i) {
        DeployHeroItem& troop = troops.emplace_back(troopOf(team.heroTypes[i], team.rows[i], team.columns[i]));
        troop.troopId = i + 1;
        troop.heroId = 2'000'000 + troop.troopId;
    }
    return troops;
}

static int powerOf(const S2CContendTeam& team)
{
    Team troops = troopsOf(team);
    addRelations(troops);
    return powerOf(troops);
}

/// As the ranking tells it.
static int rankOf(int score)
{
    static constexpr size_t kEverybody = 1000;
    const auto worth = [](const TopPlayerEntry& entry) { return int { entry.valueD }; };
    // Only higher scores count, so equals share a rank: among 200, 180 and 180, both with 180 are
    // second.
    return 1
        + static_cast<int>(std::ranges::count_if(
            topPlayers(worth, kEverybody), [score](const TopPlayerEntry& other) { return other.valueD > score; }));
}

/// One victory takes the sample's own player to the next level.
Contest::Contest(Player& owner)
    : Feature(owner)
{
    records = { recordOf(stage[0], kPeople[9].id, 2), recordOf(stage[0], kPeople[11].id, 1) };
    player.attributes.contestScore = player.isVeteran ? 180 : 0;
    player.attributes.contestRanking = rankOf(player.attributes.contestScore);
    if (!player.isVeteran)
        return;
    // Goes to the end as the oldest record. The team is not set yet, so recordOf() fills in
    // numbered heroes for the player as well.
    records.push_back(recordOf(kPeople[11].id, player.role.playerId, 3));
    team = { .heroTypes = { 101, 202, 303, 402 }, .rows = { 0, 1, 2, 1 }, .columns = { 2, 2, 2, 0 } };
    team.fighting = powerOf(team);
}

// --- Telling ---

S2CContendPlayers Contest::describe(int firstId, int secondId) const
{
    S2CContendPlayers record {
        .playerIds = { firstId, secondId },
    };
    // The streak belongs to side 0, except during the rest: a winner from side 1 moves over only
    // in callNext(), so until then it is shown on his side.
    record.streaks[phase == kContendCoolingDown ? winner : 0] = streak;
    for (int side = 0; side < 2; ++side) {
        // For an id of 0, an empty side, this stays blank, and the client gets no name and no
        // portrait.
        TopPlayerEntry who {};
        if (const Person* person = findPerson(record.playerIds[side]))
            who = rankedPerson(*person, 0);
        else if (isPlayer(record.playerIds[side]))
            who = rankedPlayer(player);
        std::ranges::copy(who.name, record.names[side]);
        record.portraits[side] = who.portraitId;
        record.camps[side] = who.camp;
        record.peerages[side] = who.peerage;
        record.contestLevels[side] = who.contestLevel;
    }
    return record;
}

/// Alone on the stage he still counts as the first who waits.
void Contest::tell()
{
    // Indexed by the phase, so the order here has to follow the values of ContendState.
    const S2CContendState states[] = {
        { .playerStates = { kContenderWaiting, kContenderAbsent }, .state = kContendIdle },
        { .playerStates = { kContenderDispatching, kContenderDispatching }, .state = kContendDispatching },
        { .playerStates = { kContenderFighting, kContenderFighting }, .state = kContendFighting },
        { .playerStates
            = { winner == 0 ? kContenderWon : kContenderLost, winner == 0 ? kContenderLost : kContenderWon },
            .state = kContendCoolingDown },
    };
    // Alone on the stage he is no longer in the queue, so he is added by hand: with two others
    // queued, three wait and his place is 1. If he is second in the queue his place is 2; if he
    // does not wait it is 0.
    const int isAlone = phase == kContendIdle && isPlayer(stage[0]);
    const auto own = std::ranges::find(queue, player.role.playerId);
    player.send(S2CContendWait { .waitingPlayers = static_cast<int>(queue.size()) + isAlone,
        .ownPlace = own == queue.end() ? isAlone : static_cast<int>(own - queue.begin()) + 1 });
    player.send(states[phase]);
    S2CContendPlayers players = describe(stage[0], stage[1]);
    // describe() leaves the posts out, so they are filled in before sending.
    std::ranges::transform(players.playerIds, players.officialTypes, [this](int id) { return postTypeOf(player, id); });
    player.send(players);
}

void Contest::enterHall(const Request&)
{
    // A phase that ran out while nobody looked gets a fresh span, so that the visitor does not see
    // it end at once. Asking again from inside the hall changes nothing.
    if (!std::exchange(isInHall, true) && phaseEnd <= player.now())
        phaseEnd = player.now() + (phase == kContendFighting ? kSecondsOfFight : kSecondsOfRest);
    player.send(team);
    tell();
}

void Contest::sendHeroes(const Request&)
{
    const std::vector<int32_t> offered { 101, 202, 303, 402, 501, 603 };
    player.sendListWith(std::array { 293, 1, 2, 3, kGrade, kLevel, 0, 0, 0 }, offered);
}

ContendRecord Contest::recordOf(int winnerId, int loserId, int victories) const
{
    const S2CContendPlayers who = describe(winnerId, loserId);
    ContendRecord record { .grade = kGrade, .level = kLevel, .streak = victories };
    for (int side = 0; side < 2; ++side) {
        record.playerIds[side] = who.playerIds[side];
        record.portraits[side] = who.portraits[side];
        record.peerages[side] = who.peerages[side];
        record.contestLevels[side] = who.contestLevels[side];
        std::ranges::copy(who.names[side], record.names[side]);
        if (isPlayer(who.playerIds[side]) && team.fighting > 0)
            std::ranges::copy(team.heroTypes, record.heroTypes[side]);
        else
            std::iota(record.heroTypes[side], record.heroTypes[side] + 4 - side, who.camps[side] * 100 + 1);
    }
    return record;
}

// Request 362 gets all records, 363 only those in which the player won or lost.
void Contest::sendRecords(const Request& request)
{
    static constexpr int kAll = 362;
    std::vector<ContendRecord> listed;
    for (const ContendRecord& record : records)
        if (request.id() == kAll || isPlayer(record.playerIds[0]) || isPlayer(record.playerIds[1]))
            listed.push_back(record);
    player.sendList(309, listed);
}

// --- The player's team and his place ---

void Contest::saveTeam(const Request& request)
{
    const auto asked = request.as<RequestContendSaveDeploy>();
    // Cleared first, so that a smaller team leaves zeros behind it, where troopsOf() stops.
    team = {};
    // A count of 7 gives five heroes, and a row of 4 becomes 2. The power is worked out here and
    // not taken from the request.
    for (int i = 0; i < std::clamp(asked.count, 0, 5); ++i) {
        team.heroTypes[i] = asked.heroes[i].heroId;
        team.rows[i] = std::clamp(asked.heroes[i].row, 0, 2);
        team.columns[i] = std::clamp(asked.heroes[i].column, 0, 2);
    }
    team.fighting = powerOf(team);
    player.send(team);
}

void Contest::joinQueue(const Request& request)
{
    // The ticket must be there now, but it is spent only in meet().
    if (team.fighting <= 0 || player.held(prop(kContestTicket)) < 1)
        return refuse(request);
    // He is queued once at most, and not while his own turn lasts. During the rest his fight is
    // over, so he may line up again.
    if (std::ranges::count(queue, player.role.playerId) == 0 && (!isPlayer(stage[0]) || phase == kContendCoolingDown))
        queue.push_back(player.role.playerId);
    tell();
}

bool Contest::isWaiting() const
{
    return std::ranges::count(queue, player.role.playerId) > 0 || (phase == kContendIdle && isPlayer(stage[0]));
}

bool leaveQueue(Player& player)
{
    Contest& contest = *player.find<Contest>();
    // Dropping comes first, because it also clears him from the stage if he only waits there. If
    // he is on it after that, he is placing, fighting or resting, and only the rest counts as
    // free.
    contest.dropPlayer();
    return !contest.isPlayer(contest.stage[0]) || contest.phase == kContendCoolingDown;
}

void leaveContest(Player& player)
{
    Contest& contest = *player.find<Contest>();
    // Waiting costs him his place and nothing else; from a fight, or its placing, he goes with a
    // defeat. If he is neither waiting nor on the stage, nothing happens.
    contest.isWaiting() ? contest.dropPlayer() : contest.cancel();
}

void Contest::dropPlayer()
{
    std::erase(queue, player.role.playerId);
    // Someone has to stand on side 0, as goOn() looks up both fighters as persons. The phase keeps
    // its end, and after it callNext() brings the next.
    if (phase == kContendIdle && isPlayer(stage[0]))
        stage[0] = kOpponent.id;
    tell();
}

void Contest::invite(const Request&)
{
    static constexpr int kSecondsToFollow = 3;
    // Only shortens the wait: 8 seconds left become 3, while 2 stay 2.
    if (phase == kContendIdle)
        phaseEnd = std::min(phaseEnd, player.now() + kSecondsToFollow);
}

// --- The stage ---

void Contest::begin(ContendState next, int seconds)
{
    // Both are set before tell(), which describes the stage by the phase.
    phase = next;
    phaseEnd = player.now() + seconds;
    tell();
}

void Contest::tick()
{
    // With no one looking, waiting or on the stage for the player, the phase simply stays as it
    // is, however long ago it ended.
    if ((isInHall || isWaiting() || isPlayer(stage[0])) && phaseEnd <= player.now())
        goOn();
}

void Contest::goOn()
{
    if (isPlayer(stage[0]) && phase == kContendDispatching)
        return startFight({}); // in the saved order
    // Alone, his opponent now comes. In a fight, the longest time has passed without a result, and
    // side 1 wins.
    if (isPlayer(stage[0]) && phase != kContendCoolingDown)
        return phase == kContendIdle ? meet() : endFight(1); // its result never came
    switch (phase) {
    case kContendDispatching:
        return begin(kContendFighting, kSecondsOfFight);
    case kContendFighting:
        // Equal power favours side 0, who stayed. Both must be persons here; the player's own
        // fight was dealt with above.
        return endFight(findPerson(stage[0])->fighting >= findPerson(stage[1])->fighting ? 0 : 1);
    default:
        return callNext();
    }
}

/// The queue is never empty: somebody else comes when the last one steps up.
void Contest::callNext()
{
    // The winner moves to side 0 before the newcomer overwrites side 1.
    if (phase == kContendCoolingDown && winner == 1)
        stage[0] = stage[1];
    stage[1] = queue.front();
    queue.pop_front();
    // Asks for somebody other than the player, not just for any entry: dropPlayer() could
    // otherwise empty the queue, and front() above needs one. A person who is already on the stage
    // is passed over, and the next call tries another.
    while (std::ranges::all_of(queue, [this](int id) { return isPlayer(id); })) {
        ++calls;
        if (const int id = commonerOf(1 + calls % kCountries, calls).id; id != stage[0] && id != stage[1])
            queue.push_back(id);
    }
    if (!isPlayer(stage[0]) && !isPlayer(stage[1]))
        return begin(kContendDispatching, kSecondsOfPlacing);
    // Holds for both cases: if the player is the newcomer, the winner goes and he moves to side 0;
    // if he has just won, the newcomer takes side 0 from him. Side 1 stays empty, and the streak
    // starts at 0, so that a first victory makes it 1.
    stage[0] = std::exchange(stage[1], 0); // the player comes alone, and does not stay
    streak = 0;
    begin(kContendIdle, kSecondsAlone);
}

void Contest::meet()
{
    // The team is checked first, so that no ticket is spent without one. Whoever cannot pay loses
    // his turn.
    if (team.fighting <= 0 || !player.pay({ prop(kContestTicket) }))
        return dropPlayer();
    stage[1] = kOpponent.id;
    begin(kContendDispatching, constant(kPlacingRow));
    player.send(S2CContendBegin { .startTime = player.now() });
    // The opponent's three heroes follow from his camp: for camp 3 they are 301, 302 and 303. Like
    // the player's lent team they come from troopOf(), so level and grade are the same on both
    // sides.
    const int first = kOpponent.camp * 100 + 1;
    Battles::Plan plan;
    plan.kind = kContendBattle;
    plan.enemy = &kOpponent;
    plan.enemies = { troopOf(first, 0, 8), troopOf(first + 1, 1, 10), troopOf(first + 2, 2, 8) };
    plan.finished = [this](bool won, int) { rate(won); };
    plan.messages = { 299, 300, 305, 306, true };
    plan.lent = troopsOf(team);
    battles().prepare(std::move(plan));
}

void Contest::deploy(const Request& request)
{
    // The same start that goOn() makes when the time for placing is up, but in the order that the
    // request gives.
    if (phase == kContendDispatching && isPlayer(stage[0]))
        return startFight(heroesOf(request, 1));
    if (battles().isFighting())
        return tell(); // he comes too late: they fight already
    player.sendWords(301); // he has lost it by going to another battle: his window closes
}

void Contest::startFight(const std::vector<DeployedHero>& order)
{
    // The phase changes before the battle begins, so that a result, however early, is not
    // overwritten by it.
    begin(kContendFighting, kLongestFight);
    player.sendWords(304);
    battles().begin(order);
}

/// Whoever leaves his fight has lost it, also while he still places his team.
void Contest::cancel()
{
    // While he waits alone, or during the rest, endFight() returns at once, so nothing is lost
    // then.
    if (isPlayer(stage[0]))
        endFight(1);
}

/// It may have begun when he withdraws, and he may be out of it when his line is back.
void Contest::retreat(const Request&)
{
    battles().giveUp(true);
    cancel();
    tell();
}

void Contest::watch(const Request& request)
{
    static constexpr int kHonour = 7;
    if (phase != kContendFighting || isPlayer(stage[0]))
        return refuse(request);
    // The fight gets a longer end, or goOn() would decide it by power while the battle is still
    // being shown.
    begin(kContendFighting, kLongestFight);
    Battles::Plan plan;
    plan.enemy = findPerson(stage[1]);
    // The attacker is side 0, so his victory in the battle is a victory of that side.
    plan.finished = [this](bool hasFirstWon, int) { endFight(hasFirstWon ? 0 : 1); };
    plan.attacker = findPerson(stage[0]);
    plan.watchedKind = kContendBattle;
    plan.forWatching = { coin(200), money(kHonour, 10) };
    // Without a viewer no result comes from the battle. After the short rest goOn() decides by
    // power, as for any other fight.
    plan.abandoned = [this] { phaseEnd = player.now() + kSecondsOfRest; };
    battles().prepareWatched(std::move(plan));
}

void Contest::endFight(int winningSide)
{
    static constexpr size_t kKeptRecords = 20;
    if (phase == kContendIdle || phase == kContendCoolingDown) // it was given up for lost already
        return;
    winner = winningSide;
    // Side 0 adds to its streak, while a newcomer starts at 1: after 2, a victory of side 0 makes
    // 3, one of side 1 makes 1. The record below needs the new number.
    streak = winner == 0 ? streak + 1 : 1;
    records.push_front(recordOf(stage[winner], stage[1 - winner], streak));
    // Drops the oldest from the end. The minimum matters, since resize() to 20 would otherwise
    // fill a short list with blank records.
    records.resize(std::min(records.size(), kKeptRecords));
    begin(kContendCoolingDown, kSecondsOfRest);
}

void Contest::rate(bool hasWon)
{
    static constexpr int kScoreOfVictory = 40, kScoreOfDefeat = 5;
    S2CPlayerAttribute& own = player.attributes;
    player.earn(kContestPoints, hasWon ? kScoreOfVictory : kScoreOfDefeat);
    // Takes the highest level whose minimum the score reaches, whatever the order of the rows:
    // with minimums of 0, 100 and 200 for levels 1 to 3, a score of 180 gives 2. A level once
    // reached is never lost.
    for (const ContendLevelConfig& level : readTable<ContendLevelConfig>())
        if (own.contestScore >= level.scoreMin)
            own.contestLevel = std::max(own.contestLevel, level.id);
    own.contestRanking = rankOf(own.contestScore);
    player.send(S2CPlayerValue { .id = 13, .value = own.contestLevel });
    player.send(S2CPlayerValue { .id = 14, .value = own.contestRanking });
    // Comes last, so that the record and the stage are described after the player's level and rank
    // are renewed.
    endFight(hasWon ? 0 : 1);
}

} // namespace sample
