/*
 * Fills the upgrade block of one building, found by its type, with its header, strength and up to
 * two effects; buttons and countdown are left to the base part. setBuildingType picks the building
 * and draws all of it. After that kBuildingChanged redraws the values, while the clock that
 * followWork hooks up runs refreshTimer alone. A missing building or table row ends the redraw
 * early.
 */
#include "Game/Ui/BuildingPanel/UiBuildingUpgradeInfoComponent.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/UiBuildingInfoComponent.h"
#include "Game/Ui/Screen.h"

void UiBuildingUpgradeInfoComponent::onInit()
{
    UiBuildingWorkPart::onInit();
    bindAll(rows, "node_effect_%d");
    bindAll(titles, "txt_building_effect_title_%d");
    bindAll(values, "txt_building_current_effect_%d");
    bindAll(icons, "img_building_effect_title_%d");
    followWork();
    observe(kBuildingChanged, &UiBuildingUpgradeInfoComponent::refreshUi);
    refreshTimer();
}

void UiBuildingUpgradeInfoComponent::setBuildingType(int type)
{
    if (type != buildingType) { // the new building may not fill every row
        for (int row = 0; row < kRows; ++row) {
            setText(titles[row], "");
            setText(values[row], "");
        }
        setAllVisible(icons, false);
    }
    buildingType = type;
    refreshUi();
    refreshTimer();
}

void UiBuildingUpgradeInfoComponent::refreshUi()
{
    // Stands before the early returns, so that a wait begun by a request ends even when there is
    // no building to draw.
    endWait();
    const BuildingEntry building = getBuilding();
    if (!exists(building) || !findConfig<BuildingTypeConfig>(buildingType))
        return;
    header->setBuildingType(buildingType, 0);
    const auto* level = findConfig<BuildingLevelConfig>(buildingType, building.level);
    if (!level)
        return;
    if (level->strength > 0) {
        BuildingUtils::setBuildingStrengthValue(titles[0], values[0], level->strength);
        showFrame(icons[0], kStrengthIcon);
    }
    for (int row = 1; row < kRows; ++row) {
        // Row 0 is strength, so rows 1 and 2 read slots 0 and 1 of the level's effects.
        if (const auto* effect = findConfig<BuildingEffectConfig>(level->effectType[row - 1])) {
            BuildingUtils::setBuildingEffectValue(titles[row], values[row], effect->id, level->effectValue[row - 1]);
            showFrame(icons[row], effect->icon);
        }
    }
    rows.back()->setVisible(level->effectType[1] > 0);
}
