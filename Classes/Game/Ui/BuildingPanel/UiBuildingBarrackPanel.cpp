#include "Game/Ui/BuildingPanel/UiBuildingBarrackPanel.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/SoldierPages.h"
#include "Game/Ui/GameBookPanel/Kinds.h"
#include "Game/Ui/GameBookPanel/UiGameBookPanel.h"
#include "Game/Ui/PropOperatePanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/ShopPanel/Kinds.h"

static const RegisterUi<UiBuildingBarrackPanel> kBarrackRegistration(kUiBuildingBarrackPanel);
static const RegisterUi<UiBuildingBarrackTrainPanel> kTrainRegistration(kUiBuildingBarrackTrainPanel);

static constexpr const char* kCitySheet = "ui/manor/manorBuildingsExt.plist";

void UiBuildingBarrackPanel::loadUiTypeConfiguration()
{
    setStyle(styleOverCity());
    if (isPanelOpen(kUiShopPanel) || isPanelOpen(kUiMagicItemOperatePanel))
        bgType = kBgBlur;
}

/// The hospital is also opened from the world map, which has no pictures of the city.
void UiBuildingBarrackPanel::onLoadExternRes()
{
    holdsCitySheet = GameManager::getInstance()->getcurrStage() == kCountryWarStage;
    if (holdsCitySheet)
        ResourceManager::getInstance()->loadImage(kCitySheet, false);
}

void UiBuildingBarrackPanel::onUnLoadExternRes()
{
    if (std::exchange(holdsCitySheet, false))
        ResourceManager::getInstance()->unLoadImage(kCitySheet);
}

void UiBuildingBarrackPanel::bindMembers()
{
    mode = kBarracksMode;
    bindClose();
    bindPart(page, "barrackPageUpdate");
    const auto openHelp = [this] {
        if (auto* book = openPanel<UiGameBookPanel>(kUiGameBookPanel))
            book->setUiKind(kUiBuildingBarrackPanel, mode); // each building has its own section
    };
    bindClick("btn_help", openHelp, kNoSound);
}

void UiBuildingBarrackPanel::onShow()
{
    observe({ kWorksChanged, kBuildingChanged }, &UiBuildingBarrackPanel::refreshUi);
    observe(kHealingCancelled, [] { showMessageWarn(kHealingCancelledText); });
    refreshUi();
}

void UiBuildingBarrackPanel::refresh()
{
    if (getRootNode())
        page->refreshUi();
}

void UiBuildingBarrackPanel::showBuilding(int type, int)
{
    setUiType(type == kHospital ? kHospitalMode : kBarracksMode);
}

void UiBuildingBarrackPanel::setUiType(barrack_ui_type uiType)
{
    if (!getRootNode())
        return;
    mode = uiType;
    page->setUiType(mode);
    refreshUi();
}

void UiBuildingBarrackPanel::refreshUi()
{
    const auto* type = findConfig<BuildingTypeConfig>(soldierWorkOf(mode).buildingType);
    if (!type || !getRootNode())
        return;
    setText(getWidget<engine::BitmapText>("fnt_title"), spacedTitle(type->name));
    page->show();
}

void UiBuildingBarrackTrainPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .hideWhenCovered = false, .sheets = { kEffectIconSheet } });
}

void UiBuildingBarrackTrainPanel::bindMembers()
{
    bindClose();
    bindPart(page, "barrackPageTrain");
}

void UiBuildingBarrackTrainPanel::setUiType(int mode)
{
    if (!getRootNode())
        return;
    gotoFrameAndPause(soldierWorkOf(mode).frame);
    page->setUiType(mode);
    page->show();
    page->updatePage();
}
