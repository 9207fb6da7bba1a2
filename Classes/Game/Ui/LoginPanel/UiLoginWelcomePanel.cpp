/*
 * Plays the greeting's animation once and closes the panel two seconds after it is shown.
 */
#include "Game/Ui/LoginPanel/UiLoginWelcomePanel.h"

#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiLoginWelcomePanel> kRegistration(kUiLoginWelcomePanel);

static constexpr int kWelcomeFormat = 113;
static constexpr float kShownSeconds = 2;

void UiLoginWelcomePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgTransparent, .stack = false });
    // The greeting is no dialog, so touches go on to what lies beneath it.
    swallowTouches = false;
}

void UiLoginWelcomePanel::onShow()
{
    playUiAnimation("animation0", false);
    performDelay(kShownSeconds, [this] { close(); });
}

// Needs the members to be bound, since txtWelcome is null before that.
void UiLoginWelcomePanel::setAccount(const char* name) { txtWelcome->setString(formatText(kWelcomeFormat, name)); }
