#include "Game/Ui/NationPanel/UiNationLogPanel.h"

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
    nation::state().requestNationLog();
}

void UiNationLogPanel::onRecvLog() { showLog(nation::state().log); }
