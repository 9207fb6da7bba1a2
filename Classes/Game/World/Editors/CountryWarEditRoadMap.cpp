/*
 * Edits the bends of the roads between cities. Each road has its own ordered list of dots, while
 * the editor's list holds the dots of all roads for numbering. Two clicks on cities pick a road,
 * new dots are appended to it, and refreshRoads redraws the lines from the dots' current
 * positions. Roads that lead through a fort are not loaded as dots; their points are carried along
 * as plain numbers. Publishing turns dots or kept numbers back into rows of fixed width.
 */
#include "Game/World/Editors/CountryWarEditRoadMap.h"

#include "Game/Framework/MessageTips.h"
#include "Game/Framework/UiWidgets.h"
#include "Game/World/CountryManager.h"
#include "Game/World/MapPlaces.h"
#include "engine/draw/DrawNode.h"
#include "engine/widget/Layout.h"
#include "engine/widget/Text.h"

using engine::Vec2;

// Taken from the config's array, so reading, the header and the padding of rows agree on the
// number of points.
static constexpr int kMaxPoints = std::extent_v<decltype(RoadDetailConfig::posX)>;

void CountryWarEditRoadMapDot::onInit()
{
    bind(txtName, "txt_name");
    bindSquare(4);
}

void CountryWarEditRoadMapDot::setSelected(bool value)
{
    // Set before the base call and never reset here, so a dot that was once selected is red
    // afterwards instead of blue.
    wasSelected |= value;
    EditorDot::setSelected(value);
}

engine::Color CountryWarEditRoadMapDot::getSquareColor() const
{
    return isSelected() ? ink::kGreen : wasSelected ? ink::kRed : ink::kBlue;
}

void CountryWarEditRoadMapDot::refresh() { setText(txtName, getItemIndex()); }

// --- Loading ---

void CountryWarEditRoadMap::onLoad()
{
    static constexpr int kRoadZ = 1000;
    // The roads must exist before readConfig, which only adds points to roads that it finds. The
    // line node and the city discs have to be there too, as readConfig ends by drawing the roads.
    for (const RoadConfig* row : allConfigs<RoadConfig>())
        roads.push_back({ row->cityID1, row->cityID2 });
    roadLines = addDrawNode(getMapLayout(), 3, kRoadZ);
    drawCity();
    readConfig();
}

void CountryWarEditRoadMap::onUnload()
{
    roads.clear();
    dots.clear();
    cityDiscs.clear();
    // With a null pointer refreshRoads returns at once, so switching modes after unloading does
    // not touch the old node.
    roadLines = nullptr;
}

void CountryWarEditRoadMap::drawCity()
{
    for (const City* city : CountryManager::getInstance()->getCities()) {
        engine::DrawNode* disc = addDrawNode(getMapLayout(), 2);
        disc->setPosition(city->getPosition());
        disc->setTag(city->id);
        cityDiscs.emplace(city->id, disc);
        paintCity(city->id, ink::kRed);

        engine::Layout* area = engine::Layout::create();
        area->setContentSize({ 80, 80 });
        area->setPosition(city->getPosition() - Vec2 { 20, 20 });
        area->setColor(ink::kBlack);
        area->setClickCallback([this, cityId = city->id](engine::Widget*) { selectCity(cityId); });
        getMapLayout()->addChild(area, kLabelZ);
        addCaption(getMapLayout(), std::to_string(city->id), 3, city->getPosition());
    }
}

void CountryWarEditRoadMap::readConfig()
{
    for (const RoadDetailConfig* row : allConfigs<RoadDetailConfig>()) {
        if (getFortBetweenCity(row->cityID1, row->cityID2) <= 0) {
            // The first point with a 0 in either coordinate ends the list: x values 120, 300, 0
            // with y values 80, 90, 0 give two dots.
            for (int i = 0; i < kMaxPoints && row->posX[i] != 0 && row->posY[i] != 0; ++i)
                addDot(row->cityID1, row->cityID2, row->posX[i], row->posY[i]);
        } else if (CountryWarEditRoad* road = getTargetRoad(row->cityID1, row->cityID2)) {
            // All columns are copied, zeros included, so publish can write the row back as it was.
            for (int i = 0; i < kMaxPoints; ++i)
                road->keptPoints.insert(road->keptPoints.end(), { row->posX[i], row->posY[i] });
        }
    }
    refreshRoads();
}

