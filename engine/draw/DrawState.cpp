/*
 * Carries out the commands of a list as GL calls, remembering what was set last in order to skip
 * what is already so. begin() must come before drawing and again after foreign calls, as it binds
 * the buffers and makes the remembered values unlike any real ones. Stencils run through
 * beginMask(), beginContent() and endStencil(): the mask's triangles move the stencil value of
 * their pixels, and the content is drawn only where that equals the current level. Nested stencils
 * raise the level by one each and lower it again at their end.
 */
#include "engine/draw/DrawState.h"

#include <GLES2/gl2.h>

namespace engine {

DrawState::DrawState(const DrawPass& pass, const DrawTools& tools)
    : pass(pass)
    , tools(tools)
{
    // Whatever is bound now becomes the target. It has to be read before begin(), which binds it
    // again each time.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frameBuffer);
    begin();
}

void DrawState::begin()
{
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(frameBuffer));
    glViewport(pass.viewport[0], pass.viewport[1], pass.viewport[2], pass.viewport[3]);
    glBindBuffer(GL_ARRAY_BUFFER, pass.vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, pass.indexBuffer);
    for (unsigned attribute = 0; attribute < 4; ++attribute)
        glEnableVertexAttribArray(attribute);
    glActiveTexture(GL_TEXTURE0);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // No draw asks for these values, so the next one sets everything again. The level and the mask
    // flags are kept instead, so that a stencil can go on after foreign calls.
    program = nullptr;
    state = nullptr;
    textures = {};
    blend = { ~0u, ~0u };
    firstVertex = ~size_t(0);
    applyScissor(pass.scissor, true);
    applyStencil();
}

void DrawState::end()
{
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
    glDisableVertexAttribArray(1);
    glDisableVertexAttribArray(3);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
}

void DrawState::draw(const Command& command)
{
    if (command.indexCount == 0)
        return;
    applyScissor(command.paint.scissor, false);
    if (command.crowdTextureCount > 0) {
        const bool isSmall = command.crowdTextureCount <= kSmallCrowdTextures;
        applyProgram(isSmall ? tools.smallCrowd : tools.largeCrowd);
        // Units without a texture of the crowd get the white one: with three textures the small
        // program has white in unit 3, with five the large one has it in units 5 to 7.
        for (size_t unit = 0; unit < (isSmall ? kSmallCrowdTextures : textures.size()); ++unit)
            applyTexture(unit, unit < command.crowdTextureCount ? command.crowdTextures[unit] : nullptr);
    } else {
        if (inMask && alphaThreshold < 1 && tools.mask) { // without it the whole area counts
            applyProgram(tools.mask);
            glUniform1f(tools.alphaThreshold, alphaThreshold);
        } else
            applyState(command.paint.state);
        // Has to follow applyState(), which may bind other textures and then forgets the
        // remembered ones.
        applyTexture(0, command.paint.texture);
    }
    applyBlend(command.paint.blend);
    drawElements(command);
}

void DrawState::beginMask(const Command& command)
{
    if (inMask) {
        // While this count is above zero, beginContent() and endStencil() pass over the inner
        // stencil, so its mask and content both simply count as parts of the outer mask.
        ++masksInMask; // a mask has no masks of its own
        return;
    }
    inMask = true;
    inverted = command.isInverted;
    alphaThreshold = command.alphaThreshold;
    // From level 0 the whole region goes to 1, and the mask then lowers its own pixels to 0.
    // Content is drawn at 1, so beginContent() must not raise the level again.
    if (inverted) { // all of it counts, and the mask takes away
        change(GL_INCR, level, command);
        ++level;
    }
    applyStencil();
}

void DrawState::beginContent()
{
    if (masksInMask > 0)
        return;
    inMask = false;
    if (!inverted)
        ++level;
    applyStencil();
}

void DrawState::endStencil(const Command& command)
{
    if (masksInMask > 0) {
        --masksInMask;
        return;
    }
    // Brings the pixels that still have this level back to the one around the stencil, so that the
    // next one finds them as this one did.
    change(GL_DECR, level, command);
    --level;
    applyStencil();
}

