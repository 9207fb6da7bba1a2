/*
 * Builds shader pairs into programs, keeps the named ones in a map and holds uniform values for
 * drawing with them. A program keeps its texts, so that the first use of its handle in a new GL
 * context can build it again. The built-in programs are made when they are first asked for. A
 * state stores its values by location until apply() hands them to GL, and each change of them
 * stops the renderer from reusing its last list.
 */
#include "engine/draw/Program.h"

#include "engine/base/Log.h"
#include "engine/draw/Drawn.h"

#include <GLES2/gl2.h>
#include <algorithm>
#include <map>

namespace engine {

static unsigned compile(unsigned kind, std::string_view text, std::string_view name)
{
    const unsigned shader = glCreateShader(kind);
    // A view need not end with a zero, so its length goes along.
    const char* source = text.data();
    const auto length = static_cast<GLint>(text.size());
    glShaderSource(shader, 1, &source, &length);
    glCompileShader(shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled)
        return shader;
    char reason[512] = "";
    glGetShaderInfoLog(shader, sizeof(reason), nullptr, reason);
    log("Program: %s of %.*s: %s", kind == GL_VERTEX_SHADER ? "vertex text" : "fragment text", int(name.size()),
        name.data(), reason);
    glDeleteShader(shader);
    return 0;
}

static unsigned link(unsigned vertex, unsigned fragment, std::string_view name)
{
    const unsigned program = glCreateProgram();
    glAttachShader(program, vertex);
    glAttachShader(program, fragment);
    // These take effect only at linking and so have to come before it. The renderer sets its
    // attribute pointers by the same numbers. Names that a text doesn't use do no harm.
    glBindAttribLocation(program, 0, "a_position");
    glBindAttribLocation(program, 1, "a_color");
    glBindAttribLocation(program, 2, "a_texCoord");
    glBindAttribLocation(program, 3, "a_unit"); // see CrowdProgram.h
    glLinkProgram(program);
    GLint linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (linked)
        return program;
    char reason[512] = "";
    glGetProgramInfoLog(program, sizeof(reason), nullptr, reason);
    log("Program: %.*s does not link: %s", int(name.size()), name.data(), reason);
    glDeleteProgram(program);
    return 0;
}

static unsigned build(std::string_view vertexText, std::string_view fragmentText, std::string_view name)
{
    const unsigned vertex = compile(GL_VERTEX_SHADER, vertexText, name);
    const unsigned fragment = compile(GL_FRAGMENT_SHADER, fragmentText, name);
    const unsigned program = vertex && fragment ? link(vertex, fragment, name) : 0;
    // A shader that is attached to a program is only marked here and goes when the program does.
    glDeleteShader(vertex); // 0 is ignored
    glDeleteShader(fragment);
    return program;
}

Program* Program::create(std::string_view vertexText, std::string_view fragmentText, std::string_view name)
{
    auto* program = new Program;
    program->autorelease();
    program->vertexText = vertexText;
    program->fragmentText = fragmentText;
    program->name = name;
    if (!glGetString(GL_VERSION))
        return program; // without a GL context it is a name only
    program->handle = build(vertexText, fragmentText, name);
    return program->handle ? program : nullptr;
}

// After a loss of the context the handle reads as 0, which GL ignores, so no object of the new
// context is deleted by its number.
Program::~Program() { glDeleteProgram(handle); }

unsigned Program::getHandle() const
{
    // A handle of 0 from a failed build is not lost, so a broken program isn't compiled again at
    // each call.
    if (handle.isLost()) // the same texts give the uniforms the same places
        handle = build(vertexText, fragmentText, name);
    return handle;
}

int Program::getUniformLocation(std::string_view name) const
{
    // getHandle() comes first as it may build the program anew. GL needs a text that ends with a
    // zero, hence the string.
    return getHandle() ? glGetUniformLocation(handle, std::string(name).c_str()) : -1;
}

namespace programs {

    const char* const plainVertexText = R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
varying vec4 v_color;
varying vec2 v_texCoord;
void main()
{
    gl_Position = a_position;
    v_color = a_color;
    v_texCoord = a_texCoord;
}
)";

    static constexpr const char* kPlainFragmentText = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
void main()
{
    gl_FragColor = v_color * texture2D(u_texture, v_texCoord);
}
)";

    static constexpr const char* kGreyFragmentText = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
void main()
{
    vec4 color = v_color * texture2D(u_texture, v_texCoord);
    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);
}
)";

    static std::map<std::string, RefPtr<Program>, std::less<>>& all()
    {
        // The transparent comparison finds a string_view without making a string of it.
        static std::map<std::string, RefPtr<Program>, std::less<>> programs;
        return programs;
    }

    Program* get(std::string_view name)
    {
        // The map comes first, so a program added under a built-in name takes the place of that
        // one.
        if (const auto found = all().find(name); found != all().end())
            return found->second;
        if (name == kPlain)
            return add(name, plainVertexText, kPlainFragmentText);
        if (name == kGrey)
            return add(name, plainVertexText, kGreyFragmentText);
        return nullptr;
    }

    Program* add(std::string_view name, std::string_view vertexText, std::string_view fragmentText)
    {
        // When the build fails, a program already kept under this name stays.
        Program* program = Program::create(vertexText, fragmentText, name);
        if (program)
            all().insert_or_assign(std::string(name), program);
        return program;
    }

    // States still hold their programs; the next get() builds a built-in one again.
    void clear() { all().clear(); }
}

ProgramState* ProgramState::create(Program* program)
{
    if (!program)
        return nullptr;
    auto* state = new ProgramState;
    state->autorelease();
    state->program = program;
    return state;
}

ProgramState* ProgramState::createByName(std::string_view name) { return create(programs::get(name)); }

void ProgramState::set(std::string_view name, const Value& value)
{
    // Without a GL context every location is -1, so nothing is stored and hasValues() stays false.
    const int location = program->getUniformLocation(name);
    if (location < 0)
        return;
    // One entry for each location, in the order of first setting. Two states given the same values
    // in another order therefore compare as different.
    auto found = std::ranges::find(values, location, &Value::location);
    if (found == values.end())
        found = values.insert(found, Value {});
    *found = value;
    found->location = location;
    Drawn::forgetAll(); // states that were equal may have shared a batch
}

// The 0 only fills the place of the location, which set() puts in. Numbers not given are zero, so
// that comparing whole values works.
void ProgramState::setUniform(std::string_view name, float value) { set(name, { 0, 1, { value } }); }
void ProgramState::setUniform(std::string_view name, Vec2 value) { set(name, { 0, 2, { value.x, value.y } }); }
void ProgramState::setUniform(std::string_view name, std::array<float, 3> value) { set(name, { 0, 3, value }); }

void ProgramState::apply() const
{
    // glUniform writes into the program in use, so that has to be this state's own. Counts are 1,
    // 2 or 3.
    for (const Value& value : values) {
        switch (value.count) {
        case 1:
            glUniform1fv(value.location, 1, value.numbers.data());
            break;
        case 2:
            glUniform2fv(value.location, 1, value.numbers.data());
            break;
        default:
            glUniform3fv(value.location, 1, value.numbers.data());
        }
    }
}

} // namespace engine
