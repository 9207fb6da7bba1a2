/*
 * Delivers touches, keys, mouse input and named events to the listeners registered for them. A
 * dispatch call has inOrder sort the enabled listeners of one list into a fresh vector and runs
 * the callbacks from that, so callbacks may add and remove listeners meanwhile; canHear then
 * passes over those that have gone since. A touch is sorted only once: begin collects the
 * listeners that accept the new finger, and follow brings its moves and its end to these alone.
 * The finger stays in the shared data until its end has been told.
 */
#include "engine/input/EventDispatcher.h"

#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <unordered_map>

namespace engine {

CustomListener* CustomListener::create(std::string_view name, std::function<void(void*)> callback)
{
    auto* listener = make<CustomListener>();
    // The name picks the list in listOf, for adding as well as for removing, so it must not change
    // while the listener is registered.
    listener->eventName = name;
    listener->onEvent = std::move(callback);
    return listener;
}

/// One stay of a listener in the dispatcher. Added again later, it is another one.
struct Registration final : Ref {
    RefPtr<EventListener> listener;
    // Not owned: removeListeners has to run before the node dies, or inOrder climbs from a
    // dangling pointer.
    Node* node = nullptr; // null: fixed priority
    int priority = 0;
    // Set when the registration leaves its list. Sorted copies and a finger's followers may still
    // hold it, and canHear reads it there.
    bool removed = false;
};
using Registrations = std::vector<RefPtr<Registration>>;

/// A finger that is down, and who follows it.
struct Finger final : Ref {
    explicit Finger(Touch* started)
        : touch(started)
    {
    }
    RefPtr<Touch> touch;
    Registrations followers; // topmost first
    bool lifted = false;
};

struct EventDispatcher::Data {
    Registrations touches, keys, mouse;
    std::unordered_map<std::string, Registrations> custom;
    std::vector<RefPtr<Finger>> fingers;

    // Whatever is no custom, key or mouse listener lands among the touches and is cast to
    // TouchListener later, so a new kind needs its own case here.
    Registrations& listOf(const EventListener& listener)
    {
        if (const auto* named = dynamic_cast<const CustomListener*>(&listener))
            return custom[named->eventName];
        if (dynamic_cast<const KeyListener*>(&listener))
            return keys;
        return dynamic_cast<const MouseListener*>(&listener) ? mouse : touches;
    }

    Finger* find(int id)
    {
        const auto found
            = std::ranges::find_if(fingers, [id](const Finger* finger) { return finger->touch->getId() == id; });
        return found == fingers.end() ? nullptr : found->get();
    }

    template <class Condition> static void removeIf(Registrations& list, Condition condition)
    {
        Registrations dropped; // closures may free nodes, which come back here
        std::erase_if(list, [&](RefPtr<Registration>& each) {
            const bool goes = condition(*each);
            if (goes) {
                each->removed = true;
                dropped.push_back(std::move(each));
            }
            return goes;
        });
    }
    template <class Condition> void removeEverywhereIf(Condition condition)
    {
        for (Registrations* list : { &touches, &keys, &mouse })
            removeIf(*list, condition);
        for (auto& [name, list] : custom)
            removeIf(list, condition);
    }
};

EventDispatcher::EventDispatcher()
    : data(std::make_unique<Data>())
{
}

EventDispatcher::~EventDispatcher() { clear(); }

void EventDispatcher::clear()
{
    data->removeEverywhereIf([](const Registration& each) {
        if (each.node)
            each.node->hasListeners = false;
        return true;
    });
    data->fingers.clear();
}

void EventDispatcher::addListener(EventListener* listener, Node* node)
{
    if (!listener || !node)
        return;
    // Removing an earlier registration may release the last reference to the listener.
    const RefPtr<EventListener> keptAlive = listener;
    // A listener has one registration at most: adding it again replaces node and priority and puts
    // it behind its equals.
    removeListener(listener);
    // removeListener leaves this set, which costs removeListeners no more than a search that finds
    // nothing.
    node->hasListeners = true;
    auto* entry = new Registration;
    entry->listener = listener;
    entry->node = node;
    data->listOf(*listener).emplace_back(entry);
    entry->release();
}

void EventDispatcher::addListener(EventListener* listener, int priority)
{
    if (!listener)
        return;
    const RefPtr<EventListener> keptAlive = listener;
    removeListener(listener);
    auto* entry = new Registration;
    entry->listener = listener;
    entry->priority = priority;
    data->listOf(*listener).emplace_back(entry);
    entry->release();
}

void EventDispatcher::removeListener(EventListener* listener)
{
    if (listener)
        Data::removeIf(data->listOf(*listener), [=](const Registration& each) { return each.listener == listener; });
}

void EventDispatcher::removeListeners(Node* node)
{
    if (!node || !node->hasListeners)
        return;
    node->hasListeners = false;
    data->removeEverywhereIf([=](const Registration& each) { return each.node == node; });
}

// --- who hears first

/// Where a node stands in the draw order: one key for every step down from the root, compared one after the other.
struct EventDispatcher::Order {
    struct Step {
        int z;
        int isChild; // parts of a widget lie below its children of the same z
        uint64_t arrival;
        // Compares in the order of the fields: z first, then isChild, then arrival, so moving a
        // field changes who counts as topmost.
        auto operator<=>(const Step&) const = default;
    };
    struct Place {
        Registration* registration;
        size_t first, last; // of its steps
    };
    std::vector<Step> steps;
    std::vector<Place> places;

