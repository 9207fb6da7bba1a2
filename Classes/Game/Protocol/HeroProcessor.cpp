/*
 * Keeps the player's hero bag in step with the server and answers questions about it. Handlers
 * check an incoming record, change heroList and post a notice so that listeners can update. Total
 * fighting and the follower mark are computed here rather than taken from the server, so changes
 * to the bag are followed by a refresh of the families concerned. Group membership is read from
 * the country war's troop groups and team membership from the user, not from the hero entries.
 */
#include "Game/Protocol/HeroProcessor.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"

// Pairs each message number with its handler. init registers the whole table and clear takes it
// out again.
const Incoming<HeroProcessor> HeroProcessor::kIncoming[] = {
    { 269, &HeroProcessor::processHeroOpenList },
    { 36, &HeroProcessor::processHeroList },
    { 37, &HeroProcessor::processHeroOperateAdd },
    { 38, &HeroProcessor::processHeroOperateFlush },
    { 39, &HeroProcessor::processHeroOperateRemove },
    { 103, &HeroProcessor::processDrawCardSync },
    { 104, &HeroProcessor::processDrawCardResponseSingle },
    { 105, &HeroProcessor::processDrawCardResponseSet },
    { 154, &HeroProcessor::processBatchHeroCountryStateChanged },
    { 156, &HeroProcessor::processBatchHeroRemove },
    { 155, &HeroProcessor::processBatchHeroFlagStateChanged },
    { 270, &HeroProcessor::processHeroGroupAllList },
    { 271, &HeroProcessor::processHeroGroupGroupSync },
    { 277, &HeroProcessor::processPursueList },
    { 79, &HeroProcessor::processSoulList },
    { 80, &HeroProcessor::processSoulOperateAdd },
    { 81, &HeroProcessor::processSoulOperateFlush },
    { 82, &HeroProcessor::processSoulOperateRemove },
};

HeroProcessor* HeroProcessor::sharedHeroProcessor() { return shared(); }

int HeroProcessor::init()
{
    // Drops an earlier registration first, so that init can run again.
    clear();
    registerIncoming(kIncoming);
    selfDeployList.placeCells(0);
    selfDeployList.clear();
    enemyDeployList.placeCells(8);
    enemyDeployList.clear();
    heroList.clear();
    resetBattleRoster();
    calcTotalCampHeroCount();
    return 1;
}

void HeroProcessor::clear() { unregisterIncoming(kIncoming); }

void HeroProcessor::resetBattleRoster()
{
    battleRosterCount = 0;
    // An id of -1 marks a place without a hero, since 0 and up could be read as an id.
    std::fill(std::begin(battleRosterHeroIds), std::end(battleRosterHeroIds), -1);
    std::fill(std::begin(battleRosterLevels), std::end(battleRosterLevels), 0);
}

// --- What the server says of the bag ---

void HeroProcessor::processHeroList(unsigned, const void* record, unsigned length)
{
    // A malformed list counts as 0 entries and, like an empty one, leaves the bag untouched. The
    // steps after this block run either way.
    if (countEntries(record, length, sizeof(HeroEntry)).value_or(0) > 0) {
        heroList.replace(record, length);
        selfDeployList.clear();
        // refreshAllFollowers computes these values again, but the notice below goes out before
        // that and its listeners need them.
        for (HeroEntry& hero : heroList)
            hero.totalFighting = HelperUtils::calulateHeroTotalFighting(&hero);
        post(kHeroesChanged);
    }
    countryWar().collectSupportHeros();
    countryWar().calculateSupportLimit();
    refreshAllFollowers();
}

/// What names the hero's family in the hero table; 0 for a type that the table lacks.
static int familyOf(int heroType)
{
    const auto* config = findConfig<HeroConfig>(heroType);
    // A row with id 120 and origin 12 belongs to family 12, and so does row 12 itself with origin
    // 0. Unlike getOriginType, this gives 0 for an unknown type, which refreshHeroFollow takes as
    // nothing to do.
    return !config ? 0 : config->origin > 0 ? config->origin : config->id;
}

void HeroProcessor::processHeroOperateAdd(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CHeroEntry>(record, length);
    // When the list doesn't take the hero, nothing is posted.
    if (!arrived || !heroList.append(arrived->hero))
        return;
    // The new hero is the last entry. Its fighting value is set on this stored copy, not on the
    // record that arrived.
    HeroEntry& hero = *(heroList.end() - 1);
    hero.totalFighting = HelperUtils::calulateHeroTotalFighting(&hero);
    post(kHeroesChanged);
    post(kHeroAdded, arrived);
    // The newcomer may outrank the family's present follower.
    refreshHeroFollow(familyOf(arrived->hero.heroType));
}

