/*
 * Checks the rules and pages of the exchanges one by one against small tables written for the
 * purpose. The fixture puts the tables in place, hands the bags a list of cards as if the server
 * had sent it, and opens a tab without the journey's taps. The tests then look at the order of
 * lists, refusal codes, refunds and prices, and at the exact numbers of each request sent. Answers
 * are fed in by hand, so nothing changes after a request unless the test says so.
 */
#include "Game/Data/AdaptOptions.h"
#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/ChangeCardPanel/CompositePages.h"
#include "Game/Ui/ChangeCardPanel/DeLevelPages.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/UiChangeVipPropComponent.h"
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardPage.h"
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardSelectPanel.h"
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardSelectSingleItem.h"
#include "Game/Ui/ChangeCardPanel/UiHeroDeGradeCardPage.h"
#include "Game/Ui/ChangeCardPanel/UiItemChangeCardPage.h"
#include "Game/Ui/ChangeCardPanel/UiMilitaryPanel.h"
#include "Game/Ui/Screen.h"
#include "tests/support/UiTest.h"

namespace {

using Ids = std::vector<int>;
using Choice = UiHeroChangeCardSelectPanel;

// The rows differ in just the columns the rules look at: 18 cannot be changed, 19 is a gold card
// without Vip, and 14 counts its experience at half. Type 99 is left out on purpose and stands for
// a card without a row. Experience comes back as 33 and 32, worth 100 and 30, and not as 31.
constexpr const char* kHeroes = R"(Type,Name,ClientIcon,Star,Degree,Breed,Vip,Appear,Change,OutExp,ConsumeRate
12,Bronze,hero_101,2,3,0,0,1,1,0,1
13,Silver,hero_101,3,4,0,0,1,1,0,1
14,Gold,hero_101,4,5,0,1,1,1,0,0.5
17,Other gold,hero_101,4,5,0,1,1,1,0,1
16,Third gold,hero_101,4,5,0,1,1,1,0,1
18,Unchanging,hero_101,4,5,0,1,1,0,0,1
19,Plain gold,hero_101,4,5,0,0,1,1,0,1
20,Material,hero_101,4,3,2,0,0,0,0,1
31,Old page,hero_101,4,1,1,0,0,0,7,1
32,Page,hero_101,4,1,1,0,0,0,30,1
33,Book,hero_101,4,3,1,0,0,0,100,1
)";
// 32 and 33 are worth as much as the hero cards of the same number, so one set of refund cases
// serves both bags.
constexpr const char* kItems = R"(Type,Name,Icon,Genre,Star,Degree,Breed,Vip,Appear,Change,OutExp,ConsumeRate
12,Bronze,item_101,1,2,3,0,0,1,1,0,1
13,Silver,item_101,1,3,4,0,0,1,1,0,1
14,Gold,item_101,1,4,5,0,1,1,1,0,1
32,Grit,item_101,1,4,1,1,0,0,0,30,1
33,Stone,item_101,1,4,3,1,0,0,0,100,1
)";
// A card goes back to the Level of the grade below its own: 3 from grade 2 and 5 from grade 3.
// From grade 1 it goes back to level 1. The tests at the edge of a de-level depend on these
// numbers.
constexpr const char* kGrades = "Grade,Level,Degrade,ConsumeTotal\n1,3,0,0\n2,5,40,2\n3,9,60,6\n";
// The totals are experience summed up from level 1, so a refund is the difference of two rows.
// There is no row for level 7, which one case relies on.
constexpr const char* kLevels = "Level,ConsumeTotal\n1,0\n2,20\n3,100\n4,350\n5,601\n6,20601\n";

