/*
 * Feeds messages into the chat manager and checks what it stores by channel and when it hands
 * unread voices on to the screen. Handing on is driven by breathe, which `wait` calls in steps of
 * a tenth of a second. The fixture listens to message 583 and notes the voice ids in their order
 * of arrival.
 */
#include "Game/Framework/ChatManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Runtime/HelperUtils.h"
#include "tests/support/UiTest.h"

namespace {

struct ChatManagerTest : UiTest {
    ChatManagerTest()
    {
        GameOptions::GetInst()->BGMFadeTime = 2;
        // The manager is made anew after the fade time is set, so that no messages of an earlier
        // test remain.
        ChatManager::purgeInstance();
        chat = ChatManager::getInstance();
        whenPosted(583,
            [this](const void* message) { shown.push_back(static_cast<const ChatroomMessage*>(message)->voiceId); });
    }
    ~ChatManagerTest() override { ChatManager::purgeInstance(); }
    /// A voice of that many seconds, or a text.
    void queue(int id, int seconds)
    {
        const ChatroomMessage message { .channel = 1, .voiceId = id, .voiceSeconds = seconds };
        chat->addUnReadMessage(&message);
    }
    void wait(float seconds)
    {
        // The margin of 0.01 absorbs rounding in the sum of tenths: wait(0.1f) makes exactly one
        // step and not two.
        for (float passed = 0; passed < seconds - 0.01f; passed += 0.1f)
            chat->breathe(0.1f);
    }

    ChatManager* chat = nullptr;
    std::vector<int> shown; // in the order in which they reached the screen
};

// Of the ids 0 to 80 the first drops out, and the newest stands in front. Channel 0 holds the
// messages of channel 2 as well. The flag is set for the last message, so 231 is posted once; null
// and the channels -1 and 4 add nothing to that.
TEST_F(ChatManagerTest, KeepsTheLastEightyOfAChannel)
{
    for (int i = 0; i < 81; ++i) {
        const ChatroomMessage message { .channel = 2, .voiceId = i };
        chat->addPlayerMessage(&message, i == 80);
    }
    EXPECT_EQ(posted(231), 1);
    for (const int channel : { 2, 0 }) {
        ASSERT_EQ(chat->getMessages(channel).size(), 80);
        EXPECT_EQ(chat->getMessages(channel).front().voiceId, 80);
        EXPECT_EQ(chat->getMessages(channel).back().voiceId, 1);
    }
    EXPECT_TRUE(chat->getMessages(1).empty());
    for (const int channel : { -1, 4 }) {
        const ChatroomMessage message { .channel = channel };
        chat->addPlayerMessage(&message, true);
    }
    chat->addPlayerMessage(nullptr, true);
    EXPECT_EQ(posted(231), 1);
}

// The second voice has to wait for the five seconds of the first and appears between 5.9 and 6.3.
// The text with id 3 does not reach the screen here, and each voice shown sends one request 105.
TEST_F(ChatManagerTest, HandsVoicesOnOneAfterTheOther)
{
    queue(1, 5);
    queue(2, 1);
    queue(3, 0); // a text, outside of a battle
    queue(4, 1);
    wait(5.9f);
    EXPECT_EQ(shown, std::vector { 1 });
    wait(0.4f);
    EXPECT_EQ(shown, (std::vector { 1, 2 }));
    EXPECT_EQ(sentCount(105), 2);
    wait(3);
    EXPECT_EQ(shown, (std::vector { 1, 2, 4 }));

    // With automatic play closed there is nothing to wait for: two voices of a minute each appear
    // within three seconds.
    HelperUtils::setDefualtDataByPlayer("auto_voice_close", 1);
    forget();
    queue(5, 60);
    queue(6, 60);
    wait(3);
    EXPECT_EQ(shown, (std::vector { 1, 2, 4, 5, 6 }));
    EXPECT_TRUE(allSent().empty()) << "a voice that does not play is not asked for";
}

// Of the ids 0 to 81 the oldest has given way, so the first one handed on is 1.
TEST_F(ChatManagerTest, DropsTheOldestUnread)
{
    for (int i = 0; i < 82; ++i)
        queue(i, 1);
    wait(0.1f);
    EXPECT_EQ(shown, std::vector { 1 });
}

// A second path for the same id does not replace the first; after the removal the answer is an
// empty string.
TEST_F(ChatManagerTest, KnowsWhereVoicesLie)
{
    chat->addVoiceFilePath(7, "first");
    chat->addVoiceFilePath(7, "second");
    EXPECT_EQ(chat->getVoiceFilePath(7), "first");
    chat->removeVoiceFilePath(7);
    EXPECT_EQ(chat->getVoiceFilePath(7), "");
}

} // namespace
