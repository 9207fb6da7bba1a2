/*
 * Checks the two windows that cover the screen while something is awaited: the loading circle of
 * CircularLoadingMng and the payment window of OnPayingInst. Tests start a wait, advance time with
 * step to just before and just after a limit, and feed in server answers that must end it.
 */
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/QuickSDKManager.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Overlays/OnPayingInst.h"
#include "tests/support/UiTest.h"

namespace {

struct WaitTest : UiTest {
    CircularLoadingMng& waiting = *CircularLoadingMng::GetInst();

    bool isWaiting() const { return isOpen(kUiCircularLoading); }
};

TEST_F(WaitTest, ShowsItsSpinnerAfterASecondAndGivesUpAfterSeven)
{
    waiting.AddLoading(false, false);
    EXPECT_TRUE(isWaiting());
    // The steps add up to 0.9, 1.1, 6.9 and 7.1 seconds, a little to either side of the limits of
    // one and seven.
    step(0.9);
    EXPECT_FALSE(isShown("img_loadingIcon"));
    step(0.2);
    EXPECT_TRUE(isShown("img_loadingIcon"));
    step(5.8);
    EXPECT_TRUE(isWaiting());
    step(0.2);
    EXPECT_FALSE(isWaiting());
}

TEST_F(WaitTest, CountsNoNestingAndKeepsTheFirstKind)
{
    waiting.AddLoading(false, true);
    // The first call asked for a wait without a time limit, and the second does not turn it into
    // one that gives up. A single DelLoading ends both, because calls are not counted.
    waiting.AddLoading(false, false);
    step(20);
    EXPECT_TRUE(isWaiting());
    UiManager::getInstance()->handleBackPressed();
    EXPECT_TRUE(isWaiting());
    waiting.DelLoading();
    EXPECT_FALSE(isWaiting());

    waiting.AddLoading(false, false);
    step(0.5);
    waiting.DelLoading();
    step(3);
    // Timers left over from the first wait would end this one after 3.5 seconds, since 0.5 + 3 of
    // their seven have passed.
    waiting.AddLoading(false, false); // with timers of its own
    step(6.5);
    EXPECT_TRUE(isWaiting());
}

TEST_F(WaitTest, AnswersEndIt)
{
    PlayerProcessor::sharedPlayerProcessor()->requestEnterGame(12);
    step(20);
    EXPECT_TRUE(isWaiting()) << "entering the game waits as long as it takes";

    receive(S2CPlayerLogin { .result = 5 }); // refused
    EXPECT_FALSE(isWaiting());

    struct Answer { // a plain one: a constructor would let go of the lists
        int id;
        std::initializer_list<int32_t> words;
    };
    const Answer answers[] = {
        { 17, { 12, 0, 0, 0 } },
        { 17, { 12, 0, 0 } }, // broken ones too
        { 75, { 0 } }, // the last of the login
        { 104, { 1, 0 } },
        { 201, { 13, 9 } },
    };
    for (const auto& [id, words] : answers) {
        // A wait without a time limit is used so that nothing but the answer can end it.
        waiting.AddLoading(false, true);
        receive(id, words);
        EXPECT_FALSE(isWaiting()) << id;
    }
}

TEST_F(WaitTest, APaymentCanBeTappedAwayAfterItsCountdown)
{
    OnPayingInst& paying = *OnPayingInst::GetInst();
    paying.DelLoading(); // without one: nothing
    paying.AddLoading(1);
    EXPECT_EQ(text("txt_countdown"), "15");
    // Whole seconds are counted: after 10.5 of them ten are gone and 5 is left.
    step(10.5);
    EXPECT_EQ(text("txt_countdown"), "5");
    EXPECT_FALSE(isShown("layout_touch"));

    paying.AddLoading(5); // starts anew, with the old timer
    EXPECT_EQ(text("txt_countdown"), "15");
    // The old timer is half a second into its beat, so fifteen beats fit into these fifteen
    // seconds. The text changes one beat later, and the touch area appears with the one after
    // that.
    step(15);
    EXPECT_EQ(text("txt_countdown"), "0");
    EXPECT_TRUE(isShown("txt_title_countdown"));
    step(1);
    EXPECT_TRUE(isShown("txt_title_click_close"));
    EXPECT_FALSE(isShown("layout_touch"));
    step(1);
    tap("layout_touch");
    EXPECT_FALSE(isOpen(kUiOnPayingPanel));
}

TEST_F(WaitTest, APaymentMadeBeforeTheLoginDoesNotKeepItCovered)
{
    // Called for its effect alone, before the payment is posted.
    QuickSDKManager::getInstance();
    post(kOutsidePaymentMade, "1");
    step(0.5);
    EXPECT_TRUE(isOpen(kUiOnPayingPanel));
    step(1);
    EXPECT_FALSE(isOpen(kUiOnPayingPanel)) << "nothing is delivered here";
}

} // namespace
