#pragma once

#include "Game/Ui/ItemOperatePanel/ItemWidgets.h"

class UiGoodsItem;
class UiItemOperateRefineListItem;

/// A page on which an item grows by others: the item, five slots, and the list from which they are filled.
/// It never counts as shown, so onShow() runs at every show() and it hears the bus while it is hidden.
class UiItemMaterialPage : public UiBindComponent {
public:
    void onHide() override { stopObserving(); }
    /// Nothing for the item that it shows.
    void setItemID(int id);
    bool isInSelected(int materialId) const;
    virtual void refresh() = 0;

protected:
    void bindMaterialPage(int rowSource);
    virtual void clearItems();
    std::array<int, kMaterialSlots> getSlotIds() const; // -1 for an empty one
    void showItem(const HeldItem& item);
    /// Name, icon and present value. Answers the property's node, or null when the item lacks it.
    engine::Node* showProperty(const HeldItem& item, int number);
    /// Free items other than the page's own and those in the slots.
    bool isAvailable(const ItemEntry& item) const;
    void showMaterials(std::vector<int> itemIds);
    /// Into the first empty slot that is shown.
    bool putIntoSlot(int materialId);
    /// The same for a row of the list; a locked item is refused with a tip.
    bool putRowIntoSlot(int row);

    int itemId = -1;
    UiItemBigShow* bigView = nullptr;
    std::array<UiGoodsItem*, kMaterialSlots> slots {};
    std::vector<int> materialIds;

private:
    void onClickedSlot(UiGoodsItem* slot);

    engine::Text* txtName = nullptr;
    engine::Text* txtOwner = nullptr;
    engine::Node* imgOwner = nullptr;
    std::array<engine::Node*, 2> properties {};
    engine::Node* nodeBlank = nullptr;
    UiList<UiItemOperateRefineListItem>* rows = nullptr;
};
