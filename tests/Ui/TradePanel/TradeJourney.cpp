/*
 * Trades in the hall against the sample server and compares what the windows show with the goods
 * and coins the server holds. A journey opens the hall from its building, goes on to a dialog to
 * buy or sell, and may then look at the records or revoke an order. Prices are counted in
 * thousandths of a coin, goods in lots, and all goods share one allowance a day. Several journeys
 * hang on the order of steps, since an order meets the offers of its day and what remains waits
 * for the next.
 */
#include "Game/Framework/User.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/TradeProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TradePanel/Kinds.h"
#include "Game/Ui/TradePanel/UiTradeRecordSelectPanel.h"
#include "tests/support/Journey.h"

namespace {

// The number of the request that carries an order; counting it shows whether a refused order
// stayed with the client.
constexpr int kOperate = 250;

struct TradeJourney : Journey {
    S2CPlayerAttribute& own() { return player().attributes; }
    // The button picks the good with which the hall opens. Both taps need the manor in view, so
    // open windows have to be closed first.
    void enterHall(const char* button)
    {
        tap("node_building_trade,layoutTouch");
        tap(button);
    }
};

// Buys 2000 stone, sells 1000 and finds both among the records. An empty offer shows dashes and
// opens no dialog when it is tapped.
TEST_F(TradeJourney, TakesAnOfferOfEachSideAndFindsThemAmongTheRecords)
{
    const S2CPlayerAttribute before = own();
    enterHall("btn_trade_shi");
    EXPECT_EQ(text("txt_title_item_type_name"), "Stone");
    EXPECT_EQ(text("node_buy_item_4,txt_trade_price"), "--");
    tap("node_buy_item_4,loyout_touch");
    EXPECT_FALSE(isOpen(kUiTradeSellPanel));

    tap("node_sell_item_0,loyout_touch");
    EXPECT_EQ(text("txt_trade_price"), "Stone: 0.620 coins");
    tap("btn_add_count");
    // One tap on the plus goes from one lot to two: 2000 units at 0.620 make 1240 coins.
    EXPECT_EQ(text("txt_total_price"), formatted("1240/%d", before.coin));
    tap("btn_buy");
    EXPECT_EQ(own().stone, before.stone + 2000);
    EXPECT_EQ(own().coin, before.coin - 1240);
    EXPECT_EQ(text("node_sell_item_0,txt_trade_count"), "2000");
    EXPECT_EQ(text("txt_trade_stone"), "2000/500000");
    EXPECT_EQ(text("txt_trade_wood"), "2000/500000") << "all goods share it";

    tap("node_buy_item_0,loyout_touch");
    EXPECT_EQ(text("txt_tax"), "5%");
    // The limit already includes the lot about to be sold: 2000 bought plus 1000.
    EXPECT_EQ(text("txt_trade_limit"), "3000/500000");
    tap("btn_sell");
    // The seller pays the tax: 590 coins less 5 percent are 560.5, and the fraction is dropped.
    EXPECT_EQ(own().coin, before.coin - 1240 + 560);

    tap("btn_record");
    EXPECT_EQ(text("txt_list_count"), "2 in all");
    // The newest record comes first, so row 0 is the sale with its tax and row 1 the purchase,
    // which has none.
    EXPECT_EQ(text(row("list_items", 0, "txt_taxes")), "5%");
    EXPECT_EQ(text(row("list_items", 1, "txt_taxes")), "-");
    EXPECT_EQ(number(row("list_items", 1, "txt_price_sum")), 1240);
    EXPECT_NEAR(TimeUtils::parseTimeString(text(row("list_items", 0, "txt_time")).c_str()), server->now(), 10);

    closeWindows();
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    enterHall("btn_trade_shi");
    EXPECT_EQ(text("txt_trade_stone"), "0/500000") << "the allowance is that of a day";
}

// Goods and coins are taken as soon as an order is placed and come back in full when it is
// revoked, along with the allowance it had used.
TEST_F(TradeJourney, PlacesOrdersAndRevokesThem)
{
    const S2CPlayerAttribute before = own();
    enterHall("btn_trade_mu");
    tap("btn_tab_iron");
    tap("btn_sell");
    tap("btn_add_price");
    tap("slider_trade_count"); // in its middle
    EXPECT_EQ(text("txt_trade_count"), "150000/300000");
    // Twice 150000, since the allowance counts weight and not units.
    EXPECT_EQ(text("txt_trade_limit"), "300000/500000") << "iron weighs double";
    tap("btn_sell");
    EXPECT_EQ(lastTip(), "Your order to sell is placed");
    EXPECT_EQ(own().iron, before.iron - 150'000);
    tap("btn_buy");
    // Dragged to its left end, the slider gives the lowest price, so the single lot of 1000 costs
    // 600 coins.
    drag("slider_trade_price", { -400, 0 });
    EXPECT_EQ(text("txt_trade_price"), "Iron: 0.600 coins");
    tap("btn_buy");

    tap("btn_revoke");
    EXPECT_EQ(text(row("list_items", 0, "txt_price")), "0.930");
    tap(row("list_items", 0, "btn_revoke"));
    EXPECT_EQ(lastTip(), "You get back 150000 Iron in your Capital");
    // Row 0 again, because the order to buy has moved up after the first was revoked.
    tap(row("list_items", 0, "btn_revoke"));
    EXPECT_EQ(lastTip(), "You get back 600 coins");
    EXPECT_TRUE(isShown("txt_trade_empty"));
    tap("btn_close");
    EXPECT_EQ(std::pair(own().iron, own().coin), std::pair(before.iron, before.coin));
    EXPECT_EQ(text("txt_trade_iron"), "0/500000");
}

// Follows an order that is met in part. Of 23000 wood at 0.460 the buyers take 20000 at once; 3000
// wait for the next day's buyers, while the 5000 at 0.900 find nobody.
TEST_F(TradeJourney, EachDayBringsNewOffersWhichMeetTheOpenOrders)
{
    // Sends the order past the dialog, so that price and count can be chosen freely.
    const auto sell = [this](int price, int count) {
        TradeProcessor::sharedTradeProcessor()->requestTradeOperate(kTradeSell, 0, kTradeWood, price, count);
        look();
    };
    const int wood = own().wood;
    enterHall("btn_trade_mu");
    sell(460, 23'000); // three thousand more than all buyers want
    sell(900, 5000); // too dear for them
    EXPECT_EQ(text("node_buy_item_0,txt_trade_price"), "--");
    EXPECT_EQ(text("txt_trade_wood"), "28000/500000");
    closeWindows();

    // Read after the first sales, so that the difference below holds the night's earnings alone.
    const int coins = own().coin;
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    // The waiting 3000 go to the best new buyers at the buyers' prices, 2000 at 0.490 and 1000 at
    // 0.480. That makes 1460 coins, or 1387 after the tax.
    EXPECT_EQ(own().coin, coins + (2000 * 49 + 1000 * 48) / 100 * 95 / 100);
    enterHall("btn_trade_mu");
    tap("btn_record");
    EXPECT_NEAR(TimeUtils::parseTimeString(text(row("list_items", 0, "txt_time")).c_str()), server->now(), 10);
    tap("btn_close");
    EXPECT_EQ(text("node_buy_item_0,txt_trade_price"), "0.480");
    EXPECT_EQ(text("node_buy_item_0,txt_trade_count"), "3000");
    sell(480, 1000);
    tap("btn_revoke");
    // The order at 0.480 met a buyer at once, so the dear one of yesterday is the single one left.
    EXPECT_EQ(rowCount("list_items"), 1);
    tap(row("list_items", 0, "btn_revoke"));
    // Sold for good are 23000 and 1000; the 5000 have come back.
    EXPECT_EQ(own().wood, wood - 24'000);
    tap("btn_close");
    EXPECT_EQ(text("txt_trade_wood"), "1000/500000") << "the order was that of yesterday";
}

// A lower price lets him afford more lots, which changes the scale of the slider. The ball must
// stay near the middle instead of jumping with it.
TEST_F(TradeJourney, TheCountsBallStaysWhereItIsWhenThePriceChanges)
{
    const auto ball = [this] { return find<engine::Slider>("slider_trade_count")->getBall()->getPosition().x; };
    // Adding the difference sets the coins to exactly 50000, whatever the sample player began
    // with.
    player().earn(kCoins, 50'000 - own().coin);
    enterHall("btn_trade_mu");
    tap("btn_buy");
    tap("slider_trade_count"); // in its middle
    const float middle = ball();
    ASSERT_GT(middle, 50);
    tap("btn_minus_price");
    EXPECT_NEAR(ball(), middle, 20);
}

// The plus changes the count without a drag. A tap at the left end of the slider must still bring
// back the least count, after one step as after five.
TEST_F(TradeJourney, TheCountFollowsTheBallToTheEndAfterThePlus)
{
    enterHall("btn_trade_mu");
    for (const char* dialog : { "btn_sell", "btn_buy" }) {
        tap(dialog);
        const std::string least = text("txt_trade_count");
        for (const int steps : { 1, 5 }) { // one alone hardly moves the ball
            for (int i = 0; i < steps; ++i)
                tap("btn_add_count");
            EXPECT_NE(text("txt_trade_count"), least);
            tap(find("slider_trade_count")->toWorldSpace({ 0, 5 }));
            EXPECT_EQ(text("txt_trade_count"), least) << dialog << steps;
        }
        tap("btn_close");
    }
}

// 700 coins give a choice of one lot. Coins that come while the dialog is open must raise the
// highest count there, and the hall must show them too once the dialog is closed.
TEST_F(TradeJourney, MoneyThatArrivesCanBeSpentInTheOpenDialog)
{
    player().earn(kCoins, 700 - own().coin);
    enterHall("btn_trade_mu");
    tap("btn_buy");
    EXPECT_EQ(text("txt_trade_count"), "1000/1000");
    player().earn(kCoins, 70'000);
    look();
    EXPECT_EQ(number("txt_coin"), 70'700);
    EXPECT_NE(text("txt_trade_count"), "1000/1000");
    tap("btn_close");
    EXPECT_EQ(text("txt_my_coin"), shortNumber(70'700));
}

// Each refusal has its own cause, prepared here just under a lot of 1000: 499 coins, 999 wood, and
// 500 left of the allowance. The client has to find the cause itself, so no order may reach the
// server.
TEST_F(TradeJourney, AnOrderThatCannotBeMetIsNotSent)
{
    player().earn(kCoins, 499 - own().coin);
    player().earn(kWood, 999 - own().wood);
    player().setCounter(kCounterTraded, 499'500);
    enterHall("btn_trade_mu");
    const auto expectRefusal = [this](const char* button, int textId) {
        tap(button); // of the hall, then of the dialog
        tap(button);
        EXPECT_EQ(lastTip(), gameText(textId));
        tap("btn_close");
    };
    expectRefusal("btn_buy", 18);
    expectRefusal("btn_sell", 971);
    tap("btn_tab_stone");
    // The stone was left as it was, so here it is the allowance that falls short.
    expectRefusal("btn_sell", 1066);
    player().send(S2CCountryWarState { .state = 1 });
    // The same taps now give another tip, so the state of the war is looked at before the
    // allowance.
    expectRefusal("btn_sell", 899);
    EXPECT_EQ(sentCount(kOperate), 0);

    // The hall shows stone by now. Taken for the stone, this answer would turn the first price
    // into 0.001.
    player().send(S2CTradeGenreList { .itemType = kTradeWood, .buyOffers = { { 1, 1 } } });
    wait(0.1);
    EXPECT_EQ(text("node_buy_item_0,txt_trade_price"), "0.590") << "a late answer for the wood";
}

// The same city opens the orders to revoke or the records, depending on the tab. The city with id
// 0 shows a text of the game in place of a name.
TEST_F(TradeJourney, ACityLeadsToTheListOfTheChosenTab)
{
    TradeProcessor::sharedTradeProcessor()->cities = { { 101, 2, 1 }, { 0, 0, 1 } };
    openPanel(&UiTradeRecordSelectPanel::refreshPanel);
    wait(0.5);
    EXPECT_EQ(text(row("listItems", 0, "item_1,fnt_city")), gameText(964));
    tap(row("listItems", 0, "item_0,touch"));
    EXPECT_TRUE(isOpen(kUiTradeRevokePanel));
    EXPECT_EQ(sentCount(251), 1);
    tap("btn_close");
    tap("btn_trade_record");
    tap(row("listItems", 0, "item_0,touch"));
    EXPECT_TRUE(isOpen(kUiTradeRecordPanel));
}

} // namespace
