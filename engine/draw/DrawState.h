#pragma once

#include "engine/draw/DrawList.h"

namespace engine {

/// Where a list is painted, and the buffers that hold it.
struct DrawPass {
    std::array<int, 4> viewport {};
    Scissor scissor;
    GlName vertexBuffer, indexBuffer;
};

inline constexpr size_t kSmallCrowdTextures = 4; // some processors read every texture of a program for every pixel

/// What all passes draw with.
struct DrawTools {
    RefPtr<Program> plain, grey;
    RefPtr<Program> smallCrowd, largeCrowd;
    RefPtr<Program> mask;
    int alphaThreshold = -1; // the uniform of that one
    RefPtr<Texture> white; // under everything that has no picture
};

/// What GL was told last, so that it is told only what changes.
class DrawState {
public:
    using Command = DrawList::Command;

    DrawState(const DrawPass& pass, const DrawTools& tools);
    /// Also after foreign GL calls.
    void begin();
    /// Leaves nothing that would surprise a custom command or the host.
    void end();
    void draw(const Command& command);
    void beginMask(const Command& command);
    void beginContent();
    void endStencil(const Command& command);

    int drawCalls = 0;
    int triangles = 0;

private:
    void drawElements(const Command& command);
    void applyProgram(Program* next);
    void applyState(ProgramState* next);
    /// Unit 0 is the active one afterwards.
    void applyTexture(size_t unit, Texture* texture);
    void applyBlend(BlendFunc next);
    void applyScissor(const Scissor& next, bool always);
    /// Everything that shows has the stencil value `level`; what is masked away has a lower one.
    void applyStencil();
    /// Changes all pixels of the command's region that have this level.
    void change(unsigned operation, int from, const Command& command);

    const DrawPass& pass;
    const DrawTools& tools;
    int frameBuffer = 0;
    Program* program = nullptr;
    ProgramState* state = nullptr;
    std::array<Texture*, DrawList::kTextureUnits> textures {}; // by unit
    BlendFunc blend {};
    Scissor scissor;
    size_t firstVertex = 0;
    int level = 0;
    int masksInMask = 0;
    bool inMask = false;
    bool inverted = false;
    float alphaThreshold = 1;
};

} // namespace engine
