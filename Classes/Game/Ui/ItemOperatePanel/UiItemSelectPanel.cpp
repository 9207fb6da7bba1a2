/*
 * Lets the player mark items in a filtered, sorted grid and hands the marked ids to a callback.
 * The marks live in markedIds, not in the cells, which are refilled from it whenever a row is
 * drawn. Taps, quick selling and the opener's presets all go through mark, which keeps the limit
 * and refuses duplicates; the totals are worked out afterwards. The panel stays open after OK and
 * listens for the answers to the sale or lock request, and a successful sale clears the marks and
 * lists the bag anew.
 */
#include "Game/Ui/ItemOperatePanel/UiItemSelectPanel.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/UiItemSelectSingleItem.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiItemSelectPanel> kRegistration(kUiItemSelectPanel);

static constexpr int kNotSoldText = 482;
static constexpr int kNoLowItemText = 487;
static constexpr int kIntroductionText = 507;

void UiItemSelectPanel::bindMembers()
{
    limit = -1; // what the opener asks for lasts until the panel closes: a lost line may show it again
    sortOrder = 0;
    filter = nullptr;
    onSelected = nullptr;
    bindGrid(rows, "list_items", [this](UiItemSelectSingleItem* cell, int index) { fillCell(cell, itemIds[index]); },
        { .emptyNote = "txt_empty" });
    // The order of the names is that of enum Button, which also indexes the buttons array in
    // checkButtonStatus.
    bindClicks(buttons, { "btn_ok", "btn_close", "btn_clear" }, [this](int button) { onClickedBtn(button); });
    bind(txtSelected, "txt_selected");
    bind(txtCoin, "txt_coin");
    getWidget("node_sell_price")->setVisible(true);
    bindQuickSell();
}

void UiItemSelectPanel::bindQuickSell()
{
    bindCheckBox(
        checkQuickSell, "checkBoxQuickSell", [this](bool isTicked) { quickSellSelect(isTicked); }, kClickSound);
    checkQuickSell->setSelected(false);
    // The label acts as part of the box: it flips the tick first, then applies the new state as a
    // tap on the box would.
    bindClick("txt_quick_sell", [this] {
        checkQuickSell->setSelected(!checkQuickSell->isSelected());
        quickSellSelect(checkQuickSell->isSelected());
    });
    bind(introduction, "introducePanel");
    introduction->setVisible(false);
    setText(getWidget<engine::Text>("txt_introduce"), gameText(kIntroductionText));
    bindClick("btn_sell_help", [this] { introduction->setVisible(!introduction->isVisible()); });
    bindClick("bg2", [this] { introduction->setVisible(false); }, kNoSound);
}

void UiItemSelectPanel::onShow()
{
    // Items may have left the bag since they were marked. Their ids go before the totals are
    // worked out, or they would still be counted.
    std::erase_if(markedIds, [](int id) { return !itemBag().getItemEntryById(id); });
    showTotals();
    observeAnswer(kItemsSold, &UiItemSelectPanel::onSellItemsResult);
    observe(kItemsLocked, &UiItemSelectPanel::onLockResult);
}

void UiItemSelectPanel::onHide() { rows->getListView()->stopAutoScroll(); }

void UiItemSelectPanel::onClose()
{
    // The rows go first: fillCell reads itemIds by index, so no row may remain when the vector is
    // emptied.
    rows->setCountFromTop(0);
    itemIds.clear();
    markedIds.clear();
}

// --- The grid ---

void UiItemSelectPanel::refresh()
{
    if (!getRootNode())
        return;
    // Items whose type has no ItemConfig are left out, as are those the filter rejects. The filter
    // takes a bag index, hence the lookup by id. The new list must be in place before the grid is
    // told its length, since cells read from it.
    itemIds = listItems(sortOrder, [this](const ItemEntry& item) {
        return findConfig<ItemConfig>(item.itemType) && (!filter || filter(itemBag().getItemIndexById(item.itemId)));
    });
    rows->setCountFromTop(static_cast<int>(itemIds.size()));
}

void UiItemSelectPanel::setSortType(int order)
{
    // An unchanged order costs no new listing; setItemFilterFunction, in contrast, always lists
    // again, as two functions cannot be compared.
    if (std::exchange(sortOrder, order) != order)
        refresh();
}

void UiItemSelectPanel::setItemFilterFunction(const Filter& passes)
{
    filter = passes;
    refresh();
}

