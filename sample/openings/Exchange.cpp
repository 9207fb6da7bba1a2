/*
 * Registers openings for the exchange panels and the show book. The hero tabs are opened first and
 * then sent the message of a tap, so that they appear with a hero picked. The selection panel
 * serves several purposes, and its setters tell it which one applies.
 */
#include "Game/Protocol/ExchangeRecords.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/ChangeCardPanel/ExchangeRules.h"
#include "Game/Ui/ChangeCardPanel/Kinds.h"
#include "Game/Ui/ChangeCardPanel/UiHeroChangeCardSelectPanel.h"
#include "Game/Ui/ChangeCardPanel/UiItemChangeCardSelectPanel.h"
#include "Game/Ui/ChangeCardPanel/UiMilitaryPanel.h"
#include "Game/Ui/ShowBookPanel/Kinds.h"
#include "Game/Ui/ShowBookPanel/UiShowBookPanel.h"
#include "sample/openings/Opening.h"

using HeroChoice = UiHeroChangeCardSelectPanel;

// Ids of a hero and an item in the player's possession; hero 21 is looked up among the held
// heroes.
static constexpr int kSpareHero = 21, kSpareItem = 43;

/// With a hero picked, where the page hears a tap on one.
template <int Tab, Message<int> TapMessage> static void openHeroTab()
{
    // Tab and message must belong together: changing and combining share one message, while level
    // and grade have their own. The post carries a pointer, which stays valid because kSpareHero
    // has static storage.
    if (openPanel(&UiMilitaryPanel::onClickedTab, Tab))
        post(TapMessage, &kSpareHero);
}

template <int Tab> static void openItemTab()
{
    // The panel is switched to item cards before the tab is chosen, as the hero tabs go through
    // the same onClickedTab.
    if (auto* exchange = openPanel(&UiMilitaryPanel::onSelectMilitaryType, UiMilitaryPanel::kItemCards))
        exchange->onClickedTab(Tab);
}

static void chooseHeroTarget()
{
    if (auto* choice = openPanel(&HeroChoice::setMaxCanSelected, 1)) {
        choice->setPanelType(HeroChoice::kChangeTarget);
        // Takes two ids of the same hero: the one from its configuration, then the one under which
        // the player holds it.
        choice->setChangeHeroType(findHeldHero(kSpareHero).config->id, kSpareHero);
    }
}

static void chooseDreamHeroes()
{
    // Several heroes may be picked here, up to kMaxPursued; the refresh comes last, once limit and
    // type are set.
    if (auto* choice = openPanel(&HeroChoice::setMaxCanSelected, HeroChoice::kMaxPursued)) {
        choice->setPanelType(HeroChoice::kPursued);
        choice->refreshByType();
    }
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiMilitaryPanel, .open = openHeroTab<UiMilitaryPanel::kHeroChangeTab, kHeroTappedToChange> },
    { .kind = kUiMilitaryPanel,
        .name = "combine",
        .open = openHeroTab<UiMilitaryPanel::kHeroCompositeTab + 1, kHeroTappedToChange> },
    { .kind = kUiMilitaryPanel,
        .name = "level",
        .open = openHeroTab<UiMilitaryPanel::kHeroDeLevelTab, kHeroTappedToDeLevel> },
    { .kind = kUiMilitaryPanel,
        .name = "grade",
        .open = openHeroTab<UiMilitaryPanel::kHeroDegradeTab, kHeroTappedToDegrade> },
    { .kind = kUiMilitaryPanel, .name = "items", .open = openItemTab<UiMilitaryPanel::kItemCompositeTab> },
    { .kind = kUiHeroChangeCardSelectPanel, .open = chooseHeroTarget },
    { .kind = kUiHeroChangeCardSelectPanel, .name = "dream", .open = chooseDreamHeroes },
    { .kind = kUiHeroChangeCardSelectPanel,
        .name = "own",
        .open = [] { openPanel(&HeroChoice::setPanelType, HeroChoice::kRebirthSource); } },
    { .kind = kUiItemChangeCardSelectPanel,
        .open = [] { openPanel(&UiItemChangeCardSelectPanel::setSrcItemID, kSpareItem); } },
    { .kind = kUiShowBookPanel, .open = [] { openPanel(kUiShowBookPanel); } },
    { .kind = kUiShowBookPanel, .name = "items", .open = [] { openPanel(&UiShowBookPanel::showItemPage); } },
};
