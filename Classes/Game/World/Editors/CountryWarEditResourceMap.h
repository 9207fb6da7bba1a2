#pragma once

#include "Game/Runtime/Message.h"
#include "Game/World/Editors/EditorDot.h"

inline constexpr Message<> kEditorDotSelected { 0 }; // the editor of points has another selected dot

/// A resource point or a bandits' point of a city.
class CountryWarEditResourceDot : public EditorDot {
public:
    enum DotType { kNone, kResource, kBandits };

    void onInit() override;
    virtual int getDotType() const { return dotType; }
    virtual void setDotType(int type);
    CountryWarEditResourceDot* coloneSelf();

    int cityId = -1;
    int pointId = -1; // of bandits that were read from their table

private:
    engine::Color getSquareColor() const override;

    int dotType = kNone;
};

/// Places the resource points and the bandits' points. Each list is ordered by city, and numbered anew when published.
class CountryWarEditResourceMap : public MapEditor {
public:
    using Dots = std::vector<CountryWarEditResourceDot*>;

    static CountryWarEditResourceMap* getInstance()
    {
        return instanceOf<CountryWarEditResourceMap>(kCountryWarEditResourceStage);
    }

    // A new point belongs to the nearest city.
    void addResDot(int x, int y);
    void addBarbarianDot(int x, int y);
    void setSelectedDot(EditorDot* dot) override;
    void removeDot(EditorDot* dot) override;
    void publish() override;

private:
    void onLoad() override;
    void onUnload() override;
    void drawCity() { drawCityDiscs(); }
    void loadCitys() { drawCityPictures(false); }
    void readConfig();
    void drawTerritories();
    CountryWarEditResourceDot* addPoint(int type, int cityId, int x, int y);

    Dots resourceDots, banditDots; // the map owns them
};
