/*
 * Sells tokens, a reset of the current chapter or a reset of the arena's cooldown in one box. Each
 * of the three show methods gathers its texts, count and price into Goods; fill() compares the
 * count with the player's VIP limit, stores the Offer and draws it. The button calls whatever the
 * offer holds, so the member pointer in it also tells refresh() what is on sale. Token purchases
 * keep the box open and fill it again on the answer, while both resets close it. The rest sends a
 * token flying to the campaign's counter after a large gain.
 */
#include "Game/Ui/Common/Boxes/UiMessageVipBuyBoxPanel.h"

#include "Game/Data/PlayerTables.h"
#include "Game/Protocol/ArenaProcessor.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Resources/UiResourceItem.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateMainPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiShopPanel.h"
#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"

static const RegisterUi<UiMessageVipBuyBoxPanel> kRegistration(kUiMessageVipBuyBoxPanel);

static constexpr int kOfferFrame = 0;
static constexpr int kSoldOutFrame = 5;

void UiMessageVipBuyBoxPanel::loadUiTypeConfiguration()
{
    setStyle({ .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
    destroyOnClose = false;
}

void UiMessageVipBuyBoxPanel::bindMembers()
{
    bindClose("btn_cancel");
    bindClose("node_autotip");
    bindClick("btn_sure", [this] {
        if (offer.buy)
            std::invoke(offer.buy, this);
    });
    bind(spawnPoint, "award_spawn_point");
    bind(fntTitle, "fnt_title");
    bindRichText(txtTimes, "txt_can_buy_times");
    bindRichText(txtSoldOut, "txt_reset_times_full", true);
    bindRichText(txtPrice, "txt_consume");
    bind(txtDesc, "txt_buy_desc");
    bind(txtPriceType, "txt_consume_type");
    bind(txtGainType, "txt_get_type");
    bind(txtGain, "txt_get");
    // Read before a fill can replace it: both resets show the layout's own title again after a
    // token purchase has set another.
    layoutTitle = fntTitle->getString();
    offer = {};
}

void UiMessageVipBuyBoxPanel::onShow()
{
    observeAnswer(kTokenBuyAnswered, &UiMessageVipBuyBoxPanel::onRefreshBuy);
    observe(kTokensChanged, &UiMessageVipBuyBoxPanel::onTokenValueChanged);
    observe(kEconomyChanged, &UiMessageVipBuyBoxPanel::showPrice);
    observe(kPlayerAttributesChanged, [this] { // the count of purchases, on which the price depends
        // Without the check a chapter or arena box would turn into a token box whenever an
        // attribute changes.
        if (offer.buy == &UiMessageVipBuyBoxPanel::buyTokens)
            showBuyTokenBox();
    });
}

void UiMessageVipBuyBoxPanel::refresh()
{
    if (offer.buy == &UiMessageVipBuyBoxPanel::buyTokens)
        showBuyTokenBox();
    else if (offer.buy == &UiMessageVipBuyBoxPanel::buyChapterReset)
        showBuyDuplicateBox();
    else if (offer.buy == &UiMessageVipBuyBoxPanel::buyArenaReset)
        showBuyArenaCD();
}

// --- The three purchases

/// Of the next purchase. Beyond the table it stays as it was.
static const VipBuyPriceConfig* priceAfter(int bought)
{
    // Rows are numbered from 1. With 10 of them, 0 bought gives row 1, 9 gives row 10, and so does
    // 10 or more.
    const int rows = allConfigs<VipBuyPriceConfig>().size();
    return findConfig<VipBuyPriceConfig>(bought < rows ? bought + 1 : rows);
}

void UiMessageVipBuyBoxPanel::showBuyTokenBox()
{
    static constexpr int kTitleText = 34, kDescText = 667, kGainText = 12;
    const int bought = player().getCounter(kCounterTokensBought);
    if (const VipBuyPriceConfig* prices = priceAfter(bought))
        fill({ gameText(kTitleText), kDescText, kGainText, HelperUtils::formatNumString(prices->tokenCount), bought,
            prices->tokenPrice, &VipLevelConfig::buyTokenTime, &UiMessageVipBuyBoxPanel::buyTokens });
}

void UiMessageVipBuyBoxPanel::showBuyDuplicateBox()
{
    static constexpr int kDescText = 584, kGainText = 585, kTimesFormat = 170, kAllStars = 3;
    // Chapters count from 1, their array from 0. Without a valid chapter the box keeps what it
    // shows.
    if (campaign().currentChapter < 1 || campaign().currentChapter > kChapters)
        return;
    // bought ends as the count of the last such stage, and the price is per stage: 4 stages at 10
    // gold cost 40.
    int bought = 0, stages = 0; // only stages with all their stars are reset
    for (const StageEntry& stage : campaign().chapters[campaign().currentChapter - 1].stages) {
        if (stage.stars == kAllStars) {
            bought = stage.resets;
            ++stages;
        }
    }
    if (const VipBuyPriceConfig* prices = priceAfter(bought))
        fill({ layoutTitle, kDescText, kGainText, formatText(kTimesFormat, 1), bought, prices->duplicatePrice * stages,
            &VipLevelConfig::resetDuplicateTime, &UiMessageVipBuyBoxPanel::buyChapterReset });
}

void UiMessageVipBuyBoxPanel::showBuyArenaCD()
{
    static constexpr int kDescText = 708, kGainText = 709;
    const int bought = player().getCounter(kCounterArenaResets);
    if (const VipBuyPriceConfig* prices = priceAfter(bought))
        fill({ layoutTitle, kDescText, kGainText, "1", bought, prices->arenaPrice, &VipLevelConfig::resetArenaTime,
            &UiMessageVipBuyBoxPanel::buyArenaReset });
}

void UiMessageVipBuyBoxPanel::fill(const Goods& goods)
{
    static constexpr int kTimesFormat = 165, kNextLevelFormat = 166, kTopLevelFormat = 167;
    // VIP rows start at level 0, so 16 rows make 15 the top. A higher level is cut to it, and
    // there next is the same row as current.
    const int topLevel = allConfigs<VipLevelConfig>().size() - 1;
    const int level = std::min(player().attributes.vipLevel, topLevel);
    const auto* current = findConfig<VipLevelConfig>(level);
    const auto* next = findConfig<VipLevelConfig>(std::min(level + 1, topLevel));
    if (!getRootNode() || !current || !next)
        return;
    const int bought = goods.bought, limit = current->*goods.limit;
    const bool isTopLevel = level == topLevel;
    // Stored before the price is drawn, since showPrice() reads it from here. With a limit of 3,
    // the box still sells at 2 bought and is sold out at 3.
    offer = { .buy = goods.buy, .price = goods.price, .isSoldOut = bought >= limit };
    setText(fntTitle, goods.title);
    gotoFrameAndPause(offer.isSoldOut ? kSoldOutFrame : kOfferFrame);
    getWidget("btn_sure")->setVisible(!offer.isSoldOut || !isTopLevel);
    if (!offer.isSoldOut) {
        txtSoldOut->setText(""); // it lies over the price
        txtTimes->setText(formatText(kTimesFormat, bought, limit, level));
        showGoods(goods);
    } else if (isTopLevel) {
        txtSoldOut->setText(formatText(kTopLevelFormat, bought, limit));
    } else {
        // At level 2 with 3 of 3 bought and 5 allowed at level 3, the numbers are 3, 3, 3, 3 and
        // 5.
        txtSoldOut->setText(formatText(kNextLevelFormat, bought, limit, level + 1, bought, next->*goods.limit));
    }
}

void UiMessageVipBuyBoxPanel::showGoods(const Goods& goods)
{
    static constexpr int kGoldText = 2;
    setText(txtDesc, gameText(goods.descText));
    setText(txtPriceType, gameText(kGoldText));
    showPrice();
    setText(txtGainType, gameText(goods.gainText));
    setText(txtGain, goods.gain);
}

void UiMessageVipBuyBoxPanel::showPrice()
{
    static constexpr int kShortFormat = 168, kEnoughFormat = 169;
    // Also runs alone when the economy changes, so the format follows the gold: at a price of 50,
    // 49 is short and 50 is enough.
    txtPrice->setText(formatText(player().attributes.gold < offer.price ? kShortFormat : kEnoughFormat, offer.price));
}

// --- The button. Once all is sold it leads to a higher VIP level, and is hidden when there is none

/// The box stays, for the next purchase.
void UiMessageVipBuyBoxPanel::buyTokens()
{
    if (offer.isSoldOut) {
        if (auto* shop = openPanel<UiShopPanel>(kUiShopPanel))
            shop->showShopByType(UiShopPanel::kRechargeTab, true);
        closeWithAniamtionIfPosssible();
    } else if (HelperUtils::checkPlayerRes(kAwardMoney, kGold, offer.price, true)) {
        // The wait begins only when a request has gone out; its answer comes back through
        // onRefreshBuy(), which shows the next price.
        mall().requestBuyToken();
        beginWait();
    }
}

void UiMessageVipBuyBoxPanel::buyChapterReset()
{
    buyReset([] { campaign().requestResetTime(); });
}

void UiMessageVipBuyBoxPanel::buyArenaReset()
{
    buyReset([] { arena().requestResetCoolDown(); });
}

// The lambdas capture nothing and so convert to a plain function pointer. Unlike buyTokens(), this
// closes in every case, even when the gold is lacking.
void UiMessageVipBuyBoxPanel::buyReset(void (*request)())
{
    if (offer.isSoldOut) {
        openPanel(kUiShopVipPrivilleagePanel);
    } else if (HelperUtils::checkPlayerRes(kAwardMoney, kGold, offer.price, true)) {
        request();
        beginWait();
    }
    closeWithAniamtionIfPosssible();
}

void UiMessageVipBuyBoxPanel::onRefreshBuy(const int& requestId)
{
    static constexpr int kBuyTokensRequest = 338;
    if (requestId == kBuyTokensRequest)
        showBuyTokenBox();
}

// --- The flight of the tokens

namespace {
class TokenBurst : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/common/vipBuyAwardEffect.csb";

    /// Returns how many seconds it takes.
    float play()
    {
        playUiAnimation("animation0", false);
        return HelperUtils::getTimelineAnimationDuration("animation0", timeline);
    }
};
}

static engine::Node* findTokenIcon()
{
    const auto* campaign = findOpenPanel<UiDuplicateMainPanel>(kUiDuplicateMainPanel);
    const UiResourceItem* counter = campaign ? campaign->getTokenResItem() : nullptr;
    return counter ? counter->getImageIcon() : nullptr;
}

static engine::Vec2 placeInWorld(const engine::Node* node)
{
    // A position is relative to the parent, so it is the parent that converts it.
    return node->getParent() ? node->getParent()->toWorldSpace(node->getPosition()) : node->getPosition();
}

static engine::Action* flash(engine::Color color, float scale)
{
    static constexpr float kSeconds = 0.2f, kRate = 5;
    return engine::ease(
        engine::Ease::Out, engine::parallel(engine::tintTo(kSeconds, color), engine::scaleTo(kSeconds, scale)), kRate);
}

static void flyToCounter(engine::Node* holder)
{
    static constexpr float kSeconds = 1.2f, kThreeTurns = 1080, kFlashScale = 1.35f;
    // Clears away the burst; the holder stays in its place and now carries the token.
    holder->removeAllChildren();
    engine::Node* icon = findTokenIcon(); // the campaign may have closed during the burst
    engine::Sprite* token = engine::Sprite::createWithFrameName("common/TY_Res_JunLing_Middle.png");
    // Nothing else would take the holder out of the scene if the flight can't start.
    if (!icon || !token)
        return holder->removeFromParent();
    holder->addChild(token);
    // The token turns inside the holder while the holder moves, both for 1.2 seconds; removeSelf()
    // then takes the two away together.
    token->runAction(engine::ease(engine::Ease::InOut, engine::rotateBy(kSeconds, kThreeTurns), 1));
    holder->runAction(engine::sequence(
        engine::ease(engine::Ease::CubicIn, engine::moveTo(kSeconds, placeInWorld(icon))), engine::removeSelf()));
    // An earlier flash may still run and would fight with the new one over colour and scale.
    icon->stopAllActions();
    // The flash waits out the flight, grows for 0.2 seconds and shrinks back for as long, to white
    // and scale 1.
    icon->runAction(engine::sequence(engine::delay(kSeconds), flash(kPureGreen, kFlashScale), flash(kPureWhite, 1)));
}

void UiMessageVipBuyBoxPanel::onTokenValueChanged(const int& change)
{
    static constexpr int kMostWithoutFlight = 100;
    // A gain of 101 flies; 100 doesn't, nor does a loss.
    if (change > kMostWithoutFlight)
        playReceiveEffect(0, 0, change);
}

void UiMessageVipBuyBoxPanel::playReceiveEffect(int, int, int amount)
{
    static constexpr int kAboveEverything = 99'999'999, kGainFormat = 590;
    if (!getRootNode() || !isPanelOpen(kUiDuplicateMainPanel))
        return;
    engine::Node* holder = engine::Node::create();
    holder->setPosition(placeInWorld(spawnPoint));
    // Added to the scene and not to the box, so the flight doesn't depend on the box staying open.
    engine::Director::getInstance()->getRunningScene()->addChild(holder, kAboveEverything);
    auto* burst = makeComponent<TokenBurst>();
    holder->addChild(burst);
    // The argument play() is evaluated before the call: it starts the burst and gives the delay
    // until the token leaves.
    HelperUtils::performFuntionDelay(holder, [holder] { flyToCounter(holder); }, burst->play());
    showMessageWarnFormat(kGainFormat, amount);
}
