#pragma once

#include "engine/base/Types.h"

#include <string>

struct SDL_Window;

/// A desktop window with a GL surface: mouse and keys become touches and text for the game.
class Window {
public:
    Window(const std::string& title, int width, int height);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    bool isReady() const { return context != nullptr; }
    engine::Size getFrameSize() const; // pixels
    bool isMinimized() const;
    /// Hands over what happened since the last frame. False when the window was closed.
    bool pump();
    void present();

private:
    void onMouse(unsigned type, int x, int y);
    void onKey(int key, bool pressed, bool repeated);

    SDL_Window* window = nullptr;
    void* context = nullptr;
    bool buttonDown = false;
    bool isPinching = false; // the button went down with Ctrl held
    bool backClosesKeyboard = false; // this press of the back key
};
