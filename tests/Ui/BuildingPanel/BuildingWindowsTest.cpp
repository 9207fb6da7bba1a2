/*
 * Checks the numbers, buttons and pages of the building windows at their limits, without a server
 * behind them. The fixture fills the client's records itself, by list messages and direct writes;
 * a test then opens a window and reads what it shows or which requests it has sent. Running works
 * are put in place before a window opens, and windows are replaced without letting time pass, so
 * the seconds left stay exact. Tests that need other prices, props or trees replace the table
 * first.
 */
#include "Game/Data/BuildingTables.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/MagicItemProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Conditions.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/PagedWindows.h"
#include "Game/Ui/BuildingPanel/TechTreeItems.h"
#include "Game/Ui/BuildingPanel/UiBuildingBarrackPanel.h"
#include "Game/Ui/BuildingPanel/UiBuildingSpeedupPanel.h"
#include "Game/Ui/BuildingPanel/UiBuildingTechResearchPanel.h"
#include "Game/Ui/BuildingPanel/UiBuildingTechTreePanel.h"
#include "Game/Ui/BuildingPanel/UiBuildingsUpgradePanel.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ScrollView.h"
#include "tests/support/UiTest.h"

namespace {

constexpr int kFree = 300; // seconds
// Places in the list of buildings, in the order in which the constructor sends them; the college
// stands between the two.
constexpr int kHouseIndex = 0, kBarracksIndex = 2;

struct BuildingWindowsTest : UiTest {
    BuildingWindowsTest()
    {
        homeCity().init();
        homeCollege().init();
        GuildProcessor::sharedGuildProcessor()->init();
        MagicItemProcessor::sharedMagicItemProcessor()->init();
        // The reference is declared at the end of the class, but members are bound before this
        // body runs.
        own.freeSpeedUpSeconds = kFree;
        own.gold = own.coin = own.wood = own.stone = own.iron = 100'000;
        // Each entry gives id, type, field and level, so the town hall has level 5 and the other
        // three have level 3.
        receiveList<BuildingEntry>(200,
            { { 1, kMainHouse, 0, 5 }, { 2, kCollege, 0, 3 }, { 3, kFirstBarracks, 0, 3 }, { 4, kHospital, 0, 3 } });
        receiveList<CollegeSubject>(208, { { 1, 2 }, { 2, 0 }, { 3, 0 }, { 4, 0 }, { 5, 0 } });
    }

