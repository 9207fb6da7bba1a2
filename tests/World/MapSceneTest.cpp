/*
 * Drives the map by its stage, camera, commands and server notices, and checks what the scene then
 * holds: children of named layers, widgets found by id, posted messages and the camera's place.
 * Most tests arrive first, change the shared war data or the camera, and then step some frames,
 * because widgets, tiles and commands are worked off over several of them. Fog is worked out on a
 * worker thread and has to be waited for. The last two tests need no stage: they check a dashed
 * line and a quadtree by themselves.
 */
#include "Game/Data/GameOptions.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NationProcessor.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarBandit.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarCity.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarResource.h"
#include "Game/World/CountryCommandManager.h"
#include "Game/World/CountryWarCollectTroopManager.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/CountryWarNodePool.h"
#include "Game/World/CountryWarSquarreTree.h"
#include "Game/World/DashLineNode.h"
#include "Game/World/DollyCamera.h"
#include "Game/World/MapMessages.h"
#include "engine/picture/Texture.h"
#include "engine/widget/Widget.h"
#include "tests/World/MapFixture.h"

#include <thread>

using engine::Node;
using engine::Vec2;

namespace {

struct MapSceneTest : MapFixture {
    static int countTiles()
    {
        const auto& tiles = map().getRootNode()->findByName("node_detail")->getChildren();
        // Children with a negative tag are no tiles and are left out.
        return static_cast<int>(std::ranges::count_if(tiles, [](const auto& tile) { return tile->getTag() >= 0; }));
    }
    /// Its worker runs by the real clock.
    void waitForFog()
    {
        // The turns are limited, so a worker that does not finish makes the test's later checks
        // fail instead of hanging the run. The zero steps let the map take up the result without
        // moving game time on.
        for (int turn = 0; turn < 20'000 && !map().isFogSettled(); ++turn) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            step(0);
            map().breathe(0);
        }
    }
    void command(int type, int param = -1, int param2 = 0)
    {
        // The command is queued and the one step after it carries it out, so the queue should be
        // empty before: a command waiting in front would take that frame.
        CountryCommandManager::getInstance()->addCommand(CountryWarCommand::create(type, param, param2));
        step();
    }
    void changeHands(int cityId, int camp)
    {
        // The war's record and the country manager both learn of the new holder, the record first,
        // so that whatever the manager's update sets off already finds the new camp there. The
        // city must be in the war's list, which start() fills.
        war().cities.getById(cityId)->holderCamp = camp;
        CountryManager::getInstance()->updateCityInfo(cityId, camp, 0);
    }
};

} // namespace

TEST_F(MapSceneTest, FliesToTheCapitalWhereCitiesPointsAndFogAppear)
{
    // Place 4 lies near enough to the capital to be in view after the flight.
    war().resourcePoints.append({ .resourceId = 70, .pointId = 4, .resourceType = 1 });
    war().resourcePoints.append({ .resourceId = 71, .pointId = 200, .resourceType = 1 }); // far away
    war().banditPoints.append({ .banditId = 80, .pointId = 4, .banditType = 1 });
    start();
    step(1.9);
    // At 1.9 seconds the flight still runs: the capital has its temporary figure, but the layers
    // of cities, resources and fog are empty.
    EXPECT_FALSE(map().isStartAnimationOver());
    EXPECT_TRUE(map().getCountryCityTemp(kCapital));
    EXPECT_EQ(countIn("map_cities") + countIn("map_resources") + countIn("map_fog"), 0);

    // This makes 2.1 seconds in all, just past the end of the flight, and the same time that
    // arrive() waits.
    step(0.2);
    EXPECT_EQ(posted(kMapOpeningOver), 1);
    EXPECT_EQ(map().getCameraPosition(), cityAt(kCapital));
    EXPECT_FLOAT_EQ(map().getCameraScale(), 0.35f);
    EXPECT_EQ(map().getCoutnryResPointById(70)->getPosition(), findPlace<ResourcePosConfig>(4));
    EXPECT_FALSE(map().getCoutnryResPointById(71));
    // Bandits are looked up by the id of their place, 4, and not by their banditId 80, while
    // resource points are found by their resourceId.
    EXPECT_TRUE(map().getCoutnryBanditPointById(4));
    EXPECT_LE(countIn("map_cities"), 2); // one at a time

    step(3);
    waitForFog();
    // By now the widgets have taken over from the placeholders, and the equal counts below show
    // one message for each widget placed.
    EXPECT_EQ(countIn("map_placeholders"), 0);
    EXPECT_EQ(map().getCountryWarCity(kCapital)->getCityData().holderCamp, 1);
    EXPECT_EQ(countIn("map_cities"), posted(kCityWidgetPlaced));
    EXPECT_EQ(countIn("map_fog"), 2);

    // The second argument asks for the target marker, which stays until the screen is touched.
    map().fastMoveToCity(kFarCity, true);
    step(1);
    EXPECT_FALSE(map().getCountryWarCity(kCapital) || map().getCoutnryResPointById(70));
    EXPECT_TRUE(map().isTargetMarkerVisible());
    MessageCenter::sharedMessageCenter()->postMessage(kScreenTouched);
    EXPECT_FALSE(map().isTargetMarkerVisible());
}

