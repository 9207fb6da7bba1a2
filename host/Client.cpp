/*
 * Takes the client from its options to an exit code, in a window or off-screen. runClient prepares
 * the settings folder and the sample, play builds the application, and runOffscreen or runWindow
 * makes the surface, launches the application, drives the frames and saves the last picture. Both
 * runners set up the view before the launch, and purge GameManager before Director while their
 * surface still exists. In an off-screen run a signal just sets a flag that the frame loops poll,
 * so that the temporary folder can be removed before the process ends by that same signal.
 */
#include "host/Client.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/GameManager.h"
#include "Game/Runtime/ApplicationDelegate.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/TimeUtils.h"
#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "engine/picture/Texture.h"
#include "engine/scene/Node.h"
#include "host/CellPage.h"
#include "host/Errand.h"
#include "host/GameApplication.h"
#include "host/LayoutViewer.h"
#include "host/OffscreenSurface.h"
#include "host/Sample.h"
#include "host/Sound.h"
#include "host/Window.h"
#include "sample/server/DirectServer.h"
#include "sample/server/Server.h"

#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <thread>

static constexpr float kOffscreenSeconds = 3; // unless told otherwise
static volatile std::sig_atomic_t endingSignal = 0; // ends an off-screen run when its folder has gone

/// Where settings and downloads go. Off-screen runs start anew, each in a folder of its own.
static std::string makeFolder(const Options& options)
{
    if (!options.folder.empty())
        return options.folder;
    if (options.offscreen) {
        // mkdtemp overwrites the six X in this buffer, so it has to be a writable string and not a
        // literal.
        std::string name = "/tmp/game-XXXXXX";
        return mkdtemp(name.data());
    }
    const char* home = std::getenv("HOME");
    return std::string(home ? home : "/tmp") + "/.local/share/sample-game";
}

/// Paints a frame without length for it.
static bool savePicture(const std::string& path)
{
    // No path means that no picture was asked for. That counts as success, or each run without one
    // would end with exit code 1.
    if (path.empty())
        return true;
    engine::Director* director = engine::Director::getInstance();
    // Off-screen frames run with painting off, so it is switched on for this one step. A step of 0
    // draws the present state without moving the game on. Painting stays off afterwards, which
    // suits the off-screen loop; runWindow calls this only after its last frame.
    director->setPainting(true);
    director->step(0);
    director->setPainting(false);
    const std::vector<uint8_t> png = engine::encodePng(director->getRenderer()->capture());
    const std::string_view bytes(reinterpret_cast<const char*>(png.data()), png.size());
    return engine::files::write(std::filesystem::absolute(path), bytes); // which tells why not
}

// Both runners call this once their surface is ready and before the application launches.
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
    bool launch() override
    {
        engine::files::setSearchPaths({ "res_release_ad", "res_release_ad/fonts" });
        for (const char* package : { "predata.pkg", "data1.pkg", "data2.pkg" })
            DBFileSystem::getInstance()->openDB(package);
        DBFileSystem::getInstance()->setEnable(true);
        engine::Director* director = engine::Director::getInstance();
        GameOptions::GetInst()->LoadCfg();
        ApplicationDelegate::makeView();
        director->runScene(engine::Scene::create());
        faults = showLayout(view);
        for (const std::string& fault : faults)
            std::puts(fault.c_str());
        // Faults do not stop the launch: the layout is still shown and its picture saved. It is
        // play that turns a list with entries into a failed run.
        return true;
    }
    // runWindow calls these two when the window is minimized or restored. With a lone layout there
    // is no game to pause.
    void enterBackground() override { }
    void enterForeground() override { }

    std::vector<std::string> faults;

private:
    LayoutView view;
};

// Asks whether the values are present, not what they are: stage 0 is a goal, too.
static bool hasGoal(const Options& options) { return options.openKind || options.stage; }

/// Pages for the eye need no game around them.
static bool isPage(const Options& options) { return options.cells || !options.layout.empty(); }

static bool hasSucceeded(const Errand& errand)
{
    if (!errand.getFailure().empty())
        engine::log("%s", errand.getFailure().c_str());
    return errand.getFailure().empty();
}

