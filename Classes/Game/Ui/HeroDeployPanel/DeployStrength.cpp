/*
 * Turns the id of a placed member into attributes and fighting strength, and adds what relations
 * within the team give. The mission decides where findFighter looks, so callers need not know what
 * kind of id they hold. calculateDeployFighting sums the percentages of the active relations by
 * attribute and lets bonusOf apply them to the base values, not to the improved ones.
 */
#include "Game/Ui/HeroDeployPanel/DeployStrength.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/MissionType.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/HeroDeployPanel/DeployRules.h"

int sumOf(const Attributes& attributes) { return attributes[0] + attributes[1] + attributes[2]; }

static Fighter bareFighter(int heroType, int level, int grade)
{
    const Attributes base = Figure::getInstance()->calculateHeroBaseAttribute(heroType, level, grade);
    return { heroType, level, grade, base, base, sumOf(base) };
}

static std::optional<Fighter> findMercenary(int key)
{
    const MercenaryHero* hired = countryWar().getMercenaryHeroByKeyID(key);
    if (!hired)
        return std::nullopt;
    Fighter fighter = bareFighter(hired->heroType, hired->level, hired->grade);
    // The hired attributes are an addition to the base, which itself stays bare for the relations.
    // The fighting strength comes from the record and not from this sum.
    for (size_t i = 0; i < fighter.values.size(); ++i)
        fighter.values[i] += hired->attributes[i];
    fighter.fighting = hired->fighting;
    return fighter;
}

std::optional<Fighter> findFighter(const Formation& formation, int id)
{
    if (formation.mission == kMercenaryMission)
        return findMercenary(id);
    if (formation.mission == kContestMission) {
        // All contest heroes share one level and grade, so the type alone is enough and no lookup
        // can fail.
        return bareFighter(id, contest().commonLevel, contest().commonGrade);
    }
    const HeroEntry* hero = heroBag().getHeroEntryById(id);
    if (!hero)
        return std::nullopt;
    const Attributes values = Figure::getInstance()->calculateHeroAttribute(id);
    return Fighter { hero->heroType, hero->level, hero->grade, { hero->base.force, hero->base.ruse, hero->base.lead },
        values, sumOf(values) };
}

bool isRelationActive(const Formation& formation, int id, const RelationConfig& relation)
{
    // One of the two partners is enough, and having both gives no more.
    return formation.holds(id)
        && (formation.hasPartner(relation.memberType1) || formation.hasPartner(relation.memberType2));
}

// A product of single precision: widened, 0.08 would give 7.
int percentOf(const RelationConfig& relation) { return truncate(relation.addition * 100.0f); }

// Must be asked before the attribute is used as an index into Attributes, as
// calculateDeployFighting does.
bool hasKnownAttribute(const RelationConfig& relation)
{
    return relation.attribute >= 0 && relation.attribute < static_cast<int>(std::tuple_size_v<Attributes>);
}

Attributes bonusOf(const Fighter& fighter, const Attributes& percents)
{
    Attributes bonus {};
    // Whole-number division drops the rest: 8 per cent of 120 is 960 / 100 = 9.
    for (size_t i = 0; i < bonus.size(); ++i)
        bonus[i] = percents[i] * fighter.base[i] / 100;
    return bonus;
}

std::optional<int> calculateDeployFighting(const Formation& formation)
{
    int total = 0;
    for (const int id : getDeployedHeroIds(formation)) {
        const std::optional<Fighter> fighter = findFighter(formation, id);
        if (!fighter)
            return std::nullopt;
        // Percentages are added up before they are applied, so rounding happens once per
        // attribute. With a base of 120, 8 and 7 per cent give 18 together, but 9 + 8 = 17 one by
        // one.
        Attributes percents {};
        for (const RelationConfig* relation : allConfigs<RelationConfig>())
            if (relation->heroType == fighter->heroType && hasKnownAttribute(*relation)
                && isRelationActive(formation, id, *relation))
                percents[relation->attribute] += percentOf(*relation);
        total += fighter->fighting + sumOf(bonusOf(*fighter, percents));
    }
    return total;
}
