/*
 * Wraps a hero card with a light and an optional tap. After onInit, one of the two construct
 * methods makes the card and sets whether it takes touches; only then can setHeroID fill it and
 * setClickedEvent overrule the touch setting.
 */
#include "Game/Ui/DrawCardPanel/UiHeroCardShowItem.h"

#include "Game/Framework/CallCopy.h"
#include "Game/Ui/Common/Cells/UiHeroCardItem.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/Screen.h"

static constexpr int kShiningStar = 3;

void UiHeroCardShowItem::onInit()
{
    bindAll(shine, { "light", "buble" });
    bind(background, "bg");
    bindClick(touchArea, "layout_show_touch", [this] { callCopy(onClick, this); }, kNoSound);
}

void UiHeroCardShowItem::constructBigHeroCardItem()
{
    bindPart(card, "card");
    touchArea->setTouchEnabled(false);
}

void UiHeroCardShowItem::constructSmallHeroCardItem()
{
    bindPart(card, "card", "ui/common/heroCardItemSmall.csb");
    card->setIsSmallCard(true);
    touchArea->setTouchEnabled(true);
}

void UiHeroCardShowItem::setHeroID(int id)
{
    heroId = id;
    if (card)
        card->setHeroID(id);
    // For a hero who isn't held, the light stays as the previous hero left it.
    if (const HeldHero hero = findHeldHero(id))
        setAllVisible(shine, hero.config->star >= kShiningStar);
}

void UiHeroCardShowItem::setClickedEvent(std::function<void(UiHeroCardShowItem*)> callback)
{
    onClick = std::move(callback);
    touchArea->setTouchEnabled(onClick != nullptr);
}
