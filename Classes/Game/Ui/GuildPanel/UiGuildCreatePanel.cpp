/*
 * Collects the name, flag, lowest level and way to join, and founds a guild with them. found()
 * checks the player and the name and sends the request; onRecvCreate() then sends the remaining
 * settings and opens the guild's home screen. The widgets themselves hold the input between the
 * two, so the panel has to stay open until the answer.
 */
#include "Game/Ui/GuildPanel/UiGuildCreatePanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "Game/Ui/GuildPanel/GuildWays.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/Screen.h"

static const RegisterUi<UiGuildCreatePanel> kRegistration(kUiGuildCreatePanel);

static constexpr int kLowPeerageText = 198;
static constexpr int kBadNameText = 184;
// Result 1 takes the first text, 197, and result 5 the last, 201. Another non-zero result shows no
// message here.
static constexpr int kRefusalTexts[] = { 197, 198, 199, 200, 201 }; // by result, from 1
static constexpr int kNameCharacters = 10, kLevelDigits = 3;

void UiGuildCreatePanel::bindMembers()
{
    bindForm(kNoSound);
    bindClick("btn_create", [this] { found(); });
    bindClick("btn_add", [this] { stepLevel(1); });
    bindClick("btn_minus", [this] { stepLevel(-1); });
    setText(getWidget<engine::Text>("txt_ib"), kGuildFoundingPrice);
    bindEditBox(editName, "txt_name");
    editName->setMaxLength(kNameCharacters);
    editName->setDelegate(this);
    bindEditBox(editLevel, "edit_join_level");
    editLevel->setMaxLength(kLevelDigits);
    editLevel->setInputMode(engine::EditBox::InputMode::Numeric);
    editLevel->setDelegate(this);

    // The starting values need the widgets bound above. Level and approval begin anew with each
    // layout, while selectedFlag brings back the flag chosen before.
    setText(editLevel, 1);
    showInitial("");
    setApprovalNeeded(false);
    onClickedFlag(selectedFlag);
}

void UiGuildCreatePanel::onShow() { observeAnswer(kGuildCreateAnswered, &UiGuildCreatePanel::onRecvCreate); }

void UiGuildCreatePanel::editBoxReturn(engine::EditBox* box)
{
    // Emptying the name leaves the letter of the earlier one on the flags.
    if (box == editName && !box->getString().empty())
        showInitial(box->getString());
}

void UiGuildCreatePanel::editBoxEditingDidEnd(engine::EditBox* box)
{
    // Corrected when editing ends and not at each key, so the box may be empty while the player
    // types.
    if (box == editLevel)
        setText(box, settledJoinLevel(box->getString()));
}

void UiGuildCreatePanel::stepLevel(int step)
{
    const int level = joinLevelOf(editLevel->getString());
    // Keeps the buttons within 1 to 100: at 100 a step up changes nothing, nor does a step down at
    // 1.
    if (step > 0 ? level < kHighestJoinLevel : level > 1)
        setText(editLevel, level + step);
}

void UiGuildCreatePanel::found()
{
    // The first failed check ends the attempt with its own warning, and a request goes out only
    // when all three pass.
    if (!player().isPeerageLimit(kGuildFounderPeerage))
        return showMessageWarn(kLowPeerageText);
    if (player().attributes.gold < kGuildFoundingPrice)
        return showMessageWarn(kNoGoldText);
    if (!isGuildNameValid(editName->getString()))
        return showMessageWarn(kBadNameText);
    guild().requestCreate(selectedFlag, editName->getString().c_str(), "");
    beginWait();
}

void UiGuildCreatePanel::onRecvCreate(const S2CCommonResult& answer)
{
    if (answer.result == 0) {
        // The request for a guild has no place for these.
        const int level = std::clamp(joinLevelOf(editLevel->getString()), 1, kHighestJoinLevel);
        // Level 1 with automatic joining needs no second request; level 20 with approval sends 20
        // and 1. The clamp above turns an empty box, read as 0, into 1.
        if (level > 1 || isApprovalNeeded())
            guild().requestConfig(selectedFlag, level, isApprovalNeeded() ? 1 : 0, "");
        // Comes last because it closes this panel, whose boxes are read above.
        showOwnGuild();
    } else if (answer.result >= 1 && answer.result <= std::ssize(kRefusalTexts))
        showMessageWarn(kRefusalTexts[answer.result - 1]);
}
