/*
 * Reads the border dots with their cities and links, lets them be edited, and writes them out
 * along with the edges that follow from them. An edge is a linked pair of dots, and the cities
 * that both dots touch are those on its sides. Dots refer to each other by item index in the
 * table, so loading has to create them all before it can link them. Publishing saves the dots
 * first and derives the edges only if that worked.
 */
#include "Game/World/Editors/CountryWarEditMap.h"

#include "Game/World/MapPlaces.h"

bool CountryWarEditMapDot::linkDotAt(int x, int y)
{
    // Nothing at the place, or the dot itself, counts as success; false means that one of the two
    // has no room for a link. Both are checked before either changes, so no link is made one way
    // only.
    LinkedDot* other = CountryWarEditMap::getInstance()->getDot(x, y);
    if (!other || other == this)
        return true;
    if (other->getLinks().size() >= kMaxLinks || getLinks().size() >= kMaxLinks)
        return false;
    addDot(other);
    other->addDot(this);
    return true;
}

void CountryWarEditMap::onLoad()
{
    loadCitys();
    readConfig();
}

void CountryWarEditMap::readConfig()
{
    const int count = allConfigs<CityBoundConfig>().size();
    for (int id = 1; id <= count; ++id)
        if (const auto* row = findConfig<CityBoundConfig>(id))
            addDot(row->posX, row->posY);
    // A row may connect to a higher number, so links wait for this second pass. Dots are found by
    // the row's id, which has to equal their item index.
    for (int id = 1; id <= count; ++id) {
        const auto* row = findConfig<CityBoundConfig>(id);
        LinkedDot* dot = getDotByItemIndex(id);
        if (!row || !dot)
            continue;
        dot->setEdgePoint(row->edgePoint > 0);
        // Publishing fills unused city columns with 0, which names no city.
        for (const int cityId : row->cityID)
            dot->addCity(cityId > 0 ? getCityById(cityId) : nullptr);
        for (const int number : row->connect)
            dot->addDot(getDotByItemIndex(number)); // the other's row has the way back
    }
}

CountryWarEditMapDot* CountryWarEditMap::addDot(int x, int y)
{
    return appendDot<CountryWarEditMapDot>(mapPoint(x, y));
}

void CountryWarEditMap::removeDot(EditorDot* dot)
{
    // The dot leaves the list and the others' links before it is discarded, so that none of them
    // keeps a pointer to it.
    if (std::erase(dots, dot) == 0)
        return;
    for (LinkedDot* other : dots) // a table may hold links that go one way only
        other->removeConnected(static_cast<LinkedDot*>(dot));
    discardDot(dot);
    renumber(dots);
}

void CountryWarEditMap::publish()
{
    TableText table("BoundID,PosX,PosY,CityID1,CityID2,CityID3,CityID4,CityID5,"
                    "Connect1,Connect2,Connect3,Connect4,Connect5,EdgePoint");
    for (LinkedDot* dot : dots) {
        std::vector<int> row { dot->getItemIndex(), dot->getX(), dot->getY() };
        // Links start at column 8, after the number, two coordinates and five cities. A dot with
        // two cities has 5 values, and the resize adds three zeros, so that its links don't slip
        // into the city columns.
        const size_t firstLink = row.size() + CountryWarEditMapDot::kMaxCities;
        for (const int cityId : dot->getCityIds())
            row.push_back(std::max(cityId, 0));
        row.resize(firstLink);
        for (LinkedDot* link : dot->getLinks())
            row.push_back(link->getItemIndex());
        row.resize(firstLink + LinkedDot::kMaxLinks);
        row.push_back(dot->getEdgePoint());
        table.addRow(row);
    }
    if (table.write("config/cityBound.csv"))
        saveEdgeConfig();
}

std::vector<CountryWarEditMap::CountryWarEditMapEdge> CountryWarEditMap::deriveEdges()
{
    std::vector<CountryWarEditMapEdge> edges;
    // Starts anew, so that hasEdge doesn't find links that are gone.
    edgePairs.clear();
    for (LinkedDot* dot : dots) {
        for (LinkedDot* link : dot->getLinks()) {
            const int first = dot->getItemIndex(), second = link->getItemIndex();
            // Two linked dots usually meet here twice, once from each end. For 3 and 8 both visits
            // give the pair (3, 8), and the second insert fails.
            if (!edgePairs.insert(std::minmax(first, second)).second)
                continue;
            std::vector<int> shared;
            std::ranges::copy_if(
                dot->getCityIds(), std::back_inserter(shared), [&](int id) { return link->hasCity(id); });
            // Dots with cities 4, 6, 9 and 6, 9 share 6 and 9. With a single shared city the
            // second side is -1, and beyond two the rest is cut off.
            shared.resize(2, -1);
            edges.push_back({ first, second, shared[0], shared[1] });
        }
    }
    return edges;
}

void CountryWarEditMap::saveEdgeConfig()
{
    TableText table("EdgeID,PosX1,PosY1,PosX2,PosY2,CityID1,CityID2");
    // Rows hold the positions of both ends instead of dot numbers, so a reader of the edges needs
    // no table of dots.
    for (int id = 1; const CountryWarEditMapEdge& edge : deriveEdges()) {
        const LinkedDot *from = getDotByItemIndex(edge.dot1), *to = getDotByItemIndex(edge.dot2);
        table.addRow({ id++, from->getX(), from->getY(), to->getX(), to->getY(), edge.cityId1, edge.cityId2 });
    }
    table.write("config/cityEdge.csv");
}
