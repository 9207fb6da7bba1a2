/*
 * Checks the caches of textures and sprite frames: finding and dropping entries, loading on
 * another thread, decoding ahead and replacing pixels. Each test writes its pictures and sheets as
 * files, loads them by name and looks at the cache, at reference lifetimes or at pixels on screen.
 * Objects live on while a sprite, a RefPtr or the autorelease pool holds them, so several tests
 * call step to empty the pool before they expect something to go. Answers from the worker also
 * arrive during a step.
 */
#include "engine/draw/Sprite.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/picture/Texture.h"
#include "tests/support/EngineTest.h"

#include <chrono>
#include <random>
#include <thread>

using namespace engine;

class PictureTest : public EngineTest {
protected:
    // The picture is 40 wide: "y.png" ends exactly at 10 + 30 = 40 and counts, while "outside.png"
    // ends at 41 and does not.
    static constexpr const char* kSheet = R"(<plist><dict>
            <key>frames</key><dict>
                <key>ui/x+1.png</key><string>0 0 10 20</string>
                <key>y.png</key><string>10 0 30 10</string>
                <key>odd.png</key><string>somewhere</string>
                <key>outside.png</key><string>10 0 31 10</string>
            </dict>
            <key>metadata</key><dict><key>textureFileName</key><string>a.png</string></dict>
        </dict></plist>)";
    // The folder is empty or ends with a slash, as names are simply appended. The sheet names its
    // picture without a folder, so it is looked for beside the sheet.
    void writeSheet(const std::string& folder)
    {
        writePicture(folder + "a.png", 40, 20, { 200, 100, 50, 255 });
        writeFile(folder + "a.plist", kSheet);
    }
    // Takes a reference so that the loop sees what a callback changes during step. It gives up
    // after 2000 rounds without failing, so the caller checks the outcome itself.
    void waitFor(const bool& done)
    {
        for (int i = 0; i < 2000 && !done; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            step();
        }
    }
};

TEST_F(PictureTest, KnowsSheetsByTheNameThatLoadedThem)
{
    writeSheet("ui/");
    EXPECT_TRUE(frames::addSheet("ui/a.plist"));
    EXPECT_TRUE(frames::addSheet("ui/a.plist"));
    EXPECT_EQ(frames::getLoadedSheets(), std::vector<std::string> { "ui/a.plist" });
    ASSERT_TRUE(frames::get("ui/x+1.png"));
    // The folder inside a frame's name belongs to the name; the short form finds nothing.
    EXPECT_EQ(frames::get("x+1.png"), nullptr);
    EXPECT_EQ(frames::get("odd.png"), nullptr);
    EXPECT_EQ(frames::get("outside.png"), nullptr);
    Sprite* sprite = Sprite::createWithFrameName("y.png");
    EXPECT_EQ(sprite->getContentSize(), (Size { 30, 10 }));
    sprite->setPosition(100, 100);
    scene->addChild(sprite);

    frames::removeSheet("ui/a.plist");
    EXPECT_FALSE(frames::isSheetLoaded("ui/a.plist"));
    EXPECT_EQ(frames::get("y.png"), nullptr);
    // The sheet is gone, but the sprite still holds the texture, so this must spare it.
    textures::removeUnused();
    EXPECT_TRUE(textures::get("ui/a.png")); // on screen
    EXPECT_EQ(pixel(100, 100), (Color { 200, 100, 50, 255 }));
    sprite->setSpriteFrame("y.png"); // unknown now: the old picture stays
    sprite->setTexture("none.png");
    EXPECT_EQ(pixel(100, 100), (Color { 200, 100, 50, 255 }));

    EXPECT_FALSE(frames::addSheet("none.plist"));
    EXPECT_FALSE(frames::addSheet("ui/a.png"));
    EXPECT_FALSE(frames::addSheet(""));
}

