/*
 * Takes the player through a versus event: joining the queue, the preparation, the fight, the
 * result and the awards. Opening the panel is part of the fixture, and the tests move on by
 * waiting for a state in the client's VersusProcessor or by skipping time. Some play against the
 * sample server, while others hand the client a single message with receive() or receiveList() and
 * read how the panel draws it. The last test checks the rule for the ladder without a client.
 */
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/VersusPanel/Kinds.h"
#include "Game/Ui/VersusPanel/VersusRules.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"
#include "tests/support/TimeZone.h"

namespace {

// The number of the request to join, counted to show that a refused attempt was not sent.
constexpr int kJoinRequest = 406;

using VersusTest = UiTest;

// Each journey begins with the panel open, since the constructor already taps the building.
struct VersusJourney : WorldMapJourney {
    VersusJourney() { tap("node_building_versus"); }
    // Waits for the state that the client has been told, so the panel can be read right
    // afterwards.
    void waitForState(int state)
    {
        waitUntil([state] { return VersusProcessor::sharedVersusProcessor()->info.state == state; });
    }
};

// Goes once through the whole event, and compares gold, jade and the counter of attempts on the
// server at the points where they should change.
TEST_F(VersusJourney, HeGoesThroughAnEventAndTakesItsAwards)
{
    const int gold = player().attributes.gold;
    const std::string name = player().role.name;
    EXPECT_EQ(text("txt_rank_name_0"), "Piet Storm");
    tap("btn_cj");
    // The second number is what he has left after paying, not what he had before.
    EXPECT_EQ(text("txt_xiaohao"), formatted("100/%d", gold - 100));
    EXPECT_EQ(text("state2,hero_item_6,txt_name"), name);
    EXPECT_EQ(find("nod_ji")->getPosition(), find("state2,hero_item_6")->getPosition());
    tap("btn_lk");
    EXPECT_FALSE(isShown("state2,hero_item_6") || isShown("nod_ji"));
    tap("btn_cj");
    // He has joined twice but paid once, so leaving the queue gave him the first 100 back.
    EXPECT_EQ(player().attributes.gold, gold - 100);
    EXPECT_EQ(player().counter(kCounterVersusJoined), 0) << "who leaves the queue keeps his attempt";
    tap("btn_pp");
    // The attempt is counted when the preparation begins, and from then on he can no longer leave.
    EXPECT_EQ(player().counter(kCounterVersusJoined), 1);
    EXPECT_TRUE(isShown("state3") && !isShown("btn_lk"));
    waitForState(kVersusFighting);
    skip(30);
    EXPECT_EQ(text("state4,nod_left_blue,hero_item_4,txt_name"), name);

    tap("btn_jrzc");
    waitForControls();
    tap("btn_detail");
    EXPECT_TRUE(isShown("img_left_force"));
    EXPECT_TRUE(text("txt_right_shengji").ends_with("/Alden Marsh"));
    // The two texts are told apart by their colours as well as by their words.
    EXPECT_NE(find<engine::Text>("txt_left_shengji")->getTextColor(),
        find<engine::Text>("txt_right_shengji")->getTextColor());
    tap("btn_tab_combat");
    EXPECT_TRUE(isShown("layout_combat,node_left_item_4,img_self_left"));
    EXPECT_EQ(countShown("Image_MVP"), 1);
    tap("btn_tab_promote");
    EXPECT_FALSE(isShown("layout_promote,node_right_item_4,img_jie_4"));
    tap("btn_close");
    tap("btn_home_Versus");

    waitForStage(kManorStage);
    tap("node_building_versus");
    EXPECT_TRUE(isShown("img_result_left") && !isShown("img_result_right"));
    EXPECT_EQ(text("txt_rank_shili_3"), "Rook III");
    tap("btn_record");
    // The records hold won and lost events, so both marks are looked for, each in its row.
    EXPECT_TRUE(isShown(row("list_items", 0, "img_result_left")) && isShown(row("list_items", 1, "img_result_right")));
    tap("btn_close");

    tap("btn_award");
    EXPECT_FALSE(isShown("awardItem_4,layout_touch_0"));
    const int jade = player().attributes.jade;
    tap("awardItem_3,layout_touch_1");
    EXPECT_EQ(player().attributes.jade, jade + 8);
    // The awards of an item exclude each other, so taking number 1 also closes number 0. Number 3
    // stands apart and is taken as well below.
    EXPECT_TRUE(isShown("awardItem_3,Sprite_ok_1") && !isShown("awardItem_3,layout_touch_0"));
    tap(engine::Vec2 { 20, 20 }); // what he has got
    tap("awardItem_3,layout_touch_3");
    // The 100 he paid to join are still gone, and the award brings 110.
    EXPECT_EQ(player().attributes.gold, gold - 100 + 110);
    EXPECT_FALSE(isWaiting() || isShown("awardItem_3,layout_touch_3"));
}

// Compares the server's map with the client's list of players: whoever holds or guards a slot for
// one of the two sides must be a player of that side.
TEST_F(VersusJourney, TheMapIsHeldByThoseWhoFightThere)
{
    tap("btn_cj");
    tap("btn_pp");
    waitForState(kVersusFighting);
    tap("btn_jrzc");
    waitForControls();
    // Gives 0 for somebody who is not in the list, the same value that the loop uses for a holder
    // of neither side. A stranger on the map therefore matches, and a player under a wrong camp
    // does not.
    const auto campOf = [](int playerId) {
        const auto& players = VersusProcessor::sharedVersusProcessor()->players.players;
        const auto* found = std::ranges::find(players, playerId, &DungeonPlayerInfo::playerId);
        return found == std::end(players) ? 0 : found->camp;
    };
    sample::Cities& cities = *player().find<sample::Cities>();
    int held = 0;
    for (const CountryCity& city : war().cities)
        for (int slotId = 1; const CountrySlot* slot = cities.findSlot(city.cityId, slotId); ++slotId) {
            const bool isOfASide = slot->holderCamp == kVersusFirstCamp || slot->holderCamp == kVersusSecondCamp;
            const int camp = isOfASide ? slot->holderCamp : 0;
            held += isOfASide;
            EXPECT_EQ(campOf(slot->holderId), camp) << slot->holderName << " in city " << city.cityId;
            for (const CountryGuardInfo& guard : cities.queueOf(city.cityId, *slot).guards)
                EXPECT_EQ(campOf(guard.ownerId), camp) << guard.ownerName << " behind " << slot->holderName;
        }
    // Without any slot held by a side, the comparisons above would prove little.
    EXPECT_GT(held, 1);
}

// Three windows count the same war differently. The panel and the map give 3 and 2 cities, one
// more for each side than the situation, which tells of the 2 and 1 that were taken.
TEST_F(VersusJourney, ThePanelTheMapAndTheSituationTellTheSameScore)
{
    // Lets the other players act by themselves, so that cities change hands while he does nothing.
    player().find<sample::Cities>()->life = sample::Life::Lively;
    tap("btn_cj");
    tap("btn_pp");
    waitForState(kVersusFighting);
    skip(70); // two cities of the first side, one of the other
    look();
    EXPECT_EQ(text("state4,img_bg_title_blue,fnt_city_nomber"), "3");
    EXPECT_EQ(text("state4,img_bg_title_red,fnt_city_nomber"), "2");
    EXPECT_EQ(text("state4,img_bg_title_blue,fnt_jifen_nomber"), "100");

    tap("btn_jrzc");
    waitForControls();
    EXPECT_EQ(text("txt_city_count_hegemony"), "3");
    EXPECT_EQ(text("txt_score_hegemony"), "0") << "he has done nothing yet";
    tap("btn_detail");
    EXPECT_EQ(text("txt_left_zhancheng") + ":" + text("txt_right_zhancheng"), "2:1");
    EXPECT_EQ(versus().situation.members[9].figures[5], 0);
}

// The place in the table is the state, from 0 to 7. Several states share a phase: both 2 and 3
// belong to phase 2, so they light the same picture and fill the bar to 50. The last one has no
// text.
TEST_F(VersusJourney, EachStateHasItsPhaseAndText)
{
    const std::pair<int, const char*> kStates[] = { { 0, "Closed" }, { 1, "Waiting" }, { 2, "Finding opponents" },
        { 2, "Preparation" }, { 3, "War" }, { 4, "Settlement" }, { 0, "Rest" }, { 0, "" } };
    for (int state = 0; const auto& [phase, words] : kStates) {
        SCOPED_TRACE(state);
        // A start that still lies 99 seconds ahead must show as 0:00 and not as a time below zero.
        receive(S2CVersusInfo { .state = state, .stateStart = player().now() + 99 });
        look();
        EXPECT_EQ(text("timeLab"), words);
        EXPECT_EQ(text("txt_shijian"), "0:00");
        EXPECT_TRUE(isShown(formatted("state%d", phase + 1)) && isShown(formatted("liang_%d", phase)));
        EXPECT_EQ(find<engine::LoadingBar>("bar_day_charge_progress")->getPercent(), 25 * phase);
        // The state is raised here, after its last use in the round; the macro evaluates its
        // arguments once.
        EXPECT_EQ(isShown("btn_jrzc"), state++ == kVersusFighting);
        EXPECT_FALSE(isShown("btn_cj")); // it comes with the players
    }
}

// An empty text is expected, not 0:00, because no start is known to count from.
TEST_F(VersusTest, NoTimeRunsBeforeTheFirstAnswer)
{
    open(kUiVersusPanel);
    step(1.5);
    EXPECT_EQ(text("txt_shijian"), "");
}

// Seven players of one camp fill the five places that a side has, and the rest are left out. With
// a shorter list the four places that fall empty must lose their badges.
TEST_F(VersusJourney, WhoLeavesTheListLosesHisBadge)
{
    const DungeonPlayerInfo red { .playerId = 1, .name = "Red", .portrait = 1, .camp = kVersusSecondCamp };
    receive(S2CVersusInfo { .state = kVersusFighting });
    receiveList(339, std::vector(7, red));
    EXPECT_EQ(countShown("Image_12"), 5);
    receiveList(339, { red });
    EXPECT_EQ(countShown("Image_12"), 1);
}

// Sends one record after another into the same row. What an earlier record showed there, a picture
// or a second player, must not shine through.
TEST_F(VersusJourney, ARecycledRecordGetsItsPlainMarkBack)
{
    tap("btn_record");
    for (const auto& [kind, mark] : { std::pair(1, "SVP"), { 2, "MVP" } }) {
        receiveList<DungeonChallengeDTO>(
            364, { { .winner = 2, .playerIds = { 1 }, .portraits = { 1 }, .marks = { kind } } });
        EXPECT_EQ(picture("list_items,Image_MVP"), formatted("versus/versus_Icon_%s.png", mark));
        EXPECT_FALSE(
            isShown("list_items,player_1") || isShown("list_items,nod_ji") || isShown("list_items,img_result_right"));
    }
}

/// His device's clock is six hours behind the game's.
struct DistantVersusJourney : TimeZone, VersusJourney {
    DistantVersusJourney()
        : TimeZone("DISTANT-2")
    {
    }
};

TEST_F(DistantVersusJourney, PastEventsAreDatedByHisOwnClock)
{
    tap("btn_record");
    EXPECT_EQ(text("list_items,txt_time"), "2024-03-04 06:00");
}

// Soldiers are used up on the versus map as his groups are filled, and the number must be the old
// one again once he is home.
TEST_F(VersusJourney, TheSoldiersWhomAFallenGroupWasGivenThereComeHome)
{
    const int soldiers = player().attributes.soldiers;
    tap("btn_cj");
    tap("btn_pp");
    waitForState(kVersusFighting);
    tap("btn_jrzc");
    waitForControls();
    EXPECT_LT(player().attributes.soldiers, soldiers);
    tap("btn_home_Versus");
    waitForStage(kManorStage);
    EXPECT_EQ(player().attributes.soldiers, soldiers);
}

TEST_F(VersusJourney, JoiningNeedsGoldAndAnAttemptAndTheWeeklyAwardAnEvent)
{
    // Brings him to 99 gold, one short of the price.
    player().earn(kGold, 99 - player().attributes.gold);
    look();
    tap("btn_cj");
    EXPECT_EQ(lastTip(), "You can't pay for this");
    // The gold is still short, so the new tip shows that the attempts are looked at first.
    player().setCounter(kCounterVersusJoined, 5);
    look();
    tap("btn_cj");
    EXPECT_EQ(lastTip(), "No attempt is left today");
    EXPECT_EQ(sentCount(kJoinRequest), 0);
    tap("btn_award");
    // The last award of the item needs an event fought in this week, and he has fought none.
    EXPECT_TRUE(isShown("awardItem_0,layout_touch_0") && !isShown("awardItem_0,layout_touch_3"));
}

TEST_F(VersusJourney, TheAttemptsBeginAnewEachDayAndTheWeeklyAwardsEachWeek)
{
    const auto takeWeekly = [this] {
        player().setCounter(kCounterVersusWeekAward, 1); // an event was fought
        tap("btn_award");
        tap("awardItem_0,layout_touch_3");
        tap(engine::Vec2 { 20, 20 }); // what he has got
        EXPECT_FALSE(isShown("awardItem_0,layout_touch_3"));
        tap("btn_close");
    };
    takeWeekly();
    player().setCounter(kCounterVersusJoined, 5);
    // Seven days contain a new day and a new week from wherever the test starts, so both counters
    // must be back at 0. The second round then shows that the weekly award can really be taken
    // again.
    skip(7 * kDay);
    EXPECT_EQ(player().counter(kCounterVersusWeekAward), 0);
    EXPECT_EQ(player().counter(kCounterVersusJoined), 0);
    takeWeekly();
    tap("btn_cj");
    EXPECT_TRUE(isShown("btn_lk"));
}

// The rungs come unsorted and one appears twice. In order they are 10, 100, 100, 300 and 1000, at
// 0, 25, 50, 75 and 100 percent. A score of 100 gets the upper of its two places, and 55 lies
// halfway to the first: 12.5, rounded to 13.
TEST(VersusRulesTest, TheRungsOfTheLadderAreEvenlySpaced)
{
    const std::vector rungs { 300, 10, 100, 100, 1000 };
    for (const auto& [score, percent] :
        { std::pair(10, 0), { 55, 13 }, { 100, 50 }, { 300, 75 }, { 999, 100 }, { 5000, 100 } })
        EXPECT_EQ(ladderPercent(rungs, score), percent) << score;
    // A single rung leaves no distance to measure.
    EXPECT_EQ(ladderPercent({ 5 }, 9), 0);
}

} // namespace
