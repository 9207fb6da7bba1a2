/*
 * Drives the award tasks as small state machines over a shared step number. In each turn collect()
 * tries its methods in order; a method acts only at its own step, and the first that returns true
 * ends the turn. If none does, the task gives up. receiveIn counts its presses and
 * closeAwardAllPanel clears the count once an announcement was closed, so an award that is refused
 * repeatedly puts its task to rest.
 */
#include "Game/Assistance/Hosting/AwardHosting.h"

#include "Game/Assistance/Hosting/HostingWords.h"
#include "Game/Assistance/RedDotManager.h"
#include "Game/Framework/User.h"
#include "Game/Manor/Manor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/FramePanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiShopDiscountPage.h"
#include "Game/Ui/ShopPanel/UiShopPanel.h"
#include "Game/Ui/ShopPanel/UiShopRechargePage.h"
#include "engine/widget/Widget.h"

using hosting::press;
using hosting::tap;

static const RedDotManager& dots() { return *RedDotManager::getInstance(); }

// --- The frame

bool AwardHosting::beginIf(bool isReady) { return CommonHosting::beginIf(isReady && serverNow() >= restEnd); }

// collect() is not asked in a turn that the way home has used.
void AwardHosting::takeStep(float)
{
    if (!enterManorStage() && !collect())
        giveUp();
}

// The step changes only if the press succeeded; a button that can't be pressed returns false and
// so ends the task.
bool AwardHosting::openFromMainScreen(const char* button) { return step == 1 && hosting::pressMain(button) && goTo(2); }

bool AwardHosting::receiveIn(int kind, const char* button)
{
    static constexpr int kMostRefusals = 2, kRestSeconds = 300;
    if (!isPanelOpen(kind))
        return waitFor();
    // Two presses without an announcement bring the count to 2, and the third call rests instead
    // of pressing. At server time 1000 that holds beginIf back until 1300. The count outlives a
    // single run, so refusals in separate runs add up.
    if (refusals == kMostRefusals) {
        refusals = 0;
        restEnd = serverNow() + kRestSeconds;
        return giveUp();
    }
    ++refusals; // until it is announced
    press(kind, button);
    // Whether the award came is not known yet. Each chain that uses this method must therefore
    // have a closeAwardAllPanel for step 4.
    return goTo(4);
}

bool AwardHosting::closeAwardAllPanel(int atStep, int nextStep)
{
    if (step != atStep)
        return false;
    // Moved on before the check, so that without an announcement false lets the next method of the
    // chain act at nextStep in the same turn. The count of refusals then stays.
    step = nextStep;
    if (!checkCloseAwardAllTipsPanel())
        return false;
    refusals = 0;
    return true;
}

// Back at step 2 the task either opens the panel again, if its award is still waiting, or leaves.
bool AwardHosting::returnFrom(int kind)
{
    if (step != 3)
        return false;
    press(kind, "btn_close");
    return goTo(2);
}

bool AwardHosting::leave(int kind, int atStep)
{
    if (step != atStep)
        return false;
    press(kind, "btn_close");
    return finish();
}

// --- On the main screen

bool AwardHelpHosting::checkCanHelp() { return beginIf(dots().isGuildHelpActived()); }
// The press leads to step 2, where this returns false, and collect() then ends the task with
// finish(0).
bool AwardHelpHosting::clickHelpButton() { return dots().isGuildHelpActived() && openFromMainScreen("btn_help_info"); }

// Finishes only if an announcement was closed; without one the task gives up.
bool AwardDailyHosting::collect() { return recieveAwardDaily() || (closeAwardAllPanel(2, 3) && finish()); }
bool AwardDailyHosting::recieveAwardDaily()
{
    return dots().isDailyTaskEnable() && openFromMainScreen("layout_touch_func");
}

// --- The hall of fame

bool AwardCelebrityHosting::checkCanAwardCelebrity()
{
    return beginIf(player().getCounter(kCounterCelebrityAward) == 0);
}

bool AwardCelebrityHosting::collect()
{
    return checkOpenCelebrityBuilding() || recieveAwardCelebrity() || closeAwardAllPanel(3, 4) || closeFramePanel();
}

bool AwardCelebrityHosting::checkOpenCelebrityBuilding()
{
    static constexpr int kHallOfFame = 3;
    // If the frame panel is open already, no other method answers at step 1, and the task gives
    // up.
    if (step != 1 || isPanelOpen(kUiFramePanel))
        return false;
    visitBuilding(kHallOfFame, Manor::getInstance()->getCelebrityBuildingNode());
    return goTo(2);
}

bool AwardCelebrityHosting::recieveAwardCelebrity() { return step == 2 && tap(kUiFramePanel, "btn_idmire") && goTo(3); }
bool AwardCelebrityHosting::closeFramePanel() { return leave(kUiFramePanel, 4); }

// --- The shop

static UiShopPanel* shop() { return findOpenPanel<UiShopPanel>(kUiShopPanel); }
// Each VIP level has its own counter: level 3 reads kCounterVipFree + 3. After a rise in level the
// gift can thus be waiting again.
static bool isVipGiftWaiting() { return player().getCounter(kCounterVipFree + player().attributes.vipLevel) == 0; }
// Searches below the given page only, so a button of the same name elsewhere in the shop is not
// tapped.
static bool tapOnPage(engine::Node* page, const char* name)
{
    return page && page->isVisible() && tap(page->findByName(name));
}

