/*
 * Runs the guild's message board on the shared letter board: the base shows the letters, this code
 * supplies the guild's requests and passes its events on to the base.
 */
#include "Game/Ui/GuildPanel/UiGuildMessagePanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildMessagePanel> kRegistration(kUiGuildMessagePanel);

void UiGuildMessageListItem::onInit()
{
    LetterListItem::onInit();
    // Decided when the row is set up; a later change of post does not touch it.
    btnDelete->setVisible(guild().isGuildManager());
}

void UiGuildMessageListItem::askToDelete()
{
    // Keeps the id, not the row, which may show another letter by the time the player confirms.
    confirm(kDeleteLetterText, [letterId = letter.letterId] {
        beginWait();
        guild().requestGuildLetterRemove(letterId);
    });
}

void UiGuildMessagePanel::bindMembers() { bindBoard<UiGuildMessageListItem>(); }

void UiGuildMessagePanel::onShow()
{
    observeAnswer(kGuildLettersArrived, [this] { showLetters(true); });
    observe(kGuildLetterSubmitted, [this] { onRecvGuildLetterAdd(); });
    observe(kGuildLetterRemoved, [this] { onRecvGuildLetterRemove(); });
    beginWait();
    guild().requestGuildLetterList();
}

void UiGuildMessagePanel::requestSubmit(const std::string& text) { guild().requestGuildLetterSubmit(text.c_str()); }
