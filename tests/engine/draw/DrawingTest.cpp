/*
 * Draws small scenes on a surface of 400 x 300 and reads single pixels back, to check where
 * sprites, slices, masks, outlines and custom commands land and how they are joined into draw
 * calls. Places given to pixel count upward from the lower edge, rows given to pixelOf count
 * downward from the upper one. A test mostly changes a node and looks again, so a change has to
 * show in the very next picture.
 */
#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/picture/Texture.h"
#include "tests/support/EngineTest.h"

#include <cmath>

using namespace engine;

static constexpr Color kRed { 255, 0, 0, 255 };
static constexpr Color kGreen { 0, 255, 0, 255 };
static constexpr Color kBlue { 0, 0, 255, 255 };
static constexpr Color kBlack { 0, 0, 0, 255 };

class DrawingTest : public EngineTest {
protected:
    DrawingTest()
        : EngineTest({ 400, 300 })
    {
    }
    template <class T> T* add(T* node, float x, float y)
    {
        node->setPosition(x, y);
        scene->addChild(node);
        return node;
    }
    /// A picture of 2 x 2 pixels, 20 design units wide: red green / blue white.
    static SpriteFrame* fourColors()
    {
        Image image { 2, 2 };
        image.pixels = { 255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255 };
        Texture* texture = Texture::create(image);
        // Without smoothing the four texels keep plain colours up to their borders, so a sample is
        // one of the four and no mixture.
        texture->setLinearFilter(false);
        return SpriteFrame::create(texture, { 0, 0, 2, 2 });
    }
};

TEST_F(DrawingTest, ShowsAPictureUprightAndFlipped)
{
    Sprite* sprite = add(Sprite::createWithFrame(fourColors()), 100, 100);
    // The sprite now spans 90 to 110 both ways, so samples at 95 and 105 hit the middles of the
    // four quarters.
    sprite->setContentSize({ 20, 20 });
    EXPECT_EQ(pixel(95, 105), kRed); // the first row is the upper one
    EXPECT_EQ(pixel(105, 105), kGreen);
    EXPECT_EQ(pixel(95, 95), kBlue);
    sprite->setFlippedX(true);
    EXPECT_EQ(pixel(105, 105), kRed);
    sprite->setFlippedY(true);
    EXPECT_EQ(pixel(105, 95), kRed);
}

TEST_F(DrawingTest, KeepsTheBordersOfANineSlice)
{
    Image image { 9, 9 };
    for (int i = 0; i < 81; ++i) {
        const int x = i % 9;
        const int y = i / 9;
        // The two left columns are red, the upper three rows are green from there on and the rest
        // is blue, so a colour tells which part of the slice a pixel comes from.
        const Color color = x < 2 ? kRed : y < 3 ? kGreen : kBlue;
        image.pixels.insert(image.pixels.end(), { color.r, color.g, color.b, color.a });
    }
    Texture* texture = Texture::create(image);
    texture->setLinearFilter(false);
    NineSlice* slice
        = add(NineSlice::createWithFrame(SpriteFrame::create(texture, { 0, 0, 9, 9 }), { 2, 3, 5, 5 }), 100, 100);
    slice->setContentSize({ 100, 60 });
    const Image frame = picture();
    // Counts from the upper left corner of the slice. Its centre is at 100, 100 and its size 100 x
    // 60, so its left edge is at 50 and its upper edge at 130, which is row 300 - 130 = 170.
    const auto at = [&](int fromLeft, int fromTop) { return pixelOf(frame, 50 + fromLeft, 170 + fromTop); };
    // Columns 0 and 1 stay red and rows 0 to 2 green although the slice is far larger than its
    // picture. Column 150 is the first one beyond its right edge.
    EXPECT_EQ(at(1, 30), kRed);
    EXPECT_EQ(at(2, 30), kBlue);
    EXPECT_EQ(at(50, 2), kGreen);
    EXPECT_EQ(at(50, 3), kBlue);
    EXPECT_EQ(at(99, 59), kBlue);
    EXPECT_EQ(pixelOf(frame, 150, 200), kBlack);
}

