#pragma once

#include "Game/Protocol/BattleRecords.h"
#include "sample/server/Feature.h"
#include "sample/server/People.h"

namespace sample {

/// Battles, played back from one stored record, whoever fights. The player wins unless a single hero goes alone.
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
    struct Plan {
        BattleKind kind = kStageBattle;
        const Person* enemy = &kPeople[3];
        std::vector<DeployHeroItem> enemies; // empty: the enemy's own team
        std::function<void(bool won, int grade)> finished;
        Messages messages;
    };

    explicit Battles(Player& owner);
    void tick() override;

    /// Tells the teams, so that the client loads the board.
    void prepare(Plan newPlan, const std::vector<DeployedHero>& team = {});
    /// The team stands: the battle begins.
    void begin(const std::vector<DeployedHero>& team = {});
    /// The player gives up. Only some kinds tell the result of it.
    void giveUp(bool isTold);

    void castSkill(const Request& request);
    void setAutoSkill(const Request& request);
    void watch(const Request& request);
    void beginWatched(const Request& request);
    void leaveWatched(const Request&) { giveUp(false); }
    void cheer(const Request& request);

    /// A hero of a computer's team.
    static DeployHeroItem makeEnemy(int heroType, int level, int grade, int row, int column);

private:
    using Team = std::vector<DeployHeroItem>;

    Team makeOwnTeam(const std::vector<DeployedHero>& team) const;
    static Team teamOf(const Person& person);
    void play(int second);
    void walk(const DeployHeroItem& troop, int cells) const;
    void order(const DeployHeroItem& troop, TroopOrder command, int targetId = 0) const;
    void hit(Team& team, int percent, bool isCritical);
    void finish();
    BattleOutcome makeOutcome() const;

    Plan plan;
    Team own;
    Team enemies;
    int start = 0; // 0 while no battle runs
    int played = 0; // seconds of the record
};

/// The heroes of a request: their count stands in this word, they behind it.
std::vector<DeployedHero> heroesOf(const Request& request, int countWord);

} // namespace sample
