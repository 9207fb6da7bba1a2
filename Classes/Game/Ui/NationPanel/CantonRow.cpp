/*
 * Fills what the rows of a canton have in common. bindCanton has to run first, as it binds the
 * parts and hides those that depend on data. showCanton then keeps the city and draws its seat,
 * dependants and captain. showDevelopment is a separate step that reads the kept city, so it
 * belongs after a showCanton that returned true.
 */
#include "Game/Ui/NationPanel/CantonRow.h"

#include "Game/Data/WorldMapTables.h"
#include "Game/Ui/Common/Cells/UiPlayerItemCircle.h"
#include "Game/Ui/NationPanel/NationRules.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/Ui/NationPanel/UiNationOfficialCityItem.h"

void CantonRow::bindCanton(const char* seatName, const char* dependantNames, const char* captainName)
{
    bindPart(seatCard, seatName);
    bindParts(dependants, dependantNames);
    bindPart(captain, captainName);
    captain->setLevel(-1); // each kind of row shows one of the two badges
    captain->setPeerage(-1);
    bind(heldPost, "node_captain");
    bind(vacantPost, "node_no_captain");
    bind(txtDevelopment, "txt_evolution_value");
    bind(imgDevelopment, "img_evolution_status");
    setAllVisible(dependants, false);
    setAllVisible({ heldPost, vacantPost }, false);
    autoToRootSize();
}

bool CantonRow::showCanton(const CountryCity& seat)
{
    if (!findConfig<CityConfig>(seat.cityId))
        return false;
    city = seat;
    seatCard->setCityConfigId(city.cityId);
    UiNationOfficialCityItem::showAttachedCities(dependants, city.cityId);
    showCaptain();
    return true;
}

void CantonRow::showCaptain()
{
    const OfficialEntry* post = findCaptainPost(city.cityId);
    // There are three outcomes: without an entry both nodes are hidden, an entry with a playerId
    // below 1 shows the vacant one, and any other shows the captain.
    vacantPost->setVisible(post && post->playerId < 1);
    heldPost->setVisible(post && post->playerId >= 1);
    if (!post || post->playerId < 1)
        return;
    showPeerage(captain, post->peerage);
    captain->setPortrait(post->portrait);
    captain->setName(engine::fieldText(post->playerName), kPaleBlue);
}

void CantonRow::showDevelopment()
{
    int own = 0, total = 0;
    // Fills own and total by reference; 3 of 5 appears as "3/5", and the share in percent picks
    // the picture.
    countryWar().calculateCantonEvolution(city.cityId, own, total);
    showFrame(imgDevelopment, HelperUtils::getNationDevelopImgName(percentOf(own, total)));
    setText(txtDevelopment, formatted("%d/%d", own, total));
}
