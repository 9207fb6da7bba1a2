/*
 * Sends the game through two resource updates and checks that it then uses the patched files
 * instead of what it had read before. update() serves a package over HTTP, lets the login announce
 * it, logs out and in again and waits until the engine reports the new version. The first patch
 * replaces a sheet, a picture, texts, a sound, the font and the notch settings. The second holds
 * layouts alone, so whatever the first one changed must fall back to the original. The values
 * measured before the first update serve both rounds, so they have to be taken first.
 */
#include "Game/Data/AdaptOptions.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Runtime/UpdateEngine.h"
#include "Game/Ui/HeroDeployPanel/Kinds.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/Screen.h"
#include "engine/draw/RenderTarget.h"
#include "engine/file/Files.h"
#include "engine/file/PropertyList.h"
#include "engine/loop/Director.h"
#include "engine/picture/Texture.h"
#include "engine/text/Label.h"
#include "tests/support/HalfSizeFont.h"
#include "tests/support/HttpServer.h"
#include "tests/support/Journey.h"
#include "tests/support/Package.h"
#include "tests/support/WavFile.h"
#include "tests/support/ZipFile.h"

#include <chrono>
#include <thread>

namespace {

using namespace engine;
using namespace std::chrono_literals;
using Entries = std::vector<std::pair<std::string, std::string>>;

constexpr const char* kLoginPicture = "image/bg_scene_login.png";
constexpr const char* kFont = "fonts/Microsoft Yahei.ttf";
constexpr const char* kNotches = "config/adaptinfo.ini";
constexpr const char* kChatRow = "ui/chatRoom/chatRoomListItem.csb";

std::string pngOf(const Image& image)
{
    const std::vector<uint8_t> png = encodePng(image);
    return { png.begin(), png.end() };
}

// Changes the first occurrence only. If the old text is missing, the check names it and the
// replace then throws std::out_of_range, so an unchanged file cannot slip into a patch.
std::string replaced(std::string text, std::string_view old, std::string_view now)
{
    const size_t place = text.find(old);
    EXPECT_NE(place, std::string::npos) << old;
    return text.replace(place, old.size(), now);
}

/// The sheet with its parts in other places and in the opposite colours.
Entries repaintedSheet(const std::string& stem)
{
    constexpr int kDown = 64;
    const std::string png = files::read(stem + ".png");
    Image image = *decodeImage({ reinterpret_cast<const uint8_t*>(png.data()), png.size() }, stem);
    // Every fourth byte is the alpha and stays as it is; the colours are turned round, so a red of
    // 40 becomes 215.
    for (size_t i = 0; i < image.pixels.size(); ++i)
        if (i % 4 != 3)
            image.pixels[i] = uint8_t(255 - image.pixels[i]);
    // The 64 empty rows go in on top, so the height and the y of every frame have to grow by the
    // same 64, or the sprites would be cut from the wrong place.
    image.pixels.insert(image.pixels.begin(), size_t(image.width) * kDown * 4, 0);
    image.height += kDown;

    std::string plist = files::read(stem + ".plist");
    const PropertyList old = PropertyList::parse(plist);
    for (const auto& [name, place] : old["frames"].entries()) {
        int x = 0, y = 0, width = 0, height = 0;
        std::sscanf(place.text().c_str(), "%d %d %d %d", &x, &y, &width, &height);
        // The frame's name is part of the search because replaced() takes the first match; two
        // frames with equal numbers would otherwise be mixed up.
        const std::string key = "<key>" + name + "</key><string>";
        plist = replaced(plist, key + place.text(), key + formatted("%d %d %d %d", x, y + kDown, width, height));
    }
    return { { stem + ".png", pngOf(image) }, { stem + ".plist", plist } };
}

/// What a sprite of this part would show in its middle.
int redOf(const SpriteFrame* frame)
{
    // Reads the pixels back from the texture and not from the file, so a frame that is still held
    // tells what it shows now.
    const Image sheet = readPixels(*frame->getTexture());
    const Rect& place = frame->getRect();
    const auto x = size_t(place.origin.x + place.size.width / 2), y = size_t(place.origin.y + place.size.height / 2);
    return sheet.pixels[(y * size_t(sheet.width) + x) * 4];
}

struct UpdateJourney : Journey {
    /// The gateway announces a patch with these files at the next login, and the player takes it.
    void update(int version, const Entries& entries)
    {
        const std::string package = makePackage(folder.path, entries);
        // The server is gone when update() returns, so the loop below has to see the download
        // through.
        HttpServer updates;
        updates.answers["patch_" + std::to_string(version) + ".zip"].body
            = makeZip(folder.path, { { "res/patch.pkg", package } });
        // The digest belongs to the package inside the zip, not to the zip. The handler runs
        // later, during the login, so it carries its own copies of the address, the version and
        // the digest.
        whenPosted(kVersionAccepted, [version, url = updates.url(), digest = md5Of(package)] {
            GameOptions::GetInst()->downloadResourceURL = url;
            LoginProcessor::sharedLoginProcessor()->patchVersion = version;
            setField(LoginProcessor::sharedLoginProcessor()->patchDigest, digest);
        });
        tap("img_icon_portrait");
        tap("btn_return_login");
        waitForStage(kLoginStage);
        walkIn("btn_sure");
        tap("btn_sure");
        // The download takes real time, so the limit goes by the real clock while frames keep the
        // game running. After 20 seconds the loop ends without failing; the checks that follow
        // have to notice.
        const auto end = std::chrono::steady_clock::now() + 20s;
        while (UpdateEngine::getLocalResVersion() != version && std::chrono::steady_clock::now() < end) {
            runFrame(0);
            std::this_thread::sleep_for(1ms);
        }
        look("the login, whose texts keep their font");
        walkIn();
        closeWindows();
    }
    static float widthOfCoins() { return measureText("Coins", {}).width; }
    // The ratio here is 2.5, which lies above a whRatio of 2 and below one of 3, so patching that
    // number flips the answer.
    static bool isAdapted() { return AdaptOptions::GetInst()->isAdapted({ 2500, 1000 }); }
    static float clickSeconds()
    {
        SoundManager* sounds = SoundManager::getInstance();
        return sounds->getSoundDuration(sounds->playSoundInGame(kClickSound));
    }
};

TEST_F(UpdateJourney, BringsNewFilesInPlaceOfAllThatTheGameHasReadBefore)
{
    const int red = redOf(frames::get("common/btn_green.png"));
    const float width = widthOfCoins();
    EXPECT_LT(clickSeconds(), 1);
    EXPECT_TRUE(isAdapted());
    Entries patch = repaintedSheet("ui/common/common");
    patch.emplace_back(kLoginPicture, pngOf({ 8, 8, false, std::vector<uint8_t>(8 * 8 * 4, 255) }));
    patch.emplace_back("config/strings.csv", replaced(files::read("config/strings.csv"), "coin,Coins", "coin,Pennies"));
    // WAV data under the name of an .ogg; its length of two seconds is what clickSeconds() must
    // find afterwards.
    patch.emplace_back("sound/click.ogg", wavFile(8000, 2, [](double) { return 0.1; }));
    patch.emplace_back(kFont, halfSizeFont(files::read(kFont)));
    patch.emplace_back(kNotches, replaced(files::read(kNotches), "whRatio = 2", "whRatio = 3"));
    RefPtr<SpriteFrame> shown;
    // Runs in both updates, before the game has changed over: shown gets the original frame in the
    // first round and the first patch's frame in the second. Losing the context right after that
    // must not bring newer pixels into the older frame.
    whenPosted(kResourcesReady, [&shown] { // he was away while it came
        shown = frames::get("common/btn_green.png");
        OffscreenSurface::loseContext();
        Director::getInstance()->renewContext();
    });
    update(1, patch);

    EXPECT_EQ(redOf(shown), red) << "the login's buttons were cut from the new sheet";
    EXPECT_EQ(redOf(frames::get("common/btn_green.png")), 255 - red);
    EXPECT_EQ(textures::load(kLoginPicture)->getPixelWidth(), 8) << "the login still showed the old one";
    EXPECT_EQ(gameText(0), "Pennies");
    EXPECT_EQ(clickSeconds(), 2);
    EXPECT_LT(widthOfCoins(), width * 0.6f);
    EXPECT_FALSE(isAdapted());

    // The panel's layout has to be read before the second patch arrives, or the last check would
    // not meet a layout that was kept.
    open(kUiHeroDeployPanel);
    closeWindows();
    const auto changed = [](const char* layout, const char* old, const char* now) {
        return std::pair<std::string, std::string>(layout, replaced(files::read(layout), old, now));
    };
    update(2,
        { changed(kChatRow, "size=\"24 24\"", "size=\"30 30\""),
            changed("ui/heroDeployPanel/heroDeployPanel.csb", "size=\"44 44\"", "size=\"50 44\""),
            changed("ui/common/hostingPanel.csb", "size=\"520 52\"", "size=\"540 52\""),
            changed("ui/rollMessagePanel/RollMessagePanel.csb", "size=\"654 20\"", "size=\"654 24\"") });
    EXPECT_EQ(redOf(shown), 255 - red) << "the login still showed the first patch";
    EXPECT_EQ(redOf(frames::get("common/btn_green.png")), red) << "the first patch has gone";
    EXPECT_LT(clickSeconds(), 1);
    EXPECT_EQ(widthOfCoins(), width);
    tap("smallPage,bg");
    EXPECT_EQ(find("img_channel")->getContentSize().width, 30) << "the rows outlive a login";
    EXPECT_EQ(find("img_bg_hosting_panel_status")->getContentSize().width, 540) << "so do the overlays";
    EXPECT_EQ(find("layout_tips")->getContentSize().height, 24);
    open(kUiHeroDeployPanel);
    EXPECT_EQ(find("img_title")->getContentSize().width, 50) << "and the layouts that panels keep";
}

} // namespace
