/*
 * Checks the sample's tables by way of the code that reads them. For both stage types it builds
 * the city graph anew, then looks at the outlines of the camps and at the points of the roads
 * between cities. The stage type has to be set before the graph is initialized, as that decides
 * which map is built.
 */
#include "Game/Data/WorldMapTables.h"
#include "Game/Framework/User.h"
#include "Game/World/CountryManager.h"
#include "Game/World/RoadFounder.h"
#include "tests/support/UiTest.h"

using SampleWorldTest = UiTest;

// Borders and fog need closed outlines, and marches would walk backwards to a point inside a city's radius.
TEST_F(SampleWorldTest, EveryTerritoryIsClosedAndEveryRoadLeadsAway)
{
    // Indexed by a city's type, which must therefore lie between 0 and 3.
    static constexpr float kDepartureRadius[] = { 150, 280, 190, 150 };
    CountryManager& graph = *CountryManager::getInstance();
    for (const int stageType : { 0, 1 }) {
        User::sharedUser()->setStageType(stageType);
        graph.initialize();
        std::vector<Outline> outlines;
        std::vector<OutlineSides> sides;
        for (const int camp : stageType == 0 ? std::vector { 1, 2, 3, 4, 5, 6, 7, 8 } : std::vector { 11, 12 }) {
            RoadFounder::findBounds(camp, outlines, sides);
            ASSERT_FALSE(outlines.empty()) << camp;
            for (const Outline& outline : outlines)
                EXPECT_EQ(outline.front(), outline.back()) << camp;
        }
        for (const Road* road : graph.getRoads()) {
            const RoadDetailConfig* detail = graph.getRoadDetailConfigBetweenCity(road->cityId1, road->cityId2);
            ASSERT_TRUE(detail && road->city1) << road->roadId;
            // A road has up to ten points, and an x of 0 ends the list earlier.
            for (int i = 0; i < 10 && detail->posX[i] != 0; ++i)
                for (const City* city : { road->city1, road->city2 }) {
                    const engine::Vec2 point { static_cast<float>(detail->posX[i]),
                        static_cast<float>(detail->posY[i]) };
                    EXPECT_GT(point.distance(city->getPosition()), kDepartureRadius[city->type]) << road->roadId;
                }
            // An id of 0 or less means a road without a fort. Where there is one, both ends need a
            // link to it, because routes are led through it.
            if (const int fort = graph.getFortIdBetweenCity(road->cityId1, road->cityId2); fort > 0) {
                EXPECT_TRUE(road->city1->getLinkRoad(fort) && road->city2->getLinkRoad(fort)) << fort;
            }
        }
    }
}
