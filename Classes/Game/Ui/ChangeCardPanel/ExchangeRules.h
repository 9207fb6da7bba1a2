#pragma once

#include "Game/Protocol/CommonRecords.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"

#include <optional>

// The rules of the card exchange. They know no widget. A card is a hero or an item, and its kind is an AwardType.

inline constexpr int kHeroLowestLevelText = 1276;
inline constexpr int kItemLowestLevelText = 1279;

// --- Which cards a page takes. 0 for a usable one and for one that is not held; `warn` tells the player why not.
// The change pages go by the handlers' own checks, whose codes these continue.

inline constexpr int kAdvancedTooFar = 1024; // to be combined

int checkHeroToCombine(int heroId, bool warn);
int checkHeroToDeLevel(int heroId, bool warn); // 5: no level to take back
int checkHeroToDegrade(int heroId, bool warn); // 5: of the lowest grade; 6: mere material
int checkItemToCombine(int itemId, bool warn);
int checkItemToDeLevel(int itemId, bool warn); // 3: of level 1; 4: no level to take back
int checkItemToDegrade(int itemId, bool warn); // 3: of the lowest grade

// --- The ids that a page lists, in its order. Degrees count as in the tables' files.

std::vector<int> listHeroesToChange(bool forRebirth);
std::vector<int> listHeroesToCombine(int degree);
std::vector<int> listHeroesToDeLevel();
std::vector<int> listHeroesToDegrade();

enum ItemChangeType { kLowChange = 0, kHighChange = 1 };
std::vector<int> listItemsToChange(int changeType); // any other type admits all grades
std::vector<int> listItemsToCombine(int degree);
std::vector<int> listItemsToDeLevel();
std::vector<int> listItemsToDegrade();

// --- What a card may become

std::vector<int> listHeroTargets(const HeroConfig& source); // in the table's order
std::vector<int> listItemTargets(const ItemConfig& source);

/// The change that weighs most first, seen from a source of this VIP class; then by type.
void sortByChangeWeight(int kind, int sourceVip, std::vector<int>& types);
/// The highest class first; equals keep their order.
void sortHeroTypesByVip(std::vector<int>& types);

enum TargetVerdict { kTargetUsable = -1, kTargetUnknown = 0, kTargetRefused = 1 };
/// By the VIP classes of a held card and of the type that it is to become.
TargetVerdict judgeHeroTarget(int sourceId, int targetType, bool warn);
TargetVerdict judgeItemTarget(int sourceId, int targetType, bool warn);

/// Whether the player knows this type, as the server says.
bool isHeroTypeOpen(int heroType);
/// The types that a player may hope to draw; those that he does not know yet come last.
std::vector<int> listHeroesToPursue();

// --- What comes back

struct CardStack {
    friend bool operator==(const CardStack&, const CardStack&) = default;
    int type = 0;
    int count = 0;
    int grade = 1;
    int level = 1;
};

/// What a de-level gives and costs.
struct LevelRefund {
    int targetLevel = 1;
    int experience = 0;
    int price = 0; // in gold
    int cardCount = 0;
    std::vector<CardStack> cards; // the most valuable first
};
inline constexpr int kExperienceDegrees = 6;
LevelRefund refundOfHero(int heroId);
LevelRefund refundOfItem(int itemId);

/// What the hero's last advance used up; a stack's type is 0 where there is none.
struct GradeRefund {
    CardStack material;
    CardStack ownCopy;
};
/// Nothing for a hero who has never advanced, or whom the tables don't know.
std::optional<GradeRefund> refundOfDegrade(int heroId);
/// The hero type that stands for any material of a degree; 0 for none.
int materialCardType(int degree);

// --- What the player needs. Each tells him what lacks.

int ownGold();
bool requireGold(int price);
bool requireHeroRoom(int newCards);
bool requireItemRoom(int newCards);
