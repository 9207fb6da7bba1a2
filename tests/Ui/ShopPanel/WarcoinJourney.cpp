/*
 * Buys, raises and sells heroes for war coins, and looks at the item page of the same shop. Prices
 * are read from the labels on the screen and compared with what the server takes, so the tests
 * hold no price of their own. Several tests change the list while a hero is selected, since the
 * page beside the list keeps its hero even when the list no longer has him. The last one enters
 * the shop from the world map and returns there.
 */
#include "Game/Protocol/HeroMessages.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "sample/server/Heroes.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

constexpr int kMira = 104; // up to level 4 and grade 2; the player has one of his own, too

struct WarcoinJourney : Journey {
    int warCoins() { return player().attributes.warCoin; }
    static std::string cell(int index, std::string_view name)
    {
        // Four heroes to a row: index 5 is hero_1 in row 1.
        return row("list_items", index / 4, formatted("hero_%d,%s", index % 4, name));
    }
    // Tells the two heroes of the same type apart by supportId: the bought one carries his own
    // type there, the player's other one 0. The result is null when there is none.
    const HeroEntry* findMira(int supportId)
    {
        return player().find<sample::Heroes>()->all().findIf(
            [=](const HeroEntry& hero) { return hero.heroType == kMira && hero.supportId == supportId; });
    }
    /// The server takes what the label says.
    void spend(const char* button, const char* label)
    {
        // The label is read before the tap, because a raise changes it to the price of the next
        // step.
        const int left = warCoins() - number(label);
        tap(button);
        EXPECT_EQ(warCoins(), left) << button;
    }
};

TEST_F(WarcoinJourney, AHeroIsBoughtRaisedToHisCapsAndSold)
{
    tap("node_building_support");
    EXPECT_EQ(text("txt_number"), "0/14");
    tap("btn_country");
    tap("txt_country_qi");
    EXPECT_EQ(text("txt_number"), "0/4");
    // Country and grade work together: 14 heroes become 4 by country and 1 by grade as well.
    tap("btn_grade");
    tap("txt_grade_B");
    EXPECT_EQ(text("txt_number"), "0/1");
    tap(cell(0, "touch"));
    EXPECT_EQ(text("page_hero,txt_name"), "Mira Dunn");
    EXPECT_FALSE(isEnabled("btn_sell") || isEnabled("btn_getway") || isEnabled("btn_advance"));

    spend("btn_buy", "cost_gm");
    ASSERT_TRUE(isOpen(kUiChangeCardSingleResultPanel));
    EXPECT_FALSE(showsText("Draw one")) << "he was bought";
    wait(4);
    tap(engine::Vec2 { 100, 100 });
    EXPECT_FALSE(isOpen(kUiChangeCardSingleResultPanel));
    ASSERT_TRUE(findMira(kMira));
    EXPECT_EQ(findMira(kMira)->level, 1);
    EXPECT_EQ(text("txt_number"), "1/1");
    EXPECT_FALSE(isEnabled("btn_buy"));

    // Three raises lead from level 1 to the cap of 4.
    for (int level = 2; level <= 4; ++level)
        spend("btn_getway", "cost_sj");
    spend("btn_advance", "cost_jj");
    EXPECT_EQ(findMira(kMira)->grade, 2);
    EXPECT_EQ(text(cell(0, "head,txt_level")), "4");
    EXPECT_TRUE(isShown("txt_ji_max") && isShown("txt_jie_max"));
    EXPECT_FALSE(isEnabled("btn_getway") || isEnabled("btn_advance"));

    // The proceeds are read while the hero is still there. The sale has to remove the bought hero
    // and leave the player's own one of the same type.
    const int afterSale = warCoins() + number("cost_cs");
    tap("btn_sell");
    EXPECT_EQ(warCoins(), afterSale);
    EXPECT_FALSE(findMira(kMira));
    EXPECT_TRUE(findMira(0));
    EXPECT_TRUE(isEnabled("btn_buy"));

    // Takes away every war coin. The refusal is made before sending, so 433 stays at the one
    // purchase from above.
    player().earn(kWarCoins, -warCoins());
    wait(0.1);
    tap("btn_buy");
    EXPECT_EQ(lastTip(), gameText(24));
    EXPECT_EQ(sentCount(433), 1);
}

