/*
 * Puts a test on the running map stage. The constructor sets the player's camp and capital first;
 * start() then preloads the stage, refills the war's city list from the config tables and starts
 * the stage, while arrive() also waits out the opening flight. The helpers go through the
 * singletons, so a test changes the very data that the map reads.
 */
#pragma once

#include "Game/Framework/GameManager.h"
#include "Game/Framework/MapStage.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/MapPlaces.h"
#include "tests/support/UiTest.h"

inline constexpr int kCapital = 101;
inline constexpr int kFarCity = 501;

/// The real stage on the sample's tables, for a player of camp 1; every city is with the camp that starts with it.
struct MapFixture : UiTest {
    MapFixture()
    {
        PlayerProcessor::sharedPlayerProcessor()->role.camp = 1;
        PlayerProcessor::sharedPlayerProcessor()->attributes.capitalCityId = kCapital;
    }
    static CountryWarProcessor& war() { return *CountryWarProcessor::sharedCountryWarProcessor(); }
    static CountryWarMap& map() { return *CountryWarMap::getInstance(); }
    // The search result is used unchecked, so the id must be in the city table.
    static engine::Vec2 cityAt(int cityId) { return *findPlace<CityConfig>(cityId); }
    static int countIn(const char* layer) { return map().getRootNode()->findByName(layer)->countChildren(); }

    void start(int stageId = kCountryWarStage, bool returning = false)
    {
        auto* stage = static_cast<MapStage*>(GameManager::getInstance()->getStage(stageId));
        stage->setRevertStack(false, returning);
        stage->startPreload();
        // Cleared first, so that a second start in one test does not list the cities twice.
        war().cities.clear();
        // A city whose config has no camp gets holder 0, any other the value of its area.
        for (const CityConfig* city : allConfigs<CityConfig>())
            war().cities.append({ .cityId = city->id,
                .cityKind = city->cityType,
                .holderCamp = city->camp > 0 ? city->area : 0,
                .defenseRatio = 1 });
        GameManager::getInstance()->startStage(stageId);
    }
    void arrive()
    {
        start();
        step(2.1);
    }
};
