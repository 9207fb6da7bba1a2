/*
 * Runs the whole city through the shared Manor: camera, fields, buildings, work and taps. enter()
 * sends the building list and loads the layout, then the tests send further records or add works
 * to the guild's list and look at the named nodes. Works appended directly send no message, so
 * they show only after refreshBuildings() or the city's own round, for which the tests wait 2.1
 * seconds. Before a tap the camera has to come to rest, or the finger misses the building.
 */
#include "Game/Manor/Manor.h"
#include "Game/Protocol/ContentTipsRecords.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/ExpeditionPanel/Kinds.h"
#include "Game/Ui/RankingPanel/Kinds.h"
#include "Game/Ui/ShopPanel/Kinds.h"

#include "Game/Data/GameOptions.h"
#include "Game/Data/UiConfigPramas.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Manor/ProduceCollected.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/HospitalProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "engine/widget/Widget.h"
#include "tests/support/UiTest.h"

namespace {

constexpr int kFarm = 9;
constexpr int kQuarry = 11;
constexpr int kMap = 2600; // the sample's map is 2600 x 1600

struct ManorTest : UiTest {
    // The processors are shared, so init() clears what an earlier test left in them. A peerage of
    // 100 keeps rank from closing a building, and the test about rank lowers it itself.
    ManorTest()
    {
        BuildingProcessor::sharedBuildingProcessor()->init();
        CollegeProcessor::sharedCollegeProcessor()->init();
        GuildProcessor::sharedGuildProcessor()->init();
        HospitalProcessor::sharedHospitalProcessor()->init();
        player.attributes.peerage = 100;
    }

    void enter(std::initializer_list<BuildingEntry> list)
    {
        // The list comes before load(), so that the city finds its buildings when it is set up.
        receiveList<BuildingEntry>(200, list);
        city->load("ui/manor/manor.csb", "ui/manor/manor.plist");
        step();
    }
    static BuildingEntry house(int level) { return { .buildingId = 1, .type = kMainHouse, .level = level }; }

    /// The work on a building or, without one, in the college.
    void startWork(int buildingId, int seconds, int isHelpAsked = 0)
    {
        // Building 0 stands for the college's research. startWork(2, 600) adds work 72 of kind 0,
        // and startWork(0, 60) adds work 70 of kind 1. Works pile up until a test clears the list.
        GuildProcessor::sharedGuildProcessor()->works.append({ .workId = 70 + buildingId,
            .kind = buildingId ? 0 : 1,
            .buildingId = buildingId,
            .subjectId = 1,
            .start = now(),
            .duration = seconds,
            .isHelpAsked = isHelpAsked });
    }
    static int now() { return User::sharedUser()->getServerTime(); }

    void breathe(double seconds)
    {
        // The city's time and the game's advance together, frame by frame, so camera moves and
        // timers stay in step.
        for (; seconds > 0; seconds -= 1.0 / 60) {
            city->breathe(1.0f / 60);
            step();
        }
    }
    /// After a move there, so that a finger can reach it.
    void tapBuilding(engine::Widget* touch)
    {
        // A failed ASSERT leaves only this helper. The calling test goes on.
        ASSERT_TRUE(touch);
        breathe(1);
        tap(touch);
    }
    // A bare layout is enough for a window to open, and isOpen() asks for no more.
    void makeWindow(int kind) { file(findUiConfig(kind)->layoutFile, "<layout size='10 10'/>"); }

