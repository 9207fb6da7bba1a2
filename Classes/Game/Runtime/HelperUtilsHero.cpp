/*
 * Answers questions about heroes from the config tables and the player's hero bag: rank, skill
 * cost, level progress, completed tags, fighting strength and the texts of relations. Config
 * records are looked up by id and may be missing, in which case most helpers fall back to zero,
 * false or an empty result. Relations are used twice: as a percentage bonus when a team's strength
 * is added up, and as lines of text, both with the same rounded percentage and in id order.
 * Nothing here changes a hero; results go back as return values, reference parameters or label
 * contents.
 */
#include "Game/Runtime/HelperUtils.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/RichTextEx.h"
#include "Game/Protocol/ConvoyRecords.h"
#include "Game/Protocol/HeroProcessor.h"

#include <algorithm>

static constexpr int kMoralePassive = 67; // wakes at level 10 and lowers what the skill costs
static constexpr int kMoralePassiveLevel = 10;
static constexpr int g_HeroRelationNames[] = { 39, 40, 41 }; // texts of force, ruse and lead

static HeroEntry* heldHero(int heroId) { return heroBag().getHeroEntryById(heroId); }

// A share of 0.25 gives 25. Bonus and text both use this, so the player reads the same number that
// is reckoned with.
static int percentOf(const RelationConfig& relation) { return truncate(relation.addition * 100); }

/// The records of ids 1 to the table's size, whatever the order of the file.
template <class Record> static std::vector<const Record*> inIdOrder()
{
    std::vector<const Record*> records;
    for (int id = 1, count = allConfigs<Record>().size(); id <= count; ++id)
        if (const auto* record = findConfig<Record>(id))
            records.push_back(record);
    return records;
}

// Walks the grades from id 1 and counts the position within the current rank. With ranks 1, 1, 2,
// 2, 2 for the ids 1 to 5, grade 4 gives rank 1 and index 1, both counted from zero. A grade below
// 1 gives rank -1 and index 0.
void HelperUtils::calcRankByGrade(int grade, int& rank, int& index)
{
    int lastId = 0; // the grade comes from the server and may be anything
    for (const HeroGradeConfig* config : allConfigs<HeroGradeConfig>())
        lastId = std::max(lastId, config->id);
    int current = 0;
    index = 0;
    // The smaller bound keeps a huge grade from looping far past the table; it ends at the last
    // grade instead.
    for (int id = 1; id <= std::min(grade, lastId); ++id) {
        const auto* config = findConfig<HeroGradeConfig>(id);
        if (!config)
            continue;
        // A gap in the ids neither advances nor resets the index, since it is skipped before this.
        index = config->rank == current ? index + 1 : 0;
        current = config->rank;
    }
    rank = current - 1;
}

int HelperUtils::getHeroSkillMorale(int heroType, int level)
{
    const auto* skill = findConfig<HeroSkillConfig>(heroType);
    if (!skill)
        return 0;
    const auto* hero = findConfig<HeroConfig>(heroType);
    // Each listing of the passive lowers the cost by one: a skill of morale 4 costs 3 from level
    // 10 on if the passive is listed once, and still 4 at level 9.
    const auto lowered = hero && level >= kMoralePassiveLevel ? std::ranges::count(hero->passive, kMoralePassive) : 0;
    return skill->morale - static_cast<int>(lowered);
}

bool HelperUtils::isPassiveSkillWaken(const HeroConfig* hero)
{
    // The passive needs a record of its own besides being listed for the hero. No level is
    // considered here.
    return hero && std::ranges::count(hero->passive, kMoralePassive) > 0 && findConfig<PassiveConfig>(kMoralePassive);
}

