/*
 * Declares the page of discount packs and the row that shows one of them. The page hands each row
 * its index in the table once, and afterwards calls only refreshItemInfo.
 */
#pragma once

#include "Game/Framework/UiComponent.h"

class UiAwardItem;
struct TreasureAwardConfig;
struct TreasureConfig;

/// A pack for real money, which can be bought once.
class UiShopDiscountItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopDiscountItem.csb";

    void onInit() override;
    /// Its place among the table's discount packs.
    void updateItemIndex(int index);
    // Works from the stored treasureId, so updateItemIndex has to come first.
    void refreshItemInfo();

private:
    void showState(const TreasureConfig& pack, const TreasureAwardConfig& contents);

    engine::BitmapText* fntName = nullptr;
    engine::BitmapText* fntGold = nullptr;
    RichTextEx* txtLimit = nullptr;
    engine::Text* txtListPrice = nullptr;
    engine::Text* txtPrice = nullptr;
    engine::Text* txtDiscount = nullptr;
    engine::Text* txtWorth = nullptr;
    engine::ImageView* imgWorth = nullptr;
    engine::Widget* btnBuy = nullptr;
    std::array<UiAwardItem*, 4> awards {};
    // Stays 0 until a place among the packs is given, and again when that place doesn't exist.
    int treasureId = 0;
};

/// The day's free goods, and the discount packs.
class UiShopDiscountPage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopDiscountPage.csb";

    void onInit() override;
    void onShow() override;
    void refreshPageInfo();

private:
    void showFreeGoods();
    // Meant for an empty list; refreshPageInfo checks that before calling it.
    void fillPacks();

    engine::Text* txtFree = nullptr;
    engine::Widget* btnFree = nullptr;
    engine::ListView* list = nullptr;
};