class ExchangeTest : public UiTest {
protected:
    // The tables are written before the processor and the bags are set up, and the gold is set
    // last, so that init() cannot overwrite it.
    ExchangeTest()
    {
        table("hero.csv", kHeroes);
        table("item.csv", kItems);
        for (const char* file : { "herograde.csv", "itemgrade.csv" })
            table(file, kGrades);
        for (const char* file : { "herolevel.csv", "itemlevel.csv" })
            table(file, kLevels);
        std::map<int, int> constants { { 37, 4 }, { 40, 100 }, { 43, 2 }, { 49, 11 }, { 50, 22 }, { 51, 33 },
            { 55, 100 }, { 56, 2 } };
        std::string rows = "Type,Value\n";
        // Asking the map for a type it lacks adds a 0, so each type up to 56 gets a row and only
        // those listed above differ from zero.
        for (int type = 1; type <= 56; ++type)
            rows += formatted("%d,%d\n", type, constants[type]);
        table("initvalue.csv", rows);
        PlayerProcessor::sharedPlayerProcessor()->init();
        heroBag().init();
        itemBag().init();
        setGold(1000);
    }

    // Writes the number directly and announces nothing, so a page is opened or refreshed after
    // this, not before.
    static void setGold(int gold) { PlayerProcessor::sharedPlayerProcessor()->attributes.gold = gold; }
    /// Their ids count from 1.
    void holdHeroes(std::vector<HeroEntry> heroes)
    {
        for (int id = 1; HeroEntry & hero : heroes)
            hero.heroId = id++;
        // The list takes the place of the one before it, so a test can hold new cards under the
        // same ids.
        receiveList(36, heroes);
    }
    void holdItems(std::vector<ItemEntry> items)
    {
        for (int id = 1; ItemEntry & item : items)
            item.itemId = id++;
        receiveList(71, items);
    }
    // The id stays unset until holdHeroes() numbers the cards by their place, which is why the
    // expected lists below are places in the braces.
    static HeroEntry hero(int type, int grade, int level = 1, int isLocked = 0, int state = kHeroFree)
    {
        return { .heroType = type, .grade = grade, .level = level, .state = state, .isLocked = isLocked };
    }
    static ItemEntry item(int type, int grade, int level = 1, int isLocked = 0, int wearer = 0)
    {
        return { .itemType = type, .grade = grade, .level = level, .heroId = wearer, .isLocked = isLocked };
    }
    UiMilitaryPanel& openTab(int tab)
    {
        auto* panel = open<UiMilitaryPanel>(kUiMilitaryPanel);
        panel->onClickedTab(tab);
        // Drops what opening the panel caused, so that tips and requests checked later come from
        // the test's own steps.
        forget();
        return *panel;
    }
};

TEST_F(ExchangeTest, TheMoneyKeepsAwayFromANotch)
{
    open(kUiMilitaryPanel);
    // The place without a notch is measured first, so the test needs only the shift of 60 and not
    // the layout's own numbers.
    const float place = middleOf("node_RC").x;
    popPanel();
    file("config/adaptinfo.ini", "[Android]\nwhRatio=1\n");
    AdaptOptions::GetInst()->Reload();
    open(kUiMilitaryPanel);
    EXPECT_EQ(middleOf("node_RC").x, place - 60);
    AdaptOptions::GetInst()->Destroy(); // the next test reads the sample's
}

TEST_F(ExchangeTest, EachPageListsItsOwnHeroes)
{
    HeroEntry lent = hero(14, 2, 4);
    // The lent hero has id 8, which must be missing from each of the six lists.
    lent.supportId = 3;
    holdHeroes({ hero(12, 1), hero(13, 5, 1, 1), hero(13, 6), hero(14, 5), hero(14, 6), hero(20, 2, 4), hero(33, 1),
        lent, hero(13, 2, 5), hero(99, 2) });
    // Grade 6 divides the two change lists: hero 4 is in the first and hero 5, of the same type at
    // grade 6, in the second. The locked hero 2 is listed, but last.
    EXPECT_EQ(listHeroesToChange(false), Ids({ 4, 9, 2 }));
    EXPECT_EQ(listHeroesToChange(true), Ids({ 5 }));
    EXPECT_EQ(listHeroesToCombine(3), Ids({ 1, 6 }));
    EXPECT_EQ(listHeroesToCombine(4), Ids({ 9, 3, 2 }));
    EXPECT_EQ(listHeroesToDeLevel(), Ids({ 9, 6, 5, 4, 3, 2, 7, 1 }));
    // Here 6 is a material, refused with code 6, and 1 is at grade 1, refused with code 5, so 6
    // comes first. Hero 10 has no row in the table and still appears in this list.
    EXPECT_EQ(listHeroesToDegrade(), Ids({ 5, 4, 9, 3, 10, 7, 6, 1, 2 })) << "the refused ones by falling code";
}

