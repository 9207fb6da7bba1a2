#pragma once

#include "Game/Data/ConfigManager.h"
#include "Game/Data/WorldMapTables.h"

#include <optional>

// Where the rows of the map's tables lie in the world.

inline engine::Vec2 mapPoint(int x, int y) { return { static_cast<float>(x), static_cast<float>(y) }; }
inline engine::Vec2 placeOf(const CityConfig& city) { return mapPoint(city.worldPosX, city.worldPosY); }
inline engine::Vec2 placeOf(const ResourcePosConfig& point) { return mapPoint(point.posX, point.posY); }
inline engine::Vec2 placeOf(const BanditPosConfig& point) { return mapPoint(point.posX, point.posY); }

/// findPlace<CityConfig>(cityId); nothing for an id without a row.
template <class Row> std::optional<engine::Vec2> findPlace(int id)
{
    const Row* row = findConfig<Row>(id);
    return row ? std::optional(placeOf(*row)) : std::nullopt;
}

/// With a margin on each side.
inline engine::Rect widened(const engine::Rect& view, float margin)
{
    return { view.minX() - margin, view.minY() - margin, view.size.width + 2 * margin, view.size.height + 2 * margin };
}
