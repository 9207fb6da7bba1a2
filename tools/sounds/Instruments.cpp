/*
 * Builds notes as rows of samples, kRate of them to a second. Four makers cover the ways a sound
 * arises: pluck for strings, hold for steady tones, strike for struck things and rush for noise;
 * together mixes their results by plain addition, without a limit on the sum. The instruments at
 * the end mostly pick the numbers, and some ring for a time of their own whatever length is asked
 * for. Nothing is kept between calls and the noise has a fixed seed, so equal arguments give equal
 * samples.
 */
#include "Instruments.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <initializer_list>
#include <numbers>
#include <random>
#include <string_view>

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

Samples silence(float seconds) { return Samples(static_cast<size_t>(seconds * kRate)); }

Samples together(Samples first, const Samples& second, float start = 0)
{
    const auto begin = static_cast<size_t>(start * kRate);
    first.resize(std::max(first.size(), begin + second.size()));
    for (size_t i = 0; i < second.size(); ++i)
        first[begin + i] += second[i];
    return first;
}

/// A string: a wave that runs to and fro and loses its edges. `place` is the part of its length where it is plucked.
Samples pluck(float pitch, float ring, float place, float dullness)
{
    // One turn of the loop has to last kRate / pitch samples. The dulling filter delays by about
    // dullness, whole samples go to wave, and the rest of 0.5 to 1.5 to the tuning filter: a
    // period of 100.3 gives 99 samples and a rest of 1.3. The pitch must be low enough to leave
    // wave at least one sample.
    const float period = kRate / pitch - dullness;
    Samples wave(static_cast<size_t>(period - 0.5f));
    const auto size = static_cast<float>(wave.size());
    const float plucked = std::ceil(place * size);
    // Taking off the mean makes the sum zero, or a constant offset would linger in the loop: of
    // 100 samples with 13 plucked, 13 are 0.87 and 87 are -0.13.
    for (size_t i = 0; i < wave.size(); ++i)
        wave[i] = (static_cast<float>(i) < plucked ? 1 : 0) - plucked / size;

    const float rest = period - size; // what is left of the period; a filter delays the wave by it
    const float tuning = (1 - rest) / (1 + rest);
    // The wave goes round ring * pitch times and is then down to a thousandth: 600 rounds for 3
    // seconds at 200 Hz, each by about 0.9885.
    const float loss = std::pow(0.001f, 1 / (ring * pitch));
    Samples samples = silence(ring);
    float before = 0, dulled = 0, tuned = 0;
    for (size_t i = 0, at = 0; i < samples.size(); ++i, at = at + 1 == wave.size() ? 0 : at + 1) {
        const float next = loss * (wave[at] + dullness * (before - wave[at]));
        before = wave[at];
        tuned = tuning * (next - tuned) + dulled;
        dulled = next;
        samples[i] = wave[at] = tuned;
    }
    return samples;
}

struct Tone {
    // The first digit is the pitch itself, the next twice the pitch and so on. Only digits may
    // stand here, at least one that is used above 0, as hold divides by their strength.
    std::string_view harmonics; // how strong each is, 0 to 9
    float attack, release; // seconds
    float vibrato = 0; // a part of the pitch
    float fall = 0; // by how much the pitch begins too high
};

