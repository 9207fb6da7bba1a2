#include "Wanted.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <vector>

namespace fs = std::filesystem;

namespace {

std::string readFile(const fs::path& path)
{
    std::ifstream stream(path, std::ios::binary);
    std::ostringstream text;
    text << stream.rdbuf();
    return text.str();
}

std::vector<std::string> split(const std::string& text, char separator)
{
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, separator);)
        if (!part.empty())
            parts.push_back(part);
    return parts;
}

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
    PictureSize sizeOf(const pugi::xml_node& xml);
    void readList(const fs::path& path);
    void readCode(const fs::path& path);
    void readTable(const fs::path& path);
    std::vector<std::string> expand(const std::string& name);
    std::vector<std::string> readColumn(const std::string& table, const std::string& column);

    void want(const std::string& name, PictureSize size = {});
    void wantSheet(const std::string& plist) { wanted.sheets[plist]; }
    std::string findSheet(const std::string& name) const;

    fs::path resources, code;
    Wanted wanted;
    std::map<std::string, PictureSize> pictures;
    std::set<std::string> listed; // frames that a list gave to a sheet
    std::set<std::string> files; // names of single files
    std::map<std::string, std::map<std::string, std::string>> looks; // their attributes
    std::map<std::string, std::string> homes; // the sheets of frames without a folder
    std::string sheetOfLayout; // the one being read
};

/// The largest size that anybody asks for.
void Search::want(const std::string& name, PictureSize size)
{
    PictureSize& known = pictures[name];
    if (size.width * size.height > known.width * known.height)
        known = size;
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
        auto attributes = looks[look.attribute("is").value()];
        for (const pugi::xml_attribute attribute : look.attributes())
            attributes[attribute.name()] = attribute.value();
        looks[look.name()] = std::move(attributes);
    }
}

PictureSize Search::sizeOf(const pugi::xml_node& xml)
{
    auto& look = looks[xml.attribute("is").as_string(xml.name())];
    PictureSize size;
    const std::string text = xml.attribute("size").as_string(look["size"].c_str());
    if (text.find('%') == text.npos)
        std::sscanf(text.c_str(), "%d %d", &size.width, &size.height);
    const std::string slice = xml.attribute("slice").as_string(look["slice"].c_str());
    return slice.empty() || slice == "false" ? size : PictureSize(); // the middle of a sliced one is stretched anyway
}

