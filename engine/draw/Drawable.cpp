/*
 * Settles which program and which vertex colour a drawable goes out with; without a state of its
 * own it uses the shared plain program.
 */
#include "engine/draw/Drawable.h"

namespace engine {

Program* Drawable::getProgram() const
{
    return programState ? programState->getProgram() : programs::get(programs::kPlain);
}

void Drawable::setProgramState(ProgramState* state)
{
    if (programState == state)
        return;
    programState = state;
    markChanged();
}

void Drawable::setBlendFunc(BlendFunc value) { change(blendFunc, value); }
void Drawable::setDimmedByOpacity(bool value) { change(dimmedByOpacity, value); }

Color Drawable::getVertexColor() const
{
    Color color = getShownColor();
    // Integer division rounds down: red 200 at alpha 128 becomes 25600 / 255 = 100. Alpha itself
    // stays.
    if (dimmedByOpacity) {
        color.r = static_cast<uint8_t>(color.r * color.a / 255);
        color.g = static_cast<uint8_t>(color.g * color.a / 255);
        color.b = static_cast<uint8_t>(color.b * color.a / 255);
    }
    return color;
}

} // namespace engine
