/*
 * Keeps the node tree and draws it: children and inner parts hang in two lists of references, and
 * transforms and shown colours are derived from parent to child. Setters store a value and then
 * report it through markChanged(), which climbs to the ancestors. Transforms and list order are
 * only flagged as outdated and are worked out when somebody asks, while shown colours are pushed
 * down the subtree at once. Attaching to a running node leads to onEnter() and detaching a running
 * child to onExit(), and both decide whether actions and timers run. Callbacks may change the tree
 * at these moments, so the code holds references and checks the parent again after calling out.
 */
#include "engine/scene/Node.h"

#include "engine/action/Action.h"
#include "engine/action/ActionManager.h"
#include "engine/base/Log.h"
#include "engine/draw/Drawn.h"
#include "engine/draw/Renderer.h"
#include "engine/input/EventDispatcher.h"
#include "engine/loop/Director.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

// Breaks ties between equal z. The first number given out is 1, so 0 stays with nodes that were
// neither attached nor moved in order.
static uint64_t nextArrival()
{
    static uint64_t last = 0;
    return ++last;
}

static bool isFinite(Vec2 value) { return std::isfinite(value.x) && std::isfinite(value.y); }

// The constant false lets a setter log and give up inside one condition: a value that is not
// finite makes !refuse() true, and the setter returns with the old value in place.
static bool refuse(const Node& node, const char* what, Vec2 value)
{
    log("Node %s: refused the %s %g, %g", node.getName().c_str(), what, value.x, value.y);
    return false;
}

Node::Node() = default;

Node* Node::create() { return make<Node>(); }

bool Node::init() { return true; }

Node::~Node()
{
    if (actions)
        Director::getInstance()->getActionManager()->nodeDied(this);
    if (hasTimers)
        Director::getInstance()->getScheduler()->unscheduleAll(this);
    if (hasListeners)
        Director::getInstance()->getEventDispatcher()->removeListeners(this);
    // The children's parent pointers are bare and would dangle after this. The list itself holds
    // one reference, so a count above 1 means that the child lives on and has to hear that it left
    // the scene.
    for (Nodes* list : { &children, &inner }) {
        for (const RefPtr<Node>& child : *list) {
            child->parent = nullptr;
            // Somebody else may keep the child.
            if (child->running && child->getReferenceCount() > 1)
                child->onExit();
        }
    }
}

// --- the tree

/// Calls the function for every node directly below, inner ones too, as they were when the walk began.
template <class Function> void Node::forEachBelow(Function function)
{
    // One stack serves all walks, so that a walk costs no memory of its own.
    static std::vector<RefPtr<Node>>& stack = *new std::vector<RefPtr<Node>>; // outlives the last node
    // Walks nest: while an outer walk holds entries 0 to 2, one started by its callback uses 3 and
    // up, and shrinks the stack back to 3 when done. Indices are used because growing may move the
    // memory.
    const size_t first = stack.size();
    stack.insert(stack.end(), inner.begin(), inner.end());
    stack.insert(stack.end(), children.begin(), children.end());
    const size_t last = stack.size();
    for (size_t i = first; i < last; ++i) {
        // The stack's reference keeps the node alive during the callback. Nodes that an earlier
        // callback took away fail the parent check and are skipped.
        Node* const node = stack[i];
        if (node->parent == this)
            function(node);
    }
    while (stack.size() > first) {
        const RefPtr<Node> dropped = std::move(stack.back()); // its destructor may walk again
        stack.pop_back();
    }
}

void Node::addChild(Node* child)
{
    if (child)
        insertChild(child, child->localZ);
}

void Node::addChild(Node* child, int z)
{
    if (child)
        insertChild(child, z);
}

void Node::addChild(Node* child, int z, int number)
{
    if (!child)
        return;
    child->setTag(number);
    insertChild(child, z);
}

void Node::addChild(Node* child, int z, std::string_view text)
{
    if (!child)
        return;
    child->setName(text);
    insertChild(child, z);
}

void Node::insertChild(Node* child, int z) { attach(children, child, z); }

void Node::addInner(Node* child, int z)
{
    if (!child)
        return;
    child->isInner = true;
    attach(inner, child, z);
}

