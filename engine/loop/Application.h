#pragma once

namespace engine {

/// What a program built on this layer fills in. The host calls these four.
class Application {
public:
    virtual ~Application() = default;
    /// Before the view exists.
    virtual void chooseSurface() { }
    /// False: no scene starts, and only the native boxes stay on the screen.
    virtual bool launch() = 0;
    virtual void enterBackground() = 0;
    virtual void enterForeground() = 0;
};

/// Asked from the GL surface that the host makes.
struct GLAttributes {
    int red = 8, green = 8, blue = 8, alpha = 8, depth = 24, stencil = 8, samples = 0;
};
void setGLAttributes(const GLAttributes& attributes);
const GLAttributes& getGLAttributes();

} // namespace engine
