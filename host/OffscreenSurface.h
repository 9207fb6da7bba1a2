#pragma once

/// A GL surface without a window, drawn by the processor. All share one context, so that textures outlive a surface.
class OffscreenSurface {
public:
    OffscreenSurface(int width, int height);
    ~OffscreenSurface();
    OffscreenSurface(const OffscreenSurface&) = delete;
    OffscreenSurface& operator=(const OffscreenSurface&) = delete;
    bool isReady() const { return surface != nullptr; }
    /// Puts a new context in the place of the shared one, as a phone may do while the game is in the background.
    static void loseContext();

private:
    void* surface = nullptr;
};
