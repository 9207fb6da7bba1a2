/*
 * Supplies the group mail form with what is particular to guild mails: the counter they are
 * counted by, the limit set by the player's post, the check before sending and the request itself.
 */
#include "Game/Ui/GuildPanel/UiGuildMailPanel.h"

#include "Game/Protocol/MailProcessor.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static const RegisterUi<UiGuildMailPanel> kRegistration(kUiGuildMailPanel);

static constexpr float kContentDrop = 28;

UiGuildMailPanel::UiGuildMailPanel()
    : GroupMailPanel(kCounterGuildMails)
{
}

void UiGuildMailPanel::bindMembers()
{
    GroupMailPanel::bindMembers();
    editContent->setInputMode(engine::EditBox::InputMode::Any);
    editContent->setReturnType(engine::EditBox::ReturnKey::Done);
    // Moves from where the layout put it, 28 down: y 300 becomes 272. A second call would move it
    // again.
    editContent->setPosition(editContent->getPosition() - engine::Vec2 { 0, kContentDrop });
}

// Looks up the post at each call, so a change of post counts at once.
int UiGuildMailPanel::getMaxSendNum() const { return guildMailAllowance(player().attributes.guildPosition); }

bool UiGuildMailPanel::maySend() const
{
    if (getMailsLeft() == 0)
        showMessageWarn("nSendNum >= nMaxSend");
    return getMailsLeft() > 0;
}

void UiGuildMailPanel::requestSend(const std::string& title, const std::string& content)
{
    MailProcessor::sharedMailProcessor()->requestSendGuildMail(title, content);
}