// The camera of a map: its anchor lies far outside, and everything below has to follow in the same way.
TEST_F(DrawingTest, AgreesAboutPlacesUnderACamera)
{
    Node* camera = add(Node::create(), 200, 150);
    camera->setContentSize({ 400, 300 });
    camera->setAnchorPoint({ 3.2f, 1.7f });
    camera->setScale(2);
    Node* child = Node::create();
    // The camera's anchor is at 3.2 * 400 = 1280 and 1.7 * 300 = 510. The child lies right on it
    // and so appears at 200, 150, whatever the scale.
    child->setPosition(1280, 510);
    child->setRotation(30);
    camera->addChild(child);
    ColorLayer* layer = ColorLayer::create(kRed, { 40, 10 });
    child->addChild(layer);

    // Takes a point of the layer to the world, looks at the pixel there and takes it back, so
    // drawing and both conversions have to agree. The point may also lie outside the layer, which
    // is then expected to be black. The layer is held by reference, so a later one put into the
    // same variable is used.
    const auto expectInside = [&](Vec2 inLayer, Color expected) {
        const Vec2 world = layer->toWorldSpace(inLayer);
        EXPECT_EQ(pixel(world.x, world.y), expected) << inLayer.x << ", " << inLayer.y;
        const Vec2 back = layer->toNodeSpace(world);
        EXPECT_NEAR(back.x, inLayer.x, 0.01);
        EXPECT_NEAR(back.y, inLayer.y, 0.01);
    };
    expectInside({ 38, 8 }, kRed);
    expectInside({ 42, 8 }, kBlack);
    expectInside({ 2, 12 }, kBlack);
    expectInside({ 2, 2 }, kRed);

    // A clip of half the width, as lists make it.
    class HalfClip : public Node {
    public:
        void visit(Renderer& renderer, const Transform& parentToWorld) override
        {
            // The rectangle is in the node's own space, hence the product with its own transform.
            // Pushing before the children and popping after them keeps the clip from reaching the
            // siblings drawn later.
            renderer.pushClip(parentToWorld * getTransformToParent(), { 0, 0, 20, 10 });
            Node::visit(renderer, parentToWorld);
            renderer.popClip();
        }
    };
    RefPtr<Node> clip = new HalfClip;
    // The RefPtr has a reference of its own, so the one that came with new is given back.
    clip->release();
    child->addChild(clip);
    layer->removeFromParent();
    layer = ColorLayer::create(kRed, { 40, 10 });
    clip->addChild(layer);
    expectInside({ 18, 5 }, kRed);
    expectInside({ 22, 5 }, kBlack);
    // The clip ends at x = 20 of the layer's 40, and has to do so upright as well as turned by 30
    // degrees.
    child->setRotation(0);
    expectInside({ 18, 5 }, kRed);
    expectInside({ 22, 5 }, kBlack);
}

TEST_F(DrawingTest, ClipsInsideAndOutsideAMask)
{
    const auto mask = [](float half) {
        DrawNode* node = DrawNode::create();
        // A square around the node's origin, so half is the distance from its middle to an edge.
        const Vec2 square[] = { { -half, -half }, { half, -half }, { half, half }, { -half, half } };
        node->drawPolygon(square, { 255, 255, 255, 0 }, 0, {}); // its area counts, however transparent
        return node;
    };
    const auto layer = [](Color color) {
        ColorLayer* node = ColorLayer::create(color, { 100, 100 });
        node->setPosition(-50, -50);
        return node;
    };
    // Only the frame between both squares is left.
    ClippingNode* outer = add(ClippingNode::create(mask(40)), 200, 150);
    ClippingNode* inner = ClippingNode::create(mask(20));
    // Around x = 200 the outer mask lets 160 to 240 through and the inner one takes 180 to 220
    // away. So 200 is black, 230 is red and 245 is outside.
    inner->setInverted(true);
    inner->addChild(layer(kRed));
    outer->addChild(inner);
    EXPECT_EQ(pixel(200, 150), kBlack);
    EXPECT_EQ(pixel(230, 150), kRed);
    EXPECT_EQ(pixel(245, 150), kBlack);

    // What is drawn later is free of both, also inside another mask.
    ClippingNode* later = add(ClippingNode::create(mask(10)), 200, 150);
    later->addChild(layer(kGreen));
    EXPECT_EQ(pixel(200, 150), kGreen);
    EXPECT_EQ(pixel(230, 150), kRed);
    // The outer mask now reaches from 210 to 290. That takes in 245, where the red layer still
    // goes on up to 250, and leaves out 175.
    outer->getStencil()->setPosition(50, 0);
    EXPECT_EQ(pixel(245, 150), kRed);
    EXPECT_EQ(pixel(175, 150), kBlack);
}

