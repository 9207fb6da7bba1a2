/*
 * Checks the cell that draws one award as picture, frame, rarity mark and count, the entry that
 * writes a name beside such a cell, and the picture tables behind them. An award is given as type,
 * id and count, and each new one must remove what the last one left; several tests therefore fill
 * the same cell more than once. Taps go to the cell's own callback first and then open the
 * explanation, unless that is switched off.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Ui/Common/Cells/CellPictures.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Common/Cells/UiAwardItemComponent.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "engine/scene/Node.h"
#include "tests/support/UiTest.h"

namespace {

struct AwardCellTest : UiTest {
    // GoogleTest builds the fixture anew for each test, so no award is carried over from one test
    // to the next.
    UiAwardItem& cell = *makeCell<UiAwardItem>();
};

TEST_F(AwardCellTest, DrawsEveryKindOfAward)
{
    // Counts are shortened as they grow: 1234 gets a comma, 12345 becomes 12.3K and 1234567
    // becomes 1.2M. The last two rows have an unknown type and an unknown hero; only the count is
    // left of them.
    const struct {
        AwardTriple award;
        const char *name, *count, *picture, *frame, *rarity; // empty: hidden
    } cases[] = {
        { { kAwardMoney, 1, 50 }, "Gold", "50", "common/TY_Res_JinDing_Big.png", "", "" },
        { { kAwardMoney, 4, 999 }, "Stone", "999", "common/TY_Res_ShiChai_Big.png", "", "" },
        { { kAwardMoney, 16, 500 }, "", "500", "", "", "" }, // without a picture, though it has a name elsewhere
        { { kAwardTroops, 0, 1'234 }, "Forage", "1,234", "common/TY_Res_JunLiang_Big.png", "", "" },
        { { kAwardHero, 201, 1 }, "Brannoc Thorn", "1", "image/heroRectangeHead/hero_201_F.png",
            "commonHero/TY_Frame_Head_Jin.png", "commonHero/TY_Ka_Quality_S+_Small.png" },
        { { kAwardItem, 110, 12'345 }, "Dawnbreaker", "12.3K", "image/item/item_110_F.png", "",
            "commonHero/TY_Ka_Quality_S+_Small.png" },
        { { kAwardProp, 1001, 1'234'567 }, "Pass abroad", "1.2M", "image/prop/prop_1001.png", "", "" },
        { { kAwardBox, 3, 1 }, "Silver box", "1", "image/box/box_3.png", "", "" },
        { { 9, 1, 7 }, "", "7", "", "", "" },
        { { kAwardHero, 99'999, 7 }, "", "7", "", "", "" },
    };
    for (const auto& [award, name, count, image, frame, rarity] : cases) {
        SCOPED_TRACE(name);
        cell.setAward(kAwardSoul, 201, 3); // leaves as much as it can
        cell.setAward(award.type, award.awardId, award.count);
        // A hidden widget may still hold an old picture, so it counts as empty here.
        const auto shown = [this](const char* widget) { return isShown(widget) ? picture(widget) : ""; };
        EXPECT_EQ(cell.getAwardName(), name);
        EXPECT_EQ(text("txt_num"), count);
        EXPECT_TRUE(isShown("txt_num"));
        EXPECT_EQ(shown("img_item"), image);
        EXPECT_EQ(shown("img_frame"), frame);
        EXPECT_EQ(shown("img_hero_type"), rarity);
        EXPECT_FALSE(isShown("node_stencil"));
    }
}

TEST_F(AwardCellTest, CutsPiecesOutAndKeepsTheirFrameWhenCleared)
{
    cell.setAward(kAwardPiece, 206, 3);
    EXPECT_TRUE(isShown("img_item_stencil"));
    EXPECT_EQ(picture("img_frame"), "commonHero/TY_Frame_Head_Yin_6.png");
    cell.clear();
    EXPECT_FALSE(isShown("img_item_stencil"));
    EXPECT_FALSE(isShown("img_hero_type"));
    EXPECT_TRUE(isShown("img_frame"));
    EXPECT_EQ(text("txt_num"), "");
}

TEST_F(AwardCellTest, ShowsMoneyAtItsOwnSizeAndAllElseAtTheLayouts)
{
    // The size from the layout, read before an award can change it.
    const engine::Size own = find("img_item")->getContentSize();
    cell.setAward(kAwardMoney, 1, 1);
    EXPECT_NE(find("img_item")->getContentSize(), own);
    cell.setAward(kAwardProp, 1001, 1);
    EXPECT_EQ(find("img_item")->getContentSize(), own);
    // Without this the cell would already have the layout's size, and the check after clear would
    // prove nothing.
    cell.setAward(kAwardMoney, 1, 1);
    cell.clear();
    EXPECT_EQ(find("img_item")->getContentSize(), own);
}

TEST_F(AwardCellTest, CallsBackBeforeItExplainsItself)
{
    // Starts as true, so the check below also fails if the callback is never called.
    bool wasOpen = true;
    cell.setAward(kAwardHero, 101, 1);
    cell.setClickedEvent([&](UiAwardItem*) { wasOpen = isOpen(kUiHeroTipsPanel); });
    tap("layout_touch");
    EXPECT_FALSE(wasOpen);
    EXPECT_TRUE(isOpen(kUiHeroTipsPanel));
    EXPECT_EQ(text("txt_hero_name"), "Alden Marsh");
    tap("layout_tips");
    EXPECT_FALSE(isOpen(kUiHeroTipsPanel));

    cell.setEnableTips(false);
    tap("layout_touch");
    EXPECT_FALSE(isOpen(kUiHeroTipsPanel));
}

TEST_F(AwardCellTest, AHeroWithoutASkillIsExplainedAsHimself)
{
    // This table has no columns for a skill; the panel must still open and leave the three skill
    // texts empty, which are joined to check them at once.
    table("hero.csv", "Type,Name,ClientIcon,Star,Degree,Power\n7,Recruit,hero_101,1,1,12\n");
    cell.setAward(kAwardHero, 7, 1);
    tap("layout_touch");
    EXPECT_EQ(text("txt_hero_name"), "Recruit");
    EXPECT_EQ(text("txt_strength"), "12");
    EXPECT_EQ(text("fnt_skill") + text("txt_skill_cost") + text("txt_skill_desc"), "");
}

TEST_F(AwardCellTest, KeepsItsCallbackAliveWhileThatReplacesItself)
{
    auto captured = std::make_shared<int>();
    const std::weak_ptr<int> watch = captured;
    bool wasAlive = false;
    // Moving the pointer in makes the callback its only owner, so watch expires at the moment the
    // callback is destroyed.
    cell.setClickedEvent([&, captured = std::move(captured)](UiAwardItem* clicked) {
        // Replaces the callback while it is still running. The cell has to hold on to the old one
        // until it returns, or the captured values would be gone in the next line.
        clicked->setClickedEvent(nullptr); // as the refill of its list does
        wasAlive = !watch.expired();
    });
    tap("layout_touch");
    EXPECT_TRUE(wasAlive);
    EXPECT_TRUE(watch.expired());
}

TEST_F(AwardCellTest, HidesAnEnemyWhoWearsAMask)
{
    cell.setAward(kAwardHero, 101, 1);
    // The mask covers everything setAward has just drawn: name, picture and frame change, and the
    // count is hidden.
    cell.setMaskType(204, 1);
    EXPECT_EQ(cell.getAwardName(), "Masked rider");
    EXPECT_EQ(picture("img_item"), "image/heroRectangeHead/mask_1_F.png");
    EXPECT_EQ(picture("img_frame"), "commonHero/TY_Frame_Head_Tie.png");
    EXPECT_FALSE(isShown("txt_num"));
}

TEST_F(AwardCellTest, AnEntryNamesWhatItHolds)
{
    UiAwardItemComponent* entry = UiAwardItemComponent::create();
    // The entry has to be in the scene before its widgets can be found by name.
    GameManager::getInstance()->getRootScene()->addChild(entry, 1);
    entry->setHeroItem(0, kAwardHero, 101, 2);
    EXPECT_EQ(text("txt_awardname"), "Alden Marsh x2");
    EXPECT_TRUE(isShown("node_hero"));
    entry->setEquipItem(0, kAwardItem, 110, 1);
    EXPECT_EQ(text("txt_awardname"), "Dawnbreaker x1");
    EXPECT_FALSE(isShown("node_hero"));
    entry->setAwardItem(kAwardMoney, 1, 5);
    // Here the name stands alone, while the hero and the equipment above carry their number as
    // "x2" or "x1".
    EXPECT_EQ(text("txt_awardname"), "Gold");
    entry->setHeroItem(0, kAwardHero, 99'999, 1);
    EXPECT_EQ(text("txt_awardname"), "");
    EXPECT_FALSE(isShown("node_hero,img_item"));
    // Puts a name in first, so that the empty text below shows that the unknown item has removed
    // it.
    entry->setAwardItem(kAwardMoney, 1, 5);
    entry->setEquipItem(0, kAwardItem, 99'999, 1);
    EXPECT_EQ(text("txt_awardname"), "");
}

TEST(PictureTable, HasNoPictureForANumberOutside)
{
    EXPECT_EQ(g_HeroRarityResSmall[5], "commonHero/TY_Ka_Quality_S+_Small.png");
    // Index 5 above still has a picture, so 6 is the nearest number outside; the two extremes must
    // also give an empty name instead of a read beyond the table.
    for (const int index : { -1, 6, INT_MAX, INT_MIN })
        EXPECT_EQ(g_HeroRarityResSmall[index], "") << index;
    EXPECT_EQ(heroFrame(3, 3), "commonHero/TY_Frame_Head_Jin_4.png");
    EXPECT_EQ(heroFrame(-1, 3), "");
    EXPECT_EQ(heroFrame(4, 0), "");
}

} // namespace
