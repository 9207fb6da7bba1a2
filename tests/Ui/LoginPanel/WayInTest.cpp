/*
 * Runs the client from its launch to the city against a server in the same process, and makes
 * single steps on the way fail. WayIn plays the person and says when he has arrived; walk() asks
 * it for one step a frame, and frame() then moves the clock, the client and the server on. start()
 * and quit() build and take down a whole client, so a test can walk several times. Failures are
 * ordered from the server before the walk comes to them.
 */
#include "host/WayIn.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/LoginRecords.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/PlayerRecords.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/Net.h"
#include "Game/Ui/LoseConnectPanel/Kinds.h"
#include "engine/base/Utf8.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "host/GameApplication.h"
#include "host/LookCheck.h"
#include "host/OffscreenSurface.h"
#include "host/Sample.h"
#include "host/StandIns.h"
#include "sample/server/DirectServer.h"
#include "tests/support/GameTest.h"
#include "tests/support/TemporaryFolder.h"

namespace {

using sample::Door;

/// The whole client from its launch on, against the stand-in server. Somebody walks the way in as a person would.
struct WayInTest : GameTest {
    static constexpr int kStart = 1'709'611'200; // the clock of the test begins there too

    OffscreenSurface surface { 334, 188 };
    std::optional<TemporaryFolder> folder;
    std::optional<sample::DirectServer> server;
    std::optional<GameApplication> app;
    std::vector<std::string> screens;
    std::string cutAt; // the screen at which every connection ends
    float pace = engine::kFrameInterval; // seconds a frame

    WayInTest() { installStandIns(); }
    ~WayInTest() override { quit(); }

    /// A new server and a new phone.
    void start()
    {
        folder.emplace();
        useSample(folder->path);
        engine::files::setSearchPaths({});
        server.emplace(kStart);
        useSockets();
        // The transport must be in place before the launch, so that the first connection already
        // goes to this server.
        Net::sharedNet()->setClient(server->makeTransport());
        app.emplace("gateway:1");
        engine::Director::getInstance()->setView(engine::View::create("test", { 334, 188 }));
        engine::Director::getInstance()->stopDrawing();
        ASSERT_TRUE(app->launch());
    }
    void quit()
    {
        // Tests call quit() between two walks and the destructor calls it again; without an app
        // there is nothing left to take down.
        if (!app)
            return;
        // The app goes first, then the single instances that it worked with, so that the next
        // start() gets fresh ones. The server goes last, as the transport in Net came from it.
        app.reset();
        Net::purgeNet();
        FpsHelper::purge();
        GameManager::purgeInstance();
        engine::Director::purgeInstance();
        DBFileSystem::getInstance()->close();
        DBFileSystem::getInstance()->setEnable(false);
        server.reset();
    }

