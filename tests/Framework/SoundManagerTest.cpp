/*
 * Checks music and effects by measuring what the mixer puts out. The two test sounds hold a
 * constant level, so a single sample tells which one plays and how loudly. The fixture lays out
 * files, sound table and settings before it creates and initialises a fresh manager; the tests
 * then start sounds, advance fades with wait() and compare loudness() or the number of playing
 * sounds.
 */
#include "Game/Framework/SoundManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Ui/StageLoadingPanel/Kinds.h"
#include "engine/audio/Audio.h"
#include "engine/store/Settings.h"
#include "tests/support/UiTest.h"
#include "tests/support/WavFile.h"

#include <cmath>

namespace {

/// Sounds whose level never changes, so that what is heard tells their volume.
struct SoundManagerTest : UiTest {
    SoundManagerTest()
    {
        // The audio engine is shared by the tests, and they check absolute counts, so leftovers
        // from an earlier one must go first.
        engine::audio::stopAll();
        file("sound/low.wav", wavFile(44'100, 60, [](double) { return 0.1; }));
        file("sound/high.wav", wavFile(44'100, 60, [](double) { return 0.4; }));
        // Sound 3 may play twice at once and sound 4 needs an interval between two starts; a 0 in
        // these columns sets no such limit.
        table("sound.csv",
            "TypeID,File,Interval,MaxCountOnce,Volume\n1,low.wav,0,0,1\n2,high.wav,0,0,1\n"
            "3,low.wav,0,2,1\n4,low.wav,10,0,1\n");
        GameOptions::GetInst()->BGMFadeTime = 2;
        for (const char* key : { "AudioStatus", "AudioBGMStatus" })
            engine::settings::remove(key);
        SoundManager::purgeInstance();
        sounds = SoundManager::getInstance();
        sounds->init();
    }
    ~SoundManagerTest() override
    {
        engine::audio::stopAll();
        for (int frame = 0; frame < 200; ++frame)
            engine::audio::update(0); // nobody listens any more
        SoundManager::purgeInstance();
    }
    /// What the speaker gets, in parts of the low sound's full level.
    static float loudness()
    {
        // A level of 0.1 gives 10 / 10 = 1 and a level of 0.4 gives 4, so the high sound counts
        // four times the low one.
        float samples[64] = {};
        engine::audio::mix(samples, 32);
        return std::round(samples[62] * 100) / 10;
    }
    void wait(float seconds)
    {
        // The margin absorbs the rounding error of adding up 0.1: one second makes exactly ten
        // ticks.
        for (float passed = 0; passed < seconds - 0.01f; passed += 0.1f)
            sounds->breathe(0.1f);
    }

    SoundManager* sounds = nullptr;
};

TEST_F(SoundManagerTest, FadesMusicIn)
{
    sounds->playBGM(1, true);
    EXPECT_EQ(loudness(), 0);
    // Music settles at half of its full level, here 0.5, and the fade takes 2 seconds, so halfway
    // through 0.25 is heard.
    wait(1);
    EXPECT_NEAR(loudness(), 0.25, 0.05);
    wait(1);
    EXPECT_NEAR(loudness(), 0.5, 0.05);
    wait(5);
    EXPECT_NEAR(loudness(), 0.5, 0.05);

    sounds->playBGM(1, true);
    EXPECT_NEAR(loudness(), 0.5, 0.05) << "it plays already";
    // Another track replaces the old one at once, without both sounding together, and fades in to
    // half of 4.
    sounds->playBGM(2, true);
    EXPECT_EQ(engine::audio::getPlayingCount(), 1);
    wait(2);
    EXPECT_NEAR(loudness(), 2, 0.1);
    sounds->playBGM("low.wav", false);
    EXPECT_NEAR(loudness(), 0.1, 0.05) << "by its name, at once and softly";
}

TEST_F(SoundManagerTest, RemembersTheMusicWhileItIsOff)
{
    sounds->playBGM(1, true);
    sounds->stopBGM();
    sounds->playBGM(1, true);
    EXPECT_EQ(engine::audio::getPlayingCount(), 0) << "it is still the wanted one";
    sounds->setBGMStatus(false);
    sounds->playBGM(2, true);
    // With music off both requests stay silent. The one by id is remembered, and the later one by
    // name does not displace it: switched on again, the high sound is heard at 2.
    sounds->playBGM("low.wav", true);
    EXPECT_EQ(engine::audio::getPlayingCount(), 0);
    sounds->setBGMStatus(true);
    wait(2);
    EXPECT_NEAR(loudness(), 2, 0.1);
    EXPECT_TRUE(engine::settings::getBool("AudioBGMStatus"));
    sounds->playBGM(5'000, true); // no such music: the old one goes on
    EXPECT_NEAR(loudness(), 2, 0.1);
}

TEST_F(SoundManagerTest, AfterTheLoadingScreenTheSameMusicBeginsAnew)
{
    sounds->playBGM(1, true);
    // Unlike stopBGM(), opening this panel also forgets the wanted track, so the same request
    // starts it again.
    open(kUiStageLoadingPanel);
    EXPECT_EQ(engine::audio::getPlayingCount(), 0);
    sounds->playBGM(1, true);
    EXPECT_EQ(engine::audio::getPlayingCount(), 1);
}

TEST_F(SoundManagerTest, StartsWithEverythingOn)
{
    EXPECT_TRUE(sounds->isBGMOn && sounds->isSoundOn && sounds->isGuildVoiceOn && sounds->isCampVoiceOn);
    sounds->setSoundStatus(false);
    // A new manager has to find the status in the settings, as the old object with its fields is
    // gone.
    SoundManager::purgeInstance();
    sounds = SoundManager::getInstance();
    sounds->init();
    EXPECT_FALSE(sounds->isSoundOn);
    EXPECT_TRUE(sounds->isBGMOn);
    EXPECT_EQ(sounds->playSoundInGame(1), -1);
    sounds->setSoundStatus(true);
}

TEST_F(SoundManagerTest, LimitsEffects)
{
    EXPECT_EQ(sounds->playSoundInGame(0), -1);
    EXPECT_EQ(sounds->playSoundInGame(99), -1);
    // Counts the tries that started something; 0 is a valid sound id, and -1 stands for a refusal.
    const auto started = [this](int id, int times) {
        int count = 0;
        while (times-- > 0)
            count += sounds->playSoundInGame(id) >= 0;
        return count;
    };
    EXPECT_EQ(started(3, 5), 2) << "at most two at once";
    EXPECT_EQ(started(4, 5), 1) << "not again within its interval";
    // Sound 1 has no limit of its own, so it fills up what is left: two of sound 3 and one of
    // sound 4 are playing, and one instance stays free.
    EXPECT_EQ(started(1, 30), engine::audio::kMaxInstances - 1 - 3);
    EXPECT_FALSE(sounds->canPlayMoreSound());

    engine::audio::stopAll();
    const int id = sounds->playSoundInGame(2, true, 0.5f);
    EXPECT_NEAR(loudness(), 2, 0.1);
    // The level drops from 2 to 1, so 0.5 scales what was heard before; as a plain share of the
    // sound's full level of 4 it would have left 2.
    sounds->setSoundVolume(id, 0.5f);
    EXPECT_NEAR(loudness(), 1, 0.1);
    sounds->pauseAll();
    EXPECT_EQ(loudness(), 0);
    sounds->resumeAll();
    sounds->stopSound(id);
    EXPECT_EQ(engine::audio::getPlayingCount(), 0);
    // The id of a refused start may be passed on and yields a duration of 0.
    EXPECT_EQ(sounds->getSoundDuration(-1), 0);
}

} // namespace
