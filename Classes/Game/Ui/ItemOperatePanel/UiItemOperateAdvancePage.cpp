/*
 * Raises an item by a grade in exchange for copper and for copies of the same item type. The
 * ItemGradeConfig row of the present grade drives the page: it gives the number of slots, the cost
 * and the level needed. Copies reach the slots by a tap on a list row or by the quick fill.
 * advance() then checks copper, slots, item level and follower level before it sends the request,
 * and the answer empties the slots and draws the page for the new grade.
 */
#include "Game/Ui/ItemOperatePanel/UiItemOperateAdvancePage.h"

#include "Game/Data/AttributeUtils.h"
#include "Game/Data/Columns.h"
#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/HandBookPanel/UiHandBookItemGetWayPanel.h"
#include "Game/Ui/HeroOperatePanel/GrowthWidgets.h"
#include "Game/Ui/ItemOperatePanel/UiItemOperateRefineListItem.h"
#include "Game/Ui/Screen.h"

static constexpr int kValuableText = 499;
static constexpr int kLevelTooLowFormat = 502;
static constexpr int kItemNeedsLevelFormat = 503;
static constexpr int kCopiesOrder = 2; // of the handler

static constexpr float kSlotY = 151;
// The row is the number of slots less one, the column the slot. Three slots use row 2: 131.79,
// 231.94 and 332.1. The unset rest of a row is not read, since placeSlots() stops at the count.
static constexpr float kSlotX[kMaterialSlots][kMaterialSlots] = {
    // by their number
    { 231.94f },
    { 173.79f, 277.1f },
    { 131.79f, 231.94f, 332.1f },
    { 70.44f, 173.79f, 277.1f, 380.25f },
    { 29.33f, 130.64f, 231.94f, 333.25f, 434.56f },
};

/// Null without the item, or without a row for its grade.
static const ItemGradeConfig* stepOf(const HeldItem& item)
{
    return item ? findConfig<ItemGradeConfig>(item.entry->grade) : nullptr;
}

// The clamp keeps the count within the slot array and the rows of kSlotX, whatever the table
// holds.
static int slotsOf(const ItemGradeConfig& step) { return std::clamp(step.consumeNumber, 0, kMaterialSlots); }

// A rate of 1.5 on 1001 coins is 1501.5 and costs 1501. The label, its colour and the check before
// sending take the price from here, so they agree.
static int costOf(const HeldItem& item, const ItemGradeConfig& step)
{
    return truncate(item.config->consumeRate * static_cast<float>(step.consumeCoin));
}

static int followerLevelFor(const HeldItem& item)
{
    return neededFollowerLevel(item.entry->grade, &FollowerLevelConfig::itemGrade);
}

void UiItemOperateAdvancePage::onInit()
{
    bindMaterialPage(UiItemOperateRefineListItem::kAdvanceList);
    bind(txtCost, "txt_coin");
    bind(txtLevelNeed, "txt_lv_need");
    bind(txtFollowerNeed, "txt_follower_need");
    bind(fntGrade, "fnt_grade");
    bind(fntNextGrade, "fnt_grade_next");
    bindAll(hints, "spr_put_%d");
    bindClick("btn_quick_put", [this] { onClickedBtn(kQuickPut); });
    bindClick("btn_advance", [this] { onClickedBtn(kAdvance); });
    bindClick("btn_getway", [this] { onClickedBtn(kGetWay); });
    observe(kItemAdvanced, &UiItemOperateAdvancePage::onAdvanceItemResult);
    observe(kItemAdvanceMaterialChosen, &UiItemOperateAdvancePage::onClickedItem);
    observe(kEconomyChanged, &UiItemOperateAdvancePage::onEconomyChange);
}

void UiItemOperateAdvancePage::onShow()
{
    clearItems();
    refresh();
}

void UiItemOperateAdvancePage::clearItems()
{
    // The slots are emptied and hidden too, so a refresh() has to follow: through placeSlots() it
    // shows again as many as the grade takes.
    UiItemMaterialPage::clearItems();
    setAllVisible(slots, false);
}

void UiItemOperateAdvancePage::refresh()
{
    const HeldItem item = findHeldItem(itemId);
    // Tested apart from the step below, so the highest grade gets its frame even if the table has
    // no row for it.
    if (item.entry)
        gotoFrameAndPause(item.entry->grade >= kHighestItemGrade ? kHighestFrame : 0);
    if (const ItemGradeConfig* step = stepOf(item)) {
        placeSlots(item.config->id, slotsOf(*step));
        showItem(item);
        setText(fntGrade, item.entry->grade);
        setText(fntNextGrade, item.entry->grade + 1);
        for (const int number : { 1, 2 })
            if (engine::Node* property = showProperty(item, number)) {
                setTextBelow(property, "txt_end", AttributeUtils::calcItemAdvanceAttribute(*item.entry, 1, number));
                setTextBelow(property, "txt_base", propertyOf(*item.config, number).base);
            }
        showNeeds(item, *step);
    }
    // Runs without a step as well: the list then comes out empty and the hints stop blinking.
    refreshItemList();
}

void UiItemOperateAdvancePage::placeSlots(int itemType, int count)
{
    // With a count of 0 the loop does not run, so the row count - 1 is never looked up as -1.
    for (int slot = 0; slot < count; ++slot) {
        slots[slot]->setRequiredItemTypeAndGrade(itemType, 1);
        slots[slot]->show();
        slots[slot]->getBoundNode()->setPosition(kSlotX[count - 1][slot], kSlotY);
    }
}

