/*
 * Walks through the player's bag by taps, from the tabs with props to the pages that compose
 * heroes and items, and reads back texts, open panels and the stock of the sample player. The
 * fixture opens the bag before a test body starts, and its helpers address a cell by its place or
 * a prop by its shown name. Several tests change player() while the bag is closed or a panel is
 * already open, so the order of such a change and the next tap matters.
 */
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/BagOpening.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "sample/server/Props.h"
#include "tests/support/Journey.h"

struct BagJourney : Journey {
    BagJourney() { tap("btn_prop"); }
    // Asks the sample player and not the screen, so it tells what a use really took.
    int held(int propType) { return player().find<sample::Props>()->count(propType); }
    bool showsAwards() const { return isOpen(kUiMessageAwardAllPanel); }
    std::string shownProp() const { return text("node_introduce,txt_name"); }
    // Five cells stand in a row, and their names count from 1: place 7 is row 7 / 5 = 1 and cell 7
    // % 5 + 1, thus item_3.
    static std::string propCell(int place)
    {
        return row("node_bag,list_items", place / 5, "item_" + std::to_string(place % 5 + 1));
    }
    // Taps one cell after another until the introduction shows the name; a prop that is already
    // shown needs no tap. After 50 places it gives up without failing, so a wrong name shows up
    // only in the checks that follow.
    void select(std::string_view name)
    {
        for (int place = 0; place < 50 && shownProp() != name; ++place)
            tap(propCell(place));
    }
};

TEST_F(BagJourney, PassesItsTabsAndOpensOnTheLast)
{
    EXPECT_TRUE(isShown("page_hero") && !isShown("page_prop"));
    tap("btn_tab_piece");
    EXPECT_TRUE(isShown("page_item") && !isShown("page_hero"));
    // The first element spells out std::pair, which fixes the type for the braces after it.
    for (const auto& [tab, kind] : { std::pair("btn_tab_resource", "Resources"), { "btn_tip_other", "Tickets" },
             { "btn_tip_box", "Item bags" }, { "btn_tab_speed", "Speed-up" } }) {
        tap(tab);
        EXPECT_EQ(text("txt_style"), kind);
    }
    EXPECT_TRUE(isShown("txt_acc_desc") && !isShown("btn_use"));
    EXPECT_EQ(text(propCell(0) + ",txt_item_name"), "Spee...");
    // The loop ended on the speed-up tab, and reopening must lead back there. The button of the
    // current tab is the disabled one.
    tap("btn_close");
    tap("btn_prop");
    EXPECT_FALSE(isEnabled("btn_tab_speed"));
}

TEST_F(BagJourney, WhatIsNewStandsInFrontUntilHeHasSeenIt)
{
    const auto firstAfterReopening = [this] {
        tap("btn_close");
        tap("btn_prop");
        return text(propCell(0) + ",txt_item_name");
    };
    // The name is taken after a reopening, when the tab's props have been seen once, so it is the
    // order without anything new.
    tap("btn_tip_other");
    const std::string usualFirst = firstAfterReopening();
    // The ticket has to arrive while the bag is closed; the next opening then finds it unseen and
    // puts it first, and the one after that restores the usual order.
    tap("btn_close");
    player().give(sample::prop(1004));
    tap("btn_prop");
    EXPECT_EQ(text(propCell(0) + ",txt_item_name"), "Duel...");
    EXPECT_EQ(firstAfterReopening(), usualFirst);
}

TEST_F(BagJourney, AnExchangeOrderLeadsToItsKindOfCards)
{
    tap("btn_tip_other");
    select("Item exchange order");
    tap("btn_use");
    EXPECT_TRUE(isOpen(kUiMilitaryPanel));
    EXPECT_TRUE(showsText("plain items"));
}

TEST_F(BagJourney, TokensLeadToWhereTheyAreSpent)
{
    const struct {
        const char *prop, *seen;
        int opens;
    } cases[] = { { "Duel ticket", "btn_join_battle", kUiContendPanel },
        { "Call to arms", "btn_close", kUiDrawCardMainPanel }, { "Common token", "btn_close", kUiDrawCardMainPanel },
        { "Great token", "btn_close", kUiDrawCardMainPanel }, { "Merit token", "btn_close", kUiDrawCardMainPanel },
        { "Reward voucher", "Button_0,img_sel", kUiTaskPanel },
        { "Fair lantern", "convert_gift_page,btn_exchange", kUiActivityPanel } };
    tap("btn_tip_other");
    for (const auto& [prop, seen, opens] : cases) {
        SCOPED_TRACE(prop);
        select(prop);
        tap("btn_use");
        // Stops the test here, since the closing tap below would otherwise hit some other panel.
        ASSERT_TRUE(isOpen(opens));
        EXPECT_TRUE(isShown(seen));
        tap("btn_close");
        // The bag comes back on the tab it was left on, so select() finds the next token without
        // another tap on the tab.
        if (opens != kUiActivityPanel) // which alone lies over the bag
            tap("btn_prop");
    }
}

