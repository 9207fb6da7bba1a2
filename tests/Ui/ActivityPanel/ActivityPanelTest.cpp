/*
 * Checks three rules of the activity screens as plain functions, then drives the panels by taps,
 * clock steps and server records, and judges them by what shows, the last tip and the number of
 * requests sent. The fixture holds one activity list that a test edits and showPage delivers, so
 * an edit reaches the panel with the next showPage. Where a test replaces a data table, it does so
 * before it opens the page that depends on it.
 */
#include "Game/Data/GameOptions.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/ActivityProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/ActivityPanel/UiActivityPanel.h"
#include "Game/Ui/ActivityPanel/UiActivitySignAwardTipsPanel.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/store/Settings.h"
#include "tests/support/UiTest.h"

namespace {

constexpr int kSignRequest = 101;
constexpr int kClaimRequest = 157;

// Slot and type agree here, which lets the tests reach an activity as groups[type]. Every slot is
// in group 1, so table rows of another group must not show.
S2CActivityList allOpen()
{
    S2CActivityList list {};
    for (int type = 0; type < std::ssize(list.groups); ++type)
        list.groups[type] = { .type = type, .isOpen = 1, .group = 1 };
    return list;
}

TEST(ActivityRules, TheCategoriesFollowTheChannelAndTheOpenSlots)
{
    using List = S2CActivityList;
    // The order of the categories counts too. For channel 1, serverBuffState 3 removes 18, closing
    // slot 0 takes away both 0 and 2, and giving slot 16 the type 21 inserts 21 before 3. For
    // channel 0 an empty list still leaves 19.
    const struct {
        int channel;
        void (*change)(List&);
        std::vector<int> categories;
    } cases[] = {
        { 1, [](List&) {}, { 17, 18, 20, 3, 0, 2 } },
        { 1, [](List& list) { list.serverBuffState = 3; }, { 17, 20, 3, 0, 2 } },
        { 1, [](List& list) { list.groups[0].isOpen = 0; }, { 17, 18, 20, 3 } },
        { 1, [](List& list) { list.groups[16].type = 21; }, { 17, 18, 20, 21, 3, 0, 2 } },
        { 0, [](List&) {}, { 11, 1, 6, 12, 8, 9, 13, 10, 14, 19 } },
        { 0, [](List& list) { list = {}; }, { 19 } },
    };
    for (const auto& each : cases) {
        List list = allOpen();
        each.change(list);
        EXPECT_EQ(listCategories(each.channel, list), each.categories);
    }
}

TEST(ActivityRules, OnlyTheDayAfterTheStepCanBeMadeUpAndOnlyOnceTodaysIsTaken)
{
    using enum SignDay;
    // Step 5 not yet taken is Today. Once it is taken, day 6 can be made up on the 9th, but on the
    // 5th it is still to come.
    const struct {
        int isSigned;
        int dayOfMonth;
        std::array<SignDay, 4> days; // 4 to 7, at step 5
    } cases[] = {
        { 0, 9, { Received, Today, Later, Later } },
        { 1, 9, { Received, Received, MakeUp, Later } },
        { 1, 5, { Received, Received, Later, Later } },
    };
    for (const auto& each : cases)
        for (int day = 4; day <= 7; ++day)
            EXPECT_EQ(signDayOf(day, { .step = 5, .signedToday = each.isSigned }, each.dayOfMonth), each.days[day - 4])
                << day << " on the " << each.dayOfMonth;
}

TEST(ActivityRules, TheInvitationsDescriptionIsNoFormat)
{
    // The first %s takes the code and %% becomes a single %, so %%s ends as %s and is not filled.
    // The second %s, %d, %n and the lone % at the end stay as they stand; a printf-style call with
    // this text would read arguments that were not passed.
    EXPECT_EQ(withInviteCode("10%% for %s; %s %d %n %%s 5%", 77), "10% for 77; %s %d %n %s 5%");
}

struct ActivityPanelTest : UiTest {
    ActivityPanelTest()
    {
        player.init();
        User::sharedUser()->setServerTime(TimeUtils::currentTime());
    }
    void showPage(int type)
    {
        if (!isOpen(kUiActivityPanel))
            open(kUiActivityPanel);
        // The page is chosen before the list arrives. On an open panel this selects the page
        // afresh, which the test of the everyday page relies on.
        findOpenPanel<UiActivityPanel>()->showCategoryPage(type);
        receive(list);
        step(1);
    }
    /// Those of the names that show below this widget.
    std::string shownOf(const std::string& parent, std::initializer_list<const char*> names) const
    {
        // The names keep the order in which they were asked for, with one space between them, so
        // comparing the whole string also proves that the others are hidden.
        std::string shown;
        for (const char* name : names)
            if (isShown(parent + "," + name))
                shown += (shown.empty() ? "" : " ") + std::string(name);
        return shown;
    }
    std::string controlOf(const std::string& stepRow) const
    {
        return shownOf(stepRow, { "btn_receive", "btn_forward", "btn_recieve_not", "spr_recieved" });
    }

    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
    S2CActivityList list = allOpen();
};

TEST_F(ActivityPanelTest, AStepShowsOneControlByItsActivityAndProgress)
{
    const std::pair<int, const char*> families[]
        = { { 0, "btn_recieve_not" }, { 2, "btn_recieve_not" }, { 3, "btn_recieve_not" }, { 8, "btn_forward" },
              { 9, "btn_forward" }, { 12, "btn_forward" }, { 13, "btn_forward" } };
    std::string steps = "ActivityID,ActivityType,ActivityGroup,ActivityIndex,ConditionValue,Title\n";
    int id = 0;
    for (const auto& family : families) {
        // The table counts activity types from 1, hence first + 1. The row of group 2 comes first
        // and must be skipped, because allOpen puts the activity in group 1; this is why one row
        // is expected below.
        steps += formatted("%d,%d,2,1,10,Another group\n", ++id, family.first + 1);
        steps += formatted("%d,%d,1,2,10,Ours\n", ++id, family.first + 1);
    }
    table("activity.csv", steps);
    for (const auto& [type, unreached] : families) {
        SCOPED_TRACE(type);
        // The words point into list, so writing through them changes what the next showPage sends.
        const StepWords words = stepWordsOf(list, type);
        const auto control = [this, type = type] {
            showPage(type);
            return controlOf(row("listItems", 0));
        };
        *words.progress = 9;
        EXPECT_EQ(control(), unreached);
        EXPECT_EQ(rowCount("listItems"), 1);
        *words.progress = 10;
        EXPECT_EQ(control(), "btn_receive");
        words.states[type == kActivityOnline ? 0 : 1] = kStepReceived; // by its place, not by its index
        EXPECT_EQ(control(), "spr_recieved");
    }
}

TEST_F(ActivityPanelTest, TheCountdownShowsOnlyWhileTheActivityRuns)
{
    const int now = TimeUtils::currentTime();
    // showPage steps one second itself, so the three checks fall near seconds 1, 5 and 10 against
    // a run from 3 to 8.
    list.groups[kActivityDiscount].startTime = now + 3;
    list.groups[kActivityDiscount].endTime = now + 8;
    showPage(kActivityDiscount);
    EXPECT_FALSE(isShown("txt_left_time"));
    step(4);
    EXPECT_TRUE(isShown("txt_left_time"));
    step(5);
    EXPECT_FALSE(isShown("txt_left_time"));
}

TEST_F(ActivityPanelTest, TheEverydayPageReturnsToTodayWithTodaysAwards)
{
    list.everydayChargeDay = 2;
    list.everydayChargeStates[0] = kStepReceived;
    list.everydayChargeStates[2] = kStepReady;
    showPage(kActivityEverydayCharge);
    // Picks a day other than today, so the next showPage has a selection to undo: day 2 must be
    // back at scale 1.2 and day 1 at 1.
    tap("dayItem_1,layout_0");
    EXPECT_TRUE(isEnabled("btn_charge"));
    showPage(kActivityEverydayCharge);
    EXPECT_EQ(text("awardItem_0,txt_num"), "100");
    EXPECT_FLOAT_EQ(find("dayItem_1,node_center")->getScaleX(), 1);
    EXPECT_FLOAT_EQ(find("dayItem_2,node_center")->getScaleX(), 1.2f);
    EXPECT_EQ(percent("bar_day_charge_progress"), 20);
    EXPECT_EQ(controlOf("accumulateLayer"), "btn_forward");

    std::ranges::fill(list.everydayChargeStates, kStepReceived);
    list.everydayChargeDay = 99;
    showPage(kActivityEverydayCharge);
    EXPECT_EQ(controlOf("accumulateLayer"), "btn_receive");
    EXPECT_FALSE(isShown("awardItem_0"));
}

TEST_F(ActivityPanelTest, TheRowOfAllDaysClaimsNothingWhereTheTableHasNoSuchAward)
{
    // With this single row there is no award to claim, so nothing may be sent and no wait may
    // begin, as no answer would come to end it.
    table("activity.csv", "ActivityID,ActivityType\n1,7\n");
    showPage(kActivityEverydayCharge);
    tap("accumulateLayer,btn_receive");
    EXPECT_EQ(sentCount(kClaimRequest), 0);
    EXPECT_FALSE(isWaiting());
}

TEST_F(ActivityPanelTest, ASubsidyThatIsRefusedByItsResultAloneEndsTheWait)
{
    list.serverBuffDays = 3;
    showPage(kCategorySubsidy);
    tap("btn_receive");
    EXPECT_TRUE(isWaiting());
    // The answer has no requestId, so the wait has to end without one; otherwise the panel would
    // stay blocked.
    receive(S2CCommonAwardResult { .id = 171, .result = 1 });
    step();
    EXPECT_FALSE(isWaiting());
}

TEST_F(ActivityPanelTest, AWishShowsItsStateAndItsDay)
{
    const struct {
        int state;
        int daysAhead;
        const char* shown;
    } cases[] = {
        { kWishNone, 0, "txtStatusNotWished btnStartWish" },
        { kWishMade, 2, "txt_dayDiff btnReceiveWish" },
        { kWishMade, 0, "txt_dayToday btnReceiveWish" },
        { kWishMade, -1, "txt_dayOutOfDate btnStartWish" },
        { kWishReceived, 0, "txt_Received btnStartWish" },
    };
    showPage(kCategoryWish);
    for (const auto& each : cases) {
        // calcGreenTime gives a day number, so adding daysAhead moves the wish by whole days. A
        // wish whose day has passed, at -1, can be started anew but no longer received.
        const int day = TimeUtils::calcGreenTime(TimeUtils::currentTime()) + each.daysAhead;
        receive(S2CWishes { .wishes = { { .award = { 1, 1, 5 }, .day = day, .state = each.state } } });
        EXPECT_EQ(shownOf("wishGiftItem0",
                      { "txtStatusNotWished", "txt_dayDiff", "txt_dayToday", "txt_dayOutOfDate", "txt_Received",
                          "btnStartWish", "btnReceiveWish" }),
            each.shown);
    }
    EXPECT_EQ(text("wishGiftItem0,txtStatusDate"), "Ready on 3/5") << "the last one's day is today";
}

TEST_F(ActivityPanelTest, ADayOfTheCalendarAsksOnlyWhenItMay)
{
    // Cells count from 0: awardItem_2 is day 3, next after step 2, and on the 5th it can be made
    // up, which fails for want of gold. awardItem_5 is day 6, still to come, so its tap sends
    // nothing.
    player.attributes.signin = { .year = 2024, .month = 3, .step = 2, .signedToday = 1 }; // it is the 5th
    showPage(kCategorySignIn);
    tap("awardItem_2,bg");
    EXPECT_EQ(lastTip(), "You don't have enough gold");
    tap("awardItem_5,bg");
    EXPECT_EQ(sentCount(kSignRequest), 0);
}

TEST_F(ActivityPanelTest, ADayIsNotClaimedWhileItsAwardHasNoRoom)
{
    table("signin.csv", "Year,Month,Step,AwardType,AwardParam,AwardCount\n0,0,1,5,101,1\n0,0,2,3,201,1\n");
    // Both lists are filled up to the processors' own limits, so the test holds whatever those
    // are. Day 1's award then meets warning 98 and day 2's warning 97.
    while (!HeroProcessor::sharedHeroProcessor()->isHeroFull())
        HeroProcessor::sharedHeroProcessor()->heroList.append({});
    while (!ItemProcessor::sharedItemProcessor()->isItemFull())
        ItemProcessor::sharedItemProcessor()->items.append({});
    for (const auto& [day, warning] : { std::pair(1, 98), std::pair(2, 97) }) {
        player.attributes.signin = { .year = 2024, .month = 3, .step = day };
        showPage(kCategorySignIn);
        tap(formatted("awardItem_%d,bg", day - 1));
        EXPECT_EQ(lastTip(), gameText(warning));
    }
    EXPECT_EQ(sentCount(kSignRequest), 0);
}

TEST_F(ActivityPanelTest, TheMonthsOwnAwardComesFirstAndIsDoubledFromItsVipLevelOn)
{
    // The row for year 0 and month 0 stands first, so taking the first match on Step would show 11
    // instead of 317. VipExt 3 doubles the award from level 3 on: 2 x 317 = 634, which level 2
    // must not show.
    table("signin.csv", "Year,Month,Step,AwardType,AwardParam,AwardCount,VipExt\n0,0,2,1,1,11,0\n2024,3,2,1,1,317,3\n");
    player.attributes.signin = { .year = 2024, .month = 3, .step = 2, .signedToday = 1 };
    showPage(kCategorySignIn);
    EXPECT_EQ(text("awardItem_1,txt_num"), "317");
    for (const int vipLevel : { 2, 3 }) {
        player.attributes.vipLevel = vipLevel;
        receive(S2CCommonResult { .requestId = kSignRequest });
        step(1);
        EXPECT_TRUE(isOpen(kUiMessageAwardAllPanel));
        EXPECT_EQ(showsText("634"), vipLevel == 3);
        closePanel(kUiMessageAwardAllPanel);
    }
}

TEST_F(ActivityPanelTest, TheDaysTipsDescribeOnlyTheCurrenciesThatHaveTexts)
{
    openPanel(&UiActivitySignAwardTipsPanel::updateUi, kAwardMoney, kCoins, 1, 3);
    // Wood has no text, so this call must leave the tips as they were. The day counts from 0: 3
    // reads as Day 4, and 8 would have read as Day 9.
    findOpenPanel<UiActivitySignAwardTipsPanel>()->updateUi(kAwardMoney, kWood, 1, 8);
    step(1);
    EXPECT_EQ(text("txt_title"), "Coins");
    EXPECT_EQ(text("txt_tips"), "Day 4");
}

TEST_F(ActivityPanelTest, ACellHoldsItsCountAgainstWhatThePlayerOwns)
{
    // Slot 3 has no columns, so its cell awarditem_2 hides while the later ones keep their places.
    // Slot 1 needs 30 points and the player has exactly 30, which is enough; he owns none of slot
    // 4's item, hence 0/2.
    table("activity.csv",
        formatted("ActivityID,ActivityType,ActivityGroup,AwardType1,AwardParam1,AwardCount1,AwardType2,AwardParam2,"
                  "AwardCount2,AwardType4,AwardParam4,AwardCount4,AwardType5,AwardParam5,AwardCount5\n"
                  "1,15,1,1,%d,30,1,%d,5,5,101,2,7,1021,3\n",
            kContestPoints, kWounded));
    player.attributes.contestScore = 30;
    showPage(kActivityExchange);
    const engine::Color colour = find<RichTextEx>("awarditem_0,txt_num")->getElements().at(0).style.color;
    EXPECT_GT(colour.g, colour.r) << "the points are enough, whatever his level in the contest";
    EXPECT_EQ(text("awarditem_1,txt_num"), "");
    EXPECT_FALSE(isShown("awarditem_2"));
    EXPECT_EQ(text("awarditem_3,txt_num"), "0/2");
    EXPECT_EQ(text("awarditem_3,txt_name"), "Militia sword");
    EXPECT_EQ(text("awarditem_4,txt_num"), "3");
}

TEST_F(ActivityPanelTest, TheCodeIsNotSaidToBeCopiedWhereNothingCanCopy)
{
    open(kUiActivityInviteMyCodePanel);
    tap("btn_shareto_wechat");
    EXPECT_EQ(lastTip(), "");
    EXPECT_TRUE(isOpen(kUiActivityInviteMyCodePanel));
}

TEST_F(ActivityPanelTest, TheCommentIsAskedForTwiceAndClaimsOnlyAnAwardThatExists)
{
    open(kUiActivityCommentPanel);
    tap("btn_comment");
    EXPECT_EQ(sentCount(kClaimRequest), 1);
    EXPECT_EQ(engine::settings::getInt("GOTO_COMMENT"), 1);
    receive(S2CCommonAwardResult { .requestId = kClaimRequest, .result = 1 });
    EXPECT_EQ(engine::settings::getInt("GOTO_COMMENT"), 2);
    EXPECT_FALSE(isOpen(kUiActivityCommentPanel) || isWaiting());

    table("activity.csv", "ActivityID,ActivityType\n1,1\n");
    open(kUiActivityCommentPanel);
    tap("btn_comment");
    // Still the one from the first round: without an award in the table the tap sends nothing.
    EXPECT_EQ(sentCount(kClaimRequest), 1);
    EXPECT_FALSE(isWaiting());
}

TEST_F(ActivityPanelTest, TheGroupsGiftIsPutAwayOnlyByTheSecondAnswer)
{
    const int version = GameOptions::GetInst()->QQGropVersion;
    // btn_sure has to come first: the setting outlives the panel, and the version that btn_cancel
    // stores would spoil the check for 0.
    for (const auto& [answer, stored] : { std::pair("btn_sure", 0), std::pair("btn_cancel", version) }) {
        open(kUiActivityQQPanel);
        tap("btn_close");
        step(1);
        tap(answer);
        EXPECT_FALSE(isOpen(kUiActivityQQPanel));
        EXPECT_EQ(engine::settings::getInt("QQAWARD_GET_VERSION"), stored);
    }
    EXPECT_EQ(engine::settings::getInt("QQAWARD_OPENPANEL_VERSION"), version);
}

TEST_F(ActivityPanelTest, TheBoardShowsTheTablesNotices)
{
    open(kUiActivityNoticePanel);
    tap(row("list_items", 2));
    EXPECT_TRUE(showsText("Please be kind"));
    // The former selection must be cleared, or two rows would be marked.
    EXPECT_EQ(countShown("node_selected"), 1);
}

} // namespace
