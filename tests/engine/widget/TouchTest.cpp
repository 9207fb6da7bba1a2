/*
 * Fingers are put down, moved and lifted at points of the scene, and the callbacks of the widgets
 * there write what they hear into one list of words. The tests compare that list, so they fix the
 * order of the calls among a widget, those below it, the scroll view around it and the observers
 * of clicks. Many of them hide, disable, scale or remove a widget while it is pressed, to fix what
 * is still told afterwards. A second fixture puts a list of rows into the scene, for touches that
 * may become a scroll.
 */
#include "engine/input/EventDispatcher.h"
#include "engine/store/Settings.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ListView.h"
#include "engine/widget/Text.h"
#include "engine/widget/TextInputs.h"
#include "tests/support/EngineTest.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

/// Widgets of 100 x 100, and what they hear of the fingers.
class WidgetTouchTest : public EngineTest {
protected:
    // Widgets are placed by their middle, so one at (200, 200) reaches from 150 to 250 both ways.
    // A Layout is placed by its lower left corner instead.
    template <class T = Widget> T* add(const std::string& name, float x, float y, Node* parent = nullptr)
    {
        T* widget = T::create();
        widget->ignoreContentAdaptWithSize(false);
        widget->setContentSize({ 100, 100 });
        widget->setPosition(x, y);
        widget->setName(name);
        (parent ? parent : scene)->addChild(widget);
        record(widget);
        return widget;
    }
    void record(Widget* widget)
    {
        widget->setTouchCallback([this](Widget* sender, TouchPhase phase) {
            // Stands in the order of TouchPhase, whose value is the index.
            static constexpr const char* kPhases[] = { " began", " moved", " ended", " cancelled" };
            heard.push_back(sender->getName() + kPhases[static_cast<int>(phase)]);
        });
        widget->setClickCallback([this](Widget* sender) { heard.push_back(sender->getName() + " clicked"); });
    }
    std::vector<std::string> take() { return std::exchange(heard, {}); }

    std::vector<std::string> heard;
};

TEST_F(WidgetTouchTest, TellsTheWholeWayOfAFinger)
{
    Widget* widget = add("a", 200, 200);
    tap(200, 200);
    EXPECT_THAT(take(), ElementsAre("a began", "a ended", "a clicked"));

    touchDown(200, 200);
    moveTo(400, 200);
    up(400, 200);
    // Lifted outside the widget, a touch is cancelled and gives no click, but the place of the
    // lift is kept all the same.
    EXPECT_THAT(take(), ElementsAre("a began", "a moved", "a cancelled"));
    EXPECT_EQ(widget->getTouchBeganPosition(), (Vec2 { 200, 200 }));
    EXPECT_EQ(widget->getTouchEndPosition(), (Vec2 { 400, 200 }));

    tap(251, 200); // beside it
    widget->setEnabled(false);
    tap(200, 200);
    EXPECT_THAT(take(), IsEmpty());
}

TEST_F(WidgetTouchTest, SwallowsOnlyWhenItShall)
{
    Widget* below = add("below", 200, 200);
    Widget* above = add("above", 200, 200);
    tap(200, 200);
    EXPECT_THAT(take(), ElementsAre("above began", "above ended", "above clicked"));

    // Both widgets now follow the finger. The upper one hears of each phase first, and its click
    // comes before the lower one hears of the end.
    above->setSwallowTouches(false);
    tap(200, 200);
    EXPECT_THAT(take(),
        ElementsAre("above began", "below began", "above ended", "above clicked", "below ended", "below clicked"));

    // The panel that was brought to the front is touched first.
    above->setSwallowTouches(true);
    // Going up and back leaves both with the same order, but the widget that was set last now
    // counts as the upper one.
    below->setLocalZOrder(1);
    below->setLocalZOrder(0);
    tap(200, 200);
    EXPECT_EQ(take().front(), "below began");
}

