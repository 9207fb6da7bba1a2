/*
 * Tests which ways of getting stronger are open to the player, from the state of team, bags and
 * college. isAdviceDue maps a category to its check and discards the ids; called directly, several
 * checks also hand back the hero or item that the advice concerns. The equipment checks share
 * findItem, which walks the team slot by slot, and differ in the choice they pass to it.
 */
#include "Game/Data/CollegeTables.h"
#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/SpareHeroes.h"
#include "Game/Ui/DuplicateResultPanel/UiDuplicateResultFailPanel.h"

static constexpr int kItemSlots = 4;

static int teamSize() { return user().getDeployCount(); }

/// The heroes who fought, in the order of their places.
static std::vector<const HeroEntry*> team()
{
    std::vector<const HeroEntry*> members;
    // Nine places are read as three by three: place 5 asks for 1 and 2. A place whose id finds no
    // hero in the bag is skipped, so the result can be shorter than nine.
    for (int place = 0; place < 9; ++place) {
        const int heroId = user().getMissionHeroIdByPos(place / 3, place % 3);
        if (const HeroEntry* hero = heroBag().getHeroEntryById(heroId))
            members.push_back(hero);
    }
    return members;
}

static bool isSpare(const ItemEntry& item) { return item.heroId <= 0 && item.isLocked <= 0; }

bool UiDuplicateResultFailPanel::isAdviceDue(int category)
{
    int heroId = 0, itemId = 0;
    switch (category) {
    case kFillTeam:
        return teamSize() < kFullTeam;
    case kStrongerTeam:
    case kStrongestTeam:
        return checkFightingMax();
    case kHeroLevel:
        return checkJumpHeroLevelUpPanel(heroId);
    case kHeroAdvance:
        return checkJumpHeroAdvancePanel(heroId);
    case kResearch:
        return checkJumpColleagePanel();
    case kEmptySlot:
        return checkJumpEquipNull(heroId, itemId);
    case kBetterItem:
        return checkJumpEquipChange(heroId, itemId);
    case kItemAdvance:
        return checkJumpEquipAdvancePanel(itemId);
    case kFortune:
        return player().attributes.fortunePoints > 0;
    case kDraw:
        return checkJumpDrawcardPanel();
    default:
        return false;
    }
}

// --- Heroes

bool UiDuplicateResultFailPanel::checkFightingMax()
{
    static constexpr int kByPower = 4;
    if (teamSize() < kFullTeam)
        return true;
    // Sets the summed power of the best heroes against that of the team. A best sum of 50000
    // against 47000 leaves 3000 and gives true; equal sums leave 0 and give false. Heroes without
    // a config are no candidates.
    std::vector<int> best;
    for (int index = 0; index < heroBag().getHeroCount(); ++index) {
        if (findConfig<HeroConfig>(heroBag().getHeroEntryByIndex(index)->heroType))
            best.push_back(index);
    }
    heroBag().sortHero(best, kByPower);
    best.resize(std::min<size_t>(best.size(), kFullTeam));
    long long lacking = 0;
    for (const int index : best)
        lacking += heroBag().getHeroEntryByIndex(index)->totalFighting;
    for (const HeroEntry* hero : team())
        lacking -= hero->totalFighting;
    return lacking > 0;
}

bool UiDuplicateResultFailPanel::checkJumpHeroLevelUpPanel(int& heroId)
{
    static constexpr int kTolerableGap = 4, kBronze = 1;
    int highest = 1, lowest = 1000;
    for (const HeroEntry* hero : team()) {
        highest = std::max(highest, hero->level);
        // The strict comparison keeps the first of equal levels. heroId is written even if the
        // answer turns out false, so it counts only when the method returns true.
        if (hero->level < lowest) {
            lowest = hero->level;
            heroId = hero->heroId;
        }
    }
    const auto isFodder = [](const HeroEntry&, const HeroConfig& config) {
        return config.breed == kExperienceBreed || config.star <= kBronze;
    };
    // Levels 30 and 25 differ by 5 and pass; 30 and 26 do not. With no team the difference is 1 -
    // 1000, which fails too.
    return highest - lowest > kTolerableGap && countSpareHeroes(isFodder) > 0;
}

int UiDuplicateResultFailPanel::getConsumableCardCount(int degree, int grade, int)
{
    return countSpareHeroesOfRank(degree, grade);
}

int UiDuplicateResultFailPanel::getConsumableCardCount(int heroType) { return countSpareHeroesOfType(heroType); }

