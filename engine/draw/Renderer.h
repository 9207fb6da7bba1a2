#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/draw/Program.h"
#include "engine/picture/Image.h"
#include "engine/picture/Texture.h"

#include <array>
#include <functional>
#include <memory>
#include <span>

namespace engine {

class Node;

struct Vertex {
    Vec2 position; // in its node's space
    Color color;
    Vec2 texCoord; // 0..1, the texture's first row at 0
};

struct Quad {
    Rect place; // in its node's space
    Color color;
    Rect texCoords; // from what shows in the upper left corner; a negative side flips the picture
};

/// Collects what the tree draws, and paints it as if in that order, in few draw calls: see DrawList.
class Renderer {
public:
    /// Without painting it only collects, for who wants to look at that.
    explicit Renderer(bool paints = true);
    ~Renderer();

    /// Draws a node in its place below another. While nothing in it changes, that is a copy of what the last frame
    /// drew: see Node::markChanged().
    void draw(Node& node, const Transform& parentToWorld);
    /// False when nothing inside this rectangle can show: who has many vertices to make asks first.
    bool isInView(const Transform& toWorld, const Rect& rect) const;
    /// What is drawn now would look different in another place: it cannot be moved as a copy. Clips, stencils, custom
    /// commands and what isn't in view do this by themselves.
    void bindToPlace() const;
    /// Null program state: the plain one. The indices make triangles.
    void addTriangles(const Transform& toWorld, Texture* texture, ProgramState* state, BlendFunc blend,
        std::span<const Vertex> vertices, std::span<const uint16_t> indices);
    void addQuad(const Transform& toWorld, Texture* texture, ProgramState* state, BlendFunc blend, const Quad& quad);
    void addQuads(
        const Transform& toWorld, Texture* texture, ProgramState* state, BlendFunc blend, std::span<const Quad> quads);
    /// Runs between its neighbours at GL time; matrix, viewport, frame buffer and blending are put back after it.
    void addCustom(std::function<void()> command);

    /// What is drawn until popClip() shows only inside the rectangle as this transform places it; nested ones meet.
    void pushClip(const Transform& toWorld, const Rect& rect);
    void popClip();

    /// Marks one step of stencil clipping; see ClippingNode.
    void beginStencil(bool inverted, float alphaThreshold); // the mask follows
    void endStencilMask(); // the content follows
    void endStencil();

    /// Collects and draws a subtree by itself, in the middle of anything, with this world-to-target transform.
    void renderNow(const std::function<void()>& collect, const Transform& worldToClip, Size targetPixels);
    /// Where that would paint, before it is brought to the target.
    Rect measure(const std::function<void()>& collect, const Transform& worldToClip, Size targetPixels);
    /// Of what is collected now: x and y from -1 to 1 fill the target.
    const Transform& getWorldToClip() const;
    /// Pixels per design unit: texts make their glyphs for it.
    float getPixelScale() const;
    /// Fills the viewport with the lower left part of a texture, at once: for the passes of effects, at GL time.
    static void drawFullScreen(Texture* texture, ProgramState* state, BlendFunc blend, Vec2 part = { 1, 1 });

    void beginFrame(Size frameSize, const Rect& viewport, Size windowSize);
    void drawScene(Node* scene); // once in a frame
    void endFrame();
    /// The last frame as a picture.
    Image capture() const;

    struct Stats {
        int drawCalls = 0;
        int triangles = 0;
    };
    const Stats& getStats() const; // of the last frame

    /// For tests: what would be a copy is drawn anew, and this hears of the first node in a frame where that makes a
    /// difference: a setter has forgotten markChanged(). It is the innermost one.
    void setStaleObserver(std::function<void(const Node& node)> observer);

private:
    void drawOrCopy(Node& node, const Transform& parentToWorld, bool isInLastList);

    struct Data;
    std::unique_ptr<Data> data;
};

} // namespace engine
