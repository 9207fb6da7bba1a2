/*
 * Supplies the sample's fixed cast of other players, finds them by id or camp, and turns them into
 * ranking rows. commoners() builds its table at the first call, and the lookups point into it or
 * into constant tables, so what they hand out stays valid while the program runs. Commoner ids are
 * consecutive, so an id becomes an index by subtraction. topPlayers() makes a row for everybody
 * except the wildfolk, sorts by the caller's measure and numbers the ranks, and rankingFor() then
 * adds the posts.
 */
#include "sample/server/People.h"

#include "Game/Protocol/RankingRecords.h"
#include "Game/Runtime/ProtocolProcessor.h"
#include "sample/server/Nation.h"

#include <algorithm>
#include <string>

namespace sample {

// Eight camps of forty make 320 commoners with the ids 210'001 to 210'320. No other table may use
// this range, as findPerson() resolves it by arithmetic alone.
static constexpr int kFirstCommoner = 210'001, kCamps = 8, kCommonersOfCamp = 40;
static constexpr int kFamous = 60; // of the commoners; they stand high in the rankings

// peopleOf() and the rankings pass over these; commonerOf() and findPerson() do reach them.
static constexpr Person kChiefsOfWildfolk[] = {
    { 220'001, "Hrok", 5, kWildfolk, 10, 3, 15'000 },
    { 220'002, "Ulva", 6, kWildfolk, 9, 2, 14'000 },
    { 220'003, "Skarn", 4, kWildfolk, 11, 3, 16'000 },
    { 220'004, "Brenna", 8, kWildfolk, 8, 2, 13'000 },
    { 220'005, "Torv", 3, kWildfolk, 12, 4, 17'000 },
};

std::span<const Person> commoners()
{
    static constexpr const char* kGiven[] = { "Aldo", "Berit", "Cai", "Dora", "Egon", "Freya", "Gil", "Hedda", "Ivo",
        "Jutta", "Karl", "Lene", "Milo", "Nora", "Odo", "Pia", "Rolf", "Signe", "Till" };
    static constexpr const char* kFamily[] = { "Ash", "Birch", "Crane", "Dale", "Elm", "Fenn", "Grove", "Heath", "Kiln",
        "Lark", "Moor", "Nash", "Reed", "Stone", "Thorn", "Wade", "Yew" };
    static constexpr int kMen[] = { 1, 3, 4, 5, 7 }, kWomen[] = { 2, 6, 8 }; // portraits, as the given names take turns
    static constexpr int kCount = kCamps * kCommonersOfCamp;
    // Person holds a bare pointer to its name, so the strings need a fixed place that outlives the
    // table.
    static std::string names[kCount];
    // 19 given and 17 family names allow 323 pairs, just enough for 320 commoners.
    static const std::vector<Person> kAll = [] {
        std::vector<Person> all;
        for (int i = 0; i < kCount; ++i) {
            // The lengths of the two lists share no factor, so no name comes twice.
            names[i] = std::string(kGiven[i % std::ssize(kGiven)]) + ' ' + kFamily[i % std::ssize(kFamily)];
            // Index 1 gets 1 + 5 % 9 = 6; index 60, no longer famous, gets 1 + 7 % 4 = 4. Beyond
            // the famous, eight neighbours, one of each camp, share a peerage.
            const int peerage = 1 + (i < kFamous ? i * 5 % 9 : i / kCamps % 4);
            all.push_back({ .id = kFirstCommoner + i,
                .name = names[i].c_str(),
                .portrait = i % std::ssize(kGiven) % 2 ? kWomen[i % 3] : kMen[i % 5],
                .camp = 1 + i % kCamps,
                .level = 6 + peerage,
                .peerage = peerage,
                .fighting = 7000 + peerage * 2400 + i % 13 * 100,
                .vipLevel = i % 3 });
        }
        return all;
    }();
    return kAll;
}

const Person& commonerOf(int camp, int number)
{
    if (camp == kWildfolk)
        return kChiefsOfWildfolk[static_cast<size_t>(number) % std::size(kChiefsOfWildfolk)];
    // Neighbours differ by camp, so one camp's people lie eight apart: camp 2, number 42 gives 2 *
    // 8 + 1 = index 17. A camp outside 1 to 8 is moved to the nearest end.
    return commoners()[static_cast<size_t>(number % kCommonersOfCamp * kCamps + std::clamp(camp, 1, kCamps) - 1)];
}

const Person* findPerson(int id)
{
    if (id >= kFirstCommoner && id - kFirstCommoner < std::ssize(commoners()))
        return &commoners()[static_cast<size_t>(id - kFirstCommoner)];
    for (const std::span<const Person> people :
        { std::span<const Person>(kPeople), std::span<const Person>(kChiefsOfWildfolk) })
        if (const auto found = std::ranges::find(people, id, &Person::id); found != people.end())
            return &*found;
    return nullptr;
}

std::vector<const Person*> peopleOf(int camp)
{
    std::vector<const Person*> found;
    for (const std::span<const Person> people : { std::span<const Person>(kPeople), commoners() })
        for (const Person& person : people)
            if (person.camp == camp)
                found.push_back(&person);
    return found;
}

TopPlayerEntry rankedPerson(const Person& person, int rank)
{
    static constexpr int kScoreOfLevel = 200; // in the contest
    // The ids of kPeople are lower still, so they count as famous too.
    const bool isFamous = person.id < kFirstCommoner + kFamous;
    const int score = isFamous ? person.level * 30 + person.id * 53 % 600 : person.level * 12 + person.id % 50;
    TopPlayerEntry entry { .playerId = person.id,
        .portraitId = person.portrait,
        .camp = person.camp,
        .valueA = person.level,
        .valueB = person.fighting,
        .peerage = person.peerage,
        .vipLevel = person.vipLevel,
        .valueC = 500 + person.peerage * 150 + person.id * 37 % 900, // exploits
        .contestLevel = 1 + score / kScoreOfLevel,
        .valueD = score,
        .rank = rank };
    setField(entry.name, person.name);
    return entry;
}

std::vector<TopPlayerEntry> topPlayers(const std::function<int(const TopPlayerEntry&)>& worth, size_t count)
{
    std::vector<TopPlayerEntry> list;
    for (const std::span<const Person> people : { std::span<const Person>(kPeople), commoners() })
        for (const Person& person : people)
            list.push_back(rankedPerson(person, 0));
    // Equal worth keeps the order of the list, kPeople first. The measure is called repeatedly, so
    // it must give one row the same value each time.
    std::ranges::stable_sort(list, std::greater {}, worth);
    list.resize(std::min(list.size(), count));
    for (int rank = 1; TopPlayerEntry & entry : list)
        entry.rank = rank++;
    return list;
}

std::vector<TopPlayerEntry> rankingFor(const Player& player, const std::function<int(const TopPlayerEntry&)>& worth)
{
    std::vector<TopPlayerEntry> list = topPlayers(worth);
    // Posts are filled in after the sorting, so `worth` cannot rank by them.
    for (TopPlayerEntry& entry : list)
        entry.officialType = postTypeOf(player, entry.playerId);
    return list;
}

} // namespace sample
