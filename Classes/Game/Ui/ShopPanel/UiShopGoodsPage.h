/*
 * Forms the shop tabs that sell goods from a refreshable list: a page combines rows of five cells
 * with one component that offers a new assortment for a price. The page base keeps the list and
 * that component, while each derived page adds its layout. The cell base likewise holds the common
 * widgets and the identity of its good, and leaves price display, sold state and extra buying
 * conditions to its subclasses.
 */
#pragma once

#include "Game/Ui/ShopPanel/ShopCells.h"
#include "Game/Ui/ShopPanel/ShopGoods.h"

/// The price of a new assortment, and the button that buys it.
class UiShopRefreshTypeComponent : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopRefreshTypeComponent.csb";

    void onInit() override;
    void setShopType(shop_refresh_type type);
    void refreshUi();
    void onClickRefresh();

private:
    engine::Text* txtPrice = nullptr;
    shop_refresh_type kind = kRefreshCommon;
    int price = 0; // as it is shown
};

// --- Cells

/// One of the ten goods of a list. The lists differ in how they show a price, and what is sold.
class UiShopGoodsItem : public UiBindComponent {
public:
    void onInit() override;
    /// It hides where the list or the table lacks the good.
    void refreshItemInfo(int kindOfList, int index);

protected:
    // Protected, unlike the widgets below, so that a subclass can work on it directly.
    engine::Text* txtListPrice = nullptr;

private:
    // Private yet pure virtual: each kind of cell must supply it, but it is called through the
    // base.
    virtual void showState(const ShopGoods& goods, bool isBought) = 0;
    // Lets every good through unless a kind of cell overrides it with a further condition.
    virtual bool mayBuy(const ShopGoods&) const { return true; }
    void buy();

    engine::Text* txtName = nullptr;
    engine::ImageView* imgCurrency = nullptr;
    engine::Widget* btnBuy = nullptr;
    UiAwardItem* award = nullptr;
    // Both stay at -1 until the cell has been given a good.
    int listKind = -1;
    int goodsId = -1;
};

// The one kind here that overrides mayBuy, and so can refuse a good that the base would let
// through.
class UiShopCrazyItem : public UiShopGoodsItem {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopCrazyItem.csb";
    void onInit() override;

private:
    void showState(const ShopGoods& goods, bool isBought) override;
    bool mayBuy(const ShopGoods& goods) const override;

    engine::Text* txtPrice = nullptr;
    engine::Text* txtDiscount = nullptr;
    engine::Node* imgDiscount = nullptr;
    engine::Node* nodeVip = nullptr;
    engine::ImageView* imgVip = nullptr;
};

class UiShopGuildItem : public UiShopGoodsItem {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopGuildItem.csb";

private:
    void showState(const ShopGoods&, bool isBought) override;
};

class UiShopHornorItem : public UiShopGoodsItem {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopHornorItem.csb";
    void onInit() override;

private:
    void showState(const ShopGoods&, bool isBought) override;

    engine::Node* txtSoldOut = nullptr;
};

// --- Rows

struct UiShopCrazyListtem : UiCellRow<UiShopCrazyItem, 5> {
    static constexpr const char* kLayout = "ui/shopPanel/shopCrazyListItem.csb";
};
// With five cells to a row, the ten goods of a list take two rows.
struct UiShopGuildListItem : UiCellRow<UiShopGuildItem, 5> {
    static constexpr const char* kLayout = "ui/shopPanel/shopGuildListItem.csb";
};
struct UiShopHornorListItem : UiCellRow<UiShopHornorItem, 5> {
    static constexpr const char* kLayout = "ui/shopPanel/shopHornorListItem.csb";
};

// --- Pages

/// Ten goods that the server has chosen, each on sale once.
class UiShopGoodsPage : public UiComponent {
public:
    void onShow() override;
    void refreshPageInfo();

protected:
    // The row type is needed just for binding. The members below don't name it, so onShow and
    // refreshPageInfo stay the same for the three lists.
    template <class Row> void bindPage(shop_refresh_type type);

private:
    UiListViewAutoCache* grid = nullptr;
    UiShopRefreshTypeComponent* refresher = nullptr;
    shop_refresh_type kind = kRefreshCommon;
};

// Each list has a page type of its own because the shop finds and creates its pages by type; a
// shared type would give the three tabs a single page.
struct UiShopCrazyPage : UiShopGoodsPage {
    static constexpr const char* kLayout = "ui/shopPanel/shopCrazyPage.csb";
    void onInit() override;
};
struct UiShopGuildPage : UiShopGoodsPage {
    static constexpr const char* kLayout = "ui/shopPanel/shopGuildPage.csb";
    void onInit() override;
};
struct UiShopHornorPage : UiShopGoodsPage {
    static constexpr const char* kLayout = "ui/shopPanel/shopHornorPage.csb";
    void onInit() override;
};
