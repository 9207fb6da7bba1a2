/*
 * Registers openers for the task panel, its guides and the awards of the country war. Task
 * categories and stage award types are template parameters, which lets one body serve several
 * table entries. The day ranking is the one entry with a prepare step: it requests the list of
 * season awards, and its opener then searches that list. The others pass fixed arguments or are
 * opened by kind.
 */
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/CountryWarAwardPanel/Kinds.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarAwardScoreInfoPanel.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountryWarStageAwardPanel.h"
#include "Game/Ui/CountryWarAwardPanel/UiCountrywarAwardRankingPanel.h"
#include "Game/Ui/CountryWarHelpPanel/Kinds.h"
#include "Game/Ui/CountryWarHelpPanel/UiCountryWarHelpPanel.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/Ui/TaskPanel/UiDailyTaskAwardBoxPanel.h"
#include "Game/Ui/TaskPanel/UiSmartHandHelpPanel.h"
#include "Game/Ui/TaskPanel/UiTaskGuidePanel.h"
#include "Game/Ui/TaskPanel/UiTaskPanel.h"
#include "sample/openings/Opening.h"

// A captureless instance for each category; the last argument is 0 for all of them.
template <int kCategory> static void openTasks() { openPanel(&UiTaskPanel::refreshPanelByTaskType, kCategory, 0); }
// The plain entry shows the official awards, and "ranking" and "stages" reuse this body with their
// own type.
template <int kType> static void openStageAwards()
{
    openPanel(&UiCountryWarStageAwardPanel::SetStageAwardType, kType);
}

// Looks for the day ranking among the season awards that the prepare step has requested. The panel
// gets a pointer into that list, not an entry made here.
static void openDayRanking()
{
    // The search compares the style member of each entry and stops at the first match.
    const auto* award = std::ranges::find(countryWar().seasonAwards, kDayRankingAward, &CountryAwardEntry::style);
    // The end of the list is no entry, so it is turned into null before it reaches the panel.
    openPanel(
        &UiCountrywarAwardRankingPanel::setAwardStyle, award != countryWar().seasonAwards.end() ? award : nullptr);
}

// The first task entry has neither name nor opener: it opens by kind and does not pass through
// refreshPanelByTaskType as the named ones do.
static const sample::RegisterOpenings kOpenings {
    { .kind = kUiTaskPanel },
    { .kind = kUiTaskPanel, .name = "income", .open = openTasks<UiTaskPanel::kIncome> },
    { .kind = kUiTaskPanel, .name = "peerage", .open = openTasks<UiTaskPanel::kPeerageTasks> },
    { .kind = kUiTaskPanel, .name = "war", .open = openTasks<UiTaskPanel::kCountryWarAwards> },
    { .kind = kUiTaskPanel, .name = "exchange", .open = openTasks<UiTaskPanel::kAwardCheck> },
    { .kind = kUiDailyTaskAwardBoxPanel, .open = [] { openPanel(&UiDailyTaskAwardBoxPanel::setAwardId, 2); } },
    { .kind = kUiTaskGuidePanel,
        .open = [] { openPanel(&UiTaskGuidePanel::showHand, engine::Vec2 { 667, 375 }, false); } },
    { .kind = kUiSmartHandHelpPanel, .open = [] { openPanel(&UiSmartHandHelpPanel::loadData, 9); } },
    { .kind = kUiCountryWarHelpPanel,
        .open = [] { openPanel(&UiCountryWarHelpPanel::setHelpType, UiCountryWarHelpPanel::kAttack); } },
    { .kind = kUiCountrywarAwardRankingPanel,
        .prepare = [] { countryWar().requestRewardCountryWarList(); },
        .open = openDayRanking },
    { .kind = kUiCountryWarStageAwardPanel, .open = openStageAwards<kOfficialAwards> },
    { .kind = kUiCountryWarStageAwardPanel, .name = "ranking", .open = openStageAwards<kRankingAwards> },
    { .kind = kUiCountryWarStageAwardPanel, .name = "stages", .open = openStageAwards<kCampStageAwards> },
    { .kind = kUiCountryWarAwardScoreInfoPanel,
        .open = [] { openPanel(&UiCountryWarAwardScoreInfoPanel::onClickedTab, 0); } },
};
