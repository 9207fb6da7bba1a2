/*
 * Draws one selectable item with its name, and the row that holds seven of them. An item comes by
 * id or by type; both ways end in finishDrawing. The row numbers its cells from its own index and
 * resets them when it is closed or given a negative index, so that they can be used again.
 */
#include "Game/Ui/ItemOperatePanel/UiItemSelectSingleItem.h"

#include "Game/Framework/CallCopy.h"
#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"
#include "Game/Ui/Screen.h"

void UiItemSelectSingleItem::onInit()
{
    bindPart(goods, "itemIcon");
    goods->setEnableLock(false);
    bind(txtName, "txt_name");
    bind(sprSelected, "spr_selected");
    sprSelected->setVisible(false);
    goods->setToucheEnable(false); // a cached cell cannot show that it is pressed
    bindTouchArea("layout_touch", [this] { callCopy(onClick, this); });
}

void UiItemSelectSingleItem::setItemID(int id, bool showVip)
{
    // The id is kept even when the item is not found; the picture then stays as it was, and asking
    // again for that id does nothing.
    if (std::exchange(itemId, id) == id)
        return;
    if (const HeldItem item = findHeldItem(id)) {
        goods->setItemID(id);
        finishDrawing(*item.config, showVip);
    }
}

void UiItemSelectSingleItem::setItemType(int type, int level, int grade, bool showVip)
{
    itemType = type;
    if (const auto* config = findConfig<ItemConfig>(type)) {
        goods->setItemType(type, level, grade);
        finishDrawing(*config, showVip);
    }
}

void UiItemSelectSingleItem::finishDrawing(const ItemConfig& config, bool showVip)
{
    goods->showVip(showVip);
    setText(txtName, config.name);
    // The cache comes last, so that it is built with the VIP setting already applied.
    goods->buildCache();
}

void UiItemSelectSingleItem::setSelected(bool on)
{
    if (std::exchange(selected, on) == on)
        return;
    // Exactly one of two marks shows, the sprite or the goods cell's frame. marksByFrame is read
    // only when the state changes, so choose it before marking.
    sprSelected->setVisible(on && !marksByFrame);
    goods->setSelected(on && marksByFrame);
}

void UiItemSelectSingleItem::setGray(bool gray)
{
    HelperUtils::setSpriteGray(getBoundNode(), gray);
    txtName->setTextColor(kPureWhite);
}

void UiItemSelectSingleItem::reset()
{
    // Forgetting the id also makes the next setItemID draw again, even for the same item.
    itemId = itemIndex = -1;
    setSelected(false);
}

// --- The row ---

void UiItemSelectListItem::onInit()
{
    bindParts(cells, "item_%d", 1);
    autoToRootSize();
    setTouchEnabled(false);
}

void UiItemSelectListItem::onClose()
{
    for (UiItemSelectSingleItem* cell : cells)
        cell->reset();
}

void UiItemSelectListItem::setItemIndex(int row)
{
    UiComponent::setItemIndex(row);
    if (row < 0)
        return onClose();
    // Cells count on across rows: row 2, column 3 becomes 2 * 7 + 3 = 17.
    for (int column = 0; column < kColumns; ++column)
        cells[column]->setItemIndex(row * kColumns + column);
}
