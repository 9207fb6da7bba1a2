/*
 * Plays through the war's award pages on a sample server: it opens the award list, collects, moves
 * the clock past treasures and midnights, and compares texts, rows and holdings with what was
 * noted before. The list opens from the main screen, so windows must be closed before it is opened
 * again. The last tests leave the pages aside and call the rules for rank ranges, city order and
 * countdowns, the first two on small tables of their own.
 */
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/CountryWarAwardPanel/Kinds.h"
#include "Game/Ui/CountryWarAwardPanel/WarAwardRules.h"
#include "Game/Ui/TaskPanel/UiTaskPanel.h"
#include "sample/server/Cities.h"
#include "sample/server/Nation.h"
#include "tests/support/Journey.h"

namespace {

constexpr int kAwardVoucher = 1057, kValourVoucher = 1058;

struct WarAwardJourney : Journey {
    // Starts at the mission button, so it can't be called while another window covers that button.
    void openAwards()
    {
        tap("btn_mission");
        tap("task_category_3");
    }
    // The second tap dismisses the display of gains, which would otherwise stand before the panel.
    // Tests that look only at holdings tap btn_reward alone.
    void receiveAward()
    {
        tap("btn_reward");
        tap({ 667, 30 }); // what he has gained
    }
};

// The order of the checks follows the list: after each receipt the next award is selected without
// a tap, so each block reads the page of another style.
TEST_F(WarAwardJourney, HeReceivesAnAwardOfEachStyleAndTheNextIsSelected)
{
    // A copy, so it keeps the holdings from before the first receipt.
    const S2CPlayerAttribute before = player().attributes;
    openAwards();
    EXPECT_EQ(text("txt_reward_percent"), "450/5200");
    EXPECT_EQ(text("txt_official_add"), "Judge 20%");
    EXPECT_EQ(
        number("txt_city_count"), std::ssize(player().find<sample::Cities>()->getWorldCitiesOf(player().role.camp)))
        << "all that his country holds";
    // Three cities share a row and the last may be partly filled, so the division rounds up: 7
    // cities take (7 + 2) / 3 = 3 rows.
    EXPECT_EQ(rowCount("list_citys"), (number("txt_city_count") + 2) / 3);
    receiveAward();
    EXPECT_GT(player().attributes.wood, before.wood);

    EXPECT_EQ(text("txt_personal_official"), "Judge");
    EXPECT_TRUE(isShown("award_item_2"));
    EXPECT_FALSE(isShown("award_item_3"));
    EXPECT_TRUE(isShown(row("list_awards", 0, "img_sel")));
    receiveAward();
    EXPECT_EQ(text("txt_ranking"), "4");
    receiveAward();
    EXPECT_EQ(text("txt_country_rank"), "2");
    EXPECT_EQ(text("img_country_0,txt_score"), "1530");
    EXPECT_EQ(picture("img_country_0"), "common/TY_Flag_Qin.png");
    receiveAward();
    EXPECT_EQ(text("txt_rank_incountry"), "7");
    receiveAward();
    EXPECT_EQ(text("txt_nation_level"), "Duchy") << "as in the hall of seasons";
    EXPECT_TRUE(isShown("award_item_4"));
    // The dot stays while even one award is left and goes out with the last.
    EXPECT_TRUE(isShown("task_category_3,img_tip"));
    receiveAward();

    // The difference is taken over all the receipts, not the last one alone.
    EXPECT_EQ(player().attributes.jade, before.jade + 200);
    EXPECT_EQ(text("txt_btn_recieve"), "Received");
    EXPECT_FALSE(isEnabled("btn_reward"));
    EXPECT_EQ(countShown("img_not_get"), 0);
    EXPECT_FALSE(isShown("task_category_3,img_tip"));
    tap("btn_help");
    EXPECT_TRUE(showsText("What the war pays"));
}

TEST_F(WarAwardJourney, TheTreasureOfACityIsPaidWhenItsTimeIsUp)
{
    openAwards();
    // The list isn't empty before, so only the growth tells what the hour has brought.
    const int held = rowCount("list_awards");
    closeWindows();
    skip(3600);
    openAwards();
    EXPECT_EQ(rowCount("list_awards"), held + 2);
    EXPECT_EQ(text("txt_city_name"), "Ashford");
    const int coins = player().attributes.coin;
    tap("btn_reward");
    EXPECT_EQ(player().attributes.coin, coins + 10'000);
}

TEST_F(WarAwardJourney, MidnightPaysWhoeverHasFoughtThatDay)
{
    // The treasures must be in the list before it is counted, or the first midnight would seem to
    // pay too much.
    skip(3600); // a city's treasure
    openAwards();
    int held = rowCount("list_awards");
    for (const auto& [exploits, awards] : { std::pair(50, 2), { 0, 0 }, { 5, 1 } }) { // his place wins nothing for 5
        closeWindows();
        player().earn(kExploit, exploits);
        // Worked out anew in each round, so that the clock lands on the start of the next day
        // however long the round before took.
        skip(TimeUtils::calcNextDayStartTime() - serverNow());
        openAwards();
        // The sum carries over from round to round: 2 more, then the same again, then 1 more.
        EXPECT_EQ(rowCount("list_awards"), held += awards) << exploits;
        EXPECT_EQ(text("txt_official_add"), "") << "he holds no post now";
    }
}

TEST_F(WarAwardJourney, AnOfficialIsPaidEachDay)
{
    // The post must be held before midnight, since the turn of the day is what pays it.
    sample::givePost(player(), kGeneral);
    const int gold = player().attributes.gold;
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    openAwards();
    EXPECT_EQ(text("txt_personal_official"), "General");
    receiveAward();
    EXPECT_EQ(player().attributes.gold, gold + 140) << "as the officials' rewards list it";
}

// Only the server runs through the three days; the client then starts again and must find their
// awards in the list it is sent.
TEST_F(WarAwardJourney, AnOfficialIsPaidAlsoForTheDaysThatHeWasAway)
{
    sample::givePost(player(), kGeneral);
    openAwards();
    const int held = rowCount("list_awards");
    // The newest date so far, noted to prove later that the top rows are all newer.
    const std::string yesterday = text(row("list_awards", 0, "txt_date"));
    server->step(3 * kDay);
    restartClient();
    wait(1);
    openAwards();
    EXPECT_EQ(rowCount("list_awards"), held + 3 + 2) << "and the treasures of two cities";
    std::set<std::string> days;
    // Four rows give only three dates, because two of the rows share a day and the set drops the
    // repeat.
    for (int place = 0; place < 4; ++place)
        days.insert(text(row("list_awards", place, "txt_date")));
    EXPECT_EQ(days.size(), 3);
    EXPECT_FALSE(days.contains(yesterday));
}

TEST_F(WarAwardJourney, ARankingAwardListsThePlayersOfEachCamp)
{
    openAwards();
    tap(row("list_awards", 3));
    // Compares the middles on the screen; the margin of 50 makes sure that the dot lies clearly to
    // the right and not just off the centre.
    EXPECT_GT(middleOf("img_dot_2").x, middleOf("node_start").x + 50) << "the leader's axis points to the right";
    tap("btn_detail");
    EXPECT_EQ(text("txt_rank_camp_1"), "2. Sunmere");
    // The disabled button is the one whose list is shown, so the page opens on camp 1 and
    // btn_rank_0 leads to the other.
    EXPECT_FALSE(isEnabled("btn_rank_1"));
    EXPECT_EQ(text(row("listItems", 0, "txt_name")), "Player");
    EXPECT_EQ(text(row("listItems", 0, "txt_zg")), "450") << "as his share of the yield tells";
    EXPECT_EQ(text(row("listItems", 0, "txt_guildname")), "Dawn Riders");
    EXPECT_EQ(text(row("listItems", 2, "txt_guildname")), "In no guild");
    tap("btn_rank_0");
    EXPECT_EQ(text(row("listItems", 0, "txt_zg")), "510");
    EXPECT_NE(text(row("listItems", 0, "txt_name")), "Player");
}

// Each entry breaks another expectation: a huge count with unknown cities, an unknown style, a
// camp and a received mark out of range, and a negative score. The page must still draw something
// sensible for each.
TEST_F(WarAwardJourney, AwardsThatNoHonestServerSendsDoNoHarm)
{
    openAwards();
    player().sendList(280,
        std::vector<CountryAwardEntry> {
            { .awardId = 1, .style = 0, .values = { 0, 0, 5000 }, .cityIds = { 0, 99'999, 101 } },
            { .awardId = 2, .style = 77 }, { .awardId = 3, .camp = 99, .style = 5, .isReceived = 7 },
            { .awardId = 4, .style = 3, .campScores = { -100 } } });
    look();
    // The list stops at 40 rows, where 5000 cities by threes would need 1667. Of the three ids
    // only 101 has a name to show.
    EXPECT_EQ(rowCount("list_citys"), 40);
    EXPECT_EQ(countShown("txt_city_name"), 1);
    // An unknown style has no page of its own, so there isn't even a button.
    tap(row("list_awards", 1));
    EXPECT_EQ(countShown("btn_reward"), 0);
    tap(row("list_awards", 2));
    EXPECT_EQ(text("txt_rank_incountry"), "None");
    // The received mark 7 is neither 0 nor 1, and the button is off.
    EXPECT_FALSE(isEnabled("btn_reward"));
    EXPECT_EQ(countShown("img_dot_0"), 0);
    tap(row("list_awards", 3));
    EXPECT_EQ(text("txt_btn_recieve"), "Collect");
    EXPECT_FALSE(isEnabled("btn_reward"));

    // An empty list must also clear the rows of the list before it.
    player().sendList(280, std::vector<CountryAwardEntry> {});
    look();
    EXPECT_TRUE(isShown("img_empty"));
}

TEST_F(WarAwardJourney, HeExchangesVouchersAndCountsAndDotsFollow)
{
    tap("btn_mission");
    tap("task_category_4");
    EXPECT_TRUE(isShown("img_rp_1"));
    EXPECT_FALSE(isShown("img_rp_4"));
    tap("Button_1");
    EXPECT_EQ(countShown("btn_buy"), 2);
    // Noted first, because he may hold some already and the purchase adds just one.
    const int hours = player().held(sample::prop(1042));
    tap("item_1,btn_buy");
    EXPECT_EQ(player().held(sample::prop(1042)), hours + 1);
    EXPECT_EQ(player().held(sample::prop(kAwardVoucher)), 2);
    tap({ 667, 30 }); // what he has gained
    EXPECT_EQ(text("item_0,txt_have"), "/2");
    EXPECT_FALSE(isEnabled("item_0,btn_buy"));
    // Each tab has its own dot. The purchase puts out the one here, while the two vouchers that he
    // still holds keep the one of tab 0 lit.
    EXPECT_FALSE(isShown("img_rp_1"));
    EXPECT_TRUE(isShown("img_rp_0")) << "two are just enough there";

    // Naming a voucher chooses its tab, although Button_1 was the last one tapped.
    findOpenPanel<UiTaskPanel>()->refreshPanelByTaskType(UiTaskPanel::kAwardCheck, kValourVoucher);
    look();
    EXPECT_TRUE(isShown("Button_2,img_sel"));
}

TEST_F(WarAwardJourney, TheOfficialsGiftButtonListsTheAwardsByPost)
{
    sample::givePost(player(), kGeneral);
    tap("btn_country");
    tap("btn_official");
    tap("Button_gift");
    EXPECT_EQ(rowCount("list_view"), 7);
    EXPECT_TRUE(isShown(row("list_view", 2, "img_bg_own")));

    // The answer comes while the gift list is open. It must leave the rows alone, so the same row
    // is read again afterwards.
    PlayerProcessor::sharedPlayerProcessor()->requestRankingTopList(1);
    look();
    EXPECT_EQ(text(row("list_view", 2, "text_stage")), "General") << "a top list once made ranking rows of them";
    EXPECT_EQ(text(row("list_view", 2, "item_0,txt_num")), "140");
}

TEST_F(WarAwardJourney, TheAwardPanelLeadsToTheStagesAndTheScoredCities)
{
    open(kUiCountryWarAwardPanel);
    // The texts are read only after the answers to the opening requests are in.
    waitUntil([this] { return !isWaiting(); });
    EXPECT_EQ(text("fnt_king_camp_0"), "Greyfen");
    // Only the days are compared, since the rest of the countdown moves on while the test runs.
    EXPECT_EQ(text("txt_season_left_time").substr(0, 4), "18d ");
    tap("layout_settlement_box");
    EXPECT_TRUE(isShown(row("list_view", 3, "img_bg_own"))) << "his country is at its second stage";
    EXPECT_EQ(text(row("list_view", 0, "item_0,txt_num")), "625");
    tap("btn_close");

    tap("layout_tab_1");
    EXPECT_NE(text("txt_countrywar_time"), "");
    tap("layout_capture_info");
    // As with the rank buttons, the tab that is shown is the one that can't be tapped.
    EXPECT_FALSE(isEnabled("btn_tab_capture"));
    EXPECT_EQ(text("txt_score_capture_score_level"), "5");
    tap("btn_tab_occupy");
    EXPECT_GT(number("txt_score_occupy_total"), 0);
    tap("btn_close");
    tap("layout_tab_2");
    EXPECT_FALSE(isShown("score_info_page"));
}

using WarAwardRulesTest = UiTest;

// A range runs from one behind the number of the row before up to its own number: 10 after 3 gives
// 4--10. Row 21 has 2 after 5, so no such span exists and its range is place 2 alone.
TEST_F(WarAwardRulesTest, ARangeBeginsBehindTheRowBefore)
{
    std::string rows = "AwardID,AwardStyle,AwardNumber\n20,4,5\n21,4,2\n22,4,3\n23,4,10\n24,4,50\n";
    // Rows of another style, with lower ids, must not be taken for ranges or shift their index.
    for (int id = 1; id < 20; ++id)
        rows += std::to_string(id) + ",1,0\n";
    table("countrynationaward.csv", rows);
    static constexpr struct {
        const char* label;
        int lowest, highest;
    } kRanges[] = { { "1--5", 1, 5 }, { "2", 2, 2 }, { "3", 3, 3 }, { "4--10", 4, 10 }, { "11--50", 11, 50 } };
    EXPECT_EQ(countRankRanges(), 5);
    EXPECT_FALSE(findRankRange(5));
    for (int index = 0; const auto& expected : kRanges) {
        // A missing range becomes an empty one, so the checks below fail with a message instead of
        // an exception.
        const RankRange range = findRankRange(index++).value_or(RankRange());
        EXPECT_EQ(range.label(), expected.label);
        // Goes one step past both ends: 0 and 51 lie in no range.
        for (int rank = 0; rank <= 51; ++rank)
            EXPECT_EQ(range.holds(rank), rank >= expected.lowest && rank <= expected.highest)
                << expected.label << " " << rank;
    }
}

// Type 1 goes before type 2, so city 1 is last of the known ones. The params don't count by size:
// they come as 1, 8, 2, 0, 3, 5. Cities 8 and 7 share type and param, and there the larger count
// leads. Ids without a row follow at the end, the highest first: 777, 0, -4.
TEST_F(WarAwardRulesTest, CitiesAreOrderedByWhatTheyYield)
{
    table("city.csv",
        "CityID,AwardType,AwardParam,AwardCount\n1,2,1,9\n2,1,5,9\n3,1,3,9\n4,1,0,9\n5,1,2,9\n6,1,8,9\n7,1,1,1\n8,1,1,"
        "9\n");
    std::array ids { 0, 1, 777, 2, 3, -4, 4, 5, 6, 7, 8 };
    sortScoredCities(ids);
    EXPECT_EQ(ids, (std::array { 8, 7, 6, 5, 4, 3, 2, 1, 777, 0, -4 }));
}

// The contest's form leaves out whole days: 90,000 seconds are a day and an hour, of which it
// shows 01:00:00, and an exact day leaves it nothing to show. A dash stands for no value, which is
// also what zero and negative times give.
TEST_F(WarAwardRulesTest, ACountdownTakesTheShortestForm)
{
    static constexpr struct {
        int seconds;
        const char *ofSeason, *ofContest;
    } kCases[] = { { 90'000, "1d 01:00:00", "01:00:00" }, { 86'400, "1d 00:00:00", "-" },
        { 86'399, "23:59:59", "23:59:59" }, { 3600, "01:00:00", "01:00:00" }, { 60, "01:00", "01:00" },
        { 59, "59s", "59s" }, { 0, "-", "-" }, { -90'000, "-", "-" } };
    for (const auto& expected : kCases) {
        EXPECT_EQ(seasonCountdown(expected.seconds).value_or("-"), expected.ofSeason);
        EXPECT_EQ(contestCountdown(expected.seconds).value_or("-"), expected.ofContest);
    }
}

} // namespace
