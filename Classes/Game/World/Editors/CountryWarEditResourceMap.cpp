/*
 * Loads resource points and bandits' points over a picture of the cities and their territories,
 * and saves each kind to its own table. Every point comes through addPoint, whether read or placed
 * by hand, which keeps both lists sorted by city. Points placed by hand first get their city from
 * nearestCityId. Row numbers are given only on publishing, from the order of the lists.
 */
#include "Game/World/Editors/CountryWarEditResourceMap.h"

#include "Game/Data/EditorTables.h"
#include "Game/Runtime/Post.h"
#include "Game/World/CountryManager.h"
#include "Game/World/MapPlaces.h"
#include "Game/World/RoadFounder.h"
#include "engine/draw/DrawNode.h"
#include "engine/widget/Layout.h"

using Dot = CountryWarEditResourceDot;

void CountryWarEditResourceDot::onInit()
{
    if (engine::Node* name = findWidget("txt_name"))
        name->removeFromParent();
    bindSquare(1.6f);
    setDotType(kNone);
}

void CountryWarEditResourceDot::setDotType(int type)
{
    // The type is stored before painting, because getSquareColor chooses by it.
    dotType = type;
    bg->setVisible(type == kResource || type == kBandits);
    paint();
}

engine::Color CountryWarEditResourceDot::getSquareColor() const
{
    if (dotType == kBandits)
        return isSelected() ? ink::kYellow : ink::kRed;
    return isSelected() ? ink::kGreen : ink::kBlue;
}

Dot* CountryWarEditResourceDot::coloneSelf() { return create<Dot>(*editor); }

// --- Loading ---

void CountryWarEditResourceMap::onLoad()
{
    drawCity();
    loadCitys();
    readConfig();
}

void CountryWarEditResourceMap::onUnload()
{
    resourceDots.clear();
    banditDots.clear();
}

void CountryWarEditResourceMap::readConfig()
{
    drawTerritories();
    for (const EditorCityResourceConfig* row : allConfigs<EditorCityResourceConfig>())
        addPoint(Dot::kResource, row->cityID, row->posX, row->posY);
    for (const EditorCityBanditConfig* row : allConfigs<EditorCityBanditConfig>())
        addPoint(Dot::kBandits, row->cityID, row->posX, row->posY)->pointId = row->id;
    drawRoadGuides();
}

void CountryWarEditResourceMap::drawTerritories()
{
    engine::DrawNode* borders = addDrawNode(getMapLayout(), 2);
    for (const CityConfig* city : allConfigs<CityConfig>()) {
        // One city may have several separate outlines, so each is drawn as a polygon of its own.
        std::vector<Outline> outlines;
        RoadFounder::findCityBounds(city->id, outlines);
        for (const Outline& outline : outlines)
            borders->drawPolygon(outline, ink::kNone, 3, ink::kRed);
    }
}

// --- Points ---

Dot* CountryWarEditResourceMap::addPoint(int type, int cityId, int x, int y)
{
    Dot* dot = createDot<Dot>(mapPoint(x, y));
    dot->setDotType(type);
    dot->cityId = cityId;
    if (cityId != -1)
        addCaption(dot, std::to_string(cityId), 1.5f, { 0, 44 });
    // Any type but kResource ends up among the bandits.
    Dots& dots = type == Dot::kResource ? resourceDots : banditDots;
    // The new point goes behind those of the same city: with cities 1, 2, 2 and 5, another 2 lands
    // at index 3. The search needs a sorted list, so a cityId must not change while its dot is in
    // there.
    dots.insert(std::ranges::upper_bound(dots, cityId, {}, &Dot::cityId), dot);
    return dot;
}

static int nearestCityId(int x, int y)
{
    const std::vector<City*>& cities = CountryManager::getInstance()->getCities();
    // City positions are in the map's coordinates, so the point is converted before measuring.
    const auto distance = [&](const City* city) { return city->getPosition().distance(mapPoint(x, y)); };
    // The minimum of an empty range is undefined, hence the check. Of two equally near cities the
    // first in the list wins.
    return cities.empty() ? -1 : std::ranges::min(cities, {}, distance)->id;
}

void CountryWarEditResourceMap::addResDot(int x, int y) { addPoint(Dot::kResource, nearestCityId(x, y), x, y); }

void CountryWarEditResourceMap::addBarbarianDot(int x, int y) { addPoint(Dot::kBandits, nearestCityId(x, y), x, y); }

void CountryWarEditResourceMap::setSelectedDot(EditorDot* dot)
{
    MapEditor::setSelectedDot(dot);
    // Sent after the change, so a receiver that asks for the selection finds the new one.
    post(kEditorDotSelected);
}

void CountryWarEditResourceMap::removeDot(EditorDot* dot)
{
    // The caller needn't know the dot's kind. It can be in only one list, and the other is
    // searched by pointer value alone, which is fine even after the discard.
    for (Dots* dots : { &resourceDots, &banditDots }) {
        if (std::erase(*dots, dot) > 0)
            discardDot(dot);
        renumber(*dots);
    }
}

static bool writePoints(const char* file, const char* header, const std::vector<Dot*>& dots)
{
    TableText table(header);
    // Ids are the row's place from 1 on, so removing a point shifts the ids of those behind it;
    // pointId plays no part.
    for (int id = 1; const Dot* dot : dots)
        table.addRow({ id++, dot->cityId, dot->getX(), dot->getY() });
    return table.write(file);
}

void CountryWarEditResourceMap::publish()
{
    // If the first table can't be written, the bandits' table is not attempted.
    if (writePoints("config/editor_cityResource.csv", "ResID,CityID,PosX,PosY", resourceDots))
        writePoints("config/editor_cityBandit.csv", "BarbarianID,CityID,PosX,PosY", banditDots);
}
