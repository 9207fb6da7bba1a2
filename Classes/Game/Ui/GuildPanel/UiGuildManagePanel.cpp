/*
 * Offers the guild's settings, its announcement, leaving and dismissal. The two ways out exclude
 * each other: a master may only dismiss, others may only leave. Both check the post on click and
 * then go through askAndSend.
 */
#include "Game/Ui/GuildPanel/UiGuildManagePanel.h"

#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/GuildPanel/UiGuildAnnouncePanel.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildManagePanel> kRegistration(kUiGuildManagePanel);

static constexpr int kLeaveText = 193, kMasterStaysText = 208;
static constexpr int kDismissText = 192, kHasMembersText = 209;

// Takes the request as a pointer to a method, so leaving and dismissal share one path. The request
// goes out and the menu closes only once the player confirms.
static void askAndSend(int question, void (GuildProcessor::*request)())
{
    confirm(question, [request] {
        beginWait();
        std::invoke(request, guild());
        closePanel(kUiGuildManagePanel);
    });
}

static void leave()
{
    if (guild().isGuildMaster())
        return showMessageWarn(kMasterStaysText);
    askAndSend(kLeaveText, &GuildProcessor::requestLeave);
}

static void dismiss()
{
    if (!guild().isGuildMaster())
        return showMessageWarn(kMustBeMasterText);
    // A count of 1 lets the master dismiss; at 2 he is refused.
    if (guild().info.memberCount > 1)
        return showMessageWarn(kHasMembersText);
    askAndSend(kDismissText, &GuildProcessor::requestDismiss);
}

void UiGuildManagePanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiGuildManagePanel::bindMembers()
{
    bindClose();
    bindClick("btn_setting", [] { openPanel(kUiGuildSettingPanel); });
    bindClick("btn_exit_guild", leave);
    bindClick("btn_dismiss_guild", dismiss);
    bindClick(
        "btn_notice_guild", [] { openPanel(&UiGuildAnnouncePanel::setPanelType, UiGuildAnnouncePanel::kOfGuild); });
    bindClick("layout_bg", [this] { close(); }, kNoSound);
    // Chosen once at binding; a change of master while the menu is open does not switch it.
    playUiAnimation(guild().isGuildMaster() ? "animation_master" : "animation_normal", false);
}
