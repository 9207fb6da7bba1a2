/*
 * Follows the ways that the hand book names for getting heroes, items and their parts, into
 * campaign stages, shops and the draw. Several tests tap through the panels and check where a row
 * leads and what the windows below still show afterwards. One compares the promises in the tables
 * with the awards and goods themselves, and the last replaces the item table to fix the order and
 * state of the rows.
 */
#include "Game/Data/HeroTables.h"
#include "Game/Data/ItemTables.h"
#include "Game/Data/MallTables.h"
#include "Game/Data/StageTables.h"
#include "Game/Protocol/DuplicateProcessor.h"
#include "Game/Ui/Common/Cells/AwardRow.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/HandBookPanel/UiHandBookHeroGetWayPanel.h"
#include "Game/Ui/HandBookPanel/UiHandBookItemGetWayPanel.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroTagPanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "Game/Ui/ShowBookPanel/Kinds.h"
#include "sample/server/Tables.h"
#include "tests/support/Journey.h"

using HandBookJourney = Journey;

TEST_F(HandBookJourney, KeepsItsTabUnlessItsButtonClosedIt)
{
    open(kUiHandBookPanel);
    EXPECT_TRUE(isShown("page_hero") && isShown("img_tip_hero"));
    tap("btn_item");
    // Leaving by the back button keeps the item tab for the next opening, while btn_close resets
    // it to the heroes, whose disabled button marks the open tab.
    UiManager::getInstance()->handleBackPressed();
    ASSERT_FALSE(isOpen(kUiHandBookPanel));
    look();
    open(kUiHandBookPanel);
    EXPECT_TRUE(isShown("page_item") && !isShown("page_hero"));
    tap("btn_close");
    open(kUiHandBookPanel);
    EXPECT_TRUE(isShown("page_hero") && !isEnabled("btn_hero"));
}

TEST_F(HandBookJourney, TheWaysToSoulsLeadToAStageAndToTheDraw)
{
    tap("btn_prop");
    const std::string hero = text("page_hero,txt_name");
    tap("page_hero,btn_getway");
    EXPECT_EQ(text("txt_name"), hero);
    tap("btn_close");
    openPanel(&UiHandBookHeroGetWayPanel::setSoulType, 101); // whose first stage is open
    look();
    // Read before the tap leads away, because the chapter named in the row is compared with the
    // one the campaign was sent to.
    const std::string stage = text(row("listItems", 0, "Text_1"));
    tap(row("listItems", 0, "btn_bg"));
    EXPECT_TRUE(isOpen(kUiDuplicateMainPanel));
    const DuplicateProcessor& campaign = *DuplicateProcessor::sharedDuplicateProcessor();
    EXPECT_TRUE(stage.starts_with(formatted("Chapter %d:", campaign.targetChapter))) << stage;
    tap("btn_close");
    // The draw stands in the last row, and the list has to be intact after the return from the
    // campaign.
    tap(row("listItems", rowCount("listItems") - 1, "btn_bg"));
    EXPECT_TRUE(isOpen(kUiDrawCardMainPanel));
}

TEST_F(HandBookJourney, TheWaysToPiecesCanBeOpenedAgainAfterTheyHaveLedAway)
{
    tap("btn_prop");
    tap("btn_tab_piece");
    tap("page_item,btn_getway");
    openPanel(&UiHandBookItemGetWayPanel::setPieceType, 101);
    tap(row("listItems", 0, "btn_bg"));
    EXPECT_TRUE(isOpen(kUiDuplicateMainPanel));
    tap("btn_close");
    // The panel has led away once and is asked for again from the same page; its rows must take
    // taps as before.
    tap("page_item,btn_getway");
    EXPECT_TRUE(canTap(row("listItems", rowCount("listItems") - 1, "btn_bg")));
}

