#pragma once

#include <cstdint>
#include <functional>
#include <string>

/// A sound file with one channel. `level` answers the level at a time in seconds, -1 to 1; `width` is a sample's bytes.
inline std::string wavFile(int rate, double seconds, const std::function<double(double)>& level, uint32_t width = 2)
{
    std::string samples;
    for (int i = 0; i < int(rate * seconds); ++i) {
        const auto value = uint32_t(int32_t(0x7fffffff * level(double(i) / rate))) ^ (width == 1 ? 0x80000000 : 0);
        samples.append(reinterpret_cast<const char*>(&value) + 4 - width, width);
    }
    std::string file = "RIFF";
    const auto number
        = [&](uint32_t value, size_t bytes) { file.append(reinterpret_cast<const char*>(&value), bytes); };
    number(uint32_t(36 + samples.size()), 4);
    file += "WAVEfmt ";
    number(16, 4), number(1, 2), number(1, 2), number(uint32_t(rate), 4), number(uint32_t(rate) * width, 4);
    number(width, 2), number(8 * width, 2);
    file += "data";
    number(uint32_t(samples.size()), 4);
    return file + samples;
}
