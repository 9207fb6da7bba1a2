/*
 * Runs the shop window. Every choice of a tab passes through selectTab, which hides the pages,
 * sets the currency displays and reveals the chosen page, creating it on first use. Pages stay
 * alive afterwards, so a later choice finds them again. The red dots follow a separate path
 * through updateTips, driven by player attributes, a refresh or a look at the limited offers.
 * Calls that come while there is no root node do nothing or return null.
 */
#include "Game/Ui/ShopPanel/UiShopPanel.h"

#include "Game/Protocol/ActivityRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ActivityPanel/UiActivityGrowupFoundingPage.h"
#include "Game/Ui/ActivityPanel/UiActivityMonthCardPage.h"
#include "Game/Ui/Common/Resources/UiResourceItem.h"
#include "Game/Ui/Common/Resources/UiResourceItemWithProgress.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"
#include "Game/Ui/ShopPanel/UiMarketPanel.h"
#include "Game/Ui/ShopPanel/UiShopAmazingPage.h"
#include "Game/Ui/ShopPanel/UiShopDiscountPage.h"
#include "Game/Ui/ShopPanel/UiShopGoodsPage.h"
#include "Game/Ui/ShopPanel/UiShopNationPage.h"
#include "Game/Ui/ShopPanel/UiShopRechargePage.h"
#include "engine/store/Settings.h"

// Nothing refers to these two objects again: constructing them is what registers the panels under
// their ids.
static const RegisterUi<UiShopPanel> kShopRegistration(kUiShopPanel);
static const RegisterUi<UiMarketPanel> kMarketRegistration(kUiMarketPanel);

// The position is the tab number, so the order must match UiShopPanel::Tab: btn_tab_jade at index
// 6 selects kNationTab.
static constexpr const char* kTabButtons[] = { "btn_tab_recharge", "btn_tab_discount", "btn_tab_amazing",
    "btn_tab_crazy", "btn_tab_guild", "btn_tab_hornor", "btn_tab_jade", "btn_tab_3card", "btn_tab_groupUp" };
// Not in tab order, but in that of the states in updateTips: index 2, img_tips_jade, takes the
// state of the nation store.
static constexpr const char* kDots[]
    = { "img_tips_amazing", "img_tips_charge", "img_tips_jade", "img_tips_3card", "img_tips_groupUp" };
// Type and parameter for res_item_0 to res_item_4, by position.
static constexpr std::pair<int, int> kResources[] = { { 2, 1 }, { 2, 0 }, { 1, 3 }, { 1, 4 }, { 1, 5 } };

/// The one that is shown beside the gold.
static int currencyOf(int tab)
{
    switch (tab) {
    case UiShopPanel::kGuildTab:
        return kGuildCoins;
    case UiShopPanel::kHonorTab:
        return kHonor;
    case UiShopPanel::kNationTab:
        return kJade;
    default:
        return kCoins;
    }
}

void UiShopPanel::loadUiTypeConfiguration()
{
    setStyle({ .hideWhenCovered = false, .adaptIPhoneX = true, .sheets = { shop::kFurtherSheet } });
}

void UiShopPanel::bindMembers()
{
    bindClick("btn_close", [this] { onClickedClose(); });
    bindAll(dots, kDots);
    // This dot has no entry in kDots, so updateTips never touches it and it stays hidden.
    getWidget("img_tips_discount")->setVisible(false);
    bindTabs(tabs, kTabButtons, [this](int tab) { selectTab(tab); });
    getWidget<engine::ListView>("list_category")->setScrollBarEnabled(false);
    bind(nodePages, "node_page");
    bindPages(pages, "node_page");
    bindCounters();
    // Must come last, since selecting a tab uses the tabs, pages and currencies bound above.
    selectTab(firstTab());
}

void UiShopPanel::onClickedClose()
{
    // The flag is cleared as it is read, so it diverts one tap and the next one closes the shop.
    if (std::exchange(returnsToPrivileges, false))
        openPanel(kUiShopVipPrivilleagePanel);
    else
        popPanel();
}

