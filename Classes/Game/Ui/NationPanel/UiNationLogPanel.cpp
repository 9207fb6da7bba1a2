/*
 * Fetches the nation's log when shown and passes it to the inherited log view: onShow subscribes,
 * then requests, and onRecvLog reads the result from nations().
 */
#include "Game/Ui/NationPanel/UiNationLogPanel.h"

#include "Game/Protocol/NationMessages.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationWords.h"

static const RegisterUi<UiNationLogPanel> kRegistration(kUiNationLogPanel);

void UiNationLogPanel::bindMembers()
{
    LogPanel::bindMembers();
    HelperUtils::enableListViewScrollBar(scroll);
}

void UiNationLogPanel::onShow()
{
    observeAnswer(kNationLogArrived, &UiNationLogPanel::onRecvLog);
    beginWait();
    nations().requestNationLog();
}

void UiNationLogPanel::onRecvLog() { showLog(nations().log); }
