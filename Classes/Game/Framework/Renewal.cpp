#include "Game/Framework/Renewal.h"

#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TimeUtils.h"

namespace {

struct Times {
    int day; // when it began; 0 after the login or a loading screen
    int season;
    int warState;
    bool operator==(const Times&) const = default;
};

} // namespace

static Times shown {}; // by the open windows
static int renewTime = 0; // 0 while nothing has changed

/// A window asks and draws as when the one above it closes: without hide(), it keeps what the player has begun in it.
static void renewPanels()
{
    static constexpr int kWindowLayer = 1;
    const std::vector<engine::RefPtr<UiTemplate>> opened = UiManager::getInstance()->getOpenedUis();
    for (const auto& panel : opened)
        if (panel->isOpen())
            panel->getUiZOrder() == kWindowLayer ? panel->show() : panel->refresh();
}

void forgetTimes()
{
    shown = {};
    renewTime = 0;
}

void renewWithTheTimes()
{
    static constexpr int kUntilTold = 3; // by then the server has sent the new counts
    const int stage = GameManager::getInstance()->getcurrStage();
    if (stage == kLoginStage || stage == kLoadStage || stage == kBattleStage)
        return forgetTimes(); // what opens after them is new
    const Times now { TimeUtils::calcDayStartTime(), user().getCountryCup(), player().getCountryWarState() };
    if (const Times before = std::exchange(shown, now); before.day != 0 && before != now)
        renewTime = serverNow() + kUntilTold;
    if (renewTime == 0 || serverNow() < renewTime)
        return;
    renewTime = 0;
    renewPanels();
}