void DrawState::drawElements(const Command& command)
{
    // The 16-bit indices count from the command's first vertex, so the attributes are moved there
    // instead. The pointers are byte offsets into the bound vertex buffer.
    if (command.firstVertex != firstVertex) {
        firstVertex = command.firstVertex;
        const size_t start = firstVertex * sizeof(GpuVertex);
        auto at = [start](size_t offset) { return reinterpret_cast<const void*>(start + offset); };
        static constexpr GLsizei kStride = sizeof(GpuVertex);
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, kStride, at(offsetof(GpuVertex, x)));
        glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, kStride, at(offsetof(GpuVertex, color)));
        glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, kStride, at(offsetof(GpuVertex, u)));
        glVertexAttribPointer(3, 1, GL_FLOAT, GL_FALSE, kStride, at(offsetof(GpuVertex, unit)));
    }
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(command.indexCount), GL_UNSIGNED_SHORT,
        reinterpret_cast<const void*>(command.firstIndex * sizeof(uint16_t)));
    ++drawCalls;
    triangles += static_cast<int>(command.indexCount / 3);
}

void DrawState::applyProgram(Program* next)
{
    if (next == program)
        return;
    program = next;
    // A state belongs to its program, so it is applied again when that returns.
    state = nullptr;
    glUseProgram(program->getHandle());
}

void DrawState::applyState(ProgramState* next)
{
    applyProgram(next ? next->getProgram() : tools.plain.get());
    if (next && next != state) {
        next->apply();
        textures = {}; // it may bring its own
    }
    state = next;
}

void DrawState::applyTexture(size_t unit, Texture* texture)
{
    Texture* next = texture ? texture : tools.white.get();
    if (next == textures[unit])
        return;
    textures[unit] = next;
    if (unit > 0)
        glActiveTexture(GL_TEXTURE0 + static_cast<unsigned>(unit));
    glBindTexture(GL_TEXTURE_2D, next->getHandle());
    if (unit > 0)
        glActiveTexture(GL_TEXTURE0);
}

void DrawState::applyBlend(BlendFunc next)
{
    if (next == blend)
        return;
    blend = next;
    // The alpha gathers as coverage, so that a baked picture is premultiplied whatever was drawn into it.
    // Light that is only added covers nothing.
    const bool adds = blend.destination == GL_ONE;
    const bool replaces = blend.destination == GL_ZERO;
    // Ordinary drawing of alpha 0.5 over 0.5 gives 0.5 + 0.5 * (1 - 0.5) = 0.75. Adding keeps the
    // alpha that is there, and replacing takes the new one.
    glBlendFuncSeparate(blend.source, blend.destination, adds ? GL_ZERO : GL_ONE,
        adds           ? GL_ONE
            : replaces ? GL_ZERO
                       : GL_ONE_MINUS_SRC_ALPHA);
}

void DrawState::applyScissor(const Scissor& next, bool always)
{
    if (next == scissor && !always)
        return;
    scissor = next;
    if (scissor == Scissor()) {
        glDisable(GL_SCISSOR_TEST);
        return;
    }
    glEnable(GL_SCISSOR_TEST);
    glScissor(scissor.left, scissor.bottom, scissor.right - scissor.left, scissor.top - scissor.bottom);
}

void DrawState::applyStencil()
{
    const GLboolean colors = !inMask;
    glColorMask(colors, colors, colors, colors);
    if (!inMask && level == 0) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    // A pixel that the mask has moved no longer equals the level, so overlapping triangles count
    // only once. From level 0 a plain mask raises its pixels to 1, where beginContent() then
    // draws.
    glStencilFunc(GL_EQUAL, level, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, !inMask ? GL_KEEP : inverted ? GL_DECR : GL_INCR);
}

void DrawState::change(unsigned operation, int from, const Command& command)
{
    applyScissor(command.paint.scissor, false);
    // The plain program takes the region whole, whatever alpha threshold the mask has. Colours
    // stay off and the stencil stays set for this afterwards, so callers must go on to
    // applyStencil().
    applyState(nullptr);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(GL_EQUAL, from, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, operation);
    drawElements(command);
}

} // namespace engine
