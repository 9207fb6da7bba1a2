#pragma once

#include "engine/base/Types.h"

#include <cstdint>

namespace engine {

/// In pixels of the target. At first it cuts nothing.
struct Scissor {
    int16_t left = INT16_MIN, bottom = INT16_MIN, right = INT16_MAX, top = INT16_MAX;
    friend bool operator==(const Scissor&, const Scissor&) = default;
};

/// How much a list held at some moment, or the way between two of these.
struct ListPlace {
    uint32_t items = 0, vertices = 0, corners = 0, customs = 0;
    uint32_t bound = 0; // how often something came that depends on where it stands

    friend ListPlace operator+(const ListPlace& a, const ListPlace& b)
    {
        return { a.items + b.items, a.vertices + b.vertices, a.corners + b.corners, a.customs + b.customs,
            a.bound + b.bound };
    }
    friend ListPlace operator-(const ListPlace& a, const ListPlace& b)
    {
        return { a.items - b.items, a.vertices - b.vertices, a.corners - b.corners, a.customs - b.customs,
            a.bound - b.bound };
    }
};

/// What a subtree has added to the list of a frame, and what its drawing depended on beside itself. While nothing in
/// the subtree has changed, the next list takes it from there, also when it has moved without turning.
struct Drawn {
    static inline uint32_t lists = 1; // how many frames were collected: the number of the last one
    /// Something has changed that no node knows of, such as the glyphs of all texts. Also in the middle of a frame.
    static void forgetAll() { ++lists; }

    /// What happened to a subtree that was copied as a whole. The nodes in it did not hear of that.
    struct Copied {
        uint32_t since = ~0u; // the list for which they were asked last
        ListPlace inList;
        Vec2 inWorld;
        uint32_t moves = 0; // each rounds the corners a little
    };
    void follow(const Copied& around)
    {
        list = lists - 1;
        first = first + around.inList;
        end = end + around.inList;
        toWorld.tx += around.inWorld.x;
        toWorld.ty += around.inWorld.y;
        copied.inList = copied.inList + around.inList;
        copied.inWorld = copied.inWorld + around.inWorld;
        copied.moves += around.moves;
    }

    uint32_t list = 0; // the number of that frame
    Scissor scissor;
    Transform toWorld;
    ListPlace first, end;
    Copied copied;
};

} // namespace engine
