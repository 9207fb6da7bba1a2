/*
 * Shows a waiting panel whose spinner appears after a second and which closes itself six seconds
 * later, unless the wait is forever. CircularLoadingMng opens and closes it; two tagged timers
 * drive it in between.
 */
#include "Game/Ui/Common/Overlays/UiCircularLoading.h"

#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/UiManager.h"
#include "Game/Ui/Common/Overlays/Kinds.h"

static const RegisterUi<UiCircularLoading> kRegistration(kUiCircularLoading);

// Timers of the panel, by their tags.
static constexpr int kGivingUp = 32;
static constexpr int kSpinner = 33;
static constexpr float kSecondsToSpinner = 1;
static constexpr float kSecondsToGivingUp = 6; // from the spinner on

void UiCircularLoading::loadUiTypeConfiguration()
{
    stackUi = false;
    bgType = kBgTransparent;
}

void UiCircularLoading::playAnimation()
{
    stopActionByTag(kSpinner);
    performDelay(kSecondsToSpinner, [this] { showSpinner(); }, kSpinner);
}

void UiCircularLoading::setForever(bool on)
{
    // Switching it on also stops a pending spinner, so AddLoading() has to call this before
    // playAnimation().
    isForever = on;
    if (!isForever)
        return;
    stopActionByTag(kGivingUp);
    stopActionByTag(kSpinner);
}

void UiCircularLoading::showSpinner()
{
    playUiAnimation("animation0", true);
    // Replaces an earlier deadline, so that the six seconds count from the latest spinner.
    stopActionByTag(kGivingUp);
    if (!isForever)
        performDelay(kSecondsToGivingUp, [this] { close(); }, kGivingUp);
}

CircularLoadingMng* CircularLoadingMng::GetInst()
{
    static CircularLoadingMng indicator;
    return &indicator;
}

void CircularLoadingMng::AddLoading(bool, bool forever)
{
    // A wait already shown keeps its timers and its forever setting.
    if (UiManager::getInstance()->isUiOpen(kUiCircularLoading))
        return;
    if (auto* panel = UiManager::getInstance()->openUi<UiCircularLoading>(kUiCircularLoading)) {
        panel->setForever(forever);
        panel->playAnimation();
    }
}

void UiCircularLoading::beginWithSpinner()
{
    beginWait();
    // The panel may not be open, in which case there is no spinner to hurry.
    if (auto* panel = UiManager::getInstance()->getUi<UiCircularLoading>(kUiCircularLoading))
        panel->showSpinner();
}

void CircularLoadingMng::DelLoading() { UiManager::getInstance()->closeUi(kUiCircularLoading); }
