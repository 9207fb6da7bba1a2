/*
 * Draws one hero cell from the hero bag. The owner sets an id and then calls refresh(), which
 * looks the hero up and fills portrait, name, force marks and troop bar. Tapping the cell passes
 * the id held at that moment to the country war state.
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPrivateSetHeroItem.h"

#include "Game/Data/HeroTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Screen.h"

void UiCountryWarCityPrivateSetHeroItem::onInit()
{
    static constexpr float kPressedScale = 0.98f;
    bindPart(head, "head");
    bind(layerHead, "layer_head");
    bind(imgState, "img_hero_state");
    bind(imgBloodBg, "blood_bg");
    bind(barBlood, "blood");
    bindAll(imgForces, "img_strength_%d");
    bind(txtName, "txt_name");
    // By a click, so that a finger which drags the list opens nothing.
    engine::Widget* area = bindTouchArea("bg", [this] { countryWar().jumpSlotByHeroId(heroId); });
    // The cell shrinks to 0.98 while a finger is down or moving; any other phase, a cancelled
    // touch included, restores full size.
    area->setTouchCallback([](engine::Widget* pressed, engine::TouchPhase phase) {
        const bool isDown = phase == engine::TouchPhase::Began || phase == engine::TouchPhase::Moved;
        pressed->setScale(isDown ? kPressedScale : 1);
    });
    // Must come after the binding, because clear() hides imgBloodBg through its pointer.
    clear();
}

void UiCountryWarCityPrivateSetHeroItem::refresh()
{
    // With an id that the bag lacks, such as the -1 of clear(), the cell keeps its last drawing.
    const HeroEntry* entry = heroBag().getHeroEntryById(heroId);
    if (!entry)
        return;
    setText(txtName, nameOfRow<HeroConfig>(entry->heroType));
    head->setHeroID(heroId);
    setActionForce(entry->actionForce);
    barBlood->setPercent(troopPercent(entry->soldiers, entry->armyCapacity));
    updateHeroCountryWarState();
}

void UiCountryWarCityPrivateSetHeroItem::clear()
{
    heroId = -1;
    showBlood(false);
}

// refresh() sets the bar's percentage but not this visibility, so an owner that wants the bar
// calls this after clear().
void UiCountryWarCityPrivateSetHeroItem::showBlood(bool shown) { imgBloodBg->setVisible(shown); }
void UiCountryWarCityPrivateSetHeroItem::setGray(bool gray) { HelperUtils::setSpriteGray(layerHead, gray); }
void UiCountryWarCityPrivateSetHeroItem::setActionForce(int force) { showMarks(imgForces, force); }
void UiCountryWarCityPrivateSetHeroItem::updateHeroCountryWarState() { imgState->setVisible(false); }
