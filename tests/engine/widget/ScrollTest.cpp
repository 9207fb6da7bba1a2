/*
 * Scroll views, lists and page views are put into a scene and moved by code, by fingers and by
 * time, and then their container's position, their events and sometimes the drawn pixels are
 * compared with worked numbers. The container's position is that of its lower left corner within
 * the view, so content that is taller than the view starts at a negative y, and y = 0 shows its
 * bottom. The fixture's listener collects event codes until a test takes them. Frames have to be
 * stepped for whatever needs time, such as scrolling by itself or swinging on after a throw.
 */
#include "engine/action/Action.h"
#include "engine/widget/ListView.h"
#include "tests/support/EngineTest.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

class ScrollTest : public EngineTest {
protected:
    // The listener comes after the size, so events that setting the size might cause are not among
    // those collected.
    template <class T> T* add(Size size)
    {
        T* view = T::create();
        view->setContentSize(size);
        view->addEventListener([this](ScrollView*, ScrollView::Event event) { events.push_back(event); });
        scene->addChild(view);
        return view;
    }
    static Layout* makeRow(float width, float height)
    {
        Layout* row = Layout::create();
        row->setContentSize({ width, height });
        return row;
    }
    // Returns what has gathered and leaves the list empty, so each check sees just the events
    // since the last one.
    std::vector<int> take() { return std::exchange(events, {}); }

    std::vector<int> events;
};

TEST_F(ScrollTest, KeepsTheUpperEdgeAndTheRange)
{
    auto* view = add<ScrollView>({ 200, 100 });
    view->setInnerContainerSize({ 50, 50 });
    // The container is never smaller than its view: 50 x 50 is raised to 200 x 100.
    EXPECT_EQ(view->getInnerContainerSize(), (Size { 200, 100 }));
    EXPECT_EQ(view->getInnerContainerPosition(), (Vec2 { 0, 0 }));
    view->setInnerContainerSize({ 200, 300 });
    // The upper edge stays where it was, so the lower one goes down: 100 - 300 = -200.
    EXPECT_EQ(view->getInnerContainerPosition(), (Vec2 { 0, -200 }));

    // The way from top to bottom is 300 - 100 = 200, and a quarter of it is 50: -200 + 50 = -150.
    // Percentages over 100 stop at the bottom, as the next jump shows.
    view->jumpToVerticalPercent(25);
    EXPECT_EQ(view->getInnerContainerPosition().y, -150);
    view->jumpToVerticalPercent(250);
    EXPECT_EQ(view->getInnerContainerPosition().y, 0);
    view->jumpToRight(); // fits
    EXPECT_EQ(view->getInnerContainerPosition().x, 0);

    // A position that code sets stands as given, also through a layout pass.
    view->setInnerContainerPosition({ 10, 40 });
    layOut(scene);
    step();
    EXPECT_EQ(view->getInnerContainerPosition(), (Vec2 { 10, 40 }));
}

TEST_F(ScrollTest, TellsOfEveryRealMoveOnce)
{
    auto* view = add<ScrollView>({ 200, 100 });
    view->setInnerContainerSize({ 200, 300 });
    // Growing from 100 to 300 shifts the container from 0 to -200, which counts as a move.
    EXPECT_THAT(take(), ElementsAre(ScrollView::kContainerMoved));
    view->setInnerContainerPosition({ 0, -50 });
    view->setInnerContainerPosition({ 0, -50 });
    EXPECT_THAT(take(), ElementsAre(ScrollView::kContainerMoved));
    // The namespace is written out because the fixture has a moveTo of its own, for fingers, which
    // would be found first. The action moves the container behind the view's back, and the view
    // has to notice. The second step shows that it doesn't tell of the same move again.
    view->getInnerContainer()->runAction(engine::moveTo(0, { 0, -20 }));
    step();
    step();
    EXPECT_THAT(take(), ElementsAre(ScrollView::kContainerMoved));
    view->jumpToBottom();
    view->jumpToBottom();
    EXPECT_THAT(take(), ElementsAre(ScrollView::kContainerMoved));
}

