/*
 * Runs the shops and the purchases for real money. For the shops, requests go out as words and the
 * lists that come back are copied into packGoods or shops, then announced with a message. A
 * purchase through QuickSDK is checked, given an order number and handed over; onOrderPaid() then
 * notes the time, which holds back a second order of the same treasure. Store purchases come back
 * through processMallVerifyResult(), which closes their transactions. The waiting display is ended
 * by the handlers and by refused orders.
 */
#include "Game/Protocol/MallProcessor.h"

#include "Game/Data/AwardTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/MallTables.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/IOSiAP.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/QuickSDK.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/Common/Overlays/OnPayingInst.h"
#include "engine/base/Log.h"
#include "engine/base/Utf8.h"
#include "engine/device/MessageBox.h"
#include "engine/store/Settings.h"

using engine::fieldText;

// Both the manual receive request and the extra text of an order carry this number, so a change
// affects the two together.
static constexpr int kThirdPartyType = 2000;

const Incoming<MallProcessor> MallProcessor::kIncoming[] = {
    { 89, &MallProcessor::processPackGoodsList },
    { 92, &MallProcessor::processMallVipGoodsList },
    { 93, &MallProcessor::processMallCommonGoodsList },
    { 94, &MallProcessor::processMallGuildGoodsList },
    { 95, &MallProcessor::processMallHornorGoodsList },
    { 96, &MallProcessor::processMallBuyEntryResult },
    { 90, &MallProcessor::processMallBuyLinkResult },
    { 91, &MallProcessor::processMallVerifyResult },
    { 185, &MallProcessor::processManualReceiveResult },
    { 276, &MallProcessor::processThirdPartyRechargeResult },
    { 325, &MallProcessor::processTTRechargeResult },
};

MallProcessor* MallProcessor::sharedMallProcessor() { return shared(); }

int MallProcessor::init()
{
    clear();
    registerIncoming(kIncoming);
    buyLink = 0;
    return 1;
}

// Only the handlers go. The shop lists and the times of payments stay.
void MallProcessor::clear() { unregisterIncoming(kIncoming); }

// --- Shops ---

void MallProcessor::requestMallVipList() { sendWords(89, 0); }

void MallProcessor::requestRefreshMallVipList() { sendWords(90, 0); }

void MallProcessor::requestMallGoodsList() { sendWords(91, 0); }

void MallProcessor::requestRefreshMallGoodsList() { sendWords(92, 0); }

void MallProcessor::requestMallGuildList() { sendWords(93, 0); }

void MallProcessor::requestRefreshMallGuildList() { sendWords(94, 0); }

void MallProcessor::requestMallHornorList() { sendWords(95, 0); }

void MallProcessor::requestRefreshMallHornorList() { sendWords(96, 0); }

// The third argument is not sent.
void MallProcessor::requestBuyGoods(int shopKind, int goodsId, int) { sendWords(97, shopKind, goodsId); }

void MallProcessor::requestPackGoods() { sendWords(82, 0); }

// On the wire the goods id comes before the kind, unlike in the parameters.
void MallProcessor::requestBuyPackGoods(int kind, int goodsId, int count) { sendWords(84, goodsId, kind, count); }

void MallProcessor::requestMallVipPack(int goodsId) { sendWords(85, goodsId, 0, 0); }

void MallProcessor::requestMallVipFree(int goodsId) { sendWords(86, goodsId, 0, 0); }

void MallProcessor::requestBuyDayFree(int goodsId) { sendWords(87, goodsId, 0, 0); }

void MallProcessor::requestMonthCardAward(int card) { sendWords(88, card, 0, 0); }

void MallProcessor::requestBuyToken() { sendWords(338, 0); }

void MallProcessor::requestWarcoinHeroList() { sendWords(432, 0); }

void MallProcessor::requestWarcoinHeroBuy(int heroType) { sendWords(433, heroType); }

void MallProcessor::requestWarcoinHeroLevelup(int heroType) { sendWords(434, heroType); }

void MallProcessor::requestWarcoinHeroGradeUp(int heroType) { sendWords(435, heroType); }

void MallProcessor::requestWarcoinHeroSell(int heroType) { sendWords(436, heroType); }

void MallProcessor::processPackGoodsList(unsigned, const void* record, unsigned length)
{
    if (const std::optional<int> count = copyEntries<PackGoods>(record, length, packGoods)) {
        packCount = *count;
        post(kPackGoodsArrived);
    }
}

