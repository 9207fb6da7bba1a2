/*
 * Sends GL drawing into a texture for as long as an object lives, then puts the old framebuffer
 * and viewport back. Stencil buffers come from a shared pool whose first stencilsInUse entries
 * belong to living targets, so targets with a stencil have to end in the reverse order of their
 * making. Reading a texture back works through such a target too.
 */
#include "engine/draw/RenderTarget.h"

#include "engine/draw/GlName.h"
#include "engine/picture/Texture.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>
#include <algorithm>
#include <span>
#include <vector>

namespace engine {

/// A stencil holds nothing between two targets, so all share a few. Each has to be of its target's very size.
struct StencilBuffer {
    GlName handle;
    int width = 0;
    int height = 0;
};
static std::vector<StencilBuffer> stencils; // those in use first: targets may lie inside each other
static size_t stencilsInUse = 0;

/// One of that size, a new one, or the smallest: making the window's anew takes milliseconds.
static StencilBuffer& chooseStencil(int width, int height)
{
    static constexpr size_t kMostIdle = 3;
    const auto idle = std::span(stencils).subspan(stencilsInUse);
    auto found = std::ranges::find_if(
        idle, [=](const StencilBuffer& one) { return one.width == width && one.height == height; });
    if (found == idle.end() && idle.size() >= kMostIdle)
        found = std::ranges::min_element(idle, {}, [](const StencilBuffer& one) { return one.width * one.height; });
    // With fewer than three idle buffers and none that fits, this is the end of the pool and a new
    // one is added. With three, the smallest is taken and gets new storage.
    const size_t index = stencilsInUse + static_cast<size_t>(found - idle.begin());
    if (index == stencils.size())
        stencils.emplace_back();
    // Moves the chosen one to the border of those in use, where the caller's ++stencilsInUse takes
    // it in.
    std::swap(stencils[index], stencils[stencilsInUse]);
    return stencils[stencilsInUse];
}

static void attachStencil(int width, int height)
{
    StencilBuffer& stencil = chooseStencil(width, height);
    // The handle is 0 when new and also after a loss of the context. The assignment sets the size
    // to 0 as well, so storage is allotted below.
    if (!stencil.handle) {
        unsigned name = 0;
        glGenRenderbuffers(1, &name);
        stencil = { name };
    }
    glBindRenderbuffer(GL_RENDERBUFFER, stencil.handle);
    if (stencil.width != width || stencil.height != height) {
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, width, height);
        stencil.width = width;
        stencil.height = height;
    }
    // One packed buffer serves both points, as GLES2 has no common one for depth and stencil.
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, stencil.handle);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil.handle);
    // Clearing obeys the scissor, which would leave old values outside of it.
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
    // Without a framebuffer nothing is redirected, and the destructor has nothing to undo.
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
    // Row 0 of the texture is the upper row of the picture, so nothing is turned over here.
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    return image;
}

} // namespace engine
