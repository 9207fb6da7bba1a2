#include "Game/Ui/CountryWarPanel/MapOverview.h"

#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Ui/Common/Cells/Camps.h"
#include "Game/World/CountryManager.h"
#include "Game/World/CountryWarMap.h"
#include "engine/action/Action.h"
#include "engine/draw/DrawNode.h"

static CountryWarMap& map() { return *CountryWarMap::getInstance(); }
static float quotient(float a, float b) { return b == 0 ? 0 : a / b; }

engine::Vec2 ratioToWorld(engine::Size picture)
{
    const engine::Size world = map().getWorldSize();
    return { quotient(picture.width, world.width), quotient(picture.height, world.height) };
}

engine::Vec2 toWorld(engine::Vec2 overview, engine::Vec2 ratio)
{
    return { quotient(overview.x, ratio.x), quotient(overview.y, ratio.y) };
}

void drawViewFrame(engine::DrawNode* frame, engine::Vec2 ratio, engine::Color color)
{
    const engine::Size view = map().getViewRect().size;
    frame->clear();
    frame->drawRect({}, toOverview({ view.width, view.height }, ratio), color);
}

void placeViewFrame(engine::Node* frame, engine::Vec2 ratio)
{
    frame->setPosition(toOverview(map().getViewRect().origin, ratio));
}

void drawTerritoryOutlines(engine::DrawNode* node, const std::vector<Outline>& outlines, engine::Vec2 ratio)
{
    static constexpr engine::Color kNoFill { 0, 0, 0, 0 }, kBorder { 51, 51, 51, 120 };
    for (Outline outline : outlines) {
        for (engine::Vec2& point : outline)
            point = toOverview(point, ratio);
        node->drawPolygon(outline, kNoFill, 1, kBorder);
    }
}

void drawTerritoryArea(engine::DrawNode* node, int camp, engine::Vec2 ratio, uint8_t alpha)
{
    std::optional<engine::Color> fill = g_CountryWarAreaColor[camp];
    if (!fill)
        return;
    fill->a = alpha;
    for (const CountryCity& city : CountryWarProcessor::sharedCountryWarProcessor()->cities) {
        if (city.holderCamp != camp)
            continue;
        for (const auto& [a, b, c] : CountryManager::getInstance()->getCityEdges(city.cityId))
            node->drawTriangle(toOverview(a, ratio), toOverview(b, ratio), toOverview(c, ratio), *fill);
    }
}

void showUnrest(engine::Node* mark, bool isFoughtOver, int actionTag)
{
    if (!isFoughtOver) {
        mark->stopAllActions();
        mark->setVisible(true);
    } else if (!mark->getActionByTag(actionTag)) {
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
    stopCamera();
    map().setFastMove(world);
    map().refreshPart(true);
}