// The four shops share this path and differ in their slot and message. If the entries cannot be
// copied, the count stays as it was and nobody is told.
void MallProcessor::storeShop(ShopKind kind, const void* record, unsigned length, Message<> message)
{
    if (const std::optional<int> count = copyEntries<MallGoods>(record, length, shops[kind].goods)) {
        shops[kind].count = *count;
        post(message);
    }
}

void MallProcessor::processMallVipGoodsList(unsigned, const void* record, unsigned length)
{
    storeShop(kVipShop, record, length, kVipGoodsArrived);
}

void MallProcessor::processMallCommonGoodsList(unsigned, const void* record, unsigned length)
{
    storeShop(kCommonShop, record, length, kCommonGoodsArrived);
}

void MallProcessor::processMallGuildGoodsList(unsigned, const void* record, unsigned length)
{
    storeShop(kGuildShop, record, length, kGuildGoodsArrived);
}

void MallProcessor::processMallHornorGoodsList(unsigned, const void* record, unsigned length)
{
    // Ends the wait before the record is looked at, so a bad record cannot leave it running.
    endWait();
    storeShop(kHonourShop, record, length, kHonourGoodsArrived);
}

void MallProcessor::processMallBuyEntryResult(unsigned, const void* record, unsigned length)
{
    endWait();
    S2CCommonAwardAllList bought {}; // its count and awards lie where this record has them
    // The two offsets tell copyEntries where this record keeps its count and its awards, since
    // they are not at the usual place for a list.
    const std::optional<int> count = copyEntries<AwardTriple>(
        record, length, bought.awards, { offsetof(S2CMallBuy, count), offsetof(S2CMallBuy, awards) });
    if (!count)
        return;
    bought.count = *count;
    // The shop that sold the goods is asked for again, so its new state arrives through
    // storeShop(). Another kind refreshes nothing, but its awards are still shown.
    switch (static_cast<const S2CMallBuy*>(record)->shopKind) {
    case kVipShop:
        requestMallVipList();
        break;
    case kCommonShop:
        requestMallGoodsList();
        break;
    case kGuildShop:
        requestMallGuildList();
        break;
    case kHonourShop:
        requestMallHornorList();
        break;
    }
    showAwardAllTips(&bought);
}

// Only the first `count` goods of a shop are searched, as those behind them may be left from a
// longer list. An unknown shop gives -1, just like missing goods.
int MallProcessor::getGoodsIdxByGoodsId(int shopKind, int goodsId) const
{
    if (shopKind < 0 || shopKind >= kShopKinds)
        return -1;
    for (int i = 0; i < shops[shopKind].count; ++i)
        if (shops[shopKind].goods[i].goodsId == goodsId)
            return i;
    return -1;
}

// Counts rows of the config table, not the goods that the server has sent. Each comparison adds 0
// or 1.
template <class Goods> static int countOfCategory(int category)
{
    int count = 0;
    for (const Goods* goods : allConfigs<Goods>())
        count += goods->category == category;
    return count;
}

int MallProcessor::getMallCommonCountByCategory(int category) const
{
    return countOfCategory<MallCommonConfig>(category);
}

int MallProcessor::getMallGuildCountByCategory(int category) const
{
    return countOfCategory<MallGuildConfig>(category);
}

int MallProcessor::getMallHornorCountByCategory(int category) const
{
    return countOfCategory<MallHornorConfig>(category);
}

bool MallProcessor::getDiscountShopTips() const
{
    const auto* free = findConfig<MallDayFreeConfig>(1);
    // Without row 1 in the table there is no tip.
    return free && player().getCounter(free->counter) == 0;
}

bool MallProcessor::getAmazingShopTips() const
{
    char today[32];
    TimeUtils::currentDateString(today);
    // Once the setting holds today's date the tip stays off, and it can return when the date
    // changes.
    if (TimeUtils::parseDayString(today) == engine::settings::getInt("OPEN_AMAZINGPANEL"))
        return false;
    return std::any_of(packGoods, packGoods + packCount, [](const PackGoods& goods) {
        // Only packs of kind 0 are looked up in this table. The others get a null config and do
        // not count.
        const auto* config = goods.kind == 0 ? findConfig<MallLimitConfig>(goods.goodsId) : nullptr;
        return config && config->date > 0;
    });
}

