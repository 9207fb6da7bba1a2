/*
 * Checks the rules behind a draw: how it is paid, when it is refused, and how the map flashes
 * before the result. The fixture replaces the price table with small numbers, while own() and
 * holdHeroes() set tickets, money, due times and roster size for a case. Kinds come in pairs, a
 * single draw and a draw of ten, for coins, gold and merit in that order.
 */
#include "Game/Ui/DrawCardPanel/DrawRules.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"

#include "Game/Data/GameOptions.h"
#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/DrawCardPanel/UiDrawCardMainPanel.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"
#include "tests/support/UiTest.h"

#include <climits>

static constexpr int kDraw = 315;

struct DrawTest : UiTest {
    DrawTest()
    {
        // The options object is shared between tests and one of them turns reviewMode on, so it is
        // reset here.
        GameOptions::GetInst()->reviewMode = false;
        // Rows 14 to 19 are the six prices in the order of the kinds, 20 is the discount in
        // percent, and 21 to 23 are the ticket types.
        std::string values = "Type,Value\n";
        for (int row = 1; row <= 13; ++row)
            values += std::to_string(row) + ",0\n";
        table("initvalue.csv",
            values + "14,10\n15,90\n16,25\n17,200\n18,30\n19,270\n20,50\n21,1021\n22,1022\n23,1023\n24,3\n");
    }
    /// As many of each ticket and of each currency. What is due is the free draw and the discount.
    void own(int tickets, int money, bool isDue)
    {
        receiveList<PropEntry>(83,
            { { .uid = 1, .propType = 1021, .count = tickets }, { .uid = 2, .propType = 1022, .count = tickets },
                { .uid = 3, .propType = 1023, .count = tickets } });
        own().attributes.coin = own().attributes.gold = own().attributes.merit = money;
        own().drawCard.freeCoinDraws = 1;
        own().drawCard.nextFreeCoinDraw = own().drawCard.nextGoldDiscount = isDue ? 0 : INT_MAX;
    }
    void holdHeroes(int count)
    {
        std::vector<HeroEntry> heroes;
        for (int id = 1; id <= count; ++id)
            heroes.push_back({ .heroId = id, .heroType = 101, .grade = 1, .level = 1 });
        receiveList(36, heroes);
    }
    static PlayerProcessor& own() { return *PlayerProcessor::sharedPlayerProcessor(); }
};

TEST_F(DrawTest, EachKindIsPaidAsItsPriceRowSays)
{
    // means is 0 for free, 1 for tickets, 2 gold, 3 merit, 4 coins; shortage is 0 or what is
    // lacking: 1 gold, 2 merit, 3 coins. A due free draw goes before tickets, and enough tickets
    // go before money; 9 do not count towards ten. The discount is for the single gold draw and
    // rounds down: 25 at 50 percent is 12, while ten still cost 200.
    static constexpr struct {
        int kind, tickets, money;
        bool isDue;
        int means, amount, shortage;
        const char* price;
        const char* icon;
    } kCases[] = {
        { kCoinDraw, 5, 0, true, 0, 0, 0, "Free", "TongQian" },
        { kCoinDraw, 5, 0, false, 1, 1, 0, "1/5", "drawcard_base" },
        { kCoinDraw, 0, 9, false, 4, 10, 3, "10", "TongQian" },
        { kCoinTenDraw, 9, 90, true, 4, 90, 0, "90", "TongQian" },
        { kCoinTenDraw, 10, 0, true, 1, 10, 0, "10/10", "drawcard_base" },
        { kGoldDraw, 1, 99, true, 1, 1, 0, "1/1", "drawcard_gold" },
        { kGoldDraw, 0, 12, true, 2, 12, 0, "12", "JinDing" },
        { kGoldDraw, 0, 24, false, 2, 25, 1, "25", "JinDing" },
        { kGoldTenDraw, 0, 199, true, 2, 200, 1, "200", "JinDing" },
        { kMeritDraw, 0, 30, true, 3, 30, 0, "30", "WuXun" },
        { kMeritTenDraw, 9, 269, true, 3, 270, 2, "270", "WuXun" },
        { kMeritTenDraw, 12, 0, true, 1, 10, 0, "10/12", "drawcard_merit" },
    };
    open(kUiDrawCardMainPanel);
    auto* price = find<engine::Text>("txt_price_coin_set");
    for (const auto& each : kCases) {
        SCOPED_TRACE(&each - kCases);
        own(each.tickets, each.money, each.isDue);
        int means = -1, ticket = -1, amount = -1;
        EXPECT_EQ(UiDrawCardMainPanel::getDrawCardOpInfo(each.kind, means, ticket, amount), each.shortage);
        EXPECT_EQ(std::tuple(means, ticket, amount), std::tuple(each.means, 1021 + each.kind / 2, each.amount));
        // The coin widgets serve for every kind here, since the method fills whichever pair it is
        // given.
        UiDrawCardMainPanel::updatePriceInfo(each.kind, find<engine::ImageView>("img_price_coin_set"), price);
        EXPECT_EQ(price->getString(), each.price);
        EXPECT_EQ(price->getTextColor() == kPureRed, each.shortage != 0);
        EXPECT_NE(picture("img_price_coin_set").find(each.icon), std::string::npos);
    }
}

