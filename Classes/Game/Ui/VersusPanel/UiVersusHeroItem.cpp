/*
 * Fills one player's badge from three kinds of record, which all end in showPlayer(). The mark
 * beside the portrait is handled apart from that, by setMemberInfo() or setMVP().
 */
#include "Game/Ui/VersusPanel/UiVersusHeroItem.h"

#include "Game/Protocol/VersusProcessor.h"
#include "Game/Ui/Screen.h"

void UiVersusHeroItem::onInit()
{
    bind(imgHead, "Image_12");
    bind(imgMark, "Image_MVP");
    bind(txtName, "txt_name");
    bind(fntLevel, "fnt_dengji");
    // Has to be read before setMVP() puts another picture in its place, as kind 2 goes back to it.
    plainMark = imgMark->getPictureName();
}

void UiVersusHeroItem::showPlayer(std::string_view name, int level, int portrait)
{
    setText(txtName, name);
    setText(fntLevel, level);
    showPortrait(imgHead, portrait);
}

void UiVersusHeroItem::setInfo(const DungeonPlayerInfo& player)
{
    showPlayer(engine::fieldText(player.name), player.rankLevel, player.portrait);
}

void UiVersusHeroItem::setMemberInfo(const DungeonMemberBase& member)
{
    showPlayer(engine::fieldText(member.name), member.rankLevel, member.portrait);
    imgMark->setVisible(member.playerId == versus().mvpId);
}

void UiVersusHeroItem::setChallengeInfo(const DungeonChallengeDTO& challenge, int slot)
{
    // A slot outside the record leaves the badge as it was.
    if (slot >= 0 && slot < std::ssize(challenge.playerIds))
        showPlayer(engine::fieldText(challenge.names[slot]), challenge.levels[slot], challenge.portraits[slot]);
}

void UiVersusHeroItem::hideLevel() { fntLevel->setVisible(false); }

void UiVersusHeroItem::setMVP(int kind)
{
    // Kind 2 restores the layout's own picture, kind 1 has a file of its own, and the rest get an
    // empty name.
    showFrame(imgMark, kind == 1 ? "versus/versus_Icon_SVP.png" : kind == 2 ? plainMark : "");
}
