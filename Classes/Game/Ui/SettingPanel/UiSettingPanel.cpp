/*
 * Shows six switches and passes each touch on to whatever keeps the setting: the sound manager,
 * the player's stored defaults or the frame rate helper. The value of enum Switch ties the steps
 * together, as it is the index in the switches array, in the list of node names and in onSwitched.
 * The panel holds no setting itself, so refreshSwitchStatus can rebuild the display from those
 * sources once the parts are bound.
 */
#include "Game/Ui/SettingPanel/UiSettingPanel.h"

#include "Game/Framework/SoundManager.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/FpsHelper.h"
#include "Game/Runtime/QuickSDK.h"
#include "Game/Ui/LoginPanel/Kinds.h"
#include "Game/Ui/Screen.h"
#include "Game/Ui/SettingPanel/Kinds.h"
#include "Game/Ui/SettingPanel/UiSettingSwitchItem.h"
#include "engine/widget/TextInputs.h"

static const RegisterUi<UiSettingPanel> kRegistration(kUiSettingPanel);

static constexpr const char* kAutoVoiceClosed = "auto_voice_close"; // 1: received clips don't play by themselves

void UiSettingPanel::bindMembers()
{
    bindButtons();
    auto* inputBackground = getWidget<engine::ImageView>("img_input_bg");
    bindEditBox("edit_gm");
    inputBackground->setVisible(false);

    // In the order of enum Switch: a new switch needs its node's name at the same place here, and
    // a case in onSwitched.
    static constexpr const char* kNodes[]
        = { "switch_0", "switch_1", "switch_2", "switch_3", "switch_auto_voice", "switch_power_save" };
    for (int i = 0; i < kSwitches; ++i) {
        bindPart(switches[i], kNodes[i]);
        // The index is captured by value, since the loop's variable is gone by the time of a
        // touch.
        switches[i]->setClickedEvent([i](UiSettingSwitchItem* item) { onSwitched(i, item->IsOn()); });
    }
    // setStatus doesn't call the clicked callback, so this first display writes no setting back.
    refreshSwitchStatus();
}

void UiSettingPanel::bindButtons()
{
    const auto close = [] { popPanel(); };
    bindClick("btn_close", close);
    bindClick("bg", close, kNoSound);
    bindClick("btn_change_role", &changeRole);
    bindClick("btn_annouce", [] { openPanel(kUiLoginNoticePanel); });
    bindClick("btn_bind_phone", &bindPhone);
    // Tools of the makers: nothing stands behind them here.
    for (const char* tool : { "btn_gm", "btn_gm_tomorrow", "btn_drawcard_edit", "btn_country_edit", "btn_resourse_edit",
             "btn_fort_edit", "btn_city_edit", "btn_road_edit" })
        bindClick(tool, [] { });
}

void UiSettingPanel::changeRole() { QuickSDK::getInstance()->logout(); }

/// The player's part of the main screen takes the answer.
void UiSettingPanel::bindPhone()
{
    player().requestCheckUserBindPhone();
    beginWait();
}

void UiSettingPanel::refreshSwitchStatus()
{
    const SoundManager* sound = SoundManager::getInstance();
    switches[kGuildVoice]->setStatus(sound->isGuildVoiceOn);
    switches[kCampVoice]->setStatus(sound->isCampVoiceOn);
    switches[kMusic]->setStatus(sound->isBGMOn);
    switches[kSounds]->setStatus(sound->isSoundOn);
    // The stored value is the reverse of the switch: a player without one gets the default 0,
    // which shows as on.
    switches[kAutoVoice]->setStatus(HelperUtils::getDefualtDataByPlayer(kAutoVoiceClosed, 0) == 0);
    switches[kPowerSave]->setStatus(FpsHelper::getInstance()->isEnablePowerSave());
}

void UiSettingPanel::onSwitched(int number, bool on)
{
    SoundManager* sound = SoundManager::getInstance();
    switch (number) {
    case kGuildVoice:
        return sound->setGuildVoiceStatus(on);
    case kCampVoice:
        return sound->setCampVoiceStatus(on);
    case kMusic:
        return sound->setBGMStatus(on);
    case kSounds:
        return sound->setSoundStatus(on);
    case kAutoVoice:
        return HelperUtils::setDefualtDataByPlayer(kAutoVoiceClosed, on ? 0 : 1);
    // Only kPowerSave comes here, as bindMembers passes no index outside the enum's six switches.
    default:
        return FpsHelper::getInstance()->enablePowerSave(on);
    }
}
