#include "Game/Protocol/ChatRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"

#include <map>

namespace sample {

/// The chat rooms, voice clips and announcements.
struct Chat : Feature {
    using Feature::Feature;
    void enter() override;

    void say(const Request& request);
    void speak(const Request& request);
    void sendVoice(const Request& request);

    ChatroomMessage ownMessage(int channel, int targetId) const;
    void publish(const ChatroomMessage& message);

    std::map<int, std::string> clips;
};

static constexpr int kPrivate = 2;

static constexpr Answer<Chat> kAnswers[] = {
    { 103, &Chat::say },
    { 104, &Chat::speak },
    { 105, &Chat::sendVoice },
};
static const RegisterFeature<Chat> kRegistration(kAnswers);

static ChatroomMessage messageOf(const Person& person, int channel, std::string_view text)
{
    ChatroomMessage message {
        .channel = channel, .senderId = person.id, .portraitId = person.portrait, .camp = person.camp
    };
    setField(message.senderName, person.name);
    setField(message.text, text);
    return message;
}

void Chat::enter()
{
    player.sendList(99,
        std::vector {
            messageOf(kPeople[0], 0, "Good morning, everybody."),
            messageOf(kPeople[3], 0, "Who holds the bridge at Wildbridge?"),
            messageOf(kPeople[1], 1, "We meet at the capital."),
        });
    S2CMessagePublish news {};
    setField(news.text, "The gates of the capitals are open.");
    player.send(news);
}

ChatroomMessage Chat::ownMessage(int channel, int targetId) const
{
    ChatroomMessage message { .channel = channel,
        .senderId = player.role.playerId,
        .portraitId = player.role.portraitId,
        .camp = player.role.camp };
    std::memcpy(message.senderName, player.role.name, sizeof(message.senderName));
    if (const Person* target = findPerson(targetId))
        setField(message.targetName, target->name);
    return message;
}

void Chat::publish(const ChatroomMessage& message) { player.sendEntry(100, message); }

void Chat::say(const Request& request)
{
    const auto asked = request.as<RequestSendMessage>();
    ChatroomMessage message = ownMessage(std::clamp(asked.channel, 0, kPrivate), asked.targetId);
    setField(message.text, engine::fieldText(asked.text));
    publish(message);
    if (const Person* target = findPerson(asked.targetId); target && message.channel == kPrivate)
        publish(messageOf(*target, kPrivate, "I am busy. Let us talk later."));
}

void Chat::speak(const Request& request)
{
    const auto asked = request.as<RequestSendVoice>();
    if (asked.size < 1 || asked.size > static_cast<int>(sizeof(asked.data)))
        return;
    const int id = static_cast<int>(clips.size()) + 1;
    clips[id].assign(asked.data, static_cast<size_t>(asked.size));
    ChatroomMessage message = ownMessage(std::clamp(asked.channel, 0, kPrivate), asked.targetId);
    message.voiceId = id;
    message.voiceSeconds = asked.seconds;
    publish(message);
}

void Chat::sendVoice(const Request& request)
{
    const auto clip = clips.find(request.word(1));
    if (clip == clips.end())
        return;
    const S2CVoice head { .voiceId = clip->first, .size = static_cast<int32_t>(clip->second.size()) };
    player.sendBytes(std::string(reinterpret_cast<const char*>(&head), sizeof(head)) + clip->second);
}

} // namespace sample
