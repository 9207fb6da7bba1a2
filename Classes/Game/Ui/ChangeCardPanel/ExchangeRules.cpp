/*
 * Decides which heroes and items the exchange pages accept, in what order they are listed, what
 * they may turn into and what they give back. Each check returns 0 for a usable card or a code for
 * the refusal, and shows the reason only when asked to warn. The lists call the same checks
 * silently and use the codes as sort keys, so a change of a code can change an order. Refunds and
 * verdicts are worked out from the bag and the tables on each call; the only thing kept between
 * calls is a blank row.
 */
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/Figure.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/SortBy.h"

static constexpr int kHeroAdvancedText = 725;
static constexpr int kHeroLowestGradeText = 1281;
static constexpr int kItemLowestGradeText = 1283;
static constexpr int kItemAtTargetText = 1298;
static constexpr int kItemAdvancedText = 1328;
static constexpr int kItemVipText = 1346;
static constexpr int kHeroVipText = 1349;
static constexpr int kMereMaterialText = 1573;

// Constants of the table
static constexpr int kExperiencePerGold = 54;
// Number of a constant in the table, like the one above, and not itself a price.
static constexpr int kLeastDeLevelPrice = 55;

static constexpr int kFirstHighGrade = 6; // of a rebirth, and of an item's high change
static constexpr int kTopCombinedHeroGrade = 2;
static constexpr int kLeastPursuedDegree = 3; // A+
// A change whose weight is below this is refused; exactly 200 passes.
static constexpr int kLeastChangeWeight = 200;
static constexpr int kHeroBagLimit = 290;
static constexpr int kItemBagLimit = 390;

static int refusal(int code, int textId, bool warn)
{
    // The code is returned either way, so the lists can ask with warn false and show nothing.
    if (warn)
        showMessageWarn(textId);
    return code;
}

/// A card steps back to the level at which it last advanced.
template <class Grade> static int targetLevelOf(int grade)
{
    // Row N of the table holds the level for leaving grade N, so a card of grade 3 steps back to
    // the level in row 2. Where there is no row before, as for a first grade without a row 0, the
    // level is 1.
    const auto* before = findConfig<Grade>(grade - 1);
    return before ? before->level : 1;
}

// --- Which cards a page takes ---

int checkHeroToCombine(int heroId, bool warn)
{
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    // Grades 1 and 2 may be combined, 3 and above not. An unknown hero skips this test and is left
    // to the bag's own check.
    if (hero && hero->grade > kTopCombinedHeroGrade)
        return refusal(kAdvancedTooFar, kHeroAdvancedText, warn);
    return heroBag().checkInvalidType(heroId, warn);
}

int checkHeroToDeLevel(int heroId, bool warn)
{
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    // Level 1 cannot go lower, and at the target level there is nothing to give back. With 20 in
    // the row before his grade, a hero at 20 is refused and one at 21 goes on to the bag's check.
    if (hero && (hero->level < 2 || hero->level == targetLevelOf<HeroGradeConfig>(hero->grade)))
        return refusal(5, kHeroLowestLevelText, warn);
    return heroBag().checkInvalidType(heroId, warn);
}

int checkHeroToDegrade(int heroId, bool warn)
{
    const auto [hero, config] = findHeldHero(heroId);
    // Tested before the grade, so a hero to whom both apply gets code 6 and its text.
    if (config && config->breed != 0)
        return refusal(6, kMereMaterialText, warn);
    if (hero && hero->grade <= 1)
        return refusal(5, kHeroLowestGradeText, warn);
    return heroBag().checkInvalidType(heroId, warn);
}

int checkItemToCombine(int itemId, bool warn)
{
    const ItemEntry* item = itemBag().getItemEntryById(itemId);
    // Stricter than for heroes: only items that never advanced, of grade 1, may be combined.
    if (item && item->grade > 1)
        return refusal(kAdvancedTooFar, kItemAdvancedText, warn);
    return itemBag().checkInvalidType(itemId, warn);
}

int checkItemToDeLevel(int itemId, bool warn)
{
    const ItemEntry* item = itemBag().getItemEntryById(itemId);
    // Here the bag's check comes first, so its refusal wins over the two below. It also settles an
    // unknown item, which must not reach the reads of its level.
    if (const int code = itemBag().checkInvalidType(itemId, warn); code != 0 || !item)
        return code;
    if (item->level == 1)
        return refusal(3, kItemLowestLevelText, warn);
    // Level 1 was answered above with its own text, so this code tells of an item that has levels
    // but none beyond its last advance.
    return item->level <= targetLevelOf<ItemGradeConfig>(item->grade) ? refusal(4, kItemAtTargetText, warn) : 0;
}