TEST_F(ExchangeTest, EachPageListsItsOwnItems)
{
    holdItems({ item(12, 1), item(13, 5), item(13, 6), item(14, 5, 1, 0, 7), item(14, 6), item(33, 1),
        item(13, 1, 2, 1), item(13, 1, 2), item(13, 2, 3) });
    // The worn item 4 comes last although its degree is the highest.
    EXPECT_EQ(listItemsToChange(kLowChange), Ids({ 2, 9, 8, 7, 4 }));
    EXPECT_EQ(listItemsToChange(kHighChange), Ids({ 5 }));
    EXPECT_EQ(listItemsToCombine(3), Ids({ 1 }));
    EXPECT_EQ(listItemsToCombine(4), Ids({ 8, 9, 2, 3, 7 }));
    EXPECT_EQ(listItemsToDeLevel(), Ids({ 8, 7, 4, 5, 3, 2, 1, 6, 9 }));
    // The worn item 4 and the locked item 7 are left out altogether, while the same list for
    // heroes keeps its locked hero at the end.
    EXPECT_EQ(listItemsToDegrade(), Ids({ 5, 3, 2, 9, 8, 1, 6 }));
}

TEST_F(ExchangeTest, ACardThatTheTableLacksCannotBeGivenBackAsAnother)
{
    holdHeroes({ hero(14, 2), hero(99, 2) });
    openTab(UiMilitaryPanel::kHeroDegradeTab);
    step(0.2);
    // The list of ids may contain the card without a row, but the page must not make a cell for
    // it.
    EXPECT_EQ(shownOf({ "hero_0", "hero_1" }), "hero_0");
    holdItems({ item(14, 2), item(99, 2) });
    openTab(UiMilitaryPanel::kItemDegradeTab);
    EXPECT_EQ(shownOf({ "item_0", "item_1" }), "item_0");
}

TEST_F(ExchangeTest, EachPageRefusesInItsOwnOrder)
{
    // Many of the cards break more than one rule, so the code tells which rule is looked at first.
    // A hero at grade 1 who is also locked is refused for his grade. A tip of 0 means that none is
    // expected.
    const struct {
        int (*check)(int, bool);
        HeroEntry card;
        int code, tip;
    } heroes[] = {
        { checkHeroToDeLevel, hero(13, 2, 3, 1), 5, 1276 },
        { checkHeroToDeLevel, hero(13, 3, 4), 0, 0 }, // below his target
        { checkHeroToDeLevel, hero(13, 1, 2, 1, kHeroMoving), 1, 733 },
        { checkHeroToDegrade, hero(13, 1, 1, 1), 5, 1281 },
        { checkHeroToDegrade, hero(20, 2, 1, 1), 6, 1573 },
        { checkHeroToDegrade, hero(13, 2, 1, 0, kHeroMoving), 2, 735 },
        { checkHeroToCombine, hero(13, 3, 1, 1), 1024, 725 },
        { checkHeroToCombine, hero(13, 2), 0, 0 },
    };
    for (const auto& [check, card, code, tip] : heroes) {
        // One card is held at a time, so it always has id 1.
        holdHeroes({ card });
        forget();
        EXPECT_EQ(check(1, true), code);
        EXPECT_EQ(lastTip(), tip ? gameText(tip) : "");
    }
    const struct {
        int (*check)(int, bool);
        ItemEntry card;
        int code, tip;
    } items[] = {
        { checkItemToDeLevel, item(13, 1, 1, 1, 7), 1, 496 },
        { checkItemToDeLevel, item(13, 1, 1), 3, 1279 },
        { checkItemToDeLevel, item(13, 1, 2), 0, 0 },
        { checkItemToDeLevel, item(13, 3, 4), 4, 1298 },
        { checkItemToDegrade, item(13, 1, 1, 1), 3, 1283 },
        { checkItemToDegrade, item(13, 2, 1, 0, 7), 2, 497 },
        { checkItemToCombine, item(13, 2, 1, 1), 1024, 1328 },
    };
    for (const auto& [check, card, code, tip] : items) {
        holdItems({ card });
        forget();
        EXPECT_EQ(check(1, true), code);
        EXPECT_EQ(lastTip(), tip ? gameText(tip) : "");
    }
}

