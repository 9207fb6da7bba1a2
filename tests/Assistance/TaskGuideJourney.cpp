/*
 * Walks the task guide through the running game: a test opens a panel, taps its guide button and
 * then follows the hand from control to control, checking which panel this ends at. The last two
 * tests go over the config tables instead, so a new guide row is covered without a new test. They
 * act on the one guide manager, whose current guide has to end before another is begun.
 */
#include "Game/Assistance/GuideWords.h"
#include "Game/Assistance/SmartHandManager.h"
#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/ActivityTables.h"
#include "Game/Data/PeerageTables.h"
#include "Game/Data/TaskTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/UiCountryWarHelpPanel.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/HelpPanel/Kinds.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMap.h"
#include "tests/Assistance/HandJourney.h"

#include <map>

struct TaskGuideJourney : HandJourney {
    TaskGuideManager& manager = guide();

    // The map plays an animation when it starts; the wait keeps taps from coming before that is
    // over.
    void goToMap()
    {
        goToStage(kCountryWarStage);
        waitUntil([] { return CountryWarMap::getInstance()->isStartAnimationOver(); });
    }
};

TEST_F(TaskGuideJourney, ABuildingTaskLeadsFromTheMapHomeAndToItsUpgrade)
{
    // The task asks for level 6 (Param1), and its go button has to start a guide that crosses from
    // the map to the manor.
    table(
        "peeragetask.csv", "TaskID,Name,Peerage,TaskType,Target,Param1,Desc\n43,Raise a building,4,1,1,6,To level 6\n");
    goToMap();
    tap("btn_mission");
    tap("task_category_1");
    tap("btn_go");
    tapHand();
    waitForStage(kManorStage);
    tapHand();
    tapHand();
    EXPECT_TRUE(isOpen(kUiBuildingsUpgradePanel));
    EXPECT_FALSE(manager.isGuiding());
}

TEST_F(TaskGuideJourney, TheHelpLeadsToASlotAndToAResourcePoint)
{
    goToMap();
    askForHelp(UiCountryWarHelpPanel::kDefend, "btn_defense_guide");
    tapHand();
    tapHand();
    EXPECT_TRUE(isOpen(kUiCountryWarCitySlotPanel));
    // Starting the guide counts as one trigger, however many hands it shows after that: two have
    // been tapped here.
    EXPECT_EQ(SmartHandManager::getInstance()->getTriggerTimes(kSmartGarrison), 1);
    tap("btn_close");
    EXPECT_FALSE(manager.isGuiding()) << "a tap beside the hand ends the guide";
    closeWindows();

    askForHelp(UiCountryWarHelpPanel::kGather, "btn_gather_guide");
    tapHand();
    tapHand();
    EXPECT_TRUE(isOpen(kUiCountryWarSelectCityHerosPanel));
}

TEST_F(TaskGuideJourney, InTheCityTheHelpFirstLeadsToTheMap)
{
    askForHelp(UiCountryWarHelpPanel::kGather, "btn_gather_guide");
    tapHand();
    // The first hand leads out of the city, so the next one can be looked for only when the map
    // has its controls.
    waitForControls();
    tapHand();
    EXPECT_TRUE(isOpen(kUiCountryWarResourceCollectionPanel));
}

TEST_F(TaskGuideJourney, EveryGuideThatATaskNamesHasSteps)
{
    // Each config type names its guide in a different field, so the check takes a pointer to that
    // field. An id of 0 means that the row has no guide; any other id needs a step 1 in
    // TaskGuideConfig.
    const auto expectGuides = []<class Row>(int Row::* guideId) {
        for (const Row* row : allConfigs<Row>())
            EXPECT_TRUE(row->*guideId == 0 || findConfig<TaskGuideConfig>(row->*guideId, 1)) << row->*guideId;
    };
    expectGuides(&DailyTaskConfig::guideId);
    expectGuides(&Activity7DayTaskConfig::guideId);
    expectGuides(&PeerageTaskTypeConfig::guideID);
    expectGuides(&RecommandTaskTypeConfig::guide1);
}

TEST_F(TaskGuideJourney, EveryStepOfEveryGuideFindsItsTarget)
{
    static constexpr int kFirstOnTheMap = 2000, kFirstHelpKind = 8, kLastHelpKind = 9;
    // Steps per guide. The map is sorted by group, so the guides below 2000, which start in the
    // manor, run before those of the country map and the stage need not change back and forth.
    std::map<int, int> stepCounts;
    for (const TaskGuideConfig* row : allConfigs<TaskGuideConfig>())
        ++stepCounts[row->groupID];

    for (const auto& [group, steps] : stepCounts) {
        SCOPED_TRACE(group);
        if (group < kFirstOnTheMap && !isInStage(kManorStage))
            goToStage(kManorStage);
        else if (group >= kFirstOnTheMap && !isInStage(kCountryWarStage))
            goToMap();
        const CountryManager& world = *CountryManager::getInstance();
        // These guides need a target of their own kind; the others are given the player's capital.
        const std::map<int, int> targets
            = { { 1000, 1 }, { 1001, 2 }, { 3004, war().getGatherablePointIdNearCapital() },
                  { 3005, war().getAttackableBanditPointIdNearCapital() }, { 3011, world.getMyPracticeCityID() } };
        manager.tryTriggerGuide(targets.contains(group) ? targets.at(group) : world.getMyCapitalCityID(), group);

        // Guides of kinds 8 and 9 open a panel instead of showing a hand, so there is nothing to
        // tap.
        if (const int kind = findConfig<TaskGuideConfig>(group, 1)->guideType;
            kind >= kFirstHelpKind && kind <= kLastHelpKind) {
            look();
            EXPECT_TRUE(isOpen(kUiSmartHandHelpPanel) || isOpen(kUiPrestigeInfoPanel));
        } else {
            // Taps all but the last step: a guide of 3 steps gets 2 taps, and the hand of step 3
            // must then be there. A tap may change the stage, hence the wait for the map.
            for (int step = 1; step < steps; ++step) {
                tapHand();
                if (isInStage(kCountryWarStage))
                    waitUntil([] { return CountryWarMap::getInstance()->isStartAnimationOver(); });
            }
            wait(1);
            EXPECT_TRUE(findHand() || isOpen(kUiCountryWarHelpPanel));
        }
        // The guide may still be waiting at its last step and has to go before the next group
        // starts.
        endGuide();
    }
}
