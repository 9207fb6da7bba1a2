/*
 * Plays the game against a sample server in the same process. enterGame() sets the observers,
 * connects, logs in and waits for the city; runFrame() then moves the server and the client on
 * together, and runUntil() builds its waiting on that. A gesture is framed by beforeGesture() and
 * afterGesture(); the latter lets the game settle, checks screen, troops, drawing and log, and
 * leaves a picture. What they find goes through complain(), which reports the same text once. The
 * server is kept across restartClient(), so the player finds his state again.
 */
#include "tests/support/Journey.h"

#include "Game/Assistance/AiAssistantManager.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/MessageCenter.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/World/CountryWarConvoyChecking.h"
#include "engine/base/Log.h"
#include "engine/loop/Director.h"
#include "engine/picture/Texture.h"
#include "host/LookCheck.h"
#include "host/Screen.h"
#include "host/StandIns.h"
#include "host/WayIn.h"
#include "tests/support/SceneCheck.h"

#include <chrono>
#include <filesystem>
#include <thread>

using namespace engine;

static constexpr int kFirstZone = 101, kFirstServer = 1, kVersion = 2024;
static constexpr double kFrame = 1.0 / 60;
// At 0.1 s a frame this makes 2.8 s.
static constexpr int kEnteringFrames = 28; // long ones: notices and requests come until 2 s after the login
static constexpr double kSettleSeconds = 0.5; // a panel opens in 0.4
static constexpr double kLongestAnimation = 3; // after which things have to be in their places
static constexpr double kAimSeconds = 5; // until a widget can be touched
static constexpr std::chrono::seconds kWorkerPatience { 5 };

/// The requests after which the client waits for nothing. Any other must be answered at once.
static constexpr int kUnansweredRequests[] = {
    5, 7, 23, 24, 25, 35, 39, 43, 44, 137, 138, 149, 155, 184, 196, 257, 260, 268, 416, 417, 420, 430, 438,
    440, // he leaves a battle
    121, 353, 410, 411, // or a map or a hall
    154, 348, 364, // what he asks for comes in its own time: the next battle, a guest, an opponent
    61, 176, // a developer's command, the client's log
    373, // scores whose record the client does not read
    382, // the guild of a player who has none
};

// --- In and out ---

void Journey::enterGame()
{
    installStandIns();
    setMissingWidgetObserver([this](const std::string& report) { logLines.push_back(report); });
    setLogObserver([this](std::string_view line) { logLines.emplace_back(line); });
    Director::getInstance()->setPainting(false);
    if (picturesFolder())
        Director::getInstance()->startDrawing(); // blurred backgrounds and the like are drawn when they are made
    if (Node* convoys = CountryWarConvoyChecking::create())
        GameManager::getInstance()->getRootScene()->addChild(convoys);
    AiAssistantManager::getInstance();

    // Made once only: after a restart of the client the same server goes on, with its own time and
    // players.
    if (!server) {
        server.emplace(TimeUtils::currentTime());
        server->onSilence = [this](int id) {
            if (std::ranges::count(kUnansweredRequests, id) == 0)
                complain("asking", "the server gives no answer to request " + std::to_string(id));
        };
    }
    // The recording client goes with useSockets(), so from here on the server fills requests in
    // its place.
    server->onRequest = [this](std::string_view record) { requests.emplace_back(record); };
    // Purges Net, so the transport has to be set afterwards, on the new one.
    useSockets();
    Net::sharedNet()->setClient(server->makeTransport());
    logIn();
    for (int frame = 0; frame < kEnteringFrames; ++frame)
        runFrame(0.1);
    ASSERT_TRUE(runUntil([this] { return isInStage(kManorStage); }, kPatience)) << "the player does not reach his city";
    settle();
    closeWindows();
    checkLog("entering the game");
    // Drops what entering has sent and posted, so that a test counts its own requests only.
    forget();
}

/// What the login screens ask for, without them.
void Journey::logIn()
{
    LoginProcessor& login = *LoginProcessor::sharedLoginProcessor();
    // The requests build on each other: the account id used for choosing the zone, for one, is
    // known only after the login's answer. Hence the pause between them.
    const auto hearAnswers = [this] { runUntil([this] { return server->isQuiet(); }, kPatience); };
    login.init();
    Net::sharedNet()->open("gateway", 1, false);
    login.gatewayIndex = Net::sharedNet()->getCurrentNetIdx();
    login.requestVersion(kVersion, "");
    hearAnswers();
    // Without a role the account is registered first. After that, hasRole is true and a restart
    // logs the same newcomer in.
    if (hasRole)
        login.requestLoginAccount(account == Account::Player ? "player" : "newcomer", "secret");
    else
        login.requestRegisterAccount("newcomer", "secret");
    hearAnswers();
    User::sharedUser()->setServerID(kFirstServer);
    login.requestNoticeContent();
    login.requestSelectZone(login.accountId, kFirstZone);
    hearAnswers();
    login.requestLoginGameServer("game", sample::DirectServer::kGamePort);
    PlayerProcessor::sharedPlayerProcessor()->requestEnterGame(kFirstServer);
    // Sets hasRole and looks at its old value, so the player is created the first time only.
    if (!std::exchange(hasRole, true)) {
        hearAnswers();
        PlayerProcessor::sharedPlayerProcessor()->requestCreatePlayer("Nora", 2, 1);
    }
}

