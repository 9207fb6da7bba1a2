/*
 * Shows the list of small games, whose places are bound by their numbered names, and opens the
 * tower game from the button of each.
 */
#include "Game/Ui/SmallGamePanel/UiSmallGamePanel.h"

#include "Game/Ui/Screen.h"
#include "Game/Ui/SmallGamePanel/Kinds.h"

static const RegisterUi<UiSmallGamePanel> kRegistration(kUiSmallGamePanel);

void UiSmallGameItem::onInit()
{
    bindClick("btn_go", [] { openPanel(kUiTowerDefPanel); });
}

void UiSmallGamePanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlurScene, .open = kOpenPop, .close = kCloseAtOnce });
}

void UiSmallGamePanel::bindMembers()
{
    bindClose();
    bindParts(slots, "slot_%d");
}

void UiSmallGamePanel::refresh() { setAllVisible(slots, true); }
