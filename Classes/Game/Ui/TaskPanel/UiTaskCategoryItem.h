#pragma once

#include "Game/Framework/UiComponent.h"

/// A tab of the task window.
class UiTaskCategoryItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/targetCategoryItem.csb";

    void onInit() override;
    void setTaskType(int category);
    int getTaskType() const { return taskType; }
    void setSelected(bool isSelected);
    void setTipsVisible(bool visible) { imgTip->setVisible(visible); }

private:
    // Each as it is normally, and while the tab is chosen.
    std::array<engine::Node*, 2> backgrounds {};
    std::array<engine::ImageView*, 2> icons {};
    std::array<engine::Text*, 2> labels {};
    engine::Node* imgTip = nullptr;
    int taskType = -1;
};
