/*
 * Takes the whole client from its launch to the home city against a server in the same process,
 * and times the frames on the way. The constructor alternates between one step of WayIn and one
 * frame until the way ends. Afterwards play(), settle() and goToStage() go on through the same
 * frame(), which keeps the pace and the longest time by the clock. The game lives in singletons,
 * so the destructor must purge them, in a fixed order, before another game can start afresh.
 */
#include "bench/EnteredGame.h"

#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Framework/User.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/Net.h"
#include "Game/Runtime/ProtocolDispatcher.h"
#include "Game/Runtime/ProtocolProcessor.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "host/GameApplication.h"
#include "host/Sample.h"
#include "host/WayIn.h"
#include "sample/server/Server.h"

#include <chrono>
#include <filesystem>
#include <thread>

using engine::kFrameInterval;

// Counted in game time, one kFrameInterval a frame, and not by the clock. The walk in aborts
// beyond it, whereas settle() simply returns.
static constexpr float kLongestWalk = 200; // seconds
static constexpr float kSettleSeconds = 0.5f; // a panel opens in 0.4

/// A new phone each time, which remembers no login.
static std::string makeFolder()
{
    // mkdtemp() replaces the six X in the string's own buffer and returns a pointer to it, so name
    // must be a writable copy.
    std::string name = std::filesystem::temp_directory_path() / "game-bench-XXXXXX";
    return mkdtemp(name.data());
}

// The order of the members matters: the server comes first because the app's address contains its
// port, and it is destroyed after the app.
struct EnteredGame::Running {
    sample::Server server;
    GameApplication app { "127.0.0.1:" + std::to_string(server.getGatewayPort()) };
    std::FILE* nullFile = std::fopen("/dev/null", "w");
};

EnteredGame::EnteredGame(Pace pace)
    : folder(makeFolder())
    , pace(pace)
{
    useSample(folder);
    running = std::make_unique<Running>();
    engine::setLogFile(running->nullFile);
    engine::Director::getInstance()->setView(engine::View::create("bench", kScreenSize));
    const double launch = getProcessorTime();
    running->app.launch();
    WayIn wayIn(false);
    for (float seconds = 0; wayIn.step(kFrameInterval); seconds += kFrameInterval) {
        if (seconds > kLongestWalk) {
            std::fprintf(stderr, "The way to the home city ends at: %s\n", wayIn.getScreen().c_str());
            std::abort();
        }
        // A screen seen for the first time starts at 0, so its first frame always counts.
        double& longest = longestFrames[wayIn.getScreen()];
        longest = std::max(longest, frame());
        // Zero stands for "not yet measured", so only the first frame with the login panel open
        // sets it.
        if (untilLogin == 0 && isPanelOpen(kUiLoginPanel))
            untilLogin = getProcessorTime() - launch;
    }
}

EnteredGame::~EnteredGame()
{
    Net::purgeNet();
    FpsHelper::purge();
    GameManager::purgeInstance();
    engine::Director::purgeInstance();
    ProtocolProcessor::purgeAll();
    ProtocolDispatcher::purgeProtocolDispatcher();
    User::purgeManager();
    DBFileSystem::getInstance()->close();
    DBFileSystem::getInstance()->setEnable(false);
    // The log must leave the null file before that is closed.
    engine::setLogFile(stderr);
    std::fclose(running->nullFile);
    // Reset by hand, since the message center and the folder must outlast the app and the server.
    running = nullptr;
    MessageCenter::purgeMessageCenter();
    std::filesystem::remove_all(folder);
}

double EnteredGame::frame()
{
    const auto start = std::chrono::steady_clock::now();
    const double took = timeFrame();
    const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
    longestByClock = std::max(longestByClock, passed.count());
    // Sleeps for the rest of the frame only: at the real pace 5 ms of work leave 12 ms of sleep,
    // and a frame of 20 ms leaves none. Both times are taken before, so the sleep is in neither.
    std::this_thread::sleep_until(start + std::chrono::milliseconds(pace == Pace::Real ? 17 : 1));
    return took;
}

double EnteredGame::play(float seconds)
{
    double longest = 0;
    for (float played = 0; played < seconds; played += kFrameInterval)
        longest = std::max(longest, frame());
    return longest;
}

double EnteredGame::settle()
{
    double longest = 0;
    // The calm must be unbroken: if the loading ring shows after 0.4 s of it, the count starts
    // again from 0.
    for (float calm = 0, seconds = 0; calm < kSettleSeconds && seconds < kLongestWalk; seconds += kFrameInterval) {
        longest = std::max(longest, frame());
        const bool isBusy = isPanelOpen(kUiCircularLoading) || GameManager::getInstance()->isInStage(kLoadStage);
        calm = isBusy ? 0 : calm + kFrameInterval;
    }
    return longest;
}

void EnteredGame::goToStage(int stage)
{
    GameManager& game = *GameManager::getInstance();
    // Even if the stage is already there, the game settles and the panels are closed.
    if (!game.isInStage(stage))
        game.loadStage(stage, game.getcurrStage());
    settle();
    UiManager::getInstance()->closeNormalPanels();
}

void EnteredGame::changePlayer(const std::function<void(sample::Player&)>& change)
{
    // Needs a player on the server, which the walk in the constructor has seen to.
    running->server.change([&change](sample::Service& service) { change(*service.getLastPlayer()); });
}
