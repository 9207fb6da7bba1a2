#pragma once

#include "engine/base/Types.h"
#include "engine/draw/Program.h"
#include "engine/scene/Node.h"

namespace engine {

/// A node with a picture of its own: sprites, nine-slices and texts.
class Drawable : public Node {
public:
    virtual void setProgramState(ProgramState* state); // null: the plain program
    ProgramState* getProgramState() const { return programState; }
    Program* getProgram() const;
    virtual void setBlendFunc(BlendFunc value);
    BlendFunc getBlendFunc() const { return blendFunc; }
    /// Whether the opacity also darkens the colour, as premultiplied pictures need it.
    void setDimmedByOpacity(bool value);
    bool isDimmedByOpacity() const { return dimmedByOpacity; }

protected:
    Color getVertexColor() const;

    RefPtr<ProgramState> programState;
    BlendFunc blendFunc = kBlendStraight;
    bool dimmedByOpacity = false;
};

} // namespace engine