void Node::attach(Nodes& list, Node* child, int z)
{
    // Covers the node itself and each of its ancestors. A loop in the tree would make every walk
    // up the parents endless.
    if (isInside(child)) {
        log("Node %s: cannot hang below itself", child->name.c_str());
        return;
    }
    // Already here: only the order changes, without onExit() and onEnter().
    if (child->parent == this) {
        child->moveInOrder(z);
        return;
    }
    // The old parent's list may hold the last reference, which detach() drops.
    const RefPtr<Node> keptAlive = child;
    if (child->parent) {
        const bool part = child->isInner;
        child->parent->detach(child, false);
        if (child->parent) // who heard that it leaves has hung it elsewhere
            return;
        child->isInner = part;
    }
    child->localZ = z;
    child->arrival = nextArrival();
    // The newcomer has the highest arrival, so it belongs at the end unless the last entry has a
    // greater z. After z 0 and 5, another 5 keeps the list sorted, while a 3 asks for sorting.
    if (!list.empty() && list.back()->localZ > z)
        orderDirty = true;
    list.emplace_back(child);
    child->parent = this;
    child->drawn = nullptr; // it lies in the list of another subtree
    markChanged();
    child->updateShownColor();
    // Comes last, so that onEnter() finds the parent, the order and the shown colour already set.
    if (running && !child->running)
        child->onEnter();
}

// Without cleanup, actions and timers stay registered; onExit() merely pauses them, and they go on
// when the child enters a scene again.
void Node::detach(Node* child, bool cleanup)
{
    if (!child || child->parent != this)
        return;
    // The callbacks below may release the child or this node, and both are still used afterwards.
    const RefPtr<Node> keptAlive = child;
    const RefPtr<Node> keptSelf = this;
    // Runs while the child is still linked, so that its onExit() can reach its parent.
    if (child->running)
        child->onExit();
    if (cleanup)
        child->cleanup();
    if (child->parent != this) // onExit() took it away already
        return;
    Nodes& list = child->isInner ? inner : children;
    child->parent = nullptr;
    child->isInner = false;
    // A reverse iterator's base() lies one element further on, hence the std::next() before
    // erasing. With three entries and a match on the last, found.base() is the end and
    // std::next(found).base() is index 2.
    const auto found = std::find(list.rbegin(), list.rend(), keptAlive); // what came last often goes first
    if (found != list.rend())
        list.erase(std::next(found).base());
    markChanged();
    // Without a parent nothing cascades any more, so the child returns to its own colour and
    // opacity.
    child->updateShownColor();
}

void Node::removeChild(Node* child, bool cleanup)
{
    // Inner parts are passed over in silence, so that the game cannot take a widget apart.
    if (child && !child->isInner)
        detach(child, cleanup);
}

void Node::removeInner(Node* child)
{
    if (child && child->isInner)
        detach(child, true);
}

void Node::removeAllChildren(bool cleanup)
{
    // From the end: nothing has to move up, and a child that a callback adds meanwhile stays.
    const Nodes before = children;
    // The copy also keeps the children alive; detach() ignores those that a callback has removed
    // by then.
    for (auto child = before.rbegin(); child != before.rend(); ++child)
        detach(*child, cleanup);
}

void Node::removeFromParent(bool cleanup)
{
    // An inner part goes straight to detach(), because removeChild() would ignore it. Other
    // children take the virtual removeChild(), so that an override takes part.
    if (parent && isInner)
        parent->detach(this, cleanup);
    else if (parent)
        parent->removeChild(this, cleanup);
}

// The reference is to the live list: adding or removing a child during a loop over it invalidates
// the iterators.
const std::vector<RefPtr<Node>>& Node::getChildren() const
{
    if (orderDirty)
        sortChildren();
    return children;
}

void Node::sortChildren() const
{
    const auto before = [](const RefPtr<Node>& left, const RefPtr<Node>& right) {
        // Arrival numbers are handed out once, so nodes in a list have no ties and an unstable
        // sort is enough.
        return left->localZ != right->localZ ? left->localZ < right->localZ : left->arrival < right->arrival;
    };
    // One flag serves both lists, so both are checked, and the one that is still in order is left
    // alone.
    orderDirty = false;
    for (Nodes* list : { &children, &inner })
        if (!std::ranges::is_sorted(*list, before))
            std::ranges::sort(*list, before);
}

Node* Node::getChildByName(std::string_view text) const
{
    for (const RefPtr<Node>& child : getChildren())
        if (child->name == text)
            return child;
    return nullptr;
}

Node* Node::getChildByTag(int number) const
{
    for (const RefPtr<Node>& child : getChildren())
        if (child->tag == number)
            return child;
    return nullptr;
}

bool Node::isInside(const Node* ancestor) const
{
    const Node* node = this;
    while (node && node != ancestor)
        node = node->parent;
    return node != nullptr;
}