TEST_F(ScrollTest, ScrollsByItselfWhateverActionsStop)
{
    auto* view = add<ScrollView>({ 200, 100 });
    view->setInnerContainerSize({ 200, 300 });
    take();
    view->scrollToBottom(0.5f);
    step();
    // The scrolling must not be an action of the view, or this call would end it halfway.
    view->stopAllActions();
    run(0.25f);
    // Half of the time has passed, and half of the way would be -100. A scroll that starts fast
    // and slows down is beyond that already.
    EXPECT_GT(view->getInnerContainerPosition().y, -100) << "it slows down towards its end";
    run(0.3f);
    EXPECT_EQ(view->getInnerContainerPosition().y, 0);
    const std::vector<int> told = take();
    EXPECT_EQ(std::ranges::count(told, ScrollView::kAutoscrollEnded), 1);
    // While it scrolls by itself, each move is told both as a move and as scrolling, so the two
    // counts agree.
    EXPECT_EQ(std::ranges::count(told, ScrollView::kScrolling), std::ranges::count(told, ScrollView::kContainerMoved));

    view->scrollToVerticalPercent(0, 0.5f);
    step();
    // Stopping leaves the container where the last frame put it. It neither goes on to the goal
    // nor returns.
    view->stopAutoScroll();
    const Vec2 position = view->getInnerContainerPosition();
    run(0.5f);
    EXPECT_EQ(view->getInnerContainerPosition(), position);
}

TEST_F(ScrollTest, SwingsOnWhenThrown)
{
    auto* view = add<ScrollView>({ 200, 100 });
    view->setInnerContainerSize({ 200, 3000 });
    // Drags upwards by 70 with a frame after each move, so that the view can tell a speed. Then it
    // lets the finger rest for some frames, lifts it, and returns how far the container went on by
    // itself. The content of 3000 leaves plenty of way for that.
    const auto drag = [&](int rest) {
        view->jumpToTop();
        touchDown(100, 10);
        for (float y = 20; y <= 80; y += 10) {
            moveTo(100, y);
            step();
        }
        for (int i = 0; i < rest; ++i)
            step();
        up(100, 80);
        const float lifted = view->getInnerContainerPosition().y;
        run(2);
        return view->getInnerContainerPosition().y - lifted;
    };
    EXPECT_GT(drag(0), 30);
    EXPECT_EQ(drag(10), 0) << "the finger had come to rest";
}

TEST_F(ScrollTest, FollowsTheFingerBeyondItsEnd)
{
    auto* view = add<ScrollView>({ 200, 100 });
    view->setInnerContainerSize({ 200, 300 });
    view->setBounceEnabled(true);
    touchDown(100, 90);
    for (float y = 80; y >= 10; y -= 10)
        moveTo(100, y);
    // From 90 down to 10 the finger goes 80 beyond the upper end. The container follows by half,
    // 40, and swings back to -200 after the lift.
    EXPECT_EQ(view->getInnerContainerPosition().y, -200 - 40) << "at half its speed";
    up(100, 10);
    run(1);
    EXPECT_EQ(view->getInnerContainerPosition().y, -200);
}

TEST_F(ScrollTest, TellsOfTheEndAlsoWhenAFingerBringsItBack)
{
    auto* view = add<ScrollView>({ 200, 100 });
    view->setInnerContainerSize({ 200, 300 });
    touchDown(100, 50);
    // The finger takes the container up by 40, to -160, and then down by 70, which is 30 more than
    // there is. So it stands at its end, -200, before the lift, and what remains to be told is the
    // end alone, without another move.
    moveTo(100, 90);
    moveTo(100, 20);
    take();
    up(100, 20);
    run(1);
    EXPECT_THAT(take(), ElementsAre(ScrollView::kAutoscrollEnded));
}

TEST_F(ScrollTest, ObeysWhicheverOfFingerAndGameMovesItLast)
{
    auto* view = add<ScrollView>({ 200, 100 });
    view->setInnerContainerSize({ 200, 3000 });
    // Leaves a finger down that has already dragged, while the game starts a scroll of its own.
    const auto dragUntilAMessageComes = [&] {
        view->jumpToTop();
        touchDown(100, 20);
        moveTo(100, 40);
        view->scrollToBottom(0.5f);
        run(0.1f);
    };
    dragUntilAMessageComes();
    // A lift is no move, so the game's scroll runs on to the bottom.
    up(100, 40);
    run(1);
    EXPECT_EQ(view->getInnerContainerPosition().y, 0);

    dragUntilAMessageComes();
    // This is a move, so the finger takes over and the scroll has to end for good, even while the
    // finger then rests.
    moveTo(100, 60);
    const Vec2 position = view->getInnerContainerPosition();
    run(1);
    EXPECT_EQ(view->getInnerContainerPosition(), position);
    up(100, 60);
}

