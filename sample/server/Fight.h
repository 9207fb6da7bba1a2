#pragma once

#include "Game/Data/BattleTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/BattleRecords.h"
#include "sample/server/Tables.h"
#include "sample/server/Wire.h"

#include <deque>
#include <optional>
#include <utility>

namespace sample {

using Team = std::vector<DeployHeroItem>;

/// The tables that a fight goes by.
struct FightRules {
    /// Gives a troop the speed of its soldiers and the attributes of its hero.
    void equip(DeployHeroItem& troop) const;
    const SoldierConfig* soldiersOf(int heroType) const;

    std::vector<HeroConfig> heroes = readTable<HeroConfig>();
    std::vector<HeroSkillConfig> skills = readTable<HeroSkillConfig>();
    std::vector<SoldierConfig> soldiers = readTable<SoldierConfig>();
    std::vector<TroopBufferConfig> buffs = readTable<TroopBufferConfig>();
};

/// Two teams fight it out, second by second and the same each time, and the client is told what happens.
/// It takes 20 to 40 seconds, and the team with more power wins.
class Fight {
public:
    struct Side {
        int morale = 8; // in quarters
        bool isAutomatic = true; // its heroes cast by themselves, in turn
        int damage = 0; // that it has dealt
        int kills = 0;
        bool hasLeft = false;
        size_t turn = 0;
    };

    Fight(Sender& listener, const FightRules& tables, const Team& first, const Team& second);

    void playSecond();
    int getSecond() const { return now; }
    bool isOver() const { return endsAt > 0 && now >= endsAt; }
    /// Pays for a hero's skill, which is cast with the next second. False when he is dead or the morale lacks.
    bool cast(int side, int heroId);
    /// One more troop, on the last free cell of its side.
    void summon(int side, DeployHeroItem troop);
    void surrender(int side) { sides[side].hasLeft = true; }
    Team teamOf(int side) const; // with the life that they have now
    bool isAlive(int side) const; // or about to be revived, and there

    Side sides[2];
    int toldSide = 0; // whose morale the client hears of

private:
    struct Troop : DeployHeroItem {
        int side = 0;
        const HeroConfig* hero = nullptr;
        const HeroSkillConfig* skill = nullptr;
        int reach = 0; // of archers, on the board
        TroopOrder order = kTroopIdle;
        int targetId = 0;
        float arrival = 0; // when its step ends
        int firstBlow = 0; // of this attack
        int diedAt = 0;
    };
    struct Cast {
        Troop* caster;
        int targetId;
        int second; // of its record; it lands in the next
    };
    struct Buff {
        Troop* troop;
        int id;
        int until;
    };
    struct Effect {
        int style, side, targetStyle, range, buff;
    };

    // Fight.cpp
    Troop& enlist(int side, const DeployHeroItem& item);
    Troop* findTroop(int troopId);
    static float distance(const Troop& from, const Troop& to);
    std::vector<Troop*> living(int side);
    std::vector<Troop*> enemiesByDistance(const Troop& troop);
    bool isFree(BoardCell cell) const;
    static bool reaches(const Troop& troop, BoardCell from, const Troop& enemy);
    std::optional<BoardCell> findStep(const Troop& troop, const Troop& enemy) const;
    void think(Troop& troop);
    void walk(Troop& troop, BoardCell next, const Troop& enemy);
    void command(Troop& troop, TroopOrder order, int targetId);
    int blowOf(const Troop& troop) const;
    void strike();
    void hurt(Troop& troop, int damage, bool isSkill);
    void reviveTheFallen();
    void cheer();

    // FightSkills.cpp
    void showTraits();
    void changeMorale(int side, int quarters);
    int costOf(const Troop& troop) const;
    void castAutomatically(int side);
    void playCasts();
    std::vector<Troop*> targetsOf(Troop& caster, const Effect& effect, int lockedId);
    void land(Troop& caster, const Effect& effect, int lockedId);
    void endBuffs();
    float exposureOf(const Troop& troop) const;

    Sender& client;
    const FightRules& rules;
    std::deque<Troop> troops;
    std::vector<Cast> casts;
    std::vector<Buff> buffs;
    float fullLife[2] {}; // of the teams as they came
    float strength[2] {};
    int now = 0;
    int endsAt = 0; // once a side has won
};

} // namespace sample
