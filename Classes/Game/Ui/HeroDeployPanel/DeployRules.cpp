/*
 * Answers what a mission allows: who is listed, how a hero is marked, whether he may be dropped or
 * stay, and how far the city's soldiers fill the team. Nothing is cached here: the answers are
 * worked out from the formation passed in and from the shared user, hero bag, country war and
 * contest objects, so they change as those do. Fitness has one source, rulesOf, which isFit
 * compares with the hero. The ids from listCandidates can go straight into chooseQuickTeam, whose
 * result is a list of placements and not yet a change. Only placeMercenaries alters the formation.
 */
#include "Game/Ui/HeroDeployPanel/DeployRules.h"

#include "Game/Battle/SoldierKinds.h"
#include "Game/Data/AttributeUtils.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Data/HeroTables.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/MissionType.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BattleRecords.h"
#include "Game/Protocol/ContendProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/SortBy.h"
#include "Game/Ui/Common/Parts/HeroFilter.h"

static constexpr int kConvoyLabel = 155;
static constexpr int kRobGatheringLabel = 156;
static constexpr int kFirstStarText = 258;
static constexpr int kDefendersFormat = 359;
static constexpr int kForceFormat = 467;
static constexpr int kNotEncampedText = 1320;
static constexpr int kDeployOrder = 4; // of HeroProcessor::sortHero
static constexpr int kCitySoldiers = 1; // of the city's resources

// A row is picked by the mission's number, so the rows must stay in the order of MissionType. A
// row put in the middle would give the missions after it their neighbour's rules.
static constexpr MissionRules kMissionRules[] = {
    { 0, 0, Closing::kAsk }, // main
    { 0, 0, Closing::kKeep }, // expedition
    { 0, 1, Closing::kKeep }, // attack
    { 152, 1, Closing::kEmpty }, // defence
    { 1451, 0, Closing::kEmpty }, // quarter: the force is a formula
    { 153, 1, Closing::kEmpty }, // gather
    { 150, 2, Closing::kEmpty }, // develop
    { 0, 1, Closing::kEmpty }, // bandit
    { 0, 0, Closing::kAsk }, // idle
    { 151, 2, Closing::kEmpty }, // damage
    { 0, 0, Closing::kAsk }, // barbarian
    { 154, 1, Closing::kKeep }, // carry
    { 0, 0, Closing::kEmpty }, // mercenary
    { 0, 0, Closing::kAsk }, // contest
    { 0, 1, Closing::kAsk }, // second attack
};

static bool isWar() { return user().isInCountryWarMission(); }
static bool isAttack() { return user().isInCountryWarAttackMission(); }

// Copies the table row and then corrects it for the battle type and for quartering. A mission
// outside the table, such as the -1 of a fresh order, gets the defaults: no label, no needed
// force, and a question on closing.
MissionRules rulesOf(const DeployOrder& order)
{
    const bool isKnown = order.mission >= 0 && order.mission < std::ssize(kMissionRules);
    MissionRules rules = isKnown ? kMissionRules[order.mission] : MissionRules {};
    if (order.mission == kMainMission && order.battleType == kConvoyBattle)
        rules.labelText = kConvoyLabel;
    if (order.mission == kGatherMission && order.battleType == kGatherBattle)
        rules.labelText = kRobGatheringLabel;
    if (order.mission == kQuarterMission)
        rules.neededForce = AttributeUtils::calculateQuarterActionForce();
    return rules;
}

/// Rested enough for the mission, and for a carry also in his camp.
static bool isFit(const DeployOrder& order, const HeroEntry& hero)
{
    // Outside the country war and against barbarians neither force nor state counts, so everybody
    // is fit.
    if (!isWar() || order.mission == kBarbarianMission)
        return true;
    // The needed force is a lower bound that is itself enough: developing needs 2, so a hero with
    // 2 is fit and one with 1 is not.
    return hero.actionForce >= rulesOf(order).neededForce
        && (order.mission != kCarryMission || hero.state == kHeroEncamped);
}

/// The second kind of attack only marks its tired heroes: it neither sorts them last nor refuses their drop.
static bool isHeldBack(const DeployOrder& order, const HeroEntry& hero)
{
    return order.mission != kSecondAttackMission && !isFit(order, hero);
}

