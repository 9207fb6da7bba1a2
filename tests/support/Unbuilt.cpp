/*
 * Decides which complaints in the log come from panels that are not built yet, and reports each
 * such panel once. A complaint is matched against the layout names marked in the headers, then
 * against the kinds of panel, whose class names come from making one panel of each kind. Both
 * lists are gathered at their first use and kept for the rest of the run, so later changes to
 * headers go unnoticed.
 */
#include "tests/support/Unbuilt.h"

#include "Game/Framework/UiTemplate.h"

#include <cxxabi.h>
#include <filesystem>
#include <fstream>
#include <set>

namespace unbuilt {

const std::string& classOf(int kind)
{
    // Made at the first call for all kinds at once, so createUi has to work by then. A kind that
    // yields a plain UiTemplate gets an empty name.
    static const std::vector<std::string> kNames = [] {
        std::vector<std::string> names;
        for (int each = 0; each < kUiKindCount; ++each) {
            UiTemplate* panel = createUi(each);
            const std::unique_ptr<char, decltype(&std::free)> name(
                abi::__cxa_demangle(typeid(*panel).name(), nullptr, nullptr, nullptr), &std::free);
            const std::string whole = typeid(*panel) == typeid(UiTemplate) ? "" : name.get();
            // Without a colon rfind gives npos, and npos + 1 is 0, so the whole name stays.
            names.push_back(whole.substr(whole.rfind(':') + 1)); // without its namespace
            panel->release();
        }
        return names;
    }();
    return kNames.at(static_cast<size_t>(kind));
}

/// The classes that follow the mark in a header, and the layouts that they name. Tests run in the project's folder.
static std::set<std::string> readMarked()
{
    std::set<std::string> names;
    std::error_code error;
    // With the error code a folder that is not there gives an empty set instead of an exception.
    for (const auto& entry : std::filesystem::recursive_directory_iterator("Classes/Game", error)) {
        std::ifstream file(entry.path().extension() == ".h" ? entry.path() : "");
        bool isInMarked = false;
        for (std::string line; std::getline(file, line);) {
            // The mark switches reading on, and the first line that is just "};" switches it off
            // again, so an indented "};" does not end the class.
            isInMarked = line.starts_with("// Not built") || (isInMarked && line != "};");
            if (!isInMarked)
                continue;
            if (line.starts_with("class "))
                names.insert(line.substr(6, line.find(' ', 6) - 6));
            else if (const size_t quote = line.find("\"ui/"); quote != line.npos)
                names.insert(line.substr(quote + 1, line.find('"', quote + 1) - quote - 1));
        }
    }
    return names;
}

bool isMarked(const std::string& name)
{
    static const std::set<std::string> kMarked = readMarked();
    return kMarked.contains(name);
}

bool excuses(std::string_view line)
{
    if (const std::string layout(line.substr(0, line.find(':')));
        line.ends_with("no such layout") && isMarked(layout)) {
        note(layout);
        return true;
    }
    for (int kind = 0; kind < kUiKindCount; ++kind) {
        const UiConfigPramas& config = *findUiConfig(kind);
        // An empty sheet name has to be ruled out below, since any line ends with an empty string.
        const std::string_view sheet = config.spriteSheet;
        const bool lacksLayout = line == std::string(config.layoutFile) + ": no such layout";
        const bool lacksSheet = !sheet.empty() && line.starts_with("PropertyList:") && line.ends_with(sheet);
        // The class is asked for last, so the panels are made only once a line has matched.
        if (!(lacksLayout || lacksSheet) || !(classOf(kind).empty() || isMarked(classOf(kind))))
            continue;
        if (lacksLayout)
            note("kind " + std::to_string(kind));
        return true;
    }
    return false;
}

void note(const std::string& what)
{
    static std::set<std::string> told;
    if (told.insert(what).second)
        std::printf("[ NOT BUILT ] %s\n", what.c_str());
}

} // namespace unbuilt
