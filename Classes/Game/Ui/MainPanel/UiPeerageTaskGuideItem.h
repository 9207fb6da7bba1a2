#pragma once

#include "Game/Ui/MainPanel/TaskGuideItem.h"

/// The next task towards a higher rank of the peerage, or the award of a rank that is reached.
class UiPeerageTaskGuideItem : public TaskGuideItem {
public:
    static constexpr const char* kLayout = "ui/mainPanel/taskPeerageGuideItem.csb";

    void onInit() override;
    void setStatus(int newStatus);
    void refreshTaskInfo();
    void updatePeerageTaskInfo(const TaskGuideInfo& shown);
    void changeTaskInfoAnimation(const TaskGuideInfo& shown);

private:
    void onTasksChanged() { refreshTaskInfo(); }
    static void openPeerageTasks();
    void onClickGo();

    engine::Node* imgFinished = nullptr;
    int shownCompleted = 0; // tasks, as its title tells
};
