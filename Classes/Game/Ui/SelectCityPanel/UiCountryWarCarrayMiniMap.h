#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/World/RoadFounder.h"

class CityMapPanel;
struct CityConfig;

/// The whole world in the corner of a city picker. The finger on it moves the picker's map.
class UiCountryWarCarrayMiniMap : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarMiniMap.csb";
    static constexpr int kDestinationType = 0, kTradeType = 1; // whom it serves

    void onInit() override;
    void setMiniMapType(int newType) { type = newType; }
    /// Draws or renews the dots of all cities. The one named gets no attack marker.
    void loadCity(int excludedCityId);
    void setCameraPosition(engine::Vec2 fraction);
    void drawBounds(const std::vector<Outline>& outlines, int camp);
    engine::Node* getCityNode() const { return cityLayer; } // its dots are tagged with their cities

private:
    engine::Node* createDot(const CityConfig& city, bool mayBeMarked);
    CityMapPanel* findPanel() const;
    void onTouch(engine::TouchPhase phase);

    std::array<engine::DrawNode*, 8> territories {}; // of the camps from 1
    engine::DrawNode* cameraFrame = nullptr;
    engine::Node* cityLayer = nullptr;
    engine::Node* imgSelf = nullptr;
    engine::Widget* layoutTouch = nullptr;
    engine::Vec2 ratio; // to the world
    int type = kDestinationType;
};
