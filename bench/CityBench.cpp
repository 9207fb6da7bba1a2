#include "bench/EnteredGame.h"

namespace {

// Each run logs in first, so the number of turns is given rather than found by trying.
constexpr int kFrames = 3000;

/// From the launch to the home city. The counters are milliseconds: the longest frames, and all the processor time
/// until the login screen (aim: 1,000).
void wayIn(benchmark::State& state)
{
    for (auto _ : state) {
        const EnteredGame game(EnteredGame::Pace::Real);
        state.counters["untilLogin"] = game.untilLogin;
        state.counters["byClock"] = game.longestByClock;
        for (const auto& [screen, milliseconds] : game.longestFrames) {
            const bool loads = screen == "logo" || screen == "loading" || screen == "city";
            double& longest = state.counters[loads ? screen : "others"].value;
            longest = std::max(longest, milliseconds);
        }
    }
}
BENCHMARK(wayIn)->Iterations(1)->Unit(benchmark::kMillisecond);

void homeCity(benchmark::State& state)
{
    const EnteredGame game;
    measureFrames(state);
}
BENCHMARK(homeCity)->Iterations(kFrames)->Unit(benchmark::kMicrosecond);

void paintedHomeCity(benchmark::State& state)
{
    const EnteredGame game;
    measurePaintedFrames(state);
}
BENCHMARK(paintedHomeCity)->Iterations(30)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

} // namespace
