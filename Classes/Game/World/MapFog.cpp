/*
 * Draws two fogs over the world from a camp's outlines and blurs them on a worker thread. The fogs
 * go round by turn: update() fills the masks in Draw, the worker blurs in Blur, and update()
 * brings the result to the screen in Upload. Each side touches the fogs only in its own turn, and
 * so they need no lock. A pending request is taken up only when the round is back at Draw.
 */
#include "Game/World/MapFog.h"

#include "Game/Data/GameOptions.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/World/Spline.h"
#include "engine/draw/Sprite.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"

#include <algorithm>

using engine::Vec2;

static constexpr int kWidth = 336; // pixels, stretched over the whole world
static constexpr int kHeight = 240;

MapFog::MapFog(engine::Node* fogLayer, engine::Size world)
    : layer(fogLayer)
    , worldSize(world)
    , attackFog(CountryWarFog::create(kWidth, kHeight))
    , campFog(CountryWarFog::create(kWidth, kHeight))
{
    attackFog->setBlurRadius(GameOptions::GetInst()->CountryWarFogBlurAttackBound);
    campFog->setBlurRadius(GameOptions::GetInst()->CountryWarFogBlurCampBound);
    const auto bringAgain = [this](void*) {
        if (turn == Turn::Draw) // else it comes anyway
            upload();
    };
    engine::Director::getInstance()->getEventDispatcher()->addListener(
        engine::CustomListener::create(engine::kRendererRecreatedEvent, bringAgain), layer);
    // Started last, since the worker uses the fogs made above.
    worker = std::thread(&MapFog::calcFogThread, this);
}

MapFog::~MapFog()
{
    // Set before the wake, so that the worker finds it. The join has to end before the members go,
    // because the worker still reads them.
    _isQuitFogThread = true;
    wakeWorker();
    worker.join();
}

void MapFog::wakeWorker()
{
    const std::lock_guard lock(sleep); // not between its last look and its wait
    wake.notify_one();
}

void MapFog::calcFogThread()
{
    while (true) {
        {
            std::unique_lock lock(sleep);
            wake.wait(lock, [this] { return _isQuitFogThread || turn == Turn::Blur; });
        }
        for (CountryWarFog* fog : { attackFog.get(), campFog.get() }) {
            // Checked before each fog, so quitting waits for one blur at most.
            if (_isQuitFogThread)
                return;
            fog->blur();
        }
        turn = Turn::Upload;
    }
}

void MapFog::update()
{
    if (isRequested && turn == Turn::Draw) {
        isRequested = false;
        drawOutlines();
        // Changed after the drawing, which the worker must not overlap, and before the wake, or
        // the worker would find nothing to do and sleep on.
        turn = Turn::Blur;
        wakeWorker();
    } else if (turn == Turn::Upload) {
        upload();
        turn = Turn::Draw;
    }
}

void MapFog::refreshNow()
{
    // During a round the worker may hold the fogs, so the work is left to update().
    if (turn != Turn::Draw)
        return request();
    drawOutlines();
    attackFog->blur();
    campFog->blur();
    upload();
}

void MapFog::drawOutlines()
{
    const int camp = player().getStageCampSide();
    std::vector<Outline> outlines;
    std::vector<OutlineSides> sides;
    const auto drawInto = [&](CountryWarFog& fog) {
        fog.clear();
        for (const Outline& outline : outlines)
            drawFog(outline, fog);
    };
    // drawInto() reads the outlines as they are at its call, so each search is followed by its own
    // drawing.
    RoadFounder::findAttackBounds(camp, outlines);
    drawInto(*attackFog);
    RoadFounder::findBounds(camp, outlines, sides);
    drawInto(*campFog);
}

/// The larger an outline, the farther apart the points that stand for its curve.
static float samplingStep(const Outline& points, engine::Size world)
{
    static constexpr float kSmallShare = 0.3f, kSmallStep = 100, kMoreForAll = 200;
    const auto [left, right] = std::ranges::minmax(points, {}, &Vec2::x);
    const auto [bottom, top] = std::ranges::minmax(points, {}, &Vec2::y);
    const float share = (right.x - left.x) / world.width * ((top.y - bottom.y) / world.height);
    // The share is that of the bounding box in the world's area. A box of half the width and half
    // the height has 0.25 and gets a step of 100; one that fills the world gets 300.
    return share < kSmallShare ? kSmallStep
                               : std::trunc((share - kSmallShare) / (1 - kSmallShare) * kMoreForAll + kSmallStep);
}

void MapFog::drawFog(const Outline& points, CountryWarFog& fog) const
{
    if (points.size() < 2 || worldSize.width <= 0 || worldSize.height <= 0)
        return;
    const Spline curve(points);
    const float step = samplingStep(points, worldSize);
    Outline polygon;
    for (int span = 0; span + 1 < std::ssize(points); ++span) {
        // Points 350 apart with a step of 100 give 3 samples, at t = 0, 1/3 and 2/3. The end is
        // left to the next span as its start, so no corner is doubled. A span shorter than the
        // step still gives its start.
        const int samples = std::max(1, static_cast<int>(points[span].distance(points[span + 1]) / step));
        float t = 0;
        for (int i = 0; i < samples; ++i, t += 1 / static_cast<float>(samples)) {
            const Vec2 point = curve.interpolate(span, t);
            // From world units to pixels of the mask: in a world 3360 wide, x = 1000 becomes 100.
            polygon.push_back({ point.x / worldSize.width * kWidth, point.y / worldSize.height * kHeight });
        }
    }
    fog.setMask(polygon);
}

void MapFog::upload()
{
    for (CountryWarFog* fog : { attackFog.get(), campFog.get() }) {
        fog->flush();
        // Only the first upload adds the sprite, stretched from the mask's pixels back to the
        // world's size.
        if (engine::Sprite* sprite = fog->getSprite(); !sprite->getParent()) {
            sprite->setScale(worldSize.width / kWidth, worldSize.height / kHeight);
            layer->addChild(sprite);
        }
    }
}
