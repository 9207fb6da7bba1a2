#pragma once

#include "Game/Ui/ActivityPanel/UiActivityPage.h"

class UiAwardItem;

/// A day of the calendar.
class UiActivitySignAwardDayItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activitySignAwardDayItem.csb";

    void onInit() override;
    void updateAwardInfo(int year, int month, int day);
    void onActiveItem();

private:
    int dayIndex = -1;
    UiAwardItem* award = nullptr;
    UiBindComponent* todayEffect = nullptr;
    engine::Node* imgVipTag = nullptr;
    engine::Text* txtVip = nullptr;
    engine::Node* imgReceived = nullptr;
    engine::Node* makeUpMark = nullptr;
    engine::Node* greyCover = nullptr;
};

/// The month's calendar: an award a day, and missed days for gold.
class UiActivitySignAwardPage : public UiActivityPage {
public:
    static constexpr const char* kLayout = "ui/activity/activitySignAwardPage.csb";

    void onInit() override;
    /// Draws the days, and brings the one that is due into view.
    void refreshUi(bool animate) override;
    std::string getSignAwardRecieveAbleItemName() const;

private:
    void showDays();
    void onSignedIn();

    std::array<UiActivitySignAwardDayItem*, 31> days {};
    engine::Widget* holder = nullptr;
    engine::ListView* list = nullptr;
};
