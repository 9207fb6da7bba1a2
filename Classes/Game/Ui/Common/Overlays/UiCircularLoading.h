#pragma once

#include "Game/Framework/UiTemplate.h"

/// The panel of CircularLoadingMng.
class UiCircularLoading : public UiTemplate {
public:
    /// A wait for what holds up the frames: its spinner doesn't wait for a second to pass.
    static void beginWithSpinner();
    /// Begins the wait anew: the spinner comes only when it lasts.
    void playAnimation();
    void setForever(bool on);
    void setConnect(bool) { }
    bool canHandleBackPress() override { return false; }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override { isForever = false; }
    void onHide() override { gotoFrameAndPause(0); }

private:
    void showSpinner();

    bool isForever = false;
};