// --- Roads ---

int CountryWarEditRoadMap::getFortBetweenCity(int a, int b)
{
    // Looks for a third city whose first two roads lead to a and b. Sorting both pairs makes the
    // direction irrelevant: if city 12 has roads to 3 and 7, both (3, 7) and (7, 3) give 12. The
    // result is -1 if there is none, so callers test for more than 0.
    for (const City* city : CountryManager::getInstance()->getCities()) {
        if (city->id == a || city->id == b || city->roadCount < 2)
            continue;
        const City *first = city->roads[0]->getOtherCity(city), *second = city->roads[1]->getOtherCity(city);
        if (first && second && std::minmax(first->id, second->id) == std::minmax(a, b))
            return city->id;
    }
    return -1;
}

CountryWarEditRoad* CountryWarEditRoadMap::getTargetRoad(int a, int b)
{
    // The result points into the vector, so it is valid only until roads grows or is cleared.
    const auto found = std::ranges::find_if(roads, [&](const CountryWarEditRoad& road) { return road.joins(a, b); });
    return found == roads.end() ? nullptr : &*found;
}

void CountryWarEditRoadMap::refreshRoads()
{
    if (!roadLines)
        return;
    roadLines->clear();
    for (const CountryWarEditRoad& road : roads) {
        const engine::Node *from = getCityDrawNode(road.cityID1), *to = getCityDrawNode(road.cityID2);
        if (!from || !to)
            continue;
        if (showsStraightRoads())
            roadLines->drawLine(from->getPosition(), to->getPosition(), ink::kRed);
        if (road.dots.empty() || getFortBetweenCity(road.cityID1, road.cityID2) > 0)
            continue;
        // The path runs from city to city through the dots in the order in which they were added;
        // two dots make four points and three pieces.
        std::vector<Vec2> points { from->getPosition() };
        for (const Dot* dot : road.dots)
            points.push_back(dot->getPosition());
        points.push_back(to->getPosition());
        drawPath(roadLines, points, ink::kBlue);
    }
}

void CountryWarEditRoadMap::setDragMode(bool value)
{
    dragMode = value;
    refreshRoads(); // a drag leaves the lines behind
}

void CountryWarEditRoadMap::showStraightRoads(bool value)
{
    moveMode = value;
    refreshRoads();
}

// --- Picking two cities ---

engine::DrawNode* CountryWarEditRoadMap::getCityDrawNode(int cityId) const
{
    const auto found = cityDiscs.find(cityId);
    return found == cityDiscs.end() ? nullptr : found->second;
}

void CountryWarEditRoadMap::paintCity(int cityId, engine::Color color) const
{
    // An id without a disc, such as the -1 of an empty pick, is passed over; dropPickedCities
    // relies on this.
    if (engine::DrawNode* disc = getCityDrawNode(cityId)) {
        disc->clear();
        disc->fillCircle({}, kCityReach, color);
    }
}

void CountryWarEditRoadMap::dropPickedCities()
{
    // The exchange empties the pick and hands its former id to the painter in one go.
    paintCity(std::exchange(firstCityId, -1), ink::kRed);
    paintCity(std::exchange(secondCityId, -1), ink::kRed);
}

void CountryWarEditRoadMap::selectCity(int cityId)
{
    // A complete pair is dropped before the click counts, so a third city begins a new pick.
    // Clicking 5, 8 and then 9 picks road 5 to 8, and afterwards leaves 9 as the first city. If
    // the second city makes no valid road, both picks are dropped.
    if (secondCityId != -1)
        dropPickedCities();
    if (firstCityId == -1 || firstCityId == cityId)
        firstCityId = cityId;
    else if (isValidRoad(firstCityId, cityId))
        secondCityId = cityId;
    else
        return dropPickedCities();
    // The colour follows the number of accepted clicks, not the role of the city, so clicking the
    // first city again changes its colour.
    paintCity(cityId, cityClicks++ % 2 == 0 ? ink::kBlack : ink::kBlue);
}