// Only the node that is found gets the mark, not those passed on the way. Inner parts are not
// searched.
Node* Node::findByName(std::string_view text)
{
    if (name == text) {
        setMark(kLookedUp);
        return this;
    }
    for (const RefPtr<Node>& child : getChildren())
        if (Node* found = child->findByName(text))
            return found;
    return nullptr;
}

void Node::moveInOrder(int z)
{
    localZ = z;
    // A fresh number even for the same z: of two siblings at z 1 with arrivals 4 and 7, setting
    // the first to 1 again draws it after the second.
    arrival = nextArrival();
    if (!parent)
        return;
    parent->orderDirty = true;
    parent->markChanged();
}

void Node::setLocalZOrder(int z) { moveInOrder(z); }

// --- place and look

void Node::markChanged()
{
    // Who was told already has told those above. What happens in a hidden node is no change to these.
    for (Node* node = this; node && node->changedAt != Drawn::lists; node = node->visible ? node->parent : nullptr) {
        // Stamped before the clipping node is told, so that a walk that comes back here ends.
        node->changedAt = Drawn::lists;
        if (node->masked)
            node->masked->markChanged();
    }
}

/// Its own part in the frame may move with it: only those above are asked again.
void Node::markMoved()
{
    // Set for hidden nodes too, since conversions still ask for their transform. The frame need
    // not hear of it: setVisible() reports the node when it appears.
    transformDirty = true;
    if (!visible)
        return;
    (parent ? parent : this)->markChanged();
    if (masked)
        masked->markChanged();
}

void Node::setPosition(Vec2 value)
{
    // NaN differs even from itself, so it passes the comparison and is caught by the finite check.
    // Let through, it would spread into the transforms of the whole subtree.
    if (value == position || (!isFinite(value) && !refuse(*this, "position", value)))
        return;
    position = value;
    markMoved();
}

void Node::setAnchorPoint(Vec2 ratio)
{
    if (ratio == anchor || (!isFinite(ratio) && !refuse(*this, "anchor", ratio)))
        return;
    anchor = ratio;
    markMoved();
}

void Node::setContentSize(Size size)
{
    const Vec2 extent { size.width, size.height };
    if (size == contentSize || (!isFinite(extent) && !refuse(*this, "size", extent)))
        return;
    contentSize = size;
    // The pivot is a share of the size, so a new size shifts the content rectangle around the
    // position.
    transformDirty = true;
    markChanged();
}

void Node::setScale(float x, float y)
{
    if ((x == scaleX && y == scaleY) || (!isFinite({ x, y }) && !refuse(*this, "scale", { x, y })))
        return;
    scaleX = x;
    scaleY = y;
    markMoved();
}

void Node::setRotation(float degrees)
{
    if (degrees == rotation || (!std::isfinite(degrees) && !refuse(*this, "rotation", { degrees, 0 })))
        return;
    rotation = degrees;
    markMoved();
}

void Node::setVisible(bool value)
{
    if (visible == value)
        return;
    visible = value;
    markChanged();
    // The walk in markChanged() does not get this far in two cases: it ends at a node that has
    // just been hidden, and it does not start at one that was stamped in this frame while hidden.
    for (Node* node : { parent, masked })
        if (node)
            node->markChanged();
}

bool Node::isVisibleInTree() const
{
    const Node* node = this;
    while (node && node->visible)
        node = node->parent;
    return !node;
}

void Node::setOpacity(int value)
{
    opacity = std::clamp(value, 0, 255);
    updateShownColor();
}

void Node::setColor(Color value)
{
    color = value;
    updateShownColor();
}

void Node::setCascadeOpacityEnabled(bool cascade)
{
    if (cascadeOpacity == cascade)
        return;
    cascadeOpacity = cascade;
    // The flag concerns only what lies below; the node's own shown colour stays.
    updateShownColorBelow();
}

void Node::setCascadeColorEnabled(bool cascade)
{
    if (cascadeColor == cascade)
        return;
    cascadeColor = cascade;
    updateShownColorBelow();
}

// Rounds to the nearest value, and 255 leaves the other factor as it is. 128 times 129 is 64.75 of
// 255 and gives 65.
static uint8_t multiply(int left, int right) { return static_cast<uint8_t>((left * right + 127) / 255); }

void Node::updateShownColor()
{
    Color shown = color;
    shown.a = static_cast<uint8_t>(opacity);
    // Inner parts always follow their parent, other children only where it cascades. The parent's
    // shown colour has to be up to date first, so changes run from the top down. Opacity 128 below
    // a shown 128 gives 64.
    if (parent && (isInner || parent->cascadeColor)) {
        shown.r = multiply(shown.r, parent->shownColor.r);
        shown.g = multiply(shown.g, parent->shownColor.g);
        shown.b = multiply(shown.b, parent->shownColor.b);
    }
    if (parent && (isInner || parent->cascadeOpacity))
        shown.a = multiply(shown.a, parent->shownColor.a);
    // What lies below depends on nothing but this result, so an equal one ends the walk.
    if (shown == shownColor)
        return;
    shownColor = shown;
    markChanged();
    updateShownColorBelow();
}

