/*
 * Registers openers for the panels that supply missing resources, use several props at once, or
 * sell through a message box. The resource entries at the top are shared, so the upgrade panel and
 * the gain panel both speak of the same wood. The three entries for using props call one of two
 * binding methods, one for resource props and one for speedups. The purchase boxes differ only in
 * the method that fills them.
 */
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Common/Boxes/UiMessageVipBuyBoxPanel.h"
#include "Game/Ui/Common/Resources/Kinds.h"
#include "Game/Ui/Common/Resources/UiPropMultiUsePanel.h"
#include "Game/Ui/Common/Resources/UiResourceMultiGainPanel.h"
#include "Game/Ui/Common/Resources/UiResourcePropPanel.h"
#include "Game/Ui/Screen.h"
#include "sample/openings/Opening.h"

// The wood entry also selects the tab in two of the panels, so changing it changes what they show
// first.
static constexpr DynamicResourceEntry kSomeWood { 1, 3, 345'000 };
static constexpr DynamicResourceEntry kSomeStone { 1, 4, 120'000 };
static constexpr DynamicResourceEntry kSomeCoins { 1, 2, 900'000 };
static constexpr int kCartOfWood = 1061, kFiveMinutes = 1041, kHeroBag = 1131;

// The whole group is attached first, then the wood tab is selected. Its type, param and need come
// from the same entry that went into the group, so tab and group agree.
static void showPropsForAnUpgrade()
{
    if (auto* panel
        = openPanel(&UiResourcePropPanel::attachDynamicResGroup, std::vector { kSomeWood, kSomeStone, kSomeCoins }))
        panel->refreshSelectTab(kSomeWood.type, kSomeWood.param, kSomeWood.need);
}

// The plain entry binds a cart of wood with 45,000 as the second argument; "heroes" passes
// kNothingMissing there.
static const sample::RegisterOpenings kOpenings {
    { .kind = kUiResourcePropPanel, .open = showPropsForAnUpgrade },
    { .kind = kUiResourceMultiGainPanel,
        .open = [] { openPanel(&UiResourceMultiGainPanel::setSelectedTab, kSomeWood.type, kSomeWood.param); } },
    { .kind = kUiPropMultiUsePanel,
        .open = [] { openPanel(&UiPropMultiUsePanel::bindMultiUseResProp, kCartOfWood, 45'000, 0); } },
    { .kind = kUiPropMultiUsePanel,
        .name = "heroes",
        .open = [] { openPanel(&UiPropMultiUsePanel::bindMultiUseResProp, kHeroBag, kNothingMissing, 0); } },
    { .kind = kUiPropMultiUsePanel,
        .name = "speedup",
        .open
        = [] { openPanel(&UiPropMultiUsePanel::bindMultiUseAccelProp, kSpeedupTraining, 0, kFiveMinutes, 2000, -1); } },
    { .kind = kUiMessageVipBuyBoxPanel, .open = [] { openPanel(&UiMessageVipBuyBoxPanel::showBuyTokenBox); } },
    { .kind = kUiMessageVipBuyBoxPanel,
        .name = "chapter",
        .open = [] { openPanel(&UiMessageVipBuyBoxPanel::showBuyDuplicateBox); } },
    { .kind = kUiMessageVipBuyBoxPanel,
        .name = "arena",
        .open = [] { openPanel(&UiMessageVipBuyBoxPanel::showBuyArenaCD); } },
};
