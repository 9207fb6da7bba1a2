#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Types.h"
#include "engine/loop/Scheduler.h"
#include "engine/loop/View.h"

#include <memory>
#include <vector>

namespace engine {

class ActionManager;
class EventDispatcher;
class Label;
class Node;
class Renderer;
class Scene;

inline constexpr float kFrameInterval = 0.016666668f;

/// Owns the loop: one root scene, one view, and the services that every frame needs.
class Director {
public:
    static Director* getInstance();
    /// Ends everything and forgets the instance; the next getInstance() starts anew.
    static void purgeInstance();

    void setView(View* view);
    View* getView() const { return view; } // null before the launch
    Size getWindowSize() const; // design units; also the visible size
    Size getWindowSizeInPixels() const;

    void runScene(Scene* scene);
    Scene* getRunningScene() const;

    Scheduler* getScheduler() { return &scheduler; }
    ActionManager* getActionManager() { return actionManager.get(); }
    EventDispatcher* getEventDispatcher() { return eventDispatcher.get(); }
    /// Null without a GL surface: frames run all the same, and draw nothing.
    Renderer* getRenderer() { return renderer.get(); }
    /// A GL context is current on this thread. setView() sees that by itself when there is one already.
    void startDrawing();
    /// Another GL context is current, and what the one before held is gone: all comes back at its next use.
    void renewContext();
    void stopDrawing() { renderer = nullptr; } // for tests that look at nodes only
    /// Off: frames leave the screen as it is, while what is drawn into textures still is. For runs that nobody watches.
    void setPainting(bool on) { painting = on; }

    /// Runs the pass once, before this frame is drawn, unless the node dies first. Lists place their rows in it.
    void requestLayout(Node* node, void (*pass)(Node* node));

    void setAnimationInterval(float seconds);
    float getAnimationInterval() const { return animationInterval; }
    /// 60 frames a second, or 30 to save power. Does nothing when that is the pace already.
    void setHighAnimationIntervalEnabled(bool high);
    /// In the background: no frame runs, and the time away does not count.
    void stopAnimation();
    void startAnimation();

    void showStats(bool shown) { statsShown = shown; }

    /// One frame with the time that passed on the clock; the first after a start has 0.
    void mainLoop();
    /// One frame of a given length: tests and the off-screen host step by hand. The order: input, work from other
    /// threads, per-frame updates, keyed timers, actions and timelines, layout passes, drawing, autoreleased objects.
    void step(float dt);
    /// Seconds on the clock that mainLoop() reads; tests replace it.
    void setClock(double (*seconds)()) { clock = seconds; }
    unsigned getTotalFrames() const { return totalFrames; }

private:
    Director();
    ~Director();
    void runLayoutPasses();
    void draw();
    void drawStats();
    void clear();

    RefPtr<View> view;
    Scheduler scheduler;
    std::unique_ptr<ActionManager> actionManager;
    std::unique_ptr<EventDispatcher> eventDispatcher;
    std::shared_ptr<Renderer> renderer;
    RefPtr<Scene> runningScene;
    struct LayoutPass {
        WeakPtr<Node> node;
        void (*run)(Node* node);
    };
    std::vector<LayoutPass> layoutPasses;
    double (*clock)();
    RefPtr<Label> statsLabel;
    double statsTime = 0;
    unsigned statsFrames = 0;
    double lastFrame = 0;
    float animationInterval = kFrameInterval;
    float deltaTime = 0;
    unsigned totalFrames = 0;
    bool animating = true;
    bool painting = true;
    bool statsShown = false;
    bool firstFrame = true;
};

} // namespace engine
