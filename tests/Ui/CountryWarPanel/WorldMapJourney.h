#pragma once

#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarCity.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/MapPlaces.h"
#include "engine/loop/Director.h"
#include "host/Screen.h"
#include "sample/server/Cities.h"
#include "tests/Ui/DuplicateResultPanel/BattleJourney.h"

#include <algorithm>

/// Journeys on the world map. Nothing there begins or ends by itself.
struct WorldMapJourney : BattleJourney {
    static constexpr int kCapital = 101;

    explicit WorldMapJourney(Account who = Account::Player)
        : BattleJourney(who)
    {
        player().find<sample::Cities>()->life = sample::Life::Still;
    }

    static CountryWarProcessor& war() { return *CountryWarProcessor::sharedCountryWarProcessor(); }
    static CountryWarMap& map() { return *CountryWarMap::getInstance(); }
    static engine::Vec2 cityAt(int cityId) { return findPlace<CityConfig>(cityId).value_or(engine::Vec2()); }

    /// From the home city, until the flight is over.
    void enterMap()
    {
        tap("btn_countrywar");
        waitForControls();
    }
    /// From the home city: he joins the event, asks for a match and enters when the war begins.
    void enterVersusMap()
    {
        tap("node_building_versus");
        tap("btn_cj");
        tap("btn_pp");
        waitUntil([this] { return isShown("btn_jrzc"); });
        tap("btn_jrzc");
        waitForControls();
    }
    void waitForControls()
    {
        waitUntil([this] { return isOpen(kUiCountryWarMainPanel) && map().isStartAnimationOver(); });
    }

    void lookAt(engine::Vec2 place)
    {
        map().setFastMove(place);
        wait(1);
    }
    void lookAway() { lookAt({ map().getWorldSize().width, 0 }); }
    /// The camera is as near to it as the world's edges allow.
    static testing::AssertionResult looksAt(engine::Vec2 place, float tolerance = 30)
    {
        const engine::Size view = map().getViewRect().size, world = map().getWorldSize();
        const engine::Vec2 nearest { std::clamp(place.x, view.width / 2, world.width - view.width / 2),
            std::clamp(place.y, view.height / 2, world.height - view.height / 2) };
        const engine::Vec2 camera = map().getCameraPosition();
        return testing::AssertionResult(camera.distance(nearest) <= tolerance)
            << "the camera is at " << camera.x << ", " << camera.y << ", the place at " << nearest.x << ", "
            << nearest.y;
    }
    /// Things on the map let a finger through to each other: where only this one would hear it, if there is such a
    /// spot.
    static std::optional<engine::Vec2> findLoneSpot(engine::Node* area)
    {
        if (!screen::reach(area).obstacle.empty())
            return std::nullopt;
        const engine::Rect rect = screen::areaOf(area);
        const std::vector<screen::Shown> shown = screen::listShown(map().getRootNode());
        for (const float x : { 0.5f, 0.1f, 0.9f }) {
            for (const float y : { 0.5f, 0.1f, 0.9f }) {
                const engine::Vec2 point = rect.origin + engine::Vec2 { rect.size.width * x, rect.size.height * y };
                if (std::ranges::none_of(shown, [&](const screen::Shown& other) {
                        return other.node != area && screen::isHeard(other.node) && other.area.containsPoint(point);
                    }))
                    return point;
            }
        }
        return std::nullopt;
    }
    /// The finger waits for a spot that is this troop's alone.
    void tapTroop(engine::Node* troop, const char* areaName)
    {
        ASSERT_TRUE(troop);
        lookAt(troop->getPosition());
        engine::Node* area = troop->findByName(areaName);
        for (int second = 0; second < 90; ++second, step(1))
            if (const std::optional<engine::Vec2> spot = findLoneSpot(area))
                return tap(*spot);
        FAIL() << "it never gets out of the crowd";
    }
    void tapPlace(engine::Vec2 place)
    {
        lookAt(place);
        const engine::Rect view = map().getViewRect();
        const engine::Size window = engine::Director::getInstance()->getWindowSize();
        tap((place - view.origin) * (window.width / view.size.width));
    }
    void tapCity(int cityId)
    {
        lookAt(cityAt(cityId));
        tap(map().getCountryWarCityButton(cityId));
    }
    void attackBandits()
    {
        player().give(sample::prop(1008));
        tapPlace(*findPlace<BanditPosConfig>(war().banditPoints.begin()->pointId));
        tap("btn_attack");
        tap("list_item_0,btn_deploy");
        tapText("Fight");
    }
};
