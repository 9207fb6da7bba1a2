/*
 * Draws a scrollable map of cities and roads and keeps markers just for the cities near the view.
 * loadCitys stores the cities by their scaled position, and updateView compares that store with
 * the visible rectangle, giving back markers that left and taking markers for cities that came in.
 * Scrolling moves the mini map's camera and then updates the markers. World positions are
 * multiplied by kCityMapScale before they are used on the layers, so the keys of the city and
 * marker maps are in map units.
 */
#include "Game/Ui/SelectCityPanel/CityMapPanel.h"

#include "Game/Framework/CallCopy.h"
#include "Game/Ui/CountryWarCityPanel/CityWords.h"
#include "Game/Ui/CountryWarPanel/MapOverview.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/SelectCityPanel/UiCountryWarCarrayMiniMap.h"
#include "Game/World/CountryManager.h"
#include "Game/World/MapPlaces.h"
#include "engine/action/Action.h"
#include "engine/loop/Director.h"

#include <cmath>

static constexpr float kViewMargin = 100;
static constexpr int kFrontZ = 9'999'999;

// The sign is dropped because scroll offsets are zero or negative. A whole of 0, as when the map
// is no larger than the view, gives 0 and avoids a division by zero.
static float shareOf(float part, float whole) { return whole == 0 ? 0 : std::abs(part / whole); }

engine::Vec2 centringOffset(engine::Vec2 world, engine::Size view, engine::Size inner)
{
    const auto along = [](float place, float shown, float whole) {
        // Puts the place in the middle, then holds the offset so that no gap opens at an edge.
        // With 1000 shown of 3000, a scaled place of 1200 gives 500 - 1200 = -700. A place at 100
        // would give 400 and is held at 0; one at 2900 would give -2400 and is held at -2000.
        return std::max(std::min(shown / 2 - kCityMapScale * place, 0.f), std::trunc(shown - whole));
    };
    return { along(world.x, view.width, inner.width), along(world.y, view.height, inner.height) };
}

// --- A marker

void CityMarker::onInit()
{
    bind(nodeInfo, "node_info");
    bind(nodeIcons, "node_city_icons");
    bind(txtName, "txt_city_name");
    bind(txtHeroes, "txt_city_heros");
    bindAll(txtStores, "txt_city_res_%d");
    bindAll(storeBackgrounds, { "img_res_bg_enemy", "img_res_bg_self" });
    bindTouchArea("layout_touch", [this] { callCopy(onClick, this); });
}

void CityMarker::showCity(const CityConfig& city)
{
    cityId = city.id;
    setName(formatted("city_%d", cityId));
    setPosition(placeOf(city) * kCityMapScale);
    setText(txtName, city.name);
    showStores(0, 0);
    nodeInfo->setVisible(false);
    // Markers are reused, so a focus animation cut short could leave the icons enlarged; it is
    // stopped before the scale is reset.
    nodeIcons->stopAllActions();
    nodeIcons->setScale(1);
}

void CityMarker::showStores(int first, int second)
{
    setText(txtStores[0], shortNumber(first));
    setText(txtStores[1], shortNumber(second));
}

// The flag serves as the index: false picks the enemy background, true the player's own.
void CityMarker::showOwner(bool isOwn) { showOneOf(storeBackgrounds, isOwn); }

void CityMarker::playFocusAnimation()
{
    static constexpr float kStep = 0.05f;
    // One round is grow, wait and shrink, 0.15 seconds, and two rounds take 0.3. It ends at the
    // normal scale.
    nodeIcons->runAction(engine::repeat(
        engine::sequence(engine::scaleTo(kStep, 1.1f), engine::delay(kStep), engine::scaleTo(kStep, 1)), 2));
}

// --- The map

void CityMapPanel::bindMembers()
{
    // The mini map is optional, and this resets it, so bindMiniMap has to be called after this
    // method.
    miniMap = nullptr;
    bind(scrollView, "scroll_map");
    scrollView->setScrollBarEnabled(false);
    scrollView->addEventListener([this](engine::ScrollView*, engine::ScrollView::Event) { onScrolled(); });
    for (engine::Node** layer : { &groundLayer, &cityLayer }) {
        hold(*layer, engine::Node::create());
        getWidget("layout_map")->addChild(*layer, 1);
    }
    engine::Widget* button = getWidget<engine::Widget>("btn_close");
    bindClick(button, [this, button] {
        // The closing may take a while to play, and a second tap must not start it again.
        button->setTouchEnabled(false);
        closeWithAniamtionIfPosssible();
    });
}

void CityMapPanel::bindMiniMap(int type)
{
    bindPart(miniMap, "minimap");
    miniMap->setMiniMapType(type);
}

void CityMapPanel::adaptExtUiForIPhoneX() { war::shiftTitleCorner(*this); }

void CityMapPanel::onClose()
{
    // The pointers kept here lead to widgets of this panel, so they are dropped when it closes.
    miniMap = nullptr;
    cityIds.clear();
    markers.clear();
    roads.clear();
}

const City* CityMapPanel::getCityById(int cityId) { return CountryManager::getInstance()->getCityById(cityId); }

void CityMapPanel::loadCitys()
{
    for (const CityConfig* city : allConfigs<CityConfig>()) {
        const engine::Vec2 point = placeOf(*city) * kCityMapScale;
        // The key is the scaled point, x before y, the order updateView relies on. If two cities
        // share a point, the first one keeps it.
        cityIds.try_emplace({ point.x, point.y }, city->id);
    }
}

