/*
 * Answers questions about the hero bag by walking heroList afresh on each call; nothing is cached
 * here. Many queries hand a test to countIf, which returns a number, or to listIf, which copies
 * the matching heroes into the caller's record. The tests isBusyInCity, isInCity and isOfThisMap
 * are shared, so a change to one reaches several queries. The later functions decide whether a
 * hero may be spent, stripped of items or advanced, and two of them can also warn the player.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/SpareHeroes.h"
#include "Game/Runtime/HelperUtils.h"

// Questions about the hero bag.

template <class Test> static int countIf(const EntryList<HeroEntry, kMaxHeroes>& heroes, Test test)
{
    return static_cast<int>(std::count_if(heroes.begin(), heroes.end(), test));
}

// Zeroes the whole record first, id included, so nothing the caller left in it survives and no
// match means count 0. Matches beyond kMaxListed are dropped without notice, so out.count can be
// lower than countIf gives for the same test.
template <class Test> static void listIf(const EntryList<HeroEntry, kMaxHeroes>& heroes, S2CAllHeroList& out, Test test)
{
    std::memset(static_cast<void*>(&out), 0, sizeof(out));
    for (const HeroEntry& hero : heroes)
        if (out.count < HeroProcessor::kMaxListed && test(hero))
            out.heroes[out.count++] = hero;
}

int HeroProcessor::getNewHeroCount() const
{
    return countIf(heroList, [](const HeroEntry& hero) { return hero.isNew == 1; });
}

int HeroProcessor::getBaseHeroCount() const
{
    return countIf(heroList, [](const HeroEntry& hero) { return hero.supportId == 0; });
}

// Lent and versus map heroes count as well, unlike in getHeroCountByType, which wants supportId 0.
bool HeroProcessor::isHaveHeroType(int heroType) const
{
    return countIf(heroList, [heroType](const HeroEntry& hero) { return hero.heroType == heroType; }) > 0;
}

// --- The world map ---

/// Garrisoned, defending, quartered, gathering or developing: the hero is in a city and busy there.
static bool isBusyInCity(const HeroEntry& hero)
{
    // The range runs from 3 to 8, and transferring (6) lies inside it, so it is taken out by name.
    // A new HeroState value placed in this range would count as busy.
    return hero.state >= kHeroGarrisoned && hero.state <= kHeroDeveloping && hero.state != kHeroTransferring;
}

// The city alone is not enough: a hero with cityId 7 who is moving is not in city 7. As cityId 0
// means none, the first test keeps a query for 0 from matching heroes without a city.
static bool isInCity(const HeroEntry& hero, int cityId)
{
    return cityId > 0 && hero.cityId == cityId && (hero.state == kHeroEncamped || isBusyInCity(hero));
}

/// The versus map has heroes of its own.
static bool isOfThisMap(const HeroEntry& hero)
{
    // Stage type 1 takes heroes with supportId -1, stage type 0 the player's own and the lent
    // ones. With another stage type no hero matches, and the lists come out empty.
    const int stageType = user().getStageType();
    return stageType == 1 ? hero.supportId == -1 : stageType == 0 && hero.supportId >= 0;
}

// Here a cityId of 0 or less accepts whatever city the hero is in, while isHeroInCity answers
// false for it. The state is compared as it stands; kAnyHeroState gets no special treatment.
bool HeroProcessor::isHeroInCityWithState(int heroId, int cityId, int state)
{
    const HeroEntry* hero = getHeroEntryById(heroId);
    return hero && hero->state == state && (cityId <= 0 || hero->cityId == cityId);
}

bool HeroProcessor::isHeroInCity(int heroId, int cityId)
{
    const HeroEntry* hero = getHeroEntryById(heroId);
    return hero && isInCity(*hero, cityId);
}

void HeroProcessor::getInCityHeroListByCityId(int cityId, S2CAllHeroList& out) const
{
    listIf(heroList, out, [cityId](const HeroEntry& hero) { return isInCity(hero, cityId); });
}

// Gives positions in heroList, not hero ids, so they hold only until the bag changes. With a
// cityId of 0 or less, out keeps what it had.
void HeroProcessor::getInCityHeroIndexListByCityId(int cityId, std::vector<int>& out) const
{
    if (cityId <= 0)
        return;
    out.clear();
    for (int i = 0; i < getHeroCount(); ++i)
        if (isInCity(heroList.begin()[i], cityId))
            out.push_back(i);
}

int HeroProcessor::getInCityHeroCountByCityId(int cityId) const
{
    return countIf(heroList, [cityId](const HeroEntry& hero) { return isInCity(hero, cityId); });
}

// kAnyHeroState skips the state test, so a hero moving or retreating with this cityId counts too,
// though getInCityHeroCountByCityId leaves him out.
int HeroProcessor::getCountryWarHeroCountByCityIdAndState(int cityId, int state) const
{
    return countIf(heroList, [=](const HeroEntry& hero) {
        return cityId > 0 && hero.cityId == cityId && (state == kAnyHeroState || hero.state == state);
    });
}

// Returns 0 for a cityId of 0 or less, and -1 if no hero with that cityId has a fighting value
// above 0. The state plays no part. Of two heroes with equal values, the one earlier in the bag
// wins, because the comparison is strict.
int HeroProcessor::getCountryWarMostPowerHeroByCityId(int cityId) const
{
    if (cityId <= 0)
        return 0;
    int strongest = -1, most = 0;
    for (const HeroEntry& hero : heroList) {
        const int fighting = hero.cityId == cityId ? HelperUtils::calulateHeroTotalFighting(&hero) : 0;
        if (fighting > most) {
            most = fighting;
            strongest = hero.heroId;
        }
    }
    return strongest;
}

// A cityId of 0 asks for the encamped heroes of all cities; a negative one matches nobody.
void HeroProcessor::getEncampHeroListByCityId(int cityId, S2CAllHeroList& out) const
{
    listIf(heroList, out, [cityId](const HeroEntry& hero) {
        return hero.state == kHeroEncamped && hero.cityId > 0 && (cityId == 0 || hero.cityId == cityId);
    });
}

int HeroProcessor::getCountryWarHeroCountByCountryState(int state) const
{
    return countIf(heroList, [state](const HeroEntry& hero) { return hero.state == state && isOfThisMap(hero); });
}

void HeroProcessor::getHeroListByCountryState(int state, S2CAllHeroList& out) const
{
    listIf(heroList, out, [state](const HeroEntry& hero) { return hero.state == state && isOfThisMap(hero); });
}

void HeroProcessor::getCountryWarHerosListAll(S2CAllHeroList& out) const { listIf(heroList, out, isOfThisMap); }

// --- Counts ---

int HeroProcessor::getHeroCountByType(int heroType, int mode) const
{
    // Mode 1 narrows the count to heroes still at grade 1 and level 1; other modes ignore both.
    return countIf(heroList, [=](const HeroEntry& hero) {
        return heroType > 0 && hero.supportId == 0 && hero.heroType == heroType
            && (mode != 1 || (hero.grade == 1 && hero.level == 1));
    });
}

// Counts different hero types, not heroes. Sorting comes first because unique only drops equal
// neighbours: ids 12, 5, 12 become 5, 12, 12 and give 2.
int HeroProcessor::getHeroCountByCamp(int camp) const
{
    std::vector<int> types;
    for (const HeroEntry& hero : heroList)
        if (const auto* config = findConfig<HeroConfig>(hero.heroType); config && config->camp == camp)
            types.push_back(config->id);
    std::sort(types.begin(), types.end());
    return static_cast<int>(std::unique(types.begin(), types.end()) - types.begin());
}

// The star belongs to the hero's type, so it is read from the table; a hero without a row there is
// left out.
int HeroProcessor::getHeroCountByStar(int star, bool orMore) const
{
    return countIf(heroList, [=](const HeroEntry& hero) {
        const auto* config = findConfig<HeroConfig>(hero.heroType);
        return config && (orMore ? config->star >= star : config->star == star);
    });
}

int HeroProcessor::getHeroCountByGrade(int grade, bool orMore) const
{
    return countIf(heroList, [=](const HeroEntry& hero) { return orMore ? hero.grade >= grade : hero.grade == grade; });
}

// --- What may be done with a hero ---

bool HeroProcessor::checkHeroTypeIsDeployed(int mission, int heroType)
{
    for (const int32_t key : user().getMission(mission).heroIds) {
        if (key <= 0)
            continue;
        // The keys of this mission belong to mercenaries, so they are looked up in countryWar()
        // and not in the bag.
        if (mission == kMercenaryMission) {
            const MercenaryHero* mercenary = countryWar().getMercenaryHeroByKeyID(key);
            if (mercenary && mercenary->heroType == heroType)
                return true;
        } else if (const HeroEntry* hero = getHeroEntryById(key); hero && hero->heroType == heroType)
            return true;
    }
    return false;
}

bool HeroProcessor::canUseAsCost(int heroId)
{
    const HeroEntry* hero = getHeroEntryById(heroId);
    return hero && !checkHeroIsDeployed(0, heroId) && hero->isLocked != 1 && hero->state == kHeroFree;
}

int HeroProcessor::checkInvalidType(int heroId, bool warn)
{
    // Indexed by the reason worked out below, so both must be changed together; reason 2, for
    // example, shows tip 735.
    static constexpr int kTips[] = { 0, 733, 735, 734, 736 };
    const HeroEntry* hero = getHeroEntryById(heroId);
    // The first reason that applies wins: a hero both locked and away on the map gives 1. The
    // result 0 means no objection, but also that heroId is not in the bag.
    const int reason = !hero                   ? 0
        : hero->isLocked == 1                  ? 1
        : hero->state != kHeroFree             ? 2
        : checkHeroIsDeployed(0, heroId)       ? 3
        : countryWar().isMercenaryHero(heroId) ? 4
                                               : 0;
    if (warn && reason != 0)
        showMessageWarn(kTips[reason]);
    return reason;
}

// Only a hero busy in a city is refused with a message; a missing hero gives false silently.
bool HeroProcessor::isHeroUnEquipItem(int heroId)
{
    const HeroEntry* hero = getHeroEntryById(heroId);
    if (!hero)
        return false;
    if (!isBusyInCity(*hero))
        return true;
    showMessageWarn(1393);
    return false;
}

/// By the materials alone: neither his level nor the price counts.
bool HeroProcessor::isHeroAdvancable(int heroId)
{
    const HeroEntry* hero = getHeroEntryById(heroId);
    const auto* config = hero ? findConfig<HeroConfig>(hero->heroType) : nullptr;
    const auto* materials = config ? findConfig<HeroMaterialConfig>(config->degree + 1) : nullptr;
    // materials is null whenever hero or config is, so this one test covers all three lookups.
    // Grades count from 1 and entries from 0: a hero of grade 3 uses entry 2.
    if (!materials || hero->grade < 1 || hero->grade > std::ssize(materials->base))
        return false;
    const HeroMaterialConfig::Material& base = materials->base[hero->grade - 1];
    return countSpareHeroesOfRank(base.degree, base.grade + 1, heroId) >= base.count
        && countSpareHeroesOfType(hero->heroType, heroId) >= materials->self[hero->grade - 1];
}

// Searches the whole array whatever list->count says; the test for heroId above 0 keeps 0 from
// matching an unfilled place.
bool HeroProcessor::isInGradeOfferingList(int heroId, const GradeOfferingsList* list) const
{
    return heroId > 0 && std::count(std::begin(list->heroIds), std::end(list->heroIds), heroId) > 0;
}
