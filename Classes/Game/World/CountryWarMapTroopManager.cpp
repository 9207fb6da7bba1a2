/*
 * Keeps the figures of the hero troops in step with countryWar().marches. A change of view creates
 * the figures that running marches lack, and each frame breate() steps them, drops the marches
 * that are over and frees their figures. Both work with the stored view, and a troop far from it
 * only gathers time until catchUp() turns that into steps.
 */
#include "Game/World/CountryWarMapTroopManager.h"

#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"

// Summed in 64 bits, so that a late start plus a long duration cannot overflow an int.
static int64_t endOf(const MovementGroup& march) { return int64_t { march.startTime } + march.duration; }

CountryWarHeroTroop* CountryWarMapTroopManager::getTroop(int id) const
{
    CountryWarHeroTroop* troop = TroopManager::getTroop(id);
    if (troop)
        troop->catchUp();
    return troop;
}

CountryWarHeroTroop* CountryWarMapTroopManager::createTroop(int id, const MovementGroup& group)
{
    const int stageType = user().getStageType();
    // Only stage types 0 and 1 filter: in stage 1 a march of stage 0 gets no figure, while in
    // stage 2 the march's own stage does not matter.
    if ((stageType == 0 || stageType == 1) && group.stageType != stageType)
        return nullptr;
    if (CountryWarHeroTroop* troop = getTroop(id)) {
        troop->updateTroopData(group, false);
        return troop;
    }
    CountryWarHeroTroop* troop = takeTroop(id);
    troop->setMovementData(group);
    troop->joinTroopLayer();
    troop->active();
    MessageCenter::sharedMessageCenter()->addObserver(
        pool, hearing<S2CMarch>(&CountryWarHeroTroop::onRecvUpdate), kMarchChanged);
    return troop;
}

void CountryWarMapTroopManager::freeAllTroop()
{
    TroopManager::freeAllTroop();
    MessageCenter::sharedMessageCenter()->removeAllObservers(pool);
}

void CountryWarMapTroopManager::updateByView(const engine::Rect& newView)
{
    view = newView;
    const int now = serverNow();
    for (const MovementGroup& march : countryWar().marches) {
        // A march that ends at 100 gets no new figure at 100, but breate() keeps an existing one
        // until 101.
        if (march.movementId < 1 || endOf(march) <= now)
            continue;
        if (CountryWarHeroTroop* troop = getTroop(march.movementId))
            troop->setVisible(view.containsPoint(troop->getPosition()));
        else
            createTroop(march.movementId, march);
    }
}

void CountryWarMapTroopManager::breate(float dt)
{
    const int now = serverNow();
    const int stageType = user().getStageType();
    int walking = 0;
    for (const MovementGroup& march : countryWar().marches) {
        const int id = march.movementId;
        if (id < 1 || march.stageType != stageType)
            continue;
        if (endOf(march) < now) {
            freeTroop(id);
            return countryWar().removeHeroMovementGroup(id); // closes the gap: the others wait for the next frame
        }
        // The lookup of the base class, since the one of this class would catch up at once and
        // undo the saving of passUnseen().
        CountryWarHeroTroop* troop = TroopManager::getTroop(id);
        if (!troop)
            continue;
        ++walking;
        if (!troop->isFifhtIng() && troop->passUnseen(dt, view))
            continue;
        // The steps left out come first, because the test of the view needs the present position.
        troop->catchUp();
        troop->setVisible(view.containsPoint(troop->getPosition()));
        troop->breathe(dt);
    }
    // A new list may have left a troop without its march.
    if (walking != getTroopCount())
        freeTroopsIf(
            [](const CountryWarHeroTroop& troop) { return !countryWar().getMovementGroupById(troop.getTroopID()); });
}
