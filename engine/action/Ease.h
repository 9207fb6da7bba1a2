#pragma once

namespace engine {

enum class Ease {
    Linear,
    SineIn,
    SineOut,
    SineInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    QuinticOut,
    BackOut,
    ElasticOut, // rate = period, 0.3 unless given
    Out, // t ^ (1 / rate); rate = 2 unless given
    InOut, // the power `rate` on both halves
};

/// The curve's value at t, which may leave 0..1.
float easeValue(Ease curve, float t, float rate = 0);

} // namespace engine