/// The ways to a thing lead into the campaign, and from there to windows that lie open below it.
TEST_F(HandBookJourney, AButtonLeadsToItsWindowAlsoWhenThatLiesOpenFurtherDown)
{
    using Taps = std::vector<std::string>;
    const std::string firstWay = row("listItems", 0, "btn_bg");
    const Taps toHero { "btn_hero", "listView,=Alden Marsh", "btn_hequip" };
    const Taps toHisMare { "equipitem_2", "btn_strength_tip" };
    const Taps toMareInBag { "btn_horse", "btn_property", "txt_country_mility" };
    const Taps toHerStage { "btn_iadvance", "btn_getway", firstWay }; // of the first chapter
    const Taps fromTagToStage { "node_building_tag", "node_tag_1", "layout_bar_hero_0", firstWay };
    const Taps fromBookToStage { "btn_hero", "btn_showbook", "list_items,=Alden Marsh", "btn_getway", firstWay };
    // Each way is a chain of taps that ends with the target window already on the stack. The
    // button must then bring that window to the top with its new subject. For example, two ways
    // begin in the tag panel and return to it but expect different banners, Sunmere and Thornvale,
    // so it can't just reappear as it was.
    const struct {
        std::vector<Taps> way;
        std::string button;
        int opens;
        std::string label, shows;
    } cases[] = {
        { { { "btn_equip" }, toMareInBag, { "btn_lvlup" }, toHerStage }, "btn_equip", kUiItemOperatePanel,
            "node_introduce,txt_name", "Grey mare" },
        { { fromBookToStage, { "btn_equip" } }, "btn_showbook", kUiShowBookPanel, "txt_item", "Dawnbreaker" },
        { { toHero, toHisMare, toHerStage, { "btn_equip" }, toMareInBag }, "btn_lvlup", kUiItemLevelUpPanel, "txt_name",
            "Grey mare +1" },
        { { toHero, toHisMare, toHerStage, { "btn_equip" }, toMareInBag }, "btn_advance", kUiItemLevelUpPanel,
            "txt_name", "Grey mare +1" },
        { { toHero, { "btn_hheroinfo", "btn_follower", "layout_bar_hero_0", firstWay, "btn_equip", "btn_homor" } },
            "node_introduce,btn_equip", kUiHeroOperatePanel, "txt_hero_name", "Sela Wynn (Noble +1)" },
        { { fromTagToStage, { "btn_equip", "node_introduce,btn_equip", "btn_hheroinfo" } }, "btn_follower",
            kUiHeroTagPanel, "node_tag_4,tag_name", "Banner of Sunmere" },
        { { fromTagToStage, { "btn_equip", "btn_showbook", "btn_hero" } }, "btn_follower", kUiHeroTagPanel,
            "node_tag_4,tag_name", "Banner of Thornvale" },
        { { fromTagToStage, { "btn_equip", "btn_showbook", "btn_hero", "list_items,=Alden Marsh" } }, "btn_getway",
            kUiHandBookHeroGetWayPanel, "txt_name", "Alden Marsh" },
        { { fromBookToStage, { "btn_equip", "node_introduce,btn_equip", "btn_hheroinfo", "btn_follower" } },
            "layout_bar_hero_1", kUiHandBookHeroGetWayPanel, "txt_name", "Sela Wynn" },
    };
    const auto follow = [this](const std::vector<Taps>& way) {
        for (const Taps& taps : way)
            for (const std::string& name : taps)
                tap(name);
    };
    // Gives Alden Marsh the horse in row 9 once, before the cases, because the ways through
    // toHisMare start from his equipment and need it there.
    follow({ toHero, { "btn_equip_ma", row("list_items", 9), "btn_close", "btn_close" } });
    const UiManager& panels = *UiManager::getInstance();
    for (const auto& [way, button, opens, label, shows] : cases) {
        SCOPED_TRACE(button + " to " + std::to_string(opens));
        follow(way);
        ASSERT_TRUE(panels.isUiInStack(opens)) << "or nothing is tried here";
        tap(button);
        EXPECT_EQ(panels.getTopUiKindInStack(), opens);
        EXPECT_EQ(text(label), shows);
        // Closes the windows one by one, nine at most, so that one that stays open can't hang the
        // test. Each list of ways uncovered meanwhile must still have rows, and at the end the
        // main screen must take taps again.
        for (int windows = 0; !panels.isUiStackEmpty() && windows < 9; ++windows) {
            EXPECT_TRUE(!isOpen(kUiHandBookHeroGetWayPanel) || rowCount("listItems") > 0) << "it came back empty";
            tap("btn_close");
        }
        EXPECT_TRUE(canTap("btn_mission"));
    }
}

