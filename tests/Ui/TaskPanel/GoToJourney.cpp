/*
 * Checks that a tap on a task, an idle queue, a goal or a help tab starts a guide whose hand leads
 * to the place where the thing is done. follow() taps wherever the hand points until the expected
 * panel opens, and beginIn() ends the guide of the case before and chooses the stage, so that the
 * cases of a loop do not disturb each other. Other tests touch something beside the hand and check
 * that the guide is then forgotten.
 */
#include "Game/Data/PeerageTables.h"
#include "Game/Data/TaskTables.h"
#include "Game/Protocol/TaskProcessor.h"
#include "Game/Ui/ArenaPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/ConvoyPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/UiCountryWarHelpPanel.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/DuplicatePanel/Kinds.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/HelpPanel/Kinds.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/TaskRules.h"
#include "Game/World/CountryManager.h"
#include "sample/server/Marches.h"
#include "sample/server/Mobilisation.h"
#include "tests/Assistance/HandJourney.h"

namespace {

/// Where the hand must lead.
struct Way {
    // Read by the loops, for the trace and to pick the task. follow() ignores it, so in a call
    // with a single way the number changes nothing.
    int type;
    int panel;
    const char* shown = nullptr; // tells it from what else that panel shows
};

struct GoToJourney : HandJourney {
    void follow(const Way& way)
    {
        static constexpr int kLongestGuide = 4;
        // The panel is looked for before each tap, so a guide of two steps gets two taps and a
        // panel that is already open gets none. After four taps the checks below report the
        // failure.
        for (int taps = 0; taps < kLongestGuide && !isOpen(way.panel); ++taps) {
            // A fatal failure inside tapHand() would only leave that function; the macro makes
            // follow() return too. The caller's loop still goes on with its next way.
            ASSERT_NO_FATAL_FAILURE(tapHand());
            // Asked after each tap, because a tap on the hand can itself lead from one stage to
            // the other.
            if (isInStage(kCountryWarStage))
                waitForControls();
            wait(0.2); // a help opens with a delay
        }
        EXPECT_TRUE(isOpen(way.panel));
        EXPECT_TRUE(!way.shown || isShown(way.shown));
    }
    void beginIn(int stage)
    {
        endGuide();
        if (!isInStage(stage))
            goToStage(stage);
        if (stage == kCountryWarStage)
            waitForControls();
    }
    void goToDailyTask(int type)
    {
        tap("btn_mission");
        tap("btn_task_active_degree");
        wait(1);
        const std::vector<int> types = listDailyTasks();
        // The place of the type in the list is its row: in { 4, 2, 9 } type 2 stands in row 1. A
        // type that is not listed gives the row after the last.
        tap(row("list_items", static_cast<int>(std::ranges::find(types, type) - types.begin()), "btn_go_forward"));
    }
    void playDailyTasksFrom(int stage)
    {
        static constexpr Way kWays[]
            = { { 1, kUiDuplicateMainPanel }, { 2, kUiHeroOperatePanel }, { 3, kUiBuildingBarrackPanel, "=Barracks" },
                  { 4, kUiBuildingsUpgradePanel }, { 5, kUiFriendPanel }, { 6, kUiConvoyGroupPanel },
                  { 7, kUiCountryWarHelpPanel, "page_gather_help" }, { 8, kUiCountryWarHelpPanel, "page_attack_help" },
                  { 9, kUiArenaPanel }, { 10, kUiSmartHandHelpPanel, "=Exploits" } };
        // A task added to the table fails here until it is given a way of its own.
        ASSERT_EQ(allConfigs<DailyTaskConfig>().size(), std::ssize(kWays));
        for (const DailyTaskConfig* task : allConfigs<DailyTaskConfig>())
            player().setCounter(task->counter, 0);
        for (const Way& way : kWays) {
            SCOPED_TRACE(way.type);
            beginIn(stage);
            goToDailyTask(way.type);
            follow(way);
        }
    }
};

TEST_F(GoToJourney, EachDailyTaskLeadsFromTheCityToWhereItIsDone) { playDailyTasksFrom(kManorStage); }

TEST_F(GoToJourney, EachDailyTaskLeadsFromTheMapToWhereItIsDone) { playDailyTasksFrom(kCountryWarStage); }

TEST_F(GoToJourney, EachTypeOfPeerageTaskLeadsToWhereItIsDone)
{
    static constexpr int kHelp = kUiCountryWarHelpPanel;
    static constexpr Way kWays[] = { { 1, kUiBuildingColleagePanel }, { 2, kUiDuplicateMainPanel },
        { 3, kUiHeroOperatePanel }, { 4, kUiItemOperatePanel }, { 5, kUiConvoyGroupPanel },
        { 6, kHelp, "page_attack_help" }, { 7, kUiDrawCardMainPanel }, { 8, kUiHeroOperatePanel },
        { 9, kUiDuplicateMainPanel }, { 10, kHelp, "page_gather_help" }, { 11, kUiBuildingBarrackPanel },
        { 12, kUiBuildingTechTreePanel }, { 13, kUiNationTechDonateMainPanel }, { 14, kUiOthersHelpPanel },
        { 15, kHelp, "page_dispatch_hero_help" }, { 16, kHelp, "page_transfer_help" },
        { 17, kHelp, "page_gather_help" }, { 18, kHelp, "page_bandit_help" }, { 19, kHelp, "page_develop_help" },
        { 20, kHelp, "page_attack_help" }, { 21, kHelp, "page_defend_help" }, { 22, kUiConvoyGroupPanel },
        { 23, kUiBuildingTradePanel }, { 24, kUiFriendPanel }, { 25, kUiNationOfficialPanel },
        { 26, kUiPrestigeInfoPanel } };
    ASSERT_EQ(allConfigs<PeerageTaskTypeConfig>().size(), std::ssize(kWays));
    for (const Way& way : kWays) {
        SCOPED_TRACE(way.type);
        beginIn(kManorStage);
        // The table is cut down to one task, so the tapped button can only belong to the type
        // under test. For type 7 the row reads 43,4,7,2,99999,99.
        table("peeragetask.csv",
            "TaskID,Peerage,TaskType,Target,Param1,Param2\n43,4," + std::to_string(way.type) + ",2,99999,99\n");
        tap("btn_mission");
        tap("task_category_1");
        tap("btn_go");
        follow(way);
    }
}

TEST_F(GoToJourney, TheIdleQueuesLeadToTheRecommendedBuildingAndSubject)
{
    tap("btn_queue_build");
    follow({ .type = 1, .panel = kUiBuildingColleagePanel });
    // The queue's guide goes on after the list of buildings: one more step opens the upgrade
    // itself.
    tapHand();
    EXPECT_TRUE(isOpen(kUiBuildingsUpgradePanel));
    endGuide();

    tap("btn_queue_tech");
    follow({ .type = 2, .panel = kUiBuildingTechTreePanel });
    wait(1);
    // Checked before the next line reads the hand's position, which would otherwise go through a
    // null pointer.
    ASSERT_TRUE(findHand());
    EXPECT_LT(findHand()->getPosition().distance(middleOf("item_row_2_col_2,layoutTouch")), 1) << "the spear drill";
}

TEST_F(GoToJourney, TheMainScreensDailyTaskLeadsToItsPlace)
{
    TaskProcessor::sharedTaskProcessor()->dailyBoxes.count = 0; // else the tap leads to them
    wait(2);
    tap("node_daily_task_guide_item,layout_touch_func");
    // Both outcomes are right, as the task may have its place behind a guide or directly in the
    // help.
    EXPECT_TRUE(findHand() || isOpen(kUiCountryWarHelpPanel));
}

TEST_F(GoToJourney, AGoalOfTheFirstWeekLeadsToItsPlace)
{
    tap("btn_7day");
    tap("btn2");
    tap("=Raise the town hall to level 6,btn_approve");
    follow({ .type = 1, .panel = kUiBuildingsUpgradePanel });
}

TEST_F(GoToJourney, ATouchBesideTheHandEndsTheGuide)
{
    goToDailyTask(2);
    ASSERT_TRUE(findHand());
    EXPECT_LT(findHand()->getPosition().distance(middleOf("btn_hero")), 1);
    tap("btn_mail");
    tap("btn_close");
    EXPECT_FALSE(findHand());
    // This is the very button the hand pointed at. A guide that only hid its hand would go on from
    // here.
    tap("btn_hero");
    EXPECT_FALSE(findHand()) << "its second step would point at a hero";
    closeWindows();

    goToDailyTask(3);
    wait(1.5);
    // Shows that a guide is running before it is broken off; without this the last check would
    // also pass if none had ever begun.
    EXPECT_NE(guide().getCurrentTaskGuideType(), -1);
    tap("btn_mail");
    tap("btn_close");
    tap("node_building_barrack,layoutTouch");
    EXPECT_FALSE(findHand()) << "its second step would point at the button that trains";
}

TEST_F(GoToJourney, ATouchBesideTheWayHomeForgetsWhyHeWasSentThere)
{
    beginIn(kCountryWarStage);
    goToDailyTask(3);
    // From the map the first step of a task in the city is the way home. He then goes there by
    // himself after touching something else, and no hand may be waiting for him.
    EXPECT_TRUE(findHand());
    tap("btn_mail");
    tap("btn_close");
    tap("btn_home");
    waitForStage(kManorStage);
    EXPECT_FALSE(findHand());
}

TEST_F(GoToJourney, EachTabOfTheHelpClosesItAndLeadsToItsAction)
{
    using Help = UiCountryWarHelpPanel;
    static constexpr struct {
        Help::Tab tab;
        const char* button;
        // Null where no button is compared: attack has its own branch, which must stay in front of
        // the other two, and defend and quarter are recognised by the city panel.
        const char* target; // of the second step
    } kTabs[] = { { Help::kDispatch, "btn_dispatch_guide", "btn_dispatch_hero" },
        { Help::kTransfer, "btn_transfer_guide", "btn_transfer" }, { Help::kAttack, "btn_capture_guide", nullptr },
        { Help::kDefend, "btn_defense_guide", nullptr }, { Help::kQuarter, "btn_quarter_guide", nullptr },
        { Help::kGather, "btn_gather_guide", "btn_collection" }, { Help::kDevelop, "btn_develop_guide", "btn_build" },
        { Help::kBandit, "btn_bandit_guide", "btn_attack" } };
    sample::mobilise(player());
    const int practiceCity = CountryManager::getInstance()->getMyPracticeCityID();
    player().find<sample::Marches>()->encamp(2, practiceCity); // an attack needs a team before it
    for (const auto& [tab, button, target] : kTabs) {
        SCOPED_TRACE(button);
        beginIn(kCountryWarStage);
        map().setFastMove({});
        askForHelp(tab, button);
        EXPECT_FALSE(isOpen(kUiCountryWarHelpPanel));
        // Takes the first step, so that the hand found below is already that of the second.
        tapHand();
        wait(1);
        ASSERT_TRUE(findHand());
        if (tab == Help::kAttack) {
            tapHand();
            EXPECT_TRUE(isShown("btn_battle_enemy")) << "it was once a place that he could only guard";
            tapHand();
            EXPECT_TRUE(isOpen(kUiHeroDeployPanel));
        } else if (target) {
            EXPECT_LT(findHand()->getPosition().distance(middleOf(target)), 1);
        } else {
            EXPECT_TRUE(isOpen(kUiCountryWarCityPanel)) << "the hand is on one of its slots";
        }
    }
}

TEST_F(GoToJourney, TheHandAlsoFindsASlotThatIsEmpty)
{
    beginIn(kCountryWarStage);
    askForHelp(UiCountryWarHelpPanel::kDefend, "btn_defense_guide");
    tapHand();
    // Without an empty slot the draws below would say nothing about one.
    ASSERT_GT(countShown("layout_none"), 0);
    // The answer may differ from call to call, so a single good one would prove little.
    for (int draw = 0; draw < 30; ++draw) {
        const engine::Widget* slot = guide().getFocusNode(3002, 2);
        EXPECT_TRUE(slot && slot->isVisible()) << "the guide once ended there";
    }
}

} // namespace
