#include "engine/layout/LayoutReader.h"

#include "engine/base/Log.h"
#include "engine/base/Words.h"
#include "engine/file/Files.h"

#include <algorithm>
#include <charconv>
#include <climits>
#include <cmath>
#include <map>
#include <pugixml.hpp>
#include <set>

namespace engine {

namespace {

    constexpr const char* kLooksFile = "ui/looks.xml";
    constexpr int kDeepestNesting = 30; // of looks in looks, and of elements in elements
    constexpr int kMostElements = 20'000; // of one file

    using Texts = std::map<std::string, std::string, std::less<>>;

    // --- Looks

    struct Look {
        pugi::xml_node xml;
        std::string base; // what it is made from
        std::set<std::string, std::less<>> parameters; // names in braces anywhere in it
        bool hasContent = false; // says where the children of its user go
    };

    struct Looks {
        pugi::xml_document document;
        std::map<std::string, Look, std::less<>> looks; // those of a type's own name hold its defaults
        std::map<std::string, Color, std::less<>> colors;
    };

    std::unique_ptr<Looks> looks; // read when the first layout is

    void collectParameters(std::string_view text, std::set<std::string, std::less<>>& found)
    {
        for (size_t open = 0; (open = text.find('{', open)) != text.npos; ++open) {
            const size_t end = text.find_first_of(":}", open);
            if (end != text.npos)
                found.emplace(text.substr(open + 1, end - open - 1));
        }
    }

    void collectParameters(pugi::xml_node xml, std::set<std::string, std::less<>>& found)
    {
        for (const pugi::xml_attribute attribute : xml.attributes())
            collectParameters(attribute.value(), found);
        for (const pugi::xml_node child : xml.children())
            collectParameters(child, found);
    }

    const Looks& getLooks()
    {
        if (looks)
            return *looks;
        looks = std::make_unique<Looks>();
        const std::string text = files::read(kLooksFile);
        const pugi::xml_parse_result result = looks->document.load_buffer(text.data(), text.size());
        if (!text.empty() && !result)
            log("%s: %s at byte %td", kLooksFile, result.description(), result.offset);
        for (const pugi::xml_node xml : looks->document.document_element().children()) {
            const std::string name = xml.name();
            if (name == "color") {
                if (!parseHexColor(xml.attribute("value").value(), looks->colors[xml.attribute("name").value()]))
                    log("%s: no colour: %s", kLooksFile, xml.attribute("name").value());
            } else if (xml.type() == pugi::node_element) {
                Look& look = looks->looks[name];
                look.xml = xml;
                look.base = xml.attribute("is").value();
                collectParameters(xml, look.parameters);
                look.hasContent = !xml.select_node(".//content").node().empty();
            }
        }
        return *looks;
    }

    // --- Values

    bool parseNumber(std::string_view word, float& number, bool& isPercent)
    {
        const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
        const std::string_view rest(end, word.data() + word.size() - end);
        isPercent = rest == "%";
        return error == std::errc() && std::isfinite(number) && (rest.empty() || isPercent);
    }

    AttributeValue parseValue(std::string text)
    {
        AttributeValue value;
        bool onlyNumbers = true;
        for (const std::string_view word : splitWords(text)) {
            onlyNumbers = onlyNumbers && value.count < 4
                && parseNumber(word, value.numbers[value.count], value.isPercent[value.count]);
            if (onlyNumbers) {
                ++value.count;
            } else if (!parseHexColor(word, value.color)) {
                const auto named = getLooks().colors.find(word);
                if (named != getLooks().colors.end())
                    value.color = named->second;
            }
            if (!onlyNumbers && value.count == 0)
                break; // a text, or a colour alone
        }
        value.text = std::move(text);
        return value;
    }

    /// "1..5" or "system country battle"
    std::vector<std::string> expandTimes(std::string_view text)
    {
        std::vector<std::string> all;
        for (const std::string_view word : splitWords(text)) {
            const size_t dots = word.find("..");
            if (dots == word.npos) {
                all.emplace_back(word);
                continue;
            }
            const int last = std::min(toInt(word.substr(dots + 2)), toInt(word) + 999);
            for (int number = toInt(word); number <= last; ++number)
                all.push_back(std::to_string(number));
        }
        return all;
    }

