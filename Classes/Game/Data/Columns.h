#pragma once

#include "Game/Data/CSVParser.h"

#include <cstdio>
#include <cstdlib>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Decimal digits after optional blanks and a sign; what follows them is ignored, and no digits give 0.
inline int toInt(const char* text) { return static_cast<int>(std::strtol(text, nullptr, 10)); }
inline float toFloat(const char* text) { return std::strtof(text, nullptr); }

/// Towards zero; what does not fit becomes the nearest int, and NaN becomes 0, on every processor.
int truncate(float value);

/// `pattern` with the cell's text in place of its %s.
std::string insertText(const char* pattern, const char* text);

/// The cell with `replacement` in place of each backslash and n.
std::string replaceEscapes(std::string text, std::string_view replacement);
std::vector<std::string> splitCell(const std::string& text, char separator);

/// A text column in which a backslash and n stand for a line break.
struct LineBreaks { };
inline constexpr LineBreaks kLineBreaks;

/// One column of a table and the field that it fills. A cell that the row lacks reads as the empty text.
template <class Record> class Column {
public:
    using ElementReader = void (*)(Record& record, int element, const char* cell, int offset);

    /// `offset` is added to every cell: -1 where the file counts from 1 and the game from 0.
    constexpr Column(const char* header, int Record::* field, int offset = 0)
        : header(header)
        , number(field)
        , offset(offset)
    {
    }
    constexpr Column(const char* header, float Record::* field)
        : header(header)
        , real(field)
    {
    }
    /// With a pattern the field holds the pattern filled with the cell, such as "image/hero/%s.png".
    constexpr Column(const char* header, std::string Record::* field, const char* pattern = nullptr)
        : header(header)
        , text(field)
        , pattern(pattern)
    {
    }
    constexpr Column(const char* header, std::string Record::* field, LineBreaks)
        : header(header)
        , text(field)
        , hasLineBreaks(true)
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
            record.*text = pattern ? insertText(pattern, cell) : hasLineBreaks ? replaceEscapes(cell, "\n") : cell;
        else if (real)
            record.*real = toFloat(cell);
        else
            element(record, index, cell, offset);
    }

private:
    const char* header;
    int Record::* number = nullptr;
    float Record::* real = nullptr;
    std::string Record::* text = nullptr;
    ElementReader element = nullptr;
    const char* pattern = nullptr;
    int count = 1;
    int offset = 0;
    bool hasLineBreaks = false;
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

void readBracketList(std::span<int> values, const char* cell);
void readBarList(std::span<int> values, const char* cell);
void readNumberList(std::span<int> values, const char* cell);

template <auto Field, void (*Read)(std::span<int>, const char*)> constexpr auto listColumn(const char* header)
{
    using Record = decltype(recordOf(Field));
    return Column<Record>(
        header, 1,
        [](Record& record, int, const char* cell, int) { Read({ record.*Field, seriesLength(Field) }, cell); }, 0);
}

/// "[3,5]" with at least two and at most as many numbers as the array has; anything else leaves it 0.
template <auto Field> constexpr auto bracketList(const char* header)
{
    return listColumn<Field, readBracketList>(header);
}
/// "3|5", as many numbers as the array has.
template <auto Field> constexpr auto barList(const char* header) { return listColumn<Field, readBarList>(header); }
/// "[3,5]" up to the first thing that does not fit.
template <auto Field> constexpr auto numberList(const char* header)
{
    return listColumn<Field, readNumberList>(header);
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