TEST_F(PictureTest, SurvivesBrokenSheets)
{
    writePicture("a.png", 40, 20, { 200, 100, 50, 255 });
    std::mt19937 random(5);
    for (int i = 0; i < 100; ++i) {
        std::string broken = kSheet;
        for (int change = 0; change < 5; ++change)
            broken[random() % broken.size()] = static_cast<char>(random());
        // Odd rounds also cut the text at a random length; even rounds keep all of it with up to
        // five changed bytes.
        writeFile("a.plist", broken.substr(0, i % 2 ? random() % broken.size() : broken.size()));
        frames::addSheet("a.plist");
        if (SpriteFrame* frame = frames::get("y.png"))
            scene->addChild(Sprite::createWithFrame(frame));
        // Whatever a damaged sheet brought in has to leave with it, or the next round would find
        // it.
        frames::removeSheet("a.plist");
        EXPECT_EQ(frames::get("y.png"), nullptr);
    }
    // Draws the sprites of all rounds at once, so rectangles read from damaged text reach the
    // drawing code as well.
    step();
}

TEST_F(PictureTest, FindsATextureByRelativeNameAndByPath)
{
    writePicture("p/b.png", 8, 4, { 1, 2, 3, 255 });
    RefPtr<Texture> texture = textures::load("p/b.png");
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->getContentSize(), (Size { 8, 4 }));
    // The full path and the relative name lead to the same entry, for looking up as for removing.
    EXPECT_EQ(textures::get(folder.path + "p/b.png"), texture);
    textures::removeIfUnused("p/b.png");
    EXPECT_EQ(textures::get("p/b.png"), texture);
    texture = nullptr;
    step(); // the pool lets go
    textures::removeIfUnused(folder.path + "p/b.png");
    EXPECT_EQ(textures::get("p/b.png"), nullptr);
    EXPECT_EQ(textures::load("p/none.png"), nullptr);
    // A folder is no picture and gives null.
    EXPECT_EQ(textures::load("p"), nullptr);
}

TEST_F(PictureTest, KeepsTheLastThatWereSetAside)
{
    WeakPtr<Texture> loaded[3];
    const char* const files[] = { "a.png", "b.png", "c.png" };
    for (int i = 0; i < 3; ++i) {
        writePicture(files[i], 1024, 1024, { 1, 2, 3, 255 }); // two of them fit
        loaded[i] = textures::load(files[i]);
        // Has no effect yet, because the texture is still in use; the same call after the step
        // succeeds.
        textures::setAsideIfUnused(files[i]);
        EXPECT_TRUE(textures::get(files[i])) << "the pool still holds it";
        step();
        textures::setAsideIfUnused(files[i]);
        // Set aside means that get does not find it, although the object may still live, as the
        // weak pointers show below.
        EXPECT_FALSE(textures::get(files[i]));
    }
    // 1024 * 1024 * 4 bytes make 4 MiB each, so the third pushes out the one set aside first.
    EXPECT_FALSE(loaded[0]);
    ASSERT_TRUE(loaded[1] && loaded[2]);
    const RefPtr<Texture> again = textures::load("b.png");
    // Loading a texture that was set aside brings back the same object without decoding it again.
    EXPECT_EQ(again.get(), loaded[1].get());
    textures::removeUnused();
    EXPECT_TRUE(textures::get("b.png"));
    // What is merely set aside counts as unused and goes too.
    EXPECT_FALSE(loaded[2]);
}

TEST_F(PictureTest, LoadsBesideTheMainThread)
{
    writePicture("b.png", 8, 4, { 1, 2, 3, 255 });
    std::vector<Texture*> answers;
    bool done = false;
    // Writes to locals of the test, so the answers have to be in before it returns.
    const auto answer = [&](Texture* texture) {
        answers.push_back(texture);
        done = answers.size() == 3;
    };
    textures::loadAsync("b.png", answer);
    textures::loadAsync("none.png", answer);
    textures::loadAsync("b.png", answer);
    // Even the missing file is not answered inside the call.
    EXPECT_TRUE(answers.empty());
    waitFor(done);
    ASSERT_EQ(answers.size(), 3u);
    EXPECT_EQ(answers[0], textures::get("b.png"));
    EXPECT_EQ(answers[1], nullptr);
    // Two requests for one file share one texture, and the answers keep the order of the requests.
    EXPECT_EQ(answers[2], answers[0]);
    done = false;
    textures::loadAsync("b.png", [&](Texture* texture) { done = texture != nullptr; });
    EXPECT_FALSE(done); // in a later frame, although it is here
    waitFor(done);
    EXPECT_TRUE(done);
}

