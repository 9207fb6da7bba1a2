/*
 * Fills a badge with a picture and a rank's number and name. loadByPeerageLevel draws any rank
 * with its icon, while the other two loaders put a portrait over the player's own rank.
 */
#include "Game/Ui/NationPanel/UiNationPeeragePortraitItem.h"

#include "Game/Ui/NationPanel/NationWords.h"

void UiNationPeeragePortraitItem::onInit()
{
    bind(imgIcon, "img_peerage_icon");
    bind(fntLevel, "fnt_peerage_level");
    bind(fntName, "fnt_peerage_name");
}

void UiNationPeeragePortraitItem::showRank(int level)
{
    setText(fntLevel, level);
    setText(fntName, nameOfRow<PeerageConfig>(level));
}

void UiNationPeeragePortraitItem::loadByPeerageLevel(int level)
{
    const auto* rank = findConfig<PeerageConfig>(level);
    // The pointer serves as the flag, so a badge hidden for a missing rank shows again when a
    // valid one is loaded.
    setVisible(rank);
    if (!rank)
        return;
    showFrame(imgIcon, rank->icon);
    showRank(level);
}

void UiNationPeeragePortraitItem::loadPlayerPortrait()
{
    showSquarePortrait(imgIcon, player().role.portraitId);
    showRank(nation::own().peerage);
}

void UiNationPeeragePortraitItem::refreshUi(int portraitId)
{
    // An unknown portrait leaves both the picture and the rank as they were.
    if (const auto* portrait = findConfig<PeeragePortraitConfig>(portraitId)) {
        showFile(imgIcon, portrait->iconF);
        showRank(nation::own().peerage);
    }
}
