// What the phone's GL view passes on. It calls from its drawing thread, which is the game's main thread.

#ifdef HAVE_JNI

#include "Game/Runtime/ApplicationDelegate.h"
#include "engine/audio/Audio.h"
#include "engine/device/Device.h"
#include "engine/device/MessageBox.h"
#include "engine/device/Shell.h"
#include "engine/device/ShellText.h"
#include "engine/file/Files.h"
#include "engine/input/TextInput.h"
#include "engine/loop/Director.h"

using engine::shell::textOf;

static constexpr const char* kView = "GameView";

static ApplicationDelegate& app()
{
    static ApplicationDelegate instance;
    return instance;
}

static void showBox(const std::string& text, const std::string& title)
{
    engine::shell::call(kView, "showBox", { text, title });
}

static void showKeyboard(engine::Keyboard wanted)
{
    engine::shell::call(kView, "showKeyboard", { wanted.kind, wanted.capitalPerSentence, wanted.doneKey });
}
static void keepScreenOn(bool on) { engine::shell::call(kView, "keepScreenOn", { on }); }

extern "C" {

/// Bits of red, green, blue, alpha, depth and stencil: the surface is made with them.
JNIEXPORT jintArray JNICALL Java_game_client_GameView_nativeSurfaceBits(JNIEnv* java, jclass)
{
    app().chooseSurface();
    const engine::GLAttributes& wanted = engine::getGLAttributes();
    const jint bits[] = { wanted.red, wanted.green, wanted.blue, wanted.alpha, wanted.depth, wanted.stencil };
    const jintArray answer = java->NewIntArray(std::size(bits));
    if (answer)
        java->SetIntArrayRegion(answer, 0, std::size(bits), bits);
    return answer;
}

/// With each GL context. A phone may take one away while the game is in the background.
JNIEXPORT void JNICALL Java_game_client_GameView_nativeNewContext(JNIEnv*, jclass)
{
    engine::Director::getInstance()->renewContext();
}

/// With the first surface. A later one is only a new size.
JNIEXPORT jboolean JNICALL Java_game_client_GameView_nativeLaunch(
    JNIEnv* java, jclass, jint width, jint height, jstring installedApp, jstring writableFolder)
{
    engine::files::setResourceRoot(textOf(java, installedApp));
    engine::files::setWritablePath(textOf(java, writableFolder));
    engine::setNativeBox(&showBox);
    engine::setKeyboardObserver(&showKeyboard);
    engine::device::setScreenObserver(&keepScreenOn);
    engine::Director::getInstance()->setView(
        engine::View::create("PM2", { static_cast<float>(width), static_cast<float>(height) }));
    return app().launch();
}

JNIEXPORT void JNICALL Java_game_client_GameView_nativeResize(JNIEnv*, jclass, jint width, jint height)
{
    if (engine::View* view = engine::Director::getInstance()->getView())
        view->setFrameSize({ static_cast<float>(width), static_cast<float>(height) });
}

/// Draws one frame. The answer is how many nanoseconds after this one the next is due.
JNIEXPORT jint JNICALL Java_game_client_GameView_nativeFrame(JNIEnv*, jclass)
{
    engine::Director::getInstance()->mainLoop();
    return static_cast<jint>(engine::Director::getInstance()->getAnimationInterval() * 1e9f);
}

/// Fills the samples with what is heard next, left and right in turn, 44,100 of each a second. From any thread.
JNIEXPORT void JNICALL Java_game_client_GameView_nativeSound(JNIEnv* java, jclass, jfloatArray samples)
{
    std::vector<float> mixed(static_cast<size_t>(java->GetArrayLength(samples)));
    engine::audio::mix(mixed.data(), mixed.size() / 2);
    java->SetFloatArrayRegion(samples, 0, static_cast<jsize>(mixed.size()), mixed.data());
}

/// In pixels from the upper left corner. Phases: 0 began, 1 moved, 2 ended, 3 cancelled.
JNIEXPORT void JNICALL Java_game_client_GameView_nativeTouch(JNIEnv*, jclass, jint phase, jint finger, jint x, jint y)
{
    engine::View* view = engine::Director::getInstance()->getView();
    if (!view || phase < 0 || phase > static_cast<int>(engine::TouchPhase::Cancelled))
        return;
    const engine::Rect shown = view->getViewport();
    const float upperBar = view->getFrameSize().height - shown.maxY();
    view->injectTouch(static_cast<engine::TouchPhase>(phase), finger, static_cast<float>(x) - shown.minX(),
        static_cast<float>(y) - upperBar);
}

/// Codes: 6 back, 12 shift.
JNIEXPORT void JNICALL Java_game_client_GameView_nativeKey(JNIEnv*, jclass, jint code, jboolean pressed)
{
    if (engine::View* view = engine::Director::getInstance()->getView())
        view->injectKey(code, pressed);
}

JNIEXPORT void JNICALL Java_game_client_GameView_nativeText(JNIEnv* java, jclass, jstring text)
{
    if (engine::TextInputTarget* target = engine::getTextInputTarget())
        target->insertText(textOf(java, text));
}

/// 0 backspace, 1 delete, 2 left, 3 right, 4 home, 5 end, 6 return
JNIEXPORT void JNICALL Java_game_client_GameView_nativeTextKey(JNIEnv*, jclass, jint key)
{
    engine::TextInputTarget* target = engine::getTextInputTarget();
    if (target && key >= 0 && key <= static_cast<int>(engine::TextKey::Return))
        target->pressTextKey(static_cast<engine::TextKey>(key));
}

JNIEXPORT void JNICALL Java_game_client_GameView_nativeKeyboardClosed(JNIEnv*, jclass)
{
    engine::setTextInputTarget(nullptr);
}

JNIEXPORT void JNICALL Java_game_client_GameView_nativePause(JNIEnv*, jclass) { app().enterBackground(); }

JNIEXPORT void JNICALL Java_game_client_GameView_nativeResume(JNIEnv*, jclass) { app().enterForeground(); }

} // extern "C"

#endif
