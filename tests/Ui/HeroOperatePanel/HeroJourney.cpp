/*
 * Plays the hero window against the sample server: taps go in, and the tests compare what the
 * window shows with what the server's records hold afterwards. The constructor goes through the
 * bag, so each test starts on the equipment of the first hero. hero(), wearerOf(), copper() and
 * tokens() read the server's side, window() the client's panel. Values that a step will change,
 * such as coins or a forecast, are read before the tap that changes them.
 */
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "Game/Ui/ItemOperatePanel/ItemRules.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "sample/server/Heroes.h"
#include "sample/server/Items.h"
#include "tests/support/Journey.h"

namespace {

constexpr int kAlden = 1, kSela = 2, kToAdvance = 21;
constexpr int kSelasPlate = 48, kWindborn = 30;

class HeroJourney : public Journey {
protected:
    /// By the bag, whose first item is worn by the first hero.
    HeroJourney()
    {
        tap("btn_equip");
        tap("node_introduce,btn_equip");
    }

    const HeroEntry& hero(int id) { return *player().find<sample::Heroes>()->all().find(id); }
    // Adds up the four parts an attribute is made of, which is the sum the window shows; the items
    // part alone is what his equipment gives.
    int wholeOf(int id, int32_t HeroAttributes::* attribute)
    {
        const HeroEntry& of = hero(id);
        return of.base.*attribute + of.items.*attribute + of.fortune.*attribute + of.visitors.*attribute;
    }
    int wearerOf(int itemId) { return player().find<sample::Items>()->all().find(itemId)->heroId; }
    int copper() { return player().attributes.coin; }
    int tokens() { return player().held(sample::prop(1055)); }
    static UiHeroOperatePanel& window()
    {
        return *UiManager::getInstance()->getUi<UiHeroOperatePanel>(kUiHeroOperatePanel);
    }

