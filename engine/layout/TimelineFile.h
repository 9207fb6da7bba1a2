#pragma once

#include "engine/base/Types.h"
#include "engine/layout/Timeline.h"

#include <string>
#include <vector>

namespace engine {

/// What a layout file says about time. Numbers count frames.
struct Timeline::File {
    enum class Property { Visible, Position, Scale, Rotation, Opacity, Tint, Picture };
    struct Key {
        int frame = 0;
        Vec2 value;
        Color color;
        std::string picture;
    };
    struct Track {
        int node = 0; // layout id
        Property property = Property::Visible;
        int from = 0; // it speaks in these frames only
        int to = 0;
        std::vector<Key> keys; // at least one, in order
    };
    struct Animation {
        std::string name;
        int start = 0;
        int end = 0;
    };
    struct Event {
        int frame = 0;
        std::string text;
    };

    std::vector<Track> tracks;
    std::vector<Animation> animations;
    std::vector<Event> events; // in order
    int duration = 0;
};

} // namespace engine
