/*
 * Builds the world map from a layout, stacks the layers on it and passes the frame's work on to
 * the parts that live there. load() makes everything in `scene` and unload() drops it again, and
 * most methods do nothing while there is no root node. Once registerBoundMessages() has run,
 * messages drive the redrawing: a new owner or camp renews borders, arrows and fog, and new points
 * go through the pools. Points are held back by `loading` until refreshMapData() runs, while
 * troops and the city cache wait for `startAnimation` to end.
 */
#include "Game/World/CountryWarMap.h"

#include "Game/Assistance/TaskGuideManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/BlurNode.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/StageMessages.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Protocol/CampRecords.h"
#include "Game/Protocol/CountryPointRecords.h"
#include "Game/Protocol/CountryWarMessages.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Ui/BigEventPanel/Kinds.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarBandit.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarCity.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarMiniMap.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarResource.h"
#include "Game/Ui/TaskPanel/Kinds.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarBarbarianTroopManager.h"
#include "Game/World/CountryWarCityCache.h"
#include "Game/World/CountryWarCollectTroopManager.h"
#include "Game/World/CountryWarConvoyTroopManager.h"
#include "Game/World/CountryWarMapTroopManager.h"
#include "Game/World/CountryWarNodePool.h"
#include "Game/World/CountryWarTocampTroopManager.h"
#include "Game/World/MapFog.h"
#include "Game/World/MapLayer.h"
#include "Game/World/MapMessages.h"
#include "Game/World/MapTiles.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"

#include <utility>

static constexpr int kMapZ = 3;
static constexpr int kMarkerZ = 99'999;
static constexpr float kTileSeconds = 0.05f;
static constexpr const char* kMarkerLayout = "ui/manor/buildings/manorBuildingTargetArrow.csb";

static CountryWarMap* instance = nullptr;

CountryWarMap* CountryWarMap::getInstance()
{
    if (!instance) {
        instance = new CountryWarMap;
        // Without a root scene the new object is dropped at once and the caller gets null; the
        // next call tries again.
        if (!instance->init())
            destroyInstance();
    }
    return instance;
}

void CountryWarMap::destroyInstance()
{
    if (!instance)
        return;
    // The map is taken down while `instance` still points at it, so code that runs during the
    // unloading can reach it.
    instance->unload();
    // The pointer is null before the object is released, so nobody can get a dying map from
    // getInstance().
    std::exchange(instance, nullptr)->release();
}

CountryWarMap::CountryWarMap() = default;
CountryWarMap::~CountryWarMap() = default;

bool CountryWarMap::init() { return GameManager::getInstance()->getRootScene(); }

// --- Loading ---

void CountryWarMap::load(const char* layoutPath)
{
    // A second load replaces the first map. Afterwards the order matters: the root node needs
    // mapNode, tiles and fog need the world size that the root node brings, and the fog also needs
    // its layer.
    unload();
    loading = true;
    createMapNode();
    createRootNode(layoutPath);
    scene.resourcePool = CountryWarNodePool::create(CountryWarNodePool::kResources);
    scene.banditPool = CountryWarNodePool::create(CountryWarNodePool::kBandits);
    scene.tiles = MapTiles::create(scene.rootNode->findByName("node_detail"), worldSize);
    createLayers();
    scene.targetMarker = UiBindComponent::create(scene.rootNode->findByName("node_city_target"), kMarkerLayout);
    scene.targetMarker->hide();
    if (engine::Node* marker = scene.targetMarker->getBoundNode())
        marker->setLocalZOrder(kMarkerZ);
    scene.fog = std::make_unique<MapFog>(scene.layers[kFogLayer], worldSize);
    // The tiles have a timer of their own, 20 steps a second, apart from breathe(). It hangs on
    // mapNode, which unload() takes away.
    scene.mapNode->schedule([this](float) { tryRefreshMapDetails(); }, kTileSeconds, "tiles");

    scene.cameraNode = scene.rootNode->findByName("node_initCameraPos");
    // A layout without this node still gives a loaded map, but the scale and the camera are then
    // left as they are.
    if (!scene.cameraNode)
        return;
    const float scale = GameOptions::GetInst()->GetReal("CountryWar", "InitScale", 0.5f);
    scene.mapNode->setScale(scale);
    // The camera node gets the map's scale, and its place becomes the camera, so that both start
    // from the same view.
    scene.cameraNode->setScale(scale);
    setCameraPosition(scene.cameraNode->getPosition());
}

