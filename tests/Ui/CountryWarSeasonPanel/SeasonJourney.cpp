/*
 * Follows the cup season through the client, from the daily greeting and the hall of past cups to
 * the situation panel on the map, and then checks the rules beneath on their own. The journeys
 * start in the home city and read what the panels show after the server's answers. The rules tests
 * call joinLords, the two orderings and radarRatios directly with made-up numbers.
 */
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/CountryWarSeasonPanel/Kinds.h"
#include "Game/Ui/CountryWarSeasonPanel/SettlementRows.h"
#include "Game/Ui/CountryWarSeasonPanel/UiCampRadar.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

struct SeasonJourney : WorldMapJourney {
    // Restarts the client and tells whether the greeting was open at any change of panels on the
    // way. The result is gathered with |=, because a panel that closes again before the restart is
    // over would be missed by a single look at the end.
    bool isGreetedOnEntering()
    {
        static constexpr Message<> kPanelsChanged { 575 };
        bool wasOpen = false;
        whenPosted(kPanelsChanged, [&] { wasOpen |= isOpen(kUiCountryWarCupLoginPanel); });
        restartClient();
        // The first handler refers to the local wasOpen, so an empty one takes its place before
        // the function returns.
        whenPosted(kPanelsChanged, [] { });
        return wasOpen;
    }
};

TEST_F(SeasonJourney, TheFirstEntryOfADayTellsOfTheCupAlsoYearsAhead)
{
    EXPECT_FALSE(isGreetedOnEntering());
    // The fixture has already entered on its first day, so a greeting needs a later one. This jump
    // ends in 2031, the year that txt_season_last begins with below.
    skip(7 * 365 * kDay);
    EXPECT_TRUE(isGreetedOnEntering());

    open(kUiCountryWarCupLoginPanel);
    look();
    EXPECT_EQ(text("fnt_session"), "Season 5");
    EXPECT_EQ(text("txt_camp"), "Realm of Greyfen");
    EXPECT_EQ(text("fnt_remain"), "18");
    tap({ 100, 400 });
    EXPECT_FALSE(isOpen(kUiCountryWarCupLoginPanel));

    tap("btn_season");
    EXPECT_EQ(text("fnt_cur_season"), "Season 5");
    EXPECT_EQ(text("txt_season_last").substr(0, 4), "2031");
    EXPECT_EQ(countShown("txt_ranking"), 8);
    EXPECT_EQ(text("country_list_0,txt_level"), "Empire");
    const std::string left = text("txt_season_left");
    wait(2);
    // These are strings, compared character by character, which follows the countdown while both
    // have the same number of digits.
    EXPECT_LT(text("txt_season_left"), left);
    tap("btn_close");
    tap("node_building_settlement,layoutTouch");
    // Season 5 is running, so four past ones are listed.
    EXPECT_EQ(rowCount("list_countrywar_session"), 4);
}

TEST_F(SeasonJourney, TheHallShowsTheCampsAndLordsOfEachPastCup)
{
    tap("node_building_settlement,layoutTouch");
    // Row 3 is the last of the four, so the hall opens on the latest past cup.
    EXPECT_TRUE(isShown(row("list_countrywar_session", 3, "img_bg_select")));
    EXPECT_EQ(rowCount("list_camp"), 8);
    EXPECT_TRUE(isShown(row("list_camp", 0, "img_swallow_countrys_1")));
    EXPECT_FALSE(isShown(row("list_camp", 0, "img_swallow_countrys_2")));
    const std::string king = text(row("list_camp", 0, "txt_king"));

    // Sent messages are counted afresh from here: a tap on the row that is already selected must
    // not ask the server again.
    forget();
    tap(row("list_countrywar_session", 3));
    EXPECT_EQ(sentCount(323), 0);
    tap(row("list_countrywar_session", 1));
    EXPECT_TRUE(isShown(row("list_countrywar_session", 1, "img_bg_select")));
    EXPECT_EQ(countShown("img_bg_select"), 1);
    EXPECT_NE(text(row("list_camp", 0, "txt_king")), king);
    EXPECT_EQ(text(row("list_camp", 0, "txt_swallow_num")), "3");
    EXPECT_FALSE(isWaiting());

    // A drag on either list moves all that the outer view holds.
    const float top = middleOf("holder_ranking").y;
    drag(engine::Vec2 { 600, 100 }, engine::Vec2 { 600, 500 });
    drag(engine::Vec2 { 600, 100 }, engine::Vec2 { 600, 200 });
    // The drags cover 400 and 100, so the holder should have moved by about 500.
    EXPECT_NEAR(find("holder_ranking")->toWorldSpace({ 0, 20 }).y, top + 500, 60);
    EXPECT_EQ(text(row("list_details", 4, "txt_official_title")), "King");
    EXPECT_EQ(text(row("list_details", 4, "txt_official_num")), "4");
    EXPECT_GT(
        find(row("list_details", 1))->getContentSize().height, find(row("list_details", 4))->getContentSize().height);
}

