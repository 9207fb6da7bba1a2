/*
 * Gives one player a chat that seems inhabited. On entering he gets a prepared history and a news
 * line. Afterwards say and speak build a message in his own name from a request and send it back
 * to him through publish, which delivers one entry at a time. Recorded sound stays in clips, and
 * messages carry only its number, with which the client asks sendVoice for the bytes. During a
 * battle tick lets a countryman speak up.
 */
#include "Game/Protocol/ChatRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/Battles.h"
#include "sample/server/Nation.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"

#include <map>

namespace sample {

/// The chat rooms, voice clips and announcements.
struct Chat : Feature {
    using Feature::Feature;
    void enter() override;
    void tick() override;

    void say(const Request& request);
    void speak(const Request& request);
    void sendVoice(const Request& request);

    std::vector<ChatroomMessage> history();
    ChatroomMessage messageOf(const Person& person, int channel, std::string_view text) const;
    ChatroomMessage messageOfGameMaster(std::string_view text) const;
    ChatroomMessage ownMessage(int channel, int targetId) const;
    void publish(const ChatroomMessage& message);

    // Keyed by voiceId. Entries are never erased and the keys run from 1 without gaps, which is
    // what lets speak number a new clip by the size of the map.
    std::map<int, std::string> clips;
    // Runs on past the moment of the cheer, so the test for equality in tick holds only once until
    // the fighting stops and resets it.
    int ticksOfBattle = 0;
    // Never reset, as it chooses both the next speaker and the next line.
    size_t cheers = 0;
};

static constexpr Answer<Chat> kAnswers[] = {
    { 103, &Chat::say },
    { 104, &Chat::speak },
    { 105, &Chat::sendVoice },
};
static const RegisterFeature<Chat> kRegistration(kAnswers);

ChatroomMessage Chat::messageOf(const Person& person, int channel, std::string_view text) const
{
    ChatroomMessage message { .channel = channel,
        .senderId = person.id,
        .portraitId = person.portrait,
        .officialType = postTypeOf(player, person.id),
        .camp = person.camp };
    setField(message.senderName, person.name);
    setField(message.text, text);
    return message;
}

ChatroomMessage Chat::messageOfGameMaster(std::string_view text) const
{
    return messageOf({ .id = 0, .name = "GM" }, kChatSystem, text);
}

/// A silent clip of 20 ms frames.
static std::string silenceOf(int seconds) { return "#!AMR\n" + std::string(static_cast<size_t>(seconds) * 50, '|'); }

/// The oldest first.
std::vector<ChatroomMessage> Chat::history()
{
    static constexpr int kClip = 1, kClipSeconds = 4;
    const Person& escort = kPeople[5];
    const std::vector<const Person*> countrymen = peopleOf(player.role.camp);
    ChatroomMessage convoy = messageOf(escort, kChatWorld, std::to_string(escort.id) + ";1;Piet");
    convoy.contentKind = kChatConvoyNotice;
    // Indexes 1 and 2 are read from this list, so the player's camp needs at least three people.
    ChatroomMessage voice = messageOf(*countrymen[2], kChatFaction, "");
    voice.voiceId = kClip;
    voice.voiceSeconds = kClipSeconds;
    // Stored before the list goes out, so the number in the message can already be fetched. Four
    // seconds make 200 frame bytes after the 6 of the header. Entering again overwrites the same
    // key and adds no clip.
    clips[kClip] = silenceOf(kClipSeconds);
    return {
        messageOf(kPeople[0], kChatWorld, "Good morning, everybody. [13][01]"),
        messageOfGameMaster("A new season has begun. Fight fairly!"),
        convoy,
        voice,
        messageOf(kPeople[3], kChatWorld, "Who holds the bridge at Wildbridge? [10]"),
        messageOf(*countrymen[1], kChatFaction, "We meet at the capital."),
    };
}

/// Somebody cheers once in each battle, and somebody else in the next.
void Chat::tick()
{
    static constexpr int kSecondsToCheer = 3;
    static constexpr const char* kCheers[] = { "Hold the line!", "Strike from both sides!", "Well done, archers!",
        "They are giving way!", "For our country!" };
    if (!player.find<Battles>()->isFighting())
        ticksOfBattle = 0;
    else if (++ticksOfBattle == kSecondsToCheer) {
        std::vector<const Person*> crowd = peopleOf(player.role.camp);
        std::erase_if(crowd, [](const Person* person) { return !isOnline(*person); });
        // At least one countryman must be online, because the remainder is taken by the size of
        // the crowd. With three online and cheers at 4, the second of them calls the fifth line.
        publish(messageOf(*crowd[cheers % crowd.size()], kChatFaction, kCheers[cheers % std::size(kCheers)]));
        ++cheers;
    }
}

void Chat::enter()
{
    player.sendList(99, history());
    S2CMessagePublish news {};
    setField(news.text, "The gates of the capitals are open.");
    player.send(news);
}

ChatroomMessage Chat::ownMessage(int channel, int targetId) const
{
    ChatroomMessage message { .channel = channel,
        .senderId = player.role.playerId,
        .portraitId = player.role.portraitId,
        .officialType = player.attributes.officialType,
        .camp = player.role.camp };
    // Copies as many bytes as the message's field has, so the role's name must be at least that
    // long.
    std::memcpy(message.senderName, player.role.name, sizeof(message.senderName));
    if (const Person* target = findPerson(targetId))
        setField(message.targetName, target->name);
    return message;
}

void Chat::publish(const ChatroomMessage& message) { player.sendEntry(100, message); }

void Chat::say(const Request& request)
{
    const auto asked = request.as<RequestSendMessage>();
    // The channel comes from the client and is forced into the known range before it is used.
    ChatroomMessage message = ownMessage(std::clamp<int>(asked.channel, kChatWorld, kChatSystem), asked.targetId);
    setField(message.text, engine::fieldText(asked.text));
    publish(message);
    // The answer follows the player's own line. A private message to an unknown id gets none,
    // since the second branch asks for the system channel.
    if (const Person* target = findPerson(asked.targetId); target && message.channel == kChatPrivate)
        publish(messageOf(*target, kChatPrivate, "I am busy. Let us talk later."));
    else if (message.channel == kChatSystem)
        publish(messageOfGameMaster("Thank you. We will look into it."));
}

void Chat::speak(const Request& request)
{
    const auto asked = request.as<RequestSendVoice>();
    // The size is the client's claim about a fixed array, so it must be checked before assign
    // reads that many bytes.
    if (asked.size < 1 || asked.size > static_cast<int>(sizeof(asked.data)))
        return;
    // With only the clip from the history stored, the first recording becomes number 2.
    const int id = static_cast<int>(clips.size()) + 1;
    clips[id].assign(asked.data, static_cast<size_t>(asked.size));
    // The upper bound is the private channel here, whereas say accepts channels up to the system
    // one.
    ChatroomMessage message = ownMessage(std::clamp<int>(asked.channel, kChatWorld, kChatPrivate), asked.targetId);
    message.voiceId = id;
    message.voiceSeconds = asked.seconds;
    publish(message);
}

void Chat::sendVoice(const Request& request)
{
    const auto clip = clips.find(request.word(1));
    if (clip == clips.end())
        return;
    // The size counts the sound alone. The head and the bytes go out joined as one block, so the
    // client can tell where the clip ends.
    const S2CVoice head { .voiceId = clip->first, .size = static_cast<int32_t>(clip->second.size()) };
    player.sendBytes(std::string(reinterpret_cast<const char*>(&head), sizeof(head)) + clip->second);
}

} // namespace sample
