#pragma once

#include "Game/Framework/UiTemplate.h"

/// All tasks and what they pay: five categories on the left, and the page of the chosen one.
class UiTaskPanel : public UiTemplate {
public:
    enum Category { kIncome, kPeerageTasks, kDailyTasks, kCountryWarAwards, kAwardCheck, kCategoryCount };

    /// The exchange opens on the tab of the first offer that costs the prop `awardId`, unless that is 0.
    void refreshPanelByTaskType(int category, int awardId);
    void refreshCategory();
    /// The node name of the tab that was tapped last; empty for none.
    std::string getSelectedTaskTypeName() const;

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override { shiftForNotch("Panel_1"); }
    void onShow() override;
    void onHide() override { selectedCategory = kDailyTasks; } // each showing begins with it

    void onRefreshCategoryTips();
    void showPage(int category, int awardId);
    template <class Page> Page* showGuidedPage();
    void openHelp() const;

    engine::ListView* listCategory = nullptr;
    UiPages* pages = nullptr;
    int selectedCategory = -1;
};