/// What is blown, bowed or sung.
Samples hold(float pitch, float seconds, const Tone& tone)
{
    std::array<float, 1024> wave {};
    float power = 0;
    // Tones near half of kRate and above are left out, for they would come back as false lower
    // ones.
    for (size_t k = 1; k <= tone.harmonics.size() && pitch * static_cast<float>(k) < kRate * 0.45f; ++k) {
        const auto strength = static_cast<float>(tone.harmonics[k - 1] - '0');
        power += strength * strength;
        for (size_t i = 0; i < wave.size(); ++i)
            wave[i] += strength * std::sin(2 * kPi * static_cast<float>(k * i) / wave.size());
    }
    Samples samples = silence(seconds + tone.release);
    float phase = 0, sway = 0; // from 0 to 1
    for (size_t i = 0; i < samples.size(); ++i) {
        const float time = static_cast<float>(i) / kRate, left = seconds + tone.release - time;
        sway += 5.3f / kRate;
        sway -= sway >= 1 ? 1 : 0;
        // A triangle between 1 and -1, which comes in over the first half second; a vibrato of
        // 0.006 sways the pitch by 0.6% either way.
        const float bend = tone.vibrato * std::min(time * 2, 1.0f) * (4 * std::abs(sway - 0.5f) - 1);
        phase += pitch * (1 + bend + tone.fall * left / (seconds + tone.release)) / kRate;
        phase -= phase >= 1 ? 1 : 0;
        // The release is added after the asked length, so the result is longer than seconds.
        // Attack and release must be above 0 to divide by.
        const float loudness = std::min({ time / tone.attack, left / tone.release, 1.0f });
        samples[i] = loudness * loudness * wave[static_cast<size_t>(phase * wave.size()) % wave.size()] * 0.26f
            / std::sqrt(power);
    }
    return samples;
}

struct Partial {
    float ratio, loudness, ring;
};

/// What is struck: tones that die away one by one. The pitch of a skin falls at first.
Samples strike(float pitch, float fall, std::initializer_list<Partial> partials)
{
    Samples samples;
    for (const Partial& partial : partials) {
        Samples tone = silence(partial.ring);
        const float fading = std::pow(0.001f, 1 / (partial.ring * kRate));
        float phase = 0, loudness = partial.loudness;
        for (size_t i = 0; i < tone.size(); ++i, loudness *= fading) {
            tone[i] = loudness * std::sin(phase);
            // The excess halves after 500 samples: a fall of 0.8 starts at 1.8 times the pitch and
            // is at 1.4 then.
            phase += 2 * kPi * pitch * partial.ratio * (1 + fall / (1 + 0.002f * static_cast<float>(i))) / kRate;
        }
        samples = together(std::move(tone), samples);
    }
    return samples;
}

struct Air {
    float from, to; // Hz
    float seconds, loudness;
    float peak = 0.05f; // the part of its time when it is loudest
    float width = 0.8f; // narrow air whistles
};

Samples rush(const Air& air)
{
    Samples samples = silence(air.seconds);
    std::minstd_rand random(static_cast<unsigned>(air.from));
    float low = 0, band = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        const float time = static_cast<float>(i) / static_cast<float>(samples.size());
        const float pace = 2 * kPi * std::lerp(air.from, air.to, time) / kRate;
        const float noise = static_cast<float>(random() % 20001) / 10000 - 1;
        // A filter with two memories that lets through what lies near the wanted pitch; it stays
        // steady only for pitches far below kRate. low goes first, as band needs its new value.
        low += pace * band;
        band += pace * (noise - low - air.width * band);
        const float loudness = time < air.peak ? time / air.peak : (1 - time) / (1 - air.peak);
        samples[i] = air.loudness * loudness * loudness * band;
    }
    return samples;
}

} // namespace

Samples zither(float pitch, float) { return pluck(pitch, 3, 0.13f, 0.12f); }

Samples sweep(float pitch, float)
{
    Samples samples;
    float start = 0;
    // Six strings from half the asked pitch up to it, 0.05 seconds apart; each rings on under the
    // next ones.
    for (const float ratio : { 0.5f, 0.561f, 0.63f, 0.749f, 0.841f, 1.0f })
        samples = together(std::move(samples), zither(pitch * ratio, 0), start += 0.05f);
    return samples;
}

/// Long notes are rolled, with softer strokes of which each ends the one before it.
Samples lute(float pitch, float seconds)
{
    constexpr size_t kStroke = kRate * 9 / 100;
    Samples note = pluck(pitch, 0.8f, 0.17f, 0.25f);
    if (seconds < 0.7f)
        return note;
    for (float& sample : note)
        sample *= 0.6f;
    Samples samples;
    // At one second, ten strokes of 0.09 seconds fill 0.9, and the last note starts there and
    // rings out whole, so the result lasts 1.7 seconds.
    while (samples.size() + 2 * kStroke < static_cast<size_t>(seconds * kRate))
        samples.insert(samples.end(), note.begin(), note.begin() + kStroke);
    samples.insert(samples.end(), note.begin(), note.end());
    return samples;
}

