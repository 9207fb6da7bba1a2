/*
 * Holds what stages with a city map have in common: the preload that waits for the city list, and
 * the opening, stepping and closing of the map. A subclass supplies the request for its cities.
 * Closing the map stores its position and puts the panels away; the next opening restores either
 * of them only if its flag was set in between.
 */
#include "Game/Framework/MapStage.h"

#include "Game/Data/Figure.h"
#include "Game/Framework/AnimationManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ResourceManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMainPanel.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMap.h"

static constexpr const char* kSheets[] = {
    "ui/countryWar/countryWraMap2_1.plist",
    "ui/countryWar/countryWraMap2_2.plist",
    "ui/countryWar/countryWraMap2_3.plist",
    "ui/countryWar/countryWraMap2_4.plist",
};

void MapStage::setStageType(int type)
{
    user().setStageType(type);
    player().setStageType(type);
    countryWar().setStageType(type);
    CountryManager::getInstance()->setStageType(type);
}

void MapStage::decodeSheetsAhead()
{
    for (const char* sheet : kSheets)
        ResourceManager::decodeAhead(sheet);
}

void MapStage::loadSheets()
{
    for (const char* sheet : kSheets)
        ResourceManager::getInstance()->loadImage(sheet, false);
}

void MapStage::unloadSheets()
{
    for (const char* sheet : kSheets)
        ResourceManager::getInstance()->unLoadImage(sheet);
}

void MapStage::startPreload()
{
    requestCities();
    // The stage object can be started more than once. Without this reset a second visit would find
    // the flag still true and go on before its own list had arrived.
    preloadReady = false;
    MessageCenter::sharedMessageCenter()->addObserver(this, &MapStage::onRecieveCityList, kCityListArrived);
    CountryManager::getInstance()->initialize();
}

void MapStage::resumePreload()
{
    if (!preloadReady)
        requestCities();
}

void MapStage::openMap(const char* layout)
{
    static constexpr int kRefreshRate = 10; // a constant of the client
    // The configured number is divided by 60 to give seconds: 600 becomes 10.
    refreshInterval = static_cast<float>(Figure::getInstance()->getClientInitValue(kRefreshRate)) / 60;
    lastTime = serverNow();
    user().setIsCaptureWaitingProtect(false);
    user().setIsCaptureProtect(false);
    CountryWarMap& map = *CountryWarMap::getInstance();
    map.load(layout);
    // Drops both flags, so a map entered from the city opens without old panels and with its
    // stored position cleared.
    if (GameManager::getInstance()->getPrevStage() == kManorStage) // what was left last is the home city's
        revertStack = revertPosition = false;
    // The exchange uses the flag up, so one request to restore the position serves one opening.
    // The panels below work the same way.
    if (std::exchange(revertPosition, false))
        map.revertPositionInfo();
    else
        map.clearPositionInfo();
    UiManager::getInstance()->openUi(kUiCountryWarMainPanel);
    if (std::exchange(revertStack, false))
        UiManager::getInstance()->revertStack();
    GameManager::getInstance()->playCountryBGM();
}

float MapStage::breatheMap(float dt)
{
    const int now = serverNow();
    // The exchange stores the present time and yields that of the last frame. Server time is in
    // whole seconds and can jump by 1 between two frames, hence the margin of 2. With dt 0.02, a
    // step from 100 to 102 passes as normal, while 100 to 103 counts as away.
    const bool wasAway = static_cast<float>(now - std::exchange(lastTime, now)) > dt + 2; // in the background
    if (auto* controls = wasAway ? findOpenPanel<UiCountryWarMainPanel>(kUiCountryWarMainPanel) : nullptr)
        controls->renewMap(); // its troops walk by the frames, and are drawn anew where they are by now
    CountryWarMap::getInstance()->breathe(dt);
    sinceRefresh += dt;
    // Hands out the time really gathered, not the interval: with an interval of 2 and a sum of
    // 2.01 the caller gets 2.01, and the sum starts again from 0.
    return sinceRefresh > refreshInterval ? std::exchange(sinceRefresh, 0.f) : 0;
}

void MapStage::closeMap()
{
    MessageCenter::sharedMessageCenter()->removeAllObservers(this);
    // The position has to be stored while the map is still loaded; openMap later restores or
    // clears it.
    CountryWarMap::getInstance()->cachePositionInfo();
    CountryWarMap::getInstance()->unload();
    AnimationManager::getInstance()->destroy();
    UiManager::getInstance()->clearStack(true);
    MessageCenter::sharedMessageCenter()->dumpAllObservers();
    ResourceManager::getInstance()->cleanup();
}
