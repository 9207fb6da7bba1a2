/*
 * Answers questions about the player's items and pieces: counts, flags, sorted views and the best
 * item for a hero. Most answers need the item's row in the config table, so an item without a row
 * belongs to no genre and sorts last. The orders are plain data: each is a list of key functions
 * whose numbers sortItem hands to sortByKeys. Fighting values depend on the shared fightHeroType,
 * so it must be set before sorting by them. getMostFingtingEquipItem does that, and the
 * strongest-first order puts it back to 0.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/SortByKeys.h"

#include <array>
#include <numeric>

// Questions about the equipment, its orders, and the best choice for a hero.

template <class List, class Test> static int countIf(const List& list, Test test)
{
    return static_cast<int>(std::count_if(list.begin(), list.end(), test));
}

// Null when the item's type has no row, so callers test it before use.
static const ItemConfig* configOf(const ItemEntry& item) { return findConfig<ItemConfig>(item.itemType); }

static bool isOfGenre(const ItemEntry& item, int genre)
{
    const ItemConfig* config = configOf(item);
    return config && config->genre == genre;
}

ItemEntry* ItemProcessor::getItemByHeroIDAndItemGenre(int heroId, int genre)
{
    // The first match in the order of the store wins.
    for (ItemEntry& item : items)
        if (item.heroId == heroId && isOfGenre(item, genre))
            return &item;
    return nullptr;
}

PieceEntry* ItemProcessor::getPieceEntryByPieceType(int itemType)
{
    // A type of 0 or less matches nothing, even if an entry holds that value.
    if (itemType > 0)
        for (PieceEntry& piece : pieces)
            if (piece.itemType == itemType)
                return &piece;
    return nullptr;
}

int ItemProcessor::getPieceIDByPieceType(int itemType)
{
    const PieceEntry* piece = getPieceEntryByPieceType(itemType);
    return piece ? piece->pieceId : -1;
}

// --- Counts and flags ---

int ItemProcessor::getItemCount(int genre) const
{
    static constexpr int kEveryGenre = 4;
    // The total also includes items without a row in the table, so it can exceed the sum over the
    // single genres.
    return genre == kEveryGenre ? items.getCount()
                                : countIf(items, [genre](const ItemEntry& item) { return isOfGenre(item, genre); });
}

int ItemProcessor::getItemCountByType(int itemType) const
{
    return countIf(items, [itemType](const ItemEntry& item) { return itemType > 0 && item.itemType == itemType; });
}

int ItemProcessor::getItemCountByGrade(int grade, bool orMore) const
{
    return countIf(items, [=](const ItemEntry& item) { return orMore ? item.grade >= grade : item.grade == grade; });
}

int ItemProcessor::getNewItemCount() const
{
    return countIf(items, [](const ItemEntry& item) { return item.isNew == 1; });
}

int ItemProcessor::getNewPieceCount() const
{
    return countIf(pieces, [](const PieceEntry& piece) { return piece.isNew == 1; });
}

bool ItemProcessor::isHasItemEquip() const
{
    return countIf(items, [](const ItemEntry& item) { return item.heroId == 0; }) > 0;
}

bool ItemProcessor::isHeroEquipItem(int heroId) const
{
    return countIf(items, [heroId](const ItemEntry& item) { return heroId > 0 && item.heroId == heroId; }) > 0;
}

bool ItemProcessor::getNoEquipItemCount(int genre) const
{
    return countIf(items, [genre](const ItemEntry& item) { return item.heroId == 0 && isOfGenre(item, genre); }) > 0;
}

int ItemProcessor::checkInvalidType(int itemId, bool warn)
{
    const ItemEntry* item = getItemEntryById(itemId);
    // The lock is tested before the wearer, so an item that is both locked and worn reports 1. An
    // unknown id reports 0, like a usable item.
    const int reason = !item ? 0 : item->isLocked == 1 ? 1 : item->heroId > 0 ? 2 : 0;
    // Reason 1 shows message 496, reason 2 shows 497.
    if (warn && reason != 0)
        showMessageWarn(495 + reason);
    return reason;
}

bool ItemProcessor::isItemAdvancable(int itemId)
{
    static constexpr int kTopGrade = 10;
    const ItemEntry* advanced = getItemEntryById(itemId);
    if (!advanced || advanced->grade == kTopGrade || !configOf(*advanced))
        return false;
    const auto* grade = findConfig<ItemGradeConfig>(advanced->grade);
    // The item itself is left out, or a fresh item of grade 1 would count as its own material.
    // With a consumeNumber of 3, three other free items of the same type are needed.
    return grade && countIf(items, [advanced](const ItemEntry& item) {
        return item.itemId != advanced->itemId && item.heroId == 0 && item.itemType == advanced->itemType
            && item.grade == 1 && item.level == 1;
    }) >= grade->consumeNumber;
}

const std::map<std::string, int>& ItemProcessor::getItemTypeDic()
{
    // The map is a member rebuilt on each call, so a reference kept from an earlier call shows the
    // new counts.
    itemTypeCounts.clear();
    for (const ItemEntry& item : items)
        if (item.grade == 1 && item.heroId == 0)
            ++itemTypeCounts[std::to_string(item.itemType)];
    return itemTypeCounts;
}

int ItemProcessor::getAdvanceItemCount()
{
    // Sorting the spare types once lets each worn item find its count by binary search instead of
    // another pass over the bag. With spares 5, 5, 7, a worn item of type 5 gets a range of length
    // 2, which is enough for a consumeNumber of 2. Spares are not used up: two worn items of type
    // 5 both count on the same two.
    std::vector<int> spares; // their types
    spares.reserve(items.getCount());
    for (const ItemEntry& item : items)
        if (item.grade == 1 && item.heroId == 0)
            spares.push_back(item.itemType);
    std::ranges::sort(spares);
    return countIf(items, [&spares](const ItemEntry& item) {
        // Free items and those above grade 9 get a null row here and fail the test below.
        const auto* grade = item.grade <= 9 && item.heroId > 0 ? findConfig<ItemGradeConfig>(item.grade) : nullptr;
        const auto [first, end] = std::equal_range(spares.begin(), spares.end(), item.itemType);
        return grade && end - first >= grade->consumeNumber;
    });
}

// --- Fighting values and master items ---

struct ItemAttributes {
    int force = 0;
    int ruse = 0;
    int lead = 0;
};

static ItemAttributes attributesOf(const ItemConfig& config, int heroType, int level, float factor)
{
    ItemAttributes sums;
    config.addPropAddition(heroType, sums.force, sums.ruse, sums.lead, level, factor);
    return sums;
}

int ItemProcessor::getItemFighting(const ItemEntry& item) const
{
    const ItemConfig* config = configOf(item);
    if (!config)
        return 0;
    // The value follows fightHeroType, so the same item can score differently before and after
    // setItemFightHeroType.
    const ItemAttributes sums = attributesOf(*config, fightHeroType, item.level, item.factor);
    return sums.force + sums.ruse + sums.lead;
}

std::vector<int> ItemProcessor::getHeroMasterEquipType(int originType)
{
    std::vector<int> types;
    // The order of the table decides the positions that isEquipMaster reports.
    for (const ItemConfig* config : allConfigs<ItemConfig>())
        if (config->master1 == originType || config->master2 == originType)
            types.push_back(config->id);
    return types;
}

std::vector<int> ItemProcessor::isEquipMaster(int heroId)
{
    std::vector<int> places;
    const HeroEntry* hero = heroBag().getHeroEntryById(heroId);
    if (!hero)
        return places;
    const std::vector<int> masterTypes = getHeroMasterEquipType(heroBag().getOriginType(hero->heroType));
    // The result holds positions in masterTypes, not item types. With master types 101 and 205, a
    // hero wearing only 205 gets { 1 }. Positions come in bag order and repeat if two worn items
    // share a type.
    for (const ItemEntry& item : items)
        for (size_t i = 0; i < masterTypes.size(); ++i)
            if (item.heroId == heroId && item.itemType == masterTypes[i])
                places.push_back(static_cast<int>(i));
    return places;
}

// --- Orders. An order is a list of keys, each a number that is smaller for the item that comes first. ---

namespace {
struct Facts {
    const ItemEntry& item;
    const ItemConfig& config;
};
}
using Key = int (*)(const Facts&);

// Taking the key as a template argument keeps the reversed key a plain function pointer, so it
// fits in the table of orders.
template <Key Other> static int falling(const Facts& facts) { return descending(Other(facts)); }

// As a rising key, this puts experience items behind the others; falling puts them in front.
static int experienceBreed(const Facts& facts) { return facts.config.breed == kExperienceBreed; }
static int worn(const Facts& facts) { return facts.item.heroId > 0; }
static int wearer(const Facts& facts) { return facts.item.heroId; }
static int locked(const Facts& facts) { return facts.item.isLocked; }
static int isNew(const Facts& facts) { return facts.item.isNew; }
static int grade(const Facts& facts) { return facts.item.grade; }
static int level(const Facts& facts) { return facts.item.level; }
static int degree(const Facts& facts) { return facts.config.degree; }
static int star(const Facts& facts) { return facts.config.star; }
static int genre(const Facts& facts) { return facts.config.genre; }
static int type(const Facts& facts) { return facts.item.itemType; }
// Reads the hero type from the shared bag, as a key gets nothing but the item and its row.
static int fighting(const Facts& facts) { return itemBag().getItemFighting(facts.item); }

// Must be at least the length of the longest order below.
static constexpr size_t kMaxKeys = 7;
using Order = std::array<Key, kMaxKeys>; // unused keys are null

// A row's position is the number that callers pass to sortItem, so moving a row changes what they
// get. Earlier keys outweigh later ones.
static constexpr Order kOrders[] = {
    { experienceBreed, falling<worn>, falling<degree>, falling<grade>, falling<level>, falling<fighting>,
        falling<type> },
    { locked, star, falling<experienceBreed>, grade, level, type },
    { locked, star, grade, level, type },
    { experienceBreed, wearer, falling<fighting>, falling<star>, type },
    { experienceBreed, worn, star, grade, level, type },
    { experienceBreed, worn, falling<fighting> },
    { falling<isNew>, falling<worn>, falling<degree>, falling<grade>, genre, falling<fighting>, type },
    { experienceBreed, falling<worn>, falling<degree>, falling<grade>, genre, falling<fighting>, type },
};
// Must stay the position of the row that ends with falling<fighting> right after worn.
static constexpr int kStrongestFirst = 5;

void ItemProcessor::sortItem(std::vector<int>& indexes, int order)
{
    // An unknown order leaves the indexes as they were.
    if (order < 0 || order >= static_cast<int>(std::size(kOrders)))
        return;
    sortByKeys(indexes, [&](int index) {
        std::array<int, kMaxKeys + 1> keys {}; // the first one puts items without a row in the table last
        const ItemEntry* item = getItemEntryByIndex(index);
        const ItemConfig* config = item ? configOf(*item) : nullptr;
        keys[0] = config ? 0 : 1;
        // Stops at the first null key; the remaining numbers stay 0 and so decide nothing.
        for (size_t i = 0; config && i < kMaxKeys && kOrders[order][i]; ++i)
            keys[i + 1] = kOrders[order][i]({ *item, *config });
        return keys;
    });
    // The hero type lasts for one strongest-first sort; set it again before the next one.
    if (order == kStrongestFirst)
        setItemFightHeroType(0);
}

void ItemProcessor::sortPieceBag(std::vector<int>& indexes) const
{
    sortByKeys(indexes, [this](int index) {
        // The entry is read without a range check, so each index must be below getPieceCount().
        const PieceEntry& piece = pieces.begin()[index];
        const auto* config = findConfig<ItemConfig>(piece.itemType);
        if (!config)
            return std::array { 1, 0, 0, 0, 0, 0 };
        // A piece has no level or factor of its own, so it is valued as an item of level 1 with
        // factor 1 and hero type 0.
        const ItemAttributes sums = attributesOf(*config, 0, 1, 1);
        // Pieces that suffice come first: with needs at 10, a count of 12 gives 0 and a count of 9
        // gives 1. Then higher degree, count, genre and value lead.
        return std::array { 0, piece.count < config->needs ? 1 : 0, -config->degree, descending(piece.count),
            -config->genre, -(sums.force + sums.ruse + sums.lead) };
    });
}

void ItemProcessor::sortPieceByCount(std::vector<int>& indexes) const
{
    // Whatever the caller had in the list is replaced.
    indexes.resize(static_cast<size_t>(getPieceCount()));
    std::iota(indexes.begin(), indexes.end(), 0);
    sortByKeys(indexes, [this](int index) {
        const PieceEntry& piece = pieces.begin()[index];
        const auto* config = findConfig<ItemConfig>(piece.itemType);
        return config ? std::array { 0, piece.count < config->needs ? 1 : 0, -config->star, +piece.itemType }
                      : std::array { 1, 0, 0, 0 };
    });
}

// --- The best item for a hero ---

/// What an item is worth to a hero of a kind, by the attribute that the kind lives from.
static int fitnessOf(const ItemConfig& config, int heroKind, const ItemAttributes& sums)
{
    if (config.genre < 0 || config.genre > 3)
        return 0;
    // The main attribute counts when the item offers it. Kinds 1 to 3 also accept lead, but only
    // from one genre each: 3 for kind 1, and 2 for kinds 2 and 3.
    switch (heroKind) {
    case 0:
        return config.propType1 == 3 || config.propType2 == 3 ? sums.lead : 0;
    case 1:
        return config.propType1 == 1 ? sums.force : config.propType1 == 3 && config.genre == 3 ? sums.lead : 0;
    case 2:
    case 3:
        return config.propType1 == 2 ? sums.ruse : config.propType1 == 3 && config.genre == 2 ? sums.lead : 0;
    default:
        return 0;
    }
}

ItemEntry* ItemProcessor::getMostFitEquipItem(int heroType, int genre, int heroId)
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return nullptr;
    ItemEntry* best = nullptr;
    // Starting at 0 means an item worth nothing to this kind of hero is not chosen, so the result
    // can be null even when the genre has items. On a tie the earlier item stays.
    int most = 0;
    for (ItemEntry& item : items) {
        const ItemConfig* config = configOf(item);
        if (item.itemId <= 0 || (item.heroId > 0 && item.heroId != heroId) || !config || config->genre != genre
            || config->breed == kExperienceBreed)
            continue;
        // The hero type is passed directly, so this search neither reads nor changes
        // fightHeroType.
        const int fitness = fitnessOf(*config, hero->genre, attributesOf(*config, heroType, item.level, item.factor));
        if (fitness > most) {
            most = fitness;
            best = &item;
        }
    }
    return best;
}

ItemEntry* ItemProcessor::getMostFingtingEquipItem(int heroType, int genre)
{
    std::vector<int> candidates;
    for (int i = 0; i < items.getCount(); ++i) {
        const ItemEntry& item = items.begin()[i];
        const ItemConfig* config = configOf(item);
        if (item.itemId > 0 && item.heroId <= 0 && config && config->genre == genre
            && config->breed != kExperienceBreed)
            candidates.push_back(i);
    }
    if (candidates.empty())
        return nullptr;
    // Has to precede the sort, which reads the type through the fighting key and then resets it.
    setItemFightHeroType(heroType);
    sortItem(candidates, kStrongestFirst);
    // The candidates are all free and not of the experience breed, so the first two keys tie and
    // the fighting value decides.
    return getItemEntryByIndex(candidates.front());
}
