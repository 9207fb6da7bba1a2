#include "host/Screen.h"

#include "Game/Framework/GameManager.h"
#include "Game/Framework/RichTextEx.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Manor/Manor.h"
#include "engine/base/Utf8.h"
#include "engine/base/Words.h"
#include "engine/draw/Sprite.h"
#include "engine/loop/Director.h"
#include "engine/widget/Button.h"
#include "engine/widget/Controls.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "engine/widget/Text.h"
#include "engine/widget/TextInputs.h"

#include <algorithm>

using namespace engine;

namespace screen {

static constexpr uint8_t kOwnMarks = kShowsLayoutText | kLookedUp;

template <class T> static bool is(const Node* node) { return dynamic_cast<const T*>(node) != nullptr; }

static Node* scene() { return Director::getInstance()->getRunningScene(); }

// --- Places ---

Rect areaOf(const Node* node) { return node->getTransformToWorld().apply(Rect { {}, node->getContentSize() }); }

Rect windowArea() { return { {}, Director::getInstance()->getWindowSize() }; }

Rect intersect(const Rect& a, const Rect& b)
{
    const Vec2 low { std::max(a.minX(), b.minX()), std::max(a.minY(), b.minY()) };
    const Vec2 high { std::min(a.maxX(), b.maxX()), std::min(a.maxY(), b.maxY()) };
    return high.x > low.x && high.y > low.y ? Rect(low, { high.x - low.x, high.y - low.y }) : Rect(low, {});
}

/// As drawing does: a list makes its rows when they come into view.
static void makeRowsInView(Node* node)
{
    auto* list = dynamic_cast<ListView*>(node);
    if (!list)
        return;
    int first = 0, last = 0;
    list->getVisibleRange(first, last);
    for (int row = first; row <= last; ++row)
        list->getItem(row);
}

static void addShown(Node* node, const Shown& around, std::vector<Shown>& all)
{
    if (!node->isVisible())
        return;
    makeRowsInView(node);
    if (auto* rich = dynamic_cast<RichText*>(node))
        rich->formatText();
    const auto marks = static_cast<uint8_t>((around.marks & ~kOwnMarks) | node->getMarks());
    const Shown own { node, areaOf(node), around.clip, marks, around.scrolls };
    Shown inside = own;
    if (const auto* widget = dynamic_cast<Widget*>(node); widget && widget->isClipping()) {
        inside.clip = own.clip ? intersect(*own.clip, own.area) : own.area;
        inside.scrolls |= is<ScrollView>(node);
    }
    const std::vector<RefPtr<Node>> children = node->getChildren();
    const auto inFront = std::ranges::find_if(children, [](auto& child) { return child->getLocalZOrder() >= 0; });
    std::for_each(children.begin(), inFront, [&](auto& child) { addShown(child, inside, all); });
    all.push_back(own);
    std::for_each(inFront, children.end(), [&](auto& child) { addShown(child, inside, all); });
}

std::vector<Shown> listShown(Node* root)
{
    std::vector<Shown> all;
    addShown(root, {}, all);
    return all;
}

std::vector<UiTemplate*> listPanels()
{
    std::vector<UiTemplate*> panels;
    if (const Node* layer = UiManager::getInstance()->getUiLayer())
        for (const RefPtr<Node>& child : layer->getChildren())
            if (auto* panel = dynamic_cast<UiTemplate*>(child.get());
                panel && panel->isOpen() && panel->isVisibleInTree())
                panels.insert(panels.begin(), panel);
    return panels;
}

UiTemplate* panelOf(const Node* node)
{
    for (Node* above = node->getParent(); above; above = above->getParent())
        if (auto* panel = dynamic_cast<UiTemplate*>(above))
            return panel;
    return nullptr;
}

// --- Texts and names ---

std::optional<std::string> textOf(const Node* node)
{
    if (const auto* text = dynamic_cast<const Text*>(node))
        return text->getString();
    if (const auto* button = dynamic_cast<const Button*>(node))
        return button->getTitleText();
    if (const auto* text = dynamic_cast<const BitmapText*>(node))
        return text->getString();
    if (const auto* text = dynamic_cast<const DigitText*>(node))
        return text->getString();
    if (const auto* text = dynamic_cast<const RichTextEx*>(node))
        return text->getRealText();
    if (const auto* line = dynamic_cast<const TextLine*>(node))
        return line->getString();
    return std::nullopt;
}

std::string describe(const Node* node)
{
    constexpr int kMostNames = 3;
    constexpr size_t kMostBytes = 40;
    std::string path = node->getName().empty() ? "(no name)" : node->getName();
    int names = 1;
    for (const Node* above = node->getParent(); above && names < kMostNames; above = above->getParent())
        if (!above->getName().empty()) {
            path = above->getName() + "," + path;
            ++names;
        }
    const std::string text = textOf(node).value_or("");
    return text.empty() ? path
                        : path + " \"" + std::string(cutText(text.substr(0, text.find('\n')), kMostBytes)) + "\"";
}

// --- Finding ---

using Nodes = std::vector<Node*>;

/// Not by findByName(): that would count as the game's own interest in the node.
template <class Condition> static void collect(Node* node, Condition holds, Nodes& found)
{
    if (holds(node))
        found.push_back(node);
    makeRowsInView(node);
    for (const RefPtr<Node>& child : std::vector(node->getChildren()))
        collect(child, holds, found);
}

static Nodes pickShown(Nodes nodes, std::string_view number)
{
    std::erase_if(nodes, [](Node* node) { return !node->isVisibleInTree(); });
    const auto index = static_cast<size_t>(toInt(number));
    return index < nodes.size() ? Nodes { nodes[index] } : Nodes {};
}

static Nodes findRow(Node* parent, std::string_view number)
{
    auto* list = dynamic_cast<ListView*>(parent);
    if (!list)
        return pickShown({ parent->getChildren().begin(), parent->getChildren().end() }, number);
    Widget* row = list->getItem(toInt(number));
    if (!row)
        return {};
    bringIntoView(row);
    return { row };
}

static Nodes findPart(Node* root, std::string_view part)
{
    Nodes found;
    if (part.starts_with('=')) {
        collect(root, [part](Node* node) { return textOf(node) == part.substr(1) && node->isVisibleInTree(); }, found);
        return found;
    }
    const size_t hash = part.find('#');
    if (hash == 0)
        return findRow(root, part.substr(1));
    collect(root, [name = part.substr(0, hash)](Node* node) { return node->getName() == name; }, found);
    return hash == part.npos ? found : pickShown(std::move(found), part.substr(hash + 1));
}

static Nodes findBelow(Node* root, std::string_view path)
{
    size_t comma = path.find(',');
    while (comma != path.npos && path.substr(comma).starts_with(", ")) // inside a text
        comma = path.find(',', comma + 1);
    Nodes heads = findPart(root, path.substr(0, comma));
    if (comma == path.npos)
        return heads;
    Nodes found;
    for (Node* head : heads) {
        Nodes below = findBelow(head, path.substr(comma + 1));
        while (below.empty() && path.starts_with('=') && head != root) {
            head = head->getParent();
            below = findBelow(head, path.substr(comma + 1));
        }
        found.insert(found.end(), below.begin(), below.end());
    }
    return found;
}

Nodes findAll(std::string_view path)
{
    const auto isShown = [](Node* node) { return node->isVisibleInTree(); };
    const auto shownFirst = [&](Nodes nodes) {
        std::stable_partition(nodes.begin(), nodes.end(), isShown);
        return nodes;
    };
    for (UiTemplate* panel : listPanels())
        if (Nodes found = findBelow(panel, path); !found.empty())
            return shownFirst(std::move(found));
    return shownFirst(findBelow(scene(), path));
}

// --- Touching ---

bool hasPicture(const Node* node)
{
    if (node->getShownOpacity() == 0)
        return false;
    if (const auto* image = dynamic_cast<const ImageView*>(node))
        return !image->getPictureName().empty();
    if (const auto* layout = dynamic_cast<const Layout*>(node))
        return layout->getBackgroundKind() == Layout::Background::Solid && layout->getBackgroundOpacity() > 0;
    return is<Button>(node) || is<Sprite>(node) || is<ColorLayer>(node);
}

bool isHeard(const Node* node)
{
    const auto* widget = dynamic_cast<const Widget*>(node);
    return widget && widget->isTouchEnabled()
        && (widget->responseWidgetClickEvent() || widget->hasTouchCallback() || is<CheckBox>(node) || is<Slider>(node)
            || is<TextLine>(node));
}

bool swallows(const Node* node, Vec2 point)
{
    const auto* widget = dynamic_cast<const Widget*>(node);
    return widget && widget->isTouchEnabled() && widget->isEnabled() && widget->swallowsTouches()
        && widget->hitTest(point) && widget->isInsideClipping(point);
}

Node* touchAreaOf(Node* node)
{
    if (isHeard(node) || is<Button>(node) || is<ScrollView>(node))
        return node;
    Node* largest = node;
    // A row that its list hears is tapped itself, rather than a small button on it.
    const auto* widget = dynamic_cast<Widget*>(node);
    const Size own = widget && widget->isTouchEnabled() ? areaOf(node).size : Size();
    float most = own.width * own.height / 2;
    for (const Shown& shown : listShown(node))
        if (const float size = shown.area.size.width * shown.area.size.height; size > most && isHeard(shown.node)) {
            largest = shown.node;
            most = size;
        }
    return largest;
}

/// What is drawn after the node and takes a finger at this point away from it.
static std::string findObstacle(const Node* node, std::span<const Shown> inFront, Vec2 point)
{
    const UiTemplate* own = panelOf(node);
    for (size_t index = inFront.size(); index-- > 0;) {
        const Shown& other = inFront[index];
        const auto* panel = dynamic_cast<UiTemplate*>(other.node);
        if (panel && panel != own && panel->isOpen() && panel->swallowTouches)
            return "lies behind " + panel->getCSBFile();
        if (!swallows(other.node, point))
            continue;
        // A label or a picture is tapped through the touch area that belongs to it.
        const bool servesIt = !isHeard(node) && !is<Button>(node) && panelOf(other.node) == own
            && (other.node->isInside(node) || !hasPicture(other.node));
        if (!servesIt)
            return "is covered by " + describe(other.node);
    }
    return {};
}

Reach reach(Node* node) { return reach(node, listShown(scene())); }

Reach reach(Node* node, const std::vector<Shown>& all)
{
    const auto own = std::ranges::find(all, node, &Shown::node);
    if (own == all.end())
        return { {}, "is hidden" };
    if (const auto* widget = dynamic_cast<Widget*>(node);
        widget && (!widget->isEnabled() || (is<Button>(node) && !widget->isTouchEnabled())))
        return { {}, "is switched off" };
    const Rect view = own->clip ? intersect(*own->clip, windowArea()) : windowArea();
    const Rect seen = intersect(own->area, view);
    if (!view.containsPoint(middleOf(own->area)) && seen.size == Size())
        return { {}, "is out of view" };

    // The middle, else what is free of it: a shade is tapped beside its box.
    static constexpr Vec2 kPlaces[]
        = { { 0.5f, 0.5f }, { 0.1f, 0.5f }, { 0.9f, 0.5f }, { 0.5f, 0.1f }, { 0.5f, 0.9f }, { 0.02f, 0.02f } };
    const std::span<const Shown> inFront(own + 1, all.end());
    for (const Vec2 place : kPlaces) {
        const Vec2 point = seen.origin + Vec2 { seen.size.width * place.x, seen.size.height * place.y };
        if (findObstacle(node, inFront, point).empty())
            return { point, {} };
    }
    return { {}, findObstacle(node, inFront, middleOf(seen)) };
}

static void scrollTo(ScrollView& view, const Node* node)
{
    const Size size = view.getContentSize();
    const Size inner = view.getInnerContainerSize(); // which places the rows first
    const Vec2 middle = middleOf(areaOf(node));
    if (areaOf(&view).containsPoint(middle))
        return;
    const Vec2 place = view.getInnerContainer()->toNodeSpace(middle);
    const auto percent = [](float at, float shown, float whole) {
        return whole > shown ? std::clamp((at - shown / 2) / (whole - shown), 0.0f, 1.0f) * 100 : 0;
    };
    view.jumpToPercent(
        { percent(place.x, size.width, inner.width), percent(inner.height - place.y, size.height, inner.height) });
}

void bringIntoView(Node* node)
{
    const RefPtr<Node> alive = node; // a row may be used anew on the way
    for (Node* above = node->getParent(); above; above = above->getParent())
        if (auto* view = dynamic_cast<ScrollView*>(above))
            scrollTo(*view, node);
    if (GameManager::getInstance()->isInStage(kManorStage) && !node->isInside(UiManager::getInstance()->getUiLayer())) {
        Manor* city = Manor::getInstance();
        city->setCameraPosition(city->getCameraPosition() + middleOf(areaOf(node)) - middleOf(windowArea()));
    }
}

} // namespace screen