TEST_F(DrawTest, TheMeritMarksNeedMoreThanThePriceOrEnoughTickets)
{
    open(kUiDrawCardMainPanel);
    for (const auto& [tickets, merit, one, ten] : { std::tuple(0, 30, false, false), { 0, 270, true, false },
             { 0, 271, true, true }, { 9, 0, true, false }, { 10, 0, true, true } }) {
        own(tickets, merit, false);
        post(kSecondTick);
        EXPECT_EQ(std::pair(isShown("img_merit_single_tips"), isShown("img_merit_single_tips_10")), std::pair(one, ten))
            << tickets << " " << merit;
        // Whole draws only: 271 merit at 30 each shows 9.
        EXPECT_EQ(text("txt_merit_remain"), std::to_string(merit / 30));
    }
}

TEST_F(DrawTest, UnderReviewGoldLooksLikeMeritAndNoPriceIsRewritten)
{
    own(0, 1000, false);
    open(kUiDrawCardMainPanel);
    // Ten tickets would turn the price into "10/10"; with reviewMode on, the 200 written at
    // opening has to stay.
    GameOptions::GetInst()->reviewMode = true;
    own(10, 1000, false);
    post(kSecondTick);
    EXPECT_EQ(picture("img_price_gold_set"), "common/TY_Res_WuXun_Small.png");
    EXPECT_EQ(text("txt_price_gold_set"), "200");
}

TEST_F(DrawTest, AFullRosterAndTheDailyLimitStopADraw)
{
    // The roster holds 300: with 290 heroes ten more fit, with 291 they do not, and at 300 a
    // single draw is refused too.
    own(0, 1000, true);
    for (const auto& [heroes, one, ten] :
        { std::tuple(290, 0, 0), { 291, 0, 976 }, { 299, 0, 976 }, { 300, 976, 976 } }) {
        holdHeroes(heroes);
        EXPECT_EQ(std::pair(drawRefusal(kGoldDraw), drawRefusal(kGoldTenDraw)), std::pair(one, ten)) << heroes;
    }

    holdHeroes(1);
    own().drawCard.coinDraws = own().drawCard.coinTenDraws = 3;
    auto* panel = open<UiDrawCardMainPanel>(kUiDrawCardMainPanel);
    tap("btn_coin_set");
    EXPECT_EQ(lastTip(), gameText(1140));
    EXPECT_EQ(dailyRefusal(kCoinDraw), 0); // the free one
    own().drawCard.freeCoinDraws = 0;
    tap("btn_coin_single");
    EXPECT_EQ(lastTip(), gameText(1139));
    EXPECT_EQ(sentCount(kDraw), 0);
    panel->drawOperate(kCoinDraw); // drawing again leaves the limit to the server
    EXPECT_EQ(sentCount(kDraw), 1);
}

TEST_F(DrawTest, MissingCellsDelayNoFlashButHastenTheLaterOnes)
{
    const auto millis = [](const std::vector<int>& picks, int heroCount) {
        const int onMap[] = { 1 };
        const FlashPlan plan = planFlashes(picks, onMap, heroCount);
        std::vector<long> times;
        for (const FlashPlan::Flash& flash : plan.flashes)
            times.push_back(std::lround(flash.time * 1000));
        times.push_back(std::lround(plan.resultTime * 1000));
        return times;
    };
    // After the pick at index i the next flash waits 270 - 30 * i ms, and only picks on the map
    // take time. The result follows the last wait by 400 ms for one hero and by 500 for ten. In {
    // 2, 1, 2, 1 } the pick at index 1 flashes at 10 and waits 240, the one at index 3 flashes at
    // 250 and waits 180, and 400 more give 830.
    EXPECT_EQ(millis(std::vector(7, 1), 1), (std::vector<long> { 10, 280, 520, 730, 910, 1060, 1180, 1670 }));
    EXPECT_EQ(millis(std::vector(10, 1), 10).back(), 1860);
    EXPECT_EQ(millis({ 2, 1, 2, 1 }, 1), (std::vector<long> { 10, 250, 830 }));
    EXPECT_EQ(millis(std::vector(10, 2), 10), std::vector<long> { 510 });
}

TEST_F(DrawTest, TheFlashPicksFromTheFavouredCampOrFromAllButTheLastCell)
{
    table("editor_drawCard.csv", "CellId,HeroType,Row,Col\n1,101,0,1\n2,201,0,2\n");
    own().drawCard.savedCamp = 99; // without heroes
    // The last cell is left out, so of two cells only 101 remains; with a single cell, as at the
    // end, nothing does.
    EXPECT_EQ(pickFlashes(10), std::vector(10, 101));
    own().drawCard.savedCamp = 3;
    // The favoured camp's heroes are picked though the table holds none of them, so a pick need
    // not be on the map.
    EXPECT_EQ(std::ranges::count(pickFlashes(10), 3, [](int type) { return type / 100; }), 10);
    own().drawCard.savedCamp = 0;
    table("editor_drawCard.csv", "CellId,HeroType,Row,Col\n1,101,0,1\n");
    EXPECT_TRUE(pickFlashes(10).empty());
}
