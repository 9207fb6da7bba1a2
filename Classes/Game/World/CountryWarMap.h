#pragma once

#include "Game/World/RoadFounder.h"
#include "engine/Forward.h"
#include "engine/base/Ref.h"

#include <array>
#include <memory>

struct S2CCampChanged;
class CountryWarCommand;
class CountryWarNodePool;
class MapFog;
class MapLayer;
class MapTiles;
class UiBindComponent;
class UiCountryWarBandit;
class UiCountryWarCity;
class UiCountryWarMiniMap;
class UiCountryWarResource;
struct BanditPoint;
struct ResourcePoint;

/// An arrow from one of the player's cities to an enemy's.
struct CountryWarDirecterCache {
    engine::Node* arrow;
    int from;
    int to;
};

/// The scene of the world map: the land, the camera, and the layers on which others put cities, points and troops.
/// While no map is loaded, nothing is found and nothing is added.
class CountryWarMap : public engine::Ref {
public:
    static CountryWarMap* getInstance(); // null before the game has a scene
    static void destroyInstance();

    void load(const char* layoutPath);
    void unload();
    void breathe(float dt);
    void setStageType(int type) { stageType = type; } // 0 world map, 1 versus map
    void setBlur(bool on); // adds the map to the blurred scene, or takes it out
    void setMiniMap(UiCountryWarMiniMap* map);
    engine::Node* getRootNode() const { return scene.rootNode; }
    engine::Size getWorldSize() const { return worldSize; }

    // --- The opening, which the map's main panel starts when it has the cities ---

    /// Flies to the target, or stays where the player left; posts kMapOpeningOver then.
    void playStartAnimation(engine::Vec2 target);
    bool isStartAnimationOver() const { return !startAnimation; }
    void registerBoundMessages();
    /// Frees every figure; the next view builds them afresh.
    void buildTroop();
    void refreshMapData();

    // --- The camera (CountryWarMapCamera.cpp) ---

    engine::Vec2 getCameraPosition() const { return camera; } // the point of the world in the middle of the window
    float getCameraScale() const; // 1 without a map
    engine::Rect getViewRect() const; // what the window shows of the world
    engine::Vec2 getSpeed() const { return slideVelocity; } // world units a second
    /// Stops at the world's edge, and posts kMapCameraMoved.
    void setCameraPosition(engine::Vec2 position);
    void setCameraScale(float scale);
    void setSpeed(engine::Vec2 speed); // window units a second
    void setScaleSpeed(float speed); // goes half the way to it
    void setFastMove(engine::Vec2 target); // a glide
    // With a marker, the guide's hand points at the place until the next touch.
    void fastMoveToCity(int cityId, bool marker);
    void fastMoveToResPoint(int pointId, bool marker);
    void fastMoveToBandit(int pointId);
    bool isTargetMarkerVisible() const;
    // The view that the player left, for his return.
    void cachePositionInfo();
    void revertPositionInfo();
    void clearPositionInfo();
    /// Brings tiles and points up to the camera. With `now` the tiles are queued, not read in the background.
    void refreshPart(bool now);
    void refreshMapDots();
    void tryReleaseMapDetails() { }
    bool isCityInScreenView(int cityId) const;
    engine::Vec2 convertFromWorldToMap(engine::Vec2 point) const;
    bool checkBound() const; // whether the map fails to cover the window

    // --- What others put on the map. A node has its tag before it comes. ---

    void addCity(engine::Node* node) { add(kCityLayer, node); }
    void addCityTemp(engine::Node* node) { add(kCityCacheLayer, node); }
    void addCityResource(engine::Node* node);
    void addCityBandit(engine::Node* node) { add(kBanditLayer, node); }
    void addTroop(engine::Node* node) { add(kTroopLayer, node); }
    void addDevelopTroop(engine::Node* node) { add(kDevelopLayer, node); }
    void addDevelopTroopInfo(engine::Node* node) { add(kDevelopLayer, node); }
    void addTocampTroop(engine::Node* node) { add(kEncampLayer, node); }
    void addTocampTroopInfo(engine::Node* node) { add(kEncampLayer, node); }

    // Null for what is out of view.
    UiCountryWarCity* getCountryWarCity(int cityId) const;
    std::vector<UiCountryWarCity*> getCountryWarCities() const;
    engine::Widget* getCountryWarCityButton(int cityId) const;
    engine::Node* getCountryCityTemp(int cityId) const { return find(kCityCacheLayer, cityId); }
    engine::Node* getCountryCityTempFront() const;
    UiCountryWarResource* getCoutnryResPointById(int resourceId) const;
    UiCountryWarBandit* getCoutnryBanditPointById(int pointId) const;
    City* getCityById(int cityId) const;

    // --- The server's notices about points ---

