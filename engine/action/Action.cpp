/*
 * Changes nodes over time, with simple actions or with larger ones made of them. All rests on what
 * step(dt) returns: -1 while an action still runs, otherwise the seconds left over, which a
 * sequence or a repeat hands to what comes next. A timed action turns its elapsed time into a
 * ratio and calls update; Parallel and Eased drive their members by update alone. An action needs
 * start before its first step. The functions at the end hand out pooled actions, which the
 * composites hold by RefPtr.
 */
#include "engine/action/Action.h"

#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>

namespace engine {

/// Hands a fresh action to the pool.
template <class T, class... Arguments> static T* pooled(Arguments&&... arguments)
{
    auto* action = new T(std::forward<Arguments>(arguments)...);
    action->autorelease();
    return action;
}

// --- with a length

TimedAction::TimedAction(float seconds)
    : duration(std::isfinite(seconds) && seconds > 0 ? seconds : 0)
{
}

void TimedAction::start(Node* node)
{
    Action::start(node);
    elapsed = 0;
}

// With a length of 1 and 0.9 elapsed, a step of 0.25 calls update(1) and returns 0.15. A length of
// 0 fails the comparison below, so nothing is divided by zero and the whole dt comes back.
float TimedAction::step(float dt)
{
    constexpr float kRounding = 1e-5f; // a hundred short delays end in the frame in which their sum does
    elapsed += dt;
    if (elapsed < duration - kRounding) {
        update(elapsed / duration);
        return -1;
    }
    // Ending within the rounding can make the difference negative, which callers would read as
    // still running, hence the max.
    const float left = std::max(elapsed - duration, 0.f);
    update(1);
    return left;
}

namespace {

    class Delay final : public TimedAction {
    public:
        explicit Delay(float seconds)
            : TimedAction(seconds)
        {
        }
        void update(float) override { }
    };

    /// From wherever the node is to a fixed value. `Look` reads and writes one property.
    template <class Look> class To final : public TimedAction {
    public:
        using Value = typename Look::Value;
        To(float seconds, Value end)
            : TimedAction(seconds)
            , to(end)
        {
        }
        void start(Node* node) override
        {
            TimedAction::start(node);
            // Read at the start rather than when the action is made: in a sequence the node may
            // have moved by then.
            from = Look::get(*node);
        }
        void update(float ratio) override
        {
            // At 1 the end itself is set, because from + (to - from) can miss it by a rounding
            // error. Ratios outside 0 to 1, as easing may give, go past the ends.
            if (target)
                Look::set(*target, ratio == 1 ? to : from + (to - from) * ratio);
        }

    private:
        Value to;
        Value from {};
    };

    /// Adds a distance on the way. What others do to the node meanwhile stays.
    template <class Look> class By final : public TimedAction {
    public:
        using Value = typename Look::Value;
        By(float seconds, Value change)
            : TimedAction(seconds)
            , distance(change)
        {
        }
        void start(Node* node) override
        {
            TimedAction::start(node);
            from = last = Look::get(*node);
        }
        void update(float ratio) override
        {
            if (!target)
                return;
            // What others changed since the last update moves the origin along. From 0 with a
            // distance of 100 the node is at 50 half way; if someone puts it at 60, the origin
            // becomes 10 and the movement ends at 110.
            from = from + (Look::get(*target) - last);
            Look::set(*target, from + distance * ratio);
            // Read back, not taken from the sum: a tint is rounded and clamped when set, and that
            // difference would otherwise count as another's change.
            last = Look::get(*target);
        }

    private:
        Value distance;
        Value from {};
        Value last {};
    };

