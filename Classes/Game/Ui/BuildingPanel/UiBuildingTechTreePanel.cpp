/*
 * Draws the subjects of one specialty as a tree that scrolls sideways, with lines and dots from
 * each subject to those that need it. Setting the specialty builds everything: the config rows are
 * gathered, an item is placed for each subject, and only then are the rows joined, since the lines
 * are measured between items already in place. Lines hang on the left and right ends of the items,
 * while dots are children of the scroll view and are found again by tag. Later refreshes keep this
 * structure and only renew the items and swap the pictures of lines and dots by lock state.
 */
#include "Game/Ui/BuildingPanel/UiBuildingTechTreePanel.h"

#include "Game/Data/CollegeTables.h"
#include "Game/Ui/BuildingPanel/BuildingRules.h"
#include "Game/Ui/BuildingPanel/Kinds.h"
#include "Game/Ui/BuildingPanel/TechTreeItems.h"
#include "Game/Ui/Screen.h"

#include <cmath>

static const RegisterUi<UiBuildingTechTreePanel> kRegistration(kUiBuildingTechTreePanel);

namespace {

using engine::Vec2;
using Row = std::vector<const CollegeTreeConfig*>;

constexpr const char* kLitLine = "buildings/tech_line_line.png";
constexpr const char* kBlueLine = "buildings/Build_Tech_Line_Blue.png";
constexpr const char* chDotImgNameUnlock = "buildings/Build_Tech_Piont.png";
constexpr const char* chDotImgNameLock = "buildings/Build_Tech_Piont_blue.png";

constexpr int kMostRows = 20;
constexpr int kSlots = 7; // one below the other in a row
constexpr int kFirstSlotDepth = 80;
constexpr int kSlotHeight = 90;
constexpr int kRowGap = 240;
constexpr float kDotDistance = 120;

// All lines share one tag, as they are looked up among the children of a single item end. Dots lie
// together in the scroll view, so their tags add the subject's id: subject 12 has its join dot at
// 10012 and its fork dot at 20012. The two ranges stay apart as long as ids are below 10000.
constexpr int kLineTag = 9999;
constexpr int kJoinTag = 10000; // and the subject that the lines lead to
constexpr int kForkTag = 20000; // and the subject that they leave

/// Up to the first that is empty; each in the order of its subjects' ids.
std::vector<Row> rowsOf(int specialty)
{
    std::vector<Row> rows(kMostRows);
    // Ids are tried from 1 up to the number of subjects in the table, so one with a higher id
    // would not be found.
    const int count = allConfigs<CollegeTreeConfig>().size();
    for (int id = 1; id <= count; ++id) {
        const auto* subject = findConfig<CollegeTreeConfig>(id);
        if (subject && subject->specialty == specialty && subject->posRow >= 1 && subject->posRow <= kMostRows)
            rows[subject->posRow - 1].push_back(subject);
    }
    // Cuts at the first gap: with subjects in rows 1, 2 and 4, only rows 1 and 2 remain.
    rows.erase(std::ranges::find_if(rows, &Row::empty), rows.end());
    return rows;
}

std::vector<int> prerequisitesOf(const UiBuildingTechTreeItem* item)
{
    std::vector<int> ids;
    // Zeros in previousID name no subject and are left out.
    if (const auto* subject = findConfig<CollegeTreeConfig>(item->getSubjectId()))
        std::ranges::copy_if(subject->previousID, std::back_inserter(ids), [](int id) { return id != 0; });
    return ids;
}

/// Clockwise, in degrees.
float calculateAngle(Vec2 from, Vec2 to)
{
    constexpr float kDegrees = 57.29578f;
    const Vec2 way = to - from;
    // The height is taken without its sign, so the angle runs from 0 to 180, and the sign is put
    // back below. A way of (100, 100) gives -45, a turn to the left that points up; (100, -100)
    // gives 45 and points down.
    const float angle = std::atan2(std::abs(way.y), way.x) * kDegrees;
    return way.y > 0 ? -angle : angle;
}

engine::ImageView* createLine(int length, Vec2 anchor)
{
    auto* line = engine::ImageView::create(kLitLine, engine::PictureKind::Frame);
    // Read while the line still has the size of its picture, before setContentSize replaces it.
    const float thickness = 2 * line->getContentSize().height;
    line->ignoreContentAdaptWithSize(false);
    line->setSliced(true);
    line->setAnchorPoint(anchor);
    line->setContentSize({ static_cast<float>(length), thickness });
    return line;
}

Vec2 worldPositionOf(const engine::Node* end) { return end->toWorldSpace({}); }

/// From one end of an item to a point of the world.
void addLine(engine::Node* end, Vec2 to, int z = 0)
{
    const Vec2 from = worldPositionOf(end);
    engine::ImageView* line = createLine(static_cast<int>(from.distance(to)), {});
    line->setRotation(calculateAngle(from, to));
    end->addChild(line, z, kLineTag);
}

void showLinesOf(const engine::Node* end, bool isLit)
{
    // The tag keeps other pictures under the same end from being swapped.
    for (const engine::RefPtr<engine::Node>& child : end->getChildren())
        if (auto* line = dynamic_cast<engine::ImageView*>(child.get()); line && line->getTag() == kLineTag)
            showFrame(line, isLit ? kLitLine : kBlueLine);
}

} // namespace

void UiBuildingTechTreePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .hideWhenCovered = false, .adaptIPhoneX = true, .sheets = { kBuildingsSheet } });
}

void UiBuildingTechTreePanel::bindMembers()
{
    bindClose();
    bind(scrollView, "scrollView");
    HelperUtils::enableListViewScrollBar(scrollView);
    specialtyType = -1;
}

void UiBuildingTechTreePanel::onShow()
{
    observe(kJumpToTreeRow, &UiBuildingTechTreePanel::onJumpToTreeRow);
    refreshTechTree();
    // On the first show there are no items yet, so both calls do nothing; setSpecialtyType brings
    // the tree.
    refreshTechTreeLines();
}

void UiBuildingTechTreePanel::setSpecialtyType(int type)
{
    if (!getRootNode())
        return;
    specialtyType = type;
    constructTechTree();
    if (const auto* specialty = findConfig<SpecialtyConfig>(type))
        setText(getWidget<engine::BitmapText>("fnt_title"), specialty->name);
    performDelay(kSecondsBeforeGuide, [this] { UiTemplate::onTriggerTaskGuide(); });
}

// --- Places

void UiBuildingTechTreePanel::constructTechTree()
{
    // The items point to children of the scroll view, so both are emptied together.
    items.clear();
    scrollView->removeAllChildren();
    const std::vector<Row> rows = rowsOf(specialtyType);
    const int rowCount = static_cast<int>(rows.size());
    // This component is made only to measure its width, which the places of all items depend on.
    itemWidth = static_cast<int>(UiComponent::create(Item::kLayout)->getRootNode()->getContentSize().width);
    scrollView->setInnerContainerSize(
        { static_cast<float>((itemWidth + kRowGap) * rowCount), scrollView->getInnerContainerSize().height });
    for (int row = 0; row < rowCount; ++row)
        for (int col = 0; col < std::ssize(rows[row]); ++col)
            addItem(*rows[row][col], row, col);
    // Starts at the second row, because parents are looked for in the row before.
    for (int row = 1; row < rowCount; ++row)
        joinRow(rows[row]);
    refreshTechTreeLines();
}

