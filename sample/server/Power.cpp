#include "sample/server/Power.h"

#include "sample/server/Growth.h"

namespace sample {

static int sumOf(const HeroAttributes& attributes) { return attributes.force + attributes.ruse + attributes.lead; }

static const HeroConfig* findType(int heroType)
{
    static const std::vector<HeroConfig> types = readTable<HeroConfig>();
    return findRow(types, heroType);
}

static HeroAttributes baseOf(int heroType, int level, int grade)
{
    const HeroConfig* type = findType(heroType);
    return type ? Growth::get().baseOf(*type, level, grade) : HeroAttributes {};
}

int armyOf(int heroType, int level, int grade)
{
    const HeroConfig* type = findType(heroType);
    return type ? Growth::get().armyOf(*type, level, grade) : 1;
}

int ratingOf(const Team& team)
{
    int rating = 0;
    for (const DeployHeroItem& troop : team)
        rating += ratingAt(troop.level);
    return rating;
}

int barePowerOf(int heroType, int level, int grade) { return sumOf(baseOf(heroType, level, grade)); }

int powerOf(const HeroEntry& hero) { return sumOf(hero.base) + sumOf(hero.items) + sumOf(hero.fortune); }

int powerOf(const Team& team)
{
    int power = 0;
    for (const DeployHeroItem& troop : team)
        power += troop.fighting;
    return power;
}

void addRelations(Team& team)
{
    static const std::vector<RelationConfig> relations = readTable<RelationConfig>();
    const auto holds = [&team](int type) { return std::ranges::count(team, type, &DeployHeroItem::heroType) > 0; };
    for (DeployHeroItem& troop : team) {
        int percents[3] {};
        for (const RelationConfig& relation : relations)
            if (relation.heroType == troop.heroType && relation.attribute >= 0 && relation.attribute < 3
                && (holds(relation.memberType1) || holds(relation.memberType2)))
                percents[relation.attribute] += static_cast<int>(relation.addition * 100);
        const HeroAttributes base = baseOf(troop.heroType, troop.level, troop.grade);
        troop.fighting
            += base.force * percents[0] / 100 + base.ruse * percents[1] / 100 + base.lead * percents[2] / 100;
    }
}

void fitPower(Team& computers, const Team& other)
{
    const int rating = ratingOf(other), power = powerOf(other);
    if (rating == 0 || (ratingOf(computers) <=> rating) == (powerOf(computers) <=> power))
        return;
    for (DeployHeroItem& troop : computers)
        troop.fighting = static_cast<int>(int64_t { ratingAt(troop.level) } * power / rating);
}

} // namespace sample
