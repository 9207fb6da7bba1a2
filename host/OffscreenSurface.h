#pragma once

/// A GL surface without a window, drawn by the processor. The context is the same one for the whole run, so that
/// textures outlive a surface.
class OffscreenSurface {
public:
    OffscreenSurface(int width, int height);
    ~OffscreenSurface();
    OffscreenSurface(const OffscreenSurface&) = delete;
    OffscreenSurface& operator=(const OffscreenSurface&) = delete;
    bool isReady() const { return surface != nullptr; }

private:
    void* surface = nullptr;
};