TEST_F(ExchangeTest, ExperienceComesBackAsCards)
{
    // The experience is the total of the card's level less that of its target level, plus what it
    // holds towards the next. Grade 2 at level 4 gives 350 - 100 = 250: two cards of 100, one of
    // 30 for the rest of 50, and one more for the last 20. The prices fit one gold for each full
    // 100, but at least 2.
    const struct {
        int type, grade, level, held;
        int experience, price;
        std::vector<CardStack> cards;
    } cases[] = {
        { 13, 2, 4, 0, 250, 2, { { 33, 2 }, { 32, 2 } } }, // the rest of 20 is one more
        { 13, 2, 4, 50, 300, 3, { { 33, 3 } } }, { 13, 2, 4, 51, 301, 3, { { 33, 3 }, { 32, 1 } } },
        { 13, 1, 2, 0, 20, 2, {} }, { 13, 3, 4, 0, -251, 2, {} },
        { 14, 2, 5, 0, 250, 2, { { 33, 2 }, { 32, 2 } } }, // half of 501
        { 13, 2, 7, 9, 0, 2, {} }, // a level without a row
    };
    for (const auto& [type, grade, level, held, experience, price, cards] : cases) {
        SCOPED_TRACE(experience);
        holdHeroes({ { .heroType = type, .grade = grade, .level = level, .experience = held } });
        holdItems({ { .itemType = type, .grade = grade, .level = level, .experience = held } });
        // Item 14 has a rate of 1 and would give the full 501, so for this type the hero is
        // checked twice and the item left out.
        for (const LevelRefund& refund : { refundOfHero(1), type == 14 ? refundOfHero(1) : refundOfItem(1) }) {
            EXPECT_EQ(std::pair(refund.experience, refund.price), std::pair(experience, price));
            EXPECT_EQ(refund.cards, cards);
        }
    }
}

TEST_F(ExchangeTest, NothingIsSentThatWouldOverfillABagOrCannotBePaid)
{
    UiMilitaryPanel& panel = openTab(0);
    // mostHeld is the largest bag with which the request still goes out. For items the two rows
    // agree: 385 and four cards make 389, and so do 386, two copies and the item itself.
    const struct {
        int tab, request, mostHeld, fullText, price;
    } cases[] = {
        { UiMilitaryPanel::kHeroDeLevelTab, 18, 285, 97, 2 }, // four cards come back
        { UiMilitaryPanel::kHeroDegradeTab, 17, 289, 97, 40 }, { UiMilitaryPanel::kItemDeLevelTab, 68, 385, 98, 2 },
        { UiMilitaryPanel::kItemDegradeTab, 67, 386, 98, 40 }, // two copies, and the item counts too
    };
    for (const auto& [tab, request, mostHeld, fullText, price] : cases) {
        SCOPED_TRACE(tab);
        const bool isHero = tab < UiMilitaryPanel::kItemLowChangeTab;
        // Three rounds: one card too many and no gold, where the tip must be about room, so that
        // is checked before the price; then one gold short; then just enough, where the request is
        // sent.
        for (const auto& [held, gold, tip] : { std::tuple(mostHeld + 1, 0, fullText),
                 std::tuple(mostHeld, price - 1, 19), std::tuple(mostHeld, price, 0) }) {
            isHero ? holdHeroes(std::vector(held, hero(13, 2, 4))) : holdItems(std::vector(held, item(13, 2, 4)));
            setGold(gold);
            panel.onClickedTab(tab);
            step(1);
            forget();
            tap(row("list_heros", 0, isHero ? "hero_0" : "item_0"));
            tap("btn_ok");
            EXPECT_EQ(lastTip(), tip ? gameText(tip) : "");
            EXPECT_EQ(sentCount(request), tip ? 0 : 1);
            // No answer is fed in, so the wait that a request starts is ended by hand before the
            // next round.
            endWait();
        }
    }
}

