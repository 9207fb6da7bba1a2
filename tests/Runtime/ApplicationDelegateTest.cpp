/*
 * Launches the whole client on sample data in a temporary folder and checks what it copies, which
 * packages it accepts and what it shows. Many tests launch, quit(), tamper with files or settings,
 * and launch again: quit() ends the singletons of the client, while the folder and the settings
 * stay, which makes the second launch look like a restart. Messages of the native box are gathered
 * in boxes, so an empty list means that the client did not complain.
 */
#include "Game/Runtime/ApplicationDelegate.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "engine/base/Log.h"
#include "engine/device/MessageBox.h"
#include "engine/file/Files.h"
#include "engine/layout/LayoutReader.h"
#include "engine/loop/Director.h"
#include "engine/picture/Texture.h"
#include "engine/store/Settings.h"
#include "engine/text/Label.h"
#include "host/LookCheck.h"
#include "host/OffscreenSurface.h"
#include "host/Sample.h"
#include "tests/support/GameTest.h"
#include "tests/support/HalfSizeFont.h"
#include "tests/support/Package.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/ZipFile.h"

namespace {

/// A launch of the whole client, in a folder of its own.
struct ApplicationDelegateTest : GameTest {
    ApplicationDelegateTest()
    {
        useSample(folder.path);
        engine::files::setSearchPaths({});
        engine::setNativeBox(
            [this](const std::string& text, const std::string& title) { boxes.push_back(title + ": " + text); });
    }
    // The box handler holds this object and has to go before it does. The client is shut down in
    // the body, because the members are destroyed only afterwards: the drawing surface and the
    // folder are still there while it closes.
    ~ApplicationDelegateTest() override
    {
        engine::setNativeBox(nullptr);
        quit();
    }
    // The director needs its view before the app starts. As quit() removes the director, each
    // launch sets a new one.
    bool launch(engine::Size frame = { 1334, 750 })
    {
        engine::Director::getInstance()->setView(engine::View::create("test", frame));
        return app.launch();
    }
    // Closes the packages too, so that a test can replace their files before the next launch.
    // Without this a second launch would go on with the objects of the first.
    static void quit()
    {
        FpsHelper::purge();
        GameManager::purgeInstance();
        engine::Director::purgeInstance();
        DBFileSystem::getInstance()->close();
        DBFileSystem::getInstance()->setEnable(false);
    }
    std::string resources() const { return engine::files::writablePath() + "res/"; }

