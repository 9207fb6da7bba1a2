/*
 * Asks before gold is spent, or says yes at once when a ticked yes has turned the question off.
 * showMessageBoxConsumeGoldWithText() checks that flag, opens the box, fills it, and hands over
 * the callback. Both buttons end in answer(), which calls back, closes the box, and saves the
 * tick. One panel object serves all questions, so a counter tells whether the callback has already
 * asked the next one.
 */
#include "Game/Ui/Common/Boxes/UiMessageBoxConsumeGoldPanel.h"

#include "Game/Ui/Common/Boxes/BoxText.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiMessageBoxConsumeGoldPanel> kRegistration(kUiMessageBoxConsumeGoldPanel);

// Kept in memory only, so a restarted game asks again.
bool UiMessageBoxConsumeGoldPanel::sShouldShowToday = true;

void UiMessageBoxConsumeGoldPanel::loadUiTypeConfiguration()
{
    setStyle({ .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
    destroyOnClose = false; // the tick stays from question to question
}

void UiMessageBoxConsumeGoldPanel::bindMembers()
{
    bind(txtMessage, "txt_msgBox");
    bind(txtOk, "txt_btn_ok");
    bind(txtCancel, "txt_btn_cancel");
    bind(checkNoShow, "check_no_show_today");
    bindClick("btn_ok", [this] { answer(kConsumeConfirmed); });
    bindClick("btn_cancel", [this] { answer(kConsumeCancelled); });
}

void UiMessageBoxConsumeGoldPanel::refreshContent(const MessageBoxConsumeParams* question)
{
    params = *question;
    ++questions;
    // An empty text leaves the label as it is.
    if (!params.text.empty())
        setContentText(params.text.c_str());
}

void UiMessageBoxConsumeGoldPanel::setContentText(const char* text) { setBoxText(txtMessage, text); }

void UiMessageBoxConsumeGoldPanel::setContentTextById(int textId) { setContentText(gameText(textId).c_str()); }

void UiMessageBoxConsumeGoldPanel::setOKBtnText(const char* text) { txtOk->setString(text); }
void UiMessageBoxConsumeGoldPanel::setCancelBtnText(const char* text) { txtCancel->setString(text); }

void UiMessageBoxConsumeGoldPanel::setIgnoreCheckbox(bool ignore)
{
    ignoreCheckbox = ignore;
    checkNoShow->setVisible(!ignore);
}

void UiMessageBoxConsumeGoldPanel::answer(message_box_consume_event event)
{
    // The answer may lead to the next question, which fills this box anew.
    const int answered = questions;
    // Both values are read before the callback, which may change the checkbox for its own
    // question.
    const bool countsTick = event == kConsumeConfirmed && !ignoreCheckbox;
    const bool isTicked = checkNoShow->isSelected();
    // onAnswer is emptied before the call, so a callback set for the next question is not wiped
    // out and none runs twice.
    if (const ConsumeGoldCallback callback = std::exchange(onAnswer, nullptr))
        callback(event);
    // If the third question was answered and the callback asked a fourth, the counter is 4 instead
    // of 3 and the box stays open.
    if (questions == answered)
        closeWithAniamtionIfPosssible();
    // A cancel leaves the flag alone, even with the tick set. It changes after the callback, so a
    // question asked from there is still shown.
    if (countsTick)
        sShouldShowToday = !isTicked;
}

UiMessageBoxConsumeGoldPanel* showMessageBoxConsumeGoldWithText(
    const std::string& text, void* data, const ConsumeGoldCallback& callback, bool hideCheckBox)
{
    if (!UiMessageBoxConsumeGoldPanel::shouldShowToday()) {
        if (callback)
            callback(kConsumeConfirmed);
        return nullptr;
    }
    auto* box = openPanel<UiMessageBoxConsumeGoldPanel>();
    // Here the callback is not called at all: a box that can't open counts neither as yes nor as
    // no.
    if (!box || !box->isOpen())
        return nullptr;
    const MessageBoxConsumeParams question { text, data };
    box->refreshContent(&question);
    // Set once the box is open, since hiding and closing clear it.
    box->setMessageBoxCallBack(callback);
    box->setIgnoreCheckbox(hideCheckBox);
    box->setOKBtnText(gameText(kBoxOkText).c_str());
    box->setCancelBtnText(gameText(kCancelText).c_str());
    return box;
}

UiMessageBoxConsumeGoldPanel* showMessageBoxConsumeGold(
    int textId, void* data, const ConsumeGoldCallback& callback, bool hideCheckBox)
{
    return showMessageBoxConsumeGoldWithText(gameText(textId), data, callback, hideCheckBox);
}
