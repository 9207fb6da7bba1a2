/*
 * Packs outgoing chat texts, voice clips and clip requests into records, and hands incoming ones
 * to the singletons that keep them: texts go to ChatManager, clips to VoiceChat. kIncoming ties
 * the record ids 99 to 101 to their handlers, which are registered by init and released by clear.
 * No chat is kept here, and a record that cannot be read is dropped without a message.
 */
#include "Game/Protocol/ChatProcessor.h"

#include "Game/Framework/ChatManager.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/VoiceChat.h"

const Incoming<ChatProcessor> ChatProcessor::kIncoming[] = {
    { 99, &ChatProcessor::processRecvHistoryMessage },
    { 100, &ChatProcessor::processRecvMessage },
    { 101, &ChatProcessor::processRecvVoice },
};

ChatProcessor* ChatProcessor::sharedTalkProcessor() { return shared(); }

int ChatProcessor::init()
{
    // Takes back the rows of an earlier init, so that init can be called again.
    clear();
    registerIncoming(kIncoming);
    return 1;
}

void ChatProcessor::clear() { unregisterIncoming(kIncoming); }

void ChatProcessor::requestSendMessage(int channel, int targetId, const std::string& text)
{
    RequestSendMessage request { .channel = channel, .targetId = targetId };
    setFieldTerminated(request.text, text);
    sendRecord(request);
}

void ChatProcessor::requestSendVoice(int channel, int targetId, const char* data, int size, int seconds)
{
    RequestSendVoice request { .channel = channel, .targetId = targetId, .seconds = seconds, .size = size };
    // Checked before the copy, since data holds 61439 bytes at most. The caller is not told when
    // nothing is sent.
    if (!data || size < 1 || size > static_cast<int>(sizeof(request.data)))
        return;
    std::memcpy(request.data, data, static_cast<size_t>(size));
    // Sends the 20 bytes before data plus the clip, not the whole record: a clip of 1000 bytes
    // goes out as 1020.
    sendRecord(request, offsetof(RequestSendVoice, data) + static_cast<size_t>(size));
}

void ChatProcessor::requestVoiceDataById(int voiceId) { sendWords(105, voiceId); }

void ChatProcessor::processRecvHistoryMessage(unsigned, const void* record, unsigned length)
{
    std::vector<ChatroomMessage> messages;
    if (!copyEntries(record, length, messages))
        return;
    // After a lost line most of it is kept already, for the longest time in its own channel.
    std::erase_if(messages, [](const ChatroomMessage& message) {
        // The range test comes first, so getMessages is not asked for a channel that does not
        // exist. Equality compares the whole record, field by field.
        return message.channel < 0 || message.channel >= ChatManager::kChannels
            || std::ranges::count(ChatManager::getInstance()->getMessages(message.channel), message) > 0;
    });
    // The flag is true for the last message alone. The loop must go by reference, because the last
    // one is recognised by its address.
    for (const ChatroomMessage& message : messages)
        ChatManager::getInstance()->addPlayerMessage(&message, &message == &messages.back());
}

void ChatProcessor::processRecvMessage(unsigned, const void* record, unsigned length)
{
    const auto* arrived = readRecord<S2CChatMessage>(record, length);
    if (!arrived)
        return;
    const ChatroomMessage& message = arrived->message;
    ChatManager::getInstance()->addPlayerMessage(&message, true);
    // System lines (channel 3) and the player's own messages are shown but do not count as unread.
    if (message.channel != 3 && message.senderId != player().role.playerId)
        ChatManager::getInstance()->addUnReadMessage(&message);
}

void ChatProcessor::processRecvVoice(unsigned, const void* record, unsigned length)
{
    // The entries are single bytes, so the count is the clip's length. It has to be read
    // successfully before the record is cast below.
    const std::optional<int> size = countEntries(record, length, 1, { offsetof(S2CVoice, size), sizeof(S2CVoice) });
    if (!size)
        return;
    const int voiceId = static_cast<const S2CVoice*>(record)->voiceId;
    VoiceChat::getInstance()->saveVoice(voiceId, static_cast<const unsigned char*>(record) + sizeof(S2CVoice), *size);
    // Playing gets the id alone, so the clip must have been saved before.
    VoiceChat::getInstance()->playRecord(voiceId);
}
