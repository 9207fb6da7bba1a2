/*
 * Finds out which pictures a program needs, how large they are and which sheet or single file each
 * belongs to. Search::run() walks the resources and the code in a fixed order: lists first, then
 * looks, layouts, tables and sources. Lists write straight into the result, while the other
 * readers collect names and sizes in `pictures`. Only when all is read are those names given to
 * sheets, because any reader may still add a sheet or a larger size. A mistake in a list ends the
 * search with an exception that tells the file and line.
 */
#include "Wanted.h"

#include "Name.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <stdexcept>
#include <vector>

namespace fs = std::filesystem;

namespace {

// A file that can't be opened reads as empty text; getTable() relies on this to notice a missing
// table.
std::string readFile(const fs::path& path)
{
    std::ifstream stream(path, std::ios::binary);
    std::ostringstream text;
    text << stream.rdbuf();
    return text.str();
}

// Empty parts are dropped, so several separators in a row count as one. That suits words and
// lines, but not the cells of a table whose columns are counted.
std::vector<std::string> split(const std::string& text, char separator)
{
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, separator);)
        if (!part.empty())
            parts.push_back(part);
    return parts;
}

using Table = std::vector<std::vector<std::string>>; // the first row names the columns
using Descriptions = std::map<std::string, std::string>; // by the picture's name

// One thing that a brace can stand for. If it came from a table, `table` and `row` let fillIn()
// read other columns of the same row. The pointer stays good because `tables` is a std::map, which
// doesn't move its entries.
struct Choice {
    std::string text;
    const Table* table = nullptr;
    size_t row = 0;
};

// Holds what the readers share, for a single run(). The result builds up in `wanted`, and nothing
// is reset in between.
class Search {
public:
    explicit Search(fs::path root)
        : resources(root / "sample/res")
        , code(root / "Classes")
    {
    }
    Wanted run();

private:
    void readLayout(const fs::path& path);
    void readLooks(const fs::path& path);
    void readElement(const pugi::xml_node& xml, const std::vector<std::string>& turns);
    Picture sizeOf(const pugi::xml_node& xml);
    void readList(const fs::path& path);
    void readLine(const std::string& text, const std::string& line, std::map<std::string, Picture>& list);
    void readCode(const fs::path& path);
    void readTable(const fs::path& path);
    void expand(const std::string& name, const std::string& description, Descriptions& into);
    std::vector<Choice> readChoices(const std::string& text);
    const Table& getTable(const std::string& file);

    void want(const std::string& name, Picture size = {});
    // The index alone creates an empty sheet, and leaves one that is already there as it is.
    void wantSheet(const std::string& plist) { wanted.sheets[plist]; }
    std::string findSheet(const std::string& name) const;

    fs::path resources, code;
    Wanted wanted;
    // What layouts, tables and code ask for, with the largest size seen; zero where no size is
    // known.
    std::map<std::string, Picture> pictures;
    std::set<std::string> listed; // what a list gave a place
    std::set<std::string> listedEndings; // the same without folders, as tables name them
    std::map<std::string, Table> tables;
    // These come from "strip" attributes, and run() doesn't look for a sheet for them.
    std::set<std::string> files; // names of single files
    std::map<std::string, std::map<std::string, std::string>> looks; // their attributes
    std::map<std::string, std::string> homes; // the sheets of frames without a folder
    std::map<std::string, std::string> sheetsByName; // in lower case
    // Empty except inside readLayout(), so names from tables and code get no home.
    std::string sheetOfLayout; // the one being read
};

/// The largest size that anybody asks for.
void Search::want(const std::string& name, Picture size)
{
    if (name.find('{') != name.npos)
        return; // a look leaves a part of it to its elements
    // Creates the entry even without a size, so that the picture is at least known. Sizes compare
    // by area: 60x40 is 2400 and beats 50x47 with 2350.
    Picture& known = pictures[name];
    if (size.width * size.height > known.width * known.height)
        known = { size.width, size.height };
    // The first layout that shows such a frame decides, as emplace() doesn't replace.
    if (!sheetOfLayout.empty() && name.find('/') == name.npos)
        homes.emplace(name, sheetOfLayout);
}

// --- Layouts: every attribute that ends in ".png"

