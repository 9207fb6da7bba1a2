#pragma once

#include <vector>

inline constexpr int kRate = 32000; // samples a second

using Samples = std::vector<float>;

/// Plays one note: its pitch in Hz, and for how many seconds it is held. It may ring on.
using Instrument = Samples(float pitch, float seconds);

Instrument zither, lute, bass, strings;
Instrument sweep; // over the zither's strings, up to this one
Instrument flute, horn, man, woman, wind;
Instrument drum, wood, bell, gong, coin, blade, feet;
