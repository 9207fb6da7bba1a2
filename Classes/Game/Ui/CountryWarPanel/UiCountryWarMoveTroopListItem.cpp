/*
 * Shows a march's heroes in five fixed cells; bindData() empties and hides all of them first, so a
 * shorter list leaves no hero of the previous one behind.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarMoveTroopListItem.h"

#include "Game/Protocol/CountryTroopRecords.h"
#include "Game/Ui/CountryWarPanel/UiCountryWarSlotHeroItem.h"

void UiCountryWarMoveTroopListItem::onInit()
{
    bindParts(cells, "item_%d");
    autoToRootSize();
}

void UiCountryWarMoveTroopListItem::bindData(std::span<const CountrySlotHero> heroes)
{
    reset();
    for (size_t i = 0; i < std::min(heroes.size(), cells.size()); ++i) {
        cells[i]->setSlotData(heroes[i]);
        cells[i]->show();
    }
}

UiCountryWarSlotHeroItem* UiCountryWarMoveTroopListItem::getItem(int index) const
{
    // An index outside 0 to 4 gives null; a hidden cell is still returned.
    return index >= 0 && index < std::ssize(cells) ? cells[index] : nullptr;
}

void UiCountryWarMoveTroopListItem::reset()
{
    for (UiCountryWarSlotHeroItem* cell : cells) {
        cell->clear();
        cell->hide();
    }
}
