/*
 * Drives an UpdateEngine from a timer and turns its reports into a bar and texts. An accepted
 * version starts the ticking, each tick calls update() on the engine, and onSuccess() ends the
 * work and posts kResourcesReady. The messages about the config tables use the same bar and text.
 * Two lines take turns on the screen: txtMessage for plain messages, and the waiting line with its
 * running dots; showMessage() and runTextAnimation() switch between them.
 */
#include "Game/Ui/LoginPanel/UiLoginUserResourceDownload.h"

#include "Game/Data/GameOptions.h"
#include "Game/Framework/StageMessages.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/LoginRecords.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/LoginPanel/OptionText.h"
#include "Game/Ui/Screen.h"
#include "engine/action/Action.h"
#include "engine/device/MessageBox.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "engine/loop/Scheduler.h"

static constexpr const char* kTimer = "UiLoginUserResourceDownload";
static constexpr float kTick = 1;
static constexpr int kMostDots = 6;
static constexpr float kDotSeconds = 0.2f;

void UiLoginUserResourceDownload::onInit()
{
    observe(kConfigLoadingBegins, &UiLoginUserResourceDownload::onConfigLoadStart);
    observe(kConfigLoadingProgress, &UiLoginUserResourceDownload::onConfigProgress);
    observe(kConfigsLoaded, &UiLoginUserResourceDownload::onConfigLoadEnd);
    observe(kVersionAccepted, &UiLoginUserResourceDownload::onCheckResourceUpdate);
    bind(txtMessage, "txt_msg");
    bind(bar, "img_loading");
    bind(barBackground, "img_loading_bg");
    bind(waiting, "node_loading");
    bind(txtWaiting, "txt_msg_left");
    bind(txtDots, "txt_msg_right");
    makeEngine();
    bar->setPercent(0);
    barBackground->setVisible(false);
    // The text must be set before the animation starts, because the dots are placed by its width.
    txtWaiting->setString(GameOptions::GetInst()->CheckUpdate);
    runTextAnimation();
}

UiLoginUserResourceDownload::~UiLoginUserResourceDownload() { dropEngine(); }

void UiLoginUserResourceDownload::makeEngine()
{
    dropEngine();
    const GameOptions* options = GameOptions::GetInst();
    update = UpdateEngine::create(
        options->downloadResourceURL.c_str(), options->versionFile.c_str(), engine::files::writablePath().c_str());
    // If create() returns null, update stays null and the ticks do nothing.
    if (update)
        update->delegate = this;
}

// The delegate is cleared before the reference is given up: if something else still holds the
// engine, it must not report to a component that is gone or has moved on to another engine.
void UiLoginUserResourceDownload::dropEngine()
{
    if (update)
        update->delegate = nullptr;
    update = nullptr;
}

void UiLoginUserResourceDownload::onCheckResourceUpdate()
{
    isFinished = false;
    // A download under way keeps its engine and its progress. After a success or an error the flag
    // is false, so the next accepted version begins with a new engine.
    if (isDownloading)
        show(); // connecting has hidden it
    else
        makeEngine(); // one checks once: another connection needs another one
    const auto tick = [this](float) {
        // Success does not remove the timer. This test makes the later ticks idle until another
        // accepted version resets isFinished.
        if (isFinished || !update)
            return;
        if (GameOptions::GetInst()->downloadResourceURL.empty())
            onSuccess(); // the engine would check nothing, and never end
        else
            update->update();
    };
    engine::Director::getInstance()->getScheduler()->schedule(tick, this, kTick, kTimer);
}

// --- Texts

void UiLoginUserResourceDownload::showBar(float percent)
{
    barBackground->setVisible(true);
    bar->setPercent(percent);
}

void UiLoginUserResourceDownload::showMessage(const std::string& text)
{
    waiting->setVisible(false);
    txtMessage->setVisible(true);
    txtMessage->setString(text);
}

void UiLoginUserResourceDownload::runTextAnimation()
{
    waiting->setVisible(true);
    txtMessage->setVisible(false);
    // onInit() and onStartDownload() both come here, so an earlier action has to stop first; two
    // of them would add dots at twice the speed.
    stopTextAnimation();
    resetLoadingTextAnimation();
    // Puts the dots at the right edge of a text that is anchored in its middle: at position 100
    // with a width of 60, they begin at 130.
    txtDots->setPositionX(txtWaiting->getPositionX() + txtWaiting->getContentSize().width / 2);
    txtDots->runAction(engine::repeatForever(
        engine::sequence(engine::call([this] { runLoadingTextAnimation(); }), engine::delay(kDotSeconds))));
}

