/*
 * Declares a message box that can hold several questions at once. ask() adds a complete question,
 * while the setters change the one on view through shown(), which makes an empty one if there is
 * none. Closing or hiding drops them all without calling back.
 */
#pragma once

#include "Game/Framework/MessageBox.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Runtime/GameText.h"
#include "Game/Ui/Common/Boxes/BoxText.h"

#include <vector>

struct MessageBoxType {
    int type; // 0 one button, 1 two
    int textId; // 0 keeps the text
    void* data; // the asker's
};

/// The box of showMessageBox().
class UiMessageBoxPanel : public UiTemplate {
public:
    // Holds what is needed to draw a covered question again after the one above it is answered.
    // The button labels start with the usual words, so callers name only those that differ.
    struct Question {
        MessageBoxType request {};
        std::string text;
        std::string sureText = gameText(kBoxOkText), cancelText = gameText(kCancelText);
        MessageBoxCallback onAnswer;
    };
    /// False when the box cannot open.
    bool ask(Question question);

    void refreshContent(const MessageBoxType* request);
    void setContentTextById(int textId);
    void setContentText(const char* text);
    void setOKBtnText(const char* text);
    void setCancelBtnText(const char* text);
    void setMessageBoxCallBack(const MessageBoxCallback& callback) { shown().onAnswer = callback; }
    void updateMessageBoxUi();
    static void autoCloseSelf();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onShow() override;
    void refresh() override { updateMessageBoxUi(); }
    void onHide() override { questions.clear(); }
    void onClose() override { questions.clear(); }

private:
    void onClickSure() { answer(kMessageBoxSure); }
    void onClickCancel() { answer(kMessageBoxCancel); }
    void answer(message_box_event event);
    bool openFor(std::vector<Question> asked);
    Question& shown();

    engine::Widget* btnSure = nullptr;
    engine::Widget* btnCancel = nullptr;
    engine::Text* txtMessage = nullptr;
    engine::Text* txtSure = nullptr;
    engine::Text* txtCancel = nullptr;
    // Emptied by each close, so code that closes the panel must move the list out first to keep
    // it.
    std::vector<Question> questions; // the last is shown, and covers the others
};