TEST_F(WidgetTouchTest, LosesTheClickWhenTheFingerWentTooFar)
{
    Widget* widget = add("a", 200, 200);
    widget->setClickedEventMoveThreshold(0.04375f);
    // Drags sideways through the given places and says whether a click came last. The way must not
    // be empty, since its last entry is where the finger lifts.
    const auto clicks = [&](std::vector<float> way) {
        touchDown(200, 200);
        for (const float x : way)
            moveTo(200 + x, 200);
        up(200 + way.back(), 200);
        return take().back() == "a clicked";
    };
    EXPECT_TRUE(clicks({ 6 }));
    EXPECT_FALSE(clicks({ 8 }));
    // Coming back doesn't help: having been too far away once is enough to lose the click.
    EXPECT_FALSE(clicks({ 8, 0 }));
}

TEST_F(WidgetTouchTest, ClicksWhatARestingFingerHasPressedWhereverThatGoes)
{
    Layout* window = Layout::create();
    scene->addChild(window);
    Widget* widget = add("a", 400, 400, window);
    // Changes something while the finger is down, then lifts it. The scales are set back for the
    // next case.
    const auto clicks = [&](Vec2 point, float way, const std::function<void()>& meanwhile) {
        touchDown(point.x, point.y);
        meanwhile();
        up(point.x + way, point.y);
        window->setScale(1);
        widget->setScale(1);
        return take().back() == "a clicked";
    };
    window->setScale(0.6f); // it opens
    // At a scale of 0.6 the widget stands about 400 * 0.6 = 240. Once the window is open it covers
    // 350 to 450, far from the finger, but the finger has rested and the click counts.
    EXPECT_TRUE(clicks({ 240, 240 }, 0, [&] { window->setScale(1); }));
    // Shrunk to 0.9 the widget ends at 445, short of the finger at 448. A tremble of 3 still
    // counts as resting, while 20 in the next case leads off the widget and does not.
    EXPECT_TRUE(clicks({ 448, 400 }, 3, [&] { widget->setScale(0.9f); })) << "it shrinks under the finger";
    EXPECT_FALSE(clicks({ 448, 400 }, 20, [] { }));
    EXPECT_FALSE(clicks({ 400, 400 }, 0, [&] { window->setVisible(false); }));
}

TEST_F(WidgetTouchTest, ReportsAClickInOrder)
{
    // Writes into the same list as the widgets, so that one comparison shows the order of all
    // three ways to hear of a click.
    struct Observer : WidgetObserver {
        explicit Observer(std::vector<std::string>& list)
            : heard(list)
        {
        }
        void onWidgetClicked(Widget*) override { heard.push_back("observer"); }
        std::vector<std::string>& heard;
    } observer(heard);
    setWidgetObserver(&observer);
    Widget* widget = add("a", 200, 200);
    Director::getInstance()->getEventDispatcher()->addListener(
        CustomListener::create(kWidgetClickedEvent,
            [&](void* sender) { heard.push_back(sender == widget ? "event" : "event of another"); }),
        1);
    tap(200, 200);
    EXPECT_THAT(take(), ElementsAre("a began", "a ended", "event", "observer", "a clicked"));
    // Clicking by code reaches the widget's own callback, but neither the event nor the observer.
    widget->dispatchWigetClickEvent();
    EXPECT_THAT(take(), ElementsAre("a clicked"));
    // The observer is a local of this test, so it has to be taken out before it goes.
    setWidgetObserver(nullptr);
}

