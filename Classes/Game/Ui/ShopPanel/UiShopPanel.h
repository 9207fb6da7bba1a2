#pragma once

#include "Game/Framework/UiTemplate.h"

class UiResourceItem;
class UiShopDiscountPage;
class UiShopRechargePage;

/// All that a player can buy, one tab for each kind of offer.
class UiShopPanel : public UiTemplate {
public:
    enum Tab {
        kRechargeTab = 0,
        kDiscountTab = 1,
        kAmazingTab = 2, // limited offers
        kCrazyTab = 3, // common goods
        kGuildTab = 4,
        kHonorTab = 5,
        kNationTab = 6,
        kMonthCardTab = 7,
        kGrowthFundTab = 8,
    };

    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override { shiftForNotch("Panel_1"); }
    void onShow() override;
    void refresh() override { updateTips(); }

    void showShopByType(int tab, bool) { selectTab(tab); }
    void selectTab(int tab); // a number that is no tab shows no page
    void updateTips();

    // Null until their tab has been chosen.
    UiShopRechargePage* getRechargePage() const;
    UiShopDiscountPage* getDiscountPage() const;

    /// The next tap on the close button shows the VIP privileges instead. Choosing any tab takes that back.
    bool returnsToPrivileges = false;

private:
    virtual Tab firstTab() const { return kRechargeTab; }
    void onClickedClose();
    void bindCounters();
    void showCurrencies(int tab);
    void showPage(int tab);
    template <class Page> Page* showPage();
    void onLimitedOffersSeen();

    UiTabs* tabs = nullptr;
    UiPages* pages = nullptr;
    engine::Node* nodePages = nullptr;
    std::array<UiResourceItem*, 2> currencies {};
    std::array<engine::Node*, 5> dots {};
};
