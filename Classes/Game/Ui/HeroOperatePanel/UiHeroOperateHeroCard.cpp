/*
 * The two sides of a hero's large card: his picture, and a back with his description, country and
 * motto. Neither side turns itself; a tap looks up the open hero page and asks it to show the
 * other one. The front also follows kHeroChanged.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroCard.h"

#include "Game/Data/HeroNames.h"
#include "Game/Protocol/HeroMessages.h"
#include "Game/Ui/Common/Cells/UiHeroCardItem.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"
#include "Game/Ui/HeroOperatePanel/Kinds.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateHeroPage.h"
#include "Game/Ui/Screen.h"

static constexpr const char* g_HeroDetailRes[] // by star
    = { "KPCZ_Bg_Ka_Lv.png", "KPCZ_Bg_Ka_Lan.png", "KPCZ_Bg_Ka_Zi.png", "KPCZ_Bg_Ka_Jin.png" };

void UiHeroOperateHeroCard::onInit()
{
    observe(kHeroChanged, &UiHeroOperateHeroCard::onRefreshHero);
    bindPart(card, "heroCard");
    bindTouchArea("layer_touch", [this] { turnOver(); });
}

void UiHeroOperateHeroCard::setHeroID(int id)
{
    heroId = id;
    card->setHeroID(id);
}

// The event comes for any hero, so the id is compared first.
void UiHeroOperateHeroCard::onRefreshHero(const HeroEntry& hero)
{
    if (hero.heroId == heroId && !ignoreHeroRefresh)
        card->setHeroID(heroId);
}

// The card does nothing on a tap unless the hero window is open, so it can be shown elsewhere. The
// hero's own sound needs him to be held.
void UiHeroOperateHeroCard::turnOver() const
{
    if (!isPanelOpen(kUiHeroOperatePanel))
        return;
    if (UiHeroOperateHeroPage* page = findOpenHeroPage())
        page->showDetail();
    if (const HeldHero hero = findHeldHero(heroId))
        playSound(hero.config->clientDeploy);
}

// --- The back ---

void UiHeroOperateHeroDetail::onInit()
{
    bind(imgBack, "img_bg");
    bind(txtDesc, "txt_desc");
    txtDesc->setLineSpacing(4);
    bind(txtCountry, "txt_country");
    bind(txtMotto, "txt_talk");
    bindTouchArea("bg", [] {
        if (UiHeroOperateHeroPage* page = findOpenHeroPage())
            page->showCard();
    });
}

void UiHeroOperateHeroDetail::setHeroID(int heroId)
{
    const HeroConfig* config = findHeldHero(heroId).config;
    if (!config)
        return;
    showFrame(imgBack, PictureTable(g_HeroDetailRes)[config->star]);
    setText(txtDesc, config->clientDesc);
    // Hidden when empty, as the quotes added below would otherwise stand alone.
    txtMotto->setVisible(!config->proclamation.empty());
    setText(txtMotto, formatted("'%s'", config->proclamation));
    setText(txtCountry, nameIn(g_HeroCountryNames, config->camp));
}
