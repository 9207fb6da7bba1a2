/*
 * Registers openers for the hero window, its advance description, and the item level-up and
 * selection panels. One template serves the six hero entries: tab and hero are fixed at compile
 * time, so each instance fits the plain function pointer in Opening. The entry without a name is
 * the plain one of its kind, and the named ones show another tab or style.
 */
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroAdvanceDescPanel.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperatePanel.h"
#include "Game/Ui/ItemOperatePanel/Kinds.h"
#include "Game/Ui/ItemOperatePanel/UiItemLevelUpPanel.h"
#include "Game/Ui/ItemOperatePanel/UiItemSelectPanel.h"
#include "sample/openings/Opening.h"

static constexpr int kFirstHero = 1, kHeroToAdvance = 21, kItemToAdvance = 43;

// The order matters: the list tabs are reset as the window opens, then the hero is chosen, and the
// tab is clicked last, when the window already has its hero. Entries that name no hero use
// kFirstHero; "advance" uses hero 21 instead.
template <int Tab, int HeroId = kFirstHero> static void openHero()
{
    if (auto* window = openPanel(&UiHeroOperatePanel::resetHeroListTabs)) {
        window->setHeroID(HeroId, 0);
        window->onClickedBtn(Tab);
    }
}

// The item is set while opening, before the advance page is shown for it. If the panel did not
// open, the page is skipped.
static void openItemToAdvance()
{
    if (auto* window = openPanel(&UiItemLevelUpPanel::setItemID, kItemToAdvance))
        window->showAdvancePage();
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiHeroOperatePanel, .open = openHero<UiHeroOperatePanel::kAttributesTab> },
    { .kind = kUiHeroOperatePanel, .name = "relations", .open = openHero<UiHeroOperatePanel::kRelationsTab, 2> },
    { .kind = kUiHeroOperatePanel, .name = "level", .open = openHero<UiHeroOperatePanel::kLevelUpTab> },
    { .kind = kUiHeroOperatePanel,
        .name = "advance",
        .open = openHero<UiHeroOperatePanel::kAdvanceTab, kHeroToAdvance> },
    { .kind = kUiHeroOperatePanel, .name = "equipment", .open = openHero<UiHeroOperatePanel::kEquipmentTab> },
    { .kind = kUiHeroOperatePanel, .name = "tactic", .open = openHero<UiHeroOperatePanel::kTacticTab> },
    { .kind = kUiHeroOperateHeroAdvanceDescPanel,
        .open = [] { openPanel(&UiHeroOperateHeroAdvanceDescPanel::setHeroType, 101); } },
    { .kind = kUiItemLevelUpPanel, .open = [] { openItemLevelUp(kItemToAdvance); } },
    { .kind = kUiItemLevelUpPanel, .name = "advance", .open = openItemToAdvance },
    { .kind = kUiItemSelectPanel,
        .open = [] { openPanel(&UiItemSelectPanel::showStyle, UiItemSelectPanel::kSelling); } },
    { .kind = kUiItemSelectPanel,
        .name = "lock",
        .open = [] { openPanel(&UiItemSelectPanel::showStyle, UiItemSelectPanel::kLocking); } },
};
