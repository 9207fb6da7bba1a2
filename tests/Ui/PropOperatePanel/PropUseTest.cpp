/*
 * Checks what the use button of the bag does for one prop at a time: which panel opens, whether
 * the bag stays, which tip appears and what is sent. Instead of playing against a server, the
 * tests replace the tables, feed messages in by hand and look at the outgoing ones. showProp()
 * builds the whole scene anew for each case, so cases in a loop don't see each other's panels or
 * messages.
 */
#include "Game/Data/UiConfigPramas.h"
#include "Game/Protocol/CommonRecords.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Protocol/MagicItemRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/ContendPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/PropOperatePanel/UiMagicItemOperatePanel.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "engine/file/Files.h"
#include "tests/support/UiTest.h"

namespace {

struct PropUseTest : UiTest {
    PropUseTest()
    {
        PlayerProcessor::sharedPlayerProcessor()->init();
        // The level conditions in the tests below are measured against this 25.
        PlayerProcessor::sharedPlayerProcessor()->attributes.level = 25;
        // The tests only ask whether these panels open, so a bare layout stands in where the real
        // file is absent.
        for (const int kind :
            { kUiContendPanel, kUiMilitaryPanel, kUiDrawCardMainPanel, kUiActivityPanel, kUiTaskPanel })
            if (!engine::files::exists(findUiConfig(kind)->layoutFile))
                file(findUiConfig(kind)->layoutFile, "<layout size='1334 750'/>");
    }