    /// "{name}" and "{name:default}"; "{}" is the turn of a repeated element.
    std::string fillIn(std::string_view text, const Texts& parameters)
    {
        std::string filled;
        for (size_t open; (open = text.find('{')) != text.npos;) {
            const size_t close = text.find('}', open);
            if (close == text.npos)
                break;
            filled += text.substr(0, open);
            const std::string_view inside = text.substr(open + 1, close - open - 1);
            const size_t colon = inside.find(':');
            const auto found = parameters.find(inside.substr(0, colon));
            if (found != parameters.end())
                filled += found->second;
            else if (colon != inside.npos)
                filled += inside.substr(colon + 1);
            text.remove_prefix(close + 1);
        }
        return filled.append(text);
    }

    // --- One file

    struct Body;

    /// What the braces in an element mean, and what stands for "content".
    struct Scope {
        Texts texts;
        std::shared_ptr<const std::vector<Body>> content;
    };

    /// An element of the file or of a look, whose children a node gets.
    struct Body {
        pugi::xml_node xml;
        Scope scope;

        std::string read(const char* name) const { return fillIn(xml.attribute(name).value(), scope.texts); }
    };

    bool isTimelineElement(std::string_view name)
    {
        return name == "frame" || name == "animation" || name == "track" || name == "event";
    }

    class LayoutReader {
    public:
        LayoutReader(std::string_view file, ParsedLayout& layout)
            : path(file)
            , layout(layout)
        {
        }
        bool read(pugi::xml_node root);

    private:
        struct Named { // what the timeline can speak of
            int id;
            Texts attributes;
            bool isInFlow;
        };
        using Keys = std::vector<Timeline::File::Key>;

        void readElement(pugi::xml_node xml, const Scope& scope, bool isInFlow, std::vector<ParsedElement>& into);
        bool readOne(pugi::xml_node xml, const Scope& scope, bool isInFlow, ParsedElement& element);
        std::string resolveLooks(pugi::xml_node xml, const Scope& scope, Texts& attributes, std::vector<Body>& bodies);
        void readChildren(const Body& body, ParsedElement& element);
        bool chooseType(const std::string& tag, Texts& attributes, ParsedElement& element);
        void readFlow(const std::string& tag, Texts& attributes, ParsedElement& element);
        void readAttributes(const std::string& tag, const Texts& attributes, ParsedElement& element);

        void readTimeline();
        void readStillFrames();
        void readAnimation(const Body& animation);
        void readTrack(const Body& track, int from, int to);
        void readEvent(const Body& event, int from);
        void addRestPose();
        bool readRest(const Named& named, Timeline::File::Property property, Timeline::File::Key& key) const;
        const Named* findNamed(std::string_view name) const;

        std::string path;
        ParsedLayout& layout;
        int depth = 0;
        int nextId = kRootLayoutId;
        std::multimap<std::string, Named, std::less<>> named;
        std::vector<Body> timelineElements;
        std::shared_ptr<Timeline::File> timeline;
        int nextFrame = 1; // where the next animation begins
    };

    bool LayoutReader::read(pugi::xml_node root)
    {
        if (!readOne(root, {}, false, layout.root))
            return false;
        readTimeline();
        layout.timeline = timeline;
        return true;
    }

    void LayoutReader::readElement(
        pugi::xml_node xml, const Scope& scope, bool isInFlow, std::vector<ParsedElement>& into)
    {
        const pugi::xml_attribute times = xml.attribute("times");
        if (!times) {
            if (ParsedElement element; readOne(xml, scope, isInFlow, element))
                into.push_back(std::move(element));
            return;
        }
        for (const std::string& turn : expandTimes(fillIn(times.value(), scope.texts))) {
            Scope inner = scope;
            inner.texts[""] = turn;
            if (ParsedElement element; readOne(xml, inner, isInFlow, element))
                into.push_back(std::move(element));
        }
    }

    /// The type's name below all looks. Attributes of the element win over those of its look.
    std::string LayoutReader::resolveLooks(
        pugi::xml_node xml, const Scope& scope, Texts& attributes, std::vector<Body>& bodies)
    {
        const auto merge = [&attributes](pugi::xml_node from, const Texts& given) {
            for (const pugi::xml_attribute attribute : from.attributes()) {
                const std::string_view name = attribute.name();
                const std::string_view text = attribute.value();
                if (name == "times" || name == "is" || attributes.contains(name))
                    continue;
                std::string value = fillIn(text, given);
                if (!value.empty() || text.empty()) // a parameter that nobody gave sets nothing
                    attributes.emplace(name, std::move(value));
            }
        };
        merge(xml, scope.texts);
        bodies.push_back({ xml, scope });
        std::string tag = xml.name();
        for (int level = 0; level < kDeepestNesting; ++level) {
            const auto found = getLooks().looks.find(tag);
            if (found == getLooks().looks.end())
                break;
            const Look& look = found->second;
            Scope given;
            for (const std::string& parameter : look.parameters) {
                const auto own = attributes.find(parameter);
                if (own != attributes.end())
                    given.texts.insert(attributes.extract(own));
                else if (parameter.empty() && scope.texts.contains(""))
                    given.texts[""] = scope.texts.find("")->second;
            }
            merge(look.xml, given.texts);
            if (look.hasContent)
                given.content = std::make_shared<const std::vector<Body>>(std::exchange(bodies, {}));
            bodies.insert(bodies.begin(), { look.xml, std::move(given) });
            if (look.base.empty() || look.base == tag)
                break; // the defaults of a type
            tag = look.base;
        }
        return tag;
    }

