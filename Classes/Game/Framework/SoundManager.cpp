/*
 * Plays one music track at a time plus sound effects, finding their files by sound number in
 * SoundConfig. init loads the player's switches and must run before playback, as they start out
 * off. playBGM with a number starts its track at volume 0, and breathe must then be called with
 * the elapsed time to raise it. Three members keep apart the track the engine plays (musicId), the
 * number asked for (requestedMusic) and the track still fading in (incomingId).
 */
#include "Game/Framework/SoundManager.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/TextTables.h"
#include "engine/audio/Audio.h"
#include "engine/store/Settings.h"

#include <utility>

static constexpr float kFullMusicVolume = 0.5f;
static constexpr int kSoundIdLimit = 2048;
static constexpr size_t kPathLimit = 63;

static constexpr const char* kBgmKey = "AudioBGMStatus";
static constexpr const char* kSoundKey = "AudioSoundStatus";
static constexpr const char* kGuildVoiceKey = "VoiceGuildStatus";
static constexpr const char* kCampVoiceKey = "VoiceCampStatus";

bool SoundManager::init()
{
    musicId = incomingId = -1;
    fadeInLeft = 0;
    // All four switches are stored as on, and the marker is written together with them, so later
    // runs keep the player's choices.
    if (engine::settings::getInt("AudioStatus") == 0) // the first run
        engine::settings::writeTogether([] {
            engine::settings::setInt("AudioStatus", 1);
            for (const char* key : { kBgmKey, kSoundKey, kGuildVoiceKey, kCampVoiceKey })
                engine::settings::setBool(key, true);
        });
    isBGMOn = engine::settings::getBool(kBgmKey);
    isSoundOn = engine::settings::getBool(kSoundKey);
    isGuildVoiceOn = engine::settings::getBool(kGuildVoiceKey);
    isCampVoiceOn = engine::settings::getBool(kCampVoiceKey);
    return true;
}

// The 63 characters include the folder prefix, which leaves 57 for the file name. Playing,
// preloading and uncaching by number share this function, so they name the same file.
static std::string soundPath(const std::string& file) { return ("sound/" + file).substr(0, kPathLimit); }

void SoundManager::startMusic(const std::string& file, bool loop, float volume)
{
    musicId = engine::audio::play(file, loop, volume);
}

void SoundManager::playBGM(int soundId, bool loop)
{
    if (soundId == requestedMusic)
        return;
    // Noted before the checks, so a track asked for while music is off can start when setBGMStatus
    // turns it on. A number out of range is noted too, but leaves the current track playing.
    requestedMusic = soundId;
    if (soundId < 1 || soundId >= kSoundIdLimit || !isBGMOn)
        return;
    stopBGM();
    // The old track has been stopped by now, so a number without a SoundConfig leaves silence.
    const SoundConfig* sound = findConfig<SoundConfig>(soundId);
    if (!sound)
        return;
    startMusic(soundPath(sound->file), loop, 0);
    incomingId = musicId;
    fadeInLeft = GameOptions::GetInst()->BGMFadeTime;
}

void SoundManager::playBGM(const char* file, bool loop)
{
    if (!isBGMOn || !file || !*file)
        return;
    stopBGM();
    startMusic(std::string("sound/") + file, loop, 0.1f);
}

void SoundManager::stopBGM() { engine::audio::stop(musicId); }
void SoundManager::pauseBGM() { engine::audio::pause(musicId); }
void SoundManager::resumeBGM() { engine::audio::resume(musicId); }
void SoundManager::setBGMVolume(float volume) { engine::audio::setVolume(musicId, volume * kFullMusicVolume); }

void SoundManager::breathe(float dt)
{
    if (!isBGMOn || incomingId < 0)
        return;
    fadeInLeft -= dt;
    // With a fade time of 2 seconds and 0.5 left, the volume is 0.5 * (1 - 0.5 / 2) = 0.375. A
    // fade time of 0 skips this branch, so nothing is divided by 0.
    if (fadeInLeft > 0) {
        const float whole = GameOptions::GetInst()->BGMFadeTime;
        engine::audio::setVolume(incomingId, kFullMusicVolume * (1 - fadeInLeft / whole));
        return;
    }
    engine::audio::setVolume(incomingId, kFullMusicVolume);
    // Without an incomingId breathe leaves the volume alone, so a setBGMVolume lasts from now on.
    // During the fade the next breathe overwrites it.
    incomingId = -1;
    fadeInLeft = 0;
}

