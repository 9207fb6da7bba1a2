/*
 * Collects the triangles of a node tree in a list of clip coordinates, then uploads it and plays
 * its commands. A frame runs through beginFrame(), drawScene() and endFrame(). Passes form a
 * stack: the lowest is the frame's, and renderNow() and measure() put another on top for a while.
 * A scene without changes shows the last list again; otherwise subtrees that stayed the same are
 * copied from it. Drawn::lists numbers the lists, and moving it on out of turn forbids such reuse.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/CrowdProgram.h"
#include "engine/draw/DrawState.h"
#include "engine/scene/Node.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <cmath>
#include <vector>

namespace engine {

namespace {

    using Command = DrawList::Command;

    // What popClip() needs to undo one pushClip().
    struct Clip {
        Scissor before;
        bool isStencil;
    };

    /// One tree on its way to one target. A second exists while a picture is baked inside a frame.
    struct Pass : DrawPass {
        DrawList list;
        std::vector<Clip> clips;
        Transform worldToClip;
        Bounds visible;
        Bounds unclipped; // what lies in here needs no scissor

        void begin(const Transform& transform, const std::array<int, 4>& area)
        {
            worldToClip = transform;
            viewport = area;
            clips.clear();
            setScissor({});
        }
        // Keeps the scissor in pixels and its edges in clip coordinates. In a viewport from 0, 200
        // wide, a left edge at pixel 50 becomes 50 / 100 - 1 = -0.5. The default scissor stands
        // for no clip, so then nothing counts as cut.
        void setScissor(const Scissor& value)
        {
            scissor = value;
            if (scissor == Scissor()) {
                visible = {};
                unclipped = { -INFINITY, -INFINITY, INFINITY, INFINITY };
                return;
            }
            // At least 1, as an empty viewport would divide by zero.
            const float width = static_cast<float>(std::max(1, viewport[2])) / 2;
            const float height = static_cast<float>(std::max(1, viewport[3])) / 2;
            visible = { static_cast<float>(scissor.left - viewport[0]) / width - 1,
                static_cast<float>(scissor.bottom - viewport[1]) / height - 1,
                static_cast<float>(scissor.right - viewport[0]) / width - 1,
                static_cast<float>(scissor.top - viewport[1]) / height - 1 };
            // A pixel is painted only when its centre is covered. What reaches less than half a
            // pixel over the edge therefore looks the same without a scissor.
            static constexpr float kCoversNoPixel = 0.46f; // also where GL rounds corners to sixteenths of a pixel
            unclipped = { visible.left - kCoversNoPixel / width, visible.bottom - kCoversNoPixel / height,
                visible.right + kCoversNoPixel / width, visible.top + kCoversNoPixel / height };
        }
    };

} // namespace

struct Renderer::Data {
    // Pointers, so that a Pass& held by collect() stays valid when a nested one makes the vector
    // grow.
    std::vector<std::unique_ptr<Pass>> passes;
    // The place of the pass that is collecting; 0 is the frame's.
    size_t depth = 0;
    DrawTools tools;
    Size frameSize;
    Stats stats, lastStats;
    bool paints = true;
    bool hasContext = false;
    uint32_t lastList = 0; // the number of the frame's list
    bool isRepeated = false; // the frame shows that list again
    Drawn::Copied around; // of the subtree that is drawn now
    std::function<void(const Node&)> staleObserver;
    bool foundStale = false; // in this frame

    /// While a frame is drawn: the last list holds what must not be copied any more, such as textures that are gone.
    bool isForgotten() const { return lastList != Drawn::lists; }
    Pass& pass() { return *passes[depth]; }
    Pass& open()
    {
        // Closed passes stay in the vector, so a later one at the same depth uses their memory and
        // GL buffers again.
        if (++depth == passes.size())
            passes.push_back(std::make_unique<Pass>());
        return pass();
    }
    /// Until close(), what is drawn goes to another target.
    Pass& collect(const std::function<void()>& function, const Transform& worldToClip, Size targetPixels)
    {
        // This may come before the first frame, so the tools are made ready here too.
        prepare();
        Pass& pass = open();
        pass.begin(worldToClip, { 0, 0, static_cast<int>(targetPixels.width), static_cast<int>(targetPixels.height) });
        // Only the frame's list has an earlier one to copy from.
        pass.list.begin(false);
        function();
        return pass;
    }
    // Has to follow each collect(), once the caller has taken what it needs from the list.
    void close()
    {
        pass().list.release();
        --depth;
    }
    void prepare();
    void add(Texture* texture, ProgramState* state, BlendFunc blend, size_t vertexCount,
        std::span<const uint16_t> indices, const Bounds& bounds, int alpha);
    void upload(Pass& pass);
    void paint(Pass& pass);
    void execute(Pass& pass, bool isNew);
};

// The stencil is written only by fragments that aren't discarded, so the threshold decides which
// of them shape the mask.
static constexpr const char* kMaskFragmentText = R"(
precision mediump float;
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform float u_alphaThreshold;
void main()
{
    if (v_color.a * texture2D(u_texture, v_texCoord).a <= u_alphaThreshold)
        discard;
    gl_FragColor = v_color;
}
)";

Renderer::Renderer(bool paints)
    : data(std::make_unique<Data>())
{
    data->paints = paints;
    // The frame's pass exists from the start, so pass() is valid before any frame.
    data->passes.push_back(std::make_unique<Pass>());
}

Renderer::~Renderer()
{
    for (const auto& pass : data->passes) {
        const unsigned buffers[] = { pass->vertexBuffer, pass->indexBuffer };
        glDeleteBuffers(2, buffers);
    }
}

void Renderer::Data::prepare()
{
    // Asked each time, since the context may come and go. glGetString() gives null without one.
    hasContext = paints && glGetString(GL_VERSION);
    tools.plain = programs::get(programs::kPlain);
    tools.grey = programs::get(programs::kGrey); // built now, and not in the frame that first needs it
    // The white texture is made last, so having it means that the rest was already tried.
    if (!hasContext || tools.white)
        return;
    tools.smallCrowd = makeCrowdProgram(kSmallCrowdTextures);
    tools.largeCrowd = makeCrowdProgram(DrawList::kTextureUnits);
    tools.mask = Program::create(programs::plainVertexText, kMaskFragmentText, "mask");
    if (tools.mask)
        tools.alphaThreshold = tools.mask->getUniformLocation("u_alphaThreshold");
    tools.white = Texture::create(Image { 1, 1, false, { 255, 255, 255, 255 } });
}

// --- Collecting

bool Renderer::isInView(const Transform& toWorld, const Rect& rect) const
{
    const Pass& pass = data->pass();
    const Rect area = (pass.worldToClip * toWorld).apply(rect);
    // The area is the upright box around the rect. A turned rect may count as seen although only
    // its box touches the view.
    const bool isSeen = !Bounds { area.minX(), area.minY(), area.maxX(), area.maxY() }.within(pass.visible).isEmpty();
    // What is left out here might come into view elsewhere, so the subtree must not be moved as a
    // copy.
    if (!isSeen)
        bindToPlace();
    return isSeen;
}

// Raises the count in ListPlace::bound. When it has grown within a subtree's range, canMove()
// refuses to shift that range.
void Renderer::bindToPlace() const { data->pass().list.bindToPlace(); }

/// Adds triangles over the last vertices, or drops these when nothing of them can show.
void Renderer::Data::add(Texture* texture, ProgramState* state, BlendFunc blend, size_t vertexCount,
    std::span<const uint16_t> indices, const Bounds& bounds, int alpha)
{
    Pass& current = pass();
    // The area of a mask counts, seen or not.
    const bool isUnseen = alpha == 0 && blend.source == kBlendStraight.source && !state && !current.list.isInMask();
    if (bounds.within(current.visible).isEmpty() || isUnseen) {
        // Outside the view the place is the reason for dropping them; transparent ones would be
        // missing nowhere.
        if (!isUnseen)
            current.list.bindToPlace();
        // The caller has already put its vertices at the end of the list, so they are taken off
        // again.
        return current.list.getVertices().shrinkTo(current.list.getVertices().size() - vertexCount);
    }
    // A plain state without values looks like none, so it needn't part a drawable from its
    // stateless neighbours.
    if (state && state->getProgram() == tools.plain && !state->hasValues())
        state = nullptr;
    const bool isClipped = !current.unclipped.contains(bounds);
    if (isClipped)
        current.list.bindToPlace();
    current.list.addTriangles(
        texture, state, blend, current.scissor, isClipped, vertexCount, indices, bounds, current.visible);
}

void Renderer::addTriangles(const Transform& toWorld, Texture* texture, ProgramState* state, BlendFunc blend,
    std::span<const Vertex> vertices, std::span<const uint16_t> indices)
{
    if (vertices.empty() || indices.empty())
        return;
    Pass& pass = data->pass();
    const Transform transform = pass.worldToClip * toWorld;
    GpuVertex* next = pass.list.getVertices().extend(vertices.size());
    Bounds bounds = Bounds::nothing();
    int alpha = 0;
    for (const Vertex& vertex : vertices) {
        const Vec2 point = transform.apply(vertex.position);
        bounds.add(point.x, point.y);
        // Joined by or: the result is 0 only if every alpha is.
        alpha |= vertex.color.a;
        *next++ = { point.x, point.y, vertex.color, vertex.texCoord.x, vertex.texCoord.y };
    }
    data->add(texture, state, blend, vertices.size(), indices, bounds, alpha);
}

void Renderer::addQuad(
    const Transform& toWorld, Texture* texture, ProgramState* state, BlendFunc blend, const Quad& quad)
{
    addQuads(toWorld, texture, state, blend, { &quad, 1 });
}

/// Cuts upright quads as the scissor would, which takes a draw call of its own.
static void cutQuads(std::span<GpuVertex> corners, const Bounds& visible)
{
    for (; !corners.empty(); corners = corners.subspan(4)) {
        // Copies, since the loop changes the corners. First and last lie opposite each other, so
        // their differences span the quad both ways.
        const GpuVertex first = corners[0], last = corners[3];
        for (GpuVertex& corner : corners.first(4)) {
            // A quad from x 0 to 1 with u from 0 to 1, cut at 0.75: the right corners get u = 1 +
            // 1 * (0.75 - 1) / 1 = 0.75. The picture is cut and not squeezed.
            const float x = std::clamp(corner.x, visible.left, visible.right);
            const float y = std::clamp(corner.y, visible.bottom, visible.top);
            if (x != corner.x)
                corner.u += (last.u - first.u) * (x - corner.x) / (last.x - first.x);
            if (y != corner.y)
                corner.v += (last.v - first.v) * (y - corner.y) / (last.y - first.y);
            corner.x = x;
            corner.y = y;
        }
    }
}

/// Nearly all that is drawn comes here.
void Renderer::addQuads(
    const Transform& toWorld, Texture* texture, ProgramState* state, BlendFunc blend, std::span<const Quad> quads)
{
    Pass& pass = data->pass();
    const Transform t = pass.worldToClip * toWorld;
    GpuVertex* next = pass.list.getVertices().extend(4 * quads.size());
    Bounds bounds = Bounds::nothing();
    int alpha = 0;
    for (const auto& [place, color, texCoords] : quads) {
        // Corners share their edges, so the products are made once for each edge: eight
        // multiplications for a quad and not sixteen.
        const float ax[] = { t.a * place.minX(), t.a * place.maxX() },
                    bx[] = { t.b * place.minX(), t.b * place.maxX() };
        const float cy[] = { t.c * place.minY(), t.c * place.maxY() },
                    dy[] = { t.d * place.minY(), t.d * place.maxY() };
        // v begins with the far end, as the lower row of corners shows the lower rows of the
        // picture, which come last in it.
        const float u[] = { texCoords.minX(), texCoords.maxX() }, v[] = { texCoords.maxY(), texCoords.minY() };
        // Corners go lower left, lower right, upper left, upper right. cutQuads() relies on the
        // first and last being opposite.
        for (const int row : { 0, 1 })
            for (const int column : { 0, 1 }) {
                const float x = ax[column] + cy[row] + t.tx, y = bx[column] + dy[row] + t.ty;
                bounds.add(x, y);
                *next++ = { x, y, color, u[column], v[row] };
            }
        alpha |= color.a;
    }
    // Only quads whose sides run along the axes can be cut by clamping. Others keep their shape
    // and are marked as clipped in add().
    if (!pass.unclipped.contains(bounds) && t.b == 0 && t.c == 0) {
        pass.list.bindToPlace();
        // next stands behind the last corner written. After the cut the bounds lie within the
        // view, so add() asks for no scissor, or drops quads of which nothing is left.
        cutQuads({ next - 4 * quads.size(), next }, pass.visible);
        bounds = bounds.within(pass.visible);
    }
    data->add(texture, state, blend, 4 * quads.size(), {}, bounds, alpha);
}

void Renderer::addCustom(std::function<void()> command)
{
    // The command is called when the list is painted and not now, so what it captures has to live
    // until then.
    data->pass().list.addCustom(std::move(command), data->pass().scissor);
}

void Renderer::pushClip(const Transform& toWorld, const Rect& rect)
{
    Pass& pass = data->pass();
    const Transform transform = pass.worldToClip * toWorld;
    static constexpr float kUpright = 1e-6f;
    // A quarter turn counts as upright too: there a and d vanish, and the rect still has sides
    // along the axes.
    const bool isUpright = (std::abs(transform.b) < kUpright && std::abs(transform.c) < kUpright)
        || (std::abs(transform.a) < kUpright && std::abs(transform.d) < kUpright);
    // Every push leaves an entry, also one that uses the stencil, so that pushes and pops stay in
    // step.
    pass.clips.push_back({ pass.scissor, !isUpright });
    pass.list.bindToPlace(); // its edges are rounded to pixels
    if (!isUpright) {
        // The rect itself is drawn as the mask. What comes after endStencilMask() is its content,
        // until popClip() ends the stencil.
        beginStencil(false, 1);
        addQuad(toWorld, nullptr, nullptr, kBlendStraight, { rect });
        endStencilMask();
        return;
    }
    const Rect area = transform.apply(rect);
    auto pixel = [](float ratio, int start, int length) {
        // In a viewport from 0, 200 wide, 0.5 becomes 50 + 100 = 150. Clamping first keeps far
        // edges at the viewport's border, where they can't overflow the 16 bits.
        return static_cast<int16_t>(start + std::lround(std::clamp(ratio, -1.f, 1.f) * 0.5f * length + 0.5f * length));
    };
    Scissor scissor { pixel(area.minX(), pass.viewport[0], pass.viewport[2]),
        pixel(area.minY(), pass.viewport[1], pass.viewport[3]), pixel(area.maxX(), pass.viewport[0], pass.viewport[2]),
        pixel(area.maxY(), pass.viewport[1], pass.viewport[3]) };
    // A clip can only narrow the one around it. The default scissor has the widest limits, so it
    // changes nothing here.
    scissor.left = std::max(scissor.left, pass.scissor.left);
    scissor.bottom = std::max(scissor.bottom, pass.scissor.bottom);
    scissor.right = std::min(scissor.right, pass.scissor.right);
    scissor.top = std::min(scissor.top, pass.scissor.top);
    // Without overlap the edges would cross: 80 to 120 inside 0 to 50 gives left 80 and right 50.
    // Raising right to 80 makes the width 0, where GL would refuse a negative one.
    scissor.right = std::max(scissor.right, scissor.left);
    scissor.top = std::max(scissor.top, scissor.bottom);
    pass.setScissor(scissor);
}

void Renderer::popClip()
{
    Pass& pass = data->pass();
    // A pop without a push does nothing.
    if (pass.clips.empty())
        return;
    const Clip clip = pass.clips.back();
    pass.clips.pop_back();
    if (clip.isStencil)
        endStencil();
    pass.setScissor(clip.before);
}

// The calls go in order: beginStencil(), the shapes of the mask, endStencilMask(), the content,
// endStencil().
void Renderer::beginStencil(bool inverted, float alphaThreshold)
{
    data->pass().list.beginStencil(inverted, alphaThreshold, data->pass().scissor);
}

void Renderer::endStencilMask() { data->pass().list.endStencilMask(); }

void Renderer::endStencil() { data->pass().list.endStencil(data->pass().scissor); }

// --- Drawing

/// Finishes the list and gives it to GL, unless that has it already.
void Renderer::Data::upload(Pass& pass)
{
    DrawList& list = pass.list;
    // Comes before both uploads, as it completes what they send. The list also learns whether both
    // crowd programs could be built.
    list.finish(tools.smallCrowd && tools.largeCrowd, tools.grey);
    if (!pass.vertexBuffer) {
        unsigned buffers[2] = {};
        glGenBuffers(2, buffers);
        pass.vertexBuffer = buffers[0];
        pass.indexBuffer = buffers[1];
    }
    const auto fill = [](unsigned target, unsigned buffer, auto& data) {
        glBindBuffer(target, buffer);
        // Gives the buffer new storage each time, so the driver needn't wait until GL has done
        // with the old data.
        glBufferData(target, static_cast<GLsizeiptr>(data.size() * sizeof(*data.data())), data.data(), GL_STREAM_DRAW);
    };
    fill(GL_ARRAY_BUFFER, pass.vertexBuffer, list.getVertices());
    // Otherwise the indices from an earlier upload still hold and are left in their buffer.
    if (list.hasNewIndices())
        fill(GL_ELEMENT_ARRAY_BUFFER, pass.indexBuffer, list.indices);
}

void Renderer::Data::paint(Pass& pass)
{
    const DrawList& list = pass.list;
    DrawState state(pass, tools);
    using Kind = DrawList::Kind;
    for (const Command& command : list.commands) {
        switch (command.kind) {
        case Kind::Triangles:
            state.draw(command);
            break;
        case Kind::Custom:
            // A custom command may leave GL in any state, so end() comes before it and begin()
            // sets things up again after it.
            state.end();
            list.getCustoms()[command.custom]();
            state.begin();
            break;
        case Kind::Mask:
            state.beginMask(command);
            break;
        case Kind::Content:
            state.beginContent();
            break;
        case Kind::EndStencil:
            state.endStencil(command);
        }
    }
    state.end();
    // Added up, so that pictures painted within a frame count in its numbers.
    stats.drawCalls += state.drawCalls;
    stats.triangles += state.triangles;
}

void Renderer::Data::execute(Pass& pass, bool isNew)
{
    if (!paints)
        return;
    if (!hasContext) {
        // Custom commands run even when there is nothing to paint on.
        for (const auto& custom : pass.list.getCustoms())
            custom();
        // Otherwise the next frame could repeat this list without an upload, from buffers that
        // never held it.
        Drawn::forgetAll(); // GL has never got this list
        return;
    }
    if (isNew)
        upload(pass);
    paint(pass);
}

// The caller has bound the target already. The list is painted before close() releases it, and the
// viewport is put back for whoever was drawing.
void Renderer::renderNow(const std::function<void()>& collect, const Transform& worldToClip, Size targetPixels)
{
    int viewport[4] = {};
    glGetIntegerv(GL_VIEWPORT, viewport);
    data->execute(data->collect(collect, worldToClip, targetPixels), true);
    data->close();
    glViewport(viewport[0], viewport[1], viewport[2], viewport[3]);
}

Rect Renderer::measure(const std::function<void()>& collect, const Transform& worldToClip, Size targetPixels)
{
    // A copy of the bounds, as close() releases the list.
    const Bounds bounds = data->collect(collect, worldToClip, targetPixels).list.getBounds();
    data->close();
    if (bounds.isEmpty())
        return {};
    // From clip coordinates back to units: with 200 units across the target, -1 to 0 becomes 0 to
    // 100.
    return worldToClip.inverted().apply(
        Rect(bounds.left, bounds.bottom, bounds.right - bounds.left, bounds.top - bounds.bottom));
}

const Transform& Renderer::getWorldToClip() const { return data->pass().worldToClip; }

float Renderer::getPixelScale() const
{
    static constexpr float kSteps = 0x10000; // so that 1 is 1 on a target of any width, and texts share their glyphs
    const Pass& pass = data->pass();
    // Clip coordinates span 2 across the viewport: 480 units on 960 pixels give 2 / 480 * 960 / 2
    // = 2 pixels for a unit.
    const float scale
        = Vec2 { pass.worldToClip.a, pass.worldToClip.b }.length() * static_cast<float>(pass.viewport[2]) / 2;
    return std::round(scale * kSteps) / kSteps;
}

// Draws at once and not through the list. part is the share of the texture that fills the target,
// measured from its first row and column.
void Renderer::drawFullScreen(Texture* texture, ProgramState* state, BlendFunc blend, Vec2 part)
{
    Program* program = state ? state->getProgram() : programs::get(programs::kPlain);
    if (!texture || !program || !program->getHandle())
        return;
    const GpuVertex corners[]
        = { { -1, -1, {}, 0, 0 }, { 1, -1, {}, part.x, 0 }, { -1, 1, {}, 0, part.y }, { 1, 1, {}, part.x, part.y } };
    // With no buffer bound, the pointers below are read as addresses in memory, which here lead
    // into corners.
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    // Before any uniform is set, as these go to the program in use.
    glUseProgram(program->getHandle());
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture->getHandle());
    glUniform1i(program->getUniformLocation("u_texture"), 0);
    if (state)
        state->apply();
    glEnable(GL_BLEND);
    glBlendFunc(blend.source, blend.destination);
    for (unsigned attribute = 0; attribute < 3; ++attribute)
        glEnableVertexAttribArray(attribute);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(GpuVertex), &corners->x);
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(GpuVertex), &corners->color);
    glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, sizeof(GpuVertex), &corners->u);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
}

void Renderer::beginFrame(Size frameSize, const Rect& viewport, Size windowSize)
{
    data->prepare();
    data->depth = 0;
    data->frameSize = frameSize;
    data->stats = {};
    data->foundStale = false;
    // Puts 0 to the window's size onto -1 to 1: in a window 800 wide, 200 becomes 0.5 - 1 = -0.5.
    const Transform worldToClip { 2 / std::max(1.f, windowSize.width), 0, 0, 2 / std::max(1.f, windowSize.height), -1,
        -1 };
    const std::array area { static_cast<int>(std::lround(viewport.minX())),
        static_cast<int>(std::lround(viewport.minY())), static_cast<int>(std::lround(viewport.size.width)),
        static_cast<int>(std::lround(viewport.size.height)) };
    Pass& pass = data->pass();
    // The list holds clip coordinates, so with another window or viewport none of it fits any
    // more.
    if (!(pass.worldToClip == worldToClip && pass.viewport == area))
        Drawn::forgetAll();
    pass.begin(worldToClip, area);
    if (!data->hasContext)
        return;
    // Clearing obeys the scissor and the colour mask, so both are opened first.
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClearStencil(0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Renderer::drawScene(Node* scene)
{
    // False as soon as forgetAll() has been called since the last list began.
    const bool followsLast = data->lastList == Drawn::lists;
    // The scene itself must have been noted in the last list and not have changed since. With an
    // observer each frame is collected, as there would be nothing to compare otherwise.
    data->isRepeated = followsLast && scene && scene->drawn && scene->drawn->list == Drawn::lists
        && scene->changedAt < Drawn::lists && !data->staleObserver;
    if (data->isRepeated)
        return;
    // If list 7 is forgotten halfway, the nodes after that note 8. One step to 9 would let them
    // pass for nodes of the last list; two steps make it 10, and none does.
    if (!followsLast)
        Drawn::forgetAll(); // also what was drawn after the change
    data->lastList = ++Drawn::lists;
    data->pass().list.begin(followsLast);
    if (scene)
        draw(*scene, {});
}

/// A setter marks its node and those above it. A node that stands notes which part of the list its subtree has made.
/// The next frame visits what has changed and copies the rest, shifted where it has only moved. What lay inside a
/// copied part catches up when its parent is visited again. Who changes something that no node knows of calls
/// Drawn::forgetAll().
void Renderer::draw(Node& node, const Transform& parentToWorld)
{
    // While list 10 is collected, a changedAt of 9 or more counts: the node may differ from what
    // list 9 holds.
    const bool hasChanged = node.changedAt + 1 >= Drawn::lists;
    const bool isLeaf = node.children.empty() && node.inner.empty(); // is drawn as fast as it is copied
    // Only the frame's list has one before it, and a mask is drawn by other rules.
    if ((isLeaf && (hasChanged || !data->staleObserver)) || data->depth > 0 || data->pass().list.isInMask()
        || data->isForgotten())
        return node.visit(*this, parentToWorld);
    // Kept here and put back at the end, so the node's siblings again see what happened to their
    // parent.
    const Drawn::Copied around = data->around;
    // A node visited in list 10 and copied whole in 11 and 12 leaves its children at 10. When it
    // is visited in 13, they match since = 10, and follow() brings their places up to list 12.
    if (node.drawn && node.drawn->list == around.since)
        node.drawn->follow(around); // it went with what is around it
    const bool isInLastList = node.drawn && node.drawn->list + 1 == Drawn::lists;
    // Handed down to the children. The default's since matches no list, so they don't follow
    // anything then.
    data->around = isInLastList ? node.drawn->copied : Drawn::Copied();
    if (hasChanged) // it will change again
        node.visit(*this, parentToWorld);
    else
        drawOrCopy(node, parentToWorld, isInLastList);
    data->around = around;
}

/// Whether a copy of it may be moved. Each move rounds its corners once more, which shows where a picture isn't
/// smoothed, as on the land of the maps: so a single quad is made anew, at no higher cost, and the others in time.
static bool canMove(const Drawn& drawn)
{
    static constexpr uint32_t kMostMoves = 1000;
    // Equal counts at both ends mean that nothing in the range was cut or left out because of its
    // place.
    return drawn.first.bound == drawn.end.bound && drawn.end.vertices - drawn.first.vertices > 4
        && drawn.copied.moves < kMostMoves;
}

/// Draws a node of which at most the place has changed.
void Renderer::drawOrCopy(Node& node, const Transform& parentToWorld, bool isInLastList)
{
    if (!node.drawn)
        node.drawn = std::make_unique<Drawn>();
    Drawn& drawn = *node.drawn;
    Pass& pass = data->pass();
    const ListPlace start = pass.list.getEnd();
    const Transform toWorld = parentToWorld * node.getTransformToParent();
    const Vec2 way { toWorld.tx - drawn.toWorld.tx, toWorld.ty - drawn.toWorld.ty };
    const Transform& toClip = pass.worldToClip;
    // A way is a difference, so the shift of the projection drops out: at 2 / 800 for a unit, 8
    // units are 0.02.
    const Vec2 wayInList { toClip.a * way.x + toClip.c * way.y, toClip.b * way.x + toClip.d * way.y };
    // Compared exactly, since a copy can only be shifted. Any turn or change of scale needs a new
    // drawing.
    const bool isTurned = toWorld.a != drawn.toWorld.a || toWorld.b != drawn.toWorld.b || toWorld.c != drawn.toWorld.c
        || toWorld.d != drawn.toWorld.d;
    // A copy that stays in place may hold cut parts, as the same scissor cuts them alike; only a
    // moved one has to pass canMove().
    const bool canCopy
        = isInLastList && !isTurned && drawn.scissor == pass.scissor && (way == Vec2() || canMove(drawn));
    if (canCopy && !data->staleObserver
        && pass.list.repeat(drawn.first, drawn.end, wayInList, pass.visible, pass.unclipped)) {
        // Adds up how far the subtree has gone in the list and in the world since its last visit,
        // which the nodes inside catch up with later.
        drawn.copied.inList = drawn.copied.inList + (start - drawn.first);
        drawn.copied.inWorld = drawn.copied.inWorld + way;
        drawn.copied.moves += !(way == Vec2());
    } else {
        node.visit(*this, parentToWorld);
        // The visit has brought the children up to date, so the sums begin again at zero from this
        // list.
        drawn.copied = { Drawn::lists };
        const ListPlace end = pass.list.getEnd();
        // With an observer the node was drawn in full, and a copy is put behind it to compare the
        // two. A node whose copy differs is reported, but only the first in a frame.
        if (canCopy && data->staleObserver && !data->isForgotten()
            && pass.list.repeat(drawn.first, drawn.end, wayInList, pass.visible, pass.unclipped)
            && !pass.list.takeCopy(start, end) && !std::exchange(data->foundStale, true))
            data->staleObserver(node);
    }
    // What the next frame compares with. The end is read last, after the visit or the copy has
    // added its part.
    drawn.list = Drawn::lists;
    drawn.scissor = pass.scissor;
    drawn.toWorld = toWorld;
    drawn.first = start;
    drawn.end = pass.list.getEnd();
}

void Renderer::setStaleObserver(std::function<void(const Node&)> observer)
{
    data->staleObserver = std::move(observer);
}

void Renderer::endFrame()
{
    // A repeated list is painted from the buffers that GL already has.
    data->execute(data->pass(), !data->isRepeated);
    data->pass().list.release();
    // Put aside here, so that getStats() gives a finished frame also while the next one is under
    // way.
    data->lastStats = data->stats;
}

Image Renderer::capture() const
{
    Image image { static_cast<int>(data->frameSize.width), static_cast<int>(data->frameSize.height) };
    // Nothing can be read without a context or before a frame has set a size.
    if (image.width <= 0 || image.height <= 0 || !data->hasContext)
        return {};
    const size_t row = size_t(image.width) * 4;
    image.pixels.resize(row * image.height);
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    // Swaps rows from both ends towards the middle: with 3 rows, 0 and 2 change places and 1
    // stays.
    for (int y = 0; y < image.height / 2; ++y) // GL begins at the bottom
        std::swap_ranges(
            &image.pixels[y * row], &image.pixels[y * row] + row, &image.pixels[(image.height - 1 - y) * row]);
    return image;
}

const Renderer::Stats& Renderer::getStats() const { return data->lastStats; }

} // namespace engine
