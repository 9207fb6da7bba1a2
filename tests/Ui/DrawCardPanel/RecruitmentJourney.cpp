/*
 * Plays through recruitment: the hero map, the free, ticket and gold draws, the flash before a
 * result and the result panels. RecruitmentJourney opens the main panel and reads its map cells;
 * CardResultsJourney opens the result panels directly with given heroes. A draw goes from its
 * button through the request and the flash over the map to a result panel, and a tap may cut the
 * flash short. Cells are reused when the panel opens again, so some checks look for effects left
 * over from before.
 */
#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Common/Tips/Kinds.h"
#include "Game/Ui/DrawCardPanel/ChangeCardResults.h"
#include "Game/Ui/DrawCardPanel/DrawResults.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/UiDrawCardHeroCell.h"
#include "Game/Ui/DrawCardPanel/UiDrawCardMainPanel.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"
#include "tests/support/Journey.h"

static constexpr int kDraw = 315, kGoldTicket = 1022;

struct RecruitmentJourney : Journey {
    RecruitmentJourney() { tap("layout_touch_drawcard"); }

    // Null for a hero without a cell on the map, so glows, bursts and veilOf may be asked only
    // about heroes that have one.
    static UiDrawCardHeroCell* cellOf(int heroType)
    {
        return findOpenPanel<UiDrawCardMainPanel>()->getMapCellByType(heroType);
    }
    static bool glows(int heroType) { return cellOf(heroType)->findByName("spr_glow"); }
    static bool bursts(int heroType) { return cellOf(heroType)->findByName("spr_burst"); }
    /// 0 for a bright cell.
    static int veilOf(int heroType)
    {
        const engine::Node* veil = cellOf(heroType)->findByName("sp_mask");
        return veil->isVisible() ? veil->getOpacity() : 0;
    }
    // New heroes are added at the end of the list, so its last entry is the one just drawn; the
    // list must not be empty.
    static const HeroConfig& newestHero() { return *findConfig<HeroConfig>(heroBag().heroList.end()[-1].heroType); }
    int goldTickets() { return player().held(sample::prop(kGoldTicket)); }
    void tapAside() { tap(engine::Vec2 { 60, 400 }); }
    // Choosing the camp that is already favoured and confirming takes the favour away again.
    void favour(const std::string& flag)
    {
        tap("layout_draw_find_add");
        tap(flag);
        tap("btn_confirm");
        wait(1);
    }
};

TEST_F(RecruitmentJourney, LooksOverTheMapAndFavoursACamp)
{
    EXPECT_EQ(std::tuple(veilOf(603), veilOf(602), veilOf(601)), std::tuple(0, 193, 214));
    tap(cellOf(503)->findByName("layout_touch"));
    EXPECT_TRUE(isOpen(kUiHeroTipsPanel) && showsText("Fergus Blaze"));
    tapAside();
    const float before = cellOf(503)->toWorldSpace({}).x;
    drag(engine::Vec2 { 700, 670 }, engine::Vec2 { 600, 670 });
    EXPECT_LT(cellOf(503)->toWorldSpace({}).x, before - 50);
    closePanel(kUiHeroTipsPanel);

    favour(row("list_items", 0, "item_3"));
    EXPECT_EQ(picture("draw_camp_item,img_flag"), "drawCardPanel/hero_camp_flag_qin.png");
    EXPECT_TRUE(glows(301) && glows(305) && !glows(401));

    // The pointer is kept to see that the closed panel's cells are used again rather than built
    // anew.
    const UiDrawCardHeroCell* firstCell = cellOf(101);
    tap("btn_close");
    tap("layout_touch_drawcard");
    wait(1);
    EXPECT_TRUE(glows(301) && !glows(401));
    EXPECT_EQ(cellOf(101), firstCell);

    tap("layout_draw_find_add"); // unconfirmed, the saved camp glows again
    EXPECT_FALSE(glows(301));
    tap(row("list_items", 1, "item_0"));
    EXPECT_EQ(countShown("list_items,spr_selected"), 1);
    tap("btn_close");
    wait(1);
    EXPECT_TRUE(glows(301) && !glows(601));

    favour(row("list_items", 0, "item_3")); // the chosen one again: none
    EXPECT_TRUE(isShown("btn_draw_find_add") && !glows(301));
    EXPECT_EQ(cellOf(301)->findByName("node_ui_cache")->getScale(), 1);
}

