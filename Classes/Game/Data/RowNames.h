#pragma once

#include "Game/Data/ConfigManager.h"

/// Empty when the table has no such row.
template <class Record> std::string nameOfRow(int id)
{
    const Record* row = findConfig<Record>(id);
    return row ? row->name : "";
}
