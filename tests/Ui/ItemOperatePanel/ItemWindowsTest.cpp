/*
 * Checks the item rules and windows without a server. Records handed to receive() stand for its
 * answers: 71 brings the whole bag, 73 a changed item, 74 an item that goes. What the player does
 * is judged by the tips, the widgets and the requests kept for sent(): 63 levels an item up, 64
 * advances it and 65 sells. The items go into the bag before a window opens, except where the test
 * is about a window that is already open.
 */
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/UiItemLevelUpPanel.h"
#include "tests/support/UiTest.h"

namespace {

ItemEntry item(int id, int type, int level = 1, int grade = 1)
{
    return { .itemId = id, .itemType = type, .grade = grade, .level = level, .factor = 1, .advanceFactor = 1.2f };
}

class ItemWindowsTest : public UiTest {
protected:
    ItemWindowsTest() { itemBag().init(); }

    static PlayerProcessor& own() { return *PlayerProcessor::sharedPlayerProcessor(); }
    UiItemLevelUpPanel* openItem(int id, UiItemLevelUpPanel::Button tab)
    {
        auto* window = open<UiItemLevelUpPanel>(kUiItemLevelUpPanel);
        // The item is set before the tab is chosen, and the second that follows gives the window
        // time to settle.
        window->setItemID(id);
        window->onClickedBtn(tab);
        step(1);
        return window;
    }
};

TEST(ItemRulesTest, PropertyKinds)
{
    // The order of the two properties matters for some pairs: 1 with 3 is kind 3 either way, while
    // 2 before 3 is kind 4 and 3 before 2 has none.
    const struct {
        int first, second, kind;
    } cases[]
        = { { 1, 0, 0 }, { 2, 0, 1 }, { 3, 0, 2 }, { 1, 3, 3 }, { 3, 1, 3 }, { 2, 3, 4 }, { 3, 2, -1 }, { 1, 2, -1 } };
    for (const auto& [first, second, ownKind] : cases) {
        ItemConfig config;
        config.propType1 = first;
        config.propType2 = second;
        // Kinds -1 and 5 let each item through, even one without a kind of its own.
        for (int kind = -1; kind <= 5; ++kind)
            EXPECT_EQ(hasPropertyKind(config, kind), kind == ownKind || kind == -1 || kind == 5)
                << first << second << kind;
    }
}

TEST_F(ItemWindowsTest, ASaleIsWorthTheExperienceSpentAndEveryCopyInAnItem)
{
    // Item 4 lies beyond the highest level and grade, item 5 has an unknown type, and id 6 used
    // below isn't in the bag. They are worth nothing rather than being an error.
    receiveList<ItemEntry>(
        71, { item(1, 101), item(2, 101, 3), item(3, 103, 2, 4), item(4, 103, 101, 15), item(5, 999) });
    // Item 2 is worth 153 for its experience and 100 for itself. Item 3 is worth 50 and five
    // copies at 400, which is 2050. Together with item 1 that is 100 + 253 + 2050 = 2403.
    const std::pair<std::vector<int>, int> cases[] = { { {}, 0 }, { { 1 }, 100 }, { { 2 }, 153 + 100 },
        { { 3 }, 50 + 5 * 400 }, { { 4, 5, 6 }, 0 }, { { 1, 2, 3 }, 2403 } };
    for (const auto& [ids, worth] : cases)
        EXPECT_EQ(saleValue(ids), worth);
}

TEST_F(ItemWindowsTest, AnEmptyBagOffersNothing)
{
    open(kUiItemOperatePanel);
    EXPECT_TRUE(isShown("txt_no_equip"));
    EXPECT_FALSE(isShown("node_select_type"));
    tap("btn_isell");
    EXPECT_EQ(lastTip(), "You have no equipment");
    EXPECT_FALSE(isOpen(kUiItemSelectPanel));
    tap("btn_horse");
    EXPECT_TRUE(isShown("txt_no_equip_special"));
}

TEST_F(ItemWindowsTest, TheNoteGoesWithTheFirstItemAndComesWhenTheLastIsSold)
{
    open(kUiItemOperatePanel);
    // The second round shows that the open window can change from empty to filled and back more
    // than once.
    for (int round = 0; round < 2; ++round) {
        receiveList<ItemEntry>(71, { item(1, 101) });
        step(0.5);
        EXPECT_FALSE(isShown("img_no_equip"));
        EXPECT_TRUE(isShown("node_select_type") && isShown(row("list_items", 0, "goodItem_1")));
        receive(S2CItemEntry { .id = 74, .item = item(1, 101) });
        step(0.5);
        EXPECT_TRUE(isShown("txt_no_equip"));
        EXPECT_FALSE(isShown("node_select_type") || isShown("node_introduce"));
    }
}

TEST_F(ItemWindowsTest, NoMoreAreMarkedThanARequestHoldsAndARefusedSaleKeepsTheMarks)
{
    std::vector<ItemEntry> full;
    // The bag is filled to its limit, yet the quick box marks 300: at 100 each that is the 30000
    // shown.
    for (int id = 1; id <= kMaxItems; ++id)
        full.push_back(item(id, 101));
    receiveList(71, full);
    open(kUiItemOperatePanel);
    tap("btn_isell");
    tap("checkBoxQuickSell");
    EXPECT_EQ(text("txt_coin"), "30000");
    tap("btn_ok");
    // Index 299 is the last of the 300 marks, so the request is full.
    EXPECT_GT(sent<RequestBatch>(65).selected[299], 0);
    receive(S2CCommonResult { .requestId = 65, .result = 1 });
    EXPECT_EQ(lastTip(), "The items could not be sold");
    EXPECT_EQ(text("txt_selected"), "300");
}

TEST_F(ItemWindowsTest, TheLevelUpRefusesLockedItemsAndAsksAboutAdvancedOnes)
{
    ItemEntry locked = item(3, 101);
    locked.isLocked = 1;
    receiveList<ItemEntry>(71, { item(1, 105), item(2, 101, 1, 2), locked });
    openItem(1, UiItemLevelUpPanel::kLevelUpTab);
    // The quick button passes over both the advanced item and the locked one, so it finds nothing.
    tap("btn_quick_levelup");
    EXPECT_EQ(lastTip(), "There is nothing to put in");
    // Items 2 and 3 are the rows, in this order. The locked one is refused even when tapped, while
    // the advanced one is accepted and leads to a question later.
    tap(row("list_items", 1));
    EXPECT_EQ(lastTip(), "The item is locked");
    tap(row("list_items", 0));
    tap("btn_lvlup");
    EXPECT_EQ(lastTip(), "You don't have enough coins");
    own().attributes.coin = 50;
    tap("btn_lvlup");
    step(0.5);
    // With enough coins the question comes first; nothing is sent before the player agrees.
    EXPECT_EQ(sentCount(63), 0);
    tap("btn_sure");
    const auto request = sent<RequestWithMaterials>(63);
    // Slots without a material hold -1 here, whereas the advance request fills them with 0.
    EXPECT_EQ(std::vector(request.materials, request.materials + 5), (std::vector { 2, -1, -1, -1, -1 }));
}

TEST_F(ItemWindowsTest, TheAdvanceNamesTheFirstThingThatLacks)
{
    // Four copies are held for three slots, so one stays over when the quick button fills them.
    receiveList<ItemEntry>(71, { item(1, 105, 46, 6), item(2, 105), item(3, 105), item(4, 105), item(5, 105) });
    openItem(1, UiItemLevelUpPanel::kAdvanceTab);
    EXPECT_FLOAT_EQ(find("page_advance,item_2")->getPositionX(), 332.1f);
    EXPECT_FALSE(isShown("page_advance,item_3"));
    // Each call meets the next obstacle, because the lines between remove the one before. This
    // fixes the order of the checks: coins, slots, level, followers.
    const auto refusal = [this] {
        tap("btn_advance");
        return lastTip();
    };
    EXPECT_EQ(refusal(), "You don't have enough coins");
    own().attributes.coin = 20'000;
    EXPECT_EQ(refusal(), "Fill the slots that the advance asks for");
    tap("btn_quick_put");
    EXPECT_EQ(refusal(), "The item must reach level 47 first");
    // The item changes under the open window, and the materials already put in stay: the next
    // refusal is no longer about the slots.
    receive(S2CItemEntry { .id = 73, .item = item(1, 105, 47, 6) });
    EXPECT_EQ(refusal(), "The followers must reach level 3 first");
    own().follower.secondLevel = 3;
    tap("btn_advance");
    const auto request = sent<RequestWithMaterials>(64);
    EXPECT_EQ(std::vector(request.materials, request.materials + 5), (std::vector { 2, 3, 4, 0, 0 }));
}

TEST_F(ItemWindowsTest, AnItemAtTheTopPreviewsItselfAndComesBackOnTheAdvanceTab)
{
    receiveList<ItemEntry>(71, { item(1, 105, 100, 10), item(2, 105) });
    UiItemLevelUpPanel* window = openItem(1, UiItemLevelUpPanel::kLevelUpTab);
    // There is no level after 100, so the preview repeats it.
    EXPECT_EQ(text("fnt_lvl_next"), "100");
    EXPECT_FALSE(isShown("btn_left"));
    tap(row("list_items", 0));
    EXPECT_EQ(lastTip(), "The item has the highest level");

    // The state is saved while the window is still open, on the level-up tab. The window opened
    // next gets it back and shows the advance tab, with its note about the highest grade.
    window->saveRunningData();
    tap("btn_close");
    open(kUiItemLevelUpPanel)->revertRunningData();
    EXPECT_TRUE(isShown("txt_reach_max_grade"));
    tap("btn_getway");
    EXPECT_EQ(lastTip(), "The item has the highest grade");
}

} // namespace