TEST_F(ScrollTest, PlacesRowsOfAnySize)
{
    auto* list = add<ListView>({ 200, 100 });
    list->setItemMargin(10);
    Widget* widget = Widget::create(); // anchored in its middle
    widget->setContentSize({ 200, 30 });
    // The type is spelled out because the braces mix Layout and Widget pointers, from which none
    // could be deduced.
    for (Widget* row : std::initializer_list<Widget*> { makeRow(200, 40), widget, makeRow(200, 60), makeRow(200, 50) })
        list->appendItem(row);
    // The heights 40 + 30 + 60 + 50 make 180, and three margins of 10 between four rows make 210.
    EXPECT_EQ(list->getInnerContainerSize(), (Size { 200, 210 }));
    EXPECT_EQ(list->getItem(0)->getPosition(), (Vec2 { 0, 170 }));
    // Row 0 takes 170 to 210 and the margin goes down to 160, so this row lies from 130 to 160.
    // Its position is its middle, 145, and not its lower left corner as with the layouts.
    EXPECT_EQ(list->getItem(1)->getPosition(), (Vec2 { 100, 145 }));
    EXPECT_EQ(list->getItem(3)->getPosition(), (Vec2 { 0, 0 }));
    EXPECT_EQ(list->getIndex(widget), 1);
    EXPECT_EQ(list->getIndex(list), -1);

    // Rows that leave by themselves, or for another parent, are no rows any more.
    widget->removeFromParent();
    scene->addChild(list->getItem(0));
    EXPECT_EQ(list->getItemCount(), 2);
    list->getItem(0)->setContentSize({ 200, 80 });
    list->doLayoutLater();
    // The two rows left are 80 and 50 high with one margin: 140. The layout was put off, so asking
    // for the size has to carry it out first.
    EXPECT_EQ(list->getInnerContainerSize().height, 140);
    list->setDirection(ScrollView::Direction::Horizontal);
    // Now the widths count, 200 + 10 + 200 = 410, and the height is that of the view.
    EXPECT_EQ(list->getInnerContainerSize(), (Size { 410, 100 }));
    EXPECT_EQ(list->getItem(1)->getPosition(), (Vec2 { 210, 25 })) << "in the middle across";
    EXPECT_EQ(list->getItem(2), nullptr);
    EXPECT_EQ(list->getItem(-1), nullptr);
}

TEST_F(ScrollTest, MakesEmptyRowsThatLookLikeAChild)
{
    auto* list = add<ListView>({ 200, 100 });
    Layout* model = makeRow(200, 50);
    model->setName("default_item");
    model->setTouchEnabled(true);
    model->setBackgroundKind(Layout::Background::Solid);
    model->setBackgroundColor({ 255, 0, 0 });
    model->addChild(Layout::create());
    // The model is a row of the list at first. It has to outlive the removal of the rows, as the
    // new rows are made from it.
    list->addChild(model);
    list->setItemModel(list->find<Widget>("default_item"));
    list->removeAllItems();
    EXPECT_EQ(list->getItemCount(), 0);
    list->appendDefaultItem();
    list->appendDefaultItem();
    ASSERT_EQ(list->getItemCount(), 2);
    EXPECT_NE(list->getItem(0), model);
    // A new row takes over the size, the look and whether it can be touched, but not the model's
    // children.
    EXPECT_EQ(list->getItem(1)->countChildren(), 0);
    EXPECT_TRUE(list->getItem(1)->isTouchEnabled());
    EXPECT_EQ(list->getItem(1)->getContentSize(), (Size { 200, 50 }));
    EXPECT_EQ(pixel(5, 95).r, 255);
}

TEST_F(ScrollTest, KnowsTheRowsInView)
{
    auto* list = add<ListView>({ 200, 100 });
    const auto range = [list] {
        int first = -1, last = -1;
        list->getVisibleRange(first, last);
        return std::pair(first, last);
    };
    // An empty list gives a last row before the first, so a loop from first to last does nothing.
    EXPECT_EQ(range(), std::pair(0, -1));
    list->setItemModel(makeRow(200, 40));
    for (int i = 0; i < 100; ++i)
        list->appendDefaultItem();
    EXPECT_EQ(range(), std::pair(0, 2));
    const float top = 100 - 4000;
    struct {
        float scrolled;
        // With rows of 40 and a view of 100, scrolling by 40 shows 40 to 140, thus rows 1 to 3.
        // Row 0 ends exactly at 40 and doesn't count. Beyond either end, at 5000 or -90, the
        // nearest row is still given.
        int first, last;
    } const cases[] = { { 20, 0, 2 }, { 40, 1, 3 }, { 41, 1, 3 }, { 3900, 97, 99 }, { 5000, 99, 99 }, { -90, 0, 0 } };
    for (const auto& each : cases) {
        list->setInnerContainerPosition({ 0, top + each.scrolled });
        EXPECT_EQ(range(), std::pair(each.first, each.last)) << each.scrolled;
    }
}

