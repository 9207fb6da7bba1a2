#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/ActivityPanel/UiActivityPage.h"
#include "Game/Ui/ShopPanel/ShopRules.h"

class UiAwardItem;

/// A month card: its price, what it gives at once and each day, and how long it runs.
class UiActivityMonthCardListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityMonthCardItem.csb";

    void onInit() override;
    void refreshUi(int id);

private:
    void showOffer(const TreasureConfig& card);
    void receive() const;

    int treasureId = -1;
    std::array<UiAwardItem*, 3> awards {};
    std::array<engine::Node*, 2> dayTitles {}; // of a card that is not owned, and of one that is
};

/// The month cards, and the free pack of a player who owns them all.
class UiActivityMonthCardPage : public UiActivityPage, public StoreListener {
public:
    static constexpr const char* kLayout = "ui/activity/activityMonthCardPage.csb";

    ~UiActivityMonthCardPage() override { IOSiAP::getInstance()->delegate = nullptr; }
    void onInit() override;
    void refreshUi(bool animate) override;

private:
    engine::ListView* list = nullptr;
    engine::ImageView* imgBox = nullptr;
    UiBindComponent* effect = nullptr;
};