    static bool takeText(Texts& attributes, std::string_view name, std::string& value)
    {
        const auto found = attributes.find(name);
        if (found == attributes.end())
            return false;
        value = std::move(found->second);
        attributes.erase(found);
        return true;
    }

    static bool hasEdges(const Texts& attributes)
    {
        for (const char* name : { "left", "right", "top", "bottom" })
            if (attributes.contains(name))
                return true;
        for (const char* name : { "at", "size" })
            if (const auto found = attributes.find(name);
                found != attributes.end() && found->second.find_first_of("%c") != std::string::npos) // or "center"
                return true;
        return false;
    }

    bool LayoutReader::chooseType(const std::string& tag, Texts& attributes, ParsedElement& element)
    {
        if (tag == "use") {
            std::string file;
            takeText(attributes, "file", file);
            element.file = getParsedLayout(file);
            element.type = element.file ? element.file->root.type : nullptr;
            return element.file != nullptr;
        }
        const bool isArea = tag == "row" || tag == "column" || tag == "grid" || (tag == "node" && hasEdges(attributes));
        element.type = findElementType(isArea ? "layout" : tag);
        if (!element.type)
            log("%s: no such element: %s", path.c_str(), tag.c_str());
        return element.type != nullptr;
    }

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
        if (flow.kind == Flow::Column)
            flow.align.x = 0;
        std::string text;
        if (takeText(attributes, "gap", text))
            flow.gap = parseValue(text).pair();
        if (takeText(attributes, "pad", text))
            flow.pad = parseValue(text).number();
        if (takeText(attributes, "columns", text))
            flow.columns = std::max(toInt(text), 1);
        if (takeText(attributes, "align", text)) {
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
        for (const auto& [name, text] : attributes) {
            if (const StyleAttribute* style = findStyleAttribute(*element.type, name)) {
                if (!element.style)
                    element.style = std::make_unique<TextStyle>();
                style->apply(*element.style, parseValue(text));
                continue;
            }
            const int order = findAttribute(*element.type, name);
            if (order >= 0)
                element.attributes.emplace_back(order, parseValue(text));
            else
                log("%s: %s has no attribute %s", path.c_str(), tag.c_str(), name.c_str());
        }
        std::sort(element.attributes.begin(), element.attributes.end(),
            [](const auto& a, const auto& b) { return a.first < b.first; });
    }

    void LayoutReader::readChildren(const Body& body, ParsedElement& element)
    {
        for (const pugi::xml_node child : body.xml.children()) {
            const std::string_view name = child.name();
            if (isTimelineElement(name))
                timelineElements.push_back({ child, body.scope });
            else if (name == "content" && body.scope.content)
                for (const Body& inner : *body.scope.content)
                    readChildren(inner, element);
            else if (child.type() == pugi::node_element)
                readElement(child, body.scope, element.flow.kind != Flow::None, element.children);
        }
    }

    bool LayoutReader::readOne(pugi::xml_node xml, const Scope& scope, bool isInFlow, ParsedElement& element)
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
        if (std::string key; takeText(attributes, "id", key) || attributes.contains("name"))
            named.emplace(key.empty() ? attributes["name"] : key, Named { element.id, attributes, isInFlow });
        element.isPlaced = attributes.contains("at") || attributes.contains("left") || attributes.contains("right")
            || attributes.contains("top") || attributes.contains("bottom");
        readFlow(tag, attributes, element);
        readAttributes(tag, attributes, element);

        ++depth;
        for (const Body& body : bodies)
            readChildren(body, element);
        --depth;
        return true;
    }

    // --- Its timeline

    using File = Timeline::File;
    using Property = File::Property;

    constexpr std::pair<const char*, Property> kProperties[] = {
        { "visible", Property::Visible },
        { "at", Property::Position },
        { "scale", Property::Scale },
        { "rotate", Property::Rotation },
        { "opacity", Property::Opacity },
        { "tint", Property::Tint },
        { "image", Property::Picture },
    };

