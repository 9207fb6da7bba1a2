#pragma once

#include "Game/World/Editors/EditorDot.h"

#include <unordered_map>

/// A bend of a road: blue until it is first selected, and red from when it is selected no more.
class CountryWarEditRoadMapDot : public EditorDot {
public:
    void onInit() override;
    void setSelected(bool value) override;
    void refresh() override;

private:
    engine::Color getSquareColor() const override;

    engine::Text* txtName = nullptr;
    bool wasSelected = false;
};

struct CountryWarEditRoad {
    bool joins(int a, int b) const { return (cityID1 == a && cityID2 == b) || (cityID1 == b && cityID2 == a); }

    int cityID1 = -1;
    int cityID2 = -1;
    std::vector<CountryWarEditRoadMapDot*> dots; // the map owns them
    /// A road with a fort gets no dots; the file keeps what it had, x and y by turns, until the road gets some.
    std::vector<int> keptPoints;
};

/// Bends the roads. A tap on two cities picks the road between them.
class CountryWarEditRoadMap : public MapEditor {
public:
    using Dot = CountryWarEditRoadMapDot;

    static CountryWarEditRoadMap* getInstance() { return instanceOf<CountryWarEditRoadMap>(kCountryWarEditRoadStage); }

    bool isDragMode() const override { return dragMode; }
    void setDragMode(bool value) override;
    /// Straight red lines between the cities that the table of roads joins.
    bool showsStraightRoads() const { return moveMode; }
    void showStraightRoads(bool value);
    void refreshRoads();

    void selectCity(int cityId);
    // Null when there is none. The cities may be given in either order.
    CountryWarEditRoad* getSelectedRoad() { return getTargetRoad(firstCityId, secondCityId); }
    CountryWarEditRoad* getTargetRoad(int a, int b);
    bool isValidRoad(int a, int b) { return getTargetRoad(a, b); }
    engine::DrawNode* getCityDrawNode(int cityId) const;
    /// The first city whose first two roads lead to these two, or -1.
    static int getFortBetweenCity(int a, int b);

    // At the road's end. Null without such a road, or without a selected one.
    Dot* addDot(int cityId1, int cityId2, int x, int y);
    Dot* addDot(int x, int y);
    Dot* getDot(int x, int y) const { return findDotNear(dots, x, y); }
    Dot* getDotByItemIndex(int number) const { return findDotByNumber(dots, number); }
    void setSelectedDot(EditorDot* dot) override;
    void removeDot(EditorDot* dot) override;

    void publish() override;
    /// A file to begin with: one bend in the middle of each road.
    static void generateRoadDetail();

private:
    void onLoad() override;
    void onUnload() override;
    void drawCity();
    void readConfig();
    void paintCity(int cityId, engine::Color color) const;
    void dropPickedCities();

    std::vector<CountryWarEditRoad> roads; // in the order of their table
    std::vector<Dot*> dots;
    std::unordered_map<int, engine::DrawNode*> cityDiscs;
    engine::DrawNode* roadLines = nullptr;
    bool dragMode = false;
    // These three outlive the map.
    int firstCityId = -1;
    int secondCityId = -1;
    int cityClicks = 0;
};
