#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/draw/GlName.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A linked pair of shaders. Attributes: 0 `a_position` (vec4, already transformed on the CPU), 1 `a_color`,
/// 2 `a_texCoord`. The texture's sampler is `u_texture`; the plain vertex text hands on `v_texCoord` (vec2) and
/// `v_color` (vec4). A fragment text begins with `precision mediump float;`.
class Program : public Ref {
public:
    ~Program() override;
    unsigned getHandle() const;
    int getUniformLocation(std::string_view name) const; // -1 when it has none
    static Program* create(std::string_view vertexText, std::string_view fragmentText, std::string_view name);

private:
    Program() = default;
    std::string vertexText, fragmentText, name;
    mutable GlName handle;
};

/// Programs by name. One that fails to build is logged and not kept.
namespace programs {
    inline constexpr const char* kPlain = "plain"; // of all drawables, texts included
    inline constexpr const char* kGrey = "grey";
    extern const char* const plainVertexText;
    Program* get(std::string_view name);
    Program* add(std::string_view name, std::string_view vertexText, std::string_view fragmentText);
    void clear();
}

/// A program with its own uniform values.
class ProgramState : public Ref {
public:
    static ProgramState* create(Program* program);
    static ProgramState* createByName(std::string_view name); // null for an unregistered one
    Program* getProgram() const { return program; }
    void setUniform(std::string_view name, float value);
    void setUniform(std::string_view name, Vec2 value);
    void setUniform(std::string_view name, std::array<float, 3> value);
    void apply() const; // with the program in use
    bool hasValues() const { return !values.empty(); }
    /// Looks the same: drawables with equal states go out together.
    friend bool operator==(const ProgramState& a, const ProgramState& b)
    {
        return a.program.get() == b.program.get() && a.values == b.values;
    }

private:
    ProgramState() = default;
    struct Value {
        int location;
        int count;
        std::array<float, 3> numbers;
        friend bool operator==(const Value&, const Value&) = default;
    };
    void set(std::string_view name, const Value& value);

    RefPtr<Program> program;
    std::vector<Value> values;
};

} // namespace engine
