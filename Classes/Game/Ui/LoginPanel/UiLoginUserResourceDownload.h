/*
 * Declares the component that both owns the UpdateEngine and serves as its delegate. The public
 * overrides are called by the engine, while the private handlers answer messages of the game. Two
 * flags connect both sides: isDownloading decides whether an accepted version keeps the engine,
 * and isFinished decides whether the timer still has work.
 */
#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Runtime/UpdateEngine.h"
#include "engine/Forward.h"

/// Drives the update of the resources after the version answer, and shows how far it and the tables are.
class UiLoginUserResourceDownload : public UiBindComponent, public UpdateEngineDelegate {
public:
    static constexpr const char* kLayout = "ui/loginAccount/loginUserResourceUpdate.csb";
    ~UiLoginUserResourceDownload() override;
    void onInit() override;

    void onStartDownload() override;
    void onDownload(const std::string&) override { }
    void onError(ErrorCode code) override;
    void onProgress(int percent, float now, float total, int part, int partCount, int kind) override;
    void onSuccess() override;
    void onUncompressEnd() override;
    void ignoreErr() { }
    // Asks the engine itself rather than the flag isDownloading; without an engine the answer is
    // false.
    bool isFetching() const { return update && update->isDownloading(); }

private:
    void onCheckResourceUpdate();
    void onConfigLoadStart();
    void onConfigProgress(int percent);
    void onConfigLoadEnd();

    void makeEngine();
    void dropEngine();
    void showBar(float percent);
    void showMessage(const std::string& text);
    void runTextAnimation();
    void runLoadingTextAnimation();
    void stopTextAnimation();
    void resetLoadingTextAnimation() { dots = 0; }

    engine::Text* txtMessage = nullptr;
    engine::LoadingBar* bar = nullptr;
    engine::Widget* barBackground = nullptr;
    engine::Node* waiting = nullptr; // the line that ends in dots
    engine::Text* txtWaiting = nullptr;
    engine::Text* txtDots = nullptr;
    engine::RefPtr<UpdateEngine> update;
    // Set by onSuccess(), and cleared by the next accepted version.
    bool isFinished = false;
    // True from onStartDownload() until onSuccess() or onError().
    bool isDownloading = false;
    // 0 only after a reset; otherwise 1 to 6.
    int dots = 0;
};
