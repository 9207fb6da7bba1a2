#include "bench/Allocations.h"
#include "engine/action/Action.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"
#include "host/OffscreenSurface.h"

#include <benchmark/benchmark.h>
#include <chrono>

using namespace engine;

namespace {

/// A running scene whose frames are measured.
struct Stage {
    Stage()
    {
        Director::purgeInstance();
        director = Director::getInstance();
        director->setView(View::create("bench", { 1334, 750 }));
        scene = Scene::create();
        director->runWithScene(scene);
    }
    ~Stage() { Director::purgeInstance(); }

    void measure(benchmark::State& state)
    {
        for (int i = 0; i < 3; ++i)
            director->step(kFrameInterval); // what was started has begun
        const size_t before = countAllocations();
        for (auto _ : state)
            director->step(kFrameInterval);
        state.counters["allocations"]
            = static_cast<double>(countAllocations() - before) / static_cast<double>(state.iterations());
    }

    Director* director;
    Scene* scene;
};

void frameWithActions(benchmark::State& state)
{
    Stage stage;
    for (int i = 0; i < state.range(0); ++i) {
        Node* node = Node::create();
        stage.scene->addChild(node);
        switch (i % 4) {
        case 0:
            node->runAction(repeatForever(sequence(moveBy(0.5f, { 30, 0 }), moveBy(0.5f, { -30, 0 }))));
            break;
        case 1:
            node->runAction(repeatForever(sequence(delay(0.03f), call([] {}))));
            break;
        case 2:
            node->runAction(repeatForever(ease(Ease::SineOut, parallel(scaleTo(1, 2), rotateBy(1, 30)))));
            break;
        case 3:
            node->runAction(repeatForever(sequence(fadeTo(0.5f, 100), fadeIn(0.5f))));
            break;
        }
    }
    stage.measure(state);
}
BENCHMARK(frameWithActions)->Arg(1000)->Unit(benchmark::kMicrosecond);

void frameWithTimers(benchmark::State& state)
{
    Stage stage;
    for (int i = 0; i < state.range(0); ++i) {
        Node* node = Node::create();
        stage.scene->addChild(node);
        node->scheduleUpdate();
        node->schedule([](float) {}, 0.1f, "tick");
    }
    stage.measure(state);
}
BENCHMARK(frameWithTimers)->Arg(300)->Unit(benchmark::kMicrosecond);

Node* fill(Node* parent, int levels, int width)
{
    for (int i = 0; levels > 0 && i < width; ++i) {
        Node* child = Node::create();
        child->setContentSize({ 10, 10 });
        child->setPosition(static_cast<float>(i), 0);
        parent->addChild(child);
        fill(child, levels - 1, width);
    }
    return parent;
}

/// Collecting a frame's draw commands; the painting itself is not measured.
void measureVisits(benchmark::State& state, Stage& stage)
{
    using Clock = std::chrono::steady_clock;
    Renderer* const renderer = stage.director->getRenderer();
    if (!renderer) {
        state.SkipWithError("no GL surface");
        return;
    }
    const View* const view = stage.director->getView();
    for (auto _ : state) {
        renderer->beginFrame(view->getFrameSize(), view->getViewport(), view->getWindowSize());
        const Clock::time_point start = Clock::now();
        stage.scene->visit(*renderer, {});
        state.SetIterationTime(std::chrono::duration<double>(Clock::now() - start).count());
    }
    renderer->endFrame(); // paints the last one
    state.counters["calls"] = renderer->getStats().drawCalls;
    state.counters["triangles"] = renderer->getStats().triangles;
}

/// 20,439 nodes of which nothing changes, all hidden by their roots or all visible.
void standingTree(benchmark::State& state)
{
    const OffscreenSurface surface(1334, 750);
    Stage stage;
    fill(stage.scene, 3, 27);
    for (const RefPtr<Node>& node : stage.scene->getChildren())
        node->setVisible(state.range(0) != 0);
    measureVisits(state, stage);
}
BENCHMARK(standingTree)->ArgName("visible")->Arg(0)->Arg(1)->UseManualTime()->Unit(benchmark::kMicrosecond);

/// 5,000 sprites of one sheet, three levels deep.
void visibleSprites(benchmark::State& state)
{
    const OffscreenSurface surface(1334, 750);
    Stage stage;
    Image image { 64, 64 };
    image.pixels.assign(size_t { 4 } * 64 * 64, 255);
    const RefPtr<Texture> sheet = Texture::create(image);
    const auto addSprite = [&](Node* parent, int x, int y) {
        Sprite* sprite = Sprite::createWithTexture(sheet, { static_cast<float>(x % 4) * 16, 0, 16, 16 });
        sprite->setPosition(static_cast<float>(x) * 9, static_cast<float>(y));
        parent->addChild(sprite);
        return sprite;
    };
    for (int column = 0; column < 50; ++column) {
        Node* const first = addSprite(stage.scene, column, 10);
        for (int row = 0; row < 9; ++row) {
            Node* const second = addSprite(first, 1, row * 70);
            for (int i = 0; i < 10; ++i)
                addSprite(second, i, 12);
        }
    }
    measureVisits(state, stage);
}
BENCHMARK(visibleSprites)->UseManualTime()->Unit(benchmark::kMicrosecond);

/// A panel of 200 nodes comes, is searched, and goes.
void panelOpensAndCloses(benchmark::State& state)
{
    Stage stage;
    for (auto _ : state) {
        Node* panel = fill(Node::create(), 2, 14);
        stage.scene->addChild(panel);
        benchmark::DoNotOptimize(panel->findByName("btn_close"));
        panel->removeFromParent();
        drainAutoreleasePool();
    }
}
BENCHMARK(panelOpensAndCloses)->Unit(benchmark::kMicrosecond);

/// Soldiers change their place and their order in every frame.
void sortedSoldiers(benchmark::State& state)
{
    Stage stage;
    std::vector<Node*> soldiers;
    for (int i = 0; i < 300; ++i) {
        soldiers.push_back(Node::create());
        stage.scene->addChild(soldiers.back());
    }
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (size_t i = 0; i < soldiers.size(); ++i) {
            soldiers[i]->setPosition(static_cast<float>(frame % 100), static_cast<float>(i));
            soldiers[i]->setLocalZOrder(static_cast<int>((i * 7919 + static_cast<size_t>(frame)) % 750));
        }
        benchmark::DoNotOptimize(stage.scene->getChildren().front().get());
    }
}
BENCHMARK(sortedSoldiers)->Unit(benchmark::kMicrosecond);

void touchAmongManyListeners(benchmark::State& state)
{
    Stage stage;
    fill(stage.scene, 3, 10);
    for (const RefPtr<Node>& column : stage.scene->getChildren())
        for (const RefPtr<Node>& node : column->getChildren()) {
            TouchListener* listener = TouchListener::create();
            listener->onBegan = [](Touch*) { return false; };
            stage.director->getEventDispatcher()->addListener(listener, node);
        }
    for (auto _ : state) {
        stage.director->getEventDispatcher()->dispatchTouch(TouchPhase::Began, 0, {}, false);
        stage.director->getEventDispatcher()->dispatchTouch(TouchPhase::Ended, 0, {}, false);
    }
}
BENCHMARK(touchAmongManyListeners)->Unit(benchmark::kMicrosecond);

} // namespace
