/*
 * Collects triangles, custom calls and stencils as items in drawing order, then folds them into
 * fewer draw commands without changing what lies on top. `begin` swaps the new list with the last,
 * the add functions and `repeat` fill `now`, and `finish` makes commands, indices and crowds. An
 * item may pass a batch only if they share no cell of a coarse grid, which `Coverage` answers from
 * bit masks. The last list stays in `before`, so `finish` can take over its commands when both are
 * alike.
 */
#include "engine/draw/DrawList.h"

#include <bit>
#include <utility>

namespace engine {

// Indices have 16 bits, so from one base vertex they reach 65536 vertices, numbers 0 to 65535.
static constexpr size_t kReachOfIndices = 0x10000;
static constexpr int kFarthestJoin = 32; // batches that triangles may pass
// Two triangles that share the edge between corners 1 and 2. `addRegion` writes its corners to
// suit: bottom left, bottom right, top left, top right.
static constexpr uint16_t kQuad[] = { 0, 1, 2, 2, 1, 3 };

/// How much of the target a batch may paint and still be part of a crowd: the more calls there are, the more pixels
/// are worth the dearer program. Two dozen calls are no burden to any phone.
static float largestShareInCrowd(size_t commands)
{
    constexpr float kFewCommands = 24;
    constexpr float kPerCommand = 0.004f;
    constexpr float kMost = 0.1f;
    // Up to 24 commands this is not above 0, and `formCrowds` gives up. 34 commands allow 10 *
    // 0.004 = 0.04 of the target, and from 49 on it stays at 0.1.
    return std::min((static_cast<float>(commands) - kFewCommands) * kPerCommand, kMost);
}

// --- Coverage

Cells Cells::of(const Bounds& bounds)
{
    // GL rounds corners to a part of a pixel, so what ends just before a cell may still paint into it.
    static constexpr float kMargin = 0.002f;
    const auto cell = [](float place) { // towards zero, also from a little below it
        // Needs bounds clipped to the target, from -1 to 1: a place far below would turn negative
        // and wrap in eight bits. A place of 1 would give `kSide`, one past the last cell, hence
        // the clamp.
        return static_cast<uint8_t>(std::min(static_cast<int>((place + 1) * (kSide / 2.f)), kSide - 1));
    };
    return { cell(bounds.bottom - kMargin), cell(bounds.top + kMargin), cell(bounds.left - kMargin),
        cell(bounds.right + kMargin) };
}

void Cells::add(const Cells& other)
{
    firstRow = std::min(firstRow, other.firstRow);
    lastRow = std::max(lastRow, other.lastRow);
    firstColumn = std::min(firstColumn, other.firstColumn);
    lastColumn = std::max(lastColumn, other.lastColumn);
}

Bounds Cells::getBounds() const
{
    const auto edge = [](int cell) { return static_cast<float>(cell) / (kSide / 2) - 1; };
    return { edge(firstColumn), edge(firstRow), edge(lastColumn + 1), edge(lastRow + 1) };
}

// Bits `first` to `last`, both included: 2 and 4 give 0b11100. Both must lie in 0 to 63, as longer
// or negative shifts are undefined.
static uint64_t bitsOf(int first, int last) { return (~uint64_t(0) << first) & (~uint64_t(0) >> (63 - last)); }

void Coverage::add(const Cells& cells)
{
    const uint64_t columns = bitsOf(cells.firstColumn, cells.lastColumn);
    anyRow |= bitsOf(cells.firstRow, cells.lastRow);
    anyColumn |= columns;
    for (int row = cells.firstRow; row <= cells.lastRow; ++row)
        rows[row] |= columns;
}

// Shapes that share a cell without meeting count as touching too. That errs on the side of keeping
// the order: it can cost a batch, but not put a shape under the wrong one.
bool Coverage::touches(const Cells& cells) const
{
    const uint64_t columns = bitsOf(cells.firstColumn, cells.lastColumn);
    if (!(anyColumn & columns))
        return false;
    // Visits the rows that both have: the lowest set bit names the row, and `shared - 1` clears it
    // for the next round.
    for (uint64_t shared = anyRow & bitsOf(cells.firstRow, cells.lastRow); shared; shared &= shared - 1)
        if (rows[std::countr_zero(shared)] & columns)
            return true;
    return false;
}

// --- Collecting

void DrawList::begin(bool followsLast)
{
    std::swap(now, before);
    if (!followsLast) {
        before.clear();
        commands.clear(); // two lists that are empty look alike
    }
    now.clear();
    release();
    openStencils.clear();
    openMasks = 0;
}

/// The textures live until the list is drawn, whatever the nodes do meanwhile.
void DrawList::hold(const Paint& paint)
{
    // A few places find most of those that are held already.
    if (Texture*& known = lately[std::hash<Texture*>()(paint.texture) / sizeof(Texture) % lately.size()];
        paint.texture && paint.texture != known)
        held.emplace_back(known = paint.texture);
    if (paint.state && (now.states.empty() || paint.state != now.states.back()))
        now.states.emplace_back(paint.state);
}

void DrawList::addTriangles(Texture* texture, ProgramState* state, BlendFunc blend, const Scissor& scissor, bool isCut,
    size_t vertexCount, std::span<const uint16_t> corners, const Bounds& bounds, const Bounds& visible)
{
    if (!corners.empty())
        now.corners.append(corners);
    // Each value goes to its place at once: a copy of the whole would wait for its parts.
    Item& item = *now.items.extend(1);
    item.paint.texture = texture;
    item.paint.state = state;
    item.paint.blend = blend;
    // Triangles that the scissor doesn't cut go without it, so they can join a batch that has
    // none. `around` still remembers it, and `hasPaint` lets them join a batch that uses it.
    item.paint.scissor = isCut ? scissor : Scissor();
    item.around = scissor;
    item.vertexCount = static_cast<uint32_t>(vertexCount);
    item.cornerCount = static_cast<uint32_t>(corners.size());
    const Bounds shown = bounds.within(visible);
    item.bounds = bounds;
    // Cells and share come from the visible part, while `bounds` stays whole, since `repeat` moves
    // it and clips it again.
    item.cells = Cells::of(shown);
    item.share = shown.getShare();
    item.alphaThreshold = 1;
    item.kind = Kind::Triangles;
    item.isInverted = false;
    item.isUnseen = false;
    hold(item.paint);
}

void DrawList::addCustom(std::function<void()> command, const Scissor& scissor)
{
    bindToPlace();
    now.customs.push_back(std::move(command));
    *now.items.extend(1) = { .paint = { .scissor = scissor }, .kind = Kind::Custom };
}

/// With a quad that covers these bounds.
DrawList::Item& DrawList::addRegion(Kind kind, const Scissor& scissor, const Bounds& bounds)
{
    for (const float y : { bounds.bottom, bounds.top })
        for (const float x : { bounds.left, bounds.right })
            *now.vertices.extend(1) = { x, y, {}, 0, 0 };
    return *now.items.extend(1) = { .paint = { .scissor = scissor }, .vertexCount = 4, .kind = kind };
}

void DrawList::beginStencil(bool isInverted, float alphaThreshold, const Scissor& scissor)
{
    bindToPlace();
    // The size is the number that the mask item is about to get, so this comes before `addRegion`.
    openStencils.push_back(now.items.size());
    Item& mask = addRegion(Kind::Mask, scissor, {});
    mask.isInverted = isInverted;
    mask.alphaThreshold = alphaThreshold;
    ++openMasks;
}

void DrawList::endStencilMask()
{
    *now.items.extend(1) = { .kind = Kind::Content };
    --openMasks;
}

void DrawList::endStencil(const Scissor& scissor)
{
    if (openStencils.empty())
        return;
    size_t first = openStencils.back();
    openStencils.pop_back();
    std::optional<Cells> cells; // that anything in it touches
    // An inverted stencil has cells from the start, so it isn't marked as unseen when nothing was
    // drawn in it.
    if (now.items[first].isInverted)
        cells = Cells();
    for (const Item& item : now.items.part(first + 1, now.items.size()))
        if (item.kind == Kind::Triangles || item.kind == Kind::Custom) {
            if (!cells)
                cells = item.cells;
            cells->add(item.cells);
        }
    const Cells region = cells.value_or(Cells());
    // The end item carries the cells of the whole stencil, so `findBatch` can step over all of it
    // with one test.
    addRegion(Kind::EndStencil, scissor, region.getBounds()).cells = region;
    // Comes after the end item is added, so that it is marked too and `formCommands` skips mask
    // and end as a pair.
    if (!cells) // all of it lies out of view: as if it had never been
        for (; first < now.items.size(); ++first)
            now.items[first].isUnseen = true;
}

Bounds DrawList::getBounds() const
{
    Bounds all = Bounds::nothing();
    for (const Item& item : now.items.all())
        if (item.kind == Kind::Triangles) {
            const Bounds shown = item.bounds.within({});
            all.add(shown.left, shown.bottom);
            all.add(shown.right, shown.top);
        }
    return all;
}

// --- What has not changed

ListPlace DrawList::getEnd() const
{
    return { static_cast<uint32_t>(now.items.size()), static_cast<uint32_t>(now.vertices.size()),
        static_cast<uint32_t>(now.corners.size()), static_cast<uint32_t>(now.customs.size()), now.bound };
}

bool DrawList::repeat(
    const ListPlace& first, const ListPlace& end, Vec2 way, const Bounds& visible, const Bounds& unclipped)
{
    const std::span<const Item> items = before.items.part(first.items, end.items);
    Item* next = now.items.extend(items.size());
    for (const Item& item : items) {
        *next = item;
        hold(item.paint);
        if (!(way == Vec2())) {
            const Bounds bounds { item.bounds.left + way.x, item.bounds.bottom + way.y, item.bounds.right + way.x,
                item.bounds.top + way.y };
            const Bounds shown = bounds.within(visible);
            // The scissor in an item doesn't move with it, so the moved bounds must lie wholly
            // inside `unclipped`, and partly in view. Otherwise the items are taken back;
            // vertices, corners and customs are appended after this loop and need no undoing.
            if (shown.isEmpty() || !unclipped.contains(bounds)) {
                now.items.shrinkTo(now.items.size() - items.size());
                return false;
            }
            next->bounds = bounds;
            next->cells = Cells::of(shown);
            next->share = shown.getShare();
        }
        ++next;
    }
    const std::span<const GpuVertex> vertices = before.vertices.part(first.vertices, end.vertices);
    if (way == Vec2())
        now.vertices.append(vertices);
    else
        std::ranges::transform(vertices, now.vertices.extend(vertices.size()), [way](const GpuVertex& vertex) {
            return GpuVertex { vertex.x + way.x, vertex.y + way.y, vertex.color, vertex.u, vertex.v, vertex.unit };
        });
    if (first.corners != end.corners)
        now.corners.append(before.corners.part(first.corners, end.corners));
    // The functions are moved out of `before`, so the same customs can't be repeated a second
    // time.
    if (first.customs != end.customs)
        std::move(before.customs.begin() + first.customs, before.customs.begin() + end.customs,
            std::back_inserter(now.customs));
    now.bound += end.bound - first.bound;
    return true;
}

/// Whether both differ at most in their place.
static bool isAlike(const DrawList::Item& a, const DrawList::Item& b)
{
    return a.paint == b.paint && a.around == b.around && a.vertexCount == b.vertexCount
        && a.cornerCount == b.cornerCount && a.kind == b.kind && a.isInverted == b.isInverted
        && a.alphaThreshold == b.alphaThreshold && a.isUnseen == b.isUnseen;
}

// Compares two stretches that follow each other in `now`: from `start` to `copy`, and from `copy`
// to the end. The second is cut off whatever the answer, so the list ends at `copy` either way.
bool DrawList::takeCopy(const ListPlace& start, const ListPlace& copy)
{
    const auto isSameVertex = [](const GpuVertex& a, const GpuVertex& b) { // their units are given later
        static constexpr float kRounding = 1e-5f;
        return std::abs(a.x - b.x) < kRounding && std::abs(a.y - b.y) < kRounding && a.color == b.color && a.u == b.u
            && a.v == b.v;
    };
    const auto isSameItem = [](const Item& a, const Item& b) {
        return a.paint == b.paint && a.kind == b.kind && a.vertexCount == b.vertexCount;
    };
    const ListPlace end = getEnd();
    const bool isSame
        = std::ranges::equal(now.items.part(start.items, copy.items), now.items.part(copy.items, end.items), isSameItem)
        && std::ranges::equal(now.vertices.part(start.vertices, copy.vertices),
            now.vertices.part(copy.vertices, end.vertices), isSameVertex)
        && std::ranges::equal(
            now.corners.part(start.corners, copy.corners), now.corners.part(copy.corners, end.corners));
    now.items.shrinkTo(copy.items);
    now.vertices.shrinkTo(copy.vertices);
    now.corners.shrinkTo(copy.corners);
    now.customs.resize(copy.customs);
    now.bound = copy.bound;
    return isSame;
}

// --- Finishing

static bool hasPaint(const DrawList::Command& batch, const DrawList::Item& item)
{
    // The `around` scissor fits as well, since it doesn't cut an item that goes without one.
    // States also match by content, so two equal objects don't split a batch.
    const DrawList::Paint& paint = item.paint;
    const ProgramState* const state = batch.paint.state;
    return batch.paint.texture == paint.texture && batch.paint.blend == paint.blend
        && (batch.paint.scissor == paint.scissor || batch.paint.scissor == item.around)
        && (state == paint.state || (state && paint.state && *state == *paint.state));
}

/// The earliest batch that this item can join, since that leaves most room for what will lie on it. Without one, the
/// number of the next command.
size_t DrawList::findBatch(const Item& item) const
{
    // Nothing lies between a single batch and the item, so coverage doesn't matter here. It isn't
    // filled yet either, see `addCommand`.
    if (commands.size() == 1 && commands[0].kind == Kind::Triangles && commands[0].firstVertex == firstVertex)
        return hasPaint(commands[0], item) ? 0 : 1;
    size_t found = commands.size();
    size_t next = commands.size();
    // Walks back from the newest command. After batches A and B, an item with A's paint alone
    // joins A, number 0, unless it touches B; then it gets number 2, a new command.
    for (int passed = 0; next > 0 && passed < kFarthestJoin; ++passed) {
        const size_t index = next - 1;
        const Command& command = commands[index];
        if (command.firstVertex != firstVertex)
            break;
        if (command.kind == Kind::Triangles) {
            if (hasPaint(command, item))
                found = index;
            next = index;
        } else if (command.kind == Kind::EndStencil)
            next = command.mask;
        else
            break;
        // This comes after the match is noted: an item may join a batch that it touches, as it is
        // drawn last in it, but may not pass it. A closed stencil is passed as a whole, from its
        // end to its mask, while a custom call or an open stencil has ended the search above.
        if (next == 0 || coverages[index].touches(item.cells))
            break;
    }
    return found;
}

// `item` must be an element of `now.items`, as the catch-up below runs up to its address. The seen
// items before it all belong to command 0, there being no other yet.
DrawList::Command& DrawList::addCommand(const Item& item)
{
    // As long as there was one command, nobody asked what it covers.
    if (commands.size() == 1)
        for (const Item* before = now.items.data(); before != &item; ++before)
            if (!before->isUnseen)
                coverages[0].add(before->cells);
    coverages.emplace_back();
    return commands.emplace_back(Command { .kind = item.kind,
        .paint = item.paint,
        .firstVertex = firstVertex,
        .isInverted = item.isInverted,
        .alphaThreshold = item.alphaThreshold });
}

static uint32_t countIndices(const DrawList::Item& item)
{
    // Without corners the vertices are quads: 8 of them make 2 quads and so 12 indices.
    return item.cornerCount > 0 ? item.cornerCount : item.vertexCount / 4 * 6;
}

/// Gives each item its command. That follows from what came before it and touches its cells: while this is as in the
/// last list, the command is too.
void DrawList::formCommands()
{
    commands.clear();
    coverages.clear();
    firstVertex = 0;
    const std::span<const Item> last = before.items.all();
    Coverage changed;
    bool isInStep = true; // the commands so far are those of the last list
    size_t vertex = 0;
    size_t customs = 0;
    for (size_t i = 0; i < now.items.size(); ++i) {
        Item& item = now.items[i];
        const size_t start = std::exchange(vertex, vertex + item.vertexCount);
        isInStep = isInStep && i < last.size() && isAlike(item, last[i]);
        if (item.isUnseen)
            continue;
        // An item that would end beyond the reach of the base starts a new one. With base 0 and 8
        // vertices from 65532 on, the end is 65540, so the base becomes 65532 and earlier batches
        // can't be joined.
        if (vertex - firstVertex > kReachOfIndices)
            firstVertex = start;
        const bool hasStayed = isInStep && item.cells == last[i].cells;
        // With nothing changed in its cells, an item that stayed takes its old number without a
        // search. The number fits, because the commands so far are those of the last list.
        if (hasStayed && !changed.touches(item.cells))
            item.command = last[i].command;
        else
            item.command = static_cast<uint32_t>(item.kind == Kind::Triangles ? findBatch(item) : commands.size());
        isInStep = isInStep && item.command == last[i].command;
        // A moved item can block a join where it has come to, and no longer blocks one where it
        // has left, so both places count as changed.
        if (isInStep && !hasStayed) {
            changed.add(item.cells);
            changed.add(last[i].cells);
        }
        Command& command = item.command < commands.size() ? commands[item.command] : addCommand(item);
        command.indexCount += countIndices(item);
        command.share += item.share;
        if (commands.size() > 1)
            coverages[item.command].add(item.cells);
        if (item.kind == Kind::Custom)
            command.custom = customs++;
        else if (item.kind == Kind::Mask)
            openStencils.push_back(item.command);
        else if (item.kind == Kind::EndStencil) {
            // While collecting, the stack held item numbers; here it holds command numbers and
            // pairs each end with the innermost open mask.
            command.mask = openStencils.back();
            openStencils.pop_back();
        }
    }
}

void DrawList::fillIndices()
{
    indices.clear();
    for (Command& command : commands) {
        command.firstIndex = indices.size();
        indices.extend(command.indexCount);
    }
    // The indices are the same as last time, so just the ranges of the newly made commands had to
    // be set.
    if (!newIndices)
        return;
    for (Command& command : commands)
        command.indexCount = 0; // counted again as they come
    const uint16_t* corner = now.corners.data();
    size_t vertex = 0;
    for (const Item& item : now.items.all()) {
        const size_t start = std::exchange(vertex, vertex + item.vertexCount);
        if (item.isUnseen || item.vertexCount == 0)
            continue;
        Command& command = commands[item.command];
        // The count so far is where to write: items of one batch may lie far apart in the list,
        // yet their indices end up side by side, in drawing order.
        uint16_t* index = indices.data() + command.firstIndex + command.indexCount;
        // Turns the item's own vertex numbers into the batch's: with a base of 8, the first quad
        // gives 8, 9, 10, 10, 9, 11.
        const auto base = static_cast<uint16_t>(start - command.firstVertex);
        command.indexCount += countIndices(item);
        for (uint32_t i = 0; i < item.cornerCount; ++i)
            *index++ = static_cast<uint16_t>(base + *corner++);
        for (uint32_t quad = 0; item.cornerCount == 0 && quad < item.vertexCount; quad += 4)
            for (const uint16_t offset : kQuad)
                *index++ = static_cast<uint16_t>(base + quad + offset);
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
        const Paint& paint = batch.paint;
        const bool belongs = batch.kind == Kind::Triangles && (!paint.state || paint.state->getProgram() == grey)
            && batch.share <= largestShare && paint.blend == leader.paint.blend && paint.scissor == leader.paint.scissor
            && batch.firstVertex == leader.firstVertex;
        // `unitOf` answers `count` for a new texture, so `kTextureUnits` means that all units are
        // taken and this texture has none.
        if (!belongs || unitOf(paint.texture) == kTextureUnits)
            break;
        if (unitOf(paint.texture) == count)
            textures[count++] = paint.texture;
    }
    if (end - first < 2)
        return first + 1;

    leader.crowdTextureCount = count;
    for (size_t i = first; i < end; ++i) {
        Command& batch = commands[i];
        const auto plain = static_cast<float>(unitOf(batch.paint.texture));
        // Grey batches get -1 minus the unit, as the crowd program expects: unit 2 becomes -3.
        batch.unit = batch.paint.state ? -1 - plain : plain;
        // `fillIndices` gave the batches neighbouring ranges, so the leader's call can cover them
        // all, and a count of 0 leaves the others nothing to draw.
        if (i > first)
            leader.indexCount += std::exchange(batch.indexCount, 0);
    }
    return end;
}

bool DrawList::formCrowds(const Program* grey)
{
    const float largestShare = largestShareInCrowd(commands.size());
    if (largestShare <= 0)
        return false;
    int masks = 0; // these have a program of their own
    for (size_t i = 0; i < commands.size();) {
        // Above 0 from a mask up to its content, and what is drawn there is left out of crowds.
        // Nested masks add up.
        masks += (commands[i].kind == Kind::Mask) - (commands[i].kind == Kind::Content);
        i = masks == 0 ? formCrowd(i, largestShare, grey) : i + 1;
    }
    return true;
}

void DrawList::setUnits()
{
    GpuVertex* vertex = now.vertices.data();
    for (const Item& item : now.items.all()) {
        const float unit = item.isUnseen ? 0 : commands[item.command].unit;
        // An item's vertices get their unit together, so the first tells whether they need
        // writing. Those from `repeat` still carry their former one.
        if (item.vertexCount > 0 && vertex->unit != unit)
            for (uint32_t i = 0; i < item.vertexCount; ++i)
                vertex[i].unit = unit;
        vertex += item.vertexCount;
    }
}

static bool hasSameIndices(const DrawList::Item& a, const DrawList::Item& b)
{
    return a.command == b.command && a.vertexCount == b.vertexCount && a.cornerCount == b.cornerCount
        && a.isUnseen == b.isUnseen;
}

void DrawList::finish(bool withCrowds, const Program* grey)
{
    const std::span<const Item> items = now.items.all(), last = before.items.all();
    const auto isSame = [](const Item& a, const Item& b) { return isAlike(a, b) && a.cells == b.cells; };
    newIndices = !std::ranges::equal(now.corners.all(), before.corners.all());
    // When both lists are alike, the commands, indices and crowds of the last one still hold. The
    // items just copy their command numbers, which `setUnits` and the next comparison read.
    if (newIndices || !std::ranges::equal(items, last, isSame)) {
        formCommands();
        // Has to follow `formCommands`, as it compares the command numbers given there.
        newIndices |= !std::ranges::equal(items, last, hasSameIndices);
        fillIndices();
        // Crowds come last, because they add up index counts and rely on the ranges that
        // `fillIndices` has laid out.
        hasCrowds = withCrowds && formCrowds(grey);
    } else
        for (size_t i = 0; i < last.size(); ++i)
            now.items[i].command = last[i].command;
    if (hasCrowds)
        setUnits();
}

} // namespace engine