std::vector<std::string> turnsOf(const pugi::xml_node& xml, const std::vector<std::string>& outer)
{
    std::vector<std::string> turns;
    for (const std::string& word : split(xml.attribute("times").value(), ' ')) {
        int first = 0, last = 0;
        if (std::sscanf(word.c_str(), "%d..%d", &first, &last) != 2)
            turns.push_back(word);
        else
            for (; first <= last; ++first)
                turns.push_back(std::to_string(first));
    }
    return turns.empty() ? outer : turns;
}

/// An element has the attributes of its look.
void Search::readLooks(const fs::path& path)
{
    pugi::xml_document document;
    if (!document.load_file(path.c_str()))
        return;
    for (const pugi::xml_node look : document.document_element().children()) {
        // Starts with a copy of the look that this one builds on, then its own attributes replace
        // the copied ones. The other look must have been read by then, or there is nothing to
        // copy.
        auto attributes = looks[look.attribute("is").value()];
        for (const pugi::xml_attribute attribute : look.attributes())
            attributes[attribute.name()] = attribute.value();
        looks[look.name()] = std::move(attributes);
    }
}

// The element's own attributes go before those of its look, which is found by "is" or else by the
// tag. "60 40" is a fixed size; one with a percent sign depends on the parent and counts as
// unknown.
Picture Search::sizeOf(const pugi::xml_node& xml)
{
    auto& look = looks[xml.attribute("is").as_string(xml.name())];
    Picture size;
    const std::string text = xml.attribute("size").as_string(look["size"].c_str());
    if (text.find('%') == text.npos)
        std::sscanf(text.c_str(), "%d %d", &size.width, &size.height);
    const std::string slice = xml.attribute("slice").as_string(look["slice"].c_str());
    return slice.empty() || slice == "false" ? size : Picture(); // the middle of a sliced one is stretched anyway
}

// Goes through the words of all attributes and then through the children, handing down the turns.
// The looks have to be complete before, because sizeOf() asks them.
void Search::readElement(const pugi::xml_node& xml, const std::vector<std::string>& outer)
{
    const std::vector<std::string> turns = turnsOf(xml, outer);
    const Picture size = sizeOf(xml);
    for (const pugi::xml_attribute attribute : xml.attributes()) {
        const std::string attributeName = attribute.name();
        std::string value = attribute.value();
        std::replace(value.begin(), value.end(), '|', ' '); // between the pieces of a rich text
        for (std::string word : split(value, ' ')) {
            // The condition serves as the count: one character goes if it is an '@', otherwise
            // none.
            word.erase(0, word.starts_with('@'));
            if (word.ends_with(".plist"))
                wantSheet(word);
            if (!word.ends_with(".png") && !word.ends_with(".png}"))
                continue;
            // Drops what stands before the first colon. Without a colon, npos + 1 wraps to 0 and
            // nothing is erased.
            if (std::string(xml.name()) == "track")
                word.erase(0, word.find(':') + 1);
            // "{icon:a.png}" becomes "a.png": the text after the colon, without the closing brace.
            // Without a colon the brace stays, and want() passes over the name.
            if (const size_t colon = word.find(':'); word.starts_with('{') && colon != std::string::npos)
                word = word.substr(colon + 1, word.size() - colon - 2); // what a look takes unless told otherwise
            if (attributeName == "strip")
                files.insert(word); // its digits are cut out of a file
            const size_t turn = word.find("{}");
            // Only these attributes cover the whole element, so only for them is its size also the
            // picture's.
            const bool fillsElement = attributeName == "image" || attributeName == "pressed"
                || attributeName == "disabled" || attributeName == "fill";
            const Picture own = fillsElement ? size : Picture();
            // With the turns 1 to 3, "star{}.png" asks for star1.png, star2.png and star3.png.
            if (turn == std::string::npos)
                want(word, own);
            else
                for (const std::string& text : turns)
                    want(std::string(word).replace(turn, 2, text), own);
        }
    }
    for (const pugi::xml_node child : xml.children())
        readElement(child, turns);
}

