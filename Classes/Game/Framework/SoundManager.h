#pragma once

#include "Game/Runtime/Singleton.h"
#include "engine/base/Ref.h"

#include <functional>
#include <string>

/// Background music and sound effects, by their number in the sound table, and the player's four switches.
class SoundManager : public engine::Ref, public Singleton<SoundManager> {
public:
    bool init();

    void playBGM(int soundId, bool loop);
    void playBGM(const char* file, bool loop); // at once, softly
    int getRequestedMusic() const { return requestedMusic; } // its sound number; -1 for none
    void stopBGM();
    void pauseBGM();
    void resumeBGM();
    void setBGMVolume(float volume);

    /// The number of the playing sound, or -1.
    int playSoundInGame(int soundId, bool loop = false, float volume = 1);
    bool canPlayMoreSound() const;
    void stopSound(int audioId);
    void pauseSound(int audioId);
    void resumeSound(int audioId);
    void setSoundVolume(int audioId, float volume);
    float getSoundDuration(int audioId) const;
    void setsetFinishCallback(int audioId, std::function<void(int, const std::string&)> callback);
    void preload(int soundId);
    void unCacheSound(int soundId);
    void unCacheBGM(int audioId);
    void pauseAll();
    void resumeAll();
    void onAppEnterBackground() { }
    void onAppEnterForeground() { }

    void setBGMStatus(bool on);
    void setSoundStatus(bool on);
    void setGuildVoiceStatus(bool on);
    void setCampVoiceStatus(bool on);

    void breathe(float dt); // the fades

    bool isBGMOn = false;
    bool isSoundOn = false;
    bool isGuildVoiceOn = false;
    bool isCampVoiceOn = false;

private:
    friend Singleton;
    SoundManager() = default;
    void startMusic(const std::string& file, bool loop, float volume);

    int musicId = -1; // the current or last track
    int requestedMusic = -1; // sound number
    int incomingId = -1; // fading in
    float fadeInLeft = 0; // seconds
};
