/*
 * Registers openers for the official appointment panel and for the canton panel, once with closed
 * cantons as the plain entry and once, under the name "open", with open ones.
 */
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/UiNationCantonOpPanel.h"
#include "Game/Ui/NationPanel/UiNationOfficialAppointPanel.h"
#include "sample/openings/Opening.h"

// The result of findCaptainPost is dereferenced at once, so canton 103 must have such a post.
static void openAppointment()
{
    static constexpr int kAshford = 103; // it has no governor
    openPanel(&UiNationOfficialAppointPanel::setLordItem, *findCaptainPost(kAshford));
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiNationOfficialAppointPanel, .open = openAppointment },
    { .kind = kUiNationCantonOpPanel,
        .open = [] { openPanel(&UiNationCantonOpPanel::setType, UiNationCantonOpPanel::kClosedCantons); } },
    { .kind = kUiNationCantonOpPanel,
        .name = "open",
        .open = [] { openPanel(&UiNationCantonOpPanel::setType, UiNationCantonOpPanel::kOpenCantons); } },
};
