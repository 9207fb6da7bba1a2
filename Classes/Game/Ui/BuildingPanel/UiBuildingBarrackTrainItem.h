#pragma once

#include "Game/Framework/UiBindComponent.h"

class UiDynamicResourceItem;
struct SoldierWork;

/// Where soldiers are ordered, to be trained or healed: their number, its time and cost, and the two ways to begin.
class UiBuildingBarrackTrainItem : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/building/buildingBarrackTrainItem.csb";

    void onInit() override;
    void onHide() override;

    /// A barrack_ui_type. This and the next propose a number anew.
    void setUiType(int uiType);
    void updateSoldierPage();
    /// Goes back to the number of the last proposal, unless a new one is due.
    void refreshUi();
    void setNeedAutoTryConfig(bool isDue) { needsProposal = isDue; }
    void setTrainOperateVisible(bool visible);

    /// With a tip about the first resource that lacks.
    bool checkEconomy() const;
    bool checkGold() const;

private:
    const SoldierWork& getWork() const;
    void bindStepButton(const char* name, void (UiBuildingBarrackTrainItem::*change)());
    void tryConfigTrainSoliders();
    void tryConfigHealSoliders();
    void propose(int soldiers);
    void onSliderValueChanged(int percent);
    void tryAddValue();
    void tryMinusValue();
    void changeCount(int buildingType, int change);
    void applySliderValueChanged();
    void order();
    void orderForGold();

    engine::Slider* slider = nullptr;
    engine::Text* txtCount = nullptr;
    engine::Text* txtTime = nullptr;
    engine::Text* txtPrice = nullptr;
    engine::Node* orderArea = nullptr;
    std::array<engine::Node*, 2> fullTips {};
    std::array<UiDynamicResourceItem*, 4> costLines {};

    int mode = 0;
    int step = 1; // grows while a button is held
    int count = 0;
    int maximum = 0;
    int rememberedCount = 0;
    bool needsProposal = true;
    int price = 0; // as last shown
};
