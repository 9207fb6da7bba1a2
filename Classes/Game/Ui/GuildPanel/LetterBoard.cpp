/*
 * Shows the letters that the guild processor holds and takes new ones from the player. A derived
 * panel calls bindBoard(), which ends in bindAround(), and later showLetters(), whose count makes
 * the list fill its rows through refreshUi(). submit() checks the text and leaves the sending to
 * requestSubmit().
 */
#include "Game/Ui/GuildPanel/LetterBoard.h"

#include "Game/Data/SharedTexts.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Runtime/TextRegexManager.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

#include <ctime>

static constexpr int kNoLetterText = 901, kPostedText = 902, kRemovedText = 903;
static constexpr int kWidestLetter = 100;

static auto& letters() { return guild().letters; }

const GuildLetterEntry* findLetter(int index)
{
    const GuildLetterEntry* letter = letters().getByIndex(index);
    // An entry with id 0 or -1 is an empty place and is treated like an index beyond the list.
    return letter && letter->letterId != 0 && letter->letterId != -1 ? letter : nullptr;
}

static std::string postingTime(int time)
{
    // A letter without a positive time is shown with the present time.
    const std::time_t seconds = time > 0 ? time : TimeUtils::currentTime();
    std::tm local {};
    localtime_r(&seconds, &local);
    // tm_year counts from 1900 and tm_mon from 0, so 124 and 0 print as 2024-1. The hour is that
    // of the device's time zone.
    return formatted(
        "%d-%d-%d %02d:%02d", local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min);
}

void LetterListItem::onInit()
{
    bind(txtSender, "txt_name");
    bind(txtLetter, "txt_desc");
    bind(txtTime, "txt_time");
    bind(imgHead, "img_icon");
    bindTouchArea(btnDelete, "btn_delete", [this] { askToDelete(); }, kClickSound);
    autoToRootSize();
}

void LetterListItem::refreshUi(int index)
{
    const GuildLetterEntry* found = findLetter(index);
    getRootNode()->setVisible(found != nullptr);
    // Resetting to id -1 keeps the hidden row from holding on to the letter that it showed before.
    letter = found ? *found : GuildLetterEntry { .letterId = -1 };
    if (!found)
        return;
    setText(txtSender, getSenderText());
    setText(txtLetter, letter.text);
    setText(txtTime, postingTime(letter.time));
    showPortrait(imgHead, letter.senderPortrait);
}

std::string LetterListItem::getSenderText() const { return std::string(engine::fieldText(letter.senderName)); }

void LetterBoardPanel::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void LetterBoardPanel::bindAround(UiListViewAutoCache* list)
{
    hold(rows, list);
    HelperUtils::enableListViewScrollBar(rows->getListView());
    // The bar stays off until showLetters() finds at least one letter.
    rows->getListView()->setScrollBarEnabled(false);
    bindClose();
    bindClick("btn_send", [this] { submit(); });
    bindEditBox(editLetter, "txt_input");
}

void LetterBoardPanel::showLetters(bool jumpToNewest)
{
    rows->getListView()->setScrollBarEnabled(letters().getCount() > 0);
    rows->setCount(letters().getCount());
    // Follows setCount(), so that the jump goes to the end of the new list and not of the old one.
    if (jumpToNewest)
        rows->getListView()->jumpToBottom();
}

UiComponent* LetterBoardPanel::findLetterRow(int letterId) const
{
    const int index = letters().getIndex(letterId);
    return index >= 0 ? rows->findItem(index) : nullptr;
}

void LetterBoardPanel::submit()
{
    if (!mayWrite())
        return;
    if (editLetter->getString().empty())
        return showMessageWarn(kNoLetterText);
    const std::string text = TextRegexManager::sharedTextRegexManager()->trimText(editLetter->getString().c_str());
    // A text of blanks alone empties the box without a warning, and nothing is sent.
    if (text.empty())
        return setText(editLetter, "");
    // The size in bytes must stay below that of the request's field, which leaves room for a
    // closing zero; a text that exactly fills the field is refused.
    if (HelperUtils::isTextInlimit(text, kWidestLetter) || text.size() >= sizeof(RequestLetter::text))
        return showMessageWarn(kTooLongText);
    beginWait();
    requestSubmit(text);
}

void LetterBoardPanel::onRecvGuildLetterAdd()
{
    // Cleared here and not in submit(), so the text stays in the box until the letter has been
    // added.
    setText(editLetter, "");
    showMessageWarn(kPostedText);
}

void LetterBoardPanel::onRecvGuildLetterRemove() { showMessageWarn(kRemovedText); }