/// Frames that nobody watches. With the stand-in they take no time, and both clocks go by them; another server lives by
/// the real clock, and so they do too.
class OffscreenFrames {
public:
    explicit OffscreenFrames(bool withStandIn)
    {
        if (!withStandIn)
            return;
        // The clock must be replaced before the server is made, since the server starts from
        // TimeUtils::currentTime(). The count is static so that the lambda can read it without a
        // capture. It starts at the real time in whole seconds.
        milliseconds = static_cast<double>(std::time(nullptr)) * 1000;
        TimeUtils::setClock([] { return static_cast<int64_t>(milliseconds); });
        server.emplace(TimeUtils::currentTime());
        Net::sharedNet()->setClient(server->makeTransport());
    }
    ~OffscreenFrames()
    {
        // This body runs before the members are destroyed, so the net is gone before the server
        // that made its transport. The real clock returns last.
        Net::purgeNet();
        TimeUtils::setClock(nullptr);
    }
    void run()
    {
        if (server) {
            // The count keeps fractions, while the clock cuts them off. The server is stepped by
            // its distance from the clock, so no rest is lost: at 60 frames a second the clock
            // would stand at 16, 33 and 50 ms, and the server would step by 16, 17 and 17.
            milliseconds += engine::kFrameInterval * 1000.0;
            server->step(TimeUtils::currentTime() - server->now());
            server->exchange();
        } else if (Net::sharedNet()->getCurrentNetIdx() >= 0) {
            // Waiting is needed only while there is a connection to a server that lives by the
            // real clock. Before that the frames follow each other without a break.
            std::this_thread::sleep_for(std::chrono::duration<float>(engine::kFrameInterval));
        }
        // The frame waits for the texture worker, so that what a picture shows does not depend on
        // the speed of another thread.
        engine::textures::waitForWorker();
        engine::Director::getInstance()->step(engine::kFrameInterval);
    }

private:
    static inline double milliseconds = 0;
    std::optional<sample::DirectServer> server;
};

/// Empty of the pictures of an earlier walk; whatever else lies there stays.
static std::string makeRoadFolder(const Options& options)
{
    // Without a folder of the user's the pictures go beside the sample, because runClient removes
    // the temporary folder at the end.
    const std::string folder = options.folder.empty() ? sampleFolder() + "../road/" : options.folder + "/road/";
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    // Matches the names that walkOffscreen gives: two characters, then the first dash, as in
    // "07-name.png". A file "notes.png" stays. If the folder cannot be read, the error code makes
    // the loop empty instead of throwing.
    for (const auto& entry : std::filesystem::directory_iterator(folder, error))
        if (entry.path().extension() == ".png" && entry.path().filename().string().find('-') == 2)
            std::filesystem::remove(entry, error);
    return folder;
}

/// Off-screen the client plays by itself; without a goal each screen on the way leaves a picture.
static bool walkOffscreen(const Options& options, OffscreenFrames& frames)
{
    Errand errand(options);
    bool areSaved = true;
    if (!hasGoal(options)) {
        const std::string folder = makeRoadFolder(options);
        engine::log("A picture of each screen goes to %s", std::filesystem::weakly_canonical(folder).c_str());
        // The count lives in the lambda, so the pictures are named "01-", "02-" and so on in the
        // order of the screens. A picture that fails does not stop the later ones, but through
        // areSaved it makes the whole walk fail.
        errand.wayIn.onScreen = [&areSaved, folder, count = 0](auto& screen) mutable {
            char number[16];
            std::snprintf(number, sizeof(number), "%02d-", ++count);
            areSaved &= savePicture(folder + number + screen + ".png");
        };
    }
    // The errand acts first and the frame then shows the result. A signal leaves the loop without
    // a failure; runOffscreen looks at the flag itself.
    while (!endingSignal && errand.step(engine::kFrameInterval))
        frames.run();
    return hasSucceeded(errand) && areSaved;
}

static bool runOffscreen(const Options& options, engine::Application& app)
{
    const OffscreenSurface surface(options.width, options.height);
    if (!surface.isReady())
        return false;
    OffscreenFrames frames(options.gateway.empty());
    startView(static_cast<float>(options.width), static_cast<float>(options.height));
    engine::Director::getInstance()->setPainting(false);
    const bool started = app.launch() && (isPage(options) || walkOffscreen(options, frames));
    // For the cells the frame option is the number of the page; for a layout play passes it on as
    // a frame of the timeline.
    if (options.cells)
        showCells(options.frame.value_or(0));
    // These frames come after the walk, to let the goal settle before the last picture. At 30
    // frames a second the default of 3 seconds would be about 90 of them.
    const int count = static_cast<int>(options.seconds.value_or(kOffscreenSeconds) / engine::kFrameInterval);
    for (int frame = 0; started && !endingSignal && frame < count; ++frame)
        frames.run();
    const bool isSaved = !endingSignal && savePicture(options.picture);
    GameManager::purgeInstance();
    engine::Director::purgeInstance();
    return started && isSaved;
}