    void tapItem(int itemId, int genre)
    {
        // Builds the list for this genre to learn the item's row, so the window must be showing
        // that genre already. An item missing from the list would give the row after the last.
        const std::vector<int> listed
            = listItems(3, [genre](const ItemEntry& item) { return findHeldItem(item.itemId).config->genre == genre; });
        tap(row("list_items", static_cast<int>(std::ranges::find(listed, itemId) - listed.begin())));
    }
};

TEST_F(HeroJourney, HeIsDressedAndUndressed)
{
    EXPECT_EQ(text("txt_hero_name"), "Alden Marsh (Noble +1)");
    EXPECT_EQ(number("txt_liliang_up"), hero(kAlden).items.force);
    const int strength = number("txt_hero_fighting");
    tap("btn_equip_ma");
    tap(middleOf(row("list_items", 0, "txt_name")));
    EXPECT_EQ(wearerOf(kWindborn), kAlden);
    // Wit 190 and Command 380 make up the 570.
    EXPECT_EQ(number("txt_hero_fighting"), strength + 570);
    EXPECT_EQ(text("change_effect_0,txt_add_num"), "Power +570");
    EXPECT_EQ(text("change_effect_1,txt_add_num"), "Wit +190");
    EXPECT_EQ(text("change_effect_2,txt_add_num"), "Command +380");
    EXPECT_FALSE(isShown("btn_left")); // his update has not moved him in the roster

    tap("btn_equip_kai");
    tapItem(kSelasPlate, 1);
    // An item someone else wears is not taken until the question is answered.
    EXPECT_TRUE(showsText("Sela Wynn wears this item"));
    tap("btn_sure");
    EXPECT_EQ(wearerOf(kSelasPlate), kAlden);
    // The plate was all that gave her lead, so nothing is left of it.
    EXPECT_EQ(hero(kSela).items.lead, 0);

    tap("equipitem_1");
    EXPECT_TRUE(window().isEquipStrengthenTipsVisible());
    tap("btn_strength_tip");
    const int lead = hero(kAlden).items.lead;
    tap("btn_quick_levelup");
    tap("btn_lvlup");
    tap("btn_close");
    EXPECT_GT(hero(kAlden).items.lead, lead);
    // The item was strengthened elsewhere, so this number must have been drawn again on the way
    // back.
    EXPECT_EQ(number("txt_tongshuai_up"), hero(kAlden).items.lead);

    tap("equipitem_2");
    tap("btn_unequiped_tip");
    EXPECT_EQ(wearerOf(kWindborn), 0);
    // Takes off what is still worn. With nothing left to take off, the button is disabled.
    tap("btn_auto_unequip");
    EXPECT_EQ(text("txt_fight_up"), "0");
    EXPECT_TRUE(text("change_effect_0,txt_dec_num").starts_with("Power -"));
    EXPECT_FALSE(isEnabled("btn_auto_unequip"));

    tap("btn_auto_equip");
    for (int genre = 0; genre < kItemGenres; ++genre)
        EXPECT_TRUE(findWornItem(kAlden, genre));
    // After the first tap a second one finds no improvement, so it ends in a tip.
    tap("btn_auto_equip");
    EXPECT_EQ(lastTip(), "There is nothing better to wear");
}

TEST_F(HeroJourney, HisCardTurnsAndTheArrowsLeadToTheNext)
{
    tap("btn_hheroinfo");
    EXPECT_TRUE(window().isTabSelected(UiHeroOperatePanel::kAttributesTab));
    EXPECT_EQ(number("txt_hero_force_sum"), wholeOf(kAlden, &HeroAttributes::force));
    EXPECT_EQ(text("txt_kind"), "Warrior");
    EXPECT_EQ(text("skill_panel_active,txt_skill_name"), "Breaking blow of Marsh");
    tap("layout_touch_hero_kind");
    EXPECT_TRUE(isShown("heroGenreTipsItem"));
    tap("layout_touch_hero_kind");
    EXPECT_FALSE(isShown("heroGenreTipsItem"));
    tap("btn_help_kind");
    EXPECT_TRUE(isShown("heroGenreTipsItem"));
    // One tap does two things: it closes the tip and turns the card to the side with his words.
    tap("node_card");
    EXPECT_FALSE(isShown("heroGenreTipsItem"));
    EXPECT_EQ(text("txt_talk"), "'Stand, and the line will stand with you.'");
    tap("node_detail,bg");
    EXPECT_FALSE(isShown("txt_talk"));
    tap("layout_touch_hero_action");
    drag("txt_attack_p", { 0, 300 });
    EXPECT_FALSE(isShown("img_hero_action_force"));

    tap("btn_hrelation");
    EXPECT_EQ(text("txt_relation_desc"), "With Sela Wynn: Force +8%");
    tap("node_card");
    window().setHeroID(kSela, 1);
    look();
    EXPECT_EQ(text("txt_relation_desc"), "With Alden Marsh and Corin Hale: Wit +12%");
    tap("btn_right");
    EXPECT_EQ(text("heroCard,txt_name"), "Corin Hale");
    tap("btn_left");
    EXPECT_EQ(text("heroCard,txt_name"), "Sela Wynn");
}

TEST_F(HeroJourney, QuickPutBringsHimToTheLevelShown)
{
    window().setHeroID(20, 0);
    tap("btn_hlvup");
    EXPECT_FALSE(isEnabled("btn_lvlup"));
    const int listed = rowCount("list_items");
    tap("btn_quick_levelup");
    // Five heroes have left the list for the slots. The next two taps take one back out and put
    // another in, and the forecast is read after that.
    EXPECT_EQ(rowCount("list_items"), listed - 5);
    tap("heroItem_1");
    tap(middleOf(row("list_items", 1, "txt_name")));
    const int before = copper(), cost = number("txt_coin"), level = number("node_lv,txt_end");
    const int force = number("node_ll,txt_end"), soldiers = number("node_db,txt_end");
    EXPECT_GT(level, hero(20).level);
    tap("btn_lvlup");
    wait(0.5);
    EXPECT_EQ(copper(), before - cost);
    EXPECT_EQ(hero(20).level, level);
    EXPECT_NEAR(wholeOf(20, &HeroAttributes::force), force, 1) << "what he gains from others grows with him";
    // What was forecast as the end is now where the next level-up begins.
    EXPECT_EQ(number("node_db,txt_begin"), soldiers);
    EXPECT_EQ(text("txt_coin"), "0");
    EXPECT_FALSE(isEnabled("btn_lvlup"));
}

TEST_F(HeroJourney, HeAdvancesWithWhatTheListOfAdvancesNames)
{
    window().setHeroID(kToAdvance, 0);
    tap("btn_hadvance");
    tap("btn_quick_put");
    EXPECT_EQ(rowCount("listItems"), 13);
    EXPECT_EQ(text(row("listItems", 4, "txt_hero_0")), "Veteran x2");
    EXPECT_EQ(text(row("listItems", 4, "txt_hero_1")), "Ailis Flint");
    tap("btn_close");

    EXPECT_EQ(rowCount("list_items"), 3);
    EXPECT_EQ(text("txt_requred_heroName_2"), "Ailis Flint");
    // The button must stay off with none, one or two of the three slots filled.
    for (int slot = 0; slot < 3; ++slot) {
        EXPECT_FALSE(isEnabled("btn_advance"));
        tap(row("list_items", 0));
    }
    // Opening the list of advances again must not empty the slots, or the advance below would have
    // nothing to use.
    tap("btn_quick_put"); // he reads on
    tap("btn_close");
    const int before = copper(), cost = number("txt_coin"), lead = number("node_ts,txt_end");
    tap("btn_advance");
    EXPECT_EQ(hero(kToAdvance).grade, 6);
    EXPECT_NEAR(wholeOf(kToAdvance, &HeroAttributes::lead), lead, 15) << "what he gains from others grows with him";
    EXPECT_EQ(copper(), before - cost);
    EXPECT_EQ(text("txt_grade_now"), "Noble");
    EXPECT_FALSE(isShown("heroItem_3"));
}

TEST_F(HeroJourney, TheFollowerLinksLeadToATag)
{
    tap("btn_hadvance");
    tap("layout_to_follower");
    // The item window is checked too, because this journey came to the hero through the bag.
    EXPECT_FALSE(isOpen(kUiHeroOperatePanel) || isOpen(kUiItemOperatePanel));
    EXPECT_EQ(text("node_tag_4,tag_name") + ", " + text("txt_active"), "Banner of Redford, Not active");
    tap("btn_close");

    tap("btn_hero");
    tap("listView,=Alden Marsh");
    tap("btn_follower");
    // By this way the wheel opens on another tag, and closing it leads back to the same hero.
    EXPECT_EQ(text("node_tag_4,tag_name"), "Banner of Sunmere");
    tap("btn_close");
    EXPECT_EQ(text("heroCard,txt_name"), "Alden Marsh");
}

TEST_F(HeroJourney, TheSlotTipGoesFromSlotToSlotAndTheHelpTellsOfEquipment)
{
    tap("equipitem_0");
    const engine::Vec2 besideWeapon = middleOf("btn_strength_tip");
    tap(middleOf("equipitem_3"));
    // Asserted, since the place of a button in a hidden tip would prove nothing below.
    ASSERT_TRUE(window().isEquipStrengthenTipsVisible());
    EXPECT_NE(middleOf("btn_strength_tip"), besideWeapon);
    tap(middleOf("equipitem_2")); // empty
    EXPECT_FALSE(window().isEquipStrengthenTipsVisible());
    tap("btn_help");
    EXPECT_TRUE(showsText("Advance it with copies"));
}

TEST_F(HeroJourney, TheWheelStopsOnTheNewTactic)
{
    tap("btn_tactic");
    const int before = tokens();
    tap("btn_open");
    tap("btn_open"); // while it spins
    // The tap during the spin must not send, or a second roll would be paid for.
    EXPECT_EQ(sentCount(400), 1);
    wait(1);
    EXPECT_EQ(hero(kAlden).tactic, 3);
    EXPECT_EQ(text("curD"), "+Wit 10");
    EXPECT_FLOAT_EQ(find("img_point")->getRotation(), 315);
    // Tactic 3 is the third picture, and the pictures count from 0.
    EXPECT_EQ(find("selected_effect_circle")->getPosition(), find("img_2")->getPosition());

    tap("btn_ref");
    // The text keeps the old tactic while the wheel turns and changes when it stops.
    EXPECT_EQ(text("curD"), "+Wit 10");
    wait(1);
    EXPECT_EQ(text("curD"), "+Force 10");
    EXPECT_EQ(text("txt_all0"), "/" + std::to_string(before - 6));
    // Named with its page, because the window has a btn_close too. This one takes the tactic off,
    // which costs 3 more tokens after the 6 that the two spins took.
    tap("page_tactic,btn_close");
    EXPECT_EQ(hero(kAlden).tactic, 0);
    EXPECT_EQ(tokens(), before - 9);
    tap("btn_open");
    EXPECT_EQ(lastTip(), "You don't have enough Ruse token");
    tap("btn_close");
    EXPECT_FALSE(isOpen(kUiHeroOperatePanel));
}

} // namespace
