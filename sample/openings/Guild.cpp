/*
 * Registers, during static initialisation, how the guild, fortune upgrade and duel panels are
 * opened for the sample. The setting and approval panels send a guild request in their prepare
 * step, so its answer is there when the open step runs. The two challenge entries share one opener
 * and differ in name and in the duel mode it posts.
 */
#include "Game/Protocol/FriendProcessor.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Runtime/Post.h"
#include "Game/Ui/FortunePanel/Kinds.h"
#include "Game/Ui/FortunePanel/UiFortuneUpgradePanel.h"
#include "Game/Ui/FriendPanel/Kinds.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/GuildPanel/UiGuildOtherMenberPanel.h"
#include "sample/openings/Opening.h"

static void askForOwnGuild() { GuildProcessor::sharedGuildProcessor()->requestInfo(); }

// The name is stored before the panel opens and the mode is posted after it, so the panel has been
// opened when the message goes out. The pointer given to post is good only until this function
// returns.
static void openDuel(DuelMode mode)
{
    setField(FriendProcessor::sharedFriendProcessor()->challengerName, "Maren Low");
    openPanel(kUiFriendChallengePanel);
    post(kDuelRequested, &mode);
}

static const sample::RegisterOpenings kOpenings {
    { .kind = kUiGuildOtherMenberPanel, .open = [] { openPanel(&UiGuildOtherMenberPanel::requsetMenber, 2); } },
    { .kind = kUiGuildSettingPanel, .prepare = askForOwnGuild, .open = [] { openPanel(kUiGuildSettingPanel); } },
    { .kind = kUiGuildApprovePanel, .prepare = askForOwnGuild, .open = [] { openPanel(kUiGuildApprovePanel); } },
    { .kind = kUiFortuneUpgradePanel, .open = [] { openPanel(&UiFortuneUpgradePanel::setFortuneId, 4); } },
    { .kind = kUiFriendChallengePanel, .name = "incoming", .open = [] { openDuel(kDuelIncoming); } },
    { .kind = kUiFriendChallengePanel, .name = "outgoing", .open = [] { openDuel(kDuelOutgoing); } },
};
