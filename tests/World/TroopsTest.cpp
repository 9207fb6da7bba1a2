/*
 * Checks the figures on the map: marches, convoys, gatherers and camps, each kind with its own
 * manager and fixture. The fixtures build records that set out a given number of seconds ago, so a
 * test chooses a place on the route by the record's age instead of waiting. Records go straight to
 * createTroop or arrive as server messages; the tests then read the figure's position, its named
 * nodes and its texts. The managers are singletons and reuse freed figures, so many checks ask
 * whether something of the last owner is left.
 */
#include "Game/Framework/SoundManager.h"
#include "Game/Framework/User.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/CountryWarPanel/UiTocampTroopInfoComponent.h"
#include "Game/World/CountryWarCollectTroopManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "Game/World/TroopTiming.h"
#include "engine/audio/Audio.h"
#include "engine/loop/Director.h"
#include "engine/picture/Texture.h"
#include "engine/widget/Text.h"
#include "tests/World/MapFixture.h"

using engine::Node;
using engine::Vec2;

namespace {

constexpr int kPlayer = 7, kFriend = 8, kStranger = 9;
constexpr int kWest = 108, kEast = 111; // the capital's neighbours, small cities
constexpr int kFortFrom = 703, kFort = 1026, kFortTo = 819;

struct TroopsTest : MapFixture {
    TroopsTest()
    {
        // Set before the map starts, so that figures made from then on know which of them are the
        // player's own.
        PlayerProcessor::sharedPlayerProcessor()->role.playerId = kPlayer;
        arrive();
    }
    static int now() { return User::sharedUser()->getServerTime(); }
    // A node inside a hidden parent counts as hidden. The name must exist in the figure, as the
    // result is used unchecked.
    static bool showsIn(Node* figure, const char* name) { return figure->findByName(name)->isVisibleInTree(); }
    static std::string textIn(Node* figure, const char* name) { return figure->find<engine::Text>(name)->getString(); }
    static int countBelow(Node* figure, const char* name) { return figure->findByName(name)->countChildren(); }
    void lookAt(Vec2 place)
    {
        // The step after the move lets the managers act on the new view before anything is
        // checked.
        map().setCameraPosition(place);
        step();
    }
};

TEST(RouteTiming, FindsTheSegmentOfATime)
{
    // The lengths add up to 5, so each unit gets 50 / 5 = 10 seconds, and the segment without
    // length gets none.
    const std::vector<float> durations = shareTime<float>({ 1, 3, 0, 1 }, 50);
    EXPECT_EQ(durations, (std::vector<float> { 10, 30, 0, 10 }));
    // A time before the start stays at the start, and one past the end at the end. 10 is still the
    // end of the first segment, not the start of the second. 25 is 15 of the 30 seconds in the
    // second. 41 passes over the empty segment and is 1 of 10 seconds into the last.
    const struct {
        float elapsed;
        int segment;
        float share;
    } kCases[] = { { -5, 0, 0 }, { 5, 0, 0.5f }, { 10, 0, 1 }, { 25, 1, 0.5f }, { 41, 3, 0.1f }, { 99, 3, 1 } };
    for (const auto& [elapsed, segment, share] : kCases) {
        EXPECT_EQ(findRoutePlace(durations, elapsed).segment, segment) << elapsed;
        EXPECT_FLOAT_EQ(findRoutePlace(durations, elapsed).share, share) << elapsed;
    }
    // A route without any length gets zeros instead of a division by zero.
    EXPECT_EQ(shareTime<int>({ 0, 0 }, 50), (std::vector<int> { 0, 0 }));
}

// --- Marches ---

struct MarchesTest : TroopsTest {
    CountryWarMapTroopManager& troops = *CountryWarMapTroopManager::getInstance();

