#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

/// Music and sound effects, Ogg Vorbis or WAV, each one a numbered instance. Numbers are never used again; a call with
/// a negative or ended one does nothing. While nobody takes the samples all goes on in silence, driven by the frames.
namespace engine::audio {

class Decoder;

inline constexpr int kMaxInstances = 24;

/// Keeps an effect that many ask for at once from piling up.
struct Profile {
    std::string name;
    int maxInstances = 0; // 0 = no limit
    float minDelay = 0; // seconds between two starts
};

/// The instance's number, or -1: no such sound, or too many of them.
int play(std::string_view file, bool loop = false, float volume = 1, const Profile* profile = nullptr);
/// A sound that comes from no file of its own, once; -1 for null.
int play(std::unique_ptr<Decoder> sound);
void stop(int id);
void pause(int id);
void resume(int id);
void setVolume(int id, float volume); // 0 to 1
float getDuration(int id); // seconds
/// Called on the main thread when the sound has come to its end by itself.
void setFinishCallback(int id, std::function<void(int id, const std::string& file)> callback);

void stopAll();
void pauseAll();
void resumeAll();
int getPlayingCount(); // paused ones included

/// Reads a file ahead of its first use. What was played stays in memory until it is uncached.
void preload(std::string_view file);
void uncache(std::string_view file);
void uncacheAll();

/// What the host's sound device plays next, two floats a frame, 44,100 frames a second. It asks on its own thread.
inline constexpr int kSampleRate = 44100;
void mix(float* output, size_t frames);
/// In the background nothing is heard, and everything goes on from there afterwards.
void suspend(bool silent);
/// Once a frame: ends what has ended and calls back.
void update(float seconds);

} // namespace engine::audio
