#include "Game/Data/UiConfigPramas.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiListViewAutoCache.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "bench/Allocations.h"
#include "bench/RunningGame.h"
#include "engine/loop/Director.h"
#include "engine/widget/ListView.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

constexpr int kPanel = 135; // a kind that the game has no class for

/// What every frame costs before anything shows: all panels exist, none is open, and there is no stage.
void emptyFrame(benchmark::State& state)
{
    const RunningGame game;
    GameManager::getInstance()->unloadCommonResource(); // these frames would be over before the sheets are decoded
    measureFrames(state);
}
BENCHMARK(emptyFrame)->Unit(benchmark::kMicrosecond);

/// A panel of 200 widgets, after its first time.
void openPanelAgain(benchmark::State& state)
{
    RunningGame game;
    game.addFile(findUiConfig(kPanel)->layoutFile,
        R"(<layout size="1334 750"><grid columns="10" gap="4"><button name="btn_{}" text="{}" size="60 30" times="1..100"/>
           <text name="txt_{}" text="{}" times="1..100"/></grid></layout>)");
    const RefPtr<UiTemplate> panel = new UiTemplate;
    panel->release();
    UiManager::getInstance()->registerUi(kPanel, panel);
    for (auto _ : state) {
        UiManager::getInstance()->openUi(kPanel);
        UiManager::getInstance()->popUi();
        drainAutoreleasePool();
    }
}
BENCHMARK(openPanelAgain)->Unit(benchmark::kMillisecond);

struct LongList {
    explicit LongList(RunningGame& game)
    {
        game.addFile("ui/bench/row.csb",
            R"(<layout size="600 100"><text name="txt_{}" text="row" times="1..6"/><button name="btn_{}" times="1..2"/></layout>)");
        Layout* slot = Layout::create();
        slot->setContentSize({ 600, 100 });
        list->setContentSize({ 600, 500 });
        list->setItemModel(slot);
        GameManager::getInstance()->getRootScene()->addChild(list);
    }
    void open(int count)
    {
        rows = UiListViewAutoCache::create();
        rows->setItemCreateCallBack([] { return UiComponent::create("ui/bench/row.csb"); });
        rows->setListView(list, false);
        rows->resize(count);
    }
    ListView* list = ListView::create();
    RefPtr<UiListViewAutoCache> rows;
};

void openList(benchmark::State& state)
{
    RunningGame game;
    LongList list(game);
    for (auto _ : state) {
        list.open(static_cast<int>(state.range()));
        state.PauseTiming();
        list.rows->resize(0);
        drainAutoreleasePool();
        state.ResumeTiming();
    }
}
BENCHMARK(openList)->Arg(100)->Arg(10'000)->Unit(benchmark::kMicrosecond);

/// By the given distance a step. What is allocated belongs to the rows that come into view: their buttons' listeners.
void scrollLongList(benchmark::State& state)
{
    RunningGame game;
    LongList list(game);
    list.open(10'000);
    for (float y = 0; y < 1'000'000; y += 450)
        list.rows->scrollToPosition({ 0, y }); // every slot held a row once
    float y = 0;
    const size_t before = countAllocations();
    for (auto _ : state)
        list.rows->scrollToPosition({ 0, y = y < 990'000 ? y + static_cast<float>(state.range()) : 0 });
    state.counters["allocations"]
        = benchmark::Counter(static_cast<double>(countAllocations() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(scrollLongList)->Arg(1)->Arg(40)->Unit(benchmark::kMicrosecond);

} // namespace