void UiShopPanel::bindCounters()
{
    bindParts(currencies, "eco_item_%d", 0, "ui/common/resourceItemLittle.csb");
    for (UiResourceItem* currency : currencies)
        currency->show();
    for (int slot = 0; const auto& [type, param] : kResources)
        bindPart<UiResourceItemWithProgress>(formatted("res_item_%d", slot++))->setEconomyType(type, param);
}

void UiShopPanel::onShow() { observe(kPlayerAttributesChanged, &UiShopPanel::updateTips); }

void UiShopPanel::updateTips()
{
    if (!getRootNode())
        return;
    const RedDotManager& due = *RedDotManager::getInstance();
    const bool states[] = { due.isDiscountShopEnable(), due.isVipAwardTipsEnable(), due.isNationStoreTipsEnable(),
        due.isMonthCardTipsActived(), due.isActivityTipsActived(kActivityGrowthFund) };
    for (size_t i = 0; i < dots.size(); ++i)
        showDot(dots[i], states[i]);
}

void UiShopPanel::selectTab(int tab)
{
    if (!getRootNode())
        return;
    // A caller who wants the way back to the privileges must therefore set the flag after choosing
    // the tab, not before.
    returnsToPrivileges = false;
    tabs->select(tab);
    // Hides all of them rather than the last one shown, so a number without a page leaves none
    // visible.
    for (const auto& page : nodePages->getChildren())
        page->setVisible(false);
    showCurrencies(tab);
    showPage(tab);
}

void UiShopPanel::showCurrencies(int tab)
{
    currencies[0]->refreshInfo(kAwardMoney, kGold, false);
    currencies[1]->refreshInfo(kAwardMoney, currencyOf(tab), currencyOf(tab) == kCoins);
}

/// The others only turn invisible: a page asks and subscribes once, and keeps up to date behind the other tabs.
template <class Page> Page* UiShopPanel::showPage()
{
    // Has to be asked before get, which creates the page when there is none; afterwards the answer
    // would always be no.
    const bool isNew = !pages->find<Page>();
    Page* page = pages->get<Page>();
    pages->reveal<Page>();
    // Bind components are shown again at each choice of their tab, while the other pages are
    // opened once, when they are new.
    if constexpr (std::is_base_of_v<UiBindComponent, Page>)
        page->show();
    else if (isNew)
        page->open();
    return page;
}

void UiShopPanel::showPage(int tab)
{
    switch (tab) {
    case kRechargeTab:
        showPage<UiShopRechargePage>();
        break;
    case kDiscountTab:
        showPage<UiShopDiscountPage>();
        break;
    case kAmazingTab:
        showPage<UiShopAmazingPage>();
        onLimitedOffersSeen();
        break;
    case kCrazyTab:
        showPage<UiShopCrazyPage>();
        break;
    case kGuildTab:
        showPage<UiShopGuildPage>();
        break;
    case kHonorTab:
        showPage<UiShopHornorPage>();
        break;
    case kNationTab:
        showPage<UiShopNationPage>();
        break;
    case kMonthCardTab:
        // This page and the next are also refreshed at each choice, not just when they are
        // created.
        showPage<UiActivityMonthCardPage>()->refreshUi(true);
        break;
    case kGrowthFundTab:
        showPage<UiActivityGrowupFoundingPage>()->refreshUi(true);
        break;
    default:
        break;
    }
}

void UiShopPanel::onLimitedOffersSeen()
{
    mall().requestPackGoods();
    char today[32];
    TimeUtils::currentDateString(today);
    // The day is stored before updateTips runs, so a dot that depends on it is computed from the
    // new value.
    engine::settings::setInt("OPEN_AMAZINGPANEL", TimeUtils::parseDayString(today));
    engine::settings::flush();
    updateTips();
}

UiShopRechargePage* UiShopPanel::getRechargePage() const
{
    // Uses find and not get, so that asking for the page doesn't create it.
    return getRootNode() ? pages->find<UiShopRechargePage>() : nullptr;
}

UiShopDiscountPage* UiShopPanel::getDiscountPage() const
{
    return getRootNode() ? pages->find<UiShopDiscountPage>() : nullptr;
}
