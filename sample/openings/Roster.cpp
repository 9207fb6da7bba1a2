/*
 * Registers the hero selection panel in its sale and lock styles, and the hero tag panel. Both
 * selection entries have names, so openingsOf returns these two for that kind and adds no entry of
 * its own.
 */
#include "Game/Ui/HeroSelectPanel/Kinds.h"
#include "Game/Ui/HeroSelectPanel/UiHeroSelectPanel.h"
#include "Game/Ui/HeroTagPanel/Kinds.h"
#include "Game/Ui/HeroTagPanel/UiHeroTagPanel.h"
#include "sample/openings/Opening.h"

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiHeroSelectPanel,
        .name = "Sale",
        .open = [] { openPanel(&UiHeroSelectPanel::showStyle, UiHeroSelectPanel::kSaleStyle); } },
    { .kind = kUiHeroSelectPanel,
        .name = "Locks",
        .open = [] { openPanel(&UiHeroSelectPanel::showStyle, UiHeroSelectPanel::kLockStyle); } },
    { .kind = kUiHeroTagPanel, .open = [] { openPanel(&UiHeroTagPanel::updateTagSelected); } },
};
