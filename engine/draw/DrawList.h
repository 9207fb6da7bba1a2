#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/draw/Program.h"
#include "engine/picture/Texture.h"

#include <algorithm>
#include <array>
#include <span>
#include <vector>

namespace engine {

struct GpuVertex {
    float x, y; // -1..1 over the target
    Color color;
    float u, v;
    float unit = 0; // which texture, where a draw call has several; see getCrowdProgram()
};

/// In pixels of the target.
struct Scissor {
    bool on = false;
    int left = 0, bottom = 0, right = 0, top = 0;
    friend bool operator==(const Scissor&, const Scissor&) = default;
};

/// A part of the target, which reaches from -1 to 1.
struct Bounds {
    float left = -1, bottom = -1, right = 1, top = 1;

    static Bounds nothing() { return { 2, 2, -2, -2 }; }
    void add(const Bounds& other)
    {
        left = std::min(left, other.left);
        bottom = std::min(bottom, other.bottom);
        right = std::max(right, other.right);
        top = std::max(top, other.top);
    }
    Bounds within(const Bounds& other) const
    {
        return { std::max(left, other.left), std::max(bottom, other.bottom), std::min(right, other.right),
            std::min(top, other.top) };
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
    void shrinkTo(size_t size) { count = size; }
    void clear() { count = 0; }
    size_t size() const { return count; }
    T* data() { return room.data(); }

private:
    std::vector<T> room;
    size_t count = 0;
};

/// Which cells of a grid over the target are touched: a word for each row, a bit for each column.
class Coverage {
public:
    struct Cells {
        explicit Cells(const Bounds& bounds);
        int firstRow, lastRow;
        uint64_t rows, columns;
    };
    void add(const Cells& cells);
    bool touches(const Cells& cells) const;

private:
    static constexpr int kSide = 64;
    uint64_t anyRow = 0, anyColumn = 0; // most questions end here
    std::array<uint64_t, kSide> rows {};
};

/// The draw calls for one target. They give the very pixels that drawing everything in its order would give, but are
/// few, by two means:
/// - Triangles join an earlier batch of their paint when nothing that came in between lies under them.
/// - Where that leaves many small batches that differ in their texture only, as in a crowd, these become one call with
///   several textures. That needs a program which costs more for each pixel, so large areas never get it.
/// The list knows nothing of GL, and keeps its memory from frame to frame.
class DrawList {
public:
    static constexpr size_t kTextureUnits = 8; // what OpenGL ES 2 promises
    static constexpr uint16_t kQuad[] = { 0, 1, 2, 2, 1, 3 };

    /// All that a batch has in common.
    struct Paint {
        Texture* texture = nullptr;
        ProgramState* state = nullptr; // null: the plain program
        BlendFunc blend = kBlendStraight;
        Scissor scissor;
    };

    enum class Kind : uint8_t { Triangles, Custom, Mask, Content, EndStencil };

    struct Command {
        Kind kind;
        RefPtr<Texture> texture;
        RefPtr<ProgramState> state;
        BlendFunc blend = kBlendStraight;
        Scissor scissor;
        size_t firstVertex = 0; // where its indices count from
        size_t firstIndex = 0; // known after finish()
        size_t indexCount = 0;
        float share = 0; // of the target that it paints; layers count again

        /// After finish(), for the first batch of a crowd: it draws those that follow too, which have no indices left.
        std::array<Texture*, kTextureUnits> crowdTextures {};
        size_t crowdTextureCount = 0;

        bool inverted = false; // a mask
        float alphaThreshold = 1;
        size_t mask = 0; // the end of a stencil: the command that began it
        size_t custom = 0;
    };

    /// Triangles over the vertices from `start` on, which the caller has appended. `bounds` holds all that they paint.
    void addTriangles(const Paint& paint, size_t start, std::span<const uint16_t> corners, const Bounds& bounds);
    /// Nothing changes its place across it.
    void addCustom(size_t number, const Scissor& scissor);

    // Nothing moves into or out of a stencil, but what comes later may pass it as a whole.
    void beginStencil(bool inverted, float alphaThreshold, const Scissor& scissor);
    void endStencilMask();
    void endStencil(const Scissor& scissor);
    bool isInMask() const { return openMasks > 0; }

    /// Fills `indices`, and forms the crowds if their program is there. That also paints as the grey one does.
    void finish(bool withCrowds, const Program* grey);
    void clear();

    FrameArray<GpuVertex> vertices;
    FrameArray<uint16_t> indices;
    std::vector<Command> commands;

private:
    /// Indices that follow each other in `collected`, and belong to one command.
    struct Piece {
        size_t command;
        size_t count;
    };
    struct Stencil {
        size_t mask;
        Bounds bounds; // of all that was drawn since
    };

    Command& addCommand(Kind kind, const Scissor& scissor);
    size_t findBatch(const Paint& paint, const Coverage::Cells& cells) const;
    void reachVertices(size_t start);
    void addIndices(size_t command, size_t start, std::span<const uint16_t> corners);
    Command& addRegion(Kind kind, const Scissor& scissor, const Bounds& bounds);
    void sortIndices();
    size_t formCrowd(size_t first, float largestShare, const Program* grey);

    std::vector<Coverage> coverages; // one for each command
    FrameArray<uint16_t> collected; // the indices in the order in which they came
    std::vector<Piece> pieces;
    std::vector<Stencil> stencils; // the open ones
    size_t firstVertex = 0;
    int openMasks = 0;
};

} // namespace engine
