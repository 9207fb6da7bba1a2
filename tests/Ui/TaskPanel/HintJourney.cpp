/*
 * Checks the prompt on the map that suggests the open tasks by turns, the help behind it, and the
 * overlay that carries the hand. The line changes with time, so the tests wait for its words or
 * move the clock on with wait() and skip() before they look. Table rows are replaced before the
 * map or panel that shows them is opened.
 */
#include "Game/Assistance/SmartHandManager.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/UiSmartHandHelpPanel.h"
#include "Game/Ui/TaskPanel/UiTaskGuidePanel.h"
#include "engine/widget/Text.h"
#include "sample/server/Deeds.h"
#include "tests/Assistance/HandJourney.h"

namespace {

struct HintJourney : HandJourney {
    static constexpr const char* kLine = "smart_hand_item,txt_detail";
    static constexpr const char* kLineArea = "smart_hand_item,layout_touch";

    static std::string title()
    {
        return UiManager::getInstance()
            ->getUi(kUiCountryWarHelpPanel)
            ->find<engine::BitmapText>("txt_title")
            ->getString();
    }
    void waitForLine(const std::string& words)
    {
        // A hidden line may still hold its old words, so it has to be shown as well.
        waitUntil([&] { return isShown(kLine) && text(kLine) == words; });
    }
};

TEST_F(HintJourney, TheOpenTasksTakeTurnsAndATapExplainsOne)
{
    enterMap();
    waitForLine("Gather in the field");
    waitForLine("Defeat bandits");
    tap(kLineArea);
    EXPECT_EQ(title(), "Bandits");
    EXPECT_TRUE(isShown("page_bandit_help"));

    tap("layout_tab_2");
    EXPECT_EQ(title(), "Attack");
    EXPECT_EQ(countShown("img_tab_selected"), 1);
    EXPECT_FALSE(isShown("page_bandit_help"));
    tap("btn_capture_guide");
    EXPECT_EQ(lastTip(), "Send a team to this city first");
    EXPECT_FALSE(isOpen(kUiCountryWarHelpPanel)) << "he is shown how to send a team there";
    tapHand();
    tapHand();
    EXPECT_EQ(SmartHandManager::getInstance()->getTriggerTimes(kSmartDispatch), 1);
    endGuide();

    // A finished deed leaves the rotation. With the second one done too, no task is open and the
    // whole prompt goes away.
    sample::countDeed(player(), sample::Deed::BeatBandits);
    skip(12);
    waitForLine("Gather in the field");
    sample::countDeed(player(), sample::Deed::Gather);
    waitUntil([this] { return !isShown(kLineArea); });
}

TEST_F(HintJourney, AnActionThatWasShownOftenEnoughIsNoLongerSuggested)
{
    enterMap();
    for (int shown = 0; !SmartHandManager::getInstance()->reachMaxTriggerTimes(kSmartGather); ++shown) {
        // Ends the test if the limit is not reached within ten rounds, so that the loop cannot run
        // on.
        ASSERT_LT(shown, 10);
        waitForLine("Gather in the field");
        tap(kLineArea);
        tap("btn_gather_guide");
        tapHand();
        tapHand();
        endGuide();
    }
    skip(12);
    // Two turns, because a task that still took its turn would show up in one of them.
    for (int turn = 0; turn < 2; ++turn) {
        EXPECT_EQ(text(kLine), "Defeat bandits");
        wait(10);
    }
    askForHelp(UiCountryWarHelpPanel::kGather, "btn_gather_guide");
    tapHand(); // who asks for it is always led there
    EXPECT_TRUE(isOpen(kUiCountryWarResourceCollectionPanel));
}

TEST_F(HintJourney, AConvoyComesFirstAndATapOpensItsGroups)
{
    table("peeragetask.csv", "TaskID,Name,Peerage,TaskType,Param1\n47,Gather,4,17,1\n48,Escort,4,22,1\n");
    enterMap();
    // front() below needs at least one letter, so the line must be filled first.
    waitUntil([this] { return isShown(kLine) && !text(kLine).empty(); });
    std::string turns;
    for (int turn = 0; turn < 7; ++turn) {
        turns += text(kLine).front();
        wait(10);
    }
    // One letter for each of seven looks, E for Escort and G for Gather: the convoy holds three
    // turns, gathering gets one, and the convoy follows again.
    EXPECT_EQ(turns, "EEEGEEE");
    tap(kLineArea);
    EXPECT_TRUE(isOpen(kUiConvoyGroupPanel));
}

TEST_F(HintJourney, TwoTapsSwitchThePromptOffForAWhile)
{
    enterMap();
    waitForLine("Gather in the field");
    tap("layout_close");
    wait(3);
    tap("layout_close");
    EXPECT_TRUE(isShown(kLineArea)) << "the second came too late";
    // The late tap counts as the first of a new pair, so this one alone completes it.
    tap("layout_close");
    EXPECT_FALSE(isShown(kLineArea));
    // The prompt is still away after 590 and back after 12 more, so the pause ends between 590 and
    // 602.
    skip(590);
    EXPECT_FALSE(isShown(kLineArea));
    skip(12);
    EXPECT_TRUE(isShown(kLineArea));
}

TEST_F(HintJourney, TheHelpLinesStandInTheirGroups)
{
    table("peeragetasktypehelp.csv",
        "Id,Set,Group,GroupName,Desc\n1,7,2,Late,c\n2,7,1,Early,a\n3,8,1,Other,x\n4,7,1,Unused,b\n");
    openPanel(&UiSmartHandHelpPanel::loadData, 7);
    look();
    // Set 7 has three rows in two groups. Rows 2 and 4 share group 1, which takes its name from
    // the first of them, so "Unused" never appears. Groups follow their number, not the table:
    // Early with a and b, then Late. A greater y is higher up.
    EXPECT_EQ(rowCount("listview"), 2);
    EXPECT_FALSE(showsText("Unused"));
    EXPECT_GT(middleOf("=Early").y, middleOf("=a").y);
    EXPECT_GT(middleOf("=a").y, middleOf("=b").y);
    EXPECT_GT(middleOf("=b").y, middleOf("=Late").y);
}

TEST_F(HintJourney, TheHandLetsATouchThroughAndHearsItFirst)
{
    auto* overlay = findOpenPanel<UiTaskGuidePanel>();
    ASSERT_NE(overlay, nullptr);
    const engine::Vec2 tasks = middleOf("btn_mission"), next { 300, 300 };
    overlay->focusNode(engine::Node::create()); // gone by the next frame
    overlay->showHand(tasks, false);
    overlay->showHand(next, false);
    look();
    // The second call does not move the hand at once; it still stands at the first point.
    EXPECT_EQ(find("node_click")->getPosition(), tasks);

    // As a guide does when the click has opened its panel.
    static constexpr Message<> kPanelsChanged { 575 };
    whenPosted(kPanelsChanged, [&] { overlay->showHand(next, false); });
    tap(tasks);
    whenPosted(kPanelsChanged, [] { });
    EXPECT_TRUE(isOpen(kUiTaskPanel));
    EXPECT_TRUE(overlay->isInGuiding());
    EXPECT_EQ(find("node_click")->getPosition(), next);

    tap({ 900, 740 });
    EXPECT_TRUE(overlay->isInGuiding()) << "without a target a touch changes nothing";
}

} // namespace
