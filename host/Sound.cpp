/*
 * Plays the engine's sound: SDL asks for each block on a thread of its own, and engine::audio::mix
 * fills it.
 */
#include "host/Sound.h"

#include "engine/audio/Audio.h"
#include "engine/base/Log.h"

#include <SDL.h>

Sound::Sound()
{
    SDL_AudioSpec wanted {};
    wanted.freq = engine::audio::kSampleRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = [](void*, Uint8* output, int bytes) {
        // The mixer counts stereo frames: 8192 bytes / 4 per float / 2 channels = 1024.
        engine::audio::mix(reinterpret_cast<float*>(output), static_cast<size_t>(bytes) / sizeof(float) / 2);
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device == 0)
        engine::log("Sound: no device: %s", SDL_GetError());
    SDL_PauseAudioDevice(device, 0);
}

Sound::~Sound()
{
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}