    /// The bag with one stack. The genre is that of the file.
    void showProp(int type, int genre, int level = 0)
    {
        // Panels of the case before would still count as open, so they go first. The table must be
        // in place before the stack arrives and the bag opens, as both refer to the type.
        while (popPanelOrNothing()) { }
        table("propmain.csv",
            formatted(
                "Type,Icon,Name,Genre,ConditionType,Condition\n%d,prop_1001.png,Thing,%d,1,%d\n", type, genre, level));
        receiveList<PropEntry>(83, { { .uid = 7, .propType = type, .count = 2 } });
        // The tab has to fit the genre, or the stack would not be on the page: 8 goes to
        // resources, 2 to 6 to boxes, others such as 1 and 9 to the last tab.
        open<UiMagicItemOperatePanel>(kUiMagicItemOperatePanel)
            ->onRefreshByTab(genre == 8        ? kResourceTab
                    : genre >= 2 && genre <= 6 ? kBoxTab
                                               : kOtherTab);
        // Drops what the setup caused, so that later checks see only the effect of the tap.
        forget();
    }
    // Closes three kinds by name before it pops one panel from the manager. The result is false
    // once nothing was left to pop, which ends the loop in showProp().
    bool popPanelOrNothing()
    {
        for (const int kind : { kUiCircularLoading, kUiPropMultiUsePanel, kUiMagicItemSelectBagPanel })
            closePanel(kind);
        return UiManager::getInstance()->popUi();
    }
    // Both rows carry IsOpen 0, so the exchange has no open entry.
    void closeExchange() { table("military.csv", "MilitaryID,MilitaryType,IsOpen\n1,1,0\n2,1,0\n"); }
};

TEST_F(PropUseTest, EachPropLeadsToItsScreen)
{
    // Type 1500 leads to the exchange through this table alone.
    table("propchange.csv", "Type,Genre\n1500,3\n");
    const struct {
        int type, genre, opens;
        bool bagStays;
    } cases[] = {
        { 1004, 1, kUiContendPanel, false },
        { 1005, 1, kUiMilitaryPanel, false },
        { 1006, 1, kUiMilitaryPanel, false },
        { 1018, 1, kUiDrawCardMainPanel, false },
        { 1031, 1, kUiMilitaryPanel, false },
        { 1032, 1, kUiMilitaryPanel, false },
        { 1046, 1, kUiActivityPanel, true },
        { 1041, 1, kUiMagicItemOperatePanel, true },
        { 1082, 1, kUiTaskPanel, false },
        { 1500, 1, kUiMilitaryPanel, false },
        { 1101, 2, kUiPropMultiUsePanel, true },
        { 1061, 8, kUiPropMultiUsePanel, true },
        { 1111, 3, kUiMagicItemSelectBagPanel, true },
        { 1071, 9, kUiCircularLoading, true },
    };
    for (const auto& [type, genre, opens, bagStays] : cases) {
        SCOPED_TRACE(type);
        showProp(type, genre);
        tap("btn_use");
        EXPECT_TRUE(isOpen(opens));
        EXPECT_EQ(isOpen(kUiMagicItemOperatePanel), bagStays);
        // Genre 9 is used at once, without a panel to ask for a number or a choice; the others
        // send nothing yet.
        EXPECT_EQ(sentCount(77), genre == 9 ? 1 : 0);
        EXPECT_EQ(countShown("convert_gift_page") == 1, opens == kUiActivityPanel);
    }
}

TEST_F(PropUseTest, RefusesWithATip)
{
    closeExchange();
    table("propchange.csv", "Type,Genre\n");
    table("proprandom.csv", "Type,ResType1,ResType2\n1111,1,3\n1112,3,5\n");
    // Both bags are full in all cases, so the tip depends on the prop: 1111 with award types 1 and
    // 3 names the hero bag, 1112 with 3 and 5 the item bag.
    while (!HeroProcessor::sharedHeroProcessor()->isHeroFull())
        HeroProcessor::sharedHeroProcessor()->heroList.append({});
    while (!ItemProcessor::sharedItemProcessor()->isItemFull())
        ItemProcessor::sharedItemProcessor()->items.append({});
    const struct {
        int type, genre, level;
        std::string tip;
    } cases[] = {
        { 1005, 1, 0, gameText(1319) },
        { 1006, 1, 0, gameText(1318) },
        { 1031, 1, 0, "" },
        { 1112, 3, 30, "Reach level 30 to use this" },
        { 1112, 3, 25, "Your item bag is full" },
        { 1111, 3, 0, "Your hero bag is full" },
    };
    for (const auto& [type, genre, level, tip] : cases) {
        SCOPED_TRACE(type);
        showProp(type, genre, level);
        tap("btn_use");
        EXPECT_EQ(lastTip(), tip);
        EXPECT_TRUE(isOpen(kUiMagicItemOperatePanel) && !isOpen(kUiMagicItemSelectBagPanel));
        EXPECT_TRUE(allSent().empty());
    }
}

TEST_F(PropUseTest, ThePageLeavesARandomBagsAwardsToTheBagPanel)
{
    const S2CCommonAwardResult used { .requestId = 77, .value = 1111, .awards = { { 1 }, { 2 }, { 500 } } };
    // The same answer arrives twice, and only the genre differs: for 3 the page keeps quiet, for 2
    // it shows the awards itself.
    for (const int genre : { 3, 2 }) {
        showProp(1111, genre);
        receive(used);
        EXPECT_EQ(isOpen(kUiMessageAwardAllPanel), genre == 2);
    }
}

TEST_F(PropUseTest, OnlyAGiftTellsItsCondition)
{
    showProp(1101, 2, 30);
    // Genre 2 takes the 30 from the table and turns red, as 25 falls short. Genre 4 has the same
    // 30 in its row, yet the text says 1.
    EXPECT_EQ(text("txt_use_desc"), "Your level: 25, needed: 30");
    EXPECT_EQ(find<engine::Text>("txt_use_desc")->getTextColor(), kPureRed);
    showProp(1121, 4, 30);
    EXPECT_EQ(text("txt_use_desc"), "Your level: 25, needed: 1");
    showProp(1055, 2);
    EXPECT_FALSE(isShown("btn_use")) << "spent elsewhere, whatever its genre";
}

} // namespace
