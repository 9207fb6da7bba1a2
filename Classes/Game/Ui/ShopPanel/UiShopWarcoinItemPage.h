#pragma once

#include "Game/Ui/ShowBookPanel/ShowBookCells.h"
#include "Game/Ui/ShowBookPanel/UiShowBookItemPage.h"

/// An item of the catalogue. Unlike in the book, it is in colour whether the player has it or not.
class UiShopWarcoinItemSingleItem : public UiShowBookItemSingleItem {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopWarcoinItemItem.csb";

    void onInit() override;
    void refresh() override;

private:
    void choose() const override;
    bool isGray() const override { return false; }

    engine::ImageView* imgVip = nullptr;
};

struct UiShopWarcoinItemListItem : CardRow<UiShopWarcoinItemSingleItem, 5> {
    static constexpr const char* kLayout = "ui/shopPanel/shopWarcoinItemListItem.csb";
};

/// The show book's items in the shop's layout. It sells nothing.
class UiShopWarcoinItemPage : public UiShowBookItemPage {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopWarcoinItemPage.csb";

    void onInit() override;
};