bool AwardShopHosting::checkCanAwardShop() { return beginIf(isVipGiftWaiting()); }

// Step 2 serves both opening the VIP panel and closing the shop, so openVipPanel must come first
// and ask whether the gift is waiting. A refused gift goes 3, 4, 3, 2 and round again, until
// receiveIn finds two refusals and rests.
bool AwardShopHosting::collect()
{
    return openShopPanel() || openVipPanel() || recieveAwardVipfree() || closeAwardVipPanel() || closeVipPanel()
        || closeShopPanel();
}

bool AwardShopHosting::openVipPanel()
{
    return step == 2 && isVipGiftWaiting() && shop() && tapOnPage(shop()->getRechargePage(), "btn_vips_info")
        && goTo(3);
}

bool AwardShopHosting::recieveAwardVipfree()
{
    return step == 3 && isVipGiftWaiting() && receiveIn(kUiShopVipPrivilleagePanel, "btn_mall_free_receive");
}

bool AwardShopHosting::closeVipPanel() { return returnFrom(kUiShopVipPrivilleagePanel); }
bool AwardShopHosting::closeShopPanel() { return leave(kUiShopPanel, 2); }

bool AwardDiscountHosting::checkCanAwardDiscount() { return beginIf(dots().isDiscountShopEnable()); }

// The gift lies on a page of the shop itself, so there is no inner panel to close and step 4 leads
// straight back to 2. Without an announcement the shop is closed in the same turn.
bool AwardDiscountHosting::collect()
{
    return openShopPanel() || switchDiscountPage() || recieveAwardDiscount() || closeAwardDiscountPanel()
        || closeShopPanel();
}

bool AwardDiscountHosting::switchDiscountPage()
{
    return step == 2 && dots().isDiscountShopEnable() && tap(kUiShopPanel, "btn_tab_discount") && goTo(3);
}

bool AwardDiscountHosting::recieveAwardDiscount()
{
    // Goes to step 4 without receiveIn, so a press that brings nothing is not counted and causes
    // no rest.
    return step == 3 && dots().isDiscountShopEnable() && shop() && tapOnPage(shop()->getDiscountPage(), "btn_free")
        && goTo(4);
}

bool AwardDiscountHosting::closeShopPanel() { return leave(kUiShopPanel, 2); }

// --- The nation

static bool isSalaryWaiting() { return dots().isNationPeerageSalaryActived(); }

/// The handler's count includes expired gifts, for which the task would try for ever.
static bool areGiftsWaiting()
{
    const int now = serverNow();
    // The expiry must lie after the present second: at server time 1000, a gift that expires at
    // 1000 no longer counts.
    return std::ranges::any_of(
        guild().gifts, [now](const GuildGiftEntry& gift) { return gift.isReceived == 0 && gift.expiryTime > now; });
}

// closeNationPanel also works at step 2, so the callers check first that something is waiting;
// otherwise the nation's panel would be opened again instead of closed.
bool NationAwardHosting::openFromNationPanel(const char* button)
{
    return step == 2 && tap(kUiNationMainPanel, button) && goTo(3);
}

bool NationAwardHosting::closeNationPanel() { return leave(kUiNationMainPanel, 2); }

bool AwardNationHosting::checkCanAwardNation() { return beginIf(isSalaryWaiting()); }

bool AwardNationHosting::collect()
{
    return openNationPanel() || openPeereageSalaryPanel() || recieveAwardSalary() || closeAwardAllPanel(4, 3)
        || closeSalaryPanel() || closeNationPanel();
}

bool AwardNationHosting::openPeereageSalaryPanel() { return isSalaryWaiting() && openFromNationPanel("btn_peerage"); }

bool AwardNationHosting::recieveAwardSalary()
{
    return step == 3 && isSalaryWaiting() && receiveIn(kUiNationPeeragePanel, "btn_reward");
}

bool AwardNationHosting::closeSalaryPanel() { return returnFrom(kUiNationPeeragePanel); }

bool AwardNationGiftHosting::checkCanAwardNationGift() { return beginIf(areGiftsWaiting()); }

// The gifts are checked again at each step. If the last one expires while its panel is open,
// nothing is pressed at step 3, and closeGuildGiftPanel and then closeNationPanel lead back out.
bool AwardNationGiftHosting::collect()
{
    return openNationPanel() || openGuildGiftPanel() || recieveAwardGuildGift() || closeAwardAllPanel(4, 3)
        || closeGuildGiftPanel() || closeNationPanel();
}

bool AwardNationGiftHosting::openGuildGiftPanel() { return areGiftsWaiting() && openFromNationPanel("btn_gift"); }

bool AwardNationGiftHosting::recieveAwardGuildGift()
{
    return step == 3 && areGiftsWaiting() && receiveIn(kUiNationGiftPanel, "btn_recieve_all");
}

bool AwardNationGiftHosting::closeGuildGiftPanel() { return returnFrom(kUiNationGiftPanel); }
