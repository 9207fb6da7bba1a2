#pragma once

#include "Game/Ui/MainPanel/TaskGuideItem.h"

/// The daily tasks take turns in it. When an award waits, its box shows instead.
class UiRecommanAndDailyTaskGuideItem : public TaskGuideItem {
public:
    static constexpr const char* kLayout = "ui/mainPanel/taskGuideItem.csb";

    void onInit() override;
    void setStatus(int newStatus, const TaskGuideInfo& shown);
    /// The turn of the next open task.
    void refreshTaskInfo();
    void updateDailyTaskInfo(const TaskGuideInfo& shown);
    void changeTaskInfoAnimation(const TaskGuideInfo& shown);

private:
    void onTasksChanged() { refreshTaskInfo(); }
    void onTaskAwarded();
    void onClickItem();
    void onClickGo();

    engine::Node* nodeFinish = nullptr;
    engine::Node* awardBox = nullptr;
    engine::Node* imgFinished = nullptr;
    int nextTask = 1;
    int shownCount = 0; // how often the shown task has been done
};