TEST_F(MapSceneTest, SlidesToRestAndStopsAtTheWorldsEdge)
{
    arrive();
    const Vec2 start = map().getCameraPosition();
    map().setSpeed({ -3000, -4000 });
    // The limit holds for the speed on the screen, not in the world: a length of 5000 at scale
    // 0.35 would be 1750 there, so it is cut down, with its direction kept.
    EXPECT_NEAR(map().getSpeed().length() * 0.35f, GameOptions::GetInst()->CountryWarSlideMaxSpeed, 0.1f);
    step(0.2);
    // Each axis stops by itself: the camera has reached the left edge and lost its speed in x,
    // while it still slides on in y.
    EXPECT_NEAR(map().getViewRect().minX(), 0, 0.01f);
    EXPECT_EQ(map().getSpeed().x, 0);
    EXPECT_LT(map().getSpeed().y, 0);
    step(1);
    EXPECT_EQ(map().getSpeed(), Vec2());
    EXPECT_LT(map().getCameraPosition().y, start.y - 1000);

    map().setFastMove({ 99'000, 99'000 }); // a glide beyond the corner ends too
    step(1);
    // Drops the messages posted so far, so the zero below shows that the camera rests in the
    // corner and does not go on pushing against it.
    forget();
    step(0.1);
    EXPECT_EQ(posted(kMapCameraMoved), 0);
    EXPECT_NEAR(map().getViewRect().maxY(), map().getWorldSize().height, 0.01f);
}

TEST_F(MapSceneTest, OnlyAChangeOfCountryThatWasGrantedLeadsToTheCapital)
{
    arrive();
    map().fastMoveToCity(kFarCity, false);
    step(2);
    const Vec2 place = map().getCameraPosition();
    // A result other than 0 is a refusal. The camera stays at the far city, although the notice
    // names a new camp.
    receive(S2CCampChanged { .result = 1, .camp = 2 });
    step(2);
    EXPECT_EQ(map().getCameraPosition(), place);
    EXPECT_FALSE(map().isTargetMarkerVisible());
    // Result 0 moves the camera even though the camp is the one that the player already has: the
    // result decides, not a comparison of camps.
    receive(S2CCampChanged { .result = 0, .camp = 1 });
    step(2);
    EXPECT_EQ(map().getCameraPosition(), cityAt(kCapital));
}

