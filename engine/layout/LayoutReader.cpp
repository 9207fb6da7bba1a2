/*
 * Parses layout files into element trees that can be built many times, and caches them by path.
 * For each element the reader merges the attributes of its looks, chooses the type, takes out what
 * steers naming and flow, converts the rest to values and then descends into the children.
 * Timeline elements met on the way are set aside and read last, when the named elements have their
 * ids. Nested files come back through getParsedLayout, whose list of files being read stops a file
 * that holds itself.
 */
#include "engine/layout/LayoutReader.h"

#include "engine/base/Log.h"
#include "engine/base/Words.h"
#include "engine/file/Files.h"
#include "engine/layout/Looks.h"
#include "engine/layout/TimelineReader.h"

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <utility>

namespace engine {

namespace {

    constexpr int kDeepestNesting = 30; // of looks in looks, and of elements in elements
    constexpr int kMostElements = 20'000; // of one file

    // These names belong to the timeline wherever they stand among the children, and never become
    // nodes.
    bool isTimelineElement(std::string_view name)
    {
        return name == "frame" || name == "animation" || name == "track" || name == "event";
    }

    // Serves one file and is used once: ids, depth and names start fresh with it, so a nested file
    // has its own numbering and its own limits.
    class LayoutReader {
    public:
        LayoutReader(std::string_view file, ParsedLayout& layout)
            : path(file)
            , layout(layout)
        {
        }
        bool read(pugi::xml_node root);

    private:
        void readElement(pugi::xml_node xml, const Scope& scope, const Flow& around, std::vector<ParsedElement>& into);
        bool readOne(pugi::xml_node xml, const Scope& scope, const Flow& around, ParsedElement& element);
        std::string resolveLooks(pugi::xml_node xml, const Scope& scope, Texts& attributes, std::vector<Body>& bodies);
        void readChildren(const Body& body, ParsedElement& element);
        bool chooseType(const std::string& tag, Texts& attributes, ParsedElement& element);
        void readFlow(const std::string& tag, Texts& attributes, ParsedElement& element);
        void readAttributes(const std::string& tag, const Texts& attributes, ParsedElement& element);

        std::string path;
        ParsedLayout& layout;
        int depth = 0;
        // The first element to take an id is the root, and readOne recognizes it by this value.
        int nextId = kRootLayoutId;
        NamedElements named;
        std::vector<Body> timelineElements;
    };

    bool LayoutReader::read(pugi::xml_node root)
    {
        // The root starts with no parameters and no flow around it. If it fails, the whole file
        // does.
        if (!readOne(root, {}, {}, layout.root))
            return false;
        layout.timeline = readTimeline(path, named, timelineElements);
        return true;
    }

    // An element that can't be read is left out, and its siblings are still read.
    void LayoutReader::readElement(
        pugi::xml_node xml, const Scope& scope, const Flow& around, std::vector<ParsedElement>& into)
    {
        const pugi::xml_attribute times = xml.attribute("times");
        if (!times) {
            if (ParsedElement element; readOne(xml, scope, around, element))
                into.push_back(std::move(element));
            return;
        }
        // The range may itself hold parameters. With times="1..3" the element is read three times,
        // and {} in its texts becomes 1, 2 and 3.
        for (const std::string& turn : expandTimes(fillIn(times.value(), scope.texts))) {
            // A copy for each turn: a repetition further in replaces {} for its own elements, and
            // the outer number is back after it.
            Scope inner = scope;
            inner.texts[""] = turn;
            if (ParsedElement element; readOne(xml, inner, around, element))
                into.push_back(std::move(element));
        }
    }

    /// The type's name below all looks. Attributes of the element win over those of its look.
    std::string LayoutReader::resolveLooks(
        pugi::xml_node xml, const Scope& scope, Texts& attributes, std::vector<Body>& bodies)
    {
        // The first to set a name keeps it, so the order of the calls is the order of precedence:
        // the element, its look, then the look's base.
        const auto merge = [&attributes](pugi::xml_node from, const Texts& given) {
            for (const pugi::xml_attribute attribute : from.attributes()) {
                const std::string_view name = attribute.name();
                const std::string_view text = attribute.value();
                if (name == "times" || name == "is" || attributes.contains(name))
                    continue;
                // An attribute written as empty is kept, and so an element can blank out what its
                // look would set.
                std::string value = fillIn(text, given);
                if (!value.empty() || text.empty()) // a parameter that nobody gave sets nothing
                    attributes.emplace(name, std::move(value));
            }
        };
        merge(xml, scope.texts);
        // The element's own children begin the list. Each look found later goes in front, so
        // children of the deepest base come first.
        bodies.push_back({ xml, scope });
        std::string tag = xml.name();
        // The limit also ends looks that are based on each other in a circle.
        for (int level = 0; level < kDeepestNesting; ++level) {
            const Look* found = findLook(tag, path);
            if (!found)
                break;
            const Look& look = *found;
            Scope given;
            for (const std::string& parameter : look.parameters) {
                const auto own = attributes.find(parameter);
                // Taken out of the attributes, so that a parameter of the look isn't applied to
                // the node or passed further down as well.
                if (own != attributes.end())
                    given.texts.insert(attributes.extract(own));
                else if (parameter.empty() && scope.texts.contains(""))
                    given.texts[""] = scope.texts.find("")->second;
            }
            merge(look.xml, given.texts);
            // The bodies gathered so far move to the place of the look's content element. The
            // exchange empties the list, or those children would be read twice.
            if (look.hasContent)
                given.content = std::make_shared<const std::vector<Body>>(std::exchange(bodies, {}));
            bodies.insert(bodies.begin(), { look.xml, std::move(given) });
            if (look.base.empty() || look.base == tag)
                break; // the defaults of a type
            tag = look.base;
        }
        return tag;
    }

