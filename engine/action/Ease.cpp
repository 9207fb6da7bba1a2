/*
 * Turns the progress of an action, a ratio t, into an eased ratio. easeValue() settles NaN and the
 * two exact ends first, so the formulas below need only be right between and beyond them.
 */
#include "engine/action/Ease.h"

#include <cmath>
#include <numbers>

namespace engine {

static constexpr float kPi = std::numbers::pi_v<float>;

static float elasticOut(float t, float period)
{
    // At t = 0 the sine is -1 and cancels the 1; at t = 1 a rest of up to 2^-10 could remain,
    // which easeValue() avoids by returning early.
    return std::exp2(-10 * t) * std::sin((t - period / 4) * 2 * kPi / period) + 1;
}

/// A power that runs on as a straight line outside 0..1, where a broken exponent has no value.
static float power(float t, float exponent) { return t > 0 ? std::pow(t, exponent) : t; }

float easeValue(Ease curve, float t, float rate)
{
    if (std::isnan(t))
        return 0;
    // Every curve starts at 0 and ends at 1, exactly.
    if (t == 0 || t == 1)
        return t;
    const float rest = t - 1;
    switch (curve) {
    case Ease::Linear:
        return t;
    case Ease::SineIn:
        return 1 - std::cos(t * kPi / 2);
    case Ease::SineOut:
        return std::sin(t * kPi / 2);
    case Ease::SineInOut:
        return (1 - std::cos(t * kPi)) / 2;
    case Ease::CubicIn:
        return t * t * t;
    case Ease::CubicOut:
        return rest * rest * rest + 1;
    case Ease::CubicInOut:
        return t < 0.5f ? 4 * t * t * t : 4 * rest * rest * rest + 1;
    case Ease::QuinticOut:
        return rest * rest * rest * rest * rest + 1;
    case Ease::BackOut: {
        constexpr float kOvershoot = 1.70158f;
        // Runs past the goal and comes back: t = 0.6 gives about 1.1.
        return rest * rest * ((kOvershoot + 1) * rest + kOvershoot) + 1;
    }
    case Ease::ElasticOut:
        return elasticOut(t, rate > 0 ? rate : 0.3f);
    case Ease::Out:
        return power(t, 1 / (rate > 0 ? rate : 2));
    case Ease::InOut: {
        const float exponent = rate > 0 ? rate : 2;
        // The second half mirrors the first: with exponent 2, t = 0.25 gives 0.125 and t = 0.75
        // gives 0.875.
        return t < 0.5f ? power(2 * t, exponent) / 2 : 1 - power(2 - 2 * t, exponent) / 2;
    }
    }
    return t;
}

} // namespace engine
