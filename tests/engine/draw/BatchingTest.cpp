/*
 * Checks that the renderer may join and reorder draw calls without changing the picture. Each node
 * is added with a hidden fence behind it; a scene is drawn once as it is and once with the fences
 * shown, which keeps the nodes apart, and both pictures must agree to the byte. The tests then
 * compare the number of calls, or only the picture where the scene is random. The last two look at
 * changes a node does not report and at what is left out because it is out of view.
 */
#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/Layout.h"
#include "tests/support/EngineTest.h"

#include <random>

using namespace engine;

namespace {

/// While it is shown, nothing is drawn together with what lies on its other side.
class Fence : public Node {
public:
    void draw(Renderer& renderer, const Transform&) override
    {
        // An empty function is enough, as the renderer cannot know what it does and has to keep
        // the order around it.
        renderer.addCustom([] { });
    }
};

class BatchingTest : public EngineTest {
protected:
    static constexpr Size kWindow { 400, 300 };

    BatchingTest()
        : EngineTest(kWindow)
    {
        for (RefPtr<Texture>& sheet : sheets) {
            Image image { 4, 4 };
            // Noise, with random alpha too, makes a wrong sheet or a wrong order visible in the
            // picture.
            std::generate_n(std::back_inserter(image.pixels), 4 * 4 * 4, [this] { return uint8_t(random()); });
            sheet = Texture::create(image);
        }
    }

    float upTo(float limit) { return static_cast<float>(random() % 1000) / 1000 * limit; }
    // Reaches 20 beyond the window on each side, so that some nodes are partly or wholly outside.
    Vec2 anywhere() { return { upTo(kWindow.width + 40) - 20, upTo(kWindow.height + 40) - 20 }; }

    template <class T> T* add(T* node, Vec2 place, Node* parent = nullptr)
    {
        parent = parent ? parent : scene;
        node->setPosition(place);
        parent->addChild(node);
        // Follows its node under the same parent, and so lies between it and the next one added.
        fences.push_back(make<Fence>());
        fences.back()->setVisible(false);
        parent->addChild(fences.back());
        return node;
    }
    Sprite* addSprite(size_t sheet, Vec2 place, Node* parent = nullptr)
    {
        Sprite* sprite = Sprite::createWithTexture(sheets[sheet]);
        sprite->setContentSize({ 30, 30 });
        return add(sprite, place, parent);
    }

    /// Answers the draw calls, and expects the picture that one call for each node gives.
    int drawAndCompare()
    {
        const Renderer::Stats& stats = Director::getInstance()->getRenderer()->getStats();
        const Image joined = picture();
        // Copied now, because stats is a reference and the second picture overwrites it.
        const int calls = stats.drawCalls;
        for (Node* fence : fences)
            fence->setVisible(true);
        EXPECT_TRUE(joined.pixels == picture().pixels);
        // Hidden again, so that a test can change the scene and compare once more.
        for (Node* fence : fences)
            fence->setVisible(false);
        return calls;
    }
    void clear()
    {
        // The list holds plain pointers to nodes that the scene owns, so it has to be emptied
        // together with them.
        fences.clear();
        scene->removeAllChildren();
    }

