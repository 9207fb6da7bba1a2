#pragma once

#include "engine/Forward.h"
#include "engine/base/Types.h"
#include "host/OffscreenSurface.h"

#include <benchmark/benchmark.h>
#include <functional>

inline constexpr engine::Size kScreenSize { 1334, 750 };

/// A GL surface, and an engine that remembers nothing of earlier benchmarks. GL is told all that a phone's would be,
/// but paints nothing: here the processor would do that, and take a hundred times as long as the game.
class Screen {
public:
    Screen();
    ~Screen();
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;

private:
    OffscreenSurface surface;
};

/// A running scene on a screen.
struct EmptyScene {
    EmptyScene();
    Screen screen;
    engine::Scene* scene;
};

/// Runs the benchmark's loop, one frame a turn, each after `change`. Prints a frame's draw calls and allocations, and
/// the bytes of all textures.
void measureFrames(benchmark::State& state, const std::function<void()>& change = {});
/// The same, and the processor paints.
void measurePaintedFrames(benchmark::State& state);

/// Runs one frame, and answers the milliseconds of processor time that it took on this thread.
double timeFrame();
/// The processor time of all threads so far, in milliseconds: what one core would have taken, with the decoding.
double getProcessorTime();