// --- Recharge ---

void MallProcessor::requestMallBuyLink()
{
    // Marks the link as asked for, so that an older one is not taken for the answer. init() sets
    // 0, and the handler stores the link that arrives.
    buyLink = -1;
    sendWords(83);
}

void MallProcessor::processMallBuyLinkResult(unsigned, const void* record, unsigned length)
{
    if (const auto* arrived = readRecord<S2CMallBuyLink>(record, length)) {
        buyLink = arrived->link;
        post(kBuyLinkArrived);
    }
}

void MallProcessor::requestMallRechargeSkipApple(int treasureId) { sendWords(99, treasureId); }

void MallProcessor::requestThirdPartyManualReceive()
{
    engine::log("MallProcessor::requestThirdPartyManualReceive");
    sendWords(199, kThirdPartyType);
    engine::log("requestThirdPartyManualReceive:%d", kThirdPartyType);
}

void MallProcessor::processManualReceiveResult(unsigned, const void* record, unsigned length)
{
    static constexpr const char* kOutcomes[] = { "success", "no_order", "error" };
    const auto* answer = readRecord<S2CManualReceive>(record, length);
    if (!answer)
        return;
    // An outcome outside the table is not logged, but the paying overlay is removed all the same.
    if (answer->outcome >= 0 && answer->outcome < static_cast<int>(std::size(kOutcomes)))
        engine::log("mall_manual_receive_thirdparty_result_%s", kOutcomes[answer->outcome]);
    OnPayingInst::GetInst()->DelLoading();
}

void MallProcessor::requestManualReceive() { IOSiAP::getInstance()->recieveRechargeManual(); }

bool MallProcessor::avoidIndulgeRechargeVerify(int amount)
{
    const LoginProcessor& login = *LoginProcessor::sharedLoginProcessor();
    if (!login.isOpenClientAvoidIndulge())
        return true;
    struct Limit {
        int maxAge, amount, total, amountTip, totalTip;
    };
    // The order by age matters, because the first row whose maxAge is not below the player's age
    // decides. At 12 the second row applies: with 170 spent, a price of 40 is within 50 but makes
    // 210, over 200, so tip 451 appears. A price of 60 gives tip 450 at once. From 18 on no row
    // applies and the purchase passes.
    static constexpr Limit kLimits[] = { { 7, 0, 0, 449, 449 }, { 15, 50, 200, 450, 451 }, { 17, 100, 400, 452, 453 } };
    const int spent = player().getCounter(kCounterTotalRecharge);
    for (const Limit& limit : kLimits) {
        if (login.getPlayerAge() > limit.maxAge)
            continue;
        if (amount <= limit.amount && spent + amount <= limit.total)
            return true;
        showMessageWarn(amount > limit.amount ? limit.amountTip : limit.totalTip);
        return false;
    }
    return true;
}

void MallProcessor::requestThirdPartyRecharge(int treasureId)
{
    static constexpr int kOnItsWayText = 751, kLongestDelivery = 600;
    const auto* treasure = findConfig<TreasureConfig>(treasureId);
    if (!treasure)
        return;
    const int now = serverNow();
    // A payment blocks the next order for 600 seconds at most, and never past the start of the
    // day. One made at 23:58 no longer blocks at 00:01, since the day's start is later than 23:51.
    const int earliest = std::max(now - kLongestDelivery, TimeUtils::calcDayStartTime()); // each day sells its own anew
    const bool isOnItsWay = paidTimes[treasureId] > earliest;
    if (isOnItsWay && treasure->treasureType != kTreasureRecharge) { // all others are sold once
        endWait();
        return showMessageWarn(kOnItsWayText);
    }
    if (!avoidIndulgeRechargeVerify(treasure->price)) {
        // No payment follows from here, so the wait must be ended by hand.
        endWait();
        return;
    }
    // onOrderPaid() gets no id and relies on this, so it must be set before the payment starts.
    // Only the latest order is remembered.
    orderedTreasure = treasureId;
    // Keeps the time rising even within one second or when the clock goes back: three orders at
    // 1000 get 1000, 1001 and 1002. The order id is built from it, so a player's orders in one run
    // do not share an id.
    orderTime = std::max(now, orderTime + 1);
    const int channelType = QuickSDK::getInstance()->getChannelType();
    const int playerId = player().role.playerId;
    OrderInfo order;
    order.extra = "thirdtype=" + std::to_string(kThirdPartyType) + ";channeltype=" + std::to_string(channelType)
        + ";playerid=" + std::to_string(playerId) + ";zoneid=" + std::to_string(user().getServerID())
        + ";productid=" + treasure->productId;
    engine::log("strExtra = %s", order.extra.c_str());
    order.orderId = std::to_string(playerId) + std::to_string(orderTime);
    // With its own accounts the channel gets the product id, otherwise the row id of the treasure.
    // The extra text has the product id in both cases.
    order.productId = channelType == QuickSDK::kOwnAccounts ? treasure->productId : std::to_string(treasureId);
    order.productName = treasure->name;
    order.description = treasure->desc;
    order.price = static_cast<float>(treasure->price);
    order.count = 1;
    order.notifyUrl
        = GameOptions::GetInst()->GetString("ThirdParty", "PayNotifyHost", "") + "/pm2_webservice_quick/rechargequick";
    QuickSDK::getInstance()->payWithOrderInfo(order);
}

