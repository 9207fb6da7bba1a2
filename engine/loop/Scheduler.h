#pragma once

#include "engine/base/Ref.h"

#include <functional>
#include <memory>
#include <string_view>

namespace engine {

inline constexpr int kForever = -1;

/// Per-frame updates, keyed timers and the queue of the main thread.
class Scheduler {
public:
    Scheduler();
    ~Scheduler();

    /// Calls `update` in every frame until the target dies or unscheduleUpdate(). A second call replaces the first.
    void scheduleUpdate(Ref* target, std::function<void(float)> update, int priority = 0);
    void unscheduleUpdate(Ref* target);

    /// Calls back every `interval` seconds (0: every frame), at most once a frame, with the time since its last call.
    /// A live timer of the same target and key is replaced.
    void schedule(std::function<void(float)> callback, Ref* target, float interval, std::string_view key,
        int times = kForever, float delay = 0);
    void scheduleOnce(std::function<void(float)> callback, Ref* target, float delay, std::string_view key);
    void unschedule(Ref* target, std::string_view key);
    void unscheduleAll(Ref* target);

    /// Timers and updates of one target stand still; nodes do so by themselves while outside the scene.
    void pauseTarget(Ref* target);
    void resumeTarget(Ref* target);

    /// 0 or 1: at 0 everything is still called, with a time of 0.
    void setTimeScale(float scale);
    float getTimeScale() const;

    /// From any thread: runs on the main thread in a later frame, first in, first out. Needs no director, which a late
    /// worker may outlive.
    static void performOnMainThread(std::function<void()> work);

    // The frame's steps, called by the director.
    void runMainThreadQueue();
    void tick(float dt);
    void clear();

private:
    static bool standsStill(Ref* target);
    void setPaused(Ref* target, bool paused);

    struct Data;
    std::unique_ptr<Data> data;
};

} // namespace engine
