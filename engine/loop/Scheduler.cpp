#include "engine/loop/Scheduler.h"

#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

/// What updates and keyed timers share. Both are freed only between walks, so that a callback may end itself.
struct Scheduled {
    WeakPtr<Ref> target;
    const Ref* address; // compares quickly; a dead target's may be taken by a new object
    std::function<void(float)> callback;
    bool paused = false;
    bool removed = false;

    explicit Scheduled(Ref* object, std::function<void(float)> function)
        : target(object)
        , address(object)
        , callback(std::move(function))
    {
    }
};

struct Update : Scheduled {
    using Scheduled::Scheduled;
    int priority = 0;
};

struct Timer : Scheduled {
    using Scheduled::Scheduled;
    std::string key;
    float interval = 0;
    float wait = 0; // until the next call
    float sinceLastCall = 0;
    unsigned startFrame = 0; // its length was spent before the timer began
    int times = kForever;
};

template <class T> using Entries = std::vector<std::unique_ptr<T>>;

/// Work for the main thread. It is there as long as any thread is.
struct MainThreadQueue {
    std::mutex mutex;
    std::vector<std::function<void()>> work; // guarded by the mutex
};
static MainThreadQueue& mainThreadQueue()
{
    static auto& queue = *new MainThreadQueue;
    return queue;
}

struct Scheduler::Data {
    Entries<Update> updates; // by priority, then age
    Entries<Timer> timers;
    int walks = 0;
    bool untidy = false;
    float timeScale = 1;
    std::vector<std::function<void()>> atWork; // from the main thread's queue

    template <class T> void remove(T& entry)
    {
        entry.removed = true;
        untidy = true;
    }
    template <class T> static void moveOut(Entries<T>& entries, Entries<T>& dropped)
    {
        std::erase_if(entries, [&](std::unique_ptr<T>& entry) {
            const bool removed = entry->removed;
            if (removed)
                dropped.push_back(std::move(entry));
            return removed;
        });
    }
    void tidy()
    {
        while (walks == 0 && untidy) {
            untidy = false;
            // What the callbacks hold may die here, and change the lists again.
            Entries<Update> oldUpdates;
            Entries<Timer> oldTimers;
            moveOut(updates, oldUpdates);
            moveOut(timers, oldTimers);
        }
    }
    template <class T, class Function> void forEachOf(const Ref* target, Entries<T>& entries, Function function)
    {
        for (const std::unique_ptr<T>& entry : entries)
            if (entry->address == target && !entry->removed)
                function(*entry);
    }
};

Scheduler::Scheduler()
    : data(std::make_unique<Data>())
{
}

Scheduler::~Scheduler() { clear(); }

/// A node's time stands still outside the scene, whoever asked for the call.
bool Scheduler::standsStill(Ref* target)
{
    auto* node = dynamic_cast<Node*>(target);
    if (!node)
        return false;
    node->hasTimers = true;
    return !node->running || node->paused;
}

void Scheduler::scheduleUpdate(Ref* target, std::function<void(float)> update, int priority)
{
    if (!target || !update)
        return;
    unscheduleUpdate(target);
    auto entry = std::make_unique<Update>(target, std::move(update));
    entry->priority = priority;
    entry->paused = standsStill(target);
    if (data->walks == 0) {
        data->updates.insert(
            std::ranges::upper_bound(data->updates, priority, {}, &Update::priority), std::move(entry));
        return;
    }
    // The walk under way goes by index: sorted after it.
    data->updates.push_back(std::move(entry));
    data->untidy = true;
}

void Scheduler::unscheduleUpdate(Ref* target)
{
    data->forEachOf(target, data->updates, [this](Update& update) { data->remove(update); });
    data->tidy();
}

void Scheduler::schedule(
    std::function<void(float)> callback, Ref* target, float interval, std::string_view key, int times, float delay)
{
    if (!target || !callback || times == 0)
        return;
    unschedule(target, key);
    auto timer = std::make_unique<Timer>(target, std::move(callback));
    timer->key = key;
    timer->interval = std::isfinite(interval) ? std::max(interval, 0.f) : 0;
    timer->wait = std::isfinite(delay) && delay > 0 ? delay : timer->interval;
    timer->times = times;
    timer->paused = standsStill(target);
    timer->startFrame = Director::getInstance()->getTotalFrames();
    data->timers.push_back(std::move(timer));
}

void Scheduler::scheduleOnce(std::function<void(float)> callback, Ref* target, float delay, std::string_view key)
{
    schedule(std::move(callback), target, delay, key, 1);
}

void Scheduler::unschedule(Ref* target, std::string_view key)
{
    data->forEachOf(target, data->timers, [&](Timer& timer) {
        if (timer.key == key)
            data->remove(timer);
    });
    data->tidy();
}