void Node::updateShownColorBelow()
{
    for (const RefPtr<Node>& part : inner)
        part->updateShownColor();
    for (const RefPtr<Node>& child : children)
        child->updateShownColor();
}

// --- conversions

const Transform& Node::getTransformToParent() const
{
    if (!transformDirty)
        return toParent;
    transformDirty = false;
    Transform result { scaleX, 0, 0, scaleY, position.x, position.y };
    if (rotation != 0) {
        // Negative because degrees run clockwise while y points up: at 90 the sine is -1, and the
        // x axis turns to point down.
        const float angle = -rotation * std::numbers::pi_v<float> / 180;
        const float cosine = std::cos(angle);
        const float sine = std::sin(angle);
        result = { cosine * scaleX, sine * scaleX, -sine * scaleY, cosine * scaleY, position.x, position.y };
    }
    // Shifts the origin so that the anchor lands on the position. Size 100 by 50, anchor 0.5,
    // scale 2 and position 300, 200 give a pivot of 50, 25 and an origin of 200, 150.
    const Vec2 pivot { anchor.x * contentSize.width, anchor.y * contentSize.height };
    result.tx -= result.a * pivot.x + result.c * pivot.y;
    result.ty -= result.b * pivot.x + result.d * pivot.y;
    toParent = result;
    return toParent;
}

Transform Node::getTransformToWorld() const
{
    Transform result = getTransformToParent();
    // Each ancestor is multiplied from the left, so the node's own transform applies first. The
    // product is not cached; a call costs one step per ancestor.
    for (const Node* node = parent; node; node = node->parent)
        result = node->getTransformToParent() * result;
    return result;
}

Vec2 Node::toWorldSpace(Vec2 point) const { return getTransformToWorld().apply(point); }
Vec2 Node::toNodeSpace(Vec2 point) const { return getTransformToWorld().inverted().apply(point); }
Rect Node::getBoundingBox() const { return getTransformToParent().apply(Rect({}, contentSize)); }

// --- time

Action* Node::runAction(Action* action)
{
    if (action)
        Director::getInstance()->getActionManager()->add(action, this);
    return action;
}

void Node::stopAction(Action* action)
{
    // The target check keeps this node from stopping an action that runs on another one.
    if (action && actions && action->getTarget() == this)
        Director::getInstance()->getActionManager()->remove(action);
}

void Node::stopActionByTag(int number)
{
    if (actions)
        Director::getInstance()->getActionManager()->removeByTag(this, number);
}

void Node::stopAllActions()
{
    if (actions)
        Director::getInstance()->getActionManager()->removeAll(this);
}

Action* Node::getActionByTag(int number) const
{
    return actions ? Director::getInstance()->getActionManager()->getByTag(this, number) : nullptr;
}

int Node::countActions() const { return actions ? Director::getInstance()->getActionManager()->count(this) : 0; }

void Node::scheduleUpdate(int priority)
{
    // The callback holds a bare pointer to this node; unscheduleAll() in the destructor has to
    // remove it in time.
    Director::getInstance()->getScheduler()->scheduleUpdate(this, [this](float dt) { update(dt); }, priority);
}

void Node::unscheduleUpdate()
{
    if (hasTimers)
        Director::getInstance()->getScheduler()->unscheduleUpdate(this);
}

void Node::schedule(std::function<void(float)> callback, float interval, std::string_view key)
{
    Director::getInstance()->getScheduler()->schedule(std::move(callback), this, interval, key);
}

void Node::scheduleOnce(std::function<void(float)> callback, float delay, std::string_view key)
{
    Director::getInstance()->getScheduler()->scheduleOnce(std::move(callback), this, delay, key);
}

void Node::unschedule(std::string_view key)
{
    if (hasTimers)
        Director::getInstance()->getScheduler()->unschedule(this, key);
}

void Node::pause()
{
    paused = true;
    startOrStopClocks();
}

void Node::resume()
{
    paused = false;
    startOrStopClocks();
}

void Node::startOrStopClocks()
{
    // Clocks run only in the scene and unpaused, so a pause() before entering still holds after
    // onEnter().
    const bool stands = !running || paused;
    if (actions)
        Director::getInstance()->getActionManager()->setPaused(this, stands);
    if (!hasTimers)
        return;
    if (stands)
        Director::getInstance()->getScheduler()->pauseTarget(this);
    else
        Director::getInstance()->getScheduler()->resumeTarget(this);
}

