/*
 * Registers two openings of one panel. publish pushes a notice first and refreshes the panel after
 * it, so that the notice is there to show: type 0 for "Card", type 1 for "Banner".
 */
#include "Game/Framework/BigEventManager.h"
#include "Game/Ui/BigEventPanel/Kinds.h"
#include "Game/Ui/BigEventPanel/UiBigEventPanel.h"
#include "Game/Ui/Screen.h"
#include "sample/openings/Opening.h"

template <int type> static void publish()
{
    BigEventManager::getInstance()->pushNotice(
        { .type = type, .title = "News of the war", .text = "Sunmere has taken Redford" });
    openPanel(&UiBigEventPanel::refreshTimerBigEvent);
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiBigEventPanel, .name = "Card", .open = publish<0> },
    { .kind = kUiBigEventPanel, .name = "Banner", .stage = kCountryWarStage, .open = publish<1> },
};
