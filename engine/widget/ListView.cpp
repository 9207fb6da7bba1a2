/*
 * Lays widgets out in a row or column, makes them on demand from a model and draws only those near
 * the view. `items` holds the order, with null for a row not made yet, and `ends` holds where each
 * row stops, which the binary searches for visible rows rely on. Changes only set layoutDirty and
 * ask for a pass; settle runs doLayout before a place is read. PageView builds on this by giving
 * every page the size of the view and picking a page to rest on.
 */
#include "engine/widget/ListView.h"

#include "engine/draw/Renderer.h"
#include "engine/loop/Director.h"

#include <algorithm>
#include <cmath>

namespace engine {

ListView* ListView::create() { return make<ListView>(); }

bool ListView::init() { return ScrollView::init(); }

// --- rows

void ListView::setItemMargin(float value)
{
    if (margin == value)
        return;
    margin = value;
    doLayoutLater();
}

void ListView::setItemModel(Widget* widget)
{
    // Unmade rows exist only as a promise to copy the current model, so they are made before it is
    // replaced. The loop ends as soon as none is left.
    for (int i = 0; unmade > 0 && i < getItemCount(); ++i)
        getItem(i); // it looks like the old one
    model = widget;
}

static Widget* makeRow(const Widget& model)
{
    // Only the look and the touch settings are copied; children of the model are not.
    Layout* row = Layout::create();
    row->setName(model.getName());
    row->setContentSize(model.getContentSize());
    row->setAnchorPoint(model.getAnchorPoint());
    row->setScale(model.getScaleX(), model.getScaleY());
    row->setOpacity(model.getOpacity());
    row->setCascadeOpacityEnabled(true); // a row fades with what is put into it
    row->setCascadeColorEnabled(true);
    row->setTouchEnabled(model.isTouchEnabled());
    row->setSwallowTouches(model.swallowsTouches());
    row->setClippingEnabled(model.isClipping());
    if (const auto* area = dynamic_cast<const Layout*>(&model)) {
        row->setBackgroundKind(area->getBackgroundKind());
        row->setBackgroundColor(area->getBackgroundColor());
        row->setBackgroundOpacity(area->getBackgroundOpacity());
    }
    return row;
}

void ListView::appendDefaultItem()
{
    if (model)
        appendItem(makeRow(*model));
}

void ListView::appendItem(Widget* item) { addChild(item); }

void ListView::setItemCount(int count)
{
    // A negative count empties the list.
    while (getItemCount() > std::max(count, 0))
        removeLastItem();
    const int missing = count - getItemCount();
    // Without a model the list can shrink but not grow.
    if (!model || missing <= 0)
        return;
    // The new places are null: going from 3 rows to 10 adds 7 of them and raises `unmade` by 7,
    // without creating a widget.
    items.resize(static_cast<size_t>(count));
    unmade += missing;
    doLayoutLater();
}

Widget* ListView::makeItem(int index)
{
    const RefPtr<Widget> item = makeRow(*model);
    items[static_cast<size_t>(index)] = item;
    --unmade;
    // The base version is called on purpose: our own insertChild would append the row to `items` a
    // second time.
    ScrollView::insertChild(item, 0);
    fitItem(item);
    // With a clean layout `ends` already counts this row at the model's size, so placing it alone
    // is enough. Otherwise the coming pass places it.
    if (!layoutDirty)
        placeItem(static_cast<size_t>(index));
    return item;
}

void ListView::insertChild(Node* child, int z)
{
    // Asked before the insertion, since afterwards the parent is the container in either case.
    const bool isNew = child->getParent() != container;
    ScrollView::insertChild(child, z);
    if (!isNew || child->getParent() != container)
        return;
    if (auto* row = dynamic_cast<Widget*>(child)) {
        items.emplace_back(row);
        doLayoutLater();
    } else {
        ++otherChildren;
    }
}

void ListView::onChildLeft(Node* child)
{
    const size_t before = items.size();
    // Null stands for all children at once. The last row is tried first, which spares a search
    // when a list is shortened from its end.
    if (!child) {
        items.clear();
        unmade = 0;
    } else if (!items.empty() && items.back() == child)
        items.pop_back();
    else
        std::erase_if(items, [child](const RefPtr<Widget>& item) { return item == child; });
    // Nothing left `items`, so it was no row: the others are counted anew as the container's
    // children less the rows that are made.
    if (!child || items.size() == before)
        otherChildren = container->countChildren() - (static_cast<int>(items.size()) - unmade);
    doLayoutLater();
}

// The rule checked here is that made rows plus other children equal the container's children.
// Every reader of `items` that may follow a change should come through here, as this is what drops
// rows that were taken over.
const std::vector<RefPtr<Widget>>& ListView::getItems() const
{
    // A row that another node took over has left without a word.
    if (static_cast<int>(items.size()) - unmade + otherChildren != container->countChildren()) {
        // Null entries are kept: they are unmade rows, not lost ones.
        std::erase_if(items, [this](const RefPtr<Widget>& item) { return item && item->getParent() != container; });
        layoutDirty = true;
    }
    return items;
}

void ListView::removeItem(int index)
{
    if (index < 0 || index >= getItemCount())
        return;
    // A made row is erased from `items` by onChildLeft when the child goes; an unmade one has no
    // child, so its place is erased below.
    if (Widget* item = items[static_cast<size_t>(index)]) {
        removeChild(item);
        return;
    }
    items.erase(items.begin() + index);
    --unmade;
    doLayoutLater();
}

void ListView::removeLastItem() { removeItem(getItemCount() - 1); }
void ListView::removeAllItems() { removeAllChildren(); }

Widget* ListView::getItem(int index) const
{
    if (index < 0 || index >= getItemCount())
        return nullptr;
    Widget* item = items[static_cast<size_t>(index)];
    // Asking for a row makes it, even through a const list.
    return item ? item : const_cast<ListView*>(this)->makeItem(index);
}

int ListView::getIndex(const Widget* item) const
{
    const auto found = std::ranges::find(getItems(), item, &RefPtr<Widget>::get);
    // Null is refused because it would match the first unmade row.
    return !item || found == items.end() ? -1 : static_cast<int>(found - items.begin());
}

// --- layout

void ListView::setContentSize(Size size)
{
    // Compared before the base call, after which both sizes would be the same.
    if (size != getContentSize())
        doLayoutLater();
    ScrollView::setContentSize(size);
}

void ListView::settle() const
{
    // Called first because it may find lost rows and set layoutDirty itself.
    getItems();
    if (layoutDirty)
        const_cast<ListView*>(this)->doLayout(); // what was asked for before the question
}

void ListView::doLayout()
{
    // A page that gets its size may tell of it, a list in it that its content moved: the rows may change then.
    if (unmade > 0)
        fitItem(model);
    // The size is asked anew in each round and the row is held, as fitItem may lead to rows being
    // removed.
    for (size_t i = 0; i < getItems().size(); ++i) {
        if (const RefPtr<Widget> item = items[i])
            fitItem(item);
    }
    // Has to come before the flag is cleared, since it may set it.
    getItems();
    layoutDirty = false;
    const bool horizontal = isHorizontal();
    ends.resize(items.size());
    float end = 0;
    // Unmade rows are measured by the model. Heights 50, 30 and 20 with a margin of 10 give the
    // ends 50, 90 and 120: the margin counts before each row but the first.
    for (size_t i = 0; i < items.size(); ++i) {
        const Size size = (items[i] ? items[i] : model)->getContentSize();
        end += (i > 0 ? margin : 0) + (horizontal ? size.width : size.height);
        ends[i] = end;
    }
    setInnerContainerSize(horizontal ? Size { end, 0 } : Size { 0, end });
    // The same holds here: changed rows are placed in the next pass.
    for (size_t i = 0; i < items.size() && !layoutDirty; ++i) {
        if (items[i])
            placeItem(i);
    }
}

void ListView::placeItem(size_t index)
{
    Widget* item = items[index];
    const Size inner = container->getContentSize();
    const Size size = item->getContentSize();
    // Rows run from the top while y grows upwards, so an end is subtracted from the height: in a
    // content 120 high, the end 90 puts the lower edge at 30. Horizontal rows are centred across,
    // vertical ones start at the left edge.
    const Vec2 corner = isHorizontal() ? Vec2 { ends[index] - size.width, (inner.height - size.height) / 2 }
                                       : Vec2 { 0, inner.height - ends[index] };
    const Vec2 anchor = item->getAnchorPoint();
    // A position is that of the anchor: a row 30 high with its lower edge at 30 and an anchor of
    // 0.5 goes to 45.
    item->setPosition({ corner.x + anchor.x * size.width, corner.y + anchor.y * size.height });
}

/// The rows are placed before this frame is drawn, or as soon as somebody asks where they are.
void ListView::doLayoutLater()
{
    layoutDirty = true;
    if (container)
        container->markChanged();
    // One pass serves all changes until it runs. A list that is not running asks for none, and
    // onEnter makes up for it.
    if (passRequested || !isRunning())
        return;
    passRequested = true;
    Director::getInstance()->requestLayout(this, [](Node* node) {
        auto* list = static_cast<ListView*>(node);
        // Cleared before settling, so that a change made during the layout can ask for another
        // pass.
        list->passRequested = false;
        list->settle();
    });
}

void ListView::onEnter()
{
    ScrollView::onEnter();
    if (layoutDirty)
        doLayoutLater();
}

/// Of a clipped list only the rows in view are drawn, and one more at each end for what stands out of its row.
void ListView::visitContent(Renderer& renderer, const Transform& viewToWorld)
{
    int first = 0, last = 0;
    getVisibleRange(first, last);
    first = isClipping() ? std::max(first - 1, 0) : 0;
    last = isClipping() ? std::min(last + 1, getItemCount() - 1) : getItemCount() - 1;
    if (last - first + 1 < getItemCount())
        renderer.bindToPlace();
    // The short way below draws in index order, which is right only if there are no other children
    // and the rows in range share one z order. Otherwise ScrollView does the drawing.
    bool inOrder = otherChildren == 0;
    for (int i = first, z = 0; i <= last && inOrder; ++i) {
        const Widget* const item = getItem(i);
        if (item && i == first)
            z = item->getLocalZOrder();
        inOrder = item && item->getLocalZOrder() == z;
    }
    if (!inOrder) {
        ScrollView::visitContent(renderer, viewToWorld);
        return;
    }
    const Transform toWorld = viewToWorld * container->getTransformToParent();
    for (int i = first; i <= last; ++i) {
        // Fetched again each time and held, because drawing the previous row may have removed this
        // one.
        const RefPtr<Widget> item = getItem(i);
        if (!item)
            return; // drawing a row before it has changed the list
        if (item != pressedItem || itemTouchScale == 1) {
            renderer.draw(*item, toWorld);
            continue;
        }
        // The pressed row shrinks on the screen only: its own scale stays the game's.
        const Rect box = item->getBoundingBox();
        const float rest = 1 - itemTouchScale;
        // Scales about the centre of the row: with a scale of 0.9 and a centre at x = 100, the
        // point 100 goes to 0.9 * 100 + 100 * 0.1 = 100 and stays put.
        const Transform shrink { itemTouchScale, 0, 0, itemTouchScale, box.midX() * rest, box.midY() * rest };
        item->visit(renderer, toWorld * shrink);
    }
}

// --- places

float ListView::getViewStart() const
{
    const Vec2 position = container->getPosition();
    // The distance from the top of the content to the top of the view: with a content 1000 high
    // and a view of 300, y = -700 gives 0 and y = 0 gives 700.
    return isHorizontal() ? -position.x : container->getContentSize().height + position.y - getContentSize().height;
}

float ListView::getViewLength() const { return isHorizontal() ? getContentSize().width : getContentSize().height; }

int ListView::getIndexAt(float offset) const
{
    // Each gap is split in its middle. With ends 50 and 90 and a margin of 10, offset 54 looks for
    // 49 and finds row 0, offset 56 looks for 51 and finds row 1. Beyond the end it is the last
    // row, and -1 if there are none.
    const auto found = std::ranges::lower_bound(ends, offset - margin / 2);
    return std::min(static_cast<int>(found - ends.begin()), static_cast<int>(ends.size()) - 1);
}

// An empty list gives 0 and -1, so a loop from first to last does nothing.
void ListView::getVisibleRange(int& first, int& last) const
{
    settle();
    const int count = static_cast<int>(ends.size());
    const float start = getViewStart();
    // A row that ends exactly where the view starts is already out of view.
    const auto firstIn = std::ranges::upper_bound(ends, start);
    first = std::clamp(static_cast<int>(firstIn - ends.begin()), 0, std::max(count - 1, 0));
    // The last row begins before the view ends, that is, the row before it ends earlier than that by the margin.
    const auto lastIn = std::ranges::lower_bound(ends, start + getViewLength() - margin);
    last = std::min(static_cast<int>(lastIn - ends.begin()), count - 1);
}

// Needs a valid index, as the row is used unchecked, and a settled layout, as its position is
// read.
Vec2 ListView::positionOfItem(int index, Vec2 view, Vec2 item) const
{
    const Widget* row = getItem(index);
    const Size size = row->getContentSize();
    const Vec2 anchor = row->getAnchorPoint();
    const Vec2 point
        = row->getPosition() + Vec2 { (item.x - anchor.x) * size.width, (item.y - anchor.y) * size.height };
    // The content is moved so that the point of the row lands on the point of the view, then kept
    // within the scroll limits: for a view 300 high, view.y = 0.5 and a point at 45, y is 150 - 45
    // = 105 before clamping.
    return clampPosition({ view.x * getContentSize().width - point.x, view.y * getContentSize().height - point.y });
}

void ListView::jumpToItem(int index, Vec2 view, Vec2 item)
{
    settle();
    if (getItem(index))
        jumpTo(positionOfItem(index, view, item));
}

void ListView::scrollToItem(int index, Vec2 view, Vec2 item, float seconds)
{
    settle();
    if (getItem(index))
        scrollTo(positionOfItem(index, view, item), seconds);
}

void ListView::onJumped()
{
    // A copy, so the callback may replace itself.
    if (const auto callback = jumpCallback)
        callback();
}

// --- a finger on a row

void ListView::onItemPressed(Widget* item)
{
    selectedIndex = getIndex(item);
    pressedItem = item;
    // The row's own scale does not change when it is pressed, so the container has to be told that
    // it looks different.
    container->markChanged();
}

void ListView::onItemReleased()
{
    pressedItem = nullptr;
    container->markChanged();
}

void ListView::onItemSelected(Widget* item, ItemEvent event)
{
    const int index = getIndex(item);
    // The row may have left the list between press and release.
    if (index < 0 || !isRunning())
        return;
    selectedIndex = index;
    const RefPtr<ListView> alive(this);
    if (event == kSelectionEnded && getWidgetObserver())
        getWidgetObserver()->onWidgetClicked(this);
    // Checked again because the observer, who hears first, may have taken the list out.
    if (const auto callback = itemCallback; callback && isRunning())
        callback(this, event);
}

// --- pages

PageView* PageView::create() { return make<PageView>(); }

bool PageView::init()
{
    if (!ListView::init())
        return false;
    setDirection(Direction::Horizontal);
    return true;
}

void PageView::fitItem(Widget* page)
{
    if (page->getContentSize() == getContentSize())
        return;
    // doLayout goes on using the list after this returns, so a reference local to this method
    // would end too early.
    retain(); // a list in the page tells that it moved, and who hears it may throw all pages away
    autorelease();
    page->setContentSize(getContentSize());
}

void PageView::setCurrentPageIndex(int index) { jumpToItem(index, { 0.5f, 0.5f }, { 0.5f, 0.5f }); }

void PageView::scrollToPage(int index) { scrollToItem(index, { 0.5f, 0.5f }, { 0.5f, 0.5f }, 0.3f); }

int PageView::getCurrentPageIndex() const
{
    settle();
    // -1 without pages, the nearer page when the centre lies in a gap.
    return getIndexAt(getViewStart() + getViewLength() / 2);
}

void PageView::comeToRest(Vec2 speed)
{
    settle();
    const int count = getPageCount();
    if (count == 0)
        return;
    // A flick turns one page on, a slow drag goes to the nearer page.
    const float along = isHorizontal() ? -speed.x : speed.y;
    int target = getCurrentPageIndex();
    if (std::abs(along) > 300) {
        // The position counted in pages: with a width of 640, no margin and a start of 700 it is
        // 1.09, so a flick forward goes to page 2 and one back to page 1. The lower bound of 1
        // avoids a division by zero.
        const float pages = getViewStart() / std::max(getViewLength() + getItemMargin(), 1.0f);
        target = static_cast<int>(along > 0 ? std::ceil(pages) : std::floor(pages));
    }
    // Past either end the rounded number may name no page.
    target = std::clamp(target, 0, count - 1);
    // A page that already rests in its place starts no new scroll.
    if (positionOfItem(target, { 0.5f, 0.5f }, { 0.5f, 0.5f }) != container->getPosition())
        scrollToPage(target);
}

} // namespace engine
