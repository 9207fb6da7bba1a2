/*
 * Makes short tones as WAV and Ogg Vorbis files, plays them and checks volume, end, limits and
 * callbacks. A sound moves on in two ways: update() counts by the clock, while mix() takes samples
 * as an output device would, and for some time after a mix the clock no longer ends sounds. The
 * playing sounds are shared by the whole program, so each test stops them all and then updates
 * until the device counts as silent, or the next test would start in the wrong state.
 */
#include "engine/audio/Audio.h"
#include "engine/audio/Decoder.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WavFile.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <future>
#include <gtest/gtest.h>
#include <vorbis/vorbisenc.h>

namespace {

using namespace engine;

/// Half a second of an even tone at half volume.
std::string wavTone(int rate, double seconds = 0.5, uint32_t width = 2)
{
    return wavFile(rate, seconds, [](double time) { return 0.5 * std::sin(time * 2 * M_PI * 441); }, width);
}

// Encodes a mono tone in memory: the samples go to the encoder, which gives blocks, these give
// packets, and the packets are gathered into the pages that make up the file.
std::string oggTone(int rate, double seconds = 0.5)
{
    std::string file;
    vorbis_info info;
    vorbis_info_init(&info);
    vorbis_encode_init_vbr(&info, 1, rate, 0.3f);
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state encoder;
    vorbis_analysis_init(&encoder, &info);
    vorbis_block block;
    vorbis_block_init(&encoder, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);
    ogg_page page;
    const auto collect = [&] {
        file.append(reinterpret_cast<const char*>(page.header), size_t(page.header_len));
        file.append(reinterpret_cast<const char*>(page.body), size_t(page.body_len));
    };
    ogg_packet packets[3];
    vorbis_analysis_headerout(&encoder, &comment, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& packet : packets)
        ogg_stream_packetin(&stream, &packet);
    // Flushing puts the three headers on pages of their own, because Vorbis audio has to begin on
    // a fresh page.
    while (ogg_stream_flush(&stream, &page))
        collect();
    const int frames = int(rate * seconds);
    float** samples = vorbis_analysis_buffer(&encoder, frames);
    for (int i = 0; i < frames; ++i)
        samples[0][i] = 0.5f * float(std::sin(i * 2 * M_PI * 441 / rate));
    vorbis_analysis_wrote(&encoder, frames);
    // A count of zero tells the encoder that the stream ends; without it the last blocks would not
    // come out.
    vorbis_analysis_wrote(&encoder, 0);
    while (vorbis_analysis_blockout(&encoder, &block) == 1) {
        vorbis_analysis(&block, nullptr);
        vorbis_bitrate_addblock(&block);
        ogg_packet packet;
        while (vorbis_bitrate_flushpacket(&encoder, &packet))
            ogg_stream_packetin(&stream, &packet);
    }
    // Flush also gives out a page that is not full, so the tail of the tone is not lost.
    while (ogg_stream_flush(&stream, &page))
        collect();
    // Cleared in the reverse order of setting up, with the info last because the encoder state
    // refers to it.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&encoder);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}

struct Audio : testing::Test {
    // Stands before the two paths, since members are initialised in order and both are built from
    // it.
    TemporaryFolder folder;
    std::string wav = folder.path + "tone.wav";
    std::string ogg = folder.path + "tone.ogg";

    void SetUp() override
    {
        files::write(wav, wavTone(22050));
        files::write(ogg, oggTone(44100));
    }
    void TearDown() override
    {
        audio::stopAll();
        stopListening();
    }

    // Updates without a mix between them make the audio go by the clock again. They pass 0 s, so
    // no sound is moved on by them.
    static void stopListening()
    {
        for (int frame = 0; frame < 200; ++frame)
            audio::update(0);
    }

    // Mixes the next frames, two floats for each, and gives the highest sample, which for a sine
    // is its volume. The call also moves the playing sounds on by that much.
    static float loudest(size_t frames)
    {
        std::vector<float> output(2 * frames);
        audio::mix(output.data(), frames);
        return *std::ranges::max_element(output);
    }
};

TEST_F(Audio, EndsByTheClockAndCallsBackOnce)
{
    std::vector<std::string> finished;
    const auto note = [&](int, const std::string& file) { finished.push_back(file); };
    const int first = audio::play(wav);
    const int looped = audio::play(ogg, true);
    ASSERT_GE(first, 0);
    EXPECT_NEAR(audio::getDuration(first), 0.5f, 0.001f);
    EXPECT_NEAR(audio::getDuration(looped), 0.5f, 0.01f);
    audio::setFinishCallback(first, note);
    audio::setFinishCallback(looped, note);
    audio::update(0.3f);
    audio::pause(first);
    // The paused sound stays at 0.3 s, while the looped one passes its end at 0.5 s and goes on
    // without a callback. The next 0.3 s bring the first to 0.6 s and so to its end.
    audio::update(0.3f);
    EXPECT_EQ(audio::getPlayingCount(), 2);
    audio::resumeAll();
    audio::update(0.3f);
    EXPECT_EQ(finished, std::vector { wav });
    EXPECT_EQ(audio::getPlayingCount(), 1);
    // The number of an ended sound, or -1 from a refused one, may still be passed in.
    audio::stop(first);
    audio::setVolume(-1, 1);
    EXPECT_EQ(audio::getDuration(first), 0);
    EXPECT_GT(audio::play(wav), looped) << "a number is not used again";
}

TEST_F(Audio, GoesOnByTheClockWhenTheDeviceAsksNoMore)
{
    audio::play(wav);
    loudest(100);
    // Both updates are far longer than the half second of the file, yet the sound stays, as it was
    // the device that moved it last.
    audio::update(3);
    audio::update(1);
    EXPECT_EQ(audio::getPlayingCount(), 1) << "a slow frame tells of the time before, when the device asked";
    stopListening();
    audio::update(1);
    EXPECT_EQ(audio::getPlayingCount(), 0);
}

TEST_F(Audio, GoesOnWhileAStoppedSoundStillEnds)
{
    // Static so that the local class can reach it, and so that the destructor below does not wait
    // for the thread: a future from std::async blocks when it is destroyed.
    static std::future<int> asked;
    struct Film : audio::Decoder {
        ~Film() override
        {
            // Another thread asks for the count while the decoder is being destroyed. If stop()
            // still held a lock that the count needs, the answer would not come within the 5 s.
            asked = std::async(std::launch::async, audio::getPlayingCount);
            EXPECT_EQ(asked.wait_for(std::chrono::seconds(5)), std::future_status::ready);
        }
        size_t read(float*, size_t) override { return 0; }
        void rewind() override { }
    };
    audio::stop(audio::play(std::make_unique<Film>()));
}

TEST_F(Audio, ProfilesAndTheLimitRefuse)
{
    // At most two at once, and at least 0.1 s from one start to the next. At the third try the
    // first sound is 0.22 s old and still plays, so it is the number that refuses.
    const audio::Profile profile { "step", 2, 0.1f };
    EXPECT_GE(audio::play(wav, false, 1, &profile), 0);
    EXPECT_EQ(audio::play(wav, false, 1, &profile), -1) << "too soon";
    audio::update(0.11f);
    EXPECT_GE(audio::play(wav, false, 1, &profile), 0);
    audio::update(0.11f);
    EXPECT_EQ(audio::play(wav, false, 1, &profile), -1) << "too many";
    while (audio::getPlayingCount() < audio::kMaxInstances)
        ASSERT_GE(audio::play(wav), 0);
    EXPECT_EQ(audio::play(wav), -1);
}

TEST_F(Audio, TheMixHasTheToneAtItsVolume)
{
    files::write(folder.path + "coarse.wav", wavTone(22050, 0.5, 1));
    files::write(folder.path + "fine.wav", wavTone(22050, 0.5, 3));
    for (const std::string& file : { wav, folder.path + "coarse.wav", folder.path + "fine.wav", ogg }) {
        const int id = audio::play(file);
        EXPECT_NEAR(loudest(4410), 0.5f, 0.03f) << file;
        audio::setVolume(id, 0.5f);
        EXPECT_NEAR(loudest(4410), 0.25f, 0.02f) << file;
        // With the two readings before it this makes 22820 frames, a little more than the 22050 of
        // half a second at 44100 a second.
        loudest(14000); // past the end
        EXPECT_EQ(loudest(100), 0) << file;
        // The mix came to the end of the sound; the update takes it off the count.
        audio::update(0);
        EXPECT_EQ(audio::getPlayingCount(), 0) << file;

        const int music = audio::play(file, true);
        loudest(30000); // past the end
        EXPECT_NEAR(loudest(4410), 0.5f, 0.03f) << file << " begins anew";
        audio::stop(music);
    }
}

TEST_F(Audio, BrokenFilesAreRefusedOrEnd)
{
    EXPECT_EQ(audio::play("missing.ogg"), -1);
    // A fixed start gives the same damage in each run, so a failure can be repeated.
    unsigned seed = 7;
    for (const std::string& whole : { wavTone(8000, 0.05), oggTone(8000, 0.05) })
        for (int round = 0; round < 300; ++round) {
            std::string broken = whole;
            for (int i = 0; i < 4; ++i) {
                seed = seed * 1103515245 + 12345;
                // The first four bytes stay whole, so that the format is still recognised and the
                // damage reaches its decoder.
                broken[4 + (seed >> 8) % (broken.size() - 4)] = char(seed >> 24);
            }
            // Each third round also cuts the file short, down to four bytes at the least.
            broken.resize(round % 3 ? broken.size() : 4 + (seed >> 8) % (broken.size() - 4));
            const auto decoder = audio::Decoder::open(std::make_shared<const std::string>(broken));
            std::vector<float> samples(2 * 1024);
            // No sample is compared: opening may give null and reading may end early, but neither
            // may crash. The limit of 50 stops a damaged file that never ends.
            for (int reads = 0; decoder && reads < 50 && decoder->read(samples.data(), 1024); ++reads) { }
        }
}

} // namespace
