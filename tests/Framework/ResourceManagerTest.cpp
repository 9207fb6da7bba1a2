/*
 * Follows sheets and their textures through loading, counting and release by the resource manager.
 * A sheet of frames and the texture behind it end separately: the sheet goes when its last counted
 * user releases it, the texture once nothing holds it and the manager's update() looks again. The
 * fixture writes two small sheets with one frame each, and wait() moves the manager's time on.
 * Persisted sheets, stage ends, patched files and loading in the background follow.
 */
#include "Game/Framework/ResourceManager.h"
#include "engine/draw/Sprite.h"
#include "engine/loop/Director.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/picture/Texture.h"
#include "engine/text/Label.h"
#include "host/OffscreenSurface.h"
#include "tests/support/EngineTest.h"

namespace {

struct ResourceManagerTest : EngineTest {
    ResourceManagerTest()
    {
        for (const std::string name : { "one", "two" }) {
            writePicture("ui/" + name + ".png", 8, 8, { 255, 0, 0, 255 });
            writeFile("ui/" + name + ".plist",
                "<plist><dict><key>frames</key><dict><key>" + name
                    + "/dot.png</key><string>0 0 8 8</string></dict><key>metadata</key><dict><key>textureFileName</key>"
                      "<string>"
                    + name + ".png</string></dict></dict></plist>");
        }
    }
    // The manager outlives a test unless it is purged, and its counts and persisted sheets would
    // reach into the next one.
    ~ResourceManagerTest() override { ResourceManager::purgeInstance(); }
    static bool isLoaded(const char* name) { return engine::frames::isSheetLoaded(name); }
    // Looks at the texture of the first sheet only; the second has no such question.
    static bool hasTexture() { return engine::textures::get("ui/one.png"); }
    // Calls update() by hand in steps of a tenth of a second, since the manager looks for unused
    // textures there.
    void wait(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += 0.1f)
            resources->update(0.1f);
    }

    ResourceManager* resources = ResourceManager::getInstance();
    const char* one = "ui/one.plist";
    const char* two = "ui/two.plist";
};

TEST_F(ResourceManagerTest, KeepsASheetAsLongAsSomebodyCountsOnIt)
{
    EXPECT_TRUE(resources->loadImage(one, true));
    EXPECT_TRUE(resources->loadImage(one, true));
    resources->unLoadImage(one);
    EXPECT_TRUE(isLoaded(one));
    resources->unLoadImage(one);
    EXPECT_FALSE(isLoaded(one));
    // Objects waiting in the pool may still hold the texture, and then the manager would have to
    // keep it.
    engine::drainAutoreleasePool();
    wait(0.7f);
    EXPECT_FALSE(hasTexture());

    resources->loadImage(one, false);
    // Loads with false are not counted, so a single release ends the sheet after two of them.
    resources->loadImage(one, false);
    resources->unLoadImage(one);
    EXPECT_FALSE(isLoaded(one)) << "nobody counted";
    EXPECT_FALSE(resources->loadImage("", true));
    resources->unLoadImage("");
    resources->unLoadImage("ui/one");
}

TEST_F(ResourceManagerTest, AtTheEndOfAStageManyGlyphsGoAndFewStay)
{
    // Returns the bytes that cleanup() frees. The labels are drawn first, so that their glyphs
    // exist, and removed before measuring, so that nothing on the scene needs them any more.
    const auto drawLetters = [this](int sizes) {
        for (int size = 0; size < sizes; ++size)
            scene->addChild(engine::Label::create("ABCDEFGHIJKLMNOPQRSTUVWXYZ", { .size = 200.f + size }));
        picture();
        scene->removeAllChildren();
        const size_t bytes = engine::textures::getBytes();
        resources->cleanup();
        return bytes - engine::textures::getBytes();
    };
    // The 26 glyphs of one size are few enough to stay; ten sizes, 260 glyphs, are not.
    EXPECT_EQ(drawLetters(1), 0u);
    EXPECT_GT(drawLetters(10), 12'000'000u); // as a long chat in Chinese
}

