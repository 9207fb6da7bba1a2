/*
 * Ranks heroes by turning each one into an array of numbers that is compared from left to right.
 * sortHero picks a list of keys from kOrders, keysOf evaluates it for each hero, and sortByKeys
 * arranges the bag indexes by the results. The same machinery, with kFamilyOrder, decides which
 * hero of a family is its follower. Group numbers are gathered once per call and passed in through
 * Facts, since finding them means searching the troop groups.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/SortByKeys.h"
#include "Game/Runtime/HelperUtils.h"

#include <array>
#include <unordered_map>

// The orders of hero lists. An order is a list of keys, each a number that is smaller for the hero who comes first.

namespace {
// Borrows the hero, so it must not outlive the entry in the bag. The family order passes a blank
// config because none of its keys read one.
struct Facts {
    const HeroEntry& hero;
    const HeroConfig* config; // never null
    int group; // on the world map, -1 for none
};
}
using Key = int (*)(const Facts&);

// Turns a key round, so that the larger value comes first.
template <Key Other> static int falling(const Facts& facts) { return descending(Other(facts)); }

static int locked(const Facts& facts) { return facts.hero.isLocked; }
static int isNew(const Facts& facts) { return facts.hero.isNew; }
static int follower(const Facts& facts) { return facts.hero.isFollower; }
static int grade(const Facts& facts) { return facts.hero.grade; }
static int level(const Facts& facts) { return facts.hero.level; }
static int fighting(const Facts& facts) { return facts.hero.totalFighting; }
static int heroId(const Facts& facts) { return facts.hero.heroId; }
// Gives 0 or 1, so used plainly it puts the player's own heroes before the lent ones.
static int lent(const Facts& facts) { return facts.hero.supportId > 0; }
static int state(const Facts& facts) { return facts.hero.state; }
// The value -1 puts encamped heroes ahead of states numbered 0 and up, which keep their own order.
static int encampedFirst(const Facts& facts) { return facts.hero.state == kHeroEncamped ? -1 : state(facts); }
static int type(const Facts& facts) { return facts.config->id; }
static int degree(const Facts& facts) { return facts.config->degree; }
static int star(const Facts& facts) { return facts.config->star; }
static int vip(const Facts& facts) { return facts.config->vip; }
// Only degree 5 is told apart by vip. A hero of degree 4 with vip 3 gives 0, so the next keys
// decide.
static int vipOfTopDegree(const Facts& facts) { return degree(facts) == 5 ? vip(facts) : 0; }
static int valuableFollower(const Facts& facts) { return follower(facts) && degree(facts) >= 3; }
static int experienceBreed(const Facts& facts) { return facts.config->breed == kExperienceBreed; }

/// Grouped heroes in the order of their groups, then the others.
static int groupedFirst(const Facts& facts)
{
    // Group 3 gives 3, group 0 gives INT32_MAX - 1 and no group (-1) gives INT32_MAX, so ungrouped
    // heroes end up last. Without the max, a group of -2 would overflow the int.
    return facts.group >= 1 ? facts.group : INT32_MAX - 1 - std::max(facts.group, -1);
}
// Used plainly, this puts heroes without a group first, the reverse of groupedFirst, so material
// lists offer marching heroes late.
static int group(const Facts& facts) { return facts.group; }

static int breed1Then2(const Facts& facts) { return facts.config->breed == 1 ? 0 : facts.config->breed == 2 ? 1 : 2; }
static int breed2Then0(const Facts& facts) { return facts.config->breed == 2 ? 0 : facts.config->breed == 0 ? 1 : 2; }

static int inFirstTeam(const Facts& facts) { return heroBag().checkHeroIsDeployed(0, facts.hero.heroId); }
static int inCurrentTeam(const Facts& facts)
{
    return heroBag().checkHeroIsDeployed(user().getMissionType(), facts.hero.heroId);
}
static int mercenary(const Facts& facts) { return countryWar().isMercenaryHero(facts.hero.heroId); }
// Sorts by the reason as well: 0 is usable, and the higher codes follow in their numeric order.
static int unusable(const Facts& facts) { return heroBag().checkInvalidType(facts.hero.heroId, false); }

// The materials order for an advance fills all 14 places. A longer order needs a larger value
// here.
static constexpr size_t kMaxKeys = 14;
using Order = std::array<Key, kMaxKeys>; // unused keys are null

static constexpr Order kByTeam = { groupedFirst, encampedFirst, falling<inCurrentTeam>, experienceBreed, falling<grade>,
    falling<degree>, falling<level>, type, falling<heroId> };

// The position in this table is the number that callers pass to sortHero, so a new order belongs
// at the end; inserting one earlier would renumber those after it. Earlier keys outweigh all later
// ones: in order 8 the type matters only between heroes of equal degree.
static constexpr Order kOrders[] = {
    // 0: the general pickers
    { groupedFirst, falling<inFirstTeam>, falling<locked>, falling<degree>, falling<fighting>, falling<type>,
        falling<heroId> },
    // 1: materials of a level-up, the least valuable first
    { locked, breed1Then2, lent, state, mercenary, group, degree, vipOfTopDegree, grade, valuableFollower, level,
        fighting, type },
    // 2: materials of an advance
    { locked, breed2Then0, lent, inFirstTeam, state, mercenary, group, vip, degree, grade, follower, falling<level>,
        fighting, type },
    // 3: sale
    { unusable, experienceBreed, vip, degree, follower, fighting, type },
    // 4: deployment
    { groupedFirst, falling<fighting>, falling<star>, falling<type> },
    // 5 and 6
    kByTeam,
    kByTeam,
    // 7: locking
    { falling<locked>, lent, groupedFirst, falling<inFirstTeam>, experienceBreed, falling<degree>, falling<follower>,
        falling<fighting>, falling<type>, falling<heroId> },
    // 8
    { falling<degree>, falling<type> },
    // 9: the hero bag
    { falling<isNew>, groupedFirst, falling<inFirstTeam>, falling<locked>, lent, falling<follower>, falling<vip>,
        falling<degree>, falling<fighting>, falling<type>, falling<heroId> },
};

/// Within a family the first hero is its follower.
static constexpr Order kFamilyOrder
    = { falling<grade>, falling<level>, groupedFirst, falling<inFirstTeam>, falling<locked>, falling<heroId> };

// The first null key ends the order, so an order must not have gaps. Places after it stay 0 for
// every hero and never decide a comparison.
static std::array<int, kMaxKeys> keysOf(const Order& order, const Facts& facts)
{
    std::array<int, kMaxKeys> keys {};
    for (size_t i = 0; i < kMaxKeys && order[i]; ++i)
        keys[i] = order[i](facts);
    return keys;
}

void HeroProcessor::sortHero(std::vector<int>& indexes, int order)
{
    // An unknown order leaves the list as it was.
    if (order < 0 || order >= static_cast<int>(std::size(kOrders)))
        return;
    const std::vector<int> groupIds = getGroupIds();
    sortByKeys(indexes, [&](int index) {
        const HeroEntry* hero = getHeroEntryByIndex(index);
        const auto* config = hero ? findConfig<HeroConfig>(hero->heroType) : nullptr;
        // The leading 0 or 1 is compared before any key, which keeps heroes without a config
        // behind all others. The group is looked up only once the hero has been found.
        return config ? std::pair(0, keysOf(kOrders[order], { *hero, config, groupIds[index] }))
                      : std::pair(1, std::array<int, kMaxKeys> {}); // without a row in the table: last
    });
}

std::vector<int> HeroProcessor::getAllHerosByType(int originType) const
{
    // Stands in for the hero table row. A key that reads the config would see only these defaults,
    // so none may be added to kFamilyOrder without passing real rows.
    static const HeroConfig kNoConfig;
    const std::vector<int> groupIds = getGroupIds();
    std::vector<int> family;
    // Collects indexes first, because the group numbers are stored by index. Lent heroes are left
    // out and so can't become followers.
    for (int i = 0; i < getHeroCount(); ++i)
        if (const HeroEntry& hero = heroList.begin()[i];
            hero.supportId < 1 && hero.heroType >= 1 && getOriginType(hero.heroType) == originType)
            family.push_back(i);
    sortByKeys(family,
        [&](int index) { return keysOf(kFamilyOrder, { heroList.begin()[index], &kNoConfig, groupIds[index] }); });
    // Replaces each index by its hero id in place, so callers receive ids, best hero first.
    for (int& index : family)
        index = heroList.begin()[index].heroId;
    return family;
}

void HeroProcessor::refreshAllFollowers()
{
    static const HeroConfig kNoConfig;
    struct Best {
        HeroEntry* hero = nullptr;
        std::array<int, kMaxKeys> keys {};
    };
    // An entry is created for each tagged type that has a row, the same condition that
    // getFollowerId applies to one family.
    std::unordered_map<int, Best> families; // those that a hero tag names
    for (const HeroTagConfig* tag : allConfigs<HeroTagConfig>())
        for (const int type : tag->member)
            if (findConfig<HeroConfig>(type))
                families[type];
    const std::vector<int> groupIds = getGroupIds();
    // One pass does for all families what refreshHeroFollow does for one, without sorting. With
    // grades 3, 5 and 4 in one family, the first hero is marked, the second takes the mark over,
    // and the third changes nothing. The pointers in Best hold because the loop neither adds nor
    // removes heroes.
    for (HeroEntry& hero : heroList) {
        hero.totalFighting = HelperUtils::calulateHeroTotalFighting(&hero);
        hero.isFollower = 0;
        const auto family = hero.supportId < 1 ? families.find(getOriginType(hero.heroType)) : families.end();
        if (family == families.end())
            continue;
        Best& best = family->second;
        // The distance from the start of the list is the hero's index, which is also its place in
        // groupIds.
        const auto keys = keysOf(kFamilyOrder, { hero, &kNoConfig, groupIds[&hero - heroList.begin()] });
        if (best.hero && best.keys <= keys)
            continue;
        if (best.hero)
            best.hero->isFollower = 0;
        best = { &hero, keys };
        hero.isFollower = 1;
    }
}
