#pragma once

#include "Game/World/Editors/LinkedDot.h"

#include <set>

/// A corner of the borders: it touches up to five cities.
class CountryWarEditMapDot : public LinkedDot {
public:
    static constexpr size_t kMaxCities = 5;
    void onInit() override { bindLinked(kMaxCities); }

private:
    bool linkDotAt(int x, int y) override;
};

/// Edits the borders of the cities, a net of dots. The world map reads the edges that follow from their links.
class CountryWarEditMap : public LinkedDotEditor {
public:
    struct CountryWarEditMapEdge {
        int dot1 = 0; // by number
        int dot2 = 0;
        int cityId1 = -1; // on its two sides
        int cityId2 = -1;
    };

    static CountryWarEditMap* getInstance() { return instanceOf<CountryWarEditMap>(kCountryWarEditStage); }

    CountryWarEditMapDot* addDot(int x, int y);
    void removeDot(EditorDot* dot) override;
    void publish() override;
    void saveEdgeConfig();
    /// Among the edges that were last saved, in either order.
    bool hasEdge(int dot1, int dot2) const { return edgePairs.contains(std::minmax(dot1, dot2)); }

private:
    void onLoad() override;
    void loadCitys() { drawCityPictures(true); }
    void readConfig();
    std::vector<CountryWarEditMapEdge> deriveEdges();

    std::set<std::pair<int, int>> edgePairs;
};
