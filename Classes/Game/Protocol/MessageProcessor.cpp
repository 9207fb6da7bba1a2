/*
 * Receives announcement record 69 and splits it by kind: kind 1 is shown at once as a system
 * message, kind 0 waits in the queue of its channel until a listener of kAnnouncementArrived takes
 * it.
 */
#include "Game/Protocol/MessageProcessor.h"

#include "Game/Framework/MessageTips.h"
#include "Game/Runtime/Post.h"
#include "engine/base/Utf8.h"

const Incoming<MessageProcessor> MessageProcessor::kIncoming[] = {
    { 69, &MessageProcessor::processMessagePublish },
};

MessageProcessor* MessageProcessor::sharedMessageProcessor() { return shared(); }

int MessageProcessor::init()
{
    // clear() also unregisters, so it has to run before the registration, not after.
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void MessageProcessor::clear()
{
    unregisterIncoming(kIncoming);
    for (auto& queue : announcements)
        queue.clear();
}

void MessageProcessor::processMessagePublish(unsigned, const void* record, unsigned length)
{
    const auto* message = readRecord<S2CMessagePublish>(record, length);
    if (!message)
        return;
    if (message->kind == 1)
        showMessageSystem(message->channel, std::string(engine::fieldText(message->text)).c_str());
    if (message->kind != 0)
        return;
    // The index is checked because the channel comes from the server. With four queues, channel 4
    // is not stored, though the message below is still posted.
    if (message->channel >= 0 && message->channel < static_cast<int>(std::size(announcements)))
        announcements[message->channel].push_back(*message);
    post(kAnnouncementArrived);
}
