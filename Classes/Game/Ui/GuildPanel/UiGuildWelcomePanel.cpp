/*
 * Offers a player without a guild two ways on: one button opens the founding panel, the other the
 * joining panel. While it is shown, news of an approved application leads straight to the player's
 * own guild.
 */
#include "Game/Ui/GuildPanel/UiGuildWelcomePanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "Game/Ui/GuildPanel/GuildWays.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildWelcomePanel> kRegistration(kUiGuildWelcomePanel);

void UiGuildWelcomePanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlurScene, .adaptIPhoneX = true }); }

void UiGuildWelcomePanel::bindMembers()
{
    bindClose();
    bindClick("layout_create", [] { openPanel(kUiGuildCreatePanel); });
    bindClick("layout_join", [] { openPanel(kUiGuildJoinPanel); });
    // The peerage is judged here, when the widgets are bound; nothing else in this class judges it
    // again.
    markShortage(getWidget<engine::Text>("txt_peerage_limit"), !player().isPeerageLimit(kGuildFounderPeerage));
}

void UiGuildWelcomePanel::onShow()
{
    observe(kGuildApplicationApproved, &UiGuildWelcomePanel::onRecvGuildApplyApproved);
}

void UiGuildWelcomePanel::onRecvGuildApplyApproved() { showOwnGuild(); }
