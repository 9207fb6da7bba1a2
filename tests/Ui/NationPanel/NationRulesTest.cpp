/*
 * Checks the nation's rules without opening a panel: a test writes posts, holders, targets and
 * tables straight into the client's records and compares what a rule returns. The fixture makes
 * the player a member of country 1 and numbers the eight countries. Where a rule reads tables and
 * roads, the tables come first, then the holders, and then the graph of cities.
 */
#include "Game/Ui/NationPanel/NationRules.h"

#include "Game/Ui/CountryWarPanel/MapOverview.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/World/CountryManager.h"
#include "tests/support/UiTest.h"

class NationRulesTest : public UiTest {
protected:
    static constexpr int kSelf = 7, kOther = 8;

    // Countries count from 1 and the array from 0, so country 2 is nations[1].
    NationRulesTest()
    {
        player().role = { .playerId = kSelf, .camp = 1 };
        for (int camp = 1; camp <= 8; ++camp)
            nations().nations[camp - 1] = { .camp = camp };
    }
    // Adds a city to the war's list. A holder of 0 means that nobody has it.
    static void hold(int cityId, int camp, int kind = 3, int isCanton = 0)
    {
        countryWar().cities.append({ .cityId = cityId, .cityKind = kind, .holderCamp = camp, .isCanton = isCanton });
    }
};

TEST_F(NationRulesTest, ATapOnASeatGoesByOwnPostSeatAndHolder)
{
    // A holder of 0 is a vacant seat. Types above 3 are central seats and the others belong to a
    // city, which decides the rule that is asked. With the same seat of type 5 held by another,
    // post 6 may dismiss him and post 5 gets a tip.
    static constexpr struct {
        int own, type, holder, camp;
        SeatTap expected;
    } kCases[] = {
        { 0, 4, 0, 1, { SeatTap::kApply } },
        { 0, 4, kOther, 1, { SeatTap::kChallenge } },
        { 6, 4, kOther, 1, { SeatTap::kChallenge } },
        { 4, 4, kSelf, 1, { SeatTap::kResign } },
        { 6, 6, kSelf, 1, { SeatTap::kTip, 1125 } },
        { 0, 6, 0, 1, { SeatTap::kTip, 1126 } },
        { 0, 5, 0, 1, { SeatTap::kApply } },
        { 6, 5, 0, 1, { SeatTap::kAppoint } },
        { 6, 5, kOther, 1, { SeatTap::kDismiss } },
        { 5, 5, kOther, 1, { SeatTap::kTip, 1522 } },
        { 6, 7, 0, 1, { SeatTap::kNeedsHigherPost } },
        { 0, 4, 0, 2, { SeatTap::kTip, 927 } },
        { 0, 1, 0, 1, { SeatTap::kApply } },
        { 5, 3, kOther, 1, { SeatTap::kChallenge } },
        { 2, 2, kSelf, 1, { SeatTap::kResign } },
        { 6, 3, 0, 1, { SeatTap::kTip, 1540 } },
        { 0, 3, 0, 2, { SeatTap::kTip, 927 } },
    };
    // Taken by reference, because a failure reports the row as the distance of its address from
    // the start of the table.
    for (const auto& tapped : kCases) {
        player().attributes.officialType = tapped.own;
        const OfficialEntry post {
            .camp = tapped.camp, .cityId = tapped.camp * 100 + 2, .officialType = tapped.type, .playerId = tapped.holder
        };
        EXPECT_EQ(tapped.type > 3 ? tapOnCentralSeat(&post) : tapOnCitySeat(&post), tapped.expected)
            << &tapped - kCases;
    }
    // Without an entry the central seat does nothing, while the seat of a city still answers with
    // a text.
    EXPECT_EQ(tapOnCentralSeat(nullptr), SeatTap {});
    EXPECT_EQ(tapOnCitySeat(nullptr).textId, 1023);
}