// The first hero fills the page with 250 experience in two stacks. The second stands at level 4
// below a target of 5, so his refund is negative and each of those parts must be hidden again.
TEST_F(ExchangeTest, AHeroBelowHisTargetLevelShowsNothingOfTheHeroBefore)
{
    holdHeroes({ hero(13, 2, 4), hero(14, 3, 4) });
    UiHeroDeLevelCardPage& page = *openTab(UiMilitaryPanel::kHeroDeLevelTab).m_pHeroDeLevelPage;
    page.setSrcHeroID(1);
    EXPECT_TRUE(isShown("desCard") && isShown("exp_item_1"));
    page.setSrcHeroID(2);
    EXPECT_FALSE(isShown("desCard") || isShown("txt_delevel_desc") || isShown("exp_item_0"));
    tap("btn_ok");
    EXPECT_EQ(lastTip(), gameText(1276));
}

TEST_F(ExchangeTest, ADegradeToTheFirstGradeEmptiesThePageWhateverComesBetween)
{
    // The material 3*2*5 is shown as Material X5: herodegree.csv turns the 3 into type 20, and the
    // 5 is the number of cards.
    table("heromaterial.csv", "Degree,Base1,Self1\n4,3*2*5,0\n");
    table("herodegree.csv", "HeroDegree,MaterialType\n2,12\n3,20\n");
    holdHeroes({ hero(13, 2) });
    openTab(UiMilitaryPanel::kHeroDegradeTab).m_pHeroDegradePage->setSrcHeroID(1);
    EXPECT_EQ(text("holder_0,txt_recname"), "Material X5");
    EXPECT_EQ(text("holder_0,txt_level"), "3");
    holdHeroes({ hero(13, 1) });
    // The hero has already arrived at grade 1 when the gold changes, so the page is refreshed with
    // nothing left to give back before the answer to its own request comes.
    post(kEconomyChanged);
    post(kHeroDegradeAnswered, nullptr);
    EXPECT_TRUE(isShown("node_blank_page"));
}

TEST_F(ExchangeTest, ACompositeHasAsManySlotsAsTheTableSays)
{
    holdHeroes(std::vector(5, hero(12, 1, 5)));
    UiHeroCompositeCardPage& page = *openTab(UiMilitaryPanel::kHeroCompositeTab).m_pHeroCompositePage;
    EXPECT_TRUE(isShown("hero_item_3") && !isShown("hero_item_4"));
    // The fifth hero, 4, is one too many for the four slots and is refused with a tip.
    for (const int id : { 5, 2, 3, 1, 4 })
        page.onSelectHero(id);
    EXPECT_EQ(lastTip(), "You can choose 4 heroes");
    EXPECT_EQ(text("hero_item_0,hero_card,txt_level"), "5");
    tap("btn_ok");
    // The ids are sent in the order they were chosen, not sorted, and the place that has no hero
    // is filled with 0.
    EXPECT_EQ((sent<std::array<int32_t, 7>>(21)), (std::array { 21, 5, 2, 3, 1, 0, 3 }));
}

TEST_F(ExchangeTest, WhatACompositeUsedUpLeavesItsPlacesBeforeTheNewItemArrives)
{
    holdItems({ item(12, 1), item(12, 1), item(12, 1) });
    UiItemCompositePage& page = *openTab(UiMilitaryPanel::kItemCompositeTab).m_pItemCompositePage;
    page.selectEquipItem(1);
    page.selectEquipItem(2);
    EXPECT_EQ(countShown("img_del"), 2);
    tap("btn_ok");
    // The answer comes before the news of the used items, and the places must be empty at once. No
    // new item is ever delivered here, so the page cannot be waiting for it.
    receive(S2CCommonResult { .requestId = 71, .result = 0, .extra = 4 });
    EXPECT_EQ(countShown("img_del"), 0);
    for (const int used : { 1, 2 })
        receive(S2CItemEntry { .id = 74, .item = { .itemId = used } });
    EXPECT_EQ(page.getSelectItemById(1), nullptr) << "it must not be offered again";
    EXPECT_NE(page.getSelectItemById(3), nullptr);
}

