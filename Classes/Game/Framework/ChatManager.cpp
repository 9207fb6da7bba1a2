/*
 * Stores arriving chat messages and paces those that wait to be shown. A message is copied into
 * its own channel and into channel 0; the waiting ones go into a separate queue. breathe runs down
 * a pause and then lets nextMessage take the oldest from that queue, post it and set the next
 * pause. Paths of voice files are kept by voice id beside this.
 */
#include "Game/Framework/ChatManager.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/ChatProcessor.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/Post.h"

static constexpr size_t kKeptMessages = 80;
static constexpr float kSkipSeconds = 0.5f;

ChatManager::ChatManager()
    : displaySeconds(GameOptions::GetInst()->BGMFadeTime)
{
}

void ChatManager::addPlayerMessage(const ChatroomMessage* message, bool notify)
{
    if (!message || message->channel < 0 || message->channel >= kChannels)
        return;
    const auto keep = [message](Messages& list) {
        list.push_front(*message);
        if (list.size() > kKeptMessages)
            list.pop_back();
    };
    keep(channels[message->channel]);
    // A message of channel 0 is in that list already; without this test it would appear there
    // twice.
    if (message->channel != 0)
        keep(channels[0]);
    if (notify)
        post(kChatStored);
}

void ChatManager::addUnReadMessage(const ChatroomMessage* message)
{
    if (!message)
        return;
    if (unread.size() > kKeptMessages)
        unread.pop_back();
    unread.push_front(*message);
}

void ChatManager::breathe(float dt)
{
    if (untilNext > 0)
        untilNext -= dt;
    else if (!unread.empty())
        nextMessage();
}

bool ChatManager::isAutoPlayVoice() const
{
    // In the last battle voices play whatever the player has set; otherwise a stored 1 turns them
    // off, and the default 0 leaves them on.
    return player().getCountryWarState() == kWarLastBattle
        || HelperUtils::getDefualtDataByPlayer("auto_voice_close", 0) != 1;
}

void ChatManager::nextMessage()
{
    if (unread.empty())
        return;
    current = unread.back();
    unread.pop_back();
    // Holds for whatever is passed over: a text outside a battle, or a voice that does not play by
    // itself.
    untilNext = kSkipSeconds;
    if (current.voiceSeconds >= 1) {
        if (isAutoPlayVoice()) {
            ChatProcessor::sharedTalkProcessor()->requestVoiceDataById(current.voiceId);
            // A voice of 4 seconds holds the queue for 5.
            untilNext = static_cast<float>(current.voiceSeconds) + 1;
        }
    } else if (GameManager::getInstance()->isInStage(kBattleStage)) {
        untilNext = displaySeconds;
    } else {
        return; // texts appear over battles only
    }
    post(kChatToShow, &current);
}

// A second path for the same id is ignored until the first is removed.
void ChatManager::addVoiceFilePath(int voiceId, const std::string& path) { voiceFiles.try_emplace(voiceId, path); }

std::string ChatManager::getVoiceFilePath(int voiceId) const
{
    const auto found = voiceFiles.find(voiceId);
    return found == voiceFiles.end() ? std::string() : found->second;
}

void ChatManager::removeVoiceFilePath(int voiceId) { voiceFiles.erase(voiceId); }
