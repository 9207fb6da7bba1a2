/*
 * Connects the engine to a desktop window through SDL. The constructor opens the window with an
 * OpenGL ES 2 context and installs the engine's hooks for keyboard, screen saver and message
 * boxes; the destructor takes them out again. After that, pump turns waiting events into touches,
 * keys and text for the engine's view or the focused text field, and present shows the finished
 * frame. Mouse positions pass through onMouse, which converts them from window points to the
 * view's pixels.
 */
#include "host/Window.h"

#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/device/MessageBox.h"
#include "engine/input/TextInput.h"
#include "engine/loop/Application.h"
#include "engine/loop/Director.h"

#include <SDL.h>
#include <map>
#include <optional>

static constexpr int kBackKey = 6;
static constexpr int kShiftKey = 12;

static void keepScreenOn(bool on) { on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

static void showKeyboard(engine::Keyboard wanted)
{
    // SDL sends SDL_TEXTINPUT events only between these two calls, so typed letters reach pump
    // only while a field wants them.
    if (wanted.kind != engine::Keyboard::None)
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}

Window::Window(const std::string& title, int width, int height)
{
    // The hint counts only if it is set before SDL_Init chooses a driver.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland"); // not the one that nobody sees, when no display answers
    if (SDL_Init(SDL_INIT_VIDEO) != 0) {
        engine::log("Window: no display answers (%s)", SDL_GetError());
        return;
    }
    const engine::GLAttributes& wanted = engine::getGLAttributes();
    const std::pair<SDL_GLattr, int> attributes[] = { { SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES },
        { SDL_GL_CONTEXT_MAJOR_VERSION, 2 }, { SDL_GL_CONTEXT_MINOR_VERSION, 0 }, { SDL_GL_RED_SIZE, wanted.red },
        { SDL_GL_GREEN_SIZE, wanted.green }, { SDL_GL_BLUE_SIZE, wanted.blue }, { SDL_GL_ALPHA_SIZE, wanted.alpha },
        { SDL_GL_DEPTH_SIZE, wanted.depth }, { SDL_GL_STENCIL_SIZE, wanted.stencil },
        { SDL_GL_MULTISAMPLESAMPLES, wanted.samples } };
    // SDL reads these attributes when it creates the window and the context, so they must be set
    // before both.
    for (const auto& [attribute, value] : attributes)
        SDL_GL_SetAttribute(attribute, value);
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
        SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    context = window ? SDL_GL_CreateContext(window) : nullptr;
    if (!context) {
        engine::log("Window: %s", SDL_GetError());
        return;
    }
    // Applies to the context just made, which is current now: present then waits for the display's
    // refresh.
    SDL_GL_SetSwapInterval(1);
    // On a desktop SDL may begin with text input switched on; it has to wait for showKeyboard.
    SDL_StopTextInput();
    engine::setKeyboardObserver(&showKeyboard);
    engine::device::setScreenObserver(&keepScreenOn);
    engine::setNativeBox([this](const std::string& text, const std::string& boxTitle) {
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, boxTitle.c_str(), text.c_str(), window);
        // Flushing removes only what is already in the queue, so the waiting events are fetched
        // first. The range from motion to wheel includes both button events.
        SDL_PumpEvents();
        SDL_FlushEvents(SDL_MOUSEMOTION, SDL_MOUSEWHEEL); // clicks beside the box were for nobody
    });
}

Window::~Window()
{
    // The hooks go first, since the box function holds `this` and uses the window. The context
    // goes before its window, and either may be null after a failed start.
    engine::setKeyboardObserver(nullptr);
    engine::device::setScreenObserver(nullptr);
    engine::setNativeBox(nullptr);
    if (context)
        SDL_GL_DeleteContext(context);
    if (window)
        SDL_DestroyWindow(window);
    SDL_Quit();
}

engine::Size Window::getFrameSize() const
{
    int width = 0;
    int height = 0;
    // In pixels, which on a dense display are more than the points that SDL_GetWindowSize counts.
    SDL_GL_GetDrawableSize(window, &width, &height);
    return { static_cast<float>(width), static_cast<float>(height) };
}

bool Window::isMinimized() const { return SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED; }

void Window::present() { SDL_GL_SwapWindow(window); }

