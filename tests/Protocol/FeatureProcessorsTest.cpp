/*
 * Records for mail, props, chat, activities, shops and trade are sent in, and the processors'
 * lists, posts, tips and outgoing requests are checked. The suites are aliases of ProtocolTest and
 * share one pattern: fill tables, receive, then ask the shared processor or look at what was sent.
 * The recharge tests also follow an order from the shop through the channel's pay to onOrderPaid,
 * which decides whether an offer may be ordered again.
 */
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/ChatProcessor.h"
#include "Game/Protocol/IntegrationProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/MailProcessor.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/MessageProcessor.h"
#include "Game/Protocol/TradeProcessor.h"
#include "Game/Runtime/QuickSDK.h"
#include "Game/Runtime/TimeUtils.h"
#include "tests/support/ProtocolTest.h"

namespace {

template <size_t N> std::string wordsOf(const int32_t (&words)[N])
{
    return { reinterpret_cast<const char*>(words), sizeof(words) };
}

using MailProcessorTest = ProtocolTest;

TEST_F(MailProcessorTest, RemovesMailsOfOneKind)
{
    MailProcessor& mails = *MailProcessor::sharedMailProcessor();
    receiveList<MailBase>(66, { { .mailId = 1, .kind = 0 }, { .mailId = 2, .kind = 2 }, { .mailId = 3, .kind = 0 } });
    receive(S2CRemoveMails { .kind = 0, .mailIds = { 1, 2 } });
    EXPECT_EQ(mails.getMailBaseById(1), nullptr);
    EXPECT_NE(mails.getMailBaseById(2), nullptr); // of another kind
    receive(S2CReadMail { .mail = { .mailId = 3, .mailState = 1 } });
    EXPECT_EQ(mails.getMailBaseById(3)->mailState, 1);
    mails.requestDeleteMails(0, std::vector<int>(120, 7));
    EXPECT_EQ(sent<RequestDeleteMails>().mailIds[99], 7);
}

using MagicItemProcessorTest = ProtocolTest;

TEST_F(MagicItemProcessorTest, KeepsThePropsInStep)
{
    table("propmain.csv", "Type,Genre,BuyPrice\n1,3,5\n2,3,9\n3,8,1\n");
    MagicItemProcessor& props = *MagicItemProcessor::sharedMagicItemProcessor();
    receiveList<PropEntry>(83, { { 5, 1, 3 }, { 9, 1, 4 }, { 10, 2, 1 }, { 11, 3, 1 }, { 12, 1, 1, 1 } });
    EXPECT_EQ(props.getItemCount(1), 8);
    std::vector<int> order { 0, 1, 2, 3, 4 };
    props.sort(order);
    // Index 4 is new, 3 has genre 8, 2 costs 9 against 5, and 1 beats 0 as the later of two
    // equals.
    EXPECT_EQ(order, (std::vector { 4, 3, 2, 1, 0 })); // new, genre, price, then the later one
    forget();
    receive(S2CPropEntry { .prop = { 20, 9002, 1 } });
    EXPECT_EQ(allPosted(), (std::vector { 91, 438, 601 }));
    // Id 999 is not held: the five props and the added one stay, yet the change is posted again.
    receive(S2CPropEntry { .id = 86, .prop = { 999 } });
    EXPECT_EQ(props.getCount(), 6);
    EXPECT_EQ(posted(kPropsChanged), 2);
}

using ChatProcessorTest = ProtocolTest;

TEST_F(ChatProcessorTest, SendsClipsThatFitAFrame)
{
    ChatProcessor& chat = *ChatProcessor::sharedTalkProcessor();
    const std::string clip(61'440, 'x');
    // One byte too many, and nothing is sent. At 61'439 the record has five words of four bytes in
    // front, 20 + 61'439 = 61'459.
    chat.requestSendVoice(1, -1, clip.data(), 61'440, 5);
    EXPECT_TRUE(allSent().empty());
    chat.requestSendVoice(1, -1, clip.data(), 61'439, 5);
    ASSERT_EQ(allSent().size(), 1U);
    EXPECT_EQ(allSent()[0].size(), 61'459U);
    EXPECT_EQ(allSent()[0].substr(0, 20), wordsOf({ 104, 1, -1, 5, 61'439 }));
}

TEST_F(ChatProcessorTest, QueuesAnnouncementsByChannel)
{
    receive(S2CMessagePublish { .kind = 0, .channel = 2, .text = "a" });
    receive(S2CMessagePublish { .kind = 0, .channel = 4, .text = "b" });
    // Kind 1 is shown at once as a system tip and does not queue, so three messages make two
    // posts.
    receive(S2CMessagePublish { .kind = 1, .channel = 0, .text = "c" });
    EXPECT_EQ(MessageProcessor::sharedMessageProcessor()->announcements[2].size(), 1U);
    EXPECT_EQ(posted(kAnnouncementArrived), 2);
    EXPECT_TRUE(shown("system tip 0 c"));
}

using ActivityProcessorTest = ProtocolTest;

TEST_F(ActivityProcessorTest, FilesGoalsByTheirId)
{
    const ActivityProcessor& activities = *ActivityProcessor::sharedActivityProcessor();
    // Goals are stored at the index of their id, so 100 and -1 must be passed over and not written
    // outside the array.
    receiveList<SevenDayEntry>(356, { { 7, 3, 1 }, { 100, 1, 1 }, { -1, 1, 1 } });
    EXPECT_EQ(activities.sevenDays[7].progress, 3);
    receiveList<SevenDayEntry>(356, {});
    EXPECT_EQ(activities.sevenDayCount, 0);
    EXPECT_EQ(activities.sevenDays[7].progress, 3);
    EXPECT_EQ(posted(kSevenDaysChanged), 2);
}

TEST_F(ActivityProcessorTest, TellsOfThePointsAlsoWhenTheyCountNoLonger)
{
    // Called for its effect alone: the processor has to exist before the records come, or nobody
    // handles them.
    IntegrationProcessor::sharedIntegrationProcessor();
    receive(S2CIntegration { .isRunning = 1 });
    receive(S2CIntegration { .isRunning = 0 });
    EXPECT_EQ(posted(kIntegrationArrived), 2);
    receive(337, { 404, 1 });
    EXPECT_TRUE(shown("tip receive failed"));
}

using MallProcessorTest = ProtocolTest;

TEST_F(MallProcessorTest, AsksForTheShopAgainAfterAPurchase)
{
    // The fifth word counts the awards, here one of three words. A purchase in this shop makes the
    // goods be asked for again with request 93.
    receive(96, { MallProcessor::kGuildShop, 0, 0, 0, 1, 5, 3, 1 });
    EXPECT_EQ(sentCount(93), 1);
    EXPECT_TRUE(shown("awards 1"));
    forget();
    receive(96, { 4, 0, 0, 0, 0 }); // a shop without a list
    EXPECT_TRUE(allSent().empty());
}

TEST_F(MallProcessorTest, ClampsGoodsToTheShop)
{
    MallProcessor& mall = *MallProcessor::sharedMallProcessor();
    receiveList(93, std::vector<MallGoods>(12, MallGoods { .goodsId = 6 }));
    EXPECT_EQ(mall.shops[MallProcessor::kCommonShop].count, 10);
    EXPECT_EQ(mall.getGoodsIdxByGoodsId(MallProcessor::kCommonShop, 6), 0);
    EXPECT_EQ(mall.getGoodsIdxByGoodsId(5, 6), -1);
}

// Takes the place of the platform SDK while it lives and keeps a copy of the last order. The
// destructor signs it off, so no pointer to a dead local object stays behind.
struct Channel final : QuickSDK {
    OrderInfo order;
    Channel() { setInstance(this); }
    ~Channel() override { setInstance(nullptr); }
    void pay(OrderInfo& paid, GameRoleInfo&) override { order = paid; }
};

TEST_F(MallProcessorTest, OrdersARecharge)
{
    table("treasure.csv", "TreasureID,Name,ProductId,Price\n1,Gold,com.gold,6\n");
    Channel channel;
    PlayerProcessor::sharedPlayerProcessor()->role.playerId = 42;
    MallProcessor::sharedMallProcessor()->requestThirdPartyRecharge(2); // no such offer
    EXPECT_TRUE(channel.order.productId.empty());
    MallProcessor::sharedMallProcessor()->requestThirdPartyRecharge(1);
    EXPECT_EQ(channel.order.productId, "com.gold");
    EXPECT_EQ(channel.order.extra, "thirdtype=2000;channeltype=24;playerid=42;zoneid=-1;productid=com.gold");
    EXPECT_EQ(channel.order.price, 6);
    EXPECT_TRUE(channel.order.notifyUrl.ends_with("/pm2_webservice_quick/rechargequick"));
}

TEST_F(MallProcessorTest, WhatIsSoldOnceIsNotPaidAgainBeforeItCanHaveCome)
{
    table("treasure.csv", "TreasureID,TreasureType,Name,Price\n1,1,Gold,6\n2,2,Pack,6\n3,5,Pouch,6\n");
    Channel channel;
    std::set<std::string> numbers;
    // True if a new order went out. A refused recharge leaves the channel's order as it was, its
    // number is already in the set and the insert fails. This works just as long as order numbers
    // do not repeat.
    const auto isOrdered = [&](int treasureId) {
        mall().requestThirdPartyRecharge(treasureId);
        return numbers.insert(channel.order.orderId).second;
    };
    EXPECT_TRUE(isOrdered(2));
    EXPECT_TRUE(isOrdered(2)) << "he had cancelled, within the same second";
    mall().onOrderPaid();
    EXPECT_TRUE(isOrdered(3));
    mall().onOrderPaid();
    EXPECT_TRUE(isOrdered(1));
    mall().onOrderPaid();
    // Offers 2 and 3 stay blocked although another payment came after theirs, so a later payment
    // must not wipe out what is known of an earlier one.
    EXPECT_FALSE(isOrdered(2) || isOrdered(3));
    EXPECT_TRUE(shown("tip 751"));
    EXPECT_TRUE(isOrdered(1)) << "gold is sold again and again";
    step(600);
    EXPECT_TRUE(isOrdered(2) && isOrdered(3));

    // One second before midnight. The step of two seconds further on crosses it, far short of the
    // 600, so it is the new day that frees offer 3.
    step(kDay - TimeUtils::calcDayElapseTime() - 1);
    EXPECT_TRUE(isOrdered(3));
    mall().onOrderPaid();
    EXPECT_FALSE(isOrdered(3));
    step(2);
    EXPECT_TRUE(isOrdered(3)) << "the next day has a pouch of its own";
}

using TradeProcessorTest = ProtocolTest;

TEST_F(TradeProcessorTest, SendsTheTypeBeforeTheOrder)
{
    TradeProcessor& trade = *TradeProcessor::sharedTradeProcessor();
    // The type moves ahead of the order id: 2, 55, kTradeStone goes out as 2, 1, 55.
    trade.requestTradeOperate(2, 55, kTradeStone, 0, 0);
    EXPECT_EQ(allSent().back(), wordsOf({ 250, 2, 1, 55, 0, 0 }));
    receiveList(213, std::vector<TradeRecordItem>(101, TradeRecordItem { .orderId = 3 }));
    EXPECT_EQ(trade.openOrders.count, 100);
}

} // namespace