    Manor* city = Manor::getInstance();
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
};

// --- Camera

TEST_F(ManorTest, TheCameraStaysOnTheMap)
{
    enter({ house(5) });
    EXPECT_FALSE(city->checkBound());
    const engine::Vec2 start = city->getCameraPosition();
    city->setSpeed({ 100, 100 });
    city->setCameraPosition({ 99999, 500 });
    // The camera's position is the middle of the view, so it stops 667, half a view, before the
    // edge: 2600 - 667 = 1933.
    EXPECT_EQ(city->getCameraPosition(), (engine::Vec2 { kMap - 667, 500 }));
    EXPECT_FALSE(city->checkBound());
    // One second at speed 100 takes y from 500 to 600, while x stays at the edge. Being stopped in
    // one direction must not end the movement in the other.
    city->updateCamera(1); // what was stopped at the edge goes on along it
    EXPECT_EQ(city->getCameraPosition(), (engine::Vec2 { kMap - 667, 600 }));

    city->setFastMove({ -50, 700 });
    breathe(2);
    EXPECT_EQ(city->getCameraPosition(), (engine::Vec2 { 667, 700 })) << "a way beyond the map ends at its edge";

    city->unload();
    city->load("ui/manor/manor.csb", "ui/manor/manor.plist");
    // The position is compared after a short breath, once the reloaded city has had a frame to
    // place its camera.
    city->breathe(0.01f);
    EXPECT_EQ(city->getCameraPosition(), (engine::Vec2 { 667, 700 })) << "where the player left";
    EXPECT_NE(start, city->getCameraPosition());

    city->unload();
    // init() forgets the buildings and with them the remembered place, so the camera begins where
    // it did at the very first load.
    BuildingProcessor::sharedBuildingProcessor()->init(); // another player logs in
    enter({ house(5) });
    breathe(0.5);
    EXPECT_EQ(city->getCameraPosition(), start);
}

TEST_F(ManorTest, ASlideRunsOut)
{
    enter({ house(5) });
    GameOptions::GetInst()->ManorSlideDeceleration = 400;
    const engine::Vec2 start = city->getCameraPosition();
    // While the map is held, a speed moves nothing.
    city->setCanMoveMap(false);
    city->setSpeed({ 100, 0 });
    city->updateCamera(0.125f);
    EXPECT_EQ(city->getCameraPosition(), start);
    city->setCanMoveMap(true);
    city->setSpeed({ 100, 0 });
    // The step moves first and brakes afterwards: 100 * 0.125 = 12.5, then the speed falls by 400
    // * 0.125 to 50 and gives 6.25, then it is 0. The other six steps must add nothing and not run
    // backwards.
    for (int i = 0; i < 8; ++i)
        city->updateCamera(0.125f);
    EXPECT_FLOAT_EQ(city->getCameraPosition().x, start.x + 12.5f + 6.25f);
}

TEST_F(ManorTest, MovesToTheBestBuildingOrAFreeField)
{
    // No farm, but two quarries. The one of level 4 on field 1 has to win over the one of level 1
    // on field 3, although it comes later in the list.
    enter({ house(5), { .buildingId = 2, .type = kQuarry, .station = 3, .level = 1 },
        { .buildingId = 3, .type = kQuarry, .station = 1, .level = 4 } });
    EXPECT_EQ(city->fastMoveToManorDynamicBuilding(kFarm, true),
        city->getBuildingBtn(guide_ui_focus_building_resource, kQuarry))
        << "another producer in place of the farm";
    EXPECT_EQ(find("manor_building_target")->getPosition(), find("build_field_1")->getPosition());
    EXPECT_TRUE(isShown("manor_building_target"));
    EXPECT_EQ(city->getCurSelectedBuildingLayout(), city->getBuildingBtn(guide_ui_focus_building_resource, kQuarry));
    city->touchMapBegan();
    EXPECT_FALSE(isShown("manor_building_target"));

    // Nothing of type 12 stands here, so the marker goes to a field instead. Field 1 is taken,
    // which makes 2 the lowest free one.
    city->fastMoveToManorDynamicBuilding(12, true);
    EXPECT_EQ(find("manor_building_target")->getPosition(), find("build_field_2")->getPosition());
    // There is no static building 16, and a farm is not one of the single buildings. Both give
    // null.
    EXPECT_EQ(city->fastMoveToManorStaticBuilding(16, true), nullptr);
    EXPECT_EQ(city->getBuildingBtn(guide_ui_focus_building_single, 9), nullptr);
}

// --- Fields and what stands on them

TEST_F(ManorTest, AResourceBuildingCoversItsField)
{
    enter({ house(5), { .buildingId = 2, .type = kFarm, .station = 7, .level = 2 },
        { .buildingId = 3, .type = kFarm, .station = 99, .level = 2 } });
    EXPECT_FALSE(isShown("build_field_7"));
    EXPECT_EQ(find("node_buildings")->countChildren(), 1) << "there is no field 99";
    // The record names only the building's id. Its field has to appear again once the farm is
    // gone.
    receive(203, { 2 });
    EXPECT_TRUE(isShown("build_field_7"));
    // A new farm on field 8 with level 0 and its upgrade running: a building covers its field from
    // the start of the work.
    receive(201, { 4, kFarm, 8, 0, 0, 0, 0, 1 });
    EXPECT_FALSE(isShown("build_field_8"));
}

TEST_F(ManorTest, TheMainHouseUnlocksFields)
{
    enter({ house(4) }); // field 13 opens with level 5
    EXPECT_TRUE(isShown("build_field_13,img_lock"));
    EXPECT_EQ(text("build_field_13,txt_lock"), "Town hall: level 5");
    EXPECT_FALSE(isShown("build_field_12,img_lock"));
    // Record 202 changes one building. Level 5 is enough for field 13 but not yet for 16.
    receive(202, { 1, kMainHouse, 0, 5, 0, 0, 0, 0 });
    EXPECT_FALSE(isShown("build_field_13,img_lock"));
    EXPECT_TRUE(isShown("build_field_16,img_lock"));
    // A whole new list must open fields as well, because a level may rise without a 202 ever
    // arriving.
    receiveList<BuildingEntry>(200, { house(20) });
    EXPECT_FALSE(isShown("build_field_16,img_lock")) << "it rose while the line was cut";
}

TEST_F(ManorTest, CollectsWhatWaits)
{
    // Farm 2 has been working for 300 seconds, farm 3 has no start time.
    enter({ house(5), { .buildingId = 2, .type = kFarm, .station = 1, .level = 2, .workStart = now() - 300 },
        { .buildingId = 3, .type = kFarm, .station = 2, .level = 2 } });
    EXPECT_FALSE(isShown("node_buildings,btn_operate_receive"));
    // The button comes with the city's round and not with loading.
    step(2.1);
    EXPECT_TRUE(isShown("node_buildings,btn_operate_receive"));
    tapBuilding(city->fastMoveToManorDynamicBuilding(kFarm, false));
    EXPECT_EQ(sentCount(233), 1);

    std::vector<int> totals;
    whenPosted(kProduceCollected, [&totals](const ProduceCollected& data) { totals.push_back(data.amount); });
    // The entries give a building and its amount. Each farm floats its own, 300 and 40, while the
    // posted total is 300 + 40 = 340.
    receiveList<BuildingResourceEntry>(205, { { 2, 0, 300 }, { 3, 0, 40 } });
    EXPECT_EQ(text("node_buildings,txt_value"), "+300");
    step(2);
    EXPECT_EQ(totals, std::vector({ 340, 340 })) << "both buildings tell the sum";
}

// --- Work

TEST_F(ManorTest, OffersWhatEndsAnUpgrade)
{
    player.attributes.freeSpeedUpSeconds = 300;
    // With 300 free seconds, 302 is too long to end for free, so help is offered until it has been
    // asked for. Exactly 300 is already free for a building, unlike research in the college.
    const struct {
        int seconds;
        int isHelpAsked;
        bool free, help, freeTime;
    } kCases[] = {
        { 302, 0, false, true, true },
        { 302, 1, false, false, true },
        { 300, 0, true, false, false },
    };
    enter({ house(5), { .buildingId = 2, .type = 3, .level = 2, .isUpgrading = 1 } });
    for (const auto& expected : kCases) {
        SCOPED_TRACE(expected.seconds);
        // startWork() only appends, so the work of the previous case has to go first.
        GuildProcessor::sharedGuildProcessor()->works.clear();
        startWork(2, expected.seconds, expected.isHelpAsked);
        city->refreshBuildings();
        EXPECT_TRUE(isShown("node_building_league,bar_left_time"));
        EXPECT_EQ(isShown("node_building_league,btn_operate_free"), expected.free);
        EXPECT_EQ(isShown("node_building_league,btn_operate_help"), expected.help);
        EXPECT_EQ(isShown("node_building_league,txt_left_free_time"), expected.freeTime);
    }
    // The last case, with 300 seconds, still stands, so the free button is there to be tapped.
    city->fastMoveToManorDynamicBuilding(3, false);
    breathe(1);
    tap("node_building_league,btn_operate_free");
    EXPECT_EQ(sentCount(231), 1);
    // The main house has no work of its own and must not show a bar because of its neighbour.
    EXPECT_FALSE(isShown("node_building_kinghouse,bar_left_time"));
}

TEST_F(ManorTest, TheCollegeShowsBothOfItsWorks)
{
    player.attributes.freeSpeedUpSeconds = 60;
    // The works are changed without a message, so each check refreshes the buildings first.
    const auto expectShown = [this](bool upgrade, bool research) {
        city->refreshBuildings();
        EXPECT_EQ(isShown("node_building_tech,txt_time_build"), upgrade);
        EXPECT_EQ(isShown("node_building_tech,txt_time_research"), research);
    };
    enter({ house(5), { .buildingId = 2, .type = kCollege, .level = 2 } });
    expectShown(false, false);
    // 60 seconds against 60 free ones still offers help. After the 2.1 seconds below, the rest is
    // under 60 and the free button takes its place.
    startWork(0, 60);
    expectShown(false, true);
    EXPECT_TRUE(isShown("node_building_tech,btn_operate_help_")) << "free only below the free seconds";
    step(2.1);
    EXPECT_TRUE(isShown("node_building_tech,btn_operate_free_"));
    // The record marks the college as upgrading before the matching work is added.
    receive(202, { 2, kCollege, 0, 2, 0, 0, 0, 1 });
    startWork(2, 600);
    expectShown(true, true);
    // Only the upgrade is put back, so the research line has to vanish although the college is
    // still busy.
    GuildProcessor::sharedGuildProcessor()->works.clear();
    startWork(2, 600);
    expectShown(true, false);
}

TEST_F(ManorTest, SoldiersExerciseInEachTrainingUntilItEndsOrIsCancelled)
{
    enter({ house(5), { .buildingId = 2, .type = kFirstBarracks, .level = 2 } });
    // Looked up once: the same node has to fade in and out in both trainings.
    const engine::Node* soldier = find("anim_soldier_sword,soldier_0");
    // The second training shows that the end of the first has not left the soldiers hidden for
    // good.
    for (int training = 0; training < 2; ++training) {
        receive(202, { 2, kFirstBarracks, 0, 2, now(), 50, 600, 0 });
        MessageCenter::sharedMessageCenter()->postMessage(kTrainingStarted);
        step(3.1);
        EXPECT_TRUE(isShown("anim_soldier_sword"));
        EXPECT_EQ(soldier->getOpacity(), 255) << training;
        // A training without start and duration is over or cancelled. After 3.1 seconds the
        // soldier is fully faded, as he was fully visible before.
        receive(202, { 2, kFirstBarracks, 0, 2, 0, 0, 0, 0 });
        step(3.1);
        EXPECT_EQ(soldier->getOpacity(), 0) << training;
    }
}

// --- Taps

TEST_F(ManorTest, OpensTheWindowOfABuilding)
{
    // With a layout at hand, the ranking window can stay shut further down only for want of its
    // row.
    makeWindow(kUiRankingPanel);
    enter({ house(2) });
    // Closes the window again, so that the next check cannot be met by one left open.
    const auto expectOpened = [this](int kind) {
        EXPECT_TRUE(isOpen(kind)) << kind;
        UiManager::getInstance()->closeUi(kind);
    };
    tapBuilding(city->fastMoveToManorDynamicBuilding(kMainHouse, false));
    expectOpened(kUiBuildingKingHousePanel);
    tapBuilding(city->fastMoveToBlankStationField(kFarm));
    expectOpened(kUiBuildingBuildSelectPanel);

    // The table has only row 1. The market opens all the same, but the ranking is building 8 and
    // needs its own row.
    table("buildingstatic.csv", "Type,Name\n1,x\n");
    // The argument counts from 0, so building 12 is passed as 11.
    city->onClickedNodeStaticBuilding(12 - 1);
    expectOpened(kUiMarketPanel);
    city->onClickedNodeStaticBuilding(8 - 1);
    EXPECT_FALSE(isOpen(kUiRankingPanel)) << "not without its row";
    // Row 11 alone asks for a rank, and it decides about the market. A peerage of 0 is below its
    // 2.
    table("guideopen.csv",
        "Type,Name,Peerage\n1,x,0\n2,x,0\n3,x,0\n4,x,0\n5,x,0\n6,x,0\n7,x,0\n8,x,0\n9,x,0\n10,x,0\n11,x,2\n");
    player.attributes.peerage = 0;
    city->onClickedNodeStaticBuilding(12 - 1);
    EXPECT_FALSE(isOpen(kUiMarketPanel)) << "it opens with a higher rank";

    city->onClickedNodeBuilding(4 - 1); // the embassy comes with level 3
    EXPECT_EQ(text("txt_msg"), "Town hall: level 3");
}

TEST_F(ManorTest, ATapOpensOneWindowAndADragNone)
{
    for (const int kind : { kUiDrawCardMainPanel, kUiRankingPanel })
        makeWindow(kind);
    enter({ house(5) });
    engine::Widget* ranking = city->fastMoveToManorStaticBuilding(8, false);
    // The camera has to stand still before the point is taken, or it would no longer lie on the
    // building.
    breathe(1);
    const engine::Vec2 point = ranking->toWorldSpace({ 60, 60 });
    // Positions are relative to a parent, so the world point is converted for each. After that
    // three touch areas lie under one finger.
    for (const char* name : { "layout_touch_expedition", "layout_touch_drawcard" }) // both over the building
        find(name)->setPosition(find(name)->getParent()->toNodeSpace(point));
    const auto countWindows = [this] {
        return int { isOpen(kUiDrawCardMainPanel) } + isOpen(kUiRankingPanel) + isOpen(kUiExpeditionPanel);
    };
    // The drag begins and ends over the building, so only the distance of 40 tells it from a tap.
    touchDown(point - engine::Vec2 { 20, 0 });
    moveTo(point + engine::Vec2 { 20, 0 });
    up(point + engine::Vec2 { 20, 0 });
    EXPECT_EQ(countWindows(), 0);
    tap(point);
    // Which of the three opens is left free, as long as it is just one.
    EXPECT_EQ(countWindows(), 1);
}

TEST_F(ManorTest, KeepsItsRoundsToItself)
{
    enter({ house(5) });
    const engine::Node* map = find("node_npcs")->getParent();
    const int children = map->countChildren();
    // Loading again replaces the people. Bubbles are nodes beside them, so any left behind would
    // raise the count.
    city->loadNpcs();
    EXPECT_EQ(map->countChildren(), children) << "the old bubbles go with their people";
    // Empties the record of posted messages, so that the last check counts only those of the
    // round.
    forget();
    // A hint lit without a reason: the round must put it out by itself and tell nobody.
    find("img_hospital_new_tips")->setVisible(true);
    step(2.1);
    EXPECT_FALSE(isShown("img_hospital_new_tips"));
    EXPECT_EQ(posted(kContentTipsChanged), 0);
}

TEST_F(ManorTest, ATapMayEndTheCity)
{
    GameManager* game = GameManager::getInstance();
    receiveList<BuildingEntry>(200, { house(5) });
    // Started as a stage and not with enter(), because the tap has to lead from one stage to
    // another.
    game->startStage(kManorStage);
    ASSERT_TRUE(city->isLoaded());
    tapBuilding(city->fastMoveToManorStaticBuilding(14, false));
    // The stage changes within the tap itself, so the city is unloaded while its own touch is
    // being handled. The step at the end runs what was still pending after its nodes are gone.
    EXPECT_TRUE(game->isInStage(kLoadStage));
    EXPECT_FALSE(city->isLoaded());
    step(0.1);
}

} // namespace
