/*
 * Follows whole paths through the game on which a player uses or buys props, VIP points, tokens
 * and resets. Taps lead from screen to screen, and the results are read both from the panels and
 * from the player's record. That record changes during a test, so amounts are copied at the start
 * and later ones compared with the copies. The order of the steps matters: what one purchase
 * leaves behind is the starting point of the next. Calls of earn() with a difference bring an
 * amount to an exact value.
 */
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Protocol/MallProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/ArenaPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Boxes/UiMessageVipBuyBoxPanel.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/UiDynamicResourceItem.h"
#include "Game/Ui/Common/Resources/UiResourceItem.h"
#include "Game/Ui/Common/Resources/UiResourceMultiGainPanel.h"
#include "Game/Ui/Common/Resources/UiResourcePropPanel.h"
#include "Game/Ui/DuplicatePanel/UiDuplicateMainPanel.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "tests/support/Journey.h"

namespace {

using Names = std::vector<std::string>;

struct ResourcePropsJourney : Journey {
    // Goes through the rows from top to bottom, so comparing the names also checks how the list is
    // sorted.
    Names titles(const char* list) const
    {
        Names names;
        for (int index = 0; index < rowCount(list); ++index)
            names.push_back(text(row(list, index, "txt_prop_title")));
        return names;
    }
    S2CPlayerAttribute& own() { return player().attributes; }
};

TEST_F(ResourcePropsJourney, UsesOnePropThenSeveralThenBuysOne)
{
    // Copies, while own() returns a reference to the record that the purchases change.
    const int wood = own().wood, gold = own().gold;
    tap("res_item_2");
    EXPECT_FALSE(isEnabled("tab_btn_wood"));
    EXPECT_EQ(titles("list_view"), (Names { "Cart of wood", "Pile of wood", "Load of wood", "Raft of wood" }));
    EXPECT_FALSE(isShown(row("list_view", 2, "btn_prop_multi")));

    tap(row("list_view", 0, "btn_prop_single"));
    EXPECT_EQ(own().wood, wood + 10'000);
    EXPECT_EQ(text(row("list_view", 0, "txt_prop_num")), "9");
    EXPECT_EQ(text("txt_wood_count"), HelperUtils::getKStrValue(own().wood, true, true));

    tap(row("list_view", 0, "btn_prop_multi"));
    EXPECT_EQ(text("txt_prop_use_count"), "9/9");
    EXPECT_FALSE(isShown("img_bg_top_res_left_count"));
    // The middle of 1 to 9 is 5, and a cart holds 10,000. With the single one before it that makes
    // 60,000.
    tap("slider_prop_use_count"); // in its middle
    EXPECT_EQ(text("txt_res_get"), "50000");
    tap("btn_ok");
    EXPECT_EQ(own().wood, wood + 60'000);

    tap(row("list_view", 0, "btn_prop_multi"));
    tap("btn_ok");
    // The last four carts are spent. A prop no longer held moves behind those that are.
    EXPECT_EQ(titles("list_view"), (Names { "Pile of wood", "Load of wood", "Cart of wood", "Raft of wood" }));

    tap(row("list_view", 3, "btn_prop_buy"));
    EXPECT_EQ(text("txt_msgBox"), "Buy Raft of wood x1 for 340 gold?");
    tap("btn_ok");
    // The ten carts gave 100,000 and the raft adds 200,000: a prop bought here is used at once and
    // not put into the bag.
    EXPECT_EQ(own().wood, wood + 300'000);
    EXPECT_EQ(own().gold, gold - 340);

    // Leaves exactly one gold too few. The refusal comes before anything is sent, so request 248
    // still counts one.
    player().earn(kGold, 339 - own().gold);
    tap(row("list_view", 3, "btn_prop_buy"));
    tap("btn_ok");
    EXPECT_EQ(lastTip(), "You don't have enough gold");
    EXPECT_EQ(sentCount(248), 1);
}

TEST_F(ResourcePropsJourney, SoldiersAndForageHaveTabsOfTheirOwn)
{
    const int soldiers = own().soldiers;
    openPanel(&UiResourceMultiGainPanel::setSelectedTab, 2, 0);
    look("without a tab");
    // The list shows forage already, yet its button can still be tapped. After the way through
    // res_item_2 in the first journey, the button of the open tab was disabled.
    EXPECT_TRUE(isEnabled("tab_btn_forage"));
    EXPECT_EQ(titles("list_view").front(), "Cart of forage");
    tap("tab_btn_soldier");
    tap("=File of soldiers,btn_prop_single");
    EXPECT_EQ(own().soldiers, soldiers + 100);
    EXPECT_EQ(text("txt_soldier_count"), HelperUtils::getKStrValue(soldiers + 100, true, true));
}

TEST_F(ResourcePropsJourney, VipPointsMoveTheBarAndRaiseTheLevel)
{
    const auto percent = [this] { return find<engine::LoadingBar>("loading_bar_vip_progress")->getPercent(); };
    open(kUiVipPointPropPanel);
    EXPECT_EQ(text("txt_vip_progress"), "1400/2000");
    tap("=Medal of VIP points,btn_prop_single");
    // The medal adds 100 to the 1400, and 1500 of 2000 is 75 percent.
    EXPECT_EQ(percent(), 75);
    tap("=Crown of VIP points,btn_prop_buy");
    tap("btn_ok");
    EXPECT_EQ(text("txt_vip_level"), "VIP 4");
    EXPECT_EQ(percent(), 50);

    player().earn(kVipPoints, 500'000);
    tap("=Seal of VIP points,btn_prop_single");
    // Past the last step the text keeps the true sum, while the bar stops at 100 percent.
    EXPECT_EQ(text("txt_vip_progress"), "502510/400000");
    EXPECT_EQ(percent(), 100);
}

TEST_F(ResourcePropsJourney, ANeedLineLeadsToThePropsForWhatIsMissing)
{
    const int wood = own().wood, need = wood + 25'000;
    auto* line = makeCell<UiDynamicResourceItem>();
    line->setEconomy(1, 3, need, false);
    // The tabs follow the order of the group, so wood, the second need, is tab 1 and opens first.
    // Tab 2 has no need in the group and shows dashes instead of a number.
    line->attachDynamicResGroup({ { 1, 4, 1000 }, { 1, 3, need } });
    tap("btn_economy_resource_add");
    EXPECT_FALSE(isEnabled("tab_btn_1"));
    EXPECT_EQ(text("res_item_2,txt_left"), "---");
    player().earn(kWood, 1000);
    look();
    EXPECT_EQ(text("res_item_1,txt_right"), shortNumber(wood + 1000));
    // Takes back the 1000, so that 25,000 are missing again for the numbers below.
    player().earn(kWood, -1000);
    EXPECT_FALSE(isShown("tab_btn_3"));

    tap(row("listView", 0, "btn_prop_multi"));
    EXPECT_EQ(text("txt_res_left_count_progress"), "100000/25000");
    EXPECT_EQ(text("txt_res_get"), "100000 (more than needed)");
    // Ten carts less seven leave three. Their 30,000 are the smallest number of carts that covers
    // 25,000.
    for (int i = 0; i < 7; ++i)
        tap("btn_decrease");
    tap("btn_ok");
    EXPECT_EQ(own().wood, wood + 30'000);
    EXPECT_EQ(text(row("listView", 0, "txt_prop_num")), "7");

    tap("tab_btn_2");
    EXPECT_EQ(titles("listView").front(), "Cart of forage");
    // The list is sorted anew on the way back to the tab, and the cart, now down to 7, falls
    // behind the pile.
    tap("tab_btn_1"); // here the count decides
    EXPECT_EQ(titles("listView"), (Names { "Pile of wood", "Cart of wood", "Load of wood", "Raft of wood" }));
    tap("btn_close");
    // Closing is announced once, and the line that opened the panel has taken over the new stock
    // by then.
    EXPECT_EQ(posted(kResourcePropsClosed), 1);
    EXPECT_EQ(line->getRightValue(), own().wood);
}

TEST_F(ResourcePropsJourney, TheBarracksFetchTheWoodForTheirOrderFromProps)
{
    const std::string add = "res_consume_wood,btn_economy_resource_add";
    // 300 wood pay for 100 soldiers. The proposal stays within that, so no button to fetch more is
    // shown at first.
    player().earn(kWood, 300 - own().wood);
    tap("node_building_barrack,layoutTouch");
    EXPECT_FALSE(isShown(add)) << "they propose what can be paid";
    tap("slider_train_number"); // its middle: 1000 soldiers at 3 wood each
    tap(add);
    EXPECT_FALSE(isEnabled("tab_btn_1"));
    tap("=Cart of wood,btn_prop_multi");
    // 1000 soldiers need 3000 wood, of which 300 are there: 2700 are missing. All ten carts are
    // offered.
    EXPECT_EQ(text("txt_res_left_count_progress"), "100000/2700");
    tap("btn_ok");
    tap("btn_close");
    EXPECT_FALSE(isShown(add));
    EXPECT_EQ(own().wood, 100'300);
    // The order does not stay at the 1000 chosen before. The new wood would pay for far more, so
    // the proposal goes to the end of the slider.
    EXPECT_EQ(text("txt_train_current_number"), "2000") << "now all can be paid";
}

TEST_F(ResourcePropsJourney, ThePlusBesideTheGoldLeadsBackToTheShopBelow)
{
    open(kUiShopPanel);
    openPanel(kUiArenaPanel);
    look();
    open(kUiMilitaryPanel);
    const engine::Vec2 plus = middleOf("item1,btn_add");
    touchDown(plus);
    up(plus);
    step(0.5);
    // The shop already lies at the bottom of the stack, so the plus goes back to it through the
    // panels above. Whatever the arena asks for on the way must not leave the screen waiting.
    EXPECT_EQ(UiManager::getInstance()->getTopUiKindInStack(), kUiShopPanel);
    EXPECT_FALSE(isOpen(kUiMilitaryPanel));
    EXPECT_FALSE(isWaiting()) << "the arena asked in vain on the way";
}

using VipPurchaseJourney = ResourcePropsJourney;

TEST_F(VipPurchaseJourney, TokensAreBoughtUntilTheDaysLimit)
{
    const int tokens = own().token, gold = own().gold;
    tap("node_building_dup");
    // Kept for the whole loop: the icon belongs to the screen beneath the box and swells when
    // tokens arrive.
    engine::ImageView* icon = findOpenPanel<UiDuplicateMainPanel>()->getTokenResItem()->getImageIcon();
    tap(icon->getParent()->findByName("btn_add"));
    EXPECT_EQ(text("txt_can_buy_times"), "Bought today: 0 of 5 (VIP 3)");
    for (const char* price : { "20", "40", "60", "80", "100" }) {
        EXPECT_EQ(text("txt_consume"), price);
        tap("btn_sure");
        // The first two purchases bring 60 each, the later ones 120. The sum reaches 240 with the
        // third, and from then on a tip names the gain.
        if (own().token - tokens == 2 * 60 + 120) { // the first purchase of more than a hundred
            EXPECT_EQ(lastTip(), "You get 120");
            waitUntil([icon] { return icon->getScaleX() > 1; }, 3);
        }
        EXPECT_EQ(lastTip().empty(), own().token - tokens <= 2 * 60);
    }
    EXPECT_EQ(own().token, tokens + 2 * 60 + 3 * 120);
    // 20 + 40 + 60 + 80 + 100.
    EXPECT_EQ(own().gold, gold - 300);
    EXPECT_FALSE(isShown("txt_consume"));
    EXPECT_EQ(text("txt_reset_times_full"), "Bought 5 of 5 today. From VIP 4 on: 5 of 6");
    player().earn(kGold, -own().gold); // the way to the shop costs none
    tap("btn_sure");
    EXPECT_FALSE(isEnabled("btn_tab_recharge"));
    tap("btn_close");
    openPanel(&UiMessageVipBuyBoxPanel::showBuyArenaCD);
    look();
    EXPECT_EQ(text("txt_reset_times_full"), "") << "it would lie on the price";
    tap("btn_cancel");

    player().earn(kVipPoints, 500'000);
    // More than the 17 that the highest level allows. The text names both numbers as they are, and
    // with no level left to reach there is no button.
    player().setCounter(kCounterTokensBought, 25);
    look();
    openPanel(&UiMessageVipBuyBoxPanel::showBuyTokenBox);
    look();
    EXPECT_EQ(text("txt_reset_times_full"), "Bought 25 of 17 today. Come back tomorrow");
    EXPECT_FALSE(isShown("btn_sure")) << "there is no higher level";
    // Still the five purchases from the loop; neither the way to the shop nor the last box sent
    // another.
    EXPECT_EQ(sentCount(338), 5);
}

TEST_F(VipPurchaseJourney, ThePriceRisesWithACountThatComesAfterTheAnswer)
{
    openPanel(&UiMessageVipBuyBoxPanel::showBuyTokenBox);
    EXPECT_EQ(text("txt_consume"), "20");
    // The box is open while the counter changes, and its price must follow: the fourth purchase
    // costs 4 x 20.
    player().setCounter(kCounterTokensBought, 3);
    look();
    EXPECT_EQ(text("txt_consume"), "80");
    tap("btn_cancel");
    tap("node_building_mercenary");
    EXPECT_EQ(text("txt_value_refresh_consume"), "10");
    // The counters of the shops lie side by side, and the shop's number is added to find its own.
    player().setCounter(kCounterShopRefresh + MallProcessor::kCommonShop, 1);
    look();
    EXPECT_EQ(text("txt_value_refresh_consume"), "20");
}

TEST_F(VipPurchaseJourney, TheResetsCloseTheBoxAndKeepItsOwnTitle)
{
    const int gold = own().gold;
    openPanel(&UiMessageVipBuyBoxPanel::showBuyTokenBox);
    EXPECT_EQ(text("fnt_title"), "Buy tokens");
    tap("btn_cancel");

    DuplicateProcessor& campaign = *DuplicateProcessor::sharedDuplicateProcessor();
    campaign.currentChapter = 1;
    const auto mastered = std::ranges::count(campaign.chapters[0].stages, 3, &StageEntry::stars);
    // With a single mastered stage the product would equal the plain price, and the check below
    // could not tell them apart.
    ASSERT_GT(mastered, 1);
    // The price counts for each stage with three stars, and the second reset costs twice the
    // first. With four such stages that is 80, then 160.
    for (const int price : { 20, 40 }) {
        openPanel(&UiMessageVipBuyBoxPanel::showBuyDuplicateBox);
        EXPECT_EQ(text("fnt_title"), "Buy a reset");
        EXPECT_EQ(text("txt_consume"), std::to_string(price * mastered));
        tap("btn_sure");
        EXPECT_FALSE(isOpen(kUiMessageVipBuyBoxPanel));
        endWait(); // the campaign's screen would
    }
    EXPECT_EQ(own().gold, gold - 60 * mastered);

    player().setCounter(kCounterArenaResets, 9); // more than his VIP level allows
    // Without gold it is clear that the button leads to the VIP levels because the resets are used
    // up, not to a purchase.
    player().earn(kGold, -own().gold);
    look();
    openPanel(&UiMessageVipBuyBoxPanel::showBuyArenaCD);
    tap("btn_sure");
    EXPECT_EQ(text("fnt_title_cur_vip_0"), "VIP 3");
    tap("btn_close");
    player().setCounter(kCounterArenaResets, 0);

    // Enough for the first reset but not for the second. The counter stays at 1, and the box
    // closes after the refusal too.
    player().earn(kGold, 30 - own().gold);
    for (int attempt = 0; attempt < 2; ++attempt) {
        look();
        openPanel(&UiMessageVipBuyBoxPanel::showBuyArenaCD);
        tap("btn_sure");
        endWait();
    }
    EXPECT_EQ(lastTip(), "You don't have enough gold");
    EXPECT_EQ(player().counter(kCounterArenaResets), 1);
    EXPECT_FALSE(isOpen(kUiMessageVipBuyBoxPanel));
}

}
