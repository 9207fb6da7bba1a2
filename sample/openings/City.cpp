/*
 * Registers openings for the panels of a city in the country war. inCapital builds the usual
 * entry, with the country war stage, askForSlot as prepare and a function that opens the panel.
 * The slot panels bind to countryWar().slotInfo, so they depend on the request that askForSlot has
 * made before.
 */
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityEncampPreviewPanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityManageForagePanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPrivatePreviewPanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotAllListPanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCitySlotPanel.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarGatherBanditCityHerosPanel.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "sample/openings/Opening.h"

static constexpr int kCapital = 101;

static void askForSlot()
{
    countryWar().requestCityInfo(kCapital);
    countryWar().requestSlotInfo(kCapital, 3);
}

// Kinds that are registered twice, the slot list and the forage store, pass a name to tell their
// entries apart; the others leave the default.
static constexpr sample::Opening inCapital(int kind, void (*open)(), const char* name = "")
{
    return { .kind = kind, .name = name, .stage = kCountryWarStage, .prepare = &askForSlot, .open = open };
}

template <int Tab> static void openQueue()
{
    // Tab 0 is registered as "All" and tab 1 as "Own"; both read the same slot info.
    openPanel(&UiCountryWarCitySlotAllListPanel::bindData, countryWar().slotInfo, Tab);
}
template <int Mode> static void openStore() { openPanel(&UiCountryWarCityManageForagePanel::bindData, kCapital, Mode); }
template <class Preview> static void openPreview()
{
    // Fits panels whose bindData takes the city id alone.
    if (auto* panel = openPanel<Preview>())
        panel->bindData(kCapital);
}

static void openHeroes()
{
    const auto& heroes = HeroProcessor::sharedHeroProcessor()->heroList;
    // The iterator pair covers the heroes at 0 to 7, so the list has to hold at least eight.
    if (auto* panel = openPanel<UiCountryWarGatherBanditCityHerosPanel>())
        panel->bindData(kCapital, { heroes.begin(), heroes.begin() + 8 });
}

// The resource and bandit troop entries ask about the gathering or bandit point at index 0, so
// there has to be one when prepare runs.
static const sample::RegisterOpenings kOpenings {
    inCapital(kUiCountryWarCityPanel, [] { openPanel(&UiCountryWarCityPanel::setCityID, kCapital); }),
    inCapital(
        kUiCountryWarCitySlotPanel, [] { openPanel(&UiCountryWarCitySlotPanel::bindData, countryWar().slotInfo); }),
    inCapital(kUiCountryWarCitySlotAllListPanel, &openQueue<0>, "All"),
    inCapital(kUiCountryWarCitySlotAllListPanel, &openQueue<1>, "Own"),
    inCapital(kUiCountryWarCityPrivatePreviewPanel, &openPreview<UiCountryWarCityPrivatePreviewPanel>),
    inCapital(kUiCountryWarCityEncampPreviewPanel, &openPreview<UiCountryWarCityEncampPreviewPanel>),
    inCapital(kUiCountryWarCityManageForagePanel, &openStore<ForageExchange::kTurnIn>, "In"),
    inCapital(kUiCountryWarCityManageForagePanel, &openStore<ForageExchange::kTurnOut>, "Out"),
    { .kind = kUiCountryWarGatherBanditCityHerosPanel, .open = &openHeroes },
    { .kind = kUiCountryWarResourceCollectionPanel,
        .stage = kCountryWarStage,
        .prepare
        = [] { countryWar().requestCountryResourceInfo(countryWar().ownGatherings.getByIndex(0)->gatherId, 0); } },
    { .kind = kUiCountryWarCityBanditTroopInfoPanel,
        .stage = kCountryWarStage,
        .prepare = [] { countryWar().requestCountryBanditInfo(countryWar().banditPoints.getByIndex(0)->banditId); } },
};