int checkItemToDegrade(int itemId, bool warn)
{
    const ItemEntry* item = itemBag().getItemEntryById(itemId);
    if (item && item->grade == 1)
        return refusal(3, kItemLowestGradeText, warn);
    return itemBag().checkInvalidType(itemId, warn);
}

// --- Lists ---

static int idOf(const HeroEntry& hero) { return hero.heroId; }
static int idOf(const ItemEntry& item) { return item.itemId; }
static int typeOf(const HeroEntry& hero) { return hero.heroType; }
static int typeOf(const ItemEntry& item) { return item.itemType; }

/// The ids of the cards that pass, by their keys, which are worked out once for each. Where the table lacks a card's
/// row, `passes` gets null and `keys` a blank one.
template <class Config, class Bag, class Passes, class Keys>
static std::vector<int> listCards(const Bag& bag, Passes passes, Keys keys)
{
    static const Config kBlank;
    // The key's type is taken from what `keys` would return; nothing is called here, so an empty
    // bag does no harm. The id stands second in the pair and settles equal keys, lower id first,
    // which makes the order repeatable.
    std::vector<std::pair<decltype(keys(*bag.begin(), kBlank)), int>> ranked;
    for (const auto& card : bag) {
        const Config* config = findConfig<Config>(typeOf(card));
        if (passes(card, config))
            ranked.emplace_back(keys(card, config ? *config : kBlank), idOf(card));
    }
    std::sort(ranked.begin(), ranked.end());
    std::vector<int> ids(ranked.size());
    std::ranges::transform(ranked, ids.begin(), [](const auto& entry) { return entry.second; });
    return ids;
}

std::vector<int> listHeroesToChange(bool forRebirth)
{
    // The grade parts the two lists: below 6 for a plain change, 6 and above for a rebirth. A
    // rebirth takes gold stars only, so a silver-star hero of grade 6 is in neither.
    const auto passes = [forRebirth](const HeroEntry& hero, const HeroConfig* config) {
        return hero.supportId <= 0 && config && config->breed != kExperienceBreed && config->breed != kMaterialBreed
            && (hero.grade >= kFirstHighGrade) == forRebirth
            && (config->star == kGoldStar || (config->star == kSilverStar && !forRebirth));
    };
    return listCards<HeroConfig>(heroBag().heroList, passes, [](const HeroEntry& hero, const HeroConfig& config) {
        return std::tuple(heroBag().checkInvalidType(hero.heroId, false), descending(config.vip),
            descending(config.degree), descending(hero.level), descending(hero.heroType));
    });
}

std::vector<int> listHeroesToCombine(int degree)
{
    // Hero rows count degrees from 0 and the page from 1, so a request for degree 3 finds rows of
    // degree 2. Items are compared without this step.
    const auto passes = [degree](const HeroEntry& hero, const HeroConfig* config) {
        return hero.supportId == 0 && config && config->breed != kExperienceBreed && config->degree + 1 == degree;
    };
    return listCards<HeroConfig>(heroBag().heroList, passes, [](const HeroEntry& hero, const HeroConfig&) {
        // Negative codes count as usable here, just as when the page lets the player choose. Lower
        // grades come first, so the least advanced heroes are offered before the others.
        return std::tuple(heroBag().checkInvalidType(hero.heroId, false) > 0, hero.grade, descending(hero.heroType));
    });
}

/// Those of the groups come first, then those of the first team, then the strongest.
static auto standingOf(const HeroEntry& hero, const HeroConfig& config)
{
    const int group = heroBag().getHeroGroupId(hero.heroId);
    // False sorts before true, so each test is written as what puts a hero further back: having no
    // group, or not being deployed.
    return std::tuple(group < 0, group, !heroBag().checkHeroIsDeployed(0, hero.heroId), descending(config.degree),
        descending(hero.totalFighting), descending(hero.heroType), descending(hero.heroId));
}

