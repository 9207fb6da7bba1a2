#include "Game/Framework/Renewal.h"

#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TimeUtils.h"

#include <cstdlib>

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

/// As when the one above it closes: without hide(), a window keeps what the player has begun in it.
void renewPanels()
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
    static constexpr int kSpread = 5; // seconds in which all players' windows ask
    const GameManager* game = GameManager::getInstance();
    const int stage = game->getcurrStage();
    if (stage == kLoginStage || stage == kLoadStage || stage == kBattleStage)
        return forgetTimes(); // what opens after them is new
    const Times now { TimeUtils::calcDayStartTime(), user().getCountryCup(), player().getCountryWarState() };
    const Times before = std::exchange(shown, now);
    if ((before.day != 0 && before != now) || game->isNetLosed()) // what is told meanwhile is lost
        renewTime = serverNow() + kUntilTold + std::abs(player().role.playerId % kSpread);
    if (renewTime == 0 || serverNow() < renewTime)
        return;
    renewTime = 0;
    renewPanels();
}
