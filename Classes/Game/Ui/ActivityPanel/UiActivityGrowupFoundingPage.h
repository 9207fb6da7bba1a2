#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/ActivityPanel/UiActivityPage.h"
#include "Game/Ui/ShopPanel/ShopRules.h"

class UiActivityItem;
struct NewActivityConfig;
struct S2CCommonAwardResult;

/// A step of the growth fund: the level that it needs, and its awards.
class UiActivityGrowFoundListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityGrowFoundListItem.csb";

    void onInit() override;
    void refreshUi(const NewActivityConfig* step);

private:
    void receive() const;

    int activityId = -1;
    RichTextEx* txtCondition = nullptr;
    engine::Widget* btnReceive = nullptr;
    std::array<engine::Node*, 2> captions {}; // open, received
    std::array<UiActivityItem*, 4> awards {};
};

/// Bought once, the fund pays out as the player's level rises.
class UiActivityGrowupFoundingPage : public UiActivityListPage, public StoreListener {
public:
    static constexpr const char* kLayout = "ui/activity/activityGrowupFoundingPageNew.csb";

    ~UiActivityGrowupFoundingPage() override { IOSiAP::getInstance()->delegate = nullptr; }
    void onInit() override;
    void refreshUi(bool animate) override;
    void onPaymentEvent(std::string& productId, IOSiAPPaymentEvent event, int quantity) override;

private:
    void showBought(bool isBought);
    void onAwarded(const S2CCommonAwardResult* result);

    std::vector<int> stepIds; // as they are listed
    UiList<UiActivityGrowFoundListItem>* rows = nullptr;
    RichTextEx* description = nullptr;
    engine::Widget* btnBuy = nullptr;
    std::array<engine::Node*, 2> captions {}; // for sale, bought
};
