#pragma once

#include <cstdint>
#include <functional>
#include <string>

/// A sound file with one channel. `level` answers the level at a time in seconds, -1 to 1.
inline std::string wavFile(int rate, double seconds, const std::function<double(double)>& level)
{
    std::string samples;
    for (int i = 0; i < int(rate * seconds); ++i) {
        const auto value = int16_t(32767 * level(double(i) / rate));
        samples.append(reinterpret_cast<const char*>(&value), 2);
    }
    std::string file = "RIFF";
    const auto number
        = [&](uint32_t value, size_t width) { file.append(reinterpret_cast<const char*>(&value), width); };
    number(uint32_t(36 + samples.size()), 4);
    file += "WAVEfmt ";
    number(16, 4), number(1, 2), number(1, 2), number(uint32_t(rate), 4), number(uint32_t(rate) * 2, 4);
    number(2, 2), number(16, 2);
    file += "data";
    number(uint32_t(samples.size()), 4);
    return file + samples;
}
