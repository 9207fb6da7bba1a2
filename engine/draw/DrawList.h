#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/draw/Drawn.h"
#include "engine/draw/Program.h"
#include "engine/picture/Texture.h"

#include <algorithm>
#include <array>
#include <functional>
#include <optional>
#include <span>
#include <vector>

namespace engine {

struct GpuVertex {
    float x, y; // -1..1 over the target
    Color color;
    float u, v;
    float unit = 0; // which texture, where a draw call has several; see makeCrowdProgram()
};

/// A part of the target, which reaches from -1 to 1.
struct Bounds {
    float left = -1, bottom = -1, right = 1, top = 1;

    static Bounds nothing() { return { 2, 2, -2, -2 }; }
    void add(float x, float y)
    {
        left = std::min(left, x);
        bottom = std::min(bottom, y);
        right = std::max(right, x);
        top = std::max(top, y);
    }
    Bounds within(const Bounds& other) const
    {
        return { std::max(left, other.left), std::max(bottom, other.bottom), std::min(right, other.right),
            std::min(top, other.top) };
    }
    bool contains(const Bounds& other) const
    {
        return other.left >= left && other.bottom >= bottom && other.right <= right && other.top <= top;
    }
    bool isEmpty() const { return !(left <= right && bottom <= top); }
    float getShare() const { return (right - left) * (top - bottom) / 4; } // of the target's area
};

/// A vector of plain values that is filled anew in each frame: it grows without writing what is overwritten at once.
template <class T> class FrameArray {
public:
    /// The first of the new ones.
    T* extend(size_t more)
    {
        count += more;
        if (count > room.size())
            room.resize(2 * count);
        return room.data() + (count - more);
    }
    void append(std::span<const T> more) { std::ranges::copy(more, extend(more.size())); }
    void shrinkTo(size_t size) { count = size; }
    void clear() { count = 0; }
    size_t size() const { return count; }
    T* data() { return room.data(); }
    T& operator[](size_t index) { return room[index]; }
    std::span<const T> all() const { return part(0, count); }
    std::span<const T> part(size_t first, size_t end) const { return std::span(room).subspan(first, end - first); }

private:
    std::vector<T> room;
    size_t count = 0;
};

/// The cells of a grid over the target that a rectangle touches.
struct Cells {
    static constexpr int kSide = 64;
    uint8_t firstRow = 0, lastRow = kSide - 1, firstColumn = 0, lastColumn = kSide - 1;

    static Cells of(const Bounds& bounds); // within the target
    void add(const Cells& other);
    Bounds getBounds() const;
    friend bool operator==(const Cells&, const Cells&) = default;
};

/// Which cells are touched: a word for each row, a bit for each column.
class Coverage {
public:
    void add(const Cells& cells);
    bool touches(const Cells& cells) const;

private:
    uint64_t anyRow = 0, anyColumn = 0; // most questions end here
    std::array<uint64_t, Cells::kSide> rows {};
};

/// The draw calls for one target. They give the very pixels that drawing everything in its order would give, but are
/// few, by two means:
/// - Triangles join an earlier batch of their paint when nothing that came in between lies under them.
/// - Where that leaves many small batches that differ in their texture only, as in a crowd, these become one call with
///   several textures. That needs a program which costs more for each pixel, so large areas never get it.
/// The list before this one is kept, since most of a frame is as it was in the last: what has not changed is copied
/// from there, and a batch is sought only for what has changed or touches that. The list knows nothing of GL, and keeps
/// its memory from frame to frame.
class DrawList {
public:
    static constexpr size_t kTextureUnits = 8; // what OpenGL ES 2 promises

    /// All that a batch has in common.
    struct Paint {
        Texture* texture = nullptr;
        ProgramState* state = nullptr; // null: the plain program
        BlendFunc blend = kBlendStraight;
        Scissor scissor;
        friend bool operator==(const Paint&, const Paint&) = default;
    };

    enum class Kind : uint8_t { Triangles, Custom, Mask, Content, EndStencil };

    /// What one call of the list has added. Its vertices, corners and function follow those of the item before it, so
    /// that it means the same at any place.
    struct Item {
        Paint paint;
        Scissor around; // would cut nothing of it
        uint32_t vertexCount = 0;
        uint32_t cornerCount = 0; // none: the vertices are quads
        Bounds bounds;
        Cells cells; // of what shows
        float share = 0; // of the target that it paints
        float alphaThreshold = 1; // of a mask
        uint32_t command = 0; // that it became a part of
        Kind kind = Kind::Triangles;
        bool isInverted = false; // a mask
        bool isUnseen = false; // a part of a stencil in which nothing shows
    };

