/*
 * Works out the power of heroes and teams, and gathers a player's bonuses into one
 * S2CStateAttribute. bonusesOf works in stages: each source fills its own array, kSums and the
 * hero attributes are then assigned to total from those arrays, and addTeams and addNation add on
 * top. Team power is the sum of each troop's fighting, so addRelations has to run before powerOf
 * for relations to count in it.
 */
#include "sample/server/Power.h"

#include "Game/Data/NationTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/PlayerTables.h"
#include "sample/server/Buildings.h"
#include "sample/server/Growth.h"
#include "sample/server/Nation.h"
#include "sample/server/Player.h"

namespace sample {

int sumOf(const HeroAttributes& attributes) { return attributes.force + attributes.ruse + attributes.lead; }

static const HeroConfig* findType(int heroType)
{
    // Static because callers keep a pointer to a row after this returns; a local vector would
    // leave it dangling.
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
    // An unknown hero type counts as an army of 1, whereas baseOf gives it attributes of zero.
    return type ? Growth::get().armyOf(*type, level, grade) : 1;
}

int barePowerOf(int heroType, int level, int grade) { return sumOf(baseOf(heroType, level, grade)); }

int powerOf(const HeroEntry& hero)
{
    return sumOf(hero.base) + sumOf(hero.items) + sumOf(hero.fortune) + sumOf(hero.visitors);
}

int powerOf(const Team& team)
{
    int power = 0;
    for (const DeployHeroItem& troop : team)
        power += troop.fighting;
    return power;
}

/// Rows of totalattribute.csv, and those of fortunetype.csv, collegesubject.csv and buildingeffect.csv that it adds up.
static constexpr struct {
    // Row numbers start at 1, and 0 means that the source adds nothing. March speed, for example,
    // puts into total[5] the sum of otherFortune[29 - 25] and otherCollege[24 - 13].
    int total, fortune, subject, effect;
} kSums[] = {
    { 5, 0, 17, 0 }, // defence
    { 6, 29, 24, 0 }, // march speed
    { 7, 0, 0, kSoldiersInOneTraining },
    { 8, 30, 18, 0 }, // produce
    { 9, 31, 19, 0 },
    { 10, 32, 20, 0 },
    { 11, 33, 21, 0 },
    { 16, 0, 32, kTradeAllowance },
    { 18, 0, 0, 5 }, // help from the guild
    { 19, 0, 33, 14 }, // range of sight
    { 20, 25, 22, 7 }, // speeds
    { 21, 26, 26, 4 },
    { 22, 0, 27, 0 }, // more soldiers in one training
    { 23, 27, 25, 11 },
    { 24, 28, 23, 9 },
    { 25, 0, 36, 16 }, // load
    { 26, 0, 28, kHospitalBeds },
    { 27, 0, 37, 15 }, // teams that gather, that are on guard, and all of them
    { 28, 0, 0, 3 },
    { 30, 0, 0, 2 },
    { 31, 0, 13, 0 }, // attack of each kind of soldiers
    { 32, 0, 14, 0 },
    { 33, 0, 15, 0 },
    { 34, 0, 16, 0 },
};

/// What rank and VIP level add to the teams that the buildings allow.
static void addTeams(const S2CPlayerAttribute& own, std::span<float> total)
{
    static const std::vector<PeerageConfig> ranks = readTable<PeerageConfig>();
    static const std::vector<VipLevelConfig> vipLevels = readTable<VipLevelConfig>();
    const PeerageConfig& rank = *findRow(ranks, own.peerage);
    const VipLevelConfig& vip = *findRow(vipLevels, own.vipLevel);
    // The two tables keep their counts in opposite order: gathering is 0 for a rank but 1 for a
    // VIP level.
    total[kTotalGatherLimit] += static_cast<float>(rank.troopCount[0] + vip.troopCount[1]);
    total[kTotalDefendLimit] += static_cast<float>(rank.troopCount[1] + vip.troopCount[0]);
    total[kTotalHeroGroups] += static_cast<float>(rank.groupCount + vip.groupCount);
    // Copied, not added, so it has to follow the line that completes the hero groups.
    total[kTotalEncampLimit] = total[kTotalHeroGroups];
}

/// What his country, its technologies and his post in it add. Produce is that of all four materials.
static void addNation(const Player& player, std::span<float> total)
{
    // These are places in total counted from 0, so march speed is 5 here and row 6 in kSums.
    static constexpr int kMarchSpeed = 5, kProduce = kTotalForageProduction;
    static constexpr int kOfTechnologies[]
        = { kTotalTrainingSpeed, kTotalHealingSpeed, kMarchSpeed, kProduce, kTotalBuildSpeed, kTotalResearchSpeed };
    static constexpr int kOfPosts[] = { kTotalBuildSpeed, kTotalResearchSpeed, kTotalTrainingSpeed, kProduce };
    static const std::vector<OfficialAttributeConfig> posts = readTable<OfficialAttributeConfig>();
    const auto add = [total](int place, int percent) {
        // Produce takes four neighbouring places, one for each material, and every one gets the
        // full percentage; other bonuses touch a single place.
        for (float& sum : total.subspan(static_cast<size_t>(place), place == kProduce ? 4 : 1))
            sum += static_cast<float>(percent);
    };
    add(kProduce, bonusOfNation(player));
    // Technologies are numbered from 1 in the order of kOfTechnologies, so reordering that list
    // would send bonuses to the wrong totals.
    for (int i = 0; i < std::ssize(kOfTechnologies); ++i)
        add(kOfTechnologies[i], bonusOfTechnology(player, i + 1));
    // A player whose post has no row gets nothing here. Attribute types count from 1, so type 3
    // goes to training speed.
    if (const OfficialAttributeConfig* post = findRow(posts, player.attributes.officialType))
        for (size_t i = 0; i < std::size(post->attributeType); ++i)
            add(kOfPosts[post->attributeType[i] - 1], post->attributeValue[i]);
}

S2CStateAttribute bonusesOf(const Player& player)
{
    static constexpr int kOtherFortune = 25, kOtherSubject = 13, kAttributesOfHeroes = 39; // the first rows of them
    S2CStateAttribute state {};
    // The three sources come first, since the sums below read the arrays they fill.
    addFortune(player, state);
    addResearch(player, state);
    player.find<Buildings>()->addEffects(state.building);
    // This assigns instead of adding, so anything put into these totals earlier would be lost.
    for (const auto& [total, fortune, subject, effect] : kSums)
        state.total[total - 1] = (fortune > 0 ? state.otherFortune[fortune - kOtherFortune] : 0)
            + (subject > 0 ? state.otherCollege[subject - kOtherSubject] : 0)
            + (effect > 0 ? state.building[effect - 1] : 0);
    // The sources are laid out differently: fortunePlus keeps four genres together for each
    // attribute, college three attributes for each genre. Attribute 1 of genre 2 thus goes to
    // total[44], from fortunePlus[6] and college[7].
    for (int attribute = 0; attribute < 3; ++attribute)
        for (int genre = 0; genre < 4; ++genre)
            state.total[kAttributesOfHeroes - 1 + attribute * 4 + genre]
                = state.fortunePlus[attribute * 4 + genre] + state.college[genre * 3 + attribute];
    addTeams(player.attributes, state.total);
    addNation(player, state.total);
    return state;
}

// Raises each troop's fighting by what its relations with others in the team add. The gain is
// added to the present value, so a second call on the same team would count it twice.
void addRelations(Team& team)
{
    static const std::vector<RelationConfig> relations = readTable<RelationConfig>();
    const auto holds = [&team](int type) { return std::ranges::count(team, type, &DeployHeroItem::heroType) > 0; };
    for (DeployHeroItem& troop : team) {
        int percents[3] {};
        // One of the two members in the team is enough, and having both adds no more. Several
        // relations on the same attribute add up.
        for (const RelationConfig& relation : relations)
            if (relation.heroType == troop.heroType && relation.attribute >= 0 && relation.attribute < 3
                && (holds(relation.memberType1) || holds(relation.memberType2)))
                percents[relation.attribute] += static_cast<int>(relation.addition * 100);
        const HeroAttributes base = baseOf(troop.heroType, troop.level, troop.grade);
        // Percentages apply to the base attributes alone, not to fighting as it stands. Each
        // attribute is rounded down by itself: a force of 250 at 15 percent adds 37.
        troop.fighting
            += base.force * percents[0] / 100 + base.ruse * percents[1] / 100 + base.lead * percents[2] / 100;
    }
}

} // namespace sample
