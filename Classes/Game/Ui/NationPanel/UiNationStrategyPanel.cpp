/*
 * Runs the window around the strategy slots, whose content is left to the page bound at
 * node_target. The close button and the loss of the guild both end in popPanel, so the window does
 * not outlive the membership it depends on.
 */
#include "Game/Ui/NationPanel/UiNationStrategyPanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiStrategyTargetSetPage.h"

static const RegisterUi<UiNationStrategyPanel> kRegistration(kUiNationStrategyPanel);

void UiNationStrategyPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgBlur, .open = kOpenPop, .close = kCloseAtOnce, .sheets = { nation::kSheet } });
}

void UiNationStrategyPanel::bindMembers()
{
    bindClick("btn_close", [] { onClickedBtn(0); });
    bindPart<UiStrategyTargetSetPage>("node_target");
}

void UiNationStrategyPanel::onShow() { observe(kKickedFromGuild, &kickedOutFromGuild); }

void UiNationStrategyPanel::onClickedBtn(int button)
{
    if (button == 0)
        popPanel();
}

void UiNationStrategyPanel::kickedOutFromGuild() { popPanel(); }