// The city is a parameter because the callers differ: the list asks about the formation's city,
// dragging and dropping about the one the hero is in. For missions other than defence the answer
// is false without asking the country war.
static bool isTooWeakFor(const DeployOrder& order, const HeroEntry& hero, int cityId)
{
    return order.mission == kDefenseMission && !countryWar().checkHeroDefensableInCity(cityId, hero.heroType);
}

// --- Marks

HeroMarks marksOnGrid(const Formation& formation)
{
    return { .hasForce = isWar() && formation.mission != kBarbarianMission };
}

/// Null where an id is no hero's.
static const HeroEntry* findSoldier(int id) { return isWar() ? heroBag().getHeroEntryById(id) : nullptr; }

// Starts from the marks of the grid and adds the shades. Outside the war findSoldier gives null,
// so the marks of the grid are returned as they are.
HeroMarks marksInList(const Formation& formation, int id)
{
    HeroMarks marks = marksOnGrid(formation);
    if (const HeroEntry* hero = findSoldier(id)) {
        const bool isTooWeak = isTooWeakFor(formation, *hero, formation.cityId);
        const bool graysTired = formation.mission == kCarryMission || formation.mission == kBanditMission;
        // Too weak and tired exclude each other here: a hero who cannot defend the city is gray
        // but not dark, even if he is tired as well.
        marks.isDark = !isTooWeak && !isFit(formation, *hero);
        // Carry and bandit missions gray the tired too. With a force of 0 where 1 is needed, a
        // hero is dark and gray for a bandit, but only dark for gathering.
        marks.isGray = isTooWeak || (graysTired && marks.isDark);
    }
    return marks;
}

// Follows other rules than the list: missions outside the named cases never darken a tired hero
// here, and the force is hidden for transfer and encampment battles.
HeroMarks marksWhileDragged(const Formation& formation, int id)
{
    const HeroEntry* hero = findSoldier(id);
    if (!hero)
        return {};
    const bool isTired = !isFit(formation, *hero);
    switch (formation.mission) {
    case kDevelopMission:
    case kDamageMission:
    case kCarryMission:
        return { .hasForce = true, .isDark = isTired };
    case kBanditMission:
        return { .hasForce = true, .isDark = isTired, .isGray = isTired };
    default:
        const bool isRobbery = formation.battleType == kTransferBattle || formation.battleType == kEncampBattle;
        return { .hasForce = !isRobbery && formation.mission != kBarbarianMission,
            .isGray = isTooWeakFor(formation, *hero, hero->cityId) };
    }
}

// --- Checks

bool isDeployHeroValid(const Formation& formation, int id)
{
    // These ids are mercenary keys or hero types, so they must not reach the lookup among the
    // player's own heroes below.
    if (formation.mission == kMercenaryMission || formation.mission == kContestMission)
        return true;
    const HeroEntry* hero = heroBag().getHeroEntryById(id);
    // Outside the war it is enough that the hero still exists.
    if (!hero || !isWar())
        return hero != nullptr;
    const bool isHere = heroBag().isHeroInCityWithState(id, formation.cityId, kHeroEncamped);
    // The mission's own needed force counts only when the war mission is no attack. An attack asks
    // merely for a force above 0, below.
    if (!isAttack())
        return isHere && isFit(formation, *hero);
    const int battle = formation.battleType;
    const bool isRobbery = battle == kConvoyBattle || battle == kTransferBattle || battle == kEncampBattle;
    // Against barbarians no single hero may stay. For a convoy, a transfer or an encampment he may
    // be encamped in any city; for other battles he must be encamped in the formation's city.
    return battle != kBarbarianBattle && hero->actionForce > 0 && (isRobbery ? hero->state == kHeroEncamped : isHere);
}

// Looser than checkDrop, because it only stops heroes who have no force left. A hero with 1 may be
// dragged out for a mission that needs 2, and is then refused at the drop with a tip.
bool canLeaveList(const Formation& formation, int id)
{
    const HeroEntry* hero = findSoldier(id);
    if (!hero || hero->actionForce > 0)
        return true;
    // Even an exhausted hero may be taken out for a transfer battle or against barbarians during
    // an attack, and for quartering otherwise.
    return isAttack() ? formation.battleType == kTransferBattle || formation.mission == kBarbarianMission
                      : formation.mission == kQuarterMission;
}

// Stars 0 to 3 map to consecutive texts, so 2 gives text 260. Other values give an empty string.
std::string defenderStarName(int star) { return star >= 0 && star < 4 ? gameText(kFirstStarText + star) : ""; }

