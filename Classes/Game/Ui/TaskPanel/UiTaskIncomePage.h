#pragma once

#include "Game/Framework/UiComponent.h"

class UiAwardItem;

/// One currency: what it brought today, what that buys, and the way to where it is spent.
class UiTaskIncomeListItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/taskIncomeItem.csb";

    void onInit() override;
    void setIncomeType(int kind);
    void onClickForward() const;

private:
    std::array<engine::Node*, 2> columnHeads {};
    engine::Text* txtButton = nullptr;
    engine::ImageView* imgEquivalent = nullptr;
    engine::BitmapText* fntCount = nullptr;
    UiAwardItem* awardToday = nullptr;
    UiAwardItem* awardHeld = nullptr;
    int incomeType = -1;
};

/// What the day has brought in, against the most that a day can bring.
class UiTaskIncomePage : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/task/taskIncomePage.csb";

    void onInit() override;
    void onShow() override;
    void refreshUi();

private:
    void showBar(int income, int maximum);

    std::array<engine::Node*, 5> marks {};
    engine::LoadingBar* barIncome = nullptr;
    engine::Node* barEffect = nullptr;
    engine::BitmapText* fntIncome = nullptr;
    engine::BitmapText* fntMaximum = nullptr;
    UiList<UiTaskIncomeListItem>* rows = nullptr;
    engine::ListView* listAwards = nullptr;
    engine::Node* nodeNone = nullptr;
};
