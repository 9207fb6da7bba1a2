#include "Game/Framework/UiPanels.h"
#include "Game/Ui/TaskPanel/UiSmartHandHelpPanel.h"
#include "Game/Ui/TaskPanel/UiTaskGuidePanel.h"
#include "engine/widget/Text.h"
#include "sample/server/Deeds.h"
#include "tests/Ui/CountryWarPanel/WorldMapJourney.h"

namespace {

struct HintJourney : WorldMapJourney {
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
        waitUntil([&] { return isShown(kLine) && text(kLine) == words; });
    }
};

TEST_F(HintJourney, TheOpenTasksTakeTurnsAndATapExplainsOne)
{
    enterMap();
    waitForLine("Gather in the field");
    waitForLine("Defeat bandits");
    tap(kLineArea);
    EXPECT_EQ(title(), "Raiders");
    EXPECT_TRUE(isShown("page_bandit_help"));

    tap("layout_tab_2");
    EXPECT_EQ(title(), "Attack");
    EXPECT_EQ(countShown("img_tab_selected"), 1);
    EXPECT_FALSE(isShown("page_bandit_help"));
    tap("btn_capture_guide");
    EXPECT_EQ(lastTip(), "There is no city to attack");
    closeWindows();

    sample::countDeed(player(), sample::Deed::BeatBandits);
    skip(12);
    waitForLine("Gather in the field");
    sample::countDeed(player(), sample::Deed::Gather);
    waitUntil([this] { return !isShown(kLineArea); });
}

TEST_F(HintJourney, TwoTapsSwitchThePromptOffForAWhile)
{
    enterMap();
    waitForLine("Gather in the field");
    tap("layout_close");
    wait(3);
    tap("layout_close");
    EXPECT_TRUE(isShown(kLineArea)) << "the second came too late";
    tap("layout_close");
    EXPECT_FALSE(isShown(kLineArea));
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
    EXPECT_EQ(find("node_click")->getPosition(), tasks);

    // As a guide does when the click has opened its panel.
    static constexpr int kPanelsChanged = 575;
    whenPosted(kPanelsChanged, [&](const void*) { overlay->showHand(next, false); });
    tap(tasks);
    whenPosted(kPanelsChanged, [](const void*) {});
    EXPECT_TRUE(isOpen(kUiTaskPanel));
    EXPECT_TRUE(overlay->isInGuiding());
    EXPECT_EQ(find("node_click")->getPosition(), next);

    tap({ 900, 740 });
    EXPECT_TRUE(overlay->isInGuiding()) << "without a target a touch changes nothing";
}

} // namespace
