/*
 * Tests the graph of cities and roads on a small world of five cities and a fort: travel times,
 * changes of owner, what each state of the war permits, searches for ways, walking paths and the
 * outlines of territories. The fixture writes the tables, puts the player in camp 1 and then asks
 * for the graph, so the tests begin from the same owners. RoadFounder's searches work on that
 * shared graph and leave times and distances in its cities and roads, which some checks read
 * afterwards. The splines at the end need none of this and stand alone.
 */
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/World/CountryManager.h"
#include "Game/World/MapMessages.h"
#include "Game/World/RoadFounder.h"
#include "Game/World/Spline.h"
#include "tests/support/ProtocolTest.h"

using engine::Vec2;

namespace {

constexpr const char* kRoadColumns = "RoadID,CityID1,CityID2,ConsumeTime,CampRate,PosX1,PosY1,PosX2,PosY2\n";

/// The player's camp 1 holds 100, 101 and 102; camp 2 holds 201 and 202; nobody holds the fort 9.
///     100 - 101 - 102 - 201 - 202     and a slow road from 100 to 102; the fort guards 102 - 201.
struct GraphTest : ProtocolTest {
    GraphTest()
    {
        table("city.csv",
            "CityID,CityType,Area,WorldPosX,WorldPosY\n100,1,1,5,5\n101,2,1,15,5\n102,4,1,25,5\n201,2,2,35,5\n"
            "202,4,2,45,5\n9,4,0,30,20\n");
        // A pair of zeros means that the road has no way point there. Roads 6 and 7 lead from 102
        // and 201 to the fort, and road 3 is listed from 102 to 101, so its points have to be
        // turned round when it is walked the other way.
        table("road.csv",
            std::string(kRoadColumns)
                + "1,100,101,10,\"[2,3,1,1,1,1,1,1,1,7]\",8,6,12,6\n2,100,102,100,\"[1,1]\",0,0,0,0\n"
                  "3,102,101,20,\"[1,1]\",22,4,18,4\n4,102,201,30,\"[1,1]\",0,0,0,0\n5,201,202,40,\"[1,1]\",0,0,0,0\n"
                  "6,102,9,15,\"[1,1]\",27,15,0,0\n7,201,9,15,\"[1,1]\",33,15,0,0\n");
        table("editor_fortDetail.csv", "FortID,CityID1,CityID2\n9,201,102\n");
        // The squares of 100 and 101, some of their edges backwards.
        table("cityEdge.csv",
            "EdgeID,PosX1,PosY1,PosX2,PosY2,CityID1,CityID2\n1,0,0,10,0,100,-1\n2,0,0,0,10,100,-1\n"
            "3,10,0,10,10,100,101\n4,10,10,0,10,100,-1\n5,20,0,10,0,101,-1\n6,20,0,20,10,102,101\n"
            "7,10,10,20,10,101,-1\n");
        // The camp is set before the graph is asked for, because the tests count on 100, 101 and
        // 102 being the player's.
        player().role.camp = 1;
        graph();
        forget();
    }
    static PlayerProcessor& player() { return *PlayerProcessor::sharedPlayerProcessor(); }
    static CountryWarProcessor& war() { return *CountryWarProcessor::sharedCountryWarProcessor(); }
    static CountryManager& graph() { return *CountryManager::getInstance(); }
    static std::vector<int> idsOf(const std::vector<City*>& cities)
    {
        std::vector<int> ids;
        for (const City* city : cities)
            ids.push_back(city->id);
        return ids;
    }
};

using Ids = std::vector<int>;

} // namespace

