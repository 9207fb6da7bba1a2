/*
 * Checks the tips that explain awards, heroes, bags and boxes, and the panel about another player.
 * Most tests call explainAward with an award and the shared touched node, then read the texts and
 * sizes of the panel it opened and close it with a tap. Placement is checked on a bare node with
 * placeTips. Panels stay open until they are tapped away, so a test that explains several awards
 * has to close one before the next.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/ItemRecords.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Boxes/UiTargetPlayerCroupPanel.h"
#include "Game/Ui/Common/Tips/AwardTips.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/Common/Tips/UiBoxAwardTipsPanel.h"
#include "Game/Ui/Common/Tips/UiItemTipsPanel.h"
#include "tests/support/UiTest.h"

namespace {

struct TipsPanelsTest : UiTest {
    // Stands for the cell under the finger: 100 by 80, with its position at the lower left corner.
    // It hangs directly in the root scene, so the expected places below can be worked out from its
    // position alone.
    engine::Node* touched = engine::Node::create();

    TipsPanelsTest()
    {
        touched->setContentSize({ 100, 80 });
        touched->setPosition(900, 400);
        GameManager::getInstance()->getRootScene()->addChild(touched);
    }
};

TEST_F(TipsPanelsTest, StandBesideWhatWasTouched)
{
    engine::Node* box = engine::Node::create();
    const auto placed = [&](engine::Vec2 at, float height) {
        touched->setPosition(at);
        box->setContentSize({ 300, height });
        placeTips(box, touched);
        return box->getPosition();
    };
    // The box ends where the touched node begins, 900 - 300 = 600, and its middle is at the node's
    // lower edge, 400 - 200 / 2 = 300.
    EXPECT_EQ(placed({ 900, 400 }, 200), (engine::Vec2 { 600, 300 })); // centred on the lower edge
    // To the left it would start at 10 - 300, outside the window, so it goes to the right edge of
    // the node, 10 + 100 = 110.
    EXPECT_EQ(placed({ 10, 400 }, 200), (engine::Vec2 { 110, 300 })); // no room on the left
    // Centred, it would reach up to 760. Instead its top meets the node's top at 660 + 80 = 740,
    // which puts its lower edge at 540.
    EXPECT_EQ(placed({ 900, 660 }, 200), (engine::Vec2 { 600, 540 })); // tops level
    EXPECT_EQ(placed({ 900, 50 }, 200), (engine::Vec2 { 600, 50 })); // bottoms level
    // With the bottoms level it would reach from 200 to 800, so it is moved down to 150 and ends
    // at 750.
    EXPECT_EQ(placed({ 900, 200 }, 600), (engine::Vec2 { 600, 150 })); // as high as the window lets it
    // Without a touched node the box stays where the call before has put it.
    placeTips(box, nullptr);
    EXPECT_EQ(box->getPosition(), (engine::Vec2 { 600, 150 }));
}

TEST_F(TipsPanelsTest, SayWhatAnAwardIs)
{
    // The four pieces for item 206 are what the title "Frost plate (4/40)" counts below.
    receiveList<PieceEntry>(75, { { .pieceId = 1, .itemType = 206, .count = 4 } });
    const struct {
        AwardTriple award;
        const char *title, *type;
    } cases[] = { { { kAwardMoney, 1, 1 }, "Gold", "Currency" }, { { kAwardTroops, 1, 1 }, "Soldiers", "Resource" },
        { { kAwardItem, 110, 1 }, "Dawnbreaker", "Equipment" },
        { { kAwardPiece, 206, 1 }, "Frost plate (4/40)", "Piece" }, { { kAwardProp, 1001, 1 }, "Pass abroad", "Prop" },
        { { kAwardBox, 3, 1 }, "Silver box", "Currency" } };
    for (const auto& [award, title, type] : cases) {
        explainAward(award, touched);
        EXPECT_EQ(text("txt_title"), title);
        EXPECT_EQ(text("txt_type"), type);
        EXPECT_FALSE(isShown("txt_num"));
        // Closing the panel here matters for the loop after this one too: it expects no panel at
        // all for those kinds of money.
        tap("tips_layout");
        EXPECT_FALSE(isOpen(kUiItemTipsPanel)) << title;
    }
    for (const int kind : { 0, 10, 16, 18, 21 }) {
        explainAward({ kAwardMoney, kind, 1 }, touched);
        EXPECT_FALSE(isOpen(kUiItemTipsPanel)) << kind;
    }
}

TEST_F(TipsPanelsTest, GrowWithTheirText)
{
    explainAward({ kAwardItem, 110, 1 }, touched);
    EXPECT_EQ(text("txt_tips1"), "Force:");
    auto* tips = UiManager::getInstance()->getUi<UiItemTipsPanel>(kUiItemTipsPanel);
    // Has to be read before setDesc, which changes it. The box already has room for 20 points of
    // text, so a text of 60 would make it 40 higher.
    const float before = find("imgBg")->getContentSize().height;
    tips->setDesc("A text that takes more than one line of the box, because it says a great deal.");
    const float lines = find("txt_desc")->getContentSize().height;
    // Makes sure that the text really wraps; with a single line the growth checked next would
    // prove little.
    EXPECT_GT(lines, 40);
    EXPECT_FLOAT_EQ(find("imgBg")->getContentSize().height, before + lines - 20);
    EXPECT_FLOAT_EQ(find("txt_desc")->getPositionY(), find("imgBg")->getContentSize().height - 160);
}

TEST_F(TipsPanelsTest, TellAboutAHeroAndItsPieces)
{
    explainAward({ kAwardSoul, 201, 1 }, touched);
    EXPECT_EQ(text("txt_soul_count"), "0/60");
    EXPECT_EQ(text("txt_passtive_desc_2"), "Awakened: The hero has awakened and grows beyond the others.");
    EXPECT_FALSE(isShown("txt_passtive_desc_3"));
    EXPECT_FALSE(isShown("hero_item"));
    const float skill = find("skillPanel")->getContentSize().height;
    // Only the skill part varies in height; the rest adds 107 + 142 = 249. A skill panel of 200
    // would give a background of 449.
    EXPECT_FLOAT_EQ(find("img_tips_bg")->getContentSize().height, skill + 107 + 142);
    EXPECT_FLOAT_EQ(find("passivePanel")->getPositionY(), 20);
}

TEST_F(TipsPanelsTest, ListWhatABagHolds)
{
    // This prop opens kUiPropTipsPanel with a list, whereas prop 1001 in the test of the award
    // names opens the plain item tips.
    explainAward({ kAwardProp, 1111, 1 }, touched); // by chance
    EXPECT_EQ(text("txt_title_0"), "You get one of these by chance");
    EXPECT_FALSE(isShown("txt_name_0")); // money needs no name
    EXPECT_EQ(text("txt_name_3"), "Corin Hale"); // of his pieces
    tap({ 5, 5 });
    EXPECT_FALSE(isOpen(kUiPropTipsPanel));
}

TEST_F(TipsPanelsTest, PlaceTheAwardsOfABox)
{
    auto* box = open<UiBoxAwardTipsPanel>(kUiBoxAwardTipsPanel);
    box->setAwardInfo({ { { kAwardMoney, 1, 5 }, { kAwardMoney, 2, 6 }, { kAwardMoney, 3, 7 } } });
    box->setStatus(true);
    // Cells count from zero, so the third award, 7, is in award_item_2 and the fourth cell stays
    // hidden.
    EXPECT_EQ(text("award_item_2,txt_num"), "7");
    EXPECT_TRUE(isShown("award_item_2"));
    EXPECT_FALSE(isShown("award_item_3"));
    EXPECT_FALSE(isShown("img_status_unfinish"));
    tap("btn_close");
    EXPECT_FALSE(isOpen(kUiBoxAwardTipsPanel));
}

TEST_F(TipsPanelsTest, ShowAnotherPlayerWhenTheAnswerComes)
{
    auto* player = open<UiTargetPlayerCroupPanel>(kUiTargetPlayerCroupPanel);
    player->getRootNode()->setVisible(false);
    S2CTargetPlayer answer { .playerId = 23, .camp = 99, .peerage = 3, .heroTypes = { 101, 201 }, .heroCount = 2 };
    // The name fills its field without a terminating zero, so reading has to stop at the field's
    // 32 characters.
    std::ranges::fill(answer.name, 'x'); // without an end
    receive(answer);
    EXPECT_EQ(text("node_head,txt_name"), std::string(32, 'x'));
    EXPECT_FALSE(isShown("img_camp")); // there is no such country
    // Hero cells count from zero as well: item_1 is the second hero, 201, and item_2 is beyond
    // heroCount.
    EXPECT_EQ(text("item_1,txt_name"), "Brannoc Thorn");
    EXPECT_FALSE(isShown("item_2"));
}

} // namespace
