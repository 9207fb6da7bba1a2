/*
 * Answers the item windows' questions about the bag: which items to list, how to word them, and
 * what they are worth as material or for sale. Most functions start from an id, pair the bag's
 * entry with its table row through findHeldItem(), and skip or return a neutral value when either
 * is missing. Nothing is cached here, so each call reads the bag as it stands.
 */
#include "Game/Ui/ItemOperatePanel/ItemRules.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroNames.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"

#include <algorithm>

// Text numbers indexed by property type, in the order of the enum below; the first place belongs
// to kNoProperty.
static constexpr int g_ItemPropertyNames[] = { 0, 39, 40, 41 };

// Orders of the handler
static constexpr int kOneGenreOrder = 0;
static constexpr int kAllGenresOrder = 6;

enum { kNoProperty, kForce, kRuse, kLead };

static HeldItem withConfig(const ItemEntry* entry)
{
    return { entry, entry ? findConfig<ItemConfig>(entry->itemType) : nullptr };
}

HeldItem findHeldItem(int itemId) { return withConfig(itemBag().getItemEntryById(itemId)); }

HeldItem findWornItem(int heroId, int genre)
{
    return withConfig(heroId > 0 ? itemBag().getItemByHeroIDAndItemGenre(heroId, genre) : nullptr);
}

// Walks the bag until the first index without an entry. The list holds bag indexes up to the sort,
// since that is what sortItem() is given, and they are exchanged for ids afterwards. An id still
// names the same item when the bag's order changes, an index may not.
std::vector<int> listItems(int order, const std::function<bool(const ItemEntry&)>& passes)
{
    std::vector<int> listed;
    for (int index = 0; const ItemEntry* item = itemBag().getItemEntryByIndex(index); ++index)
        if (passes(*item))
            listed.push_back(index);
    itemBag().sortItem(listed, order);
    for (int& index : listed)
        index = itemBag().getItemEntryByIndex(index)->itemId;
    return listed;
}

bool hasPropertyKind(const ItemConfig& config, int kind)
{
    const auto are
        = [&config](int first, int second) { return config.propType1 == first && config.propType2 == second; };
    switch (kind) {
    case 0:
        return are(kForce, kNoProperty);
    case 1:
        return are(kRuse, kNoProperty);
    case 2:
        return are(kLead, kNoProperty);
    case 3:
        return are(kForce, kLead) || are(kLead, kForce);
    case 4:
        return are(kRuse, kLead);
    default:
        return true;
    }
}

std::vector<int> listBag(int genre, int propertyKind)
{
    return listItems(genre < 0 ? kAllGenresOrder : kOneGenreOrder, [=](const ItemEntry& item) {
        const auto* config = findConfig<ItemConfig>(item.itemType);
        // An item without a table row passes whatever the filters are, as there is nothing to test
        // it by.
        return !config || ((genre < 0 || config->genre == genre) && hasPropertyKind(*config, propertyKind));
    });
}

// --- Texts ---

ItemProperty propertyOf(const ItemConfig& config, int number)
{
    return number == 1 ? ItemProperty { 1, config.propType1, config.propValue1 }
                       : ItemProperty { 2, config.propType2, config.propValue2 };
}

std::string nameOfProperty(int type) { return type == kNoProperty ? "" : nameIn(g_ItemPropertyNames, type); }

// The first master decides: without a name for it the text is empty, even if a second is set. Two
// names are joined by a comma before they go into the format.
std::string masterText(const ItemConfig& config)
{
    std::string names = nameOfHeroType(config.master1);
    if (names.empty())
        return {};
    if (const std::string second = nameOfHeroType(config.master2); !second.empty())
        names += "," + second;
    return formatText(kMasterFormat, names, config.extra);
}

std::string nameOfWearer(const ItemEntry& item)
{
    const HeldHero wearer = findHeldHero(item.heroId);
    return wearer ? wearer.config->name : "";
}

// --- Worth ---

bool isLowItem(const HeldItem& item)
{
    return item && item.config->star <= 1 && item.entry->level <= 1 && item.entry->grade <= 1;
}

bool hasAdvancedItem(std::span<const int> itemIds)
{
    return std::ranges::any_of(itemIds, [](int id) {
        const ItemEntry* item = itemBag().getItemEntryById(id);
        return item && item->grade > 1;
    });
}

// The result is at least 1, also for an unknown item or level. A rate of 1.5 and a consumeExp of
// 25 give 37.5, cut to 37.
int itemExperienceNeed(int itemId, int level)
{
    const HeldItem item = findHeldItem(itemId);
    const auto* row = findConfig<ItemLevelConfig>(level);
    return item && row ? std::max(1, truncate(item.config->consumeRate * static_cast<float>(row->consumeExp))) : 1;
}

/// The experience that went into its levels.
static float spentOn(const HeldItem& item, const ItemLevelConfig& level)
{
    return item.config->consumeRate * static_cast<float>(level.consumeTotal);
}

// A material yields what its levels cost plus its own outExp: a rate of 1.5, a consumeTotal of 200
// and an outExp of 50 give 350. Its progress within the current level is not counted, and one
// whose item or level row is missing adds nothing.
LevelForecast forecastItemLevel(const ItemEntry& item, std::span<const int> materialIds)
{
    std::vector<float> gains;
    for (const int id : materialIds) {
        const HeldItem material = findHeldItem(id);
        if (const auto* level = material ? findConfig<ItemLevelConfig>(material.entry->level) : nullptr)
            gains.push_back(spentOn(material, *level) + static_cast<float>(material.config->outExp));
    }
    return forecastLevel(
        item.level, item.experience, gains, [&item](int level) { return itemExperienceNeed(item.itemId, level); });
}

// Adds the cost of the levels to the sell price times consumeTotal + 1, so an item whose grade has
// a consumeTotal of 0 still counts its price once. With 300 spent on levels, a sell of 100 and a
// consumeTotal of 2 the value is 300 + 3 * 100 = 600. The sum is kept in 64 bits and capped, so
// that a large selection cannot overflow the int returned.
int saleValue(std::span<const int> itemIds)
{
    long long sum = 0;
    for (const int id : itemIds) {
        const HeldItem item = findHeldItem(id);
        if (!item)
            continue;
        if (const auto* level = findConfig<ItemLevelConfig>(item.entry->level))
            sum = truncate(static_cast<float>(sum) + spentOn(item, *level));
        if (const auto* grade = findConfig<ItemGradeConfig>(item.entry->grade))
            sum += (grade->consumeTotal + 1LL) * item.config->sell;
    }
    return static_cast<int>(std::min<long long>(sum, INT32_MAX));
}
