/*
 * Keeps one process-wide set of GL surface attributes, with the defaults until others are set.
 */
#include "engine/loop/Application.h"

namespace engine {

static GLAttributes& attributes()
{
    static GLAttributes value;
    return value;
}

void setGLAttributes(const GLAttributes& value) { attributes() = value; }
const GLAttributes& getGLAttributes() { return attributes(); }

} // namespace engine
