#include "Game/Ui/BuildingPanel/UiBuildingColleagePanel.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/ResearchPages.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBuildingColleagePanel> kRegistration(kUiBuildingColleagePanel);

void UiBuildingColleagePanel::loadUiTypeConfiguration() { setStyle(styleOverCity()); }

void UiBuildingColleagePanel::bindMembers()
{
    bindClose();
    bindPart(page, "colleagePage");
    buildingType = -1;
}

void UiBuildingColleagePanel::onShow()
{
    observe({ kWorksChanged, kBuildingChanged }, &UiBuildingColleagePanel::refreshUi);
    refreshUi();
}

void UiBuildingColleagePanel::setBuildingType(int type)
{
    if (!getRootNode())
        return;
    buildingType = type;
    page->setBuildingType(type);
    refreshUi();
    performDelay(kSecondsBeforeGuide, [this] { UiTemplate::onTriggerTaskGuide(); });
}

void UiBuildingColleagePanel::refreshUi()
{
    if (const auto* type = findConfig<BuildingTypeConfig>(buildingType)) {
        setText(getWidget<engine::BitmapText>("fnt_title"), type->name);
        page->show();
    }
}
