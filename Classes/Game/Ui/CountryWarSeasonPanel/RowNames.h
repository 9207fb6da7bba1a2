#pragma once

#include "Game/Data/ConfigManager.h"

/// The name in a table's row; empty where there is no such row, as for a player without a post.
template <class Config> std::string nameOfRow(int id)
{
    const auto* row = findConfig<Config>(id);
    return row ? row->name : "";
}