TEST_F(WidgetTouchTest, EndsWellWhateverHappensToAPressedWidget)
{
    Layout* panel = Layout::create();
    scene->addChild(panel);
    Widget* widget = add("a", 200, 200, panel);

    touchDown(200, 200);
    // Hiding the panel doesn't end the touch at once. The widget goes on hearing of it, and the
    // lift becomes a cancel.
    panel->setVisible(false);
    moveTo(201, 200);
    up(201, 200);
    EXPECT_THAT(take(), ElementsAre("a began", "a moved", "a cancelled"));
    tap(200, 200);
    EXPECT_THAT(take(), IsEmpty());
    panel->setVisible(true);

    touchDown(200, 200);
    // A disabled widget hears the end of the touch it had, but gets no click.
    widget->setEnabled(false);
    up(200, 200);
    EXPECT_THAT(take(), ElementsAre("a began", "a ended"));
    widget->setEnabled(true);

    touchDown(200, 200);
    // A widget follows one finger at a time. The second one is neither told nor able to end the
    // first one's touch.
    touchDown(210, 200, 1); // another finger
    up(210, 200, 1);
    up(200, 200);
    EXPECT_THAT(take(), ElementsAre("a began", "a ended", "a clicked"));

    touchDown(200, 200);
    // Without this reference the panel would hold the last one, and the widget would be gone
    // before it is put back below.
    const RefPtr<Widget> kept = widget;
    panel->removeChild(widget);
    up(200, 200);
    // Once out of the tree the widget hears nothing more, not even a cancel. Back in its panel it
    // must have forgotten the old touch, so the next tap gives the usual three words.
    EXPECT_THAT(take(), ElementsAre("a began"));
    panel->addChild(widget);
    tap(200, 200);
    EXPECT_EQ(take().size(), 3u);
}

TEST_F(WidgetTouchTest, SurvivesCallbacksThatDestroyTheirPanel)
{
    for (const bool atClick : { true, false }) {
        Layout* panel = Layout::create();
        scene->addChild(panel);
        Widget* widget = add("a", 200, 200, panel);
        // Lies above the first widget and lets touches through, so both hear of the tap. When the
        // panel goes at the first touch, this one must hear nothing more, or the note would not
        // come last.
        add("sibling", 200, 200, panel)->setSwallowTouches(false);
        // The note is read after the widgets have been removed, one of which owns the callback
        // that is running. So whoever calls it has to keep the callback alive until it returns.
        auto destroy = [this, panel, note = std::string("a closure with memory of its own")] {
            panel->removeAllChildren();
            panel->removeFromParent();
            heard.push_back(note);
        };
        if (atClick)
            widget->setClickCallback([destroy](Widget*) { destroy(); });
        else
            widget->setTouchCallback([destroy](Widget*, TouchPhase) { destroy(); });
        tap(200, 200);
        EXPECT_EQ(scene->countChildren(), 0);
        EXPECT_EQ(take().back(), "a closure with memory of its own");
    }
}

TEST_F(WidgetTouchTest, GivesWayToARealFinger)
{
    add("a", 200, 200);
    View* view = Director::getInstance()->getView();
    // The view counts y from above, hence 750 - 200 for a widget at 200.
    view->simulateTouch(TouchPhase::Began, 99999999, 200, 750 - 200);
    step(0);
    touchDown(200, 200);
    up(200, 200);
    view->simulateTouch(TouchPhase::Ended, 99999999, 200, 750 - 200);
    step(0);
    // The real finger cancels the simulated touch before its own begins. The simulated end that
    // comes later belongs to nothing any more and is not told.
    EXPECT_THAT(take(), ElementsAre("a began", "a cancelled", "a began", "a ended", "a clicked"));
}

TEST_F(WidgetTouchTest, FollowsAllFingersOfALayoutTogether)
{
    auto* layer = add<Layout>("layer", 0, 0);
    layer->setContentSize({ 1334, 750 });
    // Writes the phase and the number of fingers that are down. The finger that is being lifted
    // still counts, so the last two entries are "2 of 2" and "2 of 1". With this callback set, the
    // layer's ordinary one stays silent.
    layer->setMultiTouchCallback([this](Widget*, const std::vector<Touch*>& touches, TouchPhase phase) {
        heard.push_back(std::to_string(static_cast<int>(phase)) + " of " + std::to_string(touches.size()));
    });
    add("button", 600, 600);
    touchDown(600, 600); // swallowed above: no business of the layer
    touchDown(100, 100, 1);
    touchDown(200, 100, 2);
    moveTo(210, 100, 2);
    up(210, 100, 2);
    up(100, 100, 1);
    up(600, 600);
    EXPECT_THAT(take(),
        ElementsAre(
            "button began", "0 of 1", "0 of 2", "1 of 2", "2 of 2", "2 of 1", "button ended", "button clicked"));
}

