/*
 * Loads the forts from their table, lets them be added, linked and removed, and writes them back.
 * Each fort keeps two city ids of its own for publishing, apart from the links that it has on the
 * map. Loading and adding by hand share addResDot, which picks the id, and addFort, which builds
 * the dot and puts it into the list that publish walks.
 */
#include "Game/World/Editors/CountryWarEditAmbushMap.h"

#include "Game/Data/EditorTables.h"
#include "Game/World/MapPlaces.h"
#include "engine/widget/Layout.h"
#include "engine/widget/Text.h"

void CountryWarEditAmbushDot::onInit()
{
    bindLinked(publishedCities.size());
    txtName->setVisible(false);
    if (positionLabel)
        positionLabel->setVisible(false);
    setDotType(kPlain);
}

void CountryWarEditAmbushDot::setDotType(int type)
{
    dotType = type;
    bg->setVisible(type == kFort);
}

void CountryWarEditAmbushDot::addCity(const City* city)
{
    if (!city)
        return;
    // The link comes first, as the copy reads the ids that it leaves behind. Only as many slots
    // are overwritten as there are linked ids: with 7 and 9 published and just 7 linked, the 9
    // stays.
    LinkedDot::addCity(city);
    std::ranges::copy(getCityIds(), publishedCities.begin());
}

void CountryWarEditAmbushMap::onLoad()
{
    drawCity();
    readConfig();
}

void CountryWarEditAmbushMap::onUnload()
{
    LinkedDotEditor::onUnload();
    forts.clear();
}

void CountryWarEditAmbushMap::readConfig()
{
    std::vector<const EditorCityFortConfig*> rows; // their ids have gaps where forts were removed
    for (const EditorCityFortConfig* row : allConfigs<EditorCityFortConfig>())
        rows.push_back(row);
    // Forts get new ids in this order, so gaps close: rows 1, 3 and 4 become forts 1, 2 and 3.
    std::ranges::stable_sort(rows, {}, &EditorCityFortConfig::id);
    for (const EditorCityFortConfig* row : rows) {
        CountryWarEditAmbushDot* fort = addResDot(row->posX, row->posY);
        // Both ids are stored before linking, so one whose city isn't found is still published.
        fort->publishedCities = { row->cityID1, row->cityID2 };
        fort->addCity(getCityById(row->cityID1));
        fort->addCity(getCityById(row->cityID2));
    }
    drawRoadGuides();
}

CountryWarEditAmbushDot* CountryWarEditAmbushMap::addFort(int fortId, int x, int y)
{
    auto* fort = createDot<CountryWarEditAmbushDot>(mapPoint(x, y));
    fort->setDotType(CountryWarEditAmbushDot::kFort);
    fort->fortId = fortId;
    // Taken before the fort joins the list, so the first one has index 0. The index is separate
    // from fortId, which is what the caption shows and the table holds.
    fort->setItemIndex(static_cast<int>(forts.size()));
    fort->refresh();
    addCaption(fort, std::to_string(fortId), 3);
    return forts.emplace_back(fort);
}

CountryWarEditAmbushDot* CountryWarEditAmbushMap::addResDot(int x, int y)
{
    // Starting from 0 gives the first fort id 1. Gaps are not filled here: after 1, 2 and 5 comes
    // 6.
    int highest = 0;
    for (const CountryWarEditAmbushDot* fort : forts)
        highest = std::max(highest, fort->fortId);
    return addFort(highest + 1, x, y);
}

void CountryWarEditAmbushMap::loadResDot(const EditorCityFortConfig& row) { addFort(row.id, row.posX, row.posY); }

CountryWarEditAmbushDot* CountryWarEditAmbushMap::addDot(int x, int y)
{
    return appendDot<CountryWarEditAmbushDot>(mapPoint(x, y));
}

void CountryWarEditAmbushMap::removeDot(EditorDot* dot)
{
    // A dot that isn't in the list of forts, such as one from addDot, is left alone.
    if (std::erase(forts, dot) == 0)
        return;
    discardDot(dot);
    renumber(forts);
}

void CountryWarEditAmbushMap::publish()
{
    TableText table("AmbushID,CityID1,CityID2,PosX,PosY");
    for (const CountryWarEditAmbushDot* fort : forts)
        table.addRow({ fort->fortId, fort->publishedCities[0], fort->publishedCities[1], fort->getX(), fort->getY() });
    table.write("config/editor_cityFort.csv");
}
