#pragma once

#include <array>
#include <vector>

struct HeroAttribute {
    int force = 0;
    int ruse = 0;
    int lead = 0;
    int total = 0;
    int army = 0; // soldiers that the hero leads
};

/// What a kind of hero is made of; each triple is force, ruse and lead.
struct HeroTalentAttribute {
    std::array<int, 3> level {};
    std::array<float, 3> rate {};
    std::array<int, 3> ratedInit {};
    int ratedInitSum = 0;
    std::array<int, 3> init {};
    std::array<int, 3> grow {};
};

/// Numbers of the constants that more than one place reads by name; the table says what the others mean.
enum init_value_type : int {
    init_value_type_train_time = 3,
    init_value_type_train_gold = 4,
    init_value_type_heal_time = 5,
    init_value_type_heal_gold = 6,
    init_value_type_build_gold = 7,
    init_value_type_research_gold = 8,
    init_value_type_canton_level = 10, // from which a city can become one
    init_value_type_contest_begin = 57, // hours
    init_value_type_contest_end = 58,
    init_value_type_forage_time = 64,
    init_value_type_deploy_limit = 66,
};

/// What the game derives from its hero, item and city tables, and its constants. It keeps nothing itself. Levels,
/// grades, degrees and talents outside of their tables count as 0. Floats are single precision, in the written order.
class Figure {
public:
    static Figure* getInstance();

    /// The constant of that number; 0 when there is none. The client has constants of its own.
    int getInitValue(int number) const;
    int getClientInitValue(int number) const;

    // Heroes. Triples are force, ruse and lead; a kind that the table lacks gives zeros.
    HeroTalentAttribute calculateHeroTalentAttribute(int heroType) const;
    std::array<int, 3> calculateHeroBaseAttribute(int heroType, int level, int grade) const;
    std::array<int, 3> calculateHeroInitAttribute(int heroType) const;
    /// Of a hero that the player has, with what the server adds.
    HeroAttribute calculateHeroLevelAttribute(int heroId, int level, int grade) const;
    std::array<int, 3> calculateHeroAttribute(int heroId) const;
    /// Of a kind of hero, with the player's fortune and college bonuses.
    HeroAttribute calculateHeroFullAttribute(int heroType, int level, int grade) const;

    // Armies. The degree counts from 0.
    int calcHeroArmyLead(int degree, int grade, int level) const;
    int calcHeroArmyLeadWithPlus(int degree, int grade, int level) const;
    int calcHeroArmyPlan(int degree, int grade, int level) const;
    int calcHeroArmyHP(int heroType, int soldiers) const;

    // The player's bonuses for a genre of heroes, from 0. A plus is a share of 1.
    int getFortuneHeroForceValue(int genre) const;
    int getFortuneHeroRuseValue(int genre) const;
    int getFortuneHeroLeadValue(int genre) const;
    float getFortuneHeroForcePlus(int genre) const;
    float getFortuneHeroRusePlus(int genre) const;
    float getFortuneHeroLeadPlus(int genre) const;
    float getCollegeHeroForcePlus(int genre) const;
    float getCollegeHeroRusePlus(int genre) const;
    float getCollegeHeroLeadPlus(int genre) const;
    float getGuildHeroForcePlus() const { return 0; }
    float getGuildHeroRusePlus() const { return 0; }
    float getGuildHeroLeadPlus() const { return 0; }

    /// How much of a team's army the city can fill, from 0 to 1. A team without an army is full.
    float calculateDeployBlood(int cityId, const std::vector<int>& heroIds, bool mercenaries) const;
    bool isReachDeployBlood(float blood) const;

    /// The attribute percentage of a level, as a share of 1.
    float getLevelRate(int level) const;
    int getItemPropValue(int base, int level, float factor) const;

    // Cities
    int calculateForageConsume(int soldiers) const; // an hour
    float calculateForageLast(int soldiers, int forage) const; // hours
    int getCityForageTurnInMax(int) const { return 0; }
    int getCitySoldierTurnInMax(int) const { return 0; }
    /// Holding a city of the own country counts double.
    int getOccupyScore(int cityId, int& baseScore) const;
    int getCaptureScore(int cityId, int threshold, int& score) const;
    int getLostScore(int cityId) const;

    /// Times the duration of training and healing.
    float getPeerageSpeedRate() const;
};
