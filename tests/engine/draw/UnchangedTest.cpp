/*
 * Lets a scene run for some frames, changes something in an unusual way and compares the next
 * picture with one drawn from nothing. The comparison is differFromAnew: it takes a picture, makes
 * the renderer forget what it knows by Drawn::forgetAll and takes another of the same scene.
 * Frames have to run before it, or there is nothing to copy from. The first tests each set up one
 * special case, the last one changes a random tree of widgets over hundreds of rounds.
 */
#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"
#include "engine/draw/Drawn.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Label.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "engine/widget/RichText.h"
#include "engine/widget/Text.h"
#include "tests/support/EngineTest.h"

#include <EGL/egl.h>
#include <random>

using namespace engine;

namespace {

/// What is copied from the last frame looks as if it were drawn anew, also when the copied part depends on more than
/// the nodes' setters.
class UnchangedTest : public EngineTest {
protected:
    UnchangedTest()
        : EngineTest({ 400, 300 })
    {
        Director::getInstance()->getRenderer()->setStaleObserver(nullptr); // it would draw everything anew
        for (int i = 0; i < 4; ++i) {
            Image image { 8, 8 };
            std::generate_n(std::back_inserter(image.pixels), 8 * 8 * 4, [this] { return uint8_t(random()); });
            // Sets the top bit of the alpha, so it is at least 128 and no texel is too faint to
            // show a mistake.
            for (size_t alpha = 3; alpha < image.pixels.size(); alpha += 4)
                image.pixels[alpha] |= 0x80;
            sheets[i] = SpriteFrame::create(Texture::create(image), { 0, 0, 8, 8 });
            // The widgets below load these pictures by the names picture0 to picture3.
            frames::add(sheets[i], "picture" + std::to_string(i));
        }
        // Something always moves, so that the frames are collected.
        ticker = add(ColorLayer::create({ 255, 0, 0, 255 }, { 3, 3 }), {});
    }

    template <class T> T* add(T* node, Vec2 place, Node* parent = nullptr)
    {
        node->setPosition(place);
        (parent ? parent : scene)->addChild(node);
        return node;
    }
    void run(int frames)
    {
        for (int frame = 0; frame < frames; ++frame) {
            // The ticker walks from 0 to 49 and starts over, so no frame is equal to the one
            // before it.
            ticker->setPositionX(static_cast<float>(++ticks % 50));
            step();
        }
    }
    /// Answers by how much a colour differs from what is drawn anew. One step is the rounding of what has moved. The
    /// batches are the same too.
    int differFromAnew()
    {
        const Renderer::Stats& stats = Director::getInstance()->getRenderer()->getStats();
        const Image copied = picture();
        // Copied out of the statistics, since they are a reference and the next picture overwrites
        // them.
        const int calls = stats.drawCalls;
        // Nothing else may happen between the two pictures. Even a step of the ticker would count
        // as a difference.
        Drawn::forgetAll();
        const Image anew = picture();
        EXPECT_EQ(calls, stats.drawCalls);
        int most = 0;
        // The largest difference of any channel, from 0 for equal pictures up to 255.
        for (size_t i = 0; i < anew.pixels.size(); ++i)
            most = std::max(most, std::abs(copied.pixels[i] - anew.pixels[i]));
        return most;
    }

