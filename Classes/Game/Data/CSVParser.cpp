/*
 * Reads tables from comma-separated text or from a binary form and writes both. All cell texts lie
 * one after another in a single string, each ended by a zero byte; cells holds their offsets, and
 * a row knows its first cell and its count. Loaders add a row and then its cells, in that order.
 * Row 0 holds the headers, and buildColCache has to run after loading before findColumn can find
 * anything. Pointers handed out lead into the shared string and stop being valid when more cells
 * are added.
 */
#include "Game/Data/CSVParser.h"

#include "engine/file/Files.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <optional>

namespace {

/// Takes the next line; what follows its last carriage return goes with it.
std::string_view _getline(std::string_view& stream)
{
    const size_t end = stream.find('\n');
    std::string_view line = stream.substr(0, end);
    // The last line may lack a line break; the whole rest is then taken, as a prefix longer than
    // the view is not allowed.
    stream.remove_prefix(end == std::string_view::npos ? stream.size() : end + 1);
    return line.substr(0, line.rfind('\r'));
}

void _replace(std::string& text, std::string_view pattern, std::string_view replacement)
{
    // The search goes on behind the inserted text. Otherwise turning one quote into two would find
    // its own result again and never end.
    for (size_t at = text.find(pattern); at != std::string::npos; at = text.find(pattern, at + replacement.size()))
        text.replace(at, pattern.size(), replacement);
}

/// Line breaks, indents and tabs that the file can only name.
void transfld(std::string& line)
{
    _replace(line, "<br>", "\n");
    _replace(line, "<p>", "    ");
    _replace(line, "<t>", "\t");
}

void putNumber(std::string& bytes, size_t value)
{
    // Four bytes, the lowest first, whatever the machine's own order: 258 is written as 2, 1, 0,
    // 0. takeCount reads them back the same way.
    for (int shift = 0; shift < 32; shift += 8)
        bytes += static_cast<char>(value >> shift);
}

void writeOrSay(const char* path, std::string_view content)
{
    if (!engine::files::write(path, content))
        std::printf("open file failed : %s\n", path);
}

/// A count or a length; nothing when the bytes end or fewer than `unit` bytes are left for each counted thing.
std::optional<size_t> takeCount(std::string_view& bytes, size_t unit)
{
    if (bytes.size() < 4)
        return std::nullopt;
    size_t value = 0;
    // Without the cast, bytes from 128 up could be negative and spoil the higher bits.
    for (int i = 3; i >= 0; --i)
        value = value << 8 | static_cast<unsigned char>(bytes[i]);
    bytes.remove_prefix(4);
    // Stops a damaged count before the caller loops over it: with 40 bytes left and a unit of 4,
    // more than 10 is refused. Dividing instead of multiplying can't overflow.
    if (value > bytes.size() / unit)
        return std::nullopt;
    return value;
}

} // namespace

// strchr also finds the closing zero, so c is checked first to keep 0 from counting as contained.
bool isTextHasChar(const char* text, char c) { return c && std::strchr(text, c); }

bool CSVParser::openFile(const char* path)
{
    const std::string file = engine::files::read(path);
    if (file.empty())
        return false;
    // Rows are added to what is already loaded. The extra eighth leaves room for the zero bytes
    // after the cells.
    texts.reserve(texts.size() + file.size() + file.size() / 8);
    // Lives outside the loop body because line may point into it until split is done.
    std::string marked;
    for (std::string_view rest = file; !rest.empty();) {
        std::string_view line = _getline(rest);
        if (line.empty())
            continue;
        if (line.find('<') != std::string_view::npos) {
            marked = line;
            // Done after the lines are cut, so a line break put in here stays within its cell.
            transfld(marked);
            line = marked;
        }
        split(line);
    }
    return true;
}

void CSVParser::split(std::string_view line)
{
    addRow();
    size_t index = 0;
    // Both helpers return the place of the separator or the end of the line. For "a," the first
    // cell ends at 1, the next starts at 2 and is empty, and the loop stops: two cells.
    do
        index = index < line.size() && line[index] == '"' ? advquoted(line, index + 1) : advplain(line, index);
    while (index++ < line.size()); // ended by a separator: one more cell follows
}

size_t CSVParser::advquoted(std::string_view line, size_t index)
{
    std::string cell;
    while (index < line.size()) {
        if (line[index] == '"') {
            // A quote followed by another stands for one quote in the text; a single one closes
            // the cell. Without a closing quote the cell runs to the end of the line.
            if (index + 1 == line.size() || line[index + 1] != '"')
                break;
            ++index;
        }
        cell += line[index++];
    }
    // What stands between the closing quote and the separator belongs to the cell too.
    const size_t tail = std::min(index + 1, line.size());
    // Searching from behind the closing quote skips separators inside the quotes. The limit on
    // tail keeps substr within the line when the closing quote is missing.
    const size_t end = std::min(line.find(separator, tail), line.size());
    addCell(cell.append(line.substr(tail, end - tail)));
    return end;
}

size_t CSVParser::advplain(std::string_view line, size_t index)
{
    const size_t end = std::min(line.find(separator, index), line.size());
    addCell(line.substr(index, end - index));
    return end;
}

