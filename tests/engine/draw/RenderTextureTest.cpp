/*
 * Draws nodes into textures and compares the outcome with the same nodes drawn directly. A
 * RenderTexture takes a node by draw, which adds to what it holds, or by bake, which makes do with
 * a smaller texture, and then stands in the scene like any other node. The last test does the same
 * by hand in the middle of a frame, with a FrameGrabber and a custom command. A background of red
 * and blue halves shows whether transparency survives the detour.
 */
#include "engine/draw/RenderTexture.h"

#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Renderer.h"
#include "engine/input/EventDispatcher.h"
#include "engine/text/Label.h"
#include "tests/support/EngineTest.h"

#include <cstdlib>

using namespace engine;

class RenderTextureTest : public EngineTest {
protected:
    RenderTextureTest()
        : EngineTest({ 400, 200 })
    {
        scene->addChild(ColorLayer::create({ 255, 0, 0, 255 }, { 200, 200 }));
        ColorLayer* right = ColorLayer::create({ 0, 0, 255, 255 }, { 200, 200 });
        right->setPosition(200, 0);
        scene->addChild(right);
    }
    /// Half-transparent, clipped, with a text: 120 x 80, its origin in the lower left corner.
    static Node* makeSubtree()
    {
        DrawNode* mask = DrawNode::create();
        // The circle reaches from 2 to 78 in height and cuts the corners of the layer, which
        // itself ends at 50. Above that there is nothing but the text.
        mask->fillCircle({ 60, 40 }, 38, {});
        ClippingNode* clip = ClippingNode::create(mask);
        clip->addChild(ColorLayer::create({ 0, 255, 0, 128 }, { 120, 50 }));
        Label* label = Label::create("烘 bake");
        label->setPosition(60, 55);
        label->setOpacity(200);
        clip->addChild(label);
        return clip;
    }
    static int difference(const Image& a, const Image& b)
    {
        // Pictures of different sizes count as 255, the largest difference there can be, so they
        // never pass for similar.
        int largest = a.pixels.size() == b.pixels.size() ? 0 : 255;
        for (size_t i = 0; i < std::min(a.pixels.size(), b.pixels.size()); ++i)
            largest = std::max(largest, std::abs(a.pixels[i] - b.pixels[i]));
        return largest;
    }
};

TEST_F(RenderTextureTest, LooksLikeTheLiveSubtree)
{
    // This reference keeps the subtree alive while it has no parent further down.
    RefPtr<Node> live = makeSubtree();
    live->setPosition(140, 60); // over red and over blue
    scene->addChild(live);
    const Image expected = picture();

    // Baked in the middle of a touch, under a parent whose place and opacity don't count.
    Node* parent = Node::create();
    parent->setPosition(500, 500);
    parent->setCascadeOpacityEnabled(true);
    // At this place and opacity the subtree would be off the surface and almost invisible, so any
    // influence of the parent on the baked picture shows at once.
    parent->setOpacity(20);
    scene->addChild(parent);
    live->removeFromParent();
    parent->addChild(live);
    live->setPosition(0, 0);
    RenderTexture* baked = RenderTexture::create(120, 80);
    // The texture is centred at 200, 100 and 120 x 80 large, so its lower left corner is at 140,
    // 60, where the live subtree stood.
    baked->setPosition(200, 100);
    TouchListener* listener = TouchListener::create();
    listener->onBegan = [&](Touch*) {
        baked->draw(live);
        // Hidden once it is baked, so that it is not drawn a second time beside its picture.
        live->setVisible(false);
        scene->addChild(baked);
        return false;
    };
    Director::getInstance()->getEventDispatcher()->addListener(listener, -1);
    touchDown(10, 10);
    // Half-transparent colours are rounded once in the texture and once more on the background,
    // hence the small allowance.
    EXPECT_LE(difference(picture(), expected), 2);

    const Image image = baked->getImage();
    EXPECT_EQ(image.width, 120);
    // Rows count from the top, so row 70 is in the green layer below the text. The alpha has to
    // stay 128. Multiplied by itself on the way it would be about 64.
    EXPECT_EQ(pixelOf(image, 60, 70).a, 128); // the lower part is green
    // Still inside the circle but above the layer and the text, so nothing is painted here.
    EXPECT_EQ(pixelOf(image, 60, 3).a, 0);
    EXPECT_TRUE(baked->saveToFile(folder.path + "baked.png"));
    EXPECT_GT(files::size(folder.path + "baked.png"), 100);
}

