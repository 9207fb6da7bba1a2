#include "host/Client.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Runtime/AppDelegate.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/MessageCenter.h"
#include "engine/audio/Audio.h"
#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"
#include "host/CellPage.h"
#include "host/GameApplication.h"
#include "host/LayoutViewer.h"
#include "host/OffscreenSurface.h"
#include "host/Road.h"
#include "host/Sample.h"
#include "host/Window.h"
#include "sample/server/Server.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <thread>

static constexpr float kOffscreenSeconds = 3; // unless told otherwise

/// Where settings and downloads go. Off-screen runs start anew, each in a folder of its own.
static std::string makeFolder(const Options& options)
{
    if (!options.folder.empty())
        return options.folder;
    if (options.offscreen) {
        std::string name = "/tmp/game-XXXXXX";
        return mkdtemp(name.data());
    }
    const char* home = std::getenv("HOME");
    return std::string(home ? home : "/tmp") + "/.local/share/sample-game";
}

static void savePicture(const std::string& path)
{
    if (path.empty())
        return;
    const std::vector<uint8_t> png = engine::encodePng(engine::Director::getInstance()->getRenderer()->capture());
    const std::string_view bytes(reinterpret_cast<const char*>(png.data()), png.size());
    if (!engine::files::write(path, bytes))
        engine::log("%s cannot be written", path.c_str());
}

static void startView(float width, float height)
{
    engine::Director* director = engine::Director::getInstance();
    director->setView(engine::View::create("Sample game", { width, height }));
    director->startDrawing();
}

/// Shows one layout file instead of the game.
class LayoutViewerApplication : public engine::Application {
public:
    explicit LayoutViewerApplication(LayoutView wanted)
        : view(std::move(wanted))
    {
    }
    bool applicationDidFinishLaunching() override
    {
        engine::files::setSearchPaths({ "res_release_ad", "res_release_ad/fonts" });
        for (const char* package : { "predata.pkg", "data1.pkg", "data2.pkg" })
            DBFileSystem::getInstance()->openDB(package);
        DBFileSystem::getInstance()->setEnable(true);
        engine::Director* director = engine::Director::getInstance();
        director->getView()->setDesignResolution({ 1334, 750 }, engine::ResolutionPolicy::FixedHeight);
        director->runWithScene(engine::Scene::create());
        for (const std::string& fault : showLayout(view))
            std::puts(fault.c_str());
        return true;
    }
    void applicationDidEnterBackground() override { }
    void applicationWillEnterForeground() override { }

private:
    LayoutView view;
};

/// What the command line asks for once the player is in his city.
static void arrive(const Options& options)
{
    if (options.stage && *options.stage != kManorStage)
        GameManager::getInstance()->loadStage(*options.stage, kManorStage);
    if (options.openKind && !UiManager::getInstance()->openUi(*options.openKind))
        engine::log("there is no panel %d", *options.openKind);
}

static bool hasGoal(const Options& options) { return options.openKind || options.stage; }

/// Pages for the eye need no game around them.
static bool isPage(const Options& options) { return options.cells || !options.layout.empty(); }

/// Off-screen the client plays by itself; each screen on the way leaves a picture.
static bool walkOffscreen(const Options& options)
{
    Road road(!hasGoal(options));
    const std::string folder = sampleFolder() + "../road/";
    if (!hasGoal(options)) {
        engine::files::removeFolder(folder);
        engine::files::createFolder(folder);
        road.onScreen = [&folder, count = 0](const std::string& screen) mutable {
            char number[16];
            std::snprintf(number, sizeof(number), "%02d-", ++count);
            savePicture(folder + number + screen + ".png");
        };
    }
    constexpr float kLongestWalk = 120;
    float walked = 0;
    for (; road.step(engine::kFrameInterval); walked += engine::kFrameInterval) {
        if (walked > kLongestWalk) {
            engine::log("the way to the home city ends at: %s", road.getScreen().c_str());
            return false;
        }
        engine::Director::getInstance()->step(engine::kFrameInterval);
    }
    arrive(options);
    return true;
}

static bool runOffscreen(const Options& options, engine::Application& app)
{
    const OffscreenSurface surface(options.width, options.height);
    if (!surface.isReady())
        return false;
    startView(static_cast<float>(options.width), static_cast<float>(options.height));
    const bool started = app.applicationDidFinishLaunching() && (isPage(options) || walkOffscreen(options));
    if (options.cells)
        showCells(options.frame.value_or(0));
    const int frames = static_cast<int>(options.seconds.value_or(kOffscreenSeconds) / engine::kFrameInterval);
    for (int frame = 0; started && frame < frames; ++frame)
        engine::Director::getInstance()->step(engine::kFrameInterval);
    savePicture(options.picture);
    GameManager::purgeInstance();
    engine::Director::purgeInstance();
    return started;
}

static bool runWindow(const Options& options, engine::Application& app)
{
    Window window("Sample game", options.width, options.height);
    if (!window.isReady())
        return false;
    startView(window.getFrameSize().width, window.getFrameSize().height);
    engine::audio::openDevice();
    const bool started = app.applicationDidFinishLaunching();
    if (options.cells)
        showCells(options.frame.value_or(0));
    std::optional<Road> road;
    if (hasGoal(options))
        road.emplace(false);
    using Clock = std::chrono::steady_clock;
    const Clock::time_point begin = Clock::now();
    engine::Director* director = engine::Director::getInstance();
    bool isAway = false;
    while (started && window.pump()) {
        if (window.isMinimized() != isAway) {
            isAway = !isAway;
            isAway ? app.applicationDidEnterBackground() : app.applicationWillEnterForeground();
        }
        const Clock::time_point frame = Clock::now();
        if (options.seconds && std::chrono::duration<float>(frame - begin).count() > *options.seconds)
            break;
        if (road && !road->step(director->getAnimationInterval())) {
            road.reset();
            arrive(options);
        }
        director->mainLoop();
        window.present();
        std::this_thread::sleep_until(frame + std::chrono::duration<float>(director->getAnimationInterval() * 0.95f));
    }
    director->step(0); // what was shown went to the screen
    savePicture(options.picture);
    GameManager::purgeInstance();
    engine::Director::purgeInstance();
    engine::audio::closeDevice();
    return started;
}

int runClient(const Options& options)
{
    const std::string folder = makeFolder(options);
    useSample(folder);
    std::unique_ptr<sample::Server> server;
    std::unique_ptr<engine::Application> app;
    if (!options.layout.empty())
        app = std::make_unique<LayoutViewerApplication>(
            LayoutView { options.layout, options.animation, options.frame.value_or(0) });
    else if (!options.gateway.empty())
        app = std::make_unique<GameApplication>(options.gateway);
    else {
        server = std::make_unique<sample::Server>();
        app = std::make_unique<GameApplication>("127.0.0.1:" + std::to_string(server->getGatewayPort()));
    }
    app->initGLContextAttrs();
    const bool offscreen = options.offscreen || (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY"));
    const bool played = offscreen ? runOffscreen(options, *app) : runWindow(options, *app);
    if (options.offscreen && options.folder.empty())
        engine::files::removeFolder(folder);
    return played ? 0 : 1;
}