    File::Key parseKey(Property property, int frame, std::string text)
    {
        std::replace(text.begin(), text.end(), ',', ' ');
        const AttributeValue value = parseValue(text);
        File::Key key { frame, value.pair(), value.color, {} };
        if (property == Property::Visible)
            key.value.x = value.isTrue();
        if (property == Property::Picture)
            key.picture = text;
        return key;
    }

    const LayoutReader::Named* LayoutReader::findNamed(std::string_view name) const
    {
        const auto [first, last] = named.equal_range(name);
        if (first == last)
            log("%s: the timeline names %.*s, which no node is called", path.c_str(), static_cast<int>(name.size()),
                name.data());
        else if (std::next(first) != last)
            log("%s: the timeline names %.*s, and several nodes are called so", path.c_str(),
                static_cast<int>(name.size()), name.data());
        return first == last ? nullptr : &first->second;
    }

    /// Once, or as often as its "times" says.
    void repeat(const Body& body, std::vector<Body>& into)
    {
        if (!body.xml.attribute("times"))
            into.push_back(body);
        for (const std::string& turn : expandTimes(body.read("times"))) {
            into.push_back(body);
            into.back().scope.texts[""] = turn;
        }
    }

    void LayoutReader::readTimeline()
    {
        timeline = std::make_shared<File>();
        std::vector<Body> all;
        for (const Body& body : timelineElements)
            repeat(body, all);
        timelineElements = std::move(all);

        readStillFrames();
        for (const Body& body : timelineElements) {
            const std::string_view name = body.xml.name();
            if (name == "animation")
                readAnimation(body);
            else if (name == "track")
                readTrack(body, 0, INT_MAX - 1);
            else if (name == "event")
                readEvent(body, 0);
        }
        std::sort(timeline->events.begin(), timeline->events.end(),
            [](const File::Event& a, const File::Event& b) { return a.frame < b.frame; });
        addRestPose();
    }

    void LayoutReader::readStillFrames()
    {
        struct Still {
            std::set<std::string, std::less<>> shown, hidden;
        };
        std::map<int, Still> stills;
        std::map<std::string, bool, std::less<>> isShownSomewhere;
        bool hasAnimations = false;
        for (const Body& body : timelineElements) {
            hasAnimations = hasAnimations || std::string_view(body.xml.name()) == "animation";
            if (std::string_view(body.xml.name()) != "frame")
                continue;
            Still& still = stills[std::max(toInt(body.read("at")), 0)];
            const std::string shown = body.read("show"), hidden = body.read("hide");
            for (const std::string_view name : splitWords(shown)) {
                still.shown.emplace(name);
                isShownSomewhere[std::string(name)] = true;
            }
            for (const std::string_view name : splitWords(hidden)) {
                still.hidden.emplace(name);
                isShownSomewhere.try_emplace(std::string(name), false);
            }
        }
        if (stills.empty())
            return;
        const int first = stills.begin()->first;
        const int last = stills.rbegin()->first;
        for (const auto& [name, isShownBySome] : isShownSomewhere) {
            const Named* node = findNamed(name);
            if (!node)
                continue;
            File::Track track { node->id, Property::Visible, first, hasAnimations ? last : INT_MAX - 1, {} };
            for (const auto& [frame, still] : stills) {
                const bool isShown = still.shown.contains(name) || (!isShownBySome && !still.hidden.contains(name));
                track.keys.push_back({ frame, { isShown ? 1.0f : 0.0f, 0 }, {}, {} });
            }
            timeline->tracks.push_back(std::move(track));
        }
        timeline->duration = last;
        nextFrame = last + 1;
    }

    void LayoutReader::readAnimation(const Body& body)
    {
        const std::string start = body.read("start");
        File::Animation animation { body.read("name"),
            start.empty() ? nextFrame : std::clamp(toInt(start), 0, 1'000'000), 0 };
        animation.end = animation.start + std::clamp(toInt(body.read("length")), 0, 1'000'000);
        timeline->duration = std::max(timeline->duration, animation.end);
        nextFrame = std::max(nextFrame, animation.end + 1);
        std::vector<Body> parts;
        for (const pugi::xml_node child : body.xml.children())
            repeat({ child, body.scope }, parts);
        for (const Body& part : parts) {
            if (std::string_view(part.xml.name()) == "track")
                readTrack(part, animation.start, animation.end);
            else if (std::string_view(part.xml.name()) == "event")
                readEvent(part, animation.start);
        }
        timeline->animations.push_back(std::move(animation));
    }