TEST_F(BagJourney, OpensLuckyBagsAndAChoice)
{
    tap("btn_tip_box");
    select("Lucky bag");
    tap("btn_use");
    EXPECT_TRUE(isShown("txt_title_random") && !isShown("award_0,sel"));
    // The count starts at 1, so two taps make 3 of the 10 held, and 10 - 3 = 7 remain.
    tap("btn_increase");
    tap("btn_increase");
    EXPECT_EQ(text("txt_prop_use_count"), "3/10");
    tap("btn_ok");
    EXPECT_EQ(held(1111), 7);
    EXPECT_TRUE(showsAwards());
    tapAside();
    EXPECT_FALSE(showsAwards());
    EXPECT_EQ(text("node_introduce,txt_num"), "7/999");

    // Here one award is chosen: the first is marked from the start, and a tap moves the mark.
    select("Wish bag");
    tap("btn_use");
    EXPECT_TRUE(isShown("award_0,sel"));
    tap("award_3,layout_touch_award");
    EXPECT_TRUE(isShown("award_3,sel") && !isShown("award_0,sel"));
    tap(middleOf("award_4,layout_touch_award")); // the one before still explains itself
    tapAside();
    EXPECT_TRUE(isShown("award_4,sel") && !isShown("award_3,sel"));
    // A hero type without an entry counts as 0, so the difference below also holds for the first
    // souls.
    const auto souls = [] {
        const SoulEntry* entry = HeroProcessor::sharedHeroProcessor()->getSoulEntryByHeroType(501);
        return entry ? entry->count : 0;
    };
    const int before = souls();
    tap("btn_ok");
    EXPECT_EQ(souls(), before + 10);
    EXPECT_EQ(held(1121), 9);
    tapAside();
    tap("btn_tab_soul"); // which he saw before
    EXPECT_EQ(text("=Rory Redd,txt_count"), std::to_string(before + 10) + "/50");
}

TEST_F(BagJourney, AHeldButtonCountsFasterAndARefusalShowsNothing)
{
    tap("btn_tip_box");
    select("Lucky bag");
    tap("btn_use");
    // The count already stands at 1, its lower end, so this tap must leave it there.
    tap("btn_decrease");
    std::vector<std::string> counts { text("txt_prop_use_count") };
    touchDown(middleOf("btn_increase"));
    // A text is noted only when it differs from the last one, which makes the list independent of
    // how many frames lie between two changes.
    for (int frame = 0; frame < 150; ++frame) {
        step();
        if (text("txt_prop_use_count") != counts.back())
            counts.push_back(text("txt_prop_use_count"));
    }
    up(middleOf("btn_increase"));
    // The steps grow from 1 to 2 to 3, and the last one ends at 10, the number held.
    EXPECT_EQ(counts, (std::vector<std::string> { "1/10", "2/10", "4/10", "7/10", "10/10" }));

    // The panel still asks for ten bags, but the player now has nine. The server refuses the whole
    // use: nothing is taken, the panel closes and no awards appear.
    ASSERT_TRUE(player().pay({ sample::prop(1111) }));
    tap("btn_ok");
    EXPECT_EQ(held(1111), 9);
    EXPECT_FALSE(isOpen(kUiMagicItemSelectBagPanel));
    EXPECT_FALSE(showsAwards());
}

TEST_F(BagJourney, TheLastGiftOfAStackShowsItsAwards)
{
    // Leaves one bag of ten, so this use empties the stack, and the awards must appear although
    // the prop they came from is gone.
    ASSERT_TRUE(player().pay({ sample::prop(1101, 9) }));
    tap("btn_tip_box");
    select("Gift bag");
    tap("btn_use");
    tap("btn_ok");
    EXPECT_EQ(held(1101), 0);
    EXPECT_TRUE(showsAwards());
}

TEST_F(BagJourney, ASaleMovesTheSelectionOn)
{
    // With these four the tab holds six stacks, whose names are noted in the order of their
    // places.
    for (const int speedup : { 1043, 1044, 1045, 1046 })
        player().give(sample::prop(speedup, 1));
    tap("btn_tab_speed");
    std::vector<std::string> names;
    for (int place = 0; place < 6; ++place) {
        tap(propCell(place));
        names.push_back(shownProp());
    }
    const int coins = player().attributes.coin;
    // The loop's last tap chose place 5. With nothing behind it to move up, the selection falls
    // back to place 4.
    tap("btn_sell");
    EXPECT_EQ(lastTip(), "Sold");
    EXPECT_EQ(player().attributes.coin, coins + 10);
    EXPECT_EQ(shownProp(), names[4]) << "the one before the last";
    // In the middle the next stack moves up: after the sale of names[1], place 1 holds names[2].
    tap(propCell(1));
    tap("btn_sell");
    EXPECT_EQ(shownProp(), names[2]);
    // Two of six are sold, so four sales empty the tab, and the picture for an empty page takes
    // the place of the introduction.
    for (int left = 4; left > 0; --left)
        tap("btn_sell");
    EXPECT_TRUE(isShown("page_prop,img_no") && !isShown("node_introduce"));
}

