/*
 * Plays through the hero roster on a client that works against a sample server: filters and order,
 * the way to a single hero, locking and selling. The constructor opens the roster, so a test
 * starts with the list on screen. Taps change it as a player would, while bag() reaches the
 * server's own heroes, both to prepare a case and to check that an action arrived there and not
 * just on the screen.
 */
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "engine/draw/Program.h"
#include "sample/server/Heroes.h"
#include "tests/support/Journey.h"

struct RosterJourney : Journey {
    static constexpr int kEirik = 16, kSunna = 17; // neither in the team nor in a group

    RosterJourney() { tap("btn_hero"); }
    sample::Bag<HeroEntry>& bag() { return player().find<sample::Heroes>()->all(); }
    std::string firstName() const { return text(row("listView", 0, "hero_item_0,txt_name")); }
    // The base class must be named, since this method hides the one it calls and would otherwise
    // call itself without end.
    bool isGray(const std::string& hero) const { return Journey::isGray("list_heros,=" + hero + ",img_item"); }
    void choose(const std::string& button, const std::string& entry)
    {
        tap(button);
        tap(entry);
    }
};

TEST_F(RosterJourney, TheFiltersNarrowItAndTheArrowReversesIt)
{
    EXPECT_EQ(text("txt_num_hero"), std::to_string(bag().size()) + "/300");
    choose("btn_country", "txt_country_qin");
    // The two labels are read as one string: the country's name and then 5 of at most 300.
    EXPECT_EQ(text("txt_country_tips") + text("txt_num_hero"), "Ironhold5/300");
    EXPECT_EQ(firstName(), "Harald Irons");
    tap("btn_tab_fight");
    // The tab turns the order round, so the first of the five, at index 0, is now the last, at
    // index 4.
    EXPECT_EQ(text(row("listView", 0, "hero_item_4,txt_name")), "Harald Irons");

    choose("btn_soldiers", "txt_soldiers_JiaShi");
    EXPECT_EQ(text("txt_num_hero"), "2/300");
    // The filters add up: five of the country, two of them with these soldiers, one of those with
    // this grade.
    choose("btn_grade", "txt_grade_AP");
    EXPECT_EQ(firstName() + text("txt_num_hero"), "Vesna Kolt1/300");
    choose("btn_grade", "txt_grade_SP");
    EXPECT_TRUE(isShown("txt_no_hero_special") && !isShown("txt_no_hero"));

    tap("btn_grade");
    EXPECT_EQ(middleOf("img_grade_select_flag"), middleOf("txt_grade_SP"));
    tap("btn_grade");
    EXPECT_FALSE(isShown("img_grade_select")) << "the finger that closes it must not open it again";
    tap("btn_close");
    // Added on the server while the roster is closed. Opened again it shows all heroes without the
    // earlier filters, and closing it takes the mark off the newcomer.
    const int newcomer = player().find<sample::Heroes>()->add(801, 1, 1)->heroId;
    tap("btn_hero");
    EXPECT_EQ(text("txt_num_hero"), std::to_string(bag().size()) + "/300");
    EXPECT_EQ(countShown("img_new_flag"), 1);
    tap("btn_close");
    EXPECT_EQ(bag().find(newcomer)->isNew, 0);
}

TEST_F(RosterJourney, ACardOpensItsHeroWhoseArrowsWalkTheListAsItIsShown)
{
    choose("btn_country", "txt_country_qin");
    tap("btn_tab_fight");
    // Read before the second card is tapped, so that the arrow can be checked against the filtered
    // and reversed order of the list.
    const std::string third = text(row("listView", 0, "hero_item_2,txt_name"));
    tap(row("listView", 0, "hero_item_1"));
    ASSERT_TRUE(isOpen(kUiHeroOperatePanel));
    // Without this check the one after the arrow would prove nothing, as the name might have been
    // on screen all along.
    EXPECT_FALSE(showsText(third));
    tap("btn_right");
    EXPECT_TRUE(showsText(third));
    tap("btn_close");
    EXPECT_EQ(text(row("listView", 0, "hero_item_2,txt_name")), third);
}

TEST_F(RosterJourney, ALockedHeroCannotBeSold)
{
    tap("btn_lock");
    tap("list_heros,=Eirik Frost");
    tap("list_heros,=Sunna Vale");
    tap("btn_ok");
    EXPECT_TRUE(bag().find(kEirik)->isLocked && bag().find(kSunna)->isLocked);
    tap("btn_close");
    tap("btn_lock");
    // Tapping a locked hero unlocks it, while Eirik, who is not tapped, must keep his lock.
    tap("list_heros,=Sunna Vale");
    tap("btn_ok");
    EXPECT_TRUE(bag().find(kEirik)->isLocked && !bag().find(kSunna)->isLocked);
    tap("btn_close");
    choose("btn_country", "txt_country_yan");
    EXPECT_EQ(countShown("img_lock"), 1);

    // Done before the sale opens, so that her sale brings up the question about valuable heroes.
    player().find<sample::Heroes>()->raise(*bag().find(kSunna), 0, 2);
    tap("btn_sell");
    drag("list_heros", { 0, 370 }); // until the locked ones show, which come last
    tap("list_heros,=Eirik Frost");
    EXPECT_EQ(lastTip() + text("txt_selected"), "The hero is locked0");
    EXPECT_TRUE(isGray("Eirik Frost"));
    drag("list_heros", { 0, -370 });
    EXPECT_FALSE(isGray("Sunna Vale"));
    tap("list_heros,=Sunna Vale");
    tap("btn_ok");
    EXPECT_EQ(text("txt_msgBox"), "A valuable hero is among these. Sell them?"); // above grade 2
    tap("btn_sure");
    EXPECT_EQ(bag().find(kSunna), nullptr);
}

TEST_F(RosterJourney, TheQuickChoiceSellsThePlainOnesForWhatItShows)
{
    // A copy and not a reference, because the sale changes the original. The sums on the labels
    // are likewise read before the sale, which sets them back to 0.
    const S2CPlayerAttribute before = player().attributes;
    const size_t heroes = bag().size();
    tap("btn_sell");
    tap("btn_sell_help");
    tap(middleOf("list_heros,hero_6"));
    EXPECT_EQ(text("txt_selected"), "0") << "that tap only closes the help";
    tap("checkBoxQuickSell");
    const int count = number("txt_selected");
    const int coins = number("txt_coin"), merit = number("txt_jungong");
    ASSERT_GT(count, 2);
    // No question comes up here, so the quick choice cannot have picked a hero that counts as
    // valuable.
    tap("btn_ok");
    EXPECT_EQ(bag().size(), heroes - count);
    EXPECT_EQ(player().attributes.coin, before.coin + coins);
    EXPECT_EQ(player().attributes.merit, before.merit + merit);
    EXPECT_EQ(text("txt_selected") + text("txt_coin"), "00");

    tap("txt_quick_sell");
    EXPECT_EQ(lastTip(), "There is no hero to sell quickly") << "the books are spared";
    tap("btn_close");
    EXPECT_EQ(text("txt_num_hero"), std::to_string(heroes - count) + "/300");
}