void Search::readLayout(const fs::path& path)
{
    pugi::xml_document document;
    if (!document.load_file(path.c_str()))
        return;
    const std::vector<std::string> sheets = split(document.document_element().attribute("sheets").value(), ' ');
    // Only the first sheet becomes the home of frames without a folder. It has to be set before
    // the elements are read and cleared after them, or names from later files would be given to
    // this sheet.
    sheetOfLayout = sheets.empty() ? std::string() : sheets.front();
    readElement(document.document_element(), {});
    sheetOfLayout.clear();
}

// --- Lists: names with braces, for what the code puts together

const Table& Search::getTable(const std::string& file)
{
    const auto [known, isNew] = tables.try_emplace(file);
    if (isNew)
        for (const std::string& line : split(readFile(resources / "config" / file), '\n')) {
            // A row starts with one empty cell, and each comma outside quotes opens another:
            // `1,"a,b"` has the cells 1 and a,b. Empty cells are kept, so the columns stay in step
            // with the first row. Lines are cut before the quotes are looked at, so a cell can't
            // contain a line break.
            std::vector<std::string>& cells = known->second.emplace_back(1);
            bool isQuoted = false;
            for (const char letter : line) {
                if (letter == '"')
                    isQuoted = !isQuoted;
                else if (letter == ',' && !isQuoted)
                    cells.emplace_back();
                else if (letter != '\r')
                    cells.back() += letter;
            }
        }
    // Past this check there is a first row, which cellOf() takes for granted.
    if (known->second.empty())
        throw std::runtime_error("there is no table " + file);
    return known->second;
}

// A column that doesn't exist is an error, while a row too short to reach it just has an empty
// cell there.
std::string cellOf(const Table& table, size_t row, const std::string& column)
{
    const size_t index = std::ranges::find(table[0], column) - table[0].begin();
    if (index == table[0].size())
        throw std::runtime_error("the table has no column " + column);
    return index < table[row].size() ? table[row][index] : std::string();
}

/// What stands between braces: words, ranges of numbers, columns of tables.
std::vector<Choice> Search::readChoices(const std::string& text)
{
    std::vector<Choice> choices;
    for (const std::string& word : split(text, ',')) {
        int first = 0, last = 0;
        // "hero.csv:Name" is the table hero.csv and its column Name. Row 0 holds the column names,
        // and rows with an empty cell give no choice, so a choice's index can differ from its row.
        if (const size_t colon = word.find(".csv:"); colon != std::string::npos) {
            const Table& table = getTable(word.substr(0, colon + 4));
            for (size_t row = 1; row < table.size(); ++row)
                if (std::string cell = cellOf(table, row, word.substr(colon + 5)); !cell.empty())
                    choices.push_back({ std::move(cell), &table, row });
        } else if (std::sscanf(word.c_str(), "%d..%d", &first, &last) == 2) {
            for (; first <= last; ++first)
                choices.push_back({ std::to_string(first) });
        } else {
            choices.push_back({ word });
        }
    }
    return choices;
}

/// Braces in a description follow the first ones of the name: `{}` is that choice, `{a,b}` has a word for each,
/// `{Name}` is another column of its row, and `{Gender:man,woman}` has a word for each number in that column.
std::string fillIn(std::string description, const Choice& choice, size_t index)
{
    // An opening brace that isn't closed ends the loop and stays in the text, where describe()
    // reports it.
    for (size_t open = 0, close;
        (close = description.find('}', open = description.find('{', open))) != std::string::npos;) {
        std::string inner = description.substr(open + 1, close - open - 1);
        size_t number = index;
        if (const size_t colon = inner.find(':'); colon != std::string::npos && choice.table) {
            // Numbers in tables count from 1: with `{Gender:man,woman}` a 2 becomes index 1,
            // woman.
            number = std::atoi(cellOf(*choice.table, choice.row, inner.substr(0, colon)).c_str()) - 1;
            inner.erase(0, colon + 1);
        }
        const std::vector<std::string> words = split(inner, ',');
        // The index wraps around, so with `{a,b}` the fourth choice, index 3, gets b again.
        const std::string word = words.empty()  ? choice.text
            : choice.table && words.size() == 1 ? cellOf(*choice.table, choice.row, words[0])
                                                : words[number % words.size()];
        description.replace(open, close - open + 1, word);
        // Continues behind the inserted word, so braces that came out of a cell aren't filled in
        // again.
        open += word.size();
    }
    return description;
}