TEST_F(ScrollTest, JumpsToARow)
{
    auto* list = add<ListView>({ 100, 50 });
    list->setDirection(ScrollView::Direction::Horizontal);
    list->setItemModel(makeRow(40, 50));
    for (int i = 0; i < 10; ++i)
        list->appendDefaultItem();
    int jumps = 0;
    list->setJumpCallback([&jumps] { ++jumps; });
    list->jumpToItem(5, { 0.3f, 0.5f }, { 0, 0.5f });
    // Row 5 begins at 5 * 40 = 200, and its left edge shall stand at 0.3 of the view's 100, so the
    // container goes to 30 - 200 = -170.
    EXPECT_EQ(list->getInnerContainerPosition(), (Vec2 { 30 - 200, 0 }));
    list->jumpToItem(9, { 0, 1 }, { 0, 1 });
    // Row 9 begins at 360, but the container of 400 can go no farther than 100 - 400 = -300.
    EXPECT_EQ(list->getInnerContainerPosition().x, -300) << "no farther than the end";
    list->jumpToItem(10, { 0, 1 }, { 0, 1 });
    list->jumpToItem(-1, { 0, 1 }, { 0, 1 });
    // Both valid jumps were told, also the one that was cut short. Indexes outside the list are
    // ignored without a call, and an ordinary scroll is no jump.
    EXPECT_EQ(jumps, 2);
    list->scrollToLeft(0.1f);
    run(0.2f);
    EXPECT_EQ(jumps, 2);
}

TEST_F(ScrollTest, TurnsPages)
{
    auto* pages = add<PageView>({ 200, 100 });
    EXPECT_EQ(pages->getCurrentPageIndex(), -1);
    pages->setPageModel(makeRow(10, 10));
    for (int i = 0; i < 4; ++i)
        pages->appendDefaultPage();
    std::vector<int> centres;
    // Asks for the page from within the event, so the index has to be up to date by the time a
    // move is told.
    pages->addEventListener([&](ScrollView*, ScrollView::Event event) {
        if (event == ScrollView::kContainerMoved)
            centres.push_back(pages->getCurrentPageIndex());
    });
    pages->setCurrentPageIndex(2);
    EXPECT_THAT(centres, ElementsAre(2));
    // A page takes the size of its view, whatever the size of the model.
    EXPECT_EQ(pages->getPage(2)->getContentSize(), (Size { 200, 100 }));

    const auto drag = [&](float way, int rest) {
        touchDown(100, 50);
        for (int i = 1; i <= 4; ++i) {
            moveTo(100 + way * static_cast<float>(i) / 4, 50);
            step();
        }
        for (int i = 0; i < rest; ++i)
            step();
        up(100 + way, 50);
        run(0.5f);
        return pages->getCurrentPageIndex();
    };
    // 60 is less than half of the page's 200, so a finger that has come to rest turns nothing.
    // Released in motion, the same way is enough, but no drag leads past the last page.
    EXPECT_EQ(drag(-60, 10), 2) << "slow, and less than half";
    EXPECT_EQ(pages->getInnerContainerPosition().x, -400);
    EXPECT_EQ(drag(-60, 0), 3);
    EXPECT_EQ(drag(-60, 0), 3) << "the last one";
    EXPECT_EQ(drag(99, 0), 2);
    centres.clear();
    take();
    tap(100, 50);
    run(0.5f);
    EXPECT_THAT(centres, IsEmpty());
    EXPECT_THAT(take(), IsEmpty());
}

TEST_F(ScrollTest, FollowsItsOpacityInside)
{
    auto* list = add<ListView>({ 200, 100 });
    list->setCascadeOpacityEnabled(true);
    list->setOpacity(100);
    Layout* row = makeRow(200, 50);
    list->appendItem(row);
    // The opacity has to pass through the container that lies between the list and its rows.
    EXPECT_EQ(row->getShownOpacity(), 100);
}