    /// False when the node is not below this scene, or must be visible and is not.
    bool add(Registration& registration, const Node* scene, bool visibleOnly)
    {
        const size_t first = steps.size();
        // The node's own picture: above its children below z 0, under the others.
        steps.push_back({ 0, 0, 0 });
        const Node* node = registration.node;
        for (; node != scene && node; node = node->parent) {
            if (visibleOnly && !node->visible)
                break;
            steps.push_back({ node->localZ, node->isInner ? 0 : 1, node->arrival });
        }
        // The loop stops at a hidden node, at the top of a foreign tree or at the scene, whose own
        // visibility it has not looked at. A node that fails gives its steps back.
        if (!scene || node != scene || (visibleOnly && !node->visible)) {
            steps.resize(first);
            return false;
        }
        // Collected from the node upwards, but compared from the root. A child of the scene with z
        // 2 has (2, 1, arrival), (0, 0, 0); its own child with z -1 has (2, 1, arrival), (-1, 1,
        // arrival), (0, 0, 0). They differ first at the second step, where -1 is less than 0, so
        // the parent is heard first.
        std::reverse(steps.begin() + static_cast<std::ptrdiff_t>(first), steps.end());
        places.push_back({ &registration, first, steps.size() });
        return true;
    }

    bool isAbove(const Place& left, const Place& right) const
    {
        const auto at = [this](size_t index) { return steps.begin() + static_cast<std::ptrdiff_t>(index); };
        // Right and left are swapped so that the greater key sorts to the front. Two listeners of
        // one node are equal and keep the order in which they were added.
        return std::lexicographical_compare(at(right.first), at(right.last), at(left.first), at(left.last));
    }
};

Registrations EventDispatcher::inOrder(const Registrations& list, bool visibleOnly) const
{
    Registrations result;
    const Node* const scene = Director::getInstance()->getRunningScene();
    Order order;
    for (const RefPtr<Registration>& each : list) {
        // Being enabled counts only now: a listener that an earlier callback disables still hears
        // the event in progress.
        if (!each->listener->isEnabled())
            continue;
        if (each->node)
            order.add(*each, scene, visibleOnly);
        else
            result.push_back(each);
    }
    std::ranges::stable_sort(result, {}, &Registration::priority);
    std::ranges::stable_sort(order.places,
        [&order](const Order::Place& left, const Order::Place& right) { return order.isAbove(left, right); });
    Registrations scenes;
    scenes.reserve(order.places.size());
    for (const Order::Place& place : order.places)
        scenes.emplace_back(place.registration);
    // Priorities -5, 0 and 3 give -5, then the scene's listeners, then 0 and 3.
    const auto afterScene = std::ranges::find_if(result, [](const Registration* each) { return each->priority >= 0; });
    result.insert(afterScene, scenes.begin(), scenes.end());
    return result;
}

/// Still there, whatever those before it did.
static bool canHear(const Registration& each) { return !each.removed && (!each.node || each.node->isRunning()); }

// --- touches

std::vector<Touch*> EventDispatcher::getTouches(bool withSimulated) const
{
    std::vector<Touch*> result;
    for (const Finger* finger : data->fingers)
        if (withSimulated || !finger->touch->isSimulated())
            result.push_back(finger->touch);
    return result;
}

void EventDispatcher::dispatchTouch(TouchPhase phase, int id, Vec2 point, bool simulated)
{
    RefPtr<Finger> finger = data->find(id);
    if (phase != TouchPhase::Began) {
        if (finger && !finger->lifted)
            follow(*finger, phase, point);
        return;
    }
    if (finger) // its end got lost
        follow(*finger, TouchPhase::Cancelled, finger->touch->getLocation());
    auto* touch = new Touch(id, point, simulated);
    finger = new Finger(touch);
    finger->release();
    touch->release();
    // Listed before the callbacks run, so that getTouches already shows them the new finger.
    data->fingers.push_back(finger);
    settleOthers(touch);
    begin(*finger);
}

/// One finger changes at a time, so the others have not moved since the last event.
void EventDispatcher::settleOthers(const Touch* changed)
{
    // Moving a touch to where it is makes its previous location the current one, so its delta
    // falls to zero. After a move from x 10 to 14 it would otherwise report 4 again on another
    // finger's event.
    for (const Finger* finger : data->fingers)
        if (finger->touch != changed)
            finger->touch->moveTo(finger->touch->getLocation());
}

// The callbacks below are copied before they run: they may replace themselves.

void EventDispatcher::begin(Finger& finger)
{
    Touch* const touch = finger.touch;
    for (const RefPtr<Registration>& each : inOrder(data->touches, true)) {
        if (finger.lifted)
            return;
        // Visibility is asked again, since an earlier callback may have hidden the node after the
        // sorting.
        if (!canHear(*each) || (each->node && !each->node->isVisibleInTree()))
            continue;
        const RefPtr<Node> nodeAlive = each->node;
        const auto* listener = static_cast<TouchListener*>(each->listener.get());
        const auto callback = listener->onBegan;
        if (!callback || !callback(touch))
            continue;
        finger.followers.push_back(each);
        // Ends the round for everything later in the order, which for a scene listener includes
        // those with a priority of 0 or more.
        if (listener->swallowTouches)
            return;
    }
}

void EventDispatcher::follow(Finger& finger, TouchPhase phase, Vec2 point)
{
    const RefPtr<Finger> keptAlive = &finger;
    Touch* const touch = finger.touch;
    settleOthers(touch);
    touch->moveTo(point);
    // Set before the callbacks, so that a nested move or end for the same id is dropped in
    // dispatchTouch.
    finger.lifted = phase != TouchPhase::Moved;
    const Registrations followers = finger.followers;
    for (const RefPtr<Registration>& each : followers) {
        // A finger that a callback lifted has told everybody already.
        if (phase == TouchPhase::Moved && finger.lifted)
            break;
        // Visibility is not asked here: a node hidden during the touch still hears its end.
        if (!canHear(*each))
            continue;
        const RefPtr<Node> nodeAlive = each->node;
        const auto* listener = static_cast<TouchListener*>(each->listener.get());
        if (const auto callback = phase == TouchPhase::Moved ? listener->onMoved
                : phase == TouchPhase::Ended                 ? listener->onEnded
                                                             : listener->onCancelled)
            callback(touch);
    }
    // Until here the finger counts as one of the current touches.
    if (finger.lifted)
        std::erase(data->fingers, RefPtr<Finger>(&finger));
}

// --- the rest

void EventDispatcher::dispatchKey(int code, bool pressed)
{
    for (const RefPtr<Registration>& each : inOrder(data->keys, true)) {
        if (!canHear(*each))
            continue;
        const auto* listener = static_cast<KeyListener*>(each->listener.get());
        if (const auto callback = pressed ? listener->onPressed : listener->onReleased)
            callback(code);
    }
}

void EventDispatcher::dispatchMouseButton(int button, Vec2 point)
{
    for (const RefPtr<Registration>& each : inOrder(data->mouse, true))
        if (canHear(*each))
            if (const auto callback = static_cast<MouseListener*>(each->listener.get())->onButtonDown)
                callback(button, point);
}

void EventDispatcher::dispatchMouseScroll(float amount)
{
    for (const RefPtr<Registration>& each : inOrder(data->mouse, true))
        if (canHear(*each))
            if (const auto callback = static_cast<MouseListener*>(each->listener.get())->onScroll)
                callback(amount);
}

void EventDispatcher::dispatchCustom(std::string_view name, void* userData)
{
    const auto found = data->custom.find(std::string(name));
    if (found == data->custom.end())
        return;
    // Hidden nodes are let in, but they must still lie below the running scene.
    for (const RefPtr<Registration>& each : inOrder(found->second, false))
        if (canHear(*each))
            if (const auto callback = static_cast<CustomListener*>(each->listener.get())->onEvent)
                callback(userData);
}

} // namespace engine
