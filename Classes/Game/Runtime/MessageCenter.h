#pragma once

#include "Game/Runtime/Message.h"
#include "engine/base/Ref.h"

#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

/// One subscription. It does not keep its target alive.
class MessageObserver {
public:
    using Handler = std::function<void(const void* data)>;

    MessageObserver(engine::Ref* subscriber, Handler function, int messageType);
    engine::Ref* getTarget() const { return target; }
    const Handler& getHandler() const { return *handler; }
    int getType() const { return type; }
    void performHandler(const void* data) const;

private:
    engine::WeakPtr<engine::Ref> target;
    std::shared_ptr<const Handler> handler; // each post copies the observers
    int type;
};

/// Makes a message's handler of a function that takes nothing, `const Payload&` or `const Payload*`. The second is not
/// called for a post without a record. Of an object of the game, such as a hero, a function may take `Payload*`.
template <class Payload, class Function> MessageObserver::Handler hearing(Function function)
{
    static_assert(!std::is_void_v<Payload> || std::is_invocable_v<const Function&>,
        "the message brings no record, or the messages of the list bring several");
    if constexpr (std::is_void_v<Payload> || std::is_invocable_v<const Function&>)
        return [function](const void*) { function(); };
    else if constexpr (std::is_invocable_v<const Function&, const Payload&>)
        return [function](const void* data) {
            if (data)
                function(*static_cast<const Payload*>(data));
        };
    else {
        static_assert(std::is_invocable_v<const Function&, Payload*>, "the message brings another record");
        return [function](const void* data) { function(const_cast<Payload*>(static_cast<const Payload*>(data))); };
    }
}

/// The notifications inside the client: a post calls every observer of its number at once, on the main thread.
/// Whoever subscribes calls removeAllObservers(this) when it is hidden, closed or destroyed.
class MessageCenter : public engine::Ref {
public:
    static MessageCenter* sharedMessageCenter();
    static void purgeMessageCenter();

    /// The first handler of a target and a type stays; another one for the same pair is ignored.
    template <class Target, class Owner, class Method, class Payload>
    void addObserver(Target* target, Method Owner::* handler, Message<Payload> message)
    {
        addObserver(target, hearing<Payload>(std::bind_front(handler, target)), message.number);
    }
    void addObserver(engine::Ref* target, MessageObserver::Handler handler, int type);
    bool observerExisted(const engine::Ref* target, int type) const;
    void removeObserver(const engine::Ref* target, int type);
    void removeAllObservers(const engine::Ref* target);
    void removeObserversIf(const std::function<bool(const engine::Ref* target)>& isMeant);
    /// `data` is valid during the call only; what it points to belongs to the message.
    void postMessage(int type, const void* data = nullptr);
    void dumpAllObservers() { }
    int countObservers() const; // whose target lives
    /// Hears of every post before its observers do; tests record them. Null takes it back.
    void setPostObserver(std::function<void(int type, const void* data)> observer)
    {
        postObserver = std::move(observer);
    }

private:
    using Observers = std::vector<MessageObserver>;

    std::unordered_map<int, Observers> observersByType; // in the order of subscription
    std::function<void(int, const void*)> postObserver;
};