TEST_F(WidgetTouchTest, DropsTheMarksOfAGuideAfterATouch)
{
    Widget* widget = add("a", 200, 200);
    widget->setUserObject(TextObject::create("focusType:3"));
    Widget* other = add("b", 400, 200);
    other->setUserObject(TextObject::create("mine"));
    // The event makes widgets drop a user object that holds a mark like "focusType:3". Other user
    // objects are left alone.
    Director::getInstance()->getEventDispatcher()->dispatchCustom(kTopTouchEndEvent);
    EXPECT_EQ(widget->getUserObject(), nullptr);
    EXPECT_NE(other->getUserObject(), nullptr);
}

TEST_F(WidgetTouchTest, AsksAtTheBeginningOnlyWhetherATouchIsMeant)
{
    // Counts how often the widget is asked whether a point hits it. The counter is mutable because
    // hitTest is const.
    struct Asked : Widget {
        Asked() = default;
        bool hitTest(Vec2 point) const override { return ++questions, Widget::hitTest(point); }
        mutable int questions = 0;
    };
    auto* widget = make<Asked>();
    widget->setContentSize({ 100, 100 });
    widget->setTouchEnabled(true);
    scene->addChild(widget);
    touchDown(10, 10);
    moveTo(20, 20);
    up(20, 20);
    // The question comes with the first contact alone. Moves and the lift follow without it, and a
    // hidden widget isn't asked at all, which matters to classes that override hitTest.
    EXPECT_EQ(widget->questions, 1);
    widget->setVisible(false);
    tap(10, 10);
    EXPECT_EQ(widget->questions, 1);
}

// --- scrolling views around the widgets

class ListTouchTest : public WidgetTouchTest {
protected:
    // The list covers y from 100 to 400. Ten rows of 100 make a container of 1000, which starts at
    // 300 - 1000 = -700. Row 0 then lies from 300 to 400 and row 1 from 200 to 300, so a touch at
    // (200, 250) meets row 1.
    ListTouchTest()
    {
        list = ListView::create();
        list->setContentSize({ 200, 300 });
        list->setPosition(100, 100);
        scene->addChild(list);
        for (int i = 0; i < 10; ++i) {
            Widget* row = Widget::create();
            row->setContentSize({ 200, 100 });
            row->setName("row" + std::to_string(i));
            record(row);
            list->appendItem(row);
        }
        // Lets the first layout pass before the listener is set, so its moves are not among the
        // events.
        step(0);
        list->addEventListener([this](ScrollView*, ScrollView::Event event) { events.push_back(event); });
        list->setItemCallback([this](ListView* sender, ListView::ItemEvent event) {
            heard.push_back((event == ListView::kSelectionEnded ? "selected " : "pressed ")
                + std::to_string(sender->getSelectedIndex()));
        });
    }
    ListView* list;
    std::vector<int> events;
};

TEST_F(ListTouchTest, TakesOverADragFromTheCellUnderIt)
{
    // A row that swallows touches must not keep them from its own list, so both cases end alike.
    for (const bool swallows : { false, true }) {
        list->getItem(1)->setSwallowTouches(swallows);
        list->jumpToTop();
        events.clear();
        const float before = list->getInnerContainerPosition().y;
        touchDown(200, 250);
        moveTo(200, 270);
        EXPECT_EQ(list->getInnerContainerPosition().y, before + 20);
        up(200, 270);
        // When the drag turns into a scroll, the row's touch is cancelled, so there is neither a
        // click nor a selection.
        EXPECT_THAT(take(), ElementsAre("pressed 1", "row1 began", "row1 moved", "row1 cancelled"));
        EXPECT_EQ(events.front(), ScrollView::kContainerMoved);
        run(2);
    }
    // Row 0 now stands partly above the list: what is clipped away takes no touch.
    list->jumpToTop();
    list->setInnerContainerPosition({ 0, list->getInnerContainerPosition().y + 50 });
    // Row 0 now reaches from 350 to 450, but the list ends at 400, so this point is on the row and
    // outside the view.
    tap(200, 420);
    EXPECT_THAT(take(), IsEmpty());
}

