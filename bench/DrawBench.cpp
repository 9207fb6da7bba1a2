#include "bench/Allocations.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/loop/Director.h"
#include "engine/picture/Texture.h"
#include "engine/text/Label.h"
#include "host/OffscreenSurface.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

/// Without a GL surface a frame does everything but the painting.
struct Stage {
    Stage()
    {
        director->setView(View::create("bench", { 1334, 750 }));
        director->startDrawing();
        scene = Scene::create();
        director->runWithScene(scene);
    }
    ~Stage() { Director::purgeInstance(); }

    void measure(benchmark::State& state, const std::function<void()>& change = {})
    {
        for (int i = 0; i < 3; ++i)
            director->step(kFrameInterval);
        const size_t before = countAllocations();
        for (auto _ : state) {
            if (change)
                change();
            director->step(kFrameInterval);
        }
        state.counters["allocations"]
            = static_cast<double>(countAllocations() - before) / static_cast<double>(state.iterations());
        state.counters["drawCalls"] = director->getRenderer()->getStats().drawCalls;
    }

    Director* director = (Director::purgeInstance(), Director::getInstance());
    Scene* scene;
};

Image whitePicture()
{
    Image image { 64, 64 };
    image.pixels.assign(size_t(64) * 64 * 4, 255);
    return image;
}

/// 5,000 sprites of one sheet, three levels deep.
std::vector<Node*> addSprites(Node* scene)
{
    Texture* sheet = Texture::create(whitePicture());
    std::vector<Node*> groups;
    for (int i = 0; i < 50; ++i) {
        Node* group = Node::create();
        group->setPosition(static_cast<float>(i % 10) * 130, static_cast<float>(i / 10) * 150);
        scene->addChild(group);
        groups.push_back(group);
        for (int j = 0; j < 50; ++j) {
            Sprite* parent = Sprite::createWithTexture(sheet, { 0, 0, 32, 32 });
            parent->setPosition(static_cast<float>(j % 10) * 12, static_cast<float>(j / 10) * 25);
            group->addChild(parent);
            Sprite* child = Sprite::createWithTexture(sheet, { 32, 32, 16, 16 });
            child->setRotation(30);
            parent->addChild(child);
        }
    }
    return groups;
}

void standingSprites(benchmark::State& state)
{
    Stage stage;
    addSprites(stage.scene);
    stage.measure(state);
}
BENCHMARK(standingSprites)->Unit(benchmark::kMicrosecond);

void movingSprites(benchmark::State& state)
{
    Stage stage;
    const std::vector<Node*> groups = addSprites(stage.scene);
    stage.measure(state, [&] {
        for (Node* group : groups)
            for (const RefPtr<Node>& sprite : group->getChildren())
                sprite->setPositionX(sprite->getPositionX() + 0.01f);
    });
}
BENCHMARK(movingSprites)->Unit(benchmark::kMicrosecond);

void paintedSprites(benchmark::State& state)
{
    const OffscreenSurface surface(1334, 750);
    Stage stage;
    addSprites(stage.scene);
    stage.measure(state);
}
BENCHMARK(paintedSprites)->Unit(benchmark::kMicrosecond);

/// Each time another text, as counters and clocks have it.
void textsOf50Labels(benchmark::State& state)
{
    Stage stage;
    std::vector<Label*> labels;
    for (int i = 0; i < 50; ++i) {
        labels.push_back(Label::create());
        labels.back()->setPosition(600, static_cast<float>(i) * 15);
        stage.scene->addChild(labels.back());
    }
    int number = 0;
    for (auto _ : state)
        for (Label* label : labels)
            label->setString("部队到达 " + std::to_string(++number));
}
BENCHMARK(textsOf50Labels)->Unit(benchmark::kMicrosecond);

void framesOf50Labels(benchmark::State& state)
{
    Stage stage;
    std::vector<Label*> labels;
    for (int i = 0; i < 50; ++i) {
        labels.push_back(Label::create());
        labels.back()->setPosition(600, static_cast<float>(i) * 15);
        stage.scene->addChild(labels.back());
    }
    int number = 0;
    stage.measure(state, [&] {
        for (Label* label : labels)
            label->setString("部队到达 " + std::to_string(++number));
    });
}
BENCHMARK(framesOf50Labels)->Unit(benchmark::kMicrosecond);

} // namespace