bool SoundManager::canPlayMoreSound() const
{
    // Effects leave one engine instance free. startMusic doesn't ask here, so music can still take
    // it.
    return engine::audio::getPlayingCount() < engine::audio::kMaxInstances - 1;
}

int SoundManager::playSoundInGame(int soundId, bool loop, float volume)
{
    if (soundId < 1 || !isSoundOn || !canPlayMoreSound())
        return -1;
    const SoundConfig* sound = findConfig<SoundConfig>(soundId);
    if (!sound)
        return -1;
    // Named after the sound number, so the limits on count and interval apply to each sound
    // separately. When the table sets neither, no profile is passed.
    const engine::audio::Profile profile { "sound_" + std::to_string(soundId), sound->maxCountOnce, sound->interval };
    const bool limited = sound->interval > 0 || sound->maxCountOnce >= 1;
    return engine::audio::play(soundPath(sound->file), loop, volume, limited ? &profile : nullptr);
}

void SoundManager::stopSound(int audioId) { engine::audio::stop(audioId); }
void SoundManager::pauseSound(int audioId) { engine::audio::pause(audioId); }
void SoundManager::resumeSound(int audioId) { engine::audio::resume(audioId); }
float SoundManager::getSoundDuration(int audioId) const { return engine::audio::getDuration(audioId); }

void SoundManager::setSoundVolume(int audioId, float volume)
{
    // A volume of 1 reaches the engine as 0.5 here, while playSoundInGame passes its volume on
    // unscaled.
    engine::audio::setVolume(audioId, volume * kFullMusicVolume);
}

void SoundManager::setsetFinishCallback(int audioId, std::function<void(int, const std::string&)> callback)
{
    engine::audio::setFinishCallback(audioId, std::move(callback));
}

void SoundManager::preload(int soundId)
{
    const SoundConfig* sound = soundId >= 1 && soundId < kSoundIdLimit ? findConfig<SoundConfig>(soundId) : nullptr;
    if (sound)
        engine::audio::preload(soundPath(sound->file));
}

void SoundManager::unCacheSound(int soundId)
{
    if (const SoundConfig* sound = soundId >= 1 ? findConfig<SoundConfig>(soundId) : nullptr)
        engine::audio::uncache(soundPath(sound->file));
}

void SoundManager::unCacheBGM(int audioId)
{
    if (audioId >= 1)
        engine::audio::stop(audioId);
}

void SoundManager::pauseAll() { engine::audio::pauseAll(); }
void SoundManager::resumeAll() { engine::audio::resumeAll(); }

/// True when the stored switch changed.
static bool storeSwitch(const char* key, bool& value, bool on)
{
    // Leaving early spares a write and, through the return value, keeps setBGMStatus from
    // restarting music that is already on.
    if (engine::settings::getBool(key) == on)
        return false;
    value = on;
    engine::settings::setBool(key, on);
    engine::settings::flush();
    return true;
}

void SoundManager::setBGMStatus(bool on)
{
    if (!storeSwitch(kBgmKey, isBGMOn, on))
        return;
    // storeSwitch has already set isBGMOn, which playBGM checks. The exchange is needed as well:
    // with track 7 noted, playBGM(7) would return at once, but with requestedMusic put to -1 first
    // it starts. With nothing noted, -1 meets -1 and nothing plays. The track loops, whatever was
    // asked for before.
    if (on)
        playBGM(std::exchange(requestedMusic, -1), true);
    else
        stopBGM();
}

// Effects already playing go on; playSoundInGame only refuses new ones.
void SoundManager::setSoundStatus(bool on) { storeSwitch(kSoundKey, isSoundOn, on); }
void SoundManager::setGuildVoiceStatus(bool on) { storeSwitch(kGuildVoiceKey, isGuildVoiceOn, on); }
void SoundManager::setCampVoiceStatus(bool on) { storeSwitch(kCampVoiceKey, isCampVoiceOn, on); }
