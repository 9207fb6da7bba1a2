#include "Game/Runtime/DBFileSystem.h"
#include "engine/file/Files.h"
#include "host/Sample.h"

#include <benchmark/benchmark.h>

/// A table of the sample game, asked for in the package that is searched last.
static void BM_ReadFromPackages(benchmark::State& state)
{
    engine::files::setResourceRoot(sampleFolder());
    engine::files::setSearchPaths({ "res_release_ad" });
    DBFileSystem* packages = DBFileSystem::getInstance();
    for (const char* name : { "predata.pkg", "data1.pkg", "data2.pkg" })
        packages->openDB(name);
    packages->setEnable(true);
    for (auto _ : state)
        if (engine::files::read("config/common.ini").empty())
            state.SkipWithError("the sample has no options");
    packages->close();
    packages->setEnable(false);
}
BENCHMARK(BM_ReadFromPackages)->Unit(benchmark::kMicrosecond);
