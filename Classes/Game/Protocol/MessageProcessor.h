#pragma once

#include "Game/Protocol/ChatRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"

#include <deque>

/// The server's scrolling announcements, waiting to be shown.
class MessageProcessor : public SharedProcessor<MessageProcessor> {
public:
    static MessageProcessor* sharedMessageProcessor();

    virtual int init();
    void clear();

    std::deque<S2CMessagePublish> announcements[4]; // by channel, the oldest first

private:
    void processMessagePublish(unsigned, const void*, unsigned);

    static const Incoming<MessageProcessor> kIncoming[];
};
