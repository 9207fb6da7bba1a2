#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Ui/ActivityPanel/UiActivityPage.h"

class UiActivityItem;
struct NewActivityConfig;

/// A recipe: up to four things are given up for a fifth.
class UiActivityConvertItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityConvertItem.csb";

    void onInit() override;
    void refreshUi(const NewActivityConfig& recipe);

private:
    int activityId = -1;
    std::array<UiActivityItem*, 5> cells {};
};

/// Goods for goods, as often as the player likes.
class UiActivityConvertChargeGiftPage : public UiActivityListPage {
public:
    static constexpr const char* kLayout = "ui/activity/activityConvertChargeGiftPage.csb";

    void onInit() override;
    void refreshUi(bool animate) override;

private:
    RichTextEx* description = nullptr;
};
