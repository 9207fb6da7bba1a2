#pragma once

#include "Game/Data/ItemTables.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Runtime/Message.h"
#include "Game/Ui/HeroOperatePanel/GrowthRules.h"

// The rules of the item windows. They know no widget.

inline constexpr Message<int> kItemLevelMaterialChosen { 83 }; // the row
inline constexpr Message<int> kItemAdvanceMaterialChosen { 84 }; // the row

inline constexpr int kHighestItemGrade = 10;
inline constexpr int kItemGenres = 4; // weapon, armour, horse, book: a hero's slots too
inline constexpr int kHighestItemLevelText = 641;
inline constexpr int kHighestItemGradeText = 642;

/// One of the player's items with its row of the table; false when either lacks. Good until the next answer.
struct HeldItem {
    explicit operator bool() const { return config; }
    const ItemEntry* entry = nullptr;
    const ItemConfig* config = nullptr;
};
HeldItem findHeldItem(int itemId);
HeldItem findWornItem(int heroId, int genre);
/// The ids of the items that pass, in one of the handler's orders.
std::vector<int> listItems(int order, const std::function<bool(const ItemEntry&)>& passes);

/// 0 force, 1 ruse, 2 lead, each alone; 3 force and lead; 4 ruse, then lead. Any other kind admits all.
bool hasPropertyKind(const ItemConfig& config, int kind);
/// What the bag shows, in its order. A genre below 0 admits all.
std::vector<int> listBag(int genre, int propertyKind);

/// One of the two values that an item adds to its wearer.
struct ItemProperty {
    int number = 0; // 1 or 2
    int type = 0; // 1 force, 2 ruse, 3 lead
    int base = 0;
    bool isShown() const { return number == 1 || (type >= 1 && base >= 1); }
};
ItemProperty propertyOf(const ItemConfig& config, int number);
std::string nameOfProperty(int type);
/// Which heroes get more out of the item; empty for none.
std::string masterText(const ItemConfig& config);
std::string nameOfWearer(const ItemEntry& item);

/// Of one or two stars, and never raised.
bool isLowItem(const HeldItem& item);
/// Whether one of them has been advanced.
bool hasAdvancedItem(std::span<const int> itemIds);
int itemExperienceNeed(int itemId, int level);
LevelForecast forecastItemLevel(const ItemEntry& item, std::span<const int> materialIds);
int saleValue(std::span<const int> itemIds);
