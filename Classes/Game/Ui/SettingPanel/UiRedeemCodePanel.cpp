/*
 * Passes whatever the box holds to the server as a gift code. Confirming doesn't close the panel,
 * so the next code can be sent right after.
 */
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/SettingPanel/Kinds.h"
#include "engine/widget/TextInputs.h"

/// Sends gift codes, one after the other.
class UiRedeemCodePanel : public UiTemplate {
protected:
    void bindMembers() override
    {
        bindEditBox(code, "edit_redeem");
        bindClick("btn_close", [] { popPanel(); });
        bindClick("btn_confirm", [this] { player().requestRedeemCode(code->getString().c_str()); });
    }

private:
    engine::EditBox* code = nullptr;
};

static const RegisterUi<UiRedeemCodePanel> kRegistration(kUiRedeemCodePanel);
