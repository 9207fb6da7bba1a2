/*
 * Shows the guild's log: onShow asks for it, and when it arrives refresh passes the handler's
 * stored log to showLog.
 */
#include "Game/Ui/GuildPanel/UiGuildLogPanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildLogPanel> kRegistration(kUiGuildLogPanel);

void UiGuildLogPanel::bindMembers()
{
    // The base runs first, because the lines below need scroll.
    LogPanel::bindMembers();
    scroll->setScrollBarEnabled(true);
    scroll->setScrollBarWidth(4);
    scroll->setScrollBarColor({ 235, 182, 23, 255 });
    scroll->setScrollBarMargin({ 5, 0 });
}

void UiGuildLogPanel::onShow()
{
    observeAnswer(kGuildLogArrived, &UiGuildLogPanel::refresh);
    beginWait();
    guild().requestGuildLog();
}

void UiGuildLogPanel::refresh() { showLog(guild().log); }
