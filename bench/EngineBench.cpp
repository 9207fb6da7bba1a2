/*
 * Measures the engine alone, without the game. Each benchmark builds its nodes in a local
 * EmptyScene, and the number given to Arg sets how many there are or, in standingTree, whether
 * they show. Some hand whole frames to measureFrames, with an optional callback for work to be
 * done besides. The others write their own loop around the calls in question, so that only these
 * are timed.
 */
#include "bench/Screen.h"
#include "engine/action/Action.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

void frameWithActions(benchmark::State& state)
{
    const EmptyScene stage;
    for (int i = 0; i < state.range(0); ++i) {
        Node* node = Node::create();
        stage.scene->addChild(node);
        // The nodes are dealt out evenly over four kinds of action: of 1000 nodes each kind gets
        // 250.
        switch (i % 4) {
        case 0:
            // The two moves cancel each other, so the node swings about its place however long the
            // benchmark runs.
            node->runAction(repeatForever(sequence(moveBy(0.5f, { 30, 0 }), moveBy(0.5f, { -30, 0 }))));
            break;
        case 1:
            // At 60 frames a second 0.03 s is less than two frames, so this sequence ends and
            // starts over again and again, which the longer actions seldom do.
            node->runAction(repeatForever(sequence(delay(0.03f), call([] { }))));
            break;
        case 2:
            node->runAction(repeatForever(ease(Ease::SineOut, parallel(scaleTo(1, 2), rotateBy(1, 30)))));
            break;
        case 3:
            node->runAction(repeatForever(sequence(fadeTo(0.5f, 100), fadeIn(0.5f))));
            break;
        }
    }
    measureFrames(state);
}
BENCHMARK(frameWithActions)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// Every one of many acting nodes stops what it does and begins something else, all in one frame.
void actionsChangeAtOnce(benchmark::State& state)
{
    const EmptyScene stage;
    for (int i = 0; i < state.range(0); ++i)
        stage.scene->addChild(Node::create());
    measureFrames(state, [&] {
        for (const RefPtr<Node>& node : stage.scene->getChildren()) {
            node->stopAllActions();
            // At one round a frame, a delay of a full second never ends by itself before the next
            // round stops it.
            node->runAction(delay(1));
        }
    });
}
BENCHMARK(actionsChangeAtOnce)->Arg(300)->Arg(3000)->Unit(benchmark::kMicrosecond);

void frameWithTimers(benchmark::State& state)
{
    const EmptyScene stage;
    for (int i = 0; i < state.range(0); ++i) {
        Node* node = Node::create();
        stage.scene->addChild(node);
        node->scheduleUpdate();
        // At 60 frames a second this falls due in about one frame of six, while the update above
        // is for every frame.
        node->schedule([](float) { }, 0.1f, "tick");
    }
    measureFrames(state);
}
BENCHMARK(frameWithTimers)->Arg(300)->Unit(benchmark::kMicrosecond);

// Hangs a tree below parent and returns parent, so that the call can stand where the root is
// needed. The count grows by powers of width: 3 levels of 27 give 27 + 729 + 19,683 = 20,439
// nodes, and 2 levels of 14 give 14 + 196 = 210. With levels at 0 nothing is added, which ends the
// recursion.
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

/// 20,439 nodes of which nothing changes, all hidden by their roots or all visible.
void standingTree(benchmark::State& state)
{
    const EmptyScene stage;
    fill(stage.scene, 3, 27);
    for (const RefPtr<Node>& node : stage.scene->getChildren())
        node->setVisible(state.range(0) != 0);
    measureFrames(state);
}
BENCHMARK(standingTree)->ArgName("visible")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// A panel of 200 nodes comes, is searched, and goes.
void panelOpensAndCloses(benchmark::State& state)
{
    const EmptyScene stage;
    for (auto _ : state) {
        // Building the panel is part of what is timed, unlike the trees of the other benchmarks.
        Node* panel = fill(Node::create(), 2, 14);
        stage.scene->addChild(panel);
        // fill() gives no node a name, so this search has no match to stop at.
        benchmark::DoNotOptimize(panel->findByName("btn_close"));
        panel->removeFromParent();
        // No frame runs in this loop, so the pool is emptied by hand, and the cost of freeing
        // counts in the round that caused it.
        drainAutoreleasePool();
    }
}
BENCHMARK(panelOpensAndCloses)->Unit(benchmark::kMicrosecond);

/// Soldiers change their place and their order in every frame.
void sortedSoldiers(benchmark::State& state)
{
    const EmptyScene stage;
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
            // 7919 leaves 419 when divided by 750 and shares no factor with it, so no two soldiers
            // have the same order in a frame. In frame 1 the first three get 1, 420 and 89. The
            // next frame adds one to each, and whoever stood at 749 falls back to 0.
            soldiers[i]->setLocalZOrder(static_cast<int>((i * 7919 + static_cast<size_t>(frame)) % 750));
        }
        // Reading the children here makes the loop pay for any sorting that is put off until they
        // are asked for.
        benchmark::DoNotOptimize(stage.scene->getChildren().front().get());
    }
}
BENCHMARK(sortedSoldiers)->Unit(benchmark::kMicrosecond);

void touchAmongManyListeners(benchmark::State& state)
{
    const EmptyScene stage;
    fill(stage.scene, 3, 10);
    for (const RefPtr<Node>& column : stage.scene->getChildren())
        for (const RefPtr<Node>& node : column->getChildren()) {
            // Only the second level listens: 10 columns of 10 nodes make 100 listeners among 1,110
            // nodes.
            TouchListener* listener = TouchListener::create();
            listener->onBegan = [](Touch*) { return false; };
            Director::getInstance()->getEventDispatcher()->addListener(listener, node);
        }
    for (auto _ : state) {
        // Began and Ended carry the same touch id, so no touch is left open for the next round.
        Director::getInstance()->getEventDispatcher()->dispatchTouch(TouchPhase::Began, 0, {}, false);
        Director::getInstance()->getEventDispatcher()->dispatchTouch(TouchPhase::Ended, 0, {}, false);
    }
}
BENCHMARK(touchAmongManyListeners)->Unit(benchmark::kMicrosecond);

} // namespace