TEST_F(ExchangeTest, TheTabsAreTheTablesOpenRows)
{
    std::string rows = "MilitaryID,MilitaryType,MilitaryName,IsOpen\n";
    // Of the first fourteen rows only 7 is open, a hero tab, so all the item tabs are closed.
    for (int id = 1; id <= 14; ++id)
        rows += formatted("%d,%d,Tab,%d\n", id, id <= 7 ? 1 : 2, id == 7 ? 1 : 0);
    table("military.csv", rows + "15,1,Odd,1\n");
    auto* panel = open<UiMilitaryPanel>(kUiMilitaryPanel);
    // The two rows are 7 and the added 15. For 15 there is no page, so tapping it must show an
    // empty panel and do no harm.
    EXPECT_EQ(rowCount("listview"), 2);
    EXPECT_TRUE(panel->m_pHeroDegradePage && !panel->m_pHeroChangePage);
    tapText("Odd");
    EXPECT_EQ(countShown("list_heros"), 0);
    tapText("Equipment");
    EXPECT_EQ(rowCount("listview"), 0);
    tap("btn_close");
    EXPECT_FALSE(panel->m_pHeroDegradePage);
}

// --- The cost

TEST_F(ExchangeTest, TheCostLineJudgesWhatItLastFoundInTheTable)
{
    // The one row has two prices for a hero of degree 5 with Vip: 1000 gold, or two of prop 1031.
    // The last argument of refreshInfo() picks between them, 0 for the first and 1 for the second.
    table("militaryconsume.csv",
        "ConfigID,Style,Degree,VIP,ConsumeParam,ConsumeCount,ConsumeParam2,ConsumeCount2\n1,1,5,1,1,1000,1031,2\n");
    auto* cost = makeCell<UiChangeVipPropComponent>();
    cost->refreshInfo(kAwardHero, 14, -1, 0);
    EXPECT_FALSE(cost->checkErr());
    setGold(999);
    // The displayed price changes with the type, but the check does not follow it: 999 would cover
    // all three, yet checkErr() still compares with the 1000 found before.
    for (const auto& [type, price] : { std::pair(12, "33"), std::pair(13, "11"), std::pair(14, "22") }) {
        cost->refreshGoldConsumeNew(type);
        EXPECT_EQ(text("txt_prop_cost"), price);
    }
    EXPECT_TRUE(cost->checkErr());
    EXPECT_EQ(lastTip(), gameText(1529));

    cost->refreshInfo(kAwardHero, 14, -1, 1);
    EXPECT_EQ(text("txt_prop_cost") + "/" + text("txt_prop_total"), "2/0");
    // Without a row there is no price to show, and nothing that could be lacking.
    cost->refreshInfo(kAwardItem, 14, -1, 0); // no row
    EXPECT_FALSE(isShown("txt_prop_cost") || cost->checkErr());
}

TEST_F(ExchangeTest, TheTicketLineShowsOnlyTheTicketsOfThisExchange)
{
    table("propchange.csv", "Type,Genre,Vip1,Vip2\n1031,3,0,1\n1032,3,1,1\n");
    auto* cost = makeCell<UiChangeVipPropComponent>();
    // 14 and 17 both have Vip 1, so row 1032 applies and one ticket of none held is shown. Without
    // a target, or between two heroes without Vip, there is no icon. An empty line stands for a
    // hidden text.
    const struct {
        int source, target;
        bool hasIcon;
        std::string line;
    } cases[] = { { 14, 17, true, "1/0" }, { 14, -1, false, "" }, { 14, 19, true, "..." }, { 19, 13, false, "" } };
    for (const auto& [source, target, hasIcon, line] : cases) {
        cost->refreshInfo(kAwardHero, source, target, 0);
        EXPECT_EQ(isShown("img_change_vip_prop"), hasIcon) << target;
        EXPECT_EQ(isShown("txt_vip_prop") ? text("txt_vip_prop") : "", line) << target;
    }
}