    // A march of 200 seconds through the capital that set out the given number of seconds ago; a
    // negative number puts its start in the future. At 20 it is on the first road, at 150 on the
    // second.
    static MovementGroup march(int id, int gone = 0)
    {
        return { .movementId = id,
            .ownerId = kFriend,
            .ownerName = "Wilma",
            .camp = 1,
            .leaderHeroType = 101,
            .startTime = now() - gone,
            .duration = 200,
            .path = { kWest, kCapital, kEast },
            .heroCount = 3 };
    }
    CountryWarHeroTroop* add(const MovementGroup& group)
    {
        // The record is listed first, as the manager looks marches up there later. The result is
        // null when the march gets no figure.
        war().marches.append(group);
        return troops.createTroop(group.movementId, group);
    }
};

TEST_F(MarchesTest, LeaveAndArriveAtTheRadiusOfTheirCities)
{
    // It sets out in 30 seconds and waits at the edge of its first city until then.
    CountryWarHeroTroop* early = add(march(1, -30));
    EXPECT_NEAR(early->getPosition().distance(cityAt(kWest)), 150, 0.1);
    EXPECT_EQ(std::pair(early->getTroopCurCity(), early->getTroopNextCity()), std::pair(kWest, kCapital));
    // Figures lower on the map are drawn in front: at y = 1600 the order is 1000 - 100 = 900, at y
    // = 3200 it is 800.
    EXPECT_EQ(early->getLocalZOrder(), 1000 - static_cast<int>(early->getPositionY()) / 16);

    MovementGroup last = march(2, 200);
    // A zero ends the path, so the capital is now the last stop. The march is as old as its
    // duration and stands at the capital's radius, which is wider than that of a small city.
    last.path[2] = 0;
    EXPECT_NEAR(add(last)->getPosition().distance(cityAt(kCapital)), 280, 0.1);
    EXPECT_EQ(add(march(3, 150))->getTroopNextCity(), kEast);
}

TEST_F(MarchesTest, PassTheFortOfTheirRoadInEitherDirection)
{
    for (const auto& [from, to] : { std::pair(kFortFrom, kFortTo), std::pair(kFortTo, kFortFrom) }) {
        float nearest = 1e6, toGo = 1e6;
        // Each sample is a new figure that is freed at once, so its place follows from the
        // record's age alone and not from an earlier frame.
        for (int gone = 0; gone <= 200; gone += 10) {
            MovementGroup group = march(1, gone);
            // The path names just the two cities; the fort between them has to come from the road.
            std::ranges::copy(std::array { from, to, 0 }, group.path);
            const Vec2 place = troops.createTroop(1, group)->getPosition();
            troops.freeTroop(1);
            nearest = std::min(nearest, place.distance(cityAt(kFort)));
            const float left = std::abs(place.x - cityAt(to).x);
            // The exchange keeps this distance for the next sample. Each must be smaller than the
            // one before, so a march that walks back anywhere on its way fails.
            EXPECT_LT(left, std::exchange(toGo, left)) << gone;
        }
        EXPECT_LT(nearest, 170); // the direct road stays further off
    }
}

TEST_F(MarchesTest, StandStillOnARouteThatTheTablesLack)
{
    MovementGroup group = march(1);
    // No city has this id, so there is no road to either neighbour. The figure is made all the
    // same, and reports -1 as its city.
    group.path[1] = 99'999;
    CountryWarHeroTroop* troop = add(group);
    step(0.1);
    EXPECT_EQ(troop->getTroopCurCity(), -1);

    troops.createTroop(1, march(1, 150)); // mended: it has no place to keep, and goes by the clock
    EXPECT_EQ(troop->getTroopCurCity(), kCapital);
}

TEST_F(MarchesTest, WalkOnWhileNobodyLooks)
{
    std::vector<Vec2> places;
    // The same march is seen once from its own city and once from far away, where its figure is
    // out of view.
    for (const int cityId : { kWest, kFarCity }) {
        lookAt(cityAt(cityId));
        troops.freeTroop(1);
        war().marches.clear();
        add(march(1, 20));
        step(5);
        places.push_back(troops.getTroop(1)->getPosition());
    }
    // The places are equal to the last digit, so the walk may not depend on whether the figure is
    // drawn.
    EXPECT_EQ(places[0], places[1]);
    lookAt(places[1]);
    EXPECT_TRUE(troops.getTroop(1)->isVisible());
}

TEST_F(MarchesTest, TellWhoseTheyAreOnARecycledPlate)
{
    // The owner and the camp together choose the marker. Owner 0 has markers of its own and shows
    // no hero.
    const struct {
        int owner, camp;
        const char* marker;
    } kCases[] = { { kPlayer, 1, "img_self" }, { 0, 1, "img_sameCamp_bingxian" }, { kFriend, 1, "img_sameCamp" },
        { 0, 2, "img_enemy_bingxian" }, { kStranger, 2, "img_enemy" } };
    for (const auto& [owner, camp, marker] : kCases) {
        SCOPED_TRACE(marker);
        MovementGroup group = march(1, 20);
        group.ownerId = owner;
        group.camp = camp;
        group.marker = camp;
        CountryWarHeroTroop* troop = add(group);
        step();
        // The figure is reused from case to case, so the four other markers have to be hidden as
        // well as the right one shown.
        for (const auto& other : kCases)
            EXPECT_EQ(showsIn(troop, other.marker), other.marker == marker);
        EXPECT_EQ(showsIn(troop, "img_hero"), owner != 0);
        EXPECT_EQ(showsIn(troop, "img_hide"), camp == 2);
        EXPECT_EQ(showsIn(troop, "txt_time"), owner == kPlayer);
        EXPECT_EQ(textIn(troop, "txt_num"), "X3");
        // The turn before left its figure half faded by the focus effect. Full opacity here shows
        // that reuse puts it back.
        EXPECT_EQ(troop->findByName("node_anim")->getOpacity(), 255);
        troop->showFocusEffect();
        step(0.3);
        EXPECT_LT(troop->findByName("node_anim")->getOpacity(), 150);
        // This message lists the ids of marches that are gone. It empties the map, so the next
        // case gets the recycled figure.
        receive(350, { 1 });
        EXPECT_EQ(troops.getTroopCount(), 0);
    }
}

TEST_F(MarchesTest, StandWhileTheyFightAndAreRebuiltOnceByAChange)
{
    for (int id = 1; id <= 3; ++id)
        add(march(id, 20));
    MovementGroup fighting = march(2, 20);
    fighting.isFighting = 1;
    // Counted with three figures and again after a change and a fourth figure. An equal number
    // shows that figures do not subscribe by themselves, which would make a change rebuild them
    // more than once.
    const int observers = MessageCenter::sharedMessageCenter()->countObservers();
    // The message brings a new record for a march that already has a figure, and the figure takes
    // over its state.
    receive(S2CMarch { .id = 146, .march = fighting });
    CountryWarHeroTroop* troop = troops.getTroop(2);
    const Vec2 place = troop->getPosition();
    step(1);
    EXPECT_EQ(troop->getPosition(), place);
    EXPECT_NE(troops.getTroop(1)->getPosition(), place); // it set out with it
    EXPECT_EQ(countBelow(troop, "node_fight_anim"), 1);
    add(march(4));
    EXPECT_EQ(MessageCenter::sharedMessageCenter()->countObservers(), observers);

    // The end of the fight removes its animation, and the march is again where its start time puts
    // it: 150 seconds along, past the capital.
    receive(S2CMarch { .id = 146, .march = march(2, 150) });
    step();
    EXPECT_EQ(countBelow(troops.getTroop(2), "node_fight_anim"), 0);
    EXPECT_EQ(troops.getTroop(2)->getTroopCurCity(), kCapital);
}

TEST_F(MarchesTest, DoNotComeBackByLateNews)
{
    add(march(1));
    add(march(2));
    receive(350, { 2 });
    // The march was removed a moment before. A change for an id that is no longer listed must not
    // make a new figure, which nothing would remove.
    receive(S2CMarch { .id = 146, .march = march(2) });
    EXPECT_FALSE(troops.getTroop(2));
}

TEST_F(MarchesTest, KeepTheirPlaceWhenTheyTurnBack)
{
    CountryWarHeroTroop* troop = add(march(1, 30));
    const Vec2 place = troop->getPosition();
    // The list's own record is turned round, as the figure reads it again by its id. The start
    // time stays as it was, so the clock alone would put the march elsewhere on the new path.
    MovementGroup& back = *war().getMovementGroupById(1);
    std::swap(back.path[0], back.path[2]);
    troop->onRecvReturnBack(back.movementId);
    EXPECT_EQ(troop->getTroopNextCity(), kWest);
    // The figure goes on from where it stands instead of jumping.
    EXPECT_LT(troop->getPosition().distance(place), 10);
    step(2);
    EXPECT_LT(troop->getPositionX(), place.x);
}

TEST_F(MarchesTest, GoWhenTheyEndOneInAFrameOrWhenANewListLacksThem)
{
    MovementGroup versus = march(9);
    // A march of another stage type gets no figure on this map.
    versus.stageType = 1;
    EXPECT_FALSE(add(versus));
    // Two marches are 300 seconds old and last 200, so both are over at once, but a frame removes
    // just one of them.
    add(march(1, 300));
    add(march(2, 300));
    add(march(3));
    step();
    EXPECT_EQ(troops.getTroopCount(), 2);
    step();
    EXPECT_EQ(troops.getTroopCount(), 1);
    // What is left is march 3 and the versus march, which is listed but had no figure.
    EXPECT_EQ(war().marches.getCount(), 2);

    // A new list replaces the old one. March 3 is not in it and goes; march 5 has just reached its
    // end and gets no figure.
    receiveList(144, { march(4), march(5, 200) });
    lookAt(cityAt(kCapital));
    EXPECT_FALSE(troops.getTroop(3));
    EXPECT_TRUE(troops.getTroop(4));
    EXPECT_FALSE(troops.getTroop(5));
}

TEST_F(MarchesTest, WalkOnUnseenAndAreHeardOnlyFromNear)
{
    SoundManager::getInstance()->setSoundStatus(true);
    CountryWarHeroTroop* troop = add(march(1, 20));
    const Vec2 place = troop->getPosition();
    lookAt(cityAt(kFarCity));
    step(1);
    EXPECT_FALSE(troop->isVisible());
    EXPECT_GT(troop->getPosition().distance(place), 0.5);

    map().setCameraScale(0.8f); // it starts within 235 and stops beyond 438
    engine::audio::stopAll(); // what the map plays at first
    // Two limits keep the sound from flickering. At 300 it is too far to start, and 200 starts it.
    // At 400 it goes on, being short of the outer limit, and 460 stops it. Back at 0 it starts
    // again.
    const std::pair<float, bool> kSteps[]
        = { { 300, false }, { 200, true }, { 400, true }, { 460, false }, { 0, true } };
    for (const auto& [distance, isHeard] : kSteps) {
        // The troop walks on between the steps, so the distance is measured from where it is now.
        lookAt(troop->getPosition() + Vec2 { distance, 0 });
        step(0.1);
        EXPECT_EQ(troop->isSounding(), isHeard) << distance;
    }
    EXPECT_TRUE(troop->isVisible());
    EXPECT_EQ(engine::audio::getPlayingCount(), 1);
    troops.freeAllTroop();
    EXPECT_EQ(engine::audio::getPlayingCount(), 0);
}

// --- Convoys ---

struct ConvoysTest : TroopsTest {
    CountryWarConvoyTroopManager& troops = *CountryWarConvoyTroopManager::getInstance();