void CountryWarMap::createMapNode()
{
    const engine::Size window = engine::Director::getInstance()->getWindowSize();
    scene.mapNode = engine::Node::create();
    scene.mapNode->setContentSize(window);
    // The anchor lies in the middle of the window, so scaling keeps the point there in place.
    scene.mapNode->setAnchorPoint({ 0.5f, 0.5f });
    scene.mapNode->setPosition(window.width / 2, window.height / 2);
    GameManager::getInstance()->getRootScene()->addChild(scene.mapNode, kMapZ);
}

void CountryWarMap::createRootNode(const char* layoutPath)
{
    engine::Node* layout = engine::loadLayout(layoutPath);
    // The empty node also keeps isLoaded() true, so the rest of load() can run without a layout.
    scene.rootNode = layout ? layout : engine::Node::create(); // the loader has said what is missing
    if (engine::Timeline* timeline = engine::loadTimeline(layoutPath)) {
        scene.rootNode->runAction(timeline);
        timeline->gotoFrameAndPause(0);
    }
    for (const char* background : { "bg_1", "bg_2", "bg_3_1", "bg_3_2" })
        HelperUtils::setAliasTexParameters(scene.rootNode->findByName(background));
    scene.mapNode->addChild(scene.rootNode);
    worldSize = scene.rootNode->getContentSize();
}

void CountryWarMap::createLayers()
{
    // The entries stand in the order of Layer, because the index of one is used for the other. A
    // new layer needs its line at the same place in both; the compiler does not notice two that
    // are swapped.
    static constexpr struct {
        const char* name;
        int z;
    } kLayers[kLayerCount] = { { "map_border", 1 }, { "map_cities", 2 }, { "map_placeholders", 2 },
        { "map_resources", 3 }, { "map_bandits", 4 }, { "map_arrows", 5 }, { "map_troops", 6 }, { "map_develop", 6 },
        { "map_encamps", 6 }, { "map_gather_lines", 6 }, { "map_effects", 7 }, { "map_fights", 8 },
        { "map_strategy", 9 }, { "map_fog", 10 }, { "map_top", 11 } };
    for (int layer = 0; layer < kLayerCount; ++layer) {
        scene.layers[layer] = MapLayer::create();
        scene.rootNode->addChild(scene.layers[layer], kLayers[layer].z, kLayers[layer].name);
    }
}

void CountryWarMap::unload()
{
    if (!isLoaded())
        return;
    // This comes first, while the fog's layer still exists.
    scene.fog.reset(); // waits for its worker
    CountryWarCityCache::getInstance()->clean();
    // The troops are freed while their layers are still there, before the nodes go.
    buildTroop();
    MessageCenter::sharedMessageCenter()->removeAllObservers(this);
    scene.mapNode->removeFromParent();
    // This also clears the plain pointers to nodes below mapNode, and makes isLoaded() false. The
    // remembered view lies outside of Scene and outlives the map.
    scene = {};
    miniMap = nullptr;
    slideVelocity = {};
    scaleSpeed = 0;
    fastMove = startAnimation = false;
}

void CountryWarMap::setMiniMap(UiCountryWarMiniMap* map) { miniMap = map; }

void CountryWarMap::setBlur(bool on)
{
    BlurNode* blur = GameManager::getInstance()->getBlurNode();
    if (!blur || !isLoaded())
        return;
    if (on)
        blur->addBlurNode(scene.mapNode, false);
    else
        blur->removeBlurNode(scene.mapNode);
}

// --- Every frame ---

void CountryWarMap::breathe(float dt)
{
    if (!isLoaded())
        return;
    // Commands come before the camera, so one that moves the view takes effect in the same frame.
    handleCommands();
    if (!startAnimation)
        CountryWarCityCache::getInstance()->breathe(dt);
    scene.fog->update();
    moveCamera(dt);
    refreshGatherLines();
}

void CountryWarMap::tryRefreshMapDetails() { scene.tiles->step(); }

