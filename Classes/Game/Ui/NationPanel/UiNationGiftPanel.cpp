/*
 * Presents the guild's gifts on a nation panel: counts, points and level, a list of the gifts, and
 * buttons that receive or clear them in bulk. onShow subscribes before it requests the list, and
 * the arrival runs refreshUi, which updates the figures and sets the row count. The rows get an
 * index and read the shared gift list themselves, so both sides must see the same order.
 */
#include "Game/Ui/NationPanel/UiNationGiftPanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Ui/Common/Resources/UiResourceItemNode.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationGiftListItem.h"

static const RegisterUi<UiNationGiftPanel> kRegistration(kUiNationGiftPanel);

static constexpr int kNothingToClearText = 990, kNothingToReceiveText = 991;
static constexpr int kMostGifts = 300, kPointsOfLevel = 1000;

// In the second of its expiry a gift no longer counts as waiting, but can still be received and not yet cleared.
static bool isWaiting(const GuildGiftEntry& gift) { return gift.isReceived != 1 && serverNow() < gift.expiryTime; }
static bool isReceivable(const GuildGiftEntry& gift) { return gift.isReceived == 0 && serverNow() <= gift.expiryTime; }
// With expiryTime 1000, an unreceived gift is waiting and receivable at 999, only receivable at
// 1000, and spent at 1001.
static bool isSpent(const GuildGiftEntry& gift) { return gift.isReceived == 1 || serverNow() > gift.expiryTime; }

static void receiveAll()
{
    // Checked locally first, so that no wait begins and no request goes out when there is nothing
    // to receive.
    if (std::ranges::none_of(guild().gifts, isReceivable))
        return showMessageWarn(kNothingToReceiveText);
    beginWait();
    guild().requestReceiveAllGuildGift();
}

static void clearAll()
{
    if (std::ranges::none_of(guild().gifts, isSpent))
        return showMessageWarn(kNothingToClearText);
    beginWait();
    guild().requestRemoveAllInvalidGuildGifts();
}

void UiNationGiftPanel::bindMembers()
{
    bindClick("btn_close", popPanel);
    bindClick(btnReceiveAll, "btn_recieve_all", receiveAll);
    bindClick(btnClearAll, "btn_clear_all", clearAll);
    bindExplanation();
    bindList(rows, "list_view", [](UiNationGiftListItem* row, int index) { row->bindData(index); },
        { .gradual = true, .touchScale = 0.99f, .emptyNote = "node_blank_page" });
    HelperUtils::enableListViewScrollBar(rows->getListView());

    auto* strip = bindPart<UiResourceItemNode>("res_bar");
    strip->setResType(0, kAwardMoney, kGuildCoins, false);
    strip->setResType(1, kAwardMoney, kCoins, true);
    strip->setResType(2, kAwardMoney, kGold, false);
    showFrame(getWidget<engine::ImageView>("img_camp_flag"), g_CountryCampFlagNames[nation::ownCamp()]);
}

void UiNationGiftPanel::bindExplanation()
{
    bind(explanation, "img_tips");
    explanation->setVisible(false);
    bindClick("btn_tips", [this] { explanation->setVisible(!explanation->isVisible()); });
    auto* elsewhere = getWidget<engine::Widget>("layout_touch_tips");
    bindClick(elsewhere, [this] { explanation->setVisible(false); }, kNoSound);
    // Lets a touch through to what lies beneath, so the tap that hides the explanation still
    // reaches the widget under it.
    elsewhere->setSwallowTouches(false);
}

void UiNationGiftPanel::onShow()
{
    observe(kGuildGiftsArrived, &UiNationGiftPanel::refreshUi);
    // No handler is given here; the redraw hangs on kGuildGiftsArrived.
    observeAnswer(kGuildGiftReceived);
    guild().requestGuildGiftList();
}

void UiNationGiftPanel::refreshGuildBaseInfo()
{
    const S2CGuildGifts& head = guild().giftHead;
    // Spent gifts keep their rows until they are cleared but are left out of this number, so it
    // can be lower than the row count.
    const auto waiting = static_cast<int>(std::ranges::count_if(guild().gifts, isWaiting));
    setText(getWidget<engine::Text>("txt_guild_gift_count"), formatted("%d/%d", waiting, kMostGifts));
    setText(getWidget<engine::Text>("txt_guild_gift_point_progress"), formatted("%d/%d", head.points, kPointsOfLevel));
    // 250 points of 1000 set the bar to 25.
    getWidget<engine::LoadingBar>("bar_guild_gift_point_progress")
        ->setPercent(static_cast<float>(percentOf(head.points, kPointsOfLevel)));
    setText(getWidget<engine::BitmapText>("fnt_gift_tech_level"), head.level);
    setText(getWidget<engine::BitmapText>("fnt_guild_gift_count"), head.value);
}

void UiNationGiftPanel::refreshUi()
{
    refreshGuildBaseInfo();
    rows->setCount(guild().gifts.getCount());
    // Spent gifts count here too, so both buttons can be enabled with nothing to receive;
    // receiveAll then answers with a tip.
    const bool hasGifts = rows->getCount() > 0;
    btnReceiveAll->setEnabled(hasGifts);
    btnClearAll->setEnabled(hasGifts);
    getWidget("txt_btn_recieve_all")->setVisible(hasGifts);
    getWidget("txt_btn_recieve_all_disable")->setVisible(!hasGifts);
}
