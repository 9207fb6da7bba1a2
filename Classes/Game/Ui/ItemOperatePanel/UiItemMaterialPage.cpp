/*
 * Common ground of the pages that spend other items on one item. It binds the shared widgets,
 * keeps the ids offered in the list and moves ids between list and slots. The slots themselves
 * hold the choice, so what has been chosen is found by reading their item ids. A derived page
 * decides in its refresh() which items to offer and hands them to showMaterials().
 */
#include "Game/Ui/ItemOperatePanel/UiItemMaterialPage.h"

#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/ItemOperatePanel/UiItemOperateRefineListItem.h"
#include "Game/Ui/Screen.h"

static constexpr int kNameWithGradeFormat = 93;
static constexpr int kLockedText = 496;

void UiItemMaterialPage::bindMaterialPage(int rowSource)
{
    bind(txtName, "txt_name");
    bind(txtOwner, "txt_owner");
    bind(imgOwner, "img_ownerIcon");
    bindPart(bigView, "img_icon");
    bindAll(properties, { "node_property", "node_property2" });
    bindParts(slots, "item_%d");
    for (UiGoodsItem* slot : slots)
        slot->setClickedEvent([this](UiGoodsItem* cell) { onClickedSlot(cell); });
    bind(nodeBlank, "node_blank");
    // A row gets an index and looks its id up in materialIds while it is being filled.
    const auto fill = [this, rowSource](UiItemOperateRefineListItem* row, int index) {
        row->setSource(rowSource);
        row->setItemID(materialIds[index]);
    };
    bindList(rows, "list_items", fill, { .gradual = true, .emptyNote = "txt_empty" });
}

void UiItemMaterialPage::setItemID(int id)
{
    // The new id is stored before the slots are emptied, so refresh() already works on the new
    // item. The same id returns here and leaves the chosen materials in place.
    if (std::exchange(itemId, id) == id)
        return;
    clearItems();
    refresh();
}

// --- The item ---

void UiItemMaterialPage::showItem(const HeldItem& item)
{
    bigView->setItemID(itemId);
    setText(txtName, formatText(kNameWithGradeFormat, item.config->name, item.entry->grade));
    showWearer(imgOwner, txtOwner, *item.entry);
}

engine::Node* UiItemMaterialPage::showProperty(const HeldItem& item, int number)
{
    // Numbers count from 1, the array from 0: property 2 is properties[1].
    engine::Node* node = properties[number - 1];
    const PropertyLine line { node->find<engine::Text>("txt_3"), node->find<engine::ImageView>("img_property_icon"),
        node->find<engine::Text>("txt_begin") };
    node->setVisible(line.show(item, number));
    return node->isVisible() ? node : nullptr;
}

// --- Slots and list ---

void UiItemMaterialPage::clearItems()
{
    for (UiGoodsItem* slot : slots)
        slot->clear();
}

std::array<int, kMaterialSlots> UiItemMaterialPage::getSlotIds() const
{
    std::array<int, kMaterialSlots> ids {};
    std::ranges::transform(slots, ids.begin(), &UiGoodsItem::getItemID);
    return ids;
}

bool UiItemMaterialPage::isInSelected(int materialId) const
{
    return std::ranges::count(slots, materialId, &UiGoodsItem::getItemID) > 0;
}

bool UiItemMaterialPage::isAvailable(const ItemEntry& item) const
{
    // A heroId below 1 means that nobody wears the item.
    return item.itemId != itemId && item.heroId < 1 && !isInSelected(item.itemId);
}

void UiItemMaterialPage::showMaterials(std::vector<int> itemIds)
{
    // The ids must be in place before the count is set, because filling a row reads them.
    materialIds = std::move(itemIds);
    rows->setCount(static_cast<int>(materialIds.size()));
    nodeBlank->setVisible(materialIds.empty());
}

bool UiItemMaterialPage::putIntoSlot(int materialId)
{
    // Hidden slots are passed over, so a page can offer fewer than five by hiding the rest.
    const auto empty = std::ranges::find_if(
        slots, [](const UiGoodsItem* slot) { return slot->getItemID() < 1 && slot->getBoundNode()->isVisible(); });
    if (empty != slots.end())
        (*empty)->setItemID(materialId);
    return empty != slots.end();
}

bool UiItemMaterialPage::putRowIntoSlot(int row)
{
    // A row outside the present list gives a null material, and the answer is false without a tip.
    const bool isListed = row >= 0 && row < std::ssize(materialIds);
    const ItemEntry* material = isListed ? itemBag().getItemEntryById(materialIds[row]) : nullptr;
    if (material && material->isLocked == 1)
        showMessageWarn(kLockedText);
    return material && material->isLocked != 1 && putIntoSlot(material->itemId);
}

void UiItemMaterialPage::onClickedSlot(UiGoodsItem* slot)
{
    if (slot->getItemID() < 1)
        return;
    // Emptied before the refresh, so that the item counts as available again and returns to the
    // list.
    slot->clear();
    refresh();
    playSound(kClickSound);
}
