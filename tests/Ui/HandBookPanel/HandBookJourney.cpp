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
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "sample/server/Tables.h"
#include "tests/support/Journey.h"

using HandBookJourney = Journey;

TEST_F(HandBookJourney, KeepsItsTabUnlessItsButtonClosedIt)
{
    open(kUiHandBookPanel);
    EXPECT_TRUE(isShown("page_hero") && isShown("img_tip_hero"));
    tap("btn_item");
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
    const std::string stage = text(row("listItems", 0, "Text_1"));
    tap(row("listItems", 0, "btn_bg"));
    EXPECT_TRUE(isOpen(kUiDuplicateMainPanel));
    const DuplicateProcessor& campaign = *DuplicateProcessor::sharedDuplicateProcessor();
    EXPECT_TRUE(stage.starts_with(formatted("Chapter %d:", campaign.targetChapter))) << stage;
    tap("btn_close");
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
    tap("page_item,btn_getway");
    EXPECT_TRUE(canTap(row("listItems", rowCount("listItems") - 1, "btn_bg")));
}

/// The stages that the table names for a thing, against what they bring.
template <class Type> static void expectThatStagesBring(AwardType kind)
{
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
        const bool isSold = std::ranges::any_of(goods, [&](const Shop& row) {
            return row.goodsParam == type.id && (row.goodsType == whole || row.goodsType == whole + 1);
        });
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
    DuplicateProcessor::sharedDuplicateProcessor()->chapters[0].stages[1].passes = 10;
    table("item.csv",
        "Type,Icon,Name,Degree,Star,Needs,DropStation,DropStageId\n"
        "101,item_101,Sword,1,1,10,3|0|1,1_5_1|1_1_2|0|1_1_5\n102,item_102,Blade,1,3,10,,\n");
    openPanel(&UiHandBookItemGetWayPanel::setPieceType, 101);
    look();
    const char* const expected[] = { "(9/10)", "(0/10)", "(locked)", "", "Guild shop", "Common shop" };
    ASSERT_EQ(rowCount("listItems"), std::ssize(expected));
    for (int i = 0; i < std::ssize(expected); ++i)
        EXPECT_TRUE(text(row("listItems", i, i < 4 ? "Text_1" : "Text_drop_station")).ends_with(expected[i])) << i;
    EXPECT_TRUE(isEnabled(row("listItems", 1, "btn_bg")) && !isEnabled(row("listItems", 2, "btn_bg")));
    EXPECT_FALSE(isShown("txt_has_piece") || isShown("txt_no_get_way"));

    openPanel(&UiHandBookItemGetWayPanel::setPieceType, 102);
    EXPECT_TRUE(isShown("txt_has_piece") && isShown("txt_no_get_way"));

    openPanel(&UiHandBookItemGetWayPanel::setPieceType, 101);
    tap(row("listItems", 4, "btn_bg"));
    EXPECT_TRUE(isOpen(kUiShopPanel) && !isEnabled("btn_tab_guild"));
}