    struct Position {
        using Value = Vec2;
        static Vec2 get(const Node& node) { return node.getPosition(); }
        static void set(Node& node, Vec2 value) { node.setPosition(value); }
    };
    struct Scale {
        using Value = Vec2;
        static Vec2 get(const Node& node) { return { node.getScaleX(), node.getScaleY() }; }
        static void set(Node& node, Vec2 value) { node.setScale(value.x, value.y); }
    };
    struct Rotation {
        using Value = float;
        static float get(const Node& node) { return node.getRotation(); }
        static void set(Node& node, float value) { node.setRotation(value); }
    };
    struct Opacity {
        using Value = float;
        static float get(const Node& node) { return static_cast<float>(node.getOpacity()); }
        static void set(Node& node, float value) { node.setOpacity(static_cast<int>(std::lround(value))); }
    };
    /// Red, green and blue as numbers that may leave 0..255 on the way.
    struct Tint {
        float r = 0, g = 0, b = 0;
        friend Tint operator+(Tint a, Tint b) { return { a.r + b.r, a.g + b.g, a.b + b.b }; }
        friend Tint operator-(Tint a, Tint b) { return { a.r - b.r, a.g - b.g, a.b - b.b }; }
        friend Tint operator*(Tint a, float factor) { return { a.r * factor, a.g * factor, a.b * factor }; }
    };
    struct TintLook {
        using Value = Tint;
        static Tint get(const Node& node)
        {
            const Color color = node.getColor();
            return { static_cast<float>(color.r), static_cast<float>(color.g), static_cast<float>(color.b) };
        }
        static void set(Node& node, Tint value)
        {
            // Clamped before the cast: -20 as a uint8_t would turn into 236.
            const auto channel
                = [](float number) { return static_cast<uint8_t>(std::lround(std::clamp(number, 0.f, 255.f))); };
            node.setColor({ channel(value.r), channel(value.g), channel(value.b) });
        }
    };

    /// The end depends on the start: a factor is no distance until the node is known.
    class ScaleBy final : public TimedAction {
    public:
        ScaleBy(float seconds, Vec2 factor)
            : TimedAction(seconds)
            , factors(factor)
        {
        }
        void start(Node* node) override
        {
            TimedAction::start(node);
            from = last = Scale::get(*node);
            // From scale 2 a factor of 1.5 gives 3 - 2, a distance of 1. From here on it is added
            // as in By, so a change by others shifts the end and isn't multiplied.
            distance = Vec2 { from.x * factors.x, from.y * factors.y } - from;
        }
        void update(float ratio) override
        {
            if (!target)
                return;
            from = from + (Scale::get(*target) - last);
            last = from + distance * ratio;
            Scale::set(*target, last);
        }

    private:
        Vec2 factors, from, last, distance;
    };

    class Blink final : public TimedAction {
    public:
        Blink(float seconds, int count)
            : TimedAction(seconds)
            , times(std::max(count, 1))
        {
        }
        void start(Node* node) override
        {
            TimedAction::start(node);
            visibleBefore = node->isVisible();
        }
        void update(float ratio) override
        {
            if (!target)
                return;
            // Each blink is hidden for its first half and visible for its second. With two blinks
            // a ratio of 0.3 gives 0.6, visible, and 0.6 gives 1.2, whose fraction 0.2 is hidden.
            const float part = ratio * static_cast<float>(times);
            target->setVisible(ratio >= 1 ? visibleBefore : part - std::floor(part) >= 0.5f);
        }

    private:
        int times;
        bool visibleBefore = true;
    };

    // Moves along a smooth curve through the points, which are offsets from where the node stands
    // at the start. At ratio 0 it is at the first of them, so a path without a jump begins with {
    // 0, 0 }.
    class SplineBy final : public TimedAction {
    public:
        SplineBy(float seconds, std::vector<Vec2> path, float stretch)
            : TimedAction(seconds)
            , points(std::move(path))
            , tension(stretch)
        {
        }
        void start(Node* node) override
        {
            TimedAction::start(node);
            from = last = node->getPosition();
        }
        void update(float ratio) override
        {
            if (!target || points.empty())
                return;
            from = from + (target->getPosition() - last);
            target->setPosition(from + pointAt(ratio));
            last = target->getPosition();
        }