void Search::readElement(const pugi::xml_node& xml, const std::vector<std::string>& outer)
{
    const std::vector<std::string> turns = turnsOf(xml, outer);
    const PictureSize size = sizeOf(xml);
    for (const pugi::xml_attribute attribute : xml.attributes()) {
        const std::string attributeName = attribute.name();
        std::string value = attribute.value();
        std::replace(value.begin(), value.end(), '|', ' '); // between the pieces of a rich text
        for (std::string word : split(value, ' ')) {
            word.erase(0, word.starts_with('@'));
            if (word.ends_with(".plist"))
                wantSheet(word);
            if (!word.ends_with(".png") && !word.ends_with(".png}"))
                continue;
            if (std::string(xml.name()) == "track")
                word.erase(0, word.find(':') + 1);
            if (const size_t colon = word.find(':'); word.starts_with('{') && colon != std::string::npos)
                word = word.substr(colon + 1, word.size() - colon - 2); // what a look takes unless told otherwise
            if (attributeName == "strip")
                files.insert(word); // its digits are cut out of a file
            const size_t turn = word.find("{}");
            const bool fillsElement = attributeName == "image" || attributeName == "pressed"
                || attributeName == "disabled" || attributeName == "fill";
            const PictureSize own = fillsElement ? size : PictureSize();
            if (turn == std::string::npos && word.find('{') == std::string::npos)
                want(word, own);
            else if (turn != std::string::npos)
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
    sheetOfLayout = sheets.empty() ? std::string() : sheets.front();
    readElement(document.document_element(), {});
    sheetOfLayout.clear();
}

// --- Lists: names with braces, for what the code puts together

std::vector<std::string> Search::readColumn(const std::string& table, const std::string& column)
{
    std::ifstream stream(resources / "config" / table);
    std::string line;
    std::getline(stream, line);
    const auto cells = [](std::string text) {
        std::vector<std::string> parts;
        text.erase(text.find_last_not_of("\r") + 1);
        std::istringstream row(text);
        for (std::string part; std::getline(row, part, ',');)
            parts.push_back(part);
        return parts;
    };
    const std::vector<std::string> headers = cells(line);
    const size_t index = std::find(headers.begin(), headers.end(), column) - headers.begin();
    std::set<std::string> found;
    while (std::getline(stream, line))
        if (const std::vector<std::string> row = cells(line); index < row.size() && !row[index].empty())
            found.insert(row[index]);
    return { found.begin(), found.end() };
}

std::vector<std::string> Search::expand(const std::string& name)
{
    const size_t open = name.find('{');
    const size_t close = name.find('}', open);
    if (close == std::string::npos)
        return { name };
    std::vector<std::string> choices;
    for (const std::string& word : split(name.substr(open + 1, close - open - 1), ',')) {
        int first = 0, last = 0;
        if (const size_t colon = word.find(".csv:"); colon != std::string::npos) {
            const auto cells = readColumn(word.substr(0, colon + 4), word.substr(colon + 5));
            choices.insert(choices.end(), cells.begin(), cells.end());
        } else if (std::sscanf(word.c_str(), "%d..%d", &first, &last) == 2) {
            for (; first <= last; ++first)
                choices.push_back(std::to_string(first));
        } else {
            choices.push_back(word);
        }
    }
    std::vector<std::string> names;
    for (const std::string& choice : choices)
        for (std::string& whole : expand(name.substr(0, open) + choice + name.substr(close + 1)))
            names.push_back(std::move(whole));
    return names;
}

/// One name a line, with its size if the usual one doesn't do. "x.pictures" makes the sheet "x.plist" beside it,
/// "x.atlas.pictures" the atlas "x.atlas", "files.pictures" single files.
void Search::readList(const fs::path& path)
{
    const bool areFiles = path.stem() == "files";
    fs::path target = fs::relative(path, resources).replace_extension();
    if (!target.has_extension())
        target.replace_extension(".plist");
    const std::string sheet = target.generic_string();
    if (!areFiles)
        wantSheet(sheet);
    std::ifstream stream(path);
    for (std::string line; std::getline(stream, line);) {
        const std::vector<std::string> words = split(line.substr(0, line.find('#')), ' ');
        if (words.empty())
            continue;
        PictureSize size;
        if (words.size() > 1)
            std::sscanf(words[1].c_str(), "%dx%d", &size.width, &size.height);
        for (const std::string& name : expand(words[0])) {
            want(name, size);
            if (areFiles) {
                files.insert(name);
            } else {
                wanted.sheets[sheet][name] = size;
                listed.insert(name);
            }
        }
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
    for (const std::string& line : split(readFile(path), '\n'))
        for (const std::string& cell : split(line, ','))
            if (cell.ends_with(".png"))
                want(cell);
            else if (cell.ends_with(".plist"))
                wantSheet(cell);
}

// --- Where each picture goes

std::string lower(std::string text)
{
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

/// The sheet that is called like the frame's first folder; without a folder, that of its layout.
std::string Search::findSheet(const std::string& name) const
{
    const size_t slash = name.find('/');
    if (slash == std::string::npos)
        return homes.contains(name) ? homes.at(name) : std::string();
    const std::string folder = lower(name.substr(0, slash));
    for (const auto& [sheet, frames] : wanted.sheets)
        if (lower(fs::path(sheet).stem().string()) == folder)
            return sheet;
    return {};
}

Wanted Search::run()
{
    const auto walk = [this](const fs::path& folder, const char* ending, void (Search::*read)(const fs::path&)) {
        if (!fs::exists(folder))
            return;
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.path().extension() == ending)
                (this->*read)(entry.path());
    };
    walk(resources, ".pictures", &Search::readList);
    readLooks(resources / "ui/looks.xml");
    walk(resources, ".xml", &Search::readLooks);
    walk(resources, ".csb", &Search::readLayout);
    walk(resources, ".xml", &Search::readLayout);
    walk(resources, ".csv", &Search::readTable);
    walk(code, ".cpp", &Search::readCode);
    walk(code, ".h", &Search::readCode);

    for (auto& [sheet, frames] : wanted.sheets)
        for (auto& [name, size] : frames)
            if (size.width == 0)
                size = pictures[name]; // as large as somebody shows it
    for (const auto& [name, size] : pictures) {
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

Wanted findWanted(const fs::path& root) { return Search(root).run(); }
