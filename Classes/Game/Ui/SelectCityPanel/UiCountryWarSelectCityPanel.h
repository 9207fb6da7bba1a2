#pragma once

#include "Game/Runtime/EntityCache.h"
#include "Game/Ui/SelectCityPanel/CityMapPanel.h"

class UiCountryWarSelectCityItem;

/// The map on which the player picks the city from which stores are carried to a destination.
class UiCountryWarSelectCityPanel : public CityMapPanel {
public:
    void setDestCity(int cityId);
    void focusCity(int cityId) override;
    void updateView() override;
    /// From the first city after this one up to the destination; empty without a way.
    std::vector<int> getWay(int cityId) const;
    float getScrollViewScale() const { return 1; }

private:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void saveRunningData() override { savedDestination = destination; }
    void revertRunningData() override { setDestCity(savedDestination); }

    UiCountryWarSelectCityItem* getFreeCityItem();
    void freeCityItem(CityMarker* marker);
    CityMarker* takeMarker() override;
    void giveBackMarker(CityMarker* marker) override { freeCityItem(marker); }
    void bindMarker(CityMarker* marker, const CityConfig& city) override;
    bool showsRoadThrough(int fortId) const override;
    void updateRoads() override;
    void highlightWay(int sourceCityId, engine::Color color);
    void onRefreshBound();
    void pointArrow();
    void choose(int cityId) const;

    engine::Node* imgDestination = nullptr;
    engine::Node* imgArrow = nullptr;
    EntityCache* pool = nullptr;
    int destination = -1;
    int savedDestination = -1; // over a change of stage
};