/// Down from the present level, until the gain is used up.
void HelperUtils::calculateHeroLevelUpPercent(int heroId, int gainedExp, float& before, float& after, int& levelsGained)
{
    // For an unknown hero the three results stay untouched, so the caller has to initialise them.
    const HeroEntry* hero = heldHero(heroId);
    if (!hero)
        return;
    // At the highest level there is no next one to fill, so the bar is shown full.
    if (hero->level >= kHighestLevel) {
        before = after = 100;
        levelsGained = 0;
        return;
    }
    const auto* config = findConfig<HeroConfig>(hero->heroType);
    // Answers 0 when a record is missing; the code below takes that as the end of the table.
    const auto needAt = [config](int level) {
        const auto* row = findConfig<HeroLevelConfig>(level);
        return config && row ? truncate(config->consumeRate * static_cast<float>(row->consumeExp)) : 0;
    };
    const auto progress = [needAt](long long experience, int level) {
        return static_cast<float>(experience) * 100 / static_cast<float>(needAt(level));
    };
    int level = hero->level;
    // A need of zero would make progress divide by zero.
    if (needAt(level) < 1)
        return;
    // The hero already holds the gain, and experience counts within the present level. The wider
    // type keeps the subtraction from overflowing.
    long long experience = static_cast<long long>(hero->experience) - gainedExp;
    // Example: level 5 with 30 experience after a gain of 100, where level 4 needs 50 and level 3
    // needs 40. From -70 it goes to -20 at level 4 and to 20 at level 3, so two levels were gained
    // and the bar began at 50 percent.
    while (experience < 0 && needAt(level - 1) > 0)
        experience += needAt(--level);
    levelsGained = hero->level - level;
    // The experience is still negative if the loop ended for want of a lower level; the bar then
    // starts at 0.
    before = progress(std::max(experience, 0LL), level);
    after = progress(hero->experience, hero->level);
}

bool HelperUtils::isHeroTagActivied(int tagId)
{
    const auto* tag = findConfig<HeroTagConfig>(tagId);
    if (!tag)
        return false;
    bool isMet[std::extent_v<decltype(tag->member)>];
    // Slots of zero or less are empty and count as met, so a tag with fewer members can be
    // completed too.
    std::ranges::transform(tag->member, isMet, [](int member) { return member <= 0; });
    for (int i = 0; i < heroBag().getHeroCount(); ++i) {
        const HeroEntry* hero = heroBag().getHeroEntryByIndex(i);
        if (hero->supportId > 0)
            continue; // lent by another player
        // The bag's type is turned into its origin type first, so tags have to list origin types.
        const auto* member = std::ranges::find(tag->member, heroBag().getOriginType(hero->heroType));
        if (member != std::end(tag->member))
            isMet[member - tag->member] = true;
    }
    return std::ranges::all_of(isMet, [](bool met) { return met; });
}

// A value of 0.4 gives 5, while 0 stays 0 and so still reads as dead.
int HelperUtils::limitHeroCountryBlood(float value)
{
    return value > 0 && value < 5 ? 5 : truncate(value); // a living hero's bar stays visible
}

// The hero must not be null. Adding as unsigned makes a sum that is too large wrap around, where
// signed overflow would be undefined.
int HelperUtils::calulateHeroTotalFighting(const HeroEntry* hero)
{
    uint32_t total = 0;
    for (const HeroAttributes& part : { hero->base, hero->items, hero->fortune, hero->visitors })
        total
            += static_cast<uint32_t>(part.force) + static_cast<uint32_t>(part.ruse) + static_cast<uint32_t>(part.lead);
    return static_cast<int>(total);
}

/// What a hero gains from the relations to the others of its team.
static int relationBonus(const HeroEntry& hero, const std::vector<const HeroEntry*>& team)
{
    // Percentages are added up for each attribute before they are applied: with 200 base force,
    // relations of 10 and 5 percent give 200 * 15 / 100 = 30. Items and the other parts do not
    // count.
    int bonus[3] = {};
    for (const RelationConfig* relation : inIdOrder<RelationConfig>()) {
        const auto isPartner = [relation](const HeroEntry* other) {
            return other->heroType == relation->memberType1 || other->heroType == relation->memberType2;
        };
        // One of the two partners in the team is enough. The range check guards the index into
        // bonus, as the attribute comes from a table.
        if (relation->heroType == hero.heroType && relation->attribute >= 0 && relation->attribute < 3
            && std::ranges::any_of(team, isPartner))
            bonus[relation->attribute] += percentOf(*relation);
    }
    return hero.base.force * bonus[0] / 100 + hero.base.ruse * bonus[1] / 100 + hero.base.lead * bonus[2] / 100;
}

