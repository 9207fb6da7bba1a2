/*
 * Plays films made on the spot by the ffmpeg program and checks picture, sound and end against the
 * game's clock. The fixture sets the film opener and adds a player; tests then advance frames,
 * read the colour in the middle and draw sound from the mixer. The last test goes through the
 * opening panel instead.
 */
#include "host/Films.h"
#include "Game/Ui/StageLoadingPanel/Kinds.h"
#include "engine/audio/Audio.h"
#include "engine/file/Files.h"
#include "tests/support/EngineTest.h"
#include "tests/support/Journey.h"

using namespace engine;

namespace {

/// Plays two seconds, red and then blue, with a tone.
class Films : public EngineTest {
protected:
    Films()
        : EngineTest({ 400, 400 })
    {
        setFilmOpener(openFilm);
        // One second of red, one of blue, and a sine tone under both. The faststart flag puts the
        // index at the front, so a file cut short can still be opened.
        const std::string command = "ffmpeg -v error -f lavfi -i 'color=red:s=160x90:d=1[a];color=blue:s=160x90:d=1[b];"
                                    "[a][b]concat,noise=alls=20:allf=t' -f lavfi -i sine=d=2 -movflags +faststart ";
        EXPECT_EQ(std::system((command + folder.path + "film.mp4").c_str()), 0);
        player->setContentSize({ 400, 400 });
        scene->addChild(player);
    }
    ~Films() override { setFilmOpener(nullptr); }

    void play(const char* file)
    {
        player->setFileName(file);
        player->play();
    }
    char shown() // the colour in the middle
    {
        const Color color = pixel(200, 200);
        return color.r > 200 ? 'r' : color.b > 200 ? 'b' : '-';
    }
    static bool isHeard()
    {
        // Interleaved stereo, so the mixer gets half as many frames as there are samples. Mixing
        // uses the sound up: each call moves it on by a tenth of a second.
        std::vector<float> samples(2 * 4410);
        audio::mix(samples.data(), samples.size() / 2);
        return *std::ranges::max_element(samples) > 0.01f;
    }

    VideoPlayer* player = VideoPlayer::create();
};

TEST_F(Films, FollowTheClockUntilTheyEnd)
{
    play("film.mp4");
    for (int i = 0; i < 2; ++i)
        step(1.5f); // opening it took as long, in this frame or in the one before
    run(0.9f);
    EXPECT_EQ(shown(), 'r');
    EXPECT_TRUE(isHeard());
    // Fitted to a width of 400, the film is 225 high and covers y 87.5 to 312.5.
    EXPECT_EQ(pixel(200, 80).r, 0) << "above and below it is black";
    player->pause();
    // The pause has to outlast both this second and the loss of the graphics context, with the red
    // picture still on show.
    run(1);
    OffscreenSurface::loseContext();
    Director::getInstance()->renewContext();
    EXPECT_EQ(shown(), 'r');
    EXPECT_FALSE(isHeard());
    player->resume();
    // 0.9 s before the pause and 0.3 s now make 1.2 s, which is in the blue half.
    run(0.3f);
    EXPECT_EQ(shown(), 'b');
    EXPECT_TRUE(isHeard());
    run(1);
    EXPECT_FALSE(player->isPlaying());
    EXPECT_FALSE(isHeard());
}

TEST_F(Films, LetSoundBeginLater)
{
    // Takes the picture from the first input and the tone from the second, which is delayed by one
    // second.
    const std::string late = "cd " + folder.path + " && ffmpeg -v error -i film.mp4 -itsoffset 1 -i film.mp4 ";
    EXPECT_EQ(std::system((late + "-map 0:v -map 1:a -c copy late.mp4").c_str()), 0);
    play("late.mp4");
    run(0.1f);
    EXPECT_FALSE(isHeard());
    // Called only to use up sound: with the call above, eleven tenths are gone and the tone has
    // begun.
    for (int tenths = 1; tenths < 11; ++tenths)
        isHeard();
    EXPECT_TRUE(isHeard());
}

TEST_F(Films, CatchUpWhileTheGameGoesOn)
{
    play("film.mp4");
    run(0.1f);
    // One frame of ten seconds, five times the film's length, must not end it; the frames after it
    // do.
    step(10);
    EXPECT_TRUE(player->isPlaying());
    run(1);
    EXPECT_FALSE(player->isPlaying());
}

TEST_F(Films, EndWithTheirNode)
{
    play("film.mp4");
    run(0.1f);
    EXPECT_TRUE(isHeard());
    player->removeFromParent();
    step();
    EXPECT_EQ(audio::getPlayingCount(), 0);
}

TEST_F(Films, ShowWhatIsLeftOfADamagedFile)
{
    const std::string whole = files::read("film.mp4");
    // Three quarters keep the red part playable, and the damage is logged when the data runs out.
    writeFile("cut.mp4", whole.substr(0, whole.size() * 3 / 4));
    writeFile("noise.mp4", std::string(5000, 'x'));
    for (const char* file : { "none.mp4", "noise.mp4" }) {
        play(file);
        EXPECT_FALSE(player->isPlaying());
        EXPECT_TRUE(logged(std::string(file) + " can't be played"));
    }
    play("cut.mp4");
    run(0.5f);
    EXPECT_EQ(shown(), 'r');
    run(2);
    EXPECT_FALSE(player->isPlaying());
    EXPECT_TRUE(logged("cut.mp4 is damaged"));
}

using OpeningFilm = Journey;

TEST_F(OpeningFilm, PlaysUntilItIsSkipped)
{
    setFilmOpener(openFilm);
    const int before = audio::getPlayingCount();
    open(kUiOpeningPanel);
    EXPECT_EQ(audio::getPlayingCount(), before + 1);
    wait(1);
    tap("btn_skip");
    EXPECT_TRUE(UiManager::getInstance()->isUiStackEmpty());
    EXPECT_EQ(audio::getPlayingCount(), before);
    // This fixture doesn't reset the opener itself.
    setFilmOpener(nullptr);
}

} // namespace
