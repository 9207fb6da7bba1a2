/*
 * Starts the game and passes the app's pauses on to the engine. The launch is a chain in which
 * later steps rely on earlier ones: search paths, the writable folder, the package copies in it,
 * the first package, the options, then the view and the scenes. A copy that fails or a first
 * package that cannot be opened shows a box and ends the launch with false. Two settings decide
 * which files in the writable folder may stay: the version it was prepared for and the size of a
 * joined package.
 */
#include "Game/Runtime/ApplicationDelegate.h"

#include "Game/Assistance/AiAssistantManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/GameManager.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Runtime/QuickSDK.h"
#include "Game/Runtime/UpdateEngine.h"
#include "Game/Runtime/VoiceChat.h"
#include "Game/World/CountryWarConvoyChecking.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/device/MessageBox.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"
#include "engine/store/Settings.h"

static constexpr const char* kVersionKey = "BundleVersion"; // for which the folder was last prepared
static constexpr const char* kPackages[] = { "predata.pkg", "data1.pkg", "data2.pkg" };
static constexpr const char* kPackagedFolder = "res_release_ad";
static constexpr int kChannelWithoutCopies = 25730; // reads its packages where they were installed
static constexpr double kWidestForFixedWidth = 1.7; // width / height

static std::string writableResources() { return engine::files::writablePath() + "res/"; }

void ApplicationDelegate::chooseSurface()
{
    engine::setGLAttributes({ .red = 8, .green = 8, .blue = 8, .alpha = 8, .depth = 24, .stencil = 8, .samples = 0 });
}

bool ApplicationDelegate::launch()
{
    // checkUnpackPkgs builds the paths of the installed packages from this, so it has to be set
    // before that call.
    resourceRoot = engine::files::resourceRoot();
    engine::device::setKeepScreenOn(true);
    std::vector<std::string> paths = engine::files::searchPaths();
    // The writable folder stands before the packaged one, so a search in this order meets a copy
    // before the installed file of the same name.
    paths.insert(paths.end(), { writableResources(), kPackagedFolder, std::string(kPackagedFolder) + "/fonts" });
    engine::files::setSearchPaths(paths);
    // Must precede checkUnpackPkgs: it may empty the folder, which is then filled with fresh
    // copies.
    prepareFolder();
    if (!checkUnpackPkgs()) {
        engine::showNativeBox("please grant storage private for this app !!", "warn");
        return false;
    }
    if (!openFirstPackage())
        return false;
    // makeView takes the design size from these options, so they are loaded first.
    GameOptions::GetInst()->LoadCfg();
    makeView();
    startGame();
    return true;
}

/// A newer app begins with an empty folder: what an older one downloaded does not fit it.
void ApplicationDelegate::prepareFolder() const
{
    // With 5 stored and 6 running, an existing folder is emptied. With 6 and 6 nothing happens. A
    // stored 0 means that no version was noted yet: the folder is left alone and the version is
    // written down.
    const int version = PlatformUtils::getVersionCode();
    const int prepared = engine::settings::getInt(kVersionKey);
    const bool outdated = prepared != 0 && prepared < version && engine::files::folderExists(writableResources());
    if (prepared != 0 && !outdated)
        return;
    if (outdated) {
        engine::files::removeFolder(writableResources());
        engine::files::makeDirectories(writableResources());
        engine::settings::setInt("localVersion", version); // the downloaded patch is gone
    }
    // Written last, so that the key names this version only after the old folder has been dealt
    // with.
    engine::settings::setInt(kVersionKey, version);
    engine::settings::flush();
}

