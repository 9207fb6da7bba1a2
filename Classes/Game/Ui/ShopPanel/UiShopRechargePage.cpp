/*
 * Offers gold for real money and shows how often each offer can still be bought. The page collects
 * the ids of the recharge offers and hands one to each cell, which looks up its config by that id
 * whenever it draws or is tapped. Counts and the first-purchase bonus are derived from the
 * player's counters and redrawn when attributes change. A tap is checked against the limit before
 * the payment starts.
 */
#include "Game/Ui/ShopPanel/UiShopRechargePage.h"

#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/ShopScreen.h"
#include "Game/Ui/ShopPanel/UiShopVipProgressItem.h"

static constexpr int kFirstTimeFormat = 403;
static constexpr int kLimitReachedFormat = 453;
// Parameter 1 picks SD_Pic_6.png and parameter 6 picks SD_Pic_648.png; index 0 names no picture.
static constexpr const char* kAmountPictures[] // by the offer's parameter
    = { "", "SD_Pic_6.png", "SD_Pic_30.png", "SD_Pic_68.png", "SD_Pic_128.png", "SD_Pic_328.png", "SD_Pic_648.png" };

// Each parameter has its own counter, counted from kCounterRecharge, so two recharge offers with
// the same parameter would share one count.
static int timesBought(const TreasureConfig& offer) { return shop::counter(kCounterRecharge + offer.treasureParam); }

static bool isBonusDoubled()
{
    return ActivityProcessor::sharedActivityProcessor()->activities.groups[kActivityTotalChargeReal].isOpen >= 1;
}

// --- An offer

void UiShopRechargeItem::onInit()
{
    bind(imgIcon, "img_item_icon");
    bind(imgAmount, "img_person_price");
    bind(imgTriple, "img_double_3bei");
    // Makes both pictures take the size of the frame they are given, as the offers' pictures may
    // differ in size.
    for (engine::ImageView* image : { imgIcon, imgAmount })
        image->ignoreContentAdaptWithSize(true);
    bind(nodeBonus, "node_double");
    bind(txtBonusTitle, "txt_double_title");
    bind(txtBonus, "txt_double_desc");
    bind(txtPrice, "txt_buy_price");
    bind(txtLeft, "txt_limit_left");
    bind(txtLimit, "txt_limit_right");
    bindPart(shine, "spr_effect", shop::kShineLayout);
    bindTouchArea("btn_buy", [this] { requesetRecharge(); });
    showPersonalLook();
    observe(kPlayerAttributesChanged, &UiShopRechargeItem::onRecvRefreshCounter);
}

/// The layout also knows offers for a guild and as a gift, which the game does not make.
void UiShopRechargeItem::showPersonalLook()
{
    setAllVisible({ getWidget("layout_guild"), getWidget("layout_gift"), getWidget("img_bg_other") }, false);
    auto* personal = getWidget<engine::Widget>("layout_person");
    // Lets a touch pass on to what lies under this panel instead of ending here.
    personal->setSwallowTouches(false);
    setAllVisible({ personal, getWidget("img_bg_person") }, true);
}

void UiShopRechargeItem::onShow()
{
    UiBindComponent::onShow();
    shine->playUiAnimation("animation0", true);
}

void UiShopRechargeItem::updateInfo(int id)
{
    treasureId = id;
    const auto* offer = findConfig<TreasureConfig>(id);
    if (!offer)
        return;
    showFrame(imgIcon, offer->icon);
    showFrame(imgAmount, PictureTable(kAmountPictures)[offer->treasureParam]);
    setText(txtPrice, moneyText(offer->price));
    onRecvRefreshCounter();
}

void UiShopRechargeItem::onRecvRefreshCounter()
{
    const auto* offer = findConfig<TreasureConfig>(treasureId);
    // An attribute change can arrive before the cell has been given an offer, while the id is
    // still -1.
    if (!offer || offer->treasureType != kTreasureRecharge)
        return;
    // Kept from going negative: a limit of 3 with 4 bought leaves 0, not -1.
    const int left = std::max(offer->limit - timesBought(*offer), 0);
    setText(txtLimit, formatted("/%d", offer->limit));
    setText(txtLeft, left);
    // The limit's own color is passed as the normal one, so that the two halves of a text like 2/5
    // match while purchases are left.
    markShortage(txtLeft, left < 1, txtLimit->getTextColor());
    refreshFirshChargeStatus(*offer);
}

void UiShopRechargeItem::refreshFirshChargeStatus(const TreasureConfig& offer)
{
    const bool isFirst = timesBought(offer) == 0;
    setAllVisible({ nodeBonus, txtBonusTitle, txtBonus }, isFirst);
    imgTriple->setVisible(isFirst && isBonusDoubled());
    // With treasureGold at 300 the text names 300, or 600 while the activity is open. It is set
    // even when the bonus is hidden.
    setText(txtBonus, formatText(kFirstTimeFormat, offer.treasureGold * (isBonusDoubled() ? 2 : 1)));
}

void UiShopRechargeItem::requesetRecharge()
{
    const auto* offer = findConfig<TreasureConfig>(treasureId);
    if (!offer)
        return;
    if (timesBought(*offer) >= offer->limit)
        return showMessageWarnFormat(kLimitReachedFormat, offer->limit);
    playSound(kClickSound);
    payForTreasure(treasureId);
}

// --- The page

void UiShopRechargePage::onInit()
{
    bind(imgVipDot, "img_vip_award_tips");
    // Bound without a sound because onClickedBtn plays one itself; otherwise the click would be
    // heard twice.
    bindClick("btn_vips_info", [] { onClickedBtn(0); }, kNoSound);
    bindPart(progress, "shop_vip_progress_item");
    // The cell's index points into offerIds, so the ids and the grid's count have to change
    // together, as they do in refreshItems.
    const auto fill = [this](UiShopRechargeItem* cell, int index) { cell->updateInfo(offerIds[index]); };
    bindGrid(grid, "list_view", fill, { .gradual = true });
    HelperUtils::enableListViewScrollBar(grid->getListView());
    refreshItems();
}

void UiShopRechargePage::onShow()
{
    observe(kPlayerAttributesChanged, &UiShopRechargePage::updatePageInfo);
    // Covers whatever changed before the subscription above, such as while the page wasn't shown.
    updatePageInfo();
}

void UiShopRechargePage::onClickedBtn(int button)
{
    playSound(kClickSound);
    if (button == 0)
        openPanel(kUiShopVipPrivilleagePanel);
}

void UiShopRechargePage::refreshItems()
{
    offerIds.clear();
    for (const TreasureConfig* offer : treasuresOf(kTreasureRecharge))
        offerIds.push_back(offer->id);
    grid->setCount(static_cast<int>(offerIds.size()));
}

void UiShopRechargePage::updatePageInfo()
{
    showDot(imgVipDot, RedDotManager::getInstance()->isVipAwardTipsEnable());
    progress->updateInfo();
}
