/*
 * Connects the shared letter board to the nation's letters: it asks for the list, submits and
 * removes through the guild's requests. A row checks rank and asks for confirmation, then hands
 * the letter's id to the open panel. A flag set by the last change decides whether the next list
 * jumps to its newest letter.
 */
#include "Game/Ui/NationPanel/UiNationMessagePanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Ui/NationPanel/Kinds.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"

static const RegisterUi<UiNationMessagePanel> kRegistration(kUiNationMessagePanel);

static constexpr int kPostTooLowText = 1365;
static constexpr int kSenderFormat = 538;

std::string UiNationMessageListItem::getSenderText() const
{
    return formatText(kSenderFormat, letter.senderName, nations().getOfficialName(letter.senderOfficialType));
}

void UiNationMessageListItem::askToDelete()
{
    // Only a lower post is refused: with post 3 a player may delete letters by senders of post 3
    // or less, but not of post 4.
    if (nation::own().officialType < letter.senderOfficialType)
        return showMessageWarn(kPostTooLowText);
    confirm(kDeleteLetterText, [letterId = letter.letterId] {
        // The panel is looked up once the player confirms, since it may have closed while the
        // question stood.
        if (auto* board = findOpenPanel<UiNationMessagePanel>(); board && letterId != -1)
            board->removeLetter(letterId);
    });
}

void UiNationMessagePanel::bindMembers()
{
    bindBoard<UiNationMessageListItem>();
    jumpsToNewest = true;
}

void UiNationMessagePanel::onShow()
{
    // The flag is read when the list arrives, not when this is registered, so it reflects the
    // latest submission or removal.
    observeAnswer(kNationLettersArrived, [this] { showLetters(jumpsToNewest); });
    observe(kGuildLetterSubmitted, &UiNationMessagePanel::onRecvGuildLetterAdd);
    observe(kGuildLetterRemoved, &UiNationMessagePanel::onRecvGuildLetterRemove);
    beginWait();
    guild().requestNationLetterList();
}

bool UiNationMessagePanel::mayWrite() const { return requireVoiceOnBoard(); }

void UiNationMessagePanel::requestSubmit(const std::string& text) { guild().requestNationLetterSubmit(text.c_str()); }

void UiNationMessagePanel::removeLetter(int letterId)
{
    const auto ask = [letterId] {
        beginWait();
        guild().requestNationLetterRemove(letterId);
    };
    // With a row in view, the request waits for its animation; otherwise it goes out at once.
    if (engine::Node* row = findLetterRow(letterId))
        HelperUtils::removeListItemWithAniamtion(row, ask);
    else
        ask();
}

void UiNationMessagePanel::onRecvGuildLetterAdd()
{
    LetterBoardPanel::onRecvGuildLetterAdd();
    jumpsToNewest = true;
}

void UiNationMessagePanel::onRecvGuildLetterRemove()
{
    LetterBoardPanel::onRecvGuildLetterRemove();
    // After a removal the reader keeps their place instead of being taken to the newest letter.
    jumpsToNewest = false;
}
