/*
 * Draws a scene of plain colours, reads pixels back and checks that the blurred picture stands
 * where the scene stood. Nodes are registered with addBlurNode, and the count kept by addRef and
 * decRef decides whether the blur is active; the two may come in either order. While it is active,
 * the registered nodes are hidden and the captured picture takes their place. The last tests cover
 * panels that bring up the blur, and the shader nodes.
 */
#include "Game/Framework/BlurNode.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/ShaderNodes.h"
#include "engine/action/Action.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/loop/Director.h"
#include "engine/picture/Image.h"
#include "tests/Framework/PanelFixture.h"

#include <cmath>

namespace {

/// A scene with a red left half, a blue right half and a white square in the upper left corner.
struct BlurNodeTest : PanelTest {
    BlurNodeTest()
    {
        // The tests compare exact colours, so nothing may be laid over the picture.
        GameOptions::GetInst()->blurOpacity = 0;
        blur->setBlurPramas(2, 3);
        const auto add = [this](engine::Color color, engine::Rect rect) {
            auto* layer = engine::ColorLayer::create(color, rect.size);
            layer->setPosition(rect.origin);
            scene->addChild(layer);
        };
        add({ 255, 0, 0, 255 }, { 0, 0, 667, 750 });
        add({ 0, 0, 255, 255 }, { 667, 0, 667, 750 });
        add({ 255, 255, 255, 255 }, { 0, 600, 150, 150 });
        GameManager::getInstance()->getRootScene()->addChild(scene);
    }
    /// The colour at a place, y up.
    static engine::Color pixel(int x, int y)
    {
        // A step of 0 draws a frame without moving time on, so that reading a pixel does not
        // advance actions.
        engine::Director::getInstance()->step(0);
        const engine::Image image = engine::Director::getInstance()->getRenderer()->capture();
        // The rows of the picture start at the top while y counts from the bottom, with four bytes
        // to a pixel. In a picture 750 high, y = 740 is row 9.
        const uint8_t* bytes = &image.pixels[(size_t(image.height - 1 - y) * image.width + x) * 4];
        return { bytes[0], bytes[1], bytes[2], bytes[3] };
    }

