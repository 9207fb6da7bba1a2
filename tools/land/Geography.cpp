/*
 * Turns the game's tables into the places that the land must leave free: cities, resource and
 * bandit points, roads as rows of dots, and for the versus map the island's bounds. Both readers
 * share one path for cities and roads, where the cities come first because roads begin and end at
 * their centres. A missing column or an unknown city throws from at().
 */
#include "Geography.h"

#include "Game/World/Spline.h"

#include <algorithm>
#include <fstream>
#include <map>
#include <sstream>

using engine::Vec2;
namespace fs = std::filesystem;

namespace {

/// The numbers of a row by their columns. Quoted lists stand last in these tables, and are not needed.
using Row = std::map<std::string, int>;

// Names and cells are walked in step, and the shorter of the two ends the row. A cell that is no
// number becomes 0.
std::vector<Row> readTable(const fs::path& path)
{
    std::ifstream file(path);
    std::string header;
    std::getline(file, header);
    std::vector<Row> rows;
    for (std::string line; std::getline(file, line);) {
        std::istringstream names(header), cells(line);
        Row& row = rows.emplace_back();
        for (std::string name, cell; std::getline(names, name, ',') && std::getline(cells, cell, ',');)
            row[name] = std::atoi(cell.c_str());
    }
    return rows;
}

// With "Pos" and "3" it reads PosX3 and PosY3.
Vec2 pointOf(const Row& row, const std::string& prefix, const std::string& number = "")
{
    return { static_cast<float>(row.at(prefix + "X" + number)), static_cast<float>(row.at(prefix + "Y" + number)) };
}

void addRoad(const Spline& curve, std::vector<Vec2>& dots)
{
    static constexpr float kDotDistance = 4;
    const std::vector<Vec2>& points = curve.getPoints();
    for (int span = 0; span + 1 < std::ssize(points); ++span) {
        // A span of 10 units gives 1 + 2 = 3 dots, at 0, 1/3 and 2/3 of the way. The end is left
        // to the next span, and even a span of no length gets one dot.
        const int count = 1 + static_cast<int>(points[span].distance(points[span + 1]) / kDotDistance);
        for (int i = 0; i < count; ++i)
            dots.push_back(curve.interpolate(span, static_cast<float>(i) / static_cast<float>(count)));
    }
}

Geography readNetwork(const fs::path& cityTable, const fs::path& roadTable)
{
    Geography map;
    std::map<int, Vec2> centres;
    for (const Row& city : readTable(cityTable)) {
        const int type = city.at("CityType");
        centres[city.at("CityID")] = pointOf(city, "WorldPos");
        // The radius goes by the type: 280 for 2, 190 for 3, and 150 for the rest.
        map.cities.push_back({ pointOf(city, "WorldPos"), type == 2 ? 280.f : type == 3 ? 190.f : 150.f });
    }
    for (const Row& road : readTable(roadTable)) {
        if (road.at("FortID") > 0)
            continue; // everybody goes by way of the fort
        Spline curve({ centres.at(road.at("CityID1")) });
        // Up to ten points lie between the cities. The first at (0, 0) ends the list, so no road
        // can bend exactly there.
        for (int i = 1; i <= 10 && pointOf(road, "Pos", std::to_string(i)) != Vec2(); ++i)
            curve.addPoint(pointOf(road, "Pos", std::to_string(i)));
        curve.addPoint(centres.at(road.at("CityID2")));
        addRoad(curve, map.roads);
    }
    return map;
}

} // namespace

Geography readWorld(const fs::path& tables)
{
    Geography map = readNetwork(tables / "city.csv", tables / "road.csv");
    for (const char* table : { "resourcepos.csv", "banditpos.csv" })
        for (const Row& point : readTable(tables / table))
            map.points.push_back({ pointOf(point, "Pos"), 45 });
    return map;
}

Geography readVersusIsland(const fs::path& tables)
{
    Geography map = readNetwork(tables / "dungeoncity.csv", tables / "dungeonroad.csv");
    std::vector<Vec2> corners;
    for (const Row& corner : readTable(tables / "dungeonBound.csv"))
        corners.push_back(pointOf(corner, "Pos"));
    // Needs at least one corner. Corners from (100, 50) to (900, 650) give an island at (100, 50)
    // that is 800 wide and 600 high.
    const auto [left, right] = std::ranges::minmax(corners, {}, &Vec2::x);
    const auto [bottom, top] = std::ranges::minmax(corners, {}, &Vec2::y);
    map.island = { left.x, bottom.y, right.x - left.x, top.y - bottom.y };
    return map;
}