void Journey::walkIn(const char* until)
{
    static constexpr float kPace = 0.1f;
    if (isOpen(kUiLogoPanel)) // a journey begins behind it; it waits for the tables, which were read long ago
        MessageCenter::sharedMessageCenter()->postMessage(kConfigsLoaded);
    WayIn wayIn(false);
    // At most 200 s of game time, at 0.1 s a frame.
    for (int frames = 0; frames < 2000 && wayIn.step(kPace); ++frames) {
        runFrame(kPace);
        // Stops as soon as the named widget is shown and can be tapped. The check for the city
        // below is then left out, for he is still on his way.
        if (until && countShown(until) > 0 && canTap(until))
            return;
    }
    EXPECT_TRUE(isInStage(kManorStage)) << "he gets no further than: " << wayIn.getScreen();
}

void Journey::leaveGame()
{
    // The log is read while it is still being collected. Then the observers go, since they hold
    // this object; what purging Net logs is no longer recorded.
    checkLog("the end");
    setLogObserver(nullptr);
    setMissingWidgetObserver(nullptr);
    Net::purgeNet();
}

void Journey::restartClient()
{
    leaveGame();
    endGame();
    startAnew();
    // startAnew() has put the clock back to its start, but the server's has gone on. If that is
    // 300 s ahead, the client's clock jumps 300 s before he enters again.
    GameTest::step(server->now() - TimeUtils::currentTime());
    startGame(kPlainFrame);
    enterGame();
}

void Journey::closeWindows()
{
    UiManager* panels = UiManager::getInstance();
    const auto isWindow = [](const UiTemplate* panel) { return panel->getUiZOrder() == 1; };
    // A window of z order 1 may be open while the stack is empty, so both are asked.
    if (!panels->isUiStackEmpty() || std::ranges::any_of(screen::listPanels(), isWindow))
        panels->closeNormalPanels();
    closeTips();
}

bool Journey::isInStage(int stage) const { return GameManager::getInstance()->getcurrStage() == stage; }

void Journey::goToStage(int stage)
{
    GameManager::getInstance()->loadStage(stage, GameManager::getInstance()->getcurrStage());
    waitForStage(stage);
}

// --- Time ---

void Journey::runFrame(double seconds)
{
    if (server) {
        // The server follows the client's clock in whole seconds, so at 60 frames a second the
        // difference is mostly 0. It is not sent backwards when it is ahead. Its answers are
        // exchanged before the client's frame, which can then read them.
        server->step(std::max(0, TimeUtils::currentTime() - server->now()));
        server->exchange();
    }
    textures::waitForWorker(); // pictures arrive in the same frame each time
    UiTest::runFrame(seconds);
}

bool Journey::runUntil(const std::function<bool()>& holds, double seconds)
{
    // Asks before each frame and once more after the last. What holds already costs no frame, and
    // with 0 seconds it is only asked.
    for (double spent = 0; spent < seconds; spent += kFrame) {
        if (holds())
            return true;
        runFrame(kFrame);
    }
    return holds();
}

void Journey::settle()
{
    // Needs the server, so it can be used only after enterGame() has made it.
    const auto isAtRest = [this] { return server->isQuiet() && !isWaiting() && !isInStage(kLoadStage); };
    const UiManager* panels = UiManager::getInstance();
    // What opens late, by an answer or after an animation, gets its time too.
    for (int round = 0; round < 4; ++round) {
        if (!runUntil(isAtRest, kPatience))
            return complain("waiting", isWaiting() ? "the wait indicator stays" : "the game does not come to rest");
        // Rest alone is not enough, as a panel may open shortly after it. If another one is the
        // last opened after half a second, or the game waits or loads again, a further round
        // begins, up to four.
        const UiTemplate* last = panels->getLastOpenedUi();
        step(kSettleSeconds);
        if (panels->getLastOpenedUi() == last && !isWaiting() && !isInStage(kLoadStage))
            return;
    }
}

bool Journey::waitUntil(const std::function<bool()>& holds, double seconds)
{
    bool isThere = runUntil(holds, seconds);
    // A worker of the game runs by the real clock, and slowly on a busy machine.
    const auto end = std::chrono::steady_clock::now() + kWorkerPatience;
    // Frames of length 0 let the game take in the worker's result while its own clock stands
    // still. This lasts 5 real seconds at most, and a test that has failed already does not wait
    // at all.
    for (; !isThere && !HasFailure() && std::chrono::steady_clock::now() < end; isThere = holds()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        runFrame(0);
    }
    EXPECT_TRUE(isThere) << "waited in vain after step " << steps;
    look("wait");
    return isThere;
}

