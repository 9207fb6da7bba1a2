// What the Java shell calls in the game. It calls from its own threads: whatever touches the game waits for the main
// thread.

#ifdef HAVE_JNI

#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/SoundManager.h"
#include "Game/Runtime/Post.h"
#include "Game/Runtime/TvWechatPaySdk.h"
#include "Game/Runtime/VoiceChat.h"
#include "engine/base/Log.h"
#include "engine/device/ShellText.h"
#include "engine/loop/Scheduler.h"
#include "engine/store/Settings.h"

// Takes a plain function pointer, so only a lambda without captures fits. Nothing of the Java
// call, such as its JNIEnv or a local reference, can be carried to the main thread this way.
static void onMainThread(void (*work)()) { engine::Scheduler::performOnMainThread(work); }

// Shared by stop and completion; it is the counterpart of the pauseAll() in
// nativeOnAudioPlayStart.
static void onPlaybackEnd()
{
    SoundManager::getInstance()->resumeAll();
    VoiceChat::getInstance()->sendPlayEvent(VoiceChat::kPlayEnded);
}

extern "C" {

JNIEXPORT void JNICALL Java_game_client_GeTuiService_nativeOnReceveiveGettuiClientId(
    JNIEnv* java, jclass, jstring clientId)
{
    // The text is taken out here because `java` belongs to this thread and `clientId` is valid
    // only until the call returns.
    engine::settings::setText("GETUI_SDK_CLIENT_ID", engine::shell::textOf(java, clientId));
}

JNIEXPORT void JNICALL Java_game_client_AppActivity_nativeVerifyRealName(JNIEnv*, jclass, jint age, jint verified)
{
    engine::log("real name verified: %d", int(verified));
    engine::settings::setInt("PLAYER_AVOID_INDULGE_AGE", age);
}

JNIEXPORT void JNICALL Java_game_client_JniRecorder_nativeOnRecordFinish(JNIEnv*, jclass)
{
    onMainThread([] { VoiceChat::getInstance()->sendAmrVoice(); });
}

JNIEXPORT void JNICALL Java_game_client_JniRecorder_nativeOnAudioPlayStart(JNIEnv*, jclass)
{
    // One job for both steps keeps their order: the sounds are paused before the start is
    // reported.
    onMainThread([] {
        SoundManager::getInstance()->pauseAll();
        VoiceChat::getInstance()->sendPlayEvent(VoiceChat::kPlayStarted);
    });
}

JNIEXPORT void JNICALL Java_game_client_JniRecorder_nativeOnAudioPlayStop(JNIEnv*, jclass)
{
    onMainThread(onPlaybackEnd);
}

JNIEXPORT void JNICALL Java_game_client_JniRecorder_nativeOnAudioPlayComplete(JNIEnv*, jclass)
{
    onMainThread(onPlaybackEnd);
}

JNIEXPORT void JNICALL Java_game_client_wxapi_WXPayEntryActivity_nativeWechatPaySuccess(JNIEnv*, jclass)
{
    onMainThread([] {
        TvWechatPaySdk::getInstance();
        post(kOutsidePaymentMade, "111");
    });
}

JNIEXPORT void JNICALL Java_game_client_wxapi_WXPayEntryActivity_nativeWechatPayCancel(JNIEnv*, jclass)
{
    // Unlike a success, a cancelled payment posts no message here. The lambda gives the call the
    // form that onMainThread() takes.
    onMainThread([] { endWait(); });
}

} // extern "C"

#endif
