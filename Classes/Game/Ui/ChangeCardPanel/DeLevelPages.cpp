/*
 * Shows what a hero or item would be after going back to an earlier level, with the experience
 * cards and the price that this brings, and sends the request. A tap goes through pick(), which
 * sets the source and calls refreshPanel(); the refund is worked out anew from the source each
 * time and not stored. onOk() checks it once more, starts the wait and sends, and the answer leads
 * to clearPage(). The hero and item classes supply the refund and the drawing.
 */
#include "Game/Ui/ChangeCardPanel/DeLevelPages.h"

#include "Game/Data/Figure.h"
#include "Game/Data/HeroNames.h"
#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ChangeCardPanel/CardHolders.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateSmallCard.h"
#include "Game/Ui/Screen.h"

static constexpr int kHeroTargetFormat = 504;
static constexpr int kItemTargetFormat = 505;
static constexpr int kFramesPerSlot = 5;
static constexpr size_t kCaptionBytes = 63;

template <class Config> static std::string captionOf(const CardStack& stack)
{
    // The type must have a row, as the result of the lookup is used unchecked. Stacks of a refund
    // do, since their types are taken from rows. Three cards named Book give "BookX3".
    const std::string caption = formatted("%sX%d", findConfig<Config>(stack.type)->name, stack.count);
    return std::string(engine::cutText(caption, kCaptionBytes));
}

void UiDeLevelPage::onInit()
{
    bindSourceArea();
    bind(txtDescription, "txt_delevel_desc");
    observe(kEconomyChanged, &UiDeLevelPage::refreshPanel);
}

void UiDeLevelPage::clearPage()
{
    // -1 takes the same way as a tap, so the source is emptied only if checkInvalidType() gives 0
    // for it.
    pick(-1);
    doRefresh();
}

void UiDeLevelPage::pick(int cardId)
{
    if (checkInvalidType(cardId, true) == 0) {
        setSource(cardId);
        refreshPanel();
    }
    // Runs after a refusal too, so that the mark goes back to the card that is still the source.
    markCell(getSource());
}

void UiDeLevelPage::refreshPanel()
{
    const LevelRefund refund = getRefund();
    showBeforeAndAfter(refund.targetLevel);
    showGoldPrice(refund.price);
    showMaterial();
}

void UiDeLevelPage::showMaterial()
{
    const std::vector<CardStack> cards = getRefund().cards;
    // Each slot is visited, so those past the last stack are hidden. The pointer leads into a
    // local vector and is good only during the call.
    for (int slot = 0; slot < kExperienceDegrees; ++slot)
        showStack(slot, slot < std::ssize(cards) ? &cards[slot] : nullptr);
    // Two stacks lead to frame 10, none to frame 0.
    gotoFrameAndPause(kFramesPerSlot * static_cast<int>(cards.size()));
}

bool UiDeLevelPage::canAfford(int nothingReturnsText, bool (*requireRoom)(int)) const
{
    const LevelRefund refund = getRefund();
    // This counts single cards, not stacks, because each takes its own place in the bag.
    if (refund.cardCount < 1) {
        showMessageWarn(nothingReturnsText);
        return false;
    }
    // The gold is looked at only once there is room, so the player hears of one lack at a time.
    return requireRoom(refund.cardCount) && requireGold(refund.price);
}

// --- Heroes ---

void UiHeroDeLevelCardPage::onInit()
{
    UiDeLevelPage::onInit();
    bindHeroGrid(kHeroTappedToDeLevel, [this](int heroId) { setSrcHeroID(heroId); });
    bindPart(before, "srcCard");
    bindPart(after, "desCard");
    before->showHeroName(true);
    after->showHeroName(true);
    bindParts(slots, "exp_item_%d");
    observe(kHeroDeLevelAnswered, &UiHeroDeLevelCardPage::onDeLevelHeroResult);
}

void UiHeroDeLevelCardPage::showBeforeAndAfter(int targetLevel)
{
    const HeroEntry* hero = heroBag().getHeroEntryById(getSource());
    if (!hero)
        return;
    before->setHeroID(hero->heroId);
    // The result and its text are hidden for a hero who stands below the target level.
    setAllVisible({ after->getBoundNode(), txtDescription }, hero->level >= targetLevel);
    const int fighting
        = Figure::getInstance()->calculateHeroLevelAttribute(hero->heroId, targetLevel, hero->grade).total;
    after->setHeroTypeParam(hero->heroType, fighting, targetLevel, hero->grade, hero->tactic);
    // Grades count from 1 and their names from 0, so grade 1 reads name 0.
    setText(txtDescription, formatText(kHeroTargetFormat, nameIn(g_HeroGradeNames, hero->grade - 1), targetLevel));
}

void UiHeroDeLevelCardPage::showStack(int slot, const CardStack* stack)
{
    slots[slot]->setVisible(stack);
    if (!stack)
        return;
    slots[slot]->setCommonHero(stack->type, 1, 1, 0);
    slots[slot]->showName(captionOf<HeroConfig>(*stack).c_str());
}

void UiHeroDeLevelCardPage::onOk()
{
    if (!canAfford(kHeroLowestLevelText, requireHeroRoom))
        return;
    // The wait is on before the request goes out, so it is already there when the answer comes.
    beginWait();
    heroBag().requestDelevelHero(getSource());
}

// --- Items ---

void UiItemDeLevelCardPage::onInit()
{
    UiDeLevelPage::onInit();
    bindItemGrid("list_heros", [this](int itemId) { pick(itemId); });
    bindPart(before, "srcCard");
    bindPart(after, "desCard");
    bindParts(slots, "exp_item_%d");
    observe(kItemDeLevelAnswered, &UiItemDeLevelCardPage::onDeLevelItemResult);
}

void UiItemDeLevelCardPage::showBeforeAndAfter(int targetLevel)
{
    const ItemEntry* item = itemBag().getItemEntryById(getSource());
    if (!item)
        return;
    before->setItemId(item->itemId);
    // Type and grade stay; only the level differs from the card on the left side of the trade.
    after->setItemType(item->itemType, targetLevel, item->grade);
    setText(txtDescription, formatText(kItemTargetFormat, item->grade, targetLevel));
}

void UiItemDeLevelCardPage::showStack(int slot, const CardStack* stack)
{
    slots[slot]->setVisible(stack);
    if (!stack)
        return;
    // The returned cards are shown at level 1 and grade 1.
    slots[slot]->setItemType(stack->type, 1, 1);
    slots[slot]->setShowName(captionOf<ItemConfig>(*stack));
}

void UiItemDeLevelCardPage::onOk()
{
    if (!canAfford(kItemLowestLevelText, requireItemRoom))
        return;
    beginWait();
    itemBag().requestDelevelItem(getSource());
}
