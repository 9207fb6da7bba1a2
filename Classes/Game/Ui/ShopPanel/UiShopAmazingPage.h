#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Ui/ShopPanel/LimitedOffers.h"

class UiAwardItem;

/// One offer of the list.
class UiShopAmazingItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopAmazingItem.csb";

    void onInit() override;
    void updateItemInfo(int offerKind, int offerIndex);
    void refreshItemInfo();

private:
    void showPrices();
    void refreshTimer();

    engine::BitmapText* fntName = nullptr;
    engine::Text* txtTime = nullptr;
    engine::Text* txtDiscount = nullptr;
    std::array<engine::Text*, 2> prices {}; // the list price, the one to pay
    std::array<engine::Text*, 2> moneyPrices {}; // the same in real money
    std::array<engine::ImageView*, 2> currencies {};
    engine::ImageView* imgVip = nullptr;
    engine::Node* imgHot = nullptr;
    engine::Node* nodePrice = nullptr;
    engine::Node* nodeMoneyPrice = nullptr;
    engine::Node* nodeSoldOut = nullptr;
    engine::Widget* btnBuy = nullptr;
    std::array<UiAwardItem*, 4> awards {};
    int kind = kLimitedOffer;
    int index = -1;
    LimitedOffer offer; // as it is shown
};

/// The free gift of the day, and its four treasures.
class UiShopAmazingDayItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopAmazingdayItem.csb";

    void onInit() override;
    void refreshList();

private:
    class Slot;
    std::array<Slot*, 5> slots {};
    UiBindComponent* shine = nullptr;
};

/// Limited goods and packs for the game's money, and the treasures of the day and of the week.
class UiShopAmazingPage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/shopPanel/shopAmazingPage.csb";

    void onInit() override;
    void onShow() override;
    void selectTab(int kind);
    void refreshPageInfo();

private:
    void onProcessGoodsList() { refreshPageInfo(); }

    UiTabs* tabs = nullptr;
    std::array<UiBindComponent*, kOfferKinds> tabEffects {};
    engine::Node* imgGiftDot = nullptr;
    engine::ListView* list = nullptr;
    UiShopAmazingDayItem* dayOffers = nullptr;
};