static bool runWindow(const Options& options, engine::Application& app)
{
    Window window("Sample game", options.width, options.height);
    if (!window.isReady())
        return false;
    // The view takes the size that the window reports, which need not be the one in the options.
    startView(window.getFrameSize().width, window.getFrameSize().height);
    const Sound sound;
    const bool started = app.launch();
    if (options.cells)
        showCells(options.frame.value_or(0));
    std::optional<Errand> errand;
    if (hasGoal(options) && !isPage(options))
        errand.emplace(options);
    // Stays true without an errand, and also when the window is closed before the errand has
    // ended. Only a failure reported by the errand clears it.
    bool hasArrived = true;
    using Clock = std::chrono::steady_clock;
    const Clock::time_point begin = Clock::now();
    engine::Director* director = engine::Director::getInstance();
    bool isAway = false;
    while (started && window.pump()) {
        // Compares with the last known state, so the application hears of each change once and not
        // in every frame.
        if (window.isMinimized() != isAway) {
            isAway = !isAway;
            isAway ? app.enterBackground() : app.enterForeground();
        }
        const Clock::time_point frame = Clock::now();
        // Without this option the loop runs until the window closes; the default length is for
        // off-screen runs only.
        if (options.seconds && std::chrono::duration<float>(frame - begin).count() > *options.seconds)
            break;
        if (errand && !errand->step(director->getAnimationInterval())) {
            hasArrived = hasSucceeded(*errand);
            // From here on the player has the game, even if the errand failed: the loop goes on,
            // and the failure shows in the exit code.
            errand.reset();
        }
        director->mainLoop();
        window.present();
        std::this_thread::sleep_until(frame + std::chrono::duration<float>(director->getAnimationInterval() * 0.95f));
    }
    const bool isSaved = savePicture(options.picture);
    GameManager::purgeInstance();
    engine::Director::purgeInstance();
    return started && hasArrived && isSaved;
}

static bool play(const Options& options)
{
    const auto run = [&options](engine::Application& app) {
        // Has to come before the runner creates its surface or window.
        app.chooseSurface();
        return options.offscreen ? runOffscreen(options, app) : runWindow(options, app);
    };
    if (!options.layout.empty()) {
        LayoutViewerApplication viewer({ options.layout, options.animation, options.frame.value_or(0) });
        // The faults are filled during the launch, so they may be looked at only after run has
        // returned.
        return run(viewer) && viewer.faults.empty();
    }
    std::optional<sample::Server> server; // off-screen the stand-in needs no sockets, and any address leads to it
    // Declared before the application and therefore still there when that is destroyed.
    if (options.gateway.empty() && !options.offscreen)
        server.emplace();
    GameApplication app(!options.gateway.empty()
            ? options.gateway
            : "127.0.0.1:" + std::to_string(server ? server->getGatewayPort() : 1));
    return run(app);
}

int runClient(Options options)
{
    if (!options.offscreen && !std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) {
        engine::log("There is no display: the client plays off-screen");
        options.offscreen = true;
    }
    // Caught before the folder is made, so that an early interrupt does not leave it behind. In a
    // window the signals keep their default effect.
    if (options.offscreen)
        for (const int number : { SIGINT, SIGTERM })
            std::signal(number, [](int received) { endingSignal = received; });
    const std::string folder = makeFolder(options);
    const bool played = useSample(folder) && play(options);
    // Only the folder that makeFolder created is removed, never one that the user named.
    if (options.offscreen && options.folder.empty())
        engine::files::removeFolder(folder);
    if (endingSignal) {
        // The default action must be back first, or raise would just set the flag again and
        // return. A shell then sees a death by signal, for SIGINT as status 130, instead of an
        // ordinary exit code.
        std::signal(endingSignal, SIG_DFL);
        std::raise(endingSignal); // so that a script that runs the client ends, too
    }
    return played ? 0 : 1;
}
