/*
 * Checks a typed name and card number on the spot, then sends them to be bound to the account. The
 * same panel serves the login stage and the running game: the stage decides which processor sends
 * the request, while the answer comes back through one message. Success closes the panel, a
 * refusal leaves it open with a warning so that the player can correct his entry.
 */
#include "Game/Framework/GameManager.h"
#include "Game/Protocol/LoginProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TextRegexManager.h"
#include "Game/Ui/AutoNymPanel/Kinds.h"
#include "Game/Ui/LoginPanel/LoginMessages.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

/// The player registers his legal name and the number of his identity card.
class UiAutoNymPanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override { stackUi = false; }
    void bindMembers() override;
    void onShow() override;

private:
    void onClickConfirm();
    void onClickCancel();
    void recvAutoNymResult(int result);

    engine::EditBox* name = nullptr;
    engine::EditBox* idNumber = nullptr;
};

static const RegisterUi<UiAutoNymPanel> kRegistration(kUiAutoNymPanel);

static constexpr int kLongestName = 24; // characters
static constexpr int kIdNumberLength = 18;
static constexpr size_t kFieldWidth = 32; // bytes, in the request

static constexpr int kNameLengthText = 441;
static constexpr int kBadNumberText = 442;
static constexpr int kDoneText = 444;
static constexpr int kBadNameText = 1171;
static constexpr int kRefusedText = 1411;

void UiAutoNymPanel::bindMembers()
{
    bindEditBox(name, "edit_name");
    bindEditBox(idNumber, "edit_idcard");
    name->setMaxLength(kLongestName);
    idNumber->setMaxLength(kIdNumberLength);
    bindClick("btn_confirm", [this] { onClickConfirm(); });
    bindClick("btn_cancel", [this] { onClickCancel(); });
}

void UiAutoNymPanel::onShow() { observe(kIdentityAnswered, &UiAutoNymPanel::recvAutoNymResult); }

void UiAutoNymPanel::onClickConfirm()
{
    const std::string& typed = name->getString();
    // The filter is used as a test: if it would alter the name, the name is refused, not silently
    // changed.
    if (TextRegexManager::sharedTextRegexManager()->arrangeText(typed) != typed)
        return showMessageWarn(kBadNameText);
    // The edit box limits characters, the request limits bytes, and one byte is left for the
    // terminator, so 31 is the most. Ten characters of three bytes make 30 and pass; eleven make
    // 33 and fail, though the box takes 24.
    if (typed.empty() || typed.size() >= kFieldWidth)
        return showMessageWarn(kNameLengthText);
    if (!HelperUtils::IsValidCardID(idNumber->getString().c_str()))
        return showMessageWarn(kBadNumberText);
    beginWait();
    if (GameManager::getInstance()->isInStage(kLoginStage))
        LoginProcessor::sharedLoginProcessor()->requestBindAutoNym(typed.c_str(), idNumber->getString().c_str());
    else
        player().requestBindAutoNym(typed.c_str(), idNumber->getString().c_str());
}

void UiAutoNymPanel::onClickCancel()
{
    close();
    post(kLoginKindsLeft); // the login shows its accounts again
}

void UiAutoNymPanel::recvAutoNymResult(int result)
{
    // Ends the wait begun in onClickConfirm, before the result is looked at, so that a refusal
    // ends it too.
    endWait();
    if (result == 0) {
        showMessageWarn(kDoneText);
        close();
        if (GameManager::getInstance()->isInStage(kLoginStage))
            LoginProcessor::sharedLoginProcessor()->requestNoticeContent();
        return;
    }
    static constexpr struct {
        int result;
        int text;
    } kRefusals[] = { { -1, 1410 }, { -3, 1415 }, { -4, 1413 }, { -5, 1414 } };
    // A result in the table has its own text, such as 1413 for -4; one that is not there, such as
    // -2, falls through to the general refusal.
    for (const auto& refusal : kRefusals)
        if (refusal.result == result)
            return showMessageWarn(refusal.text);
    showMessageWarn(kRefusedText);
}
