#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Manor/BuildingWindow.h"
#include "Game/Ui/BuildingPanel/SoldierWork.h"

class UiBuildingBarrackTrainPage;
class UiBuildingBarrackUpgradePage;

/// The window of the barracks and of the hospital.
class UiBuildingBarrackPanel : public UiTemplate, public BuildingWindow {
public:
    void loadUiTypeConfiguration() override;
    void onLoadExternRes() override;
    void onUnLoadExternRes() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override;

    void showBuilding(int type, int station) override;
    void setUiType(barrack_ui_type uiType);
    void refreshUi();

private:
    UiBuildingBarrackUpgradePage* page = nullptr;
    barrack_ui_type mode = kBarracksMode;
    bool holdsCitySheet = false;
};

/// The same without the upgrade block.
class UiBuildingBarrackTrainPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void setUiType(int mode);

private:
    UiBuildingBarrackTrainPage* page = nullptr;
};
