/*
 * Times how the hero and item processors take in full lists, look up an entry and sort. One World,
 * built by the first call of world(), writes the tables, starts the managers and keeps both lists
 * as encoded records, which go in through the ProtocolDispatcher as messages do. The processors
 * are singletons, so the benchmarks share what they hold.
 */
#include "Game/Data/ConfigManager.h"
#include "Game/Data/HeroTables.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/HeroProcessor.h"
#include "Game/Protocol/ItemProcessor.h"
#include "Game/Runtime/ProtocolDispatcher.h"
#include "tests/support/TemporaryFolder.h"

#include <benchmark/benchmark.h>
#include <numeric>

namespace {

constexpr int kHeroes = 300, kItems = 400;

/// Tables as large as the game's, and full bags.
struct World {
    TemporaryFolder folder;
    std::string heroList, itemList;

    World()
    {
        // The tables must be written and the search path set before the ConfigManager is started,
        // and the processors started before they receive a list.
        engine::files::setSearchPaths({ folder.path });
        engine::files::makeDirectories(folder.path + "config");
        std::string heroes = "Type,Camp,Degree,Star,Breed,Origin,Vip\n", tags = "TagID,Member1,Member2,Member3\n";
        // Types 251 to 500 name types 1 to 250 as their origin, and the lower half names 0. Type
        // 300 becomes "300,4,1,2,0,50,1".
        for (int type = 1; type <= 500; ++type)
            heroes += std::to_string(type) + "," + std::to_string(type % 8) + "," + std::to_string(type % 6 + 1)
                + ",2,0," + std::to_string(type > 250 ? type - 250 : 0) + ",1\n";
        // Tag 1 has the members 1, 61 and 121. Together the 60 tags cover the types 1 to 180, each
        // once.
        for (int tag = 1; tag <= 60; ++tag)
            tags += std::to_string(tag) + "," + std::to_string(tag) + "," + std::to_string(tag + 60) + ","
                + std::to_string(tag + 120) + "\n";
        engine::files::write(folder.path + "config/hero.csv", heroes);
        engine::files::write(folder.path + "config/herofollower.csv", tags);
        ConfigManager::sharedConfigManager()->init();

        HeroProcessor::sharedHeroProcessor()->init();
        ItemProcessor::sharedItemProcessor()->init();
        // Group 1 takes the heroes 7, 8 and 9, group 16 takes 112, 113 and 114. With steps of 7 no
        // hero is in two groups, and all of them are in the list below.
        for (int group = 1; group <= 16; ++group)
            CountryWarProcessor::sharedCountryWarProcessor()->ownTroopGroups.append({ .encampId = group,
                .groupId = group,
                .heroCount = 3,
                .heroes = { { .heroId = group * 7 }, { .heroId = group * 7 + 1 }, { .heroId = group * 7 + 2 } } });
        heroList = list<HeroEntry>(36, kHeroes, [](int i) {
            return HeroEntry {
                .heroId = i + 1, .heroType = i % 500 + 1, .grade = i % 13, .level = i % 100, .base = { i }
            };
        });
        itemList = list<ItemEntry>(71, kItems, [](int i) { return ItemEntry { .itemId = i + 1, .itemType = i }; });
        receive(heroList);
        receive(itemList);
    }
    // A record is the id and the count, four bytes each, followed by the entries as they lie in
    // memory. An Entry must therefore be plain data without pointers. A count of 0 leaves just the
    // eight bytes in front.
    template <class Entry, class Make> static std::string list(int32_t id, int32_t count, Make make)
    {
        std::string record(reinterpret_cast<const char*>(&id), sizeof(id));
        record.append(reinterpret_cast<const char*>(&count), sizeof(count));
        for (int i = 0; i < count; ++i) {
            const Entry entry = make(i);
            record.append(reinterpret_cast<const char*>(&entry), sizeof(entry));
        }
        return record;
    }
    static void receive(const std::string& record)
    {
        ProtocolDispatcher::sharedProtocolDispatcher()->dispatchMessage(
            record.data(), static_cast<unsigned>(record.size()));
    }
};

World& world()
{
    static World world;
    return world;
}

/// Aim: both lists decoded, indexed and announced in 100 µs.
void receiveHeroesAndItems(benchmark::State& state)
{
    for (auto _ : state) {
        World::receive(world().heroList);
        World::receive(world().itemList);
        // Ids run from 1, so kHeroes is the id of the last hero in the list.
        benchmark::DoNotOptimize(HeroProcessor::sharedHeroProcessor()->getHeroEntryById(kHeroes));
        benchmark::DoNotOptimize(ItemProcessor::sharedItemProcessor()->getItemEntryById(kItems));
    }
}
BENCHMARK(receiveHeroesAndItems)->Unit(benchmark::kMicrosecond);

void findHero(benchmark::State& state)
{
    // Called only for its effect: without it the processor might hold no heroes yet.
    world();
    for (auto _ : state)
        benchmark::DoNotOptimize(HeroProcessor::sharedHeroProcessor()->getHeroEntryById(kHeroes));
}
BENCHMARK(findHero);

/// Aim: under a millisecond.
void sortHeroes(benchmark::State& state)
{
    world();
    if (!findConfig<HeroConfig>(1))
        return state.SkipWithError("the tables are missing");
    std::vector<int> indexes(kHeroes);
    for (auto _ : state) {
        // Filled from the back, so the indexes start as 299, 298 and so on down to 0. This is done
        // in every round, as otherwise the second would be given what the first has already
        // sorted.
        std::iota(indexes.rbegin(), indexes.rend(), 0);
        HeroProcessor::sharedHeroProcessor()->sortHero(indexes, static_cast<int>(state.range(0)));
    }
}
// Both ends are included, which makes ten runs, one for each value handed to sortHero().
BENCHMARK(sortHeroes)->DenseRange(0, 9)->Unit(benchmark::kMicrosecond);

} // namespace
