/*
 * Draws three small views of a hero type straight from its config row: an icon, the icon of its
 * pieces, and a line of genres. None of them needs the player to own the hero. An unknown type
 * leaves the two icons as they were, but turns all genres back to the plain colour.
 */
#include "Game/Ui/Common/Cells/UiHeroItem.h"

#include "Game/Data/HeroTables.h"
#include "Game/Framework/CallCopy.h"
#include "Game/Ui/Screen.h"
#include "engine/draw/ClippingNode.h"

void UiHeroItem::onInit()
{
    bind(imgFrame, "img_hero_frame");
    bind(imgIcon, "img_hero_icon");
    bind(imgGenreBg, "img_hero_gene_bg");
    bind(imgGenre, "img_hero_gene");
    bind(imgDegree, "img_hero_degree");
    bindTouchArea(layoutTouch, "layout_touch", [this] { callCopy(onClick, this); });
}

void UiHeroItem::setHeroType(int heroType)
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return;
    showFile(imgIcon, hero->rectangleHead);
    showFrame(imgFrame, g_StarFrameEmptyRes[hero->star]);
    showFrame(imgDegree, g_HeroRarityResSmall[hero->degree]);
    showFrame(imgGenreBg, g_HeroSoldierBgRes[hero->star]);
    showFrame(imgGenre, g_soldierKindRes[hero->kind]);
}

void UiHeroItem::setClickedEvent(const ClickCallback& callback)
{
    onClick = callback;
    // Swallowing is only ever turned on: setting an empty callback later does not give the touches
    // back.
    if (onClick)
        layoutTouch->setSwallowTouches(true);
}

// --- Pieces ---

void UiSoulItem::onInit()
{
    bind(imgFrame, "img_soul_frame");
    bind(imgIcon, "img_soul_icon");
    bind(imgGenreBg, "img_soul_gene_bg");
    bind(imgGenre, "img_soul_gene");
    bind(imgDegree, "img_soul_degree");
    bind(sprMask, "spr_mask");
    bind(nodeStencil, "node_stencil");
}

void UiSoulItem::setSoulType(int heroType)
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    if (!hero)
        return;
    // Waits for the first known type, as the mask is made from the bound icon and needs to be made
    // only once.
    clipIcon();
    showFile(imgIcon, hero->rectangleHead);
    showFrame(imgDegree, g_HeroRarityResSmall[hero->degree]);
    showFrame(imgFrame, g_PieceFrameRes[hero->star]);
    showFrame(imgGenreBg, g_HeroSoldierBgRes[hero->star]);
    showFrame(imgGenre, g_SoldierKindSelfRes[hero->kind]);
}

void UiSoulItem::clipIcon()
{
    // The flag is set on the first call, so a reused cell does not add a second mask to the
    // stencil node.
    if (!std::exchange(isClipped, true))
        nodeStencil->addChild(HelperUtils::createStencilMask(imgIcon, sprMask, false, 0.1f));
}

// --- Genres ---

void UiHeroGenreTipsItem::onInit()
{
    bindAll(txtGenres, "txt_hero_genre_%d");
    // Read before bindData recolours anything, or the green could be taken for the plain colour.
    plainColor = txtGenres[0]->getTextColor();
}

void UiHeroGenreTipsItem::bindData(int heroType)
{
    const auto* hero = findConfig<HeroConfig>(heroType);
    // Every text is set each time, which also clears the green of the hero before. Genre 2 colours
    // the third text.
    for (int i = 0; i < std::ssize(txtGenres); ++i)
        txtGenres[i]->setTextColor(hero && hero->genre == i ? kPureGreen : plainColor);
}
