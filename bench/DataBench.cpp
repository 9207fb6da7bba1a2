/*
 * Measures how fast the config tables load and how fast a row is found in them. LargeTables writes
 * the first sample row of each table 2,000 times into a temporary folder and makes that the search
 * path. Both benchmarks ask for it before they start ConfigManager, which then reads the large
 * files.
 */
#include "Game/Data/ConfigGenres.h"
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "engine/base/Log.h"
#include "tests/support/TemporaryFolder.h"

#include <benchmark/benchmark.h>
#include <fstream>

namespace {

constexpr int kRows = 2'000;

/// A folder with all tables, each with the rows of the sample repeated under ids of their own.
struct LargeTables : TemporaryFolder {
    LargeTables()
    {
        engine::files::makeDirectories(path + "config");
        for (const ConfigGenre& genre : kConfigGenres) {
            // The path is relative, so the program must start in the folder that holds `sample`.
            std::ifstream sample(std::string("sample/res/config/") + genre.file);
            std::string header, line;
            std::getline(sample, header);
            std::getline(sample, line);
            // Everything from the first comma on, so that only the id changes: "7,a" becomes
            // "1,a", "2,a" and so on. Without a comma nothing is left.
            const std::string rest = line.substr(std::min(line.find(','), line.size()));
            std::ofstream table(path + "config/" + genre.file);
            table << header << '\n';
            for (int row = 1; row <= kRows; ++row)
                table << row << rest << '\n';
        }
        engine::files::setSearchPaths({ path });
    }
};

const LargeTables& largeTables()
{
    // Written on the first call and shared by later ones.
    static const LargeTables tables;
    return tables;
}

void loadAllTables(benchmark::State& state)
{
    largeTables();
    std::FILE* nullFile = std::fopen("/dev/null", "w");
    engine::setLogFile(nullFile); // the made-up rows name texts that don't exist
    for (auto _ : state) {
        ConfigManager::sharedConfigManager()->init();
        for (const ConfigGenre& genre : kConfigGenres)
            ConfigManager::sharedConfigManager()->loadConfig(genre.genre);
        // The purge makes the next turn load from nothing, but its own time is not counted.
        state.PauseTiming();
        ConfigManager::purgeConfigManager();
        state.ResumeTiming();
    }
    // The log must leave the file before it is closed.
    engine::setLogFile(stderr);
    std::fclose(nullFile);
    state.SetItemsProcessed(state.iterations() * kGenreCount * kRows);
}
BENCHMARK(loadAllTables)->Unit(benchmark::kMillisecond);

void findByIdRowAndName(benchmark::State& state)
{
    largeTables();
    ConfigManager* tables = ConfigManager::sharedConfigManager();
    tables->init();
    int id = 0;
    for (auto _ : state) {
        id = id % kRows + 1;
        benchmark::DoNotOptimize(findConfig<HeroConfig>(id));
        benchmark::DoNotOptimize(findConfigByRow<HeroConfig>(id));
        benchmark::DoNotOptimize(tables->getConfigByCharId("Alden Marsh", HeroConfig::kGenre));
    }
}
BENCHMARK(findByIdRowAndName);

} // namespace
