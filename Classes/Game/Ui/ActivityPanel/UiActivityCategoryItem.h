/*
 * One category row, which the list owner fills with setType, marks with setSelected and identifies
 * again through getType.
 */
#pragma once

#include "Game/Framework/UiComponent.h"

/// A row of the activity window's list.
class UiActivityCategoryItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityCategoryItem.csb";

    void onInit() override;
    void setType(int category);
    int getType() const { return type; }
    void setSelected(bool selected);
    void setTipsVisible(bool visible);

private:
    // Stays -1, a category without an icon, until setType is called.
    int type = -1;
    // Each normal and selected.
    std::array<engine::Node*, 2> backgrounds {};
    std::array<engine::ImageView*, 2> icons {};
    std::array<engine::Text*, 2> labels {};
    engine::Node* imgTip = nullptr;
};