TEST_F(SeasonJourney, WhoHasWonTheMostExploitsLeadsTheSituationToo)
{
    // This must come before the map is entered. Without it the player has 450, as the next test
    // shows, and 10'000 puts him at the top of the list.
    player().earn(kExploit, 10'000);
    enterMap();
    tap("touch_score");
    EXPECT_EQ(text("player_list_item_0,txt_player"), "Player");
    EXPECT_EQ(text("player_list_item_0,txt_zg"), text("txt_self_zg"));
}

TEST_F(SeasonJourney, TheScoreOnTheMapOpensTheSituation)
{
    enterMap();
    tap("touch_score");
    EXPECT_EQ(text("txt_self_zg"), "450");
    EXPECT_EQ(picture("country_list_0,img_country"), "common/TY_Flag_Wei.png");
    EXPECT_TRUE(isShown("player_list_item_2,txt_player"));
    // A dot's distance from the centre stands for its camp's share in the chart, so the test needs
    // no screen positions.
    const auto reach = [this](const char* dot) { return middleOf(dot).distance(middleOf("node_country_start")); };
    EXPECT_GT(reach("img_dot_5"), 2 * reach("img_dot_0"));

    const float before = reach("img_dot_5");
    S2CCountrySituationResponse odd = PlayerProcessor::sharedPlayerProcessor()->countrySituation;
    // The big negative value pulls the sum of all evolutions below zero, where radarRatios gives
    // no result, so the dots keep their places.
    odd.evolutions[0] = -1'000'000;
    // The third row was shown until now; with a rank that does not fit its place it is hidden.
    odd.topPlayers[2].rank = 2;
    player().send(odd);
    look();
    EXPECT_EQ(reach("img_dot_5"), before) << "without a total the chart stays";
    EXPECT_FALSE(isShown("player_list_item_2"));
}

using SeasonRulesTest = UiTest;

TEST_F(SeasonRulesTest, LordsStandSevenInTheFirstLineAndSixInTheOthers)
{
    // Fifteen lords fill lines of 7, 6 and 2. The comma and space stay in front of each line
    // break, but none follow the last lord.
    std::vector<CountryCupLordEntry> lords(15, { .name = "A", .peerage = 1 });
    lords[1].peerage = 99;
    EXPECT_EQ(joinLords(lords),
        "A[1], A[99], A[1], A[1], A[1], A[1], A[1], \nA[1], A[1], A[1], A[1], A[1], A[1], \nA[1], A[1]");
    lords.resize(3);
    // A negative peerage drops the lord along with his separator, while the 99 above is still
    // printed.
    lords[1].peerage = -1;
    EXPECT_EQ(joinLords(lords), "A[1], A[1]");
}

TEST(SeasonRules, TheSituationRanksByEvolutionAndTheCupByLevel)
{
    // Captures, cantons, level, evolution
    const CampStandings camps { { { 0, 0, 0, 0, 0 }, { 1, 9, 0, 0, 0 }, { 2, 0, 1, 0, 0 }, { 3, 0, 0, 1, 0 },
        { 4, 0, 0, 0, 1 }, { 5, 0, 0, 1, 1 }, { 6, 0, 0, 0, 0 }, { 7, 1, 1, 0, 0 } } };
    const auto indexes = [](const CampStandings& ordered) {
        std::string all;
        for (const CampSituationInfo& camp : ordered)
            all += std::to_string(camp.index);
        return all;
    };
    // Evolution counts first, then level, cantons and captures: camp 2 with one canton comes
    // before camp 1 with nine captures. Camps 0 and 6 are equal and keep their order.
    EXPECT_EQ(indexes(inSituationOrder(camps)), "54372106");
    // Here level leads and evolution comes last, so camp 4 falls from second place to sixth, but
    // still stands before the empty camps 0 and 6.
    EXPECT_EQ(indexes(inCupOrder(camps)), "53721406");
}

TEST(SeasonRules, TheChartsCornersKeepAwayFromTheCentreAndWithinTheirAxes)
{
    static constexpr int32_t kMost = std::numeric_limits<int32_t>::max();
    static constexpr struct {
        // Scores that are not given are zero, so the last country has none in each case. All zeros
        // still give every corner 0.135, and two scores of kMost add up to more than an int32_t
        // can hold.
        std::array<int32_t, kCountries> scores;
        float first, second, last;
    } kCases[] = { { {}, 0.135f, 0.135f, 0.135f }, { { 1000 }, 1, 0.306f, 0.306f },
        { { 100, 50 }, 0.902f, 0.710f, 0.213f }, { { kMost, kMost }, 0.830f, 0.830f, 0.174f } };
    for (const auto& expected : kCases) {
        // A missing result turns into zeros, which fail the comparisons below instead of reading
        // an empty optional.
        const auto ratios = radarRatios(expected.scores).value_or(std::array<float, kCountries> {});
        EXPECT_NEAR(ratios[0], expected.first, 0.001);
        EXPECT_NEAR(ratios[1], expected.second, 0.001);
        EXPECT_NEAR(ratios[7], expected.last, 0.001);
    }
    // A total of zero still gives a chart, but a negative one gives no result at all.
    EXPECT_FALSE(radarRatios(std::array<int32_t, kCountries> { -8 }));
}

} // namespace
