/*
 * Declares the gold box, a panel that is filled anew for each question. The text and callback
 * belong to the current question, while the flag that turns the questions off is static and works
 * without a panel. `questions` links refreshContent() with answer().
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Boxes/MessageBoxConsume.h"

// The text is a copy; `data` is a bare pointer that the box neither uses nor frees.
struct MessageBoxConsumeParams {
    std::string text;
    void* data; // the asker's
};

/// The box of showMessageBoxConsumeGold().
class UiMessageBoxConsumeGoldPanel : public UiTemplate {
public:
    static bool shouldShowToday() { return sShouldShowToday; }
    static void resetShouldShowTodayFlag() { sShouldShowToday = true; } // at each login

    void refreshContent(const MessageBoxConsumeParams* question);
    void setContentText(const char* text);
    void setContentTextById(int textId);
    void setOKBtnText(const char* text);
    void setCancelBtnText(const char* text);
    void setMessageBoxCallBack(const ConsumeGoldCallback& callback) { onAnswer = callback; }
    /// Hides the tick, which then does not count.
    void setIgnoreCheckbox(bool ignore);

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    // A box that goes away without a button drops the callback: the asker gets no cancel event.
    void onHide() override { onAnswer = nullptr; }
    void onClose() override { onAnswer = nullptr; }

private:
    void answer(message_box_consume_event event);

    static bool sShouldShowToday;

    engine::Text* txtMessage = nullptr;
    engine::Text* txtOk = nullptr;
    engine::Text* txtCancel = nullptr;
    engine::CheckBox* checkNoShow = nullptr;
    MessageBoxConsumeParams params {};
    ConsumeGoldCallback onAnswer;
    bool ignoreCheckbox = false;
    int questions = 0; // asked so far
};
