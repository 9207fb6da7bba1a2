#include "Game/Data/GameOptions.h"
#include "Game/Data/UiConfigPramas.h"
#include "Game/Framework/GameManager.h"
#include "Game/Framework/UiComponent.h"
#include "Game/Framework/UiListViewAutoCache.h"
#include "Game/Framework/UiManager.h"
#include "Game/Framework/UiTemplate.h"
#include "Game/Runtime/DBFileSystem.h"
#include "Game/Runtime/SqliteWrapper.h"
#include "bench/Allocations.h"
#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "engine/loop/Director.h"
#include "engine/widget/ListView.h"
#include "host/Sample.h"

#include <benchmark/benchmark.h>
#include <filesystem>

using namespace engine;

namespace {

constexpr int kPanel = 135; // a kind that the game has no class for

/// The whole game on the sample's packages, without a picture.
struct RunningGame {
    RunningGame()
    {
        setLogFile(nullFile);
        useSample(folder);
        files::setSearchPaths({ "res_release_ad", "res_release_ad/fonts" });
        DBFileSystem::getInstance()->openDB("predata.pkg");
        DBFileSystem::getInstance()->setEnable(true);
        GameOptions::GetInst()->LoadCfg();
        Director* director = Director::getInstance();
        director->setView(View::create("bench", { 1334, 750 }));
        director->getView()->setDesignResolution({ 1334, 750 }, ResolutionPolicy::FixedHeight);
        GameManager::getInstance()->start();
        director->runWithScene(GameManager::getInstance()->getRootScene());
        GameManager::getInstance()->loadConfigs();
        director->step(kFrameInterval);
    }
    ~RunningGame()
    {
        GameManager::purgeInstance();
        Director::purgeInstance();
        DBFileSystem::getInstance()->close();
        DBFileSystem::getInstance()->setEnable(false);
        std::filesystem::remove_all(folder);
        setLogFile(stderr);
        std::fclose(nullFile);
    }
    void addFile(const std::string& name, std::string_view content)
    {
        files::write(folder + "own.pkg", "");
        SqliteWrapper own;
        own.open(folder + "own.pkg");
        own.insert(name, content);
        own.close();
        DBFileSystem::getInstance()->openDB(folder + "own.pkg");
    }

    std::string folder = std::filesystem::temp_directory_path().string() + "/game-bench/";
    std::FILE* nullFile = std::fopen("/dev/null", "w");
};

/// Every panel exists, none is open.
void idleFrame(benchmark::State& state)
{
    RunningGame game;
    const size_t before = countAllocations();
    for (auto _ : state)
        Director::getInstance()->step(kFrameInterval);
    state.counters["allocations"]
        = benchmark::Counter(static_cast<double>(countAllocations() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(idleFrame)->Unit(benchmark::kMicrosecond);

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
        list.rows->scrollToPosition({ 0, y = y < 990'000 ? y + 40 : 0 });
    state.counters["allocations"]
        = benchmark::Counter(static_cast<double>(countAllocations() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(scrollLongList)->Unit(benchmark::kMicrosecond);

} // namespace
