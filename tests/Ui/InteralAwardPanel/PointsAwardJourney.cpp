/*
 * Plays the points award window against the sample server, from the button that opens it to the
 * claim of an award, which is request 404. The tests compare what the window shows with the
 * player's state on the server. Two of them interfere with the traffic: one drops a request, the
 * other rewrites an answer on its way.
 */
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Ui/InteralAwardPanel/Kinds.h"
#include "sample/server/Deeds.h"
#include "tests/support/Journey.h"

using PointsAwardJourney = Journey;

TEST_F(PointsAwardJourney, OnlyAReachedAwardIsClaimedAndOnlyOnce)
{
    tap("btn_interal_award");
    EXPECT_EQ(text("txtTotalScore"), "340");
    EXPECT_TRUE(isShown("awardItem_0,img_aware_get") && isShown("awardItem_3,mask"));
    const int gold = player().attributes.gold;
    tap(middleOf("awardItem_1,awardItem"));
    EXPECT_EQ(player().attributes.gold, gold + 30);
    tapAside();
    EXPECT_TRUE(isShown("awardItem_1,img_aware_get") && !isShown("awardItem_1,effect"));

    // One award is already claimed and the other is still masked. Neither tap may send anything,
    // so the count stays at the one claim from above.
    for (const char* other : { "awardItem_1,txt_name", "awardItem_3,txt_name" })
        tap(middleOf(other));
    EXPECT_EQ(sentCount(404), 1);
}

TEST_F(PointsAwardJourney, AClaimThatIsRefusedByItsResultAloneEndsTheWait)
{
    tap("btn_interal_award");
    // The server never handles this claim, so the wait can end only through the bare result sent
    // below.
    server->ignoreNext(sample::Door::Game, 404);
    const engine::Vec2 award = middleOf("awardItem_1,awardItem");
    touchDown(award);
    up(award);
    step(0.5);
    EXPECT_TRUE(isWaiting());
    player().send(S2CCommonAwardResult { .id = 337, .requestId = 404, .result = 1 });
    step(0.1);
    EXPECT_FALSE(isWaiting());
}

TEST_F(PointsAwardJourney, ATrainingBringsPoints)
{
    // Fifty trained soldiers are worth 20 points: the total is 340 without them.
    sample::countDeed(player(), sample::Deed::TrainSoldiers, 50);
    tap("btn_interal_award");
    EXPECT_EQ(text("txtTotalScore"), "360");
    EXPECT_EQ(text("txtTodayScore"), "100");
}

TEST_F(PointsAwardJourney, ItsButtonGoesOnceTheActivityIsOver)
{
    server->onAnswer = [](std::string& record) {
        S2CIntegration state {};
        // Records arrive as plain bytes, and this one is recognised by its size alone. It is
        // copied into a struct, changed and copied back, which avoids reading the string's buffer
        // through a pointer of another type.
        if (record.size() == sizeof(state)) {
            std::memcpy(&state, record.data(), sizeof(state));
            state.isRunning = 0;
            record.assign(reinterpret_cast<const char*>(&state), sizeof(state));
        }
        return sample::DirectServer::Fate::Arrives;
    };
    tap("btn_interal_award");
    EXPECT_EQ(lastTip(), "This activity is over");
    EXPECT_FALSE(isWaiting() || isOpen(kUiInteralAwardPanel) || isShown("btn_interal_award"));
}