// --- Dots ---

CountryWarEditRoadMapDot* CountryWarEditRoadMap::addDot(int cityId1, int cityId2, int x, int y)
{
    // Checked before anything is created, so an unknown road leaves no stray dot on the map.
    CountryWarEditRoad* road = getTargetRoad(cityId1, cityId2);
    if (!road)
        return nullptr;
    Dot* dot = dots.emplace_back(createDot<Dot>(mapPoint(x, y)));
    // The dot is already in the list, so numbers start at 1.
    dot->setItemIndex(static_cast<int>(dots.size()));
    dot->refresh();
    return road->dots.emplace_back(dot);
}

CountryWarEditRoadMapDot* CountryWarEditRoadMap::addDot(int x, int y)
{
    // Uses the picked pair as it is; while a pick is still missing its id is -1.
    Dot* dot = addDot(firstCityId, secondCityId, x, y);
    if (dot)
        refreshRoads();
    else
        showMessageWarn("pls select a road!");
    return dot;
}

void CountryWarEditRoadMap::setSelectedDot(EditorDot* dot)
{
    if (selectedDot)
        selectedDot->setSelected(false); // also when it is the same
    selectedDot = dot;
}

void CountryWarEditRoadMap::removeDot(EditorDot* dot)
{
    if (std::erase(dots, dot) == 0)
        return;
    // The dot has to leave its road before the redraw, which reads the position of each dot, and
    // before it is discarded.
    for (CountryWarEditRoad& road : roads)
        std::erase(road.dots, dot);
    refreshRoads();
    discardDot(dot);
    renumber(dots);
}

// --- The files ---

static TableText roadTable()
{
    std::string header = "RoadID,CityID1,CityID2";
    // For two points this would add PosX1, PosY1, PosX2 and PosY2, the same x and y order in which
    // addRoad receives its numbers.
    for (int point = 1; point <= kMaxPoints; ++point)
        header += ",PosX" + std::to_string(point) + ",PosY" + std::to_string(point);
    return TableText(header, ",\n");
}

static void addRoad(TableText& table, int id, int cityId1, int cityId2, std::vector<int> points)
{
    // Pads with zeros, or cuts what exceeds the columns. With room for three points, a single dot
    // at 120, 80 becomes 120, 80, 0, 0, 0, 0. The vector is a copy, so a road's kept points are
    // not altered.
    points.resize(2 * kMaxPoints);
    points.insert(points.begin(), { id, cityId1, cityId2 });
    table.addRow(points);
}

void CountryWarEditRoadMap::publish()
{
    TableText table = roadTable();
    for (int id = 1; const CountryWarEditRoad& road : roads) {
        std::vector<int> points;
        for (const Dot* dot : road.dots)
            points.insert(points.end(), { dot->getX(), dot->getY() });
        // Dots win over kept numbers: a fort's road is written back unchanged until someone adds a
        // dot to it.
        addRoad(table, id++, road.cityID1, road.cityID2, points.empty() ? road.keptPoints : points);
    }
    table.write("config/roaddetail.csv");
}

void CountryWarEditRoadMap::generateRoadDetail()
{
    TableText table = roadTable();
    for (int id = 1; const RoadConfig* road : allConfigs<RoadConfig>()) {
        // Gives each road one point halfway, with fractions cut off: 100, 40 and 301, 60 make 200,
        // 50. If a city has no place the point is 0, 0, which readConfig takes for the end of the
        // list. The result goes to a file of its own and leaves the edited roads untouched.
        const auto from = findPlace<CityConfig>(road->cityID1), to = findPlace<CityConfig>(road->cityID2);
        const Vec2 middle = from && to ? (*from + *to) * 0.5f : Vec2();
        addRoad(table, id++, road->cityID1, road->cityID2, { static_cast<int>(middle.x), static_cast<int>(middle.y) });
    }
    table.write("config/roaddetail2.csv");
}
