#pragma once

#include "Game/Ui/ActivityPanel/UiActivityPage.h"

class UiAwardItem;

/// An offer. Its step's first award is the price, the second the goods, and its condition the limit.
class UiActivityDiscountSingleItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityDiscountChargeGiftSingleItem.csb";

    void onInit() override;
    void refreshItemInfo(int position, int id);

private:
    void buy() const;

    int activityId = -1;
    engine::Text* txtTitle = nullptr;
    RichTextEx* txtLeft = nullptr;
    engine::Text* txtPrice = nullptr;
    engine::ImageView* imgCurrency = nullptr;
    engine::Widget* btnBuy = nullptr;
    UiAwardItem* goods = nullptr;
};

/// Six goods at a low price, each a few times.
class UiActivityDiscountChargeGiftPage : public UiActivityPage {
public:
    static constexpr const char* kLayout = "ui/activity/activityDiscountChargeGiftPage.csb";

    void onInit() override;
    void refreshUi(bool animate) override;

private:
    RichTextEx* description = nullptr;
    std::array<UiActivityDiscountSingleItem*, 6> offers {};
};
