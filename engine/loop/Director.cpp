/*
 * Turns clock readings into frames: mainLoop() measures the time that passed, and step() hands it
 * to the services before it draws. A new scene takes over at once in runScene(), while layout
 * requests wait in a list for their place in the frame. One instance holds all of this, made by
 * the first getInstance() and torn down by purgeInstance().
 */
#include "engine/loop/Director.h"

#include "engine/action/ActionManager.h"
#include "engine/audio/Audio.h"
#include "engine/draw/Renderer.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Node.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Label.h"

#include <GLES2/gl2.h>
#include <chrono>
#include <cmath>

namespace engine {

static Director* instance = nullptr;

// Steady, so setting the system's time neither stretches a frame nor makes its length negative.
static double secondsSinceStart()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

Director* Director::getInstance()
{
    if (!instance)
        instance = new Director;
    return instance;
}

void Director::purgeInstance()
{
    if (!instance)
        return;
    instance->clear();
    delete instance;
    instance = nullptr;
}

Director::Director()
    : actionManager(std::make_unique<ActionManager>())
    , eventDispatcher(std::make_unique<EventDispatcher>())
    , clock(secondsSinceStart)
{
}

Director::~Director() = default;

/// While the instance still answers: what dies here says good-bye to the services.
void Director::clear()
{
    // Comes first: the scene's onExit() and cleanup() run in here, while the scheduler, the
    // actions and the dispatcher still hold their entries.
    runScene(nullptr);
    statsLabel = nullptr;
    layoutPasses.clear();
    scheduler.clear();
    actionManager->clear();
    eventDispatcher->clear();
    audio::stopAll();
    drainAutoreleasePool();
}

void Director::setView(View* value)
{
    becomeMainThread();
    view = value;
    if (view && !renderer && glGetString(GL_VERSION)) // a context is current
        startDrawing();
}

Size Director::getWindowSize() const { return view ? view->getWindowSize() : Size {}; }

Size Director::getWindowSizeInPixels() const
{
    return view
        ? Size { view->getWindowSize().width * view->getScale(), view->getWindowSize().height * view->getScale() }
        : Size {};
}

void Director::runScene(Scene* scene)
{
    if (view && scene)
        view->fixWindowSize();
    // The local reference keeps the old scene alive through onExit() and cleanup(), when
    // getRunningScene() already gives the new one.
    const RefPtr<Scene> before = std::exchange(runningScene, scene);
    if (before == scene)
        return;
    if (before) {
        before->onExit();
        before->cleanup();
    }
    if (scene)
        scene->onEnter();
}

Scene* Director::getRunningScene() const { return runningScene; }

void Director::setAnimationInterval(float seconds)
{
    if (!(seconds > 0) || seconds == animationInterval)
        return;
    animationInterval = seconds;
    // Drops the time since the last frame: the next mainLoop() measures from here.
    lastFrame = clock();
}

void Director::setHighAnimationIntervalEnabled(bool high)
{
    // Between the two paces, about 0.0167 and 0.0333, so a repeated call changes nothing.
    constexpr float kBetween = 0.028f;
    if (high && animationInterval > kBetween)
        setAnimationInterval(kFrameInterval);
    else if (!high && animationInterval < kBetween)
        setAnimationInterval(2 * kFrameInterval);
}

void Director::stopAnimation()
{
    animating = false;
    audio::suspend(true);
}

void Director::startAnimation()
{
    // After a stop the next frame gets 0. A second start while running leaves the flag alone, and
    // no time is lost.
    firstFrame |= !animating;
    animating = true;
    audio::suspend(false);
}

void Director::mainLoop()
{
    if (!animating)
        return;
    const double now = clock();
    const double passed = firstFrame ? 0 : now - lastFrame;
    firstFrame = false;
    lastFrame = now;
    step(static_cast<float>(passed));
}

void Director::step(float dt)
{
    if (!animating)
        return;
    // Counted before input is delivered: a timer that a handler starts now carries this number,
    // and tick() gives it 0 instead of time from before it began.
    ++totalFrames;
    deltaTime = std::isfinite(dt) && dt > 0 ? dt : 0;
    if (view)
        view->deliverInput(*eventDispatcher);
    scheduler.runMainThreadQueue();
    scheduler.tick(deltaTime);
    // tick() applies the time scale itself, the actions need it applied here, and audio gets the
    // real time. At scale 0.5, a frame of 0.02 s gives the actions 0.01.
    actionManager->update(deltaTime * scheduler.getTimeScale());
    audio::update(deltaTime);
    runLayoutPasses();
    draw();
    drainAutoreleasePool();
}

void Director::requestLayout(Node* node, void (*pass)(Node* node))
{
    if (node && pass)
        layoutPasses.push_back({ node, pass });
}

void Director::runLayoutPasses()
{
    // One pass may ask for others, an inner list for the one around it. Two that never agree go on in the next frame.
    constexpr int kRounds = 8;
    for (int round = 0; round < kRounds && !layoutPasses.empty(); ++round) {
        // Requests made by a running pass land behind this count and wait for the next round.
        const size_t count = layoutPasses.size();
        for (size_t i = 0; i < count; ++i) {
            // A copy, because a pass that calls requestLayout() may make the vector move its
            // entries.
            const LayoutPass pass = layoutPasses[i];
            if (const RefPtr<Node> node = pass.node.get())
                pass.run(node);
        }
        layoutPasses.erase(layoutPasses.begin(), layoutPasses.begin() + static_cast<std::ptrdiff_t>(count));
    }
}

void Director::startDrawing() { renderer = std::make_shared<Renderer>(); }

void Director::renewContext()
{
    GlName::loseAll();
    glyphs::clear();
    // After stopDrawing() there is still no renderer. Otherwise the new one is in place before
    // listeners hear the event.
    if (renderer)
        startDrawing();
    eventDispatcher->dispatchCustom(kRendererRecreatedEvent);
}

void Director::draw()
{
    if (!renderer || !view || !painting)
        return;
    renderer->beginFrame(view->getFrameSize(), view->getViewport(), view->getWindowSize());
    if (statsShown && runningScene)
        runningScene->markChanged(); // the numbers stand beside it
    renderer->drawScene(runningScene);
    if (statsShown)
        drawStats();
    renderer->endFrame();
}

/// Draw calls, triangles and frames a second, in the lower left corner.
void Director::drawStats()
{
    constexpr double kRefresh = 0.5; // seconds
    const double now = clock();
    if (!statsLabel || now - statsTime >= kRefresh) {
        // Once the label exists, at least kRefresh has passed, so this never divides by 0: 30
        // frames in 0.5 s show as 60.0.
        const double pace = statsLabel ? (totalFrames - statsFrames) / (now - statsTime) : 0;
        const Renderer::Stats& stats = renderer->getStats();
        char text[96];
        std::snprintf(text, sizeof(text), "%d calls\n%d triangles\n%.1f / s", stats.drawCalls, stats.triangles, pace);
        if (!statsLabel) {
            TextStyle style;
            style.outlineSize = 1;
            statsLabel = Label::create({}, style);
            statsLabel->setAnchorPoint({ 0, 0 });
            statsLabel->setPosition(8, 8);
        }
        statsLabel->setString(text);
        statsTime = now;
        statsFrames = totalFrames;
    }
    statsLabel->visit(*renderer, {});
}

} // namespace engine
