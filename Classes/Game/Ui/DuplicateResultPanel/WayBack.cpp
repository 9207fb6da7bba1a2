/*
 * Finds the stage to return to after a battle, tells it what to restore and loads it. The restore
 * calls only leave a note with the stage object, which is why leaveBattleForMap makes them before
 * it loads.
 */
#include "Game/Ui/DuplicateResultPanel/WayBack.h"

#include "Game/Framework/GameManager.h"
#include "Game/Framework/ManorStage.h"
#include "Game/Framework/MapStage.h"
#include "Game/Framework/User.h"

int getPlayersMap()
{
    const int type = user().getStageType();
    return type == 0 ? kCountryWarStage : type == 1 ? kVersusStage : -1;
}

int getStageBeforeBattle()
{
    const int previous = GameManager::getInstance()->getPrevStage();
    // The login stage and those numbered below it do not count as a place to go back to.
    return previous > kLoginStage ? previous : kManorStage;
}

void restoreMap(int stage, bool withPanels, bool withPlace)
{
    // A stage that is no MapStage is passed over silently.
    if (auto* map = dynamic_cast<MapStage*>(GameManager::getInstance()->getStage(stage)))
        map->setRevertStack(withPanels, withPlace);
}

void restoreManor(bool withPanels)
{
    if (auto* manor = dynamic_cast<ManorStage*>(GameManager::getInstance()->getStage(kManorStage)))
        manor->setRevertStack(withPanels);
}

void leaveBattleFor(int stage) { GameManager::getInstance()->loadStage(stage); }

void leaveBattleForMap(MapPanels panels)
{
    const int map = getPlayersMap();
    if (map < 0)
        return;
    restoreMap(map, panels == MapPanels::Restored, true);
    leaveBattleFor(map);
}
