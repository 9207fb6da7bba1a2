/*
 * Brings the map to a city, resource point, troop or convoy. The focus functions look up a
 * position first; if there is one, the map gets a fast move to it and then a queued command that
 * names the target, otherwise nothing happens.
 */
#include "Game/Ui/CountryWarPanel/MapFocus.h"

#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/World/CountryCommandManager.h"
#include "Game/World/CountryWarCollectTroopManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/MapPlaces.h"

namespace {

enum TroopKind { kBesiegers = 1, kHeroes = CountryWarCommand::kHeroTroop, kConvoy = 4, kGatherers = 6 };

void focus(std::optional<engine::Vec2> place, int type, int id, int kind = 0)
{
    if (!place)
        return;
    CountryWarMap::getInstance()->setFastMove(*place);
    queueMapCommand(type, id, kind);
}

// A troop without a figure has no position to offer, so the call leaves both the map and the
// command queue as they were.
template <class Manager> void focusTroop(int id, TroopKind kind)
{
    if (const engine::Node* troop = Manager::getInstance()->getTroop(id))
        focus(troop->getPosition(), CountryWarCommand::kFocusTroop, id, kind);
}

} // namespace

void queueMapCommand(int type, int param, int param2)
{
    CountryCommandManager::getInstance()->addCommand(CountryWarCommand::create(type, param, param2));
}

void focusCity(int cityId) { focus(findPlace<CityConfig>(cityId), CountryWarCommand::kFocusCity, cityId); }

void focusCityBattle(int cityId)
{
    // The map moves to the city, but the command is one for troops, with -1 in place of a troop
    // id.
    focus(findPlace<CityConfig>(cityId), CountryWarCommand::kFocusTroop, -1, kBesiegers);
}

void focusResourcePoint(int pointId)
{
    // The map knows a point's widget by what lies there now, not by its place.
    const ResourcePoint* point
        = countryWar().resourcePoints.getByIndex(countryWar().getResourcePointIndexByPointId(pointId));
    // The place comes from the config row of pointId, so the map still moves when no resource lies
    // there; the command then carries -1.
    focus(findPlace<ResourcePosConfig>(pointId), CountryWarCommand::kFocusResource, point ? point->resourceId : -1);
}

void focusMarch(int movementId) { focusTroop<CountryWarMapTroopManager>(movementId, kHeroes); }

void focusConvoy(int convoyId)
{
    if (const auto* info = CountryWarConvoyTroopManager::getInstance()->getCountryWarTroopInfo(convoyId))
        focus(info->getTroopPosition(), CountryWarCommand::kFocusTroop, convoyId, kConvoy);
}

/// Those that were on their way before he came to the map have no figure.
void focusGatherers(int movementId)
{
    const GatherMarching* march = countryWar().getGatherMarchingByMoveId(movementId);
    // A march without a figure leads to the point it is heading for. With neither march nor
    // figure, focusTroop finds nothing and the map stays where it is.
    if (march && !CountryWarCollectTroopManager::getInstance()->getTroop(movementId))
        return focusResourcePoint(march->pointId);
    focusTroop<CountryWarCollectTroopManager>(movementId, kGatherers);
}

/// Only those in view have a figure.
void focusEncampment(int encampId)
{
    if (const CountryEncampMain* camp = countryWar().encamps.getById(encampId))
        focusCity(camp->cityId);
}