    // The fixed seed gives the same scenes in each run.
    std::mt19937 random { 3 };
    RefPtr<Texture> sheets[11];
    std::vector<Node*> fences;
};

TEST_F(BatchingTest, JoinsAnEarlierBatchUnlessSomethingLiesBetween)
{
    addSprite(0, { 50, 50 });
    addSprite(1, { 200, 50 });
    Sprite* last = addSprite(0, { 350, 50 });
    // The third sprite joins the first past the one between them. At x 220 it is 20 from the
    // middle one and both are 30 wide, so it has to be drawn after it and needs a call of its own.
    EXPECT_EQ(drawAndCompare(), 2);
    last->setPositionX(220);
    EXPECT_EQ(drawAndCompare(), 3);
}

TEST_F(BatchingTest, DrawsWhatLiesInAClippedAreaWithWhatIsCutThere)
{
    Layout* area = add(Layout::create(), { 50, 50 });
    area->setContentSize({ 200, 100 });
    area->setClippingEnabled(true);
    for (int i = 0; i < 12; ++i) // each third reaches over the edge
        addSprite(0, { 20.f + static_cast<float>(i) * 15, i % 3 == 0 ? 0.f : 50.f }, area)->setRotation(30);
    // Clipping must not split the batch, even though the sprites are turned and some are cut at
    // the edge.
    EXPECT_EQ(drawAndCompare(), 1);
}

TEST_F(BatchingTest, DrawsACrowdOfSeveralSheetsAtOnce)
{
    for (const size_t sheetCount : { 4, 8 }) {
        for (size_t i = 0; i < 100; ++i) {
            // Neighbours are 3.3 apart and 30 wide, so sorting them by sheet would change the
            // picture. One call has to serve up to eight sheets, and grey and plain sprites as
            // well.
            Sprite* sprite = addSprite(i % sheetCount, { 20 + static_cast<float>(i) * 3.3f, 100 + upTo(10) });
            if (i % 3 == 0)
                sprite->setProgramState(ProgramState::createByName(programs::kGrey));
        }
        EXPECT_EQ(drawAndCompare(), 1);
        clear();
    }
}

TEST_F(BatchingTest, PassesAStencilAndDropsOneOutOfView)
{
    addSprite(0, { 50, 50 });
    ClippingNode* portrait = add(ClippingNode::create(ColorLayer::create({}, { 10, 10 })), { 200, 50 });
    addSprite(0, {}, portrait);
    addSprite(0, { 350, 50 });
    // The two sprites outside the stencil share the first call, although the stencil comes between
    // them in order.
    EXPECT_EQ(drawAndCompare(), 1 + 3); // mask, content, and the mask's removal
    portrait->setPositionX(1000);
    EXPECT_EQ(drawAndCompare(), 1);
    addSprite(1, { 200, 50 });
    addSprite(0, { 300, 50 });
    // The dropped stencil must not stand in the way of joining: the new sprite of sheet 0 goes
    // with the first two, and sheet 1 takes the second call.
    EXPECT_EQ(drawAndCompare(), 2);
}

TEST_F(BatchingTest, PaintsAnyMixtureAsItsOrderSays)
{
    for (int round = 0; round < 6; ++round) {
        Node* parent = scene;
        for (int i = 0; i < 300; ++i) {
            // One step in six goes back to the scene; otherwise new nodes go into the last clip or
            // area, which nests them ever deeper.
            if (random() % 6 == 0)
                parent = scene;
            const Vec2 place = parent == scene ? anywhere() : Vec2 { upTo(60), upTo(60) };
            // Odd rounds use three sheets, even ones all eleven. A function, because some of the
            // cases below add no sprite.
            const auto sprite
                = [&] { return addSprite(random() % (round % 2 ? 3 : std::size(sheets)), place, parent); };
            switch (random() % 40) {
            case 0:
                sprite()->setBlendFunc(kBlendAdditive);
                break;
            case 1:
                sprite()->setProgramState(ProgramState::createByName(programs::kGrey));
                break;
            case 2:
                add(ColorLayer::create({ 200, 30, 90, 128 }, { upTo(200), upTo(100) }), place, parent);
                break;
            case 3: {
                Sprite* mask = Sprite::createWithTexture(sheets[0]);
                mask->setScale(20);
                ClippingNode* clip = add(ClippingNode::create(mask), place, parent);
                clip->setInverted(random() % 3 == 0);
                clip->setAlphaThreshold(random() % 2 ? 0.5f : 1);
                parent = clip;
                break;
            }
            case 4: {
                Layout* area = add(Layout::create(), place, parent);
                area->setContentSize({ 50, 50 });
                area->setClippingEnabled(true);
                parent = area;
                break;
            }
            default:
                sprite()->setRotation(upTo(90));
            }
        }
        // The number of calls is ignored here, since only the picture can be foretold for a random
        // scene.
        drawAndCompare();
        clear();
    }
}

TEST_F(BatchingTest, NamesTheNodeWhoseSetterForgetsToSayChanged)
{
    class Forgetful : public Node {
    public:
        // Set directly by the test, so nothing tells the engine that the drawing has changed.
        float width = 10;
        void draw(Renderer& renderer, const Transform& toWorld) override
        {
            renderer.addQuad(toWorld, nullptr, nullptr, kBlendStraight, { { 0, 0, width, 10 } });
        }
    };
    std::vector<std::string> found;
    Director::getInstance()->getRenderer()->setStaleObserver(
        [&](const Node& node) { found.push_back(node.getName()); });
    Node* parent = add(Node::create(), { 50, 50 });
    auto* child = add(make<Forgetful>(), {}, parent);
    child->setName("forgetful");
    for (int frame = 0; frame < 3; ++frame)
        step();
    // Still frames and a parent moved by its setter must not be reported, though the child is then
    // drawn elsewhere.
    parent->setPosition(60, 60);
    step();
    EXPECT_TRUE(found.empty());
    child->width = 20;
    step();
    EXPECT_EQ(found, std::vector<std::string> { "forgetful" });
}

TEST_F(BatchingTest, DrawsWhatOnlyReachesIntoTheView)
{
    const Renderer::Stats& stats = Director::getInstance()->getRenderer()->getStats();
    // The text starts left of the window, but its shadow lies 200 further right, at about 50. At
    // -500 the shadow is at -300 and out of view too.
    Label* label = add(Label::create("WWW", { .hasShadow = true, .shadowOffset = { 200, 0 } }), { -150, 100 });
    step();
    EXPECT_GT(stats.triangles, 0); // its shadow
    label->setPositionX(-500);
    DrawNode* drawing = add(DrawNode::create(), { -500, 0 });
    drawing->drawTriangle({ 0, 0 }, { 50, 0 }, { 0, 50 }, { 255, 0, 0, 255 });
    step();
    EXPECT_EQ(stats.triangles, 0);
    // With the node at -500 this triangle covers 100 to 150, so the bounds have to grow with each
    // shape. The pixel is 20 from both short sides, within the slope at 50.
    drawing->drawTriangle({ 600, 0 }, { 650, 0 }, { 600, 50 }, { 255, 0, 0, 255 });
    EXPECT_EQ(pixel(120, 20), (Color { 255, 0, 0, 255 }));
    drawing->clear();
    // Now 300 to 350: after clear() the bounds must follow the new shape.
    drawing->drawTriangle({ 800, 0 }, { 850, 0 }, { 800, 50 }, { 0, 255, 0, 255 });
    EXPECT_EQ(pixel(320, 20), (Color { 0, 255, 0, 255 }));
}

} // namespace
