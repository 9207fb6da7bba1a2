#pragma once

#include <cstddef>
#include <memory>
#include <string>

namespace engine::audio {

/// Turns one sound file into samples, as they are needed.
class Decoder {
public:
    /// Null when the content is no sound that we know. The content is shared: it may be large and play twice.
    static std::unique_ptr<Decoder> open(std::shared_ptr<const std::string> content);
    virtual ~Decoder() = default;

    int rate = 0; // frames a second
    double seconds = 0;

    /// Left and right in turn; 0 at the end.
    virtual size_t read(float* samples, size_t frames) = 0;
    virtual void rewind() = 0;
};

} // namespace engine::audio