    // A convoy of 283 seconds: the first road to the capital takes 138 of them and the second the
    // other 145.
    static ConvoyMovement convoy(int id, int gone = 0)
    {
        return { .movementId = id,
            .task = 1,
            .convoyId = id,
            .ownerName = "Ruben",
            .ownerPortrait = 1,
            .camp = 2,
            .startCity = kWest,
            .targetCity = kEast,
            .path = { kWest, kCapital, kEast },
            .startTime = now() - gone,
            .duration = 283,
            .starCount = 3,
            .escapeCount = 1,
            .memberCount = 4 };
    }
    CountryWarConvoyTroop* show(const ConvoyMovement& movement)
    {
        // The list goes in first, because the manager works out a convoy's route when it arrives;
        // the figure is then placed on that route.
        receiveList(176, { movement });
        return troops.createTroop(movement.movementId, movement);
    }
    void check()
    {
        troops.checkFreeOrCreateTroops(60); // the first look only winds a convoy's clock
        troops.checkFreeOrCreateTroops(60);
    }
};

TEST_F(ConvoysTest, AreWhereTheManagerSaysWithoutTheSecondsThatTheyStood)
{
    // Of its 178 seconds it stood for 40, so it has walked 138 and is just at the capital. The
    // duration grows by the pause as well, so 323 - 178 = 145 seconds are left, the time of the
    // second road.
    ConvoyMovement movement = convoy(1, 138 + 40); // the first road's time
    movement.pausedSeconds = 40;
    movement.duration += 40;
    EXPECT_LT(show(movement)->getPosition().distance(cityAt(kCapital)), 1);
    EXPECT_LT(troops.getCountryWarTroopInfo(1)->getTroopPosition().distance(cityAt(kCapital)), 5);
    step();
    EXPECT_EQ(textIn(troops.getTroop(1), "txt_time"), TimeUtils::formatTime(283 + 40 - 178)) << "it comes later";
    // Convoy 2 is not in the list and so has no route, which gives the zero point.
    EXPECT_EQ(troops.calculateTroopPosition(convoy(2)), Vec2 {});
}

TEST_F(ConvoysTest, HaveARouteEachWithItsForts)
{
    ConvoyMovement first = convoy(1), second = convoy(2), third = convoy(3);
    // Joined without a separator, 101 and 108 give the same text as 10 and 1108. Routes kept under
    // such a key would be mixed up, and the second convoy would get the road of the first.
    std::ranges::copy(std::array { 101, 108, 0 }, first.path);
    std::ranges::copy(std::array { 10, 1108, 0 }, second.path); // the same digits, and no road
    std::ranges::copy(std::array { kFortFrom, kFortTo, 0 }, third.path);
    receiveList(176, { first, second, third });
    EXPECT_EQ(troops.calculateTroopPosition(first), cityAt(kCapital));
    EXPECT_EQ(troops.calculateTroopPosition(second), Vec2 {});
    // The record names two cities, and the fort on their road is put in between.
    EXPECT_EQ(troops.getCountryWarTroopInfo(3)->cityPath, (std::vector { kFortFrom, kFort, kFortTo }));
}

TEST_F(ConvoysTest, LookForTheirRoadsOnlyInTheWorldsGraph)
{
    // The graph is built for the given map and the stage type then set back, without building it
    // again. The stage type alone thus cannot tell whose roads the graph holds.
    const auto countStopsAfter = [this](int map) {
        user().setStageType(map);
        CountryManager::getInstance()->initialize();
        user().setStageType(kWorldMap); // in the home city, where the graph stays
        receiveList(176, { convoy(1) });
        return troops.getCountryWarTroopInfo(1)->cityPath.size();
    };
    // The graph of the other map has no roads for these cities, so the route stays empty instead
    // of being made from the wrong ones.
    EXPECT_EQ(countStopsAfter(kVersusMap), 0);
    EXPECT_EQ(countStopsAfter(kWorldMap), 3);
}

TEST_F(ConvoysTest, HaveAFigureOnlyInViewAndLeaveTheListWhenTheyAreOver)
{
    ConvoyMovement far = convoy(2);
    std::ranges::copy(std::array { kFortFrom, kFortTo, 0 }, far.path);
    // One second past its duration of 283. Taking off the pause would leave 244 and keep it on the
    // map by mistake.
    ConvoyMovement over = convoy(3, 284);
    over.pausedSeconds = 40; // its duration tells when it arrives, with all that has held it up
    receiveList(176, { convoy(1, 50), far, over });
    check();
    // The camera is at the capital: convoy 1 is near it, and convoy 2 is listed but too far away
    // for a figure.
    EXPECT_TRUE(troops.getTroop(1));
    EXPECT_EQ(troops.getTroopCount(), 1);
    EXPECT_FALSE(war().getConvoyMovementById(3));

    lookAt(cityAt(kFortFrom));
    check();
    EXPECT_FALSE(troops.getTroop(1));
    EXPECT_TRUE(troops.getTroop(2));
}

TEST_F(ConvoysTest, ShowCargoStarsAndSideAndStandWhileTheyAreRobbed)
{
    ConvoyMovement movement = convoy(1, 50);
    CountryWarConvoyTroop* troop = show(movement);
    // The stars are numbered from 0, so three of them end at star_2.
    EXPECT_TRUE(showsIn(troop, "star_2") && !showsIn(troop, "star_3"));
    EXPECT_TRUE(showsIn(troop, "img_enemy") && !showsIn(troop, "img_self"));
    EXPECT_FLOAT_EQ(troop->findByName("progressCell")->getContentSize().width, 80);
    EXPECT_TRUE(troop->getCurrentAnimationName().starts_with("animation_enemy_"));

    movement.isRobbed = 1;
    setField(movement.robberName, "Piet");
    // The id is in use already, so the figure that is there takes over the record; the pointer
    // from before is used on.
    troops.createTroop(1, movement);
    const Vec2 place = troop->getPosition();
    step(1);
    EXPECT_EQ(troop->getPosition(), place);
    EXPECT_TRUE(showsIn(troop, "fightAnim") && showsIn(troop, "txt_rob_name"));
    EXPECT_EQ(textIn(troop, "txt_rob_name"), "Piet");
    // The convoy is still being robbed, just by someone else, so the name has to change without a
    // change of state.
    setField(movement.robberName, "Rosa"); // comes at once after him
    troops.createTroop(1, movement);
    EXPECT_EQ(textIn(troop, "txt_rob_name"), "Rosa");
    EXPECT_FALSE(troop->animation->isPlaying(""));

    movement.isRobbed = 0;
    // With one member left, which is its escape count, the convoy walks on with another clip than
    // the one it had with four.
    movement.memberCount = 1;
    troops.createTroop(1, movement);
    step(0.5);
    EXPECT_GT(troop->getPositionX(), place.x);
    EXPECT_FALSE(showsIn(troop, "fightAnim") || showsIn(troop, "txt_rob_name"));
    EXPECT_TRUE(troop->getCurrentAnimationName().starts_with("animation_enemy_escap_"));
    EXPECT_TRUE(troop->animation->isPlaying(""));
}

TEST_F(ConvoysTest, KeepATimedShieldAfterItsClockHasGone)
{
    ConvoyMovement movement = convoy(1, 50);
    movement.isShielded = 1;
    movement.shieldEndTime = now() + 1;
    CountryWarConvoyTroop* troop = show(movement);
    EXPECT_TRUE(showsIn(troop, "txt_safety_time"));
    // The shield's second is over and its clock is hidden, but the effect stays, as the record
    // still says that the convoy is shielded.
    step(2.1);
    EXPECT_FALSE(showsIn(troop, "txt_safety_time"));
    EXPECT_EQ(countBelow(troop, "nodeShieldEffect"), 1);

    troops.freeTroop(1);
    EXPECT_EQ(countBelow(troops.createTroop(1, movement), "nodeShieldEffect"), 0); // too late to get one
}

// --- Gatherers ---

struct GatherersTest : TroopsTest {
    CountryWarCollectTroopManager& troops = *CountryWarCollectTroopManager::getInstance();
    const Vec2 city = cityAt(kCapital), point = *findPlace<ResourcePosConfig>(1); // to the lower left of it