void HeroProcessor::processHeroOperateFlush(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CHeroEntry>(record, length);
    HeroEntry* held = arrived ? getHeroEntryById(arrived->hero.heroId) : nullptr;
    if (!held)
        return;
    // Has to come before the entry is overwritten: the levels can be compared only now, and
    // listeners still find the old level in the bag.
    if (held->level < arrived->hero.level)
        post(kHeroLevelUp, &arrived->hero);
    const int wasFollower = held->isFollower; // not the server's to say, and the screens redraw before it is computed
    *held = arrived->hero;
    held->isFollower = wasFollower;
    held->totalFighting = HelperUtils::calulateHeroTotalFighting(held);
    post(kHeroChanged, &arrived->hero);
    refreshHeroFollow(familyOf(arrived->hero.heroType));
}

void HeroProcessor::processHeroOperateRemove(unsigned, const void* record, unsigned length)
{
    struct HeroId {
        int32_t id, heroId;
    } removed;
    // The copy below takes the whole struct, so any other length is refused.
    if (!record || length != sizeof(removed))
        return;
    std::memcpy(&removed, record, sizeof(removed));
    removeHero(removed.heroId);
    post(kHeroesChanged);
}

void HeroProcessor::processBatchHeroCountryStateChanged(unsigned, const void* record, unsigned length)
{
    // The entries are only checked for their size. Their contents aren't read here.
    if (countEntries(record, length, sizeof(HeroStateChange)))
        post(kHeroStatesChanged); // the troop groups brought the states themselves
}

void HeroProcessor::processBatchHeroFlagStateChanged(unsigned, const void* record, unsigned length)
{
    std::vector<HeroFlags> changed;
    if (!copyEntries(record, length, changed))
        return;
    // Ids that aren't in the bag are skipped, and one notice covers the whole batch.
    for (const HeroFlags& flags : changed)
        if (HeroEntry* hero = getHeroEntryById(flags.heroId)) {
            hero->isNew = flags.isNew;
            hero->isLocked = flags.isLocked;
        }
    post(kHeroFlagsChanged);
}

void HeroProcessor::processBatchHeroRemove(unsigned, const void* record, unsigned length)
{
    std::vector<int32_t> removed;
    if (!copyEntries(record, length, removed))
        return;
    // Each removal settles its own family, while listeners hear of the batch once. removeHero
    // itself posts nothing, so its callers must.
    for (const int32_t heroId : removed)
        removeHero(heroId);
    post(kHeroesChanged);
}

void HeroProcessor::removeHero(int heroId)
{
    const HeroEntry* hero = getHeroEntryById(heroId);
    if (!hero)
        return;
    // Read before the removal, because the pointer refers to an entry in the list. Only the loss
    // of a follower calls for a new choice; for any other hero the 0 makes refreshHeroFollow
    // return at once.
    const int family = hero->isFollower ? familyOf(hero->heroType) : 0;
    heroList.remove(heroId);
    refreshHeroFollow(family);
}

HeroEntry* HeroProcessor::getHeroEntryBySupportId(int supportId)
{
    // Heroes that aren't lent have no positive support id, so a search for 0 would otherwise find
    // one of them.
    if (supportId > 0)
        for (HeroEntry& hero : heroList)
            if (hero.supportId == supportId)
                return &hero;
    return nullptr;
}

// A hero who isn't in the bag counts as being at the limit, so callers find nothing to raise.
// isHeroMaxGrade does the same; there grade 13 can still rise and grade 14 can't.
bool HeroProcessor::isHeroMaxLevel(int heroId)
{
    const HeroEntry* hero = getHeroEntryById(heroId);
    return !hero || hero->level >= kHighestLevel;
}

bool HeroProcessor::isHeroMaxGrade(int heroId)
{
    const HeroEntry* hero = getHeroEntryById(heroId);
    return !hero || hero->grade > 13;
}

// --- Families ---

