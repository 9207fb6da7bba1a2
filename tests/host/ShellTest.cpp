/*
 * Runs the game against a real Java shell inside a child process and hands the outcome back as an
 * exit code. First the game calls Java, then Java answers through callbacks that arrive while the
 * Director steps, and at last the shell's native entry points launch and drive the whole game:
 * frames, touches, typing, pausing and a lost GL context. The three parts run in this order in one
 * process, so settings, sounds and message box handlers left by one are still there for the next.
 */
#include "host/Shell.h"

#include "Game/Framework/GameManager.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Runtime/VoiceChat.h"
#include "engine/audio/Audio.h"
#include "engine/device/Device.h"
#include "engine/device/MessageBox.h"
#include "engine/device/Shell.h"
#include "engine/draw/Renderer.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "engine/store/Settings.h"
#include "engine/widget/TextInputs.h"
#include "host/OffscreenSurface.h"
#include "host/Sample.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WavFile.h"

#include <chrono>
#include <clocale>
#include <functional>
#include <gtest/gtest.h>
#include <thread>

namespace {

using namespace engine;
using namespace std::chrono_literals;

// Steps with no time passing, so answers from other threads are delivered without the game's clock
// moving on. The condition is looked at after each step, and ten seconds of real time end the wait
// with false.
bool waitUntil(const std::function<bool()>& holds)
{
    for (const auto end = std::chrono::steady_clock::now() + 10s; std::chrono::steady_clock::now() < end;) {
        Director::getInstance()->step(0);
        if (holds())
            return true;
        std::this_thread::sleep_for(1ms);
    }
    return false;
}

void gameCallsShell()
{
    EXPECT_EQ(PlatformUtils::getVersionCode(), 100);
    EXPECT_EQ(PlatformUtils::getVersionName(), "1.0.0");
    EXPECT_EQ(device::getDeviceID().size(), 36u);
    // The emoji lies outside the basic plane: four bytes in UTF-8 but a surrogate pair in Java, so
    // it shows whether texts are converted properly on the way there and back.
    PlatformUtils::buglyReport("title", "山水 😀");
    EXPECT_EQ(shell::callText("JniGameLogic", "getLastShown"), "error report: title: 山水 😀");
    // A JNI environment belongs to one thread, so a call from a new thread can't use the one of
    // the main thread.
    std::thread([] { EXPECT_EQ(PlatformUtils::getVersionCode(), 100); }).join();

    std::string box;
    setNativeBox([&box](const std::string& text, const std::string&) { box = text; });
    PlatformUtils::OpenWebUrl("file:///policy.html");
    EXPECT_EQ(box, "No browser opens here. The address is\nfile:///policy.html");
    // The handler writes to a local variable, so it has to go before the function returns. Without
    // it boxes reach the Java shell again, which the title and text shown near the end of
    // shellRunsGame rely on.
    setNativeBox(nullptr);

    // A call that finds no method gives the empty value of its result type and leaves the later
    // calls working.
    EXPECT_EQ(shell::callText("JniGameLogic", "noSuchMethod", { "text", 1, true }), "");
    EXPECT_EQ(shell::callInt("NoSuchClass", "getVersionCode"), 0);
    EXPECT_FALSE(shell::callBool("AppActivity", "getVersionCode")) << "another result type is another method";
    for (int i = 0; i < 5000; ++i) // references to texts would run out
        PlatformUtils::getVersionName();
}

void shellCallsGame()
{
    PlatformUtils::registerThirdPartySdks();
    EXPECT_TRUE(waitUntil([] { return settings::getText("GETUI_SDK_CLIENT_ID") == device::getDeviceID(); }));
    EXPECT_TRUE(waitUntil([] { return settings::getInt("PLAYER_AVOID_INDULGE_AGE") == 30; }));

    VoiceChat::specialInit();
    VoiceChat* voice = VoiceChat::getInstance();
    voice->startRecord();
    voice->sendPending = true; // with no duration: the clip is read and refused
    voice->stopRecord();
    EXPECT_TRUE(waitUntil([&] { return !voice->sendPending; }));
    char clip[1000];
    int length = 0;
    // The buffer has to hold the whole clip; length then tells how much of it is filled, and
    // saveVoice below passes on just that much.
    EXPECT_TRUE(voice->getVoiceData(clip, sizeof(clip), length));
    EXPECT_EQ(std::string(clip, 5), "#!AMR");

    std::vector<int> events;
    voice->setPlayCallBack([&](int event) { events.push_back(event); });
    voice->saveVoice(7, reinterpret_cast<const unsigned char*>(clip), length);
    voice->playRecord(8);
    voice->playRecord(7);
    // Clip 8 was not saved here, clip 7 was. Both calls together must give exactly 0 and then 1,
    // since the comparison is with the whole list.
    EXPECT_TRUE(waitUntil([&] { return events == std::vector { 0, 1 }; }));
    EXPECT_TRUE(waitUntil([&] { return !voice->isPlaying(); }));
}

/// As a phone's GL view does it.
void shellRunsGame(const std::string& folder)
{
    const OffscreenSurface surface(1334, 750);
    const auto view
        = [](const char* method, shell::Arguments arguments) { shell::call("GameView", method, arguments); };
    files::setWritablePath(folder);
    // The stored version equals the app's own, 100, so the launch sees no newer app and has to
    // keep the downloaded file.
    settings::setInt("BundleVersion", PlatformUtils::getVersionCode());
    const std::string update = files::writablePathFor("res/patch.pkg");
    files::write(update, "what the last run downloaded");
    view("nativeNewContext", {});
    ASSERT_TRUE(shell::callBool("GameView", "nativeLaunch", { 1334, 750, sampleFolder(), folder }));
    EXPECT_TRUE(files::exists(update)) << "only a newer app begins with an empty folder";
    EXPECT_EQ(shell::callInt("GameView", "nativeFrame"), 16'666'668);
    EXPECT_TRUE(GameManager::getInstance()->isInStage(kLoginStage));
    EXPECT_TRUE(shell::callBool("GameView", "isScreenKeptOn"));
    files::write(folder + "/tone.wav", wavFile(audio::kSampleRate, 1, [](double) { return 0.5; }));
    audio::play(folder + "/tone.wav");
    audio::update(2);
    EXPECT_EQ(audio::getPlayingCount(), 0) << "it ends by the frames while the shell asks for no sound";
    EXPECT_FALSE(shell::callBool("GameView", "isSoundHeard"));
    // This sound keeps the shell playing, so that the silence expected after the pause below has
    // something to silence.
    audio::play(folder + "/tone.wav", true);
    EXPECT_TRUE(shell::callBool("GameView", "isSoundHeard"));

    const auto keyboard = [] { return shell::callText("GameView", "getKeyboard"); };
    EditBox* box = EditBox::create({ 200, 50 });
    box->setCapitalPerSentence(true);
    box->setPosition(667, 375);
    // The high order puts the box in front of whatever the login stage shows, so the touch reaches
    // it.
    Director::getInstance()->getRunningScene()->addChild(box, 1'000'000);
    view("nativeResize", { 1334, 1000 }); // a fold opens: bars above and below
    // The view is now 250 higher than the game, which leaves a bar of 125 at each end. A touch at
    // height 500 is thus 375 in the game, the middle of the box.
    view("nativeTouch", { 0, 3, 667, 500 });
    view("nativeTouch", { 2, 3, 667, 500 });
    view("nativeTouch", { 9, 3, 667, 500 });
    shell::callInt("GameView", "nativeFrame");
    EXPECT_EQ(keyboard(), "1 capitals");
    view("nativeText", { "山水x" });
    view("nativeTextKey", { 0 });
    view("nativeTextKey", { 99 });
    view("nativeKeyboardClosed", {});
    // Of the three characters typed, the two keys together may take only the last.
    EXPECT_EQ(box->getString(), "山水");
    EXPECT_EQ(keyboard(), "0");
    box->setPasswordEnabled(true);
    box->setReturnType(EditBox::ReturnKey::Done);
    box->openKeyboard();
    EXPECT_EQ(keyboard(), "4 done");
    box->closeKeyboard();

    view("nativePause", {});
    EXPECT_FALSE(shell::callBool("GameView", "isSoundHeard"));
    // A frame asked for during the pause must not count, and the first one after the resume counts
    // once.
    const unsigned frames = Director::getInstance()->getTotalFrames();
    shell::callInt("GameView", "nativeFrame");
    EXPECT_EQ(Director::getInstance()->getTotalFrames(), frames);
    view("nativeResume", {});
    shell::callInt("GameView", "nativeFrame");
    EXPECT_EQ(Director::getInstance()->getTotalFrames(), frames + 1);
    showNativeBox("text", "title");
    EXPECT_EQ(shell::callText("JniGameLogic", "getLastShown"), "title: text");

    // A step of no time keeps animations where they are, so two pictures differ only if something
    // was not restored.
    const auto paint = [] {
        Director::getInstance()->step(0);
        return Director::getInstance()->getRenderer()->capture().pixels;
    };
    const std::vector<uint8_t> before = paint();
    OffscreenSurface::loseContext();
    view("nativeNewContext", {});
    EXPECT_TRUE(paint() == before);
}

/// A Java machine stays until its process ends and takes over some of its signals, so it gets one of its own.
TEST(ShellDeathTest, GameAndJavaShellTalkBothWays)
{
    if (!hasJava())
        GTEST_SKIP() << "there is no Java here";
    // In this style the child starts the test program anew instead of forking it with its threads
    // and state.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    // The sanitizer reads its options when a process starts, so they must be in the environment
    // before the child is. Java handles segmentation faults itself and needs that signal left
    // alone.
    setenv("ASAN_OPTIONS", "handle_segv=0:detect_leaks=0", 1);
    const auto talk = [] {
        // With this set, a start of Java that takes the locale from the environment would show in
        // the check below; otherwise it might be "C" by chance.
        setenv("LC_ALL", "C.UTF-8", 1);
        if (!startShell())
            std::_Exit(2);
        EXPECT_STREQ(std::setlocale(LC_ALL, nullptr), "C") << "with a decimal comma, 0.7 would be read as 0";
        shell::call("GameView", "nativePause", {}); // it may be laid aside before it begins
        shell::call("GameView", "nativeResume", {});
        {
            // The block ends before _Exit, which runs no destructors, so the folder is still
            // cleaned up.
            TemporaryFolder folder;
            gameCallsShell();
            shellCallsGame();
            shellRunsGame(folder.path);
        }
        // Failed expectations in the child reach the parent only through this code. An ASSERT
        // leaves just its own function, but counts here as well. 2 means that Java did not start.
        std::_Exit(testing::Test::HasFailure() ? 1 : 0);
    };
    EXPECT_EXIT(talk(), testing::ExitedWithCode(0), "");
    unsetenv("ASAN_OPTIONS");
}

} // namespace