// Replaces the first pair of braces by each of its choices and calls itself for the rest, so
// "{a,b}{1..2}" gives a1, a2, b1 and b2. The description is filled in by the first pair already,
// so later pairs no longer change it.
void Search::expand(const std::string& name, const std::string& description, Descriptions& into)
{
    const size_t open = name.find('{');
    const size_t close = name.find('}', open);
    if (open != close && close == std::string::npos)
        throw std::runtime_error("a brace stays open in " + name);
    if (close == std::string::npos) {
        const auto [known, isNew] = into.emplace(name, description);
        // If several rows lead to one name, the quoted texts are joined inside the first one's
        // quotes: "A" and then "B" become "AB". Otherwise the first description stays.
        if (const size_t quote = description.find('"'); !isNew && quote != std::string::npos) // its rows' texts add up
            known->second.insert(known->second.rfind('"'), description, quote + 1, description.rfind('"') - quote - 1);
        return;
    }
    size_t index = 0;
    for (const Choice& choice : readChoices(name.substr(open + 1, close - open - 1)))
        expand(name.substr(0, open) + choice.text + name.substr(close + 1), fillIn(description, choice, index++), into);
}

/// `= icon sword red` or `= words "Victory"`; a later line adds to an earlier one.
void describe(Picture& picture, const std::string& description)
{
    // A line without a description leaves the picture as an earlier line described it.
    const size_t start = description.find_first_not_of("= ");
    if (start == std::string::npos)
        return;
    if (description.find('{') != std::string::npos)
        throw std::runtime_error("nothing fills the brace in " + description.substr(start));
    const size_t quote = description.find('"');
    // Text that begins with a quote is short for `words`. If there is no quote at all, the rest of
    // the line is taken.
    picture.shows = quote == start ? "words" : description.substr(start, quote - start);
    picture.shows.erase(picture.shows.find_last_not_of(' ') + 1);
    if (quote != std::string::npos)
        picture.text = description.substr(quote + 1, description.rfind('"') - quote - 1);
}

/// "x.pictures" makes the sheet "x.plist" beside it, "x.atlas.pictures" the atlas "x.atlas", "files.pictures" single
/// files.
void Search::readList(const fs::path& path)
{
    fs::path target = path.lexically_relative(resources).replace_extension();
    if (!target.has_extension())
        target.replace_extension(".plist");
    // generic_string() writes forward slashes on every system, so the key matches a sheet's name
    // as layouts write it.
    auto& list = path.stem() == "files" ? wanted.files : wanted.sheets[target.generic_string()];
    std::ifstream stream(path);
    int number = 0;
    for (std::string text; std::getline(stream, text);) {
        const std::string line = path.string() + ':' + std::to_string(++number);
        try {
            // Whatever follows a '#' is a remark.
            readLine(text.substr(0, text.find('#')), line, list);
        } catch (const std::exception& error) {
            throw std::runtime_error(line + ": " + error.what());
        }
    }
}

/// A name, its size, and what it shows if the name doesn't tell.
void Search::readLine(const std::string& text, const std::string& line, std::map<std::string, Picture>& list)
{
    const size_t equals = std::min(text.find('='), text.size());
    const std::vector<std::string> words = split(text.substr(0, equals), ' ');
    if (words.empty())
        return;
    Picture size;
    char rest;
    // The %c is there to catch leftovers: "60x40" fills two values, "60x40px" a third, and is
    // refused.
    if (words.size() > 2
        || (words.size() > 1 && std::sscanf(words[1].c_str(), "%dx%d%c", &size.width, &size.height, &rest) != 2))
        throw std::runtime_error("a size is written like 60x40");
    Descriptions names;
    // The names are gathered first, so that texts of the same name within this line are joined
    // before they reach the picture.
    expand(words[0], text.substr(equals), names);
    for (const auto& [name, description] : names) {
        Picture& picture = list[name];
        if (size.width > 0) { // else that of an earlier line
            picture.width = size.width;
            picture.height = size.height;
        }
        if (picture.line.empty() || !description.empty())
            picture.line = line; // the one that tells what it shows
        describe(picture, description);
        listed.insert(name);
        // "ui/star.png" is kept as "star.png"; a name without a slash is kept whole, as npos + 1
        // is 0.
        listedEndings.insert(name.substr(name.rfind('/') + 1));
    }
}

