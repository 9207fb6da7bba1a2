#pragma once

#include <algorithm>
#include <chrono>
#include <cstdint>
#include <limits>

namespace TimerUtil {

/// A stopwatch in milliseconds, which the device's clock settings don't disturb.
class Timer {
public:
    void Start() { start = Clock::now(); }
    void Stop() { stop = Clock::now(); }
    int GetElapse() const
    {
        const auto passed = std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - start).count();
        return static_cast<int>(std::min<int64_t>(passed, std::numeric_limits<int>::max()));
    }
    /// True when this much time has passed; the watch then starts again.
    bool Passed(int milliseconds)
    {
        if (GetElapse() < milliseconds)
            return false;
        Start();
        return true;
    }
    /// Called once a frame. True once a second, with the number of frames since.
    bool GetFPS(int* count)
    {
        if (!Passed(1000)) {
            ++frames;
            return false;
        }
        *count = frames;
        frames = 0;
        return true;
    }
    int GetElapseFrequency() const { return 0; }
    int GetInterval() const { return 0; }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point start;
    Clock::time_point stop;
    int frames = 0;
};

} // namespace TimerUtil
