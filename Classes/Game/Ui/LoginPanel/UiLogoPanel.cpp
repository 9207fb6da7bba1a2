/*
 * Shows the logo while the configs load, then decides where the player goes next. onShow() starts
 * the loading after a short delay, kConfigsLoaded starts an animation, and the end of that
 * animation calls leave(), which picks the next panel by the stored consent.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/Screen.h"
#include "engine/base/Log.h"
#include "engine/store/Settings.h"

/// The game's sign, while the tables are read at the first start.
class UiLogoPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void onShow() override;

private:
    void onResourceLoadEnd();
    void leave();
};

static const RegisterUi<UiLogoPanel> kRegistration(kUiLogoPanel);

static constexpr float kBeforeLoading = 0.2f; // so that the sign stands on the screen first

void UiLogoPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgTransparent, .stack = false }); }

void UiLogoPanel::onShow()
{
    observe(kConfigsLoaded, &UiLogoPanel::onResourceLoadEnd);
    // The delay runs on the UI layer and the function captures nothing, so the loading does not
    // depend on this panel.
    HelperUtils::performFuntionDelay(
        UiManager::getInstance()->getUiLayer(), [] { GameManager::getInstance()->loadConfigs(); }, kBeforeLoading);
}

void UiLogoPanel::onResourceLoadEnd()
{
    playUiAnimationWithCallBack("animation_logo_icp", [this] { leave(); });
}

void UiLogoPanel::leave()
{
    const int consent = engine::settings::getInt(kConsentSetting);
    engine::log("%s = %d", kConsentSetting, consent);
    // Without consent the logo stays open while the privilege panel is shown, and the quick SDK is
    // not initialised on this path.
    if (consent == 0) {
        openPanel(kUiLoginPrivilegePanel);
        return;
    }
    closePanel(kUiLogoPanel);
    openPanel(kUiLoginPanel);
    PlatformUtils::initQuickSdk();
}
