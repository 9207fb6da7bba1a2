/*
 * Moves a position through the frames of a shared, constant File and sets the nodes of one copy of
 * a layout to the pose found there. start() ties the tracks to nodes by layout id; the play
 * methods and gotoFrameAndPause() set the position and show its pose at once. While playing,
 * step() advances the position, notes the events and ends it went past, applies the pose, and only
 * then runs the callbacks. These may play, stop or replace one another, so each is copied before
 * it runs and a turn counter cuts off the outdated rest.
 */
#include "engine/layout/Timeline.h"

#include "engine/action/ActionManager.h"
#include "engine/layout/Elements.h"
#include "engine/layout/TimelineFile.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

namespace {

    // What a long stall leaves over after these passes is dropped: a loop over 0..10, at 0 and
    // asked for 53 frames, reports four ends, throws 13 frames away and goes on from its start.
    constexpr int kMostPassesInAFrame = 4;
    constexpr double kNearlyAFrame = 0.001; // sums of frame times miss whole frames by less
    int nextTag = -2; // the game's own tags are -1 and above

    /// The last timeline of each file that ran on a node.
    class KeptTimelines : public Ref {
    public:
        // The raw pointer is only a key for comparing. It stays valid because the timeline beside
        // it shares the ownership of that file.
        std::vector<std::pair<const Timeline::File*, RefPtr<Timeline>>> timelines;
    };

    using Callback = std::shared_ptr<std::function<void()>>;

    // Shared, so that a callback which replaces itself doesn't destroy the function that is still
    // running. An empty function becomes null, which collect() and step() test for.
    Callback makeCallback(std::function<void()> function)
    {
        return function ? std::make_shared<std::function<void()>>(std::move(function)) : nullptr;
    }

} // namespace

struct Timeline::State {
    std::shared_ptr<const File> file;
    WeakPtr<Node> node;
    struct Target {
        WeakPtr<Node> node;
        const std::string* picture = nullptr; // shown last, so that it is looked up once
    };
    std::vector<Target> targets; // one for each track

    double position = 0;
    int start = 0;
    int end = 0;
    bool loop = false;
    bool playing = false;
    bool interrupted = false; // by pause()
    bool atStart = false; // events on the first frame are still to come
    bool poseWaits = false; // chosen before there was a node
    unsigned startedInFrame = 0;
    unsigned turn = 0; // counts what was started or stopped: callbacks of the turn before don't run
    float speed = 1;

    std::function<void(const std::string&)> eventCallback;
    std::vector<Callback> endCallbacks; // one for each animation
    Callback lastFrameCallback;

    struct Passed {
        enum Kind { Event, AnimationEnd, LastFrame } kind;
        int frame;
        int index;
    };
    std::vector<Passed> passed; // of the present step

    void findTargets();
    void forgetPictures();
    void applyPose();
    void applyKeys(const File::Track& track, Target& target);
    void collect(double from, double to, bool withStart);
    bool advance(double frames);
    int findAnimation(std::string_view name) const;
};

Timeline::Timeline()
    : state(std::make_unique<State>())
{
    setTag(nextTag--);
}

Timeline::~Timeline() = default;

Timeline* Timeline::create(std::shared_ptr<const File> file)
{
    auto* timeline = new Timeline;
    timeline->state->endCallbacks.resize(file->animations.size());
    timeline->state->file = std::move(file);
    timeline->autorelease();
    return timeline;
}

// --- The nodes of the tracks

static void collectIds(Node* parent, std::vector<std::pair<int, Node*>>& found)
{
    // Ids are noted without their sign: a node with -7 is found as 7, but nothing below it is
    // entered. A node with 0 isn't noted, though its children are searched.
    for (const RefPtr<Node>& child : parent->getChildren()) {
        const int id = child->getLayoutId();
        if (id != 0)
            found.emplace_back(std::abs(id), child);
        if (id >= 0) // below a negative one begins another file
            collectIds(child, found);
    }
}

