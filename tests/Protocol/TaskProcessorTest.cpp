/*
 * Checks how TaskProcessor picks a recommended task from its table, sorts the income page and
 * finds a daily box to open. Progress is not kept in the tasks: it is read from the counters,
 * peerage and activity in PlayerProcessor and from the buildings, so a test changes those and then
 * has the choice made again.
 */
#include "Game/Protocol/TaskProcessor.h"

#include "Game/Protocol/BuildingProcessor.h"
#include "tests/support/ProtocolTest.h"

namespace {

struct TaskProcessorTest : ProtocolTest {
    TaskProcessor& tasks = *TaskProcessor::sharedTaskProcessor();
    PlayerProcessor& player = *PlayerProcessor::sharedPlayerProcessor();
};

TEST_F(TaskProcessorTest, RecommendsTheNextTask)
{
    table("buildingtype.csv", "Type,Name,Multiple\n1,House,0\n");
    table("recommendtask.csv",
        "TaskID,Category,TaskType,Target,Param1,Order,Peerage\n"
        "1,1,1,1,5,2,0\n" // a house of level 5
        "2,3,3,0,10,1,0\n" // counter 93
        "3,3,3,0,20,3,2\n"); // only for the second peerage
    tasks.initRecomandConfig();
    // Tasks 1 and 2 are open, and 2 wins with order 1 against 2.
    tasks.onRefreshRecommanTask();
    EXPECT_EQ(tasks.getRecommandTaskId(), 2);
    EXPECT_EQ(tasks.getMainRecommandTaskId(), 2);

    player.attributes.counters[93] = 10;
    tasks.onRefreshRecommanTask();
    // The second call finds the same task and must not announce it again, so the count below is 2
    // and not 3.
    tasks.onRefreshRecommanTask();
    EXPECT_EQ(tasks.getRecommandTaskId(), 1);
    EXPECT_EQ(tasks.getMainRecommandTaskId(), 2); // its award waits
    EXPECT_EQ(posted(kRecommendedTaskChanged), 2);
    EXPECT_EQ(tasks.getTaskIdVec(2), std::vector { 1 });

    // The record names task 2 as settled, which takes it off the list of those that wait for their
    // award.
    receiveList<int32_t>(257, { 2 });
    EXPECT_TRUE(tasks.getTaskIdVec(1).empty());
    receiveList<BuildingEntry>(200, { { .buildingId = 1, .type = kMainHouse, .level = 5 } });
    tasks.onRefreshRecommanTask();
    EXPECT_EQ(tasks.getRecommandTaskId(), -1);
    EXPECT_EQ(tasks.getMainRecommandTaskId(), 1);
}

TEST_F(TaskProcessorTest, RecommendsWhatThePeerageOfALoginOpens)
{
    table("recommendtask.csv", "TaskID,Category,TaskType,Target,Param1,Order,Peerage\n3,3,3,0,20,3,2\n");
    player.init(); // nothing is known of the player yet
    receive(S2CPlayerAttribute { .peerage = 2 });
    // Nothing here calls initRecomandConfig(), so the table has to be read on the way.
    EXPECT_EQ(tasks.updateRecommandTaskId(), 3);
}

TEST_F(TaskProcessorTest, SortsTheIncome)
{
    table("hero.csv", "Type,Vip,Degree\n5,2,3\n6,4,3\n");
    // The 5 is the count, followed by five groups of three that begin with type and award: 7 1, 3
    // 5, 9 1, 3 6 and 1 5. They are sorted by type, and within type 3 hero 6 with Vip 4 goes
    // before hero 5 with Vip 2.
    const auto record
        = std::to_array<int32_t>({ 279, 100, 1, 2, 3, 4, 5, 7, 1, 1, 3, 5, 1, 9, 1, 1, 3, 6, 1, 1, 5, 9 });
    receiveBytes({ reinterpret_cast<const char*>(record.data()), sizeof(record) });
    ASSERT_EQ(tasks.incomeAwards.count, 5);
    const int expected[][2] = { { 1, 5 }, { 3, 6 }, { 3, 5 }, { 7, 1 }, { 9, 1 } };
    for (int i = 0; i < 5; ++i) {
        EXPECT_EQ(tasks.incomeAwards.awards[i].type, expected[i][0]);
        EXPECT_EQ(tasks.incomeAwards.awards[i].awardId, expected[i][1]);
    }
    receive(279, { 1 }); // a broken record empties the page
    EXPECT_EQ(tasks.incomeAwards.count, 0);
    // Still 1, as the broken record is not announced.
    EXPECT_EQ(posted(kIncomeArrived), 1);
}

TEST_F(TaskProcessorTest, FindsTheBoxThatWaits)
{
    receiveList<DailyAwardBox>(334,
        { { .boxId = 11, .activity = 10, .choiceCounter = 40 }, { .boxId = 12, .activity = 20, .choiceCounter = 41 },
            { .boxId = 13, .activity = 20, .choiceCounter = 100'000 } });
    player.attributes.dailyActivity = 20;
    // Marks box 11 as used up. Box 12 is reached at exactly 20 and its counter 41 is still 0, so
    // it is the one that waits.
    player.attributes.counters[40] = 1;
    EXPECT_EQ(tasks.getReceivableDailyTaskAward(), 12);
    EXPECT_EQ(tasks.getDailyAwardBoxRecieveCount(), 1);
    player.attributes.dailyActivity = 19;
    EXPECT_EQ(tasks.getReceivableDailyTaskAward(), -1);
}

} // namespace