bool ApplicationDelegate::checkUnpackPkgs()
{
    if (QuickSDK::getInstance()->getChannelType() == kChannelWithoutCopies)
        return true;
    engine::files::makeDirectories(writableResources());
    for (const std::string name : kPackages) {
        const std::string origin = resourceRoot + kPackagedFolder + "/" + name;
        const std::string copy = writableResources() + name;
        const int64_t originSize = engine::files::size(origin);
        if (originSize < 0)
            continue; // this app doesn't ship it
        // A negative size means that there is no copy yet. Otherwise sizes are compared, not
        // contents: for an origin of 100 bytes a copy of 100 stays and one of 80 is overwritten. A
        // data2.pkg of 130 stays only if the setting holds 130 as well; its default of -1 matches
        // no existing copy.
        if (const int64_t copySize = engine::files::size(copy); copySize >= 0) {
            engine::log("checkUnpackPkgs origin: %ld", static_cast<long>(originSize));
            engine::log("checkUnpackPkgs dest: %ld", static_cast<long>(copySize));
            // What a hot update has joined differs from the installed one, and stays.
            const bool joined
                = name == "data2.pkg" && copySize == engine::settings::getInt(UpdateEngine::kJoinedPackageSize, -1);
            if (copySize == originSize || joined)
                continue;
            engine::log("write origin : %s", origin.c_str());
            engine::log("write dest : %s", copy.c_str());
        }
        if (!engine::files::copy(origin, copy)) {
            engine::showNativeBox("unpack data error", "Error");
            return false;
        }
    }
    return true;
}

bool ApplicationDelegate::openPackage(const std::string& name)
{
    // When opening fails, the writable copy is replaced by the installed package and opened a
    // second time. That result is final, so a package that still fails cannot cause a loop.
    if (DBFileSystem::getInstance()->openDB(name))
        return true;
    const std::string origin = engine::files::resourceRoot() + kPackagedFolder + "/" + name;
    const std::string copy = writableResources() + name;
    // The origin is checked first: without an installed package to copy from, the present copy is
    // not deleted.
    if (engine::files::size(origin) < 0 || !engine::files::removeFile(copy))
        return false;
    engine::log("%s is damaged, and copied once more", copy.c_str());
    return engine::files::copy(origin, copy) && DBFileSystem::getInstance()->openDB(name);
}

bool ApplicationDelegate::openFirstPackage() const
{
    // A missing one would open as an empty one.
    if (engine::files::exists(kPackages[0]) && openPackage(kPackages[0])) {
        DBFileSystem::getInstance()->setEnable(true);
        return true;
    }
    // The texts lie in a package, too.
    const std::string text = gameText(kPackageErrorText);
    engine::showNativeBox(text.empty() ? "The game's data cannot be opened. Please install it again." : text, "Warn");
    return false;
}

void ApplicationDelegate::makeView()
{
    engine::Director* director = engine::Director::getInstance();
    // A view that is already set is kept, and the size given here is then not used.
    if (!director->getView())
        director->setView(engine::View::create("PM2", engine::Size { 1334, 750 }));
    director->setAnimationInterval(engine::kFrameInterval);
    const engine::Size frame = director->getView()->getFrameSize();
    const double ratio = frame.width / frame.height;
    const GameOptions* options = GameOptions::GetInst();
    const engine::Size design { static_cast<float>(options->Width), static_cast<float>(options->Height) };
    // 1024 x 768 has a ratio of 1.33 and fixes the width; 1334 x 750 has 1.78 and fixes the
    // height.
    director->getView()->setDesignResolution(
        design, ratio <= kWidestForFixedWidth ? engine::FixedSide::Width : engine::FixedSide::Height);
}

void ApplicationDelegate::startGame() const
{
    GameManager* game = GameManager::getInstance();
    game->start();
    engine::Director::getInstance()->runScene(game->getRootScene());
    // create may return null, and the game then starts without this node.
    if (engine::Node* convoys = CountryWarConvoyChecking::create())
        game->getRootScene()->addChild(convoys);
    FpsHelper::getInstance()->init(game->getRootScene());
    FpsHelper::getInstance()->enablePowerSave(false);
    game->startStage(kLoginStage);
    engine::Director::getInstance()->showStats(GameOptions::GetInst()->displayFps > 0);
    AiAssistantManager::getInstance();
}

void ApplicationDelegate::enterBackground()
{
    engine::Director* director = engine::Director::getInstance();
    // The recording is ended, not paused: enterForeground restarts the animation and nothing else.
    if (director->getRunningScene()) // before the launch the recorder would not find its folder
        VoiceChat::getInstance()->finishRecord(true); // else it would hear the call
    director->stopAnimation();
}

void ApplicationDelegate::enterForeground() { engine::Director::getInstance()->startAnimation(); }
