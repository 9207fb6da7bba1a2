#pragma once

#include <cstddef>

namespace engine {

class Program;

/// Paints as the plain program does, from the texture in the unit that the attribute `a_unit` names; as the grey one
/// where that is -1 minus the unit. Null when it cannot be built.
Program* makeCrowdProgram(size_t textures);

} // namespace engine