    struct Command {
        Kind kind;
        Paint paint;
        size_t firstVertex = 0; // where its indices count from
        size_t firstIndex = 0;
        size_t indexCount = 0;
        float share = 0; // layers count again

        /// For the first batch of a crowd: it draws those that follow too, which have no indices left.
        std::array<Texture*, kTextureUnits> crowdTextures {};
        size_t crowdTextureCount = 0;
        float unit = 0; // of its vertices

        bool isInverted = false; // a mask
        float alphaThreshold = 1;
        size_t mask = 0; // the end of a stencil: the command that began it
        size_t custom = 0;
    };

    /// Begins a new list. Only if it `followsLast`, the last one is kept for repeat().
    void begin(bool followsLast);

    /// Triangles over the last vertices, which the caller has appended; without corners, these are quads. `bounds`
    /// holds all that they paint. Who `isCut` needs the scissor, the others only lie in it.
    void addTriangles(Texture* texture, ProgramState* state, BlendFunc blend, const Scissor& scissor, bool isCut,
        size_t vertexCount, std::span<const uint16_t> corners, const Bounds& bounds, const Bounds& visible);
    /// Nothing changes its place across it.
    void addCustom(std::function<void()> command, const Scissor& scissor);

    // Nothing moves into or out of a stencil, but what comes later may pass it as a whole.
    void beginStencil(bool isInverted, float alphaThreshold, const Scissor& scissor);
    void endStencilMask();
    void endStencil(const Scissor& scissor);
    bool isInMask() const { return openMasks > 0; }

    ListPlace getEnd() const;
    /// What comes now depends on where it stands.
    void bindToPlace() { ++now.bound; }
    /// Adds what stood between these places of the last list, moved by this way. False, and nothing is added, when some
    /// of it has left the visible part, or would have to be clipped now.
    bool repeat(const ListPlace& first, const ListPlace& end, Vec2 way, const Bounds& visible, const Bounds& unclipped);
    /// Takes away what came since `copy`. Answers whether it was what came between `start` and there.
    bool takeCopy(const ListPlace& start, const ListPlace& copy);

    /// Fills `commands` and `indices`, and forms the crowds if their program is there. That also paints as the grey one
    /// does.
    void finish(bool withCrowds, const Program* grey);
    bool hasNewIndices() const { return newIndices; } // else they are those of the last list
    bool isEmpty() const { return now.items.size() == 0; }
    Bounds getBounds() const; // of what paints
    /// It is drawn: its textures may go.
    void release()
    {
        held.clear();
        lately = {};
    }

    FrameArray<GpuVertex>& getVertices() { return now.vertices; }
    const std::vector<std::function<void()>>& getCustoms() const { return now.customs; }
    FrameArray<uint16_t> indices;
    std::vector<Command> commands;

private:
    struct Collected {
        FrameArray<Item> items;
        FrameArray<GpuVertex> vertices;
        FrameArray<uint16_t> corners;
        std::vector<std::function<void()>> customs;
        std::vector<RefPtr<ProgramState>> states; // as long as items are compared: none takes the place of another
        uint32_t bound = 0;

        void clear()
        {
            items.clear();
            vertices.clear();
            corners.clear();
            customs.clear();
            states.clear();
            bound = 0;
        }
    };

    Item& addRegion(Kind kind, const Scissor& scissor, const Bounds& bounds);
    void hold(const Paint& paint);

    Command& addCommand(const Item& item);
    size_t findBatch(const Item& item) const;
    void formCommands();
    void fillIndices();
    size_t formCrowd(size_t first, float largestShare, const Program* grey);
    bool formCrowds(const Program* grey);
    void setUnits();

    Collected now, before;
    std::vector<RefPtr<Texture>> held;
    std::array<Texture*, 64> lately {}; // some of these
    std::vector<size_t> openStencils; // their masks, while collecting as items and while finishing as commands
    std::vector<Coverage> coverages; // one for each command
    size_t firstVertex = 0; // of the commands that are formed now
    int openMasks = 0;
    bool newIndices = true;
    bool hasCrowds = false;
};

} // namespace engine