    // The fixed seed gives the same sequence in every run, so a failure comes back in the same
    // round.
    std::mt19937 random { 5 };
    RefPtr<SpriteFrame> sheets[4];
    Node* ticker = nullptr;
    int ticks = 0;
};

TEST_F(UnchangedTest, TextsSurviveThatTheirPagesAreClearedWhileAFrameIsDrawn)
{
    class Filling : public Node {
    public:
        bool isFull = false;
        void draw(Renderer&, const Transform&) override
        {
            // Resets the flag as it reads it, so the pages are cleared in a single frame and the
            // picture drawn anew for comparison is not disturbed again.
            if (std::exchange(isFull, false))
                glyphs::clear();
        }
    };
    Node* parent = add(Node::create(), {});
    // Added before the labels, so the clearing comes while the frame is under way and the texts
    // are still to be drawn.
    auto* filling = add(make<Filling>(), {}, parent);
    for (int i = 0; i < 5; ++i)
        add(Label::create("Text " + std::to_string(i), { .outlineSize = 1 }), { 100, 40.f + i * 40 }, parent);
    run(5);
    filling->isFull = true;
    // The flag is a plain field and tells nobody that it changed. Without this call the node might
    // be copied and its draw left out.
    filling->markChanged();
    EXPECT_LE(differFromAnew(), 1);
}

TEST_F(UnchangedTest, AProgramStateIsNotTakenForAnotherThatLayInItsPlace)
{
    programs::add("red", programs::plainVertexText, "void main() { gl_FragColor = vec4(1, 0, 0, 1); }");
    Sprite* grey = add(Sprite::createWithFrame(sheets[0]), { 50, 50 });
    Sprite* other = add(Sprite::createWithFrame(sheets[0]), { 200, 50 });
    grey->setProgramState(ProgramState::createByName(programs::kGrey));
    other->setProgramState(ProgramState::createByName(programs::kGrey));
    run(3);
    // Kept as a bare address to compare with. It is not followed, as the state behind it is about
    // to go.
    const void* before = other->getProgramState();
    other->setProgramState(nullptr);
    // Drains what still holds the old state, so that its memory becomes free for the next one.
    drainAutoreleasePool();
    // Makes new states until one lies at the old address. Whoever recognises a state by its
    // address alone would then go on drawing this sprite in grey. If no try hits the place, the
    // sprite still has to be red.
    for (int tries = 0; tries < 100 && other->getProgramState() != before; ++tries)
        other->setProgramState(ProgramState::createByName("red"));
    EXPECT_EQ(pixel(200, 50), (Color { 255, 0, 0, 255 }));
}

TEST_F(UnchangedTest, AnEmptySceneDrawsNothingOfTheOneBefore)
{
    run(3);
    // The ticker goes as well, so the frame is drawn by step and not by run, which would move it.
    scene->removeAllChildren();
    Drawn::forgetAll();
    step();
    EXPECT_EQ(Director::getInstance()->getRenderer()->getStats().drawCalls, 0);
}

TEST_F(UnchangedTest, AStencilTellsTheNodeThatHasTakenItOver)
{
    Node* stencil = ColorLayer::create({}, { 40, 40 });
    ClippingNode* first = add(ClippingNode::create(stencil), { 50, 50 });
    // The same stencil is given to a second node, which takes it over from the first.
    ClippingNode* second = add(ClippingNode::create(stencil), { 200, 50 });
    add(ColorLayer::create({ 0, 255, 0, 255 }, { 100, 100 }), {}, second);
    // The first node lets go of a stencil that is no longer its own. That must not cut the tie to
    // the second.
    first->setStencil(nullptr);
    run(3);
    // The hole moves from 0 to 40 over to 30 to 70 of the green layer. The second node has to
    // learn of it, or the old hole is copied.
    stencil->setPosition(30, 30);
    run(1);
    EXPECT_EQ(differFromAnew(), 0);
}

TEST_F(UnchangedTest, AFrameWithoutAContextLeavesNothingOld)
{
    Node* sprite = add(Sprite::createWithFrame(sheets[0]), { 50, 50 });
    run(3);
    // All three are asked for first, because nothing is current any more once the context is
    // released.
    const EGLDisplay display = eglGetCurrentDisplay();
    const EGLSurface surface = eglGetCurrentSurface(EGL_DRAW);
    const EGLContext context = eglGetCurrentContext();
    eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    // Moved while nothing can be drawn. The frames below must not count as having shown the new
    // place, or the sprite would be copied from the old one later.
    sprite->setPosition(200, 200);
    for (int frame = 0; frame < 3; ++frame)
        step();
    eglMakeCurrent(display, surface, surface, context);
    EXPECT_EQ(differFromAnew(), 0);
}

TEST_F(UnchangedTest, WhatMovesForLongStandsWhereItShould)
{
    Node* group = add(Node::create(), { 300, 100 });
    for (const float x : { 0, 20 })
        add(Sprite::createWithFrame(sheets[0]), { x, 0 }, group);
    for (int frame = 0; frame < 4000; ++frame) {
        // Steps of 1/64 are exact in a float, so the places set here carry no rounding. Over
        // thousands of frames the small shifts of a copy must not add up to a visible one.
        group->setPositionX(300 + static_cast<float>(frame % 1000) / 64);
        step();
    }
    EXPECT_LE(differFromAnew(), 1);
}

TEST_F(UnchangedTest, LandThatMovesShowsTheSameTexels)
{
    Sprite* land = add(Sprite::createWithFrame(sheets[0]), { 200, 150 });
    land->getTexture()->setLinearFilter(false);
    // A texel is 30 units wide now and has sharp edges, so an edge that falls on another pixel
    // gives a large difference.
    land->setScale(30, 30);
    for (int frame = 0; frame < 200; ++frame) {
        land->setPosition(200 + static_cast<float>(frame % 7) / 2, 150 + static_cast<float>(frame) / 8);
        step();
        // Compared in every twentieth frame, so that movement gathers in between. Here not even a
        // difference of one is allowed.
        EXPECT_EQ(frame % 20 == 19 ? differFromAnew() : 0, 0) << frame;
    }
}

TEST_F(UnchangedTest, AListShowsTheRowsThatScrollIn)
{
    ListView* list = add(ListView::create(), { 50, 50 });
    // As high as the first row, so the last row and its picture begin outside and come in by
    // scrolling.
    list->setContentSize({ 100, 60 });
    for (const float height : { 60, 8, 8, 60 }) { // between two pictures some empty rows
        Layout* row = Layout::create();
        row->setContentSize({ 100, height });
        // The rows of 8 stay empty. The first picture is in the middle of its row, the last one at
        // the upper edge of its own, where it comes into sight first.
        if (height > 8)
            add(Sprite::createWithFrame(sheets[0]), { 50, list->getItemCount() == 0 ? 30.f : 56.f }, row);
        list->appendItem(row);
    }
    run(3);
    for (int way = 0; way < 25; ++way) {
        list->setInnerContainerPosition(list->getInnerContainerPosition() + Vec2 { 0, 1 });
        run(1);
    }
    EXPECT_LE(differFromAnew(), 1);
}

/// Any widgets in each other, of which some change in any way.
class AnyWidgets : public UnchangedTest {
protected:
    // Eighths from 0 to just below the limit: 90 gives one of 720 values, the largest 89.875. A
    // float holds them exactly.
    float upTo(unsigned limit) { return static_cast<float>(random() % (limit * 8)) / 8; }
    int below(unsigned limit) { return static_cast<int>(random() % limit); }
    SpriteFrame* anySheet() { return sheets[below(4)]; }
    std::string anyPicture() { return "picture" + std::to_string(below(4)); }
    std::string anyText() { return "Text " + std::to_string(below(50)); }
    Color anyColor() { return { uint8_t(random()), uint8_t(random()), uint8_t(random()), 255 }; }
    // Needs at least one node in the list, as the remainder of a division by zero is undefined.
    Node* anyNode() { return nodes[random() % nodes.size()]; }