TEST_F(MapSceneTest, OnlyTheCloseViewHoldsTilesAndTheyComeOneAtATime)
{
    const auto zoom = [this](float speed) {
        // The speed is set again before each of the 40 frames, as a lasting gesture would do. At 9
        // this ends at scale 0.8, at -9 at 0.2.
        for (int frame = 0; frame < 40; ++frame, step())
            map().setScaleSpeed(speed);
        step(0.3);
    };
    arrive();
    step(4);
    EXPECT_EQ(countTiles(), 0);
    zoom(9);
    EXPECT_FLOAT_EQ(map().getCameraScale(), 0.8f);
    // Right after the zoom there are fewer than five tiles; four seconds later the whole block of
    // 7 * 9 = 63 is there. Loading them together would hold up a frame.
    EXPECT_LT(countTiles(), 5);
    step(4);
    EXPECT_EQ(countTiles(), 7 * 9);
    const std::string underCamera = "image/countryWar/Countrywar_Map_308.png"; // row 6, column 7
    EXPECT_TRUE(engine::textures::get(underCamera));
    zoom(-9);
    step(4);
    EXPECT_FLOAT_EQ(map().getCameraScale(), 0.2f);
    EXPECT_EQ(countTiles(), 0);
    // The picture has to leave the texture cache along with its tile, or the memory would stay in
    // use after zooming out.
    EXPECT_FALSE(engine::textures::get(underCamera));
}

TEST_F(MapSceneTest, TilesOutsideAPackageComeInTheBackgroundUnlessTheMapHasGone)
{
    const auto askForTiles = [] {
        map().setCameraScale(0.8f);
        // With the package file system off, the tiles must come from loose files by way of the
        // worker. It is turned on again only after the worker is done, so that no load still under
        // way finds the package after all.
        DBFileSystem::getInstance()->setEnable(false);
        map().refreshPart(false);
        engine::textures::waitForWorker();
        DBFileSystem::getInstance()->setEnable(true);
    };
    arrive();
    step(4); // the tiles that the flight began with have gone
    // Two tiles are copied to where loose files are looked for, which is why two are expected
    // below.
    for (const std::string name :
        { "image/countryWar/Countrywar_Map_308.png", "image/countryWar/Countrywar_Map_309.png" })
        ASSERT_TRUE(engine::files::copy(name, engine::files::writablePathFor(name))); // the others are missing
    askForTiles();
    // The worker has finished, but its pictures become tiles on the main thread in the next step.
    EXPECT_EQ(countTiles(), 0);
    step();
    EXPECT_EQ(countTiles(), 2);

    // The second round asks for the same tiles, but a new start comes between the finished load
    // and the step that would have placed them. The late results must not end up on the new map.
    start(kCountryWarStage, true);
    askForTiles();
    start();
    step();
    EXPECT_EQ(countTiles(), 0);
}

TEST_F(MapSceneTest, BorderArrowsAndFogFollowACityThatChangesHands)
{
    // Counts visible arrows, so that one which is merely hidden does not count.
    const auto shownArrows = [] {
        return std::ranges::count_if(
            map().getRootNode()->findByName("map_arrows")->getChildren(), &Node::isVisible, &engine::RefPtr<Node>::get);
    };
    arrive();
    waitForFog();
    const auto arrows = shownArrows();
    const int roads = CountryManager::getInstance()->getCityById(100)->roadCount;
    EXPECT_EQ(countIn("map_border"), 1);

    changeHands(100, 2); // in the middle of the country
    // The lost city is an island inside the player's country. It adds a second border, and each of
    // its roads now leads to the other side and shows an arrow, hence the growth by roadCount.
    EXPECT_EQ(countIn("map_border"), 2);
    EXPECT_EQ(shownArrows(), arrows + roads);
    EXPECT_FALSE(map().isFogSettled());
    map().setDirecterVisible(100, false);
    EXPECT_EQ(shownArrows(), arrows);
    // While the city is protected, a refresh of the arrows must not bring back those that were
    // hidden.
    war().cities.getById(100)->safeState = kCityProtected;
    map().refreshFightDirecter();
    EXPECT_EQ(shownArrows(), arrows);
}