void UiBuildingTechTreePanel::addItem(const CollegeTreeConfig& subject, int row, int col)
{
    // A subject outside the slots gets no item; joinRow then finds none for it and steps on.
    if (subject.posCol < 1 || subject.posCol > kSlots)
        return;
    Item* item = makeComponent<Item>();
    item->setSubjectId(subject.id);
    item->refreshTimer(); // the second time, which brings the button of a running research
    // Rows run from left to right and slots from top to bottom. With items 200 wide, row 2 has its
    // x at 2 * 440 + 100 = 980; in a view 700 high, posCol 3 has its y at 700 - 80 - 180 = 440.
    const int x = row * (itemWidth + kRowGap) + itemWidth / 2;
    const int y
        = static_cast<int>(scrollView->getContentSize().height) - kFirstSlotDepth - kSlotHeight * (subject.posCol - 1);
    item->setPosition(static_cast<float>(x), static_cast<float>(y));
    // Row and col count from 0, and col is the place in the row's list rather than the slot. The
    // name below uses the table's own numbers, which count from 1.
    item->setRow(row);
    item->setCol(col);
    item->setName(formatted("item_row_%d_col_%d", subject.posRow, subject.posCol)); // for the guides
    items.push_back(item);
    scrollView->addChild(item, 0, static_cast<int>(items.size()));
}

UiBuildingTechTreeItem* UiBuildingTechTreePanel::getItemBySubjectId(int id) const
{
    const auto found = std::ranges::find(items, id, &Item::getSubjectId);
    return found == items.end() ? nullptr : *found;
}

// --- Lines

UiBuildingTechTreePanel::Items UiBuildingTechTreePanel::getParentList(const Item* item) const
{
    const std::vector<int> needed = prerequisitesOf(item);
    Items parents;
    // Only the row directly before counts; a prerequisite further back gets no line.
    for (Item* other : items)
        if (other->getRow() == item->getRow() - 1)
            parents.insert(parents.end(), std::ranges::count(needed, other->getSubjectId()), other);
    return parents;
}

UiBuildingTechTreePanel::Items UiBuildingTechTreePanel::getBrotherList(const Item* item) const
{
    const std::vector<int> needed = prerequisitesOf(item);
    Items brothers;
    for (Item* other : items) {
        if (other->getRow() != item->getRow())
            continue;
        std::ptrdiff_t shared = 0;
        for (const int id : prerequisitesOf(other))
            shared += std::ranges::count(needed, id);
        // A brother needs at least all that the item needs. If the item needs 4 and 5, another
        // that needs 4, 5 and 6 is a brother, but one that needs only 4 is not. The item also
        // meets itself here, so a size of 1 means that it stands alone.
        if (shared == std::ssize(needed))
            brothers.push_back(other);
    }
    return brothers;
}

Vec2 UiBuildingTechTreePanel::getBrotherConnectDotPos(const Items& brothers)
{
    constexpr int kBefore = 200;
    int x = 0, lowest = 9999, highest = 0;
    for (const Item* brother : brothers) {
        x = static_cast<int>(brother->getPositionX());
        lowest = std::min(lowest, static_cast<int>(brother->getPositionY()));
        highest = std::max(highest, static_cast<int>(brother->getPositionY()));
    }
    const int y = (lowest + highest) / 2;
    return { static_cast<float>(x - kBefore), static_cast<float>(y) };
}

/// Brothers stand next to each other in the table, and are joined once, from the first.
void UiBuildingTechTreePanel::joinRow(const Row& subjects)
{
    for (size_t index = 0; index < subjects.size();) {
        Item* item = getItemBySubjectId(subjects[index]->id);
        const Items brothers = item ? getBrotherList(item) : Items();
        if (item)
            join(item, getParentList(item), brothers);
        // Passes over the brothers already joined: two brothers at 0 and 1 move the index to 2.
        // The least step of 1 keeps the loop going when there is no item.
        index += std::max<size_t>(brothers.size(), 1);
    }
}

