#pragma once

#include "Game/Runtime/Message.h"

#include <cstdint>
#include <functional>
#include <string>

inline constexpr Message<> kClipTooShort { 445 }; // bus message without payload

/// Short spoken messages: the shell records and plays them, the chat sends them, and the last one received stays in a
/// file to be heard again.
class VoiceChat {
public:
    static VoiceChat* getInstance();
    virtual ~VoiceChat() = default;

    bool init();
    /// Once per process: tells the shell's recorder where to write.
    static void specialInit();
    void destroy() { }

    bool isRecordAllowed() const { return true; }
    void startRecord();
    bool stopRecord();
    /// The player let go of the button, or the limit or a call cut him short. Harmless when nothing is recorded.
    void finishRecord(bool isCut = false);
    /// Every frame: ends a recording that has become too long.
    void breate(float dt);

    /// (whether it was cut, seconds)
    using RecordCallback = std::function<void(bool, float)>;
    /// There is one callback of each kind, the last that was installed.
    void setCallBack(RecordCallback callback, const void* owner = nullptr);
    void doCallBack(bool isLimit);
    enum PlayEvent { kPlayStarted = 0, kPlayEnded = 1 };
    void setPlayCallBack(std::function<void(int)> callback, const void* owner = nullptr);
    void sendPlayEvent(int event);
    /// For an owner that ends: removes its callbacks, and none that another has installed since.
    void removeCallBacks(const void* owner);

    /// False when there is no recording, or one longer than the buffer.
    bool getVoiceData(char* buffer, int size, int& length) const;
    /// The recording goes out as soon as the shell has compressed it.
    void sendWhenReady(int channel, int target, int seconds);
    /// Sends the finished recording, if a chat panel asked for it.
    void sendAmrVoice();
    void clearRecord();

    void saveVoice(int id, const unsigned char* bytes, int length);
    /// Only the clip that was saved last.
    void playRecord(int id);
    static void stopPlay();
    bool isPlaying() const;
    int getCacheVoiceID() const { return cacheVoiceId; }

    // Set by the chat panel before a recording ends.
    bool sendPending = false;
    int32_t sendChannel = 0;
    int32_t sendTarget = -1;
    int32_t sendDuration = 0; // seconds

private:
    int32_t recordLimitSeconds = 10;
    std::string tmpWavPath;
    std::string tmpAmrPath;
    std::string cacheAmrPath;
    float recordedSeconds = 0;
    bool recording = false;
    int32_t cacheVoiceId = -1;
    RecordCallback recordCallback;
    std::function<void(int)> playCallback;
    const void* recordOwner = nullptr;
    const void* playOwner = nullptr;
};