void HeroProcessor::calcTotalCampHeroCount()
{
    // Starts from zero so that a repeated call doesn't add to the old counts. Camps outside the
    // array are skipped below.
    std::fill(std::begin(campHeroCounts), std::end(campHeroCounts), 0);
    for (const HeroConfig* config : allConfigs<HeroConfig>())
        if (config->appear != 0 && (config->breed == 0 || config->breed == kExperienceBreed) && config->camp >= 0
            && config->camp < static_cast<int>(std::size(campHeroCounts)))
            ++campHeroCounts[config->camp];
}

int HeroProcessor::getOriginType(int heroType) const
{
    const auto* config = findConfig<HeroConfig>(heroType);
    // Follows a single step to the origin. If the type or its origin has no row, the type stands
    // for itself.
    const auto* origin = config && config->origin > 0 ? findConfig<HeroConfig>(config->origin) : nullptr;
    return origin ? origin->id : heroType;
}

std::vector<int> HeroProcessor::getGroupIds() const
{
    std::vector<int> groupIds(static_cast<size_t>(getHeroCount()), -1);
    // The clamp keeps the loop within five places whatever the record says: a count of 9 reads 5
    // and a count of -1 reads none. A hero listed twice keeps the first group found, which agrees
    // with getHeroGroupId.
    for (const CountryEncampInfo& troop : countryWar().ownTroopGroups)
        for (int i = 0; i < std::clamp<int>(troop.heroCount, 0, 5); ++i)
            if (const int index = heroList.getIndex(troop.heroes[i].heroId); index >= 0 && groupIds[index] == -1)
                groupIds[index] = troop.groupId;
    return groupIds;
}

int HeroProcessor::getHeroGroupId(int heroId) const
{
    if (heroId > 0)
        for (const CountryEncampInfo& troop : countryWar().ownTroopGroups)
            for (int i = 0; i < std::clamp<int>(troop.heroCount, 0, 5); ++i)
                if (troop.heroes[i].heroId == heroId)
                    return troop.groupId;
    return -1;
}

bool HeroProcessor::checkHeroIsDeployed(int mission, int heroId) const
{
    const DTOHeroMission& team = user().getMission(mission);
    // The test for a positive id keeps an unfilled place in the team from matching.
    return heroId > 0 && std::count(std::begin(team.heroIds), std::end(team.heroIds), heroId) > 0;
}

int HeroProcessor::getDeployedHeroCount(int mission) const { return user().getDeployCountByMission(mission); }

/// The hero types that hero tags name, sorted.
static std::vector<int> taggedTypes()
{
    std::vector<int> types;
    for (const HeroTagConfig* tag : allConfigs<HeroTagConfig>())
        types.insert(types.end(), std::begin(tag->member), std::end(tag->member));
    // getFollowerId searches this list by halves, which needs it sorted. Duplicates do no harm
    // there.
    std::sort(types.begin(), types.end());
    return types;
}

bool HeroProcessor::isFollowerHero(int heroId)
{
    const HeroEntry* hero = getHeroEntryById(heroId);
    // Works the follower out afresh instead of reading isFollower, so it doesn't depend on an
    // earlier refresh, at the cost of sorting the family.
    return hero && getFollowerId(getOriginType(hero->heroType)) == heroId;
}

int HeroProcessor::getFollowerId(int originType) const
{
    const std::vector<int> tagged = taggedTypes();
    // Only a tagged type with a row of its own can have a follower.
    if (!std::binary_search(tagged.begin(), tagged.end(), originType) || !findConfig<HeroConfig>(originType))
        return -1;
    const std::vector<int> family = getAllHerosByType(originType);
    return family.empty() ? -1 : family.front();
}

void HeroProcessor::refreshHeroFollow(int heroType)
{
    if (heroType == 0)
        return;
    // The result may be -1, which equals no hero's id, so the loop then clears the mark throughout
    // the family. Otherwise it marks one hero and takes the mark from the previous one in the same
    // pass.
    const int followerId = getFollowerId(heroType);
    for (HeroEntry& hero : heroList)
        if (familyOf(hero.heroType) == heroType)
            hero.isFollower = hero.heroId == followerId;
}

std::string HeroProcessor::FollowerHeroName(int heroType) const
{
    // The first tag that lists exactly this type wins. The type isn't traced to its origin, and
    // one without a tag gives an empty name.
    for (const HeroTagConfig* tag : allConfigs<HeroTagConfig>())
        if (std::count(std::begin(tag->member), std::end(tag->member), heroType) > 0)
            return tag->tagName;
    return {};
}