TEST_F(RenderTextureTest, GathersWhatIsDrawnUntilCleared)
{
    RenderTexture* baked = RenderTexture::create(100, 100);
    scene->addChild(baked);
    baked->setPosition(200, 100);
    baked->clear({ 0, 255, 0, 255 });
    EXPECT_EQ(pixel(160, 60), (Color { 0, 255, 0, 255 }));
    Node* spot = ColorLayer::create({ 255, 255, 255, 255 }, { 10, 10 });
    // Drawn twice at different places without clearing in between. Both spots have to be there
    // afterwards, the first in the lower left corner and the second in the upper right one.
    baked->draw(spot);
    spot->setPosition(90, 90);
    baked->draw(spot);
    const Image frame = picture();
    EXPECT_EQ(pixelOf(frame, 155, 145), (Color { 255, 255, 255, 255 })); // lower left
    EXPECT_EQ(pixelOf(frame, 245, 55), (Color { 255, 255, 255, 255 }));
    // Clearing to transparent lets the red half behind the texture through again.
    baked->clear({ 0, 0, 0, 0 });
    EXPECT_EQ(pixel(160, 60), (Color { 255, 0, 0, 255 }));
    EXPECT_NE(RenderTexture::create(0, 10), nullptr) << "the size of a widget that a layout lacks";
}

TEST_F(RenderTextureTest, BakesOnlyThePartThatPaints)
{
    RenderTexture* baked = RenderTexture::create(390, 190);
    baked->setPosition(200, 100);
    scene->addChild(baked);
    const RefPtr<Node> content = makeSubtree();
    // The second place is one unit beside the first, the third sticks out at the lower left and
    // the last at the upper right, as 300 + 120 is more than 390 and 150 + 80 more than 190.
    for (const Vec2 place : { Vec2 { 100, 70 }, Vec2 { 101, 70 }, Vec2 { -60, -40 }, Vec2 { 300, 150 } }) {
        content->setPosition(place);
        baked->clear({ 0, 0, 0, 0 });
        baked->draw(content);
        const Image whole = picture();
        // The picture before came from a texture of the full 390 x 190. Baking has to give the
        // same pixels from a texture below 200 x 130.
        baked->bake(content);
        EXPECT_TRUE(picture().pixels == whole.pixels) << place.x;
        EXPECT_LT(baked->getTexture()->getPixelWidth(), 200);
        EXPECT_LT(baked->getTexture()->getPixelHeight(), 130);
    }
}

TEST_F(RenderTextureTest, TextsHaveTheSameGlyphsAtAnyWidth)
{
    const RefPtr<Label> label = Label::create("bake", { .outlineSize = 1 });
    label->setPosition(48, 20);
    // The label keeps its place while the texture around it grows. An odd width has its middle at
    // half a pixel, which must not move the glyphs.
    const auto bakedAt = [&](int width) {
        RenderTexture* baked = RenderTexture::create(width, 40);
        baked->draw(label);
        return baked->getImage();
    };
    const Image narrow = bakedAt(96), odd = bakedAt(115);
    for (int y = 0; y < 40; ++y)
        for (int x = 0; x < 96; ++x)
            ASSERT_EQ(pixelOf(narrow, x, y), pixelOf(odd, x, y)) << x << " " << y;
}

TEST_F(RenderTextureTest, GrabsTheSceneForAnEffect)
{
    // The way of a blur: in the middle of a frame, hidden nodes go into a texture that is then drawn with a program.
    class Effect : public Node {
    public:
        RefPtr<Node> source;
        // The texture is larger than the 400 x 200 units it stands for, so just a part of it is
        // filled.
        RefPtr<Texture> texture = Texture::create(512, 256, { 400, 200 });
        RefPtr<FrameGrabber> grabber = FrameGrabber::create(true);
        void draw(Renderer& renderer, const Transform&) override
        {
            // Copied while the frame is collected, because the command below runs later.
            const Transform worldToClip = renderer.getWorldToClip();
            renderer.addCustom([this, &renderer, worldToClip] {
                // The order counts. The grabber directs drawing into the texture, renderNow draws
                // the source at once instead of queueing it, and finish leads back to the frame,
                // so that the texture is no longer a target when it is read.
                grabber->grab(texture);
                renderer.renderNow([&] { source->visitUnder(renderer, {}); }, worldToClip, { 400, 200 });
                grabber->finish();
                Renderer::drawFullScreen(texture, ProgramState::createByName(programs::kGrey), kBlendPremultiplied,
                    { 400 / 512.f, 200 / 256.f });
            });
        }
    };
    const RefPtr<Effect> effect = new Effect;
    effect->release();
    effect->source = makeSubtree();
    effect->source->setPosition(140, 60);
    // Hidden, so the scene passes it by and it appears through the effect alone.
    effect->source->setVisible(false);
    scene->addChild(effect->source);
    const Image before = picture();
    scene->addChild(effect);
    const Image after = picture();
    // Where the source paints nothing the texture is transparent, and the scene has to remain as
    // it was.
    EXPECT_EQ(pixelOf(after, 10, 10), pixelOf(before, 10, 10));
    const Color grey = pixelOf(after, 200, 120); // half green in grey, over the edge of red and blue
    // Neither red nor blue behind it has any green, so this comes from the effect.
    EXPECT_GT(grey.g, 60);
    EXPECT_EQ(pixelOf(after, 200, 30), pixelOf(before, 200, 30)); // nothing is upside down
}
