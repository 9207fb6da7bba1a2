/*
 * Draws the scores of the eight countries as a filled polygon with a dot at each corner.
 * radarRatios turns scores into shares of the axes, and draw carries these onto the line from the
 * centre to each axis end. create must find all named widgets first, since draw reads their
 * positions each time.
 */
#include "Game/Ui/CountryWarSeasonPanel/UiCampRadar.h"

#include "Game/Framework/UiWidgets.h"
#include "engine/draw/DrawNode.h"

#include <algorithm>
#include <numeric>

static constexpr int kShapeZ = 10, kDotZ = 12;
static constexpr float kLineWidth = 2;
static constexpr engine::Color kFill { 115, 71, 37, 128 }, kOutline { 191, 156, 77, 255 };

std::optional<std::array<float, kCountries>> radarRatios(CampScores scores)
{
    // Starts at 8, one for each country, so that scores of 0 alone still leave a total.
    const double total = std::accumulate(scores.begin(), scores.end(), double { kCountries });
    if (total <= 0)
        return std::nullopt;
    // A tenth of the best score, but at least 0.3, is added to each score.
    const double rest = std::max(std::ranges::max(scores), 3) / 10.0;
    std::array<float, kCountries> ratios {};
    for (int camp = 0; camp < kCountries; ++camp) {
        const double value = rest + scores[camp], whole = 3 * value + total;
        // For one score of 10 and seven of 0, the total is 18 and the rest 1: the best gets 44 /
        // 51, about 0.86, the others 4 / 21, about 0.19.
        ratios[camp] = whole == 0 ? 0 : static_cast<float>(std::min(4 * value / whole, 1.0));
    }
    return ratios;
}

UiCampRadar* UiCampRadar::create(
    engine::Node* root, const char* centre, const UiNames& axisEnds, const char* background)
{
    auto* chart = make<UiCampRadar>(root, "");
    chart->bind(chart->centre, centre);
    chart->bind(chart->background, background);
    chart->bindAll(chart->axisEnds, axisEnds);
    chart->bindAll(chart->dots, "img_dot_%d");
    for (engine::Node* dot : chart->dots)
        dot->setLocalZOrder(kDotZ);
    chart->shape = engine::DrawNode::create(kLineWidth);
    // The shape joins the parent of the centre, so the corners computed from widget positions fit
    // it unchanged.
    engine::Node* parent = chart->centre->getParent();
    (parent ? parent : root)->addChild(chart->shape, kShapeZ);
    return chart;
}

void UiCampRadar::draw(CampScores scores)
{
    const auto ratios = radarRatios(scores);
    if (!ratios)
        return;
    const engine::Vec2 middle = centre->getPosition();
    std::array<engine::Vec2, kCountries> corners;
    for (int camp = 0; camp < kCountries; ++camp) {
        // At ratio 0.5 and scale 1 the corner lies halfway to the axis end.
        corners[camp] = middle + (axisEnds[camp]->getPosition() - middle) * ((*ratios)[camp] * background->getScale());
        dots[camp]->setPosition(corners[camp]);
    }
    setAllVisible(dots, true);
    // Without this the polygon drawn before would remain beneath the new one.
    shape->clear();
    shape->drawPolygon(corners, kFill, 0, kFill);
    shape->drawOutline(corners, true, kOutline);
}

void UiCampRadar::clear()
{
    setAllVisible(dots, false);
    shape->clear();
}
