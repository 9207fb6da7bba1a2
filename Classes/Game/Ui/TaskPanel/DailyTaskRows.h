#pragma once

#include "Game/Ui/CountryWarAwardPanel/UiCountryWarStageAwardListItem.h"

class UiTaskAwardItem;

/// A daily task, with its progress and the way to it.
class UiTaskListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/taskItem.csb";

    void onInit() override;
    void setTaskType(int type);

private:
    engine::Widget* btnGo = nullptr;
    std::array<engine::Node*, 2> goLabels {}; // to a place; to a help
    engine::Text* txtTitle = nullptr;
    engine::Text* txtPoints = nullptr;
    engine::ImageView* imgIcon = nullptr;
    engine::Node* imgFinished = nullptr;
    engine::Node* imgDouble = nullptr;
    engine::LoadingBar* barProgress = nullptr;
    int taskType = -1;
};

/// The awards of one activity box: the player picks one of four, and with the month card also the fifth.
class UiDailtTaskAwardListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/dailtTaskAwardListItem.csb";

    void onInit() override;
    void updateItemIndex(int index);

private:
    static constexpr int kSlots = 5, kCardSlot = 4;
    void pick(int slot);

    engine::ImageView* imgTop = nullptr;
    engine::ImageView* imgBottom = nullptr;
    std::array<UiTaskAwardItem*, kSlots> awards {};
    std::array<engine::Node*, kSlots> marks {};
    std::array<engine::Widget*, kSlots> pickAreas {};
};

/// What a range of places in the day's ranking wins.
class UiCountryWarTaskStageAwardListItem : public UiCountryWarStageAwardListItem {
public:
    static constexpr const char* kLayout = "ui/task/countryWarTaskStageAwardListItem.csb";

    void onInit() override;
    void updateItemIndex(int index) { UiCountryWarStageAwardListItem::updateItemIndex(index, kRankingAwards); }

private:
    void showRange(const RankRange& range) override;

    engine::ImageView* imgMedal = nullptr;
};
