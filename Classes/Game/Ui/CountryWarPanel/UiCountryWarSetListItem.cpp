/*
 * Binds a row's six hero cells by their numbered names and empties them on close.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarSetListItem.h"

#include "Game/Ui/CountryWarPanel/UiCountryWarSetHeroItem.h"

void UiCountryWarSetListItem::onInit()
{
    bindParts(cells, "item_%d");
    autoToRootSize();
}

void UiCountryWarSetListItem::onClose()
{
    for (UiCountryWarSetHeroItem* cell : cells)
        cell->clear();
}
