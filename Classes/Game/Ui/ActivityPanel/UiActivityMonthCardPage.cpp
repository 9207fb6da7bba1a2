/*
 * Sells month cards, hands out their daily award, and offers a free pack to a player for whom all
 * three cards are running. Rows and pack are drawn from the same player counters, which are looked
 * up by adding a card's number to a base. Purchases and claims change nothing here themselves; the
 * page redraws when the player's attributes change.
 */
#include "Game/Ui/ActivityPanel/UiActivityMonthCardPage.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"

static constexpr int kPackTakenText = 636;
static constexpr int kCardsLackText = 1574;
static constexpr int kCards = 3;
static constexpr int kFreePack = 2; // among the free gifts of a day

// Frames at which the card's timeline is stopped.
enum CardPose { kNotOwnedPose = 0, kAwardWaitsPose = 5, kAwardTakenPose = 10 };

// --- A card

void UiActivityMonthCardListItem::onInit()
{
    bindTouchArea("btn_buy", [this] { payForTreasure(treasureId); }, kClickSound);
    bindTouchArea("btn_receive", [this] { receive(); }, kClickSound);
    bindAll(dayTitles, { "txt_day_title_last", "txt_day_title_left" });
    bindParts(awards, "awardItem_%d");
    // Empties the cells, as a card without a daily award never fills them.
    showAwards(awards, {});
    autoToRootSize();
}

void UiActivityMonthCardListItem::refreshUi(int id)
{
    // Hidden before the checks, so a row whose id is no month card shows neither title.
    setAllVisible(dayTitles, false);
    treasureId = id;
    const auto* card = findConfig<TreasureConfig>(id);
    if (!card || card->treasureType != kTreasureMonthCard)
        return;
    showOffer(*card);
    // A card's counters lie at the base plus its parameter: card 2 reads the days at base + 2, and
    // whether today's award is taken at the other base + 2.
    const int daysLeft = player().getCounter(kCounterMonthCardDays + card->treasureParam);
    const bool isOwned = daysLeft > 0;
    const bool isTaken = player().getCounter(kCounterMonthCardDaily + card->treasureParam) != 0;
    // Ownership is tested first, so a card that has run out shows as not owned whatever its daily
    // counter says.
    gotoFrameAndPause(!isOwned ? kNotOwnedPose : isTaken ? kAwardTakenPose : kAwardWaitsPose);
    // A 30-day card with 12 days left shows 12 once owned, and 30 while for sale.
    setText(getWidget<engine::Text>("txt_day_num"), formatText(kDaysFormat, isOwned ? daysLeft : card->variable));
    showOneOf(dayTitles, isOwned);
}

void UiActivityMonthCardListItem::showOffer(const TreasureConfig& card)
{
    setText(getWidget<engine::Text>("txt_card_name"), card.name);
    setText(getWidget<engine::Text>("txt_info_price"), moneyText(card.price));
    setText(getWidget<engine::Text>("txt_award_desc"), formatText(kDaysFormat, card.variable));
    setText(getWidget<engine::BitmapText>("fnt_card_name"), card.name);
    setText(getWidget<engine::BitmapText>("fnt_get"), card.doubleDesc);
    setText(getWidget<engine::BitmapText>("fnt_gold_get"), card.treasureGold);
    setText(getWidget<engine::BitmapText>("fnt_vip_get"), card.vipPoint);
    showFrame(getWidget<engine::ImageView>("img_card_icon"), card.icon);
    if (const TreasureAwardConfig* daily = getTreasureAwardConfig(card))
        showAwards(awards, awardsOf(daily->awardType, daily->awardParam, daily->awardCount));
}

void UiActivityMonthCardListItem::receive() const
{
    if (const auto* card = findConfig<TreasureConfig>(treasureId)) {
        // The request names the card by its parameter, not by its treasure id.
        mall().requestMonthCardAward(card->treasureParam);
        beginWait();
    }
}

// --- The page

static void takeFreePack()
{
    // Tested before the cards, so a player who has had the pack is told that, even if a card has
    // since run out.
    if (player().getCounter(kCounterMonthCardPack) > 0)
        return showMessageWarn(kPackTakenText);
    // Cards count from 1, and one day left is enough. With 30, 12 and 0 days left, the third
    // refuses the pack.
    for (int card = 1; card <= kCards; ++card)
        if (player().getCounter(kCounterMonthCardDays + card) < 1)
            return showMessageWarn(kCardsLackText);
    mall().requestBuyDayFree(kFreePack);
    beginWait();
}

void UiActivityMonthCardPage::onInit()
{
    bind(list, "listview");
    list->removeAllItems(); // first: a card has widgets of the page's names
    HelperUtils::enableListViewScrollBar(list);
    bind(imgBox, "img_buy_kong");
    bindClick("btn_buy", takeFreePack);
    bindPart(effect, "spr_effect", "ui/shopPanel/shopRechargeItemEffect.csb");
    effect->playUiAnimation("animation0", true);

    // The cells can be local, because the pack's content is drawn once and not touched by a
    // refresh.
    std::array<UiAwardItem*, 3> cells {};
    bindParts(cells, "awardItem_%d");
    if (const auto* pack = findConfig<MallDayFreeConfig>(kFreePack))
        showAwards(cells, awardsOf(pack->awardType, pack->awardParam, pack->awardCount));
    // Redrawn without animation, or the rows would slide in again at each change.
    observe(kPlayerAttributesChanged, [this] { refreshUi(false); });
}

void UiActivityMonthCardPage::refreshUi(bool animate)
{
    const std::vector<const TreasureConfig*> cards = treasuresOf(kTreasureMonthCard);
    // The callback holds the local vector by reference, so it must not be called after this method
    // returns.
    fillList<UiActivityMonthCardListItem>(list, static_cast<int>(cards.size()),
        [&cards](UiActivityMonthCardListItem* row, int index) { row->refreshUi(cards[index]->id); });
    if (animate)
        slideRowsIn(list);

    const bool isTaken = player().getCounter(kCounterMonthCardPack) > 0;
    showFrame(imgBox, isTaken ? "activity/HD_Img_Box_Sanka_Kong.png" : "activity/HD_Img_Box_Sanka.png");
    // The effect plays on unseen once the pack is taken, and needs no restart when it is shown
    // again.
    effect->setVisible(!isTaken);
}
