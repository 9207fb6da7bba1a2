/*
 * Registers direct ways into the activity panels, each entry pairing a panel kind with a function
 * that opens it in a given state. The two entries for kUiActivityPanel differ by the channel they
 * set, and the name "welfare" tells the second from the first.
 */
#include "Game/Protocol/ActivityRecords.h"
#include "Game/Ui/ActivityPanel/Kinds.h"
#include "Game/Ui/ActivityPanel/UiActivityPanel.h"
#include "Game/Ui/ActivityPanel/UiActivitySignAwardTipsPanel.h"
#include "Game/Ui/ActivityPanel/UiActivityStartWishPanel.h"
#include "Game/Ui/Screen.h"
#include "sample/openings/Opening.h"

static void describeSignAward() { openPanel(&UiActivitySignAwardTipsPanel::updateUi, kAwardSoul, 201, 2, 3); }
static void chooseWish() { openPanel(&UiActivityStartWishPanel::loadGifts, WishEntry {}, 1); }

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiActivityPanel, .open = [] { openPanel(&UiActivityPanel::setChannel, UiActivityPanel::kActivities); } },
    { .kind = kUiActivityPanel,
        .name = "welfare",
        .open = [] { openPanel(&UiActivityPanel::setChannel, UiActivityPanel::kAwards); } },
    { .kind = kUiActivitySignAwardTipsPanel, .open = describeSignAward },
    { .kind = kUiActivityStartWishPanel, .open = chooseWish },
};
