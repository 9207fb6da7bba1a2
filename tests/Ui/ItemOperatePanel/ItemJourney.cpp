/*
 * Plays the equipment windows against the sample server: the bag with its filters, the lock and
 * sale panels, and the window that levels and advances an item. A test taps its way through them
 * and then compares the widgets with the server's own bag, coins and heroes. Cells are found by
 * working out an item's place in the same lists that the rules give, so the filter passed to a
 * helper has to match the one chosen on screen.
 */
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"
#include "Game/Ui/Screen.h"
#include "sample/server/Heroes.h"
#include "sample/server/Items.h"
#include "tests/support/Journey.h"

namespace {

// Ids of items that the sample player holds, not item types.
constexpr int kToAdvance = 43, kLockedPlate = 45, kWornLance = 46;

class ItemJourney : public Journey {
protected:
    // Each test starts in the bag window. Those that begin elsewhere call closeWindows() first.
    ItemJourney() { tap("btn_equip"); }

    sample::Bag<ItemEntry>& items() { return player().find<sample::Items>()->all(); }
    int copper() { return player().attributes.coin; }

    static std::string cellOf(const std::vector<int>& shown, int itemId, int columns, const std::string& cell)
    {
        // Rows count from 0 and cells from 1: index 7 in five columns is row 1, cell 3. The id has
        // to be in the list; otherwise the index equals the size and the path names the place
        // after the last item.
        const int index = static_cast<int>(std::ranges::find(shown, itemId) - shown.begin());
        return row("list_items", index / columns, cell + std::to_string(index % columns + 1));
    }
    static std::string inBag(int itemId, int genre = -1) { return cellOf(listBag(genre, -1), itemId, 5, "goodItem_"); }
    static std::string inLocks(int itemId)
    {
        // The lock panel has seven columns and lists items without a filter, so its cells differ
        // from those of the bag.
        return cellOf(listItems(0, [](const ItemEntry&) { return true; }), itemId, 7, "item_");
    }
};

TEST_F(ItemJourney, WithoutItemsTheExchangeSaysSo)
{
    // begin() is asked for anew in each round, so no iterator is kept across a removal.
    while (items().size() > 0)
        items().remove(items().begin()->itemId);
    closeWindows();
    tap("node_building_military");
    // The first view lists heroes, so the note may not appear before the equipment is chosen.
    EXPECT_FALSE(showsText("You have nothing that fits here")) << "he has heroes";
    tapText("Equipment");
    EXPECT_TRUE(showsText("You have nothing that fits here"));
}

TEST_F(ItemJourney, TheFiltersNarrowTheBagAndATapShowsAnItem)
{
    EXPECT_EQ(text("txt_item_count"), std::to_string(items().size()) + "/400");
    tap("btn_horse");
    EXPECT_EQ(rowCount("list_items"), 2);
    EXPECT_EQ(text("node_introduce,txt_name"), "Windborn");
    // Row 1 starts with the sixth horse, since a row holds five.
    tap(row("list_items", 1, "goodItem_1"));
    EXPECT_EQ(text("node_introduce,txt_name"), "Red runner");
    EXPECT_EQ(text("txt_property_t2") + text("txt_property2"), "Wit50");

    // The first tap opens the list of properties and the second closes it; the third opens it
    // again for the choice.
    tap("btn_property");
    tap("btn_property");
    EXPECT_FALSE(isShown("img_property_select"));
    tap("btn_property");
    tap("txt_country_mility");
    EXPECT_EQ(text("txt_proper_tips"), "Command");
    EXPECT_EQ(rowCount("list_items"), 1);
    EXPECT_EQ(text("node_introduce,txt_name"), "Grey mare");
    EXPECT_FALSE(isShown("txt_property_t2"));

    // The property filter stays on when the genre changes. No weapon passes it, so the note
    // appears and the item's details go, until the choice of all properties brings them back.
    tap("btn_weapon");
    EXPECT_TRUE(isShown("txt_no_equip_special"));
    EXPECT_FALSE(isShown("node_introduce"));
    tap("btn_property");
    tap("txt_property_all");
    EXPECT_FALSE(isShown("img_no_equip"));
    EXPECT_EQ(text("txt_owner"), "Worn by Alden Marsh");
}

TEST_F(ItemJourney, TheWayToAnItemLeadsBackToTheCampaignFromWhichHeCame)
{
    static constexpr int kBorderBlade = 102; // from the first chapter
    closeWindows();
    tap("node_building_dup");
    tap("btn_equip");
    tap("btn_weapon");
    // The blade is looked up by type because its id isn't fixed here. Genre 0 matches the weapon
    // filter chosen just before.
    tap(inBag(items().findIf([](const ItemEntry& item) { return item.itemType == kBorderBlade; })->itemId, 0));
    tap("btn_lvlup");
    tap("btn_iadvance");
    tap("btn_getway");
    // Read before the tap, which leaves this list.
    const std::string stage = text(row("listItems", 0, "Text_1"));
    tap(row("listItems", 0, "btn_bg"));
    EXPECT_TRUE(canTap("btn_sweep_chapter"));
    EXPECT_TRUE(stage.starts_with(formatted("Chapter %d:", campaign().targetChapter))) << stage;
    // The bag was opened from the campaign, so closing the chapter must lead there and not to the
    // bag.
    tap("btn_close");
    EXPECT_TRUE(canTap("btn_mission"));
}

TEST_F(ItemJourney, TheMarksOfTheLockPanelAreAllTheLocks)
{
    tap("btn_ilock");
    // Two items are locked at the start, the plate among them. Marking one item and unmarking the
    // plate keeps the number at 2, so a later 2 proves nothing by itself; the items are checked
    // one by one.
    EXPECT_EQ(text("txt_selected"), "2");
    tap(inLocks(kToAdvance));
    tap(inLocks(kLockedPlate));
    // The marks replace the locks as a whole: an item without a mark loses its lock.
    tap("btn_ok");
    EXPECT_EQ(lastTip(), "The locks are saved");
    EXPECT_TRUE(items().find(kToAdvance)->isLocked);
    EXPECT_FALSE(items().find(kLockedPlate)->isLocked);
    tap("btn_close");
    tap(inBag(kToAdvance));
    EXPECT_TRUE(isShown(inBag(kToAdvance) + ",img_lock"));

    tap("btn_ilock");
    EXPECT_EQ(text("txt_selected"), "2");
    tap(inLocks(kToAdvance));
    EXPECT_EQ(text("txt_selected"), "1");
    tap("btn_ok");
    EXPECT_FALSE(items().find(kToAdvance)->isLocked);
}

TEST_F(ItemJourney, TheQuickBoxSellsTheLowItemsForTheSumShown)
{
    const int before = copper();
    const size_t held = items().size();
    tap("btn_isell");
    tap("btn_sell_help");
    tap("txt_quick_sell");
    EXPECT_EQ(text("txt_selected"), "20"); // five of each genre, and no whetstone
    const int worth = number("txt_coin");
    // The sum for one genre is 1900, and four genres make 7600.
    EXPECT_EQ(worth, 4 * (100 + 100 + 400 + 400 + 900));
    tap("btn_ok");
    EXPECT_EQ(copper(), before + worth);
    EXPECT_EQ(items().size(), held - 20);
    EXPECT_EQ(text("txt_selected"), "0");

    // The low items are gone, so the box finds nothing to mark.
    tap("checkBoxQuickSell");
    EXPECT_EQ(lastTip(), "There is no item to sell quickly");
    tap(row("list_items", 2, "item_1")); // of four stars
    tap("btn_ok");
    EXPECT_TRUE(showsText("A valuable item is among these"));
    // Refusing the question must keep the mark, so that the second OK can ask again and sell this
    // one item, the twenty-first.
    tap("btn_cancel");
    EXPECT_EQ(text("txt_selected"), "1");
    tap("btn_ok");
    tap("btn_sure");
    EXPECT_EQ(items().size(), held - 21);
    tap("btn_close");
    EXPECT_EQ(text("txt_item_count"), std::to_string(held - 21) + "/400");
}

TEST_F(ItemJourney, AnItemIsLevelledAndAdvancedAndTheBagStaysAsItWas)
{
    tap("btn_weapon");
    tap(inBag(kToAdvance, 0));
    tap("btn_lvlup");
    tap("btn_quick_levelup");
    // Tapping the fifth slot empties it again, which leaves four stones at 500 coins each.
    tap("page_lvlup,item_4");
    EXPECT_EQ(text("txt_coin"), "2000"); // four whetstones
    // The number of rounds until the level rises isn't fixed here. The limit of five makes a level
    // that never rises fail at the check below instead of looping for ever.
    for (int fed = 0; items().find(kToAdvance)->level == 26 && fed < 5; ++fed) {
        tap("btn_quick_levelup");
        // The price is read after the slots are filled and before the tap, since it depends on
        // what lies in them.
        const int before = copper(), cost = number("txt_coin");
        tap("btn_lvlup");
        EXPECT_EQ(copper(), before - cost);
    }
    EXPECT_EQ(text("fnt_lvl"), "27");

    tap("btn_iadvance");
    tap("btn_getway");
    EXPECT_TRUE(isOpen(kUiHandBookItemGetWayPanel) && rowCount("listItems") > 0);
    tap("btn_close");
    tap("btn_advance");
    EXPECT_EQ(lastTip(), "Fill the slots that the advance asks for");
    // One copy is put in by hand and the button puts in the rest, so both ways of filling the
    // slots are used.
    tap(middleOf(row("list_items", 0, "txt_name")));
    EXPECT_EQ(rowCount("list_items"), 1);
    EXPECT_EQ(countShown("spr_put_1"), 1);
    tap("btn_quick_put");
    EXPECT_EQ(rowCount("list_items"), 0);
    EXPECT_EQ(countShown("spr_put_1"), 0);
    // The value promised for the next grade must be the current one after the advance.
    const int before = copper(), cost = number("txt_coin"), force = number("page_advance,node_property,txt_end");
    tap("btn_advance");
    EXPECT_EQ(number("page_advance,node_property,txt_begin"), force);
    EXPECT_EQ(copper(), before - cost);
    EXPECT_EQ(items().find(kToAdvance)->grade, 4);
    EXPECT_EQ(text("txt_name"), "Sword of the north +4");

    // Taken after the copies are used up, so it holds just the weapons that are left. The check
    // below needs one more weapon after the advanced one.
    const std::vector<int> weapons = listBag(0, -1);
    tap("btn_right");
    EXPECT_TRUE(showsText(findHeldItem(std::ranges::find(weapons, kToAdvance)[1]).config->name + " +1"));
    tap("btn_close");
    // The button of the chosen genre is disabled, which shows that the weapon filter is still on.
    EXPECT_FALSE(isEnabled("btn_weapon"));
    // Adding 4 before dividing rounds up: 11 weapons need three rows.
    EXPECT_EQ(rowCount("list_items"), (std::ssize(weapons) + 4) / 5);
    EXPECT_EQ(text("node_introduce,txt_name"), "Sword of the north");
}

TEST_F(ItemJourney, ThePropertyFilterLeadsTheArrowsAndOutlastsTheItemWindow)
{
    constexpr int kLeadAlone = 2;
    tap("btn_property");
    tap("txt_country_mility");
    const std::vector<int> listed = listBag(-1, kLeadAlone);
    tap(row("list_items", 0, "goodItem_1"));
    tap("btn_lvlup");
    EXPECT_FALSE(isShown("btn_left"));
    // The window opens on the first item of the filtered list, so one tap fewer than its length
    // reaches the last, where the right arrow goes.
    for (size_t i = 1; i < listed.size(); ++i)
        tap("btn_right");
    EXPECT_FALSE(isShown("btn_right"));
    EXPECT_EQ(text("txt_name"), findHeldItem(listed.back()).config->name + " +1");
    tap("btn_close");
    EXPECT_EQ(text("txt_proper_tips"), "Command");
    EXPECT_EQ(rowCount("list_items"), (std::ssize(listed) + 4) / 5);
}

TEST_F(ItemJourney, TheServerLetsNoItemRiseAboveTheFollowersCap)
{
    const int type = items().find(kToAdvance)->itemType;
    // Grade 7 may still rise to 8, but 8 stays 8. Both passes have the same copies and level, so
    // the cap alone makes the difference.
    for (const auto& [grade, reached] : { std::pair(7, 8), std::pair(8, 8) }) {
        // The braces set the slots that get no copy to zero.
        int copies[kMaterialSlots] {};
        for (int i = 0; i < 3; ++i)
            copies[i] = items().add({ .itemType = type, .grade = 1, .level = 1 }).itemId;
        items().find(kToAdvance)->grade = grade;
        // With the highest level, a level that is too low can't be the reason for a refusal.
        items().find(kToAdvance)->level = kHighestLevel;
        // The request goes out without the window, whose own checks would otherwise come first.
        itemBag().requestAdvanceItem(kToAdvance, copies);
        look();
        EXPECT_EQ(items().find(kToAdvance)->grade, reached);
    }
}

TEST_F(ItemJourney, AWornItemReachesTheLevelShownAndItsWearerGains)
{
    // A reference to the server's entry, so the last check sees the new force, while the line
    // below copies the old one.
    const HeroEntry& wearer = *player().find<sample::Heroes>()->all().find(1);
    const int force = wearer.items.force;
    tap(inBag(kWornLance));
    tap("btn_lvlup");
    tap("btn_quick_levelup");
    // The preview is read before the tap and must then come true, both on the server and in the
    // window.
    const int level = number("fnt_lvl_next"), value = number("node_property,txt_end");
    tap("btn_lvlup");
    EXPECT_EQ(items().find(kWornLance)->level, level);
    EXPECT_EQ(number("node_property,txt_begin"), value);
    EXPECT_EQ(lastTip(), "The item has reached a new level");
    EXPECT_GT(wearer.items.force, force);
}

TEST_F(ItemJourney, TheAdvanceDotGoesWithTheCopies)
{
    EXPECT_TRUE(isShown(inBag(kWornLance) + ",img_new_tips"));
    tap("btn_isell");
    // The quick sale takes the copies that the advance of the worn lance would use. Without them
    // the dot has no reason to show.
    tap("checkBoxQuickSell");
    tap("btn_ok");
    tap("btn_close");
    EXPECT_FALSE(isShown(inBag(kWornLance) + ",img_new_tips"));
}

} // namespace
