/*
 * Registers openers for the country war map, its task pages and its city panels. Most are opened
 * by kind once the country war stage is up. The task pages differ in one template argument, so a
 * function template builds their entries.
 */
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarCityBoxPanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMainCityResTipsPanel.h"
#include "Game/Ui/CountryWarTaskPanel/Kinds.h"
#include "Game/Ui/CountryWarTaskPanel/UiCountryWarMainTaskPanel.h"
#include "Game/Ui/Screen.h"
#include "sample/openings/Opening.h"

// Page is a template parameter, so the lambda needs no capture and can turn into the function
// pointer that Opening holds.
template <countrywar_main_task_type Page> static constexpr sample::Opening tasks(const char* name)
{
    return { .kind = kUiCountryWarMainTaskPanel, .name = name, .stage = kCountryWarStage, .open = [] {
                openPanel(&UiCountryWarMainTaskPanel::refreshUi, Page);
            } };
}

// The city box names no stage and so opens on the default manor stage, unlike the other entries.
static const sample::RegisterOpenings kOpenings {
    { .kind = kUiCountryWarMainPanel, .stage = kCountryWarStage },
    { .kind = kUiCountryWarMiddleMapPanel, .stage = kCountryWarStage },
    { .kind = kUiCountryWarHeroListPanel, .stage = kCountryWarStage },
    tasks<kGatherTasks>("Gathering"),
    tasks<kDefendTasks>("Defence"),
    tasks<kConvoyTasks>("Convoy"),
    tasks<kBattleTasks>("Battles"),
    tasks<kTocampTasks>("Encamped"),
    tasks<kReviveTasks>("Fallen"),
    { .kind = kUiCountryWarMainCityResTipsPanel,
        .stage = kCountryWarStage,
        .open = [] { openPanel(&UiCountryWarMainCityResTipsPanel::setTipsPosition, engine::Vec2 { 700, 420 }); } },
    { .kind = kUiCountryWarCityBoxPanel, .open = [] { openPanel(&UiCountryWarCityBoxPanel::refreshUi, 103, 2); } },
};