// Starts the block that requestThirdPartyRecharge() checks. It uses server time, as the check
// does.
void MallProcessor::onOrderPaid() { paidTimes[orderedTreasure] = serverNow(); }

// Serves both recharge answers, which have the same layout. Result 0 goes on to the payment, while
// any other shows a warning and ends the wait, with 7 having a text of its own.
static void payOrder(const void* record, unsigned length)
{
    const auto* order = readRecord<S2CThirdPartyRecharge>(record, length);
    if (!order)
        return;
    engine::log("processThirdPartyRechargeResult ->>>");
    if (order->result != 0) {
        showMessageWarn(order->result == 7 ? 1387 : 1240);
        endWait();
        return;
    }
    const auto text = [order](int index) { return std::string(fieldText(order->texts[index])); };
    PlatformUtils::payWechat(
        text(0), text(1), text(2), text(3), std::to_string(order->timeStamp), std::string(fieldText(order->sign)));
}

void MallProcessor::processThirdPartyRechargeResult(unsigned, const void* record, unsigned length)
{
    payOrder(record, length);
}

void MallProcessor::processTTRechargeResult(unsigned, const void* record, unsigned length) { payOrder(record, length); }

void MallProcessor::processMallVerifyResult(unsigned, const void* record, unsigned length)
{
    static constexpr int kGrowthFund = 3;
    // The wait and the overlay end before the record is read, so they go away whatever the answer
    // is.
    endWait();
    OnPayingInst::GetInst()->DelLoading();
    const auto* verified = readRecord<S2CMallVerify>(record, length);
    if (!verified)
        return;
    // Here 0 means failure, the opposite of the result in payOrder().
    if (verified->result == 0) {
        engine::showNativeBox(gameText(653), "Warn");
        return;
    }
    IOSiAP& store = *IOSiAP::getInstance();
    // The count comes from the record, so it is held to the size of the array. A negative one
    // gives no turn at all.
    for (int i = 0; i < std::clamp<int>(verified->count, 0, std::size(verified->transactionIds)); ++i) {
        const std::string transaction(fieldText(verified->transactionIds[i]));
        if (transaction.empty())
            continue;
        for (const TreasureConfig* treasure : allConfigs<TreasureConfig>()) {
            // Links the transaction to a treasure by its iOS product id. If no row matches, this
            // loop does not finish the transaction.
            if (treasure->productIdIos != fieldText(verified->productIds[i]))
                continue;
            store.finishTrasaction(transaction);
            if (treasure->treasureType == kGrowthFund) {
                S2CActivityList& activities = ActivityProcessor::sharedActivityProcessor()->activities;
                // Opens the fund in the local activity data, so listeners to the message already
                // find it open.
                activities.fundOpen = activities.fund[0] = 1;
                post(kGrowthFundBought);
            }
            // One treasure is enough: going on could finish the same transaction twice if rows
            // share a product id.
            break;
        }
    }
    post(kRechargeVerified);
    OnPayingInst::GetInst()->DelLoading();
    store.finishAllTrasaction();
    // The waiting product comes last, after the earlier transactions have been told to finish.
    store.tryBuyWaittingProduct();
}
