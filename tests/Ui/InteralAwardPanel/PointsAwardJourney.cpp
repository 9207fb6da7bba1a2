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

    for (const char* other : { "awardItem_1,txt_name", "awardItem_3,txt_name" })
        tap(middleOf(other));
    EXPECT_EQ(sentCount(404), 1);
}

TEST_F(PointsAwardJourney, ATrainingBringsPoints)
{
    sample::countDeed(player(), sample::Deed::TrainSoldiers, 50);
    tap("btn_interal_award");
    EXPECT_EQ(text("txtTotalScore"), "360");
    EXPECT_EQ(text("txtTodayScore"), "100");
}
