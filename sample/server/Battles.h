#pragma once

#include "sample/server/Feature.h"
#include "sample/server/Fight.h"
#include "sample/server/People.h"

struct CountrySlotHero;

namespace sample {

/// Battles of every kind: the teams before the fight, and the result after it. The player is the first side,
/// unless he defends.
class Battles final : public Feature {
public:
    /// The ids of the records that bring the two teams: when the battle is loaded, and when it begins.
    struct Messages {
        int ownDispatch = 22;
        int enemyDispatch = 23;
        int ownDeploy = 24;
        int enemyDeploy = 25;
        bool isMirrored = false; // the first list of the enemies shows them as they see themselves
    };
    /// What a victory brings.
    struct Spoils {
        Goods goods = { coin(500) };
        int roleExperience = 0;
        int heroExperience = 0; // for each of the team
    };
    /// Where a battle for a slot stands in its row of battles.
    struct Siege {
        int guards = 3; // to be beaten, one after the other
        int quartered = 2;
        int streak = 1; // the attacker's victories, if he wins this one
        int end = 0; // BattleEnd of a victory, if it has one
    };
    struct Plan {
        BattleKind kind = kStageBattle;
        const Person* enemy = &kPeople[3];
        bool isDefence = false; // of what the player has on the world map
        int enemyCamp = 0; // on the versus map, where sides fight and not countries
        std::vector<DeployHeroItem> enemies; // empty: the enemy's own team
        std::function<void(bool won, int grade)> finished;
        Messages messages;
        Spoils spoils;
        Siege siege;
        const Person* attacker = nullptr; // of a watched battle, or one in which the player defends
        BattleKind watchedKind = kCaptureBattle;
        Goods forWatching; // whoever wins
        Team lent; // fights in place of the player's own heroes
        std::function<void()> abandoned; // he has left a running battle, which has no result then
    };

    explicit Battles(Player& owner);
    void tick() override;

    /// Tells the teams, so that the client loads the board.
    void prepare(Plan newPlan, const std::vector<DeployedHero>& team = {});
    /// The team stands: the battle begins.
    void begin(const std::vector<DeployedHero>& team = {});
    /// The plan's attacker stands on the board already; the battle begins with beginDefence().
    void prepareDefence(Plan newPlan);
    void beginDefence(const Request& request);
    /// The plan's attacker against its enemy, before the player's eyes.
    void prepareWatched(Plan newPlan);
    /// The player gives up. Only some kinds tell the result of it.
    void giveUp(bool isTold);
    bool isFighting() const { return fight.has_value(); }
    /// Somebody was met, and it is the player's to begin.
    bool canBegin() const { return !enemies.empty() && !fight && !plan.attacker; }
    BattleKind getKind() const { return plan.kind; }

    /// Victories without a battle: tells the team, then the result of each for as long as `next` brings spoils.
    void sweep(
        BattleKind kind, const std::vector<DeployedHero>& team, const std::function<std::optional<Spoils>()>& next);

    void castSkill(const Request& request);
    void setAutoSkill(const Request& request);
    void watch(const Request& request);
    void beginWatched(const Request& request);
    void leaveWatched(const Request&) { giveUp(false); }
    void awaitNextWatched(const Request&);
    void leaveNextWatched(const Request&) { isAwaitingNext = false; }

    /// The player has gone in the middle of a battle. It is over when he comes again.
    void playOut();

    /// A hero of a computer's team.
    static DeployHeroItem makeEnemy(int heroType, int level, int grade, int row, int column);
    /// The heroes with whom somebody fights. The windows before the battle show the same.
    static Team teamOf(const Person& person);
    /// Into a record's places; returns how many they take.
    static int show(const Team& team, std::span<CountrySlotHero> places);
    /// Who attacks the player's posts and marches, where he may have a single hero, brings one himself.
    static Team raidersOf(const Person& person) { return { makeEnemy(leaderOf(person), 12, 3, 1, 8) }; }

private:
    Team makeOwnTeam(const std::vector<DeployedHero>& team) const;
    static Team attackersOf(const Person& person);
    int playersSide() const { return plan.attacker && plan.kind != kWatchedBattle ? 1 : 0; }
    Person self(const std::string& name) const;
    void equip(Team& team);
    void startFight(BattleKind kind);
    void playUntil(int time);
    void playBandits();
    void showWatched(const Person& attacker, const Person& defender, int streak);
    void showSides(const Person& attacker, const Person& defender); // to those who watch, or fight in front of them
    int campOf(const Person& person) const;
    int sideOfPlayer(const Person& attacker, const Person& defender) const;
    void watchNext();
    void finish();
    void grant(const Spoils& spoils);
    void loseSoldiers();
    void tellResult(bool won, const Spoils& spoils);
    void tellSides(bool won);
    void report(bool won) const;
    BattleOutcome makeOutcome() const;

    Plan plan;
    Team own; // the first side
    Team enemies; // the second
    std::optional<FightRules> rules; // read for the first battle
    std::optional<Fight> fight; // while a battle runs
    int start = 0; // of the fight
    BattleOutcome outcome {};
    bool canGoOn = false; // the watched battle is one for a slot
    int nextWatchedAt = 0; // while the attacker of a watched capture fights on
    bool isAwaitingNext = false;
    std::vector<S2CBanditDamagePlayerDamage> hunters; // of bandits: the player first
};

/// The heroes of a request: their count stands in this word, they behind it.
std::vector<DeployedHero> heroesOf(const Request& request, int countWord);

/// The chosen heroes of the player's; without any the first five.
Team troopsOf(const Player& player, const std::vector<DeployedHero>& team);

/// The player's own, which raises his level.
void gainExperience(Player& player, int experience);

} // namespace sample
