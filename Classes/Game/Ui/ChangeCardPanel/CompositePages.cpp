/*
 * Lets the player pick several heroes or items of one degree and trade them, with gold, for one of
 * the next. The shared page keeps the chosen ids and does the picking, the checks and the texts;
 * the hero and item pages give it a recipe, draw the slots and send the request. A tap in the list
 * runs through choose(), a tap on a slot through takeBack(), and both redraw list and slots from
 * the chosen ids. onInit() must run before setCompositeType(), which draws into the bound text and
 * slots.
 */
#include "Game/Ui/ChangeCardPanel/CompositePages.h"

#include "Game/Data/Figure.h"
#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Ui/ChangeCardPanel/CardHolders.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/UiChangeCardSingleResultPanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kCompositeTypes = 3;
static constexpr int kFirstDegree = 3; // A, as in the tables' files
static constexpr const char* kPurple = "<color=178,88,241>%s</>";
static constexpr const char* kGolden = "<color=245,199,91>%s</>";

static constexpr const char* hero_evolution_degree_need[kCompositeTypes] = { "A", "A+", "S" };
static constexpr const char* hero_evolution_degree_get[kCompositeTypes] = { "A+", "S", "S+" };
static constexpr const auto& equip_evolution_degree_need = hero_evolution_degree_need;
static constexpr const auto& equip_evolution_degree_get = hero_evolution_degree_get;

// Any count other than 5 or 4 falls back to frame 5.
static int frameForSlots(int count) { return count == 5 ? 15 : count == 4 ? 10 : 5; }

void UiCompositePage::onInit() { bindRichText(txtRule, "txt_title_composite_desc"); }

void UiCompositePage::setCompositeType(int type)
{
    if (type < 0 || type >= kCompositeTypes)
        return;
    compositeType = type;
    // Each type has its own constant: for heroes, type 1 reads number 36 + 1 = 37. The cap keeps
    // the count within the slots, since a larger one would ask for cards that no slot could show.
    neededCount = std::min(Figure::getInstance()->getInitValue(recipe.firstCount + type), kSlots);
    // Cards chosen for another type have the wrong degree, so they go before anything is redrawn.
    chosenIds.clear();
    refreshUi();
}

// Prices lie in the table in the same way as the counts: item type 2 reads number 45 + 2 = 47.
int UiCompositePage::getPrice() const { return Figure::getInstance()->getInitValue(recipe.firstPrice + compositeType); }

void UiCompositePage::refreshUi()
{
    gotoFrameAndPause(frameForSlots(neededCount));
    setText(getCost(), getPrice());
    txtRule->setText(
        formatText(recipe.ruleFormat, neededCount, formatted(compositeType == 0 ? kPurple : kGolden, getNeededDegree()),
            formatted(kGolden, recipe.gainedDegrees[compositeType])));
    refreshList();
    refreshSlots();
}

void UiCompositePage::refreshList()
{
    // The list is made anew from the bag, where the chosen cards still are, so they must be taken
    // out again each time. choose() does not look for duplicates and relies on this.
    std::vector<int> candidates = recipe.listCards(kFirstDegree + compositeType);
    for (const int id : chosenIds)
        std::erase(candidates, id);
    showCards(std::move(candidates));
}

void UiCompositePage::refreshSlots()
{
    // Slots past the last chosen card get -1: with two chosen, slots 2 to 4 are emptied.
    for (int slot = 0; slot < kSlots; ++slot)
        showSlot(slot, slot < std::ssize(chosenIds) ? chosenIds[slot] : -1);
}

void UiCompositePage::choose(int cardId)
{
    if (std::ssize(chosenIds) >= neededCount)
        return showMessageWarnFormat(recipe.slotsFullFormat, neededCount);
    // Only positive codes refuse a card; zero and negative ones let it in.
    if (checkInvalidType(cardId, true) > 0)
        return;
    chosenIds.push_back(cardId);
    refreshList();
    refreshSlots();
}

void UiCompositePage::takeBack(int cardId)
{
    // An id that was not chosen erases nothing and skips the redraw. Otherwise the later cards
    // move up by one slot.
    if (std::erase(chosenIds, cardId) > 0)
        refreshUi();
}

void UiCompositePage::onOk()
{
    // Too few cards bring up the rule itself as the warning, with plain degree names in place of
    // the coloured ones.
    if (std::ssize(chosenIds) < neededCount)
        return showMessageWarnFormat(
            recipe.ruleFormat, neededCount, getNeededDegree(), recipe.gainedDegrees[compositeType]);
    if (!HelperUtils::checkPlayerRes(kAwardMoney, kGold, getPrice(), true))
        return;
    // The same degree number by which the list was filled, so type 2 sends 3 + 2 = 5.
    request(chosenIds, kFirstDegree + compositeType);
    beginWait();
}

