/*
 * Builds a shader program that picks one of several textures for each triangle, so that batches
 * with different textures fit into one draw call. The fragment text is put together for the wanted
 * number of textures. Once the program is built, each sampler is tied to the unit of its own
 * number.
 */
#include "engine/draw/CrowdProgram.h"

#include "engine/draw/Program.h"

#include <GLES2/gl2.h>

namespace engine {

// One attribute carries both the unit and the grey flag: 2 gives abs(2.5) - 0.5 = 2, and -3 gives
// abs(-2.5) - 0.5 = 2 with `v_grey` at 1.
static constexpr const char* kVertexText = R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
attribute float a_unit;
varying vec4 v_color;
varying vec2 v_texCoord;
varying float v_unit;
varying float v_grey;
void main()
{
    gl_Position = a_position;
    v_color = a_color;
    v_texCoord = a_texCoord;
    v_unit = abs(a_unit + 0.5) - 0.5;
    v_grey = a_unit < 0.0 ? 1.0 : 0.0;
}
)";

static constexpr const char* kFragmentHead = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
varying vec4 v_color;
varying vec2 v_texCoord;
varying float v_unit;
varying float v_grey;
)";

static constexpr const char* kFragmentEnd = R"(
    color = v_color * color;
    gl_FragColor = v_grey > 0.5 ? vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a) : color;
}
)";

static std::string samplerOf(size_t unit) { return "u_texture" + std::to_string(unit); }

/// OpenGL ES 2 cannot index samplers, so it branches. That is safe: a triangle takes one branch as a whole, and no
/// texture has mipmaps.
static std::string makeFragmentText(size_t textures)
{
    std::string samplers, branches;
    for (size_t unit = 0; unit < textures; ++unit) {
        const bool isLast = unit + 1 == textures;
        samplers += "uniform sampler2D " + samplerOf(unit) + ";\n";
        // With three textures, below 0.5 is the first, below 1.5 the second, and the rest the
        // third, which needs no test. The halves leave room for rounding in the varying.
        if (!isLast)
            branches += "if (v_unit < " + std::to_string(unit) + ".5) ";
        branches += "color = texture2D(" + samplerOf(unit) + ", v_texCoord);\n";
        if (!isLast)
            branches += "else ";
    }
    return kFragmentHead + samplers + "void main()\n{\nvec4 color;\n" + branches + kFragmentEnd;
}

Program* makeCrowdProgram(size_t textures)
{
    Program* program = Program::create(kVertexText, makeFragmentText(textures), "crowd" + std::to_string(textures));
    if (!program)
        return nullptr;
    // `glUniform1i` sets a value in the program in use, so this has to come first.
    glUseProgram(program->getHandle());
    for (size_t unit = 0; unit < textures; ++unit)
        glUniform1i(program->getUniformLocation(samplerOf(unit)), static_cast<GLint>(unit));
    return program;
}

} // namespace engine