static bool canAdvance(const HeroEntry& hero)
{
    const auto* config = findConfig<HeroConfig>(hero.heroType);
    // Coins and level are tested here if both configs exist; otherwise isHeroAdvancable decides
    // alone. A consumeRate of 1.5 and a consume of 200 ask for 300 coins.
    if (const auto* grade = config ? findConfig<HeroGradeConfig>(hero.grade) : nullptr) {
        const int price = truncate(config->consumeRate * static_cast<float>(grade->consume));
        if (player().attributes.coin < price || hero.level < grade->level)
            return false;
    }
    return heroBag().isHeroAdvancable(hero.heroId);
}

bool UiDuplicateResultFailPanel::checkJumpHeroAdvancePanel(int& heroId)
{
    if (teamSize() != kFullTeam)
        return false;
    for (const HeroEntry* hero : team()) {
        if (canAdvance(*hero)) {
            heroId = hero->heroId;
            return true;
        }
    }
    return false;
}

bool UiDuplicateResultFailPanel::checkJumpDrawcardPanel()
{
    int heroId = 0;
    // This also holds for a team that is not full, because the advance check returns false for it.
    return !checkJumpHeroAdvancePanel(heroId);
}

bool UiDuplicateResultFailPanel::checkJumpColleagePanel()
{
    static constexpr int kWarfare = 3;
    for (const CollegeTreeConfig* subject : allConfigs<CollegeTreeConfig>()) {
        if (subject->specialty == kWarfare && homeCollege().isSubjectUpgradable(subject->id))
            return true;
    }
    return false;
}

// --- Equipment

/// Asks for each slot of each hero, with what he wears there, until an item is named.
template <class Choose> static bool findItem(int& heroId, int& itemId, Choose choose)
{
    // Heroes come in the order of their places, slots from 0 to 3, and the first item chosen ends
    // the search. Both ids stay untouched when nothing is found.
    for (const HeroEntry* hero : team()) {
        for (int slot = 0; slot < kItemSlots; ++slot) {
            if (const ItemEntry* item
                = choose(*hero, slot, itemBag().getItemByHeroIDAndItemGenre(hero->heroId, slot))) {
                heroId = hero->heroId;
                itemId = item->itemId;
                return true;
            }
        }
    }
    return false;
}

bool UiDuplicateResultFailPanel::checkJumpEquipNull(int& heroId, int& itemId)
{
    // The return type is spelled out because nullptr and an item's address would deduce to
    // different types.
    return findItem(heroId, itemId, [](const HeroEntry&, int slot, const ItemEntry* worn) -> const ItemEntry* {
        if (worn)
            return nullptr;
        // Takes the first spare item for the slot in the bag's order, without comparing it to
        // others.
        for (const ItemEntry& item : itemBag().items) {
            if (const auto* config = findConfig<ItemConfig>(item.itemType);
                config && config->genre == slot && isSpare(item))
                return &item;
        }
        return nullptr;
    });
}

bool UiDuplicateResultFailPanel::checkJumpEquipChange(int& heroId, int& itemId)
{
    return findItem(heroId, itemId, [](const HeroEntry& hero, int slot, const ItemEntry* worn) {
        const ItemEntry* best = itemBag().getMostFitEquipItem(hero.heroType, slot, hero.heroId);
        // An empty slot counts as well, since an item differs from null. If the best is null or
        // already worn, null comes back and the search goes on.
        return best != worn ? best : nullptr;
    });
}

static bool hasMaterialFor(const ItemEntry& worn)
{
    const auto* grade = findConfig<ItemGradeConfig>(worn.grade);
    // An item that a hero wears is no material, since isSpare wants a heroId of 0 or less.
    const auto isMaterial = [&worn](const ItemEntry& item) {
        return item.itemType == worn.itemType && item.grade == 1 && item.level == 1 && isSpare(item);
    };
    return grade && std::ranges::count_if(itemBag().items, isMaterial) >= grade->consumeNumber
        && itemBag().isItemAdvancable(worn.itemId); // not at the top grade
}

bool UiDuplicateResultFailPanel::checkJumpEquipAdvancePanel(int& itemId)
{
    int heroId = 0;
    // itemId names the worn item that can advance, not the material for it.
    return findItem(heroId, itemId,
        [](const HeroEntry&, int, const ItemEntry* worn) { return worn && hasMaterialFor(*worn) ? worn : nullptr; });
}