// --- Heroes ---

const UiCompositePage::Recipe UiHeroCompositeCardPage::kRecipe { .firstCount = 36,
    .firstPrice = 39,
    .ruleFormat = 284,
    .slotsFullFormat = 283,
    .neededDegrees = hero_evolution_degree_need,
    .gainedDegrees = hero_evolution_degree_get,
    .listCards = listHeroesToCombine };

UiHeroCompositeCardPage::UiHeroCompositeCardPage()
    : UiCompositePage(kRecipe)
{
}

void UiHeroCompositeCardPage::onInit()
{
    UiCompositePage::onInit();
    bindUnmarkedHeroGrid(kHeroTappedToChange, [this](int heroId) { onSelectHero(heroId); });
    bindParts(slots, "hero_item_%d");
    for (UiHeroCompositeCardHolder* slot : slots)
        slot->setClickEvent([this](UiHeroCompositeCardHolder*, int heroId) { onUnSelectHero(heroId); });
    observeAnswer(kHeroCompositeDone, &UiHeroCompositeCardPage::onRecvCompositeResult);
}

int UiHeroCompositeCardPage::checkInvalidType(int heroId, bool warn) const { return checkHeroToCombine(heroId, warn); }

void UiHeroCompositeCardPage::showSlot(int slot, int heroId)
{
    // Cleared first, so that nothing of the former hero stays. The needed degree is handed over
    // for an empty slot too.
    slots[slot]->clear();
    slots[slot]->setCardType(getNeededDegree());
    slots[slot]->setHeroId(heroId);
}

void UiHeroCompositeCardPage::request(const std::vector<int>& heroIds, int degree)
{
    heroBag().requestCompositeHero(heroIds, static_cast<hero_degree>(degree));
}

/// The page is cleared when the new card is closed.
void UiHeroCompositeCardPage::onRecvCompositeResult(const S2CCommonResult& answer)
{
    // A failed answer leaves the chosen heroes in their slots.
    if (answer.result != 0)
        return;
    if (auto* card = openPanel<UiChangeCardSingleResultPanel>(kUiChangeCardSingleResultPanel))
        card->showSingleCard(answer.extra, 0);
}

// --- Items ---

const UiCompositePage::Recipe UiItemCompositePage::kRecipe { .firstCount = 42,
    .firstPrice = 45,
    .ruleFormat = 509,
    .slotsFullFormat = 510,
    .neededDegrees = equip_evolution_degree_need,
    .gainedDegrees = equip_evolution_degree_get,
    .listCards = listItemsToCombine };

UiItemCompositePage::UiItemCompositePage()
    : UiCompositePage(kRecipe)
{
}

void UiItemCompositePage::onInit()
{
    UiCompositePage::onInit();
    bindItemGrid("list_equips", [this](int itemId) { selectEquipItem(itemId); });
    bindParts(slots, "equip_item_%d");
    for (UiItemCompositeHolder* slot : slots)
        slot->setClickEvent([this](UiItemCompositeHolder*, int itemId) { onUnSelectItem(itemId); });
    observeAnswer(kItemCompositeDone, &UiItemCompositePage::onRecvCompositeResult);
    observe(kItemsChanged, [this] { refreshList(); }); // the used ones may go after the answer
}

int UiItemCompositePage::checkInvalidType(int itemId, bool showTip) const
{
    return checkItemToCombine(itemId, showTip);
}

void UiItemCompositePage::showSlot(int slot, int itemId)
{
    slots[slot]->clear();
    slots[slot]->setItemId(itemId);
}

void UiItemCompositePage::request(const std::vector<int>& itemIds, int degree)
{
    itemBag().requestCompositeItem(itemIds, static_cast<item_degree>(degree));
}

void UiItemCompositePage::onRecvCompositeResult(const S2CCommonResult& answer)
{
    if (answer.result != 0)
        return;
    // The tip needs the item's type, which is read from its bag entry. Without an entry the tip is
    // left out, but the page is cleared all the same.
    if (const ItemEntry* made = itemBag().getItemEntryById(answer.extra)) { // else it is still to come
        const AwardExtEntry award { .type = kAwardItem, .awardId = made->itemType, .count = 1 };
        showAwardTips(1, &award);
    }
    clearPage();
}
