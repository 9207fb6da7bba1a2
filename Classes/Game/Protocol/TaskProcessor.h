#pragma once

#include "Game/Protocol/TaskRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

/// Recommended, daily and peerage tasks: what is done, what comes next, and the way there.
class TaskProcessor : public SharedProcessor<TaskProcessor> {
public:
    static TaskProcessor* sharedTaskProcessor();

    virtual int init();
    void clear();

    void requestTargetTaskAward(int taskId);
    void requestDailyTaskAwardList();
    void requestTaskIncomeAwardList();
    /// Boxes count from 1, slots from 1 to 4.
    void requestRecvDailyTaskAward(int box, int slot);
    void requestRecvDailyTaskAwardWeek(int box);

    bool hasAwardBeenReceived(int taskId) const;
    bool isRecommandTaskReceived(int taskId) const { return hasAwardBeenReceived(taskId); }
    int getReceivableDailyTaskAward() const; // -1 when none waits
    int getDailyAwardBoxRecieveCount() const;

    // Recommended tasks
    void initRecomandConfig();
    bool isRecommandTaskFinish(int taskId) const;
    int updateRecommandTaskId() const; // -1 when all are done
    /// Kind 0 the recommended one, 1 finished with an award, 2 buildings, 3 research.
    std::vector<int> getTaskIdVec(int kind) const;
    int updateMainRecommandTaskId() const;
    void onRefreshRecommanTask();
    /// Refreshes again and again, while the home city is shown.
    void setRecommandTaskEnabled(bool enabled);
    int getRecommandTaskId() const { return recommandTaskId; }
    int getMainRecommandTaskId() const { return mainRecommandTaskId; }
    void goForwardRecommandTask(int taskId);
    void goForwardBuildRecommandTask();
    void goForwardCollegeRecommandTask();

    // Daily tasks
    bool isDailyTaskFinish(int taskId) const;
    int getDailyTaskFinishCount(int taskId) const;
    bool goForwardDailyTask(int row);
    void goForwardByGuideId(int guideId);

    // Peerage tasks
    int getCurrentPeerageTaskId() const; // -1 when none
    bool isPeerageTaskAwardReceivable() const;
    void goForwardPeerageTask(int taskId);

    std::vector<int> receivedTasks; // recommended tasks whose award was taken
    S2CIncomeAwards incomeAwards {};
    S2CDayTaskAwardList dailyBoxes {};

private:
    void processTaskAwardList(unsigned, const void*, unsigned);
    void processTaskInComeAwardList(unsigned, const void*, unsigned);
    void processTaskDayTaskAwardList(unsigned, const void*, unsigned);
    void goForwardFirst(int kind);

    std::vector<int> recommandTasks; // those that the player's peerage allows, in their order
    int recommandTaskId = -1;
    int mainRecommandTaskId = -1;
    bool isMainTaskFinished = false;

    static const Incoming<TaskProcessor> kIncoming[];
};