TEST_F(DrawingTest, MasksWithThePixelsAboveTheThreshold)
{
    Image image { 2, 1 };
    // The alphas 20 and 30 lie on either side of the threshold set below. Stretched to 100 x 100,
    // the left texel covers x from 150 to 200 and the right one from 200 to 250.
    image.pixels = { 255, 255, 255, 20, 255, 255, 255, 30 };
    Texture* texture = Texture::create(image);
    texture->setLinearFilter(false);
    Sprite* stencil = Sprite::createWithTexture(texture);
    stencil->setContentSize({ 100, 100 });
    ClippingNode* node = add(ClippingNode::create(stencil), 200, 150);
    ColorLayer* content = ColorLayer::create(kRed, { 100, 100 });
    content->setPosition(-50, -50);
    node->addChild(content);
    node->setAlphaThreshold(0.1f); // 25.5 of 255
    EXPECT_EQ(pixel(175, 150), kBlack);
    EXPECT_EQ(pixel(225, 150), kRed);
    node->setInverted(true);
    EXPECT_EQ(pixel(175, 150), kRed);
    EXPECT_EQ(pixel(225, 150), kBlack);
}

TEST_F(DrawingTest, JoinsNeighboursThatDrawAlike)
{
    SpriteFrame* frame = fourColors();
    Node* group = add(Node::create(), 0, 0);
    for (int i = 0; i < 20'000; ++i) { // more corners than 16-bit indices reach
        Sprite* sprite = Sprite::createWithFrame(frame);
        sprite->setPosition(static_cast<float>(i % 300) + 20, static_cast<float>(i / 100) + 20);
        group->addChild(sprite);
    }
    step();
    // A reference, so it shows the numbers of the latest frame after every further step.
    const Renderer::Stats& stats = Director::getInstance()->getRenderer()->getStats();
    // Two triangles for a sprite. Its four corners make 80,000 in sum, more than the 65,536 that
    // 16 bits can tell apart, so one call is not enough and two are.
    EXPECT_EQ(stats.triangles, 40'000);
    EXPECT_EQ(stats.drawCalls, 2);

    // Another program only between two of them.
    auto* changed = static_cast<Sprite*>(group->getChildren()[100].get());
    // The sprites 0 to 99 take one call and this one another. The 19,899 after it still have
    // 79,596 corners and need two, which makes four.
    changed->setProgramState(ProgramState::createByName(programs::kGrey));
    step();
    EXPECT_EQ(stats.drawCalls, 4);
    // The state is a new object, yet it has to join with neighbours that were never given one.
    changed->setProgramState(ProgramState::createByName(programs::kPlain));
    step();
    EXPECT_EQ(stats.drawCalls, 2);
}

TEST_F(DrawingTest, RunsCustomCommandsBetweenTheirNeighbours)
{
    class Custom : public Node {
    public:
        void draw(Renderer& renderer, const Transform&) override
        {
            // Here the command is merely queued, and its function runs when the renderer gets to
            // it. The green must cover the red layer added before and be covered by the blue one
            // added after. Run too early it would vanish under the red, run too late it would hide
            // the blue.
            renderer.addCustom([] {
                Renderer::drawFullScreen(
                    Texture::create(Image { 1, 1, false, { 0, 255, 0, 255 } }), nullptr, kBlendStraight);
            });
        }
    };
    add(ColorLayer::create(kRed, { 100, 100 }), 0, 0);
    RefPtr<Node> custom = new Custom;
    custom->release();
    add(custom.get(), 0, 0);
    add(ColorLayer::create(kBlue, { 50, 50 }), 0, 0);
    EXPECT_EQ(pixel(25, 25), kBlue);
    EXPECT_EQ(pixel(75, 75), kGreen);
}

TEST_F(DrawingTest, FillsEveryKindOfOutline)
{
    DrawNode* node = add(DrawNode::create(), 0, 0);
    // The last point repeats the first, and the corner at 150, 120 points inward. At height 170
    // the notch is open from about x = 119 to 181, so 110 and 190 are in the two wings.
    const Vec2 arrow[] = { { 100, 100 }, { 200, 100 }, { 200, 200 }, { 150, 120 }, { 100, 200 }, { 100, 100 } };
    node->drawPolygon(arrow, kRed, 0, {});
    EXPECT_EQ(pixel(150, 110), kRed);
    EXPECT_EQ(pixel(110, 170), kRed);
    EXPECT_EQ(pixel(190, 170), kRed);
    EXPECT_EQ(pixel(150, 160), kBlack); // the notch

    node->clear();
    node->drawPolygon(std::span(arrow, 2), kRed, 4, kGreen); // a line
    EXPECT_EQ(pixel(150, 100), kGreen);
    node->drawPolygon(std::span(arrow, 1), kRed, 4, kBlue); // a dot
    EXPECT_EQ(pixel(100, 100), kBlue);
    // No points at all, and points that are no numbers or infinite or equal. No pixel is checked
    // here, the frame just has to get through them.
    node->drawPolygon({}, kRed, 4, kBlue);
    node->drawPolygon(std::vector<Vec2> { { 0, 0 }, { NAN, 3 }, { INFINITY, 0 }, { 0, 0 } }, kRed, 4, kBlue);
    step();

    node->clear();
    const Vec2 turn[] = { { 50, 50 }, { 50, 150 }, { 150, 150 } };
    // Half-transparent white over black gives about 128. If the two strokes were blended over each
    // other at the bend, it would be about 192 there.
    add(DrawNode::create(20), 0, 0)->drawOutline(turn, false, { 255, 255, 255, 128 });
    const int straight = pixel(50, 100).r;
    EXPECT_NEAR(straight, 128, 1);
    EXPECT_EQ(pixel(47, 153).r, straight) << "a bend is no darker than the rest";
}

TEST_F(DrawingTest, ShowsAPartOfAPicture)
{
    Image image { 1, 1, false, { 255, 0, 0, 255 } };
    ProgressSprite* sprite
        = add(ProgressSprite::create(SpriteFrame::create(Texture::create(image), { 0, 0, 1, 1 })), 100, 100);
    sprite->setContentSize({ 100, 100 });
    EXPECT_EQ(pixel(110, 140), kBlack);
    // 30 percent are 108 degrees. Seen from the centre, 110, 140 is at about 14 degrees and 140,
    // 90 at about 104, so both are filled, while 110, 60 is at about 166 and 60, 100 at 270.
    sprite->setPercentage(30); // clockwise from the top
    EXPECT_EQ(pixel(110, 140), kRed);
    EXPECT_EQ(pixel(140, 90), kRed);
    EXPECT_EQ(pixel(110, 60), kBlack);
    EXPECT_EQ(pixel(60, 100), kBlack);
    sprite->setKind(ProgressSprite::Kind::Bar);
    sprite->setMidpoint({ 1, 0 });
    // Growth in y alone keeps the full width, and the midpoint at 0 starts at the lower edge. 30
    // percent of 100 units then reach from y = 50 to 80.
    sprite->setGrowth({ 0, 1 });
    EXPECT_EQ(pixel(60, 75), kRed); // fills upward
    EXPECT_EQ(pixel(60, 85), kBlack);
    // What is no number counts as 0, and a value above the range ends at 100.
    sprite->setPercentage(NAN);
    EXPECT_EQ(sprite->getPercentage(), 0);
    sprite->setPercentage(300);
    EXPECT_EQ(sprite->getPercentage(), 100);
}
