/*
 * Converts between the frame's pixels and design units, and holds input back until the director
 * asks for it. Both sizes feed updateSizes(), which derives the window size until that is fixed,
 * and the scale at every change. Touches are converted when they are injected, with the scale of
 * that moment.
 */
#include "engine/loop/View.h"

#include "engine/input/EventDispatcher.h"

#include <algorithm>
#include <cmath>

namespace engine {

View* View::create(std::string title, Size frameSize) { return make<View>(std::move(title), frameSize); }

bool View::init(std::string text, Size pixels)
{
    title = std::move(text);
    frameSize = pixels;
    // Until a design resolution is set, one design unit is one pixel.
    design = pixels;
    updateSizes();
    return pixels.width > 0 && pixels.height > 0;
}

void View::setFrameSize(Size pixels)
{
    if (!(pixels.width > 0) || !(pixels.height > 0) || pixels == frameSize)
        return; // a minimised window
    frameSize = pixels;
    updateSizes();
}

void View::setDesignResolution(Size size, FixedSide value)
{
    if (!(size.width > 0) || !(size.height > 0))
        return;
    design = size;
    fixedSide = value;
    updateSizes();
}

void View::fixWindowSize() { isFixed = true; }

void View::updateSizes()
{
    if (!isFixed) {
        if (fixedSide == FixedSide::Height)
            windowSize = { design.height * frameSize.width / frameSize.height, design.height };
        else
            windowSize = { design.width, design.width * frameSize.height / frameSize.width };
    }
    // The smaller ratio lets the whole window fit. A fixed window of 960 x 640 in a frame of 1920
    // x 1080 gets min(2, 1.6875) = 1.6875.
    scale = std::min(frameSize.width / windowSize.width, frameSize.height / windowSize.height);
}

Rect View::getViewport() const
{
    // Rounding up must not reach past the frame. In the example of 960 x 640 units at 1.6875, the
    // viewport is 1620 x 1080, with bars of 150 pixels left and right.
    const float width = std::min(std::round(windowSize.width * scale), frameSize.width);
    const float height = std::min(std::round(windowSize.height * scale), frameSize.height);
    return { std::floor((frameSize.width - width) / 2), std::floor((frameSize.height - height) / 2), width, height };
}

// Input counts y downwards, the window upwards: at scale 2 and a height of 640, (100, 100) becomes
// (50, 590).
Vec2 View::toWindow(float x, float y) const { return { x / scale, windowSize.height - y / scale }; }

void View::injectTouch(TouchPhase phase, int id, float x, float y)
{
    inputs.push_back({ Input::Touch, id, toWindow(x, y), phase });
}

void View::simulateTouch(TouchPhase phase, int id, float x, float y)
{
    inputs.push_back({ Input::Touch, id, toWindow(x, y), phase, true });
}

void View::injectKey(int code, bool pressed) { inputs.push_back({ Input::Key, code, {}, {}, pressed }); }

void View::injectMouseButton(int button, float x, float y)
{
    inputs.push_back({ Input::MouseButton, button, toWindow(x, y) });
}

void View::injectMouseScroll(float amount) { inputs.push_back({ Input::MouseScroll, 0, {}, {}, false, amount }); }

void View::deliverInput(EventDispatcher& dispatcher)
{
    // What is injected on the way comes in the next frame.
    std::vector<Input> work = std::move(atWork);
    // Handlers may inject more without disturbing the loop below, since `inputs` is now the other,
    // empty buffer. The two take turns and keep their memory.
    work.swap(inputs);
    for (const Input& input : work) {
        switch (input.kind) {
        case Input::Touch:
            dispatcher.dispatchTouch(input.phase, input.number, input.point, input.flag);
            break;
        case Input::Key:
            dispatcher.dispatchKey(input.number, input.flag);
            break;
        case Input::MouseButton:
            dispatcher.dispatchMouseButton(input.number, input.point);
            break;
        case Input::MouseScroll:
            dispatcher.dispatchMouseScroll(input.amount);
            break;
        }
    }
    work.clear();
    atWork = std::move(work);
}

} // namespace engine
