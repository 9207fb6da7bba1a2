/*
 * Checks the drag manager with slots that can be dragged and dropped on alike. The slots and the
 * posted messages write into one shared string, so a single comparison proves both which calls
 * came and in what order. Some tests go through touches, which a slot hands on with followTouch;
 * others call startDrag, setMovePos and endDrag directly. Reading the string with told() empties
 * it, so a check sees what happened since the last one.
 */
#include "Game/Ui/Common/Drag/UiDragManager.h"
#include "engine/widget/Layout.h"
#include "tests/support/UiTest.h"

namespace {

/// A source and a target at once, which writes down what it is told.
struct Slot : engine::Layout, UiDragCreater, UiDragAccepter {
    void note(const std::string& call)
    {
        // The hook may take this slot out of its parent; without this reference the slot could die
        // while its own hook is running.
        const engine::RefPtr<Slot> alive = this;
        *calls += getName() + "." + call + " ";
        if (hook)
            hook(call);
    }
    // The slot keeps just a weak pointer, so a test can see when the drag lets go of the image.
    engine::Node* createDragObject() override { return image = hasImage ? engine::Node::create() : nullptr; }
    void onStartDrag() override
    {
        setVisible(false);
        note("start");
    }
    void onEndDrag(int isAccepted) override
    {
        setVisible(true);
        note("end" + std::to_string(isAccepted));
    }
    void onAcceptObject(UiDragCreater*, int reason) override { note("accept" + std::to_string(reason)); }
    void onObjectEnter(UiDragCreater*) override { note("enter"); }
    void onObjectExit(UiDragCreater*) override { note("exit"); }
    engine::Node* getRenderNode() override { return this; }
    bool isEmpty() override { return !hasImage; }

    std::string* calls = nullptr;
    std::function<void(const std::string& call)> hook;
    engine::WeakPtr<engine::Node> image;
    bool hasImage = true;
};

// The slots are 100 wide and start at x 100, 300 and 500, so the first three points are their
// centres; kNowhere lies outside them.
constexpr engine::Vec2 kOnSource { 150, 150 }, kOnA { 350, 150 }, kOnB { 550, 150 }, kNowhere { 900, 600 };

struct DragTest : UiTest {
    DragTest()
    {
        // Slot a is added twice and null once, yet the logs expect a to be told once and null to
        // do no harm.
        drags.addAccepter(a);
        drags.addAccepter(b);
        drags.addAccepter(a);
        drags.addAccepter(nullptr);
        // In the logs 5 is the start, 6 the end and 441 an accepted drop.
        for (const int message : std::initializer_list<int> { kDragStarted, kDragEnded, kDropAccepted })
            whenPosted(message, [this, message](const void*) { calls += std::to_string(message) + " "; });
    }
    Slot* add(const char* name, float x)
    {
        auto* slot = engine::make<Slot>();
        slot->calls = &calls;
        slot->setContentSize({ 100, 100 });
        slot->setPosition(x, 100);
        slot->setTouchEnabled(true);
        slot->setSwallowTouches(false);
        slot->setTouchCallback(
            [slot](engine::Widget* area, engine::TouchPhase phase) { slot->followTouch(area, phase); });
        UiManager::getInstance()->getUiLayer()->addChild(slot, 0, name);
        return slot;
    }
    std::string told() { return std::exchange(calls, {}); }
    void hold()
    {
        touchDown(kOnSource);
        step(0.2);
    }
    void dragTo(engine::Vec2 point)
    {
        moveTo(point);
        step(0.1);
    }

