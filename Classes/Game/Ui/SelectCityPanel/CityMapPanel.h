#pragma once

#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiTemplate.h"

#include <map>

class UiCountryWarCarrayMiniMap;
struct City;
struct CityConfig;

inline constexpr float kCityMapScale = 0.44f; // map units for one of the world

/// The place of a scroll view's content that has a point of the world in the middle, as far as the edges allow.
engine::Vec2 centringOffset(engine::Vec2 world, engine::Size view, engine::Size inner);

/// A city on the small map.
class CityMarker : public UiComponent {
public:
    void onInit() override;
    int getCityId() const { return cityId; }
    void setClickedEvent(std::function<void(CityMarker*)> callback) { onClick = std::move(callback); }
    void playFocusAnimation();

protected:
    /// Its place and name, and no stores.
    void showCity(const CityConfig& city);
    void showStores(int first, int second);
    void showOwner(bool isOwn);

    engine::Node* nodeInfo = nullptr;
    engine::Text* txtHeroes = nullptr;

private:
    engine::Node* nodeIcons = nullptr;
    engine::Text* txtName = nullptr;
    std::array<engine::Text*, 2> txtStores {};
    std::array<engine::Node*, 2> storeBackgrounds {}; // the enemy's, the own
    int cityId = -1;
    std::function<void(CityMarker*)> onClick;
};

/// A map of all cities and roads that the player drags to pick a city. Only the cities in view have markers.
class CityMapPanel : public UiTemplate {
public:
    engine::ScrollView* getScrollView() const { return scrollView; }
    virtual void updateView();
    virtual void focusCity(int cityId) = 0;
    engine::Vec2 centerMapPositon(engine::Vec2 world) const;
    static const City* getCityById(int cityId);
    CityMarker* findMarker(int cityId) const; // null while the city is out of view

protected:
    void bindMembers() override;
    void adaptExtUiForIPhoneX() override;
    void onClose() override;

    /// Null when none is left.
    virtual CityMarker* takeMarker() = 0;
    virtual void giveBackMarker(CityMarker* marker) = 0;
    virtual void bindMarker(CityMarker* marker, const CityConfig& city) = 0;
    virtual bool showsRoadThrough(int /*fortId*/) const { return true; }
    virtual void updateRoads() { }

    void bindMiniMap(int type);
    void loadCitys();
    void createRoads(const char* linePicture);
    engine::Node* findRoad(int firstCityId, int secondCityId) const;
    void drawBounds(int camp);
    /// With a margin, in map units.
    engine::Rect getVisibleRect() const;
    /// The scroll view's percents that centre a city. It stops what was to follow an earlier move.
    std::optional<engine::Vec2> aimAt(int cityId);

    engine::ScrollView* scrollView = nullptr;
    UiCountryWarCarrayMiniMap* miniMap = nullptr;

private:
    void onScrolled();

    using Point = std::pair<float, float>;
    engine::Node* groundLayer = nullptr;
    engine::Node* cityLayer = nullptr;
    std::map<Point, int> cityIds;
    std::map<Point, CityMarker*> markers; // those in view
    std::map<std::pair<int, int>, engine::Node*> roads;
};
