#pragma once

#include "Game/World/Editors/EditorDot.h"

/// A city's marker. It can be dragged, but not selected.
class CountryWarEditMapCityDot : public EditorDot {
public:
    static constexpr const char* kLayout = "ui/countryWar/countryWarEditCityDot.csb";

    void onInit() override;
    /// It goes to the city's place in the editor's table, if it has one.
    void setCityId(int id);
    int getCityId() const { return cityId; }

private:
    engine::Color getSquareColor() const override { return ink::kRed; }
    void onClicked() override { }
    void onDragged(engine::Vec2 point, bool isReleased) override;

    engine::Text* txtCityName = nullptr;
    engine::Text* txtCityId = nullptr;
    int cityId = -1;
};

/// Moves the cities.
class CountryWarEditMapCity : public MapEditor {
public:
    static CountryWarEditMapCity* getInstance() { return instanceOf<CountryWarEditMapCity>(kCountryWarEditCityStage); }

    const std::vector<CountryWarEditMapCityDot*>& getDots() const { return dots; }
    void publish() override;

private:
    void onLoad() override { drawCity(); }
    void onUnload() override { dots.clear(); }
    void drawCity();

    std::vector<CountryWarEditMapCityDot*> dots; // in the order of the graph
};