TEST_F(RecruitmentJourney, TakesTheFreeDrawAndThenWaitsForTheNext)
{
    EXPECT_EQ(text("txt_price_coin_single"), "Free");
    const S2CPlayerAttribute before = player().attributes;
    tap("btn_coin_single");
    EXPECT_TRUE(find("layout_cell_map")->findByName("spr_light"));
    waitForPanel(kUiDrawCardResultPanel);
    EXPECT_EQ(text("cardHero,txt_name"), newestHero().name);
    EXPECT_EQ(text("fnt_skill"), findConfig<HeroSkillConfig>(newestHero().id)->name);
    EXPECT_EQ(text("txt_buy_prestige"), "Prestige +1");
    EXPECT_EQ(
        std::pair(player().attributes.coin, player().attributes.prestige), std::pair(before.coin, before.prestige + 1));

    tapAside(); // skips
    tapAside();
    EXPECT_FALSE(isOpen(kUiDrawCardResultPanel));
    EXPECT_TRUE(bursts(newestHero().id));
    const std::string countdown = text("txt_coin_free_cooldown");
    wait(2);
    EXPECT_NE(text("txt_coin_free_cooldown"), countdown);
    // Without a free draw the price falls back to tickets: one needed, ten held.
    EXPECT_EQ(text("txt_price_coin_single"), "1/10");
    skip(600);
    EXPECT_EQ(text("txt_coin_free_count"), "Free draws: 1/2");
}

TEST_F(RecruitmentJourney, ATapDuringTheFlashShowsTheResultOnceAndDrawsNothing)
{
    // The place of another draw's button. A tap there during the flash must only bring the result,
    // which the count of one sent request confirms.
    const engine::Vec2 otherDraw = middleOf("btn_merit_set");
    tap("btn_merit_single");
    tap(otherDraw);
    EXPECT_TRUE(isOpen(kUiDrawCardResultPanel) && !isShown("btn_draw_ten_again"));
    EXPECT_EQ(sentCount(kDraw), 1);
    tapAside();
    tapAside();
    // Time enough for a flash that was not stopped to open the result a second time.
    wait(2);
    EXPECT_FALSE(isOpen(kUiDrawCardResultPanel));

    tap("btn_merit_single"); // closed during the flash, its result is forgotten
    tap("btn_close");
    tap("layout_touch_drawcard");
    EXPECT_FALSE(find("layout_cell_map")->findByName("spr_light")); // nor do the pooled cells flash on
    tap(engine::Vec2 { 700, 670 });
    EXPECT_FALSE(isOpen(kUiDrawCardResultPanel));
}

TEST_F(RecruitmentJourney, DrawsTenForTicketsThenForGoldThenOneAtHalfPrice)
{
    // The first ten take the tickets and no gold, the second ten 2500 gold, which makes 20 new
    // heroes; the single draw at half of 280 then brings the gold spent to 2640.
    const int gold = player().attributes.gold, heroes = heroBag().getHeroCount();
    tap("btn_gold_set");
    waitForPanel(kUiDrawCardMultiResultPanel);
    EXPECT_EQ(std::pair(goldTickets(), player().attributes.gold), std::pair(0, gold));
    EXPECT_TRUE(isShown("img_half_price"));
    tap("card_9,layout_show_touch");
    EXPECT_EQ(text("cardHero,txt_name"), newestHero().name);
    wait(2);
    tapAside();
    tap("btn_draw_ten_again");
    waitForPanel(kUiDrawCardMultiResultPanel);
    EXPECT_EQ(std::pair(heroBag().getHeroCount(), player().attributes.gold), std::pair(heroes + 20, gold - 2500));
    wait(2);
    tapAside();
    // The null check comes first because a held hero need not have a cell on the map.
    for (const HeroEntry& hero : heroBag().heroList) // who was drawn is open now
        EXPECT_TRUE(!cellOf(hero.heroType) || veilOf(hero.heroType) == 0) << hero.heroType;
    EXPECT_TRUE(showsText("(20/50)"));

    EXPECT_EQ(text("txt_price_gold_single") + " " + text("txt_price_gold_single_discount"), "140 280");
    tap("btn_gold_single");
    waitForPanel(kUiDrawCardResultPanel);
    EXPECT_EQ(player().attributes.gold, gold - 2640);
    EXPECT_EQ(text("txt_economy_single"), "280");
    tap("btn_draw_ten_again");
    EXPECT_EQ(lastTip(), "You don't have enough gold for a draw");
    EXPECT_TRUE(text("txt_gold_free_cooldown").starts_with("Half price in 23:59")) << text("txt_gold_free_cooldown");
    EXPECT_FALSE(isShown("txt_price_gold_single_discount"));
}

