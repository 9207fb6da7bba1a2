#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

/// A configuration table as rows of text cells. Row 0 is the header row; empty lines make no row.
class CSVParser {
public:
    bool openFile(const char* path);
    void buildColCache();

    /// The cell of `row` under the header `column`; the empty text when there is none.
    /// The texts of all lookups live until the parser reads another file.
    const char* getData(unsigned row, const char* column, const char* defaultText = nullptr) const;
    const char* getDataInt(unsigned row, unsigned column) const;
    /// The first row, the header included, whose cell in `column` is `value`; -1 without one.
    int findColsData(int column, const char* value) const;
    int getRowCount() const { return static_cast<int>(rows.size()); }
    /// -1 for a header that the table lacks.
    int findColumn(const std::string& header) const;

    void save(const char* path) const;
    /// The PCD format: counts and lengths as 32-bit little-endian numbers, then the bytes of each cell.
    void saveAsPCDFile(const char* path) const;
    bool openPCDFile(const char* path);

    /// The places of a column list in this file, kept by the list's address; empty until they are looked up.
    std::vector<int>& placesOf(const void* columnList);

private:
    struct Row {
        size_t firstCell;
        size_t cellCount;
    };

    void split(std::string_view line);
    size_t advquoted(std::string_view line, size_t index);
    size_t advplain(std::string_view line, size_t index);
    void addRow() { rows.push_back({ cells.size(), 0 }); }
    void addCell(std::string_view text);

    std::string texts; // every cell, each with its terminator
    std::vector<size_t> cells; // where a cell starts in `texts`
    std::vector<Row> rows;
    char separator = ',';
    std::map<std::string, int, std::less<>> columnCache;
    std::vector<std::pair<const void*, std::vector<int>>> places;
};

bool isTextHasChar(const char* text, char c);