    // The value stays as it was when the attribute is missing, so a caller can put a default there
    // first. Taking it out keeps readAttributes from seeing it.
    static bool takeText(Texts& attributes, std::string_view name, std::string& value)
    {
        const auto found = attributes.find(name);
        if (found == attributes.end())
            return false;
        value = std::move(found->second);
        attributes.erase(found);
        return true;
    }

    /// A text that the code makes longer stays at the edges that placed it.
    static std::string anchorOfText(const Texts& attributes, const Flow* flow)
    {
        // In a row, or a column aligned left, the text grows to the right. Outside a flow the
        // edges that are set are added: left and top give "center left top".
        if (flow)
            return flow->kind == Flow::Row || flow->align.x == 0 ? "left" : flow->align.x == 1 ? "right" : "center";
        std::string anchor = "center";
        for (const char* edge : { "left", "right", "top", "bottom" })
            if (attributes.contains(edge))
                anchor.append(" ").append(edge);
        return anchor;
    }

    bool LayoutReader::chooseType(const std::string& tag, Texts& attributes, ParsedElement& element)
    {
        if (tag == "use") {
            std::string file;
            takeText(attributes, "file", file);
            element.file = getParsedLayout(file);
            // The attributes beside the file name are looked up in the tables of the nested root's
            // type, since they are applied to that node.
            element.type = element.file ? element.file->root.type : nullptr;
            return element.file != nullptr;
        }
        // Rows, columns and grids are made as layouts, and so is a plain node whose place or size
        // depends on its parent.
        const bool isArea = tag == "row" || tag == "column" || tag == "grid" || (tag == "node" && hasEdges(attributes));
        element.type = findElementType(isArea ? "layout" : tag);
        if (!element.type)
            log("%s: no such element: %s", path.c_str(), tag.c_str());
        return element.type != nullptr;
    }

    // The kind defaults to the element's own tag, but a flow attribute can make other elements
    // flow too. Without a flow, gap, pad, columns and align stay among the attributes for the
    // type's tables.
    void LayoutReader::readFlow(const std::string& tag, Texts& attributes, ParsedElement& element)
    {
        std::string kind = tag;
        takeText(attributes, "flow", kind);
        Flow& flow = element.flow;
        flow.kind = kind == "row" ? Flow::Row
            : kind == "column"    ? Flow::Column
            : kind == "grid"      ? Flow::Grid
                                  : Flow::None;
        if (flow.kind == Flow::None)
            return;
        // Columns begin at the left; rows and grids keep the centre.
        if (flow.kind == Flow::Column)
            flow.align.x = 0;
        std::string text;
        if (takeText(attributes, "gap", text))
            flow.gap = parseValue(text).pair();
        if (takeText(attributes, "pad", text))
            flow.pad = parseValue(text).number();
        // At least 1, because placeChildren divides by it.
        if (takeText(attributes, "columns", text))
            flow.columns = std::max(toInt(text), 1);
        if (takeText(attributes, "align", text)) {
            // The word center concerns the horizontal only; the vertical is centred unless top or
            // bottom is given. "right top" gives 1 and 1.
            for (const std::string_view word : splitWords(text)) {
                if (word == "left" || word == "center" || word == "right")
                    flow.align.x = word == "left" ? 0 : word == "right" ? 1 : 0.5f;
                else if (word == "top" || word == "bottom")
                    flow.align.y = word == "bottom" ? 0 : 1;
            }
        }
    }

    void LayoutReader::readAttributes(const std::string& tag, const Texts& attributes, ParsedElement& element)
    {
        const auto read = [this](const auto& attribute, const std::string& text) {
            AttributeValue value = parseValue(text);
            if (attribute.hasColor)
                value.color = readColor(value, path);
            return value;
        };
        for (const auto& [name, text] : attributes) {
            // Names of the text style go first. The style is created with the first of them, so
            // buildElement calls setStyle only for elements that set one.
            if (const StyleAttribute* style = findStyleAttribute(*element.type, name)) {
                if (!element.style)
                    element.style = std::make_unique<TextStyle>();
                style->apply(*element.style, read(*style, text));
                continue;
            }
            const int order = findAttribute(*element.type, name);
            if (order >= 0)
                element.attributes.emplace_back(order, read(getAttribute(*element.type, order), text));
            else
                log("%s: %s has no attribute %s", path.c_str(), tag.c_str(), name.c_str());
        }
        // Sorted into the order of the tables, so that the order in the file doesn't matter to
        // buildElement.
        std::sort(element.attributes.begin(), element.attributes.end(),
            [](const auto& a, const auto& b) { return a.first < b.first; });
    }

