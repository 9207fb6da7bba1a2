/*
 * Decides which camped troops have a figure at the moment. The camera's messages fill the list of
 * cities in view, and breate() adds figures for those cities and frees the marked ones, each by
 * its own timer. When a city leaves the view its figures go too. A panel over the map halts all of
 * breate(), while the figures are hidden, or freed if there are many.
 */
#include "Game/World/CountryWarTocampTroopManager.h"

#include "Game/Data/Figure.h"
#include "Game/Framework/UiManager.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/CountryWarPanel/UiTocampTroopInfoComponent.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/MapPlaces.h"

static constexpr int kFirstFort = 1000; // cities from here on keep their troops wherever the camera goes

CountryWarTocampTroopManager::CountryWarTocampTroopManager()
{
    static constexpr int kCreationFrames = 19, kRemovalFrames = 22; // constants of the client
    // Sixtieths of a second become seconds, and creation takes a fifth of that: a value of 30
    // gives 0.1 s here, but 0.5 s for the removal.
    creation.interval = static_cast<float>(Figure::getInstance()->getClientInitValue(kCreationFrames)) / 60 * 0.2f;
    removal.interval = static_cast<float>(Figure::getInstance()->getClientInitValue(kRemovalFrames)) / 60;
}

// --- Figures and plates ---

CountryWarTocampTroop* CountryWarTocampTroopManager::createTroop(int id, const CountryEncampMain& record)
{
    if (!findConfig<CityConfig>(record.cityId) || !isInView(record.cityId))
        return nullptr;
    // The figure that is kept does not take over the new record.
    if (CountryWarTocampTroop* troop = getTroop(id); troop && !troop->getNeedRemove())
        return troop;
    freeTroop(id); // that of a camp which has gone, and may have been elsewhere
    CountryWarTocampTroop* troop = takeTroop(id);
    // Before active(), which reads the camp and the city from the record.
    troop->setMovementData(record);
    troop->active();
    checkDevelopBattle(troop);
    return troop;
}

void CountryWarTocampTroopManager::freeTroopsInCity(int cityId)
{
    freeTroopsIf([cityId](const CountryWarTocampTroop& troop) { return troop.getCityId() == cityId; });
}

void CountryWarTocampTroopManager::freeAllTroop()
{
    // The figures go first, since destroy() of a figure returns its plate to this cache.
    TroopManager::freeAllTroop();
    plates->removeAllEntities(); // each has a texture of its own, which must not outlast the map
}

UiTocampTroopInfoComponent* CountryWarTocampTroopManager::getTocampTroopInfo()
{
    return takeFrom(*plates, &UiTocampTroopInfoComponent::create);
}

void CountryWarTocampTroopManager::freeTroopInfo(UiTocampTroopInfoComponent* plate)
{
    // The plate will serve another troop, which must not begin with the fight of this one.
    plate->showFightAnim(false);
    plate->destroy();
    plates->freeEntity(plate);
}

// --- Time ---

bool CountryWarTocampTroopManager::Timer::advance(float dt)
{
    passed += dt;
    if (passed <= interval)
        return false;
    // The excess is dropped: with an interval of 0.1 and frames of 0.06 it fires on every second
    // frame and starts again from 0, not from 0.02.
    passed = 0;
    return true;
}

void CountryWarTocampTroopManager::breate(float dt)
{
    // The timers stand still as well, so no round of creation or removal piles up behind a panel.
    if (!UiManager::getInstance()->isUiStackEmpty())
        return;
    forEachTroop([dt](CountryWarTocampTroop& troop) { troop.breathe(dt); });
    if (creation.advance(dt))
        checkCreateTroops(dt);
    if (removal.advance(dt))
        checkRemoveTroops(dt);
}

void CountryWarTocampTroopManager::checkCreateTroops(float)
{
    const CountryWarMap* map = CountryWarMap::getInstance();
    if (!UiManager::getInstance()->isUiStackEmpty() || !map || !map->isStartAnimationOver())
        return;
    for (const int cityId : citiesInView) {
        const auto city = countryWar().encampsByCity.find(cityId);
        if (city == countryWar().encampsByCity.end())
            continue;
        // One record for each city and round, so a city with five camps needs five rounds. A
        // figure marked for removal still counts as created, and its camp waits here until that
        // one is freed.
        const auto next = std::ranges::find_if(
            city->second.troops, [this](const CountryEncampMain& record) { return !isTroopCreated(record.encampId); });
        if (next != city->second.troops.end())
            createTroop(next->encampId, *next);
    }
}

void CountryWarTocampTroopManager::checkRemoveTroops(float)
{
    freeTroopsIf([](const CountryWarTocampTroop& troop) { return troop.getNeedRemove(); });
}

// --- The view ---

bool CountryWarTocampTroopManager::isInView(int cityId) const
{
    return std::ranges::find(citiesInView, cityId) != citiesInView.end();
}

void CountryWarTocampTroopManager::updateByView(const engine::Rect& newView)
{
    static constexpr float kMargin = 400;
    view = newView;
    // This only takes cities off the list; onRecvNewCityInCamera() puts them on. With the right
    // edge of the view at 1000 a city at x 1300 stays and one at 1500 goes, together with its
    // figures. Cities without a place or a record stay too.
    std::erase_if(citiesInView, [this, near = widened(view, kMargin)](int cityId) {
        const auto place = findPlace<CityConfig>(cityId);
        if (cityId >= kFirstFort || !place || near.containsPoint(*place)
            || !countryWar().getCountryCityByCityId(cityId))
            return false;
        freeTroopsInCity(cityId);
        return true;
    });
}

void CountryWarTocampTroopManager::onRecvNewCityInCamera(int cityId)
{
    // A city listed twice would get two figures in each round.
    if (!isInView(cityId))
        citiesInView.push_back(cityId);
}

void CountryWarTocampTroopManager::onRecvNewCityOutCamera(int cityId)
{
    if (cityId >= kFirstFort)
        return;
    std::erase(citiesInView, cityId);
    freeTroopsInCity(cityId);
}

void CountryWarTocampTroopManager::onUiStackFill()
{
    static constexpr int kTooManyToKeep = 100;
    // The base version is called on purpose: it leaves the cache of plates filled for the figures
    // that come back later, city by city.
    if (getTroopCount() >= kTooManyToKeep)
        TroopManager::freeAllTroop();
    else
        forEachTroop([](CountryWarTocampTroop& troop) { troop.setVisible(false); });
}

void CountryWarTocampTroopManager::onUiStackEmpty()
{
    forEachTroop([](CountryWarTocampTroop& troop) {
        // Marked figures stay hidden until the removal timer frees them.
        if (!troop.getNeedRemove())
            troop.setVisible(true);
    });
}