void UiItemSelectPanel::fillCell(UiItemSelectSingleItem* cell, int itemId)
{
    // A cell may have shown another item before, so its mark is set each time from markedIds.
    cell->setItemID(itemId, false);
    cell->setSelected(isItemSelected(itemId));
    cell->setClickEvent([this](UiItemSelectSingleItem* clicked) { onItemSelectedStageChange(clicked); });
}

UiItemSelectSingleItem* UiItemSelectPanel::getGoodItemById(int itemId) const
{
    // Only rows in view have cells to search. An item scrolled away gives null, and its mark is
    // drawn by fillCell once it returns.
    if (getRootNode())
        for (const UiItemSelectListItem* row : rows->getVisibleRows())
            for (UiItemSelectSingleItem* cell : row->cells)
                if (cell->getItemID() == itemId)
                    return cell;
    return nullptr;
}

// --- The marks ---

bool UiItemSelectPanel::isItemSelected(int itemId) const { return std::ranges::count(markedIds, itemId) > 0; }

void UiItemSelectPanel::mark(int itemId, bool selected)
{
    // A limit of 0 or less never counts as full. With a limit of 3 and three marks, a fourth is
    // refused, but unmarking still works because the test below applies isFull to marking alone.
    const bool isFull = limit > 0 && std::ssize(markedIds) >= limit;
    if (!itemBag().getItemEntryById(itemId) || (selected && (isFull || isItemSelected(itemId))))
        return;
    if (UiItemSelectSingleItem* cell = getGoodItemById(itemId))
        cell->setSelected(selected);
    if (selected)
        markedIds.push_back(itemId);
    else
        std::erase(markedIds, itemId);
}

void UiItemSelectPanel::setItemSelected(int itemId, bool selected)
{
    if (!getRootNode())
        return;
    mark(itemId, selected);
    showTotals();
}

void UiItemSelectPanel::onItemSelectedStageChange(const UiItemSelectSingleItem* cell)
{
    // The cell's shown state is reversed. If mark refuses because the limit is reached, the cell
    // simply stays unmarked.
    if (cell)
        setItemSelected(cell->getItemID(), !cell->getSelected());
}

// Works on the listed items only, so the opener's filter holds here too. Unticking also removes
// low items that were marked by hand.
void UiItemSelectPanel::quickSellSelect(bool selected)
{
    bool hasLowItem = false;
    for (const int id : itemIds)
        if (const HeldItem item = findHeldItem(id); isLowItem(item) && item.config->breed != kExperienceBreed) {
            // Calls mark and not setItemSelected, so that the totals are worked out once after the
            // loop and not for each item.
            mark(id, selected);
            hasLowItem = true;
        }
    showTotals();
    // The tick is taken back when there was nothing to mark, so the box does not claim a selection
    // that does not exist.
    if (selected && !hasLowItem) {
        showMessageWarn(kNoLowItemText);
        checkQuickSell->setSelected(false);
    }
}

void UiItemSelectPanel::clearMarks()
{
    // The marks are emptied before the rows are redrawn, because fillCell asks isItemSelected for
    // each cell.
    markedIds.clear();
    rows->refreshRows();
    checkQuickSell->setSelected(false);
    clearLabel();
    checkButtonStatus();
}

void UiItemSelectPanel::showTotals()
{
    shownValue = saleValue(markedIds);
    setText(txtSelected, markedIds.size());
    setText(txtCoin, shownValue);
    checkButtonStatus();
}

void UiItemSelectPanel::clearLabel()
{
    shownValue = 0;
    setText(txtSelected, 0);
    setText(txtCoin, 0);
}

void UiItemSelectPanel::checkButtonStatus() { buttons[kClear]->setEnabled(!markedIds.empty()); }

void UiItemSelectPanel::onClickedBtn(int button)
{
    // The callback gets a copy of the marks, so whatever it does to this panel cannot change the
    // list it is reading.
    if (button == kOk)
        callCopy(onSelected, std::vector(markedIds));
    else if (button == kClose)
        popPanel();
    else if (button == kClear)
        clearMarks();
}

// --- Answers to the opener's requests ---

void UiItemSelectPanel::onSellItemsResult(const S2CCommonResult* answer)
{
    if (!answer)
        return;
    // After a refusal the marks stay, so the player can try again without choosing anew.
    if (answer->result != 0)
        return showMessageWarn(kNotSoldText);
    // The award must be shown before clearMarks, which sets shownValue back to 0.
    if (shownValue > 0)
        showMessageAward(kAwardMoney, kCoins, shownValue);
    clearMarks();
    refresh();
}

void UiItemSelectPanel::onLockResult(const S2CCommonResult& answer)
{
    if (answer.result == 0)
        showMessageWarn(kItemLockedText);
}
