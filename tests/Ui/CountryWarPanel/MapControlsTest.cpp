/*
 * Checks small parts of the world map one at a time, without a walk through the game. Schedule
 * rows and troop records are put in place before the widget that shows them is made. From then on
 * a test moves the clock with GameTest::step and posts kSecondTick before it reads a timer again,
 * while the troop bar is told to refresh after its record has changed.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarActionConsumeNode.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarHeroBarListItem.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarStateNode.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarTroopListPanel.h"
#include "Game/Ui/CountryWarTaskPanel/TeamTaskRows.h"
#include "Game/Ui/Screen.h"
#include "tests/support/UiTest.h"

namespace {

/// It is noon of 2024/3/5. The schedule is written in local time.
struct MapControlsTest : UiTest {
    MapControlsTest()
    {
        // With the server's time set to the clock's, the rows of a schedule lie at known
        // distances: noon of 2024/3/6 is exactly 24 hours ahead.
        User::sharedUser()->setServerTime(TimeUtils::currentTime());
        ResourceManager::getInstance()->loadImage("ui/countryWar/countryWar.plist", false);
    }
    // The header is put in front here, so callers pass rows alone, in the header's column order
    // and each ended by a newline.
    void schedule(const std::string& rows)
    {
        table("countrytime.csv", "TimeID,CupNo,RoundNo,ActionType,ActionAward,ActionName,TrigerTime\n" + rows);
    }
    // Children are read in their own order, so one comparison covers the number, order and width
    // of the segments.
    std::vector<float> segmentWidths() const
    {
        std::vector<float> widths;
        for (const auto& segment : find("img_country_cup_bg")->getChildren())
            widths.push_back(segment->getContentSize().width);
        return widths;
    }
};

} // namespace

TEST_F(MapControlsTest, TheSeasonCountsDownInDaysThenHoursThenMinutes)
{
    // One opening was 24 hours ago and the next is 24 hours ahead, so 24 of 48 hours have passed
    // and the bar stands at 50.
    schedule("1,1,0,1,0,Opens,2024/3/4 12:00:00\n2,2,0,1,0,Opens,2024/3/6 12:00:00\n");
    makeCell<UiCountryWarStateNode>();
    EXPECT_EQ(text("txt_countrywar_timer"), formatText(285, 1));
    EXPECT_EQ(percent("bar_countrywar_state"), 50);
    // The seconds add up from case to case. They leave 86399, 3600, 3599 and 0 seconds, which read
    // as 23 hours, 1 hour, 59 minutes and 0 minutes.
    const struct {
        int secondsLater, format, number;
    } cases[] = { { 1, 425, 23 }, { 23 * 3600 - 1, 425, 1 }, { 1, 426, 59 }, { 3599, 426, 0 } };
    for (const auto& [secondsLater, format, number] : cases) {
        GameTest::step(secondsLater);
        post(kSecondTick);
        EXPECT_EQ(text("txt_countrywar_timer"), formatText(format, number));
    }
}

TEST_F(MapControlsTest, TheDayStripHasASegmentForEachStateAndBeginsAnewAtMidnight)
{
    schedule("1,1,0,1,0,Truce,2024/3/4 20:00:00\n2,1,1,2,0,Ready,2024/3/5 06:00:00\n3,1,1,3,0,War,2024/3/5 06:00:05\n"
             "4,1,1,4,0,Last,2024/3/5 18:00:05\n5,1,1,5,0,End,2024/3/6 12:00:00\n6,2,0,1,0,Opens,2024/4/1 00:00:00\n");
    makeCell<UiCountryWarStateTimeNode>();
    // Truce counts from midnight, not from 20:00 the day before: 6 of 24 hours make 70. Ready
    // lasts 5 seconds and still gets a width of 1. Last is not cut at midnight: its 17:59:55 come
    // to 209.98, shown as 209.
    EXPECT_EQ(segmentWidths(), (std::vector<float> { 70, 1, 140, 209 })); // a day is 280 wide
    EXPECT_EQ(text("txt_countrywar_stage_timer"), "6:00:05");
    // This is midnight exactly. Last has 12 hours to go, hence 140, and the segments of the day
    // before are gone.
    GameTest::step(12 * 3600);
    post(kSecondTick);
    EXPECT_EQ(segmentWidths(), (std::vector<float> { 140 }));
}

TEST_F(MapControlsTest, TroopRowsFadeInTheOuterTenthsOfTheirView)
{
    // A tenth of 200 is 20, so the middle at 10 gives half of 255, cut to 127, and 195 gives a
    // quarter, cut to 63. A middle outside the view stays at 0 and does not turn negative.
    const std::pair<int, int> cases[]
        = { { -10, 0 }, { 0, 0 }, { 10, 127 }, { 20, 255 }, { 100, 255 }, { 180, 255 }, { 195, 63 }, { 200, 0 } };
    for (const auto& [middle, opacity] : cases)
        EXPECT_EQ(edgeOpacity(middle, 200), opacity) << middle;
    EXPECT_EQ(edgeOpacity(0, 1), 0);
}

TEST_F(MapControlsTest, ATeamsBarShowsWhatItsStateAndModeAllow)
{
    HeroProcessor::sharedHeroProcessor()->heroList.append({ .heroId = 7, .heroType = 101, .grade = 1 });
    auto& groups = CountryWarProcessor::sharedCountryWarProcessor()->ownTroopGroups;
    groups.append({ .encampId = 1,
        .groupId = 1,
        .cityId = 101,
        .targetCityId = 102,
        .heroCount = 1,
        .heroes = { { .heroId = 7, .heroConfigId = 101, .grade = 1, .maxSoldiers = 10, .soldiers = 5 } },
        .stateTime = User::sharedUser()->getServerTime(),
        .stateDuration = 90 });
    auto* bar = makeComponent<UiCountryWarHeroBarListItem>();
    GameManager::getInstance()->getRootScene()->addChild(bar);
    // The group's id is 1, so the number given here is not that id, yet the bar has to follow this
    // group.
    bar->setGroupID(0);
    // In state 0, mode 1 replaces btn_kb with btn_kb_qx and mode 2 replaces btn_ys with btn_ys_qx.
    // In state 1 the mode changes the status text but not the widgets.
    const struct {
        int state, mode, statusText;
        std::string shown;
    } cases[] = { { 0, 0, 1560, "btn_kb btn_ys txt_title_where " }, { 0, 1, 1565, "btn_ys btn_kb_qx txt_title_where " },
        { 0, 2, 1566, "btn_kb btn_ys_qx txt_title_where " }, { 1, 0, 406, "node_moving txt_timer " },
        { 1, 1, 1565, "node_moving txt_timer " }, { 2, 1, 407, "txt_title_where " }, { 3, 0, 408, "txt_title_where " },
        { 4, 0, 405, "txt_title_where txt_timer " }, { 5, 0, 1093, "txt_timer " },
        { 6, 0, 1545, "btn_fh txt_title_where txt_timer " } };
    // One bar serves all the cases, so a widget that an earlier state showed must also be hidden
    // again.
    for (const auto& [state, mode, statusText, expected] : cases) {
        groups.getById(1)->encampState = state;
        groups.getById(1)->groupMode = mode;
        bar->refreshItem();
        std::string shown;
        // The expected strings list the names in this order, each followed by a space; a new name
        // has to take the same place in both.
        for (const std::string name :
            { "btn_kb", "btn_ys", "btn_kb_qx", "btn_ys_qx", "btn_fh", "node_moving", "txt_title_where", "txt_timer" })
            shown += isShown(name) ? name + " " : "";
        EXPECT_EQ(shown, expected) << state << " " << mode;
        EXPECT_EQ(text("txt_status"), gameText(statusText)) << state << " " << mode;
    }
}

/// No page ever asks for one; a widget that their layouts lack fails the test.
TEST_F(MapControlsTest, TheRowsOfTasksThatTheServerLacksFindTheirWidgets)
{
    EXPECT_FALSE(makeComponent<UiCountryWarMainTaskDevelopListItem>()->findByName("img_state_finish")->isVisible());
    EXPECT_GT(makeComponent<UiCountryWarMainTaskQuarterListItem>()->getContentSize().height, 0);
}

TEST_F(MapControlsTest, ATapOpensACostsBubbleAndTheNextOneClosesIt)
{
    auto* cost = makeCell<UiCountryWarActionConsumeNode>();
    cost->setActionType(kCaptureAction);
    EXPECT_FALSE(cost->checkConsume());
    // Tips are closed first, so that the two taps start from a screen without any.
    closeTips();
    tap("layout_touch");
    EXPECT_TRUE(isShown("img_tips_bg"));
    tap("layout_touch");
    EXPECT_FALSE(isShown("img_tips_bg"));
}