    OffscreenSurface surface { 1334, 750 };
    TemporaryFolder folder;
    ApplicationDelegate app;
    std::vector<std::string> boxes;
};

TEST_F(ApplicationDelegateTest, StartsAtTheLogin)
{
    ASSERT_TRUE(launch());
    EXPECT_TRUE(GameManager::getInstance()->isInStage(kLoginStage));
    EXPECT_EQ(engine::Director::getInstance()->getRunningScene(), GameManager::getInstance()->getRootScene());
    EXPECT_EQ(engine::settings::getInt("BundleVersion"), PlatformUtils::getVersionCode());
    EXPECT_TRUE(engine::files::exists(resources() + "predata.pkg"));
    EXPECT_TRUE(boxes.empty());
    // Lets a second of frames run, enough to bring out a crash that comes after the start.
    for (int i = 0; i < 60; ++i)
        engine::Director::getInstance()->step(engine::kFrameInterval);
}

TEST_F(ApplicationDelegateTest, TheFirstPackageHoldsAllThatTheLogoNeeds)
{
    // Layouts that an earlier test has parsed would hide that one is absent from the first
    // package.
    engine::forgetParsedLayouts();
    std::vector<std::string> complaints;
    engine::setLogObserver([&complaints](std::string_view line) {
        if (look::isComplaint(line))
            complaints.emplace_back(line);
    });
    // Not an ASSERT, which would leave the test at once: the observer would stay set and write
    // into a list that no longer exists.
    EXPECT_TRUE(launch());
    for (int i = 0; i < 60; ++i)
        engine::Director::getInstance()->step(engine::kFrameInterval);
    engine::setLogObserver(nullptr);
    EXPECT_EQ(complaints, std::vector<std::string>());
}

TEST_F(ApplicationDelegateTest, ANewerAppBeginsWithAnEmptyFolder)
{
    ASSERT_TRUE(launch());
    quit();
    const std::string patch = resources() + "patch.pkg";
    engine::files::write(patch, "downloaded");
    // With the same version the folder is kept, so the patch survives a plain restart.
    ASSERT_TRUE(launch());
    EXPECT_TRUE(engine::files::exists(patch));
    quit();
    // Makes the folder look like that of an older app. The patch version is set ahead of the app,
    // to show that it falls back to the version of the app when the folder is emptied.
    engine::settings::setInt("BundleVersion", PlatformUtils::getVersionCode() - 1);
    engine::settings::setInt("localVersion", PlatformUtils::getVersionCode() + 5);
    ASSERT_TRUE(launch());
    EXPECT_FALSE(engine::files::exists(patch));
    EXPECT_TRUE(engine::files::exists(resources() + "predata.pkg"));
    EXPECT_EQ(engine::settings::getInt("BundleVersion"), PlatformUtils::getVersionCode());
    EXPECT_EQ(engine::settings::getInt("localVersion"), PlatformUtils::getVersionCode()) << "the patch is fetched anew";
}

TEST_F(ApplicationDelegateTest, ThePatchChangesWhatTheLogoHasReadBeforeIt)
{
    constexpr const char* kLoginPicture = "image/bg_scene_login.png";
    constexpr const char* kFont = "fonts/Microsoft Yahei.ttf";
    const auto widthOfText = [] { return engine::measureText("Coins", {}).width; };
    const std::vector<uint8_t> png = engine::encodePng({ 8, 8, false, std::vector<uint8_t>(8 * 8 * 4, 255) });
    ASSERT_TRUE(launch());
    // Measured and read before quit(), which closes the packages.
    const float width = widthOfText();
    const std::string font = halfSizeFont(engine::files::read(kFont));
    quit();
    // The patch brings a picture 8 pixels wide, a font of half the size and a logo layout that
    // cannot be read. The first two can be told from the originals by their width.
    engine::files::write(resources() + "patch.pkg",
        makePackage(folder.path,
            { { kLoginPicture, { png.begin(), png.end() } }, { kFont, font }, { "ui/logoPanel/logoPanel.csb", "?" } }));
    engine::settings::setInt("UserPrivilegeState", 1);
    ASSERT_TRUE(launch());
    // Right after the launch the originals are still in use, so picture and font are cached by the
    // time the patch takes effect.
    EXPECT_GT(engine::textures::load(kLoginPicture)->getPixelWidth(), 8);
    EXPECT_EQ(widthOfText(), width);
    for (int i = 0; i < 300; ++i)
        engine::Director::getInstance()->step(engine::kFrameInterval);
    EXPECT_TRUE(UiManager::getInstance()->isUiOpen(kUiLoginPanel)) << "the broken logo is not shown";
    EXPECT_EQ(engine::textures::load(kLoginPicture)->getPixelWidth(), 8);
    // Half the size gives about 0.5 of the width; 0.6 leaves room for rounding.
    EXPECT_LT(widthOfText(), width * 0.6f);

    // Without the patch the old width must come back, so nothing of the patched font may outlive
    // quit().
    quit();
    engine::files::removeFile(resources() + "patch.pkg");
    ASSERT_TRUE(launch());
    GameManager::getInstance()->loadConfigs();
    EXPECT_EQ(widthOfText(), width);
}

TEST_F(ApplicationDelegateTest, StartsOutOfTheInstalledApp)
{
    std::vector<std::pair<std::string, std::string>> shipped;
    for (const std::string name : { "res_release_ad/predata.pkg", "res_release_ad/data1.pkg" })
        shipped.emplace_back("assets/" + name, engine::files::read(sampleFolder() + name));
    // Lies beside the packages in the archive, to show that single files are found there too.
    shipped.emplace_back("assets/res_release_ad/config/plain.txt", "in no package");
    engine::files::write(folder.path + "app", makeZip(folder.path, shipped));
    // The root is the archive itself, not a folder, hence no slash at the end.
    engine::files::setResourceRoot(folder.path + "app");
    ASSERT_TRUE(launch());
    GameManager::getInstance()->loadConfigs();
    EXPECT_EQ(boxes, std::vector<std::string>());
    // Compared with == so that a failure does not print the whole package.
    EXPECT_TRUE(engine::files::read(resources() + "predata.pkg") == shipped[0].second);
    EXPECT_EQ(engine::files::read("config/plain.txt"), "in no package");
    for (int i = 0; i < 60; ++i)
        engine::Director::getInstance()->step(engine::kFrameInterval);
}

TEST_F(ApplicationDelegateTest, SaysWhenItsDataIsBroken)
{
    // The folder exists but is empty, and the resource root leads nowhere, so there is no package
    // to open and none to copy.
    engine::files::makeDirectories(resources());
    engine::files::setResourceRoot(folder.path + "nothing/");
    EXPECT_FALSE(launch());
    ASSERT_EQ(boxes.size(), 1);
    EXPECT_TRUE(boxes[0].starts_with("Warn: ")) << boxes[0];
}

TEST_F(ApplicationDelegateTest, PassesOverADamagedPatchAndCopiesOtherPackagesOnceMore)
{
    ASSERT_TRUE(launch());
    quit();
    engine::files::write(resources() + "patch.pkg", std::string(5000, 'x'));
    for (const char* name : { "predata.pkg", "data2.pkg" }) {
        const std::string copy = resources() + name;
        // Keeps the size of each copy and spoils only its content, so a comparison of sizes would
        // not notice the damage.
        engine::files::write(copy, std::string(static_cast<size_t>(engine::files::size(copy)), 'x'));
    }
    ASSERT_TRUE(launch());
    GameManager::getInstance()->loadConfigs();
    EXPECT_EQ(boxes, std::vector<std::string>());
    quit();

    // What the app itself holds damaged stays so.
    engine::files::makeDirectories(folder.path + "app/res_release_ad");
    engine::files::setResourceRoot(folder.path + "app/");
    const std::string broken(5000, 'x');
    // Copy and source are broken alike, so copying once more cannot help and the player has to be
    // told, once.
    engine::files::write(resources() + "data2.pkg", broken);
    engine::files::write(folder.path + "app/res_release_ad/data2.pkg", broken);
    ASSERT_TRUE(launch());
    GameManager::getInstance()->loadConfigs();
    ASSERT_EQ(boxes.size(), 1);
    EXPECT_TRUE(boxes[0].starts_with("Warn: ")) << boxes[0];
}

TEST_F(ApplicationDelegateTest, FitsTheScreen)
{
    // From a ratio of 1.7 the height stays 750, below it the width stays 1334. For 1024 x 768 the
    // height is 1334 * 768 / 1024 = 1000.5, and for 2000 x 1000 the width is 750 * 2 = 1500. The
    // last case lies on the border: 1.7 as a float is slightly more than as a double, so the
    // height is fixed and the width is 1275. With a fixed width the window would be about 785
    // high.
    static constexpr struct {
        engine::Size frame, window;
    } kCases[] = {
        { { 1334, 750 }, { 1334, 750 } }, { { 1024, 768 }, { 1334, 1000.5f } }, // fixed width
        { { 2000, 1000 }, { 1500, 750 } }, // fixed height
        { { 1700, 1000 }, { 1275, 750 } }, // a little above 1.7 in single precision
    };
    for (const auto& [frame, window] : kCases) {
        ASSERT_TRUE(launch(frame));
        EXPECT_NEAR(engine::Director::getInstance()->getWindowSize().width, window.width, 0.1) << frame.width;
        EXPECT_NEAR(engine::Director::getInstance()->getWindowSize().height, window.height, 0.1) << frame.width;
        quit();
    }
}

} // namespace
