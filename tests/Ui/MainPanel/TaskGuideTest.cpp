/*
 * Gives the task guide cells of the main panel a few small tables and checks which task they pick,
 * under what title and in what state. Each test writes its tables and progress first and makes the
 * cell afterwards, so that the cell finds them from the start. Daily tasks then move on through
 * refreshTaskInfo, while peerage tasks follow each new list 268. Some titles are filled in only
 * with time, hence the steps before they are read.
 */
#include "Game/Protocol/NationRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/MainPanel/UiPeerageTaskGuideItem.h"
#include "Game/Ui/MainPanel/UiRecommanAndDailyTaskGuideItem.h"
#include "Game/Ui/MainPanel/UiTaskGuideComponent.h"
#include "tests/support/UiTest.h"

namespace {

struct TaskGuideTest : UiTest {
    /// Counters from 40 on count the daily tasks; each needs one.
    void finish(std::initializer_list<int> tasks)
    {
        for (const int task : tasks)
            PlayerProcessor::sharedPlayerProcessor()->attributes.counters[40 + task] = 1;
    }
    void makeDailyTasks()
    {
        // Task 2 becomes the row "2,1,42,Task 2". The third column has to follow the same 40 +
        // task that finish() writes to, or no task would ever be met.
        std::string rows = "Type,Count,Counter,Desc\n";
        for (int task = 1; task <= 5; ++task)
            rows += std::to_string(task) + ",1," + std::to_string(40 + task) + ",Task " + std::to_string(task) + "\n";
        table("dailytask.csv", rows);
    }
};

TEST_F(TaskGuideTest, DailyTasksTakeTurns)
{
    makeDailyTasks();
    finish({ 1, 3, 5 });
    auto* item = makeCell<UiRecommanAndDailyTaskGuideItem>();
    EXPECT_EQ(item->getInfo().taskId, 2);
    item->refreshTaskInfo();
    EXPECT_EQ(item->getInfo().taskId, 4);
    item->refreshTaskInfo(); // the last is finished, and this one is still to do
    EXPECT_EQ(item->getInfo().taskId, 4);
    step(1);
    EXPECT_EQ(text("txt_task_title"), "Task 4 (0/1)");
    finish({ 4 });
    step(3);
    EXPECT_EQ(text("txt_task_title"), "Task 4 (1/1)") << "long before the next turn";
    item->refreshTaskInfo();
    EXPECT_EQ(item->getInfo().taskId, 2) << "an open task must not be hidden behind a finished one";
    finish({ 2 });
    item->refreshTaskInfo();
    EXPECT_EQ(item->getInfo().taskId, 2);
}

TEST_F(TaskGuideTest, SaysSoWhenAllWasDoneBefore)
{
    makeDailyTasks();
    finish({ 1, 2, 3, 4, 5 });
    makeCell<UiRecommanAndDailyTaskGuideItem>();
    step(1);
    EXPECT_EQ(text("txt_task_title"), HelperUtils::getStringFromConfigById(1115));
}

TEST_F(TaskGuideTest, TheLastTaskIsFollowedByTheFirst)
{
    makeDailyTasks();
    // Only 1 and 5 are open, so the turn after 5 has to wrap round past the end of the table to
    // reach 1.
    finish({ 2, 3, 4 });
    auto* item = makeCell<UiRecommanAndDailyTaskGuideItem>();
    EXPECT_EQ(item->getInfo().taskId, 1);
    item->refreshTaskInfo();
    EXPECT_EQ(item->getInfo().taskId, 5);
    item->refreshTaskInfo();
    EXPECT_EQ(item->getInfo().taskId, 1);
}

TEST_F(TaskGuideTest, APeerageTaskThatIsMetComesFirst)
{
    // Param1 is what a task needs: 1 for the first three, which a progress of 1 meets, and 9 for
    // the fourth. Ranking decides among the met ones, so 2 (rank 2) comes before 3 (rank 5) and 1
    // (rank 7). Task 4 has the best ranking of all, 1, but is still open and must stand back.
    table("peeragetask.csv",
        "TaskID,Peerage,TaskType,Param1,Ranking,Desc\n1,0,5,1,7,Seven\n2,0,5,1,2,Two\n3,0,5,1,5,Five\n4,0,5,9,1,"
        "Open\n");
    table("peerageupaward.csv", "Level,Desc\n0,A new rank\n");
    receiveList<PeerageTaskEntry>(268, { { 1, 1 }, { 2, 1 }, { 3, 1 }, { 4, 1 } });
    auto* item = makeCell<UiPeerageTaskGuideItem>();
    EXPECT_EQ(item->getInfo().taskId, 2);
    EXPECT_EQ(item->getStatus(), TaskGuideItem::kAwardReady);
    tap("layout_touch_func");
    EXPECT_EQ(allSent().back().substr(4, 1), std::string("\2")); // completes it

    // The fourth value marks an entry as completed. With three of them done, only the open task 4
    // is left to show.
    receiveList<PeerageTaskEntry>(268, { { 1, 1, 0, 1 }, { 2, 1, 0, 1 }, { 3, 1, 0, 1 }, { 4, 1 } });
    EXPECT_EQ(item->getInfo().taskId, 4);
    EXPECT_EQ(item->getStatus(), TaskGuideItem::kDoing);

    // Once all four are completed there is no task to name, so the id is -1 and the title comes
    // from the award row of rank 0.
    receiveList<PeerageTaskEntry>(268, { { 1, 1, 0, 1 }, { 2, 1, 0, 1 }, { 3, 1, 0, 1 }, { 4, 9, 0, 1 } });
    EXPECT_EQ(item->getInfo().taskId, -1);
    EXPECT_EQ(item->getStatus(), TaskGuideItem::kAwardReady);
    EXPECT_EQ(text("txt_task_title"), "A new rank");
    step(1);
    EXPECT_EQ(text("txt_task_title"), "A new rank") << "the title of the last task was still on its way";
}

TEST_F(TaskGuideTest, TheTitleCountsATaskThatIsCompletedBesideTheShownOne)
{
    table("peerage.csv", "Level,Name\n0,Baron\n");
    table("peeragetask.csv", "TaskID,Peerage,TaskType,Param1,Ranking,Desc\n1,0,5,1,1,One\n2,0,5,1,2,Two\n");
    receiveList<PeerageTaskEntry>(268, { { 1, 1 }, { 2, 1 } });
    makeCell<UiPeerageTaskGuideItem>();
    step(1);
    EXPECT_EQ(text("txt_task_title"), "Baron (0/2): One");
    // Only the entry of the hidden task 2 changes. The shown task stays the same, yet its title
    // has to be built again, from 0/2 to 1/2.
    receiveList<PeerageTaskEntry>(268, { { 1, 1 }, { 2, 1, 0, 1 } });
    step(1);
    EXPECT_EQ(text("txt_task_title"), "Baron (1/2): One");
}

TEST_F(TaskGuideTest, NothingLeadsOnFromTheHighestRank)
{
    table("peerage.csv", "Level,Name\n0,Commoner\n1,Prince\n");
    // The award table has a row for rank 0 but none for rank 1, which is how the guide can tell
    // that nothing follows.
    table("peerageupaward.csv", "Level,Desc\n0,Rise to prince\n");
    receiveList<PeerageTaskEntry>(268, { { 1, 1, 0, 1 } });
    auto* guide = makeCell<UiTaskGuideComponent>();
    EXPECT_TRUE(showsText("Rise to prince"));
    guide->refreshHands();
    EXPECT_TRUE(isShown("task_guide_hand"));

    // The new rank has to be in place before the empty list arrives, because the list is what
    // makes the guide look again.
    PlayerProcessor::sharedPlayerProcessor()->attributes.peerage = 1;
    receiveList<PeerageTaskEntry>(268, {});
    EXPECT_FALSE(isShown("node_peerage_task_guide_item"));
    guide->refreshHands();
    EXPECT_FALSE(isShown("task_guide_hand"));
}

} // namespace
