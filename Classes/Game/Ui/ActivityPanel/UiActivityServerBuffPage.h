#pragma once

#include "Game/Ui/ActivityPanel/UiActivityPage.h"

class UiAwardItem;
struct S2CCommonAwardResult;

/// The zone's subsidy: an award a day, while days are left.
class UiActivityServerBuffPage : public UiActivityPage {
public:
    static constexpr const char* kLayout = "ui/activity/activityServerBuffPage.csb";

    void onInit() override;
    void refreshUi(bool animate) override;

private:
    void receiveResult(const S2CCommonAwardResult& result);

    std::array<UiAwardItem*, 3> dayAwards {};
    std::array<UiAwardItem*, 3> totalAwards {};
    std::array<engine::Node*, 2> captions {}; // open, received
    engine::Widget* btnReceive = nullptr;
    engine::Text* txtDaysLeft = nullptr;
};