void warnOfDefenders(int cityId)
{
    if (const S2CCountryCityInfo* city = countryWar().getCountryCityInfoByCityId(cityId))
        showMessageWarnFormat(kDefendersFormat, city->neededDefenders, defenderStarName(city->neededStar));
}

bool checkDrop(const Formation& formation, int heroId)
{
    const HeroEntry* hero = findSoldier(heroId);
    if (!hero)
        return true;
    // Being too weak is tested before being tired, so a hero who is both gets the tip about the
    // defenders and no second one.
    if (isTooWeakFor(formation, *hero, hero->cityId))
        warnOfDefenders(hero->cityId);
    else if (!isHeldBack(formation, *hero))
        return true;
    else if (formation.mission == kCarryMission)
        showMessageWarn(kNotEncampedText);
    else
        showMessageWarnFormat(kForceFormat, rulesOf(formation).neededForce);
    return false;
}

// --- The list

static bool isAtHome(const HeroEntry& hero)
{
    const int capital = countryWar().getCapitalCityConfigId(player().role.camp);
    // A city of 0 counts as home, just like the capital of the player's camp. The states are
    // compared by their order, so each state below kHeroMoving passes.
    return (hero.cityId == 0 || hero.cityId == capital) && hero.state < kHeroMoving;
}

static bool campsWithGroup(const DeployOrder& order, const HeroEntry& hero)
{
    // A city of 0 in the order means any city. The default of -1 does not: no hero would match it,
    // since his own city must be above 0.
    if (hero.state != kHeroEncamped || hero.cityId <= 0 || (order.cityId != 0 && hero.cityId != order.cityId))
        return false;
    const int groupId = heroBag().getHeroGroupId(hero.heroId);
    // A bound group of -1 admits the members of any group; with 3, only heroes of group 3 remain.
    // Heroes without a group are left out in both cases.
    return groupId >= 0 && (order.boundGroup == -1 || groupId == order.boundGroup);
}

static bool isCandidate(const Formation& formation, const HeroEntry& hero)
{
    // Must come before the switch: an edited group is judged by who is at home, whatever mission
    // the formation carries.
    if (formation.isEditingGroup())
        return isAtHome(hero);
    switch (formation.mission) {
    case kDefenseMission:
    case kQuarterMission:
    case kGatherMission:
    case kDevelopMission:
    case kBanditMission:
    case kDamageMission:
        return campsWithGroup(formation, hero);
    case kExpeditionMission:
        return heroBag().getHeroGroupId(hero.heroId) >= 1;
    case kAttackMission:
    case kSecondAttackMission:
        return heroBag().isHeroInCityWithState(hero.heroId, formation.cityId, kHeroEncamped);
    // Single heroes are not offered against barbarians, so the list stays empty.
    case kBarbarianMission:
        return false;
    // For a carry, `param` is the city from which it starts, and cityId is not looked at. A hero
    // there who is not encamped is still listed, but sorts behind as unfit.
    case kCarryMission:
        return heroBag().isHeroInCity(hero.heroId, formation.param);
    default:
        return hero.supportId <= 0;
    }
}

/// Indexes of the bag into ids: those who can go, then the tired, then those who cannot defend the city.
static std::vector<int> sortHeroList(const Formation& formation, std::vector<int> list)
{
    heroBag().sortHero(list, kDeployOrder);
    // Ranks 0, 1 and 2 are laid over the order that sortHero has just made. That order survives
    // within a rank only if this second sort is stable, and the two sorts must not change places.
    sortBy(list, [&](int index) {
        const HeroEntry& hero = *heroBag().getHeroEntryByIndex(index);
        return isTooWeakFor(formation, hero, formation.cityId) ? 2 : isHeldBack(formation, hero) ? 1 : 0;
    });
    // Indexes turn into ids only now, because the ranking above reads the bag by index.
    for (int& entry : list)
        entry = heroBag().getHeroEntryByIndex(entry)->heroId;
    return list;
}

// Null for a key of 0 or less, for a mercenary who is gone and for a type without a configuration.
// A result therefore proves that the hired record exists, and callers look it up again without a
// test.
static const HeroConfig* configOfMercenary(int key)
{
    const MercenaryHero* hired = key > 0 ? countryWar().getMercenaryHeroByKeyID(key) : nullptr;
    return hired ? findConfig<HeroConfig>(hired->heroType) : nullptr;
}

