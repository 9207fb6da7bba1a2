#pragma once

#include "Game/Ui/Common/Cells/CellEffect.h"
#include "Game/Ui/Common/Cells/UiCellRow.h"

class UiItemDetails;

/// An item of the catalogue.
class UiShopWarcoinItemSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopWarcoinItemItem.csb";

    void onInit() override;
    void onHide() override;
    void setItemType(int type);
    int getItemType() const { return itemType; }
    void setSelected(bool selected);

private:
    engine::ImageView* imgIcon = nullptr;
    engine::ImageView* imgRarity = nullptr;
    engine::ImageView* imgVip = nullptr;
    engine::Text* txtName = nullptr;
    CellEffect selectEffect;
    int itemType = -1;
};

struct UiShopWarcoinItemListItem : UiCellRow<UiShopWarcoinItemSingleItem, 5> {
    static constexpr const char* kLayout = "ui/shopPanel/shopWarcoinItemListItem.csb";
    void onClose() override;
};

/// All items that appear in the game, and the ways to them. It sells nothing.
class UiShopWarcoinItemPage : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopWarcoinItemPage.csb";

    void onInit() override;
    void onShow() override;
    void onHide() override;

    void onClickedTab(int tab);
    void setItemPropertyKind(int kind, bool showsTitle);
    void refreshPage();
    void setItemType(int type);

private:
    void onTopTouchEvent(const engine::Vec2& point);

    UiList<UiShopWarcoinItemListItem>* grid = nullptr;
    UiTabs* tabs = nullptr;
    UiItemDetails* details = nullptr;
    engine::Node* dropDown = nullptr;
    engine::Node* imgChosenKind = nullptr;
    engine::BitmapText* fntChosenKind = nullptr;
    std::array<engine::Text*, 6> kinds {};
    std::vector<int> listed;
    int currentType = -1;
    int propertyKind = -1;
    bool wasDropDownOpen = false; // when the finger came: its button must not open again what that has closed
};
