#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Boxes/MessageBox.h"

struct MessageBoxType {
    int type; // 0 one button, 1 two
    int textId; // 0 keeps the text
    void* data; // the asker's
};

/// The box of showMessageBox().
class UiMessageBoxPanel : public UiTemplate {
public:
    void refreshContent(const MessageBoxType* request);
    void setContentTextById(int textId);
    void setContentText(const char* text);
    void setOKBtnText(const char* text);
    void setCancelBtnText(const char* text);
    void setMessageBoxCallBack(const MessageBoxCallback& callback);
    void updateMessageBoxUi();
    static void autoCloseSelf();

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onHide() override { onAnswer = nullptr; }
    void onClose() override { onAnswer = nullptr; }

private:
    void onClickSure() { answer(kMessageBoxSure); }
    void onClickCancel() { answer(kMessageBoxCancel); }
    void answer(message_box_event event);

    engine::Widget* btnSure = nullptr;
    engine::Widget* btnCancel = nullptr;
    engine::Text* txtMessage = nullptr;
    engine::Text* txtSure = nullptr;
    engine::Text* txtCancel = nullptr;
    MessageBoxType request {};
    MessageBoxCallback onAnswer;
    int questions = 0; // asked so far
};
