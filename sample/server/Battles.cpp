/*
 * Carries one battle at a time from its plan to its result. prepare, prepareDefence and
 * prepareWatched store the plan, drop any running fight and send both teams; begin, beginDefence
 * and beginWatched then start the fight. tick plays the seconds that have passed, and finish draws
 * the outcome, grants the spoils, tells the result, mails a report and calls the plan's callback.
 * The teams own and enemies stand for the first and second side, not for the player and his foe:
 * in a defence his troops are in enemies, and in a watched battle neither team is his.
 */
#include "sample/server/Battles.h"

#include "Game/Data/PlayerTables.h"
#include "Game/Protocol/MailRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Protocol/VersusRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/Buildings.h"
#include "sample/server/Cities.h"
#include "sample/server/Contest.h"
#include "sample/server/Deeds.h"
#include "sample/server/Fronts.h"
#include "sample/server/Growth.h"
#include "sample/server/Heroes.h"
#include "sample/server/Letters.h"
#include "sample/server/Nation.h"
#include "sample/server/Power.h"
#include "sample/server/Watchers.h"

#include <limits>

namespace sample {

static constexpr Answer<Battles> kAnswers[] = {
    { 8, &Battles::castSkill },
    { 9, &Battles::setAutoSkill },
    { 143, &Battles::watch },
    { 145, &Battles::watch },
    { 146, &Battles::watch },
    { 148, &Battles::beginWatched },
    { 149, &Battles::leaveWatched },
    { 154, &Battles::awaitNextWatched },
    { 155, &Battles::leaveNextWatched },
    { 431, &Battles::watch },
};
static const RegisterFeature<Battles> kRegistration(kAnswers);

Battles::Battles(Player& owner)
    : Feature(owner)
{
}

// Reads a count and then three words for each hero: id, row and column. With countWord 1 the first
// hero is in words 2 to 4, the second in 5 to 7. The clamp keeps a wild count from reading more
// than five.
std::vector<DeployedHero> heroesOf(const Request& request, int countWord)
{
    std::vector<DeployedHero> heroes;
    for (int i = 0; i < std::clamp(request.word(countWord), 0, 5); ++i) {
        const int first = countWord + 1 + 3 * i;
        heroes.push_back({ request.word(first), request.word(first + 1), request.word(first + 2) });
    }
    return heroes;
}

static bool hasWatchers(BattleKind kind)
{
    // For these kinds begin opens the watchers' layout and playUntil passes on each second. Both
    // ask here, so the layout is open before the first second is played.
    static constexpr BattleKind kWatchable[] = { kCaptureBattle, kConvoyBattle, kTransferBattle, kGatherBattle,
        kContendBattle, kVersusBattle, kEncampBattle, kWatchedBattle };
    return std::ranges::count(kWatchable, kind) > 0;
}

// --- Teams ---

DeployHeroItem Battles::makeEnemy(int heroType, int level, int grade, int row, int column)
{
    static constexpr int kFirstTroop = 100;
    // The place makes the ids unique within a team: row 1, column 10 gives 3 + 1 + 1 = 5, hence
    // hero 1000005 and troop 105. Rows 0 to 2 yield places 1 to 9. Two troops in the same row
    // whose columns differ by a multiple of 3 would share their ids.
    const int life = armyOf(heroType, level, grade), place = row * 3 + column % 3 + 1;
    return { .heroId = 1'000'000 + place,
        .heroType = heroType,
        .grade = grade,
        .level = level,
        .soldierLevel = 1,
        .fighting = computersPowerAt(level),
        .troopId = kFirstTroop + place,
        .soldiers = 16,
        .maxLife = life,
        .life = life,
        .row = row,
        .column = column,
        .scaleId = 1 };
}

/// Four heroes of his camp, who share his power: two in front, and the archers behind.
Team Battles::teamOf(const Person& person)
{
    const int first = firstHeroOf(person.camp), level = person.level * 2;
    Team team = { makeEnemy(first, level, 5, 0, 8), makeEnemy(first + 1, level - 1, 4, 1, 10),
        makeEnemy(first + 2, level - 2, 4, 2, 8), makeEnemy(first + 3, level - 3, 4, 1, 9) };
    team[0].tactic = 1;
    // The first hero takes what the rounding leaves, so the shares add up to the person's power
    // exactly. With a team power of 900, three others of 200 and a person of 1000, each of the
    // three gets 222 and the first 334. The team's power is read once, before the loop overwrites
    // the parts it is made of.
    int left = person.fighting;
    for (const int whole = powerOf(team); DeployHeroItem & troop : std::span(team).subspan(1))
        left -= troop.fighting = static_cast<int>(int64_t { troop.fighting } * person.fighting / whole);
    team[0].fighting = left;
    return team;
}

// Fills at most as many places as there are and returns how many it filled; the rest are left as
// they were.
int Battles::show(const Team& team, std::span<CountrySlotHero> places)
{
    size_t count = 0;
    for (const DeployHeroItem& hero : team)
        if (count < places.size())
            places[count++] = { hero.heroType, hero.grade, hero.level, hero.tactic, 1.F };
    return static_cast<int>(count);
}

/// The same on the first side.
Team Battles::attackersOf(const Person& person)
{
    Team team = teamOf(person);
    for (DeployHeroItem& troop : team) {
        mirror(troop);
        // Keeps the ids of the two sides apart: places 1 to 9 give troops 51 to 59 here and 101 to
        // 109 on the second side.
        troop.heroId -= 50;
        troop.troopId -= 50;
    }
    return team;
}

Person Battles::self(const std::string& name) const
{
    return { player.role.playerId, name.c_str(), player.role.portraitId, player.role.camp };
}

void Battles::equip(Team& team)
{
    // The rules are made at the first use and kept. startFight and grant read them without a
    // check, so some team must have been equipped before either runs.
    if (!rules)
        rules.emplace();
    for (DeployHeroItem& troop : team)
        rules->equip(troop);
}

/// Those of them that the team names, at its places; all for a team that names nobody.
static Team placeLent(const Team& lent, const std::vector<DeployedHero>& team)
{
    Team troops;
    // Works on copies, so the plan's lent team keeps its places and can be placed anew when begin
    // brings another line-up. The result follows the order of the lent team, not that of the
    // request.
    for (DeployHeroItem troop : lent) {
        const auto placed = std::ranges::find(team, troop.heroId, &DeployedHero::heroId);
        if (placed == team.end())
            continue;
        troop.row = std::clamp(placed->row, 0, 2);
        troop.column = std::clamp(placed->column, 0, 2);
        troops.push_back(troop);
    }
    return troops.empty() ? lent : troops;
}

// Reads plan.lent, so the new plan has to be stored before this is called.
Team Battles::makeOwnTeam(const std::vector<DeployedHero>& team) const
{
    if (plan.lent.empty())
        return troopsOf(player, team);
    Team troops = placeLent(plan.lent, team);
    addRelations(troops);
    return troops;
}

Team troopsOf(const Player& player, const std::vector<DeployedHero>& team)
{
    Team troops;
    Bag<HeroEntry>& heroes = player.find<Heroes>()->all();
    const auto add = [&](const HeroEntry& hero, int row, int column) {
        // makeEnemy supplies the common fields; the id, power, life and troop number are then
        // replaced by those of the hero himself.
        DeployHeroItem troop = Battles::makeEnemy(hero.heroType, hero.level, hero.grade, row, column);
        troop.heroId = hero.heroId;
        troop.tactic = hero.tactic;
        troop.fighting = powerOf(hero);
        troop.maxLife = hero.armyCapacity;
        // A hero without soldiers still takes the field with one, so no troop starts out dead.
        troop.life = std::max<int>(hero.soldiers, 1);
        troop.troopId = static_cast<int>(troops.size()) + 1;
        troops.push_back(troop);
    };
    // Ids that the player does not own are skipped, so a team of unknown ids comes back empty. The
    // default line-up below is only for a request that names nobody.
    for (const auto& [id, row, column] : team)
        if (const HeroEntry* hero = heroes.find(id))
            add(*hero, std::clamp(row, 0, 2), std::clamp(column, 0, 2));
    for (const HeroEntry& hero : heroes)
        if (team.empty() && troops.size() < 5)
            add(hero, static_cast<int>(troops.size() % 3), troops.size() < 3 ? 2 : 1);
    addRelations(troops);
    return troops;
}

void Battles::prepare(Plan newPlan, const std::vector<DeployedHero>& team)
{
    // The plan comes first, since everything below reads it. The old fight is dropped without a
    // result, and the callbacks of the old plan are not called.
    plan = std::move(newPlan);
    if (plan.kind != kContendBattle)
        leaveContest(player);
    player.find<Cities>()->goToBattle();
    fight.reset();
    isAwaitingNext = false;
    own = makeOwnTeam(team);
    // A plan must bring either a ready team or a person to make one from; without the team, enemy
    // is dereferenced.
    enemies = plan.enemies.empty() ? teamOf(*plan.enemy) : plan.enemies;
    if (plan.kind == kBanditBattle)
        enemies.front().reviveCount = 1; // their chief
    equip(own);
    equip(enemies);
    // Only the copy that is sent gets mirrored. The fight goes on using the enemies where they
    // stand.
    Team seen = enemies;
    if (plan.messages.isMirrored)
        std::for_each(seen.begin(), seen.end(), mirror);
    player.sendList(plan.messages.ownDispatch, own);
    player.sendList(plan.messages.enemyDispatch, seen);
}

void Battles::begin(const std::vector<DeployedHero>& team)
{
    if (!canBegin())
        return;
    // An empty request keeps the team from prepare. If it names only heroes that he does not own,
    // the next check falls back on the default line-up.
    if (!team.empty())
        own = makeOwnTeam(team);
    if (own.empty())
        own = makeOwnTeam({});
    equip(own);
    // A watchable kind needs plan.enemy even when the plan brings its own enemies, because the
    // layout shows that person. The name's temporary string lives until showSides has returned.
    if (hasWatchers(plan.kind))
        showSides(self(std::string(engine::fieldText(player.role.name))), *plan.enemy);
    player.sendList(plan.messages.ownDeploy, own);
    player.sendList(plan.messages.enemyDeploy, enemies);
    startFight(plan.kind);
    // The fight exists only since startFight, so this cannot move up. The player's side waits for
    // his castSkill until setAutoSkill says otherwise.
    fight->sides[0].isAutomatic = false;
}

// The player stands on the second side here: own takes the attacker's troops and enemies takes
// his. Code that wants his side must ask playersSide instead of assuming 0.
void Battles::prepareDefence(Plan newPlan)
{
    plan = std::move(newPlan);
    leaveContest(player);
    player.find<Cities>()->goToBattle();
    fight.reset();
    isAwaitingNext = false;
    own = attackersOf(*plan.attacker);
    enemies = makeOwnTeam({});
    // makeOwnTeam places troops for the first side, so his have to be turned round. The attackers
    // were already turned by attackersOf.
    std::ranges::for_each(enemies, mirror);
    equip(own);
    equip(enemies);
    showSides(*plan.attacker, self(std::string(engine::fieldText(player.role.name))));
    player.sendListWith(std::array<int32_t, 4> { 216, plan.kind, 0, 0 }, own);
    player.sendListWith(std::array<int32_t, 4> { 216, plan.kind, 1, 0 }, enemies); // the second side loads the board
}

void Battles::beginDefence(const Request& request)
{
    // finish and giveUp empty the enemies, so an ended defence cannot be started again without a
    // new prepareDefence. A second request during the fight is refused too.
    if (playersSide() != 1 || enemies.empty() || fight)
        return refuse(request);
    accept(request);
    startFight(plan.kind);
    fight->toldSide = 1;
    fight->sides[1].isAutomatic = false;
}

// With isTold the surrender runs through finish, with its result, losses and finished callback.
// Without it the fight vanishes silently and only abandoned is called. Before a fight has begun,
// neither does anything.
void Battles::giveUp(bool isTold)
{
    if (!fight)
        return;
    if (isTold) {
        fight->surrender(playersSide());
        return finish();
    }
    fight.reset();
    enemies.clear();
    if (plan.abandoned)
        plan.abandoned();
}

// --- Playing ---

void Battles::startFight(BattleKind kind)
{
    player.find<Cities>()->goToBattle(); // it may have been prepared while he was opening the map
    start = player.now();
    fight.emplace(player, *rules, own, enemies);
    player.send(S2CBattleStart { .kind = kind, .startTime = start });
}

void Battles::tick()
{
    // The next watched battle replaces the plan first; showing it also clears isAwaitingNext, so
    // this happens once per wait.
    if (isAwaitingNext && player.now() >= nextWatchedAt)
        watchNext();
    playUntil(player.now());
}

void Battles::playOut()
{
    isAwaitingNext = false;
    // With no limit in time the loop runs until finish drops the fight.
    playUntil(std::numeric_limits<int>::max());
}

void Battles::playUntil(int time)
{
    // Catches up on all seconds since the last tick: started at 100 and called at 103, it plays
    // until three have been played. finish resets the fight, which also ends the loop.
    while (fight && start + fight->getSecond() < time) {
        fight->playSecond();
        // The last second is passed on before finish takes the fight away.
        if (plan.kind == kBanditBattle)
            playBandits();
        else if (hasWatchers(plan.kind))
            player.find<Watchers>()->playSecond(*fight);
        if (fight->isOver())
            finish();
    }
}

/// Others hunt the same bandits, and the bandits call for help.
void Battles::playBandits()
{
    static constexpr int kHelpSecond = 10, kHelper = 923;
    static constexpr const Person* kOthers[] = { &kPeople[0], &kPeople[3], &kPeople[5] };
    const int second = fight->getSecond();
    // Runs after the first second has been played and fills hunters, which the lines at the end
    // index in every later second. The player is hunter 0 there, but last in the ranking that is
    // sent.
    if (second == 1) {
        std::vector<BanditDamagePlayer> ranking;
        hunters = { { .playerId = player.role.playerId, .camp = player.role.camp } };
        for (const Person* other : kOthers) {
            hunters.push_back({ .playerId = other->id, .camp = other->camp });
            setField(ranking.emplace_back(BanditDamagePlayer { other->id, other->portrait }).name, other->name);
        }
        ranking.push_back({ player.role.playerId, player.role.portraitId });
        std::memcpy(ranking.back().name, player.role.name, sizeof(ranking.back().name));
        player.sendList(238, ranking);
        player.send(S2CBanditCampDamage {});
    }
    if (second == kHelpSecond) {
        DeployHeroItem helper = makeEnemy(kHelper, enemies.front().level, 1, 3, 10); // with ids that no cell gives
        // The helper has as much life as the chief had when whole, not what he has left.
        helper.maxLife = helper.life = enemies.front().maxLife;
        fight->summon(1, helper);
    }
    // Keeps the running total and sends the hunter only when something was added. New kills
    // therefore travel with the next hit.
    const auto tellHit = [this](S2CBanditDamagePlayerDamage& hunter, int damage) {
        hunter.delta = damage;
        hunter.damage += damage;
        if (damage > 0)
            player.send(hunter);
    };
    hunters[0].kills = fight->sides[0].kills;
    // The fight gives the total damage, so what was already told is taken off: 500 dealt and 420
    // told make a hit of 80.
    tellHit(hunters[0], fight->sides[0].damage - hunters[0].damage);
    // One of the others hits each second, in turn, for 2 to 9. In second 4 it is hunter 2, with 2
    // + 148 % 8 = 6.
    tellHit(hunters[1 + second % std::size(kOthers)], 2 + second * 37 % 8); // of a few hundred soldiers
}

/// Most of those who fall are on their feet again after the battle.
static int injuredOf(int fallen) { return fallen / 5; }

/// Nobody dies where the result has no place to say so.
static int deadOf(int fallen, BattleKind kind)
{
    static constexpr BattleKind kDeadly[] = { kCaptureBattle, kVersusBattle, kWatchedBattle };
    // The division rounds down, so in a deadly battle 100 fallen mean 5 dead and fewer than 20
    // mean none.
    return std::ranges::count(kDeadly, kind) > 0 ? fallen / 20 : 0;
}

/// Of those who were deployed; who came to their help later does not count.
BattleOutcome Battles::makeOutcome() const
{
    BattleOutcome made {};
    // All get up again after the contest, which is an exercise, and after a robbery, whose result names no wounded.
    const bool isExercise
        = plan.kind == kContendBattle || plan.kind == kConvoyBattle || plan.watchedKind == kContendBattle;
    for (int side = 0; side < 2; ++side)
        for (size_t i = 0; const DeployHeroItem& came : side == 0 ? own : enemies) {
            // Pairs each deployed troop with its state at the end by position, so the fight must
            // list the deployed troops first and in the same order. Troops summoned later come
            // after them and are not reached.
            const DeployHeroItem left = fight->teamOf(side)[i++];
            BattleHeroStat& heroes = made.heroes[side];
            heroes.heroes[heroes.count++]
                = { left.heroType, left.grade, left.level, left.tactic, left.maxLife, left.life };
            made.fightings[side] += left.fighting;
            // Counts the soldiers he came with, not the room he has for them, so that losses and
            // strength share one basis.
            made.troops[side].deployed += came.life;
            if (!isExercise) {
                made.troops[side].injured += injuredOf(came.life - left.life);
                made.troops[side].dead += deadOf(came.life - left.life, plan.kind);
            }
            if (heroes.count == 5)
                break;
        }
    return made;
}

// --- Results ---

static constexpr int kAllStarsGrade = 2;

/// Into a record's five places; returns how many they take.
static int listAwards(const Goods& goods, AwardExtEntry (&places)[5])
{
    // Only the record is cut to five. grant still gives all the goods, so a sixth is received
    // without being listed.
    const size_t count = std::min(goods.size(), std::size(places));
    for (size_t i = 0; i < count; ++i)
        places[i] = { goods[i].type, goods[i].awardId, goods[i].count, 0 };
    return static_cast<int>(count);
}

void gainExperience(Player& player, int experience)
{
    static const std::vector<RoleLevelConfig> levels = readTable<RoleLevelConfig>();
    S2CPlayerAttribute& role = player.attributes;
    // Experience counts within the level, and one gain may cross several. If levels 1 and 2 ask
    // 100 and 150 and level 3 more than 20, a gain of 270 from nothing ends at level 3 with 20. At
    // the last level there is no next row, so experience just piles up.
    role.experience += experience;
    while (findRow(levels, role.level + 1) && role.experience >= findRow(levels, role.level)->exp) {
        role.experience -= findRow(levels, role.level)->exp;
        player.send(S2CPlayerValue { .id = 7, .value = ++role.level });
    }
    player.send(S2CPlayerValue { .id = 8, .value = role.experience });
}

/// Before the result is told: its panel shows the gain against what the heroes have now.
void Battles::grant(const Spoils& spoils)
{
    player.give(spoils.goods);
    if (spoils.roleExperience > 0)
        gainExperience(player, spoils.roleExperience);
    Heroes& heroes = *player.find<Heroes>();
    // A troop whose id is not in the player's bag gets no experience. The new experience is
    // settled before raise is called on the hero.
    for (const DeployHeroItem& troop : own)
        if (HeroEntry* hero = spoils.heroExperience > 0 ? heroes.all().find(troop.heroId) : nullptr) {
            hero->experience += spoils.heroExperience;
            Growth::get().settle(*hero, *findRow(rules->heroes, hero->heroType));
            heroes.raise(*hero, 0, 0);
        }
}

/// The injured go to the hospital, as far as it has beds.
void Battles::loseSoldiers()
{
    static constexpr int kInjured = 16;
    Heroes& heroes = *player.find<Heroes>();
    // Compares what own brought with what the outcome says is left, so makeOutcome must have run
    // and own must be unchanged. A capture with 100 fallen takes 20 injured and 5 dead from the
    // hero; the other 75 stay with him.
    for (size_t i = 0; i < own.size() && i < std::size(outcome.heroes[0].heroes); ++i)
        if (const int fallen = own[i].life - outcome.heroes[0].heroes[i].life; fallen > 0)
            heroes.loseSoldiers(own[i].heroId, injuredOf(fallen) + deadOf(fallen, plan.kind));
    // The beds already taken count first: with 50 beds, 30 patients and 40 newly injured, 20 are
    // taken in. An overfull hospital gives a negative number, which the clamp turns into none.
    const int freeBeds = player.find<Buildings>()->sumOf(kHospitalBeds) - player.attributes.injuredSoldiers;
    player.earn(kInjured, std::clamp<int>(freeBeds, 0, outcome.troops[0].injured));
}

// Wins battles without fighting them. next is asked until it returns nothing, so it must come to
// an end; each answer is granted and told as a victory. The plan holds only the kind, and neither
// countBattle nor a finished callback runs.
void Battles::sweep(
    BattleKind kind, const std::vector<DeployedHero>& team, const std::function<std::optional<Spoils>()>& next)
{
    plan = { .kind = kind };
    own = makeOwnTeam(team);
    equip(own);
    player.sendList(plan.messages.ownDeploy, own);
    while (const std::optional<Spoils> spoils = next()) {
        grant(*spoils);
        tellResult(true, *spoils);
    }
}

static void countBattle(Player& player, BattleKind kind, bool won)
{
    static constexpr int kExploitsOfVictory = 5;
    // An arena fight counts even when it is lost, so this stands before the check for victory.
    // Watching counts for nothing.
    if (kind == kArenaBattle)
        countDeed(player, Deed::FightInArena);
    if (!won || kind == kWatchedBattle)
        return;
    countDeed(player, Deed::WinBattle);
    if (kind == kBanditBattle)
        countDeed(player, Deed::BeatBandits);
    if (kind == kCaptureBattle || kind == kBanditBattle)
        player.earn(kExploit, kExploitsOfVictory);
}

void Battles::finish()
{
    // The winner and the outcome are both read from the fight, so they must be taken before it is
    // reset below.
    const bool won = fight->isAlive(playersSide());
    // After a defeat or a watched battle the goods are those of plan.forWatching, without any
    // experience.
    const Spoils spoils = won && plan.kind != kWatchedBattle ? plan.spoils : Spoils { .goods = plan.forWatching };
    outcome = makeOutcome();
    outcome.awardCount = listAwards(spoils.goods, outcome.awards);
    fight.reset();
    enemies.clear();
    grant(spoils);
    // The kinds listed get the short result, which names no losses. The others get both teams set
    // side by side, and there the player's heroes lose soldiers unless he only watched or led a
    // lent team.
    switch (plan.kind) {
    case kStageBattle:
    case kFriendBattle:
    case kArenaBattle:
    case kSpecialStageBattle:
    case kConvoyBattle:
    case kNationBattle:
        tellResult(won, spoils);
        break;
    default:
        tellSides(won);
        if (plan.kind != kWatchedBattle && plan.lent.empty())
            loseSoldiers();
    }
    countBattle(player, plan.kind, won);
    report(won);
    // Comes last, so the client already has the result when the callback sends its own news, such
    // as a new place in the arena.
    if (plan.finished)
        plan.finished(won, won ? kAllStarsGrade : 0);
}

void Battles::tellResult(bool won, const Spoils& spoils)
{
    // A result of 0 means victory here, as in the other results and the mail.
    S2CBattleFinish finish { .kind = plan.kind,
        .result = won ? 0 : 1,
        .grade = won ? kAllStarsGrade : 0,
        .roleExperience = spoils.roleExperience,
        .heroExperience = spoils.heroExperience };
    finish.awardCount = listAwards(spoils.goods, finish.awards);
    player.send(finish);
}

/// The mail about a battle on the world map.
void Battles::report(bool won) const
{
    static constexpr int kOldSoldier = 3, kNoCountry = -1; // the bandits' chief
    static constexpr int kCaptured = 0, kHeld = 2, kRobbed = 5; // the last has no place for awards
    static constexpr struct {
        BattleKind kind;
        const char *attack, *defence;
    } kTitles[] = { { kCaptureBattle, "Attack on a place", "Defence of a place" },
        { kConvoyBattle, "Attack on a convoy", "Defence of the convoy" },
        { kTransferBattle, "Attack on a march", "Defence of a march" },
        { kGatherBattle, "Attack on gatherers", "Defence of gatherers" },
        { kEncampBattle, "Attack on a camp", "Defence of a camp" }, { kBanditBattle, "Bandits", "" } };
    // Kinds without a title, the watched battle among them, send no mail.
    const auto title = std::ranges::find(kTitles, plan.kind, [](const auto& row) { return row.kind; });
    if (title == std::end(kTitles))
        return;
    // The outcome is ordered by side of the fight, the mail by own and enemy, hence side and 1 -
    // side below. When the plan names an attacker, he is the enemy to show.
    const int side = playersSide();
    const Person& enemy = plan.attacker ? *plan.attacker : *plan.enemy;
    const bool isPerson = plan.kind != kBanditBattle;
    MailDetailCapture mail { .result = won ? 0 : 1,
        .battleKind = !plan.isDefence ? kCaptured
            : won                     ? kHeld
                                      : kRobbed,
        .ownPortrait = player.role.portraitId,
        .enemyPortrait = isPerson ? enemy.portrait : kOldSoldier,
        .ownCountry = player.role.camp,
        .enemyCountry = isPerson ? enemy.camp : kNoCountry,
        .enemyOfficial = isPerson ? postTypeOf(player, enemy.id) : 0,
        .ownStrength = outcome.fightings[side],
        .enemyStrength = outcome.fightings[1 - side],
        .ownSoldiers = outcome.troops[side].deployed,
        .enemySoldiers = outcome.troops[1 - side].deployed,
        .ownInjured = outcome.troops[side].injured,
        .enemyInjured = outcome.troops[1 - side].injured };
    std::memcpy(mail.ownName, player.role.name, sizeof(mail.ownName));
    setField(mail.enemyName, isPerson ? enemy.name : "Bandits");
    // Spreads the heroes over three parallel columns. makeOutcome stops at five heroes a side,
    // which bounds the index.
    const auto list = [this](int of, auto& types, auto& levels, auto& grades) {
        for (int i = 0; i < outcome.heroes[of].count; ++i) {
            const BattleHeroStat::Hero& hero = outcome.heroes[of].heroes[i];
            types[i] = hero.heroType, levels[i] = hero.level, grades[i] = hero.grade;
        }
    };
    list(side, mail.ownHeroTypes, mail.ownHeroLevels, mail.ownHeroGrades);
    list(1 - side, mail.enemyHeroTypes, mail.enemyHeroLevels, mail.enemyHeroGrades);
    for (int i = 0; i < outcome.awardCount; ++i)
        mail.awards.types[i] = outcome.awards[i].type, mail.awards.ids[i] = outcome.awards[i].awardId,
        mail.awards.counts[i] = outcome.awards[i].count;
    sendReport(player, std::string(plan.isDefence ? title->defence : title->attack) + (won ? ": Won" : ": Lost"),
        won ? "The enemy was beaten." : "The enemy kept the field.", mail);
}

/// The results that set the two teams against each other.
void Battles::tellSides(bool won)
{
    static constexpr int kSecondsToGoOn = 30;
    // The streak is the number of this fight in the siege, and a defeat takes it back by one. With
    // 3 guards, streak 1 and a victory, 2 guards remain, the streak stays 1 and the deadline is 30
    // seconds away. A defeat sends an end and a deadline of 0.
    const int result = won ? 0 : 1, end = won ? plan.siege.end : 0, streak = plan.siege.streak - result;
    const int guards = std::max(plan.siege.guards - plan.siege.streak, 0);
    const bool isFollowed = won && guards > 0 && (plan.kind != kWatchedBattle || canGoOn);
    const int deadline = isFollowed ? player.now() + kSecondsToGoOn : 0;
    if (plan.kind == kBanditBattle) {
        player.send(
            S2CCountryBanditBattleFinish { .result = result, .playerId = player.role.playerId, .outcome = outcome });
    } else if (plan.kind == kContendBattle) {
        S2CContendBattleFinish finish { .portraits = { player.role.portraitId, plan.enemy->portrait },
            .peerages = { player.attributes.peerage, plan.enemy->peerage },
            .contestLevels = { player.attributes.contestLevel, rankedPerson(*plan.enemy, 0).contestLevel },
            .result = result,
            .outcome = outcome,
            .streak = streak };
        std::memcpy(finish.names[0], player.role.name, sizeof(player.role.name));
        setField(finish.names[1], plan.enemy->name);
        player.send(finish);
    } else if (plan.kind == kWatchedBattle) {
        S2CCountryWatcherBattleFinish finish { .winner = result,
            .viewSide = sideOfPlayer(*plan.attacker, *plan.enemy) == 1,
            .end = end,
            .camps = { plan.attacker->camp, plan.enemy->camp },
            .portraits = { plan.attacker->portrait, plan.enemy->portrait },
            .outcome = outcome,
            .guardCount = guards,
            .quarterCount = plan.siege.quartered,
            .streak = streak,
            .deadline = deadline };
        setField(finish.names[0], plan.attacker->name);
        setField(finish.names[1], plan.enemy->name);
        player.send(finish);
        // awaitNextWatched compares this with the clock, so a deadline of 0 means that no further
        // fight follows from this one.
        nextWatchedAt = deadline;
    } else {
        // The versus battle shares this record with the others and differs only in the message id.
        player.send(S2CCountryBattleFinish { .id = plan.kind == kVersusBattle ? 340 : 124,
            .result = result,
            .end = end,
            .outcome = outcome,
            .guardCount = guards,
            .quarterCount = plan.siege.quartered,
            .streak = streak,
            .deadline = deadline });
    }
}

void Battles::castSkill(const Request& request)
{
    if (fight)
        fight->cast(playersSide(), request.word(1));
}

void Battles::setAutoSkill(const Request& request)
{
    // The answer below is sent even when there is no fight or the player only watches; the setting
    // itself then stays untouched.
    if (fight && plan.kind != kWatchedBattle)
        fight->sides[playersSide()].isAutomatic = request.word(1) != 0;
    player.send(S2CBattleValue { .id = 35, .value = request.word(1) });
}

// --- Watching ---

/// No common result answers it: the client takes each for a refusal.
void Battles::watch(const Request& request)
{
    static constexpr int kSlot = 143;
    static constexpr std::pair<int, BattleKind> kKinds[]
        = { { kSlot, kCaptureBattle }, { 145, kTransferBattle }, { 146, kGatherBattle }, { 431, kEncampBattle } };
    const Fronts& fronts = *player.find<Fronts>();
    std::pair<const Person*, const Person*> sides;
    // The message id tells which kind is meant, and its first word which of them. No match leaves
    // both sides null, which the fallback below handles.
    for (const auto& [id, kind] : kKinds)
        if (request.id() == id)
            sides = fronts.sidesOf(kind, request.word(1));
    if (!sides.first || !sides.second) // nobody has told who fights there
        sides = { &fronts.besieger(), &Fronts::defenderAgainst(fronts.besieger(), 1) };
    showWatched(*sides.first, *sides.second, 1);
    // Set after showWatched, which goes through prepareWatched and changes the flag itself. Only
    // the battle for a slot can lead on to the next.
    canGoOn = request.id() == kSlot;
}

void Battles::awaitNextWatched(const Request& request)
{
    static constexpr int kSecondsOfPreparation = 10;
    // A slot still preparing starts a fresh siege with streak 0, but only when no fight runs and
    // no earlier deadline is open. Otherwise the plan of the last watched battle goes on.
    if (const CountrySlot* slot = player.find<Cities>()->findSlot(request.word(1), request.word(2));
        slot && slot->slotState == kSlotPreparing && !fight && nextWatchedAt <= player.now()) {
        const Person& besieger = player.find<Fronts>()->besieger();
        plan = { .kind = kWatchedBattle, .siege = { .streak = 0 }, .attacker = &besieger };
        canGoOn = true;
        nextWatchedAt = player.now() + kSecondsOfPreparation;
    }
    // After a watched victory the deadline from tellSides still lies ahead, so the wait holds with
    // the old streak. When it has passed or was 0, nothing is announced.
    isAwaitingNext = plan.kind == kWatchedBattle && canGoOn && !fight && nextWatchedAt > player.now();
    if (!isAwaitingNext)
        return;
    // watchNext picks the defender with the same streak + 1, so the one announced is the one who
    // fights. After a fresh start that is number 1.
    const Person &attacker = *plan.attacker, &defender = Fronts::defenderAgainst(attacker, plan.siege.streak + 1);
    S2CPreparationLayout next { .playerId = attacker.id,
        .portraits = { attacker.portrait, defender.portrait },
        .officialTypes = { postTypeOf(player, attacker.id), postTypeOf(player, defender.id) },
        .fightings = { attacker.fighting, defender.fighting },
        .startTime = nextWatchedAt };
    setField(next.names[0], attacker.name);
    setField(next.names[1], defender.name);
    player.send(next);
}

/// The teams come first, since they load the board.
void Battles::watchNext()
{
    // The arguments are worked out from the old plan before showWatched replaces it.
    showWatched(*plan.attacker, Fronts::defenderAgainst(*plan.attacker, plan.siege.streak + 1), plan.siege.streak + 1);
    player.send(S2CBattleNotice { .id = 142 });
}

// The plan keeps the addresses of both persons, so they must outlive the battle.
void Battles::showWatched(const Person& attacker, const Person& defender, int streak)
{
    prepareWatched({ .enemy = &defender, .siege = { .streak = streak }, .attacker = &attacker });
}

void Battles::prepareWatched(Plan newPlan)
{
    plan = std::move(newPlan);
    plan.kind = kWatchedBattle;
    // Watching a contest battle does not take the player out of the contest; watching anything
    // else does.
    if (plan.watchedKind != kContendBattle)
        leaveContest(player);
    isAwaitingNext = false;
    // Can only clear the flag: it stays set through a run of capture battles and drops for any
    // other kind.
    canGoOn = canGoOn && plan.watchedKind == kCaptureBattle;
    player.find<Cities>()->goToBattle();
    fight.reset();
    own = attackersOf(*plan.attacker);
    enemies = teamOf(*plan.enemy);
    equip(own);
    equip(enemies);
    showSides(*plan.attacker, *plan.enemy);
    player.sendListWith(std::array { 128, 0, 0 }, own);
    player.sendListWith(std::array { 128, 1, 0 }, enemies); // the second side loads the board
}

int Battles::campOf(const Person& person) const
{
    // In a versus battle the countries do not count: the plan's enemy has the camp the plan gives
    // him, and everybody else has the first. A watched battle has its own plan.kind, so there the
    // person's camp is used.
    if (plan.kind != kVersusBattle)
        return person.camp;
    return person.id == plan.enemy->id ? plan.enemyCamp : kVersusFirstCamp;
}

/// That of his country; in the contest he watches for nobody.
int Battles::sideOfPlayer(const Person& attacker, const Person& defender) const
{
    if (plan.watchedKind == kContendBattle)
        return Watchers::kNeitherSide;
    const int own = plan.kind == kVersusBattle ? kVersusFirstCamp : player.role.camp;
    // The attacker is asked first, so when both are of the player's camp the answer is 0.
    return campOf(attacker) == own ? 0 : campOf(defender) == own ? 1 : Watchers::kNeitherSide;
}

// Reads the plan for camps, sides and kind, so the plan must already be stored. For a watched
// battle the layout names the kind that is being watched.
void Battles::showSides(const Person& attacker, const Person& defender)
{
    S2CWatchLayout layout { .watchSide = sideOfPlayer(attacker, defender),
        .camps = { campOf(attacker), campOf(defender) },
        .ownerIds = { attacker.id, defender.id },
        .isOnline = { 1, plan.attacker != nullptr || plan.kind == kContendBattle },
        .portraits = { attacker.portrait, defender.portrait },
        .battleKind = plan.kind == kWatchedBattle ? plan.watchedKind : plan.kind };
    setField(layout.names[0], attacker.name);
    setField(layout.names[1], defender.name);
    player.find<Watchers>()->open(layout);
}

void Battles::beginWatched(const Request& request)
{
    // Refuses once the battle has ended, since finish empties the enemies; the teams must be shown
    // again first.
    if (plan.kind != kWatchedBattle || enemies.empty())
        return refuse(request);
    accept(request);
    startFight(plan.watchedKind);
    fight->toldSide = -1; // a watcher has no morale
}

} // namespace sample
