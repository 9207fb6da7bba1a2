/*
 * Runs the short effects that lie over the game without blocking touches. The level and strength
 * panels loop their animation for a second and close themselves; the touch ripple stays open and
 * reacts to observed events. showWaitingEffects() is polled, and turns the user's pending flags
 * into panels, one after the other.
 */
#include "Game/Ui/Common/Overlays/EffectPanels.h"

#include "Game/Framework/User.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Ui/Common/Overlays/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiPlayerLevelUpEffect> kLevelUpRegistration(kUiPlayerLevelUpEffect);
static const RegisterUi<UiPlayerStrengthUpEffect> kStrengthUpRegistration(kUiPlayerStrengthUpEffect);
static const RegisterUi<UiTopEffectPanel> kTopEffectRegistration(kUiTopEffectPanel);
static const RegisterUi<UiGameTouchEffect> kTouchEffectRegistration(kUiGameTouchEffect);

void EffectPanel::loadUiTypeConfiguration()
{
    stackUi = false;
    swallowTouches = false;
    bgType = kBgTransparent;
    // The panel is kept after closing, as the same effect is soon wanted again.
    destroyOnClose = false;
}

void EffectPanel::playShortly()
{
    playUiAnimation("animation0", true);
    performDelay(1, [this] { close(); });
}

void UiPlayerStrengthUpEffect::bindMembers() { bind(txtAmount, "atlasLabel_number"); }
void UiPlayerStrengthUpEffect::strengthUp(int amount) { setText(txtAmount, amount); }

void showWaitingEffects()
{
    UiManager* panels = UiManager::getInstance();
    // With both flags set, the level panel opens first. On the next call it is still open, so the
    // task waits until it has closed.
    if (user().getWillPlayerLevelUpEffect() && !panels->isUiOpen(kUiTopEffectPanel)) {
        panels->openUi(kUiPlayerLevelUpEffect);
        user().setWillPlayerLevelUpEffect(false);
    } else if (user().getWillFinshTaskEffect() && !panels->isUiOpen(kUiPlayerLevelUpEffect)) {
        if (auto* effect = panels->openUi<UiTopEffectPanel>(kUiTopEffectPanel))
            effect->playTaskFinishEffect();
        // Dropped even if the panel couldn't be opened, so the effect isn't tried again on each
        // call.
        user().setWillFinshTaskEffect(false);
    }
}

void UiGameTouchEffect::loadUiTypeConfiguration()
{
    EffectPanel::loadUiTypeConfiguration();
    // Set after the base call, which would put it back to false.
    destroyOnClose = true;
}

void UiGameTouchEffect::bindMembers() { getRootNode()->setVisible(false); }

void UiGameTouchEffect::onShow()
{
    getRootNode()->setVisible(false);
    observe(kScreenTouchedFirst, &UiGameTouchEffect::onRefreshPosition);
    observe(kPanelOpenedOrClosed, &UiGameTouchEffect::onSwitchUI);
}

void UiGameTouchEffect::onRefreshPosition(const engine::Vec2& location)
{
    // Ends a ripple still running, so that a quick second tap starts afresh at its own place.
    stopAllActions();
    getRootNode()->setVisible(true);
    getRootNode()->setPosition(location);
    playUiAnimation("animation0", false);
}

void UiGameTouchEffect::onSwitchUI()
{
    stopAllActions();
    getRootNode()->setVisible(false);
}
