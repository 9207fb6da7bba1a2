/*
 * Shows a message by stopping the layout at its frame, and runs a callback before closing. Binding
 * clears the callback, so it has to be set on a box that is already bound.
 */
#include "Game/Ui/LoginPanel/UiLoginMessageBox.h"

#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiLoginMessageBox> kRegistration(kUiLoginMessageBox);

static constexpr int kFrames[] = { 0, 5 }; // of the layout, one a message

void UiLoginMessageBox::loadUiTypeConfiguration() { setStyle({ .background = kBgBlur, .stack = false }); }

void UiLoginMessageBox::bindMembers()
{
    onSure = nullptr;
    bindClick("btn_sure", [this] { onClickSure(); });
}

void UiLoginMessageBox::showMessageIndex(int index)
{
    if (index >= 0 && index < std::ssize(kFrames))
        gotoFrameAndPause(kFrames[index]);
    endWait();
}

void UiLoginMessageBox::onClickSure()
{
    // Called through a copy: if the callback closes the box, onClose() empties onSure while the
    // function is still running.
    if (const ClickCallback callback = onSure)
        callback(this);
    close();
}
