#pragma once

#include "engine/base/Types.h"

#include <filesystem>
#include <optional>
#include <vector>

inline constexpr int kWorldWidth = 12'800;
inline constexpr int kWorldHeight = 9'472;

/// What the tables put on a map; the land has to leave room for it. World units, y up.
struct Geography {
    struct Site {
        engine::Vec2 centre;
        float radius;
    };

    std::vector<Site> cities;
    std::vector<Site> points; // resources and bandits
    std::vector<engine::Vec2> roads; // all of them, as dots a few units apart
    std::optional<engine::Rect> island; // with sea around it
};

Geography readWorld(const std::filesystem::path& tables);
Geography readVersusIsland(const std::filesystem::path& tables);