    private:
        Vec2 pointAt(float ratio) const
        {
            const int lastIndex = static_cast<int>(points.size()) - 1;
            // A single point has no segment, and the clamp below would get an upper bound of -1.
            if (ratio == 1 || lastIndex == 0)
                return points.back();
            const float place = ratio * static_cast<float>(lastIndex);
            // Five points have four segments: ratio 0.6 is place 2.4, so segment 2 with t = 0.4. A
            // ratio of 1.1 gives place 4.4, stays in segment 3 and runs on past its end with t =
            // 1.4.
            const int index = std::clamp(static_cast<int>(std::floor(place)), 0, lastIndex - 1);
            const float t = place - static_cast<float>(index);
            // A segment needs a neighbour on both sides; at the ends of the path the end point
            // serves as its own.
            const auto point = [&](int i) { return points[static_cast<size_t>(std::clamp(i, 0, lastIndex))]; };
            const float t2 = t * t;
            const float t3 = t2 * t;
            // Scales the tangents: tension 0 gives 0.5, the Catmull-Rom curve, and tension 1 gives
            // 0, so the movement slows to a halt at each point.
            const float slack = (1 - tension) / 2;
            // The four weights add up to 1. At t = 0 the second alone is 1 and at t = 1 the third,
            // so the curve passes through the points and the segments meet.
            return point(index - 1) * (slack * (2 * t2 - t3 - t))
                + point(index) * (slack * (t2 - t3) + 2 * t3 - 3 * t2 + 1)
                + point(index + 1) * (slack * (t3 - 2 * t2 + t) - 2 * t3 + 3 * t2)
                + point(index + 2) * (slack * (t3 - t2));
        }

        std::vector<Vec2> points;
        float tension;
        Vec2 from, last;
    };

    // --- at once

    /// Done in the step that reaches it.
    template <class Function> class Instant final : public Action {
    public:
        explicit Instant(Function what)
            : function(std::move(what))
        {
        }
        // No time passes, so all of dt is left for what follows.
        float step(float dt) override
        {
            if (target)
                function(target);
            return dt;
        }

    private:
        Function function;
    };
    template <class Function> Action* instant(Function function)
    {
        return pooled<Instant<Function>>(std::move(function));
    }

    // --- made of others

    /// Watches whether a step's own callbacks stopped or restarted the action that takes it.
    class Composite : public Action {
    public:
        void start(Node* node) override
        {
            Action::start(node);
            ++starts;
        }

    protected:
        // A callback that restarts the action leaves a target behind, so the null check alone
        // would miss it; the counter of starts has moved on then.
        bool wasInterrupted(unsigned startOfStep) const { return !target || starts != startOfStep; }
        /// What follows waits while the node is paused or outside the scene.
        bool nodeWaits() const { return target->isPaused() || !target->isRunning(); }

        unsigned starts = 0;
    };

    class Sequence final : public Composite {
    public:
        explicit Sequence(std::vector<RefPtr<Action>> actions)
            : members(std::move(actions))
        {
        }
        void start(Node* node) override
        {
            Composite::start(node);
            index = 0;
        }
        float step(float dt) override
        {
            const unsigned startOfStep = starts;
            // One step can pass through several members. With lengths 0.5 and 1, a step of 0.7
            // ends the first, and the second starts and gets the remaining 0.2. An empty sequence
            // returns dt at once.
            while (index < members.size()) {
                Action& member = *members[index];
                // Started when its turn comes, so that it reads the node as the earlier members
                // left it. A target means that it is at work already.
                if (!member.getTarget())
                    member.start(target);
                dt = member.step(dt);
                // Checked before index is touched: after a restart it belongs to the new run, and
                // advancing it would skip the first member.
                if (wasInterrupted(startOfStep) || dt < 0)
                    return -1;
                member.stop();
                // The rest of dt is dropped here, and the next member begins with a later step.
                // After the last member nothing has to wait, and the end is reported.
                if (++index < members.size() && nodeWaits())
                    return -1;
            }
            return dt;
        }
        void stop() override
        {
            // Members before index are stopped already, and those after it are not started.
            if (index < members.size())
                members[index]->stop();
            Composite::stop();
        }

    private:
        std::vector<RefPtr<Action>> members;
        size_t index = 0; // the member at work
    };