std::vector<int> listHeroesToDeLevel()
{
    const auto passes = [](const HeroEntry& hero, const HeroConfig* config) { return hero.supportId <= 0 && config; };
    return listCards<HeroConfig>(heroBag().heroList, passes, [](const HeroEntry& hero, const HeroConfig& config) {
        // The code leads the key, so heroes with code 0 stand before those with a positive one,
        // and each code forms a block sorted by standing.
        return std::tuple(checkHeroToDeLevel(hero.heroId, false), standingOf(hero, config));
    });
}

std::vector<int> listHeroesToDegrade()
{
    const auto passes = [](const HeroEntry& hero, const HeroConfig*) { return hero.supportId <= 0; };
    return listCards<HeroConfig>(heroBag().heroList, passes, [](const HeroEntry& hero, const HeroConfig& config) {
        const int code = checkHeroToDegrade(hero.heroId, false);
        // Usable heroes come first. Among the refused the higher code leads, so mere material with
        // code 6 stands before the lowest grade with code 5.
        return std::tuple(code != 0, descending(code), standingOf(hero, config));
    });
}

std::vector<int> listItemsToChange(int changeType)
{
    const auto passes = [changeType](const ItemEntry& item, const ItemConfig* config) {
        if (!config || config->breed == kExperienceBreed)
            return false;
        // A low change takes silver stars and better below grade 6, a high one gold stars and
        // better from grade 6 on. Any other type takes every item that has a row and is no
        // experience card.
        if (changeType == kLowChange)
            return config->star >= kSilverStar && item.grade < kFirstHighGrade;
        return changeType != kHighChange || (config->star >= kGoldStar && item.grade >= kFirstHighGrade);
    };
    return listCards<ItemConfig>(itemBag().items, passes, [](const ItemEntry& item, const ItemConfig& config) {
        return std::tuple(itemBag().checkInvalidType(item.itemId, false), descending(item.heroId > 0),
            descending(config.vip), descending(config.degree), descending(item.grade), config.genre,
            descending(itemBag().getItemFighting(item)), item.itemType);
    });
}

std::vector<int> listItemsToCombine(int degree)
{
    const auto passes = [degree](const ItemEntry&, const ItemConfig* config) {
        return config && config->breed != kExperienceBreed && config->degree == degree;
    };
    return listCards<ItemConfig>(itemBag().items, passes, [](const ItemEntry& item, const ItemConfig&) {
        return std::tuple(itemBag().checkInvalidType(item.itemId, false) != 0, item.grade, descending(item.itemType));
    });
}

std::vector<int> listItemsToDeLevel()
{
    // Nothing is left out, not even items without a row; those are sorted by the values of the
    // blank one.
    const auto passes = [](const ItemEntry&, const ItemConfig*) { return true; };
    return listCards<ItemConfig>(itemBag().items, passes, [](const ItemEntry& item, const ItemConfig& config) {
        // Experience cards go behind the other items with the same code, and items that a hero has
        // come before those that none has.
        return std::tuple(checkItemToDeLevel(item.itemId, false), config.breed == kExperienceBreed,
            descending(item.heroId > 0), descending(config.degree), descending(item.grade), descending(item.level),
            descending(itemBag().getItemFighting(item)), descending(item.itemType));
    });
}

std::vector<int> listItemsToDegrade()
{
    // Items that a hero has and locked ones are left out altogether instead of being listed as
    // refused.
    const auto passes = [](const ItemEntry& item, const ItemConfig*) { return item.heroId <= 0 && item.isLocked != 1; };
    return listCards<ItemConfig>(itemBag().items, passes, [](const ItemEntry& item, const ItemConfig& config) {
        return std::tuple(checkItemToDegrade(item.itemId, false), descending(config.degree), descending(item.grade),
            config.genre, descending(itemBag().getItemFighting(item)), item.itemType);
    });
}

// --- What a card may become ---

static bool isOffered(const HeroConfig& hero) { return hero.appear >= 1 && hero.change >= 1 && hero.breed == 0; }
static bool isOffered(const ItemConfig& item)
{
    return item.appear != 0 && item.change != 0 && item.breed != kExperienceBreed;
}

template <class Config> static std::vector<int> listTargets(const Config& source)
{
    std::vector<int> types;
    // A card changes only into another of its own degree and vip, never into its own type.
    for (const Config* other : allConfigs<Config>())
        if (isOffered(*other) && other->degree == source.degree && other->vip == source.vip && other->id != source.id)
            types.push_back(other->id);
    return types;
}

