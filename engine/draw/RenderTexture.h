#pragma once

#include "engine/base/Types.h"
#include "engine/draw/Sprite.h"
#include "engine/picture/Image.h"

#include <memory>
#include <string>

namespace engine {

class RenderTarget;

/// Binds a texture as the target of what is drawn, and puts the old target back.
class FrameGrabber : public Ref {
public:
    static FrameGrabber* create(bool withDepthStencil = false);
    ~FrameGrabber() override;
    void grab(Texture* texture); // what is drawn from now on goes into the texture
    void finish(); // back to the target before

private:
    FrameGrabber() = default;
    std::unique_ptr<RenderTarget> target; // while it grabs
    bool depthStencil = false;
};

/// A picture that nodes are baked into. It stands upright, centred on the node's position.
class RenderTexture : public Node {
public:
    static RenderTexture* create(int width, int height); // whole design units, at least one
    void clear(Color color);
    /// Draws a subtree now: its own position counts, its parents' place, opacity and visibility don't.
    void draw(Node* node);
    void draw(Renderer& renderer, const Transform& toWorld) override;
    /// The same in place of all that was drawn. Its texture is only as large as what the subtree paints. In a new GL
    /// context it is baked again if the subtree still lives; what was only drawn is gone then.
    void bake(Node* node);
    Sprite* getSprite() const { return sprite; }
    Texture* getTexture() const { return sprite->getTexture(); }
    Image getImage() const;
    bool saveToFile(const std::string& path) const; // PNG with alpha

private:
    void hold(const Rect& part);

    RefPtr<Sprite> sprite; // without a picture until something is drawn
    Rect whole;
    Rect held; // the part of it that the texture holds
    WeakPtr<Node> baked;
};

} // namespace engine
