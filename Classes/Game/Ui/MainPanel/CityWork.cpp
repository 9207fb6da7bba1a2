/*
 * Finds the running works of the home city, ends them without cost or opens the speed-up panel for
 * them. findWork turns a kind of work into the index that openSpeedup hands to the panel: a place
 * in the list of buildings for training, healing and upgrades, a subject id for research.
 */
#include "Game/Ui/MainPanel/CityWork.h"

#include "Game/Manor/ManorWork.h"
#include "Game/Protocol/BuildingProcessor.h"
#include "Game/Protocol/CollegeProcessor.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/UiBuildingSpeedupPanel.h"
#include "Game/Ui/Screen.h"

#include <optional>

int findUpgradedBuilding()
{
    const GuildWorkEntry work = homeCity().getUpgradingEntry();
    // A workId of -1 means that nothing is upgraded; the loop then does not start and the result
    // is -1.
    for (int i = 0; work.workId != -1 && i < homeCity().buildingCount; ++i)
        if (homeCity().buildings[i].buildingId == work.buildingId)
            return i;
    return -1;
}

bool finishUpgradeFree()
{
    const int index = findUpgradedBuilding();
    // The index has to be checked before it is used. The building must also be marked as upgrading
    // itself, not just be named by the work entry.
    if (index < 0 || homeCity().buildings[index].isUpgrading != 1)
        return false;
    manorwork::finishUpgradeForFree(homeCity().buildings[index].buildingId);
    return true;
}

bool finishResearchFree()
{
    if (!homeCollege().isColleageStudying())
        return false;
    manorwork::finishResearchForFree();
    return true;
}

/// What the speed-up panel counts a work by; nothing when it does not run.
static std::optional<int> findWork(buildingSpeedupType work)
{
    if (work == kSpeedupTraining)
        return homeCity().getBuildingIndex(kFirstBarracks);
    if (work == kSpeedupHealing)
        return homeCity().getBuildingIndex(kHospital);
    if (work == kSpeedupUpgrade) {
        const int index = findUpgradedBuilding();
        return index < 0 ? std::nullopt : std::optional(index);
    }
    // Any other kind counts as research.
    const GuildWorkEntry research = homeCollege().getColleageStudyinEntry();
    return research.workId == -1 ? std::nullopt : std::optional(research.subjectId);
}

void openSpeedup(buildingSpeedupType work)
{
    auto* panel = openPanel<UiBuildingSpeedupPanel>(kUiBuildingSpeedupPanel);
    const std::optional<int> index = findWork(work);
    if (panel && index)
        panel->setSpeedupTypeWithIndex(*index, work);
}

void speedUpResearch()
{
    if (homeCollege().isColleageStudying())
        openSpeedup(kSpeedupResearch);
}