void CityMapPanel::createRoads(const char* linePicture)
{
    // The old lines and the pointers to them go together, so the method can be called again to
    // rebuild the roads.
    groundLayer->removeAllChildren();
    roads.clear();
    // Roads are looked up by id from 1 to the number of rows; an id without a row is skipped
    // below.
    for (int id = 1, count = allConfigs<RoadConfig>().size(); id <= count; ++id) {
        const auto* road = findConfig<RoadConfig>(id);
        const City* first = road ? getCityById(road->cityID1) : nullptr;
        const City* second = road ? getCityById(road->cityID2) : nullptr;
        // A road needs both its cities, and one that passes a fort also needs the consent of
        // showsRoadThrough.
        if (!first || !second || (road->fortID > 0 && !showsRoadThrough(road->fortID)))
            continue;
        engine::Node* line = makeRoadLine(
            linePicture, *road, first->getPosition() * kCityMapScale, second->getPosition() * kCityMapScale);
        groundLayer->addChild(line);
        roads.try_emplace({ first->id, second->id }, line);
    }
    updateRoads();
}

engine::Node* CityMapPanel::findRoad(int firstCityId, int secondCityId) const
{
    // The key keeps the order of the cities in the road's row, so a road stored as (3, 8) is not
    // found as (8, 3).
    const auto found = roads.find({ firstCityId, secondCityId });
    return found == roads.end() ? nullptr : found->second;
}

void CityMapPanel::drawBounds(int camp)
{
    const std::vector<Outline> outlines = outlinesOfCamp(camp);
    // A camp without outlines leaves the mini map's present drawing alone.
    if (miniMap && !outlines.empty())
        miniMap->drawBounds(outlines, camp);
}

// --- What is in view

engine::Vec2 CityMapPanel::centerMapPositon(engine::Vec2 world) const
{
    return centringOffset(world, scrollView->getContentSize(), scrollView->getInnerContainerSize());
}

std::optional<engine::Vec2> CityMapPanel::aimAt(int cityId)
{
    const auto place = findPlace<CityConfig>(cityId);
    if (!place || !getRootNode())
        return std::nullopt;
    // A scroll still running would go on moving the map away from the new aim.
    scrollView->stopAllActions();
    const engine::Vec2 offset = centerMapPositon(*place);
    const engine::Size view = scrollView->getContentSize(), inner = scrollView->getInnerContainerSize();
    // Turns the offset into scroll percentages. An x offset of -700 with 3000 - 1000 = 2000 to
    // scroll gives 35. The y share is subtracted from 100 because offsets count from the bottom
    // and the percentage from the top: offset 0 gives 100.
    return engine::Vec2 { 100 * shareOf(offset.x, inner.width - view.width),
        100 - 100 * shareOf(offset.y, inner.height - view.height) };
}

void CityMapPanel::onScrolled()
{
    if (!miniMap)
        return;
    const engine::Vec2 offset = scrollView->getInnerContainerPosition();
    const engine::Size inner = scrollView->getInnerContainerSize();
    // These are shares of the whole map, not of the scrollable part as in aimAt.
    miniMap->setCameraPosition({ shareOf(offset.x, inner.width), shareOf(offset.y, inner.height) });
    updateView();
}

engine::Rect CityMapPanel::getVisibleRect() const
{
    const engine::Vec2 offset = scrollView->getInnerContainerPosition();
    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    // The content's offset is negative once scrolled, so negating it gives the view's corner in
    // map units. The margin of 100 lets markers appear before their city reaches the edge.
    return widened({ -offset.x, -offset.y, window.width, window.height }, kViewMargin);
}

void CityMapPanel::updateView()
{
    if (!getRootNode())
        return;
    const engine::Rect view = getVisibleRect();
    // First, so that their markers serve the cities that came into view.
    std::erase_if(markers, [&](const auto& shown) {
        if (view.containsPoint({ shown.first.first, shown.first.second }))
            return false;
        giveBackMarker(shown.second);
        return true;
    });
    // Keys are sorted by x, then y, so the walk starts at the left edge and stops past the right
    // one. Within that strip y is not bounded by the order, so each point is still tested against
    // the rectangle.
    for (auto entry = cityIds.lower_bound({ view.minX(), view.minY() });
        entry != cityIds.end() && entry->first.first <= view.maxX(); ++entry) {
        const Point point = entry->first;
        if (!view.containsPoint({ point.first, point.second }) || markers.contains(point))
            continue;
        const auto* city = findConfig<CityConfig>(entry->second);
        // If no marker is to be had, the city is left out and gets another chance at the next
        // update.
        if (CityMarker* marker = city ? takeMarker() : nullptr) {
            // A smaller y, lower on the map, gives a higher order, so nearer markers cover those
            // behind: y 200 lies in front of y 500.
            cityLayer->addChild(marker, kFrontZ - static_cast<int>(point.second));
            markers[point] = marker;
            bindMarker(marker, *city);
        }
    }
}

CityMarker* CityMapPanel::findMarker(int cityId) const
{
    // Searches just the markers on show, so a city out of view gives null and callers have to
    // expect it.
    for (const auto& [point, marker] : markers)
        if (marker->getCityId() == cityId)
            return marker;
    return nullptr;
}
