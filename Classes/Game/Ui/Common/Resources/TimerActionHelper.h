#pragma once

#include "Game/Runtime/HelperUtils.h"
#include "engine/action/Action.h"
#include "engine/scene/Node.h"

#include <string>

/// Rolls the number on a label to a new value, after the label has swollen and flashed red.
/// The label's anchor must be at its left middle.
template <class Target, class Argument> class TimerActionHelper : public engine::Ref {
public:
    using Setter = void (Target::*)(Argument);

    TimerActionHelper() = default;

    /// The label shows this value now, and stands as it is to stand after each roll.
    void arm(Target* label, Setter setText, int value, std::string ending = {}, bool shortNumbers = true)
    {
        target = label;
        setter = setText;
        currentValue = value;
        ticks = 0;
        suffix = std::move(ending);
        usesShortNumbers = shortNumbers;
        color = label->getColor();
        position = label->getPosition();
        anchor = label->getAnchorPoint();
    }

    /// A roll that is under way takes the new value as its aim.
    void rollTo(int value)
    {
        if (!target)
            return;
        targetValue = value;
        if (value == currentValue)
            return;
        step = (targetValue - currentValue) / (kSteps - ticks);
        if (target->countActions() == 0)
            playAction();
    }

    void playAction()
    {
        if (!target)
            return;
        target->stopAllActions();
        restoreLook();
        target->setAnchorPoint({ 0.5f, 0.5f });
        target->setPositionX(position.x + target->getContentSize().width / 2);

        target->runAction(engine::sequence(engine::scaleBy(kPulseSeconds, 2.5f), engine::scaleBy(kPulseSeconds, 0.4f),
            engine::tintBy(kPulseSeconds, 0, -255, -255), engine::tintBy(kPulseSeconds, 0, 255, 255),
            whileAlive([](TimerActionHelper& self) { self.restoreLook(); })));
        engine::Action* tick = whileAlive([](TimerActionHelper& self) { self.onTimer(kTickSeconds); });
        target->runAction(engine::sequence(
            engine::delay(kRollDelay), engine::repeat(engine::sequence(engine::delay(kTickSeconds), tick), kTicks)));
    }

    void onTimer(float)
    {
        currentValue += step;
        if (++ticks == kTicks) {
            ticks = 0;
            currentValue = targetValue;
        }
        if (!target || !setter)
            return;
        const int shown = static_cast<int>(currentValue);
        (target->*setter)(
            (usesShortNumbers ? HelperUtils::getKStrValue(shown, true, true) : std::to_string(shown)) + suffix);
    }

private:
    static constexpr float kPulseSeconds = 0.2f;
    static constexpr float kRollDelay = 0.6f;
    static constexpr float kTickSeconds = 0.1f;
    static constexpr int kTicks = 7;
    static constexpr int kSteps = 8; // the last tick takes two

    /// The label may outlive its roller.
    engine::Action* whileAlive(void (*work)(TimerActionHelper&))
    {
        return engine::call([self = engine::WeakPtr<TimerActionHelper>(this), work] {
            if (self)
                work(*self);
        });
    }
    void restoreLook()
    {
        target->setColor(color);
        target->setScale(1);
        target->setAnchorPoint(anchor);
        target->setPosition(position);
    }

    int64_t targetValue = -1;
    int64_t currentValue = -1;
    int64_t step = -1;
    int ticks = 0;
    Setter setter = nullptr;
    engine::WeakPtr<Target> target;
    engine::Color color;
    engine::Vec2 position;
    engine::Vec2 anchor;
    std::string suffix;
    bool usesShortNumbers = true;
};
