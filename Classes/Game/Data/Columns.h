#pragma once

#include "Game/Data/CSVParser.h"

#include <cstdio>
#include <cstdlib>
#include <string>

/// Decimal digits after optional blanks and a sign; what follows them is ignored, and no digits give 0.
inline int toInt(const char* text) { return static_cast<int>(std::strtol(text, nullptr, 10)); }
inline float toFloat(const char* text) { return std::strtof(text, nullptr); }

/// `pattern` with the cell's text in place of its %s.
std::string insertText(const char* pattern, const char* text);

/// One column of a table and the field that it fills. A cell that the row lacks reads as the empty text.
template <class Record> class Column {
public:
    using Reader = void (Record::*)(const char* cell);
    using ElementReader = void (*)(Record& record, int element, const char* cell, int offset);

    /// `offset` is added to every cell: -1 where the file counts from 1 and the game from 0.
    constexpr Column(const char* header, int Record::*field, int offset = 0)
        : header(header)
        , number(field)
        , offset(offset)
    {
    }
    constexpr Column(const char* header, float Record::*field)
        : header(header)
        , real(field)
    {
    }
    /// With a pattern the field holds the pattern filled with the cell, such as "image/hero/%s.png".
    constexpr Column(const char* header, std::string Record::*field, const char* pattern = nullptr)
        : header(header)
        , text(field)
        , pattern(pattern)
    {
    }
    /// For a cell with a form of its own.
    constexpr Column(const char* header, Reader reader)
        : header(header)
        , reader(reader)
    {
    }
    constexpr Column(const char* header, int count, ElementReader element, int offset)
        : header(header)
        , element(element)
        , count(count)
        , offset(offset)
    {
    }

    int getCount() const { return count; }
    std::string headerOf(int index) const
    {
        if (!element)
            return header;
        char name[64];
        std::snprintf(name, sizeof(name), header, index + 1);
        return name;
    }
    void read(Record& record, int index, const char* cell) const
    {
        if (number)
            record.*number = toInt(cell) + offset;
        else if (text)
            record.*text = pattern ? insertText(pattern, cell) : cell;
        else if (real)
            record.*real = toFloat(cell);
        else if (reader)
            (record.*reader)(cell);
        else
            element(record, index, cell, offset);
    }

private:
    const char* header;
    int Record::*number = nullptr;
    float Record::*real = nullptr;
    std::string Record::*text = nullptr;
    Reader reader = nullptr;
    ElementReader element = nullptr;
    const char* pattern = nullptr;
    int count = 1;
    int offset = 0;
};

inline void readCell(int& field, const char* cell, int offset) { field = toInt(cell) + offset; }
inline void readCell(float& field, const char* cell, int) { field = toFloat(cell); }
inline void readCell(std::string& field, const char* cell, int) { field = cell; }

template <class Record, class Value, size_t N> constexpr size_t seriesLength(Value (Record::*)[N]) { return N; }
template <class Record, class Field> Record recordOf(Field Record::*);

/// Numbered columns that fill an array: series<&HeroSellConfig::coin>("Coin%d") reads "Coin1", "Coin2" and so on.
template <auto Field> constexpr auto series(const char* header, int offset = 0)
{
    using Record = decltype(recordOf(Field));
    return Column<Record>(
        header, seriesLength(Field),
        [](Record& record, int element, const char* cell, int offset) {
            readCell((record.*Field)[element], cell, offset);
        },
        offset);
}

/// Fills the fields of a record from its row.
template <class Record, size_t N>
void readColumns(Record& record, const Column<Record> (&columns)[N], CSVParser& csv, int row)
{
    std::vector<int>& places = csv.placesOf(columns);
    if (places.empty())
        for (const Column<Record>& column : columns)
            for (int i = 0; i < column.getCount(); ++i)
                places.push_back(csv.findColumn(column.headerOf(i)));
    const int* place = places.data();
    for (const Column<Record>& column : columns)
        for (int i = 0; i < column.getCount(); ++i)
            column.read(record, i, csv.getDataInt(row, *place++));
}
