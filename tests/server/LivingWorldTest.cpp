/*
 * Watches the server's world of marches, convoys, camps, fields, bandits and battles through the
 * lists that the client keeps of it. A test starts with watch, which asks for the lists and
 * forgets the messages of their arrival, and then lets time pass in single seconds with live or in
 * one leap with skip. Afterwards it compares the lists, the posted messages or the server's own
 * parts, found through player(). Settings such as the kind of life are made before watch, so that
 * they already hold when the lists are told.
 */
#include "Game/Data/ConvoyTables.h"
#include "Game/Protocol/BattleProcessor.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/NoticeRecords.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/MapPlaces.h"
#include "Game/World/TroopTiming.h"
#include "sample/server/Fronts.h"
#include "sample/server/Marches.h"
#include "tests/support/Journey.h"

namespace {

/// The server's world as the handler holds it; the map itself stays closed.
struct LivingWorld : Journey {
    // Taken when the fixture is built. After restartClient go through countryWar() instead.
    CountryWarProcessor& war = *CountryWarProcessor::sharedCountryWarProcessor();
    const sample::Land& land = sample::Land::get();

    // The short step lets the answers arrive before the messages are forgotten, so what a test
    // counts afterwards are changes and not the first filling of the lists.
    void watch()
    {
        countryWar().requestCityList();
        GuildProcessor::sharedGuildProcessor()->requestStrategyUnits(); // as the map does when it has opened
        step(0.1);
        forget();
    }
    // One frame for each second, so the world's changes come one after another as in play. The
    // short step at the end brings in what the last second sent.
    void live(int seconds)
    {
        for (int second = 0; second < seconds; ++second)
            runFrame(1);
        step(0.1);
    }
    bool isNear(int camp, engine::Vec2 place) const
    {
        return land.isNearCapital(camp, static_cast<int>(place.x), static_cast<int>(place.y));
    }
    // Looks for two neighbours on the route without a road between them; finding none means that
    // all is well. For a route 1, 2, 3 it checks 1 to 2 and 2 to 3. A route of fewer than two
    // cities fails.
    bool hasRoads(const int* path) const
    {
        const std::span<const int> route = routeOf(path);
        return route.size() >= 2 && std::ranges::adjacent_find(route, [](int from, int to) {
            return !CountryManager::getInstance()->getRoadConfigBetweenCity(from, to);
        }) == route.end();
    }
};

TEST_F(LivingWorld, ShowsSeveralOfEverythingAtEveryCapital)
{
    watch();
    live(20);
    // Each capital is counted alone, so plenty at one can't hide an empty neighbourhood at
    // another.
    for (int camp = 1; camp <= sample::kCountries; ++camp) {
        SCOPED_TRACE(camp);
        const auto countNear = [&](const auto& list, auto placeOfEntry) {
            return std::ranges::count_if(list, [&](const auto& entry) { return isNear(camp, placeOfEntry(entry)); });
        };
        // Serves gatherers and fields alike, as both name their place by pointId.
        const auto point = [](const auto& entry) { return *findPlace<ResourcePosConfig>(entry.pointId); };
        EXPECT_GE(countNear(war.marches, [](auto& march) { return *findPlace<CityConfig>(march.startCity); }), 3);
        EXPECT_GE(countNear(war.convoys,
                      [](auto& convoy) {
                          // A convoy is on its way, so its place is calculated for this moment
                          // instead of read from a table.
                          return CountryWarConvoyTroopManager::getInstance()->calculateTroopPosition(convoy);
                      }),
            2);
        EXPECT_GE(countNear(war.encamps, [](auto& encamp) { return *findPlace<CityConfig>(encamp.cityId); }), 8);
        EXPECT_GE(countNear(war.gatherMarches, point), 3);
        EXPECT_GE(countNear(war.resourcePoints, point), 7);
        EXPECT_GE(countNear(war.banditPoints, [](auto& band) { return *findPlace<BanditPosConfig>(band.pointId); }), 3);
    }
}

TEST_F(LivingWorld, KeepsItsNumbersWhileAllComeAndGoOnRealRoads)
{
    watch();
    const int marches = war.marches.getCount(), camps = war.encamps.getCount();
    const int resources = war.resourcePoints.getCount(), convoys = war.convoys.getCount();
    // Seven minutes are long enough for every kind of message below to come at least twice.
    live(420);
    for (const int message :
        std::initializer_list<int> { kMarchAdded, kMarchChanged, kConvoyAdded, kConvoyChanged, kConvoyRemoved,
            kGatherMarchAdded, kGatherMarchChanged, kGatherMarchRemoved, kEncampAdded, kEncampChanged, kEncampRemoved,
            kResourcePointAdded, kResourcePointChanged, kResourcePointRemoved, kBanditPointAdded, kBanditPointRemoved })
        EXPECT_GT(posted(message), 1) << message;
    EXPECT_NEAR(war.marches.getCount(), marches, 1); // the player's own may have arrived
    EXPECT_NEAR(war.encamps.getCount(), camps, 1);
    // Fields and convoys are replaced one for one, so their numbers must match exactly, while
    // marches and camps may be off by one.
    EXPECT_EQ(war.resourcePoints.getCount(), resources);
    EXPECT_EQ(war.convoys.getCount(), convoys);
    for (const MovementGroup& march : war.marches)
        EXPECT_TRUE(hasRoads(march.path)) << march.movementId;
    for (const ConvoyMovement& convoy : war.convoys)
        EXPECT_TRUE(hasRoads(convoy.path)) << convoy.movementId;
}

TEST_F(LivingWorld, ReplacesFieldsAndBanditsWhenTheirTimeIsOver)
{
    watch();
    // Counts the entries whose id is at most upTo. New ones get higher ids, so comparing with the
    // last id of the old list finds what is left of it.
    const auto countOf = [](const auto& list, auto member, int upTo) {
        return std::ranges::count_if(list, [=](const auto& entry) { return entry.*member <= upTo; });
    };
    const int fields = war.resourcePoints.getCount(), bands = war.banditPoints.getCount();
    const int lastField = (war.resourcePoints.end() - 1)->resourceId, lastBand = (war.banditPoints.end() - 1)->banditId;
    // Two hours and one second: the old fields and bands have run out by then.
    skip(7201);
    live(3); // in which the last gatherers leave
    EXPECT_EQ(countOf(war.resourcePoints, &ResourcePoint::resourceId, lastField), 0);
    EXPECT_EQ(countOf(war.banditPoints, &BanditPoint::banditId, lastBand), 0);
    // Nothing old is left, so equal numbers mean that each was replaced.
    EXPECT_EQ(war.resourcePoints.getCount(), fields);
    EXPECT_EQ(war.banditPoints.getCount(), bands);
}

TEST_F(LivingWorld, RestsWhileThePlayerIsAtHome)
{
    watch();
    war.requestLeaveCountryMap();
    // This request alone must not wake the world; watch sends it together with the city list.
    GuildProcessor::sharedGuildProcessor()->requestStrategyUnits(); // he reads the nation's targets
    step(0.1);
    // Two minutes in which a watched world would send many of these messages.
    live(120);
    for (const int message :
        std::initializer_list<int> { kMarchAdded, kConvoyChanged, kGatherMarchAdded, kEncampAdded, kCityChanged })
        EXPECT_EQ(posted(message), 0) << message;

    skip(3600);
    watch();
    // After an hour away the world must be full again, and no march may be left over whose arrival
    // has passed.
    EXPECT_GE(war.marches.getCount(), 60);
    for (const MovementGroup& march : war.marches)
        EXPECT_GT(war.getMoveMentlLeftTime(march.movementId), 0);
}

TEST_F(LivingWorld, GoesOnBehindAWindowThatAsksForTheCities)
{
    watch();
    live(30);
    const int gatherers = war.gatherMarches.getCount();
    // The same request as in watch. It must neither fill the world anew, which would change the
    // gatherers, nor stop it, which the marches of the next minute show.
    war.requestCityList(); // a general looks for a target
    step(0.1);
    EXPECT_EQ(war.gatherMarches.getCount(), gatherers);
    forget();
    live(60);
    EXPECT_GT(posted(kMarchAdded), 0);
}

TEST_F(LivingWorld, HasCitiesFightsAndGroupsInEveryState)
{
    watch();
    live(16);
    // Looks only near the capital of camp 1, so the player finds every state close by.
    const auto hasCity = [&](auto isSo) {
        return std::ranges::any_of(war.cities,
            [&](const CountryCity& city) { return isSo(city) && isNear(1, *findPlace<CityConfig>(city.cityId)); });
    };
    EXPECT_TRUE(hasCity([](auto& city) { return city.safeState == kCityProtected; }));
    EXPECT_TRUE(hasCity([](auto& city) { return city.safeState == kCityWarned; }));
    EXPECT_TRUE(hasCity([](auto& city) { return city.defenseRatio < 1; }));
    EXPECT_TRUE(hasCity([](auto& city) { return city.warState == 1; }));

    std::map<int, int> targets;
    // One target for each kind of battle; a later battle of the same kind replaces the earlier
    // one.
    for (const CountryBattleEntry& battle : war.battles)
        targets[battle.battleKind] = battle.targetId;
    // Has to stop the test here: reading a missing kind from the map would give target 0, and the
    // lookups below use their result without a check.
    ASSERT_EQ(targets.size(), 5u);
    // Each battle must show on its target too, in the list that the target belongs to.
    EXPECT_EQ(war.getCountryCityByCityId(targets[kCaptureBattle])->warState, 1);
    EXPECT_EQ(war.getConvoyMovementById(targets[kConvoyBattle])->isRobbed, 1);
    EXPECT_EQ(war.getResourcePoint(targets[kGatherBattle])->pointState, 2);
    EXPECT_EQ(war.banditPoints.getById(targets[kBanditBattle])->banditState, 1);
    EXPECT_EQ(war.encamps.getById(targets[kEncampBattle])->battleState, 1);

    for (const int state : { war::kEncamped, war::kMarching, war::kGarrisoned, war::kGathering, war::kFallen })
        EXPECT_FALSE(war.getGroupIndexsByType(state).empty()) << state;
    EXPECT_EQ(war.ownDefences.getCount(), 1);
    EXPECT_EQ(war.ownGatherings.getCount(), 1);
}

TEST_F(LivingWorld, EndsAProtectionAndAStationWithTheirTime)
{
    sample::Cities& cities = *player().find<sample::Cities>();
    // In a still world nothing else changes the cities, so the counts below depend on time alone.
    cities.life = sample::Life::Still;
    watch();
    const int capital = land.getCapital(1);
    const CountrySlot& slot = *cities.findSlot(capital, 3);
    // With true fewer guards are counted: this one runs out with its time, while the two counted
    // without it at the end remain.
    EXPECT_EQ(cities.countGuards(capital, slot, true), 1);
    const auto isSafe = [](const CountryCity& city) { return city.safeState != 0; };
    EXPECT_EQ(std::ranges::count_if(war.cities, isSafe), 2);
    // One second past four hours, when both protections and the station are over.
    skip(4 * 3600 + 1);
    EXPECT_EQ(std::ranges::count_if(war.cities, isSafe), 0);
    EXPECT_EQ(cities.countGuards(capital, slot, true), 0);
    EXPECT_EQ(cities.countGuards(capital, slot), 2);
}

TEST_F(LivingWorld, KeepsAsManyLoadsOfACartSafeAsItsTaskPromises)
{
    watch();
    for (const ConvoyMovement& convoy : war.convoys) {
        // Tasks are numbered from 1 and their table from 0, hence the 1 taken off.
        EXPECT_EQ(convoy.escapeCount, findConfig<ConvoyTaskConfig>(convoy.task - 1)->assure);
        EXPECT_GE(convoy.memberCount, convoy.escapeCount);
    }
}

TEST_F(LivingWorld, MovesTheFrontInBothDirections)
{
    using sample::Fronts;
    // The two cities that face each other at the front of camp 1: its own, the enemy's, and the
    // camp that holds the latter.
    const auto [own, enemy, enemyCamp] = land.getFront(1);
    const auto holder = [&](int cityId) { return war.getCountryCityByCityId(cityId)->holderCamp; };
    watch();
    // The extra second stays for the rest of the test, so each check falls just after a change and
    // not on it.
    live(Fronts::kSecondsToFight + 1);
    EXPECT_EQ(war.getCountryCityByCityId(enemy)->warState, 1);
    EXPECT_EQ(holder(enemy), enemyCamp);
    live(Fronts::kSecondsOfFight);
    EXPECT_EQ(war.getCountryCityByCityId(enemy)->warState, 0);
    EXPECT_EQ(holder(enemy), 1);
    // One turn later the enemy has taken the player's city in return.
    live(Fronts::kSecondsOfTurn);
    EXPECT_EQ(holder(own), enemyCamp);
    // Two turns more and both cities are back with their first holders, so the front can begin
    // again.
    live(2 * Fronts::kSecondsOfTurn);
    EXPECT_EQ(holder(own), 1);
    EXPECT_EQ(holder(enemy), enemyCamp);
}

TEST_F(LivingWorld, InvitesToAFightEveryFewMinutesAtMost)
{
    int invitations = 0;
    // Counted by hand, because watch forgets the posted messages at each visit.
    whenPosted(kConfirmNotice, [&](const ConfirmNoticeEvent&) { ++invitations; });
    player().find<sample::Fronts>()->invites = true;
    for (int visit = 0; visit < 3; ++visit) {
        watch();
        live(60);
    }
    // Three visits of a minute each bring only one, so coming back to the map does not start the
    // wait again.
    EXPECT_EQ(invitations, 1);
}

TEST_F(LivingWorld, TellsItsListsAgainAfterTheVersusMap)
{
    const auto counts = [&] {
        return std::array { war.resourcePoints.getCount(), war.banditPoints.getCount(), war.encamps.getCount(),
            war.ownTroopGroups.getCount(), war.ownGatherings.getCount(), war.ownDefences.getCount() };
    };
    const auto before = counts();
    // The client's lists are emptied first, so whatever is counted next was told by the server for
    // the versus map.
    war.clearData();
    war.requestVersusEnter();
    step(0.1);
    EXPECT_GT(war.ownTroopGroups.getCount(), 0);
    EXPECT_EQ(war.encamps.getCount(), war.ownTroopGroups.getCount()) << "the camps of others are absent";
    for (const CountryEncampMain& camp : war.encamps)
        EXPECT_EQ(camp.cityId, land.versusCities.front().id);
    watch();
    // Entering the versus map must not have changed the world itself, only what the client was
    // told of it.
    EXPECT_EQ(counts(), before);
}

TEST_F(LivingWorld, TakesBannersForALineOfSoldiers)
{
    const int banners = player().held(sample::prop(1056));
    war.requestSoldierLine(1, 3);
    war.requestSoldierLine(2, 1); // no target
    step(0.1);
    // Only the first line is paid for, with its 3 banners; the refused one costs nothing.
    EXPECT_EQ(player().held(sample::prop(1056)), banners - 3);
    // New marches are added at the end of the list, so the last is the line just sent.
    const MovementGroup& line = *(war.marches.end() - 1);
    EXPECT_EQ(line.ownerId, 0);
    EXPECT_EQ(line.targetCity, land.getFront(1).enemyCity);

    player().find<sample::Marches>()->sendSoldiers(land.getCapital(1), 2);
    step(0.1);
    const MovementGroup& homeward = *(war.marches.end() - 1);
    EXPECT_EQ(homeward.targetCity, land.getCapital(1)) << "nobody came for the banners";
    EXPECT_TRUE(hasRoads(homeward.path));
}

TEST_F(LivingWorld, GivesNoLootToARobberWhoDoesNotFight)
{
    watch();
    // The id is kept, not the entry, because the client's lists do not outlive the restart below.
    const int prey = war.convoys.begin()->movementId;
    BattleProcessor::sharedBattleProcessor()->requestConvoyChallengeRequest(prey);
    step(0.1);
    ASSERT_EQ(war.getConvoyMovementById(prey)->isRobbed, 1);
    restartClient(); // while the battle loads
    watch();
    // The robbery lapses within these seconds, as the robber never fought.
    live(101);
    const ConvoyMovement* spared = countryWar().getConvoyMovementById(prey); // the new client's
    ASSERT_TRUE(spared);
    EXPECT_EQ(spared->isRobbed, 0);
    // The convoy goes on with all five loads.
    EXPECT_EQ(spared->memberCount, 5);
}

TEST_F(LivingWorld, FillsTheListsWhenItIsCrowded)
{
    player().find<sample::Cities>()->life = sample::Life::Crowded;
    watch();
    step(1);
    // The crowd must nearly fill the lists of marches and convoys and reach exactly 2000 camps.
    EXPECT_GE(war.marches.getCount(), 495);
    EXPECT_GE(war.convoys.getCount(), 495);
    EXPECT_EQ(war.encamps.getCount(), 2000);
}

} // namespace
