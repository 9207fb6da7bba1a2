/*
 * Measures list cells: what it takes to give 120 existing ones other contents, and what it takes
 * to make one of each kind. makeCells loads a layout, hangs it in the root scene and wraps it in a
 * cell that the caller holds.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Ui/Common/Cells/UiAwardItem.h"
#include "Game/Ui/Common/Cells/UiHeroRectangeItem.h"
#include "bench/Allocations.h"
#include "bench/RunningGame.h"
#include "engine/layout/LayoutFile.h"

#include <benchmark/benchmark.h>

namespace {

template <class Cell> std::vector<engine::RefPtr<Cell>> makeCells(int count)
{
    std::vector<engine::RefPtr<Cell>> cells;
    engine::Node* root = GameManager::getInstance()->getRootScene();
    while (count-- > 0) {
        engine::Node* node = engine::loadLayout(Cell::kLayout);
        root->addChild(node);
        cells.emplace_back(Cell::template make<Cell>(node, Cell::kLayout));
    }
    return cells;
}

/// A page of a list comes into view: 60 awards and 60 heroes, each another one than before.
void refillCells(benchmark::State& state)
{
    const RunningGame game;
    const auto awards = makeCells<UiAwardItem>(60);
    const auto heroes = makeCells<UiHeroRectangeItem>(60);
    std::vector<int> types;
    for (const HeroConfig* hero : allConfigs<HeroConfig>())
        types.push_back(hero->id);
    int turn = 0;
    const auto fill = [&] {
        ++turn;
        for (int i = 0; i < 60; ++i) {
            // The turn shifts each cell to the next hero: cell 0 shows types[1], then types[2].
            // The size is a divisor, so the table must not be empty.
            const int type = types[static_cast<size_t>(i + turn) % types.size()];
            awards[static_cast<size_t>(i)]->setAward(kAwardMoney + (i + turn) % 3, i % 2 ? type : 1, i * 50 + turn % 7);
            heroes[static_cast<size_t>(i)]->setCommonHero(type, (i + turn) % 14 + 1, (i + turn) % 100 + 1, turn % 9);
        }
    };
    // Whatever is set up on first use is done here, outside both the time and the count.
    for (int i = 0; i < 100; ++i)
        fill();
    const size_t before = countAllocations();
    for (auto _ : state)
        fill();
    // An average for one turn, that is for all 120 cells together.
    state.counters["allocations"]
        = static_cast<double>(countAllocations() - before) / static_cast<double>(state.iterations());
    engine::drainAutoreleasePool();
}
BENCHMARK(refillCells)->Unit(benchmark::kMicrosecond);

void makeCell(benchmark::State& state)
{
    const RunningGame game;
    for (auto _ : state) {
        makeCells<UiAwardItem>(1);
        makeCells<UiHeroRectangeItem>(1);
        // The returned cells are dropped at once, but the scene still holds their nodes. Without
        // this step it would grow with each turn.
        GameManager::getInstance()->getRootScene()->removeAllChildren();
        engine::drainAutoreleasePool();
    }
}
BENCHMARK(makeCell)->Unit(benchmark::kMicrosecond);

} // namespace