    /// The barracks' upgrade and the research of subject 1, each with so much left.
    static void startWorks(int seconds)
    {
        auto& works = GuildProcessor::sharedGuildProcessor()->works;
        const int now = User::sharedUser()->getServerTime();
        // Without this a second call would leave two works for the same building.
        works.clear();
        // Both works start now, so their whole duration is what is left.
        works.append({ .workId = 1, .kind = 0, .buildingId = 3, .start = now, .duration = seconds });
        works.append({ .workId = 2, .kind = 1, .subjectId = 1, .start = now, .duration = seconds });
        // The building carries a mark of its own beside the entry in the list of works, and both
        // have to agree.
        homeCity().buildings[kBarracksIndex].isUpgrading = 1;
    }
    /// Without letting the clock go on.
    template <class Panel> static Panel* openAnew(int kind)
    {
        UiManager::getInstance()->closeNormalPanels();
        return UiManager::getInstance()->openUi<Panel>(kind);
    }
    // What target means depends on the kind: a place in the list for an upgrade, a subject's id
    // for a research, a movement's id for a march.
    static void openSpeedup(int target, int kind)
    {
        openAnew<UiBuildingSpeedupPanel>(kUiBuildingSpeedupPanel)->setSpeedupTypeWithIndex(target, kind);
    }
    static void openSoldiers(barrack_ui_type mode)
    {
        openAnew<UiBuildingBarrackPanel>(kUiBuildingBarrackPanel)->setUiType(mode);
    }

    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
    // Refers into player and therefore has to be declared after it.
    S2CPlayerAttribute& own = player.attributes;
};

TEST_F(BuildingWindowsTest, OnlyTheUpgradeButtonsAreFreeAtExactlyTheFreeSeconds)
{
    // Tries 299, 300 and 301 seconds against 300 free ones. With exactly 300 left the button of
    // the barracks is free already, while the marks in the other windows need less than that.
    for (const int left : { kFree - 1, kFree, kFree + 1 }) {
        SCOPED_TRACE(left);
        startWorks(left);
        openSoldiers(kBarracksMode);
        EXPECT_EQ(isShown("btn_upgrade_free"), left <= kFree);
        openAnew<UiBuildingsUpgradePanel>(kUiBuildingsUpgradePanel)->setEntryIndex(kHouseIndex);
        // The town hall's window lists the busy builders as a condition, and that row offers to
        // finish the barracks. The count is compared with a bool, so exactly one such button may
        // show.
        EXPECT_EQ(countShown("btn_condition_operate_build_free"), left < kFree);
        openSpeedup(kBarracksIndex, kSpeedupUpgrade);
        EXPECT_EQ(isShown("node_finish_work_free"), left < kFree);
        openAnew<UiBuildingTechResearchPanel>(kUiBuildingTechResearchPanel)->setSubjectId(1);
        EXPECT_EQ(isShown("btn_research_free"), left < kFree);
        EXPECT_EQ(countShown("btn_condition_operate_researching_free"), left < kFree);
        openAnew<UiBuildingTechTreePanel>(kUiBuildingTechTreePanel)->setSpecialtyType(1);
        EXPECT_EQ(countShown("img_operate_free"), left < kFree);
    }
}

TEST_F(BuildingWindowsTest, TheFirstFailureIsToldAndTheQueueDoesNotCountAtOnce)
{
    const BuildingLevelConfig& level = *findConfig<BuildingLevelConfig>(kMainHouse, 5);
    // Runs one of the checks on the same level and gives its tip. What was recorded before is
    // dropped first, so an old tip cannot pass for a new one.
    const auto tipOf = [&](bool (Conditions::*require)() const) {
        forget();
        return (Conditions::ofUpgrade(level).*require)() ? "met" : lastTip();
    };
    startWorks(1000);
    own.wood = own.stone = 0;
    // Everything fails here at once. The test then mends one condition after another, and each new
    // tip shows which check comes next: the builders, the college, wood, stone.
    EXPECT_EQ(tipOf(&Conditions::requireAll), "All builders are busy");
    EXPECT_EQ(tipOf(&Conditions::requireAllButQueue), "College must reach level 4");
    homeCity().buildings[1].level = 4;
    EXPECT_EQ(tipOf(&Conditions::requireAllButQueue), "Wood: 10000 needed");
    own.wood = 10'000;
    EXPECT_EQ(tipOf(&Conditions::requireAllButQueue), "Stone: 7500 needed");
    // Exactly the amount needed is enough.
    own.stone = 7500;
    EXPECT_EQ(tipOf(&Conditions::requireAllButQueue), "met");
}

TEST_F(BuildingWindowsTest, ARunningResearchIsPricedLikeABuildingAndANewOneByItsOwnConstant)
{
    // With 300 of the 1080 seconds free, 780 are paid for. A new research divides them by the 10
    // of row 9, which gives 78; a running one divides by the 100 of row 8, and 7.8 becomes 8.
    table("initvalue.csv", "Type,Value\n1,0\n2,0\n3,0\n4,0\n5,0\n6,0\n7,0\n8,100\n9,10\n");
    openAnew<UiBuildingTechResearchPanel>(kUiBuildingTechResearchPanel)->setSubjectId(1);
    EXPECT_EQ(text("txt_consume_quick_gold"), "78") << "1080 s, less the free ones";
    startWorks(1080);
    openSpeedup(1, kSpeedupResearch);
    EXPECT_EQ(text("txt_finish_work_price"), "8");
    // One less than the price, so a tip must come and no request.
    own.gold = 7;
    tap("btn_finish_work");
    EXPECT_EQ(lastTip(), "You don't have enough gold to finish the research");
    EXPECT_EQ(sentCount(243), 0);
}

TEST_F(BuildingWindowsTest, WhatIsNoLongerFreeTakesNoGoldWithoutAQuestion)
{
    static constexpr int kWhole = 86'400;
    // The town hall's next level asks for a college of level 4; without it the button would be
    // refused before the price mattered.
    homeCity().buildings[1].level = 4;
    own.freeSpeedUpSeconds = kWhole;
    // The window was drawn while the work was free. The tap must notice that this has changed, ask
    // first, and send the request only after the answer.
    const auto press = [this](const char* button, int request) {
        own.freeSpeedUpSeconds = 0; // its time ran out while the window stood
        tap(button);
        EXPECT_EQ(sentCount(request), 0);
        step(0.5);
        tap("btn_ok");
        EXPECT_EQ(sentCount(request), 1);
        endWait();
        // Set back so that the next window is drawn as free again.
        own.freeSpeedUpSeconds = kWhole;
    };
    openAnew<UiBuildingsUpgradePanel>(kUiBuildingsUpgradePanel)->setEntryIndex(kHouseIndex);
    press("btn_upgrade_free", 228);
    openAnew<UiBuildingTechResearchPanel>(kUiBuildingTechResearchPanel)->setSubjectId(1);
    press("btn_research_immediate", 242);
}

TEST_F(BuildingWindowsTest, HeldPropsComeFirstAndThoseForThisWorkBeforeThoseForAny)
{
    table("propaccelerate.csv",
        "Type,Name,Style\n1041,any,1\n1042,heldAny,1\n1043,build,2\n1044,heldBuild,2\n1045,train,4\n1046,march,6\n");
    receiveList<PropEntry>(
        83, { { .uid = 1, .propType = 1042, .count = 9 }, { .uid = 2, .propType = 1044, .count = 1 } });
    const auto listed = [this] {
        std::string names;
        for (int index = 0; index < rowCount("listView"); ++index)
            names += text(row("listView", index, "txt_prop_title")) + " ";
        return names;
    };
    startWorks(1000);
    openSpeedup(kBarracksIndex, kSpeedupUpgrade);
    // Held props come before those to buy, and in both halves the ones for building stand before
    // the ones for any work. Those for training and marching are left out.
    EXPECT_EQ(listed(), "heldBuild heldAny build any ");
    // Of the two held props just the one with a count of 9 can be used several at a time.
    EXPECT_EQ(countShown("btn_prop_multi"), 1);

    // It began 30 seconds ago and lasts 120, so 90 are left, shown as 1:30.
    CountryWarProcessor::sharedCountryWarProcessor()->marches.append(
        { .movementId = 7, .startTime = User::sharedUser()->getServerTime() - 30, .duration = 120 });
    openSpeedup(7, kSpeedupMarch);
    // For a march not even the props for any work are listed, and neither buying nor finishing for
    // gold is offered.
    EXPECT_EQ(listed(), "march ");
    EXPECT_EQ(text("txt_speedup_left_time"), "1:30");
    EXPECT_EQ(countShown("btn_buy_to_use") + countShown("btn_finish_work"), 0);
    // The marches lie in a singleton that the fixture's constructor does not set back.
    CountryWarProcessor::sharedCountryWarProcessor()->marches.clear();
}

TEST_F(BuildingWindowsTest, AsManySoldiersAreProposedAsTheStockLastsFor)
{
    player.stateAttribute.total[kTotalBarracksCount] = 500;
    // The smallest limit decides, rounded down. A recruit takes 2 coins and 3 iron, so 201 coins
    // last for 100 and 32 iron for 10. A wounded man takes 1 iron, so 32 iron heal 32 of 70, while
    // 800 wounded are cut to the total of 500.
    constexpr struct {
        barrack_ui_type mode;
        int coins, iron, wounded;
        const char* proposed;
    } kCases[] = { { kBarracksMode, 9000, 9000, 0, "500" }, { kBarracksMode, 201, 9000, 0, "100" },
        { kBarracksMode, 9000, 32, 0, "10" }, { kBarracksMode, 1, 9000, 0, "0" },
        { kHospitalMode, 9000, 9000, 70, "70" }, { kHospitalMode, 9000, 9000, 800, "500" },
        { kHospitalMode, 9000, 32, 70, "32" }, { kHospitalMode, 9000, 9000, 0, "0" } };
    for (const auto& one : kCases) {
        own.coin = one.coins;
        own.iron = one.iron;
        own.injuredSoldiers = one.wounded;
        openSoldiers(one.mode);
        EXPECT_EQ(text("txt_train_current_number"), one.proposed);
    }
    // Nothing is proposed without iron, yet the number can still be raised by hand. Training must
    // then be refused without a request.
    own.iron = 0;
    openSoldiers(kBarracksMode);
    step(0.3);
    hold("btn_add", 1.7);
    EXPECT_GE(number("txt_train_current_number"), 1 + 2 + 3) << "the step grows";
    tap("btn_train");
    EXPECT_EQ(sentCount(234), 0);
}

TEST_F(BuildingWindowsTest, TheHospitalKeepsNothingOfBarracksAtTheirHighestLevel)
{
    // Type 8 has no row after level 3 and type 7 goes on to level 4, so at the same level the
    // barracks are at their end and the hospital is not.
    table(
        "buildinglevel.csv", "Type,Level,Strength,EffectType1,EffectValue1\n8,3,30,10,2000\n7,3,40,0,0\n7,4,50,0,0\n");
    openSoldiers(kBarracksMode);
    EXPECT_TRUE(isShown("node_level_max") && !isShown("btn_upgrade"));
    openSoldiers(kHospitalMode);
    EXPECT_TRUE(!isShown("node_level_max") && isShown("btn_upgrade"));
    EXPECT_EQ(text("txt_building_current_effect_1"), "");
}

TEST_F(BuildingWindowsTest, TheBuildPageKeepsNoValueOfAnotherType)
{
    auto* window = openAnew<UiBuildingResourcePanel>(kUiBuildingResourcePanel);
    window->showBuildingInfo(kFirstProducer, 5);
    EXPECT_EQ(countShown("txt_effect_value"), 3);
    // The same window is filled again without being closed, so the third value of the farm has to
    // be hidden.
    window->showBuildingInfo(kEmbassy, 0);
    EXPECT_EQ(countShown("txt_effect_value"), 2);
}

TEST_F(BuildingWindowsTest, TheStyleOfABuildingChoosesItsPage)
{
    constexpr std::pair<int, const char*> kPages[] = { { kCollege, "politicPage" }, { kTradeHouse, "tradePage" },
        { kSchool, "" }, { kFirstProducer, "resourcePage" }, { 14, "challengePage" }, { 13, "assistPage" },
        { kEmbassy, "buildPage" } };
    receiveList<BuildingEntry>(200,
        { { 1, kCollege, 0, 1 }, { 2, kTradeHouse, 0, 1 }, { 3, kSchool, 0, 1 }, { 4, kFirstProducer, 0, 1 },
            { 5, 14, 0, 1 }, { 6, 13, 0, 1 }, { 7, kEmbassy, 3, 1 } });
    auto* window = open<UiBuildingsPanel>(kUiBuildingsPanel);
    for (const auto& [type, expected] : kPages) {
        window->setBuildingType(type);
        // Joins the names of all pages that are shown, so a page left over from the type before
        // would spoil the match. The school's empty name stands for no page at all.
        std::string shown;
        for (const auto& page : kPages)
            if (*page.second && isShown(page.second))
                shown += page.second;
        EXPECT_EQ(shown, expected) << type;
    }
}

TEST_F(BuildingWindowsTest, AQuestionOutlastsItsWindowAndStillMeansItsBuilding)
{
    receiveList<BuildingEntry>(
        200, { { 5, kFirstProducer, 1, 1 }, { 6, kFirstProducer, 7, 2 }, { 8, kFirstProducer, 8, 3 } });
    open<UiBuildingResourcePanel>(kUiBuildingResourcePanel)->showBuildingInfo(kFirstProducer, 7);
    tap("btn_remove");
    receive(203, { 5 }); // the list moves up
    step(0.5);
    EXPECT_FALSE(isOpen(kUiBuildingResourcePanel));
    tap("btn_sure");
    ASSERT_EQ(sentCount(230), 1);
    // With building 5 gone, those behind it have moved forward in the list. The answer must still
    // mean 6, the farm on field 7 for which the question was asked, and not the one now in its old
    // place.
    EXPECT_EQ(sent<S2CBuildingId>(230).buildingId, 6);
}

TEST_F(BuildingWindowsTest, ATreeForksJoinsAndEndsAtItsFirstEmptyRow)
{
    // Subject 1 forks into 2 and 3, which join again in 4. Row 5 is empty, so subject 8 in row 6
    // gets no item, and neither does 7 in column 8. Subject 6 needs one that stands three rows
    // above it, too far for a line.
    table("collegetree.csv",
        "SubjectID,Icon,Specialty,PosRow,PosCol,PreviousID1,PreviousID2,MaxLevel\n"
        "1,subject_1,1,1,4,0,0,5\n2,subject_1,1,2,3,1,0,5\n3,subject_1,1,2,5,1,0,5\n4,subject_1,1,3,4,2,3,5\n"
        "5,subject_1,1,4,4,4,0,5\n6,subject_1,1,4,7,1,0,5\n7,subject_1,1,4,8,4,0,5\n8,subject_1,1,6,1,0,0,5\n");
    auto* tree = open<UiBuildingTechTreePanel>(kUiBuildingTechTreePanel);
    tree->setSpecialtyType(1);
    auto* view = find<engine::ScrollView>("scrollView");
    const auto dot = [view](int tag) { return dynamic_cast<engine::ImageView*>(view->getChildByTag(tag)); };
    // A line hangs as child 9999 under the node where it ends. Without such a child the result is
    // null, which the check on subject 6 relies on.
    const auto lineOf
        = [](const engine::Node* end) { return dynamic_cast<engine::ImageView*>(end->getChildByTag(9999)); };
    const auto item = [tree](int id) { return tree->getItemBySubjectId(id); };

    EXPECT_FALSE(item(7) || item(8)) << "beyond the last slot, and behind an empty row";
    EXPECT_EQ(item(3)->getPosition(), (engine::Vec2 { 600, 634 - 440 }));
    // The dot below a fork is tagged 20000 plus the subject's id, the dot above a join 10000 plus
    // it.
    ASSERT_TRUE(dot(20001) && dot(10004));
    EXPECT_EQ(dot(20001)->getPosition(), (engine::Vec2 { 480, 634 - 350 + 40 }));
    EXPECT_EQ(dot(10004)->getPictureName(), "buildings/Build_Tech_Piont.png") << "its parents are open";
    EXPECT_EQ(lineOf(item(4)->getLeftNode())->getPictureName(), "buildings/Build_Tech_Line_Blue.png");
    // From column 3 to the dot in column 4 it is 120 across and 90 in height. That makes a line of
    // 150, slanted by the angle whose tangent is 90 / 120.
    EXPECT_NEAR(lineOf(item(2)->getRightNode())->getRotation(), 36.87, 0.01);
    EXPECT_EQ(lineOf(item(2)->getRightNode())->getContentSize().width, 150);
    EXPECT_EQ(lineOf(item(4)->getRightNode())->getContentSize().width, 240);
    EXPECT_FALSE(lineOf(item(6)->getLeftNode())) << "what it needs stands further back";

    // The message takes an address, so the row needs a variable of its own.
    const int third = 3;
    post(kJumpToTreeRow, &third);
    EXPECT_NEAR(view->getInnerContainerPosition().x, 1286 / 2.0 - 1080, 0.5);
}

TEST(BuildingTitleTest, OnlyANameOfTwoCharactersIsSpaced)
{
    // Characters are counted and not bytes. The castle further down is a single character,
    // although it takes four bytes in UTF-8 and two units in UTF-16.
    EXPECT_EQ(spacedTitle("兵营"), "兵 营");
    EXPECT_EQ(spacedTitle("医疗所"), "医疗所");
    EXPECT_EQ(spacedTitle("🏰"), "🏰");
    // Two bytes that are not valid UTF-8 come back unchanged.
    EXPECT_EQ(spacedTitle("\xff\xfe"), "\xff\xfe");
}

} // namespace
