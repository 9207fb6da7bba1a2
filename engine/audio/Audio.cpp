/*
 * Plays sounds by adding up their decoded samples in the buffer that the audio device asks to have
 * filled. play() opens a decoder and stores an instance under a fresh id, by which later calls
 * reach it. mix() runs on the device's thread and draws samples from the instances, while update()
 * moves the clock, takes out what has ended and calls the finish callbacks. Both sides share one
 * state, whose instances are touched only under its lock. Once mix() has not drawn samples for a
 * while, update() measures the playing time instead, so that sounds still end.
 */
#include "engine/audio/Audio.h"

#include "engine/audio/Decoder.h"
#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <map>
#include <mutex>
#include <set>
#include <unordered_map>

namespace engine::audio {

namespace {

    constexpr int kDeviceIsGone = 120; // frames after its last call. Seconds won't do: a slow frame's lie before it

    using FinishCallback = std::function<void(int, const std::string&)>;

    /// One sound that plays. Its samples come at the file's own rate and are stretched to the device's.
    class Instance {
    public:
        std::string file;
        std::string profile;
        std::unique_ptr<Decoder> decoder;
        FinishCallback finished;
        float volume = 1;
        bool loop = false;
        bool paused = false;
        bool ended = false;
        double elapsed = 0; // in silence only

        // Adds to what is already in `output`, so the caller clears it first. If the sound ends
        // midway, the remaining frames stay as they were.
        void mixInto(float* output, size_t frames)
        {
            // File frames per output frame. At half the device's rate it is 0.5: every second
            // output frame falls halfway between two file frames. At twice the rate it is 2, and
            // two file frames are taken each time.
            const double pace = double(decoder->rate) / kSampleRate;
            for (size_t i = 0; i < frames; ++i, phase += pace) {
                for (; phase >= 1; phase -= 1)
                    if (!advance())
                        return;
                for (int side = 0; side < 2; ++side)
                    output[2 * i + side] += volume * (current[side] + float(phase) * (next[side] - current[side]));
            }
        }

    private:
        bool advance()
        {
            if (position == count) {
                position = 0;
                count = decoder->read(buffer, kBuffered);
                // Rewinds just once: a looping sound that yields nothing even from its start ends
                // instead of spinning here forever.
                if (count == 0 && loop) {
                    decoder->rewind();
                    count = decoder->read(buffer, kBuffered);
                }
                if (count == 0) {
                    ended = true;
                    return false;
                }
            }
            // `next` starts as zeros, so the first call leaves silence in `current` and the sound
            // rises from there.
            std::copy_n(next, 2, current);
            std::copy_n(buffer + 2 * position++, 2, next);
            return true;
        }

        static constexpr size_t kBuffered = 512;
        float buffer[2 * kBuffered];
        size_t position = 0;
        size_t count = 0;
        float current[2] = {};
        float next[2] = {};
        double phase = 1; // between `current` and `next`; from 1 on a new frame is due
    };

    struct State {
        std::mutex lock; // guards the instances: the device asks for samples on its own thread
        std::map<int, Instance> instances;
        int lastId = -1;
        double now = 0;
        std::map<std::string, double> lastStart; // by profile
        // Used without the lock, since mix() never touches it; calls that do must not overlap each
        // other.
        std::unordered_map<std::string, std::shared_ptr<const std::string>> cache;
        std::set<std::string> reported; // files that could not be played
        // Starts at the limit, so time is measured by update() until the device first asks for
        // samples.
        int unheard = kDeviceIsGone; // frames since samples were last taken
        // Atomic, because mix() reads it before taking the lock.
        std::atomic<bool> suspended = false;
    };

    State& state()
    {
        static State instance;
        return instance;
    }

    /// Calls `change` with the live instance, if it is one.
    template <class Change> void withInstance(int id, Change change)
    {
        const std::lock_guard guard(state().lock);
        if (const auto found = state().instances.find(id); found != state().instances.end())
            change(found->second);
    }

    std::shared_ptr<const std::string> contentOf(const std::string& file)
    {
        std::shared_ptr<const std::string>& content = state().cache[file];
        if (!content)
            content = std::make_shared<const std::string>(files::read(file));
        return content;
    }

    // Takes the lock itself, so the caller must not hold it. With a minDelay of 0.5 and a last
    // start at 10.0, a call at 10.3 is refused. The clock moves only in update(), so between two
    // updates a profile with a positive delay starts once. A maxInstances of 0 or less means no
    // limit.
    bool isAllowed(const Profile& profile)
    {
        const std::lock_guard guard(state().lock);
        const auto last = state().lastStart.find(profile.name);
        if (last != state().lastStart.end() && state().now - last->second < double(profile.minDelay))
            return false;
        const auto playing = std::ranges::count_if(
            state().instances, [&](const auto& entry) { return entry.second.profile == profile.name; });
        return profile.maxInstances <= 0 || playing < profile.maxInstances;
    }