    /// Most tries to change a node of a certain class find another one.
    template <class T, class Change> static void change(Node* node, Change change)
    {
        if (auto* found = dynamic_cast<T*>(node))
            change(*found);
    }

    Node* makeNode()
    {
        // Lists have two of the 18 numbers, and 15 to 17 fall to the default, so sprites have
        // three.
        switch (below(18)) {
        case 0:
            return Label::create(anyText(), { .outlineSize = 1 });
        case 1:
            return ClippingNode::create(ColorLayer::create({}, { 40, 40 }));
        case 2: {
            Layout* area = Layout::create();
            area->setClippingEnabled(true);
            return area;
        }
        case 3:
            return Button::create(anyPicture(), anyPicture(), anyPicture(), PictureKind::Frame);
        case 4: {
            CheckBox* box = CheckBox::create();
            box->loadTextures(anyPicture(), anyPicture(), PictureKind::Frame);
            return box;
        }
        case 5: {
            LoadingBar* bar = LoadingBar::create();
            bar->loadTexture(anyPicture(), PictureKind::Frame);
            return bar;
        }
        case 6:
        case 7: {
            ListView* list = ListView::create();
            Layout* row = Layout::create();
            row->setContentSize({ 80, 20 });
            // Gives the rows something to show, as they have no children.
            row->setBackgroundKind(Layout::Background::Solid);
            list->setItemModel(row);
            list->setItemCount(below(12));
            return list;
        }
        case 8: {
            RichText* text = RichText::create();
            text->appendElement(RichElement::makeText(anyText(), {}));
            text->appendElement(RichElement::makePicture(anyPicture(), PictureKind::Frame));
            return text;
        }
        case 9:
            return DrawNode::create();
        case 10:
            return ProgressSprite::create(anySheet());
        case 11: {
            ImageView* image = ImageView::create(anyPicture(), PictureKind::Frame);
            image->setSliced(true);
            return image;
        }
        case 12:
            return Text::create(anyText());
        case 13:
            return Node::create();
        case 14: {
            ScrollView* view = ScrollView::create();
            view->setInnerContainerSize({ 100, 200 });
            return view;
        }
        default:
            return Sprite::createWithFrame(anySheet());
        }
    }

    // Moves a node with everything below it to another parent. The way from the new parent up to
    // the root is walked first. If the node itself is on it, the move would make a ring, and if a
    // list is on it, the node would get among rows that the list lays out. In both cases nothing
    // changes. The vector of nodes keeps it alive while it has no parent.
    void hangElsewhere(Node* node)
    {
        Node* parent = anyNode();
        for (const Node* above = parent; above; above = above->getParent())
            if (above == node || dynamic_cast<const ListView*>(above))
                return;
        node->removeFromParent(false);
        parent->addChild(node);
    }