void CountryWarMap::updateTroops(const engine::Rect& view)
{
    if (startAnimation)
        return;
    CountryWarMapTroopManager::getInstance()->updateByView(view);
    // Marching troops show on every type of stage, the other four kinds only on types 0 and 1.
    if (stageType != 0 && stageType != 1)
        return;
    CountryWarBarbarianTroopManager::getInstance()->updateByView(view);
    CountryWarConvoyTroopManager::getInstance()->updateByView(view);
    CountryWarCollectTroopManager::getInstance()->updateByView(view);
    CountryWarTocampTroopManager::getInstance()->updateByView(view);
}

void CountryWarMap::buildTroop()
{
    // All five managers are emptied whatever the stage type is, so none keeps figures from before
    // the type changed.
    CountryWarMapTroopManager::getInstance()->freeAllTroop();
    CountryWarConvoyTroopManager::getInstance()->freeAllTroop();
    CountryWarBarbarianTroopManager::getInstance()->freeAllTroop();
    CountryWarCollectTroopManager::getInstance()->freeAllTroop();
    CountryWarTocampTroopManager::getInstance()->freeAllTroop();
}

void CountryWarMap::refreshFogAync()
{
    if (scene.fog)
        scene.fog->request();
}

void CountryWarMap::refreshFog()
{
    if (scene.fog)
        scene.fog->refreshNow();
}

// Without a fog there is nothing to wait for, so that counts as settled.
bool CountryWarMap::isFogSettled() const { return !scene.fog || scene.fog->isSettled(); }

// --- Messages ---

void CountryWarMap::registerBoundMessages()
{
    // Messages are heard only for a loaded map; unload() takes all observers out again, so each
    // load needs a new call.
    if (!isLoaded())
        return;
    const auto hear = [this](auto message, auto handler) {
        MessageCenter::sharedMessageCenter()->addObserver(this, handler, message);
    };
    hear(kCampChanged, &CountryWarMap::onCampChanged);
    hear(kCityOwnerChanged, &CountryWarMap::onCityOwnerChanged);
    hear(kMapOpeningOver, &CountryWarMap::onOpeningOver);
    hear(kPanelStackEmpty, &CountryWarMap::onUiStackEmpty);
    hear(kBanditPointsArrived, &CountryWarMap::onPointsArrived);
    hear(kResourcePointsArrived, &CountryWarMap::onPointsArrived);
    hear(kScreenTouched, &CountryWarMap::onScreenTouched);
}

void CountryWarMap::onCampChanged(const S2CCampChanged& answer)
{
    if (answer.result != 0)
        return; // refused
    fastMoveToCity(CountryManager::getInstance()->getMyCapitalCityID(), true);
    // Borders, arrows and fog are renewed here just as when a city changes hands.
    onCityOwnerChanged();
}

void CountryWarMap::onCityOwnerChanged()
{
    refreshBounds();
    refreshFightDirecter();
    refreshFogAync();
}

void CountryWarMap::onOpeningOver()
{
    // The points are let in before the guide goes on, so that a step can find them on the map.
    refreshMapData();
    TaskGuideManager::getInstance()->tryContinueStep(0.1f);
}

void CountryWarMap::onScreenTouched()
{
    if (!isTargetMarkerVisible())
        return;
    scene.targetMarker->hide();
    // Back to the first frame, so that the marker does not come up in the middle of its animation
    // next time.
    scene.targetMarker->gotoFrameAndPause(0);
}

void CountryWarMap::refreshMapData()
{
    // Must come before refreshMapDots(), which returns while this is set. Since an empty panel
    // stack leads here too, either message ends the waiting.
    loading = false;
    // The place stays the same; the call is made for its side effects, the check against the
    // world's edge and the message that the camera moved.
    setCameraPosition(camera);
    refreshMapDots();
}

void CountryWarMap::loadMapExtra()
{
    for (const int kind : { kUiGameTouchEffect, kUiBigEventPanel, kUiTaskGuidePanel })
        openPanel(kind);
}

// --- What others put on the map ---

void CountryWarMap::add(Layer layer, engine::Node* node)
{
    // Without a map the node is not taken, so it stays with the caller.
    if (isLoaded())
        scene.layers[layer]->addChild(node);
}

engine::Node* CountryWarMap::find(Layer layer, int tag) const
{
    return isLoaded() ? scene.layers[layer]->findTagged(tag) : nullptr;
}

void CountryWarMap::remove(Layer layer, int tag)
{
    if (isLoaded())
        scene.layers[layer]->removeTagged(tag);
}

