#pragma once

#include "engine/action/Ease.h"
#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <functional>
#include <vector>

namespace engine {

class FrameAnimation;
class Node;
class SpriteFrame;

inline constexpr int kNoTag = -1;

/// Something that a node does over time. Run it with Node::runAction(); a stopped one can be run again.
class Action : public Ref {
public:
    int getTag() const { return tag; }
    void setTag(int number) { tag = number; }
    Node* getTarget() const { return target; } // null unless it runs

    /// Begins anew on this node.
    virtual void start(Node* node) { target = node; }
    /// Moves on by `dt` seconds. Answers the time left over when it ended, a negative number while it goes on.
    /// It may be stopped, or even started again, by what it calls.
    virtual float step(float dt) = 0;
    /// Taken off its node, whether it ended or not.
    virtual void stop() { target = nullptr; }

protected:
    Node* target = nullptr;

private:
    int tag = kNoTag;
};

/// An action with a length; easing gives it ratios below 0 and above 1.
class TimedAction : public Action {
public:
    void start(Node* node) override;
    float step(float dt) override;
    float getDuration() const { return duration; }
    virtual void update(float ratio) = 0;

protected:
    explicit TimedAction(float seconds); // negative and not finite count as 0
    float duration;
    float elapsed = 0;
};

// What a node can do. Each is handed to the pool: keep it in a RefPtr to run it later.
TimedAction* delay(float seconds);
TimedAction* moveTo(float seconds, Vec2 position);
TimedAction* moveBy(float seconds, Vec2 distance);
TimedAction* scaleTo(float seconds, float x, float y);
TimedAction* scaleTo(float seconds, float factor);
TimedAction* scaleBy(float seconds, float x, float y);
TimedAction* scaleBy(float seconds, float factor);
TimedAction* rotateTo(float seconds, float degrees); // the full difference, not the shortest way
TimedAction* rotateBy(float seconds, float degrees);
TimedAction* tintTo(float seconds, Color color);
TimedAction* tintBy(float seconds, int red, int green, int blue);
TimedAction* fadeTo(float seconds, int opacity);
TimedAction* fadeIn(float seconds);
TimedAction* fadeOut(float seconds);
TimedAction* blink(float seconds, int times);
TimedAction* cardinalSplineBy(float seconds, std::vector<Vec2> points, float tension);
TimedAction* progressFromTo(float seconds, float fromPercent, float toPercent); // on a ProgressSprite
TimedAction* animate(std::vector<RefPtr<SpriteFrame>> frames, float secondsPerFrame); // on a Sprite
TimedAction* animate(FrameAnimation* animation); // shares its frames

Action* call(std::function<void()> function);
Action* place(Vec2 position);
Action* show();
Action* hide();
Action* removeSelf(bool cleanup = true);

/// One after the other; time left over passes on. Null members are skipped.
Action* sequence(std::vector<Action*> members);
template <class... Actions> Action* sequence(Action* first, Actions*... others)
{
    return sequence(std::vector<Action*> { first, others... });
}
/// All at once, as long as the longest.
TimedAction* parallel(std::vector<RefPtr<TimedAction>> members);
template <class... Actions> TimedAction* parallel(TimedAction* first, Actions*... others)
{
    return parallel(std::vector<RefPtr<TimedAction>> { first, others... });
}
Action* repeat(Action* action, int times);
Action* repeatForever(Action* action);
TimedAction* ease(Ease curve, TimedAction* action, float rate = 0);

/// Runs another action faster or slower; the factor may change on the way.
class Speed : public Action {
public:
    static Speed* create(Action* action, float factor);
    void setSpeed(float value) { factor = value; }
    float getSpeed() const { return factor; }
    void start(Node* node) override;
    float step(float dt) override;
    void stop() override;

private:
    RefPtr<Action> inner;
    float factor = 1;
};

} // namespace engine