void Timeline::State::findTargets()
{
    std::vector<std::pair<int, Node*>> nodes;
    if (!file->tracks.empty())
        collectIds(node, nodes);
    targets.assign(file->tracks.size(), {});
    for (size_t i = 0; i < targets.size(); ++i) {
        const int id = file->tracks[i].node;
        const auto found = std::find_if(nodes.begin(), nodes.end(), [id](auto& entry) { return entry.first == id; });
        targets[i].node = id == kRootLayoutId ? node.get() : found == nodes.end() ? nullptr : found->second;
    }
}

void Timeline::start(Node* node)
{
    const RefPtr<Timeline> self = this; // the node may hold the last reference
    Action::start(node);
    // A target that has died or was never found makes the tree be searched again; otherwise a
    // restart on the same node keeps its targets.
    const bool isComplete = std::none_of(
        state->targets.begin(), state->targets.end(), [](const State::Target& target) { return !target.node; });
    if (state->node.get() != node || !isComplete) {
        state->node = node;
        state->findTargets();
    }
    if (!node->timelines)
        node->timelines = (new KeptTimelines)->autorelease();
    auto& kept = static_cast<KeptTimelines&>(*node->timelines).timelines;
    const auto place = std::find_if(
        kept.begin(), kept.end(), [this](const auto& entry) { return entry.first == state->file.get(); });
    if (place == kept.end())
        kept.emplace_back(state->file.get(), this);
    else
        place->second = this;
    state->startedInFrame = Director::getInstance()->getTotalFrames();
    if (std::exchange(state->poseWaits, false))
        state->applyPose();
}

void Timeline::stop()
{
    Action::stop();
    // The node and the targets stay known, so that playRange() can run the timeline there again.
    state->playing = false;
    state->interrupted = false;
    ++state->turn;
}

/// Code or another animation may have changed them since.
void Timeline::State::forgetPictures()
{
    for (Target& target : targets)
        target.picture = nullptr;
}

// --- The pose of a frame

void Timeline::State::applyPose()
{
    if (!node) {
        poseWaits = true;
        return;
    }
    for (size_t i = 0; i < targets.size(); ++i) {
        const File::Track& track = file->tracks[i];
        // A track holds through the whole of its last frame: one over 10..20 still speaks at 20.9
        // and is silent at 21. Where two tracks set the same property, the later one wins.
        if (position >= track.from && position < track.to + 1.0 && targets[i].node)
            applyKeys(track, targets[i]);
    }
}

void Timeline::State::applyKeys(const File::Track& track, Target& target)
{
    // With keys at 10 and 20 and a position of 15, the pair is 10 and 20 and way is 0.5. Before
    // the first key and behind the last, both are the same key and its value holds. Of several
    // keys on one frame the last counts, which makes a jump.
    const auto after = std::find_if(track.keys.begin(), track.keys.end(),
        [this](const File::Key& key) { return key.frame > position + kNearlyAFrame; });
    const File::Key& next = after == track.keys.end() ? track.keys.back() : *after;
    const File::Key& key = after == track.keys.begin() ? next : *(after - 1);
    // The test avoids a division by zero. The clamp is for a position a hair before its key:
    // 9.9995 already counts as frame 10 and would give a way below 0.
    const float way = next.frame > key.frame
        ? std::clamp(static_cast<float>((position - key.frame) / (next.frame - key.frame)), 0.0f, 1.0f)
        : 0.0f;
    const Vec2 value = key.value + (next.value - key.value) * way;
    const auto mix = [way](uint8_t a, uint8_t b) { return static_cast<uint8_t>(std::lround(a + (b - a) * way)); };
    switch (track.property) {
    case File::Property::Visible:
        target.node->setVisible(key.value.x != 0);
        break;
    case File::Property::Position:
        target.node->setPosition(value);
        break;
    case File::Property::Scale:
        target.node->setScale(value.x, value.y);
        break;
    case File::Property::Rotation:
        target.node->setRotation(value.x);
        break;
    case File::Property::Opacity:
        target.node->setOpacity(static_cast<int>(std::lround(value.x)));
        break;
    case File::Property::Tint:
        target.node->setColor({ mix(key.color.r, next.color.r), mix(key.color.g, next.color.g),
            mix(key.color.b, next.color.b), target.node->getColor().a });
        break;
    case File::Property::Picture:
        // Comparing addresses is enough, as the keys live in the constant file. A key that holds
        // for many frames sets its picture once.
        if (target.picture != &key.picture)
            setPictureOf(*target.node, key.picture);
        target.picture = &key.picture;
        break;
    }
}

