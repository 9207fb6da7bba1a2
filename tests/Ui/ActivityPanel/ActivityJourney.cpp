/*
 * Plays the activity windows through their buttons against a test server, from the first tap to
 * the gold, the texts and the red dots that follow. Each test begins with a logged-in player whose
 * sample data makes certain awards due, and the helpers choose a page, take an award and close the
 * award panel. An award has to be closed before the next tap, as its panel lies over the page.
 * Server and client share a clock that the tests move on, so days and minutes pass without
 * waiting. Each test runs on two dates, because the pages depend on the calendar.
 */
#include "Game/Framework/User.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ActivityPanel/ActivityRules.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/ActivityPanel/UiActivityPanel.h"
#include "Game/Ui/ActivityPanel/UiActivityStartWishPanel.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "tests/support/Journey.h"

namespace {

constexpr int kLantern = 1035;

/// On the tests' own day, and on a 23rd of February six years later: the sample is live on any day.
struct ActivityJourney : Journey, testing::WithParamInterface<int> {
    ActivityJourney()
    {
        // The base class has already entered the game on the tests' own day, so there is nothing
        // to do for 0. Any other value needs a fresh start on the later day.
        if (GetParam() == 0)
            return;
        beginAnew();
        enterGame();
    }
    /// Before the login, with a server that knows nobody yet.
    void beginAnew()
    {
        // The client leaves before the server is emptied, and the clock moves before the game
        // starts again, so that both sides meet the new day from the beginning.
        leaveGame();
        endGame();
        server.reset();
        startAnew();
        GameTest::step(GetParam() * kDay);
        startGame(kPlainFrame);
    }

    // Dereferences the result without a test, so the activity window must be open.
    static UiActivityPanel& window() { return *findOpenPanel<UiActivityPanel>(); }
    static std::string category(int type) { return formatted("activity_category_%d", type); }
    void choose(int type) { tap(category(type)); }
    // A comma in a widget path leads from a widget to one inside it, here from the category's
    // button to its dot.
    bool hasDot(int type) const { return isShown(category(type) + ",img_tip"); }
    int gold() { return player().attributes.gold; }

