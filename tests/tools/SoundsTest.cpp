/*
 * Checks the sample's finished sounds by decoding them, and the program that makes sounds by
 * running it on a table of the test's own. The music is judged by its length and by how smoothly
 * its last sample leads back to its first.
 */
#include "engine/audio/Decoder.h"
#include "engine/file/Files.h"
#include "host/Sample.h"
#include "tests/support/TemporaryFolder.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <vector>

namespace fs = std::filesystem;

namespace {

std::unique_ptr<engine::audio::Decoder> open(const fs::path& file)
{
    return engine::audio::Decoder::open(std::make_shared<const std::string>(engine::files::read(file.string())));
}

const fs::path kMade = sampleFolder() + "sounds/sound";

TEST(SoundsTest, MusicGoesOnForAMinuteOrMore)
{
    for (const fs::path& file : fs::directory_iterator(kMade))
        if (file.filename().string().starts_with("music")) {
            // A file that cannot be decoded counts as 0 seconds, so it fails here under its name
            // instead of crashing the test.
            const auto music = open(file);
            EXPECT_GE(music ? music->seconds : 0, 60) << file;
        }
}

/// The loudest piece shows it best.
TEST(SoundsTest, TheEndOfMusicRunsIntoItsBeginning)
{
    const auto music = open(kMade / "music_login.ogg");
    ASSERT_TRUE(music);
    std::vector<float> left;
    float part[2 * 1024];
    // Each frame holds two samples side by side, so every second one gives the left channel.
    while (const size_t frames = music->read(part, 1024))
        for (size_t i = 0; i < frames; ++i)
            left.push_back(part[2 * i]);

    // The jump from the sample before i to sample i. At i = left.size() the index wraps to 0,
    // which measures the seam; i must be at least 1.
    const auto stepTo = [&](size_t i) { return std::abs(left[i % left.size()] - left[i - 1]); };
    float usual = 0;
    // The yardstick is the largest of the 19 jumps after the start and the 19 before the end.
    for (size_t i = 1; i < 20; ++i)
        usual = std::max({ usual, stepTo(i), stepTo(left.size() - i) });
    EXPECT_LE(stepTo(left.size()), usual);
}

TEST(SoundsTest, ASoundWithoutNotesFailsAndIsNamed)
{
    const TemporaryFolder folder;
    engine::files::write(folder.path + "sound.csv", "TypeID,File\n1,click.ogg\n2,thunder.ogg\n");
    const std::string command = "$ARM64_RUN \"" + sampleFolder() + "../make_sounds\" " + folder.path + "made "
        + folder.path + "sound.csv 2>" + folder.path + "said";
    EXPECT_NE(std::system(command.c_str()), 0);
    EXPECT_NE(engine::files::read(folder.path + "said").find("thunder.ogg"), std::string::npos);
}

} // namespace
