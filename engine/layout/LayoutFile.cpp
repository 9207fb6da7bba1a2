/*
 * Builds live node trees from parsed layouts. A load takes the cached parse, creates nodes from
 * the root down, lets each flowing parent position its children once they are built, and runs
 * layOut over the finished tree. A nested file goes through the same build with its own cached
 * parse. Copies of a file are made from one parse, which stays unchanged here.
 */
#include "engine/layout/LayoutFile.h"

#include "engine/layout/LayoutReader.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/widget/Widget.h"

#include <algorithm>
#include <cmath>

namespace engine {

static Node* build(const ParsedLayout& layout);

// The list of nodes runs parallel to element.children, so one index serves both. Children that
// place themselves take no cell, and the others close up.
static void placeChildren(Node& parent, const ParsedElement& element, const std::vector<Node*>& children)
{
    std::vector<Node*> flowing;
    for (size_t i = 0; i < children.size(); ++i)
        if (children[i] && !element.children[i].isPlaced)
            flowing.push_back(children[i]);
    const Flow& flow = element.flow;
    // A row has one column per child, so i / columns stays 0. At least one column keeps the
    // divisions below defined when nothing flows.
    const size_t columns = flow.kind == Flow::Row ? std::max<size_t>(flowing.size(), 1) : flow.columns;
    std::vector<float> widths(columns), heights((flowing.size() + columns - 1) / columns);
    const auto extent = [](const Node* node) {
        const Size size = node->getContentSize();
        return Size { size.width * std::abs(node->getScaleX()), size.height * std::abs(node->getScaleY()) };
    };
    for (size_t i = 0; i < flowing.size(); ++i) {
        const Size size = extent(flowing[i]);
        widths[i % columns] = std::max(widths[i % columns], size.width);
        heights[i / columns] = std::max(heights[i / columns], size.height);
    }

    const auto sum = [&flow](const std::vector<float>& lengths, float gap) {
        // Widths 40 and 60 with gap 5 and pad 10 give 20 + 5 + 100 = 125. An empty list counts as
        // one length, or a gap would be subtracted.
        float all = 2 * flow.pad + gap * (static_cast<float>(std::max<size_t>(lengths.size(), 1)) - 1);
        for (const float length : lengths)
            all += length;
        return all;
    };
    const Size given = parent.getContentSize();
    // Without a size of its own the parent wraps its children. With one, a column's width or a
    // row's height fills the parent, so that the alignment works across all of it; other cells
    // keep their measured size.
    if (given == Size())
        parent.setContentSize({ sum(widths, flow.gap.x), sum(heights, flow.gap.y) });
    else if (flow.kind == Flow::Column)
        widths[0] = given.width - 2 * flow.pad;
    else if (flow.kind == Flow::Row && !heights.empty())
        heights[0] = given.height - 2 * flow.pad;

    // Y grows upwards, so the rows go down from the top edge.
    Vec2 corner { flow.pad, parent.getContentSize().height - flow.pad }; // upper left
    for (size_t i = 0; i < flowing.size(); ++i) {
        Node* child = flowing[i];
        const Size cell { widths[i % columns], heights[i / columns] };
        const Size size = extent(child);
        const Vec2 anchor = child->getAnchorPoint();
        // The position is that of the anchor point. In a cell 100 wide, a centred child 40 wide
        // with anchor 0.5 lands 30 + 20 = 50 from the corner.
        child->setPosition(corner.x + (cell.width - size.width) * flow.align.x + anchor.x * size.width,
            corner.y - cell.height + (cell.height - size.height) * flow.align.y + anchor.y * size.height);
        corner.x += cell.width + flow.gap.x;
        if ((i + 1) % columns == 0)
            corner = { flow.pad, corner.y - cell.height - flow.gap.y };
    }
}

static Node* buildElement(const ParsedElement& element)
{
    // The root of a nested file stands for this element, and the attributes given here are applied
    // over those it got from its own file.
    Node* node = element.file ? build(*element.file) : element.type->create();
    if (!element.file) {
        node->setCascadeOpacityEnabled(true); // screens fade by their root
        node->setCascadeColorEnabled(true);
    }
    if (element.style)
        element.type->setStyle(*node, *element.style);
    for (const auto& [order, value] : element.attributes)
        getAttribute(*element.type, order).apply(*node, value);
    node->setLayoutId(element.file || element.id == kRootLayoutId ? -element.id : element.id);

    std::vector<Node*> children;
    children.reserve(element.children.size());
    for (const ParsedElement& child : element.children) {
        children.push_back(buildElement(child));
        node->addChild(children.back());
    }
    // Flowing measures the children, so it has to wait until they are built and have flowed
    // themselves.
    if (element.flow.kind != Flow::None)
        placeChildren(*node, element, children);
    return node;
}

static Node* build(const ParsedLayout& layout)
{
    // Sheets come before the nodes, because a picture's name is looked up among the loaded sheets.
    for (const std::string& sheet : layout.sheets)
        if (!frames::isSheetLoaded(sheet))
            frames::addSheet(sheet);
    return buildElement(layout.root);
}

Node* loadLayout(std::string_view path)
{
    const std::shared_ptr<const ParsedLayout> layout = getParsedLayout(path);
    if (!layout)
        return nullptr;
    Node* root = build(*layout);
    // Once for the outermost root: nested files are built without it.
    layOut(root);
    return root;
}

Widget* loadWidget(std::string_view path, std::string_view name)
{
    Node* root = loadLayout(path);
    return root ? root->find<Widget>(name) : nullptr;
}

void preloadLayout(std::string_view path) { loadLayout(path); } // the caches keep what it has asked for

Timeline* loadTimeline(std::string_view path)
{
    const std::shared_ptr<const ParsedLayout> layout = getParsedLayout(path);
    return layout ? Timeline::create(layout->timeline) : nullptr;
}

void purgeLayouts() { forgetParsedLayouts(); }

} // namespace engine
