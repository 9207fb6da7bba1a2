/*
 * Draws one of the player's heroes from the bag. The setters only store values; refresh() looks
 * the hero up by id and fills the cell, so id and display type must be set before it. A hero
 * missing from the bag leaves the cell unchanged.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarSetHeroItem.h"

#include "Game/Data/HeroTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Ui/Common/Cells/HeroGauges.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "Game/Ui/Screen.h"

static constexpr float kCampaignNameY = 52;

void UiCountryWarSetHeroItem::onInit()
{
    bindPart(head, "head");
    bind(imgBloodBg, "blood_bg");
    bind(barBlood, "blood");
    bindAll(imgForces, "img_strength_%d");
    bind(txtName, "txt_name");
    bind(txtCity, "txt_city");
    bindTouchArea("layout_content", [] { });
    showBlood(false);
}

void UiCountryWarSetHeroItem::refresh()
{
    const HeroEntry* entry = heroBag().getHeroEntryById(heroId);
    if (!entry)
        return;
    // The portrait still holds the previous hero here, which is how a change is noticed; the test
    // must stay ahead of the call that gives it the new id.
    if (head->getHeroID() != heroId)
        setText(txtCity, ""); // that of the row's last use
    showCity(*entry);
    setText(txtName, nameOfRow<HeroConfig>(entry->heroType));
    head->setHeroID(heroId);
    setActionForce(entry->actionForce);
    barBlood->setPercent(troopPercent(entry->soldiers, entry->armyCapacity));
}

void UiCountryWarSetHeroItem::showCity(const HeroEntry& hero)
{
    // The states form a range from encamped to retreating, with quartered taken out because it
    // lies among them.
    const bool isOnMap = hero.state >= kHeroEncamped && hero.state <= kHeroRetreating && hero.state != kHeroQuartered;
    // Type 0 with a hero off the map leaves the city text untouched, as do types such as -1; types
    // 1 and 3 name the city in any state.
    if (displayType == 0 && isOnMap)
        head->setGray(false);
    else if (displayType != 1 && displayType != 3)
        return;
    setText(txtCity, nameOfRow<CityConfig>(hero.cityId));
}

void UiCountryWarSetHeroItem::clear()
{
    heroId = -1;
    forage = 0;
    showBlood(false);
}

void UiCountryWarSetHeroItem::showBlood(bool shown) { imgBloodBg->setVisible(shown); }
void UiCountryWarSetHeroItem::setActionForce(int force) { showMarks(imgForces, force); }

void UiCountryWarSetHeroItem::duplicateUi()
{
    showBlood(false);
    // Hides the parent of the first mark, and with it whatever else hangs there. Neither refresh()
    // nor clear() brings it back.
    if (engine::Node* forces = imgForces[0]->getParent())
        forces->setVisible(false);
    txtName->setPositionY(kCampaignNameY);
}
