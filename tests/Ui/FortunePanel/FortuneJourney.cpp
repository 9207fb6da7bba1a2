/*
 * Plays the fortune tree and checks its layout. The journey spends points on a node until the next
 * one unlocks, then pays gold for a reset and gets the points back, so its steps build on each
 * other. The other test opens the panel on a small table of its own and looks at positions and
 * links.
 */
#include "Game/Ui/FortunePanel/Kinds.h"
#include "Game/Ui/FortunePanel/UiFortuneItem.h"
#include "Game/Ui/FortunePanel/UiFortunePanel.h"
#include "engine/widget/ScrollView.h"
#include "engine/widget/Text.h"
#include "tests/support/Journey.h"

using FortuneJourney = Journey;
using FortuneTest = UiTest;

TEST_F(FortuneJourney, ThreeLevelsOpenTheNextNodeAndAResetGivesThePointsBack)
{
    tap("img_icon_portrait");
    tap("btn_player_fortune");
    tap("=Force bonus I,layoutTouch");
    EXPECT_TRUE(showsText("Needs Force I level 3"));
    tap("btn_upgrade_one");
    EXPECT_EQ(lastTip(), "Activate the blessing before it first");
    tap("btn_close");

    tap("=Force I,layoutTouch");
    // The three levels take one point each, so 20 points fall to 17.
    for (int level = 0; level < 3; ++level)
        tap("btn_upgrade_one");
    EXPECT_EQ(text("txt_fortune_level"), "3/10");
    EXPECT_EQ(text("txt_next_effect"), "Force of commanders +20");
    EXPECT_EQ(text("txt_fortune_value"), "1/17");
    tap("btn_close");
    EXPECT_EQ(text("txt_fortune_points"), "17");
    EXPECT_EQ(text("=Force I,txt_progress"), "3/10");
    EXPECT_FALSE(isShown("=Force bonus I,node_lock"));

    // Earning the difference leaves exactly 50 gold, less than the price of 100, whatever he had
    // before. The next tap opens the reset panel, whose own button is also called btn_reset.
    player().earn(kGold, 50 - player().attributes.gold);
    tap("btn_reset");
    const engine::Color lacking = find<engine::Text>("txt_gold_total")->getTextColor();
    player().earn(kGold, 450);
    look();
    EXPECT_EQ(text("txt_gold_total"), "500");
    EXPECT_NE(find<engine::Text>("txt_gold_total")->getTextColor(), lacking);
    const int gold = player().attributes.gold;
    tap("btn_reset");
    EXPECT_EQ(player().attributes.gold, gold - 100);
    EXPECT_EQ(text("txt_fortune_points"), "20");
    EXPECT_TRUE(isShown("=Force bonus I,node_lock"));

    // Holds whether or not the panel stays open after a reset.
    if (!isOpen(kUiFortuneResetPanel))
        tap("btn_reset");
    tap("btn_reset");
    EXPECT_EQ(lastTip(), "There is nothing to reset");
    EXPECT_EQ(player().attributes.gold, gold - 100);
}

TEST_F(FortuneTest, NodesStandOnTheGridDownToTheFirstEmptyRowWithTheirLinks)
{
    // A column is 240 wide and a row 170 high, so node 2 stands 480 to the left of node 1 and 170
    // below it. Node 4 is dropped because row 3 is empty, node 5 because column 9 lies outside the
    // grid.
    table("fortunetree.csv",
        "FortuneID,Icon,Name,TreeRow,TreeCol,PreviousID,LevelMax\n"
        "1,fortune_1,A,1,3,0,5\n2,fortune_1,B,2,1,1,5\n3,fortune_1,C,1,4,1,5\n4,fortune_1,D,4,1,0,5\n5,fortune_1,E,2,9,"
        "0,5\n");
    const auto* tree = open<UiFortunePanel>(kUiFortunePanel);
    EXPECT_EQ(tree->getFortuneItem(1)->getPosition(), (engine::Vec2 { 582, 250 }));
    EXPECT_EQ(tree->getFortuneItem(2)->getPosition(), (engine::Vec2 { 102, 80 }));
    EXPECT_FALSE(tree->getFortuneItem(4) || tree->getFortuneItem(5));
    EXPECT_EQ(tree->getBrotherItem(2), tree->getFortuneItem(3));

    const auto links = [tree](int id, const char* side) {
        return tree->getFortuneItem(id)->find<engine::Node>(side)->getChildren();
    };
    EXPECT_EQ(links(1, "node_bottom").size(), 1u);
    ASSERT_EQ(links(2, "node_top").size(), 2u);
    // The link spans the two columns between node 2 and node 1: 2 * 240 = 480.
    EXPECT_EQ(links(2, "node_top")[1]->getContentSize().width, 480);
    ASSERT_EQ(links(3, "node_left").size(), 1u);
    EXPECT_EQ(links(3, "node_left")[0]->getRotation(), -90);
}
