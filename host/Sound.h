#pragma once

#include <cstdint>

/// The desktop's sound device, as long as it lives. Without one the game goes on in silence.
class Sound {
public:
    Sound();
    ~Sound();
    Sound(const Sound&) = delete;
    Sound& operator=(const Sound&) = delete;

private:
    uint32_t device = 0;
};
