#pragma once

#include "Game/Data/CSVParser.h"
#include "Game/Data/ConfigData.h"

#include <algorithm>
#include <vector>

namespace sample {

/// False when the table's file is missing.
bool openTable(CSVParser& csv, EnumConfigGenre genre);

/// The rows of one of the game's tables, read for the server alone: the client's own copies belong to its thread.
template <class Record> std::vector<Record> readTable(EnumConfigGenre genre = Record::kGenre)
{
    CSVParser csv;
    std::vector<Record> records;
    if (!openTable(csv, genre))
        return records;
    csv.buildColCache();
    records.resize(static_cast<size_t>(std::max(0, csv.getRowCount() - 1)));
    for (size_t i = 0; i < records.size(); ++i)
        records[i].parseFromCSV(&csv, static_cast<int>(i) + 1);
    return records;
}

/// Null when no row has this id.
template <class Record> const Record* findRow(const std::vector<Record>& records, int id)
{
    if (id >= 1 && id <= std::ssize(records) && records[static_cast<size_t>(id) - 1].id == id)
        return &records[static_cast<size_t>(id) - 1]; // most tables count from 1
    const auto found
        = std::find_if(records.begin(), records.end(), [id](const Record& record) { return record.id == id; });
    return found == records.end() ? nullptr : &*found;
}

/// A constant of the game, by its row in their table; 0 where that has none, as in the client.
int constant(int row);

} // namespace sample
