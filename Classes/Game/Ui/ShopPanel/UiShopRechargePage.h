/*
 * Lays out the recharge tab as rows of three offers under a VIP progress display. The page keeps
 * the offer ids in list order, and a cell keeps just the id it was given, not the offer's config.
 * Counts and prices are therefore looked up anew each time a cell draws them.
 */
#pragma once

#include "Game/Ui/ShopPanel/ShopCells.h"
#include "Game/Ui/ShopPanel/ShopRules.h"

class UiShopVipProgressItem;

/// An amount of gold for real money.
class UiShopRechargeItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopRechargeItem.csb";

    void onInit() override;
    void onShow() override;
    void updateInfo(int id);

private:
    void showPersonalLook();
    void onRecvRefreshCounter();
    void refreshFirshChargeStatus(const TreasureConfig& offer);
    void requesetRecharge();

    engine::ImageView* imgIcon = nullptr;
    engine::ImageView* imgAmount = nullptr;
    engine::Node* imgTriple = nullptr;
    engine::Node* nodeBonus = nullptr;
    engine::Node* txtBonusTitle = nullptr;
    engine::Text* txtBonus = nullptr;
    engine::Text* txtPrice = nullptr;
    engine::Text* txtLeft = nullptr;
    engine::Text* txtLimit = nullptr;
    UiBindComponent* shine = nullptr;
    // Stays at -1 until updateInfo names an offer.
    int treasureId = -1;
};

class UiShopRechargeListItem : public UiCellRow<UiShopRechargeItem, 3> {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopRechargeListItem.csb";

private:
    // Replaces the base's naming pattern, since this layout numbers its cells under money_item_.
    const char* cellNames() const override { return "money_item_%d"; }
};

/// The offers of gold, below the player's way to the next VIP level.
class UiShopRechargePage : public UiComponent, public StoreListener {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopRechargePage.csb";

    void onInit() override;
    void onShow() override;
    void refreshItems();
    void updatePageInfo();
    // Static, as it needs nothing from the page. A number other than 0 plays the click and opens
    // nothing.
    static void onClickedBtn(int button); // 0: the VIP privileges

private:
    std::vector<int> offerIds;
    UiList<UiShopRechargeListItem>* grid = nullptr;
    UiShopVipProgressItem* progress = nullptr;
    engine::Node* imgVipDot = nullptr;
};
