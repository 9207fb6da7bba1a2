/*
 * Draws a guild's flag with the first letter of the guild's name on it.
 */
#include "Game/Ui/GuildPanel/UiGuildFlagWidget.h"

#include "Game/Ui/Screen.h"

std::string guildFlagLetter(std::string_view guildName)
{
    std::u16string units;
    std::string letter;
    // Cut by UTF-16 unit, not by byte, so a letter of several bytes stays whole.
    return engine::utf8ToUtf16(guildName, units) && engine::utf16ToUtf8(units.substr(0, 1), letter) ? letter : "";
}

void UiGuildFlagWidget::onInit()
{
    bind(imgFlag, "img_guild_flag");
    bind(txtLetter, "txt_guild_flag_name");
}

void UiGuildFlagWidget::updateInfo(int flagIndex, std::string_view guildName)
{
    // Picture and colour share this index, so a flag of -1 or 5 takes entry 0 of both.
    const int flag = flagIndex >= 0 && flagIndex < kGuildFlags ? flagIndex : 0;
    showFrame(imgFlag, g_GuildFlagRes[flag]);
    txtLetter->setColor(g_GuildFlagColor[flag]);
    setText(txtLetter, guildFlagLetter(guildName));
}
