/*
 * Raises an item's level by feeding it other items, for copper. The ids in the slots yield a
 * forecast, from which the gauge, the next level, the property values and the price are taken. So
 * a change to the slots has to be followed by refresh(), or levelUp() would check an outdated
 * price. After the request, one handler picks the effect by comparing the item's old and new
 * level, and another plays the gauge's effects and redraws the page.
 */
#include "Game/Ui/ItemOperatePanel/UiItemOperateLevelUpPage.h"

#include "Game/Data/AttributeUtils.h"
#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/HeroOperatePanel/GrowthWidgets.h"
#include "Game/Ui/ItemOperatePanel/UiItemOperateRefineListItem.h"
#include "Game/Ui/Screen.h"

static constexpr int kNewLevelText = 494;
static constexpr int kValuableText = 498;
static constexpr int kNothingToFillText = 629;
static constexpr int kLeastValuableFirst = 1; // an order of the handler

void UiItemOperateLevelUpPage::onInit()
{
    bindMaterialPage(UiItemOperateRefineListItem::kLevelUpList);
    bind(fntLevel, "fnt_lvl");
    bind(fntNextLevel, "fnt_lvl_next");
    gauge = keep(make<UiExperienceGauge>(getBoundNode(), ""));
    bindClick("btn_lvlup", [this] { onClickedBtn(kLevelUp); });
    bindClick("btn_quick_levelup", [this] { onClickedBtn(kQuickFill); });
}

void UiItemOperateLevelUpPage::onShow()
{
    // Registered at each show, because the base's onHide() drops the observers.
    observe(kItemUpgraded, &UiItemOperateLevelUpPage::onUpgradeItemResult);
    observe(kItemLevelMaterialChosen, &UiItemOperateLevelUpPage::onClickedItem);
    observe(kItemChanging, &UiItemOperateLevelUpPage::onItemUpGradeSuccess);
    observe(kEconomyChanged, &UiItemOperateLevelUpPage::onEconomyChange);
    gauge->empty();
    clearItems();
    refresh();
}

void UiItemOperateLevelUpPage::refresh()
{
    const HeldItem item = findHeldItem(itemId);
    if (!item)
        return;
    showItem(item);
    // Must run before the next level is worked out, which reads the forecast made here.
    refreshExp();
    const int nextLevel = previewLevel(item.entry->level, forecast.level);
    setText(fntLevel, item.entry->level);
    setText(fntNextLevel, nextLevel);
    for (const int number : { 1, 2 })
        if (engine::Node* property = showProperty(item, number))
            setTextBelow(property, "txt_end", AttributeUtils::calcItemLevelAttribute(*item.entry, nextLevel, number));
    refreshItemList();
}

void UiItemOperateLevelUpPage::refreshExp()
{
    if (const ItemEntry* item = itemBag().getItemEntryById(itemId)) {
        forecast = forecastItemLevel(*item, getSlotIds());
        gauge->showForecast(forecast);
    }
}

void UiItemOperateLevelUpPage::refreshItemList()
{
    // Locked items are listed too; putRowIntoSlot() refuses them when tapped.
    if (itemId >= 0)
        showMaterials(listItems(kLeastValuableFirst, [this](const ItemEntry& item) { return isAvailable(item); }));
}

// --- What the player does ---

bool UiItemOperateLevelUpPage::requireRoomToGrow() const
{
    const ItemEntry* item = itemBag().getItemEntryById(itemId);
    if (item && item->level >= kHighestLevel)
        showMessageWarn(kHighestItemLevelText);
    return item && item->level < kHighestLevel;
}

void UiItemOperateLevelUpPage::onClickedItem(const int& row)
{
    // A full refresh, unlike on the grade page: each material put in changes the forecast level,
    // the values and the price.
    if (requireRoomToGrow() && putRowIntoSlot(row))
        refresh();
}

void UiItemOperateLevelUpPage::onClickedBtn(int action)
{
    if (!requireRoomToGrow())
        return;
    if (action == kLevelUp)
        levelUp();
    else if (action == kQuickFill)
        quickFill();
}

void UiItemOperateLevelUpPage::quickFill()
{
    const std::vector<int> candidates = listItems(kLeastValuableFirst, [this](const ItemEntry& item) {
        // Stricter than the list: locked items and those that isLowItem() rejects are left out,
        // though an unlocked one can still be put in by hand.
        return isAvailable(item) && item.isLocked != 1 && isLowItem(findHeldItem(item.itemId));
    });
    if (candidates.empty())
        return showMessageWarn(kNothingToFillText);
    // Slots already filled are kept, and the first refusal means that no free slot is left. With
    // five slots shown and two taken, the first three candidates go in.
    for (const int candidate : candidates)
        if (!putIntoSlot(candidate))
            break;
    refresh();
}

void UiItemOperateLevelUpPage::levelUp()
{
    // The price is that of the last forecast, made from the slots as they now stand.
    if (!requireCopper(forecast.cost))
        return;
    UpgradeItemOblationList list {};
    list.count = packIds(getSlotIds(), list.itemIds, -1);
    if (list.count == 0)
        return showMessageWarn(kNoMaterialText);
    // Captured by value, so that a later confirmation sends the materials chosen now. The pointer
    // passed on is to the lambda's own copy of the list.
    const auto send = [id = itemId, list] {
        beginWait();
        itemBag().requestUpgradeItem(id, &list);
    };
    hasAdvancedItem(list.itemIds) ? confirm(kValuableText, send) : send();
}

// --- Answers ---

void UiItemOperateLevelUpPage::onUpgradeItemResult()
{
    // The slots are not emptied here directly: the gauge gets their ids for its effects, along
    // with the callback that clears them.
    gauge->playEffects(getSlotIds(), [this] { clearItems(); });
    gauge->empty();
    refresh();
}

void UiItemOperateLevelUpPage::onItemUpGradeSuccess(const ItemEntry& changed)
{
    playSound(kLevelUpSound);
    // The bag must still hold the item as it was, or the levels could not differ. Level 4 in the
    // bag and 5 in the change brings the message and the level-up effect; 5 and 5 means that just
    // experience was gained, and the plain effect plays.
    const ItemEntry* before = itemBag().getItemEntryById(changed.itemId);
    if (!before || before->level == changed.level)
        return bigView->playEffectOnly();
    showMessageWarn(kNewLevelText);
    bigView->playLvlupEffect();
}
