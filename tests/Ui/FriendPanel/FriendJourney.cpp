/*
 * Plays the friend list against the sample server: gifts, applications, search, chat and
 * challenges. The fixture leaves the friend panel open, and a test that calls restartClient() has
 * to open it again if it needs it. Other people's replies come from the server after a while, so
 * some steps wait for them. sentCount() tells which requests went out: 23 when the player's
 * challenge is withdrawn, 24 when he refuses one.
 */
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/BattleBeforeDeployPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "sample/server/People.h"
#include "tests/support/Journey.h"

struct FriendJourney : Journey {
    FriendJourney() { tap("node_building_friend"); }
};

TEST_F(FriendJourney, GiftsGoBothWaysTenADay)
{
    EXPECT_TRUE(isShown("img_mine_tip"));
    // Copies the number, since economy(9) gives a pointer to a count that the gift changes.
    const int tokens = *player().economy(9);
    // This prepared answer has result 1 and leaves the gift waiting, so the same button is tapped
    // twice. Both taps together may bring just one token.
    server->answerNext(
        sample::Door::Game, 54, S2CFriendGift { .result = 1, .playerId = sample::kPeople[1].id, .isGiftWaiting = 1 });
    tap("=Tobin Hart,btn_gift_receive");
    tap("=Tobin Hart,btn_gift_receive");
    tapAside();
    EXPECT_EQ(*player().economy(9), tokens + 1);
    EXPECT_FALSE(isShown("img_mine_tip"));
    tap("=Tobin Hart,btn_gift_send");
    EXPECT_TRUE(isShown("=Tobin Hart,btn_gift_done"));
    // One gift has been sent already; 9 more make 10, so the next one is refused.
    player().addToCounter(kCounterFriendGiftsGiven, 9);
    look();
    tap("=Agnes Pike,btn_gift_send");
    EXPECT_EQ(lastTip(), "You can send 10 gifts a day");
}

TEST_F(FriendJourney, TheirDotTellsOfAGiftAlsoAfterALoginAndOfNoApplicationThatHeHasSeen)
{
    restartClient();
    EXPECT_TRUE(isShown("img_friend_new_tips_0"));
    tap("node_building_friend");
    tap("=Tobin Hart,btn_gift_receive");
    tapAside();
    tap("btn_close");
    // The application is still open but was on display in the panel, so these tips may not light
    // the dot again.
    player().sendTips(); // as with each mail that is collected
    look();
    EXPECT_FALSE(isShown("img_friend_new_tips_0"));
}

TEST_F(FriendJourney, HeApprovesFindsAsksAndDeletes)
{
    EXPECT_EQ(text("txt_frends_count"), "5/50");
    EXPECT_TRUE(isShown("img_apply_tip"));
    tap("btn_apply_friends");
    tap("btn_approve");
    EXPECT_EQ(text("txt_frends_count"), "6/50");
    EXPECT_TRUE(isShown("txt_no_friends_apply") && !isShown("img_apply_tip"));

    tap("btn_add_friends");
    type("edit_search", "Edda");
    tap("btn_search");
    EXPECT_EQ(rowCount("list_items"), 1);
    tap("btn_add");
    EXPECT_TRUE(isShown("txt_friend_add_wait_reply"));
    tap("btn_apply_friends");
    EXPECT_TRUE(isShown("=Edda Moss,txt_friend_apply_wait_reply_0"));

    tap("btn_friends");
    tap("=Agnes Pike,btn_del");
    tap("btn_sure");
    EXPECT_EQ(text("txt_frends_count"), "5/50");
    EXPECT_FALSE(showsText("Agnes Pike"));
    // Her agreement needs time to arrive. The count went from 5 to 6 by the approval, back to 5 by
    // the deletion and now to 6 again.
    wait(10);
    EXPECT_TRUE(showsText("Edda Moss")) << "she has agreed";
    EXPECT_EQ(text("txt_frends_count"), "6/50");
    tap("=Tobin Hart,txt_name");
    EXPECT_TRUE(isOpen(kUiTargetPlayerCroupPanel));
}

TEST_F(FriendJourney, WhoHasDeletedTheLastFriendReadsWhereToFindOthers)
{
    // The number of friends is read once, before the loop. Row 0 is another friend on each round,
    // as the rows below move up.
    for (int left = rowCount("list_items"); left > 0; --left) {
        tap(row("list_items", 0, "btn_del"));
        tap("btn_sure");
    }
    EXPECT_TRUE(isShown("txt_no_friends"));
}

