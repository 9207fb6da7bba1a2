/*
 * Draws one contest player's cell, and hides its pictures for an id below 1 so that the cell can
 * stand for an empty place.
 */
#include "Game/Ui/ContendPanel/UiPlayerItemContend.h"

#include "Game/Data/VersusTables.h"
#include "Game/Ui/Screen.h"

void UiPlayerItemContend::onInit()
{
    bind(txtName, "txt_name");
    bind(fntPeerage, "fnt_peerage");
    bind(imgHead, "img_head");
    bind(imgBadge, "img_bg_frame");
    bind(imgNameBg, "img_name_bg");
    bind(sprPeerageBg, "spr_peerage_bg");
    setAllVisible({ imgHead, imgNameBg, sprPeerageBg }, false);
}

void UiPlayerItemContend::bindData(
    int playerId, std::string_view name, int portrait, int peerageLevel, int contendLevel)
{
    setAllVisible({ imgHead, imgNameBg, sprPeerageBg, imgBadge }, playerId > 0);
    if (playerId < 1)
        return;
    setText(txtName, name);
    showPortrait(imgHead, portrait);
    setText(fntPeerage, peerageLevel);
    // An unknown level keeps the frame that the badge had before, though the badge is visible.
    if (const auto* level = findConfig<ContendLevelConfig>(contendLevel))
        showFrame(imgBadge, level->icon);
}
