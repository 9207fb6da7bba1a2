/*
 * Looks every 30 seconds whether convoy time has come, and warns the player only if the look
 * before had not found it so.
 */
#include "Game/World/CountryWarConvoyChecking.h"

#include "Game/Framework/GameManager.h"
#include "Game/Framework/MessageTips.h"
#include "Game/World/CountryManager.h"
#include "engine/action/Action.h"

static constexpr float kCheckSeconds = 30;
static constexpr int kConvoyTimeText = 1181;

CountryWarConvoyChecking* CountryWarConvoyChecking::create() { return engine::make<CountryWarConvoyChecking>(); }

bool CountryWarConvoyChecking::init()
{
    runAction(engine::repeatForever(engine::sequence(engine::delay(kCheckSeconds), engine::call([this] { check(); }))));
    return true;
}

void CountryWarConvoyChecking::check()
{
    const GameManager* game = GameManager::getInstance();
    // In other stages the flag keeps its value, so a start missed there is announced at the first
    // look after the player's return, if the time still runs.
    if (!game->isInStage(kManorStage) && !game->isInStage(kCountryWarStage))
        return;
    const bool isTime = CountryManager::getInstance()->isInConvoyTime();
    if (isTime && !announced)
        showMessageWarn(kConvoyTimeText);
    announced = isTime;
}