    // The journey takes 100 seconds, so the given age is also the percentage of the way that is
    // done.
    static GatherMarching party(GatherPhase phase, int gone, int camp = 1)
    {
        return { .movementId = 1,
            .phase = phase,
            .pointId = 1,
            .ownerName = "Ilse",
            .camp = camp,
            .leaderHeroType = 101,
            .soldiers = 2,
            .cityId = kCapital,
            .startTime = now() - gone,
            .duration = 100 };
    }
};

TEST_F(GatherersTest, WalkStraightThereAndBack)
{
    CountryWarCollectTroop* troop = troops.createTroop(1, party(kGatherGoing, 25));
    // A quarter of the time is a quarter of the straight line from the city to the point.
    EXPECT_LT(troop->getPosition().distance(city + (point - city) * 0.25f), 0.1);
    EXPECT_EQ(troop->getCurrentAnimationName(), "self_collect_3");

    troop->updateMovementData(party(kGathering, 50)); // keeps its leg
    EXPECT_LT(troop->getPosition().distance((city + point) * 0.5f), 0.1);

    // The way back begins at the point with a clock of its own. Camp 2 is not the player's, so the
    // clip changes to the enemy's.
    troop->updateMovementData(party(kGatherReturning, 0, 2));
    EXPECT_EQ(troop->getPosition(), point);
    EXPECT_EQ(troop->getCurrentAnimationName(), "enemy_collect_0");
    step();
    EXPECT_EQ(textIn(troop, "txt_time"), TimeUtils::formatTime(100));

    // The freed figure is used again. A gatherer at work without a way behind him stands at his
    // point.
    troops.freeTroop(1);
    EXPECT_EQ(troops.createTroop(1, party(kGathering, 50))->getPosition(), point); // not the last one's leg
}

TEST_F(GatherersTest, GoWhenTheirTimeIsOverTheyAreNoneOrTheyAreRemoved)
{
    // Four cases: no soldiers, a second past the end, marked for removal, and a second before the
    // end. The first three go in the same step, unlike marches, which leave one in a frame.
    GatherMarching none = party(kGatherGoing, 0);
    none.soldiers = 0;
    troops.createTroop(1, party(kGatherGoing, 101));
    troops.createTroop(2, none);
    troops.createTroop(3, party(kGatherGoing, 0))->setNeedRemove(true);
    troops.createTroop(4, party(kGatherGoing, 99));
    step();
    EXPECT_EQ(troops.getTroopCount(), 1);
    EXPECT_TRUE(troops.getTroop(4));
}

// --- Camps ---

struct CampsTest : TroopsTest {
    CountryWarTocampTroopManager& troops = *CountryWarTocampTroopManager::getInstance();

