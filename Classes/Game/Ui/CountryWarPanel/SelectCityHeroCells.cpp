/*
 * Fills the cells that show the player's heroes: a clickable one with level, strength and state,
 * and a portrait with a name. Both keep a hero's id and look the hero up afresh in the bag at each
 * refresh, so they hold no pointer that could outlive the entry. The portrait can also be filled
 * from plain parameters, without an entry in the bag.
 */
#include "Game/Ui/CountryWarPanel/SelectCityHeroCells.h"

#include "Game/Data/HeroTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/CountryWarPanel/WarPictures.h"
#include "Game/Ui/Screen.h"

static const HeroEntry* findHero(int heroId) { return heroBag().getHeroEntryById(heroId); }

void UiCountryWarSelectCityHerosHeroSingleItem::onInit()
{
    bindHero();
    bind(txtLevel, "txt_level");
    bindAll(imgForces, "img_strength_%d");
    bind(imgState, "img_hero_state");
    bindChoice("bg", kNoSound)->setTouchCallback([](engine::Widget* area, engine::TouchPhase phase) {
        // The cell shrinks slightly while the finger is down and returns to full size in any other
        // phase, a cancelled touch included.
        area->setScale(phase == engine::TouchPhase::Began || phase == engine::TouchPhase::Moved ? 0.98f : 1);
    });
}

void UiCountryWarSelectCityHerosHeroSingleItem::refresh()
{
    // A hero who isn't found leaves strength and state as they were.
    if (const HeroEntry* hero = showOwnHero(heroId)) {
        setActionForce(hero->actionForce);
        updateHeroCountryWarState();
    }
}

void UiCountryWarSelectCityHerosHeroSingleItem::updateHeroCountryWarState()
{
    const HeroEntry* hero = findHero(heroId);
    if (!hero)
        return;
    if (hero->state != kHeroFree)
        showFrame(imgState, g_CountryHeroState[hero->state]);
    imgState->setVisible(false);
    // Both conditions must hold for a coloured cell: an encamped hero with a force of 0 is grey,
    // and so is one with force 5 who isn't encamped.
    HelperUtils::setSpriteGray(boundNode, hero->state != kHeroEncamped || hero->actionForce < 1);
}

void UiCountryWarSelectCityHerosHeroSingleItem::setActionForce(int force) { showMarks(imgForces, force); }

void UiCountryWarSelectCityHerosHeroListItem::onClose()
{
    // The cells forget their heroes when the row closes, so getHeroID answers -1 until a new one
    // is set.
    for (UiCountryWarSelectCityHerosHeroSingleItem* cell : cells)
        cell->clear();
}

void UiCountryWarSelectCityHeroPreviewItem::onInit()
{
    bindPart(head, "heroRectangeItem");
    bind(nodeVisual, "node_visual");
    bind(imgState, "img_country_state");
    bind(txtName, "txt_name");
}

void UiCountryWarSelectCityHeroPreviewItem::setHeroID(int id)
{
    heroId = id;
    refresh();
}

void UiCountryWarSelectCityHeroPreviewItem::refresh()
{
    // Ids below 1 stand for an empty place. The visual is switched before the lookup, so clear()
    // hides it although no hero is found.
    nodeVisual->setVisible(heroId >= 1);
    const HeroEntry* hero = findHero(heroId);
    if (!hero)
        return;
    showFrame(imgState, hero->state == kHeroEncamped ? "" : g_CountryHeroState[hero->state]);
    // Portrait, greyness and name depend on the hero type's row; without one they keep their last
    // content.
    if (const auto* row = findConfig<HeroConfig>(hero->heroType)) {
        head->setHeroID(heroId);
        head->setGray(hero->state != kHeroEncamped);
        setText(txtName, row->name);
    }
}

void UiCountryWarSelectCityHeroPreviewItem::setHeroWithParams(int heroType, int level, int grade, int tactic)
{
    nodeVisual->setVisible(heroType >= 1);
    if (const auto* row = findConfig<HeroConfig>(heroType)) {
        // heroId isn't changed by the parameters. A later refresh() therefore goes back to the
        // hero given to setHeroID, or hides the visual if there was none.
        head->setHeroID(heroId);
        head->setCommonHero(heroType, grade, level, tactic);
        setText(txtName, row->name);
    }
}

void UiCountryWarSelectCityHeroPreviewItem::setGray(bool gray) { HelperUtils::setSpriteGray(boundNode, gray); }
void UiCountryWarSelectCityHeroPreviewItem::setShowHeroGroupInfo(bool on) { head->setShowGruopInfo(on); }