TEST_F(MapSceneTest, ACityHasOneMarkOfEachKind)
{
    arrive();
    StrategyUnit* targets = GuildProcessor::sharedGuildProcessor()->strategy.units;
    // The city is the target of two strategies in two slots, so its one mark has to join both
    // names in the title.
    targets[0] = { .strategyType = 0, .cityId = 100 };
    targets[2] = { .strategyType = 2, .cityId = 100 };
    // The end is two seconds ahead, which the box shows as 0:02. The zero in the list of cities is
    // an empty slot.
    NationProcessor::sharedNationProcessor()->countrySurprise
        = { .cityIds = { 100, 0 }, .endTime = User::sharedUser()->getServerTime() + 2 };
    // The second turn adds the same marks again. The sum of 3 is one mark in each of the three
    // layers; six would mean that marks pile up.
    for (int turn = 0; turn < 2; ++turn) {
        map().addCityFightAnim(cityAt(100), 100);
        map().addCityStrategyEffect(cityAt(100), 100);
        map().addCitySurpriseEffect(cityAt(100), 100);
    }
    EXPECT_EQ(countIn("map_fights") + countIn("map_strategy") + countIn("map_effects"), 3);
    EXPECT_EQ(text("map_strategy,fnt_title"), "Attack/Raid");
    EXPECT_EQ(find("map_strategy,img_bg_name")->getContentSize().width, 180);
    EXPECT_EQ(text("map_effects,txt_left_time"), "0:02");
    map().removeCityStrategyEffect(100);
    EXPECT_FALSE(map().isShowCityStrategyTarget(100));

    // No strategy names the capital, yet it gets a mark, with the node for recapturing, because
    // another camp holds it.
    changeHands(kCapital, 2);
    map().addCityStrategyEffect(cityAt(kCapital), kCapital);
    EXPECT_TRUE(isShown("map_strategy,node_recapture_capital"));
    step(4);
    EXPECT_FALSE(map().getRootNode()->findByName("txt_left_time")); // the box has gone with its time
}

TEST_F(MapSceneTest, TheLostCapitalIsMarkedUntilItIsWonBack)
{
    arrive();
    step(3);
    // Holder 2 takes the capital and holder 1, the player's camp, wins it back. The mark is
    // checked after the city's refresh command, which has to set it and take it away again.
    for (const int holder : { 2, 1 }) {
        changeHands(kCapital, holder);
        command(CountryWarCommand::kRefreshCity, kCapital);
        EXPECT_EQ(map().isShowCityStrategyTarget(kCapital), holder == 2);
    }
}

TEST_F(MapSceneTest, AGathererOnHisWayDrawsALineToWhereHeGoes)
{
    arrive();
    war().gatherMarches.append({ .movementId = 9,
        .pointId = 4,
        .camp = 1,
        .leaderHeroType = 101,
        .soldiers = 500,
        .cityId = 100,
        .startTime = User::sharedUser()->getServerTime(),
        .duration = 600 });
    // Taken from the war's list, so that the changes below reach the record that the map reads
    // each frame.
    GatherMarching& march = *war().getGatherMarchingByMoveId(9);
    step();
    // A line is kept under its march's movementId as the tag. It exists before the figure does,
    // but has no dashes, as there is no figure yet for it to start from.
    const Node* line = find("map_gather_lines")->getChildByTag(9);
    ASSERT_TRUE(line);
    EXPECT_EQ(line->countChildren(), 0); // without a figure

    CountryWarCollectTroopManager::getInstance()->createTroop(9, march);
    step(0.1);
    ASSERT_GT(line->countChildren(), 3);
    // A dash and a gap take 28 + 14 = 42 in the dash test below, so a last dash within 43 of the
    // target leaves no room for another.
    EXPECT_LT(line->getChildren().back()->getPosition().distance(*findPlace<ResourcePosConfig>(4)), 43);
    // In phase 3 the line leads to the march's city instead of its point. The city is changed too,
    // which shows that the end is read from the record anew. In phase 1 there is no line at all.
    march.phase = 3;
    march.cityId = 121;
    step();
    EXPECT_LT(line->getChildren().back()->getPosition().distance(cityAt(121)), 43);
    march.phase = 1;
    step();
    EXPECT_EQ(countIn("map_gather_lines"), 0);
}