std::vector<int> listHeroTargets(const HeroConfig& source) { return listTargets(source); }
std::vector<int> listItemTargets(const ItemConfig& source) { return listTargets(source); }

template <class Config> static int vipOf(int type)
{
    const auto* card = findConfig<Config>(type);
    // A type without a row counts as vip 0, so sorting never fails on one.
    return card ? card->vip : 0;
}

void sortByChangeWeight(int kind, int sourceVip, std::vector<int>& types)
{
    // Heaviest first. The type settles equal weights, so the order does not depend on how the list
    // came in.
    sortBy(types, [kind, sourceVip](int type) {
        const int vip = kind == kAwardHero ? vipOf<HeroConfig>(type) : vipOf<ItemConfig>(type);
        return std::tuple(descending(HelperUtils::getVipChangePropWeight(kind, vip, sourceVip)), type);
    });
}

void sortHeroTypesByVip(std::vector<int>& types)
{
    sortBy(types, [](int type) { return std::tuple(descending(vipOf<HeroConfig>(type))); });
}

template <class Held>
static TargetVerdict judgeTarget(int kind, const Held& source, int targetType, int text, bool warn)
{
    // With no source chosen there is nothing to compare, so each target counts as usable.
    if (!source.entry)
        return kTargetUsable;
    const auto* target = findConfig<std::remove_cvref_t<decltype(*source.config)>>(targetType);
    // A missing row gives its own verdict and shows no message, even with warn set, because the
    // vips cannot be compared.
    if (!source.config || !target)
        return kTargetUnknown;
    if (HelperUtils::getVipChangePropWeight(kind, target->vip, source.config->vip) >= kLeastChangeWeight)
        return kTargetUsable;
    if (warn)
        showMessageWarn(text);
    return kTargetRefused;
}

TargetVerdict judgeHeroTarget(int sourceId, int targetType, bool warn)
{
    return judgeTarget(kAwardHero, findHeldHero(sourceId), targetType, kHeroVipText, warn);
}

TargetVerdict judgeItemTarget(int sourceId, int targetType, bool warn)
{
    return judgeTarget(kAwardItem, findHeldItem(sourceId), targetType, kItemVipText, warn);
}

bool isHeroTypeOpen(int heroType)
{
    const S2CHeroOpenList& open = heroBag().openHeroList;
    // The count is held within the array, so that a wrong number in the message cannot lead the
    // search past its end.
    const int count = std::clamp<int>(open.count, 0, std::size(open.heroTypes));
    return std::ranges::count(std::span(open.heroTypes).first(static_cast<size_t>(count)), heroType) > 0;
}

std::vector<int> listHeroesToPursue()
{
    std::vector<int> types;
    for (const HeroConfig* hero : allConfigs<HeroConfig>())
        if (isOffered(*hero) && hero->degree >= kLeastPursuedDegree && hero->vip == 0)
            types.push_back(hero->id);
    // Types already open come first, then the higher degrees, then the lower type. The row is used
    // unchecked, as each type was just taken from the table.
    sortBy(types, [](int type) {
        return std::tuple(!isHeroTypeOpen(type), descending(findConfig<HeroConfig>(type)->degree), type);
    });
    return types;
}

// --- What comes back ---

static int degreeFromZero(const HeroConfig& hero) { return hero.degree; }
// Item rows count from 1, so degree 1 becomes 0 and both kinds can share the same array.
static int degreeFromZero(const ItemConfig& item) { return item.degree - 1; }

/// Into the largest cards first. A rest becomes one more of the smallest, unless it is all that there is.
template <class Config> static void splitIntoCards(LevelRefund& refund)
{
    std::array<const Config*, kExperienceDegrees> kinds {};
    for (const Config* row : allConfigs<Config>())
        if (const int degree = degreeFromZero(*row);
            row->breed == kExperienceBreed && degree >= 0 && degree < kExperienceDegrees)
            kinds[degree] = row;

    // Say there are cards worth 1000 at degree 1 and 100 at degree 0, and 2350 is to return. The
    // first gives 2 and leaves 350, the second gives 3 and leaves 50, which adds one more: 2 and
    // 4, six cards in all.
    int rest = std::max(refund.experience, 0);
    // Must run downwards: from the smallest up, the small cards would take nearly everything. The
    // stacks therefore come out largest first.
    for (int degree = kExperienceDegrees - 1; degree >= 0; --degree) {
        const Config* kind = kinds[degree];
        int count = 0;
        if (kind && kind->outExp > 0) {
            count = rest / kind->outExp;
            rest %= kind->outExp;
        }
        // With 50 left and no card given so far, nothing is added, so a refund below the smallest
        // card stays empty.
        if (degree == 0 && rest > 0 && refund.cardCount + count > 0)
            ++count;
        refund.cardCount += count;
        if (kind && count > 0)
            refund.cards.push_back({ kind->id, count });
    }
}

