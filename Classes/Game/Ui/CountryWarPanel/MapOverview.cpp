/*
 * Small pictures of the world are related to world coordinates here, and the camera's frame, roads
 * and camp territories are drawn on them. A ratio from ratioToWorld or ratioToStage feeds the
 * drawing functions, which shrink world points with toOverview. In the other direction, toWorld
 * turns a point on the picture into a world point, which sendCameraTo can take.
 */
#include "Game/Ui/CountryWarPanel/MapOverview.h"

#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Runtime/GameText.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMap.h"
#include "engine/action/Action.h"
#include "engine/draw/DrawNode.h"
#include "engine/widget/ImageView.h"

#include <cmath>
#include <numbers>

static CountryWarMap& map() { return *CountryWarMap::getInstance(); }
// A zero divisor gives 0 instead of infinity, so without a world size the ratio is 0 and toWorld
// then answers the origin.
static float quotient(float a, float b) { return b == 0 ? 0 : a / b; }

engine::Vec2 ratioToWorld(engine::Size picture)
{
    const engine::Size world = map().getWorldSize();
    return { quotient(picture.width, world.width), quotient(picture.height, world.height) };
}

engine::Vec2 ratioToStage(engine::Size picture, int stageType)
{
    static constexpr engine::Size kWorld { 12792, 9408 }, kVersus { 1040, 1040 };
    // Stage types other than 1 count as the world. A picture 520 wide has a ratio of 0.5 on the
    // versus map.
    const engine::Size world = stageType == 1 ? kVersus : kWorld;
    return { picture.width / world.width, picture.height / world.height };
}

engine::Vec2 toWorld(engine::Vec2 overview, engine::Vec2 ratio)
{
    return { quotient(overview.x, ratio.x), quotient(overview.y, ratio.y) };
}

void drawViewFrame(engine::DrawNode* frame, engine::Vec2 ratio, engine::Color color)
{
    const engine::Size view = map().getViewRect().size;
    frame->clear();
    // The rectangle starts at the node's own origin and carries the view's size alone. It needs
    // drawing again when that size changes, while a moving camera needs just placeViewFrame.
    frame->drawRect({}, toOverview({ view.width, view.height }, ratio), color);
}

void placeViewFrame(engine::Node* frame, engine::Vec2 ratio)
{
    frame->setPosition(toOverview(map().getViewRect().origin, ratio));
}

void updateCityGraph()
{
    for (const CountryCity& city : countryWar().cities)
        CountryManager::getInstance()->updateCityInfo(city.cityId, city.holderCamp, city.warState);
}

std::vector<Outline> outlinesOfCamp(int camp)
{
    std::vector<Outline> outlines;
    std::vector<OutlineSides> sides;
    // findBounds fills both lists, but the sides are dropped.
    RoadFounder::findBounds(camp, outlines, sides);
    return outlines;
}

engine::Node* makeRoadLine(const char* picture, const RoadConfig& road, engine::Vec2 from, engine::Vec2 to)
{
    const engine::Vec2 way = to - from;
    auto* line = engine::ImageView::create(picture, engine::PictureKind::Frame);
    // Read before the size is overridden: the line is stretched in length and keeps the picture's
    // own thickness.
    const float height = line->getContentSize().height;
    line->setSliced(true);
    line->ignoreContentAdaptWithSize(false);
    // Anchored at the middle of its left edge, the line starts at `from` and turns around that
    // point.
    line->setAnchorPoint({ 0, 0.5f });
    line->setPosition(from);
    // Radians become degrees with the sign turned: a road straight up, way (0, 10), gets -90.
    line->setRotation(-std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
    line->setContentSize({ std::trunc(way.length()), height });
    line->setName(formatted("road:%d_%d", road.cityID1, road.cityID2));
    return line;
}

void drawTerritoryOutlines(engine::DrawNode* node, const std::vector<Outline>& outlines, engine::Vec2 ratio)
{
    static constexpr engine::Color kNoFill { 0, 0, 0, 0 }, kBorder { 51, 51, 51, 120 };
    // Each outline is copied, because its points are scaled in place and the caller's must stay in
    // world coordinates.
    for (Outline outline : outlines) {
        for (engine::Vec2& point : outline)
            point = toOverview(point, ratio);
        node->drawPolygon(outline, kNoFill, 1, kBorder);
    }
}

void drawTerritoryArea(engine::DrawNode* node, int camp, engine::Vec2 ratio, uint8_t alpha)
{
    // A copy, so setting the alpha leaves the shared colour table as it is. A camp without a
    // colour draws nothing.
    std::optional<engine::Color> fill = g_CountryWarAreaColor[camp];
    if (!fill)
        return;
    fill->a = alpha;
    for (const CountryCity& city : countryWar().cities) {
        if (city.holderCamp != camp)
            continue;
        for (const auto& [a, b, c] : CountryManager::getInstance()->getCityEdges(city.cityId))
            node->drawTriangle(toOverview(a, ratio), toOverview(b, ratio), toOverview(c, ratio), *fill);
    }
}

void showUnrest(engine::Node* mark, bool isFoughtOver, int actionTag)
{
    if (!isFoughtOver) {
        // The blink may be stopped in its hidden half, so the mark has to be made visible again.
        // This ends every action on the mark, not just the blinking.
        mark->stopAllActions();
        mark->setVisible(true);
    } else if (!mark->getActionByTag(actionTag)) {
        // The tag lets the next call find the blinking, so repeated refreshes neither restart it
        // nor stack a second one.
        engine::Action* blinking = engine::repeatForever(engine::blink(1, 1));
        blinking->setTag(actionTag);
        mark->runAction(blinking);
    }
}

void stopCamera()
{
    map().setSpeed({});
    map().setScaleSpeed(0);
}

void sendCameraTo(engine::Vec2 world)
{
    // Speeds left from an earlier movement are zeroed first, so that they don't act on the new
    // glide.
    stopCamera();
    map().setFastMove(world);
    map().refreshPart(true);
}
