/*
 * Measures what frames of different content cost: sprites at rest and in motion, overlapping
 * soldiers, name plates, drawings and changing labels. Each benchmark opens an EmptyScene, fills
 * it and passes the state to measureFrames, with a callback where something has to change from
 * frame to frame. The painted ones put the same helpers' scenes through measurePaintedFrames.
 * textsOf50Labels alone times plain calls without a frame.
 */
#include "bench/Screen.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Sprite.h"
#include "engine/picture/Texture.h"
#include "engine/text/Label.h"

#include <benchmark/benchmark.h>
#include <random>

using namespace engine;

namespace {

Image whitePicture()
{
    Image image { 64, 64 };
    // Four bytes a pixel, all at 255, make 16,384 bytes of opaque white.
    image.pixels.assign(size_t(64) * 64 * 4, 255);
    return image;
}

/// 5,000 sprites of one sheet, three levels deep.
std::vector<Node*> addSprites(Node* scene)
{
    Texture* sheet = Texture::create(whitePicture());
    std::vector<Node*> groups;
    // 50 groups of 50 parents with one child each make 50 * 50 * 2 sprites. The groups stand in
    // five rows of ten.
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

// Nothing changes between the frames; movingSprites is the counterpart on the same scene.
void standingSprites(benchmark::State& state)
{
    const EmptyScene stage;
    addSprites(stage.scene);
    measureFrames(state);
}
BENCHMARK(standingSprites)->Unit(benchmark::kMicrosecond);

void movingSprites(benchmark::State& state)
{
    const EmptyScene stage;
    const std::vector<Node*> groups = addSprites(stage.scene);
    measureFrames(state, [&] {
        // Only the parents are moved. Their children have places relative to them, so they move
        // along and all 5,000 end up elsewhere.
        for (Node* group : groups)
            for (const RefPtr<Node>& sprite : group->getChildren())
                sprite->setPositionX(sprite->getPositionX() + 0.01f);
    });
}
BENCHMARK(movingSprites)->Unit(benchmark::kMicrosecond);

/// Places by chance, the same in each run.
struct Scatter {
    Vec2 next(Size area = kScreenSize)
    {
        // The remainder stays below the side: 0 to 7 for a side of 8. A side under 1 would divide
        // by zero. The braces also fix the order of the two draws, x before y.
        return { static_cast<float>(random() % static_cast<unsigned>(area.width)),
            static_cast<float>(random() % static_cast<unsigned>(area.height)) };
    }
    std::mt19937 random { 1 };
};

/// 18 troops of 16 soldiers from four sheets. They stand so close that neighbours overlap; the lower one is in front.
std::vector<Sprite*> addSoldiers(Node* scene)
{
    constexpr int kTroops = 18;
    constexpr int kSoldiers = 16;
    Texture* sheets[4];
    for (Texture*& sheet : sheets)
        sheet = Texture::create(whitePicture());
    Scatter scatter;
    std::vector<Sprite*> soldiers;
    for (int troop = 0; troop < kTroops; ++troop) {
        // Six troops to a row: troop 8 starts at 300 + 2 * 120 = 540 and 150 + 150 = 300.
        const Vec2 cell = Vec2 { 300, 150 } + Vec2 { float(troop % 6) * 120, float(troop / 6) * 150 };
        for (int i = 0; i < kSoldiers; ++i) {
            // Each row starts one sheet earlier: troops 0, 6 and 12 use sheets 0, 3 and 2.
            // Neighbours beside and below each other thus never share one.
            Sprite* soldier = Sprite::createWithTexture(sheets[(troop + troop / 6) % std::size(sheets)]);
            soldier->setPosition(cell + Vec2 { float(i % 4) * 28, float(i / 4) * 32 } + scatter.next({ 8, 8 }));
            // The order follows y, so -150 lies in front of -182. Troops of one row cover the same
            // heights, so their sheets alternate in the drawing order.
            scene->addChild(soldier, -static_cast<int>(soldier->getPositionY()));
            soldiers.push_back(soldier);
        }
    }
    return soldiers;
}

void soldiers(benchmark::State& state)
{
    const EmptyScene stage;
    addSoldiers(stage.scene);
    measureFrames(state);
}
BENCHMARK(soldiers)->Unit(benchmark::kMicrosecond);

/// The same with 30 effects of added light among them, which no draw call can share with a soldier.
void soldiersAmongEffects(benchmark::State& state)
{
    const EmptyScene stage;
    const std::vector<Sprite*> soldiers = addSoldiers(stage.scene);
    Texture* sheet = Texture::create(whitePicture());
    // Every ninth soldier gets an effect; the last is number 29 * 9 = 261 of 288, so the index
    // stays in range.
    for (size_t i = 0; i < 30; ++i) {
        Sprite* effect = Sprite::createWithTexture(sheet);
        effect->setBlendFunc(kBlendAdditive);
        effect->setPosition(soldiers[i * 9]->getPosition());
        // With its soldier's own order the effect falls among the soldiers, not behind or in front
        // of them all, and so breaks up their draw calls.
        stage.scene->addChild(effect, soldiers[i * 9]->getLocalZOrder());
    }
    measureFrames(state);
}
BENCHMARK(soldiersAmongEffects)->Unit(benchmark::kMicrosecond);

/// 300 plates of a frame, a flag from another sheet and a name with an outline; many lie on others.
Node* addNamePlates(Node* scene)
{
    // Frame and flag have separate sheets, so a plate needs more than one texture.
    Texture* frames = Texture::create(whitePicture());
    Texture* flags = Texture::create(whitePicture());
    Node* map = Node::create();
    scene->addChild(map);
    Scatter scatter;
    for (int i = 0; i < 300; ++i) {
        NineSlice* plate = NineSlice::createWithFrame(SpriteFrame::create(frames, { 0, 0, 30, 30 }));
        plate->setContentSize({ 110, 26 });
        plate->setPosition(scatter.next());
        plate->addChild(Sprite::createWithTexture(flags, { 0, 0, 24, 24 }));
        Label* name = Label::create("Town " + std::to_string(i), { .size = 16, .outlineSize = 1 });
        // Each name is different, so no text can serve two plates.
        name->setPosition(55, 13);
        plate->addChild(name);
        map->addChild(plate);
    }
    return map;
}

void namePlates(benchmark::State& state)
{
    const EmptyScene stage;
    // Argument 0 shifts the whole map out of view, which shows what unseen plates still cost.
    addNamePlates(stage.scene)->setPositionX(state.range(0) ? 0 : 5000);
    measureFrames(state);
}
BENCHMARK(namePlates)->ArgName("inView")->Arg(1)->Arg(0)->Unit(benchmark::kMicrosecond);

void drawings(benchmark::State& state)
{
    const EmptyScene stage;
    Scatter scatter;
    for (int i = 0; i < 100; ++i) {
        DrawNode* drawing = DrawNode::create();
        drawing->fillCircle({}, 20, { 255, 0, 0, 255 });
        // Here each drawing is moved by itself, not through a common parent, so each has to be
        // found out of view on its own.
        drawing->setPosition(scatter.next() + Vec2 { state.range(0) ? 0.f : 5000.f, 0 });
        stage.scene->addChild(drawing);
    }
    measureFrames(state);
}
BENCHMARK(drawings)->ArgName("inView")->Arg(1)->Arg(0)->Unit(benchmark::kMicrosecond);

/// What the tests and the desktop without a graphics card pay: the time of all threads.
template <auto fill> void painted(benchmark::State& state)
{
    // The helper is a template argument, so one body serves all three although their return types
    // differ; the result is not needed.
    const EmptyScene stage;
    fill(stage.scene);
    measurePaintedFrames(state);
}
// Without MeasureProcessCPUTime the library would count the processor time of the main thread
// alone.
BENCHMARK(painted<addSprites>)->Name("paintedSprites")->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
BENCHMARK(painted<addSoldiers>)->Name("paintedSoldiers")->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
BENCHMARK(painted<addNamePlates>)->Name("paintedPlates")->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

/// Each time another text, as counters and clocks have it.
void textsOf50Labels(benchmark::State& state)
{
    const EmptyScene stage;
    std::vector<Label*> labels;
    for (int i = 0; i < 50; ++i) {
        labels.push_back(Label::create());
        labels.back()->setPosition(600, static_cast<float>(i) * 15);
        stage.scene->addChild(labels.back());
    }
    // The number runs on across the turns, 1 to 50 and then 51 to 100, so no label is given a text
    // it already has.
    int number = 0;
    // No frame is played here, so work that a label puts off until it is drawn does not show.
    for (auto _ : state)
        for (Label* label : labels)
            label->setString("部队到达 " + std::to_string(++number));
}
BENCHMARK(textsOf50Labels)->Unit(benchmark::kMicrosecond);

// The same labels and texts as in textsOf50Labels, but with the frames that show them; comparing
// the two tells the setters' cost from that of drawing.
void framesOf50Labels(benchmark::State& state)
{
    const EmptyScene stage;
    std::vector<Label*> labels;
    for (int i = 0; i < 50; ++i) {
        labels.push_back(Label::create());
        labels.back()->setPosition(600, static_cast<float>(i) * 15);
        stage.scene->addChild(labels.back());
    }
    int number = 0;
    measureFrames(state, [&] {
        for (Label* label : labels)
            label->setString("部队到达 " + std::to_string(++number));
    });
}
BENCHMARK(framesOf50Labels)->Unit(benchmark::kMicrosecond);

} // namespace