// --- Code and tables: plain names

void Search::readCode(const fs::path& path)
{
    const std::string text = readFile(path);
    for (const char* ending : { ".png\"", ".plist\"" }) {
        for (size_t end = 0; (end = text.find(ending, end)) != std::string::npos; ++end) {
            const size_t start = text.rfind('"', end) + 1;
            const std::string name = text.substr(start, text.find('"', end) - start);
            // Formats such as "%d.png" and bare endings such as "_gray.png" are no complete names;
            // the lists have to spell those out.
            if (name.find_first_of("%\n ") != std::string::npos || name[0] == '.' || name[0] == '_')
                continue;
            if (name.ends_with(".plist"))
                wantSheet(name);
            else
                want(name);
        }
    }
}

void Search::readTable(const fs::path& path)
{
    const std::string text = readFile(path);
    if (text.find(".png") == text.npos && text.find(".plist") == text.npos)
        return;
    for (const std::string& line : split(text, '\n'))
        for (const std::string& cell : split(line, ','))
            if (cell.ends_with(".png") && !listedEndings.contains(cell))
                want(cell);
            else if (cell.ends_with(".plist"))
                wantSheet(cell);
}

// --- Where each picture goes

/// The sheet that is called like the frame's first folder; without a folder, that of its layout.
std::string Search::findSheet(const std::string& name) const
{
    const size_t slash = name.find('/');
    if (slash == std::string::npos)
        return homes.contains(name) ? homes.at(name) : std::string();
    const auto found = sheetsByName.find(lower(name.substr(0, slash)));
    return found == sheetsByName.end() ? std::string() : found->second;
}

/// In an order that is the same on every machine.
std::vector<fs::path> listFiles(std::initializer_list<fs::path> folders)
{
    std::vector<fs::path> paths;
    for (const fs::path& folder : folders)
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            paths.push_back(entry.path());
    std::ranges::sort(paths, {}, &fs::path::native);
    return paths;
}

Wanted Search::run()
{
    const std::vector<fs::path> paths = listFiles({ resources, code });
    const auto walk = [&](std::string_view ending, void (Search::*read)(const fs::path&)) {
        for (const fs::path& path : paths)
            if (path.native().ends_with(ending))
                (this->*read)(path);
    };
    // The lists come first because readTable() has to know what they placed.
    walk(".pictures", &Search::readList);
    // The common looks go ahead of the other files, whose looks may build on them.
    readLooks(resources / "ui/looks.xml");
    walk(".xml", &Search::readLooks);
    walk(".csb", &Search::readLayout);
    walk(".xml", &Search::readLayout);
    walk(".csv", &Search::readTable);
    walk(".cpp", &Search::readCode);
    walk(".h", &Search::readCode);

    // A listed picture without a size of its own gets the largest one in which a layout shows it.
    const auto sizeAsShown = [this](auto& list) {
        for (auto& [name, picture] : list)
            if (const auto shown = pictures.find(name); picture.width == 0 && shown != pictures.end()) {
                picture.width = shown->second.width;
                picture.height = shown->second.height;
            }
    };
    sizeAsShown(wanted.files);
    for (auto& [sheet, frames] : wanted.sheets) {
        sizeAsShown(frames);
        // Done after all the walks, as each of them may add sheets. If two sheets in different
        // folders share a name, the first keeps it.
        sheetsByName.emplace(lower(fs::path(sheet).stem().string()), sheet);
    }
    for (const auto& [name, size] : pictures) {
        // A list's word on where a picture belongs is final.
        if (listed.contains(name))
            continue;
        const std::string sheet = files.contains(name) ? std::string() : findSheet(name);
        if (!sheet.empty())
            wanted.sheets[sheet][name] = size;
        else
            wanted.files[name] = size;
    }
    return wanted;
}

} // namespace

// `root` has to contain the folders sample/res and Classes. Each call starts a new Search, so
// nothing is left over from an earlier one.
Wanted findWanted(const fs::path& root) { return Search(root).run(); }