TEST_F(ExchangeTest, AChangeNeedsItsTicketAndAsksBeforeALowerClass)
{
    table("propchange.csv", "Type,Genre,Vip1,Vip2\n1031,3,1,1\n");
    holdHeroes({ hero(14, 1) });
    UiHeroChangeCardPage& page = *openTab(UiMilitaryPanel::kHeroChangeTab).m_pHeroChangePage;
    tap(row("list_heros", 0, "hero_0"));
    page.selectHero(17, 1, 1);
    tap("btn_ok");
    EXPECT_EQ(lastTip(), gameText(1348));

    // 17 needed a ticket that is not held. 19 has Vip 0, a lower class than the source, so no
    // ticket stops the change, but the player is asked first.
    page.clearAll();
    page.selectHero(19, 1, 1);
    tap("btn_ok");
    step(1);
    EXPECT_EQ(sentCount(19), 0);
    tap("btn_sure");
    // The two 19s differ: the first is the request and the last the hero type wanted, with the id
    // of the hero between them.
    EXPECT_EQ((sent<std::array<int32_t, 3>>(19)), (std::array { 19, 1, 19 }));
    receive(S2CCommonResult { .requestId = 19, .result = 1 });
    EXPECT_EQ(lastTip(), gameText(723));
    EXPECT_FALSE(isWaiting());
}

TEST_F(ExchangeTest, AHighChangeAsksBeforeALowerClassAndKeepsItsChoiceWhenItFails)
{
    // A table without rows sets no price, so the cost cannot stop the change before the question
    // is asked.
    table("militaryconsume.csv", "ConfigID\n");
    holdItems({ item(14, 6) });
    UiItemChangeCardPage& page = *openTab(UiMilitaryPanel::kItemHighChangeTab).m_pItemHighChangePage;
    tap(row("list_heros", 0, "item_0"));
    page.setTargetItemType(13);
    tap("btn_ok");
    step(1);
    EXPECT_EQ(sentCount(70), 0);
    tap("btn_sure");
    EXPECT_EQ((sent<std::array<int32_t, 3>>(70)), (std::array { 70, 1, 13 }));
    const S2CCommonAwardExtAllList refusal { .result = 1 };
    post(kItemHighChangeAnswered, &refusal);
    EXPECT_EQ(lastTip(), "error change item");
    // The right side stays filled after the failure, so the player can try again without choosing
    // anew.
    EXPECT_TRUE(isShown("node_right"));
}

TEST_F(ExchangeTest, TargetsGoByChangeWeightAndByClass)
{
    // 1031 is a ticket for heroes that leads from Vip 0 to Vip 1. The second row leads to Vip 2,
    // which no card in the tables has.
    table("propchange.csv", "Type,Genre,Vip1,Vip2\n1031,3,0,1\n1032,5,0,2\n");
    Ids heroes { 19, 17, 12, 14 }, items { 14, 13, 12 };
    sortHeroTypesByVip(heroes);
    // By class alone the Vip heroes come first, and within a class the higher type. By weight the
    // order within a class is the other way round.
    EXPECT_EQ(heroes, Ids({ 17, 14, 19, 12 }));
    sortByChangeWeight(kAwardHero, 0, heroes);
    EXPECT_EQ(heroes, Ids({ 14, 17, 12, 19 })) << "a ticket leads to their class";
    sortByChangeWeight(kAwardItem, 0, items);
    EXPECT_EQ(items, Ids({ 12, 13, 14 })) << "none leads to its class";
}

// --- The choice of a hero

class HeroChoiceTest : public ExchangeTest {
protected:
    // Closes the panel of the case before, so each one starts without old ticks. With a sourceId
    // the panel offers targets or material for that held hero, whose type must have a row in the
    // table. Pursued heroes are the one type with five choices, and they need a refresh of their
    // own.
    Choice& openChoice(int type, int sourceId = -1)
    {
        closePanel(kUiHeroChangeCardSelectPanel);
        Choice& choice = *open<Choice>(kUiHeroChangeCardSelectPanel);
        choice.setMaxCanSelected(type == Choice::kPursued ? 5 : 1);
        choice.setPanelType(type);
        if (sourceId > 0)
            choice.setChangeHeroType(findHeldHero(sourceId).config->id, sourceId);
        else if (type == Choice::kPursued)
            choice.refreshByType();
        step(1);
        return choice;
    }
};

