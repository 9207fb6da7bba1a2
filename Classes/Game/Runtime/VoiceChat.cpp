/*
 * Holds one clip being recorded and the last one received, while the shell's JniRecorder does the
 * recording and playing. startRecord begins a recording, breate adds up its seconds frame by
 * frame, and finishRecord ends it and reports its length to the record callback. Sending is a
 * separate step: sendWhenReady notes the destination, and sendAmrVoice later reads the clip's file
 * and hands it to ChatProcessor. Received clips go through saveVoice into a cache file, which
 * playRecord plays by id.
 */
#include "Game/Runtime/VoiceChat.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Protocol/ChatProcessor.h"
#include "Game/Runtime/Post.h"
#include "engine/device/Shell.h"
#include "engine/file/Files.h"

#include <vector>

using namespace engine;

static constexpr int kLargestClip = 61440;
static constexpr int kPrivateChannel = 2; // the only one with a receiver

VoiceChat* VoiceChat::getInstance()
{
    static VoiceChat instance;
    // Initialised after instance and just once, so later calls can't run init again and reset a
    // recording under way.
    static const bool ready = instance.init();
    return ready ? &instance : nullptr;
}

bool VoiceChat::init()
{
    recordLimitSeconds = GameOptions::GetInst()->maxVoiceRecordTime;
    tmpWavPath = files::writablePath() + "tmpVoiceRecordWav.wav";
    tmpAmrPath = files::writablePath() + "tmpVoiceRecordAmr.amr";
    cacheAmrPath = files::writablePath() + "cacheVoiceRecordAmr.amr";
    recordedSeconds = 0;
    recording = false;
    sendPending = false;
    cacheVoiceId = -1;
    recordCallback = nullptr;
    playCallback = nullptr;
    return true;
}

void VoiceChat::specialInit() { shell::call("JniRecorder", "onInitRecorder", { files::writablePath() }); }

void VoiceChat::startRecord()
{
    recording = true;
    shell::call("JniRecorder", "onStartRecord");
    SoundManager::getInstance()->pauseBGM();
}

bool VoiceChat::stopRecord()
{
    recording = false;
    SoundManager::getInstance()->resumeBGM();
    shell::call("JniRecorder", "onStopRecord");
    return true;
}

void VoiceChat::breate(float dt)
{
    if (!recording)
        return;
    recordedSeconds += dt;
    if (recordedSeconds < float(recordLimitSeconds))
        return;
    // finishRecord clears recording, so the next frame returns at the top and the limit is
    // reported once per recording.
    finishRecord(true);
    constexpr int kLimitReached = 91;
    showMessageWarnFormat(kLimitReached, recordLimitSeconds);
}

void VoiceChat::finishRecord(bool isCut)
{
    if (recording) // a call or the limit may have come before the finger lifts
        stopRecord();
    // A clip of 1.0 s reaches the callback, one of 0.6 s only posts kClipTooShort, and 0 does
    // neither. The callback must run before the reset below, since doCallBack passes on
    // recordedSeconds.
    if (recordedSeconds >= 1)
        doCallBack(isCut);
    else if (recordedSeconds > 0)
        post(kClipTooShort);
    // Makes a second call harmless: when the finger lifts after the limit has cut the clip,
    // nothing is reported twice.
    recordedSeconds = 0;
}

void VoiceChat::setCallBack(RecordCallback callback, const void* owner)
{
    recordCallback = std::move(callback);
    recordOwner = owner;
}

void VoiceChat::setPlayCallBack(std::function<void(int)> callback, const void* owner)
{
    playCallback = std::move(callback);
    playOwner = owner;
}

void VoiceChat::removeCallBacks(const void* owner)
{
    // Clearing also sets the owner back to null, the owner of callbacks installed without one.
    if (recordOwner == owner)
        setCallBack(nullptr);
    if (playOwner == owner)
        setPlayCallBack(nullptr);
}

void VoiceChat::doCallBack(bool isLimit)
{
    // Calls a copy, so a callback that replaces or removes itself doesn't destroy the function
    // that is still running.
    if (const RecordCallback callback = recordCallback)
        callback(isLimit, recordedSeconds);
}

void VoiceChat::sendPlayEvent(int event)
{
    if (const auto callback = playCallback)
        callback(event);
}

bool VoiceChat::getVoiceData(char* buffer, int size, int& length) const
{
    length = 0;
    if (!buffer || size < 1)
        return false;
    // All or nothing: a clip larger than the buffer is refused, not truncated, and length stays 0.
    const std::string clip = files::read(tmpAmrPath);
    if (clip.empty() || clip.size() > size_t(size))
        return false;
    length = int(clip.copy(buffer, size_t(size)));
    return true;
}

void VoiceChat::sendWhenReady(int channel, int target, int seconds)
{
    sendPending = true;
    sendChannel = channel;
    sendTarget = target;
    sendDuration = seconds;
}

void VoiceChat::sendAmrVoice()
{
    // Takes the request before the checks, so a refused clip needs a new sendWhenReady.
    if (!std::exchange(sendPending, false))
        return;
    std::vector<char> clip(kLargestClip);
    int length = 0;
    constexpr int kNothingRecorded = 784;
    constexpr int kNoReceiver = 791;
    if (!getVoiceData(clip.data(), kLargestClip, length) || sendDuration < 1)
        return showMessageWarn(kNothingRecorded);
    if (sendChannel == kPrivateChannel && sendTarget < 1)
        return showMessageWarn(kNoReceiver);
    const int receiver = sendChannel == kPrivateChannel ? sendTarget : -1;
    ChatProcessor::sharedTalkProcessor()->requestSendVoice(sendChannel, receiver, clip.data(), length, sendDuration);
    // Reached only after the request has been made; the refusals above leave both files in place.
    clearRecord();
}

void VoiceChat::clearRecord()
{
    files::removeFile(tmpWavPath);
    files::removeFile(tmpAmrPath);
}

void VoiceChat::saveVoice(int id, const unsigned char* bytes, int length)
{
    // The id changes only after a successful write. A length of 0 is accepted, a null pointer
    // isn't.
    if (bytes && length >= 0
        && files::writeTemporary(cacheAmrPath, { reinterpret_cast<const char*>(bytes), size_t(length) }))
        cacheVoiceId = id;
}

void VoiceChat::playRecord(int id)
{
    // The test for a positive id keeps -1 from matching the initial cacheVoiceId, when no clip has
    // been saved.
    if (id > 0 && id == cacheVoiceId)
        shell::call("JniRecorder", "onPlayRecord", { cacheAmrPath });
}

void VoiceChat::stopPlay() { shell::call("JniRecorder", "onStopPlayRecord"); }
bool VoiceChat::isPlaying() const { return shell::callBool("JniRecorder", "isPlayingSound"); }
