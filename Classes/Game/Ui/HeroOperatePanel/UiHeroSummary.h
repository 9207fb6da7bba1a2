#pragma once

#include "Game/Framework/UiBindComponent.h"
#include "Game/Ui/HeroOperatePanel/HeroRules.h"

class UiHeroGenreHint;
class UiHeroOperateSmallCard;

/// The head of the pages that change a hero: his small card, his name, and his genre with its hint. It is bound to a
/// page's root.
class UiHeroSummary : public UiBindComponent {
public:
    void onInit() override;
    void showHero(const HeldHero& hero);
    UiHeroOperateSmallCard* getCard() const { return card; }

private:
    UiHeroOperateSmallCard* card = nullptr;
    UiHeroGenreHint* genreHint = nullptr;
    engine::Text* txtName = nullptr;
    engine::Text* txtGenre = nullptr;
};
