#include "Game/Data/VersusTables.h"
#include "Game/Protocol/VersusRecords.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

namespace sample {

/// The versus event: two sides on a small map.
struct Versus : Feature {
    explicit Versus(Player& owner);

    void sendInfo(const Request&);
    void join(const Request& request);
    void quit(const Request& request);
    void sendPlayers(const Request&);
    void sendSituation(const Request&);
    void receive(const Request& request);
    void sendChallenges(const Request&);

    S2CVersusInfo info {};
    bool isIn = false;
};

static constexpr Answer<Versus> kAnswers[] = {
    { 405, &Versus::sendInfo },
    { 406, &Versus::join },
    { 407, &Versus::quit },
    { 408, &Versus::sendPlayers },
    { 411, &Versus::ignore }, // the screen was closed
    { 445, &Versus::sendSituation },
    { 446, &Versus::receive },
    { 447, &Versus::receive },
    { 448, &Versus::sendChallenges },
};
static const RegisterFeature<Versus> kRegistration(kAnswers);

Versus::Versus(Player& owner)
    : Feature(owner)
    , info { .state = 2,
        .stateStart = player.now() - 300,
        .ownCamp = kVersusFirstCamp,
        .mainCities = { 1, 25 },
        .cityCounts = { 4, 3 },
        .scores = { 120, 90 } }
{
}

static DungeonPlayerInfo playerOf(const Person& person)
{
    DungeonPlayerInfo entry { .playerId = person.id,
        .portrait = person.portrait,
        .rankLevel = 1 + person.peerage,
        .camp = person.id % 2 ? kVersusFirstCamp : kVersusSecondCamp };
    setField(entry.name, person.name);
    return entry;
}

void Versus::sendInfo(const Request& request)
{
    player.send(info);
    player.send(S2CVersusSelf { .startTime = info.stateStart, .score = 40, .level = 2 });
    std::vector<DungeonPlayerInfo> ranks;
    for (const Person& person : std::span(kPeople).first(10))
        ranks.push_back(playerOf(person));
    player.sendList(365, ranks);
    sendPlayers(request);
}

void Versus::join(const Request& request)
{
    isIn = true;
    player.setCounter(kCounterVersusJoined, 1);
    sendPlayers(request);
}

void Versus::quit(const Request& request)
{
    isIn = false;
    player.setCounter(kCounterVersusJoined, 0);
    sendPlayers(request);
}

void Versus::sendPlayers(const Request&)
{
    std::vector<DungeonPlayerInfo> players;
    if (isIn) {
        players.push_back({ .playerId = player.role.playerId,
            .portrait = player.role.portraitId,
            .rankLevel = 1,
            .camp = kVersusFirstCamp });
        std::memcpy(players.back().name, player.role.name, sizeof(player.role.name));
    }
    for (const Person& person : std::span(kPeople).first(4))
        players.push_back(playerOf(person));
    player.sendList(339, players);
}

void Versus::sendSituation(const Request&)
{
    S2CDungeonSituationMemberList situation {
        .figures = { { 12, 9 }, { 4, 6 }, { 30, 25 }, { 7, 8 } }, .heroGrades = { 6, 5 }, .lastFigures = { 3, 2 }
    };
    setField(situation.heroNames[0], "Alden Marsh");
    setField(situation.heroNames[1], "Brannoc Thorn");
    for (const Person& person : std::span(kPeople).first(6)) {
        DungeonMemberBase& member = situation.members[situation.count++];
        member = { .side = person.id % 2 ? 0 : 1,
            .playerId = person.id,
            .portrait = person.portrait,
            .figures = { 3, person.level, 2, 1, 4, person.peerage },
            .rankLevel = 1 + person.peerage,
            .heroGrades = { 5, 4, 4 } };
        setField(member.name, person.name);
    }
    player.send(situation,
        offsetof(S2CDungeonSituationMemberList, members)
            + static_cast<size_t>(situation.count) * sizeof(DungeonMemberBase));
}

/// One of the first three awards of a rank, or its weekly one.
void Versus::receive(const Request& request)
{
    const std::vector<DungeonRankConfig> ranks = readTable<DungeonRankConfig>();
    const DungeonRankConfig* rank = findRow(ranks, request.word(1));
    const bool isWeekly = request.id() == 447;
    const int award = isWeekly ? 3 : std::clamp(request.word(2), 1, 3) - 1;
    const int counter = !rank ? -1 : isWeekly ? rank->counter2 : rank->counter1;
    if (!rank || player.counter(counter) > 0)
        return refuseAward(request);
    player.setCounter(counter, 1);
    player.reward(
        request.id(), rank->id, { { rank->awardType[award], rank->awardParam[award], rank->awardCount[award] } });
}

void Versus::sendChallenges(const Request&)
{
    DungeonChallengeDTO challenge {};
    setField(challenge.title, "The fight for Highwall");
    for (int i = 0; i < 10; ++i) {
        const Person& person = kPeople[i];
        challenge.playerIds[i] = person.id;
        challenge.portraits[i] = person.portrait;
        challenge.levels[i] = person.level;
        setField(challenge.names[i], person.name);
    }
    challenge.marks[0] = 2;
    challenge.marks[5] = 1;
    player.sendList(364, std::array { challenge });
}

} // namespace sample