TEST_F(HeroChoiceTest, EachTypeListsItsOwnHeroes)
{
    holdHeroes({ hero(14, 2), hero(14, 1, 1, 1), hero(17, 3), hero(13, 2), hero(16, 6), hero(99, 2) });
    // Hero 6, whose type has no row, is in none of the lists. The locked hero 2 appears only where
    // a new hero's source is chosen.
    const struct {
        int type, sourceId;
        Ids ids;
    } cases[] = {
        { Choice::kChangeSource, -1, { 1 } },
        { Choice::kRebirthSource, -1, { 1, 3, 5 } },
        { Choice::kDegradeSource, -1, { 1, 3, 4, 5 } },
        { Choice::kNewHeroSource, -1, { 1, 2, 3, 4, 5 } },
        { Choice::kNewHeroMaterial, 1, { 3 } },
    };
    for (const auto& [type, sourceId, ids] : cases) {
        const Choice& choice = openChoice(type, sourceId);
        Ids listed { 1, 2, 3, 4, 5, 6 };
        // Asks for a cell for each of the six ids, so this compares who is listed and not in what
        // order.
        std::erase_if(listed, [&choice](int id) { return !choice.getHeroItemById(id); });
        EXPECT_EQ(listed, ids) << type;
    }
    // The targets for a 14 are 16 and 17. The type itself, the unchanging 18 and the 19 without
    // Vip are left out. The two panels list the pair in opposite order.
    EXPECT_EQ(openChoice(Choice::kChangeTarget, 1).getHeroItemByType(16)->getItemIndex(), 0);
    EXPECT_EQ(openChoice(Choice::kRebirthTarget, 1).getHeroItemByType(16)->getItemIndex(), 1);
    EXPECT_EQ(countShown("heroIcon"), 2);
    // Hero 4 is a 13, the one type of degree 4 in the table, so nothing but his own type would be
    // left to offer.
    openChoice(Choice::kChangeTarget, 4);
    EXPECT_TRUE(isShown("node_blanck_page"));
}

TEST_F(HeroChoiceTest, OfThePlayersHeroesOneIsTickedAtATime)
{
    holdHeroes({ hero(14, 2), hero(17, 2), hero(16, 2, 1, 1) });
    const Choice& choice = openChoice(Choice::kDegradeSource);
    tapText("Third gold");
    EXPECT_EQ(lastTip(), gameText(733));
    tapText("Gold");
    // A second tick replaces the first, since openChoice() allows one here. Tapping the ticked
    // hero again takes the tick away and disables the button.
    tapText("Other gold");
    EXPECT_TRUE(choice.isHeroSelectedById(2) && !choice.isHeroSelectedById(1));
    tapText("Other gold");
    EXPECT_FALSE(isEnabled("btn_ok"));
    tapText("Gold");
    tap("btn_ok");
    EXPECT_TRUE(isOpen(kUiMilitaryPanel) && !isOpen(kUiHeroChangeCardSelectPanel));
}

TEST_F(HeroChoiceTest, OnlyKnownHeroesCanBePursued)
{
    receive(S2CHeroOpenList { .heroTypes = { 13 }, .count = 1 });
    // The known hero comes before the unknown one although his degree is lower. The unknown one is
    // still listed, but ticking him gives a tip.
    EXPECT_EQ(listHeroesToPursue(), Ids({ 13, 19 }));
    Choice& choice = openChoice(Choice::kPursued);
    choice.setHeroSelectedByType(19, true);
    EXPECT_EQ(lastTip(), "You don't know Plain gold yet");
    choice.setHeroSelectedByType(13, true);
    tap("btn_ok");
    // The request has five places for types, and those not used are filled with 0.
    EXPECT_EQ((sent<std::array<int32_t, 6>>(324)), (std::array { 324, 13, 0, 0, 0, 0 }));
}

} // namespace
