/*
 * Times how the game takes in records about the world map. The benchmarks build the records in
 * memory and hand them to the dispatcher as raw bytes, after world() has refilled the marches and
 * encamps of the shared CountryWarProcessor. Where a record is sent again and again, its ids
 * mostly change from turn to turn.
 */
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Runtime/ProtocolDispatcher.h"

#include <benchmark/benchmark.h>

namespace {

void dispatch(const void* record, size_t length)
{
    ProtocolDispatcher::sharedProtocolDispatcher()->dispatchMessage(
        static_cast<const char*>(record), static_cast<unsigned>(length));
}

// Puts the head's 32-bit numbers and then the entries one after another as they lie in memory, so
// Entry must be copyable byte by byte. The head { 117, 0, 500 } takes 12 bytes.
template <class Entry, class Make> std::string list(std::initializer_list<int32_t> head, int count, Make make)
{
    std::string record(reinterpret_cast<const char*>(head.begin()), head.size() * sizeof(int32_t));
    for (int i = 1; i <= count; ++i) {
        const Entry entry = make(i);
        record.append(reinterpret_cast<const char*>(&entry), sizeof(entry));
    }
    return record;
}

CountryWarProcessor& world()
{
    CountryWarProcessor& war = *CountryWarProcessor::sharedCountryWarProcessor();
    war.marches.clear();
    for (int id = 1; id <= 500; ++id)
        war.marches.append({ .movementId = id });
    // The remainder spreads 2,000 encamps over cities 1 to 400, five in each: encamps 1, 401, 801,
    // 1201 and 1601 stand in city 2.
    war.encamps.clear();
    for (int id = 1; id <= 2000; ++id)
        war.encamps.append({ .encampId = id, .cityId = id % 400 + 1 });
    return war;
}

/// Aim: under a millisecond.
void receiveCities(benchmark::State& state)
{
    world();
    const std::string record = list<CountryCity>(
        { 117, 0, 500 }, 500, [](int i) { return CountryCity { .cityId = i, .holderCamp = i % 8 }; });
    for (auto _ : state)
        dispatch(record.data(), record.size());
}
BENCHMARK(receiveCities)->Unit(benchmark::kMicrosecond);

/// Aim: under 10 µs with 500 marches on the map.
void updateMarch(benchmark::State& state)
{
    world();
    S2CMarch change { .id = 146 };
    for (auto _ : state) {
        change.march.movementId = change.march.movementId % 500 + 1;
        dispatch(&change, sizeof(change));
    }
}
BENCHMARK(updateMarch);

/// One ends, another one starts.
void replaceMarch(benchmark::State& state)
{
    const CountryWarProcessor& war = world();
    S2CMarch added { .march = { .movementId = 1000 } };
    for (auto _ : state) {
        // The ids added start at 1001, clear of the 500 that world() made. The id to remove is
        // read anew each turn, from whichever march is first by then.
        const S2CRemoved gone { .id = 350, .removedId = war.marches.begin()->movementId };
        dispatch(&gone, sizeof(gone));
        ++added.march.movementId;
        dispatch(&added, sizeof(added));
    }
}
BENCHMARK(replaceMarch);

void updateEncamp(benchmark::State& state)
{
    world();
    S2CEncamp change { .id = 348 };
    for (auto _ : state) {
        change.encamp.encampId = change.encamp.encampId % 2000 + 1;
        // The same rule as in world(), so the update names the city that the encamp had.
        change.encamp.cityId = change.encamp.encampId % 400 + 1;
        dispatch(&change, sizeof(change));
    }
}
BENCHMARK(updateEncamp);

void changeSlot(benchmark::State& state)
{
    world();
    S2CCountryBroadSlotInfo change { .slotId = 3 };
    for (auto _ : state) {
        change.cityId = change.cityId % 500 + 1;
        dispatch(&change, sizeof(change));
    }
}
BENCHMARK(changeSlot);

} // namespace
