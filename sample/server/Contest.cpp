#include "Game/Protocol/ContendRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Heroes.h"

namespace sample {

/// The daily contest. An opponent is there some seconds after the player waits for one.
struct Contest : Feature {
    explicit Contest(Player& owner);
    void tick() override;

    void enterContest(const Request&);
    void leaveContest(const Request&) { wait(0); }
    void sendHeroes(const Request&);
    void saveTeam(const Request& request);
    void waitForOpponent(const Request&) { wait(player.now() + 5); }
    void deploy(const Request& request);
    void cancel(const Request&) { player.find<Battles>()->giveUp(false); }
    void retreat(const Request&) { player.find<Battles>()->giveUp(true); }
    void sendRecords(const Request&);

    void wait(int until);
    void meet();
    S2CContendPlayers players() const;

    S2CContendTeam team {};
    int matchTime = 0; // 0: the player doesn't wait
};

static constexpr int kGrade = 8, kLevel = 50; // of every hero

// Watching the next contest (361) and inviting others (364) expect no answer.
static constexpr Answer<Contest> kAnswers[] = {
    { 352, &Contest::enterContest },
    { 353, &Contest::leaveContest },
    { 354, &Contest::sendHeroes },
    { 355, &Contest::saveTeam },
    { 356, &Contest::waitForOpponent },
    { 357, &Contest::leaveContest },
    { 358, &Contest::cancel },
    { 359, &Contest::deploy },
    { 360, &Contest::retreat },
    { 361, &Contest::ignore },
    { 362, &Contest::sendRecords },
    { 363, &Contest::sendRecords },
    { 364, &Contest::ignore },
};
static const RegisterFeature<Contest> kRegistration(kAnswers);

Contest::Contest(Player& owner)
    : Feature(owner)
{
}

S2CContendPlayers Contest::players() const
{
    const Person& enemy = kPeople[6];
    S2CContendPlayers record { .playerIds = { player.role.playerId, enemy.id },
        .portraits = { player.role.portraitId, enemy.portrait },
        .camps = { player.role.camp, enemy.camp },
        .peerages = { player.attributes.peerage, enemy.peerage },
        .contestLevels = { 1, 1 } };
    std::memcpy(record.names[0], player.role.name, sizeof(player.role.name));
    setField(record.names[1], enemy.name);
    return record;
}

void Contest::enterContest(const Request& request)
{
    sendHeroes(request);
    player.send(team);
    wait(matchTime);
    player.send(S2CContendState { .state = 0 });
    player.send(S2CContendPlayers {});
}

void Contest::sendHeroes(const Request&)
{
    const std::vector<int32_t> offered { 101, 202, 303, 402, 501, 603 };
    player.sendListWith(std::array { 293, 1, 2, 3, kGrade, kLevel, 0, 0, 0 }, offered);
}

void Contest::saveTeam(const Request& request)
{
    const auto asked = request.as<RequestContendSaveDeploy>();
    team = {};
    for (int i = 0; i < std::clamp(asked.count, 0, 5); ++i) {
        team.heroTypes[i] = asked.heroes[i].heroId;
        team.rows[i] = asked.heroes[i].row;
        team.columns[i] = asked.heroes[i].column;
        team.fighting += 5000;
    }
    player.send(team);
}

void Contest::wait(int until)
{
    matchTime = until;
    player.send(S2CContendWait { .waitingPlayers = until ? 1 : 0, .ownPlace = until ? 1 : 0 });
}

void Contest::tick()
{
    if (matchTime != 0 && player.now() >= matchTime)
        meet();
}

void Contest::meet()
{
    wait(0);
    player.send(players());
    player.send(S2CContendState { .playerStates = { 2, 2 }, .state = 1 });
    player.send(S2CContendBegin { .startTime = player.now() });
    Battles::Plan plan { .kind = kContendBattle, .enemy = &kPeople[6], .messages = { 299, 300, 305, 306, true } };
    player.find<Battles>()->prepare(std::move(plan));
}

void Contest::deploy(const Request& request)
{
    player.sendWords(304);
    player.find<Battles>()->begin(heroesOf(request, 1));
}

void Contest::sendRecords(const Request&)
{
    const S2CContendPlayers who = players();
    ContendRecord record { .playerIds = { who.playerIds[0], who.playerIds[1] },
        .portraits = { who.portraits[0], who.portraits[1] },
        .peerages = { who.peerages[0], who.peerages[1] },
        .contestLevels = { 1, 1 },
        .heroTypes = { { 101, 202, 303 }, { 301, 302, 303 } },
        .grade = kGrade,
        .level = kLevel,
        .streak = 1 };
    std::memcpy(record.names, who.names, sizeof(record.names));
    player.sendList(309, std::array { record });
}

} // namespace sample
