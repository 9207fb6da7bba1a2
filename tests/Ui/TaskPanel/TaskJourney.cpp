/*
 * Plays through the task window as a player would, tapping named nodes and reading the texts and
 * pictures that follow, and checks the arithmetic behind it separately. In the journeys player()
 * gives the state that the sample server holds. A test changes that state or the clock, lets the
 * client catch up with look() or wait(), and then reads the window again. A comma in a node name
 * leads from a parent to a node inside it. The two TaskRules tests need no client and call the
 * rules for the activity bar and the income marks directly.
 */
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/TaskRules.h"
#include "Game/Ui/TaskPanel/UiDailyTaskAwardBoxPanel.h"
#include "Game/Ui/TaskPanel/UiTaskPanel.h"
#include "sample/server/Deeds.h"
#include "tests/support/Journey.h"

namespace {

struct TaskJourney : Journey {
    // Boxes are numbered from 1 but rows from 0, so box(2, name) looks in row 1 of the list.
    static std::string box(int number, std::string_view name) { return row("list_items_holder", number - 1, name); }
};

// At 35 points box 1 is reached and box 2 is not. Taking one of the first four awards closes the
// others of the four, while the fifth depends on the month card and can still be taken afterwards.
TEST_F(TaskJourney, HePicksOneAwardOfAReachedBoxAndWithTheCardTheFifth)
{
    tap("btn_mission");
    EXPECT_EQ(text("txt_cur_active_degree"), "35");
    EXPECT_TRUE(isShown("task_category_2,img_tip"));
    EXPECT_TRUE(isShown("task_award_0,node_BoxEffect"));
    EXPECT_FALSE(isShown(box(2, "layout_touch_0"))) << "it needs 40";
    EXPECT_FALSE(isShown(box(1, "layout_touch_4"))) << "he has no card";

    const int coins = player().attributes.coin;
    tap(box(1, "layout_touch_1"));
    EXPECT_EQ(player().attributes.coin, coins + 3000);
    tap({ 667, 30 }); // what he has gained
    EXPECT_TRUE(isShown(box(1, "Sprite_ok_1")));
    EXPECT_FALSE(isShown(box(1, "Sprite_ok_0")));
    EXPECT_FALSE(isShown(box(1, "layout_touch_0")));
    // Once the choice is made, a player without the card has nothing left to take from box 1, so
    // the glow and the hint on the tab both go out.
    EXPECT_FALSE(isShown("task_award_0,node_BoxEffect"));
    EXPECT_FALSE(isShown("task_category_2,img_tip"));

    // The counter is set while the window is open, so the tap below also shows that the card
    // counts without opening the window again.
    player().setCounter(kCounterMonthCardDays + 1, 30);
    const int tokens = player().held(sample::prop(1021));
    tap(box(1, "layout_touch_4"));
    EXPECT_EQ(player().held(sample::prop(1021)), tokens + 2);
    EXPECT_TRUE(isShown(box(1, "Sprite_ok_4")));
    EXPECT_FALSE(isWaiting());
}

// Follows one deed from its row in the list to the building and back: the row leads him out of the
// window, the training is done there, and the window then shows the points, the bar, the next box
// and the finished row.
TEST_F(TaskJourney, ATaskThatHeDoesRaisesItsRowTheActivityAndTheBar)
{
    // Of the three flags the third is set, and it brings the soldiers' task to row 0 with the mark
    // of a doubled task.
    player().send(S2CDoubleActivity { .isDouble = { 0, 0, 1 } });
    tap("btn_mission");
    tap("btn_task_active_degree");
    wait(1);
    EXPECT_EQ(text(row("list_items", 0, "txt_task_title")), "Train 100 soldiers (0/100)") << "the doubled come first";
    EXPECT_TRUE(isShown(row("list_items", 0, "img_double")));
    EXPECT_FALSE(isShown(row("list_items", 1, "img_double")));
    tap(row("list_items", 0, "btn_go_forward"));
    EXPECT_FALSE(isOpen(kUiTaskPanel));

    tap("node_building_barrack,layoutTouch");
    tap("btn_train");
    closeWindows();
    tap("btn_mission");
    // The training has raised 35 to 45, which passes the 40 that box 2 needs.
    EXPECT_EQ(text("txt_cur_active_degree"), "45");
    EXPECT_EQ(percent("bar_active_degree"), 45);
    EXPECT_TRUE(isShown(box(2, "layout_touch_0")));
    tap("btn_task_active_degree");
    wait(1);
    // A finished task sinks to the end of the list, here from row 0 to row 7, so the list has to
    // be dragged up before its last rows can be read.
    drag("list_items", { 0, 260 });
    drag("list_items", { 0, 260 });
    wait(1);
    EXPECT_EQ(text(row("list_items", 6, "txt_task_title")), "Win exploits on the map (0/10+)");
    EXPECT_EQ(text(row("list_items", 6, "txt_active_degree")), "10-20");
    EXPECT_EQ(text(row("list_items", 7, "txt_task_title")), "Train 100 soldiers (100/100)");
    EXPECT_TRUE(isShown(row("list_items", 7, "img_task_finished")));
}

// An award is taken first so that there is a mark to lose; at the new day the points, the mark on
// the box and the finished tasks must all be gone.
TEST_F(TaskJourney, TheDailyTasksBeginAnewWhenTheirClockHasRunDown)
{
    tap("btn_mission");
    tap(box(1, "layout_touch_1"));
    tap({ 667, 30 }); // what he has gained
    tap("btn_close");
    // The difference is exactly what is left of the server's day, so the skip ends on the border
    // whatever hour the test began at.
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    closeWindows();
    tap("btn_mission");
    EXPECT_EQ(text("txt_cur_active_degree"), "0");
    EXPECT_FALSE(isShown(box(1, "Sprite_ok_1")));
    tap("btn_task_active_degree");
    EXPECT_FALSE(showsText("(1/1)"));
}

TEST_F(TaskJourney, WhoHasOpenedAllBoxesIsLedToATaskAgainAfterMidnight)
{
    static constexpr const char* kGuide = "node_daily_task_guide_item";
    // A count of 1000 for each of the ten deeds brings enough activity for all five boxes. The
    // cast relies on the deeds having the values 1 to 10.
    for (int deed = 1; deed <= 10; ++deed)
        countDeed(player(), static_cast<sample::Deed>(deed), 1000);
    EXPECT_TRUE(isShown(kGuide));
    tap("btn_mission");
    for (int number = 1; number <= 5; ++number) {
        // Award 0 needs no card, so one tap for each box is enough to leave nothing for the guide
        // to point at.
        tap(box(number, "layout_touch_0"));
        tap({ 667, 30 }); // what he has gained
    }
    tap("btn_close");
    EXPECT_FALSE(isShown(kGuide));
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    EXPECT_TRUE(isShown(kGuide));
}

// Here the window is never closed: it has to take up a deed and later the new day while he looks
// at it.
TEST_F(TaskJourney, TheOpenWindowFollowsADeedAndTheDay)
{
    tap("btn_mission");
    countDeed(player(), sample::Deed::TrainSoldiers, 100);
    look();
    EXPECT_EQ(text("txt_cur_active_degree"), "45");
    tap("btn_task_active_degree");
    wait(1);
    EXPECT_TRUE(showsText("(0/"));
    // The finished soldiers' task stands at the end of the list, so the check drags down to it
    // first. It is run before and after midnight, and the same drags make the two answers
    // comparable.
    const auto showsProgress = [this] {
        drag("list_items", { 0, 260 });
        drag("list_items", { 0, 260 });
        wait(1);
        return showsText("(100/100)");
    };
    EXPECT_TRUE(showsProgress());
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    wait(9); // the window has asked and drawn anew
    // The button of the chosen tab is disabled, so this tells that drawing anew has left him on
    // the tab he was reading.
    EXPECT_FALSE(isEnabled("btn_task_active_degree"));
    EXPECT_FALSE(showsProgress());
}

// His place 23 lies in the range 11 to 50, so row 4 carries the mark, and the count proves that no
// other visible row does.
TEST_F(TaskJourney, TheRankingTabMarksHisRange)
{
    player().earn(kExploit, 50);
    tap("btn_mission");
    tap("btn_task_Ranking_Award");
    EXPECT_EQ(text("Ranking_mi"), "Your place: 23");
    EXPECT_EQ(rowCount("list_view"), 6);
    EXPECT_EQ(text(row("list_view", 4, "text_stage")), "11--50");
    EXPECT_TRUE(isShown(row("list_view", 4, "img_bg_own")));
    EXPECT_EQ(countShown("img_bg_own"), 1);
    EXPECT_EQ(countShown("img_rank_bg"), 3);
}

TEST_F(TaskJourney, TheIncomePageShowsItsBarAndLeadsToWhereItIsSpent)
{
    player().give({ 1, 6, 496 });
    tap("btn_mission");
    tap("task_category_0");
    EXPECT_EQ(findOpenPanel<UiTaskPanel>()->getSelectedTaskTypeName(), "task_category_0");
    EXPECT_EQ(text("fnt_income_cur"), "3200") << "with the reward of this minute";
    // 3200 is 64 percent of 5000, and 64 percent also lies in the fourth fifth, which has mark 3.
    EXPECT_EQ(percent("bar_income"), 64);
    EXPECT_TRUE(isShown("spr_income_status_3"));
    EXPECT_EQ(text(row("list_items", 0, "fnt_count")), "2.9");
    EXPECT_EQ(text(row("list_items", 2, "fnt_count")), "1.5");
    EXPECT_EQ(rowCount("list_award"), 6);

    tap(row("list_items", 0, "btn_go_forward"));
    EXPECT_TRUE(isOpen(kUiDrawCardMainPanel));
    tap("btn_close");
    EXPECT_TRUE(isShown("task_category_2,img_selected")) << "each showing begins with the daily page";
    tap("task_category_0");
    tap(row("list_items", 2, "btn_go_forward"));
    EXPECT_TRUE(isOpen(kUiShopPanel));
    EXPECT_FALSE(isEnabled("btn_tab_hornor"));
    tap("btn_close");
    tap("btn_help");
    EXPECT_TRUE(showsText("Pick one of four rewards"));
}

// Opens the panel with boxes of one, two and five awards. Cells count from 0, so award_item_2 is
// the third cell and must stay hidden for a box of two.
TEST_F(TaskJourney, TheBoxPanelShowsAsManyCellsAsTheBoxHasAwards)
{
    for (const int count : { 1, 2, 5 }) {
        DailyAwardBox sent { .boxId = 1, .activity = 70, .choiceCounter = 211 };
        sent.awards = sample::slotsOf(sample::Goods(static_cast<size_t>(count), sample::gold(7)));
        player().sendList(334, std::array { sent });
        // The counter named in the box tells whether its award was taken. It becomes 1 for the box
        // of five and 0 for the others, which is why the button to confirm is missing there alone.
        player().setCounter(211, count == 5);
        look();
        openPanel(&UiDailyTaskAwardBoxPanel::setAwardId, 1);
        look();
        EXPECT_EQ(text("txt_box_tips"), "Reach 70 points of activity");
        EXPECT_EQ(isShown("award_item_2"), count > 2);
        EXPECT_EQ(isShown("award_item_4"), count == 5);
        EXPECT_FALSE(isShown("award_item_5"));
        EXPECT_EQ(isShown("btn_confirm"), count != 5);
        // A tap beside the panel closes it, which the next round needs before it opens the panel
        // again.
        tap({ 40, 400 });
        EXPECT_FALSE(isOpen(kUiDailyTaskAwardBoxPanel));
    }
}

// The five boxes stand at equal distances however far apart their points are, and between two
// boxes the bar grows evenly. With boxes at 10 and 40, an activity of 20 is a third of the way
// through the second fifth: 20 + 20 / 3, cut to 26.
TEST(TaskRules, EachBoxStandsAtAFifthOfTheActivityBar)
{
    S2CDayTaskAwardList list {};
    EXPECT_EQ(activityPercent(0, list), 100) << "without boxes nothing is left to reach";
    for (int box = 0; box < kMaxDailyBoxes; ++box)
        list.boxes[box].activity = std::array { 10, 40, 50, 100, 200 }[box];
    // The cases also go below zero and past the last box, where the bar stays at 0 and 100. One
    // point before the end, 199 still gives 99.
    static constexpr std::pair<int, int> kCases[] = { { -5, 0 }, { 0, 0 }, { 5, 10 }, { 10, 20 }, { 20, 26 },
        { 40, 40 }, { 199, 99 }, { 200, 100 }, { 900, 100 } };
    for (const auto& [activity, percent] : kCases)
        EXPECT_EQ(activityPercent(activity, list), percent) << activity;
}

// Marks change at each fifth of the full income, but not all borders fall alike: 20 of 100 already
// has mark 1, while 40 still has mark 1 and 41 is the first with mark 2.
TEST(TaskRules, AnIncomeOnABorderKeepsTheLowerMarkFromTheSecondOn)
{
    static constexpr std::pair<int, int> kCases[]
        = { { -50, 0 }, { 0, 0 }, { 19, 0 }, { 20, 1 }, { 40, 1 }, { 41, 2 }, { 80, 3 }, { 81, 4 }, { 5000, 4 } };
    for (const auto& [income, mark] : kCases)
        EXPECT_EQ(incomeMark(income, 100), mark) << income;
    // A full income too small to be cut into fifths gives mark 0, even at 3 of 4.
    EXPECT_EQ(incomeMark(3, 4), 0);
}

} // namespace