TEST_F(MapSceneTest, TheHegemonyStageShowsTheWorldToo)
{
    // Starts by another stage id; five seconds cover the flight and the placing of the cities.
    start(kHegemonyStage);
    step(5);
    EXPECT_TRUE(map().getCountryWarCity(kCapital));
}

TEST_F(MapSceneTest, PointsComeAndGoByTheServersNotices)
{
    arrive();
    const BanditPoint bandits { .banditId = 80, .pointId = 2, .banditType = 1 };
    war().resourcePoints.append({ .resourceId = 70, .pointId = 4, .resourceType = 1 });
    war().banditPoints.append(bandits);
    // The notice for a resource carries just the place, so the record has to be in the war's list
    // before; the one for bandits brings the whole record.
    map().recvAddResourcePoint(4);
    map().recvAddBanditPoint(bandits);
    const UiCountryWarResource* widget = map().getCoutnryResPointById(70);
    ASSERT_TRUE(widget && map().getCoutnryBanditPointById(2));

    war().resourcePoints.clear();
    map().recvRemoveResourcePoint(70); // no point has this id
    EXPECT_EQ(countIn("map_resources"), 1);
    map().recvRemoveResourcePoint(4);
    map().recvRemoveAllBanditPoint();
    EXPECT_EQ(countIn("map_resources") + countIn("map_bandits"), 0);
    war().resourcePoints.append({ .resourceId = 71, .pointId = 3, .resourceType = 1 });
    map().recvAddResourcePoint(3);
    // The same widget comes back for another resource: removal gave it to the pool, and the next
    // point took it out again. It must therefore carry the new place and nothing of the old one.
    EXPECT_EQ(map().getCoutnryResPointById(71), widget);
    EXPECT_EQ(widget->getPointId(), 3);

    // A separate pool of its own: the first view makes a widget for the point, the empty view
    // gives it back as a spare. Spares outlive a recent move of the camera, when they may soon be
    // needed, and are dropped after it has rested.
    const engine::RefPtr pool = CountryWarNodePool::create(CountryWarNodePool::kResources);
    pool->updateByView(map().getViewRect());
    pool->updateByView({});
    step(2.1);
    EXPECT_EQ(pool->getPoolSize(), 1); // the camera has moved lately
    step(2);
    EXPECT_EQ(pool->getPoolSize(), 0);
}

TEST_F(MapSceneTest, CarriesOutOneCommandInAFrame)
{
    arrive();
    step(3);
    CountryCommandManager& queue = *CountryCommandManager::getInstance();
    war().cities.getById(100)->level = 7;
    forget();
    // A command that the map does not know uses up its frame like the others and must not block
    // those behind it.
    queue.addCommand(CountryWarCommand::create(4)); // of no kind
    queue.addCommand(CountryWarCommand::create(CountryWarCommand::kRefreshHeroCount, kFarCity));
    queue.addCommand(CountryWarCommand::create(CountryWarCommand::kRefreshCity, 100));
    queue.addCommand(CountryWarCommand::create(CountryWarCommand::kRefreshAllHeroCounts));
    // Two frames take the first two commands. The widget still shows level 0, as it holds its own
    // copy of the city's record; the third frame refreshes it to 7, and the fourth carries out the
    // refresh of all hero counts.
    step(2.0 / 60);
    EXPECT_EQ(map().getCountryWarCity(100)->getCityData().level, 0);
    step();
    EXPECT_EQ(map().getCountryWarCity(100)->getCityData().level, 7);
    EXPECT_EQ(posted(kCityWidgetsRefreshed), 0);
    step();
    EXPECT_EQ(posted(kCityWidgetsRefreshed), 1);
    EXPECT_FALSE(queue.tryGetCommand());
}