    void recvAddResourcePoint(int pointId);
    void recvUpdateResourcePoint(const ResourcePoint& point);
    void recvRemoveResourcePoint(int pointId);
    void recvRemoveAllResourcePoint();
    void recvAddBanditPoint(const BanditPoint& point);
    void recvUpdateBanditPoint(const BanditPoint& point);
    void recvRemoveBanditPoint(int pointId);
    void recvRemoveAllBanditPoint();

    // --- What the state of the war draws over the land (CountryWarMapOverlays.cpp) ---

    void refreshBounds();
    void refreshCampBound(int camp);
    void refreshFightDirecter();
    void setDirecterVisible(int cityId, bool visible); // of all arrows that point at the city
    // A city has at most one mark of each kind; a treasure box and a result exclude each other.
    void addCityFightAnim(engine::Vec2 position, int cityId);
    void removeCityFightAnim(int cityId) { remove(kFightLayer, cityId); }
    void addCityStrategyEffect(engine::Vec2 position, int cityId);
    void removeCityStrategyEffect(int cityId) { remove(kStrategyLayer, cityId); }
    bool isShowCityStrategyTarget(int cityId) const { return find(kStrategyLayer, cityId); }
    void addCitySurpriseEffect(engine::Vec2 position, int cityId);
    void removeCitySurpriseEffect(int cityId) { remove(kEffectLayer, cityId); }
    void removeAllCitySurpriseEffect();
    void addCityVersusResult(engine::Vec2 position, int cityId, bool win);
    void createRoads(); // lines along the road details, for whoever edits them
    void drawCityRoads(bool) { }

    // --- The fog ---

    void refreshFogAync();
    void refreshFog(); // at once, on this thread
    bool isFogSettled() const; // what was asked for is on the screen

private:
    enum Layer {
        kBorderLayer,
        kCityLayer,
        kCityCacheLayer,
        kResourceLayer,
        kBanditLayer,
        kArrowLayer,
        kTroopLayer,
        kDevelopLayer,
        kEncampLayer,
        kGatherLineLayer,
        kEffectLayer,
        kFightLayer,
        kStrategyLayer,
        kFogLayer,
        kTopLayer,
        kLayerCount
    };

    /// All that lives from load() to unload(). The plain pointers are nodes below mapNode.
    struct Scene {
        engine::RefPtr<engine::Node> mapNode; // its anchor is the camera, its scale the zoom
        engine::Node* rootNode = nullptr;
        engine::Node* cameraNode = nullptr; // what the opening flight moves
        std::array<MapLayer*, kLayerCount> layers {};
        engine::RefPtr<MapTiles> tiles;
        engine::RefPtr<CountryWarNodePool> resourcePool;
        engine::RefPtr<CountryWarNodePool> banditPool;
        engine::RefPtr<UiBindComponent> targetMarker;
        std::unique_ptr<MapFog> fog;
        std::vector<CountryWarDirecterCache> directers;
    };

    CountryWarMap();
    ~CountryWarMap() override;
    bool init();
    bool isLoaded() const { return scene.rootNode; }
    void createMapNode();
    void createRootNode(const char* layoutPath);
    void createLayers();
    void add(Layer layer, engine::Node* node);
    engine::Node* find(Layer layer, int tag) const;
    void remove(Layer layer, int tag);

    void handleCommands();
    void carryOut(const CountryWarCommand& command);
    void loadMapExtra();
    void onCampChanged(const S2CCampChanged& answer);
    void onCityOwnerChanged();
    void onOpeningOver();
    void onUiStackEmpty() { refreshMapData(); }
    void onPointsArrived() { refreshMapDots(); }
    void onScreenTouched();

    void moveCamera(float dt);
    void followFlight();
    void glide();
    void updateCamera(float dt);
    void zoom(float dt);
    void slide(float dt);
    void fastMoveTo(engine::Vec2 place, bool marker);
    void updateTroops(const engine::Rect& view);
    void tryRefreshMapDetails();

    void drawCampBounds(int camp, int ownCamp);
    void drawBound(const Outline& points, const OutlineSides& tags);
    void drawDirecter(int from, int to);
    void refreshGatherLines();
    bool lacksMark(Layer layer, int cityId) const { return isLoaded() && !find(layer, cityId); }
    void addMark(Layer layer, engine::Node* mark, engine::Vec2 position, int cityId);

    Scene scene;
    engine::WeakPtr<UiCountryWarMiniMap> miniMap;
    engine::Size worldSize;
    int stageType = 0;
    bool loading = false; // the points wait for the end of the opening
    bool startAnimation = false;

    engine::Vec2 camera;
    engine::Vec2 slideVelocity;
    float scaleSpeed = 0; // a second
    bool fastMove = false;
    engine::Vec2 fastMoveTarget;
    engine::Vec2 savedCamera; // zero: nothing is remembered
    float savedScale = 0;
    bool reverted = false; // the player has returned: no flight
};