/// The stages that the table names for a thing, against what they bring.
template <class Type> static void expectThatStagesBring(AwardType kind)
{
    // Checks one direction only: a stage named for a thing must bring it, but a stage that brings
    // a thing without being named goes unnoticed. A missing stage ends this helper, not the test
    // that calls it.
    for (const Type& type : sample::readTable<Type>())
        for (const DropPieceDuplicateInfo& drop : type.dropStageId) {
            const auto* stage = findConfig<DuplicateConfig>(drop.chapter, drop.stage);
            ASSERT_TRUE(stage) << type.name;
            const std::vector<AwardTriple> brought = awardsOfRow(stage->mainStageAwardID);
            EXPECT_TRUE(std::ranges::any_of(
                brought, [&](const AwardTriple& award) { return award.type == kind && award.awardId == type.id; }))
                << type.name << ": " << drop.chapter << '-' << drop.stage;
        }
}

/// The same for a shop, which sells the whole thing or parts of it.
template <class Shop, class Type> static void expectThatShopSells(int station, AwardType whole)
{
    const std::vector<Shop> goods = sample::readTable<Shop>();
    for (const Type& type : sample::readTable<Type>()) {
        // The award kind of the parts is taken to be the number right after that of the whole.
        const bool isSold = std::ranges::any_of(goods, [&](const Shop& row) {
            return row.goodsParam == type.id && (row.goodsType == whole || row.goodsType == whole + 1);
        });
        // Holds in both directions: a named shop must sell the thing, and a shop that sells it
        // must be named.
        EXPECT_EQ(isSold, std::ranges::count(type.dropStation, station) > 0) << type.name << ", shop " << station;
    }
}

TEST_F(HandBookJourney, EachStageAndShopBringsWhatTheWaysPromise)
{
    static constexpr int kHonourShop = 2, kGuildShop = 3;
    expectThatStagesBring<HeroConfig>(kAwardSoul);
    expectThatStagesBring<ItemConfig>(kAwardItem);
    expectThatShopSells<MallHornorConfig, HeroConfig>(kHonourShop, kAwardHero);
    expectThatShopSells<MallHornorConfig, ItemConfig>(kHonourShop, kAwardItem);
    expectThatShopSells<MallGuildConfig, HeroConfig>(kGuildShop, kAwardHero);
    expectThatShopSells<MallGuildConfig, ItemConfig>(kGuildShop, kAwardItem);
}

TEST_F(HandBookJourney, ListsOpenStagesThenExhaustedOnesThenTheRestThenShops)
{
    // The last two numbers of a stage entry are chapter and stage. So 1_1_2 is this stage, whose
    // ten passes are now used up, hence (0/10). 1_1_5 is open with (9/10) and comes first although
    // the table names it last, and 1_5_1 in chapter 5 is locked.
    DuplicateProcessor::sharedDuplicateProcessor()->chapters[0].stages[1].passes = 10;
    table("item.csv",
        "Type,Icon,Name,Degree,Star,Needs,DropStation,DropStageId\n"
        "101,item_101,Sword,1,1,10,3|0|1,1_5_1|1_1_2|0|1_1_5\n102,item_102,Blade,1,3,10,,\n");
    openPanel(&UiHandBookItemGetWayPanel::setPieceType, 101);
    look();
    const char* const expected[] = { "(9/10)", "(0/10)", "(locked)", "", "Guild shop", "Common shop" };
    ASSERT_EQ(rowCount("listItems"), std::ssize(expected));
    // The empty entry matches any text, so the row count is what holds row 3 to its place.
    for (int i = 0; i < std::ssize(expected); ++i)
        EXPECT_TRUE(text(row("listItems", i, i < 4 ? "Text_1" : "Text_drop_station")).ends_with(expected[i])) << i;
    // An exhausted stage can still be tapped, a locked one can't.
    EXPECT_TRUE(isEnabled(row("listItems", 1, "btn_bg")) && !isEnabled(row("listItems", 2, "btn_bg")));
    EXPECT_FALSE(isShown("txt_has_piece") || isShown("txt_no_get_way"));

    openPanel(&UiHandBookItemGetWayPanel::setPieceType, 102);
    EXPECT_TRUE(isShown("txt_has_piece") && isShown("txt_no_get_way"));

    // After item 102, which names no stage or shop, the list must be filled again. Row 4 then
    // leads to the guild tab of the shop, whose disabled button marks it as the open one.
    openPanel(&UiHandBookItemGetWayPanel::setPieceType, 101);
    tap(row("listItems", 4, "btn_bg"));
    EXPECT_TRUE(isOpen(kUiShopPanel) && !isEnabled("btn_tab_guild"));
}