    void frame()
    {
        // The clock and the client move by the same pace. The server has its turn last, after what
        // the client has sent in this frame.
        step(pace);
        engine::Director::getInstance()->step(pace);
        server->exchange();
    }
    /// True when he reaches his city.
    bool walk(bool isNewPlayer)
    {
        WayIn wayIn(isNewPlayer);
        wayIn.onScreen = [this](const std::string& screen) {
            screens.push_back(screen);
            // Findings are failures but don't stop the walk, so one run reports those of all the
            // screens it reaches.
            for (const std::string& finding : look::checkScreen())
                ADD_FAILURE() << screen << ": " << finding;
            if (screen == cutAt)
                server->cutAll();
        };
        // Seconds of the test's clock, not real ones: at a pace of 0.1 the walk gives up after
        // about 2000 frames.
        for (float seconds = 0; seconds < 200; seconds += pace) {
            if (!wayIn.step(pace))
                return true;
            frame();
        }
        ADD_FAILURE() << "he gets no further than: " << wayIn.getScreen();
        return false;
    }
};

TEST_F(WayInTest, ANewPlayerHearsTheStoryAndMakesARole)
{
    start();
    ASSERT_TRUE(walk(true));
    // The whole list is compared, so a screen that is skipped, added or shown twice fails the test
    // too.
    EXPECT_EQ(screens,
        (std::vector<std::string> { "logo", "consent", "terms", "login", "kinds", "phone", "notices", "zone", "story",
            "questions", "choice", "countries", "country", "name", "loading", "city" }));
    EXPECT_EQ(PlayerProcessor::sharedPlayerProcessor()->role.camp, 3);
    // The walk itself takes time on the server's clock, hence the two minutes of tolerance.
    EXPECT_NEAR(User::sharedUser()->getServerTime(), kStart, 120);
}

TEST_F(WayInTest, APlayerWhoComesBackGoesStraightToHisCity)
{
    start();
    ASSERT_TRUE(walk(false));
    EXPECT_EQ(engine::fieldText(PlayerProcessor::sharedPlayerProcessor()->role.name), "Player");
    EXPECT_FALSE(std::ranges::count(screens, "story"));
}

TEST_F(WayInTest, ARefusalCanBeAnswered)
{
    // Longer frames make fewer of them, which counts when a test walks more than once.
    pace = 0.1f;
    start();
    // Replaces one answer only. When the request comes again the server answers it itself, and so
    // the walk can still arrive.
    server->answerNext(Door::Gateway, 4, S2CLogon { .result = 2 }); // wrong password
    server->answerNext(Door::Game, 0, S2CPlayerLogin { .result = 5 }); // the server is full
    EXPECT_TRUE(walk(false));
    quit();
    start();
    server->answerNext(Door::Game, 1, S2CCreatePlayer { .result = 1 }); // another player has the name
    EXPECT_TRUE(walk(true));
}

TEST_F(WayInTest, AnOldClientGoesNoFurther)
{
    start();
    server->answerNext(Door::Gateway, 0, S2CVersion { .newestVersion = 999'999'999 });
    WayIn wayIn(false);
    // Not walk(), which would report a failure, since here the client is meant to stop. 600 frames
    // are its chance to get too far.
    for (int frames = 0; frames < 600 && wayIn.step(pace); ++frames)
        frame();
    EXPECT_EQ(wayIn.getScreen(), "terms") << "there is nothing to start";
}

/// Whatever fails on the way, the player finds a screen to go on from.
TEST_F(WayInTest, EveryStepMayFailOnce)
{
    // A cut tells the client that something is wrong; after silence it has only its own patience
    // to go by.
    enum How { kCut, kSilent };
    // The last value picks the walk on which the request is made: the phone and the new role
    // belong to a new player.
    static constexpr struct {
        Door door;
        int request;
        bool isNewPlayer;
    } kSteps[] = {
        { Door::Gateway, 0, false }, // version
        { Door::Gateway, 4, false }, // account
        { Door::Gateway, 5, true }, // phone
        { Door::Gateway, 9, false }, // zones
        { Door::Gateway, 12, false }, // choice of a zone
        { Door::Game, 0, false }, // entering the game
        { Door::Game, 1, true }, // a new role
    };
    pace = 0.1f;
    // Seven steps with two failures each make 14 walks, each with a new client and server.
    for (const auto& [door, request, isNewPlayer] : kSteps)
        for (const How how : { kCut, kSilent }) {
            SCOPED_TRACE("request " + std::to_string(request) + (how == kCut ? " cut" : " not answered"));
            start();
            if (how == kCut)
                server->cutAtNext(door, request);
            else
                server->ignoreNext(door, request);
            EXPECT_TRUE(walk(isNewPlayer));
            quit();
        }
}

TEST_F(WayInTest, TheConnectionMayEndAnywhere)
{
    pace = 0.1f;
    for (const char* screen :
        { "terms", "kinds", "phone", "zone", "story", "questions", "choice", "country", "name" }) {
        SCOPED_TRACE(screen);
        // Set before the walk, which compares it with each screen that it reports.
        cutAt = screen;
        start();
        EXPECT_TRUE(walk(true));
        quit();
    }
}

TEST_F(WayInTest, ALostConnectionComesBackInTheCity)
{
    start();
    cutAt = "city";
    ASSERT_TRUE(walk(false));
    const auto isLost = [] { return UiManager::getInstance()->isUiOpen(kUiLoseConnectPanel); };
    // The walk ends with the city, and the client may notice the cut only some frames later.
    for (int frames = 0; frames < 300 && !isLost(); ++frames)
        frame();
    ASSERT_TRUE(isLost());
    // Otherwise the second walk would be cut in the city as well.
    cutAt.clear();
    // The same client walks on from the box of the lost connection; start() isn't called again.
    EXPECT_TRUE(walk(false));
    EXPECT_FALSE(isLost());
    EXPECT_TRUE(GameManager::getInstance()->isInStage(kManorStage));
    EXPECT_GE(Net::sharedNet()->getCurrentNetIdx(), 0);
}

} // namespace
