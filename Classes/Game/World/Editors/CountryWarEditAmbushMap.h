#pragma once

#include "Game/World/Editors/LinkedDot.h"

struct EditorCityFortConfig;

/// A fort, between the one or two cities to which it is linked. As a plain dot it can be neither seen nor touched.
class CountryWarEditAmbushDot : public LinkedDot {
public:
    enum DotType { kPlain, kFort };

    void onInit() override;
    void addCity(const City* city) override;
    int getDotType() const { return dotType; }
    void setDotType(int type);

    // What is published. An id that names no city of the map stays, until a link takes its place.
    int fortId = -1;
    std::array<int, 2> publishedCities { -1, -1 };

private:
    int dotType = kPlain;
};

/// Places the forts on the roads.
class CountryWarEditAmbushMap : public LinkedDotEditor {
public:
    static CountryWarEditAmbushMap* getInstance()
    {
        return instanceOf<CountryWarEditAmbushMap>(kCountryWarEditAmbushStage);
    }

    const std::vector<CountryWarEditAmbushDot*>& getForts() const { return forts; }
    /// A fort, with the next id after the highest.
    CountryWarEditAmbushDot* addResDot(int x, int y);
    /// With the row's id and place, but without its cities.
    void loadResDot(const EditorCityFortConfig& row);
    CountryWarEditAmbushDot* addDot(int x, int y);
    void removeDot(EditorDot* dot) override;
    void publish() override;

private:
    void onLoad() override;
    void onUnload() override;
    void drawCity() { drawCityDiscs(); }
    void readConfig();
    CountryWarEditAmbushDot* addFort(int fortId, int x, int y);

    std::vector<CountryWarEditAmbushDot*> forts;
};
