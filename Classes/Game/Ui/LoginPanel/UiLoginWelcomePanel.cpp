#include "Game/Ui/LoginPanel/UiLoginWelcomePanel.h"

#include "Game/Runtime/HelperUtils.h"
#include "engine/widget/Text.h"

static const RegisterUi<UiLoginWelcomePanel> kRegistration(kUiLoginWelcomePanel);

static constexpr int kWelcomeFormat = 113;
static constexpr float kShownSeconds = 2;

void UiLoginWelcomePanel::loadUiTypeConfiguration()
{
    stackUi = false;
    swallowTouches = false;
    bgType = kBgTransparent;
}

void UiLoginWelcomePanel::onShow()
{
    playUiAnimation("animation0", false);
    performDelay(kShownSeconds, [this] { close(); });
}

void UiLoginWelcomePanel::setAccount(const char* name)
{
    txtWelcome->setString(HelperUtils::createFormatString(kWelcomeFormat, name));
}
