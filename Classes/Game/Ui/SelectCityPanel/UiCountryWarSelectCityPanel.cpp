/*
 * Shows the map on which the player picks the city that sends stores to `destination`, with
 * markers, coloured ways and an arrow towards the destination. `setDestCity` drives it: it stores
 * the destination first, because markers, roads and arrow all depend on it, then loads cities,
 * borders, mini map and roads, and at last refreshes the view. Ways come from `RoadFounder`, whose
 * result lives in the `parent` links of the shared cities. Each new search overwrites the last, so
 * code that reads a way searches from the destination right before. A tap ends in `choose`, which
 * opens the hero formation if nothing stands against it.
 */
#include "Game/Ui/SelectCityPanel/UiCountryWarSelectCityPanel.h"

#include "Game/Framework/MissionType.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/Ui/CountryWarPanel/MarchTexts.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/Ui/HeroDeployPanel/UiHeroDeployPanel.h"
#include "Game/Ui/SelectCityPanel/Kinds.h"
#include "Game/Ui/SelectCityPanel/UiCountryWarCarrayMiniMap.h"
#include "Game/Ui/SelectCityPanel/UiCountryWarSelectCityItem.h"
#include "Game/World/CountryManager.h"
#include "Game/World/MapMessages.h"

#include <cmath>
#include <numbers>

static const RegisterUi<UiCountryWarSelectCityPanel> kRegistration(kUiCountryWarSelectCityPanel);

static constexpr int kNoStoresText = 888, kSameCityText = 890;
static constexpr float kArrowDistance = 300; // from the middle of the view, beyond which the arrow shows
static constexpr size_t kLongestWay = 128;

static bool hasIdleHeroes(int cityId)
{
    return heroBag().getCountryWarHeroCountByCityIdAndState(cityId, kHeroEncamped) > 0;
}

/// Whether any city is reached. The ways stay marked in the graph until the next search.
static bool searchFrom(int cityId)
{
    // Only whether the list is empty matters here. The useful result is the `parent` links that
    // the search leaves on the cities.
    std::vector<City*> reached;
    RoadFounder::findAllConnectCitys(cityId, player().getStageCampSide(), reached);
    return !reached.empty();
}

void UiCountryWarSelectCityPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .sheets = { "ui/countryWar/countryWarSelectCityPanel.plist" } });
}