    void LayoutReader::readChildren(const Body& body, ParsedElement& element)
    {
        for (const pugi::xml_node child : body.xml.children()) {
            const std::string_view name = child.name();
            // The scope is kept with the element, as its parameters are still needed when the
            // timeline is read at the end.
            if (isTimelineElement(name))
                timelineElements.push_back({ child, body.scope });
            else if (name == "content" && body.scope.content)
                for (const Body& inner : *body.scope.content)
                    readChildren(inner, element);
            else if (child.type() == pugi::node_element)
                readElement(child, body.scope, element.flow, element.children);
        }
    }

    // The steps depend on their order: looks first, as they yield the type's name, then the type,
    // the id, and what is taken out of the attributes before the rest is converted. The id is
    // given before the children are read, so parents have lower ids than their children.
    bool LayoutReader::readOne(pugi::xml_node xml, const Scope& scope, const Flow& around, ParsedElement& element)
    {
        if (depth >= kDeepestNesting || nextId > kMostElements) {
            log("%s: %s", path.c_str(), depth >= kDeepestNesting ? "nested too deep" : "too many elements");
            return false;
        }
        Texts attributes;
        std::vector<Body> bodies;
        const std::string tag = resolveLooks(xml, scope, attributes, bodies);
        if (!chooseType(tag, attributes, element))
            return false;
        const bool isRoot = nextId == kRootLayoutId;
        element.id = nextId++;
        if (isRoot) {
            std::string sheets;
            takeText(attributes, "sheets", sheets);
            for (const std::string_view sheet : splitWords(sheets))
                layout.sheets.emplace_back(sheet);
        }
        const bool isInFlow = around.kind != Flow::None;
        // The id attribute is taken out, while name stays for the node and serves as the key when
        // there is no id. The attributes are copied here, before readFlow takes its own out.
        if (std::string key; takeText(attributes, "id", key) || attributes.contains("name"))
            named.emplace(key.empty() ? attributes["name"] : key, NamedElement { element.id, attributes, isInFlow });
        // Any one of these frees the element from its parent's flow, and placeChildren passes over
        // it.
        element.isPlaced = attributes.contains("at") || attributes.contains("left") || attributes.contains("right")
            || attributes.contains("top") || attributes.contains("bottom");
        // An anchor given in the file or by a look is kept.
        if (tag == "text" || tag == "fnt" || tag == "digits" || tag == "rich")
            attributes.emplace("anchor", anchorOfText(attributes, isInFlow && !element.isPlaced ? &around : nullptr));
        readFlow(tag, attributes, element);
        readAttributes(tag, attributes, element);

        ++depth;
        for (const Body& body : bodies)
            readChildren(body, element);
        --depth;
        return true;
    }

    std::map<std::string, std::shared_ptr<const ParsedLayout>, std::less<>> parsed;
    // The chain of files from the outermost to the one now being parsed.
    std::vector<std::string> beingRead;
    unsigned generation = 0; // of the file lookups that they were read with

} // namespace

std::shared_ptr<const ParsedLayout> getParsedLayout(std::string_view path)
{
    // Compares and stores the generation in one step, and only between reads: forgetting the looks
    // in the middle would destroy XML nodes that a reader still holds.
    if (beingRead.empty() && std::exchange(generation, files::lookupGeneration()) != files::lookupGeneration())
        forgetParsedLayouts();
    if (const auto found = parsed.find(path); found != parsed.end())
        return found->second;
    const std::string name(path);
    // When a uses b and b uses a, the inner request for a ends here. That use element is dropped,
    // and the rest of b is read.
    if (std::find(beingRead.begin(), beingRead.end(), name) != beingRead.end()) {
        log("%s: holds itself", name.c_str());
        return nullptr;
    }
    const std::string text = files::read(name);
    if (text.empty()) {
        log("%s: no such layout", name.c_str());
        return nullptr;
    }
    // Lives for this call only, so a layout must not keep nodes of it.
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) {
        log("%s: %s at byte %td", name.c_str(), result.description(), result.offset);
        return nullptr;
    }
    beingRead.push_back(name);
    auto layout = std::make_shared<ParsedLayout>();
    const bool isRead = LayoutReader(name, *layout).read(document.document_element());
    // Removed before the result is looked at, so that a broken file doesn't stay on the list.
    beingRead.pop_back();
    if (!isRead)
        return nullptr;
    // Only a layout that was read is kept; a broken file is tried again at the next request.
    parsed.emplace(name, layout);
    return layout;
}

// Whoever still holds a layout keeps it alive. The looks go too, since layouts are read with them
// merged in.
void forgetParsedLayouts()
{
    parsed.clear();
    forgetLooks();
}

} // namespace engine