    void dismissAwards()
    {
        EXPECT_TRUE(isOpen(kUiMessageAwardAllPanel));
        // The answer has come by the time the award shows, so nothing may be left waiting.
        EXPECT_FALSE(isWaiting());
        tapAside();
    }
    /// Some rows fade out before they ask.
    void receive(const std::string& button)
    {
        tap(button);
        waitForPanel(kUiMessageAwardAllPanel, 2);
        dismissAwards();
    }
    /// The channel's overlay stays until the server has confirmed the payment.
    void pay(const std::string& button)
    {
        tap(button);
        wait(2);
        dismissAwards();
    }
    void receiveAll(int type)
    {
        choose(type);
        // Taken rows sink, so the next award is again in row 0. The limit of five turns ends the
        // loop if a dot should never go out, and the check below then fails.
        for (int turn = 0; turn < 5 && hasDot(type); ++turn)
            receive(row("listItems", 0, "btn_receive"));
        EXPECT_FALSE(hasDot(type));
    }
    // The window itself names the cell that can be taken, so the test need not know the day. The
    // name is empty once today is signed.
    void signIn() { receive(window().getSignAwardRecieveAbleItemName()); }
    /// The first widget of this name in the window, hidden or not.
    static engine::Node* asAutoPlayFinds(const char* name) { return window().getRootNode()->findByName(name); }
};

// 0 stays on the tests' own day; 2181 days later it is February, when the sign-in page has no
// awardItem_30.
INSTANTIATE_TEST_SUITE_P(DaysAhead, ActivityJourney, testing::Values(0, 2181));

TEST_P(ActivityJourney, SignsInAndMakesUpTheMissedDays)
{
    tap("btn_award");
    // The reference follows the player's state, while the copied step keeps the value from before
    // signing.
    const SigninState& signin = player().attributes.signin;
    const int step = signin.step;
    // Days count from one and cells from zero: day 3 is awardItem_2.
    const auto cell = [](int day, const char* name) { return formatted("awardItem_%d,%s", day - 1, name); };
    EXPECT_TRUE(isShown(cell(step - 1, "layer_gray")) && isShown(cell(step, "effect_today")));
    EXPECT_EQ(isShown("awardItem_30"), signin.month != 2);
    EXPECT_TRUE(hasDot(kCategorySignIn));

    tap(middleOf(window().getSignAwardRecieveAbleItemName())); // without scrolling: it is in view
    dismissAwards();
    // Signing for today leaves the step as it was. The next cell then offers itself as a missed
    // day that can be made up.
    EXPECT_EQ(signin.step, step);
    EXPECT_TRUE(isShown(cell(step, "layer_gray")) && isShown(cell(step + 1, "layout_old_sign")));
    EXPECT_FALSE(hasDot(kCategorySignIn));
    EXPECT_EQ(window().getSignAwardRecieveAbleItemName(), "");

    // Two days were missed. Each one asks first and costs 50 gold, which makes the consumption of
    // 100 below.
    for (const int day : { step + 1, step + 2 }) {
        tap(cell(day, "bg"));
        EXPECT_TRUE(showsText("for 50 gold"));
        receive("btn_sure");
        EXPECT_TRUE(isShown(cell(day, "layer_gray")));
    }
    EXPECT_EQ(player().attributes.consumption, 100);
    EXPECT_EQ(countShown("layout_old_sign"), 0) << "he has caught up";
}

TEST_P(ActivityJourney, TakesTheWishThatIsDueAndMakesANewOne)
{
    tap("btn_award");
    // There is no wish entry before the wish page has been chosen for the first time.
    EXPECT_EQ(window().getWishEntry(0), nullptr);
    choose(kCategoryWish);
    EXPECT_EQ(window().getSelectedActivityTypeName(), category(kCategoryWish));
    EXPECT_TRUE(hasDot(kCategoryWish));
    const int coins = player().attributes.coin;
    tap("wishGiftItem0,btnReceiveWish");
    EXPECT_EQ(player().attributes.coin, coins + 5000);
    EXPECT_FALSE(hasDot(kCategoryWish));

    // A slot that had a wish before opens with its last gift already selected. The panel is closed
    // again without wishing, and the fresh slot 2 starts with no gift, so its start button only
    // gives a tip.
    tap("wishGiftItem0,btnStartWish");
    EXPECT_EQ(countShown("spr_selected"), 1) << "the last gift";
    tap("btn_close");
    tap("wishGiftItem2,btnGift0");
    tap("btn_startWish");
    EXPECT_EQ(lastTip(), "Choose one gift");
    tap(middleOf("list_items,#0,awardItem_0"));
    // One gift is the most a wish can hold. With it chosen, a tap on another row opens the tips
    // and leaves the selection alone.
    EXPECT_EQ(findOpenPanel<UiActivityStartWishPanel>()->getSelectedCount(), 1);
    tap(middleOf(row("list_items", 1, "awardItem_0"))); // the first still explains itself
    closePanel(kUiItemTipsPanel);
    tap("btn_startWish");
    // A new wish has to wait three days, so its receive button is disabled.
    EXPECT_EQ(text("wishGiftItem2,txt_dayDiff"), "3");
    EXPECT_EQ(window().getWishEntry(2)->award.awardId, kLantern);
    EXPECT_FALSE(isEnabled("wishGiftItem2,btnReceiveWish"));
}

TEST_P(ActivityJourney, ATakenGiftSinksAndTheListKeepsItsPlace)
{
    tap("btn_award");
    choose(kActivityGrowUpGift);
    // Moves the list off its top, since a list that jumped back to the start could not be told
    // apart otherwise. The check for more than 50 below proves that the drag took hold.
    drag("listItems", { 0, 100 });
    const auto scrolled
        = [this] { return HelperUtils::getListViewPositionToTop(find<engine::ListView>("listItems")).y; };
    const float place = scrolled();
    const int before = gold();
    receive(row("listItems", 1, "btn_receive"));
    EXPECT_EQ(gold(), before + 50);
    EXPECT_GT(place, 50);
    EXPECT_NEAR(scrolled(), place, 1);
    // The taken gift has left row 1 and the next one has moved up.
    EXPECT_EQ(text(row("listItems", 1, "txt_title")), "Reach level 12");

    choose(kCategorySubsidy); // it has a button of the same name, and is made before the online page
    for (const int type : { kActivityNewZone, kActivityOnline }) {
        choose(type);
        // A search by name alone must end at the first row of the chosen page, although the
        // subsidy page holds a button with the same name.
        EXPECT_EQ(asAutoPlayFinds("btn_receive"), find(row("listItems", 0, "btn_receive")));
        const std::string title = text(row("listItems", 0, "txt_title"));
        receive(row("listItems", 0, "btn_receive"));
        // The title was noted before taking, so this shows that the very same gift has sunk to row
        // 6 and was not merely replaced.
        EXPECT_EQ(text(row("listItems", 6, "txt_title")), title);
        EXPECT_TRUE(isShown(row("listItems", 6, "spr_recieved")));
    }
}

TEST_P(ActivityJourney, TheWelfareBadgeGoesOutWithTheLastAwardAndComesBackWithTime)
{
    tap("btn_award");
    // Every welfare award that is due gets taken here, page by page. The badge on the main screen
    // may go out only after the last of them.
    signIn();
    choose(kCategorySubsidy);
    const int before = gold();
    receive("btn_receive");
    EXPECT_EQ(gold(), before + 60);
    EXPECT_EQ(text("txt_left_days"), "4");
    EXPECT_FALSE(isEnabled("btn_receive") || hasDot(kCategorySubsidy));
    choose(kCategoryWish);
    tap("wishGiftItem0,btnReceiveWish");
    for (const int type : { kActivityGrowUpGift, kActivityNewZone, kActivityOnline })
        receiveAll(type);
    tap("btn_close");
    EXPECT_FALSE(isShown("img_reward_new_tips"));

    // A new day brings back four of the awards at once. The online award depends on time spent in
    // the game, so its dot needs five more minutes.
    skip(kDay);
    EXPECT_TRUE(isShown("img_reward_new_tips"));
    tap("btn_award");
    for (const int type :
        std::initializer_list<int> { kCategorySignIn, kCategorySubsidy, kCategoryWish, kActivityNewZone })
        EXPECT_TRUE(hasDot(type)) << type;
    EXPECT_FALSE(hasDot(kActivityOnline));
    skip(5 * 60);
    EXPECT_TRUE(hasDot(kActivityOnline));
}

TEST_P(ActivityJourney, TakesTheFestivalsGiftBuysExchangesAndReads)
{
    tap("btn_activity");
    choose(kActivityFestivalLogin);
    EXPECT_EQ(rowCount("listItems"), 7) << "yesterday's is gone";
    receive(row("listItems", 0, "btn_receive"));
    // Today's gift is taken, and the next row belongs to a day that has not come.
    EXPECT_TRUE(isShown(row("listItems", 0, "spr_recieved")) && isShown(row("listItems", 1, "btn_recieve_not")));
    EXPECT_FALSE(hasDot(kActivityFestivalLogin));

    choose(kActivityDiscount);
    const int before = gold();
    tap("node_award_5,btn_exchange");
    EXPECT_FALSE(isOpen(kUiMessageBoxConsumeGoldPanel)) << "too dear";
    tap("node_award_0,btn_exchange");
    // Cancelling must not use up a purchase: the first real one below still counts from 2 down to
    // "1/2".
    tap("btn_cancel");
    for (const char* left : { "1/2", "0/2" }) {
        tap("node_award_0,btn_exchange");
        receive("btn_ok");
        EXPECT_EQ(text("node_award_0,txt_count"), left);
    }
    // Two purchases at 120 gold each.
    EXPECT_EQ(gold(), before - 240);
    EXPECT_FALSE(isEnabled("node_award_0,btn_exchange"));

    choose(kActivityExchange);
    // Owned and needed: he has 13, an exchange takes 4, and 9 remain.
    EXPECT_EQ(text(row("listItems", 0, "awarditem_0,txt_num")), "13/4");
    receive(row("listItems", 0, "btn_exchange"));
    EXPECT_EQ(text(row("listItems", 0, "awarditem_0,txt_num")), "9/4");
    tap(row("listItems", 4, "btn_exchange")); // it takes more lanterns than he has
    EXPECT_EQ(lastTip(), "You don't have enough material");
    // The first exchange paid 50 gold, and the refused one changed nothing.
    EXPECT_EQ(gold(), before - 240 + 50);

    choose(kCategoryAnnouncement);
    EXPECT_TRUE(showsText("All zones are open"));
}

TEST_P(ActivityJourney, PaymentsAndPurchasesPayOut)
{
    tap("btn_activity");
    choose(kActivityTotalChargeGift);
    // The forward button leads to the place where the condition can be met. The payment made there
    // counts for the charge activities below.
    tap(row("listItems", 0, "btn_forward"));
    pay(row("list_view", 0, "money_item_1,btn_buy"));
    tap("btn_close");
    choose(kActivityTotalConsume);
    tap(row("listItems", 0, "btn_forward"));
    EXPECT_FALSE(isEnabled("btn_tab_crazy"));
    tap("btn_close");
    choose(kActivityDiscount);
    // This purchase spends the gold that the consumption activity counts, so it has to come before
    // its dot is checked.
    tap("node_award_0,btn_exchange");
    receive("btn_ok");

    for (const int type :
        { kActivityDailyTotalCharge, kActivityTotalChargeGift, kActivityTotalChargeReal, kActivityTotalConsume }) {
        EXPECT_TRUE(hasDot(type)) << type;
        receiveAll(type);
        // With the reached awards taken and sunk, row 0 shows a goal that is still open and leads
        // forward again.
        EXPECT_TRUE(isShown("txt_left_time") && isShown(row("listItems", 0, "btn_forward")));
    }
    choose(kActivityEverydayCharge);
    EXPECT_EQ(text("txt_current_charge"), "30");
    const int before = gold();
    receive("btn_receive");
    EXPECT_EQ(gold(), before + 60);
    // The daily award also counts as the first of seven days in the collected one.
    EXPECT_EQ(text("accumulateLayer,txt_ext"), "1/7");
    // The next day can be looked at, but nothing can be charged for it yet.
    tap("dayItem_1,layout_0");
    EXPECT_FALSE(isEnabled("btn_charge"));
}

TEST_P(ActivityJourney, BindsACodeAndSeesWhomHeHasInvited)
{
    tap("btn_activity");
    EXPECT_TRUE(showsText("Your code is 10000001"));
    // The binding award stays closed until a code has been entered.
    EXPECT_FALSE(isEnabled(row("listItems", 0, "btn_receive")));
    tap(row("listItems", 0, "btn_input_invite"));
    // Seven digits fail on the form of the code. Eight digits have the right form, so the answer
    // is that nobody owns it.
    for (const auto& [code, tip] : { std::pair("1234567", "This invitation code is not valid"),
             std::pair("12345678", "This code does not exist") }) {
        type("input_invite_code", code);
        tap("btn_confirm");
        EXPECT_EQ(lastTip(), tip);
    }
    type("input_invite_code", "80004711");
    tap("btn_confirm");
    EXPECT_EQ(text(row("listItems", 0, "txt_invitor_player_id")), "80004711");

    const int before = gold();
    for (const int index : { 0, 1, 1 }) // the binding award stays first, the others sink
        receive(row("listItems", index, "btn_receive"));
    EXPECT_EQ(gold(), before + 50 + 100);
    // Three of the five players needed have been invited, the same three that the list below
    // shows.
    EXPECT_EQ(text(row("listItems", 1, "txt_invite_num")), "3/5");
    EXPECT_FALSE(hasDot(kActivityInvitation));

    tap("btn_view_invitations");
    EXPECT_EQ(rowCount("list_items"), 3);
    EXPECT_EQ(text(row("list_items", 2, "txt_role_name")), "Agnes Pike");
}

TEST_P(ActivityJourney, BuysTheThreeCardsAndTakesTheirAwards)
{
    tap("btn_recharge");
    tap("btn_tab_3card");
    const std::string freePack = "=The free pack,btn_buy";
    // Sends the request past the window, which would have refused it, to see that the server
    // checks the cards on its own.
    MallProcessor::sharedMallProcessor()->requestBuyDayFree(2);
    wait(1);
    EXPECT_EQ(player().counter(kCounterMonthCardPack), 0) << "the server asks for the cards too";
    // The free pack is tried with none, one and two cards in hand and refused each time, before
    // the next card is paid for.
    for (int card = 0; card < 3; ++card) {
        tap(freePack);
        EXPECT_EQ(lastTip(), "The free pack needs all three cards");
        pay(row("listview", card, "btn_buy"));
    }
    const int before = gold();
    receive(row("listview", 1, "btn_receive"));
    receive(freePack);
    // The second card pays 120 gold and the free pack 60.
    EXPECT_EQ(gold(), before + 120 + 60);
    EXPECT_EQ(picture("img_buy_kong"), "activity/HD_Img_Box_Sanka_Kong.png");
    EXPECT_FALSE(isShown(row("listview", 1, "btn_receive")));

    skip(kDay);
    EXPECT_TRUE(isShown("img_tips_3card"));
    // One of 30 days has passed, and the card's daily award can be taken again.
    EXPECT_EQ(text(row("listview", 1, "txt_day_num")), "29 days");
    EXPECT_TRUE(isShown(row("listview", 1, "btn_receive")));
}

TEST_P(ActivityJourney, BuysTheFundAndTakesAStep)
{
    tap("btn_recharge");
    tap("btn_tab_groupUp");
    // The steps are visible without the fund, but taking one only gives a tip.
    tap(row("listItems", 0, "btn_receive"));
    EXPECT_EQ(lastTip(), "You have not joined the growth fund");
    tap("growup_founding_page,btn_buy");
    wait(2);
    EXPECT_TRUE(isShown("img_tips_groupUp"));
    EXPECT_FALSE(isEnabled("growup_founding_page,btn_buy"));
    const int before = gold();
    receive(row("listItems", 0, "btn_receive"));
    EXPECT_EQ(gold(), before + 200);
    // The player's level 12 is above the 10 that this step asks for. The next step asks for more,
    // so its button stays disabled.
    EXPECT_EQ(text(row("listItems", 0, "txt_condition")), "Level 12/10");
    EXPECT_FALSE(isEnabled(row("listItems", 1, "btn_receive")));
}

TEST_P(ActivityJourney, ClaimsAGoalAndAChestOfTheFirstWeek)
{
    tap("btn_7day");
    // Days count from zero in these names: day2 is the third day and is open, while suo3 is the
    // lock on the fourth.
    EXPECT_TRUE(isShown("day2,img_tab_select") && isShown("dtips0") && isShown("suo3"));
    tap("btn3");
    EXPECT_TRUE(isShown("day2,img_tab_select")) << "the fourth day is locked";
    EXPECT_FALSE(isShown("dgBtn2"));

    tap("btn0");
    EXPECT_EQ(text(row("list_items", 0, "txt_name")), "Raise the town hall to level 2");
    EXPECT_EQ(text(row("list_items", 0, "txt_pro")), "2/2");
    const int before = gold();
    // Taking the first goal of the day also makes the chest of that day ready.
    receive(row("list_items", 0, "btn_refused"));
    EXPECT_EQ(gold(), before + 20);
    EXPECT_TRUE(isShown(row("list_items", 4, "btn_claim")));
    receive("dgBtn0");
    EXPECT_TRUE(isShown("dayget0"));
    EXPECT_FALSE(isShown("dgBtn0"));
}

TEST_P(ActivityJourney, TheDayThatBeginsUnlocksItsGoalsInTheOpenWindow)
{
    tap("btn_7day");
    EXPECT_TRUE(isShown("suo3"));
    // Jumps exactly to the next midnight of the server's zone, with the window left open and no
    // tap that could refresh it.
    skip(TimeUtils::calcNextDayStartTime() - serverNow());
    wait(9); // the window has drawn anew
    EXPECT_FALSE(isShown("suo3"));
    // Just one more day has opened, and the day he was looking at stays selected.
    EXPECT_TRUE(isShown("suo4") && isShown("day2,img_tab_select"));
}

TEST_P(ActivityJourney, TheButtonOfTheFirstWeekGoesWithItsLastGoal)
{
    // The table has to be replaced before the login, so that the new player starts with this
    // single goal, which belongs to the third day.
    beginAnew();
    table("guidedaytask.csv", "TaskID,Day,TaskType,Param,AwardType,AwardParam,AwardCount\n1,3,5,1,1,1,20\n");
    enterGame();
    tap("btn_7day");
    receive(row("list_items", 0, "btn_refused"));
    // The button is looked for after a new start of the client, when the main screen is built
    // again from what the server knows.
    restartClient();
    EXPECT_FALSE(isShown("btn_7day"));
}

TEST_P(ActivityJourney, AGoalThatIsNotReachedLeadsToItsPlace)
{
    tap("btn_7day");
    // Leads away from the window: it closes, a guide opens, and a tap on the barracks brings up
    // the training button.
    tap(row("list_items", 4, "btn_approve")); // more soldiers
    EXPECT_FALSE(isOpen(kUiActivity7DayPanel));
    waitForPanel(kUiTaskGuidePanel, 3);
    tap("node_building_barrack,layoutTouch");
    EXPECT_TRUE(canTap("btn_train"));
}

} // namespace
