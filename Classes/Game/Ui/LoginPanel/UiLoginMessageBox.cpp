#include "Game/Ui/LoginPanel/UiLoginMessageBox.h"

#include "Game/Framework/CircularLoadingMng.h"

static const RegisterUi<UiLoginMessageBox> kRegistration(kUiLoginMessageBox);

static constexpr int kFrames[] = { 0, 5 }; // of the layout, one a message

void UiLoginMessageBox::loadUiTypeConfiguration()
{
    stackUi = false;
    bgType = kBgBlur;
}

void UiLoginMessageBox::bindMembers()
{
    onSure = nullptr;
    bindClick("btn_sure", [this] { onClickSure(); });
}

void UiLoginMessageBox::showMessageIndex(int index)
{
    if (index >= 0 && index < std::ssize(kFrames))
        gotoFrameAndPause(kFrames[index]);
    CircularLoadingMng::GetInst()->DelLoading();
}

void UiLoginMessageBox::onClickSure()
{
    if (const ClickCallback callback = onSure)
        callback(this);
    close();
}
