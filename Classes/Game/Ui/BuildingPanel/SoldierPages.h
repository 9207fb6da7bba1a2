#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiBuildingBarrackTrainItem;
class UiBuildingUpgradeInfoComponent;
struct SoldierWork;

/// Base of the two pages that train and heal: how full the building is, and in turns the running work or the next
/// order.
class UiBuildingSoldierPage : public UiBindComponent {
public:
    void refreshTimer();

protected:
    void bindSoldiers(std::string_view orderNode);
    const SoldierWork& getWork() const;
    /// Returns the text that it has written: "8000/1000000".
    std::string showCapacity();
    virtual int getCancelText() const;

    UiBuildingBarrackTrainItem* order = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Text* txtWork = nullptr;
    int mode = 0; // a barrack_ui_type

private:
    engine::Node* countdown = nullptr;
    engine::Text* txtTime = nullptr;
    engine::LoadingBar* barWork = nullptr;
};

/// With the building's upgrade block.
class UiBuildingBarrackUpgradePage : public UiBuildingSoldierPage {
public:
    static constexpr const char* kLayout = "ui/building/buildingBarrackUpgradePage.csb";

    void onInit() override;
    /// It never counts as shown, so that each show() draws it.
    void onShow() override { refreshUi(); }
    void setUiType(int uiType);
    void refreshUi();
    void onClickSoldier();

private:
    void normalTrainBegin();

    UiBuildingUpgradeInfoComponent* upgrade = nullptr;
};

/// For one order: it closes its window when the work has begun.
class UiBuildingBarrackTrainPage : public UiBuildingSoldierPage {
public:
    static constexpr const char* kLayout = "ui/building/buildingBarrackTrainPage.csb";

    void onInit() override;
    void onShow() override;
    void onHide() override;
    void setUiType(int uiType);
    void updatePage();
    void refreshUi();

private:
    int getCancelText() const override;
    void onRecvHealCancel();
    void goldTrainSuccess() { refreshUi(); }
};

inline constexpr int kHealingCancelledText = 1249;
