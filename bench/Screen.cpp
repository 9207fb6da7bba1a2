/*
 * Gives benchmarks an engine on an offscreen surface and measures its frames. The GL functions
 * defined here stand in front of the library's and pass the work on only while isPainting is set;
 * the two that draw also count their calls. A Screen clears the engine's caches when made and when
 * destroyed, and EmptyScene puts a running scene on one. Times come from the processor clocks of
 * the thread or the process.
 */
#include "bench/Screen.h"

#include "bench/Allocations.h"
#include "engine/draw/Program.h"
#include "engine/layout/LayoutFile.h"
#include "engine/loop/Director.h"
#include "engine/picture/SpriteFrame.h"
#include "engine/picture/Texture.h"
#include "engine/scene/Node.h"
#include "engine/text/GlyphAtlas.h"

#include <GLES2/gl2.h>
#include <ctime>
#include <dlfcn.h>

using namespace engine;

static bool isPainting = false;
static size_t drawCalls = 0;

// The game's library finds these three before those of GL.

template <class Function> static Function* findInGL(Function*, const char* name)
{
    // RTLD_NEXT skips this definition and finds the one in a library loaded after it; a plain
    // lookup could find the function here, which would then call itself without end.
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

void glDrawElements(GLenum mode, GLsizei count, GLenum type, const void* indices)
{
    static const auto paint = findInGL(glDrawElements, "glDrawElements");
    ++drawCalls;
    if (isPainting)
        paint(mode, count, type, indices);
}

void glDrawArrays(GLenum mode, GLint first, GLsizei count)
{
    static const auto paint = findInGL(glDrawArrays, "glDrawArrays");
    ++drawCalls;
    if (isPainting)
        paint(mode, first, count);
}

void glClear(GLbitfield mask)
{
    static const auto paint = findInGL(glClear, "glClear");
    if (isPainting)
        paint(mask);
}

/// What was made without a surface would draw nothing, and what is loaded already would hide its loading.
static void forgetEverything()
{
    Director::purgeInstance();
    purgeLayouts();
    animations::clear();
    frames::clear();
    textures::clear();
    glyphs::clear();
    programs::clear();
}

Screen::Screen()
    : surface(static_cast<int>(kScreenSize.width), static_cast<int>(kScreenSize.height))
{
    forgetEverything();
}

Screen::~Screen() { forgetEverything(); }

// The screen member is built first and purges the old director, so the view and the scene go to a
// new one.
EmptyScene::EmptyScene()
{
    Director::getInstance()->setView(View::create("bench", kScreenSize));
    scene = Scene::create();
    Director::getInstance()->runScene(scene);
}

void measureFrames(benchmark::State& state, const std::function<void()>& change)
{
    Director* director = Director::getInstance();
    if (!director->getRenderer()) {
        state.SkipWithError("no GL surface");
        return;
    }
    const auto frame = [&] {
        if (change)
            change();
        director->step(kFrameInterval);
        // GL may return before it has painted; waiting here puts that work into the frame that
        // asked for it.
        if (isPainting)
            glFinish();
    };
    for (int i = 0; i < 3; ++i)
        frame(); // what was started has begun
    // Both counts start after the warm-up frames, so the averages per iteration hold the loop's
    // frames alone.
    const size_t allocationsBefore = countOwnAllocations();
    drawCalls = 0;
    for (auto _ : state)
        frame();
    const size_t allocations = countOwnAllocations() - allocationsBefore;
    using benchmark::Counter;
    state.counters["allocations"] = Counter(static_cast<double>(allocations), Counter::kAvgIterations);
    state.counters["drawCalls"] = Counter(static_cast<double>(drawCalls), Counter::kAvgIterations);
    state.counters["textureBytes"]
        = Counter(static_cast<double>(textures::getBytes()), Counter::kDefaults, Counter::kIs1024);
}

void measurePaintedFrames(benchmark::State& state)
{
    isPainting = true;
    measureFrames(state);
    isPainting = false;
}

static double millisecondsOf(clockid_t clock)
{
    timespec time {};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

double timeFrame()
{
    const double start = millisecondsOf(CLOCK_THREAD_CPUTIME_ID);
    Director::getInstance()->step(kFrameInterval);
    return millisecondsOf(CLOCK_THREAD_CPUTIME_ID) - start;
}

double getProcessorTime() { return millisecondsOf(CLOCK_PROCESS_CPUTIME_ID); }
