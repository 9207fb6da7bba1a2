/*
 * Draws a small card from one of two sources, an own hero found by id or a mercenary found by key.
 * Each setter clears the other's id and calls refresh, which looks up the source and passes its
 * values to refreshByParam, where the face is drawn. An own hero is tried first.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateSmallCard.h"

#include "Game/Data/HeroTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/HeroBadges.h"
#include "Game/Ui/Screen.h"

void UiHeroOperateSmallCard::onInit()
{
    bindFace("img_portrait");
    bind(imgVip, "img_small_hero_vip");
    bind(imgTeam, "img_bg_deploy");
    bind(txtTeam, "txt_team_name");
    bindPart(effect, "lvlupeffect", "ui/common/levelUpAndAdavnceEffect.csb");
    imgVip->setVisible(false);
    effect->hide();
}

void UiHeroOperateSmallCard::setHeroID(int id)
{
    heroId = id;
    mercenaryKey = -1;
    refresh();
}

void UiHeroOperateSmallCard::setMercenarykeyID(int key)
{
    heroId = -1;
    mercenaryKey = key;
    refresh();
}

void UiHeroOperateSmallCard::refresh()
{
    if (const HeroEntry* own = heroBag().getHeroEntryById(heroId)) {
        refreshByParam(own->heroType, own->totalFighting, own->level, own->grade, own->tactic);
        // Has to follow refreshByParam, which hides the plate. The config is tested again because
        // without one refreshByParam leaves the card as it was, and the plate must then stay
        // untouched too.
        if (findConfig<HeroConfig>(own->heroType))
            showTeamPlate(imgTeam, txtTeam, *own);
    } else if (const auto* hired = countryWar().getMercenaryHeroByKeyID(mercenaryKey)) {
        // Mercenaries are drawn with tactic 0.
        refreshByParam(hired->heroType, hired->fighting, hired->level, hired->grade, 0);
    }
}

void UiHeroOperateSmallCard::refreshByParam(int heroType, int fighting, int level, int grade, int tactic)
{
    const auto* hero = heroType > 0 ? findConfig<HeroConfig>(heroType) : nullptr;
    if (!hero)
        return;
    drawFace(*hero, fighting, level, grade, tactic, { g_HeroListStarFrameRes, g_HeroListRankPlates });
    // Kept for showVip, which is called apart from the drawing.
    vipLevel = hero->vip;
    imgTeam->setVisible(false);
}

void UiHeroOperateSmallCard::showHeroName(bool shown) { txtName->setVisible(shown); }

void UiHeroOperateSmallCard::showVip(bool shown)
{
    if (shown && vipLevel > 0)
        imgVip->loadTexture(formatted("common/TY_PIC_Item_v%d.png", vipLevel), engine::PictureKind::Frame);
    imgVip->setVisible(false); // VIP marks are out of use
}

void UiHeroOperateSmallCard::playEffect(const char* animation)
{
    // The effect hides itself after each run, so it must be shown before the next.
    effect->show();
    effect->playUiAnimationOnceThenHide(animation);
}