    // Makes one random change. Many are meant for a certain class and pass without effect on other
    // nodes, while 22 to 24 fall to the default and move the node, whatever it is.
    void changeOne()
    {
        Node* node = anyNode();
        switch (below(25)) {
        case 0:
            return node->setVisible(!node->isVisible());
        case 1:
            // From -2 to 2, so that nodes also get behind those added before them.
            return node->setLocalZOrder(below(5) - 2);
        case 2:
            // One of 0, 127 and 254: invisible, half or nearly full.
            return node->setOpacity(below(3) * 127);
        case 3:
            // Half of the time back to upright, and likewise to full size below, so that plain and
            // turned nodes both remain in the tree over many rounds.
            return node->setRotation(below(2) ? 0 : upTo(90));
        case 4:
            return node->setScale(below(2) ? 1 : upTo(2));
        case 5:
            return node->setColor(anyColor());
        case 6:
            return node->setContentSize({ upTo(90), upTo(90) });
        case 7:
            return hangElsewhere(node);
        case 8:
            return change<ClippingNode>(node, [this](ClippingNode& clip) {
                // The stencil is not among the nodes to choose from, so it is moved here through
                // its owner.
                clip.getStencil()->setPosition(upTo(20), 0);
                clip.setInverted(below(2));
            });
        case 9:
            return change<Sprite>(node, [this](Sprite& sprite) { sprite.setSpriteFrame(anySheet()); });
        case 10:
            change<Label>(node, [this](Label& label) { label.setString(anyText()); });
            return change<Text>(node, [this](Text& text) { text.setString(anyText()); });
        case 11:
            return change<Button>(node, [this](Button& button) {
                button.setHighlighted(below(2));
                button.setBright(below(2));
                button.setTitleText(anyText());
            });
        case 12:
            return change<CheckBox>(node, [](CheckBox& box) { box.setSelected(!box.isSelected()); });
        case 13:
            change<LoadingBar>(node, [this](LoadingBar& bar) { bar.setPercent(upTo(100)); });
            return change<ProgressSprite>(node, [this](ProgressSprite& sprite) { sprite.setPercentage(upTo(100)); });
        case 14:
            return change<ListView>(node, [this](ListView& list) {
                if (below(3) == 0)
                    return list.setItemCount(below(12));
                change<Text>(list.getItem(below(12)), [this](Text& row) { row.setString(anyText()); });
            });
        case 15:
        case 16:
        case 17:
            return change<ScrollView>(node, [this](ScrollView& view) {
                // Scrolls by -10 to just below 10, so that rows leave and come back.
                view.setInnerContainerPosition(view.getInnerContainerPosition() + Vec2 { 0, upTo(20) - 10 });
            });
        case 18:
            return change<RichText>(node, [](RichText& text) { text.appendElement(RichElement::makeText("+", {})); });
        case 19:
            return change<DrawNode>(
                node, [this](DrawNode& drawing) { drawing.drawLine({}, { upTo(40), upTo(40) }, anyColor()); });
        case 20:
            return change<Drawable>(node, [this](Drawable& drawable) {
                drawable.setProgramState(below(2) ? ProgramState::createByName(programs::kGrey) : nullptr);
            });
        case 21:
            return change<Drawable>(node,
                [this](Drawable& drawable) { drawable.setBlendFunc(below(2) ? kBlendAdditive : kBlendStraight); });
        default:
            return node->setPosition(node->getPosition() + Vec2 { upTo(20) - 10, upTo(20) - 10 });
        }
    }

    std::vector<RefPtr<Node>> nodes;
};

TEST_F(AnyWidgets, LookAsDrawnAnewWhateverChanges)
{
    for (int i = 0; i < 120; ++i) {
        // The first 41 nodes go straight into the scene. Of the later ones about half are put into
        // an earlier node, which makes the tree deep. The list of nodes is no longer empty by
        // then, as anyNode requires.
        Node* parent = i > 40 && below(2) ? anyNode() : scene;
        if (dynamic_cast<ListView*>(parent))
            parent = scene;
        // Places run from -20 to just below 420 and 320, so some nodes stick out of the surface of
        // 400 x 300.
        Node* node = add(makeNode(), { upTo(440) - 20, upTo(340) - 20 }, parent);
        if (below(2))
            node->setContentSize({ 80, 60 });
        node->setCascadeColorEnabled(below(2));
        node->setCascadeOpacityEnabled(below(2));
        nodes.emplace_back(node);
    }
    for (int round = 0; round < 500; ++round) {
        for (int changes = below(5); changes > 0; --changes)
            changeOne();
        // With no frame at all, the changes of several rounds meet in one.
        run(below(4));
        // Checked in every fourth round. The comparison makes the renderer forget everything, so
        // doing it each time would leave few frames to copy from. The first failure ends the test,
        // as later rounds build on the same tree.
        ASSERT_LE(round % 4 ? 0 : differFromAnew(), 1) << "in round " << round;
    }
}

} // namespace
