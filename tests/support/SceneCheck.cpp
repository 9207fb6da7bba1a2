/*
 * Walks over the figures of the battle board and of the country war map and gathers a line for
 * each contradiction. The board is checked only in the battle stage, the map only while it has a
 * root node, so elsewhere the result is empty. Both checks keep the numbers they have seen, and
 * the map's figures are also looked up in the records of the protocol side.
 */
#include "tests/support/SceneCheck.h"

#include "Game/Battle/Soldier.h"
#include "Game/Battle/TroopContainer.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/World/CountryWarCollectTroop.h"
#include "Game/World/CountryWarConvoyTroop.h"
#include "Game/World/CountryWarHeroTroop.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/CountryWarTocampTroop.h"

#include <set>

using Findings = std::vector<std::string>;

static void checkBoard(Findings& findings)
{
    std::set<int> seen;
    TroopContainer::sharedTroopContainer()->findUsed([&](const Troop& troop) {
        const std::string name = "troop " + std::to_string(troop.troopId);
        if (!seen.insert(troop.troopId).second)
            findings.push_back(name + " stands on the board twice");
        bool hasSoldiers = false;
        troop.forEachSoldier(
            [&](const Soldier& one) { hasSoldiers = hasSoldiers || (one.isRunning() && !one.isFallen()); });
        // A troop that still has life and is not dead needs at least one soldier who runs and has
        // not fallen.
        if (!hasSoldiers && troop.life > 0 && !troop.isDeath())
            findings.push_back(name + " lives without soldiers");
        // Nothing is ever picked: the search serves only to visit the troops.
        return false;
    });
}

template <class Figure, class Records>
static void checkFigures(Findings& findings, const std::string& kind, const char* layer, const Records& records)
{
    // Fresh for each kind, so a march and a convoy may bear the same number.
    std::set<int> seen;
    for (const auto& node : CountryWarMap::getInstance()->getRootNode()->findByName(layer)->getChildren()) {
        const auto* figure = dynamic_cast<const Figure*>(node.get());
        if (!figure || !figure->isVisibleInTree()) // below a window, those that have gone wait for their removal
            continue;
        const std::string name = kind + " " + std::to_string(figure->getTroopID());
        if (!seen.insert(figure->getTroopID()).second)
            findings.push_back(name + " stands on the map twice");
        if (!records.getById(figure->getTroopID()))
            findings.push_back(name + " stands on the map, but there is none");
    }
}

Findings checkScene()
{
    Findings findings;
    if (GameManager::getInstance()->isInStage(kBattleStage))
        checkBoard(findings);
    if (const CountryWarMap* map = CountryWarMap::getInstance(); map && map->getRootNode()) {
        const CountryWarProcessor& war = countryWar();
        checkFigures<CountryWarHeroTroop>(findings, "march", "map_troops", war.marches);
        checkFigures<CountryWarConvoyTroop>(findings, "convoy", "map_troops", war.convoys);
        // Three kinds share one layer; the cast to Figure keeps each call to its own.
        checkFigures<CountryWarCollectTroop>(findings, "gathering", "map_troops", war.gatherMarches);
        checkFigures<CountryWarTocampTroop>(findings, "camp", "map_encamps", war.encamps);
    }
    return findings;
}
