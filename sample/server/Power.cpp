#include "sample/server/Power.h"

#include "sample/server/Growth.h"
#include "sample/server/Items.h"

namespace sample {

static int sumOf(const HeroAttributes& attributes) { return attributes.force + attributes.ruse + attributes.lead; }

static HeroAttributes baseOf(int heroType, int level, int grade)
{
    static const std::vector<HeroConfig> types = readTable<HeroConfig>();
    const HeroConfig* type = findRow(types, heroType);
    return type ? Growth::get().baseOf(*type, level, grade) : HeroAttributes {};
}

int ratingOf(const Team& team)
{
    int rating = 0;
    for (const DeployHeroItem& troop : team)
        rating += ratingAt(troop.level);
    return rating;
}

int barePowerOf(int heroType, int level, int grade) { return sumOf(baseOf(heroType, level, grade)); }

int powerOf(const Player& player, const HeroEntry& hero)
{
    return sumOf(hero.base) + sumOf(player.find<Items>()->wornBy(hero));
}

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
