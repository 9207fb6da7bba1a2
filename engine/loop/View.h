#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"

#include <string>
#include <vector>

namespace engine {

class EventDispatcher;

enum class FixedSide { Width, Height };
enum class TouchPhase { Began, Moved, Ended, Cancelled };

/// The picture area that the host gives us: its size in pixels, and the design units that the game counts in.
class View : public Ref {
public:
    static View* create(std::string title, Size frameSize);
    bool init(std::string title, Size frameSize);

    Size getFrameSize() const { return frameSize; }
    /// A desktop window was resized: the window size stays once the first scene runs, only the scale follows.
    void setFrameSize(Size pixels);
    /// One side of the window has the design's length, the other follows the frame's shape.
    void setDesignResolution(Size design, FixedSide fixedSide);
    /// In design units, as everything that the game sees.
    Size getWindowSize() const { return windowSize; }
    float getScale() const { return scale; } // frame pixels per design unit
    /// Where the window lies in the frame, without the bars around it: in pixels, y up.
    Rect getViewport() const;

    /// A finger or the mouse, in frame pixels from the upper left corner of the viewport. Handled at the next frame.
    void injectTouch(TouchPhase phase, int id, float x, float y);
    /// The game's own touches, in the same units: they never stand in a real finger's way.
    void simulateTouch(TouchPhase phase, int id, float x, float y);
    void injectKey(int code, bool pressed); // 6 = back, 12 = shift
    void injectMouseButton(int button, float x, float y);
    void injectMouseScroll(float amount);

    // Called by the director.
    void fixWindowSize(); // when the first scene runs
    void deliverInput(EventDispatcher& dispatcher);

private:
    struct Input {
        enum Kind { Touch, Key, MouseButton, MouseScroll } kind;
        int number; // id, code or button
        Vec2 point; // design units
        TouchPhase phase = TouchPhase::Began;
        bool flag = false; // simulated, or pressed
        float amount = 0;
    };
    Vec2 toWindow(float x, float y) const;
    void updateSizes();

    std::vector<Input> inputs; // since the last frame
    std::vector<Input> atWork;
    std::string title;
    Size frameSize;
    Size windowSize;
    Size design;
    FixedSide fixedSide = FixedSide::Height;
    float scale = 1;
    bool isFixed = false;
};

} // namespace engine