TEST_F(GraphTest, TimesARoadByTheCampsRate)
{
    const Road& road = *graph().getCityById(101)->getLinkRoad(100);
    // The road takes 10, times the rate at the camp's place in the list: 20 for camp 1, 30 for
    // camp 2 and, with the tenth rate of 7, 70 for camp 10. Asked by the pair of cities, camp 10
    // gets the plain 10. Camp 12 is beyond the list and gets 10 both ways.
    const struct {
        int camp, byPair, byRoad;
    } cases[] = { { 0, 10, 0 }, { 1, 20, 20 }, { 2, 30, 30 }, { 10, 10, 70 }, { 12, 10, 10 } };
    for (const auto& [camp, byPair, byRoad] : cases) {
        EXPECT_EQ(graph().getCityRoadConsume(101, 100, camp), byPair) << camp;
        EXPECT_EQ(road.getConsumeTime(camp), byRoad) << camp;
    }
    EXPECT_EQ(graph().getCityRoadConsume(100, 202, 1), 0);
}

TEST_F(GraphTest, ABadRoadLeavesTheLaterOnesUnconnected)
{
    // The second row joins 102 to itself, and linking stops there, so 201 gets no road. The third
    // row can still be looked up as a table row, and from either end.
    table("road.csv", std::string(kRoadColumns) + "1,100,101,10\n2,102,102,10\n3,201,202,10\n");
    EXPECT_EQ(graph().getCityById(100)->roadCount, 1);
    EXPECT_EQ(graph().getCityById(201)->roadCount, 0);
    EXPECT_EQ(graph().getRoadConfigBetweenCity(202, 201)->id, 3);
}

TEST_F(GraphTest, AnnouncesOnlyAChangeOfHands)
{
    // City 101 belongs to camp 1 already and there is no city 777, so neither call may post
    // anything.
    graph().updateCityInfo(101, 1, 1);
    graph().updateCityInfo(777, 2, 0);
    EXPECT_EQ(posted(kCityOwnerChanged), 0);
    EXPECT_FALSE(graph().isCapitalLose());
    whenPosted(kCityOwnerChanged, [](const int& camp) { EXPECT_EQ(camp, 2); });
    graph().updateCityInfo(101, 2, 0);
    graph().updateHegemonyCity(102, 2);
    EXPECT_EQ(posted(kCityOwnerChanged), 2);
    EXPECT_TRUE(graph().isCapitalLose());
    EXPECT_EQ(graph().getCapitalCityID(2), 201);
}

TEST_F(GraphTest, TellsWhyTheStateOfTheWarForbidsSomething)
{
    // With a limit of 1 and nothing under way yet, gathering and defending are not refused for
    // lack of room, so the loop below tests the state alone.
    player().stateAttribute.total[kTotalGatherLimit] = player().stateAttribute.total[kTotalDefendLimit] = 1;
    const struct {
        std::function<bool()> ask;
        std::string_view states; // in which it is allowed
        int tip;
    } cases[] = {
        { [] { return graph().isCountryWarStateResTranferable(102); }, "234", 422 },
        { [] { return graph().isCountryWarStateResTranferAttackable(); }, "34", 423 },
        { [] { return graph().isCountryWarStateCityAttackable(102); }, "234", 424 },
        { [] { return graph().isCountryWarStateCityAttackable(100); }, "12345", 424 },
        { [] { return graph().isCountryWarStateDevelopRobable(); }, "34", 427 },
        { [] { return graph().isCountryWarStateDemageRobable(); }, "234", 1099 },
        { [] { return graph().isCountryWarStateGatherable(true); }, "12345", 428 },
        { [] { return graph().isCountryWarStateGatherable(false); }, "12345", 0 },
        { [] { return graph().isCountryWarStateGatherAttackable(); }, "12345", 429 },
        { [] { return graph().isCountryWarStateBanditAttackable(); }, "12345", 439 },
        { [] { return graph().isCountryWarStateDefenseable(102); }, "234", 430 },
        { [] { return graph().isCountryWarStateQuarterable(true, 102); }, "234", 1457 },
        { [] { return graph().isCountryWarStateQuarterable(false, 101); }, "12345", 0 },
        { [] { return graph().isCountryWarStateHeroMoveable(102); }, "234", 431 },
        { [] { return graph().isCountryWarStateCapitalChangable(); }, "234", 1158 },
        { [] { return graph().isInTruceBanlanceState(); }, "15", 0 },
    };
    // The states 0 and 6 lie on either side of the listed ones and must be refused in every row.
    for (const auto& [ask, states, tip] : cases)
        for (int state = 0; state <= 6; ++state) {
            SCOPED_TRACE(testing::Message() << "tip " << tip << " in state " << state);
            player().countryWarState.state = state;
            lines.clear();
            const bool isAllowed = states.find(static_cast<char>('0' + state)) != std::string_view::npos;
            EXPECT_EQ(ask(), isAllowed);
            // The count is compared with a bool: a refusal shows exactly one tip, and none if the
            // row's tip is 0. The check after it makes sure that it is the right one.
            EXPECT_EQ(std::ranges::count_if(lines, [](const std::string& line) { return line.starts_with("tip"); }),
                !isAllowed && tip != 0);
            EXPECT_EQ(shown("tip " + std::to_string(tip)), !isAllowed && tip != 0);
        }

    // State 2 permits both, so the refusals now come from one gathering and one defence against
    // limits of 1.
    player().countryWarState.state = 2;
    war().ownGatherings.append({});
    war().ownDefences.append({});
    EXPECT_FALSE(graph().isCountryWarStateGatherable(true));
    EXPECT_FALSE(graph().isCountryWarStateDefenseable(101));
    EXPECT_TRUE(shown("tip format 358") && shown("tip format 355"));
    // A limit of 1e10 does not fit a 32-bit int and must still count as a large one.
    player().stateAttribute.total[kTotalGatherLimit] = player().stateAttribute.total[kTotalDefendLimit] = 1e10F;
    EXPECT_TRUE(graph().isCountryWarStateGatherable(true) && graph().isCountryWarStateDefenseable(101));
}

