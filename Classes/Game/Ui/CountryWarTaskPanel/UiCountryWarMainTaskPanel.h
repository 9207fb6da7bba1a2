#pragma once

#include "Game/Framework/UiTemplate.h"

enum countrywar_main_task_type : int {
    kDevelopTasks = 0,
    kQuarterTasks = 1,
    kGatherTasks = 2,
    kDefendTasks = 3,
    kConvoyTasks = 4,
    kBattleTasks = 5,
    kTocampTasks = 6,
    kReviveTasks = 7,
    kTaskTypeCount
};

/// The player's running tasks of one kind, each with a way to its place on the map.
class UiCountryWarMainTaskPanel : public UiTemplate {
public:
    UiCountryWarMainTaskPanel();
    ~UiCountryWarMainTaskPanel() override;
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlur, .hideWhenCovered = false }); }
    void bindMembers() override;
    void onShow() override;
    void onClose() override;
    void revertRunningData() override { refreshUi(taskType); }

    /// The opener's next step.
    void refreshUi(countrywar_main_task_type type);
    void updateBattleList();

private:
    void createRows();
    void onRecieveSelfGroupList();

    engine::ListView* list = nullptr;
    engine::Node* nodeBlank = nullptr;
    std::array<engine::Node*, kTaskTypeCount> txtBlanks {};
    engine::RefPtr<UiListViewAutoCache> rows; // of one page's class
    std::vector<int> entries; // indexes into the handler's list
    countrywar_main_task_type taskType = kDevelopTasks;
};
