/*
 * Timed actions that change what a sprite shows: one moves a progress percentage, the other picks
 * a picture from a frame list. Both derive everything from the ratio passed to update(), and do
 * nothing on a node of another kind.
 */
#include "engine/action/Action.h"
#include "engine/draw/Sprite.h"

#include <algorithm>

namespace engine {

namespace {

    class Progress final : public TimedAction {
    public:
        Progress(float seconds, float fromPercent, float toPercent)
            : TimedAction(seconds)
            , from(fromPercent)
            , to(toPercent)
        {
        }
        void update(float ratio) override
        {
            if (auto* sprite = dynamic_cast<ProgressSprite*>(target))
                sprite->setPercentage(ratio == 1 ? to : from + (to - from) * ratio);
        }

    private:
        float from, to;
    };

    class Animate final : public TimedAction {
    public:
        explicit Animate(FrameAnimation* shared)
            : TimedAction(static_cast<float>(shared->frames.size()) * shared->secondsPerFrame)
            , animation(shared)
        {
        }
        void start(Node* node) override
        {
            TimedAction::start(node);
            sprite = dynamic_cast<Sprite*>(node);
            // Forgets the last run's picture, so that the first update sets one even if it is the
            // same.
            shown = nullptr;
        }
        void update(float ratio) override
        {
            const auto& frames = animation->frames;
            if (!target || !sprite || frames.empty())
                return;
            constexpr float kRounding = 1e-4f; // a picture changes in the frame in which its time is up
            // With 4 frames, ratio 0.25 gives 1.0001 and so picture 1, even if rounding left it
            // slightly short. Ratio 1 gives 4.0001, which the next line limits to picture 3.
            const float place = std::clamp(ratio, 0.f, 1.f) * static_cast<float>(frames.size()) + kRounding;
            SpriteFrame* const frame = frames[std::min(static_cast<size_t>(place), frames.size() - 1)];
            // A null frame leaves the previous picture standing; an unchanged one is not set
            // again.
            if (frame && frame != std::exchange(shown, frame))
                sprite->setSpriteFrame(frame);
        }

    private:
        RefPtr<FrameAnimation> animation;
        Sprite* sprite = nullptr; // the target, if it is one
        SpriteFrame* shown = nullptr;
    };

} // namespace

static TimedAction* pooled(TimedAction* action)
{
    action->autorelease();
    return action;
}

TimedAction* progressFromTo(float seconds, float fromPercent, float toPercent)
{
    return pooled(new Progress(seconds, fromPercent, toPercent));
}

TimedAction* animate(std::vector<RefPtr<SpriteFrame>> frames, float secondsPerFrame)
{
    return animate(FrameAnimation::create(std::move(frames), secondsPerFrame));
}

TimedAction* animate(FrameAnimation* animation) { return pooled(new Animate(animation)); }

} // namespace engine
