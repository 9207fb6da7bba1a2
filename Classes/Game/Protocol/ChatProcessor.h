/*
 * Declares the handler that sends chat texts and voice clips and receives them through a table of
 * record ids. Call init before messages are expected.
 */
#pragma once

#include "Game/Runtime/ProtocolProcessor.h"

#include <string>

/// Chat texts and voice clips.
class ChatProcessor : public SharedProcessor<ChatProcessor> {
public:
    static ChatProcessor* sharedTalkProcessor();

    virtual int init();
    void clear();

    /// The target is -1 except on the private channel 2.
    void requestSendMessage(int channel, int targetId, const std::string& text);
    // Sends nothing if `data` is null or `size` is outside 1 to 61439.
    void requestSendVoice(int channel, int targetId, const char* data, int size, int seconds);
    void requestVoiceDataById(int voiceId);

private:
    void processRecvHistoryMessage(unsigned, const void*, unsigned);
    void processRecvMessage(unsigned, const void*, unsigned);
    void processRecvVoice(unsigned, const void*, unsigned);

    static const Incoming<ChatProcessor> kIncoming[];
};