int HelperUtils::calulateHeroDeployFighting(std::vector<int> heroIds)
{
    // The team has to be complete before the first bonus is reckoned, since each hero is compared
    // with all the others. Ids of zero or less and unknown heroes are left out.
    std::vector<const HeroEntry*> team;
    for (const int heroId : heroIds)
        if (const HeroEntry* hero = heroId > 0 ? heldHero(heroId) : nullptr)
            team.push_back(hero);
    int fighting = 0;
    for (const HeroEntry* hero : team) {
        for (const int attribute : Figure::getInstance()->calculateHeroAttribute(hero->heroId))
            fighting += attribute;
        if (findConfig<HeroConfig>(hero->heroType))
            fighting += relationBonus(*hero, team);
    }
    return fighting;
}

// Taking the array by reference fixes its length at five, so a record with another number of
// members does not compile.
static int sumFighting(const GroupMemberMain (&members)[5])
{
    int fighting = 0;
    for (const GroupMemberMain& member : members)
        fighting += member.fighting;
    return fighting;
}

int HelperUtils::calculateConvoyFighting(const ConvoyInfo& info) { return sumFighting(info.members); }
int HelperUtils::calculateConvoyFighting(const ConvoyRobDto& robber) { return sumFighting(robber.members); }

// --- Relations as texts ---

static std::string describe(const RelationConfig& relation)
{
    static constexpr int kOnePartner = 27;
    static constexpr int kTwoPartners = 616;
    // An attribute outside the three names leaves its place in the text empty instead of reading
    // past the array.
    const bool isKnown = relation.attribute >= 0 && relation.attribute < 3;
    const std::string attribute = isKnown ? gameText(g_HeroRelationNames[relation.attribute]) : "";
    if (relation.memberType2 == 0)
        return formatText(kOnePartner, relation.name, relation.memberName1, attribute, percentOf(relation));
    return formatText(
        kTwoPartners, relation.name, relation.memberName1, relation.memberName2, attribute, percentOf(relation));
}

static std::vector<const RelationConfig*> relationsOf(int heroType)
{
    std::vector<const RelationConfig*> relations;
    if (!findConfig<HeroConfig>(heroType))
        return relations;
    for (const RelationConfig* relation : inIdOrder<RelationConfig>()) {
        if (relation->heroType == heroType)
            relations.push_back(relation);
    }
    return relations;
}

std::string HelperUtils::getRelationString(int heroType)
{
    std::string text;
    // The line break goes before every text but the first, so none is left at the end.
    for (const RelationConfig* relation : relationsOf(heroType))
        text += (text.empty() ? "" : "\n") + describe(*relation);
    return text;
}

int HelperUtils::setRelationString(int heroType, RichTextEx** labels, int count)
{
    static constexpr float kLongTextScale = 0.95F; // a relation of two partners has to fit as well
    const std::vector<const RelationConfig*> relations = relationsOf(heroType);
    // An unknown hero leaves the labels as they are, whereas a known hero without relations hides
    // them all. Both return 0.
    if (!findConfig<HeroConfig>(heroType))
        return 0;
    // With three labels and two relations, two are filled and the third is hidden; relations
    // beyond the number of labels are dropped.
    const int filled = std::min(count, static_cast<int>(relations.size()));
    for (int i = 0; i < count; ++i)
        labels[i]->setVisible(i < filled);
    for (int i = 0; i < filled; ++i) {
        labels[i]->setText(describe(*relations[i]));
        labels[i]->setScale(relations[i]->memberType2 != 0 ? kLongTextScale : 1);
    }
    return filled;
}
