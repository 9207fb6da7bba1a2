/*
 * Puts a scene through thousands of random changes, many of them made by action, schedule and
 * touch callbacks while the engine is still walking the same tree. Those callbacks lead back into
 * changeSomething, which picks a node and one of sixteen draws, so changes breed further changes.
 * One seeded generator makes the choices, and the main loop adds a touch and a frame after each
 * direct change to set waiting callbacks going.
 */
#include "tests/support/SceneTest.h"

#include <random>

namespace {

using namespace engine;

/// Callbacks of every kind change the tree they stand in, in any order. It holds under the address sanitizer.
class ChangingTreeTest : public SceneTest {
protected:
    // Gives 0 to end - 1, so end must be above zero; draw(3) - 1, for one, gives a z order of -1,
    // 0 or 1.
    int draw(int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); }

    Node* anyNode()
    {
        Node* node = scene;
        // The count is tested first, so draw never gets 0 here.
        while (node->countChildren() > 0 && draw(4) != 0)
            node = node->getChildren()[static_cast<size_t>(draw(node->countChildren()))];
        return node;
    }

    void changeSomething()
    {
        ++changes;
        Node* const node = anyNode();
        const auto again = [this] { changeSomething(); };
        const auto againLater = [this](float) { changeSomething(); };
        switch (draw(16)) {
        case 0:
        case 1:
        case 2:
        case 3:
            add(draw(3) - 1, node);
            break;
        case 4:
            if (node != scene)
                node->removeFromParent(draw(2) == 0);
            break;
        case 5:
            if (draw(8) == 0)
                node->removeAllChildren();
            break;
        case 6:
            if (node != scene)
                kept = node; // outlives its parent now and then
            break;
        case 7:
            node->runAction(sequence(delay(0.01f), call(again), call(again)));
            break;
        case 8:
            node->runAction(repeat(sequence(call(again), moveBy(0.02f, { 1, 0 })), 3));
            break;
        case 9:
            node->runAction(
                sequence(ease(Ease::BackOut, parallel(moveBy(0.05f, { 1, 0 }), scaleTo(0.05f, 1))), call(again)));
            break;
        case 10:
            node->stopAllActions();
            break;
        case 11:
            node->schedule(againLater, 0.02f, "change");
            break;
        case 12:
            node->unschedule("change");
            break;
        case 13: {
            TouchListener* listener = TouchListener::create();
            listener->onBegan = [this](Touch*) {
                changeSomething();
                return draw(2) == 0;
            };
            listener->onMoved = listener->onEnded = [this](Touch*) { changeSomething(); };
            listener->swallowTouches = draw(4) == 0;
            director->getEventDispatcher()->addListener(listener, node);
            break;
        }
        case 14:
            draw(2) == 0 ? node->pause() : node->resume();
            break;
        case 15:
            // A node without a parent cannot stand above one that was reached from the scene, so
            // this closes no ring.
            if (kept && !kept->getParent())
                node->addChild(kept, draw(3));
            break;
        }
    }

    std::mt19937 random { 7 };
    RefPtr<Node> kept;
    int changes = 0;
};

TEST_F(ChangingTreeTest, Holds)
{
    View* view = director->getView();
    for (int i = 0; i < 3000; ++i) {
        changeSomething();
        view->injectTouch(static_cast<TouchPhase>(draw(4)), draw(2), 10, 10);
        frame();
        if (scene->countChildren() > 40)
            scene->removeAllChildren();
    }
    // The loop itself makes 3000 of them, so at least 7001 must come from callbacks.
    EXPECT_GT(changes, 10000);
    // The last reference goes before the pool is drained, so the kept node can die within the test
    // too.
    kept = nullptr;
    scene->removeAllChildren();
    drainAutoreleasePool();
    EXPECT_EQ(scene->countChildren(), 0);
}

} // namespace