TEST_F(FriendJourney, TheSearchEndsWithItsPage)
{
    tap("btn_add_friends");
    // Leaving the page and pressing btn_clear have to end in the same empty field.
    for (const char* way : { "btn_friends", "btn_clear" }) {
        type("edit_search", "Edda");
        EXPECT_TRUE(isShown("btn_clear"));
        tap(way);
        tap("btn_apply_friends");
        tap("btn_add_friends");
        EXPECT_EQ(text("edit_search"), "");
        EXPECT_FALSE(isShown("btn_clear"));
    }
}

TEST_F(FriendJourney, WhoAppliedMeanwhileCanBeApproved)
{
    tap("btn_add_friends");
    // The approval has to succeed even for somebody whom the list of applicants does not hold.
    friends().applicants = {}; // the list came before he applied
    tap("=Piet Storm,btn_approve");
    tap("=Piet Storm,btn_approve");
    tap("btn_friends");
    EXPECT_TRUE(showsText("Piet Storm"));
}

TEST_F(FriendJourney, ARefusalMakesNoFriend)
{
    tap("btn_apply_friends");
    tap("btn_refused");
    EXPECT_EQ(rowCount("list_items"), 0);
    EXPECT_EQ(text("txt_frends_count"), "5/50");
}

TEST_F(FriendJourney, TheChatButtonOpensThePrivateChannelOfWhoIsOnline)
{
    tap("=Wilma Oak,btn_chat");
    EXPECT_EQ(lastTip(), "This player is not online");
    tap("=Tobin Hart,btn_chat");
    EXPECT_FALSE(isOpen(kUiFriendPanel));
    EXPECT_TRUE(showsText("Tobin Hart"));
}

TEST_F(FriendJourney, AChallengeIsWithdrawnRunsOutIsRefusedOrIsTaken)
{
    tap("=Wilma Oak,btn_challenge");
    EXPECT_FALSE(isOpen(kUiFriendChallengePanel)) << "she is offline";
    tap("=Maren Low,btn_challenge");
    waitUntil([this] { return text("txt_timer_from") == "0:28"; });
    tap("btn_cancel");
    EXPECT_EQ(sentCount(23), 1);
    tap("=Maren Low,btn_challenge");
    // 28 seconds stay within the half minute and 4 more exceed it. Running out sends 23 just as
    // the cancel button did, which makes it the second.
    wait(28);
    EXPECT_TRUE(isOpen(kUiFriendChallengePanel));
    wait(4);
    EXPECT_EQ(sentCount(23), 2);

    tap("=Agnes Pike,btn_challenge");
    waitUntil([this] { return !isOpen(kUiFriendChallengePanel); }, 5);
    EXPECT_EQ(lastTip(), "Your challenge was refused");
    // Read from the list before the challenge, to be compared with the deployment panel
    // afterwards.
    const std::string power = text("=Tobin Hart,txt_fighting");
    tap("=Tobin Hart,btn_challenge");
    waitForPanel(kUiBattleBeforeDeployPanel);
    EXPECT_EQ(text("fnt_fighting_enemy"), "Power " + power) << "he is as strong as the list says";
}

TEST_F(FriendJourney, TheHalfMinuteOfAChallengeAlsoPassesInAnotherApp)
{
    tap("=Maren Low,btn_challenge");
    skip(60);
    EXPECT_FALSE(isOpen(kUiFriendChallengePanel));
    EXPECT_EQ(sentCount(23), 1) << "it is withdrawn";

    // Sending her a gift is what makes her challenge the player here.
    tap("=Maren Low,btn_gift_send");
    waitForPanel(kUiFriendChallengePanel);
    skip(60);
    EXPECT_FALSE(isOpen(kUiFriendChallengePanel));
    EXPECT_EQ(sentCount(24), 1) << "hers is refused";
}

TEST_F(FriendJourney, AChallengeEndsWithTheLogin)
{
    tap("=Tobin Hart,btn_challenge");
    restartClient();
    // Gives an acceptance time to arrive; it may not pull the new login into a deployment.
    wait(5);
    EXPECT_TRUE(isInStage(kManorStage));
}

TEST_F(FriendJourney, AFriendsChallengeLeadsToTheDeployment)
{
    tap("=Maren Low,btn_gift_send");
    waitForPanel(kUiFriendChallengePanel);
    waitUntil([this] { return text("txt_timer_receive") == "0:27"; });
    EXPECT_TRUE(showsText("Maren Low challenges you"));

    // Carries the id of the present challenger, so it repeats her request instead of adding
    // another one.
    S2CDuelRequest again { .playerId = FriendProcessor::sharedFriendProcessor()->challengerId };
    setField(again.name, "Maren Low");
    for (int i = 0; i < 2; ++i) {
        player().send(again);
        look();
    }
    EXPECT_EQ(sentCount(24), 0) << "asking again does not accept for the player";
    tap("btn_accept");
    waitForPanel(kUiBattleBeforeDeployPanel);
}
