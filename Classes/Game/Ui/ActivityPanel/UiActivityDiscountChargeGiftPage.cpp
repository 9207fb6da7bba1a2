/*
 * Sells the steps of the discount activity, each a limited number of times. The page pairs running
 * steps with the fixed cells of its layout by position, and that position also finds the count
 * already bought. A purchase passes a check of the player's means and a confirmation before the
 * step is claimed. The first award of a step is its price and the second the goods.
 */
#include "Game/Ui/ActivityPanel/UiActivityDiscountChargeGiftPage.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/Common/Boxes/MessageBoxConsume.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"

static constexpr int kBuyAtDiscountFormat = 591;
static constexpr int kPrice = 0, kGoods = 1; // among the step's awards

void UiActivityDiscountSingleItem::onInit()
{
    bind(txtTitle, "txt_title");
    bindRichText(txtLeft, "txt_count");
    bind(txtPrice, "txt_price");
    bind(imgCurrency, "img_icon");
    bindClick(btnBuy, "btn_exchange", [this] { buy(); });
    bindPart(goods, "awarditem");
}

void UiActivityDiscountSingleItem::refreshItemInfo(int position, int id)
{
    activityId = id;
    const auto* offer = findConfig<NewActivityConfig>(id);
    const auto& bought = heldActivities().discountBought;
    // The position must match the step's place among the running steps, as discountBought is read
    // by it. Outside that list the cell isn't redrawn.
    if (!offer || position < 0 || position >= std::ssize(bought))
        return;
    const int limit = offer->conditionValue;
    // Computed in 64 bits. A limit of 5 with 3 bought leaves 2 and reads 2/5; with 5 bought
    // nothing is left and the button is disabled.
    const int64_t left = int64_t { limit } - bought[position];
    setText(txtTitle, offer->title);
    txtLeft->setText(left < 1 ? formatText(kNoneLeftFormat, 0, limit) : formatted("%d/%d", left, limit));
    showAward(goods, awardOf(*offer, kGoods));
    btnBuy->setEnabled(left > 0);
    const AwardTriple price = awardOf(*offer, kPrice);
    HelperUtils::setImageIconByRes(price.type, price.awardId, imgCurrency, 0);
    setText(txtPrice, price.count);
}

void UiActivityDiscountSingleItem::buy() const
{
    const auto* offer = findConfig<NewActivityConfig>(activityId);
    if (!offer)
        return;
    const AwardTriple price = awardOf(*offer, kPrice);
    // Too little of the currency ends it here, before any confirmation is shown.
    if (!HelperUtils::checkPlayerRes(price.type, price.awardId, price.count, true))
        return;
    const MoneyConfig* money = HelperUtils::getMoneyConfigByEconomyType(price.type, price.awardId);
    // Holds a copy of the id rather than the cell, as the answer comes later. Any event but the
    // confirmation claims nothing.
    const auto onAnswer = [id = activityId](message_box_consume_event event) {
        if (event == kConsumeConfirmed)
            claimStep(id);
    };
    // A currency without a config only leaves its name blank in the question.
    showMessageBoxConsumeGoldWithText(
        formatText(kBuyAtDiscountFormat, offer->title, price.count, money ? money->moneyname : ""), nullptr, onAnswer,
        true);
}

void UiActivityDiscountChargeGiftPage::onInit()
{
    bindRichText(description, "txt_desc_desc");
    bindParts(offers, "node_award_%d");
    bindCountdown(kActivityDiscount);
}

void UiActivityDiscountChargeGiftPage::refreshUi(bool)
{
    showDescription(description, kActivityDiscount);
    const std::vector<const NewActivityConfig*> steps = runningSteps(kActivityDiscount);
    // Stops at the shorter of the two, so steps beyond the cells of the layout aren't shown.
    for (int position = 0; position < std::min(std::ssize(steps), std::ssize(offers)); ++position)
        offers[position]->refreshItemInfo(position, steps[position]->id);
    refreshTimer();
}
