#pragma once

#include "Game/Framework/UiTemplate.h"

#include <array>

class UiSettingSwitchItem;

/// Sounds, voices and power saving; and the way out of the account.
class UiSettingPanel : public UiTemplate {
public:
    /// From what is stored.
    void refreshSwitchStatus();

protected:
    void loadUiTypeConfiguration() override { bgType = kBgBlur; }
    void bindMembers() override;
    void onClose() override { switches = {}; }

private:
    enum Switch { kGuildVoice, kCampVoice, kMusic, kSounds, kAutoVoice, kPowerSave, kSwitches };
    void bindButtons();
    static void changeRole();
    static void bindPhone();
    static void onSwitched(int number, bool on);

    std::array<UiSettingSwitchItem*, kSwitches> switches {};
};
