/*
 * Keeps a single callback, which is run at most once after it is stored, and drops it as soon as
 * the box hides or closes.
 */
#pragma once

#include "Game/Framework/UiTemplate.h"
#include "Game/Ui/Common/Boxes/MessageBoxConsume.h"

/// The box of showMessageConsumeEconomyBoxWithText().
class UiMessageConsumeEconomyBoxPanel : public UiTemplate {
public:
    void setQuestion(const std::string& text, int awardType, int id, int cost);
    void setMessageBoxCallBack(const ConsumeEconomyCallback& callback) { onAgreed = callback; }

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onHide() override { onAgreed = nullptr; }
    void onClose() override { onAgreed = nullptr; }

private:
    void onClickSure();

    engine::Text* txtMessage = nullptr;
    engine::Text* txtCost = nullptr;
    engine::ImageView* imgMoney = nullptr;
    ConsumeEconomyCallback onAgreed;
    // Grows with each setQuestion(), so a difference across the callback shows that it asked
    // again.
    int questions = 0; // asked so far
};