void CSVParser::addCell(std::string_view text)
{
    // An offset and not a pointer, since the string may move as it grows. It must be taken before
    // the text is appended.
    cells.push_back(texts.size());
    texts.append(text).push_back('\0');
    ++rows.back().cellCount;
}

void CSVParser::buildColCache()
{
    // Column places depend on the headers, so what placesOf has stored is dropped together with
    // the cache.
    columnCache.clear();
    places.clear();
    if (rows.empty())
        return;
    for (size_t i = 0; i < rows[0].cellCount; ++i)
        columnCache.emplace(getDataInt(0, static_cast<unsigned>(i)), static_cast<int>(i)); // the first of two stays
}

const char* CSVParser::getDataInt(unsigned row, unsigned column) const
{
    // Rows may be shorter than the header; a missing cell reads as empty text, never as null.
    if (row >= rows.size() || column >= rows[row].cellCount)
        return "";
    return texts.data() + cells[rows[row].firstCell + column];
}

const char* CSVParser::getData(unsigned row, const char* column, const char* defaultText) const
{
    if (row >= rows.size())
        return "";
    if (const auto found = columnCache.find(std::string_view(column)); found != columnCache.end())
        return getDataInt(row, static_cast<unsigned>(found->second));
    // The slower way for headers that aren't in the cache, so reading works before buildColCache
    // too. The default is for an unknown column; a row out of range gives empty text instead.
    for (unsigned i = 0; i < rows[row].cellCount; ++i)
        if (std::strcmp(getDataInt(0, i), column) == 0)
            return getDataInt(row, i);
    return defaultText ? defaultText : "";
}

int CSVParser::findColsData(int column, const char* value) const
{
    // Starts with the header row. A row too short for the column reads as empty text, so a search
    // for "" can stop there.
    for (size_t row = 0; row < rows.size(); ++row)
        if (std::strcmp(getDataInt(static_cast<unsigned>(row), static_cast<unsigned>(column)), value) == 0)
            return static_cast<int>(row);
    return -1;
}

int CSVParser::findColumn(const std::string& header) const
{
    // Asks the cache alone, without the slower search of getData.
    const auto found = columnCache.find(header);
    return found == columnCache.end() ? -1 : found->second;
}

std::vector<int>& CSVParser::placesOf(const void* columnList)
{
    // Lists are told apart by address, not content, so a caller must pass the same list object
    // each time to get its stored places back.
    for (auto& [list, found] : places)
        if (list == columnList)
            return found;
    return places.emplace_back(columnList, std::vector<int>()).second;
}

void CSVParser::save(const char* path) const
{
    if (rows.empty())
        return;
    std::string content;
    for (unsigned row = 0; row < rows.size(); ++row) {
        for (unsigned column = 0; column < rows[row].cellCount; ++column) {
            std::string cell = getDataInt(row, column);
            // Undoes transfld for breaks and tabs, as a real line break would split the row on
            // reading. Indents stay four spaces.
            _replace(cell, "\n", "<br>");
            _replace(cell, "\t", "<t>");
            if (cell.find_first_of(",\"") != std::string::npos) {
                // Inner quotes are doubled before the outer ones are added, or those would be
                // doubled too: a"b becomes "a""b".
                _replace(cell, "\"", "\"\"");
                cell = '"' + cell + '"';
            }
            if (column)
                content += separator;
            content += cell;
        }
        content += '\n';
    }
    writeOrSay(path, content);
}

void CSVParser::saveAsPCDFile(const char* path) const
{
    if (rows.empty())
        return;
    std::string bytes;
    // The layout is the number of rows, then for each row its number of cells, then for each cell
    // its length and bytes. Lengths make quotes and escapes needless.
    putNumber(bytes, rows.size());
    for (unsigned row = 0; row < rows.size(); ++row) {
        putNumber(bytes, rows[row].cellCount);
        for (unsigned column = 0; column < rows[row].cellCount; ++column) {
            const std::string_view cell = getDataInt(row, column);
            putNumber(bytes, cell.size());
            bytes += cell;
        }
    }
    writeOrSay(path, bytes);
}

bool CSVParser::openPCDFile(const char* path)
{
    const std::string bytes = engine::files::read(path);
    if (bytes.empty()) {
        std::printf("open file failed : %s\n", path);
        return false;
    }
    std::string_view rest = bytes;
    // A row takes at least the 4 bytes of its cell count, and a cell the 4 of its length, hence
    // the units here and below.
    const std::optional<size_t> rowCount = takeCount(rest, 4);
    if (!rowCount)
        return false;
    for (size_t row = 0; row < *rowCount; ++row) {
        const std::optional<size_t> cellCount = takeCount(rest, 4);
        if (!cellCount)
            return false;
        addRow();
        for (size_t cell = 0; cell < *cellCount; ++cell) {
            const std::optional<size_t> length = takeCount(rest, 1);
            // Rows and cells read up to this point stay in the table when false is returned.
            if (!length)
                return false;
            // takeCount has made sure that this many bytes are left, so the cell is complete and
            // the prefix can be removed.
            addCell(rest.substr(0, *length));
            rest.remove_prefix(*length);
        }
    }
    return true;
}