    /// Movements side by side. Only those that last to the end go beyond it under easing.
    class Parallel final : public TimedAction {
    public:
        explicit Parallel(std::vector<RefPtr<TimedAction>> actions)
            : TimedAction(0)
            , members(std::move(actions))
        {
            // The base class is built before the members can be read, so the length, that of the
            // longest, is found here. No member may be null.
            for (const RefPtr<TimedAction>& member : members)
                duration = std::max(duration, member->getDuration());
        }
        void start(Node* node) override
        {
            TimedAction::start(node);
            for (const RefPtr<TimedAction>& member : members)
                member->start(node);
        }
        void update(float ratio) override
        {
            const float time = ratio * duration;
            for (const RefPtr<TimedAction>& member : members) {
                const float length = member->getDuration();
                // With lengths 1 and 2, a ratio of 0.25 is time 0.5: the first gets 0.5 and the
                // second 0.25 as it came. A member that is done gets 1 in every further update, so
                // a To keeps setting its end until the longest is over.
                member->update(length == duration ? ratio : time < length ? time / length : 1);
            }
        }
        void stop() override
        {
            for (const RefPtr<TimedAction>& member : members)
                member->stop();
            TimedAction::stop();
        }

    private:
        std::vector<RefPtr<TimedAction>> members;
    };

    class Repeat final : public Composite {
    public:
        // Four passes of 0.01 in a step of 0.1 leave 0.06, which is dropped: a short action may
        // fall behind but doesn't fill the frame.
        static constexpr int kPassesInOneFrame = 4;

        /// `count` passes, or kForever.
        Repeat(Action* action, int count)
            : inner(action)
            , times(count)
        {
        }
        void start(Node* node) override
        {
            Composite::start(node);
            passes = 0;
            if (times != 0)
                inner->start(node);
        }
        float step(float dt) override
        {
            const unsigned startOfStep = starts;
            for (int i = 0; passes != times; ++i) {
                if (i == kPassesInOneFrame || (i > 0 && nodeWaits()))
                    return -1;
                const float left = inner->step(dt);
                if (wasInterrupted(startOfStep) || left < 0)
                    return -1;
                inner->stop();
                // Forever leaves passes at 0, which never equals kForever, so the loop's condition
                // can't end it.
                if (times != kForever)
                    ++passes;
                if (passes != times)
                    inner->start(target);
                // A pass without length would fill the frame to no end.
                if (times == kForever && left == dt)
                    return -1;
                dt = left;
            }
            return dt;
        }
        void stop() override
        {
            // After the last pass inner has been stopped already, and with zero passes it was
            // never started, so an action's stop must bear both.
            inner->stop();
            Composite::stop();
        }

        static constexpr int kForever = -1;

    private:
        RefPtr<Action> inner;
        int times;
        int passes = 0;
    };

    class Eased final : public TimedAction {
    public:
        Eased(Ease shape, TimedAction* action, float factor)
            : TimedAction(action->getDuration())
            , curve(shape)
            , inner(action)
            , rate(factor)
        {
        }
        void start(Node* node) override
        {
            TimedAction::start(node);
            inner->start(node);
        }
        // The curve may leave 0 to 1, and inner then goes past its ends. Inner's own clock stays
        // unused, because its step is not called.
        void update(float ratio) override { inner->update(easeValue(curve, ratio, rate)); }
        void stop() override
        {
            inner->stop();
            TimedAction::stop();
        }

    private:
        Ease curve;
        RefPtr<TimedAction> inner;
        float rate;
    };

