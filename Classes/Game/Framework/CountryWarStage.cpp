/*
 * Runs the two maps of the country war code and registers three stages, the third reusing the
 * first. Each stage preloads its layout, asks the server for its cities, opens the map on start
 * and then moves the troops every frame until onEnd closes it. The troop managers, the map and the
 * city cache are shared, so a stage type, 0 or 1, tells them which map is shown.
 */
#include "Game/Framework/CountryWarStage.h"

#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/VersusProcessor.h"
#include "Game/World/CountryWarBarbarianTroopManager.h"
#include "Game/World/CountryWarCityCache.h"
#include "Game/World/CountryWarCollectTroopManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "engine/layout/LayoutFile.h"

static constexpr const char* kWorldLayout = "ui/countryWar/countryWarMap.csb";
static constexpr const char* kVersusLayout = "ui/countryWar/countryWarVersusMap.csb";

static void breatheTroops(float dt)
{
    CountryWarMapTroopManager::getInstance()->breate(dt);
    CountryWarConvoyTroopManager::getInstance()->breate(dt);
    CountryWarBarbarianTroopManager::getInstance()->breate(dt);
    CountryWarCollectTroopManager::getInstance()->breate(dt);
    CountryWarTocampTroopManager::getInstance()->breate(dt);
}

static void showCitiesOf(int stageType)
{
    // Map and cache each keep their own copy of the type, so both are set together, before
    // openMap.
    CountryWarMap::getInstance()->setStageType(stageType);
    CountryWarCityCache::getInstance()->stageType = stageType;
}

// --- The country war ---

void CountryWarStage::startPreload()
{
    static constexpr int kMapAnimation = 79;
    AnimationManager::getInstance()->preLoadAnimationImage(kMapAnimation);
    decodeSheetsAhead();
    engine::preloadLayout(kWorldLayout);
    setStageType(0);
    MapStage::startPreload();
}

void CountryWarStage::requestCities() { countryWar().requestCityList(); }

void CountryWarStage::onStart(const void*, int, int)
{
    loadSheets();
    showCitiesOf(0);
    openMap(kWorldLayout);
}

void CountryWarStage::breathe(float dt)
{
    // New troops are checked just in the frames where breatheMap returns a positive time, and with
    // that time; the troops themselves move with dt in every frame.
    if (const float elapsed = breatheMap(dt); elapsed > 0) {
        CountryWarConvoyTroopManager::getInstance()->checkFreeOrCreateTroops(elapsed);
        CountryWarBarbarianTroopManager::getInstance()->checkFreeOrCreateTroops(elapsed);
    }
    breatheTroops(dt);
}

void CountryWarStage::onEnd()
{
    unloadSheets();
    closeMap();
}

static const RegisterStage<CountryWarStage> kCountryWar(kCountryWarStage);

// --- The versus event ---

void VersusStage::startPreload()
{
    // Both maps request their cities through the same processor, so it is emptied before this one
    // asks for its own.
    countryWar().clearData();
    engine::preloadLayout(kVersusLayout);
    setStageType(1);
    MapStage::startPreload();
    // Just on the way from the home city is role.camp still the player's own. Saving it again
    // after a battle begun here would put the event's camp into savedCamp, and the real one would
    // be lost.
    if (GameManager::getInstance()->getPrevStage() != kManorStage)
        return;
    player().savedCamp = player().role.camp; // the home city puts it back
    player().role.camp = versus().getSelfCamp();
}

void VersusStage::requestCities() { countryWar().requestVersusEnter(); }

void VersusStage::onStart(const void*, int, int)
{
    showCitiesOf(1);
    openMap(kVersusLayout);
}

void VersusStage::breathe(float dt)
{
    breatheMap(dt);
    breatheTroops(dt);
}

void VersusStage::onEnd() { closeMap(); }

static const RegisterStage<VersusStage> kVersus(kVersusStage);

// --- The hegemony ---

static const RegisterStage<HegemonyStage> kHegemony(kHegemonyStage);