TEST_F(RecruitmentJourney, TheServerRefusesWhatTheClientBelievedItCouldPay)
{
    ASSERT_TRUE(player().pay({ sample::prop(kGoldTicket, 10) }));
    player().attributes.gold = 0; // untold
    tap("btn_gold_set");
    EXPECT_EQ(lastTip(), "You can't pay for this");
    // A refused draw must free the buttons again, or the panel would stay locked after the error.
    EXPECT_TRUE(canTap("btn_coin_single"));
}

using CardResultsJourney = Journey;

TEST_F(CardResultsJourney, OnlyTheFirstOfTheBestCardsIsShownLarge)
{
    const int heroIds[] = { 1, 2, 3, 16, 4, 5, 7, 6, 8, 9 }; // 16 and 6 are of the highest degree
    openPanel(&UiDrawCardMultiResultPanel::setDrawInfo, kCoinTenDraw)->showMultiCard(heroIds, 0);
    waitForPanel(kUiChangeCardSingleResultPanel);
    EXPECT_EQ(text("cardHero,txt_name"), "Eirik Frost");
}

TEST_F(CardResultsJourney, ASingleResultDrawsAgainWithoutTheMapButNotWithoutAPeerage)
{
    openPanel(&UiDrawCardResultPanel::setDrawInfo, kCoinDraw)->showSingleCard(1, 0);
    // A reference into the live attributes, so the assignments below change what the panel finds
    // at its next tap.
    int& peerage = PlayerProcessor::sharedPlayerProcessor()->attributes.peerage;
    peerage = 0;
    tap("btn_draw_one_again");
    EXPECT_EQ(std::pair(posted(kDrawOneAgain), sentCount(kDraw)), std::pair(0, 0));
    peerage = 1;
    tap("btn_draw_one_again");
    EXPECT_EQ(std::pair(posted(kDrawOneAgain), sentCount(kDraw)), std::pair(1, 1));
    // The refused tap left the panel open for the second one, which posts the event, sends the
    // request and closes it, all without the map panel.
    EXPECT_FALSE(isOpen(kUiDrawCardResultPanel));
}

TEST_F(CardResultsJourney, ChangedAndReturnedCardsCloseByTaps)
{
    openPanel(&UiChangeNewCardSingleResultPanel::showSingleCard, 2, 6);
    // The first tap ends the change and leaves the new hero on show; the second closes the panel
    // and posts the event.
    tap("layout_touch");
    EXPECT_EQ(text("cardHeroNew,txt_name"), "Brannoc Thorn");
    tap("layout_touch");
    EXPECT_EQ(posted(kChangeCardResultClosed), 1);

    const int heroIds[] = { 1, 2, 3 };
    openPanel(&UiChangeCardMultiResultPanel::showMultiCardReward, heroIds, 3);
    look();
    // Slots count from 0: card_1 is heroIds[1], hero 2, while card_3 lies behind the three heroes,
    // and a tap on it closes the panel.
    tap("card_1,layout_show_touch");
    EXPECT_EQ(text("cardHero,txt_name"), "Sela Wynn");
    wait(2);
    tap("layout_touch");
    tap("card_3,layout_show_touch"); // an empty slot
    EXPECT_FALSE(isOpen(kUiChangeCardMultiResultPanel));
}