void UiCountryWarSelectCityPanel::bindMembers()
{
    CityMapPanel::bindMembers();
    // -1 means no destination yet. `choose`, `getWay` and `pointArrow` compare with it or look it
    // up, so it must not survive from an earlier opening.
    destination = -1;
    bindClick("btn_dest_city", [this] { focusCity(destination); });
    bind(imgArrow, "img_dest_arrow");
    bind(imgDestination, "img_dest_icon");
    imgDestination->setLocalZOrder(99'999);
    bindMiniMap(UiCountryWarCarrayMiniMap::kDestinationType);
    hold(pool, keep(EntityCache::create()));
}

void UiCountryWarSelectCityPanel::onShow() { observe(kCityOwnerChanged, &UiCountryWarSelectCityPanel::onRefreshBound); }

void UiCountryWarSelectCityPanel::setDestCity(int cityId)
{
    if (!miniMap)
        return;
    destination = cityId;
    loadCitys();
    onRefreshBound();
    miniMap->loadCity(destination);
    if (const City* city = getCityById(destination))
        scrollView->setInnerContainerPosition(centerMapPositon(city->getPosition()));
    // The dots exist only once `loadCity` has run, so the icon is placed after it.
    if (const engine::Node* dot = miniMap->getCityNode()->getChildByTag(destination))
        imgDestination->setPosition(dot->getPosition());
    createRoads("countryWar/countrywar_select_line.png");
    updateView(); // a map that has not moved has told nobody
    // The marker can be looked up only after `updateView` has handed markers out, and it is null
    // if the destination is out of view.
    if (CityMarker* marker = findMarker(destination))
        static_cast<UiCountryWarSelectCityItem*>(marker)->showSrcFlag();
}

void UiCountryWarSelectCityPanel::onRefreshBound()
{
    // A city that changes hands leaves one camp's land and joins another's, so all borders are
    // redrawn.
    for (int camp = 0; camp < kCampCount; ++camp)
        drawBounds(camp);
}

void UiCountryWarSelectCityPanel::focusCity(int cityId)
{
    const auto percents = aimAt(cityId);
    if (!percents)
        return;
    scrollView->scrollToPercent(*percents, 0.5f);
    // The marker is looked up when the pulse fires, not now: a city far off gets its marker only
    // as the scroll brings it into view. After 0.4 s of the 0.5 s scroll it is normally there.
    const auto pulse = [this, cityId] {
        if (CityMarker* marker = findMarker(cityId))
            marker->playFocusAnimation();
    };
    HelperUtils::performFuntionDelay(scrollView, pulse, 0.4f, 0);
}

// --- Markers

UiCountryWarSelectCityItem* UiCountryWarSelectCityPanel::getFreeCityItem()
{
    // The pool grows when no marker is free, so the caller gets one in either case. The click
    // callback is set once, when a marker is made, and asks the marker for its city at the tap, so
    // it stays right when the marker is reused for another city.
    if (pool->getFreeEntities().empty()) {
        auto* marker = makeComponent<UiCountryWarSelectCityItem>();
        marker->setClickedEvent([this](const CityMarker* tapped) { choose(tapped->getCityId()); });
        pool->addEntity(marker);
        return marker;
    }
    auto* marker = static_cast<UiCountryWarSelectCityItem*>(pool->getFreeEntities().front().get());
    pool->useEntity(marker);
    return marker;
}

void UiCountryWarSelectCityPanel::freeCityItem(CityMarker* marker)
{
    marker->removeFromParent();
    pool->freeEntity(marker);
}

CityMarker* UiCountryWarSelectCityPanel::takeMarker() { return getFreeCityItem(); }

void UiCountryWarSelectCityPanel::bindMarker(CityMarker* marker, const CityConfig& city)
{
    const bool isSource = city.id != destination && countryWar().checkCityResource(city.id);
    // `loadConfig` reads the way from the last search, which may have started elsewhere, for
    // example at the city tapped in `choose`. Cities without stores and the destination itself
    // skip this, as their status does not look at the way.
    if (isSource)
        searchFrom(destination);
    const City* held = getCityById(city.id);
    static_cast<UiCountryWarSelectCityItem*>(marker)->loadConfig(city, held ? held->getStageCamp() : 0, destination);
    // A reused marker may still be playing the tip animation of its former city.
    marker->gotoFrameAndPause(0);
    if (isSource && hasIdleHeroes(city.id))
        marker->playUiAnimation("animation_tips", true);
}

void UiCountryWarSelectCityPanel::updateView()
{
    CityMapPanel::updateView();
    if (getRootNode())
        pointArrow();
}

void UiCountryWarSelectCityPanel::pointArrow()
{
    const City* city = getCityById(destination);
    if (!city)
        return;
    const engine::Rect view = getVisibleRect();
    const engine::Vec2 middle { (view.minX() + view.maxX()) / 2, (view.minY() + view.maxY()) / 2 };
    // The city's place is in world units and the view in map units, hence the scale. The arrow's
    // limit of 300 map units is about 682 in the world.
    const engine::Vec2 way = city->getPosition() * kCityMapScale - middle;
    // With x before y the angle counts clockwise from straight up: a way of (0, 1) gives 0, (1, 0)
    // gives 90 and (0, -1) gives 180.
    imgArrow->setRotation(std::atan2(way.x, way.y) * 180 / std::numbers::pi_v<float>);
    imgArrow->setVisible(way.length() > kArrowDistance);
}

void UiCountryWarSelectCityPanel::choose(int cityId) const
{
    if (cityId == destination)
        return showMessageWarn(kSameCityText);
    // The first search starts at the tapped city, the one inside `getWay` at the destination, and
    // it is the second whose links remain. The order of these checks decides which single message
    // the player sees when several apply.
    if (!searchFrom(cityId) || getWay(cityId).empty())
        return showMessageWarn(kNoRoadText);
    if (!countryWar().checkCityResource(cityId))
        return showMessageWarn(kNoStoresText);
    if (!hasIdleHeroes(cityId))
        return showMessageWarn(kEncampFirstText);
    if (auto* formation
        = openPanel(&UiHeroDeployPanel::bindData, kCarryMission, -1, cityId, 0, cityId, destination, -1))
        formation->setActionButtonMode(UiHeroDeployPanel::kSaveMode);
}

// --- Ways

std::vector<int> UiCountryWarSelectCityPanel::getWay(int cityId) const
{
    const City *from = getCityById(cityId), *to = getCityById(destination);
    if (!from || !to)
        return {};
    // Searching from the destination makes each `parent` point one step nearer to it, so following
    // the links from the source yields the cities in marching order. With roads 8-3-5 and
    // destination 5, city 8 gives {3, 5}; the source itself is not in the list.
    searchFrom(destination);
    std::vector<int> way;
    // The length limit ends the walk even if the links should run in a circle.
    for (const City* city = from->parent; city && way.size() < kLongestWay; city = city->parent) {
        way.push_back(city->id);
        if (city == to)
            break;
    }
    return way;
}

bool UiCountryWarSelectCityPanel::showsRoadThrough(int fortId) const { return !countryWar().checkCityResource(fortId); }

void UiCountryWarSelectCityPanel::updateRoads()
{
    // Each city with stores falls into exactly one of the two passes.
    static constexpr engine::Color kWithoutHeroes { 98, 151, 98, 255 };
    // The ways of cities with heroes come last: a road that is shared ends in their colour.
    for (const bool withHeroes : { false, true })
        for (const CityConfig* city : allConfigs<CityConfig>())
            if (city->id != destination && countryWar().checkCityResource(city->id)
                && hasIdleHeroes(city->id) == withHeroes)
                highlightWay(city->id, withHeroes ? kPureGreen : kWithoutHeroes);
}

void UiCountryWarSelectCityPanel::highlightWay(int sourceCityId, engine::Color color)
{
    // Roads are stored under an ordered pair of cities, so both orders are tried. A road that was
    // not drawn is null and is skipped.
    const auto highlight = [&](int a, int b) {
        for (engine::Node* line : { findRoad(a, b), findRoad(b, a) })
            if (line) {
                line->setColor(color);
                line->setScaleY(2.5f);
            }
    };
    int from = sourceCityId;
    for (const int to : getWay(sourceCityId)) {
        highlight(from, to);
        // A road may run through a fort and be drawn as two stretches. For 8 to 3 by way of fort
        // 12 this colours 12-8 and 12-3 besides the direct line, whichever of them exist.
        const RoadConfig* road = CountryManager::getInstance()->getRoadConfigBetweenCity(from, to);
        if (road && road->fortID > 0) {
            highlight(road->fortID, from);
            highlight(road->fortID, to);
        }
        // The city just reached starts the next stretch: source 8 with the way {3, 5} colours 8-3,
        // then 3-5.
        from = to;
    }
}
