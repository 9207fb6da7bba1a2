#pragma once

#include "Game/Framework/UiBindComponent.h"

inline constexpr int kGuildFlags = 5;
inline constexpr const char* g_GuildFlagRes[kGuildFlags]
    = { "common/TY_JT_Icon_1_Normal.png", "common/TY_JT_Icon_2_Normal.png", "common/TY_JT_Icon_3_Normal.png",
          "common/TY_JT_Icon_4_Normal.png", "common/TY_JT_Icon_5_Normal.png" };
inline constexpr engine::Color g_GuildFlagColor[kGuildFlags] // of the letter
    = { { 37, 48, 93, 255 }, { 27, 66, 46, 255 }, { 88, 62, 35, 255 }, { 52, 52, 52, 255 }, { 85, 30, 26, 255 } };

/// The letter on a guild's flag: the first of its name, none for a broken one.
std::string guildFlagLetter(std::string_view guildName);

/// A guild's flag with its letter.
class UiGuildFlagWidget : public UiBindComponent {
public:
    static constexpr const char* kLayout = "ui/guildPanel/guildFlag.csb";

    void onInit() override;
    /// A number that is no flag shows the first.
    void updateInfo(int flagIndex, std::string_view guildName);

private:
    engine::ImageView* imgFlag = nullptr;
    engine::Text* txtLetter = nullptr;
};
