#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/CountryWarSeasonPanel/CampStandings.h"

#include <optional>
#include <span>

namespace engine {
class DrawNode;
}

using CampScores = std::span<const int32_t, kCountries>;

/// How far along its axis each camp's corner lies, at most 1. Even a score of 0 keeps away from the centre, so that
/// there is always a shape. Nothing where negative scores leave no total.
std::optional<std::array<float, kCountries>> radarRatios(CampScores scores);

/// A chart with one axis for each country. Its centre, the ends of its axes and its dots have one parent.
class UiCampRadar : public UiBindComponent {
public:
    static UiCampRadar* create(engine::Node* root, const char* centre, const UiNames& axisEnds, const char* background);

    void draw(CampScores scores); // scores without a chart change nothing
    void clear();

private:
    engine::Node* centre = nullptr;
    engine::Node* background = nullptr; // its scale scales the chart
    std::array<engine::Node*, kCountries> axisEnds {};
    std::array<engine::Node*, kCountries> dots {};
    engine::DrawNode* shape = nullptr;
};
