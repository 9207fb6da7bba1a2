/*
 * Lays the fortune tree out as a grid and keeps its numbers current. onShow builds the cells from
 * the config tables with the levels known so far and then requests the list; the answer only
 * refreshes the cells that stand. All nodes are placed before the first link is drawn, because a
 * link needs the cells at both of its ends. The cells are children of the scroll view, and nodes
 * merely points at them.
 */
#include "Game/Ui/FortunePanel/UiFortunePanel.h"

#include "Game/Data/FortuneTables.h"
#include "Game/Protocol/FortuneProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Ui/FortunePanel/Kinds.h"
#include "Game/Ui/FortunePanel/UiFortuneItem.h"
#include "Game/Ui/Screen.h"
#include "engine/base/Log.h"

static const RegisterUi<UiFortunePanel> kRegistration(kUiFortunePanel);

static constexpr int kRows = 20, kColumns = 4;
static constexpr int kRowGap = 60, kColumnGap = 40;
static constexpr int kLeftMargin = 2, kTopMargin = 20, kBottomMargin = 20;
static constexpr float kArrowHeight = 32; // where a link from another column meets the arrow
static constexpr const char* kArrow = "fortunetree_jiantou_zhi.png";
static constexpr const char* kLine = "fortunetree_jiantou_xian.png";

using TreeRow = std::vector<const FortuneTreeConfig*>;

/// From the top to the first empty row. What lies outside the grid is left out.
static std::vector<TreeRow> readRows()
{
    std::vector<TreeRow> rows(kRows);
    // Tries the ids from 1 up to the number of configs, so the ids have to be consecutive for each
    // node to be found.
    for (int id = 1; id <= allConfigs<FortuneTreeConfig>().size(); ++id) {
        const auto* node = findConfig<FortuneTreeConfig>(id);
        if (node && node->treeRow >= 1 && node->treeRow <= kRows && node->treeCol >= 1 && node->treeCol <= kColumns)
            rows[node->treeRow - 1].push_back(node);
    }
    // With rows 1, 2 and 4 filled, row 4 goes as well. If no row is empty, nothing is erased.
    rows.erase(std::ranges::find_if(rows, &TreeRow::empty), rows.end());
    return rows;
}

static engine::ImageView* makeLink(const char* picture, engine::Vec2 anchor, float rotation)
{
    auto* link = engine::ImageView::create();
    showFrame(link, picture);
    link->setAnchorPoint(anchor);
    link->setRotation(rotation);
    return link;
}

static void stretch(engine::ImageView* link, engine::Size size)
{
    link->setSliced(true);
    // As long as the picture's own size is in force, the size set next would not hold.
    link->ignoreContentAdaptWithSize(false);
    link->setContentSize(size);
}

static engine::ImageView* makeSideArrow(float rotation)
{
    engine::ImageView* arrow = makeLink(kArrow, { 0.5f, 0 }, rotation);
    // The arrow is made upright, so the gap between columns is its height here. Turned by 90
    // degrees, its 40 units lie across that gap.
    stretch(arrow, { arrow->getContentSize().width, kColumnGap });
    return arrow;
}

int UiFortunePanel::getFortuneValue(int level, int valueIndex)
{
    // An index below 1 is only logged; the check at the return still turns it into 0. Index 1
    // reads value[0].
    if (valueIndex < 1)
        engine::log(
            "Assertion failed in getFortuneValue (Classes/Game/Ui/FortunePanel/UiFortunePanel): index %d", valueIndex);
    const auto* values = findConfig<FortuneValueConfig>(level);
    return values && valueIndex >= 1 && valueIndex <= std::ssize(values->value) ? values->value[valueIndex - 1] : 0;
}

int UiFortunePanel::getFortunePoints() { return player().attributes.fortunePoints; }

void UiFortunePanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur }); }

void UiFortunePanel::bindMembers()
{
    bindClose();
    bindClick("btn_reset", [] { openPanel(kUiFortuneResetPanel); });
    for (const char* idle : { "btn_fortune_0", "btn_fortune_1", "btn_fortune_2", "btn_fortune_3" })
        bindClick(idle, [] { });
    bind(scroll, "scrollView");
    HelperUtils::enableListViewScrollBar(scroll);
    bind(txtPoints, "txt_fortune_points");
    syncPlayerAttribute();
}

void UiFortunePanel::onShow()
{
    // The observers stand before the request goes out, so that its answer finds them.
    observeAnswer(kFortuneTreeArrived, &UiFortunePanel::onRevcFortuneTreeList);
    observe(kPlayerAttributesChanged, &UiFortunePanel::syncPlayerAttribute);
    constructFortuneTree();
    beginWait();
    FortuneProcessor::sharedFortuneProcessor()->requestFortuneTreeList();
}

