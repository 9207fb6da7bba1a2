#include "Game/Ui/Common/Boxes/UiMessageBoxPanel.h"

#include "Game/Data/Columns.h"
#include "Game/Ui/Common/Boxes/BoxText.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiMessageBoxPanel> kRegistration(kUiMessageBoxPanel);

static constexpr int kTakeUpDutyText = 705;

// Frames of the layout, which places the buttons.
static constexpr int kTwoButtonsFrame = 0;
static constexpr int kOneButtonFrame = 5;

void UiMessageBoxPanel::loadUiTypeConfiguration()
{
    setStyle({ .background = kBgTransparent, .open = kOpenPop, .close = kCloseAtOnce, .stack = false });
}

void UiMessageBoxPanel::bindMembers()
{
    bindClick(btnSure, "btn_sure", [this] { onClickSure(); });
    bindClick(btnCancel, "btn_cancel", [this] { onClickCancel(); });
    bind(txtMessage, "txt_msgBox");
    bind(txtSure, "txt_btn_right");
    bind(txtCancel, "txt_btn_left");
}

void UiMessageBoxPanel::refreshContent(const MessageBoxType* content)
{
    request = *content;
    ++questions;
    if (request.textId > 0 && (request.type == 0 || request.type == 1))
        setContentTextById(request.textId);
    updateMessageBoxUi();
}

void UiMessageBoxPanel::updateMessageBoxUi()
{
    const bool isQuestion = request.type == 1;
    btnSure->setVisible(request.type == 0 || isQuestion);
    btnCancel->setVisible(isQuestion);
    if (btnSure->isVisible())
        gotoFrameAndPause(isQuestion ? kTwoButtonsFrame : kOneButtonFrame);
}

void UiMessageBoxPanel::setContentTextById(int textId)
{
    setContentText(replaceEscapes(gameText(textId), "\n").c_str());
}

void UiMessageBoxPanel::setContentText(const char* text) { setBoxText(txtMessage, text); }
void UiMessageBoxPanel::setOKBtnText(const char* text) { txtSure->setString(text); }
void UiMessageBoxPanel::setCancelBtnText(const char* text) { txtCancel->setString(text); }
void UiMessageBoxPanel::setMessageBoxCallBack(const MessageBoxCallback& callback) { onAnswer = callback; }

void UiMessageBoxPanel::answer(message_box_event event)
{
    const int answered = questions;
    if (const MessageBoxCallback callback = std::exchange(onAnswer, nullptr))
        callback(this, event);
    if (questions == answered) // else the answer has led to the next question
        closeWithAniamtionIfPosssible();
}

void UiMessageBoxPanel::autoCloseSelf()
{
    if (UiTemplate* box = UiManager::getInstance()->getUi(kUiMessageBoxPanel))
        box->closeWithAniamtionIfPosssible();
}

static UiMessageBoxPanel* openBox(
    const MessageBoxType& request, const char* text, const MessageBoxCallback& callback, int okText = kBoxOkText)
{
    auto* box = openPanel<UiMessageBoxPanel>();
    if (!box || !box->isOpen())
        return nullptr;
    box->refreshContent(&request);
    if (text)
        box->setContentText(text);
    if (callback)
        box->setMessageBoxCallBack(callback);
    box->setOKBtnText(gameText(okText).c_str());
    box->setCancelBtnText(gameText(kCancelText).c_str());
    return box;
}

UiMessageBoxPanel* showMessageBox(int type, int textId, void* data, const MessageBoxCallback& callback)
{
    return openBox({ type, textId, data }, nullptr, callback);
}

UiMessageBoxPanel* showMessageBoxWithText(int type, const std::string& text, const MessageBoxCallback& callback)
{
    return openBox({ type }, text.c_str(), callback);
}

UiMessageBoxPanel* showMessageBoxWithTextDQ(int type, const std::string& text, const MessageBoxCallback& callback)
{
    return openBox({ type }, text.c_str(), callback, kTakeUpDutyText);
}
