/*
 * Builds small trees, mostly under the fixture's scene, and checks what nodes do to each other:
 * the order of siblings, the transform and colours handed down, and what starts or stops when a
 * node enters or leaves. Nodes that must live on without a parent are held in a RefPtr, since the
 * tree gives up its own reference when they leave. Updates and actions move only with frame(), so
 * their counts are compared after it.
 */
#include "tests/support/SceneTest.h"

#include <cmath>

namespace {

using namespace engine;
using NodeTest = SceneTest;

std::string order(const Node* node)
{
    std::string names;
    for (const RefPtr<Node>& child : node->getChildren())
        names += child->getName();
    return names;
}

TEST_F(NodeTest, EveryAssignmentOfZBringsToTheFront)
{
    for (const char* name : { "a", "b", "c" })
        add(1)->setName(name);
    add(-1)->setName("d");
    EXPECT_EQ(order(scene), "dabc");
    Node* first = scene->getChildByName("a");
    // Rising to 2 and back to 1 puts a after its equals b and c, not back in its old place.
    first->setLocalZOrder(2);
    first->setLocalZOrder(1);
    EXPECT_EQ(order(scene), "dbca");
    // Its z is 1 already, yet the assignment alone moves b to the end.
    scene->getChildByName("b")->setLocalZOrder(1);
    EXPECT_EQ(order(scene), "dcab");
    scene->addChild(scene->getChildByName("c"));
    EXPECT_EQ(order(scene), "dabc");
}

TEST_F(NodeTest, TheAnchorCarriesTheChildren)
{
    Node* camera = add();
    camera->setPosition(667, 375);
    camera->setContentSize({ 1334, 750 });
    camera->setAnchorPoint({ 3.2f, 1.7f });
    camera->setScale(2);
    Node* child = add(0, camera);
    // The anchor, far outside 0 to 1, lands on the camera's position at 667, 375; the 10 beyond it
    // are doubled by the scale to 20.
    child->setPosition(1334 * 3.2f + 10, 750 * 1.7f);
    child->setRotation(90); // clockwise: its x axis points down
    EXPECT_NEAR(child->toWorldSpace({}).x, 667 + 20, 0.01);
    EXPECT_NEAR(child->toWorldSpace({}).y, 375, 0.01);
    // Five along an x axis that points down, doubled by the camera, lie 10 lower: 375 - 10 = 365.
    const Vec2 tip = child->toWorldSpace({ 5, 0 });
    EXPECT_NEAR(tip.x, 687, 0.01);
    EXPECT_NEAR(tip.y, 365, 0.01);
    const Vec2 back = child->toNodeSpace(tip);
    EXPECT_NEAR(back.x, 5, 0.01);
    EXPECT_NEAR(back.y, 0, 0.01);
}

TEST_F(NodeTest, BoundingBoxFollowsScaleAndRotation)
{
    Node* node = add();
    node->setContentSize({ 100, 20 });
    node->setAnchorPoint({ 0.5f, 0.5f });
    node->setPosition(200, 100);
    node->setScale(-2, 1); // mirrored
    EXPECT_EQ(node->getBoundingBox(), Rect(100, 90, 200, 20));
    // 450 is a full turn and 90 more, so the box of 200 by 20 stands upright around 200, 100: x
    // from 190 to 210, y from 0 to 200.
    node->setRotation(450);
    const Rect box = node->getBoundingBox();
    EXPECT_NEAR(box.minX(), 190, 0.01);
    EXPECT_NEAR(box.maxY(), 200, 0.01);
    EXPECT_EQ(node->getRotation(), 450); // as given
}

TEST_F(NodeTest, RefusesWhatIsNotFinite)
{
    Node* node = add();
    node->setPosition(3, 4);
    // One bad coordinate refuses the whole position, so y stays 4.
    node->setPosition(NAN, 1);
    node->setScale(INFINITY);
    node->setOpacity(300);
    EXPECT_EQ(node->getPosition(), (Vec2 { 3, 4 }));
    EXPECT_EQ(node->getScale(), 1);
    EXPECT_EQ(node->getOpacity(), 255);
}

TEST_F(NodeTest, FindsTheFirstOfANameDepthFirst)
{
    Node* left = add();
    Node* right = add();
    Node* inLeft = add(0, left);
    Node* inRight = add(0, right);
    inLeft->setName("txt_name");
    inRight->setName("txt_name");
    EXPECT_EQ(scene->findByName("txt_name"), inLeft);
    EXPECT_EQ(right->findByName("txt_name"), inRight);
    // The search begins with the node itself, whereas getChildByName below looks at direct
    // children only.
    EXPECT_EQ(inRight->findByName("txt_name"), inRight);
    EXPECT_EQ(scene->findByName("txt"), nullptr);
    EXPECT_EQ(scene->getChildByName("txt_name"), nullptr);
    EXPECT_EQ(scene->find<Scene>("txt_name"), nullptr);
}

TEST_F(NodeTest, OpacityAndColourCascadeOnlyWhenSwitchedOn)
{
    Node* root = add();
    Node* child = add(0, root);
    root->setOpacity(128);
    root->setColor({ 255, 0, 0 });
    child->setOpacity(128);
    EXPECT_EQ(child->getShownOpacity(), 128);
    root->setCascadeOpacityEnabled(true);
    root->setCascadeColorEnabled(true);
    // White times red is red, and 128 * 128 / 255 gives 64; the child's own opacity is not
    // touched.
    EXPECT_EQ(child->getShownColor(), (Color { 255, 0, 0, 64 }));
    EXPECT_EQ(child->getOpacity(), 128);
    root->setOpacity(255);
    EXPECT_EQ(child->getShownOpacity(), 128);
    const RefPtr<Node> kept = child;
    child->removeFromParent();
    EXPECT_EQ(child->getShownColor(), (Color { 255, 255, 255, 128 }));
}

/// Counts the calls that must come from the game alone.
class Counting : public Node {
public:
    static Counting* create() { return make<Counting>(); }
    void pause() override
    {
        ++calls;
        Node::pause();
    }
    void resume() override
    {
        ++calls;
        Node::resume();
    }
    void update(float) override { ++updates; }
    int calls = 0;
    int updates = 0;
};

TEST_F(NodeTest, EnteringAndLeavingNeverPauseOrResume)
{
    const RefPtr<Counting> node = Counting::create();
    node->scheduleUpdate();
    frame();
    EXPECT_EQ(node->updates, 0);
    scene->addChild(node);
    node->setVisible(false);
    frame();
    EXPECT_EQ(node->updates, 1); // hidden nodes go on
    // With false the scheduled update stays, so the node goes on counting when it is added again.
    node->removeFromParent(false);
    frame();
    EXPECT_EQ(node->updates, 1);
    scene->addChild(node);
    frame();
    EXPECT_EQ(node->updates, 2);
    EXPECT_EQ(node->calls, 0);

    node->pause();
    frame();
    EXPECT_EQ(node->updates, 2);
    node->removeFromParent(false); // forgets the pause
    scene->addChild(node);
    frame();
    EXPECT_EQ(node->updates, 3);
    EXPECT_EQ(node->calls, 1);
}

TEST_F(NodeTest, PauseConcernsOneNode)
{
    Node* parent = add();
    auto* child = Counting::create();
    parent->addChild(child);
    child->scheduleUpdate();
    parent->pause();
    frame();
    EXPECT_EQ(child->updates, 1);
}

TEST_F(NodeTest, RunsByHandWithoutParent)
{
    const RefPtr<Node> node = Node::create();
    int calls = 0;
    // The action waits until onEnter sets the node running.
    node->runAction(call([&] { ++calls; }));
    frame();
    EXPECT_EQ(calls, 0);
    node->onEnter();
    frame();
    EXPECT_EQ(calls, 1);
    node->onExit();
    node->runAction(call([&] { ++calls; }));
    frame();
    EXPECT_EQ(calls, 1);
}

TEST_F(NodeTest, AKeptChildOutlivesItsParent)
{
    Node* parent = add();
    const RefPtr<Node> child = add(0, parent);
    // Still unfinished when the parent goes, so the count of 0 shows that the removal reaches
    // grandchildren.
    child->runAction(delay(1));
    scene->removeAllChildren();
    drainAutoreleasePool();
    EXPECT_EQ(child->getParent(), nullptr);
    EXPECT_FALSE(child->isRunning());
    EXPECT_EQ(child->countActions(), 0);
    // Both calls must do nothing for a node that has no parent.
    child->removeFromParent();
    scene->removeChild(child);
}

TEST_F(NodeTest, ANodeCannotHangBelowItself)
{
    Node* parent = add();
    Node* child = add(0, parent);
    child->addChild(parent);
    parent->addChild(parent);
    EXPECT_EQ(parent->getParent(), scene);
    EXPECT_EQ(parent->countChildren(), 1);
}

TEST_F(NodeTest, ChildrenMayLeaveWhileTheSceneEnters)
{
    class Leaving : public Node {
    public:
        static Leaving* create() { return make<Leaving>(); }
        void onEnter() override
        {
            Node::onEnter();
            // Empties the list that the entering panel is walking. A child that had left already
            // would find no parent here, so the walk must pass over it.
            getParent()->removeAllChildren();
        }
    };
    const RefPtr<Node> panel = Node::create();
    for (int i = 0; i < 3; ++i)
        panel->addChild(Leaving::create());
    scene->addChild(panel);
    EXPECT_EQ(panel->countChildren(), 0);
    EXPECT_TRUE(panel->isRunning());
}

} // namespace
