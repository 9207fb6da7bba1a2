/*
 * Moves the player between the screens for having a guild and for having none. Both ways close the
 * boxes first, then pop the screens being left, and open the target last.
 */
#include "Game/Ui/GuildPanel/GuildWays.h"

#include "Game/Framework/CircularLoadingMng.h"
#include "Game/Framework/UiPanels.h"
#include "Game/Ui/GuildPanel/Kinds.h"

static void closeGuildBoxes()
{
    for (const int kind : { kUiGuildCreatePanel, kUiGuildOtherMenberPanel, kUiGuildAllGuildPanel, kUiGuildApprovePanel,
             kUiGuildLogPanel, kUiGuildMailPanel, kUiGuildAnnouncePanel, kUiGuildSettingPanel, kUiGuildManagePanel,
             kUiGuildMessagePanel, kUiOthersHelpPanel })
        closePanel(kind);
}

void showOwnGuild()
{
    closeGuildBoxes();
    // The order matters: the join list is popped first, which can bring the welcome screen to the
    // top for the second pass.
    for (const int kind : { kUiGuildJoinPanel, kUiGuildWelcomePanel })
        if (UiManager::getInstance()->getTopUiKindInStack() == kind)
            popPanel();
    openPanel(kUiGuildPanel);
}

void showGuildWelcome()
{
    closeGuildBoxes();
    while (UiManager::getInstance()->isUiInStack(kUiGuildPanel))
        popPanel();
    endWait(); // each panel that came to the top on the way has asked about a guild that is gone
    openPanel(kUiGuildWelcomePanel);
}
