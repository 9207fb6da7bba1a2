/*
 * Shows a suggested line-up: five heads, two of them repeated as the important heroes, and three
 * texts. selectTeam reads one table row and hands the hero types to the heads, and each head looks
 * up its own pictures and name. A tap on a head opens the tips for the type it holds.
 */
#include "Game/Ui/RecommendPanel/UiRecommendContent.h"

#include "Game/Data/HeroGroupTables.h"
#include "Game/Data/HeroTables.h"
#include "Game/Ui/Common/Tips/UiHeroTipsPanel.h"
#include "Game/Ui/Screen.h"

void UiRecommendHeadItem::onInit()
{
    bindClick(imgHead, "item_head", [this] { explain(); }, kNoSound);
    bind(imgFrame, "item_frame");
    bind(imgRarity, "img_type");
    bind(imgSoldierKind, "img_soldier_kind");
    bind(imgImportant, "img_important");
    bind(txtName, "txt_r_name");
    // Hidden by default; the content turns it on through markImportant for its two special heads.
    imgImportant->setVisible(false);
}

void UiRecommendHeadItem::setHeroType(int type)
{
    // Stored even if the table has no such hero, so getHeroType returns what was last set while
    // the head is hidden.
    heroType = type;
    const auto* hero = findConfig<HeroConfig>(type);
    setVisible(hero); // or the place would keep the hero of the line-up before
    if (!hero)
        return;
    showFile(imgHead, hero->rectangleHead);
    showFrame(imgFrame, g_StarFrameEmptyRes[hero->star]);
    showFrame(imgRarity, g_HeroRarityResSmall[hero->degree]);
    showFrame(imgSoldierKind, g_SoldierKindSelfRes[hero->kind]);
    setText(txtName, hero->name);
}

void UiRecommendHeadItem::clear()
{
    setGray(false);
    heroType = -1;
}

void UiRecommendHeadItem::setGray(bool gray)
{
    // The picture is changed only when the state really differs, so repeated calls with the same
    // value cost nothing.
    if (std::exchange(isGray, gray) != gray)
        HelperUtils::setSpriteGray(imgHead, gray);
}

void UiRecommendHeadItem::explain()
{
    // The panel may fail to open, so the tips are placed beside the head only if there are any.
    if (auto* tips = openPanel(&UiHeroTipsPanel::setHeroType, heroType, false))
        tips->setTipsPosition(imgHead);
}

void UiRecommendContent::onInit()
{
    bindParts(heads, "head_%d");
    bindParts(importantHeads, { "important_1", "important_2" });
    bindAll(texts, { "txt_introduce_1", "txt_introduce_2", "txt_introduce_3" });
    for (UiRecommendHeadItem* head : importantHeads)
        head->markImportant();
}

void UiRecommendContent::selectTeam(int index)
{
    // Rows are numbered from 1, so index 0 reads row 1. Without a row the former line-up stays on
    // show.
    const auto* team = findConfig<RecomendFormationConfig>(index + 1);
    if (!team)
        return;
    for (size_t i = 0; i < heads.size(); ++i)
        heads[i]->setHeroType(team->heroType[i]);
    importantHeads[0]->setHeroType(team->introduceHero1);
    importantHeads[1]->setHeroType(team->introduceHero2);
    setText(texts[0], team->introduce1);
    setText(texts[1], team->introduce2);
    setText(texts[2], team->desc);
}