template <class Grade, class Level, class Config, class Entry>
static LevelRefund refundOf(const Entry* card, const Config* config)
{
    LevelRefund refund;
    if (card) {
        refund.targetLevel = targetLevelOf<Grade>(card->grade);
        const auto* now = findConfig<Level>(card->level);
        const auto* then = findConfig<Level>(refund.targetLevel);
        // What the levels above the target took, times the card's rate, is added to its unspent
        // experience. With totals 3000 and 1000, a rate of 0.5 and 40 unspent, this gives 40 +
        // 1000 = 1040.
        if (config && now && then)
            refund.experience = card->experience
                + truncate(config->consumeRate * static_cast<float>(now->consumeTotal - then->consumeTotal));
        // A grade without a row gives no cards, though experience and price are still set.
        if (findConfig<Grade>(card->grade))
            splitIntoCards<Config>(refund);
    }
    const int perGold = Figure::getInstance()->getInitValue(kExperiencePerGold);
    // The table's least price is the floor. At 100 experience for one gold, 1040 costs 10, or 20
    // if that is the least. A zero rate would divide by zero, so it counts as 0 and leaves the
    // floor.
    refund.price = std::max(
        perGold == 0 ? 0 : refund.experience / perGold, Figure::getInstance()->getInitValue(kLeastDeLevelPrice));
    return refund;
}

LevelRefund refundOfHero(int heroId)
{
    const HeldHero hero = findHeldHero(heroId);
    return refundOf<HeroGradeConfig, HeroLevelConfig>(hero.entry, hero.config);
}

LevelRefund refundOfItem(int itemId)
{
    const HeldItem item = findHeldItem(itemId);
    return refundOf<ItemGradeConfig, ItemLevelConfig>(item.entry, item.config);
}

int materialCardType(int degree)
{
    // A degree without a row gives type 0.
    const auto* row = findConfig<HeroDegreeConfig>(degree);
    return row ? row->materialType : 0;
}

std::optional<GradeRefund> refundOfDegrade(int heroId)
{
    const HeldHero hero = findHeldHero(heroId);
    const auto* steps = hero ? findConfig<HeroMaterialConfig>(hero.config->degree + 1) : nullptr;
    // Grade 2 was reached by step 0, so a hero of grade 4 looks at step 2. Grade 1 gives -1 and so
    // no refund.
    const int step = hero ? hero.entry->grade - 2 : -1; // that which led to his grade
    if (!steps || step < 0 || step >= std::ssize(steps->base))
        return std::nullopt;
    const HeroMaterialConfig::Material& used = steps->base[step];
    // The table counts grades from 0, hence the added one. The material comes back at the level at
    // which a card of that grade last advanced.
    const int grade = used.grade + 1;
    return GradeRefund {
        .material = { materialCardType(used.degree + 1), used.count, grade, targetLevelOf<HeroGradeConfig>(grade) },
        .ownCopy = steps->self[step] == 1 ? CardStack { hero.config->id, 1 } : CardStack {},
    };
}

// --- What the player needs ---

int ownGold() { return player().getEconomyByType(kAwardMoney, kGold); }
// Having exactly the price is enough.
bool requireGold(int price) { return require(ownGold() >= price, kNoGoldText); }

bool requireHeroRoom(int newCards)
{
    // The comparison is strict, so one place always stays free: with 280 heroes of 290, nine new
    // ones pass and ten do not.
    return require(newCards < kHeroBagLimit - heroBag().getHeroCount(), kHeroesFullText);
}

bool requireItemRoom(int newCards)
{
    // Same strict rule as for heroes: with 380 items of 390, nine pass and ten are refused.
    return require(newCards < kItemBagLimit - itemBag().items.getCount(), kItemsFullText);
}
