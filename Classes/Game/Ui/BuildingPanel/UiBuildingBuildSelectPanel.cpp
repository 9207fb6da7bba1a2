#include "Game/Ui/BuildingPanel/UiBuildingBuildSelectPanel.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/PagedWindows.h"
#include "Game/Ui/BuildingPanel/UiBuildingInfoComponent.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiBuildingBuildSelectPanel> kRegistration(kUiBuildingBuildSelectPanel);

void UiBuildingsBuildSelectListItem::onInit()
{
    bindTouchArea("layoutTouch", [this] {
        if (auto* window = buildingType >= 0 ? openPanel<UiBuildingResourcePanel>() : nullptr)
            window->showBuildingInfo(buildingType, stationId);
    });
}

void UiBuildingsBuildSelectListItem::setBuildingType(int type)
{
    const auto* config = findConfig<BuildingTypeConfig>(type);
    const auto* first = findConfig<BuildingLevelConfig>(type, 1);
    if (!config || !first)
        return;
    buildingType = type;
    setText(getWidget<engine::BitmapText>("txt_title"), config->name);
    setText(getWidget<engine::BitmapText>("txt_desc"), config->desc);
    setText(getWidget<engine::Text>("txt_builds"), homeCity().getBuildingEntrysByType(type).size());
    showBuildingIcon(getWidget<engine::ImageView>("imgIcon"), first->icon);
}

void UiBuildingBuildSelectPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene, .sheets = { kBuildingsSheet } });
}

void UiBuildingBuildSelectPanel::bindMembers()
{
    constexpr float kPressedScale = 0.95f;
    bindClose();
    bind(list, "listView");
    list->removeAllItems();
    list->setItemTouchScale(kPressedScale);
    HelperUtils::enableListViewScrollBar(list);
}

void UiBuildingBuildSelectPanel::setStationId(int field)
{
    using Row = UiBuildingsBuildSelectListItem;
    if (!getRootNode())
        return;
    stationId = field;
    std::vector<int> types;
    if (exists(homeCity().getKingHouseEntry()))
        for (const BuildingTypeConfig* type : allConfigs<BuildingTypeConfig>())
            if (BuildingUtils::isMultipleBuildingType(type->id))
                types.push_back(type->id);
    fillList<Row>(list, static_cast<int>(types.size()), [&](Row* row, int index) {
        row->setBuildingType(types[index]);
        row->setStationId(field);
    });
    triggerNewGuide();
}
