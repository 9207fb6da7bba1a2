/*
 * Drives the shared User through its server clock, mission teams, gift timers, client log and game
 * server address. Teams are kept per mission number: flushMission stores a whole one, and calls
 * without a mission number, such as getDeployCount, act on the mission last chosen with
 * setMissionType. Since the tests work on the one shared User, they first set the state they rely
 * on.
 */
#include "Game/Framework/User.h"
#include "Game/Data/GameOptions.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/SteadyClock.h"
#include "Game/Runtime/TimeUtils.h"
#include "tests/support/GameTest.h"

namespace {

struct UserTest : GameTest {
    // Takes {id, row, column} triples. count goes up only in the last of the three writes, so they
    // land at the same index. Nothing checks the length, so the list has to fit the record's
    // arrays.
    static DTOHeroMission team(std::initializer_list<std::array<int, 3>> heroes)
    {
        DTOHeroMission mission {};
        for (const auto& [id, row, column] : heroes) {
            mission.heroIds[mission.count] = id;
            mission.rows[mission.count] = row;
            mission.columns[mission.count++] = column;
        }
        return mission;
    }
    User* user = User::sharedUser();
};

TEST_F(UserTest, KeepsTheServersClock)
{
    user->setServerTime(1'000);
    step(30);
    EXPECT_EQ(user->getServerTime(), 1'030);

    // Static, so that the two lambdas can read it without a capture.
    static const int64_t now = TimeUtils::currentTimeMS();
    TimeUtils::setClock([] { return now + 2 * kHour * 1'000; }); // somebody sets the phone's
    // The steady clock stands still while the phone's jumps two hours ahead. The server time has
    // to follow the steady one and stay at 1030.
    setSteadyClock([] { return now; });
    EXPECT_EQ(user->getServerTime(), 1'030);
}

TEST_F(UserTest, AHeroBehindTheCountIsNotInTheTeam)
{
    HeroProcessor::sharedHeroProcessor()->init();
    receiveList<HeroEntry>(36, { { .heroId = 1, .heroType = 101 }, { .heroId = 2, .heroType = 102 } });
    DTOHeroMission one = team({ { 1, 0, 0 }, { 2, 1, 0 } });
    // Hero 2 is still in the arrays at index 1, but a count of 1 ends the team before him.
    one.count = 1;
    user->flushMission(3, one);
    user->setMissionType(3);
    EXPECT_TRUE(user->hasHeroTypeInMission(101));
    EXPECT_FALSE(user->hasHeroTypeInMission(102));
}

TEST_F(UserTest, PutsHeroesInATeam)
{
    user->setMissionType(3);
    // Id 0 is refused, because 0 is also the answer for a cell where nobody stands.
    EXPECT_FALSE(user->addMissionHeroIdAtPos(0, 0, 0));
    // Five different cells: 1 at (1,0), 2 at (2,0), 3 at (0,1), 4 at (1,1) and 5 at (2,1).
    for (int id = 1; id <= 5; ++id)
        EXPECT_TRUE(user->addMissionHeroIdAtPos(id, id % 3, id / 3));
    // Cell (2,2) is free, so it is the limit of five heroes that refuses the sixth.
    EXPECT_FALSE(user->addMissionHeroIdAtPos(6, 2, 2));
    EXPECT_EQ(user->getDeployCount(), 5);
    user->removeMissionHeroId(2);
    user->removeMissionHeroId(99);
    // Listed in another order than they were added, since only the heroes and their cells count.
    // The next check moves hero 1 from row 1 to row 2, and that is enough to differ.
    EXPECT_TRUE(user->isMissionEqual(3, team({ { 5, 2, 1 }, { 4, 1, 1 }, { 1, 1, 0 }, { 3, 0, 1 } })));
    EXPECT_FALSE(user->isMissionEqual(3, team({ { 5, 2, 1 }, { 4, 1, 1 }, { 1, 2, 0 }, { 3, 0, 1 } })));
    EXPECT_FALSE(user->isMissionEqual(3, team({ { 5, 2, 1 } })));
    EXPECT_EQ(user->getMissionHeroIdByPos(0, 1), 3);
    EXPECT_EQ(user->getMissionHeroIdByPos(2, 2), 0);
    EXPECT_TRUE(user->hasHeroIdInMission(3, 4));
    EXPECT_FALSE(user->hasHeroIdInMission(4, 4));
    user->clearMission(3);
    EXPECT_EQ(user->getDeployCount(), 0);
}

TEST_F(UserTest, ReadsNoTeamBeyondItsFiveHeroes)
{
    DTOHeroMission broken = team({ { 1, 0, 0 } });
    // The count comes from outside and may exceed the arrays. It has to be cut to five before
    // anything loops over it, also when a hero is removed.
    broken.count = 1'000;
    user->flushMission(2, broken);
    user->setMissionType(2);
    EXPECT_EQ(user->getDeployCount(), 5);
    user->removeMissionHeroId(1);
    EXPECT_EQ(user->getDeployCount(), 4);
    // Neither number has a team: storing and clearing do nothing, the count is 0, and a comparison
    // finds no difference.
    for (const int none : { -1, 16 }) {
        user->flushMission(none, broken);
        user->clearMission(none);
        EXPECT_EQ(user->getDeployCountByMission(none), 0);
        EXPECT_TRUE(user->isMissionEqual(none, broken));
    }
}

TEST_F(UserTest, DrawsTheNextGiftOnlyWhileSomeAreLeft)
{
    // With equal limits the random draw has one outcome, so the next gift is due at 5000 + 1100 =
    // 6100.
    GameOptions::GetInst()->minSupriseTime = GameOptions::GetInst()->maxSupriseTime = 1'100;
    user->setServerTime(5'000);
    user->randomNextSuprise(1);
    user->randomNextSuprise(1);
    EXPECT_EQ(user->getNextSupriseTime(1), 20) << "none left: ten seconds later each time";
    PlayerProcessor::sharedPlayerProcessor()->attributes.counters[kCounterSurprise + 1] = 1;
    user->randomNextSuprise(1);
    EXPECT_EQ(user->getNextSupriseTime(1), 6'100);
    EXPECT_EQ(user->getNextSupriseTime(0), 0);
    user->randomNextSuprise(3);
    EXPECT_EQ(user->getNextAnswerProblemTime(), 0);
    EXPECT_EQ(user->getNextSupriseTime(7), 0);
}

TEST_F(UserTest, TellsTheServerWhatWentWrong)
{
    // Four entries, of which the empty and the null text are dropped. A null first part does not
    // stop the second entry.
    user->addClientLog("load", "failed");
    user->addClientLog(nullptr, std::string(100, 'x').c_str());
    user->addClientLog("load", "");
    user->addClientLog("load", nullptr);
    user->checkClientLog();
    ASSERT_EQ(sentCount(176), 2);
    // 4 bytes stand before a text field of 64. The 100 letters are therefore cut to 63 and the end
    // mark.
    EXPECT_EQ(allSent()[0].size(), 68);
    EXPECT_STREQ(allSent()[0].c_str() + 4, "load:failed");
    EXPECT_EQ(std::strlen(allSent()[1].c_str() + 4), 63);
    user->checkClientLog();
    EXPECT_EQ(sentCount(176), 2);
}

TEST_F(UserTest, KeepsTheGameServer)
{
    user->setGameServerInfo(std::string(40, 'h').c_str(), 7);
    EXPECT_EQ(user->getGameServerIP(), std::string(32, 'h')) << "a full field has no end mark";
    // An empty address keeps the old host, but the port is still taken over.
    user->setGameServerInfo("", 8);
    EXPECT_EQ(user->getGameServerIP().size(), 32);
    EXPECT_EQ(user->getGameServerPort(), 8);
}

} // namespace
