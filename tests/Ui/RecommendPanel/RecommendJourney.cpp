/*
 * Checks the panel of recommended line-ups: switching between line-ups, the heroes shown for them
 * and the explanation behind a head. Two tests replace the table, which has to happen before the
 * panel is opened.
 */
#include "tests/support/Journey.h"

using RecommendJourney = Journey;

TEST_F(RecommendJourney, ChangesTheLineUpAndExplainsAHero)
{
    tap("btn_recommend");
    EXPECT_EQ(rowCount("list_items"), 8);
    EXPECT_EQ(text("head_0,txt_r_name"), "Alden Marsh");
    tap("btn_r_1");
    // The disabled button marks the line-up on show.
    EXPECT_TRUE(isEnabled("btn_r_0") && !isEnabled("btn_r_1"));
    EXPECT_TRUE(isShown("important_2,img_important") && !isShown("head_1,img_important"));
    tap("important_2,item_head");
    EXPECT_EQ(text("txt_hero_name"), "Ysolde Fenn");
}

TEST_F(RecommendJourney, AShortLineUpShowsNoHeroOfTheOneBefore)
{
    // HeroType2 is 0 in the second row, an empty place. Going from two heroes to one must hide the
    // second name, and going back must show it again.
    table("recommendFormation.csv",
        "Type,Title,HeroType1,HeroType2,Introduce1,Introduce2,Desc\n1,Pair,101,102,a,b,c\n2,Alone,201,0,a,b,c\n");
    tap("btn_recommend");
    tapText("Alone");
    EXPECT_EQ(countShown("txt_r_name"), 1);
    tapText("Pair");
    EXPECT_EQ(countShown("txt_r_name"), 2);
}

TEST_F(RecommendJourney, ATabBehindAGapReactsToo)
{
    // Both rows of type 1 share a tab, so three rows make two tabs. Type 2 is absent, so the
    // second tab belongs to type 3, and its place can't be taken for its type.
    table("recommendFormation.csv",
        "Type,Title,HeroType1,Introduce1,Introduce2,Desc\n1,First,101,a,b,c\n1,Twice,201,a,b,c\n3,Third,301,a,b,c\n");
    tap("btn_recommend");
    EXPECT_EQ(rowCount("list_items"), 2);
    tapText("Third");
    EXPECT_EQ(text("head_0,txt_r_name"), "Harald Irons");
}
