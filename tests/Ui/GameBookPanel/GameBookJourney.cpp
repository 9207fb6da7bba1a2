/*
 * Checks that the game book and the help windows show the right page, laid out in the right way.
 * The first test walks from the hero screen to a page by taps, while the others open a panel
 * directly. Where a check needs exact gaps, heights or row counts, a small CSV takes the table's
 * place first, so that the expected numbers can be worked out by hand.
 */
#include "Game/Data/HelpTables.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"
#include "Game/Ui/HelpPanel/HelpTexts.h"
#include "Game/Ui/HelpPanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"
#include "tests/support/Journey.h"

using GameBookJourney = Journey;
using HelpTest = UiTest;

TEST_F(GameBookJourney, AHelpButtonOpensItsPageAndTheChaptersFold)
{
    tap("btn_hero");
    tap(row("listView", 0, "hero_item_0"));
    tap("btn_help_tips_0");
    EXPECT_TRUE(showsText("Each is the sum"));
    tap("scroll_tab,=Equipment");
    EXPECT_TRUE(showsText("Advance it with copies"));
    EXPECT_EQ(countShown("scroll_tab,img_tab_select"), 2);

    // Counted just before the tap, as folding is checked by the difference: Heroes takes five
    // entries out of the tree.
    const int unfolded = countShown("scroll_tab,touch");
    tap("scroll_tab,=Heroes");
    EXPECT_EQ(countShown("scroll_tab,touch"), unfolded - 5);
    EXPECT_TRUE(showsText("Advance it with copies")) << "folding keeps the page";
    tap("scroll_tab,=Battles");
    EXPECT_TRUE(showsText("Drag up to five heroes"));
    tap("scroll_tab,=Soldiers");
    EXPECT_TRUE(showsText("They stand firm against a charge."));
    tap("btn_close");
    EXPECT_TRUE(isOpen(kUiHeroOperatePanel) && !isOpen(kUiGameBookPanel));
}

TEST_F(HelpTest, TheBooksGapsFollowTheKindsOfLines)
{
    table("gamebookcontent.csv",
        "id,Group,TitleType,Content\n1,11,0,a\n2,11,2,b\n3,11,7,?\n4,11,2,c\n5,12,1,x\n6,11,1,d\n7,11,2,e\n8,11,0,f\n");
    openPanel(&UiGameBookPanel::showGameBook, 1, 1);
    std::string items;
    // An item without children is a gap and is noted by its height; a null from getItem() ends the
    // loop.
    for (int i = 0; const engine::Widget* item = find<engine::ListView>("listview")->getItem(i); ++i)
        items += item->getChildren().empty() ? formatted("%.0f ", item->getContentSize().height) : "text ";
    // Row 5 belongs to group 12 and row 3 of type 7 gives no text, which leaves a to f. The list
    // opens with 20, the later type 0 line f is set off by 38, and other changes of type by 15.
    // Between b and c, both of type 2, there is no gap.
    EXPECT_EQ(items, "20 text 15 text text 15 text 15 text 38 text ");
}

TEST_F(HelpTest, ALongTreeScrollsToTheChosenPageAndNeverPastItsEnds)
{
    std::string rows = "Group,ItemId,Type,Value,Title\n1,0,0,0,One\n";
    for (int item = 1; item <= 30; ++item)
        rows += formatted("1,%d,0,11,Page\n", item);
    table("gamebook.csv", rows + "2,0,0,0,Two\n");
    constexpr int kView = 566, kHeight = 2 * 62 + 30 * 50;
    // Row 10 ends 62 + 10 * 50 = 562 below the top and is placed 120 below the view's upper edge:
    // 566 - 1062 - 120 = -616. The same sum gives -1066 for row 1 and 384 for row 30, past the
    // ends at -1058 and 0, where the tree has to stop.
    const std::pair<int, int> cases[] = { { 1, kView - kHeight }, { 10, kView - (kHeight - 562) - 120 }, { 30, 0 } };
    for (const auto& [item, position] : cases) {
        openPanel(&UiGameBookPanel::showGameBook, 1, item);
        const auto* tree = find<engine::ScrollView>("scroll_tab");
        EXPECT_EQ(tree->getInnerContainerSize().height, kHeight);
        EXPECT_EQ(tree->getInnerContainerPosition().y, position) << item;
        closePanel(kUiGameBookPanel);
        step();
    }
}

TEST_F(HelpTest, EveryHelpButtonsRowLeadsToAPage)
{
    for (const GameBookUiConfig* link : allConfigs<GameBookUiConfig>()) {
        openPanel(&UiGameBookPanel::showGameBook, link->showBookGroup, link->showBookStage);
        EXPECT_GT(rowCount("listview"), 0) << link->uiName;
        closePanel(kUiGameBookPanel);
        step();
    }
}

TEST_F(HelpTest, TheCampPreviewsOfACityHaveTheirPages)
{
    for (const int kind : { kUiCountryWarCityPrivatePreviewPanel, kUiCountryWarCityEncampPreviewPanel }) {
        openPanel(&UiGameBookPanel::setUiKind, kind, 1);
        EXPECT_GT(rowCount("listview"), 0) << kind;
        closePanel(kUiGameBookPanel);
        step();
    }
}

TEST_F(HelpTest, SectionsComeByNumberUpToTheirCount)
{
    // UiGroup 1 has three sections, so the numbers 1 to 3 are looked up: First and Third are
    // found, 2 is absent, and Fourth lies beyond the count. That makes two rows, in the order of
    // their numbers and not of the table.
    table("help.csv",
        "Id,Group,UiName,UiGroup,GroupName,Desc\n1,3,UiShopPanel,1,Third,c\n2,4,UiShopPanel,1,Fourth,d\n"
        "3,1,UiShopPanel,1,First,a\n4,1,UiShopPanel,2,Other,b\n");
    for (const int kind : { kUiHelpPanel, kUiHelpTips }) {
        auto* help = openPanel<UiHelpTextPanel>(kind);
        help->setUiKind(kUiShopPanel, 1);
        step(0.5);
        EXPECT_EQ(rowCount("listview"), 2);
        EXPECT_GT(middleOf("=First").y, middleOf("=Third").y);
        // A second call adds to the list instead of clearing it, so Other makes three.
        help->setUiKind(kUiShopPanel, 2);
        EXPECT_EQ(rowCount("listview"), 3);
        tap({ 20, 20 });
        EXPECT_FALSE(isOpen(kind));
    }
}

TEST_F(HelpTest, PrestigeIsAnAmountOrARange)
{
    open(kUiPrestigeInfoPanel);
    EXPECT_EQ(text(row("list_view", 2, "txt_value")), "1 to 5");
    EXPECT_EQ(text(row("list_view", 1, "txt_name")) + text(row("list_view", 1, "txt_value")), "Help a member1");
}
