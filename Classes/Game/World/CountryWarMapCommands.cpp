// What the world map does for the commands that screens have queued.

#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarCity.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarResource.h"
#include "Game/World/CountryCommandManager.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/CountryWarMapTroop.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/MapMessages.h"

// Carries out queued commands on the map's widgets. handleCommands takes at most one command per
// call, hands it to carryOut and only then removes it from the queue, so a burst is spread over
// several calls. carryOut finds the widget or troop by the command's parameter and does nothing if
// it is not there. The hero counts are the exception: their message is posted once after the whole
// list of cities, not once per city.
static void refreshHeroCounts(const std::vector<UiCountryWarCity*>& cities)
{
    for (UiCountryWarCity* city : cities) {
        city->refreshHeroState();
        city->buildCache();
    }
    post(kCityWidgetsRefreshed);
}

/// It is a target whatever the officials say.
static bool isLostCapital(const UiCountryWarCity* city)
{
    const CountryManager& graph = *CountryManager::getInstance();
    return graph.isCaptitalCity(city->getTag()) && graph.isCapitalLose();
}

void CountryWarMap::handleCommands()
{
    CountryCommandManager& queue = *CountryCommandManager::getInstance();
    if (const engine::RefPtr<CountryWarCommand> command = queue.tryGetCommand()) {
        carryOut(*command);
        queue.removeCommand(command);
    }
}

void CountryWarMap::carryOut(const CountryWarCommand& command)
{
    // Looked up for every type, though the parameter may be the id of a resource or a troop. Only
    // the cases about a city may use it.
    UiCountryWarCity* const city = getCountryWarCity(command.param); // of those that are about one
    switch (command.type) {
    case CountryWarCommand::kFocusCity:
        if (city)
            city->showFocusEffect();
        break;
    case CountryWarCommand::kFocusResource:
        if (UiCountryWarResource* point = getCoutnryResPointById(command.param))
            point->showFocusEffect();
        break;
    case CountryWarCommand::kRefreshAllHeroCounts:
        refreshHeroCounts(getCountryWarCities());
        break;
    case CountryWarCommand::kRefreshHeroCount:
        if (city)
            refreshHeroCounts({ city });
        break;
    case CountryWarCommand::kClearStrategyTargets:
        for (UiCountryWarCity* each : getCountryWarCities())
            if (!isLostCapital(each))
                each->hideTargetEffect();
        break;
    case CountryWarCommand::kShowStrategyTarget:
        // Marks are only added here; those of earlier targets stay until kClearStrategyTargets. If
        // the city is not found, only a lost capital is marked.
        for (UiCountryWarCity* each : getCountryWarCities())
            if (each == city || isLostCapital(each))
                each->showStrategyTargetEffect();
        break;
    case CountryWarCommand::kRefreshCity:
        // Needs both the widget and its record. The data is set first, so that the target is
        // worked out after it.
        if (const CountryCity* record = countryWar().cities.getById(command.param); city && record) {
            city->setCityData(*record);
            city->updateStrategyTarget();
        }
        break;
    case CountryWarCommand::kFocusTroop:
        // The troop is shown only if the second parameter says that the id means a hero's troop.
        if (CountryWarMapTroop* troop = CountryWarMapTroopManager::getInstance()->getTroop(command.param);
            troop && command.param2 == CountryWarCommand::kHeroTroop)
            troop->showFocusEffect();
        break;
    // An unknown type has no effect, but handleCommands still removes it, so it cannot block the
    // queue.
    default:
        break;
    }
}
