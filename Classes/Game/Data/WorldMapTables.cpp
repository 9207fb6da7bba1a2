/*
 * Loads the world map from CSV rows: cities, the roads, bounds and edges between them, slots, and
 * the resource and bandit points with their types. Most parsers only run readColumns() over a
 * column table. Three do more afterwards: cities limit their stars, roads collect a list of way
 * points of varying length, and slots make an id from two columns. The records are tied together
 * by city ids, which are not checked here. The versus map's city and road classes inherit these
 * parsers, so a change here reaches that mode too.
 */
#include "Game/Data/WorldMapTables.h"

#include "Game/Data/Columns.h"
#include "Game/Data/ConfigManager.h"

#include <algorithm>

// The versus map's classes are not in this list; they are registered in the source file of the
// versus tables.
static const ConfigClasses<CityConfig, RoadConfig, RoadDetailConfig, SlotConfig, CityBoundConfig, CityEdgeConfig,
    ResourcePosConfig, ResourceTypeConfig, BanditPosConfig, BanditTypeConfig>
    kRegistered;

// numberList() fills campRate and campDefence from one column each, with no numbered column names.
// CityType is shifted by -1, as it is in kSlotColumns, so the types of the two records can be
// compared.
static constexpr Column<CityConfig> kCityColumns[] = {
    { "CityID", &CityConfig::id },
    { "CityType", &CityConfig::cityType, -1 },
    { "Name", &CityConfig::name },
    { "Area", &CityConfig::area },
    { "Belong", &CityConfig::belong },
    { "Camp", &CityConfig::camp },
    numberList<&CityConfig::campRate>("CampRate"),
    numberList<&CityConfig::campDefence>("CampDefence"),
    { "Evolution", &CityConfig::evolution },
    { "WorldPosX", &CityConfig::worldPosX },
    { "WorldPosY", &CityConfig::worldPosY },
    { "Consume", &CityConfig::consume },
    { "isslip", &CityConfig::isslip },
    { "AwardType", &CityConfig::awardType },
    { "AwardParam", &CityConfig::awardParam },
    { "AwardCount", &CityConfig::awardCount },
    { "Exploit", &CityConfig::exploit },
    { "AwardStar", &CityConfig::awardStar },
};

void CityConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kCityColumns, *csv, row);
    // Caps the stars at 5: a 7 in the table becomes 5, a 3 stays 3. There is no lower bound, so 0
    // or a negative number passes through. It has to follow readColumns(), which would otherwise
    // write over it.
    awardStar = std::min(awardStar, 5);
}

// The way points are left out of this table because their number varies from road to road;
// parseFromCSV() reads them by hand.
static constexpr Column<RoadConfig> kRoadColumns[] = {
    { "RoadID", &RoadConfig::id },
    { "CityID1", &RoadConfig::cityID1 },
    { "CityID2", &RoadConfig::cityID2 },
    { "FortID", &RoadConfig::fortID },
    { "ConsumeTime", &RoadConfig::consumeTime },
    numberList<&RoadConfig::campRate>("CampRate"),
    { "CityN1", &RoadConfig::cityN1 },
    { "CityN2", &RoadConfig::cityN2 },
};

// Appends to wayPoints without emptying it first, so it expects a fresh record. Parsing a second
// row into the same object would join the points of both roads.
void RoadConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kRoadColumns, *csv, row);
    // Up to ten points, from PosX1 and PosY1 to PosX10 and PosY10, kept in the order of the
    // columns.
    for (int i = 1; i <= 10; ++i) {
        const int x = toInt(csv->getData(row, ("PosX" + std::to_string(i)).c_str()));
        const int y = toInt(csv->getData(row, ("PosY" + std::to_string(i)).c_str()));
        // Both must be 0 to end the list, so a point such as 0, 35 is kept. A point at exactly 0,
        // 0 can't be part of a road, and points after it are not read. The return leaves the whole
        // function, so a step added after the loop would be skipped for roads with fewer than ten
        // points.
        if (x == 0 && y == 0)
            return; // a road with fewer points
        wayPoints.push_back({ static_cast<float>(x), static_cast<float>(y) });
    }
}

// Reads position columns named like those of RoadConfig, but into arrays of fixed length and
// without a stop at 0, 0. Whoever uses posX and posY has to tell the used places from the unused
// ones.
static constexpr Column<RoadDetailConfig> kRoadDetailColumns[] = {
    { "RoadID", &RoadDetailConfig::id },
    { "CityID1", &RoadDetailConfig::cityID1 },
    { "CityID2", &RoadDetailConfig::cityID2 },
    series<&RoadDetailConfig::posX>("PosX%d"),
    series<&RoadDetailConfig::posY>("PosY%d"),
};

void RoadDetailConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kRoadDetailColumns, *csv, row); }

