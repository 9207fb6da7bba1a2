#include "Game/Framework/GameManager.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "Game/World/MapPlaces.h"
#include "bench/EnteredGame.h"
#include "engine/picture/Texture.h"
#include "sample/server/Cities.h"
#include "sample/server/Player.h"

#include <thread>

using engine::Vec2;

namespace {

constexpr int kFrames = 1200;

CountryWarMap& map() { return *CountryWarMap::getInstance(); }

int countVisibleIn(const char* layer)
{
    const auto& children = map().getRootNode()->findByName(layer)->getChildren();
    return static_cast<int>(std::ranges::count_if(children, [](const auto& child) { return child->isVisible(); }));
}

/// The world map with full lists: 500 marches, 500 convoys and 2,000 camps. The server adds and takes none.
struct CrowdedMap : EnteredGame {
    CrowdedMap()
    {
        setLife(sample::Life::Crowded);
        GameManager::getInstance()->loadStage(kCountryWarStage, kManorStage);
        while (!GameManager::getInstance()->isInStage(kCountryWarStage))
            play(0.1f);
        setLife(sample::Life::Still);
        play(4);
    }
    void setLife(sample::Life life)
    {
        changePlayer([life](sample::Player& player) { player.find<sample::Cities>()->life = life; });
    }
};

// --- A still view. The lists stay full, but most of those in view are sent to the far corner of the world. ---

constexpr int kMarchesInView = 40, kConvoysInView = 30, kCampsInView = 30;
constexpr int kFarCity = 501;

bool isNearView(int cityId)
{
    return widened(map().getViewRect(), 400).containsPoint(findPlace<CityConfig>(cityId).value_or(Vec2()));
}

template <class Movement> void sendFarAway(Movement& movement)
{
    const City* corner = CountryManager::getInstance()->getCityById(kFarCity);
    movement.path[0] = corner->id;
    movement.path[1] = corner->roads[0]->getOtherCity(corner)->id;
    movement.path[2] = 0;
    movement.duration = 3600;
}

void thinOutMarches(int listed)
{
    const engine::Rect view = map().getViewRect();
    std::vector<int> away;
    for (int kept = 0; MovementGroup & march : countryWar().marches) {
        const engine::Node* troop = CountryWarMapTroopManager::getInstance()->getTroop(march.movementId);
        if (troop && view.containsPoint(troop->getPosition()) && kept++ < kMarchesInView)
            continue;
        sendFarAway(march);
        away.push_back(march.movementId);
    }
    for (; countryWar().marches.getCount() > listed; away.pop_back())
        countryWar().removeHeroMovementGroup(away.back());
}

void thinOutConvoys()
{
    CountryWarConvoyTroopManager& troops = *CountryWarConvoyTroopManager::getInstance();
    for (int kept = 0; ConvoyMovement & convoy : countryWar().convoys)
        if (!troops.getTroop(convoy.movementId) || kept++ >= kConvoysInView) {
            sendFarAway(convoy);
            troops.onUpdateMovementInfo(convoy);
        }
}

void thinOutCamps()
{
    auto& far = countryWar().encampsByCity[kFarCity].troops;
    for (int kept = 0; auto& [cityId, city] : countryWar().encampsByCity) {
        if (!isNearView(cityId))
            continue;
        const bool keepsOne = map().getCountryWarCity(cityId) && !city.troops.empty() && kept++ < kCampsInView;
        far.insert(far.end(), city.troops.begin() + keepsOne, city.troops.end());
        city.troops.resize(keepsOne);
    }
}

/// Aims: 0.4 ms, 150 draw calls and no allocation; with 500 marches in the list under 0.1 ms more than with 100.
void stillMap(benchmark::State& state)
{
    CrowdedMap game;
    map().setCameraScale(0.235f);
    map().setCameraPosition({ 3000, 6000 });
    game.play(4);
    thinOutMarches(static_cast<int>(state.range()));
    thinOutConvoys();
    thinOutCamps();
    map().buildTroop();
    map().refreshMapData();
    game.play(3);
    state.counters["cities"] = countVisibleIn("map_cities");
    state.counters["troops"]
        = countVisibleIn("map_troops") + CountryWarTocampTroopManager::getInstance()->getTroopCount();
    measureFrames(state);
}
BENCHMARK(stillMap)->Arg(100)->Arg(500)->Iterations(kFrames)->Unit(benchmark::kMicrosecond);

// --- Sliding ---

/// To the far side of the world and back, in flicks at full speed with rests between them, in which points and tiles
/// come. The argument is the scale in percent. Aims: 0.8 ms in the median, none above 4 ms, pictures under 160 MB and
/// 65 MB in the city afterwards.
void slidingMap(benchmark::State& state)
{
    static constexpr int kFlickFrames = 45, kRestFrames = 45;
    CrowdedMap game;
    map().setCameraScale(static_cast<float>(state.range()) / 100);
    std::vector<double> sliding;
    double longest = 0;
    size_t mostBytes = 0;
    for (auto _ : state)
        for (const Vec2 way : { Vec2 { 1, -0.6f }, Vec2 { -1, 0.3f } })
            for (float before = -1; std::exchange(before, map().getCameraPosition().x) != map().getCameraPosition().x;)
                for (int frame = 0; frame < kFlickFrames + kRestFrames; ++frame) {
                    if (frame < kFlickFrames)
                        map().setSpeed(way * 1e6f);
                    const bool isSliding = map().getSpeed() != Vec2();
                    const double took = timeFrame();
                    if (isSliding)
                        sliding.push_back(took);
                    longest = std::max(longest, took);
                    mostBytes = std::max(mostBytes, engine::textures::getBytes());
                }
    std::ranges::sort(sliding);
    state.counters["median"] = sliding[sliding.size() / 2];
    state.counters["longest"] = longest;
    game.goToStage(kManorStage);
    const auto inBytes
        = [](size_t bytes) { return benchmark::Counter(static_cast<double>(bytes), {}, benchmark::Counter::kIs1024); };
    state.counters["textureBytes"] = inBytes(mostBytes);
    state.counters["cityTextureBytes"] = inBytes(engine::textures::getBytes());
}
BENCHMARK(slidingMap)->Arg(35)->Arg(80)->Iterations(1)->Unit(benchmark::kMillisecond);

// --- The front ---

/// What the main thread does for it: the holes and the upload. Aim: under 2 ms.
void refreshFog(benchmark::State& state)
{
    const CrowdedMap game;
    for (auto _ : state)
        for (map().refreshFogAync(); !map().isFogSettled(); std::this_thread::sleep_for(std::chrono::milliseconds(20)))
            map().breathe(0);
}
BENCHMARK(refreshFog)->Iterations(20)->Unit(benchmark::kMicrosecond);

/// Border, arrows and the mini map's territories.
void cityChangesHands(benchmark::State& state)
{
    const CrowdedMap game;
    const int cityId = sample::Land::get().getFront(1).enemyCity;
    int turn = 0;
    for (auto _ : state)
        CountryManager::getInstance()->updateCityInfo(cityId, 1 + turn++ % 2, 0);
}
BENCHMARK(cityChangesHands)->Iterations(50)->Unit(benchmark::kMicrosecond);

} // namespace