static std::vector<int> listMercenaries(const Formation& formation, const HeroFilter& filter)
{
    std::vector<int> keys;
    for (const int key : countryWar().selectedMercenaries) {
        const HeroConfig* hero = configOfMercenary(key);
        if (hero && !formation.holds(key) && filter.admits(hero->camp, hero->star, hero->kind))
            keys.push_back(key);
    }
    // The strongest come first. Each key has passed configOfMercenary above, so its record can be
    // read directly.
    sortBy(keys, [](int key) { return descending<int>(countryWar().getMercenaryHeroByKeyID(key)->fighting); });
    return keys;
}

// In a contest the hero type is itself the id, so the same number is filtered, looked up in the
// formation and listed. The highest degree comes first.
static std::vector<int> listContestHeroes(const Formation& formation, const HeroFilter& filter)
{
    std::vector<int> types;
    for (const SelectableHero& offer : contest().selectableHeroes)
        if (filter.admits(offer.heroType) && !formation.holds(offer.heroType))
            types.push_back(offer.heroType);
    sortBy(types, [](int type) { return descending(findConfig<HeroConfig>(type)->degree); });
    return types;
}

std::vector<int> listCandidates(const Formation& formation, const HeroFilter& filter)
{
    if (formation.mission == kMercenaryMission)
        return listMercenaries(formation, filter);
    if (formation.mission == kContestMission)
        return listContestHeroes(formation, filter);
    // Indexes are gathered first, since that is what sortHeroList takes; it returns hero ids.
    std::vector<int> indexes;
    for (int index = 0; index < heroBag().getHeroCount(); ++index) {
        const HeroEntry& hero = *heroBag().getHeroEntryByIndex(index);
        if (filter.admits(hero.heroType) && isCandidate(formation, hero) && !formation.holds(hero.heroId))
            indexes.push_back(index);
    }
    return sortHeroList(formation, std::move(indexes));
}

// In the war a group is listed as soon as one of its heroes is encamped in the right city; the
// others are not required to be there. Against barbarians the city looked for is -1.
std::vector<int> listTroopGroups(const Formation& formation)
{
    const int cityId = formation.mission == kBarbarianMission ? -1 : formation.cityId;
    std::vector<int> ids;
    for (const HeroEntry& hero : heroBag().heroList) {
        if (isWar() && (hero.state != kHeroEncamped || hero.cityId != cityId))
            continue;
        // Several heroes share a group, so an id is added only once: heroes of groups 2, 1 and 2
        // give 1 and 2 after sorting.
        if (const int id = heroBag().getHeroGroupId(hero.heroId); id >= 1 && std::ranges::count(ids, id) == 0)
            ids.push_back(id);
    }
    std::ranges::sort(ids);
    return ids;
}

// --- Placing by itself

static bool isInOtherGroup(int heroId, int ownGroup)
{
    // Looks at the saved groups, not at the edited copies, so a change to another group counts
    // only once it is saved. The index stays in range, so findSavedGroup cannot return null here.
    for (int group = 0; group < HeroGroupEditComponent::kGroups; ++group)
        if (group != ownGroup && std::ranges::count(findSavedGroup(group)->heroIds, heroId) > 0)
            return true;
    return false;
}

std::vector<Placement> chooseQuickTeam(const Formation& formation, std::span<const int> listed)
{
    static constexpr int kLeastArchers = 2;
    static constexpr int kArcherCells[] = { 6, 3, 0, 7, 4 };
    static constexpr int kOtherCells[] = { 2, 5, 8, 1, 4 };

    // Two queues, each in order of arrival. The placed are considered before the listed and so
    // keep precedence within their own queue.
    std::vector<int> archers, others;
    const auto consider = [&](int id, bool isPlaced) {
        const HeroEntry* hero = heroBag().getHeroEntryById(id);
        const auto* config = hero ? findConfig<HeroConfig>(hero->heroType) : nullptr;
        if (!config || isTooWeakFor(formation, *hero, hero->cityId))
            return;
        // Whoever is placed already skips this test. A newcomer must be in no other saved group
        // while a group is edited, and fit for the mission otherwise.
        if (isPlaced
            || (formation.isEditingGroup() ? !isInOtherGroup(id, formation.selectedGroup) : isFit(formation, *hero)))
            (config->kind == kArcherKind ? archers : others).push_back(id);
    };
    const auto& mission = user().getMission(formation.mission).heroIds;
    for (const int id : formation.isEditingGroup() ? getDeployedHeroIds(formation)
                                                   : std::vector<int>(std::begin(mission), std::end(mission)))
        consider(id, true);
    // Nothing here removes duplicates, so `listed` must not contain anyone who is placed.
    // listCandidates leaves those out.
    for (const int id : listed)
        consider(id, false);

    // Archers get the places that the others leave, but at least two. With four others that is
    // max(1, 2) = 2 archers and then three others; with one other, up to four archers. Cell 4 ends
    // both cell lists without a clash: a fifth archer needs zero others, and a fifth other needs
    // zero archers.
    const auto archerPlaces = std::max<ptrdiff_t>(Formation::kPlaces - std::ssize(others), kLeastArchers);
    std::vector<Placement> team;
    for (int i = 0; i < std::min(std::ssize(archers), archerPlaces); ++i)
        team.push_back({ archers[i], kArcherCells[i] });
    for (int i = 0; i < std::ssize(others) && std::ssize(team) < Formation::kPlaces; ++i)
        team.push_back({ others[i], kOtherCells[i] });
    return team;
}

