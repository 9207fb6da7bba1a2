/*
 * Registers openings for marches, city selection and mercenaries in the country war. openMarch
 * looks for the first march that passes a test and shows it, so the own, enemy and escape entries
 * share one path. The mercenary posts and the support pool are written straight into countryWar()
 * before their panels open.
 */
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarEscapeTroopInfoPanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMovePanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMoveTroopInfoPanel.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSelectCityHerosPanel.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/MercenaryPanel/Kinds.h"
#include "Game/Ui/MercenaryPanel/UiCountryWarMercenaryBorrowPanel.h"
#include "Game/Ui/SelectCityPanel/Kinds.h"
#include "Game/Ui/SelectCityPanel/UiCountryWarSelectCityPanel.h"
#include "Game/Ui/SelectCityPanel/UiNormalSelectCityPanel.h"
#include "sample/openings/Opening.h"

static constexpr int kCantonSeat = 103;
static constexpr int kCutOffGroup = 6; // it has fallen

template <class Panel, class Test> static void openMarch(Test matches)
{
    // The first match is taken. Without a match the panel still opens but is not refreshed, so no
    // movement id is read from the end of the list.
    const auto march = std::ranges::find_if(countryWar().marches, matches);
    if (auto* panel = openPanel<Panel>(); panel && march != countryWar().marches.end())
        panel->refreshPanel(march->movementId);
}

// Looks at the owner alone, whatever the kind of the march.
static bool isOwn(const MovementGroup& march) { return war::isPlayer(march.ownerId); }
// Kind 0 keeps out the escapes, which have kind 1. A march of another player in the same camp is
// neither own nor enemy.
static bool isEnemy(const MovementGroup& march) { return march.kind == 0 && march.camp != player().role.camp; }
static bool isEscape(const MovementGroup& march) { return march.kind == 1; }

/// No server sends the posts or the pool: they are handed in.
static void openMercenaryPosts()
{
    // One post has been borrowed three times, the other leaves its count at the default, so both
    // cases are on view.
    countryWar().mercenaryPosts[0] = { .heroId = 11, .borrowCount = 3 };
    countryWar().mercenaryPosts[1] = { .heroId = 12 };
    openPanel(kUiCountryWarMercenaryPanel);
    // Posted after the opening, so that the panel is there to hear that the posts have arrived.
    post(kMercenaryPostsArrived);
}

static void openSupportPool()
{
    // Without this, opening the panel again would append the same eight supporters once more.
    countryWar().supporters.clear();
    // Five hero types per hundred: i from 0 to 4 gives 201 to 205, and i from 5 to 7 gives 301 to
    // 303. The levels run from 20 to 27.
    for (int i = 0; i < 8; ++i)
        countryWar().supporters.append({ .heroType = 201 + i / 5 * 100 + i % 5, .grade = 3, .level = 20 + i });
    openPanel(kUiCountryWarSupportSelectPanel);
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiCountryWarMovePanel,
        .stage = kCountryWarStage,
        .open = [] { openPanel(&UiCountryWarMovePanel::setCityData, kCantonSeat, 1); } },
    { .kind = kUiCountryWarEscapePanel,
        .stage = kCountryWarStage,
        .prepare = [] { countryWar().requestHeroGroupRevive(kCutOffGroup); } },
    { .kind = kUiCountryWarMoveTroopInfoPanel,
        .name = "Own",
        .stage = kCountryWarStage,
        .open = [] { openMarch<UiCountryWarMoveTroopInfoPanel>(isOwn); } },
    { .kind = kUiCountryWarMoveTroopInfoPanel,
        .name = "Enemy",
        .stage = kCountryWarStage,
        .open = [] { openMarch<UiCountryWarMoveTroopInfoPanel>(isEnemy); } },
    { .kind = kUiCountryWarEscapeTroopInfoPanel,
        .stage = kCountryWarStage,
        .open = [] { openMarch<UiCountryWarEscapeTroopInfoPanel>(isEscape); } },
    { .kind = kUiCountryWarSelectCityHerosPanel,
        .stage = kCountryWarStage,
        .prepare = [] { countryWar().requestCountryBanditInfo(countryWar().banditPoints.begin()->banditId); },
        .open = [] { openPanel(&UiCountryWarSelectCityHerosPanel::setPanelType, 1); } },
    { .kind = kUiCountryWarSelectCityPanel,
        .stage = kCountryWarStage,
        .open = [] { openPanel(&UiCountryWarSelectCityPanel::setDestCity, kCantonSeat); } },
    { .kind = kUiNormalSelectCityPanel, .open = [] { openPanel(&UiNormalSelectCityPanel::setSelectCityType, 1); } },
    { .kind = kUiCountryWarMercenaryPanel, .open = openMercenaryPosts },
    { .kind = kUiCountryWarMercenaryBorrowPanel,
        .stage = kCountryWarStage,
        .open =
            [] {
                // The city is set with the opening and the slot after it, on the panel returned.
                if (auto* panel = openPanel(&UiCountryWarMercenaryBorrowPanel::setCityID, kCantonSeat))
                    panel->setSlotID(2);
            } },
    { .kind = kUiCountryWarSupportSelectPanel, .open = openSupportPool },
};