void CountryWarMap::addCityResource(engine::Node* node)
{
    static constexpr float kFrontZ = 102'400; // lower points cover higher ones
    // A point at height 1000 gets z 101400 and one at 400 gets 102000, so the lower one is drawn
    // in front.
    if (node && isLoaded())
        scene.layers[kResourceLayer]->addChild(node, static_cast<int>(kFrontZ - node->getPositionY()));
}

UiCountryWarCity* CountryWarMap::getCountryWarCity(int cityId) const
{
    // Gives null for a missing node as well as for one of another type.
    return dynamic_cast<UiCountryWarCity*>(find(kCityLayer, cityId));
}

std::vector<UiCountryWarCity*> CountryWarMap::getCountryWarCities() const
{
    std::vector<UiCountryWarCity*> cities;
    if (!isLoaded())
        return cities;
    // The pointers are not owned and hold only while the cities stay in the layer. Children of
    // other types are left out.
    for (const auto& child : scene.layers[kCityLayer]->getChildren())
        if (auto* city = dynamic_cast<UiCountryWarCity*>(child.get()))
            cities.push_back(city);
    return cities;
}

engine::Widget* CountryWarMap::getCountryWarCityButton(int cityId) const
{
    UiCountryWarCity* city = getCountryWarCity(cityId);
    return city ? city->getCityButton() : nullptr;
}

engine::Node* CountryWarMap::getCountryCityTempFront() const
{
    // This needs no isLoaded(), as the array is filled with null while no map is loaded.
    const MapLayer* placeholders = scene.layers[kCityCacheLayer];
    return placeholders && placeholders->countChildren() > 0 ? placeholders->getChildren().front().get() : nullptr;
}

City* CountryWarMap::getCityById(int cityId) const { return CountryManager::getInstance()->getCityById(cityId); }

// --- Resource points and bandits ---

void CountryWarMap::refreshMapDots()
{
    // Both the end of the opening and the arrival of points lead here, so early news is simply
    // dropped and made up for by refreshMapData().
    if (loading || !isLoaded())
        return;
    scene.resourcePool->updateByView(getViewRect());
    scene.banditPool->updateByView(getViewRect());
}

UiCountryWarResource* CountryWarMap::getCoutnryResPointById(int resourceId) const
{
    return dynamic_cast<UiCountryWarResource*>(find(kResourceLayer, resourceId));
}

UiCountryWarBandit* CountryWarMap::getCoutnryBanditPointById(int pointId) const
{
    return dynamic_cast<UiCountryWarBandit*>(find(kBanditLayer, pointId));
}

void CountryWarMap::recvAddResourcePoint(int pointId)
{
    if (isLoaded())
        scene.resourcePool->addResourceNode(pointId);
}

void CountryWarMap::recvUpdateResourcePoint(const ResourcePoint& point)
{
    // A point without a widget needs no update here. The cast relies on this pool holding nothing
    // but resource widgets.
    if (auto* widget = isLoaded() ? scene.resourcePool->findWidget(point.pointId) : nullptr)
        static_cast<UiCountryWarResource*>(widget)->setResourcePoint(point);
}

void CountryWarMap::recvRemoveResourcePoint(int pointId)
{
    if (isLoaded())
        scene.resourcePool->removeResourceNode(pointId);
}

void CountryWarMap::recvRemoveAllResourcePoint()
{
    if (isLoaded())
        scene.resourcePool->removeAllResourceNode();
}

void CountryWarMap::recvAddBanditPoint(const BanditPoint& point)
{
    // Only the id goes to the pool; the rest of the record is not used here.
    if (isLoaded())
        scene.banditPool->addBanditNode(point.pointId);
}

void CountryWarMap::recvUpdateBanditPoint(const BanditPoint& point)
{
    // This looks in the layer and not in the pool, and find() already gives null when no map is
    // loaded.
    if (UiCountryWarBandit* widget = getCoutnryBanditPointById(point.pointId))
        widget->setBanditPoint(point);
}

void CountryWarMap::recvRemoveBanditPoint(int pointId)
{
    // Taken out through the pool and not with remove(), as it also came in through the pool.
    if (isLoaded())
        scene.banditPool->removeBanditNode(pointId);
}

void CountryWarMap::recvRemoveAllBanditPoint()
{
    if (isLoaded())
        scene.banditPool->removeAllBanditNode();
}
