#pragma once

#include "engine/base/Ref.h"
#include "engine/picture/Image.h"

namespace engine {

class Texture;

/// As long as it lives, what is drawn goes into the texture. Then the target and viewport before are back.
class RenderTarget {
public:
    RenderTarget(Texture* texture, bool withStencil);
    ~RenderTarget();
    RenderTarget(const RenderTarget&) = delete;
    RenderTarget& operator=(const RenderTarget&) = delete;

private:
    RefPtr<Texture> texture;
    unsigned frameBuffer = 0;
    int oldFrameBuffer = 0;
    int oldViewport[4] = {};
    bool withStencil;
};

/// Empty without a GL context.
Image readPixels(const Texture& texture);

} // namespace engine
