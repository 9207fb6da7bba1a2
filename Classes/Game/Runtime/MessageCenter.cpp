/*
 * Delivers posts inside the client to whoever subscribed to their number. Subscriptions sit in one
 * list per number and hold their targets weakly, so a dead target is skipped when a post arrives
 * and its entry is swept out at the next subscription to that number. Posting is synchronous and
 * tolerates handlers that change the lists, post again or purge the center.
 */
#include "Game/Runtime/MessageCenter.h"

#include <algorithm>

static engine::RefPtr<MessageCenter> instance;

static auto isOf(const engine::Ref* target)
{
    return [target](const MessageObserver& observer) { return observer.getTarget() == target; };
}

MessageObserver::MessageObserver(engine::Ref* subscriber, Handler function, int messageType)
    : target(subscriber)
    , handler(std::make_shared<const Handler>(std::move(function)))
    , type(messageType)
{
}

void MessageObserver::performHandler(const void* data) const
{
    if (target)
        (*handler)(data);
}

MessageCenter* MessageCenter::sharedMessageCenter()
{
    if (!instance) {
        instance = new MessageCenter;
        instance->release(); // the pointer above owns it now
    }
    return instance;
}

void MessageCenter::purgeMessageCenter() { instance = nullptr; }

void MessageCenter::addObserver(engine::Ref* target, MessageObserver::Handler handler, int type)
{
    if (!target)
        return;
    Observers& observers = observersByType[type];
    std::erase_if(observers, isOf(nullptr)); // died without removing themselves
    // A second handler for the same target and number is dropped here; to replace one, remove the
    // old one first.
    if (std::ranges::none_of(observers, isOf(target)))
        observers.emplace_back(target, std::move(handler), type);
}

bool MessageCenter::observerExisted(const engine::Ref* target, int type) const
{
    const auto found = observersByType.find(type);
    return target && found != observersByType.end() && std::ranges::any_of(found->second, isOf(target));
}

void MessageCenter::removeObserver(const engine::Ref* target, int type)
{
    if (const auto found = observersByType.find(type); found != observersByType.end())
        std::erase_if(found->second, isOf(target));
}

void MessageCenter::removeAllObservers(const engine::Ref* target)
{
    for (auto& [type, observers] : observersByType)
        std::erase_if(observers, isOf(target));
}

void MessageCenter::removeObserversIf(const std::function<bool(const engine::Ref*)>& isMeant)
{
    // `isMeant` can be handed null, for a target that has died but is still listed.
    for (auto& [type, observers] : observersByType)
        std::erase_if(observers, [&](const MessageObserver& observer) { return isMeant(observer.getTarget()); });
}

int MessageCenter::countObservers() const
{
    int count = 0;
    // The target pointer itself serves as the condition, so dead subscribers are not counted.
    for (const auto& [type, observers] : observersByType)
        count += static_cast<int>(std::ranges::count_if(observers, &MessageObserver::getTarget));
    return count;
}

void MessageCenter::postMessage(int type, const void* data)
{
    // This comes before the lookup, so posts that nobody subscribed to are heard as well.
    if (postObserver)
        postObserver(type, data);
    const auto found = observersByType.find(type);
    if (found == observersByType.end() || found->second.empty())
        return;
    // A handler may subscribe, unsubscribe and post: go through a copy, and ask the list again before each call.
    const engine::RefPtr<MessageCenter> keep = this;
    // Removal empties a list but leaves its key in the map, and an unordered_map keeps references
    // to its elements valid when it grows. So this reference survives whatever a handler
    // subscribes or removes.
    const Observers& live = found->second;
    if (live.size() == 1) { // what is posted in every frame needs no list on the heap
        // The copy keeps the handler alive if it unsubscribes itself while it runs.
        if (const MessageObserver only = live.front(); only.getTarget())
            only.performHandler(data);
        return;
    }
    // Whoever subscribes during the post is not in the snapshot and first hears the next one;
    // whoever is removed before its turn fails the check against `live`.
    const Observers snapshot = live;
    for (const MessageObserver& observer : snapshot) {
        const engine::Ref* target = observer.getTarget();
        if (target && std::ranges::any_of(live, isOf(target)))
            observer.performHandler(data);
    }
}