TEST_F(ListTouchTest, SelectsARowThatIsTapped)
{
    tap(200, 250);
    // The list hears of the press before the row does, and tells of the selection after the row's
    // click.
    EXPECT_THAT(take(), ElementsAre("pressed 1", "row1 began", "row1 ended", "row1 clicked", "selected 1"));
}

TEST_F(ListTouchTest, SelectsNothingOnceAClickHasClosedThePanel)
{
    // Keeps the list alive after the click has removed it, while it is still dealing with the
    // touch.
    const RefPtr<ListView> kept = list;
    list->getItem(1)->setClickCallback([this](Widget*) { list->removeFromParent(); });
    tap(200, 250);
    // The new click callback writes nothing, so "row1 ended" comes last if the list doesn't go on
    // to select.
    EXPECT_EQ(take().back(), "row1 ended");
}

TEST_F(ListTouchTest, LeavesTheFingerAloneWhileFrozen)
{
    list->setScrollEnabled(false);
    touchDown(200, 250);
    moveTo(200, 290);
    EXPECT_THAT(events, IsEmpty());
    list->setScrollEnabled(true);
    moveTo(200, 295);
    // The 40 that the finger went while frozen are not made up for. Just the last step from 290 to
    // 295 counts, so the content doesn't jump.
    EXPECT_EQ(list->getInnerContainerPosition().y, -700 + 5);
    up(200, 295);
    EXPECT_EQ(take().back(), "row1 cancelled");
}

TEST_F(ListTouchTest, ASecondFingerThatScrollsAlongTapsNothing)
{
    touchDown(200, 250);
    moveTo(200, 270);
    // The list has moved up by 20, so row 0 lies from 320 to 420 and this finger presses it.
    touchDown(200, 350, 1);
    take();
    for (const float way : { 10.0f, 20.0f, 30.0f }) {
        moveTo(200, 270 + way);
        moveTo(200, 350 + way, 1);
    }
    up(200, 380, 1);
    up(200, 300);
    // Row 1 had its cancel before take. Row 0 loses its touch to the scroll as well, so neither
    // lift gives a click or a selection.
    EXPECT_THAT(take(), ElementsAre("row0 cancelled"));
}

TEST_F(ListTouchTest, KeepsScrollingWhenTheRowUnderTheFingerGoes)
{
    touchDown(200, 250);
    moveTo(200, 270);
    list->removeItem(1);
    list->doLayout();
    // Measured after the layout, since a shorter container may stand elsewhere. What matters is
    // that the next 10 of the finger still arrive.
    const float before = list->getInnerContainerPosition().y;
    moveTo(200, 280);
    EXPECT_EQ(list->getInnerContainerPosition().y, before + 10);
    up(200, 280);
}

TEST_F(ListTouchTest, LeavesADragAcrossToTheViewAround)
{
    auto* pages = PageView::create();
    pages->setContentSize({ 200, 300 });
    pages->setPosition(600, 100);
    scene->addChild(pages);
    for (int i = 0; i < 3; ++i)
        pages->addPage(Layout::create());
    // Holds the list between leaving the scene and entering the page.
    const RefPtr<ListView> inner = list;
    list->removeFromParent();
    list->setPosition(0, 0);
    pages->getPage(0)->addChild(list);
    step(0);

    touchDown(700, 250);
    moveTo(690, 250);
    moveTo(580, 250);
    // The finger went 10 and then 110 to the left, and the pages follow all 120. The list inside
    // scrolls up and down, so it stays at -700. As 120 is more than half of a page, the lift turns
    // to page 1.
    EXPECT_EQ(pages->getInnerContainerPosition().x, -120);
    EXPECT_EQ(list->getInnerContainerPosition().y, -700);
    up(580, 250);
    run(1);
    EXPECT_EQ(pages->getCurrentPageIndex(), 1);
    EXPECT_EQ(pages->getInnerContainerPosition().x, -200);
}

