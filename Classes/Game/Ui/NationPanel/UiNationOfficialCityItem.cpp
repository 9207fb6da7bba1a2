/*
 * Fills a city's card from the city table and, for its holder's flag, from the state of the
 * country war. A static helper spreads the cities attached to a seat over a fixed set of cards.
 */
#include "Game/Ui/NationPanel/UiNationOfficialCityItem.h"

#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"

static const char* animationOf(const CityConfig& city)
{
    // Tested first, so isslip outranks the kind of city: even a capital with isslip 1 plays the
    // slip animation.
    if (city.isslip >= 1)
        return "animation_slip";
    if (city.cityType == kCapitalCity)
        return "animation_city_da";
    return city.cityType == kCantonCity ? "animation_city_zhong" : "animation_city_xiao";
}

void UiNationOfficialCityItem::onInit()
{
    bind(txtName, "txt_city");
    bind(txtEvolution, "txt_tips_evolution");
    bind(imgCamp, "img_camp");
    bind(imgDouble, "img_evolution_multi");
}

void UiNationOfficialCityItem::setCityConfigId(int cityId)
{
    const auto* row = findConfig<CityConfig>(cityId);
    // An id not in the table leaves the card as it was.
    if (!row)
        return;
    const CountryCity* city = countryWar().getCountryCityByCityId(cityId);
    setText(txtName, row->name);
    showFrame(imgCamp, city ? g_CommonCampFlagsSmall[city->holderCamp] : "");
    playUiAnimation(animationOf(*row), false);
    setText(txtEvolution, row->evolution);
    imgDouble->setVisible(hasDoubleEvolution(cityId));
}

void UiNationOfficialCityItem::showAttachedCities(std::span<UiNationOfficialCityItem* const> cards, int seatId)
{
    const std::vector<int> attached = HelperUtils::getBelongCitys(seatId);
    for (size_t i = 0; i < cards.size(); ++i) {
        // With one attached city and two cards, the second hides; cities beyond the last card are
        // left out.
        cards[i]->setVisible(i < attached.size());
        if (i < attached.size())
            cards[i]->setCityConfigId(attached[i]);
    }
}