Samples bass(float pitch, float) { return pluck(pitch, 2, 0.35f, 0.5f); }

/// Two players are never quite in tune.
Samples strings(float pitch, float seconds)
{
    const Tone tone { "9643322111", 0.35f, 0.6f, 0.003f };
    // At 250 Hz the two are 1 Hz apart and swell against each other about once a second.
    return together(hold(pitch * 0.998f, seconds, tone), hold(pitch * 1.002f, seconds, tone));
}

Samples flute(float pitch, float seconds)
{
    return together(hold(pitch, seconds, { "93210", 0.06f, 0.12f, 0.006f }),
        rush({ pitch * 2, pitch * 2, seconds + 0.1f, 0.03f, 0.1f, 0.3f }));
}
Samples horn(float pitch, float seconds) { return hold(pitch, seconds, { "689765432211", 0.05f, 0.12f, 0.003f }); }
Samples man(float pitch, float seconds)
{
    return together(hold(pitch, seconds, { "54469845531111111221", 0.04f, 0.12f, 0, 0.3f }),
        rush({ 900, 1200, 0.12f, 0.1f, 0.2f }));
}
Samples woman(float pitch, float seconds)
{
    return together(
        hold(pitch, seconds, { "569873111221", 0.04f, 0.12f, 0, 0.25f }), rush({ 1200, 1500, 0.12f, 0.1f, 0.2f }));
}
Samples wind(float pitch, float seconds) { return rush({ pitch * 2, pitch, seconds, 0.3f, 0.3f, 0.15f }); }

Samples drum(float pitch, float)
{
    return together(strike(pitch, 0.8f, { { 1, 0.8f, 0.7f }, { 1.6f, 0.3f, 0.4f }, { 2.2f, 0.2f, 0.25f } }),
        rush({ pitch * 8, pitch * 4, 0.06f, 0.6f }));
}
Samples wood(float pitch, float)
{
    return strike(pitch, 0, { { 1, 0.6f, 0.12f }, { 2.6f, 0.3f, 0.06f }, { 4.3f, 0.1f, 0.04f } });
}
Samples bell(float pitch, float)
{
    return strike(pitch, 0, { { 1, 0.4f, 2.5f }, { 2, 0.2f, 1.6f }, { 2.76f, 0.15f, 1.1f }, { 5.4f, 0.08f, 0.5f } });
}
Samples gong(float pitch, float)
{
    // Uneven ratios sound like metal rather than a note with harmonics, and the higher tones die
    // first; the longest sets the length, 5 seconds.
    return strike(pitch, 0.05f,
        { { 1, 0.4f, 5 }, { 1.48f, 0.25f, 4 }, { 2.09f, 0.2f, 3 }, { 2.93f, 0.12f, 2 }, { 4.17f, 0.08f, 1.4f } });
}
Samples coin(float pitch, float)
{
    return strike(pitch, 0, { { 1, 0.4f, 0.5f }, { 1.52f, 0.3f, 0.35f }, { 2.31f, 0.2f, 0.2f } });
}
Samples blade(float pitch, float)
{
    return together(strike(pitch, 0.01f,
                        { { 1, 0.2f, 0.9f }, { 1.37f, 0.25f, 0.8f }, { 2.13f, 0.3f, 0.7f }, { 3.07f, 0.25f, 0.5f },
                            { 4.41f, 0.15f, 0.3f } }),
        rush({ 5000, 7000, 0.05f, 0.3f }));
}
Samples feet(float pitch, float) { return rush({ pitch * 2, pitch, 0.14f, 2, 0.15f, 0.9f }); }