TEST_F(PictureTest, AnswersInTheNextFrameAfterAWaitForTheWorker)
{
    writePicture("b.png", 500, 500, { 1, 2, 3, 255 });
    Texture* answer = nullptr;
    textures::loadAsync("b.png", [&](Texture* texture) { answer = texture; });
    textures::waitForWorker();
    // One step has to be enough, since the worker has finished by now.
    step();
    EXPECT_TRUE(answer);
}

TEST_F(PictureTest, DecodesAheadUnnoticed)
{
    constexpr Color kColor { 200, 100, 50, 255 };
    for (const char* name : { "drawn.png", "unused.png", "replaced.png", "dropped.png" }) {
        writePicture(name, 600, 500, kColor);
        ASSERT_TRUE(textures::loadAhead(name));
    }
    Sprite* sprite = Sprite::create("drawn.png");
    EXPECT_EQ(sprite->getContentSize(), (Size { 600, 500 }));
    scene->addChild(sprite);
    // Taken out while its pixels may still be on their way; their arrival must not disturb
    // anything.
    textures::remove("dropped.png");
    // The new pixel is transparent. If the decoded file came in later and overwrote it, the check
    // of (0, 0) below would fail.
    textures::get("replaced.png")->setPixels(Image { 1, 1, false, { 0, 0, 0, 0 } });
    // Drawing needs the pixels now, so it must not show a blank picture while they are still
    // coming.
    EXPECT_EQ(pixel(100, 100), kColor);

    // What nobody draws reaches GL by itself.
    const Texture* unused = textures::get("unused.png");
    // The limit keeps the test from hanging if the pixels stay pending; the expectation after the
    // loop then fails.
    for (int i = 0; i < 10'000 && unused->getComingPixels(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        step();
    }
    EXPECT_FALSE(unused->getComingPixels());
    EXPECT_FALSE(unused->isTransparentAt(0, 0));
    EXPECT_TRUE(textures::get("replaced.png")->isTransparentAt(0, 0));

    const std::string whole = files::read("drawn.png");
    // Half a file fails at decoding at the latest. The spot that just showed kColor must turn
    // black, and the log must name the file.
    writeFile("cut.png", std::string_view(whole).substr(0, whole.size() / 2));
    sprite->setTexture(textures::loadAhead("cut.png"));
    EXPECT_EQ(pixel(100, 100), (Color { 0, 0, 0, 255 }));
    EXPECT_TRUE(logged("cut.png"));
}

TEST_F(PictureTest, LooksForWhatIsMissingOnlyAfterFilesChanged)
{
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(textures::load("a.png"));
        EXPECT_FALSE(frames::addSheet("a.plist"));
    }
    // Three rounds ask for two missing names, but each is reported once: a miss is remembered.
    EXPECT_EQ(logLines.size(), 2u);
    writeSheet("");
    // Writing the files has to clear that memory, or the names would stay missing.
    EXPECT_TRUE(textures::load("a.png"));
    EXPECT_TRUE(frames::addSheet("a.plist"));
}

TEST_F(PictureTest, ReplacesTheContentOfATexture)
{
    Texture* texture = Texture::create(Image { 1, 1, false, { 255, 0, 0, 255 } });
    Sprite* sprite = Sprite::createWithTexture(texture);
    sprite->setContentSize({ 50, 50 });
    sprite->setPosition(100, 100);
    scene->addChild(sprite);
    EXPECT_EQ(pixel(100, 100), (Color { 255, 0, 0, 255 }));
    EXPECT_FALSE(texture->isTransparentAt(0, 0));
    texture->setPixels(Image { 2, 1, false, { 0, 255, 0, 255, 0, 255, 0, 0 } });
    // Stretched to 50 around x = 100, the opaque left pixel covers 75 to 100 and the transparent
    // one 100 to 125.
    EXPECT_EQ(pixel(85, 100), (Color { 0, 255, 0, 255 }));
    EXPECT_FALSE(texture->isTransparentAt(0, 0));
    EXPECT_TRUE(texture->isTransparentAt(1, 0));
    texture->setPixels(Image { 2, 2, false, { 1 } }); // too short
    // Two by two pixels need 16 bytes and there is one, so the call changes nothing and the height
    // stays 1.
    EXPECT_EQ(texture->getPixelHeight(), 1);
}