static constexpr Column<SlotConfig> kSlotColumns[] = {
    { "CityType", &SlotConfig::cityType, -1 },
    { "SlotID", &SlotConfig::slotID },
    { "SlotName", &SlotConfig::slotName },
    { "SlotType", &SlotConfig::slotType },
};

void SlotConfig::parseFromCSV(CSVParser* csv, int row)
{
    readColumns(*this, kSlotColumns, *csv, row);
    // Made as in DuplicateConfig, with the stored cityType, already shifted by -1, in the lower
    // four digits. Type 3 in the table and slot 7 give 2 + 70,000 = 70002. Before readColumns()
    // both parts would still be unset.
    id = cityType + slotID * 10'000;
}

// cityID and connect are spread over numbered columns, while the bound has a single position, PosX
// and PosY without a number.
static constexpr Column<CityBoundConfig> kCityBoundColumns[] = {
    { "BoundID", &CityBoundConfig::id },
    series<&CityBoundConfig::cityID>("CityID%d"),
    series<&CityBoundConfig::connect>("Connect%d"),
    { "PosX", &CityBoundConfig::posX },
    { "PosY", &CityBoundConfig::posY },
    { "EdgePoint", &CityBoundConfig::edgePoint },
};

void CityBoundConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kCityBoundColumns, *csv, row); }

// Here the numbers are part of four separate fields, the two ends of the edge, and not of a series
// as in kRoadDetailColumns.
static constexpr Column<CityEdgeConfig> kCityEdgeColumns[] = {
    { "EdgeID", &CityEdgeConfig::id },
    { "PosX1", &CityEdgeConfig::posX1 },
    { "PosY1", &CityEdgeConfig::posY1 },
    { "PosX2", &CityEdgeConfig::posX2 },
    { "PosY2", &CityEdgeConfig::posY2 },
    { "CityID1", &CityEdgeConfig::cityID1 },
    { "CityID2", &CityEdgeConfig::cityID2 },
};

void CityEdgeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kCityEdgeColumns, *csv, row); }

// Describes the place alone. What a point yields is in ResourceTypeConfig, and no column here
// names a type, so the pairing of place and type has to come from elsewhere.
static constexpr Column<ResourcePosConfig> kResourcePosColumns[] = {
    { "PointID", &ResourcePosConfig::id },
    { "Name", &ResourcePosConfig::name },
    { "CityID", &ResourcePosConfig::cityID },
    { "MoveTime", &ResourcePosConfig::moveTime },
    { "PosX", &ResourcePosConfig::posX },
    { "PosY", &ResourcePosConfig::posY },
};

void ResourcePosConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kResourcePosColumns, *csv, row); }

// Icon has no pattern, so the field holds just what the cell says, without a folder or ending
// added.
static constexpr Column<ResourceTypeConfig> kResourceTypeColumns[] = {
    { "Type", &ResourceTypeConfig::id },
    { "Name", &ResourceTypeConfig::name },
    { "Level", &ResourceTypeConfig::level },
    { "ProduceType", &ResourceTypeConfig::produceType },
    { "ProduceParam", &ResourceTypeConfig::produceParam },
    { "ProduceCount", &ResourceTypeConfig::produceCount },
    { "CollectSpeed", &ResourceTypeConfig::collectSpeed },
    { "ContinueTime", &ResourceTypeConfig::continueTime },
    { "Icon", &ResourceTypeConfig::icon },
};

void ResourceTypeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kResourceTypeColumns, *csv, row); }

// Split like the resources: the place is here and the bandits' strength and award are in
// BanditTypeConfig, again with no type column to join them.
static constexpr Column<BanditPosConfig> kBanditPosColumns[] = {
    { "PointID", &BanditPosConfig::id },
    { "Name", &BanditPosConfig::name },
    { "CityID", &BanditPosConfig::cityID },
    { "PosX", &BanditPosConfig::posX },
    { "PosY", &BanditPosConfig::posY },
};

void BanditPosConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kBanditPosColumns, *csv, row); }

// Genre is shifted by -1 and so counts from 0, while Type, the id, is taken as it stands.
static constexpr Column<BanditTypeConfig> kBanditTypeColumns[] = {
    { "Type", &BanditTypeConfig::id },
    { "Name", &BanditTypeConfig::name },
    { "Genre", &BanditTypeConfig::genre, -1 },
    { "Level", &BanditTypeConfig::level },
    { "AwardType", &BanditTypeConfig::awardType },
    { "AwardParam", &BanditTypeConfig::awardParam },
    { "AwardCount", &BanditTypeConfig::awardCount },
    { "ArmyCount", &BanditTypeConfig::armyCount },
    { "ContinueTime", &BanditTypeConfig::continueTime },
    { "Icon", &BanditTypeConfig::icon },
};

void BanditTypeConfig::parseFromCSV(CSVParser* csv, int row) { readColumns(*this, kBanditTypeColumns, *csv, row); }