static std::optional<engine::TextKey> textKeyOf(int key)
{
    static const std::map<int, engine::TextKey> keys { { SDLK_BACKSPACE, engine::TextKey::Backspace },
        { SDLK_DELETE, engine::TextKey::Delete }, { SDLK_LEFT, engine::TextKey::Left },
        { SDLK_RIGHT, engine::TextKey::Right }, { SDLK_HOME, engine::TextKey::Home },
        { SDLK_END, engine::TextKey::End }, { SDLK_RETURN, engine::TextKey::Return },
        { SDLK_KP_ENTER, engine::TextKey::Return } };
    const auto found = keys.find(key);
    return found == keys.end() ? std::nullopt : std::optional(found->second);
}

void Window::onKey(int key, bool pressed, bool repeated)
{
    // This comes before the test for repeats, so a held Backspace goes on deleting. Releases
    // aren't sent to the field.
    if (const auto textKey = textKeyOf(key); textKey && pressed && engine::getTextInputTarget())
        return engine::getTextInputTarget()->pressTextKey(*textKey);
    engine::View* view = engine::Director::getInstance()->getView();
    if (repeated || !view)
        return;
    if (key == SDLK_LSHIFT || key == SDLK_RSHIFT)
        view->injectKey(kShiftKey, pressed);
    if (key != SDLK_ESCAPE)
        return;
    // Decided on the press and kept for the release. The press already closes the keyboard, so
    // asking again on release would find no field and send the view half of a Back key.
    if (pressed) // as on a phone, it first puts the keyboard away
        backClosesKeyboard = engine::getTextInputTarget();
    if (backClosesKeyboard)
        engine::setTextInputTarget(nullptr);
    else
        view->injectKey(kBackKey, pressed);
}

/// The mouse counts in points of the window, the view in pixels below its upper bar.
void Window::onMouse(unsigned type, int x, int y)
{
    engine::View* view = engine::Director::getInstance()->getView();
    if (!view)
        return;
    int width = 1;
    int height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const engine::Size frame = getFrameSize();
    const engine::Rect shown = view->getViewport();
    // The viewport counts y from the bottom, the mouse from the top. Say the window has 800x600
    // points and 1600x1200 pixels, and the viewport spans y 150 to 1050: the mouse at (400, 300)
    // gives left 800 and top 600 - (1200 - 1050) = 450, the middle of the view.
    const float left = static_cast<float>(x) * frame.width / static_cast<float>(width) - shown.minX();
    const float top = static_cast<float>(y) * frame.height / static_cast<float>(height) - (frame.height - shown.maxY());
    const auto touch = [&](engine::TouchPhase phase) {
        view->injectTouch(phase, 0, left, top);
        // In a view of 1600x900 a first finger at (700, 400) puts the second at (900, 500).
        if (isPinching) // a second finger mirrors the mouse about the middle
            view->injectTouch(phase, 1, shown.size.width - left, shown.size.height - top);
    };
    if (type == SDL_MOUSEBUTTONDOWN) {
        buttonDown = true;
        // Ctrl is read only on the press, so the second finger is lifted even if the key was let
        // go in between.
        isPinching = (SDL_GetModState() & KMOD_CTRL) != 0;
        view->injectMouseButton(0, left, top);
        // Moves and releases count only after a press that was seen here, so the view gets no
        // touch that never began.
        touch(engine::TouchPhase::Began);
    } else if (type == SDL_MOUSEBUTTONUP && buttonDown) {
        buttonDown = false;
        touch(engine::TouchPhase::Ended);
    } else if (type == SDL_MOUSEMOTION && buttonDown) {
        touch(engine::TouchPhase::Moved);
    }
}

bool Window::pump()
{
    engine::View* view = engine::Director::getInstance()->getView();
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
        case SDL_QUIT:
            // Returns at once: events still waiting are not handled.
            return false;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                onMouse(event.type, event.button.x, event.button.y);
            break;
        case SDL_MOUSEMOTION:
            onMouse(event.type, event.motion.x, event.motion.y);
            break;
        case SDL_MOUSEWHEEL:
            if (view)
                view->injectMouseScroll(event.wheel.preciseY);
            break;
        case SDL_TEXTINPUT:
            // Letters come this way as finished text, while keys such as Backspace and the arrows
            // come through onKey.
            if (engine::getTextInputTarget())
                engine::getTextInputTarget()->insertText(event.text.text);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            onKey(event.key.keysym.sym, event.type == SDL_KEYDOWN, event.key.repeat != 0);
            break;
        default:
            break;
        }
    }
    // Set on every call, so no resize event has to be handled.
    if (view) // resized, or moved to a display of another density
        view->setFrameSize(getFrameSize());
    return true;
}