TEST_F(ListTouchTest, LeavesTheBallToItsSlider)
{
    auto* slider = Slider::create();
    slider->ignoreContentAdaptWithSize(false);
    slider->setContentSize({ 100, 20 });
    // Within row 1 this puts the slider about (200, 250) in the scene, from x = 150 to 250. So x =
    // 200 is 50 percent and x = 220 is 70.
    slider->setPosition(100, 50);
    list->getItem(1)->addChild(slider);
    std::vector<int> told;
    slider->addEventListener([&](Slider*, Slider::Event event) { told.push_back(event); });
    slider->setPercent(30);
    // A value that code sets isn't told, so a listener that sets it can't set itself off.
    EXPECT_THAT(told, IsEmpty());
    touchDown(200, 250);
    EXPECT_EQ(slider->getPercent(), 50);
    moveTo(220, 290);
    up(220, 290);
    EXPECT_EQ(slider->getPercent(), 70);
    EXPECT_THAT(told,
        ElementsAre(Slider::kBallPressed, Slider::kPercentChanged, Slider::kPercentChanged, Slider::kBallReleased));
    // The finger also went up by 40, which would scroll the list if the slider didn't keep the
    // touch.
    EXPECT_EQ(list->getInnerContainerPosition().y, -700);
}

TEST_F(WidgetTouchTest, ShiftsTheTextsOfAPressedButton)
{
    // The offset is a share of the button's height: 0.1 of 100 moves the text from 60 down to 50.
    settings::setFloat("KEY_BUTTON_TEXT_OFFSET", 0.1f);
    auto* button = add<Button>("a", 200, 200);
    Text* text = Text::create("Go");
    text->setPosition(50, 60);
    button->addChild(text);
    float atRelease = 0;
    button->setClickCallback([&](Widget*) { atRelease = text->getPositionY(); });
    touchDown(200, 200);
    EXPECT_EQ(text->getPositionY(), 50);
    up(200, 200);
    // The text is back in its place before the click is told, so a callback that moves or reads it
    // finds the true position.
    EXPECT_EQ(atRelease, 60);
    // A button with this tag leaves its texts where they are.
    button->setTag(100001);
    touchDown(200, 200);
    EXPECT_EQ(text->getPositionY(), 60);
    up(200, 200);
    // The settings are shared beyond this test, so the value is taken out again.
    settings::remove("KEY_BUTTON_TEXT_OFFSET");
}

TEST_F(WidgetTouchTest, TakesNoTouchWhileScaledToNothing)
{
    Widget* widget = add("a", 600, 600);
    // A scale of zero can't be undone to bring a point into the widget's own space, so it has to
    // count as a miss, whether it is set on the widget or on a node above it.
    for (Node* flat : { static_cast<Node*>(widget), static_cast<Node*>(scene) }) {
        flat->setScale(0); // the start of an opening
        tap(50, 50);
        tap(600, 600);
        flat->setScale(1);
    }
    EXPECT_THAT(take(), IsEmpty());
}

TEST_F(WidgetTouchTest, TellsNothingMoreOnceAClickHasClosedThePanel)
{
    const auto check = [this](Widget* widget, auto addListener) {
        const RefPtr<Widget> kept = widget;
        widget->ignoreContentAdaptWithSize(false);
        widget->setContentSize({ 100, 100 });
        widget->setPosition(200, 200);
        scene->addChild(widget);
        widget->setClickCallback([](Widget* sender) { sender->removeFromParent(); });
        int told = 0;
        addListener(told);
        touchDown(200, 200);
        // The press may be told, as with a slider, so the count starts afresh just before the
        // lift.
        told = 0;
        up(200, 200);
        EXPECT_EQ(widget->getParent(), nullptr);
        // The click comes before the widget's own event. After a click that removed the widget,
        // that event must not follow.
        EXPECT_EQ(told, 0);
    };
    CheckBox* box = CheckBox::create();
    check(box, [=](int& told) { box->addEventListener([&told](CheckBox*, CheckBox::Event) { ++told; }); });
    Slider* slider = Slider::create();
    check(slider, [=](int& told) { slider->addEventListener([&told](Slider*, Slider::Event) { ++told; }); });
    TextField* field = TextField::create();
    check(field, [=](int& told) { field->addEventListener([&told](TextField*, TextField::Event) { ++told; }); });
    // Nor may the text field open the keyboard once it has left the scene.
    EXPECT_EQ(getTextInputTarget(), nullptr);
}
