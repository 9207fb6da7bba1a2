/*
 * Builds an overview of the war map and keeps it in step with the world. bindMembers lays down the
 * layers, markers, icons and border nodes once; onShow subscribes to the news and fills in
 * markers, ranking and borders, which later messages refresh. Places of the world reach the
 * picture by two ways: kMiddleMapScale for markers, icons and roads, and mapRatio, taken from the
 * picture's size, for borders, the camera's frame and taps. Zooming scales layoutMap and resizes
 * the scrolled container together, so whatever hangs on the map grows with it.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarMiddleMapPanel.h"

#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Ui/CountryWarPanel/FingerSpeeds.h"
#include "Game/Ui/CountryWarPanel/Kinds.h"
#include "Game/Ui/CountryWarPanel/MapOverview.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMiddleMapCityItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"
#include "Game/World/MapMessages.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Sprite.h"

using engine::Vec2;

static const RegisterUi<UiCountryWarMiddleMapPanel> kRegistration(kUiCountryWarMiddleMapPanel);

/// The camps that are ranked and drawn: the countries, or those of the versus map.
static std::pair<int, int> campsOnMap() { return isOnVersusMap() ? std::pair(11, 13) : std::pair(1, 10); }

// Points and borders share the ground, roads and cities the level above it, and the camera's frame
// lies over them all.
static constexpr int kGroundZ = 1, kCityZ = 2, kFrameZ = 3;
// adjustScrollView keeps the lower limit for every caller; the upper one is applied by onPinch
// alone.
static constexpr float kMinScale = 0.67f, kMaxScale = 2;

void UiCountryWarMiddleMapPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur,
        .open = kOpenPop,
        .close = kCloseAtOnce,
        .sheets = { "ui/countryWar/countryWarMiddleMap.plist" } });
}

// --- Binding

void UiCountryWarMiddleMapPanel::bindMembers()
{
    bindAll(txtRanks, "txt_country_num_%d");
    bindAll(imgRanks, "img_country_%d");
    bindClose();
    bind(scrollMap, "scroll_map");
    scrollMap->setScrollBarEnabled(false);
    bind(layoutMap, "layout_map");
    hold(roadLayer, addLayer(kCityZ));
    // Taken before any zoom: adjustScrollView multiplies this size, so zooming twice to 1.5 gives
    // 1.5 and does not compound.
    baseInnerSize = scrollMap->getInnerContainerSize();
    mapRatio = ratioToWorld(layoutMap->getContentSize());
    hold(viewFrame, engine::DrawNode::create());
    viewFrame->setCascadeOpacityEnabled(true);
    layoutMap->addChild(viewFrame, kFrameZ, "view_frame");
    // The frame is drawn once; updateCameraPosition then only places it.
    drawViewFrame(viewFrame, mapRatio, { 240, 203, 0, 255 });
    updateCameraPosition();

    // With a city that the config table lacks, binding stops here: no markers, borders or touches.
    // The borders are reset first, so that drawBounds finds null and not nodes of an earlier
    // binding.
    borders = {};
    if (!std::ranges::all_of(
            countryWar().cities, [](const CountryCity& city) { return findConfig<CityConfig>(city.cityId); }))
        return;
    createCities();
    if (user().getStageType() == kWorldMap) {
        createPoints();
        // The world map ranks ten camps in eleven rows, and updateCountryOccupy never touches the
        // last row, so it is hidden here.
        setAllVisible({ imgRanks.back(), txtRanks.back() }, false);
    }
    engine::Node* borderLayer = addLayer(kGroundZ);
    borderLayer->setCascadeOpacityEnabled(true);
    for (engine::DrawNode*& border : borders) {
        hold(border, engine::DrawNode::create());
        borderLayer->addChild(border);
    }
    focusPosition();
    bindTouches();
}

engine::Node* UiCountryWarMiddleMapPanel::addLayer(int z)
{
    engine::Node* layer = engine::Node::create();
    layoutMap->addChild(layer, z);
    return layer;
}

void UiCountryWarMiddleMapPanel::createCities()
{
    // The markers get only their id here; name, tint and position come with updateCityItem in
    // onShow.
    engine::Node* layer = addLayer(kCityZ);
    for (const CountryCity& city : countryWar().cities) {
        auto* item = cityItems.emplace_back(makeComponent<UiCountryWarMiddleMapCityItem>());
        item->setCityId(city.cityId);
        layer->addChild(item, kCityZ);
    }
}

void UiCountryWarMiddleMapPanel::createPoints()
{
    // The icons show the points as they are when the panel is bound; none of the messages in
    // onShow redraws them.
    engine::Node* layer = addLayer(kGroundZ);
    const auto addIcon = [layer](const char* frame, std::optional<Vec2> place) {
        engine::Sprite* icon = engine::Sprite::create();
        icon->setSpriteFrame(frame);
        icon->setPosition(toOverview(place.value_or(Vec2()), kMiddleMapScale));
        layer->addChild(icon);
    };
    for (const BanditPoint& point : countryWar().banditPoints)
        addIcon("countryWarMiddleMap/countryWar_banditpoint.png", findPlace<BanditPosConfig>(point.pointId));
    for (const ResourcePoint& point : countryWar().resourcePoints)
        addIcon("countryWarMiddleMap/countryWar_resourcepoint.png", findPlace<ResourcePosConfig>(point.pointId));
}

void UiCountryWarMiddleMapPanel::bindTouches()
{
    auto* area = getWidget<engine::Widget>("layout_touch");
    war::letTouchesPass(area, 1);
    area->setTouchCallback([this](engine::Widget* sender, engine::TouchPhase phase) { onTouchMap(*sender, phase); });

    // In front of the scroll view, which keeps its fingers to itself.
    engine::Layout* glass = engine::Layout::create();
    glass->setContentSize(getRootNode()->getContentSize());
    // The glass must let touches through, or the scroll view and the tap area beneath it would get
    // none.
    glass->setSwallowTouches(false);
    glass->setMultiTouchCallback([this](engine::Widget*, const std::vector<engine::Touch*>& touches,
                                     engine::TouchPhase phase) { onPinch(touches, phase); });
    getRootNode()->addChild(glass);
}

// --- Drawing

void UiCountryWarMiddleMapPanel::onShow()
{
    observe(kMapCameraMoved, &UiCountryWarMiddleMapPanel::updateCameraPosition);
    // A new owner redraws only the borders; tints, unrest and the ranking follow the messages of
    // the next subscription.
    observe(kCityOwnerChanged, &UiCountryWarMiddleMapPanel::onRefreshBound);
    observe({ kCityListArrived, kCityChanged, kSlotChanged }, &UiCountryWarMiddleMapPanel::onRecvCitySlotInfo);
    updateCityItem();
    onRefreshBound();
}

void UiCountryWarMiddleMapPanel::updateCameraPosition() { placeViewFrame(viewFrame, mapRatio); }

void UiCountryWarMiddleMapPanel::updateCityItem()
{
    if (!getRootNode())
        return;
    for (UiCountryWarMiddleMapCityItem* item : cityItems)
        item->updateCityItem();
    updateCountryOccupy();
}

void UiCountryWarMiddleMapPanel::updateCountryOccupy()
{
    struct Holding {
        int camp;
        int cities;
    };
    std::vector<Holding> ranking;
    const auto [first, last] = campsOnMap();
    // Camps without a city are listed too, so a camp's index is its number less the first: camp 12
    // on the versus map counts at index 1.
    for (int camp = first; camp <= last; ++camp)
        ranking.push_back({ camp, 0 });
    for (int i = 0; i < std::ssize(cityItems); ++i)
        if (const CountryCity* city = countryWar().cities.getByIndex(i);
            city && city->holderCamp >= first && city->holderCamp <= last && findConfig<CityConfig>(city->cityId))
            ++ranking[city->holderCamp - first].cities;
    sortBy(ranking, [](const Holding& holding) { return descending(holding.cities); });
    // On the versus map three camps fill rows 0 to 2, and rows 3 to 9 are hidden.
    for (size_t row = 0; row + 1 < kRankRows; ++row) { // the last one has no camp
        setAllVisible({ imgRanks[row], txtRanks[row] }, row < ranking.size());
        if (row >= ranking.size())
            continue;
        showFrame(imgRanks[row], g_CommonCampFlagsSmall[ranking[row].camp]);
        setText(txtRanks[row], ranking[row].cities);
    }
}

void UiCountryWarMiddleMapPanel::onRefreshBound()
{
    const auto [first, last] = campsOnMap();
    // The nodes go by place in the range and not by camp number: borders[0] is camp 1 on the world
    // map and camp 11 on the versus map.
    for (int camp = first; camp <= last; ++camp)
        drawBounds(borders[camp - first], camp);
}

void UiCountryWarMiddleMapPanel::drawBounds(engine::DrawNode* border, int camp)
{
    if (!border)
        return;
    // A draw node keeps what was drawn before, so the old territory would stay under the new one.
    border->clear();
    drawTerritoryOutlines(border, outlinesOfCamp(camp), mapRatio);
    drawTerritoryArea(border, camp, mapRatio);
}

UiCountryWarMiddleMapCityItem* UiCountryWarMiddleMapPanel::getCityById(int cityId) const
{
    const auto found = std::ranges::find(cityItems, cityId, &UiCountryWarMiddleMapCityItem::getCityId);
    return found == cityItems.end() ? nullptr : *found;
}

void UiCountryWarMiddleMapPanel::createRoads()
{
    if (!getRootNode())
        return;
    // Lines are added without emptying roadLayer, so a second call would lay them twice. A road
    // with an end that has no place is left out.
    for (const RoadConfig* road : allConfigs<RoadConfig>()) {
        const auto first = findPlace<CityConfig>(road->cityID1), second = findPlace<CityConfig>(road->cityID2);
        if (!first || !second)
            continue;
        roadLayer->addChild(makeRoadLine("countryWar/countrywar_select_line.png", *road,
            toOverview(*first, kMiddleMapScale), toOverview(*second, kMiddleMapScale)));
    }
}

// --- Scrolling

static float percentOfLength(float part, float whole) { return whole == 0 ? 0 : std::abs(part * 100 / whole); }

/// The nearest position at which the content fills the view.
static Vec2 keptInView(const engine::ScrollView& view, Vec2 position)
{
    // In a view 800 wide with content of 1200, x stays between -400 and 0. Content smaller than
    // the view ends at 0, as that limit is applied last. Truncating moves the lower limit towards
    // 0, so no sliver shows at the far edge.
    const engine::Size outer = view.getContentSize(), inner = view.getInnerContainerSize();
    return { std::min(std::max(position.x, std::trunc(outer.width - inner.width)), 0.f),
        std::min(std::max(position.y, std::trunc(outer.height - inner.height)), 0.f) };
}

void UiCountryWarMiddleMapPanel::focusPosition()
{
    if (!getRootNode())
        return;
    const Vec2 camera = war::map().getCameraPosition();
    const engine::Size world = war::map().getWorldSize();
    // A scroll still under way would carry the content off again after the jump.
    scrollMap->stopAllActions();
    // The scroll view counts its vertical percentage from the top, the world its y from the
    // bottom: a camera at 300 of 1000 gives 70.
    scrollMap->jumpToPercent({ percentOfLength(camera.x, world.width), 100 - percentOfLength(camera.y, world.height) });
}

Vec2 UiCountryWarMiddleMapPanel::centerMapPositon(Vec2 world) const
{
    if (!getRootNode())
        return {};
    const engine::Size view = scrollMap->getContentSize();
    // For a view 800 wide and a place at 1000 on the map, x is 400 - 1000 = -600; content 1200
    // wide then limits it to -400.
    return keptInView(*scrollMap, Vec2 { view.width / 2, view.height / 2 } - toOverview(world, kMiddleMapScale));
}

void UiCountryWarMiddleMapPanel::focusCity(int cityId)
{
    const auto place = findPlace<CityConfig>(cityId);
    if (!getRootNode() || !place)
        return;
    const Vec2 offset = centerMapPositon(*place);
    const engine::Size view = scrollMap->getContentSize(), inner = scrollMap->getInnerContainerSize();
    // Offsets are zero or negative and percentOfLength drops the sign: -200 of the 400 that can be
    // scrolled is 50 percent. When nothing can be scrolled it gives 0 instead of dividing by zero.
    scrollMap->jumpToPercent({ percentOfLength(offset.x, inner.width - view.width),
        100 - percentOfLength(offset.y, inner.height - view.height) });
}

void UiCountryWarMiddleMapPanel::adjustScrollView(float scale, Vec2 centre)
{
    if (!getRootNode())
        return;
    scale = std::max(scale, kMinScale);
    // The map's own point under the centre has to be taken before the scale changes, as it is what
    // must be found again afterwards.
    const Vec2 held = layoutMap->toNodeSpace(centre);
    scrollMap->setInnerContainerSize({ baseInnerSize.width * scale, baseInnerSize.height * scale });
    const engine::Size inner = scrollMap->getInnerContainerSize(); // no smaller than the view
    // The container may be larger than the scaled map, so the map is anchored and placed by its
    // middle to stay centred in it.
    layoutMap->setAnchorPoint({ 0.5f, 0.5f });
    layoutMap->setScale(scale);
    layoutMap->setPosition(inner.width / 2, inner.height / 2);
    // How far the held point has drifted: if the centre is at 300 and the point now at 340, the
    // container moves by -40. At an edge keptInView wins, and the point may shift after all.
    const Vec2 slip = scrollMap->toNodeSpace(centre) - scrollMap->toNodeSpace(layoutMap->toWorldSpace(held));
    scrollMap->setInnerContainerPosition(keptInView(*scrollMap, scrollMap->getInnerContainerPosition() + slip));
}

// --- Fingers

void UiCountryWarMiddleMapPanel::onTouchMap(const engine::Widget& area, engine::TouchPhase phase)
{
    if (phase == engine::TouchPhase::Began) {
        // Without this, a tap that brings no Moved phase would be judged by the drag before it.
        dragOffset = {};
        stopCamera();
    } else if (phase == engine::TouchPhase::Moved) {
        dragOffset = area.getTouchMovePosition() - area.getTouchBeganPosition();
    } else if (std::abs(dragOffset.x) <= 1 && std::abs(dragOffset.y) <= 1) {
        // The map's node space already takes out scrolling and zoom, so only mapRatio is left to
        // apply.
        sendCameraTo(toWorld(layoutMap->toNodeSpace(area.getTouchEndPosition()), mapRatio));
    }
}

void UiCountryWarMiddleMapPanel::onPinch(std::span<engine::Touch* const> touches, engine::TouchPhase phase)
{
    static constexpr float kDistancePerScale = 500;
    if (touches.size() < 2)
        return;
    const float distance = distanceOfFingers(touches);
    // The distance is stored in each phase. At Began this only sets the starting value, and the
    // spread, measured against an earlier pinch, goes unused.
    const float spread = distance - std::exchange(pinchDistance, distance);
    // The centre is fixed when the pinch begins, so the map does not wander with the fingers.
    // Spreading them by 100 adds 0.2 to the scale: 1 becomes 1.2, and 1.95 stops at 2.
    if (phase == engine::TouchPhase::Began)
        pinchCentre = (touches[0]->getLocation() + touches[1]->getLocation()) * 0.5f;
    else if (phase == engine::TouchPhase::Moved)
        adjustScrollView(std::min(layoutMap->getScale() + spread / kDistancePerScale, kMaxScale), pinchCentre);
}
