#pragma once

#include <string>

class CSVParser;

/// The number of a configuration table, which its record's class names: HeroConfig::kGenre.
enum EnumConfigGenre : int;

/// One record of a configuration table. A field bears the name of its column, with a small first letter.
/// Records die at the next reload of the tables (bus message 9): keep ids, not pointers.
class ConfigData {
public:
    virtual ~ConfigData() = default;
    virtual void parseFromCSV(CSVParser* csv, int row) = 0;

    int id = 0; // a table with two key columns has first key + second key * 10000
    int row = 0; // the first data row is 1
    const std::string* charId = nullptr; // one of the record's own texts, when the table is also searched by name
};
