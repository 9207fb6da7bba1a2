/*
 * Draws a grid of heroes for one city and greys out those whose state is not encamped. bindMembers
 * sets up the fill callback, and bindData later supplies the entries that the callback reads by
 * index.
 */
#include "Game/Ui/CountryWarCityPanel/UiCountryWarGatherBanditCityHerosPanel.h"

#include "Game/Ui/CountryWarCityPanel/Kinds.h"
#include "Game/Ui/CountryWarCityPanel/UiCountryWarCityPrivateSetHeroItem.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

static const RegisterUi<UiCountryWarGatherBanditCityHerosPanel> kRegistration(kUiCountryWarGatherBanditCityHerosPanel);

void UiCountryWarGatherBanditCityHerosListItem::onInit()
{
    bindParts(cells, "item_%d");
    autoToRootSize();
}

void UiCountryWarGatherBanditCityHerosPanel::bindMembers()
{
    bindClose();
    bind(fntTitle, "fnt_title");
    const auto fill = [this](UiCountryWarCityPrivateSetHeroItem* cell, int index) {
        cell->setHeroID(heroes[index].heroId);
        cell->refresh();
        cell->setGray(heroes[index].state != kHeroEncamped);
    };
    bindGrid(rows, "list_encamp_heros", fill, { .gradual = true });
    HelperUtils::enableListViewScrollBar(rows->getListView());
}

void UiCountryWarGatherBanditCityHerosPanel::bindData(int cityId, std::vector<HeroEntry> shown)
{
    if (!getRootNode())
        return;
    // The entries go in before the count, because the grid fills its cells from heroes[index]; in
    // the other order a longer list could read past the old vector.
    heroes = std::move(shown);
    rows->setCountFromTop(static_cast<int>(heroes.size()));
    setText(fntTitle, war::cityName(cityId));
}