TEST_F(MapSceneTest, FocusCommandsLetTheirCityPointOrHeroesBlink)
{
    const MovementGroup march {
        .movementId = 5, .startTime = User::sharedUser()->getServerTime(), .duration = 600, .path = { 100, kCapital }
    };
    // The march is listed before the map starts, and the map itself makes the figure that is
    // looked up below.
    war().marches.append(march);
    war().resourcePoints.append({ .resourceId = 70, .pointId = 4, .resourceType = 1 });
    arrive();
    step(3);
    const Node* city = map().getCountryWarCity(kCapital)->getCityNode()->findByName("img_normal");
    const engine::Widget* point = map().getCoutnryResPointById(70)->getTouchLWidget();
    const Node* heroes = CountryWarMapTroopManager::getInstance()->getTroop(5)->findByName("node_anim");
    // Each case names the one thing that may blink; an empty name means that the command finds
    // nothing and all three stay as they are.
    const struct {
        int type, param, param2;
        std::string_view blinking;
    } cases[] = {
        { CountryWarCommand::kFocusCity, kCapital, 0, "city" }, { CountryWarCommand::kFocusResource, 70, 0, "point" },
        { CountryWarCommand::kFocusResource, 4, 0, "" }, // its place's id
        { CountryWarCommand::kFocusTroop, 5, 2, "heroes" },
        { CountryWarCommand::kFocusTroop, 5, 4, "" }, // a troop of another kind
    };
    for (const auto& [type, param, param2, blinking] : cases) {
        SCOPED_TRACE(testing::Message() << type << ", " << param << ", " << param2);
        command(type, param, param2);
        // Short enough to catch the blink in its first phase. The two seconds at the end of the
        // turn let it run out, or it would spoil the checks of the next case.
        step(0.1);
        // Each kind blinks in its own way: the city's picture is hidden, the point is highlighted,
        // and the heroes turn half transparent.
        EXPECT_EQ(!city->isVisible(), blinking == "city");
        EXPECT_EQ(point->isHighlighted(), blinking == "point");
        EXPECT_EQ(heroes->getOpacity() < 255, blinking == "heroes");
        step(2);
    }
}

TEST_F(MapSceneTest, ALostCapitalIsATargetWhateverTheCommandsSay)
{
    // First whether city 100 is marked, then whether the capital is.
    const auto targets
        = [] { return std::pair(map().isShowCityStrategyTarget(100), map().isShowCityStrategyTarget(kCapital)); };
    arrive();
    step(3);
    command(CountryWarCommand::kShowStrategyTarget, 100);
    EXPECT_EQ(targets(), std::pair(true, false));
    changeHands(kCapital, 2);
    // The command names a third city, but it also brings the mark of the lost capital, and it
    // leaves the earlier mark on city 100.
    command(CountryWarCommand::kShowStrategyTarget, kFarCity);
    EXPECT_EQ(targets(), std::pair(true, true));
    // Clearing takes the mark from city 100 but spares the capital for as long as another camp
    // holds it.
    command(CountryWarCommand::kClearStrategyTargets);
    EXPECT_EQ(targets(), std::pair(false, true));
    changeHands(kCapital, 1);
    // With the capital won back, the same command clears its mark too.
    command(CountryWarCommand::kClearStrategyTargets);
    EXPECT_EQ(targets(), std::pair(false, false));
}

TEST_F(MapSceneTest, AReturnShowsThePlaceThatWasLeftWithItsFog)
{
    arrive();
    map().setCameraPosition(cityAt(kFarCity));
    const Vec2 left = map().getCameraPosition();
    map().fastMoveToCity(kCapital, false); // neither a glide nor a blur outlives the visit
    // Several visits in a row, so that something left over from one of them would show in the
    // next.
    for (int visit = 0; visit < 3; ++visit) {
        map().breathe(0);
        map().setCameraPosition(left);
        forget();
        start(kCountryWarStage, true);
        // Posted within start() itself, before any step: a return has no opening flight.
        EXPECT_EQ(posted(kMapOpeningOver), 1);
    }
    step(3);
    waitForFog();
    EXPECT_EQ(map().getCameraPosition(), left);
    EXPECT_EQ(countIn("map_fog"), 2);
    EXPECT_TRUE(map().getCountryWarCity(kFarCity));

    // This stage has a world of its own, where city 13 exists and the far city does not. It has no
    // detail tiles, even at the scale that fills the world map with them.
    start(kVersusStage);
    map().setFastMove(cityAt(13));
    step(3);
    map().setCameraScale(0.8f);
    map().refreshPart(true);
    step(1);
    EXPECT_EQ(countTiles(), 0);
    EXPECT_TRUE(map().getCountryWarCity(13));
    EXPECT_FALSE(map().getCountryWarCity(kFarCity));
}

