/*
 * Fills the goods, equipment and prop cells from lists delivered as server messages and checks
 * what their nodes show. An item names its wearer by hero id, and the cells follow that link both
 * ways: from the item to the hero's name, and from a hero's slot to the item. Several tests reuse
 * one cell to prove that grey, selection, counts and marks do not pass to the next occupant.
 */
#include "Game/Protocol/HeroRecords.h"
#include "Game/Protocol/ItemRecords.h"
#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Ui/Common/Cells/UiEquipItem.h"
#include "Game/Ui/Common/Cells/UiGoodsItem.h"
#include "Game/Ui/Common/Cells/UiMagicItem.h"
#include "engine/widget/Text.h"
#include "tests/support/UiTest.h"

namespace {

struct ItemCellsTest : UiTest {
    ItemCellsTest()
    {
        receiveList<HeroEntry>(36, { { .heroId = 7, .heroType = 101 } });
        // Item 1 is worn by hero 7 and locked; item 2 is neither, so it shows whether those marks
        // go away.
        receiveList<ItemEntry>(71,
            { { .itemId = 1, .itemType = 110, .grade = 3, .level = 40, .heroId = 7, .isLocked = 1 },
                { .itemId = 2, .itemType = 201, .grade = 1, .level = 5 } });
        receiveList<PropEntry>(
            83, { { .uid = 1, .propType = 1001, .count = 12 }, { .uid = 2, .propType = 1002, .count = 1 } });
    }
};

TEST_F(ItemCellsTest, AnOwnItemShowsItsWearerAndItsLock)
{
    auto* cell = makeCell<UiGoodsItem>();
    cell->setItemID(1);
    EXPECT_EQ(picture("img_item"), "image/item/item_110_F.png");
    EXPECT_EQ(picture("img_quality"), "commonHero/TY_ZhuangBei_Advance_3.png");
    EXPECT_EQ(text("txt_level"), "40");
    EXPECT_EQ(text("txt_hero_name"), "Alden Marsh");
    EXPECT_EQ(find<engine::Text>("txt_hero_name")->getTextColor(), (engine::Color { 255, 231, 171, 255 }));
    EXPECT_TRUE(isShown("img_lock"));
    // Grey turns the name white, and leaving grey must bring back the gold instead of keeping the
    // white.
    cell->setGray(true);
    EXPECT_EQ(find<engine::Text>("txt_hero_name")->getTextColor(), (engine::Color { 255, 255, 255, 255 }));
    cell->setGray(false);
    EXPECT_EQ(find<engine::Text>("txt_hero_name")->getTextColor(), (engine::Color { 255, 231, 171, 255 }));

    // The item is set again so that the cell draws its lock under the new setting.
    cell->setEnableLock(false);
    cell->setItemID(1);
    EXPECT_FALSE(isShown("img_lock"));
}

TEST_F(ItemCellsTest, TheNextOccupantFindsTheCellAsNew)
{
    auto* cell = makeCell<UiGoodsItem>();
    cell->setItemID(1);
    cell->setGray(true);
    cell->setSelected(true);
    cell->showRedDotTips(true);
    // Together with the lines above this switches on each mark that clear() has to remove.
    cell->setNumProgress(3, 10);
    EXPECT_EQ(text("txt_num"), "3/10");
    cell->clear();
    cell->setItemID(2);
    EXPECT_FALSE(isGray("img_item"));
    for (const char* part : { "effect_selected", "img_new_tips", "txt_num", "img_lock", "img_put_on" })
        EXPECT_FALSE(isShown(part)) << part;
}

TEST_F(ItemCellsTest, AMissingItemIsGreyUntilItComes)
{
    auto* cell = makeCell<UiGoodsItem>();
    cell->setRequiredItemTypeAndGrade(110, 3);
    EXPECT_TRUE(isGray("img_item") && isGray("img_quality"));
    EXPECT_EQ(picture("img_frame"), "commonHero/TY_Frame_Head_Jin_0.png");
    // Item 2 is not of the required type 110, yet any item that arrives ends the grey and hides
    // the frame.
    cell->setItemID(2);
    EXPECT_FALSE(isGray("img_item") || isGray("img_quality"));
    EXPECT_FALSE(isShown("img_frame"));
}

TEST_F(ItemCellsTest, ASlotShowsWhatTheHeroWears)
{
    auto* cell = makeCell<UiEquipItem>();
    cell->setHeroID(7);
    cell->setEquipSlotID(0);
    EXPECT_EQ(picture("img_item"), "image/item/item_110_F.png");
    // Hero 7 wears nothing in slot 2, so the picture of the slot's kind is shown instead.
    cell->setEquipSlotID(2);
    EXPECT_FALSE(isShown("img_item"));
    EXPECT_EQ(picture("img_equip_type"), "common/Item_Img_Bg_Horse.png");
    cell->setEquipSlotID(9); // no such slot: the picture stays
    EXPECT_EQ(picture("img_equip_type"), "common/Item_Img_Bg_Horse.png");
    // An item set by id brings the picture of its own kind, whatever slot was chosen before.
    cell->setEquipByID(2);
    EXPECT_EQ(picture("img_equip_type"), "common/Item_Img_Bg_Armor.png");

    // Just the effect is switched off; the cell still remembers that it is selected.
    cell->enableSelectEffect(false);
    cell->setSelected(true);
    EXPECT_TRUE(cell->isSelected());
    EXPECT_FALSE(isShown("effect_selected"));
}

TEST_F(ItemCellsTest, APropCountsFromTwoOn)
{
    auto* cell = makeCell<UiMagicItem>();
    cell->setPropID(1);
    EXPECT_EQ(text("txt_num"), "12");
    cell->clear();
    EXPECT_FALSE(isShown("txt_num")); // an empty place counts nothing
    // A single prop shows its picture without a number.
    cell->setPropID(2);
    EXPECT_TRUE(isShown("img_item"));
    EXPECT_FALSE(isShown("txt_num"));
    // No prop has the id 3, so the cell is empty. The tap below still counts as a click.
    cell->setPropID(3);
    EXPECT_FALSE(isShown("img_item"));

    int clicks = 0;
    cell->setClickedEvent([&](UiMagicItem* clicked) { clicks += clicked == cell; });
    tap("layout_touch");
    const engine::Vec2 at = cell->getBoundNode()->toWorldSpace({ 50, 50 });
    touchDown(at);
    // Moved by 20 points, the touch is no longer a click, so the count stays at 1.
    moveTo(at + engine::Vec2 { 20, 0 }); // the list below scrolls
    up(at + engine::Vec2 { 20, 0 });
    EXPECT_EQ(clicks, 1);
}

} // namespace
