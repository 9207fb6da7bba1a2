/*
 * Fills a month's calendar with a cell for each day and claims the awards. The page gives each
 * cell its date; the cell looks up the award, and signDayOf decides how the day is drawn. A tap
 * that reaches the cell sends the sign-in request, or offers a missed day for gold. The answer
 * comes to onSignedIn, which redraws the days, updates the panel's dots and shows the gain. The
 * date, the step and the signed flag are read from the player's sign-in record.
 */
#include "Game/Ui/ActivityPanel/UiActivitySignAwardPage.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/Figure.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/SigninRecords.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/UiActivityPanel.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/Screen.h"
#include "engine/loop/View.h"

static constexpr int kVipDoubleFormat = 88;
static constexpr int kMakeUpFormat = 580;
static constexpr int kMakeUpPriceValue = 72; // of the init values
static constexpr float kPressedScale = 0.98f;
static constexpr int kFourWeeks = 28;
static constexpr float kFourWeeksHeight = 610;
static constexpr int kFirstLowDay = 20; // from here on the calendar opens at its end

static const SigninState& signin() { return player().attributes.signin; }

// --- A day

void UiActivitySignAwardDayItem::onInit()
{
    bindPart(award, "awardItem");
    bindPart(todayEffect, "effect_today", "ui/activity/activityTodaySignAwardEffect.csb");
    bind(imgVipTag, "img_tag");
    bind(txtVip, "txt_vip_desc");
    bind(imgReceived, "img_aware_get");
    bind(makeUpMark, "layout_old_sign");
    bind(greyCover, "layer_gray");
    // All parts start hidden, because updateAwardInfo returns early for a day without an award row
    // and then draws nothing.
    award->hide();
    todayEffect->hide();
    setAllVisible({ imgVipTag, imgReceived, makeUpMark, greyCover }, false);

    engine::Widget* area = bindTouchArea("bg", [this] { onActiveItem(); }, kClickSound);
    area->setTouchCallback([](engine::Widget* pressed, engine::TouchPhase phase) {
        // Every other phase restores the full size, so a cancelled touch does not leave the cell
        // shrunk.
        const bool isDown = phase == engine::TouchPhase::Began || phase == engine::TouchPhase::Moved;
        pressed->setScale(isDown ? kPressedScale : 1);
    });
}

void UiActivitySignAwardDayItem::updateAwardInfo(int year, int month, int day)
{
    // Counts from 0, while days count from 1; onActiveItem adds the 1 back for its lookup.
    dayIndex = day - 1;
    const LoginAwardConfig* row = findSignAward(year, month, day);
    if (!row)
        return;
    showAward(award, { row->awardType, row->awardParam, row->awardCount });
    imgVipTag->setVisible(row->vipExt >= 1);
    if (row->vipExt >= 1)
        setText(txtVip, formatText(kVipDoubleFormat, row->vipExt));

    const SignDay state = signDayOf(day, signin(), user().getMonthDay());
    setAllVisible({ imgReceived, greyCover }, state == SignDay::Received);
    makeUpMark->setVisible(state == SignDay::MakeUp);
    award->setEnableTips(state != SignDay::Today && state != SignDay::MakeUp); // there a tap claims
    todayEffect->setVisible(state == SignDay::Today);
    if (state == SignDay::Today)
        todayEffect->playUiAnimation("animation0", true);
}

static void offerMakeUp()
{
    const int price = Figure::getInstance()->getInitValue(kMakeUpPriceValue);
    // Checked before the question, so that the player is not asked to confirm a price beyond the
    // gold at hand. The request itself goes out only on confirmation.
    if (player().attributes.gold < price)
        return showMessageWarn(kNoGoldText);
    confirm(formatText(kMakeUpFormat, price), [] {
        player().requestOldSigninAward();
        beginWait();
    });
}

void UiActivitySignAwardDayItem::onActiveItem()
{
    const LoginAwardConfig* row = findSignAward(signin().year, signin().month, dayIndex + 1);
    // Days still to come are ignored: day 10 has index 9, which passes on the 10th but not on the
    // 9th.
    if (!row || dayIndex >= user().getMonthDay())
        return;
    // Room for the award is checked ahead of both ways to claim, the make-up and the ordinary
    // sign-in.
    if (row->awardType == kAwardItem && itemBag().isItemFull())
        return showMessageWarn(kItemsFullText);
    if (row->awardType == kAwardHero && heroBag().isHeroFull())
        return showMessageWarn(kHeroesFullText);
    // The mark that updateAwardInfo set doubles as the state of the day: visible means it was
    // missed and can be made up.
    if (makeUpMark->isVisible())
        return offerMakeUp();
    beginWait();
    player().requestSigninAward();
}

// --- The month

void UiActivitySignAwardPage::onInit()
{
    bindParts(days, "awardItem_%d");
    setAllVisible(days, false);
    bind(holder, "holder");
    bind(list, "list_sighAward");
    HelperUtils::enableListViewScrollBar(list);
    observeAnswer(kSigninAwarded, &UiActivitySignAwardPage::onSignedIn);
}

void UiActivitySignAwardPage::refreshUi(bool)
{
    showDays();
    // Only February of a common year is this short; longer months leave the holder's size alone.
    // The new height is set before layOut, which places the children by it.
    if (TimeUtils::getDaysOfMonth(signin().year, signin().month) <= kFourWeeks) {
        holder->setContentSize({ holder->getContentSize().width, kFourWeeksHeight });
        engine::layOut(holder);
        list->doLayoutLater();
    }
    // A step of 19 opens the list at the top, a step of 20 at the bottom.
    list->jumpToVerticalPercent(signin().step < kFirstLowDay ? 0 : 100);
}

void UiActivitySignAwardPage::showDays()
{
    const int count = TimeUtils::getDaysOfMonth(signin().year, signin().month);
    for (int day = 1; day <= count; ++day) {
        days[day - 1]->updateAwardInfo(signin().year, signin().month, day);
        days[day - 1]->show();
    }
}

void UiActivitySignAwardPage::onSignedIn()
{
    // Calls showDays and not refreshUi, which would also make the list jump.
    showDays();
    if (auto* window = findOpenPanel<UiActivityPanel>())
        window->checkActivityTips();
    // The gain is not taken from the answer but looked up in the award table, with the step as the
    // day.
    const LoginAwardConfig* row = findSignAward(signin().year, signin().month, signin().step);
    if (!row)
        return;
    // With vipExt 2 and a count of 5, VIP level 2 gains 10 and level 1 gains 5; a vipExt of 0 does
    // not double at any level.
    const bool isDoubled = row->vipExt >= 1 && player().attributes.vipLevel >= row->vipExt;
    const S2CCommonAwardResult gained { .awards
        = { { row->awardType }, { row->awardParam }, { row->awardCount * (isDoubled ? 2 : 1) } } };
    showAwardTips(&gained);
}

std::string UiActivitySignAwardPage::getSignAwardRecieveAbleItemName() const
{
    // Cell names count from 0, so step 5 gives awardItem_4.
    return signin().signedToday == 1 ? std::string() : formatted("awardItem_%d", signin().step - 1LL);
}