void UiLoginUserResourceDownload::runLoadingTextAnimation()
{
    // Counts 1 to 6 and then starts again at 1, so the text is never empty. At 0.2 seconds a step,
    // one round takes 1.2 seconds.
    dots = dots % kMostDots + 1;
    txtDots->setString(std::string(dots, '.'));
}

void UiLoginUserResourceDownload::stopTextAnimation() { txtDots->stopAllActions(); }

// --- The tables

void UiLoginUserResourceDownload::onConfigLoadStart()
{
    // Only the content changes here, not which of the two lines is visible; the first progress
    // report does that through showMessage().
    showBar(0);
    txtMessage->setString(GameOptions::GetInst()->LoadConfig);
}

void UiLoginUserResourceDownload::onConfigProgress(int percent)
{
    // The node may be hidden when the tables are being read, so each report makes it visible
    // again.
    boundNode->setVisible(true);
    showBar(static_cast<float>(percent));
    showMessage(fillOptionText(GameOptions::GetInst()->LoadConfigProgress, { percent }));
}

void UiLoginUserResourceDownload::onConfigLoadEnd() { boundNode->setVisible(false); }

// --- The update

void UiLoginUserResourceDownload::onStartDownload()
{
    isDownloading = true;
    txtWaiting->setString(GameOptions::GetInst()->StartDownload);
    runTextAnimation();
}

void UiLoginUserResourceDownload::onProgress(int percent, float now, float total, int part, int partCount, int kind)
{
    showBar(static_cast<float>(percent));
    stopTextAnimation();
    // Divides by 1024 twice: 5242880 bytes give 5. A negative size is shown as 0.
    const auto megabytes = [](float bytes) { return std::max(bytes, 0.0f) / 1024 / 1024; };
    const int shown = std::max(percent, 0);
    const GameOptions* options = GameOptions::GetInst();
    // A kind other than 1, 2 or 3 keeps the text that is already there, while the bar still moves.
    std::string text = txtMessage->getString();
    if (kind == 1)
        text = fillOptionText(options->UpdateProgress, { shown, megabytes(now), megabytes(total) });
    else if (kind == 2)
        text = fillOptionText(options->DownloadProgress, { part, partCount, shown, megabytes(now), megabytes(total) });
    else if (kind == 3)
        text = fillOptionText(options->Uncompress, { shown });
    showMessage(text);
}

void UiLoginUserResourceDownload::onUncompressEnd() { showBar(100); }

void UiLoginUserResourceDownload::onSuccess()
{
    // Both the tick and the engine can report success. The flag lets the first one through, so
    // kResourcesReady is posted once for each accepted version.
    if (std::exchange(isFinished, true))
        return;
    isDownloading = false;
    showBar(100);
    txtMessage->setString(GameOptions::GetInst()->LoadConfig);
    post(kResourcesReady);
}

// Always shows the general failure text; the table then adds a log entry and, where it has a text,
// a native box. A code that is not in the table gets neither. isFinished stays false, so the timer
// goes on calling update().
void UiLoginUserResourceDownload::onError(ErrorCode code)
{
    isDownloading = false;
    const GameOptions* options = GameOptions::GetInst();
    showMessage(options->DownloadResFail);
    const struct {
        ErrorCode code;
        const std::string* text; // of the box; null for none
        const char* log;
    } errors[] = {
        { NETWORK_ERROR, &options->NetworkFail, "network error [%d]" },
        { CREATE_FILE_ERROR, &options->CreateFail, "create file error" },
        { DOWNLOAD_ERROR, nullptr, "download file error" },
        { UNCOMPRESS_ERROR, &options->UncompressFail, "uncompress error [%d]" },
        { MD5_ERROR, &options->FileNotComplete, "md5 check error [%d]" },
    };
    // Reads the engine without a test for null, so errors must come from the engine that is held
    // in update.
    const int detail = update->getErrDetailCode();
    for (const auto& error : errors) {
        if (error.code != code)
            continue;
        user().addClientLog("UpdateEngine", fillOptionText(error.log, { detail }).c_str());
        if (error.text)
            engine::showNativeBox(fillOptionText(*error.text, { detail }), options->WarnTitle);
    }
}