TEST_F(BagJourney, TicketsCountUpToTheLimitOfTheDay)
{
    tap("btn_tip_other");
    // One below the limit of 5: the first use still pays 60 gold, the second meets the limit and
    // offers the way to the shop.
    player().setCounter(kCounterRechargeTickets, 4);
    const int gold = player().attributes.gold;
    tap("btn_use");
    EXPECT_EQ(player().attributes.gold, gold + 60);
    tap("btn_use");
    EXPECT_TRUE(showsText("5 of 5"));
    tap("btn_sure");
    EXPECT_TRUE(isOpen(kUiShopPanel) && isShown("month_card_page"));
    tap("btn_close");
    // With days left on a month card the limit no longer stops the third tap. Two tickets out of
    // ten are used by then, as the refused tap took none.
    player().setCounter(kCounterMonthCardDays + 1, 3);
    tap("btn_use");
    EXPECT_EQ(held(1071), 8);
}

TEST_F(BagJourney, TheLotteryRunsBeforeItGivesItsAward)
{
    // The awards are three parallel lists, so this is a single award of souls. The answer goes
    // straight to the panel without a request.
    const S2CCommonAwardResult answer { .value = 1111, .choice = 3, .awards = { { kAwardSoul }, { 103 }, { 3 } } };
    openPanel(&UiMagicItemRandomBagPanel::setProtocal, &answer);
    // The button is still locked after 4 seconds and free after 6; the awards wait for the tap on
    // it.
    wait(4);
    EXPECT_FALSE(isEnabled("btn_ok"));
    wait(2);
    tap("btn_ok");
    EXPECT_FALSE(isOpen(kUiMagicItemRandomBagPanel));
    EXPECT_TRUE(showsAwards());
}

TEST_F(BagJourney, ComposesAHeroAndMovesOnOnlyAfterASuccess)
{
    HeroProcessor& roster = *HeroProcessor::sharedHeroProcessor();
    EXPECT_GT(rowCount("page_hero,list_items"), 3);
    tap("btn_help_1");
    EXPECT_TRUE(isShown("heroGenreTipsItem"));
    // One tap does two things: it closes the explanation and filters the list.
    tap("btn_gong");
    EXPECT_FALSE(isShown("heroGenreTipsItem"));
    EXPECT_LT(rowCount("page_hero,list_items"), 3);
    tap("page_hero,btn_all");
    tap(row("page_hero,list_items", 0, "hero_1"));
    // Both names are noted before composing, because the selection moves from the first hero to
    // the second once it succeeds.
    const std::string name = text("page_hero,txt_name");
    const std::string next = text(row("page_hero,list_items", 0, "hero_2,txt_item_name"));
    const int heroes = roster.getHeroCount();

    const int coins = std::exchange(player().attributes.coin, 0); // untold, so the server refuses
    tap("page_hero,btn_heceng");
    EXPECT_EQ(roster.getHeroCount(), heroes);
    player().attributes.coin = coins;
    tap("btn_tab_piece");
    tap("btn_tab_soul"); // the choice stays
    const int price = number("page_hero,txt_cost");
    tap("page_hero,btn_heceng");
    // The new hero stands at the end of the list. That it bears the noted name also shows that
    // neither the refusal nor the change of tabs moved the selection.
    ASSERT_EQ(roster.getHeroCount(), heroes + 1);
    EXPECT_EQ(findConfig<HeroConfig>(roster.heroList.end()[-1].heroType)->name, name);
    EXPECT_EQ(player().attributes.coin, coins - price);
    EXPECT_EQ(text("cardHero,txt_name"), name);
    tapAside(); // skips the reveal
    tapAside();
    EXPECT_EQ(text("page_hero,txt_name"), next);
}

TEST_F(BagJourney, ComposesAnItem)
{
    tap("btn_tab_piece");
    // A filter that matches nothing shows a text of its own but keeps the filter button, so the
    // player can get out again.
    tap("btn_shu");
    EXPECT_TRUE(isShown("txt_no_piece_special") && isShown("page_item,node_btn_shaixuan"));
    tap("btn_ma");
    tap("page_item,btn_heceng");
    EXPECT_EQ(lastTip(), "You don't have enough pieces of this item");
    // Without the filter the selected item has enough pieces, so the same button now succeeds.
    tap("page_item,btn_all");
    const int items = ItemProcessor::sharedItemProcessor()->items.getCount();
    tap("page_item,btn_heceng");
    EXPECT_EQ(ItemProcessor::sharedItemProcessor()->items.getCount(), items + 1);
    EXPECT_TRUE(showsAwards());
}