TEST_F(MapSceneTest, ADollyTakesTheCameraAlongItsPoints)
{
    arrive();
    DollyCameraManager& dolly = *DollyCameraManager::getInstance();
    dolly.addDollyPoint(DollyPoint::create({ 3000, 7000 }, 100));
    dolly.addDollyPoint(DollyPoint::create({ 3000, 6000 }, 50));
    // The points have to be queued before the dolly is built from them. It then hangs in the map's
    // root, so the map's frames move it and the camera with it.
    dolly.buildDollyCamera();
    dolly.addDollyCameraTo(map().getRootNode());
    step(1);
    EXPECT_LT(map().getCameraPosition().distance({ 3000, 6000 }), 50);
    // The manager outlives the test, and its points would otherwise still be there for the next
    // one.
    dolly.clearAll();
}

TEST_F(MapSceneTest, ADashedLineEndsAtItsTarget)
{
    static constexpr float kDash = 28, kGap = 14;
    const engine::RefPtr line = DashLineNode::create();
    // A length of 10 is shorter than a dash and gives one dash of 10. A length of 28 + 14 + 14 =
    // 56 gives a whole dash, a gap and a last dash cut to 14. Five full periods, 210, end in a
    // gap, so the last dash is whole. A length of 0 gives none.
    const struct {
        float length;
        int dashes;
        float last;
    } cases[] = { { 10, 1, 10 }, { kDash + kGap + 14, 2, 14 }, { 5 * (kDash + kGap), 5, kDash }, { 0, 0, 0 } };
    for (const auto& [length, dashes, last] : cases) {
        // One node is redrawn for all cases, so dashes of a longer line must be gone when a
        // shorter one follows, down to none.
        line->redrawLine({ 5, 5 }, { 5, 5 + length }, kOwnGatherLine);
        ASSERT_EQ(line->countChildren(), dashes) << length;
        if (dashes > 0) {
            EXPECT_EQ(line->getChildren().back()->getContentSize().width, last);
            // Towards larger y the dashes turn by -90, since the engine counts rotation clockwise.
            EXPECT_FLOAT_EQ(line->getChildren().back()->getRotation(), -90);
        }
    }
}

TEST_F(MapSceneTest, TheQuadtreeShowsTheLeavesThatTheViewTouches)
{
    const engine::RefPtr tree = CountryWarSquarreTree::create(12'800, 9472); // leaves of 200 x 148
    const engine::RefPtr node = Node::create();
    tree->addNode({ 400, 150 }, node); // on an edge: it goes to the left leaf
    // The node's leaf spans x from 200 to 400 and y from 148 to 296. A view that ends at 199
    // misses it, while one that ends at 200 and 148 touches its corner, which is enough. On the
    // far sides 296 still touches, but 401 and 297 are past it.
    const struct {
        engine::Rect view;
        bool isVisible;
    } cases[] = { { { 0, 0, 199, 900 }, false }, { { 0, 0, 200, 148 }, true }, { { 401, 0, 900, 900 }, false },
        { { 0, 296, 900, 900 }, true }, { { 0, 297, 900, 900 }, false } };
    for (const auto& [view, isVisible] : cases) {
        tree->updateByView(view);
        EXPECT_EQ(node->isVisible(), isVisible) << view.minX() << ", " << view.minY();
    }
}