TEST_F(NationRulesTest, CountriesRankByLevelThenCantonsThenNumber)
{
    nations().nations[1].level = nations().nations[2].level = 2;
    hold(202, 2, kCantonCity, 1);
    hold(402, 4, kCantonCity, 1);
    hold(502, 5, kCantonCity, 0);
    // Takes country 7 out of the ranking; his own country 1 is left out as well.
    User::sharedUser()->zoneFlags[6] = 0;
    // 2 and 3 share the higher level, and 2 leads by its canton. 4 leads the rest by its own, and
    // without one the higher number goes first: 8, 6, 5. City 502 is not marked as a canton, so it
    // gains 5 nothing.
    EXPECT_EQ(rankOtherCamps(), (std::vector { 2, 3, 4, 8, 6, 5 }));
}

TEST_F(NationRulesTest, StrategyCandidatesGoByHomeRegionTypeRoadsAndId)
{
    table("city.csv", "CityID,CityType\n100,1\n101,2\n102,4\n103,4\n104,4\n105,4\n201,2\n202,4\n203,4\n204,4\n205,4\n");
    table("road.csv", "RoadID,CityID1,CityID2\n1,103,203\n2,102,205\n");
    CountryManager::getInstance()->initialize();
    for (const int own : { 204, 102, 103, 101, 100 })
        hold(own, 1);
    for (const int taken : { 203, 202, 201, 104, 105 })
        hold(taken, 2);
    // Held by nobody, so it is offered for no target, and the road from 102 to it does not move
    // 102 forward.
    hold(205, 0);
    updateCityGraph();
    guild().strategy.units[1] = { .strategyType = 0, .cityId = 105 };
    // 104 lies in the home region, 201 has the lower type, and 203 passes 202 by its road to his
    // 103. 105 is missing because slot 1 attacks it already; a raid below may still choose it.
    EXPECT_EQ(strategyCandidates(0), (std::vector { 104, 201, 203, 202 }));
    // His own cities: 101 by type, 103 by its road to the enemy's 203, then 102, and 204 last as
    // it lies abroad. 100, of type 1, is not offered.
    EXPECT_EQ(strategyCandidates(1), (std::vector { 101, 103, 102, 204 }));
    EXPECT_EQ(strategyCandidates(2), (std::vector { 104, 105, 201, 203, 202 }));
}

TEST_F(NationRulesTest, TheCancelLockIsShorterForThePublishersPeers)
{
    guild().strategy.units[0] = { .cityId = 101, .time = serverNow() - 100, .officialType = 4 };
    // The target is 100 seconds old. A post below the publisher's waits 1800, which leaves 1700;
    // the same post or a higher one waits 600, which leaves 500.
    for (const auto& [own, left] : { std::pair(3, 1700), { 4, 500 }, { 6, 500 } }) {
        player().attributes.officialType = own;
        EXPECT_EQ(cancelLockLeft(0), left);
    }
    // At exactly 600 seconds the lock is over; the post is still 6 from the last round.
    guild().strategy.units[0].time = serverNow() - 600;
    EXPECT_EQ(cancelLockLeft(0), 0);
}

TEST_F(NationRulesTest, TheSumOfLevelsIsSpentLevelByLevel)
{
    table("guildtechmain.csv", "Level,Consume\n1,10\n2,20\n");
    // A sum of 15 pays 10 for the first level and leaves 5 of the next 20. A sum of 30 pays for
    // both, and as the table has no further row the level stays 2 with nothing needed.
    static constexpr int kCases[][4] = { { 0, 1, 0, 10 }, { 10, 2, 0, 20 }, { 15, 2, 5, 20 }, { 30, 2, 0, 0 } };
    for (const auto& [sum, level, reached, needed] : kCases) {
        const TechStanding standing = techStandingOf(sum);
        EXPECT_EQ(std::tuple(standing.level, standing.reached, standing.needed), std::tuple(level, reached, needed));
    }
}
