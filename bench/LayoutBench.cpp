/*
 * Times the loading of a layout and the playing of timelines, both on one small layout that
 * writeLayout() puts into a temporary folder. Each benchmark purges the layouts when its loop is
 * over, so the next does not start with them.
 */
#include "engine/file/Files.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Timeline.h"
#include "engine/loop/Director.h"
#include "engine/scene/Node.h"
#include "tests/support/TemporaryFolder.h"

#include <benchmark/benchmark.h>

using namespace engine;

// The file holds 100 cells with a text in each, and its animation moves and fades the first ten
// texts. The folder must live as long as anything is loaded by the returned name.
static const char* writeLayout(TemporaryFolder& folder)
{
    files::setResourceRoot(folder.path);
    files::write(folder.path + "bench.csb",
        R"(<layout size="1000 700"><grid columns="20">
            <layout name="cell_{}" size="40 30" times="1..100"><text name="txt_{}" text="{}" at="5 5"/></layout></grid>
            <animation name="a" length="60"><track node="txt_{}" times="1..10" opacity="0:0 60:255" at="0:0,0 60:9,9"/>
            </animation></layout>)");
    return "bench.csb";
}

static void layoutOf200Nodes(benchmark::State& state)
{
    TemporaryFolder folder;
    const char* path = writeLayout(folder);
    for (auto _ : state) {
        benchmark::DoNotOptimize(loadLayout(path));
        drainAutoreleasePool();
    }
    purgeLayouts();
}
BENCHMARK(layoutOf200Nodes)->Unit(benchmark::kMicrosecond);

static void frameOf300Timelines(benchmark::State& state)
{
    TemporaryFolder folder;
    const char* path = writeLayout(folder);
    Scene* scene = Scene::create();
    Director::getInstance()->runScene(scene);
    for (int i = 0; i < 300; ++i) {
        Node* root = loadLayout(path);
        scene->addChild(root);
        // Hidden, so that the frames are spent on the 300 timelines with their ten tracked texts
        // each and not on drawing.
        root->setVisible(false);
        Timeline* timeline = loadTimeline(path);
        root->runAction(timeline);
        timeline->play("a", true);
    }
    for (auto _ : state)
        Director::getInstance()->step(kFrameInterval);
    Director::purgeInstance();
    purgeLayouts();
}
BENCHMARK(frameOf300Timelines)->Unit(benchmark::kMicrosecond);