    void LayoutReader::readTrack(const Body& body, int from, int to)
    {
        const Named* node = findNamed(body.read("node"));
        if (!node)
            return;
        for (const pugi::xml_attribute attribute : body.xml.attributes()) {
            const std::string_view name = attribute.name();
            const auto property = std::find_if(std::begin(kProperties), std::end(kProperties),
                [name](const auto& entry) { return entry.first == name; });
            if (property == std::end(kProperties)) {
                if (name != "node" && name != "times")
                    log("%s: a track has no attribute %s", path.c_str(), attribute.name());
                continue;
            }
            File::Track track { node->id, property->second, from, to, {} };
            const std::string text = fillIn(attribute.value(), body.scope.texts);
            for (const std::string_view word : splitWords(text)) {
                const size_t colon = word.find(':');
                const int frame = from + std::clamp(toInt(word), 0, 1'000'000);
                if (colon != word.npos)
                    track.keys.push_back(parseKey(property->second, frame, std::string(word.substr(colon + 1))));
            }
            if (track.keys.empty())
                continue;
            std::stable_sort(track.keys.begin(), track.keys.end(),
                [](const File::Key& a, const File::Key& b) { return a.frame < b.frame; });
            timeline->duration = std::max(timeline->duration, std::min(track.keys.back().frame, to));
            timeline->tracks.push_back(std::move(track));
        }
    }

    void LayoutReader::readEvent(const Body& body, int from)
    {
        timeline->events.push_back({ from + std::clamp(toInt(body.read("at")), 0, 1'000'000), body.read("text") });
        timeline->duration = std::max(timeline->duration, timeline->events.back().frame);
    }

    /// Frame 0 shows the layout as it is written: it puts back what animations move.
    void LayoutReader::addRestPose()
    {
        std::set<std::pair<int, Property>> covered, keyed;
        for (const File::Track& track : timeline->tracks)
            (track.from == 0 ? covered : keyed).emplace(track.node, track.property);
        std::vector<File::Track> rest;
        for (const auto& [name, node] : named) {
            for (const auto& [text, property] : kProperties) {
                const std::pair<int, Property> key(node.id, property);
                File::Key value;
                if (keyed.contains(key) && !covered.contains(key) && readRest(node, property, value))
                    rest.push_back({ node.id, property, 0, 0, { value } });
            }
        }
        timeline->tracks.insert(
            timeline->tracks.begin(), std::make_move_iterator(rest.begin()), std::make_move_iterator(rest.end()));
    }

    bool LayoutReader::readRest(const Named& node, Property property, File::Key& key) const
    {
        const auto read = [&node](const char* name, const char* otherwise) -> std::string {
            const auto found = node.attributes.find(name);
            return found == node.attributes.end() ? otherwise : found->second;
        };
        switch (property) {
        case Property::Visible:
            key.value.x = read("hidden", "false") != "true";
            return true;
        case Property::Position:
            key = parseKey(property, 0, read("at", "0 0"));
            return !hasEdges(node.attributes) && (!node.isInFlow || node.attributes.contains("at"));
        case Property::Scale:
            key = parseKey(property, 0, read("scale", "1"));
            return true;
        case Property::Rotation:
            key = parseKey(property, 0, read("rotate", "0"));
            return true;
        case Property::Opacity:
            key = parseKey(property, 0, read("opacity", "255"));
            return true;
        case Property::Tint:
            key = parseKey(property, 0, read("tint", "#fff"));
            return true;
        case Property::Picture:
            key = parseKey(property, 0, read("image", ""));
            return !key.picture.empty();
        }
        return false;
    }

    std::map<std::string, std::shared_ptr<const ParsedLayout>, std::less<>> parsed;
    std::vector<std::string> beingRead;

} // namespace

std::shared_ptr<const ParsedLayout> getParsedLayout(std::string_view path)
{
    if (const auto found = parsed.find(path); found != parsed.end())
        return found->second;
    const std::string name(path);
    if (std::find(beingRead.begin(), beingRead.end(), name) != beingRead.end()) {
        log("%s: holds itself", name.c_str());
        return nullptr;
    }
    const std::string text = files::read(name);
    if (text.empty()) {
        log("%s: no such layout", name.c_str());
        return nullptr;
    }
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) {
        log("%s: %s at byte %td", name.c_str(), result.description(), result.offset);
        return nullptr;
    }
    beingRead.push_back(name);
    auto layout = std::make_shared<ParsedLayout>();
    const bool isRead = LayoutReader(name, *layout).read(document.document_element());
    beingRead.pop_back();
    if (!isRead)
        return nullptr;
    parsed.emplace(name, layout);
    return layout;
}

void forgetParsedLayouts()
{
    parsed.clear();
    looks.reset();
}

} // namespace engine