    std::string calls;
    UiDragManager& drags = *UiDragManager::getInstance();
    // These stand after calls, because add() hands its address to the slot.
    Slot* source = add("s", 100);
    Slot* a = add("a", 300);
    Slot* b = add("b", 500);
};

TEST_F(DragTest, AHeldFingerCarriesTheImageToATarget)
{
    hold();
    EXPECT_EQ(told(), "5 s.start ");
    dragTo(kOnB);
    dragTo(kOnA);
    EXPECT_EQ(told(), "b.enter b.exit a.enter ");
    EXPECT_EQ(source->image->toWorldSpace({}), kOnA);
    const void* accepter = nullptr;
    // This takes the place of the fixture's handler, hence the missing space after 441 in the log.
    whenPosted(kDropAccepted, [&](const void* payload) { calls += "441", accepter = payload; });
    up(kOnA);
    EXPECT_EQ(told(), "6 a.exit a.accept0 s.end1 441");
    // The payload is the accepter base, whose address may differ from that of the Slot, so the
    // cast comes before the comparison.
    EXPECT_EQ(accepter, static_cast<UiDragAccepter*>(a));
    EXPECT_FALSE(source->image);
}

TEST_F(DragTest, EndsWithoutADrop)
{
    // The start is posted at the touch, but the source is told only after the finger has been
    // held.
    tap(kOnSource);
    step(0.3);
    EXPECT_EQ(told(), "5 ");

    hold();
    dragTo(kOnA);
    dragTo(kNowhere);
    up(kNowhere);
    EXPECT_EQ(told(), "5 s.start a.enter a.exit 6 s.end0 ");

    hold();
    dragTo(kOnA);
    // reset() drops the image without a word: no 6, no exit and no end, and lifting the finger
    // later adds nothing.
    drags.reset();
    up(kOnA);
    EXPECT_EQ(told(), "5 s.start a.enter ");
    EXPECT_FALSE(source->image);

    // The source hid itself at the start, and after reset() no onEndDrag shows it again.
    source->setVisible(true);
    source->hasImage = false;
    hold();
    up(kOnSource);
    EXPECT_EQ(told(), "5 s.start ");
}

// Ten points sideways cancel a waiting drag, nine do not. With y at 11 against 10 sideways the
// drag goes on, but with y at -40 it is cancelled. Outside a list even 40 points sideways change
// nothing.
TEST_F(DragTest, ASwipeScrollsTheListInstead)
{
    const struct {
        bool isInList;
        engine::Vec2 way;
        bool cancels;
    } cases[] = { { true, { -10, 10 }, true }, { true, { 10, -40 }, true }, { true, { 10, 11 }, false },
        { true, { 9, 0 }, false }, { false, { 40, 0 }, false } };
    for (const auto& each : cases) {
        source->m_bCancelOnSwipe = each.isInList;
        drags.startDrag(source, kOnSource);
        drags.setMovePos(kOnSource + each.way);
        step(0.2);
        EXPECT_EQ(told(), each.cancels ? "5 6 " : "5 s.start ") << each.way.x << " " << each.way.y;
        drags.reset();
    }
}

TEST_F(DragTest, TheGuidesFocusAllowsOneTarget)
{
    drags.setFocusAccepter(b);
    hold();
    dragTo(kOnA);
    dragTo(kOnB);
    // Moving the focus away while the finger is over b makes the drop fail, so the source gets
    // end0.
    drags.setFocusAccepter(a);
    up(kOnB);
    EXPECT_EQ(told(), "5 s.start b.enter 6 b.exit s.end0 ");

    b->hasImage = source->hasImage = false;
    EXPECT_TRUE(drags.isNodeEmpty(b));
    EXPECT_FALSE(drags.isNodeEmpty(a));
    EXPECT_FALSE(drags.isNodeEmpty(source)); // no target
    a->removeFromParent();
    EXPECT_EQ(drags.getFocusAccepter(), nullptr);
}

TEST_F(DragTest, ADropThatRebuildsItsPanelIsDeliveredOnce)
{
    // Ending and clearing the drag from inside the accept call must neither repeat a call nor
    // swallow the end1 and 441 that follow.
    a->hook = [this](const std::string&) {
        if (calls.ends_with("accept1 ")) {
            drags.endDrag(kDragForced);
            drags.clear();
        }
    };
    hold();
    dragTo(kOnA);
    drags.startDrag(b, kOnB); // a second finger
    drags.endDrag(kDragForced);
    up(kOnA);
    EXPECT_EQ(told(), "5 s.start a.enter 6 a.exit a.accept1 s.end1 441 ");
}

TEST_F(DragTest, NothingDeadIsTold)
{
    a->hook = [this](const std::string& call) {
        if (call == "accept1") {
            source->removeFromParent();
            a->removeFromParent();
        }
    };
    step();
    // The drag starts on top of a, which is entered without any move.
    drags.startDrag(source, kOnA);
    step(0.2);
    drags.endDrag(kDragForced);
    EXPECT_EQ(told(), "5 s.start a.enter 6 a.exit a.accept1 ");

    Slot* row = add("row", 100);
    drags.startDrag(row, kOnB);
    step(0.2);
    const engine::WeakPtr<engine::Node> image = row->image;
    // When the source vanishes in mid-drag, the next step ends the drag, and b still gets its
    // exit.
    row->removeFromParent();
    step(0.1);
    EXPECT_EQ(told(), "5 row.start b.enter 6 b.exit ");
    EXPECT_FALSE(image);
}

} // namespace
