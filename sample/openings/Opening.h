#pragma once

#include "Game/Framework/GameStage.h"
#include "Game/Framework/UiPanels.h"

#include <initializer_list>
#include <vector>

namespace sample {

/// How a panel's opener would open and fill it for the sample's player. A panel without one is opened by its kind in
/// the home city. The sweep and `--open` go through these steps in their order; the server answers after each.
struct Opening {
    int kind = 0;
    const char* name = ""; // tells several openings of one kind apart; letters and digits
    GameStageId stage = kManorStage;
    void (*prepare)() = nullptr; // requests whose answers the opener has by then; they may begin a battle
    void (*open)() = nullptr; // null: by its kind
};

/// One in the file of each feature:
///
///     static const sample::RegisterOpenings kOpenings {
///         { .kind = kUiPropTipsPanel, .open = [] { openPanel(&UiPropTipsPanel::setProp, 1111); } },
///     };
struct RegisterOpenings {
    RegisterOpenings(std::initializer_list<Opening> openings);
};

/// Those of one kind, at least the plain one.
std::vector<Opening> openingsOf(int kind);

} // namespace sample
