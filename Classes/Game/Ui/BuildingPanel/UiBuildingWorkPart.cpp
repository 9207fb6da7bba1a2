/*
 * Runs the upgrade controls of one building: begin, cancel, finish for free, speed up, ask for
 * help, and the countdown. The building is looked up afresh through getEntryIndex each time, so a
 * subclass that overrides it moves the whole part to another building. refreshTimer works out what
 * is visible from the city's present state; it needs the widgets bound by onInit, and follows
 * ticks and work changes once followWork has been called.
 */
#include "Game/Ui/BuildingPanel/UiBuildingWorkPart.h"

#include "Game/Data/BuildingTables.h"
#include "Game/Data/BuildingUtils.h"
#include "Game/Manor/ManorWork.h"
#include "Game/Protocol/GuildMessages.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/UiBuildingInfoComponent.h"
#include "Game/Ui/BuildingPanel/UiBuildingSpeedupPanel.h"
#include "Game/Ui/BuildingPanel/UiBuildingsUpgradePanel.h"
#include "Game/Ui/Screen.h"

static constexpr int kCancelText = 1188;

void UiBuildingWorkPart::onInit()
{
    bindPart(header, "building_info_component");
    bindClick(btnUpgrade, "btn_upgrade", [this] { onClickUpgrade(); });
    bindClick("btn_upgrade_cancel", [this] { onClickCancel(); });
    bindClick(workButtons[kFreeButton], "btn_upgrade_free", [this] { finishForFree(); });
    bindClick(workButtons[kSpeedupButton], "btn_upgrade_speedup",
        [this] { openPanel(&UiBuildingSpeedupPanel::setSpeedupTypeWithIndex, getEntryIndex(), kSpeedupUpgrade); });
    bindClick(workButtons[kAssistButton], "btn_upgrade_assist", [this] {
        if (exists(getBuilding()))
            manorwork::askForHelp(homeCity().getUpgradingEntry());
    });
    bind(countdown, "layout_upgrading");
    bind(txtTime, "txt_building_upgrading_left_time");
    bind(bar, "bar_upgrading_left_time");
    bind(nodeLevelMax, "node_level_max");
    setAllVisible({ countdown, nodeLevelMax }, false);
}

void UiBuildingWorkPart::followWork() { observe({ kSecondTick, kWorkChanged }, &UiBuildingWorkPart::refreshTimer); }

int UiBuildingWorkPart::getEntryIndex() const { return homeCity().getBuildingIndex(buildingType); }

BuildingEntry UiBuildingWorkPart::getBuilding() const { return homeCity().getBuildingEntryByIdx(getEntryIndex()); }

bool UiBuildingWorkPart::isAtWork(const BuildingEntry& building) const
{
    return building.isUpgrading == 1 && findConfig<BuildingLevelConfig>(building.type, building.level);
}

void UiBuildingWorkPart::refreshTimer()
{
    const BuildingEntry building = getBuilding();
    // The call names no building, so the time alone cannot tell whose upgrade runs; isAtWork
    // settles that for the countdown below.
    const int left = BuildingUtils::getBuildingUpgradeLeftTime();
    // The highest level is the one without a row after it: if a type's rows end at 30, a building
    // at 30 looks up 31 and finds nothing. The exists test keeps a missing building from passing
    // as a finished one.
    const bool isHighest = exists(building) && !findConfig<BuildingLevelConfig>(building.type, building.level + 1);
    nodeLevelMax->setVisible(isHighest);
    btnUpgrade->setVisible(building.isUpgrading != 1 && !isHighest);
    showOneOf(workButtons, chooseWorkButton(homeCity().getUpgradingEntry(), left <= manorwork::freeSeconds()));
    countdown->setVisible(isAtWork(building) && left >= 0);
    if (!countdown->isVisible())
        return;
    bar->setPercent(BuildingUtils::getBuildingUpgradePercent());
    setText(txtTime, TimeUtils::formatTime(left));
}

void UiBuildingWorkPart::onClickUpgrade() { openPanel(&UiBuildingsUpgradePanel::setEntryIndex, getEntryIndex()); }

void UiBuildingWorkPart::onClickCancel()
{
    // The id is fixed when the dialog opens and looked up again on the answer, as the city may
    // have changed in between.
    confirm(gameText(kCancelText), [id = getBuilding().buildingId] {
        if (!exists(homeCity().getBuildingEntryById(id)))
            return;
        beginWait();
        homeCity().requestBuildingLevelUpCancel(id);
    });
}

void UiBuildingWorkPart::finishForFree()
{
    // Reads the flag again at the tap, since the upgrade may have ended after the button was
    // drawn.
    if (const BuildingEntry building = getBuilding(); building.isUpgrading == 1)
        manorwork::finishUpgradeForFree(building.buildingId);
}
