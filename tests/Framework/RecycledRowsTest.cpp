/*
 * Lays a small pool of row objects over long lists and page views, and checks which rows get
 * filled, moved or left alone. The fixture hands the cache two callbacks: one counts the row
 * objects made, the other notes the index of a row whenever it is filled. A test attaches the
 * cache to a view, sets the number of entries with resize(), then scrolls and compares. The slots
 * belong to the view and stay there, while the rows are hung into whichever slots are in sight.
 * The last test leaves the caches aside and checks the life of a single component.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiListViewAutoCache.h"
#include "Game/Framework/UiPageViewAutoCache.h"
#include "Game/Runtime/HelperUtils.h"
#include "engine/action/Action.h"
#include "engine/layout/Timeline.h"
#include "engine/widget/ListView.h"
#include "tests/support/UiTest.h"

#include <set>

namespace {

/// Rows of 100 units, five of them in view.
struct RecycledRowsTest : UiTest {
    // The row is as large as the slot that show() makes, 600 by 100, so a full-sized row standing
    // right has its corner on that of its slot.
    RecycledRowsTest() { file("ui/test/row.csb", R"(<layout size="600 100"><text name="txt" text="row"/></layout>)"); }
    UiComponent* makeRow()
    {
        ++made;
        return UiComponent::create("ui/test/row.csb");
    }
    template <class View> View* show(View* view)
    {
        // 500 units of height over slots of 100 give the five rows in view that the expected
        // indexes rest on.
        view->setContentSize({ 600, 500 });
        engine::Layout* slot = engine::Layout::create();
        slot->setContentSize({ 600, 100 });
        view->setItemModel(slot);
        GameManager::getInstance()->getRootScene()->addChild(view);
        return view;
    }
    // Needed for a new cache too: without these callbacks neither `made` nor `filled` would tell
    // anything about it.
    void fill(UiRowCache& rows)
    {
        rows.setItemCreateCallBack([this] { return makeRow(); });
        rows.setItemInitCallBack([this](UiComponent* row) { filled.push_back(row->getItemIndex()); });
    }
    // Empties the record as it reads it, so a second call sees just the rows filled since the
    // first.
    std::vector<int> newlyFilled() { return std::exchange(filled, {}); }

    int made = 0;
    std::vector<int> filled;
};

struct RecycledListTest : RecycledRowsTest {
    // The member initialisers have run before this body, so the cache exists by now. It has no
    // list yet; each test attaches one itself, as the second argument of setListView() differs.
    RecycledListTest() { fill(*rows); }
    // Walks the rows in use until getItem() gives null. On the way it checks that each hangs in
    // the slot of its own index and that their corners meet on the screen. The set is sorted, so
    // begin() is the topmost row and rbegin() the lowest.
    std::set<int> shownRows() const
    {
        std::set<int> indexes;
        for (int i = 0; UiComponent* row = rows->getItem(i); ++i) {
            EXPECT_EQ(row->getParent(), list->getItem(row->getItemIndex()));
            EXPECT_EQ(row->getRootNode()->toWorldSpace({}), row->getParent()->toWorldSpace({}));
            indexes.insert(row->getItemIndex());
        }
        return indexes;
    }

    engine::ListView* list = show(engine::ListView::create());
    engine::RefPtr<UiListViewAutoCache> rows = UiListViewAutoCache::create();
};

TEST_F(RecycledListTest, FillsOnlyWhatIsInView)
{
    rows->setListView(list, false);
    rows->resize(1'000);
    EXPECT_EQ(newlyFilled(), (std::vector { 0, 1, 2, 3, 4 }));
    // The view now covers 30 to 530, which touches rows 0 to 5. The first five keep their content,
    // and row 5 alone is filled.
    rows->scrollToPosition({ 0, 30 });
    EXPECT_EQ(newlyFilled(), std::vector { 5 });
    rows->scrollToPosition({ 0, 60 });
    EXPECT_TRUE(newlyFilled().empty()) << "every row object stayed where it was";
    // 50'000 / 100 = 500, and the view ends at 50'500, just where row 505 would begin. So five
    // rows are in use although six exist.
    rows->scrollToPosition({ 0, 50'000 });
    EXPECT_EQ(shownRows(), (std::set { 500, 501, 502, 503, 504 }));
    // A place beyond either end is brought back into the list: 1'000 rows end at 100'000, and
    // below zero the first row shows.
    rows->scrollToPosition({ 0, 1'000'000 });
    EXPECT_EQ(*shownRows().rbegin(), 999);
    rows->scrollToPosition({ 0, -100 });
    EXPECT_EQ(*shownRows().begin(), 0);
    EXPECT_EQ(made, 6) << "one screen and one row more";

    // This goes past the cache and moves the list itself, so the cache has to notice it from the
    // list.
    list->jumpToBottom();
    EXPECT_EQ(*shownRows().rbegin(), 999) << "a jump counts like scrolling";
}

TEST_F(RecycledListTest, MakesNoMoreRowsThanEntries)
{
    int freed = 0;
    int updates = 0;
    rows->setItemFreeCallBack([&](UiComponent*) { ++freed; });
    rows->setUpdateViewFunc([&] { ++updates; });
    rows->setListView(list, false);
    rows->resize(2);
    EXPECT_EQ(made, 2);
    // The update function runs once for a resize, also for the one to zero below.
    EXPECT_EQ(updates, 1);
    rows->resize(0);
    EXPECT_EQ(list->getItemCount(), 0);
    EXPECT_EQ(rows->getItem(0), nullptr);
    EXPECT_EQ(updates, 2);
    // A negative count leaves the list empty, as zero does.
    rows->resize(-3);
    EXPECT_EQ(list->getItemCount(), 0);
}

TEST_F(RecycledListTest, ReplacesSlotsThatARemovalLeftShrunk)
{
    rows->setListView(list, false);
    rows->resize(4);
    engine::Widget* shrunk = list->getItem(1);
    // The state in which an unfinished removal leaves a slot: low and invisible. A slot reused
    // like this would show its next row squeezed.
    shrunk->setScaleY(0.3f);
    shrunk->setOpacity(0);
    rows->resize(3);
    ASSERT_EQ(list->getItemCount(), 3);
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(list->getItem(i)->getScaleY(), 1);
}

TEST_F(RecycledListTest, SlotsThatStillMoveUpStopForANewList)
{
    rows->setListView(list, false);
    rows->resize(4);
    // Taken before the action starts, as this is where the slot has to be in the end.
    const engine::Vec2 place = list->getItem(2)->getPosition();
    list->getItem(2)->runAction(engine::moveBy(0.25f, { 0, 100 })); // a row above it has left
    step(0.1);
    // The count is the same, yet the slot must be set back and its action stopped. If the action
    // ran on, the slot would end 100 units off its place.
    rows->resize(4);
    step(0.5);
    EXPECT_EQ(list->getItem(2)->getPosition(), place);
}

TEST_F(RecycledListTest, ARowThatLeavesIsAskedForThoughANewListComesMeanwhile)
{
    int calls = 0;
    rows->setListView(list, false);
    rows->resize(4);
    // The new list comes once right at the start of the removal and once a tenth of a second into
    // it. The callback has to come both times, or whoever waits for it would wait forever.
    for (const double seconds : { 0.0, 0.1 }) {
        HelperUtils::removeListItemWithAniamtion(rows->getItem(0), [&] { ++calls; });
        step(seconds);
        rows->resize(4);
    }
    step(0.5);
    EXPECT_EQ(calls, 2);
}

TEST_F(RecycledListTest, ARowStandsInTheMiddleWhateverItsFillingMakesOfIt)
{
    float scale = 0.5f;
    // The filling itself changes the size of the row, so a place worked out before the callback
    // would be wrong after it.
    rows->setItemInitCallBack([&scale](UiComponent* row) { row->getRootNode()->setScale(scale); });
    rows->setListView(list, false);
    rows->resize(1);
    scale = 1;
    rows->resize(1);
    // Asked at full size only: a row of half size in the middle has its corner 150 and 25 units
    // inside the slot, and shownRows() would complain.
    EXPECT_EQ(shownRows(), std::set { 0 });
}

TEST_F(RecycledListTest, AnAnimationInARowGoesOnWhenTheListIsFilledAnew)
{
    rows->setListView(list, false);
    rows->resize(1);
    engine::Node* cell = rows->getItem(0)->getRootNode()->findByName("txt");
    cell->setScale(0.9f); // pressed
    cell->runAction(engine::scaleTo(0.2f, 1));
    step(0.1);
    // Filling the row again must leave the actions inside it alone, unlike those of the slots. A
    // stopped one would leave the cell about halfway, near 0.95.
    rows->resize(1);
    step(0.2);
    EXPECT_EQ(cell->getScale(), 1);
}

TEST_F(RecycledListTest, GrowsAFixedPoolRowByRow)
{
    // With true, resize() makes no row by itself; they come one after the other as time passes.
    rows->setListView(list, true);
    rows->resize(20);
    EXPECT_EQ(made, 0);
    step(0.15);
    ASSERT_EQ(made, 1);
    EXPECT_LT(rows->findItem(0)->getOpacity(), 255) << "it fades in";
    step(1);
    // Six again, the five in view and one to spare, however many of the 20 entries are still to be
    // shown.
    EXPECT_EQ(made, 6);
    EXPECT_EQ(rows->findItem(0)->getOpacity(), 255);
    rows->scrollToPosition({ 0, 500 });
    EXPECT_EQ(shownRows(), (std::set { 5, 6, 7, 8, 9 }));
    EXPECT_EQ(rows->findItem(7)->getOpacity(), 255) << "the pool is whole, nothing fades any more";
}

TEST_F(RecycledListTest, MayEndBeforeItsList)
{
    rows->setListView(list, true);
    rows->resize(20);
    // The cache goes while its rows are still to come. Neither the jump nor the passing time may
    // reach it after that.
    rows = nullptr;
    list->jumpToBottom();
    step(0.3);

    rows = UiListViewAutoCache::create();
    fill(*rows);
    rows->setListView(list, false);
    rows->resize(20);
    // Letting go of the list takes the rows from the cache but leaves the 20 slots, and a later
    // resize() no longer touches them.
    rows->setListView(nullptr, false);
    EXPECT_EQ(rows->getItem(0), nullptr);
    list->jumpToTop();
    rows->resize(5);
    EXPECT_EQ(list->getItemCount(), 20) << "it is no longer its list";
}

TEST_F(RecycledRowsTest, PagesHoldThreeRows)
{
    engine::PageView* pages = show(engine::PageView::create());
    const engine::RefPtr<UiPageViewAutoCache> rows = UiPageViewAutoCache::create();
    fill(*rows);
    std::vector<int> events;
    rows->setScrollCallBack([&](engine::Ref*, int event) { events.push_back(event); });
    rows->setPageView(pages);
    rows->resize(10);
    // The current page and its neighbours hold rows; page 0 has a neighbour on one side only.
    EXPECT_EQ(newlyFilled(), (std::vector { 0, 1 }));
    pages->setCurrentPageIndex(5);
    EXPECT_EQ(newlyFilled(), (std::vector { 4, 5, 6 }));
    pages->scrollToPage(6);
    step(1);
    // Page 6 needs 5, 6 and 7. Two of them are there already, so the row of page 4 moves over to
    // 7.
    EXPECT_EQ(newlyFilled(), std::vector { 7 });
    EXPECT_EQ(rows->findItem(4), nullptr);
    EXPECT_EQ(made, 3);
    // The set drops repeats: there may be many calls, but at least one, and with no other event.
    EXPECT_EQ(std::set(events.begin(), events.end()), std::set { 9 });

    rows->resize(0);
    // Zero entries leave the pages standing, unlike in the list cache; a smaller count above zero
    // does remove pages.
    EXPECT_EQ(pages->getPageCount(), 10);
    rows->resize(2);
    EXPECT_EQ(pages->getPageCount(), 2);
    EXPECT_EQ(newlyFilled(), (std::vector { 0, 1 })) << "resizing fills all anew";
}

TEST_F(RecycledRowsTest, ItemsAreMadeOnceAndRewound)
{
    file("ui/test/cell.csb", R"(<layout size="100 100"><node name="wheel"/>
        <animation name="turn" length="60"><track node="wheel" rotate="0:0 60:360"/></animation></layout>)");
    struct Item : UiComponent {
        Item() = default;
        void onInit() override { ++inits; }
        void onClose() override { frameAtClose = timeline->getCurrentFrame(); }
        int inits = 0;
        // Starts at -1, so that a 0 proves both that onClose() ran and that the animation had been
        // rewound before it.
        int frameAtClose = -1;
    };
    const engine::RefPtr<Item> item = UiComponent::make<Item>("ui/test/cell.csb");
    GameManager::getInstance()->getRootScene()->addChild(item);
    // A second init() changes nothing: the first layout stays and onInit() does not run again.
    item->init("ui/test/row.csb");
    EXPECT_EQ(item->getCSBFile(), "ui/test/cell.csb");
    EXPECT_EQ(item->inits, 1);
    item->playUiAnimation("turn", false);
    step(0.5);
    // 60 frames take a second, so half a second is half a turn.
    EXPECT_NEAR(item->getRootNode()->findByName("wheel")->getRotation(), 180, 10);
    item->close();
    EXPECT_EQ(item->frameAtClose, 0);
    EXPECT_FALSE(item->isVisible());

    const engine::RefPtr<Item> twin = new Item;
    // The RefPtr holds a reference of its own, so the one from `new` is given back.
    twin->release();
    twin->copy(item);
    EXPECT_EQ(twin->inits, 1);
    GameManager::getInstance()->getRootScene()->addChild(twin);
    twin->playUiAnimationOnceThenLoop("turn", "turn");
    // One second for the single turn and half a second of the loop give 180 degrees; without the
    // loop the wheel would stand at 360.
    step(1.5);
    EXPECT_NEAR(twin->getRootNode()->findByName("wheel")->getRotation(), 180, 15);
    EXPECT_EQ(item->getRootNode()->findByName("wheel")->getRotation(), 0) << "each moves its own nodes";

    EXPECT_TRUE(UiComponent::create("ui/test/missing.csb")->getRootNode()) << "an empty row in place of a crash";
}

} // namespace
