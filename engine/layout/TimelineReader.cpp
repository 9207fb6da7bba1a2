/*
 * Builds a Timeline::File from the elements of a layout's timeline. Elements with "times" are
 * multiplied first; then the still frames are read, because they decide where animations without a
 * start of their own begin, and after them animations, tracks and events as written. Frames inside
 * an animation are written from its start and stored from the start of the file. At the end, frame
 * 0 gets a rest pose for properties that are only moved later.
 */
#include "engine/layout/TimelineReader.h"

#include "engine/base/Log.h"
#include "engine/base/Words.h"

#include <algorithm>
#include <climits>
#include <set>

namespace engine {

namespace {

    using File = Timeline::File;
    using Property = File::Property;

    // addRestPose() walks the same table, so a new property also needs a case in readRest() and in
    // Timeline's applyKeys().
    constexpr std::pair<const char*, Property> kProperties[] = {
        { "visible", Property::Visible },
        { "at", Property::Position },
        { "scale", Property::Scale },
        { "rotate", Property::Rotation },
        { "opacity", Property::Opacity },
        { "tint", Property::Tint },
        { "image", Property::Picture },
    };

    /// Once, or as often as its "times" says.
    void repeat(const Body& body, std::vector<Body>& into)
    {
        // Needs expandTimes() to give nothing for an empty text, or an element without "times"
        // would be added twice. With "1..3" it is added three times, and {} in it reads 1, 2 and
        // 3.
        if (!body.xml.attribute("times"))
            into.push_back(body);
        for (const std::string& turn : expandTimes(body.read("times"))) {
            into.push_back(body);
            into.back().scope.texts[""] = turn;
        }
    }

    // Keeps references to the path and the named nodes, so it must not outlive the call of
    // readTimeline(); the file it returns has its own data.
    class TimelineReader {
    public:
        TimelineReader(const std::string& path, const NamedElements& named, const std::vector<Body>& all)
            : path(path)
            , named(named)
        {
            for (const Body& body : all)
                repeat(body, elements);
        }
        std::shared_ptr<const File> read();

    private:
        void readStillFrames();
        void readAnimation(const Body& animation);
        void readTrack(const Body& track, int from, int to);
        void readEvent(const Body& event, int from);
        void addRestPose();
        bool readRest(const NamedElement& named, Property property, File::Key& key) const;
        const NamedElement* findNamed(std::string_view name) const;
        File::Key parseKey(Property property, int frame, std::string text) const;

        const std::string& path;
        const NamedElements& named;
        std::vector<Body> elements;
        const std::shared_ptr<File> timeline = std::make_shared<File>();
        int nextFrame = 1; // where the next animation begins
    };

    const NamedElement* TimelineReader::findNamed(std::string_view name) const
    {
        // Of several nodes with one name the first is taken; with none the caller gets null and
        // leaves the track out.
        const auto [first, last] = named.equal_range(name);
        if (first == last)
            log("%s: the timeline names %.*s, which no node is called", path.c_str(), static_cast<int>(name.size()),
                name.data());
        else if (std::next(first) != last)
            log("%s: the timeline names %.*s, and several nodes are called so", path.c_str(),
                static_cast<int>(name.size()), name.data());
        return first == last ? nullptr : &first->second;
    }

    File::Key TimelineReader::parseKey(Property property, int frame, std::string text) const
    {
        // Blanks separate the keys of a track, so the numbers within a key are joined by commas:
        // "10,20" becomes the pair 10 and 20.
        std::replace(text.begin(), text.end(), ',', ' ');
        const AttributeValue value = parseValue(text);
        File::Key key { frame, value.pair(), property == Property::Tint ? readColor(value, path) : Color(), {} };
        if (property == Property::Visible)
            key.value.x = value.isTrue();
        if (property == Property::Picture)
            key.picture = text;
        return key;
    }

