#pragma once

#include "Game/Framework/UiTemplate.h"

/// One of two ready messages with one button, for the screens of the login.
class UiLoginMessageBox : public UiTemplate {
public:
    using ClickCallback = std::function<void(UiLoginMessageBox* box)>;
    void setClickCallBack(const ClickCallback& callback) { onSure = callback; }
    void showMessageIndex(int index); // 0 or 1

protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    void onHide() override { onSure = nullptr; }
    void onClose() override { onSure = nullptr; }

private:
    void onClickSure();

    ClickCallback onSure;
};