TEST_F(ScrollTest, DrawsTheRowsInViewAndShrinksThePressedOne)
{
    auto* list = add<ListView>({ 100, 100 });
    list->setItemTouchScale(0.5f);
    for (int i = 0; i < 40; ++i) {
        Layout* row = makeRow(100, 50);
        row->setBackgroundKind(Layout::Background::Solid);
        row->setBackgroundColor({ 255, 0, 0 });
        row->setTouchEnabled(true);
        list->appendItem(row);
    }
    EXPECT_EQ(pixel(5, 95).r, 255);
    EXPECT_EQ(pixel(5, 105).r, 0) << "clipped";
    touchDown(50, 75);
    // Row 0 is drawn at half its size about its middle, (50, 75). It then covers x from 25 to 75,
    // so its corner is bare, while row 1 stays whole.
    EXPECT_EQ(pixel(5, 95).r, 0);
    EXPECT_EQ(pixel(50, 75).r, 255);
    EXPECT_EQ(pixel(5, 25).r, 255);
    // The shrinking belongs to the drawing alone. The row's own scale is untouched, so code that
    // sets or reads it isn't disturbed.
    EXPECT_EQ(list->getItem(0)->getScale(), 1);
    up(50, 75);
    EXPECT_EQ(pixel(5, 95).r, 255);
}

TEST_F(ScrollTest, MakesTheRowsOfALongListWhenTheyAreNeeded)
{
    auto* list = add<ListView>({ 100, 100 });
    Layout* model = makeRow(100, 50);
    model->setBackgroundKind(Layout::Background::Solid);
    model->setBackgroundColor({ 255, 0, 0 });
    list->setItemModel(model);
    list->setItemCount(1'000);
    EXPECT_EQ(list->getInnerContainerSize().height, 50'000);
    // The size comes from the count and the model, 1000 * 50, before a single row exists. Drawing
    // then makes the few rows in view.
    EXPECT_EQ(list->countChildren(), 0);
    EXPECT_EQ(pixel(5, 95).r, 255) << "what is in view is there";
    EXPECT_LT(list->countChildren(), 5);
    // Asking for a row makes it if need be and gives it its place, far out of view as well.
    EXPECT_EQ(list->getItem(999)->getPosition(), (Vec2 { 0, 0 }));
    EXPECT_EQ(list->getItemCount(), 1'000);

    // One row goes by its index and another leaves by itself. Both have to be missing from the
    // count, though few of the rows have been made.
    list->removeItem(500);
    list->getItem(0)->removeFromParent();
    EXPECT_EQ(list->getItemCount(), 998);
    EXPECT_EQ(list->getIndex(nullptr), -1);
    Layout* own = makeRow(100, 70);
    list->appendItem(own);
    EXPECT_EQ(list->getIndex(own), 998);
    // A row of one's own among those of the model counts with its own height: 49900 + 70 = 49970.
    EXPECT_EQ(list->getInnerContainerSize().height, 998 * 50 + 70);
    list->setItemCount(2);
    EXPECT_EQ(list->getItemCount(), 2);
    list->removeAllItems();
    list->setItemCount(4);
    EXPECT_EQ(list->getItem(3)->getPosition(), (Vec2 { 0, 0 }));
}

TEST_F(ScrollTest, LetsItsListenersChangeTheRowsAndTheTreeAroundIt)
{
    Layout* panel = makeRow(200, 100);
    scene->addChild(panel);
    auto* list = ListView::create();
    list->setContentSize({ 200, 100 });
    panel->addChild(list);
    int moves = 0;
    list->addEventListener([&](ScrollView*, ScrollView::Event) {
        // The first event alone makes changes, or the rows that are added here would cause events
        // and rows without end.
        if (++moves > 1)
            return;
        for (int i = 0; i < 40; ++i) {
            list->appendItem(makeRow(200, 10));
            // The panel gets new children as well, since it may be going through them for its
            // layout while the list tells of its move.
            panel->addChild(Layout::create());
        }
    });
    for (int i = 0; i < 3; ++i)
        list->appendItem(makeRow(200, 50));
    layOut(scene);
    EXPECT_GE(moves, 1);
    step();
    EXPECT_EQ(list->getItemCount(), 43);
    // Three rows of 50 and forty of 10 make 550, so rows that were added during the event are laid
    // out too.
    EXPECT_EQ(list->getInnerContainerSize().height, 550);
    EXPECT_EQ(list->getItem(42)->getPosition(), (Vec2 { 0, 0 }));
}

TEST_F(ScrollTest, ANewModelIsThatOfLaterRows)
{
    auto* list = add<ListView>({ 200, 100 });
    list->setItemModel(makeRow(200, 50));
    list->setItemCount(30);
    list->setItemModel(makeRow(200, 10));
    list->setItemCount(31);
    // The thirty earlier rows keep their 50, though they may not have been made yet, and the new
    // one adds 10. Taking the model away changes none of them.
    EXPECT_EQ(list->getInnerContainerSize().height, 1510);
    list->setItemModel(nullptr);
    EXPECT_EQ(list->getInnerContainerSize().height, 1510);
}
