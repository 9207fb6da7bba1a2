/*
 * Registers openers for the results of drawing and changing cards and for the handbook. The draw
 * results take two steps: the kind of draw is set as the panel opens, and the cards are shown
 * afterwards on the panel that was returned. The others are filled by one call. The heroes come
 * from one fixed list, so what is shown does not depend on chance.
 */
#include "Game/Ui/DrawCardPanel/ChangeCardResults.h"
#include "Game/Ui/DrawCardPanel/DrawResults.h"
#include "Game/Ui/DrawCardPanel/DrawRules.h"
#include "Game/Ui/DrawCardPanel/Kinds.h"
#include "Game/Ui/HandBookPanel/Kinds.h"
#include "Game/Ui/HandBookPanel/UiHandBookHeroGetWayPanel.h"
#include "Game/Ui/HandBookPanel/UiHandBookItemGetWayPanel.h"
#include "Game/Ui/HandBookPanel/UiHandBookPanel.h"
#include "sample/openings/Opening.h"

// Has to name ten heroes: a shorter list would compile and leave zeros as ids at its end. The
// single draw shows the first, hero 1, and both multiple results take the whole array.
static constexpr int kHeroIds[kTenHeroes] = { 1, 2, 3, 4, 7, 8, 9, 11, 12, 13 };

// The draw kind is a template parameter, so gold and merit draws share this body and still fit a
// plain function pointer.
template <int Kind> static void showOneDrawn()
{
    if (auto* result = openPanel(&UiDrawCardResultPanel::setDrawInfo, Kind))
        result->showSingleCard(kHeroIds[0], 5);
}

// The draw info goes in before the cards, as for a single draw, and no cards are shown if the
// panel did not open.
static void showTenDrawn()
{
    if (auto* result = openPanel(&UiDrawCardMultiResultPanel::setDrawInfo, kGoldTenDraw))
        result->showMultiCard(kHeroIds, 50);
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiDrawCardResultPanel, .open = showOneDrawn<kGoldDraw> },
    { .kind = kUiDrawCardResultPanel, .name = "merit", .open = showOneDrawn<kMeritDraw> },
    { .kind = kUiDrawCardMultiResultPanel, .open = showTenDrawn },
    { .kind = kUiChangeCardSingleResultPanel,
        .open = [] { openPanel(&UiChangeCardSingleResultPanel::showSingleCard, 2, 0); } },
    { .kind = kUiChangeNewCardSingleResultPanel,
        .open = [] { openPanel(&UiChangeNewCardSingleResultPanel::showSingleCard, 2, 6); } },
    { .kind = kUiChangeCardMultiResultPanel,
        .open = [] { openPanel(&UiChangeCardMultiResultPanel::showMultiCardReward, kHeroIds, 7); } },
    { .kind = kUiHandBookPanel, .open = [] { openPanel(&UiHandBookPanel::onClickedBtn, UiHandBookPanel::kHeroTab); } },
    { .kind = kUiHandBookPanel,
        .name = "pieces",
        .open = [] { openPanel(&UiHandBookPanel::onClickedBtn, UiHandBookPanel::kItemTab); } },
    { .kind = kUiHandBookHeroGetWayPanel, .open = [] { openPanel(&UiHandBookHeroGetWayPanel::setSoulType, 102); } },
    { .kind = kUiHandBookItemGetWayPanel, .open = [] { openPanel(&UiHandBookItemGetWayPanel::setPieceType, 106); } },
};