void Scheduler::unscheduleAll(Ref* target)
{
    data->forEachOf(target, data->updates, [this](Update& update) { data->remove(update); });
    data->forEachOf(target, data->timers, [this](Timer& timer) { data->remove(timer); });
    data->tidy();
}

void Scheduler::setPaused(Ref* target, bool paused)
{
    data->forEachOf(target, data->updates, [=](Update& update) { update.paused = paused; });
    const unsigned frame = Director::getInstance()->getTotalFrames();
    data->forEachOf(target, data->timers, [=](Timer& timer) {
        if (timer.paused && !paused)
            timer.startFrame = frame;
        timer.paused = paused;
    });
}

void Scheduler::pauseTarget(Ref* target) { setPaused(target, true); }
void Scheduler::resumeTarget(Ref* target) { setPaused(target, false); }

void Scheduler::setTimeScale(float scale) { data->timeScale = std::isfinite(scale) ? std::max(scale, 0.f) : 1; }
float Scheduler::getTimeScale() const { return data->timeScale; }

void Scheduler::performOnMainThread(std::function<void()> work)
{
    if (!work)
        return;
    MainThreadQueue& queue = mainThreadQueue();
    const std::scoped_lock lock(queue.mutex);
    queue.work.push_back(std::move(work));
}

void Scheduler::runMainThreadQueue()
{
    // What the work itself adds comes in a later frame.
    std::vector<std::function<void()>> work = std::move(data->atWork);
    {
        MainThreadQueue& queue = mainThreadQueue();
        const std::scoped_lock lock(queue.mutex);
        work.swap(queue.work);
    }
    for (std::function<void()>& each : work) {
        each();
        each = nullptr; // gives its references back here, on the main thread
    }
    work.clear();
    data->atWork = std::move(work); // its memory serves the next frame
}

/// Whether the timer calls now. Moves its clock on.
static bool isDue(Timer& timer, float dt)
{
    // An interval of one frame calls in every frame, however unevenly these come.
    constexpr float kTolerance = 0.001f;
    const float pace = Director::getInstance()->getAnimationInterval();
    const bool isEveryFrame = std::abs(timer.interval - dt) <= kTolerance
        || (std::abs(timer.interval - pace) <= kTolerance && dt > pace / 2);
    const bool isDelayed = timer.wait > timer.interval + kTolerance;
    timer.sinceLastCall += dt;
    timer.wait -= dt;
    if (isEveryFrame && !isDelayed) {
        timer.wait = timer.interval;
        return true;
    }
    if (timer.wait > 1e-5f)
        return false;
    // Missed calls are dropped, the rhythm is kept.
    timer.wait = timer.interval > 0 ? timer.interval + std::fmod(timer.wait, timer.interval) : 0;
    return true;
}

void Scheduler::tick(float dt)
{
    dt *= data->timeScale;
    ++data->walks;
    const size_t updates = data->updates.size(); // later ones wait for the next walk
    for (size_t i = 0; i < updates; ++i) {
        Update& update = *data->updates[i];
        if (update.removed || update.paused)
            continue;
        if (const RefPtr<Ref> keptAlive = update.target.get())
            update.callback(dt);
        else
            data->remove(update);
    }
    const size_t timers = data->timers.size();
    const unsigned frame = Director::getInstance()->getTotalFrames();
    for (size_t i = 0; i < timers; ++i) {
        Timer& timer = *data->timers[i];
        if (timer.removed || timer.paused)
            continue;
        const RefPtr<Ref> keptAlive = timer.target.get();
        if (!keptAlive) {
            data->remove(timer);
            continue;
        }
        if (!isDue(timer, timer.startFrame == frame ? 0 : dt))
            continue;
        const float passed = std::exchange(timer.sinceLastCall, 0.f);
        if (timer.times != kForever && --timer.times == 0)
            data->remove(timer); // before the call, which may schedule the same key again
        timer.callback(passed);
    }
    --data->walks;
    if (data->untidy && data->walks == 0 && !std::ranges::is_sorted(data->updates, {}, &Update::priority))
        std::ranges::stable_sort(data->updates, {}, &Update::priority);
    data->tidy();
}

void Scheduler::clear()
{
    for (const std::unique_ptr<Update>& update : data->updates)
        data->remove(*update);
    for (const std::unique_ptr<Timer>& timer : data->timers)
        data->remove(*timer);
    data->tidy();
    std::vector<std::function<void()>> dropped;
    MainThreadQueue& queue = mainThreadQueue();
    const std::scoped_lock lock(queue.mutex);
    dropped.swap(queue.work);
}

} // namespace engine
