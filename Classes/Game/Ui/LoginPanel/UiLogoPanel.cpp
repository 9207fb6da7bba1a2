#include "Game/Data/ConfigManager.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Runtime/HelperUtils.h"
#include "Game/Runtime/PlatformUtils.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "engine/base/Log.h"
#include "engine/store/Settings.h"

/// The game's sign, while the tables are read at the first start.
class UiLogoPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void onShow() override;

private:
    void onResourceLoadEnd(const void*);
    void leave();
};

static const RegisterUi<UiLogoPanel> kRegistration(kUiLogoPanel);

static constexpr float kBeforeLoading = 0.2f; // so that the sign stands on the screen first

void UiLogoPanel::loadUiTypeConfiguration()
{
    stackUi = false;
    bgType = kBgTransparent;
}

void UiLogoPanel::onShow()
{
    observe(kConfigsLoaded, &UiLogoPanel::onResourceLoadEnd);
    HelperUtils::performFuntionDelay(
        UiManager::getInstance()->getUiLayer(), [] { GameManager::getInstance()->loadConfigs(); }, kBeforeLoading);
}

void UiLogoPanel::onResourceLoadEnd(const void*)
{
    playUiAnimationWithCallBack("animation_logo_icp", [this] { leave(); });
}

void UiLogoPanel::leave()
{
    const int consent = engine::settings::getInt(kConsentSetting);
    engine::log("%s = %d", kConsentSetting, consent);
    if (consent == 0) {
        UiManager::getInstance()->openUi(kUiLoginPrivilegePanel);
        return;
    }
    UiManager::getInstance()->closeUi(kUiLogoPanel);
    UiManager::getInstance()->openUi(kUiLoginPanel);
    PlatformUtils::initQuickSdk();
}