TEST_F(WarcoinJourney, ABoughtHeroCanBeRaisedWhileAnotherCountryIsListed)
{
    tap("node_building_support");
    tap("btn_buy");
    wait(4);
    tap(engine::Vec2 { 100, 100 });
    const std::string hero = text("page_hero,txt_name"), cap = text("max_sj");
    tap("btn_country");
    tap("txt_country_chu");
    // The new list does not change the page: name, cap and price are still those of the bought
    // hero, and the raise is paid for him.
    EXPECT_EQ(text("page_hero,txt_name"), hero);
    EXPECT_FALSE(isShown("txt_ji_max"));
    EXPECT_EQ(text("max_sj"), cap);
    spend("btn_getway", "cost_sj");
}

TEST_F(WarcoinJourney, AHeroWhoIsDrawnOverTheShopIsShownOnce)
{
    tap("node_building_support");
    open(kUiDrawCardMainPanel);
    tap("btn_coin_single");
    waitForPanel(kUiDrawCardResultPanel);
    // The shop hears of a new hero as well, but must not show its own result on top of that of the
    // draw.
    EXPECT_FALSE(isOpen(kUiChangeCardSingleResultPanel));
}

TEST_F(WarcoinJourney, ABoughtHeroIsKnownToTheRecruitersAtOnce)
{
    static constexpr int kHesta = 702;
    const auto isKnown = [] { return std::ranges::count(heroBag().openHeroTypes, kHesta) > 0; };
    EXPECT_FALSE(isKnown());
    // Buys through the processor without a panel, so the hero has to become known by the server's
    // answer alone.
    player().earn(kWarCoins, 100'000);
    MallProcessor::sharedMallProcessor()->requestWarcoinHeroBuy(kHesta);
    wait(2);
    EXPECT_TRUE(isKnown());
}

TEST_F(WarcoinJourney, NewsOfTheRosterNeverDrawTheSelectedHeroOverAnother)
{
    tap("btn_country");
    tap("btn_nation_warcoin");
    EXPECT_EQ(text(cell(0, "txt_name")), "Corin Hale");
    tap("btn_country");
    tap("txt_country_chu");
    // The selected hero is not in the list of this country. The news makes the list draw again,
    // and it must neither put him into the first cell nor mark another as chosen.
    post(kHeroesChanged);
    EXPECT_EQ(text(cell(0, "txt_name")), "Garrick Oak");
    EXPECT_EQ(countShown("img_choose"), 0);
}

TEST_F(WarcoinJourney, WithoutAPoolTheButtonsSendNothing)
{
    // The server leaves request 432 unanswered, so the shop opens without heroes. None of the four
    // buttons has a hero to act on, and none of 433 to 436 is sent.
    server->ignoreNext(sample::Door::Game, 432);
    open(kUiShopWarcoinPanel);
    for (const char* button : { "btn_buy", "btn_getway", "btn_advance", "btn_sell" })
        tap(button);
    for (int request = 433; request <= 436; ++request)
        EXPECT_EQ(sentCount(request), 0);
}

TEST_F(WarcoinJourney, ItemsAreFilteredAndLeadToTheirWays)
{
    tap("node_building_support");
    tap("btn_item");
    const int rows = rowCount("list_items");
    EXPECT_FALSE(isGray("list_items,=The last page,head"));
    tap("btn_wu");
    EXPECT_LT(rowCount("list_items"), rows);
    tap("btn_property");
    tap("txt_property_strength");
    EXPECT_EQ(text("txt_proper_tips"), "Force");
    EXPECT_FALSE(isShown("txt_p2"));
    tap(row("list_items", 0, "item_1,touch"));
    EXPECT_EQ(text("txt_item"), text(row("list_items", 0, "item_1,txt_name")));
    EXPECT_EQ(countShown("effect_selected"), 1);
    // The name is kept because the same label may be covered once the next panel is open.
    const std::string name = text("txt_item");
    tap("btn_getway");
    EXPECT_TRUE(isOpen(kUiHandBookItemGetWayPanel));
    EXPECT_TRUE(showsText(name));
}

using WarcoinMapJourney = WorldMapJourney;

TEST_F(WarcoinMapJourney, TheMapLeadsToTheShopAndBack)
{
    enterMap();
    tap("touch_detail");
    ASSERT_TRUE(isOpen(kUiShopWarcoinPanel));
    EXPECT_EQ(text("txt_number"), "0/14");
    tap("btn_close");
    EXPECT_TRUE(canTap("touch_detail"));
}

} // namespace