    // The functions repeat, ease and Speed::create answer null for a null action, and a sequence
    // just leaves such a member out.
    std::vector<RefPtr<Action>> withoutNulls(const std::vector<Action*>& members)
    {
        std::vector<RefPtr<Action>> result;
        result.reserve(members.size());
        for (Action* member : members)
            if (member)
                result.emplace_back(member);
        return result;
    }

} // namespace

// --- what a node can do

TimedAction* delay(float seconds) { return pooled<Delay>(seconds); }
TimedAction* moveTo(float seconds, Vec2 position) { return pooled<To<Position>>(seconds, position); }
TimedAction* moveBy(float seconds, Vec2 distance) { return pooled<By<Position>>(seconds, distance); }
TimedAction* scaleTo(float seconds, float x, float y) { return pooled<To<Scale>>(seconds, Vec2 { x, y }); }
TimedAction* scaleTo(float seconds, float factor) { return scaleTo(seconds, factor, factor); }
TimedAction* scaleBy(float seconds, float x, float y) { return pooled<ScaleBy>(seconds, Vec2 { x, y }); }
TimedAction* scaleBy(float seconds, float factor) { return scaleBy(seconds, factor, factor); }
TimedAction* rotateTo(float seconds, float degrees) { return pooled<To<Rotation>>(seconds, degrees); }
TimedAction* rotateBy(float seconds, float degrees) { return pooled<By<Rotation>>(seconds, degrees); }
TimedAction* tintTo(float seconds, Color color)
{
    return pooled<To<TintLook>>(
        seconds, Tint { static_cast<float>(color.r), static_cast<float>(color.g), static_cast<float>(color.b) });
}
TimedAction* tintBy(float seconds, int red, int green, int blue)
{
    return pooled<By<TintLook>>(
        seconds, Tint { static_cast<float>(red), static_cast<float>(green), static_cast<float>(blue) });
}
TimedAction* fadeTo(float seconds, int opacity) { return pooled<To<Opacity>>(seconds, static_cast<float>(opacity)); }
TimedAction* fadeIn(float seconds) { return fadeTo(seconds, 255); }
TimedAction* fadeOut(float seconds) { return fadeTo(seconds, 0); }
TimedAction* blink(float seconds, int times) { return pooled<Blink>(seconds, times); }
TimedAction* cardinalSplineBy(float seconds, std::vector<Vec2> points, float tension)
{
    return pooled<SplineBy>(seconds, std::move(points), tension);
}
Action* call(std::function<void()> function)
{
    return instant([function = std::move(function)](Node*) {
        if (function)
            function();
    });
}
Action* place(Vec2 position)
{
    return instant([position](Node* node) { node->setPosition(position); });
}
Action* show()
{
    return instant([](Node* node) { node->setVisible(true); });
}
Action* hide()
{
    return instant([](Node* node) { node->setVisible(false); });
}
Action* removeSelf(bool cleanup)
{
    // Removal may stop the node's actions in the midst of this step; a sequence notices that in
    // wasInterrupted and goes no further.
    return instant([cleanup](Node* node) { node->removeFromParent(cleanup); });
}

Action* sequence(std::vector<Action*> members) { return pooled<Sequence>(withoutNulls(members)); }
TimedAction* parallel(std::vector<RefPtr<TimedAction>> members) { return pooled<Parallel>(std::move(members)); }
// Negative counts become 0, because -1 is kForever and would run without end.
Action* repeat(Action* action, int times) { return action ? pooled<Repeat>(action, std::max(times, 0)) : nullptr; }
Action* repeatForever(Action* action) { return action ? pooled<Repeat>(action, Repeat::kForever) : nullptr; }
TimedAction* ease(Ease curve, TimedAction* action, float rate)
{
    return action ? pooled<Eased>(curve, action, rate) : nullptr;
}

// --- at another pace

Speed* Speed::create(Action* action, float factor)
{
    if (!action)
        return nullptr;
    auto* speed = pooled<Speed>();
    speed->inner = action;
    speed->factor = factor;
    return speed;
}

void Speed::start(Node* node)
{
    Action::start(node);
    inner->start(node);
}

float Speed::step(float dt)
{
    // With an infinite, NaN or negative factor time stands still for inner.
    const float pace = std::isfinite(factor) ? std::max(factor, 0.f) : 0;
    const float left = inner->step(dt * pace);
    // What is left is in inner's time and goes back to the caller's: with factor 2 a step of 0.5
    // is 1 for inner; if it needs 0.6, 0.4 is left, which is 0.2 here. A -1 passes unchanged.
    return left > 0 && pace > 0 ? left / pace : left;
}

void Speed::stop()
{
    inner->stop();
    Action::stop();
}

} // namespace engine
