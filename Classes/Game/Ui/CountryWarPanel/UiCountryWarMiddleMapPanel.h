#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/World/RoadFounder.h"

class UiCountryWarMiddleMapCityItem;

namespace engine {
class Touch;
enum class TouchPhase;
}

/// The whole world in a window that scrolls and zooms, with a ranking of the camps. A tap moves the map's camera.
class UiCountryWarMiddleMapPanel : public UiTemplate {
public:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void onClose() override { cityItems.clear(); }

    void updateCityItem();
    /// Zooms, and keeps this point of the window where it is.
    void adjustScrollView(float scale, engine::Vec2 centre);
    void focusPosition(); // scrolls to the camera
    void focusCity(int cityId);
    /// Where the scrolled content lies when this place of the world is as near its middle as it gets.
    engine::Vec2 centerMapPositon(engine::Vec2 world) const;
    engine::ScrollView* getScrollView() const { return scrollMap; }
    UiCountryWarMiddleMapCityItem* getCityById(int cityId) const; // null when it has no marker
    void createRoads();
    void updateRoads() { }

private:
    static constexpr int kRankRows = 11;

    engine::Node* addLayer(int z);
    void createCities();
    void createPoints();
    void bindTouches();
    void updateCountryOccupy();
    void onRefreshBound();
    void drawBounds(engine::DrawNode* border, int camp);
    void updateCameraPosition();
    void onTouchMap(const engine::Widget& area, engine::TouchPhase phase);
    void onPinch(std::span<engine::Touch* const> touches, engine::TouchPhase phase);
    void onRecvCitySlotInfo() { updateCityItem(); }

    std::array<engine::Text*, kRankRows> txtRanks {};
    std::array<engine::ImageView*, kRankRows> imgRanks {};
    engine::ScrollView* scrollMap = nullptr;
    engine::Node* layoutMap = nullptr;
    engine::Node* roadLayer = nullptr;
    engine::DrawNode* viewFrame = nullptr;
    std::array<engine::DrawNode*, 11> borders {}; // by camp; null with a city that the tables lack
    std::vector<UiCountryWarMiddleMapCityItem*> cityItems;

    engine::Size baseInnerSize;
    engine::Vec2 mapRatio;
    engine::Vec2 dragOffset;
    engine::Vec2 pinchCentre;
    float pinchDistance = 0;
};