TEST_F(GraphTest, ConvoysLeaveInTwoWindowsOneAtATime)
{
    // The windows run from 10 to 12 and from 13 to 14 o'clock. The start belongs to a window and
    // the end does not: a second before noon is allowed, noon is refused, and 13 o'clock is in
    // time again.
    constants({ { 24, 10 }, { 25, 12 }, { 26, 13 }, { 27, 14 } });
    User::sharedUser()->setServerTime(1'709'611'199); // a second before noon of the game day
    EXPECT_TRUE(graph().isCountryWarStateConvoyable());
    step(1);
    EXPECT_FALSE(graph().isCountryWarStateConvoyable());
    EXPECT_TRUE(shown("tip 1112"));
    step(3600);
    EXPECT_TRUE(graph().isInConvoyTime());
    // The hour is right now, so the refusal comes from the player's own convoy that is already on
    // its way.
    ConvoyProcessor::shareConvoyProcessor()->ownConvoy.convoyId = 4;
    EXPECT_FALSE(graph().isCountryWarStateConvoyable());
    EXPECT_TRUE(shown("tip 1156"));
}

TEST_F(GraphTest, ACityKeepsTheMarksOfItsDiscovery)
{
    std::vector<City*> reached;
    RoadFounder::findAllConnectCitys(100, 1, reached);
    EXPECT_EQ(idsOf(reached), (Ids { 101, 102, 201, 9 })); // not beyond the first foreign city
    EXPECT_EQ(reached[0]->consumeTime, 20);
    // The slow road leads straight from 100 to 102, so 102 is marked with its 100 before the way
    // over 101 is looked at, and the mark stays.
    EXPECT_EQ(reached[1]->distance, 100); // though 30 would do
    std::string text;
    // Follows the marks back from 201: 30 to 102 and then the 100 of the slow road. The text lists
    // the cities passed, without the one it starts from.
    EXPECT_EQ(RoadFounder::getCityConsumeTime(reached[2], graph().getCityById(100), text), 130);
    EXPECT_EQ(text, "102,100,");
    EXPECT_EQ(RoadFounder::getCityConsumeTime(graph().getCityById(202), graph().getCityById(100), text), 0);

    reached.clear();
    RoadFounder::findAllDistanceCitys(100, 1, reached);
    // Counts roads instead of time: 100 to 102, to 201, to 202 makes three.
    EXPECT_EQ(RoadFounder::getCityInVector(202, reached)->distance, 3);
    // 40 + 30 + 20, over 201 and 102.
    EXPECT_EQ(RoadFounder::findShortPathByCitys(202, 101, text), 90);
    EXPECT_EQ(text, "201,102,101,");
    RoadFounder::buildRoadDistance(100, 0);
    EXPECT_EQ(graph().getRoads()[4]->distance, 3);
}

TEST_F(GraphTest, FindsWaysThroughALostCapitalWithoutTakingItBack)
{
    Ids way;
    // City 202 lies behind 201, and both belong to camp 2, so camp 1 cannot get there. A city has
    // no way to itself. With -1 as the camp the owners do not matter.
    EXPECT_FALSE(RoadFounder::findCityWay(100, 202, 1, way));
    EXPECT_FALSE(RoadFounder::findCityWay(100, 100, 1, way));
    EXPECT_TRUE(RoadFounder::findCityWay(100, 202, -1, way));
    EXPECT_EQ(way, (Ids { 100, 102, 201, 202 }));

    war().cities.append({ .cityId = 101 });
    for (const int cityId : { 100, 101, 102 })
        graph().updateCityInfo(cityId, 2, 0);
    // The way leads over 101 although camp 2 holds it now. The check at the end shows that the
    // search has left the capital lost.
    EXPECT_TRUE(RoadFounder::findCityWay(100, 102, 1, way));
    EXPECT_EQ(way, (Ids { 100, 101, 102 }));
    EXPECT_TRUE(graph().isCapitalLose());
}

TEST_F(GraphTest, KnowsTheFront)
{
    std::vector<City*> enemies, neighbours;
    RoadFounder::findLinkOtherCampCitys(102, 1, enemies);
    RoadFounder::findLinkCitys(201, 1, neighbours);
    EXPECT_EQ(idsOf(enemies), Ids { 201 });
    EXPECT_EQ(idsOf(neighbours), Ids { 102 });
    EXPECT_FALSE(RoadFounder::checkFrontCity(101, 1));
    EXPECT_TRUE(RoadFounder::checkFrontCity(102, 1));
    // The only road of 202 leads to 201, which belongs to camp 2, so it is cut off; 102 still has
    // neighbours of its own camp.
    graph().updateCityInfo(202, 1, 0);
    EXPECT_TRUE(graph().getCityById(202)->isSurround());
    EXPECT_FALSE(graph().getCityById(102)->isSurround());
}

TEST_F(GraphTest, APathTakesWayPointsInItsDirectionAndPassesForts)
{
    std::vector<Vec2> path;
    // Road 3 is walked against its listing, so (18, 4) comes before (22, 4). Between 102 and 201
    // the path goes by the points of roads 6 and 7 and through the fort itself.
    const int route[] = { 101, 102, 201 };
    RoadFounder::buildPath(route, 3, 101, 201, path);
    EXPECT_EQ(path,
        (std::vector<Vec2> {
            { 15, 5 }, { 18, 4 }, { 22, 4 }, { 25, 5 }, { 27, 15 }, { 30, 20 }, { 33, 15 }, { 35, 5 } }));
    // Without a road between them only the place of the target is left, and an unknown start
    // leaves nothing. The same vector is passed on, so each call has to empty it first.
    const int roadless[] = { 100, 202 }, unknown[] = { 777, 100 };
    RoadFounder::buildPath(roadless, 2, 100, 202, path);
    EXPECT_EQ(path, (std::vector<Vec2> { { 45, 5 } }));
    RoadFounder::buildPath(unknown, 2, 777, 100, path);
    EXPECT_TRUE(path.empty());
}

TEST_F(GraphTest, ChainsEdgesIntoOutlinesThatKnowTheirInside)
{
    // A closed outline repeats its first point at the end, so the four edges of a square make five
    // points.
    const Outline square { { 0, 0 }, { 10, 0 }, { 10, 10 }, { 0, 10 }, { 0, 0 } };
    const Outline both { { 0, 0 }, { 10, 0 }, { 20, 0 }, { 20, 10 }, { 10, 10 }, { 0, 10 }, { 0, 0 } };
    std::vector<Outline> outlines;
    std::vector<OutlineSides> sides;
    // Gives 102 away, so that the edge between it and 101 becomes part of the border. The edge
    // between 100 and 101 lies inside the territory and is left out.
    graph().updateCityInfo(102, 2, 0);
    RoadFounder::findBounds(1, outlines, sides);
    EXPECT_EQ(outlines, std::vector<Outline>(1, both));
    // One entry for each edge, so the seven points have six.
    EXPECT_EQ(sides, std::vector<OutlineSides>(1, OutlineSides(6, -1)));
    RoadFounder::findCityBounds(100, outlines);
    EXPECT_EQ(outlines, std::vector<Outline>(1, square));

    // Camp 5 holds no city, so both vectors have to be emptied of the earlier results.
    RoadFounder::findBounds(5, outlines, sides);
    EXPECT_TRUE(outlines.empty() && sides.empty());
    RoadFounder::findAttackBounds(5, outlines);
    ASSERT_EQ(outlines.size(), 1U);
    EXPECT_EQ(outlines[0][0], (Vec2 { 10, 0 })); // the player's capital alone
    EXPECT_EQ(graph().getCityEdges(101).size(), 4U);
}

TEST_F(GraphTest, ADamagedCornerBeyondTheWorldTakesItsEdgesAlong)
{
    // Two edges touch the corner whose x is the greatest int, and both are dropped. The first edge
    // remains as an outline of two points that does not close.
    table("cityEdge.csv",
        "EdgeID,PosX1,PosY1,PosX2,PosY2,CityID1,CityID2\n1,0,0,10,0,100,-1\n2,10,0,2147483647,10,100,-1\n"
        "3,2147483647,10,0,0,100,-1\n");
    std::vector<Outline> outlines;
    RoadFounder::findCityBounds(100, outlines);
    EXPECT_EQ(outlines, (std::vector<Outline> { { { 0, 0 }, { 10, 0 } } }));
}

TEST(SplineTest, PassesEveryPointAndBendsBetweenThem)
{
    const Spline open({ { 0, 0 }, { 16, 0 }, { 16, 16 } });
    const Spline closed({ { 0, 0 }, { 16, 0 }, { 16, 16 }, { 0, 16 }, { 0, 0 } });
    // Halfway between two points the curve is at (9 * (b + c) - a - d) / 16, where b and c are the
    // ends and a and d their neighbours. At an open end the end itself stands in for the missing
    // neighbour, so y is (0 - 16) / 16 = -1 in the first piece. A closed curve takes the neighbour
    // from the other side, which gives (-16 - 16) / 16 = -2. With one number the whole curve runs
    // from 0 to 1, and a value below 0 stays at the first point.
    const struct {
        Vec2 found, expected;
    } cases[] = {
        { open.interpolate(-1.f), { 0, 0 } },
        { open.interpolate(0.25f), { 8, -1 } },
        { open.interpolate(0.5f), { 16, 0 } },
        { open.interpolate(1, 0.5f), { 17, 8 } },
        { open.interpolate(1.f), { 16, 16 } },
        { closed.interpolate(0, 0.5f), { 8, -2 } },
        { closed.interpolate(3, 0.5f), { -2, 8 } },
        { Spline({ { 3, 4 } }).interpolate(0.7f), { 3, 4 } },
        { Spline().interpolate(0.7f), { 0, 0 } },
    };
    for (const auto& [found, expected] : cases)
        EXPECT_EQ(found, expected) << found.x << ", " << found.y;
}
