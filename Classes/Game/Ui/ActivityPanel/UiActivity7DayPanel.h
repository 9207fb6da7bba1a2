#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

class UiAwardItem;
struct Activity7DayTaskConfig;

/// A goal of one of the seven days.
class UiActivity7DayItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/activity/activity7DayItem.csb";

    void onInit() override;
    void setTaskInfo(int id);

private:
    void goToGoal() const;

    int taskId = 0;
    engine::Widget* btnGo = nullptr;
    engine::Widget* btnClaim = nullptr;
    engine::Widget* btnClaimed = nullptr;
    UiAwardItem* award = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtProgress = nullptr;
    engine::LoadingBar* bar = nullptr;
};

/// The goals of a player's first week. The days open one by one, and each has a chest.
class UiActivity7DayPanel : public UiTemplate {
public:
    static constexpr int kSelectedDay = -1;
    /// From 1; kSelectedDay draws that anew.
    void onClickDay(int day);

protected:
    void loadUiTypeConfiguration() override { setStyle({ .background = kBgBlurScene, .hideWhenCovered = false }); }
    void bindMembers() override;
    void onShow() override;

private:
    static constexpr int kDays = 7;
    struct Day {
        engine::Node* tabNormal = nullptr;
        engine::Node* tabSelected = nullptr;
        engine::Node* lock = nullptr;
        engine::Node* dot = nullptr;
        UiAwardItem* chest = nullptr;
        engine::Widget* btnChest = nullptr;
        engine::Node* chestGlow = nullptr;
        engine::Node* chestReached = nullptr;
        engine::Node* chestClaimed = nullptr;
        engine::LoadingBar* bar = nullptr;
    };
    void bindDay(int index);
    Day* findDay(int day) { return day >= 1 && day <= kDays ? &days[day - 1] : nullptr; }
    void showDays();
    void listGoals();

    int selectedDay = 0;
    std::vector<int> goalIds; // as they are listed
    std::array<Day, kDays> days;
    UiList<UiActivity7DayItem>* rows = nullptr;
};
