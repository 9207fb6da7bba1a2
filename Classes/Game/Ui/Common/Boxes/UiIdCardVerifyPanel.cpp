/*
 * Closes itself on its button and then opens the panel kUiAutoNymPanel; onClickedButton() ignores
 * numbers other than 0.
 */
#include "Game/Ui/Common/Boxes/UiIdCardVerifyPanel.h"

#include "Game/Ui/AutoNymPanel/Kinds.h"
#include "Game/Ui/Common/Boxes/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiIdCardVerifyPanel> kRegistration(kUiIdCardVerifyPanel);

void UiIdCardVerifyPanel::bindMembers()
{
    bindClick("btn_toVerify", [this] { onClickedButton(0); }, kNoSound);
}

void UiIdCardVerifyPanel::onClickedButton(int button)
{
    if (button != 0)
        return;
    close();
    openPanel(kUiAutoNymPanel);
}
