/*
 * Draws the head from one held hero. showHero reads both his entry and his config without a check,
 * so a caller passes a hero whose lookup has succeeded.
 */
#include "Game/Ui/HeroOperatePanel/UiHeroSummary.h"

#include "Game/Data/HeroNames.h"
#include "Game/Ui/HeroOperatePanel/UiHeroGenreHint.h"
#include "Game/Ui/HeroOperatePanel/UiHeroOperateSmallCard.h"
#include "Game/Ui/Screen.h"

void UiHeroSummary::onInit()
{
    bindPart(card, "node_smallCard");
    bind(txtName, "txt_hero_name");
    bind(txtGenre, "txt_kind");
    // The hint hangs on the same button that toggles it, so it is created before the click is
    // bound.
    genreHint = keep(UiHeroGenreHint::create(getBoundNode(), "btn_help_1"));
    bindClick("btn_help_1", [this] { genreHint->toggle(); });
}

void UiHeroSummary::showHero(const HeldHero& hero)
{
    card->setHeroID(hero.entry->heroId);
    genreHint->bindData(hero.entry->heroType);
    setText(txtName, nameWithGrade(*hero.config, hero.entry->grade));
    setText(txtGenre, nameIn(g_HeroGenreName, hero.config->genre));
}
