#include "engine/draw/DrawList.h"

#include <bit>
#include <utility>

namespace engine {

static constexpr size_t kReachOfIndices = 0x10000;
static constexpr int kFarthestJoin = 32; // batches that triangles may pass

/// How much of the target a batch may paint and still be part of a crowd: the more calls there are, the more pixels
/// are worth the dearer program. Two dozen calls are no burden to any phone.
static float largestShareInCrowd(size_t commands)
{
    constexpr float kFewCommands = 24;
    constexpr float kPerCommand = 0.004f;
    constexpr float kMost = 0.1f;
    return std::min((static_cast<float>(commands) - kFewCommands) * kPerCommand, kMost);
}

// --- Coverage

Coverage::Cells::Cells(const Bounds& bounds)
{
    // GL rounds corners to a part of a pixel, so what ends just before a cell may still paint into it.
    static constexpr float kMargin = 0.002f;
    const auto cell = [](float place) { // a node may stand farther away than an int can tell
        return static_cast<int>(std::min(std::max(0.f, (place + 1) * kSide / 2), kSide - 1.f));
    };
    const auto bits
        = [](int first, int last) { return (~uint64_t(0) << first) & (~uint64_t(0) >> (kSide - 1 - last)); };
    firstRow = cell(bounds.bottom - kMargin);
    lastRow = cell(bounds.top + kMargin);
    rows = bits(firstRow, lastRow);
    columns = bits(cell(bounds.left - kMargin), cell(bounds.right + kMargin));
}

void Coverage::add(const Cells& cells)
{
    anyRow |= cells.rows;
    anyColumn |= cells.columns;
    const uint64_t columns = cells.columns;
    for (int row = cells.firstRow; row <= cells.lastRow; ++row)
        rows[row] |= columns;
}

bool Coverage::touches(const Cells& cells) const
{
    if (!(anyColumn & cells.columns))
        return false;
    for (uint64_t shared = anyRow & cells.rows; shared; shared &= shared - 1)
        if (rows[std::countr_zero(shared)] & cells.columns)
            return true;
    return false;
}

// --- Collecting

void DrawList::clear()
{
    vertices.clear();
    indices.clear();
    commands.clear();
    coverages.clear();
    collected.clear();
    pieces.clear();
    stencils.clear();
    firstVertex = 0;
    openMasks = 0;
}

DrawList::Command& DrawList::addCommand(Kind kind, const Scissor& scissor)
{
    coverages.emplace_back();
    Command& command = commands.emplace_back();
    command.kind = kind;
    command.scissor = scissor;
    command.firstVertex = firstVertex;
    return command;
}

/// Sees that 16-bit indices reach the vertices from `start` on.
void DrawList::reachVertices(size_t start)
{
    if (vertices.size() - firstVertex > kReachOfIndices)
        firstVertex = start;
}

void DrawList::addIndices(size_t command, size_t start, std::span<const uint16_t> corners)
{
    const auto base = static_cast<uint16_t>(start - firstVertex);
    std::ranges::transform(corners, collected.extend(corners.size()),
        [base](uint16_t corner) { return static_cast<uint16_t>(base + corner); });
    if (pieces.empty() || pieces.back().command != command)
        pieces.push_back({ command, 0 });
    pieces.back().count += corners.size();
    commands[command].indexCount += corners.size();
}

static bool hasPaint(const DrawList::Command& batch, const DrawList::Paint& paint)
{
    return batch.texture == paint.texture && batch.blend == paint.blend && batch.scissor == paint.scissor
        && (batch.state == paint.state || (batch.state && paint.state && *batch.state == *paint.state));
}

/// The earliest batch that these cells can join, since that leaves most room for what will lie on them. Without one,
/// the number of the next command.
size_t DrawList::findBatch(const Paint& paint, const Coverage::Cells& cells) const
{
    size_t found = commands.size();
    size_t next = commands.size();
    for (int passed = 0; next > 0 && passed < kFarthestJoin; ++passed) {
        const size_t index = next - 1;
        const Command& command = commands[index];
        if (command.firstVertex != firstVertex)
            break;
        if (command.kind == Kind::Triangles) {
            if (hasPaint(command, paint))
                found = index;
            next = index;
        } else if (command.kind == Kind::EndStencil)
            next = command.mask;
        else
            break;
        if (coverages[index].touches(cells))
            break;
    }
    return found;
}

void DrawList::addTriangles(const Paint& paint, size_t start, std::span<const uint16_t> corners, const Bounds& bounds)
{
    reachVertices(start);
    const Coverage::Cells cells(bounds);
    const size_t index = findBatch(paint, cells);
    if (index == commands.size()) {
        Command& batch = addCommand(Kind::Triangles, paint.scissor);
        batch.texture = paint.texture;
        batch.state = paint.state;
        batch.blend = paint.blend;
    }
    coverages[index].add(cells);
    commands[index].share += bounds.getShare();
    addIndices(index, start, corners);
    for (Stencil& stencil : stencils)
        stencil.bounds.add(bounds);
}

void DrawList::addCustom(size_t number, const Scissor& scissor)
{
    addCommand(Kind::Custom, scissor).custom = number;
    for (Stencil& stencil : stencils)
        stencil.bounds = {}; // it may paint anywhere
}

/// A stencil command with a quad that covers these bounds.
DrawList::Command& DrawList::addRegion(Kind kind, const Scissor& scissor, const Bounds& bounds)
{
    const size_t start = vertices.size();
    for (const float y : { bounds.bottom, bounds.top })
        for (const float x : { bounds.left, bounds.right })
            *vertices.extend(1) = { x, y, {}, 0, 0 };
    reachVertices(start);
    Command& command = addCommand(kind, scissor);
    addIndices(commands.size() - 1, start, kQuad);
    return command;
}

void DrawList::beginStencil(bool inverted, float alphaThreshold, const Scissor& scissor)
{
    stencils.push_back({ commands.size(), inverted ? Bounds {} : Bounds::nothing() });
    Command& mask = addRegion(Kind::Mask, scissor, {});
    mask.inverted = inverted;
    mask.alphaThreshold = alphaThreshold;
    ++openMasks;
}

void DrawList::endStencilMask()
{
    addCommand(Kind::Content, {});
    --openMasks;
}

void DrawList::endStencil(const Scissor& scissor)
{
    if (stencils.empty())
        return;
    const auto [mask, bounds] = stencils.back();
    stencils.pop_back();
    if (bounds.isEmpty()) { // all of it lies out of view: as if it had never been
        for (; !pieces.empty() && pieces.back().command >= mask; pieces.pop_back())
            collected.shrinkTo(collected.size() - pieces.back().count);
        commands.resize(mask);
        coverages.resize(mask);
        return;
    }
    static constexpr float kMargin = 0.01f; // some pixels more do no harm
    const Bounds wider { bounds.left - kMargin, bounds.bottom - kMargin, bounds.right + kMargin, bounds.top + kMargin };
    addRegion(Kind::EndStencil, scissor, wider).mask = mask;
    coverages.back().add(Coverage::Cells(bounds));
}

// --- Finishing

/// Puts the indices into the order of the commands.
void DrawList::sortIndices()
{
    size_t total = 0;
    for (Command& command : commands) {
        command.firstIndex = total;
        total += std::exchange(command.indexCount, 0);
    }
    indices.clear();
    indices.extend(total);
    const uint16_t* next = collected.data();
    for (const Piece& piece : pieces) {
        Command& command = commands[piece.command];
        std::copy_n(next, piece.count, indices.data() + command.firstIndex + command.indexCount);
        command.indexCount += piece.count;
        next += piece.count;
    }
}

/// Makes one call of the batches from `first` on, if they are a crowd. Answers the next command that may begin one.
size_t DrawList::formCrowd(size_t first, float largestShare, const Program* grey)
{
    Command& leader = commands[first];
    auto& textures = leader.crowdTextures;
    size_t count = 0;
    const auto unitOf = [&](Texture* texture) {
        return static_cast<size_t>(std::find(textures.data(), textures.data() + count, texture) - textures.data());
    };
    size_t end = first;
    for (; end < commands.size(); ++end) {
        const Command& batch = commands[end];
        const bool belongs = batch.kind == Kind::Triangles && (!batch.state || batch.state->getProgram() == grey)
            && batch.share <= largestShare && batch.blend == leader.blend && batch.scissor == leader.scissor
            && batch.firstVertex == leader.firstVertex;
        if (!belongs || unitOf(batch.texture) == kTextureUnits)
            break;
        if (unitOf(batch.texture) == count)
            textures[count++] = batch.texture;
    }
    if (end - first < 2)
        return first + 1;

    leader.crowdTextureCount = count;
    for (size_t i = first; i < end; ++i) {
        Command& batch = commands[i];
        const auto plain = static_cast<float>(unitOf(batch.texture));
        const float unit = batch.state ? -1 - plain : plain;
        GpuVertex* const counted = vertices.data() + batch.firstVertex;
        for (const uint16_t index : std::span(indices.data() + batch.firstIndex, unit != 0 ? batch.indexCount : 0))
            counted[index].unit = unit; // they come with 0
        if (i > first)
            leader.indexCount += std::exchange(batch.indexCount, 0);
    }
    return end;
}

void DrawList::finish(bool withCrowds, const Program* grey)
{
    sortIndices();
    const float largestShare = largestShareInCrowd(commands.size());
    if (!withCrowds || largestShare <= 0)
        return;
    int masks = 0; // these have a program of their own
    for (size_t i = 0; i < commands.size();) {
        masks += (commands[i].kind == Kind::Mask) - (commands[i].kind == Kind::Content);
        i = masks == 0 ? formCrowd(i, largestShare, grey) : i + 1;
    }
}

} // namespace engine
