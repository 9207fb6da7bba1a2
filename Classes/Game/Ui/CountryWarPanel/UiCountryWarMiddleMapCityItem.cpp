/*
 * Draws one city marker of the middle map from two sources: the config row gives name, place and
 * kind, the war data holder and unrest. The owner must call setCityId before updateCityItem, which
 * leaves the marker as it is when either source lacks the city.
 */
#include "Game/Ui/CountryWarPanel/UiCountryWarMiddleMapCityItem.h"

#include "Game/Ui/CountryWarPanel/MapOverview.h"
#include "Game/Ui/CountryWarPanel/WarWords.h"

void UiCountryWarMiddleMapCityItem::onInit()
{
    bind(txtName, "txt_city_name");
    bind(nodeCity, "node_city");
}

void UiCountryWarMiddleMapCityItem::updateCityItem()
{
    static constexpr engine::Color kOwnTint { 110, 208, 255, 255 };
    static constexpr int kBlinkTag = 200;
    const auto* row = findConfig<CityConfig>(cityId);
    const CountryCity* city = countryWar().getCountryCityByCityId(cityId);
    if (!row || !city)
        return;
    nodeCity->setColor(city->holderCamp == player().getStageCampSide() ? kOwnTint : kPureWhite);
    setText(txtName, row->name);
    showUnrest(nodeCity, city->warState == 1, kBlinkTag);
    setPosition(toOverview(placeOf(*row), kMiddleMapScale));
    // Each kind of city has its own still frame: 5 for a capital, 10 for a canton city, 15 for the
    // rest.
    gotoFrameAndPause(row->cityType == kCapitalCity ? 5 : row->cityType == kCantonCity ? 10 : 15);
}