void UiItemOperateAdvancePage::showNeeds(const HeldItem& item, const ItemGradeConfig& step)
{
    const int cost = costOf(item, step);
    setText(txtCost, cost);
    // Owning exactly the cost is enough: 500 against 500 is green, 499 is red.
    txtCost->setTextColor(ownCopper() < cost ? kSoftRed : kSoftGreen);
    setText(txtLevelNeed, formatText(kItemNeedsLevelFormat, step.level));
    txtLevelNeed->setTextColor(item.entry->level < step.level ? kSoftRed : kSoftGreen);
    showFollowerNeed(txtFollowerNeed, followerLevelFor(item));
}

void UiItemOperateAdvancePage::refreshItemList()
{
    if (itemId < 0)
        return;
    const HeldItem item = findHeldItem(itemId);
    // Tested first in the filter below, which keeps item.entry from being read when the item is
    // not held.
    const bool canAdvance = stepOf(item);
    showMaterials(listItems(kCopiesOrder, [&](const ItemEntry& copy) {
        return canAdvance && copy.itemType == item.entry->itemType && isAvailable(copy);
    }));
    // The hints ask whether copies are left to put in, so materialIds must be up to date by now.
    for (int slot = 0; slot < kMaterialSlots; ++slot)
        blinkHint(hints[slot], slots[slot]->getItemID() < 1 && !materialIds.empty());
}

// --- What the player does ---

bool UiItemOperateAdvancePage::requireRoomToGrow() const
{
    // An item that is no longer held gives false in silence; one at the highest grade gives false
    // with a message.
    const ItemEntry* item = itemBag().getItemEntryById(itemId);
    if (item && item->grade >= kHighestItemGrade)
        showMessageWarn(kHighestItemGradeText);
    return item && item->grade < kHighestItemGrade;
}

void UiItemOperateAdvancePage::onClickedItem(const int& row)
{
    // Redrawing the list and hints is enough, for the chosen copies change neither the cost nor
    // the next grade's values.
    if (requireRoomToGrow() && putRowIntoSlot(row))
        refreshItemList();
}

void UiItemOperateAdvancePage::onClickedBtn(int action)
{
    // Holds for all three buttons: at the highest grade the panel with the ways to get copies does
    // not open either.
    if (!requireRoomToGrow())
        return;
    const HeldItem item = findHeldItem(itemId);
    const ItemGradeConfig* step = stepOf(item);
    if (action == kQuickPut && step) {
        quickPut(*item.entry, slotsOf(*step));
    } else if (action == kAdvance && step) {
        advance(item, *step);
    } else if (action == kGetWay) {
        playSound(kClickSound);
        if (auto* ways = openPanel<UiHandBookItemGetWayPanel>(kUiHandBookItemGetWayPanel))
            ways->setPieceType(item.entry->itemType);
    }
}

/// All that the grade asks for, or none.
void UiItemOperateAdvancePage::quickPut(const ItemEntry& item, int count)
{
    // The base's version is called by name, because the override would also hide the slots.
    // Emptying first makes the copies already chosen available to the listing below.
    UiItemMaterialPage::clearItems();
    const std::vector<int> copies = listItems(kCopiesOrder, [&](const ItemEntry& copy) {
        return copy.itemType == item.itemType && isAvailable(copy) && copy.isLocked != 1;
    });
    // The size test in the condition makes it all or nothing. If 3 are needed and 2 found, it
    // fails before the first slot is filled; with 4 found, the first 3 in the list's order go in.
    for (int slot = 0; slot < count && count <= std::ssize(copies); ++slot)
        slots[slot]->setItemID(copies[slot]);
    refreshItemList();
}

void UiItemOperateAdvancePage::advance(const HeldItem& item, const ItemGradeConfig& step)
{
    if (!requireCopper(costOf(item, step)))
        return;
    std::array<int, kMaterialSlots> copies {};
    // Fewer filled slots than the grade takes stops here: 2 of 3 is not sent.
    if (packIds(getSlotIds(), copies, 0) < slotsOf(step))
        return showMessageWarn(kSlotEmptyText);
    if (item.entry->level < step.level)
        return showMessageWarnFormat(kLevelTooLowFormat, step.level);
    if (!requireFollowerLevel(followerLevelFor(item)))
        return;
    // The id and the copies are captured by value, so a confirmation given later still sends what
    // was chosen now. The lambda is mutable because data() of a captured array would otherwise
    // give a const pointer.
    auto send = [id = itemId, copies]() mutable {
        beginWait();
        itemBag().requestAdvanceItem(id, copies.data());
    };
    // Spending a copy that has itself been advanced needs a confirmation; otherwise the request
    // goes out at once.
    hasAdvancedItem(copies) ? confirm(kValuableText, send) : send();
}

// --- Answers ---

void UiItemOperateAdvancePage::onAdvanceItemResult()
{
    playSound(kAdvanceSound);
    // Comes before the refresh: the old slots are hidden, then those of the new grade are laid
    // out, which may differ in number.
    clearItems();
    refresh();
    bigView->playAdvanceEffect();
}

void UiItemOperateAdvancePage::onEconomyChange()
{
    const HeldItem item = findHeldItem(itemId);
    // The price depends on the grade and not on the copper owned, so just the shortage mark is
    // renewed. Without a step there is no price to mark.
    if (const ItemGradeConfig* step = stepOf(item))
        markShortage(txtCost, ownCopper() < costOf(item, *step));
}