void placeMercenaries(Formation& formation)
{
    static constexpr std::array kArcherCells { 0, 3, 6, 1, 4, 7 };
    static constexpr std::array kOtherCells { 1, 4, 7, 2, 5, 8 };

    // Each mercenary is measured alone against the city's soldiers, not together with those
    // already placed. Whoever would be filled too little is passed over.
    for (const int key : countryWar().selectedMercenaries) {
        const HeroConfig* hero = configOfMercenary(key);
        if (!hero
            || !Figure::getInstance()->isReachDeployBlood(calculateDeployBlood(formation.cityId, { &key, 1 }, true)))
            continue;
        const auto& cells = hero->kind == kArcherKind ? kArcherCells : kOtherCells;
        // Cells 1, 4 and 7 are in both lists, so occupancy is asked anew for each key. Taking only
        // a free cell keeps place from removing somebody.
        const auto free = std::ranges::find_if(cells, [&](int cell) { return formation.getIdAt(cell) <= 0; });
        if (free != cells.end())
            formation.place(key, *free);
    }
}

// --- Soldiers

int calculateDeployLeadSum(std::span<const int> ids, bool mercenaries)
{
    // Ids that are no longer found add nothing, so the sum may cover fewer than were passed.
    int sum = 0;
    for (const int id : ids) {
        if (!mercenaries) {
            const HeroEntry* hero = heroBag().getHeroEntryById(id);
            sum += hero ? hero->armyCapacity : 0;
        } else if (const HeroConfig* hero = configOfMercenary(id)) {
            const MercenaryHero& hired = *countryWar().getMercenaryHeroByKeyID(id);
            sum += Figure::getInstance()->calcHeroArmyLeadWithPlus(hero->degree, hired.grade, hired.level);
        }
    }
    return sum;
}

// The team cannot take more soldiers than it leads, nor more than the city has.
int calculateDeployLeadCur(int cityId, std::span<const int> ids, bool mercenaries)
{
    return std::min(
        calculateDeployLeadSum(ids, mercenaries), countryWar().getCountrywarCityResource(cityId, kCitySoldiers, false));
}

float calculateDeployBlood(int cityId, std::span<const int> ids, bool mercenaries)
{
    const int lead = calculateDeployLeadSum(ids, mercenaries);
    // A team that leads 1200 in a city with 900 soldiers gives 0.75, and with 1500 it gives 1. A
    // lead of 0, as for an empty team, counts as full and avoids the division.
    return lead < 1 ? 1
                    : static_cast<float>(calculateDeployLeadCur(cityId, ids, mercenaries)) / static_cast<float>(lead);
}

// Since an empty team gives 1 where soldiers are needed, a result of 0 does not mean that nobody
// is placed.
float calculateHeroDeployBlood(const Formation& formation)
{
    if (!user().isMissionNeedSoldiers())
        return 0;
    return calculateDeployBlood(
        formation.cityId, getDeployedHeroIds(formation), formation.mission == kMercenaryMission);
}

std::vector<int> getDeployedHeroIds(const Formation& formation)
{
    std::vector<int> ids;
    // Going through getIdAt makes this work for an edited group and for a mission alike. Empty
    // cells give 0 and are skipped.
    for (int cell = 0; cell < Formation::kCells; ++cell)
        if (const int id = formation.getIdAt(cell); id > 0)
            ids.push_back(id);
    return ids;
}
