#pragma once

#include "engine/Forward.h"
#include "engine/base/Types.h"

#include <functional>
#include <span>
#include <string>

namespace engine {
class Touch;
enum class TouchPhase;
}

/// Turns the fingers on a map into the speeds of its camera, ten times a second: one finger pans, two zoom.
class FingerSpeeds {
public:
    /// The timer runs on the owner, of which this is a member.
    FingerSpeeds(engine::Node* owner, std::string timerKey, std::function<void(engine::Vec2)> setSpeed,
        std::function<void(float)> setScaleSpeed);

    void follow(std::span<engine::Touch* const> touches, engine::TouchPhase phase);

private:
    void begin(std::span<engine::Touch* const> touches);
    void move(std::span<engine::Touch* const> touches);
    void sample(float dt);

    engine::Node* owner;
    std::string timerKey;
    std::function<void(engine::Vec2)> setSpeed;
    std::function<void(float)> setScaleSpeed;

    engine::Vec2 latestTouch;
    engine::Vec2 previousTouch; // at the last sample
    float currentDistance = 0;
    float previousDistance = 0; // likewise
    bool twoFinger = false;
};

/// Between the first two.
float distanceOfFingers(std::span<engine::Touch* const> touches);
