#include "host/OffscreenSurface.h"

#include "engine/base/Log.h"
#include "engine/loop/Application.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <cstdlib>

/// Made at the first surface.
struct OffscreenContext {
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLConfig config = nullptr;
    EGLContext context = EGL_NO_CONTEXT;

    OffscreenContext()
    {
        setenv("LIBGL_ALWAYS_SOFTWARE", "1", 0);
        const auto getDisplay
            = reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
        if (getDisplay)
            display = getDisplay(EGL_PLATFORM_SURFACELESS_MESA, nullptr, nullptr);
        if (!display || !eglInitialize(display, nullptr, nullptr))
            return;
        const engine::GLAttributes& wanted = engine::getGLAttributes();
        const EGLint attributes[] = { EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, EGL_OPENGL_ES2_BIT,
            EGL_RED_SIZE, wanted.red, EGL_GREEN_SIZE, wanted.green, EGL_BLUE_SIZE, wanted.blue, EGL_ALPHA_SIZE,
            wanted.alpha, EGL_DEPTH_SIZE, wanted.depth, EGL_STENCIL_SIZE, wanted.stencil, EGL_NONE };
        EGLint count = 0;
        eglBindAPI(EGL_OPENGL_ES_API);
        if (!eglChooseConfig(display, attributes, &config, 1, &count) || count == 0)
            return;
        makeContext();
    }
    void makeContext()
    {
        const EGLint version[] = { EGL_CONTEXT_CLIENT_VERSION, 2, EGL_NONE };
        context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
    }
};

static OffscreenContext& shared()
{
    static OffscreenContext context;
    return context;
}

OffscreenSurface::OffscreenSurface(int width, int height)
{
    const OffscreenContext& egl = shared();
    if (egl.context) {
        const EGLint size[] = { EGL_WIDTH, width, EGL_HEIGHT, height, EGL_NONE };
        surface = eglCreatePbufferSurface(egl.display, egl.config, size);
    }
    if (!surface || !eglMakeCurrent(egl.display, surface, surface, egl.context)) {
        engine::log("OffscreenSurface: no drawing without a window here (EGL error %x)", eglGetError());
        surface = nullptr;
    }
}

OffscreenSurface::~OffscreenSurface()
{
    if (!surface)
        return;
    const OffscreenContext& egl = shared();
    eglMakeCurrent(egl.display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroySurface(egl.display, surface);
}

void OffscreenSurface::loseContext()
{
    OffscreenContext& egl = shared();
    const EGLSurface current = eglGetCurrentSurface(EGL_DRAW);
    eglMakeCurrent(egl.display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroyContext(egl.display, egl.context);
    egl.makeContext();
    eglMakeCurrent(egl.display, current, current, egl.context);
}
