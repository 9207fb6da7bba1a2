/*
 * Declares a tabbed page that keeps widget pointers and the list of task types, and reads the
 * day's figures from the processors whenever a refresh runs.
 */
#pragma once

#include "Game/Framework/UiComponent.h"

class UiTaskAwardBox;
class UiTaskListItem;

/// The day's activity: the boxes that it opens, the tasks that raise it, and what the day's ranking pays.
class UiDailyTaskPage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/dailyTaskPage.csb";
    // The values index both the tab buttons and contents, so those must be bound in this order.
    enum Tab { kAwardTab, kActivityTab, kRankingTab };

    void onInit() override;
    void onShow() override;
    void onClickedTab(int tab);
    void refreshUi();
    void refreshAwardUiUpdate();
    void refreshAwards();
    void refreshDegreeUi();
    void refreshRankingUi();

private:
    void refreshTimer();
    void onTopList();

    UiTabs* tabs = nullptr;
    std::array<engine::Node*, 3> contents {};
    engine::Text* txtActivity = nullptr;
    engine::Text* txtTimeLeft = nullptr;
    engine::LoadingBar* barActivity = nullptr;
    std::array<UiTaskAwardBox*, 5> boxes {};
    engine::ListView* listAwards = nullptr;
    UiList<UiTaskListItem>* taskRows = nullptr;
    engine::ListView* listRanges = nullptr;
    engine::Text* txtOwnRank = nullptr;

    // The type for each task row, by row index; refreshDegreeUi renews it.
    std::vector<int> taskTypes;
};