    engine::Node* scene = engine::Node::create();
    BlurNode* blur = GameManager::getInstance()->getBlurNode();
};

constexpr engine::Color kRed { 255, 0, 0, 255 };
constexpr engine::Color kBlue { 0, 0, 255, 255 };
constexpr engine::Color kWhite { 255, 255, 255, 255 };

// Pixels in both halves and in the corner square show that the picture is neither flipped nor
// shifted.
TEST_F(BlurNodeTest, ShowsTheWholeSceneInItsPlace)
{
    ASSERT_TRUE(blur);
    engine::Director::getInstance()->startDrawing();
    EXPECT_EQ(pixel(660, 300), kRed);
    blur->addBlurNode(scene, false);
    blur->addRef();
    EXPECT_FALSE(scene->isVisible());
    EXPECT_EQ(pixel(300, 300), kRed);
    EXPECT_EQ(pixel(1'320, 740), kBlue);
    EXPECT_EQ(pixel(60, 690), kWhite);
    // The border lies at x = 667, where red and blue mix to about half each. Twelve pixels to the
    // left some blue must still show, which proves that the picture is blurred.
    const engine::Color edge = pixel(667, 300);
    EXPECT_NEAR(edge.r, 128, 30);
    EXPECT_NEAR(edge.b, 128, 30);
    EXPECT_GT(pixel(655, 300).b, 5);
    // The captured picture is lost with the context and has to be made again, although the scene
    // is hidden at this point.
    OffscreenSurface::loseContext();
    engine::Director::getInstance()->renewContext();
    EXPECT_EQ(pixel(300, 300), kRed);

    // It is captured once: what moves behind it is not seen.
    scene->setPosition(300, 0);
    // The scene's border has moved to 667 + 300 = 967, but the picture still has it at 667, so 800
    // remains blue until the next capture.
    EXPECT_EQ(pixel(800, 300), kBlue);
    blur->addRef();
    EXPECT_EQ(pixel(800, 300), kRed) << "a second panel captures it anew";
    blur->decRef();
    EXPECT_TRUE(blur->isActive());
    blur->decRef();
    // One more decRef than there were addRefs; the blur must stay inactive.
    blur->decRef();
    EXPECT_FALSE(blur->isActive());
    EXPECT_TRUE(scene->isVisible());
    // These two places lie on either side of the moved border at 967.
    EXPECT_EQ(pixel(960, 300), kRed);
    EXPECT_EQ(pixel(970, 300), kBlue);
}

// A node registered with false is captured and its actions stand still; one registered with true
// is hidden but moves on, to about 50 after half a second.
TEST_F(BlurNodeTest, HoldsItsNodesStill)
{
    scene->runAction(engine::moveTo(1, { 100, 0 }));
    engine::Node* other = engine::Node::create();
    GameManager::getInstance()->getRootScene()->addChild(other);
    other->runAction(engine::moveTo(1, { 100, 0 }));
    blur->addRef();
    blur->addBlurNode(scene, false);
    blur->addBlurNode(scene, false);
    blur->addBlurNode(other, true);
    step(0.5);
    EXPECT_EQ(scene->getPositionX(), 0);
    EXPECT_GT(other->getPositionX(), 40) << "it was only to be hidden";
    // Registrations are counted per node: the first removal leaves one, and the scene stays hidden
    // until the second.
    blur->removeBlurNode(scene);
    EXPECT_FALSE(scene->isVisible()) << "it was registered twice";
    blur->removeBlurNode(scene);
    EXPECT_TRUE(scene->isVisible());
    step(0.5);
    EXPECT_GT(scene->getPositionX(), 40);
    // The node leaves the scene while it is still registered, and clearBlurNode has to cope with
    // that. It also ends the blur although no decRef was called.
    other->removeFromParent();
    step();
    blur->clearBlurNode();
    EXPECT_FALSE(blur->isActive());
}

// A radius of 3.5 comes out as 2. Zero, a negative number and NaN are refused, and the radius from
// before stays.
TEST_F(BlurNodeTest, KeepsItsRadiusInRange)
{
    blur->setBlurPramas(3.5f, 2);
    EXPECT_EQ(blur->getBlurRadius(), 2);
    for (const float radius : { 0.0f, -1.0f, std::nanf("") }) {
        blur->setBlurPramas(radius, 5);
        EXPECT_EQ(blur->getBlurRadius(), 2);
    }
}

TEST_F(BlurNodeTest, PanelsStandBeforeTheBlur)
{
    Panel* below = add(kA);
    // Without this the panel could be hidden merely because another covers it, and the check would
    // prove nothing about the blur.
    below->hideWhenCovered = false;
    Panel* above = add(kB);
    above->bgType = kBgBlur;
    panels->openUi(kA);
    panels->openUi(kB);
    EXPECT_TRUE(blur->isActive());
    EXPECT_FALSE(below->isVisible()) << "it is in the blurred picture";
    panels->popUi();
    EXPECT_FALSE(blur->isActive());
    EXPECT_TRUE(below->isVisible());
}

TEST_F(BlurNodeTest, ShaderNodesDrawThroughTheirProgram)
{
    engine::Director::getInstance()->startDrawing();
    file("shader/swap.fsh",
        "precision mediump float; varying vec2 v_texCoord; uniform sampler2D u_texture;"
        "void main() { gl_FragColor = texture2D(u_texture, v_texCoord).bgra; }");
    // The size is raised to powers of two, 200 x 100 to 256 x 128. From 400, 300 the node
    // therefore reaches to 656, 428: the pixel at 650 lies inside and the one at 660 outside.
    auto* shown = RenderShaderNode::createWithWidthAndHeight("shader/swap.fsh", 200, 100, {});
    ASSERT_TRUE(shown);
    GameManager::getInstance()->getRootScene()->addChild(shown);
    shown->setPosition(400, 300);
    // Pushed twice on purpose: a single removeFromDraw has to undo both.
    shown->push2Draw(scene);
    shown->push2Draw(scene);
    EXPECT_EQ(pixel(410, 310), kBlue) << "red and blue changed places";
    EXPECT_EQ(pixel(650, 420), kBlue) << "it grew to 256 x 128";
    // Black and not red, because the scene is not drawn in its own place while the shader node
    // draws it.
    EXPECT_EQ(pixel(660, 420), (engine::Color { 0, 0, 0, 255 }));
    shown->removeFromDraw(scene);
    EXPECT_EQ(pixel(410, 310), kRed);

    EXPECT_EQ(SpriteBlur::create("missing.png"), nullptr);
    SpriteBlur* sprite = SpriteBlur::create("image/prop/prop_1002.png");
    ASSERT_TRUE(sprite);
    sprite->setBlurRadius(2);
    sprite->setPosition(1'000, 100);
    GameManager::getInstance()->getRootScene()->addChild(sprite);
    EXPECT_NE(pixel(1'000, 100), kBlue);
}

} // namespace
