/*
 * Fills the bag's grid with the items that pass the genre and property filters, and keeps one of
 * them chosen. A tap or a new list does not mark the cell directly: the id goes out through
 * chooseItem() to the panel, and UiItemOperatePage::setItemID() hands it back to the grid's
 * setItemID(), which stores it and redraws the rows.
 */
#include "Game/Ui/ItemOperatePanel/UiItemOperateItemBag.h"

#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/UiItemOperatePanel.h"
#include "Game/Ui/Screen.h"

static void chooseItem(int itemId)
{
    if (auto* panel = UiManager::getInstance()->getUi<UiItemOperatePanel>(kUiItemOperatePanel))
        panel->setItemID(itemId);
}

void UiItemOperateListItem::onInit()
{
    bindParts(cells, "goodItem_%d", 1);
    for (UiGoodsItem* cell : cells)
        cell->setClickedEvent([](const UiGoodsItem* clicked) {
            // A tap on an empty cell is ignored, so the present choice stays.
            if (clicked->getItemID() > 0)
                chooseItem(clicked->getItemID());
        });
    autoToRootSize();
}

void UiItemOperateListItem::onClose()
{
    for (UiGoodsItem* cell : cells) {
        cell->clear();
        cell->gotoFrameAndPause(0); // a finger may just have left it
    }
}

// --- The grid ---

void UiItemOperateItemBag::onInit()
{
    observe(kItemsChanged, &UiItemOperateItemBag::onRefreshItemList);
    bindGrid(rows, "list_items", [this](UiGoodsItem* cell, int index) { fillCell(cell, itemIds[index]); },
        { .gradual = true });
}

void UiItemOperateItemBag::onShow()
{
    UiBindComponent::onShow();
    refreshPage();
}

void UiItemOperateItemBag::refreshPage()
{
    // Both the counts and the ids are renewed before the row count is set, as fillCell() reads
    // them.
    spareCounts = itemBag().getItemTypeDic();
    itemIds = listBag(genre, propertyKind);
    rows->setCount(static_cast<int>(itemIds.size()));
    const bool isStillListed = std::ranges::count(itemIds, selectedId) > 0;
    // The choice survives if it is still listed. With 4, 7 and 9 listed, 7 stays chosen; once 7 is
    // gone, 4 takes its place, and an empty list gives -1.
    chooseItem(isStillListed ? selectedId : itemIds.empty() ? -1 : itemIds.front());
}

/// Draws the cells anew too: locks change without a new list.
void UiItemOperateItemBag::setItemID(int id)
{
    selectedId = id;
    rows->refreshRows();
}

int UiItemOperateItemBag::getListCount() const { return rows->getListView()->getItemCount(); }

void UiItemOperateItemBag::fillCell(UiGoodsItem* cell, int id) const
{
    cell->setItemID(id);
    cell->setSelected(id == selectedId);
    const HeldItem item = findHeldItem(id);
    cell->showItemName(static_cast<bool>(item), "");
    // A new item's red dot takes precedence over the blue one for a possible advance.
    if (item.entry && item.entry->isNew == 1)
        cell->showRedDotTips(true);
    else
        cell->showBlueDotTips(item.entry && hasCopiesToAdvance(*item.entry));
}

bool UiItemOperateItemBag::hasCopiesToAdvance(const ItemEntry& item) const
{
    const auto* step = findConfig<ItemGradeConfig>(item.grade);
    // The blue dot is kept for worn items that can still rise.
    if (item.heroId < 1 || item.grade >= kHighestItemGrade || !step)
        return false;
    const auto spares = spareCounts.find(std::to_string(item.itemType));
    // The dictionary is keyed by the type as text, and a missing type counts as 0. If 3 are
    // needed, 2 spares give false and 3 give true.
    return (spares == spareCounts.end() ? 0 : spares->second) >= step->consumeNumber;
}