    float clampVolume(float volume) { return volume > 0 ? std::min(volume, 1.0f) : 0; } // NaN is silent too

} // namespace

int play(std::string_view file, bool loop, float volume, const Profile* profile)
{
    if (getPlayingCount() >= kMaxInstances || (profile && !isAllowed(*profile)))
        return -1;
    const std::string name(file);
    // Reading and opening happen before the lock is taken, so the device's thread need not wait
    // for them.
    std::unique_ptr<Decoder> decoder = Decoder::open(contentOf(name));
    if (!decoder) {
        if (state().reported.insert(name).second)
            log("audio: cannot play %s", name.c_str());
        // Drops the content that contentOf() has just cached, so a later attempt reads the file
        // again.
        uncache(name);
        return -1;
    }
    const std::lock_guard guard(state().lock);
    // Ids count up from 0 and are not handed out again, so an old id cannot reach a newer sound.
    const int id = ++state().lastId;
    // The instance has no decoder until two lines on; the lock keeps mix() from meeting it in that
    // state.
    Instance& instance = state().instances[id];
    instance.file = name;
    instance.decoder = std::move(decoder);
    instance.volume = clampVolume(volume);
    instance.loop = loop;
    if (profile) {
        instance.profile = profile->name;
        state().lastStart[profile->name] = state().now;
    }
    return id;
}

// Takes over the decoder. No limit or profile is checked here, but the sound counts towards the
// limit of the other play(). Its finish callback gets an empty file name.
int play(std::unique_ptr<Decoder> sound)
{
    if (!sound)
        return -1;
    const std::lock_guard guard(state().lock);
    state().instances[++state().lastId].decoder = std::move(sound);
    return state().lastId;
}

void stop(int id)
{
    // Declared before the guard because locals are destroyed in reverse order. An unknown id
    // leaves it empty.
    std::map<int, Instance>::node_type stopped; // goes after the lock: the end of a film's sound takes a while
    const std::lock_guard guard(state().lock);
    stopped = state().instances.extract(id);
}

// An id that is unknown or has already ended is ignored, as in the other calls that use
// withInstance().
void pause(int id)
{
    withInstance(id, [](Instance& instance) { instance.paused = true; });
}

void resume(int id)
{
    withInstance(id, [](Instance& instance) { instance.paused = false; });
}

void setVolume(int id, float volume)
{
    withInstance(id, [=](Instance& instance) { instance.volume = clampVolume(volume); });
}

// Answers 0 for an id that is not live.
float getDuration(int id)
{
    float seconds = 0;
    withInstance(id, [&](const Instance& instance) { seconds = float(instance.decoder->seconds); });
    return seconds;
}

void setFinishCallback(int id, FinishCallback callback)
{
    // The swap leaves the old callback in the parameter, so it is destroyed after the lock is
    // released.
    withInstance(id, [&](Instance& instance) { instance.finished.swap(callback); });
}

// Finish callbacks are not called, as with stop(); they belong to sounds that end by themselves.
void stopAll()
{
    const std::lock_guard guard(state().lock);
    state().instances.clear();
}

void pauseAll()
{
    const std::lock_guard guard(state().lock);
    for (auto& [id, instance] : state().instances)
        instance.paused = true;
}

// Also wakes sounds that were paused one by one with pause().
void resumeAll()
{
    const std::lock_guard guard(state().lock);
    for (auto& [id, instance] : state().instances)
        instance.paused = false;
}

int getPlayingCount()
{
    const std::lock_guard guard(state().lock);
    return int(state().instances.size());
}

void preload(std::string_view file) { contentOf(std::string(file)); }
void uncache(std::string_view file) { state().cache.erase(std::string(file)); }
void uncacheAll() { state().cache.clear(); }

void suspend(bool silent) { state().suspended = silent; }

void mix(float* output, size_t frames)
{
    std::fill_n(output, 2 * frames, 0.0f);
    // Leaves `unheard` alone, so during a long suspension update() goes over to its own clock.
    if (state().suspended)
        return;
    {
        const std::lock_guard guard(state().lock);
        state().unheard = 0;
        for (auto& [id, instance] : state().instances)
            if (!instance.paused && !instance.ended)
                instance.mixInto(output, frames);
    }
    // Sums can leave the range: two sounds at 0.8 make 1.6, which is cut to 1.
    for (size_t i = 0; i < 2 * frames; ++i)
        output[i] = std::clamp(output[i], -1.0f, 1.0f);
}

void update(float seconds)
{
    // Outlives the lock, so that callbacks run and decoders are destroyed without it. A callback
    // may call play(), which locks the same mutex, and that cannot be locked twice by one thread.
    std::map<int, Instance> ended;
    {
        const std::lock_guard guard(state().lock);
        state().now += double(seconds);
        const bool isHeard = state().unheard < kDeviceIsGone;
        // Adds 1 until the limit is reached and then stands still; mix() sets it back to 0.
        state().unheard += isHeard;
        for (auto entry = state().instances.begin(); entry != state().instances.end();) {
            Instance& instance = entry->second;
            if (!isHeard && !instance.paused) {
                instance.elapsed += double(seconds);
                // Looping sounds never end by this clock, and paused ones do not get here.
                instance.ended |= !instance.loop && instance.elapsed >= instance.decoder->seconds;
            }
            // Steps on first, because extracting an entry makes its own iterator unusable for the
            // walk.
            const auto here = entry++;
            if (instance.ended)
                ended.insert(state().instances.extract(here));
        }
    }
    for (const auto& [id, instance] : ended) // a callback may play the next sound
        if (instance.finished)
            instance.finished(id, instance.file);
}

} // namespace engine::audio
