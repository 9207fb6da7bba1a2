/*
 * Edits the guild's flag, the lowest level for joining and the need for approval. The form is
 * filled from the stored guild info at binding, changes stay in the form, and save sends them
 * together; the panel closes when kGuildConfigSaved arrives.
 */
#include "Game/Ui/GuildPanel/UiGuildSettingPanel.h"

#include "Game/Protocol/GuildMessages.h"
#include "Game/Protocol/GuildProcessor.h"
#include "Game/Ui/GuildPanel/GuildRules.h"
#include "Game/Ui/GuildPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "engine/widget/TextInputs.h"

static const RegisterUi<UiGuildSettingPanel> kRegistration(kUiGuildSettingPanel);

static constexpr int kBadLevelText = 186;

void UiGuildSettingPanel::bindMembers()
{
    bindForm(kClickSound);
    bindClick("btn_ok", [this] { save(); });
    bindClick("btn_left", [this] { stepLevel(-1); });
    bindClick("btn_right", [this] { stepLevel(1); });
    bindEditBox(editLevel, "txt_min_level");
    editLevel->setInputMode(engine::EditBox::InputMode::Numeric);
    // Comes last, as it writes into the edit box bound above.
    refreshUi();
}

void UiGuildSettingPanel::onShow()
{
    observeAnswer(kGuildConfigSaved, [this] { closeWithAniamtionIfPosssible(); });
}

void UiGuildSettingPanel::refreshUi()
{
    const S2CGuildInfo& info = guild().info;
    setApprovalNeeded(info.needsApproval == 1);
    // Selects the stored flag the way a click would.
    onClickedFlag(info.flag);
    setText(editLevel, info.minLevel);
    showInitial(engine::fieldText(info.name));
}

void UiGuildSettingPanel::stepLevel(int step)
{
    // Clamped after the step: at 1, a step of -1 stays at 1, and at the highest level a step up
    // stays there.
    setText(editLevel, std::clamp(joinLevelOf(editLevel->getString()) + step, 1, kHighestJoinLevel));
}

void UiGuildSettingPanel::save()
{
    const int level = joinLevelOf(editLevel->getString());
    if (!guild().isGuildManager())
        return showMessageWarn(kMustBeManagerText);
    // A typed level does not pass through the clamp of stepLevel, so the range is checked here;
    // both ends are allowed.
    if (level < 1 || level > kHighestJoinLevel)
        return showMessageWarn(kBadLevelText);
    guild().requestConfig(selectedFlag, level, isApprovalNeeded() ? 1 : 0, "");
    beginWait();
}
