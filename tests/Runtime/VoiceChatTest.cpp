/*
 * Drives voice recording, sending and the cache of the last clip without a microphone. Time passes
 * only through the calls to breate, and the recorded file is written by the test itself. Results
 * are read from the callback, the posted events, the sent requests and the files left on disk.
 */
#include "Game/Runtime/VoiceChat.h"

#include "Game/Data/GameOptions.h"
#include "engine/file/Files.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"

#include <cstring>

namespace {

constexpr int kSendVoice = 104;

struct VoiceChatTest : GameTest {
    TemporaryFolder folder;
    VoiceChat voice;
    std::vector<std::pair<bool, float>> ended;
    // Built from the folder's path, so folder has to be declared before it.
    std::string recording = folder.path + "tmpVoiceRecordAmr.amr";

    VoiceChatTest()
    {
        GameOptions::GetInst()->maxVoiceRecordTime = 10;
        voice.init();
        voice.setCallBack([this](bool isLimit, float seconds) { ended.emplace_back(isLimit, seconds); });
    }
    // Sets the pending request by hand, as if a recording had just ended, and then sends the file
    // written here.
    void send(int channel, int target, size_t size, int duration = 2)
    {
        engine::files::write(recording, std::string(size, 'v'));
        voice.sendPending = true;
        voice.sendChannel = channel;
        voice.sendTarget = target;
        voice.sendDuration = duration;
        voice.sendAmrVoice();
    }
};

TEST_F(VoiceChatTest, ARecordingEndsAtItsLimitOrWithTheButton)
{
    voice.startRecord();
    // Ten steps of one second reach the limit of 10, which ends the recording. The step after them
    // must not report a second end.
    for (int i = 0; i < 10; ++i)
        voice.breate(1);
    voice.breate(1);
    EXPECT_EQ(ended, (std::vector { std::pair(true, 10.0f) }));

    voice.startRecord();
    voice.breate(0.4f);
    voice.finishRecord();
    EXPECT_EQ(posted(445), 1) << "too short";
    voice.startRecord();
    // A recording of no length at all posts no further event, unlike the one of 0.4 seconds.
    voice.finishRecord();
    EXPECT_EQ(posted(445), 1);
    voice.startRecord();
    voice.breate(1.5f);
    voice.finishRecord();
    // Only the recording that hit the limit and the one of 1.5 seconds reach the callback; the
    // short ones do not.
    EXPECT_EQ(ended.size(), 2u);
    EXPECT_FALSE(ended.back().first);
}

TEST_F(VoiceChatTest, SendsWhatWasRecordedToWhomItBelongs)
{
    voice.sendAmrVoice();
    EXPECT_TRUE(allSent().empty()) << "no panel asked";
    send(3, 55, 100);
    ASSERT_EQ(sentCount(kSendVoice), 1);
    int32_t head[5];
    std::memcpy(head, allSent().back().data(), sizeof(head));
    EXPECT_EQ(head[1], 3);
    // Channel 3 has no single receiver, so the given target 55 goes out as -1.
    EXPECT_EQ(head[2], -1);
    EXPECT_FALSE(engine::files::exists(recording));

    // Three refusals: channel 2 with target 0, a duration of 0, and a file one byte above 61,440.
    // None of them touches the file.
    send(2, 0, 100);
    send(3, 0, 100, 0);
    send(3, 0, 61441);
    EXPECT_EQ(sentCount(kSendVoice), 1);
    EXPECT_TRUE(engine::files::exists(recording)) << "what was refused stays";
    send(3, 0, 61440); // one byte more than the request takes
    EXPECT_EQ(sentCount(kSendVoice), 1);
    EXPECT_FALSE(engine::files::exists(recording));
}

TEST_F(VoiceChatTest, KeepsTheLastClip)
{
    const unsigned char clip[] = { 1, 2, 3 };
    voice.saveVoice(7, clip, 3);
    EXPECT_EQ(voice.getCacheVoiceID(), 7);
    EXPECT_EQ(engine::files::size(folder.path + "cacheVoiceRecordAmr.amr"), 3);
    engine::files::removeFile(folder.path + "cacheVoiceRecordAmr.amr");
    // A folder in the place of the partial file makes the save fail, and the ID must then stay
    // with the clip saved before.
    engine::files::makeDirectories(folder.path + "cacheVoiceRecordAmr.amr.part");
    voice.saveVoice(8, clip, 3);
    EXPECT_EQ(voice.getCacheVoiceID(), 7);
}

} // namespace
