#include "engine/draw/RenderTarget.h"

#include "engine/picture/Texture.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>
#include <vector>

namespace engine {

/// A stencil holds nothing between two targets, so all share one, resized when another size is drawn into. Only
/// targets inside each other need a second.
struct StencilBuffer {
    unsigned handle = 0;
    int width = 0;
    int height = 0;
};
static std::vector<StencilBuffer> stencils;
static size_t stencilsInUse = 0;

static void attachStencil(int width, int height)
{
    if (stencils.size() == stencilsInUse)
        glGenRenderbuffers(1, &stencils.emplace_back().handle);
    StencilBuffer& stencil = stencils[stencilsInUse];
    glBindRenderbuffer(GL_RENDERBUFFER, stencil.handle);
    if (stencil.width != width || stencil.height != height) {
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, width, height);
        stencil.width = width;
        stencil.height = height;
    }
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, stencil.handle);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil.handle);
    glDisable(GL_SCISSOR_TEST);
    glClearStencil(0);
    glClear(GL_STENCIL_BUFFER_BIT);
}

RenderTarget::RenderTarget(Texture* texture, bool withStencil)
    : texture(texture)
    , withStencil(withStencil)
{
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &oldFrameBuffer);
    glGetIntegerv(GL_VIEWPORT, oldViewport);
    glGenFramebuffers(1, &frameBuffer);
    if (!frameBuffer)
        return;
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture->getHandle(), 0);
    if (withStencil) {
        attachStencil(texture->getPixelWidth(), texture->getPixelHeight());
        ++stencilsInUse;
    }
    glViewport(0, 0, texture->getPixelWidth(), texture->getPixelHeight());
}

RenderTarget::~RenderTarget()
{
    if (!frameBuffer)
        return;
    if (withStencil)
        --stencilsInUse;
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(oldFrameBuffer));
    glViewport(oldViewport[0], oldViewport[1], oldViewport[2], oldViewport[3]);
    glDeleteFramebuffers(1, &frameBuffer);
}

Image readPixels(const Texture& texture)
{
    if (!texture.getHandle())
        return {};
    Image image { texture.getPixelWidth(), texture.getPixelHeight(), texture.isPremultiplied() };
    image.pixels.resize(size_t(image.width) * image.height * 4);
    const RenderTarget target(const_cast<Texture*>(&texture), false);
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    return image;
}

} // namespace engine