    // The manager is told which cities are in view. Camps at other cities get no figure, as the
    // far city shows below.
    CampsTest()
    {
        troops.onRecvNewCityInCamera(kCapital);
        troops.onRecvNewCityInCamera(kWest);
    }
    static CountryEncampMain camp(int id, int cityId = kCapital)
    {
        return { .encampId = id,
            .ownerId = kFriend,
            .ownerPortrait = 1,
            .ownerName = "Maren",
            .camp = 1,
            .cityId = cityId,
            .fighting = 1234,
            .starCount = 3 };
    }
};

TEST_F(CampsTest, ComeOneByOneAtEachCityInViewAndGoWithIt)
{
    receiveList(341, { camp(1), camp(2), camp(3), camp(4, kWest), camp(5, kFarCity) });
    // A round makes one figure for each city in view. The first brings camps 1 and 4, the next two
    // bring camps 2 and 3 at the capital, and the fourth finds nothing more: the far city is not
    // in view.
    for (const int count : { 2, 3, 4, 4 }) {
        troops.checkCreateTroops(0);
        EXPECT_EQ(troops.getTroopCount(), count);
    }
    // Camps stand in a ring round their city, give or take 10, and the capital's ring is wider
    // than a small city's.
    EXPECT_NEAR(troops.getTroop(1)->getPosition().distance(cityAt(kCapital)), 330, 10.1);
    EXPECT_NEAR(troops.getTroop(4)->getPosition().distance(cityAt(kWest)), 200, 10.1);
    EXPECT_FALSE(troops.createTroop(5, camp(5, kFarCity)));

    const Vec2 capital = cityAt(kCapital);
    // A city still counts as in view up to 400 outside the edge: at 399 the capital keeps its
    // three camps, at 401 they go, and the next round does not bring them back.
    troops.updateByView({ capital.x + 399, capital.y, 1000, 1000 });
    EXPECT_EQ(troops.getTroopCount(), 3);
    troops.updateByView({ capital.x + 401, capital.y, 1000, 1000 });
    troops.checkCreateTroops(0);
    EXPECT_EQ(countIn("map_encamps"), 0);
}

TEST_F(CampsTest, GoWhenANewListLacksThemAndLeaveNoPictures)
{
    engine::Director::getInstance()->startDrawing(); // their plates are pictures
    receiveList(341, { camp(1), camp(2) });
    troops.checkCreateTroops(0);
    troops.checkCreateTroops(0);
    EXPECT_EQ(troops.getTroopCount(), 2);
    receiveList(341, { camp(2) });
    EXPECT_TRUE(!troops.getTroop(1) && troops.getTroop(2));
    step();
    // Measured after a step, when camp 1 is gone. Freeing the other must give back more than
    // 50,000 bytes, so the picture of its plate may not stay behind.
    const size_t bytes = engine::textures::getBytes();
    troops.freeTroop(2);
    EXPECT_LT(engine::textures::getBytes(), bytes - 50'000);
}

TEST_F(CampsTest, HideUnderAPanelOrGoWhenTheyAreMany)
{
    CountryWarTocampTroop* staying = troops.createTroop(1, camp(1));
    CountryWarTocampTroop* leaving = troops.createTroop(2, camp(2));
    troops.onUiStackFill();
    // The plate is a node apart from the figure and has to be hidden and shown together with it.
    EXPECT_FALSE(staying->isVisible() || staying->getPlate()->isVisible());
    // Marked while the panel is open: it stays hidden when the panel closes, and its figure is
    // removed within the next second or so.
    leaving->setNeedRemove(true);
    troops.onUiStackEmpty();
    EXPECT_TRUE(staying->isVisible() && staying->getPlate()->isVisible());
    EXPECT_FALSE(leaving->isVisible());
    step(1.1);
    EXPECT_EQ(troops.getTroopCount(), 1);

    // These ids and the camp that stayed make 100 figures. With so many, an opening panel frees
    // them instead of hiding them.
    for (int id = 2; id <= 100; ++id)
        EXPECT_TRUE(troops.createTroop(id, camp(id))->isVisible());
    troops.onUiStackFill();
    EXPECT_EQ(troops.getTroopCount(), 0);
}

TEST_F(CampsTest, ShowTheirStarsNameAndFight)
{
    CountryEncampMain record = camp(1);
    CountryWarTocampTroop* troop = troops.createTroop(1, record);
    Node* plate = troop->getPlate();
    const auto star = [&](int index) { return plate->findByName("star_" + std::to_string(index)); };
    EXPECT_TRUE(star(2)->isVisible() && !star(3)->isVisible());
    EXPECT_EQ(star(1)->getPosition(), (Vec2 { -0.71f, 109.57f }));
    // The three texts are joined, so the comparison also shows that the red name is empty for a
    // camp of the usual kind.
    EXPECT_EQ(textIn(plate, "txt_name") + textIn(plate, "txt_name_red") + textIn(plate, "txt_time"), "Maren1234");

    record.starCount = 7;
    record.groupMode = record.battleState = 1;
    troop->setMovementData(record);
    troop->refresh();
    step();
    // Seven stars have five places: the two beyond five recolour the first two, so index 1 has no
    // green left and index 2 still has it in full.
    EXPECT_TRUE(star(4)->isVisible() && star(1)->getColor().g == 0 && star(2)->getColor().g == 255);
    EXPECT_EQ(textIn(plate, "txt_name"), "");
    EXPECT_EQ(textIn(plate, "txt_name_red"), "Maren");
    EXPECT_EQ(countBelow(plate, "node_fight_anim"), 1);

    troops.freeTroop(1);
    // The next camp gets the same plate, so the fight of the last one must have been cleared from
    // it.
    EXPECT_EQ(troops.createTroop(2, camp(2))->getPlate(), plate);
    EXPECT_EQ(countBelow(plate, "node_fight_anim"), 0);
}

TEST_F(CampsTest, BuildAtHomeTearDownAbroadAndFaceTheirCity)
{
    // Where a camp stands and what it does differ from one to the next, so sixty of them cover the
    // clips. Even ids are of the player's camp, odd ones of camp 2.
    for (int id = 1; id <= 60; ++id) {
        CountryEncampMain record = camp(id);
        record.camp = 1 + id % 2;
        CountryWarTocampTroop* troop = troops.createTroop(id, record);
        const std::string& clip = troop->getCurrentAnimationName();
        const Vec2 toCity = cityAt(kCapital) - troop->getPosition();
        SCOPED_TRACE(clip);
        EXPECT_TRUE(troop->animation->hasAnimation(clip));
        EXPECT_EQ(clip.starts_with("self_"), record.camp == 1);
        // Walking camps are checked just for a clip that exists and for their side.
        if (clip.find("move") != std::string::npos)
            continue;
        // The last digit of a flag clip is the quarter in which the city lies, counted clockwise:
        // 1 upper right, 2 lower right, 3 lower left, 4 upper left.
        if (clip.find("flag") != std::string::npos)
            EXPECT_EQ(clip.back(), toCity.y >= 0 ? (toCity.x > 0 ? '1' : '4') : (toCity.x > 0 ? '2' : '3'));
        else if (record.camp == 1)
            EXPECT_EQ(clip, toCity.x > 0 ? "self_build_1" : "self_build_2");
        else
            EXPECT_EQ(clip, toCity.x > 0 ? "enemy_destroy_right" : "enemy_destroy_left");
    }
    step(2.5);
    int atWork = 0;
    for (int id = 1; id <= 60; ++id) {
        const CountryWarTocampTroop* troop = troops.getTroop(id);
        // The plate is moved separately and must have followed a camp that walked.
        EXPECT_EQ(troop->getPosition(), troop->getPlate()->getPosition());
        // Camps stand at about 330 from the capital, so one within 271 has walked in to work on
        // the city.
        atWork += troop->getPosition().distance(cityAt(kCapital)) < 271;
    }
    EXPECT_GT(atWork, 5);
}

} // namespace