bool Journey::waitForPanel(int kind, double seconds)
{
    SCOPED_TRACE("waiting for panel " + std::to_string(kind));
    return waitUntil([&] { return isOpen(kind); }, seconds);
}

bool Journey::waitForStage(int stage, double seconds)
{
    SCOPED_TRACE("waiting for stage " + std::to_string(stage));
    return waitUntil([&] { return isInStage(stage); }, seconds);
}

void Journey::wait(double seconds)
{
    // look() settles for at least half a second, which is taken off here: wait(2) steps 1.5 s and
    // leaves 0.5 s to settling.
    step(std::max(0.0, seconds - kSettleSeconds));
    look("wait");
}

void Journey::skip(int seconds)
{
    // The clock jumps without frames, and just the last second is played: skip(60) jumps 59 s. The
    // two extra frames make sure that the full second is passed.
    GameTest::step(std::max(0, seconds - 1));
    wait(1 + 2 * kFrame);
}

// --- Steps ---

void Journey::beforeGesture(const std::function<bool()>& isPossible)
{
    // Tries again at intervals of 0.1 s until the target is ready. Without a condition there is no
    // waiting.
    for (double spent = 0; isPossible && spent < kAimSeconds && !isPossible(); spent += 0.1)
        step(0.1);
    closeTips(); // lastTip() tells of this step
}

void Journey::afterGesture(const std::string& what)
{
    // Has to come before look(), which runs frames while settling; a flaw shown for one frame
    // would be gone by then.
    checkFirstFrame(what);
    look(what);
}

void Journey::look(const std::string& what)
{
    settle();
    char number[16];
    // Two digits keep the pictures in their order: step 7 of a test Shop begins with "Shop-07-".
    std::snprintf(number, sizeof(number), "%02d", ++steps);
    checkLook("step " + std::string(number) + ", " + what);
    const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
    leavePicture(std::string(test->name()) + "-" + number + "-" + what);
}

void Journey::checkFirstFrame(const std::string& what)
{
    for (const std::string& finding : look::checkScreen(look::kContents))
        complain("the first frame after " + what, finding);
}

void Journey::checkLook(const std::string& what)
{
    complainOfLasting(what, [] { return look::checkScreen(); });
    checkTroops(what);
    drawing.run();
    // Last, so that lines logged by the checks above are counted for this step too.
    checkLog(what);
}

void Journey::checkTroops(const std::string& what) { complainOfLasting(what, &checkScene); }

/// What is only passing by is gone after a while.
void Journey::complainOfLasting(const std::string& what, const std::function<std::vector<std::string>()>& check)
{
    std::vector<std::string> findings = check();
    // What was reported before is dropped at once, or each later step would wait 3 s for it to
    // pass.
    std::erase_if(findings, [this](const std::string& finding) { return complaints.contains(finding); });
    for (double spent = 0; !findings.empty() && spent < kLongestAnimation; spent += 0.25) {
        step(0.25);
        const std::vector<std::string> now = check();
        // Keeps only what is found again with the same text. A finding whose words change counts
        // as gone, and one that first appears during the wait is left for the next check.
        std::erase_if(findings, [&now](const std::string& finding) { return std::ranges::count(now, finding) == 0; });
    }
    for (const std::string& finding : findings)
        complain(what, finding);
}

void Journey::checkLog(const std::string& what)
{
    // linesChecked stays where it stopped, so a line is judged once, under the first step that
    // comes across it.
    for (; linesChecked < logLines.size(); ++linesChecked)
        if (const std::string line = logLines[linesChecked]; look::isComplaint(line))
            complain(what, line);
}

void Journey::complain(const std::string& what, const std::string& finding)
{
    // insert() tells whether the text is new; a lasting flaw therefore fails the test once and not
    // at each step.
    if (complaints.insert(finding).second)
        ADD_FAILURE() << finding << "\n    (" << what << ")";
}

bool Journey::logged(std::string_view part) const
{
    return std::ranges::any_of(logLines, [part](const std::string& line) { return line.find(part) != line.npos; });
}

void Journey::leavePicture(const std::string& name)
{
    if (!picturesFolder())
        return;
    std::string file = name;
    // "tap 1/2" becomes "tap_1_2", as a slash would name a folder. The letter is taken as unsigned
    // because isalnum() is not defined for negative values.
    std::ranges::replace_if(file, [](unsigned char letter) { return !std::isalnum(letter) && letter != '-'; }, '_');
    const std::filesystem::path target = std::filesystem::absolute(picturesFolder());
    std::filesystem::create_directories(target);
    savePicture(target / (file + ".png"));
}
