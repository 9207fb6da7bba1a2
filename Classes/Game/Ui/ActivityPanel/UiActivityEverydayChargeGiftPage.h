#pragma once

#include "Game/Ui/ActivityPanel/UiActivityPage.h"

class UiActivityCommonItem;
class UiAwardItem;

/// The box of one of the seven days.
class UiActivityEverydayChargeDayItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activityEverydayChargeDayItem.csb";
    using ClickCallback = std::function<void(UiActivityEverydayChargeDayItem* box)>;

    void onInit() override;
    void setDayIndex(int index);
    int getDayIndex() const { return dayIndex; }
    void setClickEvent(ClickCallback callback) { onClick = std::move(callback); }
    void setSelected(bool selected);
    /// A StepState; any other shows the closed box.
    void setBoxStatus(int status);

private:
    int dayIndex = -1;
    ClickCallback onClick;
    engine::Node* center = nullptr;
};

/// An award for each of seven days on which the player pays, and one for all of them.
class UiActivityEverydayChargeGiftPage : public UiActivityPage {
public:
    static constexpr const char* kLayout = "ui/activity/activityEvertdayChargeGiftPage.csb";

    void onInit() override;
    void refreshUi(bool animate) override;
    /// From 0.
    void onClickDay(int day);
    /// 0 when the selected day has no step.
    int getSelectedActivityId() const;

private:
    void refreshDays();
    void showButtons();

    int selectedDay = 0;
    std::array<UiAwardItem*, 4> awards {};
    std::array<UiActivityEverydayChargeDayItem*, 7> boxes {};
    UiActivityCommonItem* allDaysRow = nullptr;
    engine::Widget* btnCharge = nullptr;
    engine::Widget* btnReceive = nullptr;
    engine::Text* txtCharged = nullptr;
    engine::LoadingBar* bar = nullptr;
};
