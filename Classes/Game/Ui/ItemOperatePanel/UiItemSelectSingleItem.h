#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"

class UiGoodsItem;
struct ItemConfig;

/// An item with its name, which a tap marks: one of the player's, or any by its type.
class UiItemSelectSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/itemSelectPanel/itemSelectSingleItem.csb";
    using ClickCallback = std::function<void(UiItemSelectSingleItem* cell)>;

    void onInit() override;
    virtual int getItemType() const { return itemType; }
    virtual int getItemID() const { return itemId; }
    virtual bool getSelected() const { return selected; }
    virtual int getItemIndex() const { return itemIndex; }
    virtual void setItemIndex(int index) { itemIndex = index; }

    /// Nothing for the item that it shows. What the table lacks leaves the picture as it was.
    void setItemID(int id, bool showVip);
    void setItemType(int type, int level, int grade, bool showVip);
    void setSelected(bool on);
    /// The mark is then the frame of the goods cell.
    void setEnableGoodItemSelected(bool on) { marksByFrame = on; }
    void setClickEvent(const ClickCallback& callback) { onClick = callback; }
    void setGray(bool gray);
    void setVipLevelVisible(bool) { }
    void reset();

private:
    void finishDrawing(const ItemConfig& config, bool showVip);

    UiGoodsItem* goods = nullptr;
    engine::Text* txtName = nullptr;
    engine::Node* sprSelected = nullptr;
    int itemType = -1;
    int itemId = -1;
    int itemIndex = -1;
    bool selected = false;
    bool marksByFrame = false;
    ClickCallback onClick;
};

/// A row of such cells.
class UiItemSelectListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/itemSelectPanel/itemSelectListItem.csb";

    void onInit() override;
    void onClose() override;
    void setItemIndex(int row) override;
    UiItemSelectSingleItem* getItem(int index) const { return index >= 0 && index < kColumns ? cells[index] : nullptr; }

    static constexpr int kColumns = 7;
    std::array<UiItemSelectSingleItem*, kColumns> cells {};
};