TEST_F(ResourceManagerTest, WaitsUntilTheLastSpriteLetsGo)
{
    resources->loadImage(one, true);
    engine::RefPtr<engine::Sprite> sprite = engine::Sprite::createWithFrameName("one/dot.png");
    resources->unLoadImage(one);
    // One release more than there were loads does no harm, and the texture still waits for the
    // sprite.
    resources->unLoadImage(one);
    EXPECT_FALSE(isLoaded(one));
    wait(2);
    EXPECT_TRUE(hasTexture());
    sprite = nullptr;
    engine::drainAutoreleasePool();
    // The two seconds before end at about the time of a look, so 0.3 falls short of the next one
    // and 0.3 + 0.5 passes it.
    wait(0.3f);
    EXPECT_TRUE(hasTexture()) << "it looks twice a second";
    wait(0.5f);
    EXPECT_FALSE(hasTexture());

    resources->loadImage(one, true);
    sprite = engine::Sprite::createWithFrameName("one/dot.png");
    resources->unLoadImage(one);
    // Loading again has to call off the pending removal, or the texture would vanish with the
    // sprite although the sheet is counted once more.
    resources->loadImage(one, true); // wanted again before it went
    sprite = nullptr;
    engine::drainAutoreleasePool();
    wait(2);
    EXPECT_TRUE(isLoaded(one) && hasTexture());
}

TEST_F(ResourceManagerTest, ClearsAllButThePersistedSheets)
{
    resources->loadPersistedImage(one);
    resources->loadImage(two, true);
    resources->loadPersistedImage(two); // loaded already, so it stays an ordinary one
    // Counts do not matter here: the second sheet still has a user and goes all the same.
    resources->cleanup();
    EXPECT_TRUE(isLoaded(one));
    EXPECT_FALSE(isLoaded(two));

    // Released by somebody who had only borrowed it, it used to stay away for good.
    resources->unLoadImage(one);
    EXPECT_FALSE(isLoaded(one));
    // Makes the sheet persisted anew, which the next cleanup() shows by sparing it.
    resources->loadPersistedImage(one);
    EXPECT_TRUE(isLoaded(one));
    resources->cleanup();
    EXPECT_TRUE(isLoaded(one));
    resources->unloadAllPersistedImage();
    EXPECT_FALSE(isLoaded(one));
}

TEST_F(ResourceManagerTest, APatchBringsASheetThatIsStillShown)
{
    resources->loadPersistedImage(one);
    const auto showDot = [this](float x) {
        engine::Sprite* sprite = engine::Sprite::createWithFrameName("one/dot.png");
        sprite->setPosition(x, 100);
        scene->addChild(sprite);
    };
    showDot(50);
    // Has to come before the file is overwritten: from then on the red picture can no longer be
    // read from the disk.
    engine::textures::keepShown();
    writePicture("ui/one.png", 8, 8, { 0, 255, 0, 255 });
    resources->reloadImages();
    showDot(100);
    EXPECT_EQ(pixel(100, 100), (engine::Color { 0, 255, 0, 255 }));

    OffscreenSurface::loseContext();
    // The lost context took the textures along. The new dot gets its green from the file, the old
    // one its red from what was kept.
    engine::Director::getInstance()->renewContext();
    EXPECT_EQ(pixel(100, 100), (engine::Color { 0, 255, 0, 255 }));
    EXPECT_EQ(pixel(50, 100), (engine::Color { 255, 0, 0, 255 })) << "its place may be another's in the new sheet";
}

TEST_F(ResourceManagerTest, LoadsPicturesInTheBackground)
{
    engine::RefPtr<engine::Texture> loaded;
    EXPECT_TRUE(resources->loadImageAsync("ui/one.png", [&](engine::Texture* texture) { loaded = texture; }));
    // The callback comes during some step(), so the loop lets the loader work and gives up after
    // 500 rounds, at least a second.
    for (int i = 0; i < 500 && !loaded; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        step();
    }
    ASSERT_TRUE(loaded);
    resources->unLoadImage("ui/one.png");
    EXPECT_TRUE(hasTexture()) << "it is in use";
    loaded = nullptr;
    // Now that the last reference is gone, the picture goes at once, with no update() in between.
    resources->unLoadImage("ui/one.png");
    EXPECT_FALSE(hasTexture());
}

} // namespace