void UiFortunePanel::constructFortuneTree()
{
    // Both are emptied together, or nodes would point at cells that the scroll view has let go.
    nodes.clear();
    scroll->removeAllChildren();
    const std::vector<TreeRow> rows = readRows();
    // This cell is made only to be measured and never joins the tree.
    const engine::Size size = makeComponent<UiFortuneItem>()->getContentSize();
    const int width = static_cast<int>(size.width), height = static_cast<int>(size.height);
    // 3 rows of cells 100 high give 3 * 160 + 20 = 500, and with the top margin the container is
    // 520 high.
    const int top = static_cast<int>(rows.size()) * (height + kRowGap) + kBottomMargin;
    scroll->setInnerContainerSize({ scroll->getInnerContainerSize().width, static_cast<float>(top + kTopMargin) });
    for (const TreeRow& row : rows)
        for (const FortuneTreeConfig* config : row) {
            UiFortuneItem* node = nodes.emplace_back(makeComponent<UiFortuneItem>());
            // A cell is anchored at the middle of its lower edge, hence the half width. At a width
            // of 100, column 1 lies at 2 + 50 = 52 and column 2 at 192.
            const int x = kLeftMargin + width / 2 + (config->treeCol - 1) * (width + kColumnGap);
            // The lower edge again: with a top of 500 and cells 100 high, row 1 lies at 400 and
            // row 2 at 240.
            const int y = top - height - (config->treeRow - 1) * (height + kRowGap);
            node->setFortuneId(config->id);
            node->setPosition(static_cast<float>(x), static_cast<float>(y));
            scroll->addChild(node);
        }
    // The one before may come later in nodes than its follower, so linking waits until all cells
    // exist.
    for (UiFortuneItem* node : nodes)
        linkToPrevious(node);
}

void UiFortunePanel::linkToPrevious(UiFortuneItem* node) const
{
    const auto* own = findConfig<FortuneTreeConfig>(node->getFortuneId());
    const auto* before = own && own->previousID >= 1 ? findConfig<FortuneTreeConfig>(own->previousID) : nullptr;
    if (!before)
        return;
    const bool isAbove = before->treeRow < own->treeRow;
    // The arrow is hung before the other cell is looked up, so it shows even if that one was left
    // out of the grid. Only the lines need both cells.
    if (isAbove)
        node->addToTopNode(makeLink(kArrow, { 0.5f, 0 }, 0));
    UiFortuneItem* previous = getFortuneItem(own->previousID);
    if (!previous)
        return;
    if (isAbove)
        previous->addToBottomNode(makeLink(kLine, { 0, 0.5f }, 90));
    if (before->treeCol == own->treeCol)
        return;
    if (isAbove) { // always to the right, on whichever side the other lies
        engine::ImageView* across = makeLink(kLine, { 0, 0.5f }, 0);
        // The distance between the two cells: two columns apart at a width of 100 it is 2 * 140 =
        // 280.
        const float length = std::trunc(std::abs(previous->getPosition().x - node->getPosition().x));
        stretch(across, { length, across->getContentSize().height });
        across->setPosition(0, kArrowHeight);
        node->addToTopNode(across);
    } else if (before->treeCol > own->treeCol) {
        // Reached when the one before isn't in a higher row. The arrow is a single gap long, so it
        // fits neighbouring columns.
        node->addToRightNode(makeSideArrow(90));
    } else {
        node->addToLeftNode(makeSideArrow(-90));
    }
}

UiFortuneItem* UiFortunePanel::getFortuneItem(int fortuneId) const
{
    const auto found = std::ranges::find(nodes, fortuneId, &UiFortuneItem::getFortuneId);
    return found == nodes.end() ? nullptr : *found;
}

UiFortuneItem* UiFortunePanel::getBrotherItem(int fortuneId) const
{
    // The search goes by the table and stops at the first match, so the result is null if that
    // node isn't on the tree. Nodes with the same previousID of 0 count as brothers too.
    if (const auto* own = findConfig<FortuneTreeConfig>(fortuneId))
        for (const FortuneTreeConfig* other : allConfigs<FortuneTreeConfig>())
            if (other != own && other->previousID == own->previousID)
                return getFortuneItem(other->id);
    return nullptr;
}

void UiFortunePanel::refreshFortuneTree()
{
    // Levels don't change the shape of the tree, so places and links stay as they are.
    for (UiFortuneItem* node : nodes)
        node->refreshData();
    syncPlayerAttribute();
}

void UiFortunePanel::syncPlayerAttribute() { setText(txtPoints, getFortunePoints()); }
