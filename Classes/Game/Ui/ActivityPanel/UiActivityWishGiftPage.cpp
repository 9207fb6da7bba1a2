/*
 * Shows the wish slots, each with its gift, date and buttons. refreshUi requests the wishes, and
 * the answer is handed out slot by slot to LoadData, which keeps the entry and redraws the item.
 * The buttons work from that kept entry: one opens the panel to choose a gift, another requests
 * the award. The page listens for answers from onShow to onHide, so it has to be shown before it
 * is refreshed.
 */
#include "Game/Ui/ActivityPanel/UiActivityWishGiftPage.h"

#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Runtime/GameDate.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/UiActivityStartWishPanel.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Screen.h"

static constexpr int kDateFormat = 226;

/// A day bears the number of the UTC day in which it begins, so that this one's last second lies in it.
static std::string dateOf(const WishEntry& wish)
{
    // Day 10 gives the second before 11 * kDay. Widening the day first keeps the product from
    // overflowing an int.
    const std::tm date = gameDateOf((int64_t { wish.day } + 1) * kDay - 1);
    // tm_mon counts from 0 and tm_mday from 1.
    return formatText(kDateFormat, date.tm_mon + 1, date.tm_mday);
}

// --- A wish

void UiActivityWishGiftDayItem::onInit()
{
    bindClick(btnChoose, "btnGift0", [this] { chooseGift(); });
    bindClick(btnStart, "btnStartWish", [this] { chooseGift(); });
    bindClick(btnReceive, "btnReceiveWish", [this] { receive(); });
    bindAll(flags, "img_flag_%d");
    bindPart(gift, "awarditem0");
}

void UiActivityWishGiftDayItem::LoadData(const WishEntry& wish)
{
    // Kept for the buttons, which do nothing while there is no entry.
    entry = wish;
    const bool isEmpty = wish.state == kWishNone;
    showOneOf(flags, wish.slot);
    btnChoose->setVisible(wish.award.type < 1);
    getWidget("img_add_0")->setVisible(isEmpty);
    getWidget("img_tag_bg")->setVisible(!isEmpty);
    gift->setVisible(!isEmpty);
    if (wish.award.type > 0)
        gift->setAward(wish.award.type, wish.award.awardId, wish.award.count);
    setDayDiffStatus(wish);
    setTextStatus(wish);
    showButtons(wish);
}

void UiActivityWishGiftDayItem::setDayDiffStatus(const WishEntry& wish)
{
    // A wish that is made shows exactly one of three texts: the number for 3 days, today for 0,
    // out of date for -1.
    const bool isMade = wish.state == kWishMade;
    const int64_t days = daysUntil(wish);
    auto* txtDays = getWidget<engine::Text>("txt_dayDiff");
    txtDays->setVisible(isMade && days > 0);
    setText(txtDays, days);
    getWidget("txt_dayToday")->setVisible(isMade && days == 0);
    getWidget("txt_dayOutOfDate")->setVisible(isMade && days < 0);
    getWidget("txt_Received")->setVisible(wish.state == kWishReceived);
}

void UiActivityWishGiftDayItem::setTextStatus(const WishEntry& wish)
{
    const bool hasDate = wish.state == kWishMade || wish.state == kWishReceived;
    auto* txtDate = getWidget<engine::Text>("txtStatusDate");
    setAllVisible({ getWidget("txtStatusTitle"), txtDate }, hasDate);
    getWidget("txtStatusNotWished")->setVisible(wish.state == kWishNone);
    if (hasDate)
        setText(txtDate, dateOf(wish));
}

void UiActivityWishGiftDayItem::showButtons(const WishEntry& wish)
{
    // A state outside the known range leaves the buttons as they were.
    if (wish.state < kWishNone || wish.state > kWishReceived)
        return;
    // With 2 days left the receive button shows but is disabled, and on day 0 it is enabled. At -1
    // the wish no longer runs and the start button comes back.
    const bool isRunning = wish.state == kWishMade && daysUntil(wish) >= 0;
    btnStart->setVisible(!isRunning);
    btnReceive->setVisible(isRunning);
    btnReceive->setEnabled(daysUntil(wish) == 0);
}

void UiActivityWishGiftDayItem::chooseGift() const
{
    // The slot counts from 0 here, and loadGifts takes a number from 1, so slot 0 is passed as 1.
    if (entry && entry->slot >= 0 && entry->slot < std::ssize(flags))
        openPanel(&UiActivityStartWishPanel::loadGifts, *entry, entry->slot + 1);
}

void UiActivityWishGiftDayItem::receive() const
{
    if (!entry)
        return;
    beginWait();
    activities().requestWishAward(entry->slot);
}

// --- The page

void UiActivityWishGiftPage::onShow()
{
    UiActivityPage::onShow();
    observeAnswer(kWishesArrived, &UiActivityWishGiftPage::receiveWishGiftData);
}

void UiActivityWishGiftPage::onHide()
{
    UiActivityPage::onHide();
    // Ends the listening begun in onShow, so that a later answer does not redraw a hidden page.
    stopObserving();
}

void UiActivityWishGiftPage::refreshUi(bool)
{
    beginWait();
    activities().requestWishData();
}

void UiActivityWishGiftPage::receiveWishGiftData(const S2CWishes& wishes)
{
    for (size_t slot = 0; slot < slots.size(); ++slot)
        slots[slot]->LoadData(wishes.wishes[slot]);
    // Posted after all slots are loaded, so that whoever reacts finds the new entries.
    post(kContentTipsChanged);
}

const WishEntry* UiActivityWishGiftPage::getEntry(int slot) const
{
    return slot >= 0 && slot < std::ssize(slots) ? slots[slot]->getEntry() : nullptr;
}
