#include "sample/server/Battles.h"

#include "Game/Protocol/CountryWatchRecords.h"
#include "sample/server/Heroes.h"

namespace sample {

static constexpr Answer<Battles> kAnswers[] = {
    { 8, &Battles::castSkill },
    { 9, &Battles::setAutoSkill },
    { 143, &Battles::watch },
    { 144, &Battles::watch },
    { 145, &Battles::watch },
    { 146, &Battles::watch },
    { 147, &Battles::watch },
    { 148, &Battles::beginWatched },
    { 149, &Battles::leaveWatched },
    { 150, &Battles::cheer },
    { 151, &Battles::refuseAward }, // nobody needs support
    { 152, &Battles::ignore }, // no box lies there
    { 153, &Battles::ignore }, // the others are told
    { 154, &Battles::ignore },
    { 155, &Battles::ignore },
    { 431, &Battles::watch },
};
static const RegisterFeature<Battles> kRegistration(kAnswers);

/// The stored record: what every troop does, second by second, with the loss of both sides in per cent.
struct BattleStep {
    int second;
    enum Act { kWalk, kAttack, kHit, kCritical, kCheer, kHeal, kFall, kEnd } act;
    int winnerLoss = 0;
    int loserLoss = 0;
};

static constexpr int kFullMorale = 48;

static constexpr BattleStep kRecord[] = {
    { 1, BattleStep::kWalk },
    { 2, BattleStep::kWalk },
    { 3, BattleStep::kAttack },
    { 4, BattleStep::kHit, 5, 15 },
    { 5, BattleStep::kCheer },
    { 5, BattleStep::kHit, 5, 15 },
    { 6, BattleStep::kCritical, 10, 25 },
    { 7, BattleStep::kHeal },
    { 8, BattleStep::kHit, 5, 20 },
    { 9, BattleStep::kHit, 5, 100 },
    { 9, BattleStep::kFall },
    { 12, BattleStep::kEnd },
};

Battles::Battles(Player& owner)
    : Feature(owner)
{
}

std::vector<DeployedHero> heroesOf(const Request& request, int countWord)
{
    std::vector<DeployedHero> heroes;
    for (int i = 0; i < std::clamp(request.word(countWord), 0, 5); ++i) {
        const int first = countWord + 1 + 3 * i;
        heroes.push_back({ request.word(first), request.word(first + 1), request.word(first + 2) });
    }
    return heroes;
}

// --- Teams ---

DeployHeroItem Battles::makeEnemy(int heroType, int level, int grade, int row, int column)
{
    static constexpr int kFirstTroop = 100;
    const int life = 400 + 100 * level, place = row * 3 + column % 3 + 1;
    return { .heroId = 1'000'000 + place,
        .heroType = heroType,
        .grade = grade,
        .level = level,
        .soldierLevel = 1,
        .fighting = 500 + 60 * level,
        .troopId = kFirstTroop + place,
        .soldiers = 16,
        .maxLife = life,
        .life = life,
        .speed = 100,
        .row = row,
        .column = column,
        .scaleId = 1 };
}

Battles::Team Battles::teamOf(const Person& person)
{
    const int first = person.camp * 100 + 1;
    return { makeEnemy(first, person.level * 2, 5, 0, 8), makeEnemy(first + 1, person.level * 2 - 1, 4, 1, 8),
        makeEnemy(first + 2, person.level * 2 - 2, 4, 2, 8) };
}

/// The chosen heroes; without any the first three.
Battles::Team Battles::makeOwnTeam(const std::vector<DeployedHero>& team) const
{
    Team troops;
    Bag<HeroEntry>& heroes = player.find<Heroes>()->all();
    const auto add = [&](const HeroEntry& hero, int row, int column) {
        DeployHeroItem troop = makeEnemy(hero.heroType, hero.level, hero.grade, row, column);
        troop.heroId = hero.heroId;
        troop.tactic = hero.tactic;
        troop.troopId = static_cast<int>(troops.size()) + 1;
        troops.push_back(troop);
    };
    for (const auto& [id, row, column] : team)
        if (const HeroEntry* hero = heroes.find(id))
            add(*hero, std::clamp(row, 0, 2), std::clamp(column, 0, 2));
    for (const HeroEntry& hero : heroes)
        if (team.empty() && troops.size() < 3)
            add(hero, static_cast<int>(troops.size()), 2);
    return troops;
}

void Battles::prepare(Plan newPlan, const std::vector<DeployedHero>& team)
{
    plan = std::move(newPlan);
    start = 0;
    own = makeOwnTeam(team);
    enemies = plan.enemies.empty() ? teamOf(*plan.enemy) : plan.enemies;
    Team seen = enemies;
    if (plan.messages.isMirrored)
        std::for_each(seen.begin(), seen.end(), mirror);
    player.sendList(plan.messages.ownDispatch, own);
    player.sendList(plan.messages.enemyDispatch, seen);
}

void Battles::begin(const std::vector<DeployedHero>& team)
{
    if (enemies.empty() || start != 0) // nobody was met, or the battle runs already
        return;
    if (!team.empty())
        own = makeOwnTeam(team);
    if (own.empty())
        own = makeOwnTeam({});
    player.sendList(plan.messages.ownDeploy, own);
    player.sendList(plan.messages.enemyDeploy, enemies);
    start = player.now();
    played = 0;
    player.send(S2CBattleStart { .kind = plan.kind, .startTime = start });
}

void Battles::giveUp(bool isTold)
{
    if (start == 0)
        return;
    if (isTold) {
        for (DeployHeroItem& troop : own)
            troop.life = 0;
        finish();
    }
    start = 0;
    enemies.clear();
}

// --- Playing ---

void Battles::tick()
{
    while (start != 0 && start + played < player.now())
        play(++played);
}

void Battles::order(const DeployHeroItem& troop, TroopOrder command, int targetId) const
{
    const BoardCell cell { troop.column, troop.row };
    player.send(S2CTroopCommand { .troopId = troop.troopId,
        .command = command,
        .current = cell,
        .next = cell,
        .goal = { -1, -1 },
        .targetId = targetId });
}

void Battles::hit(Team& team, int percent, bool isCritical)
{
    for (DeployHeroItem& troop : team) {
        const int damage = std::min(troop.life, troop.maxLife * percent / 100);
        if (damage == 0)
            continue;
        troop.life -= damage;
        player.send(S2CTroopDamage {
            .troopId = troop.troopId, .damage = damage, .life = troop.life, .isCritical = isCritical });
    }
}

void Battles::play(int second)
{
    const bool isWon = own.size() > 1 || plan.kind == kWatchedBattle;
    player.send(S2CBattleValue { .id = 31, .value = std::min(kFullMorale, second * 6) });
    Team& winners = isWon ? own : enemies;
    Team& losers = isWon ? enemies : own;
    for (const BattleStep& step : kRecord) {
        if (step.second != second)
            continue;
        switch (step.act) {
        case BattleStep::kWalk:
            for (Team* team : { &own, &enemies })
                for (DeployHeroItem& troop : *team) {
                    troop.column += team == &own ? 1 : -1;
                    order(troop, kTroopWalk);
                }
            break;
        case BattleStep::kAttack:
            for (size_t i = 0; i < std::max(own.size(), enemies.size()); ++i) {
                const DeployHeroItem& mine = own[i % own.size()];
                const DeployHeroItem& other = enemies[i % enemies.size()];
                order(mine, kTroopAttack, other.troopId);
                order(other, kTroopAttack, mine.troopId);
            }
            break;
        case BattleStep::kHit:
        case BattleStep::kCritical:
            hit(winners, step.winnerLoss, false);
            hit(losers, step.loserLoss, step.act == BattleStep::kCritical);
            break;
        case BattleStep::kCheer:
            player.send(S2CTroopBuff { .troopId = winners.front().troopId, .buffId = 1 });
            player.send(S2CTroopSkill { .troopId = winners.front().troopId, .skillId = 1 });
            break;
        case BattleStep::kHeal:
            for (DeployHeroItem& troop : winners) {
                const int amount = std::min(troop.maxLife - troop.life, troop.maxLife / 20);
                troop.life += amount;
                player.send(S2CTroopRemedy { .troopId = troop.troopId, .amount = amount, .life = troop.life });
            }
            break;
        case BattleStep::kFall:
            for (const DeployHeroItem& troop : losers)
                order(troop, kTroopDeath);
            for (const DeployHeroItem& troop : winners)
                order(troop, kTroopWin);
            break;
        case BattleStep::kEnd:
            finish();
            start = 0;
            enemies.clear();
            return;
        }
    }
}

BattleOutcome Battles::makeOutcome() const
{
    BattleOutcome outcome {};
    for (int side = 0; side < 2; ++side)
        for (const DeployHeroItem& troop : side == 0 ? own : enemies) {
            BattleHeroStat& heroes = outcome.heroes[side];
            heroes.heroes[heroes.count++]
                = { troop.heroType, troop.grade, troop.level, troop.tactic, troop.maxLife, troop.life };
            outcome.fightings[side] += troop.fighting;
            outcome.troops[side].deployed += troop.maxLife;
            outcome.troops[side].injured += (troop.maxLife - troop.life) / 2;
            outcome.troops[side].dead += (troop.maxLife - troop.life) / 2;
            if (heroes.count == 5)
                break;
        }
    return outcome;
}

void Battles::finish()
{
    const bool won = std::any_of(own.begin(), own.end(), [](const DeployHeroItem& troop) { return troop.life > 0; });
    const int result = won ? 0 : 1, grade = won ? 2 : 0;
    const AwardExtEntry award { .type = 1, .awardId = 2, .count = 500 };
    BattleOutcome outcome = makeOutcome();
    if (won && plan.kind != kWatchedBattle) {
        outcome.awards[0] = award;
        outcome.awardCount = 1;
        player.earn(award.awardId, award.count);
    }
    const int deadline = player.now() + 30;
    switch (plan.kind) {
    case kCaptureBattle:
    case kVersusBattle:
        player.send(S2CCountryBattleFinish { .id = plan.kind == kCaptureBattle ? 124 : 340,
            .result = result,
            .outcome = outcome,
            .streak = 1,
            .deadline = deadline });
        break;
    case kBarbarianBattle:
        player.send(
            S2CCountryBanditBattleFinish { .result = result, .playerId = player.role.playerId, .outcome = outcome });
        break;
    case kContendBattle: {
        S2CContendBattleFinish finish { .portraits = { player.role.portraitId, plan.enemy->portrait },
            .peerages = { player.attributes.peerage, plan.enemy->peerage },
            .contestLevels = { 1, 1 },
            .result = result,
            .outcome = outcome,
            .streak = 1 };
        std::memcpy(finish.names[0], player.role.name, sizeof(player.role.name));
        setField(finish.names[1], plan.enemy->name);
        player.send(finish);
        break;
    }
    case kWatchedBattle: {
        S2CCountryWatcherBattleFinish finish { .camps = { 1, plan.enemy->camp },
            .portraits = { kPeople[0].portrait, plan.enemy->portrait },
            .outcome = outcome,
            .deadline = deadline };
        setField(finish.names[0], kPeople[0].name);
        setField(finish.names[1], plan.enemy->name);
        player.send(finish);
        break;
    }
    default: {
        S2CBattleFinish finish { .kind = plan.kind,
            .result = result,
            .grade = grade,
            .roleExperience = won ? 20 : 0,
            .heroExperience = won ? 50 : 0,
            .awardCount = won };
        finish.awards[0] = won ? award : AwardExtEntry {};
        player.send(finish);
    }
    }
    if (plan.finished)
        plan.finished(won, grade);
}

void Battles::castSkill(const Request& request)
{
    if (start == 0 || enemies.empty())
        return;
    player.send(S2CSkillCast { .heroId = request.word(1), .targetId = enemies.front().troopId });
    hit(enemies, 5, true);
}

void Battles::setAutoSkill(const Request& request)
{
    player.send(S2CBattleValue { .id = 35, .value = request.word(1) });
}

// --- Watching ---

void Battles::watch(const Request& request)
{
    plan = { .kind = kWatchedBattle };
    start = 0;
    own = teamOf(kPeople[0]);
    for (DeployHeroItem& troop : own) {
        troop.column = 2;
        troop.troopId -= 50;
    }
    enemies = teamOf(*plan.enemy);
    S2CWatchLayout layout { .watchSide = 2,
        .camps = { kPeople[0].camp, plan.enemy->camp },
        .ownerIds = { kPeople[0].id, plan.enemy->id },
        .isOnline = { 1, 1 },
        .portraits = { kPeople[0].portrait, plan.enemy->portrait },
        .battleKind = kCaptureBattle };
    setField(layout.names[0], kPeople[0].name);
    setField(layout.names[1], plan.enemy->name);
    player.send(layout);
    accept(request);
    player.sendListWith(std::array { 128, 0, 0 }, own);
    player.sendListWith(std::array { 128, 1, 0 }, enemies); // the second side loads the board
}

void Battles::beginWatched(const Request& request)
{
    if (plan.kind != kWatchedBattle || enemies.empty())
        return refuse(request);
    accept(request);
    start = player.now();
    played = 0;
    player.send(S2CBattleStart { .kind = kCaptureBattle, .startTime = start });
}

void Battles::cheer(const Request& request)
{
    accept(request);
    player.send(S2CCountryWatcherInspireNotify { .playerId = player.role.playerId, .bonus = 5 });
}

} // namespace sample