void UiBuildingTechTreePanel::join(Item* item, const Items& parents, const Items& brothers)
{
    // One parent and one child get a direct line, one parent with several children a fork dot, and
    // several parents with one child a join dot. Other combinations draw nothing.
    if (parents.size() == 1 && brothers.size() == 1) {
        addLine(parents[0]->getRightNode(), worldPositionOf(item->getLeftNode()));
    } else if (parents.size() == 1 && brothers.size() > 1) {
        engine::Node* end = parents[0]->getRightNode();
        const Vec2 fork = addDot(parents[0], end, static_cast<float>(itemWidth) + kDotDistance, kForkTag);
        addLine(end, fork);
        for (const Item* brother : brothers)
            addLine(brother->getLeftNode(), fork, -1);
    } else if (parents.size() > 1 && brothers.size() == 1) {
        const Vec2 meeting = addDot(item, item->getLeftNode(), -kDotDistance, kJoinTag);
        addLine(item->getLeftNode(), meeting);
        for (const Item* parent : parents)
            addLine(parent->getRightNode(), meeting);
    }
}

/// At the height of one of the item's ends. Returns its middle, in the world.
Vec2 UiBuildingTechTreePanel::addDot(const Item* item, const engine::Node* end, float offset, int firstTag)
{
    auto* dot = engine::ImageView::create(chDotImgNameUnlock, engine::PictureKind::Frame);
    dot->setPosition(item->getPosition() + Vec2 { offset, end->getPositionY() });
    // The dot needs its parent before its place in the world can be asked for. The tag takes the
    // id of the item given, which is the parent at a fork and the child at a join.
    scrollView->addChild(dot, 0, firstTag + item->getSubjectId());
    return dot->toWorldSpace({ dot->getContentSize().width / 2, dot->getContentSize().height / 2 });
}

void UiBuildingTechTreePanel::refreshTechTree()
{
    for (Item* item : items)
        item->refreshData();
}

void UiBuildingTechTreePanel::refreshTechTreeLines()
{
    for (const Item* item : items) {
        const bool isOpen = !item->isLock();
        // Each line follows the lock of the item it hangs on, so a direct line, which hangs on the
        // parent's right end, lights up with the parent.
        showLinesOf(item->getLeftNode(), isOpen);
        showLinesOf(item->getRightNode(), isOpen);
        showDotOf(item, kForkTag, isOpen);
        // A join dot is lit as soon as one parent is open, even while the item itself is still
        // locked.
        showDotOf(item, kJoinTag, isOpen || !std::ranges::all_of(getParentList(item), &Item::isLock));
    }
}

void UiBuildingTechTreePanel::showDotOf(const Item* item, int firstTag, bool isLit)
{
    // Most items lack one of the two dots, and the cast then gives null and nothing is changed.
    if (auto* dot = dynamic_cast<engine::ImageView*>(scrollView->getChildByTag(firstTag + item->getSubjectId())))
        showFrame(dot, isLit ? chDotImgNameUnlock : chDotImgNameLock);
}

// --- Scrolling

void UiBuildingTechTreePanel::onJumpToTreeRow(const int& posRow)
{
    // The event counts rows from 1, the items from 0. Any item of the row will do, as they share
    // the same x; without one the view stays where it is.
    if (const auto found = std::ranges::find(items, posRow - 1, &Item::getRow); found != items.end())
        centerPosition(static_cast<int>((*found)->getPositionX()));
}

void UiBuildingTechTreePanel::centerPosition(int x)
{
    if (!getRootNode())
        return;
    const float view = scrollView->getContentSize().width;
    const float way = scrollView->getInnerContainerSize().width - view;
    // Puts x in the middle of the view. With a view of 800 in a tree of 2000, x = 980 gives 580 *
    // 100 / 1200, about 48 percent, and x = 100 gives -25, which is held at 0. A tree no wider
    // than the view has no way to scroll and must not be divided by.
    const float percent = way > 0 ? (static_cast<float>(x) - view / 2) * 100 / way : 0;
    scrollView->jumpToHorizontalPercent(std::clamp(percent, 0.0f, 100.0f));
}
