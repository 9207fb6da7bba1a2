/*
 * Plays the idle life of a camped troop: a figure and its plate that stand at a city, walk between
 * two spots, work and plant a flag. The record must be set before active(), which borrows the
 * plate, chooses the spots and starts the first state. From then on breathe() draws a new state
 * whenever the time of the last one is over, and destroy() hands the plate back to the manager.
 */
#include "Game/World/CountryWarTocampTroop.h"

#include "Game/Data/Figure.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/CountryWarPanel/UiTocampTroopInfoComponent.h"
#include "Game/World/CountryWarMap.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "Game/World/MapPlaces.h"
#include "engine/action/Action.h"

#include <cmath>
#include <numbers>

using engine::Vec2;

static constexpr int kWalkSeconds = 2;

CountryWarTocampTroop* CountryWarTocampTroop::create()
{
    auto* troop = engine::make<CountryWarTocampTroop>();
    troop->setScale(3);
    return troop;
}

// --- Its life ---

void CountryWarTocampTroop::active()
{
    static constexpr int kCampAnimation = 128;
    needRemove = false;
    matchEncampId = -1;
    plate = CountryWarTocampTroopManager::getInstance()->getTocampTroopInfo();
    refresh();
    if (CountryWarMap* map = CountryWarMap::getInstance()) {
        map->addTocampTroop(this);
        map->addTocampTroopInfo(plate);
    }
    if (takeAnimation(kCampAnimation, isOwnStageCamp(encamp.camp) ? "self_move_0" : "enemy_move_0")) {
        animation->setSpeed(0.1f);
        bindTouchArea("layout_touch", [this] { askForList(); });
    }
    chooseSpots();
    for (engine::Node* node : std::initializer_list<engine::Node*> { this, plate }) {
        node->setPosition(campSpot);
        // What stands lower on the map is drawn in front: y 300 gives 99700, y 500 gives 99500.
        // The plate shares the order of its figure.
        node->setLocalZOrder(static_cast<int>(100'000 - campSpot.y));
    }
    changeState();
}

/// The constant of the client that tells how far from a city's centre troops work; the next one, where they camp.
static int workRadiusConstant(int cityType)
{
    // City type 1 works by constant 30 and camps by 31. A type outside the table takes 36 and 37.
    static constexpr int kConstants[] = { 34, 30, 32, 34 };
    return cityType >= 0 && cityType < std::ssize(kConstants) ? kConstants[cityType] : 36;
}

void CountryWarTocampTroop::chooseSpots()
{
    const auto* city = findConfig<CityConfig>(encamp.cityId);
    // Without a config the spots keep their old values; the manager's createTroop() looks for the
    // config before it takes a figure.
    if (!city)
        return;
    // One angle serves both spots, so they lie on the same ray from the centre and the troop walks
    // straight towards the city or away from it.
    const float angle = static_cast<float>(HelperUtils::Random(0, 360)) * std::numbers::pi_v<float> / 180;
    cityCentre = placeOf(*city);
    const auto spotAt = [&](int constant) {
        // Each spot draws its own shift of up to 10, so troops of one city do not stand on an
        // exact circle.
        const int radius = Figure::getInstance()->getClientInitValue(constant) + HelperUtils::Random(-10, 10);
        return cityCentre + Vec2 { std::cos(angle), std::sin(angle) } * static_cast<float>(radius);
    };
    campSpot = spotAt(workRadiusConstant(city->cityType) + 1);
    workSpot = spotAt(workRadiusConstant(city->cityType));
}

void CountryWarTocampTroop::refresh()
{
    if (plate)
        plate->bindData(encamp);
}

void CountryWarTocampTroop::setVisible(bool visible)
{
    TroopFigure::setVisible(visible);
    if (plate)
        plate->setVisible(visible);
}

void CountryWarTocampTroop::breathe(float)
{
    // A hidden troop draws no new state. Its end time simply passes, and the next breath after it
    // is shown makes the change.
    if (!isVisible() || encamp.encampId < 1)
        return;
    const bool isInBattle = encamp.battleState >= 1 && encamp.battleState <= 5;
    plate->showFightAnim(isInBattle);
    // The end second itself still belongs to the state: a walk begun at 100 ends at 102 and is
    // followed at 103, when its move of two seconds is over. During a battle the present state
    // stays.
    if (!isInBattle && stateEndTime != 0 && serverNow() > stateEndTime)
        changeState();
}

void CountryWarTocampTroop::destroy()
{
    encamp = {};
    stopAllActions();
    leaveMap();
    // The exchange clears the pointer first, so a second destroy() cannot hand the same plate back
    // again.
    if (plate)
        CountryWarTocampTroopManager::getInstance()->freeTroopInfo(std::exchange(plate, nullptr));
}

void CountryWarTocampTroop::askForList() const
{
    countryWar().encampViewSide = isOwnStageCamp(encamp.camp) ? 1 : 2;
    countryWar().requestCityEncamps(encamp.cityId);
}

// --- What it does meanwhile. Straight above or below its aim it keeps the clip that it has. ---

void CountryWarTocampTroop::changeState()
{
    int seconds = kWalkSeconds;
    // The draw ignores the last state, so one may repeat or follow out of order.
    switch (static_cast<State>(HelperUtils::Random(kPlantFlag, kWalkBack))) {
    case kPlantFlag:
        seconds = HelperUtils::Random(7, 13);
        plantFlag();
        break;
    case kWalkOut:
        walk(campSpot, workSpot);
        break;
    case kWork:
        seconds = HelperUtils::Random(40, 60);
        work();
        break;
    case kWalkBack:
        walk(workSpot, campSpot);
        break;
    }
    stateEndTime = serverNow() + seconds;
}

void CountryWarTocampTroop::plantFlag()
{
    // The row is chosen by up or down, the column by right or left. A camp to the lower left of
    // the centre looks up and right and plays flag_1; one to the upper right plays flag_3.
    static constexpr std::string_view kClips[2][2] = { { "flag_1", "flag_4" }, { "flag_2", "flag_3" } };
    if (const Vec2 aim = cityCentre - campSpot; aim.x != 0)
        playAsSide(kClips[aim.y < 0][aim.x < 0]);
}

void CountryWarTocampTroop::walk(Vec2 from, Vec2 to)
{
    static constexpr std::string_view kClips[2][2] = { { "move_0", "move_1" }, { "move_2", "move_3" } };
    if (const Vec2 aim = to - from; aim.x != 0)
        playAsSide(kClips[aim.y < 0][aim.x < 0]);
    // Here `from` has no part: it only chose the clip, and the move starts where the node stands.
    // Old actions are stopped so that two moves do not pull at one node, and both nodes get the
    // same move so that the plate stays with its figure.
    for (engine::Node* node : std::initializer_list<engine::Node*> { this, plate }) {
        node->stopAllActions();
        node->runAction(engine::moveTo(kWalkSeconds, to));
    }
}

void CountryWarTocampTroop::work()
{
    static constexpr std::string_view kClips[2][2] = { { "destroy_right", "destroy_left" }, { "build_1", "build_2" } };
    const CountryCity* city = countryWar().getCountryCityByCityId(encamp.cityId);
    // A city without a record counts as held by camp 0. The troop builds in a city of its own camp
    // and destroys in another.
    const bool isAtHome = (city ? city->holderCamp : 0) == encamp.camp;
    // Only left and right matter here: at home, with the spot to the right of the centre, the clip
    // is build_2.
    if (const float aim = cityCentre.x - workSpot.x; aim != 0)
        playAsSide(kClips[isAtHome][aim < 0]);
}

void CountryWarTocampTroop::playAsSide(std::string_view clip)
{
    // For the own side move_1 becomes self_move_1, otherwise enemy_move_1.
    animationName = isOwnStageCamp(encamp.camp) ? "self_" : "enemy_";
    playAnimationLoop(animationName += clip);
}
