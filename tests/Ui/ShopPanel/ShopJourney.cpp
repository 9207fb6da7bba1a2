/*
 * Plays through the recharge shop, the market and their purchase dialogs against the sample
 * server, and compares the player's purse with what the labels promise. A test reads the purse
 * first, taps its way to an offer, buys through take, pay or buyGood, and then checks balance,
 * labels and sold out marks. Those helpers also close the box of awards, which would otherwise lie
 * over the next button. Refusals are checked by the last tip together with the count of sent
 * messages, and offers that come back by skipping the server's clock to a later day.
 */
#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Protocol/MallRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShopPanel/UiShopBuyPanel.h"
#include "Game/Ui/ShopPanel/UiShopPanel.h"
#include "engine/store/Settings.h"
#include "host/StandIns.h"
#include "tests/support/Journey.h"

namespace {

constexpr int kPayment = 99, kBuyGoods = 97;
constexpr int kGreatToken = 1022;

struct ShopJourney : Journey {
    S2CPlayerAttribute& own() { return player().attributes; }
    static std::string offer(int index, std::string_view name)
    {
        // The recharge page has three offers to a row: index 5 is money_item_2 in row 1.
        return row("list_view", index / 3, formatted("money_item_%d,%s", index % 3, name));
    }
    static std::string good(int index, std::string_view name)
    {
        // The market has five goods to a row: index 8 is item_3 in row 1.
        return row("listview", index / 5, formatted("item_%d,%s", index % 5, name));
    }
    /// The box of what he has got.
    void closeAwards()
    {
        EXPECT_TRUE(isOpen(kUiMessageAwardAllPanel));
        tap(engine::Vec2 { 667, 20 });
    }
    void take(const std::string& button)
    {
        tap(button);
        closeAwards();
    }
    /// The channel's overlay stays until the server has confirmed the payment.
    void pay(const std::string& button)
    {
        tap(button);
        // The award box appears only after the payment has gone round by the service and the
        // server, hence the wait that take does without.
        wait(2);
        closeAwards();
    }
    void buyGood(int index)
    {
        tap(good(index, "btn_buy"));
        // A failed assertion leaves only this helper, and the calling test goes on. The button of
        // the good has to be disabled at the end, so an index can be bought just once from the
        // same list.
        ASSERT_TRUE(isOpen(kUiShopBuyPanel));
        take("btn_buy");
        EXPECT_FALSE(isOpen(kUiShopBuyPanel));
        EXPECT_FALSE(isEnabled(good(index, "btn_buy")));
    }
    void leaveOnly(int economyType, int amount)
    {
        // Earns the difference, which is negative when he owns more than the amount. With 500 in
        // the purse and 149 wanted, he earns -351. The short wait lets the news arrive before the
        // next tap.
        player().earn(economyType, amount - *player().economy(economyType));
        wait(0.1);
    }
};

TEST_F(ShopJourney, TheFirstPaymentBringsGoldABonusAndAGift)
{
    const int gold = own().gold;
    tap("layout_firstcharge");
    EXPECT_FALSE(isShown("btn_receive"));
    EXPECT_EQ(countShown("awardItem"), 3);
    tap("btn_recharge");
    EXPECT_FALSE(isEnabled("btn_tab_recharge"));
    EXPECT_EQ(text("txt_current_recharge_tips"), "1400/2000");
    EXPECT_EQ(text(offer(2, "txt_double_desc")), "First today: +1360 gold");

    pay(offer(2, "btn_buy"));
    // The first purchase brings 680 and twice that as a bonus, 2040 in all. Only the 680 count
    // towards the VIP level: 1400 + 680 = 2080 passes the 2000 and the next goal becomes 5000.
    EXPECT_EQ(own().gold, gold + 680 + 1360);
    EXPECT_EQ(text("eco_item_0,txt_value"), HelperUtils::getKStrValue(own().gold, true, true));
    EXPECT_EQ(text("txt_current_recharge_tips"), "2080/5000");
    EXPECT_EQ(picture("img_cur_vip"), "common/TY_Pic_VIP4.png");
    EXPECT_FALSE(isShown(offer(2, "node_double")));
    EXPECT_TRUE(isShown(offer(1, "node_double")));
    EXPECT_EQ(text(offer(2, "txt_limit_left")), "4");
    pay(offer(2, "btn_buy"));
    // The second purchase of the same offer brings the plain 680, because its bonus was used up by
    // the first one.
    EXPECT_EQ(own().gold, gold + 2 * 680 + 1360);

    tap("btn_close");
    EXPECT_FALSE(isShown("btn_recharge"));
    tap("btn_receive");
    EXPECT_FALSE(isOpen(kUiRechargePanel));
    EXPECT_EQ(sentCount(157), 1);
    EXPECT_FALSE(isShown("layout_firstcharge") && isShown("item_firstcharge"));
}

TEST_F(ShopJourney, NothingIsPaidPastTheLimitNorToldToAServerElsewhere)
{
    // The counter at offset 6 belongs to the offer with index 5. Setting it to 3 uses up the day's
    // limit without three payments.
    player().setCounter(kCounterRecharge + 6, 3);
    tap("btn_recharge");
    tap(offer(5, "btn_buy"));
    EXPECT_EQ(lastTip(), "You can buy this 3 times a day");
    EXPECT_EQ(text(offer(5, "txt_limit_left")), "0");

    // This address begins like the local one but names another host. Ten seconds must pass without
    // a payment message, and after the local address is back the same offer is paid and reported
    // once.
    installStandIns("127.0.0.1.example.org:7000");
    UiTest::tap(middleOf(offer(0, "btn_buy")));
    step(10);
    EXPECT_EQ(sentCount(kPayment), 0);
    installStandIns("127.0.0.1:7000");
    pay(offer(0, "btn_buy"));
    EXPECT_EQ(sentCount(kPayment), 1);
}

TEST_F(ShopJourney, APackThatIsOnItsWayIsNotPaidTwice)
{
    QuickSDKManager::getInstance()->setupQKSdk(); // hears of the payment
    tap("btn_recharge");
    tap("btn_tab_discount");
    server->ignoreNext(sample::Door::Game, kPayment); // the service has not told the server yet
    // The first payment message is swallowed, so the pack stays on its way. The second tap must
    // not start another payment, which the single message at the end shows.
    for (int attempt = 0; attempt < 2; ++attempt) {
        tap(row("listview", 1, "btn_buy"));
        wait(2);
    }
    EXPECT_EQ(lastTip(), "The payment takes too long. Please look at your mails later");
    EXPECT_EQ(sentCount(kPayment), 1);
}

TEST_F(ShopJourney, AFirstRechargeGiftThatTheTableLacksIsNotClaimed)
{
    // The list says that a first recharge gift is open but gives no group, and the table has no
    // awards for group 0. The button may be tapped, yet no claim is sent.
    player().send(S2CActivityList { .firstRecharge = 1 }); // of group 0
    wait(0.1);
    open(kUiRechargePanel);
    EXPECT_EQ(countShown("awardItem"), 0);
    tap("btn_receive");
    EXPECT_EQ(sentCount(157), 0);
}

TEST_F(ShopJourney, PagesThroughTheVipLevelsTakesAGiftAndBuysAPack)
{
    const int gold = own().gold, tokens = player().held(sample::prop(kGreatToken));
    tap("btn_recharge");
    tap("btn_vips_info");
    EXPECT_EQ(text("fnt_title_cur_vip_0"), "VIP 3");
    EXPECT_TRUE(isShown("txt_bag_reset"));
    EXPECT_FALSE(isShown("txt_vip_desc_7"));
    tap("layout_click_next");
    EXPECT_EQ(text("txt_vip_desc_3"), "Stages bring double coins");
    // Level 4 is one above his own, so neither the gift nor the pack can be taken there.
    EXPECT_FALSE(isShown("btn_mall_free_receive") || isShown("btn_mall_vip_receive"));
    // Three taps, for 4, 3 and 2, lead from level 4 down to level 1.
    for (int level = 4; level > 1; --level)
        tap("layout_click_previous");

    take("btn_mall_free_receive");
    EXPECT_EQ(own().gold, gold + 20);
    EXPECT_TRUE(isShown("btn_mall_free_received"));
    EXPECT_EQ(text("txt_mall_vip_price_origin"), "1000");
    EXPECT_EQ(text("txt_mall_vip_price_discount"), "300");
    tap("btn_mall_vip_receive");
    take("btn_ok");
    EXPECT_EQ(own().gold, gold + 20 - 300);
    EXPECT_EQ(player().held(sample::prop(kGreatToken)), tokens + 2);
    EXPECT_TRUE(isShown("btn_mall_vip_received"));

    tap("layout_click_previous");
    EXPECT_FALSE(isShown("btn_previous"));
    // 149 gold are too little for the pack of this level. The count of 85 stays at 1, from the
    // pack that was bought before.
    leaveOnly(1, 149);
    tap("btn_mall_vip_receive");
    tap("btn_ok");
    EXPECT_EQ(lastTip(), "You don't have enough gold");
    EXPECT_EQ(sentCount(85), 1);
    tap("layout_to_shop_vip");
    EXPECT_FALSE(isEnabled("btn_tab_crazy"));
}

TEST_F(ShopJourney, TheTopVipLevelHasNoNextOne)
{
    player().earn(kVipPoints, 500'000);
    wait(0.1);
    tap("btn_recharge");
    tap("btn_vips_info");
    EXPECT_FALSE(isShown("btn_next") || isShown("img_next_vip"));
    EXPECT_TRUE(showsText("This is the highest VIP level"));
    // The points go on past the last goal: 1400 + 500000 = 501400 against 400000. The tap on the
    // next level must then leave the page at VIP 15.
    EXPECT_EQ(text("txt_current_recharge_tips"), "501400/400000");
    tap("layout_click_next");
    EXPECT_EQ(text("fnt_title_cur_vip_0"), "VIP 15");
}

TEST_F(ShopJourney, TakesTheFreeGoodsAndBuysADiscountPack)
{
    const int gold = own().gold, coins = own().coin;
    tap("btn_recharge");
    const auto* shop = findOpenPanel<UiShopPanel>();
    // A page is made when its tab is first shown, so the discount page is still null here.
    EXPECT_TRUE(shop->getRechargePage() && !shop->getDiscountPage());
    EXPECT_TRUE(isShown("img_tips_amazing"));
    tap("btn_tab_discount");
    EXPECT_TRUE(shop->getDiscountPage());
    take("btn_free");
    EXPECT_EQ(own().coin, coins + 5000);
    EXPECT_EQ(text("txt_free"), "Received");
    EXPECT_FALSE(isEnabled("btn_free") || isShown("img_tips_amazing"));

    EXPECT_EQ(text(row("listview", 1, "txt_discount")), "2.0/10");
    pay(row("listview", 1, "btn_buy"));
    EXPECT_EQ(own().gold, gold + 300);
    // The pack that was sold stays in its row while the panel is open, so the row can be checked
    // right after the payment. It moves to the end when the shop is opened again.
    EXPECT_TRUE(isShown(row("listview", 1, "txt_empty")));
    EXPECT_FALSE(isEnabled(row("listview", 1, "btn_buy")));
    tap("btn_close");
    tap("btn_recharge");
    tap("btn_tab_discount");
    EXPECT_EQ(text(row("listview", 3, "fnt_name")), "Builder pack") << "only now it goes last";

    // Jumps to the start of the next game day with the panel open. The free coins can be taken
    // again, so the total is 2 x 5000.
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    take("btn_free");
    EXPECT_EQ(own().coin, coins + 10'000) << "the next day's";
}

TEST_F(ShopJourney, BuysTreasuresOfTheDayAndTheWeekAndALimitedOffer)
{
    const int gold = own().gold;
    tap("btn_recharge");
    tap("btn_tab_amazing");
    EXPECT_GT(engine::settings::getInt("OPEN_AMAZINGPANEL"), 0);
    take("nod_0,btn_buy");
    pay("nod_4,btn_buy");
    // The sums from here on start at the first balance: 120 from this treasure, 420 after the
    // week's offer with its 300, and 120 again once the limited offer has cost 300.
    EXPECT_EQ(own().gold, gold + 120);
    EXPECT_EQ(own().counters[kCounterTotalRecharge], 12) << "as the layout says";
    EXPECT_EQ(countShown("node_empty"), 2);

    tap("btn_tab_week");
    // The time left is kept as text and compared two seconds later, to see that the countdown runs
    // while the tab is open.
    const std::string timeLeft = text(row("listview", 1, "txt_time"));
    wait(2);
    EXPECT_NE(text(row("listview", 1, "txt_time")), timeLeft);
    pay(row("listview", 1, "btn_buy"));
    EXPECT_EQ(own().gold, gold + 420);
    EXPECT_TRUE(isShown(row("listview", 1, "node_empty")));

    tap("btn_tab_limit");
    tap(row("listview", 3, "btn_buy"));
    EXPECT_EQ(lastTip(), "This needs VIP 4");
    tap(row("listview", 1, "btn_buy"));
    EXPECT_TRUE(showsText("Price in Gold: 300"));
    take("btn_ok");
    EXPECT_EQ(own().gold, gold + 120);
    EXPECT_TRUE(isShown(row("listview", 1, "node_empty")));

    tap("btn_tab_other");
    EXPECT_FALSE(isShown(row("listview", 1, "img_disaccount")));
    leaveOnly(2, 39'999);
    tap(row("listview", 0, "btn_buy"));
    tap("btn_ok");
    EXPECT_EQ(lastTip(), "You don't have enough coins");
    EXPECT_EQ(sentCount(84), 1);
}

TEST_F(ShopJourney, WhatIsSoldOutComesBackWhenItsTimeHasRunOut)
{
    const auto openOffers = [this](const char* tab) {
        tap("btn_recharge");
        tap("btn_tab_amazing");
        tap(tab);
    };
    tap("btn_recharge");
    pay(offer(0, "btn_buy"));
    EXPECT_EQ(text(offer(0, "txt_limit_left")), "9");
    // The windows are closed before each change of day, so the pages are built anew from the
    // counters and cannot show old rows.
    closeWindows();
    openOffers("btn_tab_week");
    pay(row("listview", 1, "btn_buy"));
    tap("btn_tab_limit");
    tap(row("listview", 1, "btn_buy"));
    take("btn_ok");

    closeWindows();
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    tap("btn_recharge");
    EXPECT_EQ(text(offer(0, "txt_limit_left")), "10");
    closeWindows();
    openOffers("btn_tab_limit");
    EXPECT_FALSE(isShown(row("listview", 1, "node_empty")));
    tap("btn_tab_week");
    // One midnight brings back the recharge limit and the limited offer, but not the week's offer.
    // This holds as long as the journey does not start on the last day of a week.
    EXPECT_TRUE(isShown(row("listview", 1, "node_empty")));

    closeWindows();
    // With the first jump, seven midnights have passed, and one of them ends a week whatever the
    // weekday was.
    skip(6 * kDay);
    openOffers("btn_tab_week");
    EXPECT_FALSE(isShown(row("listview", 1, "node_empty")));
}

TEST_F(ShopJourney, AnOpenMarketHasTheNewGoodsOfTheNextDay)
{
    tap("node_building_mercenary");
    tap("btn_tab_guild");
    const std::string first = text(good(0, "txt_name"));
    // The market stays open over midnight. It has to fetch the new goods by itself, and buying one
    // shows that the server sells what the list displays.
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    EXPECT_NE(text(good(0, "txt_name")), first) << "nobody sold it any more";
    buyGood(0);
}

TEST_F(ShopJourney, ADayTreasureShowsItsFirstThreeAwardsInTheirPlaces)
{
    // The table has awards 1, 3 and 4 but no column for award 2. Places are counted from 0, so
    // award_0 and award_2 are filled, award_1 stays empty and the fourth has no place. The
    // parameter 2 puts the treasure into nod_2, which leaves nod_1 without awards.
    table("treasureawards.csv",
        "GoodsID,TreasureType,TreasureParam,Price,AwardType1,AwardType3,AwardType4,AwardParam1,AwardParam3,AwardParam4,"
        "AwardCount1,AwardCount3,AwardCount4\n1,5,2,10,1,1,1,1,2,3,11,33,44\n");
    tap("btn_recharge");
    tap("btn_tab_amazing");
    EXPECT_TRUE(isShown("nod_2,award_0") && isShown("nod_2,award_2"));
    EXPECT_FALSE(isShown("nod_2,award_1") || isShown("nod_1,award_0"));
}

TEST_F(ShopJourney, TheMarketSellsForEachOfItsCurrencies)
{
    // This is a copy. The reference from own would change with every purchase and leave nothing to
    // compare with.
    const S2CPlayerAttribute before = own();
    tap("node_building_mercenary");
    ASSERT_TRUE(isOpen(kUiMarketPanel));
    EXPECT_EQ(text(good(1, "txt_discount_consume")), "224");
    buyGood(1);
    EXPECT_EQ(own().gold, before.gold - 224);
    tap(good(2, "btn_buy"));
    EXPECT_EQ(lastTip(), "Your VIP level is too low");

    tap("btn_tab_guild");
    EXPECT_FALSE(isShown("eco_item_1,btn_add"));
    buyGood(0);
    EXPECT_EQ(own().guildCoin, before.guildCoin - 200);
    tap("btn_tab_hornor");
    EXPECT_NEAR(middleOf(good(8, "img_money_consume")).y, middleOf(good(8, "txt_consume")).y, 1)
        << "the cell is laid out again around its price";
    buyGood(8);
    EXPECT_EQ(own().honor, before.honor - 300);
    EXPECT_TRUE(isShown(good(8, "txt_sold_out")));
    tap("btn_tab_jade");
    take(row("list_item", 0, "item_0,btn_buy"));
    EXPECT_LT(own().jade, before.jade);
    EXPECT_FALSE(isEnabled(row("list_item", 0, "item_0,btn_buy")));

    tap("btn_tab_crazy");
    EXPECT_TRUE(isShown("eco_item_1,btn_add"));
    EXPECT_EQ(sentCount(91), 2) << "at the opening and after the purchase, not for the tab";
    const std::string first = text(good(0, "txt_name"));
    tap("btn_refresh");
    EXPECT_NE(text(good(0, "txt_name")), first);
    EXPECT_EQ(text("txt_value_refresh_consume"), "20");
    tap("btn_refresh");
    // The good cost 224 and the two refreshes 10 and 20, so 254 gold are gone. The price of a
    // refresh rises with each one.
    EXPECT_EQ(own().gold, before.gold - 224 - 10 - 20);

    // Each tab has its own request and its own price: the first refresh costs 10 here too,
    // although the other list has already reached 20.
    for (const auto& [tab, request] : { std::pair("btn_tab_guild", 94), { "btn_tab_hornor", 96 } }) {
        tap(tab);
        const int gold = own().gold;
        tap("btn_refresh");
        EXPECT_EQ(sentCount(request), 1) << tab;
        EXPECT_EQ(own().gold, gold - 10) << tab;
    }
}

TEST_F(ShopJourney, TheArenaLeadsToTheMarketAndItsGoldToTheShop)
{
    tap("node_building_arena");
    tap("btn_nation_store");
    ASSERT_TRUE(isOpen(kUiMarketPanel));
    // The button of the tab that is shown is disabled, so this tells that the arena opens the
    // market on the guild's goods.
    EXPECT_FALSE(isEnabled("btn_tab_guild"));
    buyGood(0);
    tap("btn_close");
    tap("res_bar,item1,btn_add");
    EXPECT_TRUE(isOpen(kUiShopPanel));
}

TEST_F(ShopJourney, TheCloseButtonReturnsToThePrivilegesOnceUnlessATabWasChosen)
{
    tap("btn_recharge");
    auto* shop = findOpenPanel<UiShopPanel>();
    // The flag is set by hand in place of coming from the privileges. The first close opens them
    // over the shop and clears the flag, and the second takes only them away, so the pointer to
    // the shop can still be used below.
    shop->returnsToPrivileges = true;
    tap("btn_close");
    EXPECT_TRUE(isOpen(kUiShopVipPrivilleagePanel) && isOpen(kUiShopPanel));
    EXPECT_TRUE(showsText(TimeUtils::formatTime(player().attributes.freeSpeedUpSeconds))) << "the free end of a work";
    EXPECT_FALSE(shop->returnsToPrivileges);
    tap("btn_close");

    shop->returnsToPrivileges = true;
    // Choosing a tab cancels the way back, and one tap then closes the shop without showing the
    // privileges.
    shop->showShopByType(UiShopPanel::kDiscountTab, true);
    tap("btn_close");
    EXPECT_FALSE(isOpen(kUiShopVipPrivilleagePanel) || isOpen(kUiShopPanel));
}

TEST_F(ShopJourney, ShortOfMoneyNothingIsSent)
{
    // One gold less than the first refresh costs.
    leaveOnly(1, 9);
    tap("btn_country");
    tap("btn_nation_shop");
    EXPECT_FALSE(isEnabled("btn_tab_jade"));
    tap("btn_tab_crazy");
    for (const std::string& button : { good(0, "btn_buy"), std::string("btn_refresh") }) {
        // Clears what the round before left behind, so that the tip and the count belong to this
        // button alone.
        forget();
        tap(button);
        EXPECT_EQ(lastTip(), "You don't have enough gold");
        EXPECT_EQ(sentCount(92), 0);
    }
    tap("btn_tab_hornor");
    tap(good(9, "btn_buy"));
    // For honour the dialog opens first and refuses only at its own button. It stays open and
    // nothing is sent.
    tap("btn_buy");
    EXPECT_EQ(lastTip(), "You don't have enough honour");
    EXPECT_TRUE(isOpen(kUiShopBuyPanel));
    EXPECT_EQ(sentCount(kBuyGoods), 0);
}

TEST_F(ShopJourney, ANewListNeitherSellsNorShowsTheGoodsOfTheOldOne)
{
    tap("btn_guild");
    tap("btn_shop");
    tap(good(4, "btn_buy"));
    EXPECT_TRUE(isShown("txt_piece_count"));
    // Replaces the list while the dialog for the old good 4 is open. The button must then close
    // the dialog without buying whatever has moved into that place. Of the six new goods 999 is
    // not in the table, which leaves five buttons.
    player().sendList(94, std::vector<MallGoods> { { 1, 0 }, { 999, 0 }, { 2, 0 }, { 3, 0 }, { 4, 0 }, { 7, 0 } });
    wait(0.1);
    tap("btn_buy");
    EXPECT_EQ(sentCount(kBuyGoods), 0);
    EXPECT_FALSE(isOpen(kUiShopBuyPanel));
    EXPECT_EQ(countShown("btn_buy"), 5) << "not the good that the table lacks, nor those past the end";
}

TEST_F(ShopJourney, SeveralUnitsCostTheListPriceExceptInTheVipShop)
{
    openPanel(&UiShopBuyMultiPanel::bindData, kRefreshCommon, 0, 2, 20);
    tap("btn_increase");
    EXPECT_EQ(text("txt_buy_count"), "2/20");
    // Two units cost 560, or 280 apiece.
    EXPECT_EQ(text("txt_price_total"), "560");
    // Holding the button raises the number until the total is more than his gold.
    hold("btn_increase", 3);
    tap("btn_ok");
    EXPECT_EQ(lastTip(), "You don't have enough gold");

    openPanel(&UiShopBuyMultiPanel::bindData, kRefreshVip, 0, 3, 5);
    EXPECT_EQ(text("txt_price_total"), "400");
    tap("btn_ok");
    EXPECT_EQ(lastTip(), "This needs VIP 4");
    openPanel(&UiShopBuyMultiPanel::bindData, kRefreshVip, 0, 1, 5);
    // Read after the refused attempts, so that the 224 are the price of this one purchase.
    const int gold = own().gold;
    tap("btn_ok");
    EXPECT_EQ(own().gold, gold - 224);
    EXPECT_FALSE(isOpen(kUiShopBuyMultiPanel));
}

} // namespace
