#pragma once

#include "Game/Framework/UiTemplate.h"

/// All tasks and what they pay.
// Not built yet.
class UiTaskPanel : public UiTemplate {
public:
    enum Category { kIncome = 0, kPeerageTasks = 1, kDailyTasks = 2, kCountryWarAwards = 3, kAwardCheck = 4 };
    void refreshPanelByTaskType(int /*category*/, int /*awardId*/) { }
};