void Node::onEnter()
{
    if (running)
        return;
    // Set before the walk: a child added by a callback meanwhile then enters through attach(), and
    // the walk skips nodes that already run. The walk also checks this flag, as a callback may
    // take this node out again.
    running = true;
    startOrStopClocks();
    forEachBelow([this](Node* node) {
        if (running && !node->running)
            node->onEnter();
    });
}

void Node::onExit()
{
    if (!running)
        return;
    running = false;
    // A pause ends with leaving, yet the clocks stand still because running is false already. On
    // the next entry they start.
    paused = false;
    startOrStopClocks();
    forEachBelow([this](Node* node) {
        if (!running && node->running)
            node->onExit();
    });
}

void Node::cleanup()
{
    if (actions)
        Director::getInstance()->getActionManager()->removeAll(this);
    if (hasTimers)
        Director::getInstance()->getScheduler()->unscheduleAll(this);
    if (!children.empty() || !inner.empty())
        forEachBelow([](Node* node) { node->cleanup(); });
}

// --- drawing

void Node::visit(Renderer& renderer, const Transform& parentToWorld)
{
    if (!visible)
        return;
    const Transform toWorld = parentToWorld * getTransformToParent();
    if (children.empty() && inner.empty())
        draw(renderer, toWorld);
    else
        visitInOrder(renderer, toWorld);
}

void Node::visitInOrder(Renderer& renderer, const Transform& toWorld)
{
    // Works on the lists themselves, not on the virtual getChildren(), which a subclass may point
    // elsewhere.
    if (orderDirty)
        sortChildren();
    for (const Nodes* list : { &inner, &children })
        for (const RefPtr<Node>& node : *list)
            __builtin_prefetch(&node->localZ); // a walk over a large tree mostly waits for memory
    // Drawing may lay out a list, which changes the children: read them anew at each step, and hold the one at work.
    const auto visitOne = [&](const Nodes& list, size_t index) {
        if (!list[index]->visible)
            return;
        const RefPtr<Node> node(list[index].get());
        renderer.draw(*node, toWorld);
    };
    // Both positions outlive the first visitBelow(), so the second goes on where it stopped. Parts
    // at z -1 and 0 with children at -1, 0 and 2 give: part -1, child -1, the node itself, part 0,
    // child 0, child 2.
    size_t part = 0;
    size_t child = 0;
    const auto visitBelow = [&](int64_t z) {
        while (true) {
            const Node* const nextPart = part < inner.size() ? inner[part].get() : nullptr;
            const Node* const nextChild = child < children.size() ? children[child].get() : nullptr;
            // Parts of a widget lie below its children of the same z.
            if (nextPart && nextPart->localZ < z && (!nextChild || nextPart->localZ <= nextChild->localZ))
                visitOne(inner, part++);
            else if (nextChild && nextChild->localZ < z)
                visitOne(children, child++);
            else
                return;
        }
    };
    visitBelow(0);
    draw(renderer, toWorld);
    // The bound is wider than int, so even a node with the greatest possible z is drawn.
    visitBelow(INT64_MAX);
}

void Node::visitUnder(Renderer& renderer, const Transform& parentToWorld)
{
    // Sets the flag directly, as setVisible() would report a change in the middle of drawing.
    // Hidden nodes further down stay hidden.
    const bool before = std::exchange(visible, true);
    visit(renderer, parentToWorld);
    visible = before;
}

void Node::visitAlone(Renderer& renderer, const Transform& toTarget)
{
    // Without a parent the colours no longer cascade from above, and markChanged() cannot climb
    // past this node. The parent has to be back before the second updateShownColor(), which
    // restores the colours of the subtree.
    Node* const before = std::exchange(parent, nullptr);
    updateShownColor();
    visitUnder(renderer, toTarget);
    parent = before;
    updateShownColor();
    if (parent) // the colours may have changed unheard
        parent->markChanged();
}

// --- scene

Scene* Scene::create() { return make<Scene>(); }

bool Scene::init()
{
    // Read once, here; nothing in this class follows a later change of the window size.
    setContentSize(Director::getInstance()->getWindowSize());
    return true;
}

TextObject* TextObject::create(std::string text)
{
    auto* object = new TextObject;
    object->value = std::move(text);
    // The caller gets no reference of its own; setUserObject() keeps the object by holding it in a
    // RefPtr.
    object->autorelease();
    return object;
}

} // namespace engine