// --- Playing

int Timeline::State::findAnimation(std::string_view name) const
{
    const auto& all = file->animations;
    const auto found = std::find_if(all.begin(), all.end(), [name](const auto& one) { return one.name == name; });
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

static void wake(Node* node) { Director::getInstance()->getActionManager()->wake(node); }

void Timeline::play(std::string_view animation, bool loop)
{
    const int index = state->findAnimation(animation);
    if (index < 0)
        return;
    const File::Animation& found = state->file->animations[index];
    playRange(found.start, found.start, found.end, loop);
}

void Timeline::playAll(bool loop) { playRange(0, 0, state->file->duration, loop); }

void Timeline::playFrom(int frame, bool loop) { playRange(0, frame, state->file->duration, loop); }

void Timeline::playRange(int start, int current, int end, bool loop)
{
    // After stop() the timeline is run again on the node it last knew. Without a node the range is
    // still stored, and the pose waits for start().
    if (!getTarget() && state->node)
        state->node->runAction(this);
    // Each limit depends on the one before: start 50, current 40 and end 10 in a file of 100
    // frames become 50, 50 and 50.
    state->start = std::clamp(start, 0, state->file->duration);
    state->end = std::clamp(end, state->start, state->file->duration);
    state->position = std::clamp(current, state->start, state->end);
    state->loop = loop;
    state->playing = true;
    wake(getTarget());
    state->interrupted = false;
    state->atStart = true;
    state->startedInFrame = Director::getInstance()->getTotalFrames();
    ++state->turn;
    state->forgetPictures();
    state->applyPose();
}

void Timeline::gotoFrameAndPause(int frame)
{
    // The events and ends jumped over are not reported, and resume() won't go on from here, since
    // interrupted is cleared.
    state->position = std::clamp(frame, 0, state->file->duration);
    state->playing = false;
    state->interrupted = false;
    ++state->turn;
    state->forgetPictures();
    state->applyPose();
}

void Timeline::pause()
{
    // The turn stays the same, so callbacks already collected in the present step still run. A
    // second pause() changes nothing.
    if (std::exchange(state->playing, false))
        state->interrupted = true;
}

void Timeline::resume()
{
    if (!std::exchange(state->interrupted, false))
        return;
    state->playing = true;
    wake(getTarget());
}

bool Timeline::isPlaying() const { return state->playing; }

// Time doesn't run backwards: a negative, infinite or NaN factor becomes 0, which holds the
// position without pausing.
void Timeline::setTimeSpeed(float factor) { state->speed = std::isfinite(factor) ? std::max(factor, 0.0f) : 0; }

/// What lies behind `from`, up to `to`: in its order, events before the end of an animation.
void Timeline::State::collect(double from, double to, bool withStart)
{
    // One step may collect several passes. Only the entries of this one are sorted, so that the
    // passes stay in their order.
    const auto first = passed.size();
    // From 3 to 5 means frames 4 and 5, as 3 was reported by the step before. At the start of a
    // pass withStart takes in 3 as well.
    const auto isPassed = [&](int frame) {
        return frame > (withStart ? from - kNearlyAFrame : from + kNearlyAFrame) && frame <= to + kNearlyAFrame;
    };
    for (size_t i = 0; i < file->events.size(); ++i)
        if (isPassed(file->events[i].frame))
            passed.push_back({ Passed::Event, file->events[i].frame, static_cast<int>(i) });
    for (size_t i = 0; i < file->animations.size(); ++i) {
        if (!endCallbacks[i])
            continue;
        const File::Animation& animation = file->animations[i];
        // An animation that ends where this span begins was not played here, so its end isn't
        // reported. One without length ends where it starts and does count.
        const bool isBehind = animation.end > animation.start && animation.end < from + kNearlyAFrame;
        if (!isBehind && isPassed(animation.end))
            passed.push_back({ Passed::AnimationEnd, animation.end, static_cast<int>(i) });
    }
    std::sort(passed.begin() + first, passed.end(), [](const Passed& a, const Passed& b) {
        return std::tuple(a.frame, a.kind, a.index) < std::tuple(b.frame, b.kind, b.index);
    });
}

/// False when the end was reached and nothing repeats.
bool Timeline::State::advance(double frames)
{
    // In a loop over 0..10 at position 9, two more frames end the first pass at 10 and leave 1;
    // the second goes from 0 to 1 and includes the events on frame 0.
    for (int pass = 0; pass < kMostPassesInAFrame; ++pass) {
        const double target = position + frames;
        const bool withStart = std::exchange(atStart, false);
        if (target < end - kNearlyAFrame) {
            collect(position, target, withStart);
            position = target;
            return true;
        }
        collect(position, end, withStart);
        passed.push_back({ Passed::LastFrame, end, 0 });
        if (!loop) {
            position = end;
            return false;
        }
        frames = std::max(target - end, 0.0);
        position = start;
        atStart = true;
        if (end == start)
            break; // without length: one pass a frame
    }
    return true;
}

float Timeline::step(float dt)
{
    if (!state->playing)
        return ActionManager::kRests; // it stays with its node, ready to play
    const RefPtr<Timeline> self = this;
    // Time counts from the start of the frame after the one in which it was started.
    const bool isFresh = Director::getInstance()->getTotalFrames() <= state->startedInFrame + 1;
    state->passed.clear();
    // A dt of 0.05 at speed 2 is 6 frames. The new state is stored before the callbacks run, so
    // one for the last frame can start the next animation without having it overwritten.
    state->playing = state->advance(isFresh ? 0.0 : static_cast<double>(dt) * kFramesPerSecond * state->speed);
    state->applyPose();

    const unsigned turn = state->turn;
    for (size_t i = 0; i < state->passed.size() && turn == state->turn && state->node; ++i) {
        const State::Passed& passed = state->passed[i];
        if (passed.kind == State::Passed::Event) {
            if (state->eventCallback) {
                const auto callback = state->eventCallback; // it may replace itself
                callback(state->file->events[passed.index].text);
            }
            continue;
        }
        // Looked up now and not when it was collected: an earlier callback may have replaced it or
        // taken it back, hence the test for null.
        const Callback callback
            = passed.kind == State::Passed::LastFrame ? state->lastFrameCallback : state->endCallbacks[passed.index];
        if (callback)
            (*callback)();
    }
    return -1;
}

// --- What the file says

int Timeline::getAnimationCount() const { return static_cast<int>(state->file->animations.size()); }

std::string Timeline::getAnimationName(int index) const
{
    return index >= 0 && index < getAnimationCount() ? state->file->animations[index].name : std::string();
}

bool Timeline::hasAnimation(std::string_view name) const { return state->findAnimation(name) >= 0; }

int Timeline::getStartFrame(std::string_view name) const
{
    const int index = state->findAnimation(name);
    return index < 0 ? 0 : state->file->animations[index].start;
}

int Timeline::getEndFrame(std::string_view name) const
{
    const int index = state->findAnimation(name);
    return index < 0 ? 0 : state->file->animations[index].end;
}

int Timeline::getDurationInFrames() const { return state->file->duration; }

// Fractions are cut off, with the tolerance added first: 9.9995 is frame 10, 9.9 is still 9.
int Timeline::getCurrentFrame() const { return static_cast<int>(state->position + kNearlyAFrame); }

void Timeline::setFrameEventCallback(std::function<void(const std::string&)> callback)
{
    state->eventCallback = std::move(callback);
}

void Timeline::setAnimationEndCallback(std::string_view name, std::function<void()> callback)
{
    const int index = state->findAnimation(name);
    if (index >= 0)
        state->endCallbacks[index] = makeCallback(std::move(callback));
}

void Timeline::setLastFrameCallback(std::function<void()> callback)
{
    state->lastFrameCallback = makeCallback(std::move(callback));
}

} // namespace engine
