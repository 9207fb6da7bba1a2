/*
 * Sends mail to the player's camp through the inherited group mail form, with the number of mails
 * tied to the counter given in the constructor.
 */
#include "Game/Ui/NationPanel/UiNationMailPanel.h"

#include "Game/Protocol/MailProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static const RegisterUi<UiNationMailPanel> kRegistration(kUiNationMailPanel);

static constexpr int kNoneLeftText = 1368;

UiNationMailPanel::UiNationMailPanel()
    : GroupMailPanel(kCounterNationMails)
{
}

void UiNationMailPanel::bindMembers()
{
    GroupMailPanel::bindMembers();
    editContent->setInputMode(engine::EditBox::InputMode::Any);
}

bool UiNationMailPanel::maySend() const
{
    if (!requireVoiceByMail())
        return false;
    // The tip belongs to a count of exactly zero, while the result below asks for at least one
    // mail left.
    if (getMailsLeft() == 0)
        showMessageWarn(kNoneLeftText);
    return getMailsLeft() > 0;
}

void UiNationMailPanel::requestSend(const std::string& title, const std::string& content)
{
    MailProcessor::sharedMailProcessor()->requestSendCampMail(title, content);
}
