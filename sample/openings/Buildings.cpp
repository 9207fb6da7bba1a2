/*
 * Registers openings for the building windows of the city, from the paged window to barracks,
 * college and technology. Panels about work under way get that work ordered in prepare: an
 * upgrade, research, training or healing. openWindow serves the entries that need just a building
 * type and a station, while the others call a setter or an opener of their own.
 */
#include "Game/Protocol/HospitalProcessor.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/LevelTables.h"
#include "Game/Ui/BuildingPanel/PagedWindows.h"
#include "Game/Ui/BuildingPanel/UiBuildingBarrackPanel.h"
#include "Game/Ui/BuildingPanel/UiBuildingTechConfirmPanel.h"
#include "Game/Ui/BuildingPanel/UiBuildingTechResearchPanel.h"
#include "Game/Ui/BuildingPanel/UiBuildingTechTreePanel.h"
#include "Game/Ui/BuildingPanel/UiBuildingsUpgradePanel.h"
#include "Game/Ui/MainPanel/CityWork.h"
#include "sample/openings/Opening.h"

namespace {

// In kUiBuildingsPanel the building type decides the page: the warehouse is used for "Assist", the
// watchtower for "Challenge".
constexpr int kWarehouse = 13, kWatchtower = 14;
// Stations in the city. The farm field goes with the first producer; the free field goes with
// building type 0 in the panel that selects what to build.
constexpr int kFarmField = 1, kFreeField = 5;
constexpr int kWar = 1; // a specialty
// Subject ids. research() orders the sword drill, so the research panel, opened on the shield
// craft, shows one subject while another is being worked on.
constexpr int kSwordDrill = 1, kShieldCraft = 5;

/// As a tap in the city does it.
template <int Kind, int Type, int Station = 0> void openWindow()
{
    // Kind is a plain number, so the compiler can't check that it names a BuildingWindow; a new
    // entry has to see to that. If no window comes back, nothing is shown in it.
    if (auto* window = openPanel<BuildingWindow>(Kind))
        window->showBuilding(Type, Station);
}

void upgradeBarracks()
{
    // The request wants the id of one building, so the first barracks type at station 0 is looked
    // up for it. The upgrade panel itself is then opened on the main house, while the barracks are
    // the ones being upgraded.
    homeCity().requestBuildingLevelUp(homeCity().getBuildingEntryByType(kFirstBarracks, 0).buildingId, kQueued);
}
void research() { homeCollege().requestResearchSubject(kSwordDrill, kQueued); }
// Orders 1000 soldiers for the "AtWork" entry; the barracks window is opened on the first barracks
// type after it.
void train() { homeCity().requestBarrackTrain(kQueued, 1000); }
void heal() { HospitalProcessor::sharedHospitalProcessor()->requestHealSoldiers(kQueued, 120); }

const sample::RegisterOpenings kOpenings {
    { .kind = kUiBuildingsPanel, .name = "Build", .open = openWindow<kUiBuildingsPanel, kFirstProducer> },
    { .kind = kUiBuildingsPanel, .name = "Politics", .open = openWindow<kUiBuildingsPanel, kCollege> },
    { .kind = kUiBuildingsPanel, .name = "Trade", .open = openWindow<kUiBuildingsPanel, kTradeHouse> },
    { .kind = kUiBuildingsPanel, .name = "Challenge", .open = openWindow<kUiBuildingsPanel, kWatchtower> },
    { .kind = kUiBuildingsPanel, .name = "Assist", .open = openWindow<kUiBuildingsPanel, kWarehouse> },
    { .kind = kUiBuildingsPanel,
        .name = "Resource",
        .open = [] { openPanel<UiBuildingsPanel>()->showBuildingInfo(kFirstProducer, kFarmField); } },
    { .kind = kUiBuildingResourcePanel, .open = openWindow<kUiBuildingResourcePanel, kFirstProducer, kFarmField> },
    { .kind = kUiBuildingBuildSelectPanel, .open = openWindow<kUiBuildingBuildSelectPanel, 0, kFreeField> },

    { .kind = kUiBuildingsUpgradePanel,
        .prepare = upgradeBarracks,
        .open = [] { openPanel(&UiBuildingsUpgradePanel::setEntryIndex, homeCity().getBuildingIndex(kMainHouse)); } },
    { .kind = kUiBuildingsUpgradeHelpPanel,
        .open = [] { openPanel(&UiBuildingsUpgradeHelpPanel::setBuildingType, kFirstBarracks); } },
    { .kind = kUiBuildingSpeedupPanel,
        .name = "Upgrade",
        .prepare = upgradeBarracks,
        .open = [] { openSpeedup(kSpeedupUpgrade); } },
    { .kind = kUiBuildingSpeedupPanel,
        .name = "Healing",
        .prepare = heal,
        .open = [] { openSpeedup(kSpeedupHealing); } },

    { .kind = kUiBuildingBarrackPanel, .name = "Hospital", .open = openWindow<kUiBuildingBarrackPanel, kHospital> },
    { .kind = kUiBuildingBarrackPanel,
        .name = "AtWork",
        .prepare = train,
        .open = openWindow<kUiBuildingBarrackPanel, kFirstBarracks> },
    { .kind = kUiBuildingBarrackTrainPanel,
        .open = [] { openPanel(&UiBuildingBarrackTrainPanel::setUiType, kBarracksMode); } },

    { .kind = kUiBuildingColleagePanel, .prepare = research, .open = openWindow<kUiBuildingColleagePanel, kCollege> },
    { .kind = kUiBuildingTechTreePanel,
        .prepare = research,
        .open = [] { openPanel(&UiBuildingTechTreePanel::setSpecialtyType, kWar); } },
    { .kind = kUiBuildingTechConfirmPanel,
        .open = [] { openPanel(&UiBuildingTechConfirmPanel::setSubjectId, kSwordDrill, false); } },
    { .kind = kUiBuildingTechResearchPanel,
        .prepare = research,
        .open = [] { openPanel(&UiBuildingTechResearchPanel::setSubjectId, kShieldCraft); } },
    { .kind = kUiBuildingTechUpgradeHelpPanel,
        .open = [] { openPanel(&UiBuildingTechUpgradeHelpPanel::setSubjectId, kSwordDrill); } },
};

} // namespace
