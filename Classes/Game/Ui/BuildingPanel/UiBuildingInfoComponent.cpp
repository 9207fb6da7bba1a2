/*
 * Fills the head of a building page, either from the city's own entry or, when no entry matches
 * the type and station, from the config row of level 1. setBuildingType chooses between the two
 * and setEntryIndex draws a real entry. Both end in showBuildingIcon, which leaves the image alone
 * when the frame is not loaded. onInit has to run first, since both setters write to the widgets
 * it binds.
 */
#include "Game/Ui/BuildingPanel/UiBuildingInfoComponent.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/LevelTables.h"
#include "Game/Ui/Screen.h"

void showLoadedFrame(engine::ImageView* image, const std::string& name)
{
    if (!engine::frames::get(name))
        return;
    image->loadTexture(name, engine::PictureKind::Frame);
    image->ignoreContentAdaptWithSize(true);
}

void showBuildingIcon(engine::ImageView* image, const std::string& icon)
{
    showLoadedFrame(image, formatted("buildings/ZC_Icon_%s.png", icon));
}

void UiBuildingInfoComponent::onInit()
{
    bind(imgIcon, "img_building_icon");
    bind(txtLevel, "txt_level_progress");
    bindClick("btn_building_help", [this] { openPanel(&UiBuildingsUpgradeHelpPanel::setBuildingType, buildingType); });
}

void UiBuildingInfoComponent::setBuildingType(int type, int stationId)
{
    // Stored before any return, because the help button reads it at the time of the click.
    buildingType = type;
    if (const int index = findBuildingIndex(type, stationId); index >= 0)
        return setEntryIndex(index);
    const auto* first = findConfig<BuildingLevelConfig>(type, 1);
    if (!first || !findConfig<BuildingTypeConfig>(type))
        return;
    txtLevel->setVisible(false);
    showBuildingIcon(imgIcon, first->icon);
}

void UiBuildingInfoComponent::setEntryIndex(int index)
{
    const BuildingEntry building = homeCity().getBuildingEntryByIdx(index);
    const auto* type = findConfig<BuildingTypeConfig>(building.type);
    // A building still at level 0 borrows the icon of level 1, while the text keeps the real
    // level: with a levelMax of 20 it reads 0/20.
    const auto* level = findConfig<BuildingLevelConfig>(building.type, std::max(building.level, 1));
    if (!type || !level)
        return;
    setText(txtLevel, formatted("%d/%d", building.level, type->levelMax));
    txtLevel->setVisible(true);
    showBuildingIcon(imgIcon, level->icon);
}

void UiBuildingValueRow::onInit()
{
    bind(title, "txt_effect_title");
    bind(value, "txt_effect_value");
    hide();
}

engine::ImageView* UiBuildingValueRow::getIcon() { return getWidget<engine::ImageView>("img_effect_icon"); }