    std::shared_ptr<const File> TimelineReader::read()
    {
        // Has to come first: it sets the duration outright, while the other readers only raise it.
        readStillFrames();
        for (const Body& body : elements) {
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
        return timeline;
    }

    // A node that some frame shows is visible in just those frames; one that is only ever hidden
    // is visible in the frames that don't hide it. With a shown at 0 and b at 5, a is on at 0 and
    // off at 5, and b the reverse.
    void TimelineReader::readStillFrames()
    {
        struct Still {
            std::set<std::string, std::less<>> shown, hidden;
        };
        std::map<int, Still> stills;
        std::map<std::string, bool, std::less<>> isShownSomewhere;
        bool hasAnimations = false;
        for (const Body& body : elements) {
            hasAnimations = hasAnimations || std::string_view(body.xml.name()) == "animation";
            if (std::string_view(body.xml.name()) != "frame")
                continue;
            // Elements for the same frame are merged, and the map keeps the frames in order. A
            // negative frame counts as 0.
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
            const NamedElement* node = findNamed(name);
            if (!node)
                continue;
            // If there are animations, the stills speak only up to the last of them and leave the
            // frames behind it to the animations' tracks. Otherwise the last still holds on.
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

    void TimelineReader::readAnimation(const Body& body)
    {
        // Without a start it follows what came before: in a file without stills, lengths of 30 and
        // 20 give 1..31 and 32..52.
        const std::string start = body.read("start");
        File::Animation animation { body.read("name"),
            start.empty() ? nextFrame : std::clamp(toInt(start), 0, 1'000'000), 0 };
        animation.end = animation.start + std::clamp(toInt(body.read("length")), 0, 1'000'000);
        timeline->duration = std::max(timeline->duration, animation.end);
        nextFrame = std::max(nextFrame, animation.end + 1);
        // The children take over the animation's scope, so {} in them reads the animation's turn
        // unless they have "times" themselves.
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

    void TimelineReader::readTrack(const Body& body, int from, int to)
    {
        const NamedElement* node = findNamed(body.read("node"));
        if (!node)
            return;
        // Each property becomes a track of its own, so one element can move and fade a node
        // together.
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
                // In an animation that starts at 32, "10:5,8" is the pair 5 and 8 at frame 42.
                // Words without a colon are passed over, and a track left without keys isn't
                // added, since applyKeys() needs at least one.
                const size_t colon = word.find(':');
                const int frame = from + std::clamp(toInt(word), 0, 1'000'000);
                if (colon != word.npos)
                    track.keys.push_back(parseKey(property->second, frame, std::string(word.substr(colon + 1))));
            }
            if (track.keys.empty())
                continue;
            // Stable, because of several keys on one frame the last written has to stay last: its
            // value is the one that holds.
            std::stable_sort(track.keys.begin(), track.keys.end(),
                [](const File::Key& a, const File::Key& b) { return a.frame < b.frame; });
            // A key behind the animation's end doesn't lengthen the file, but it stays in the
            // track, and the values before the end still head for it.
            timeline->duration = std::max(timeline->duration, std::min(track.keys.back().frame, to));
            timeline->tracks.push_back(std::move(track));
        }
    }

    void TimelineReader::readEvent(const Body& body, int from)
    {
        // Unlike a track, an event isn't held within its animation: one behind the end lengthens
        // the file.
        timeline->events.push_back({ from + std::clamp(toInt(body.read("at")), 0, 1'000'000), body.read("text") });
        timeline->duration = std::max(timeline->duration, timeline->events.back().frame);
    }

    /// Frame 0 shows the layout as it is written: it puts back what animations move.
    void TimelineReader::addRestPose()
    {
        // A track from frame 0 already says how its property begins; those that begin later need a
        // rest key. That key speaks on frame 0 alone, which animations without a start leave free.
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

    bool TimelineReader::readRest(const NamedElement& node, Property property, File::Key& key) const
    {
        const auto read = [&node](const char* name, const char* otherwise) -> std::string {
            const auto found = node.attributes.find(name);
            return found == node.attributes.end() ? otherwise : found->second;
        };
        switch (property) {
        case Property::Visible:
            // The layout says "hidden" where a track says "visible", so the sense is turned round.
            key.value.x = read("hidden", "false") != "true";
            return true;
        case Property::Position:
            key = parseKey(property, 0, read("at", "0 0"));
            // A position that comes from edges or from the parent's flow isn't written in the
            // attributes; putting back the default 0 0 would move the node away from its place.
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

} // namespace

std::shared_ptr<const Timeline::File> readTimeline(
    const std::string& path, const NamedElements& named, const std::vector<Body>& elements)
{
    return TimelineReader(path, named, elements).read();
}

} // namespace engine
