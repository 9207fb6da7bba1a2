/*
 * Works out the results of past cups from the cup number by arithmetic, so nothing is stored and a
 * cup looks the same each time it is asked for. campAt ranks the camps, resultOf and addLords
 * build the records from that, and sendCups sends them. Only the running cup comes from a table,
 * by time.
 */
#include "sample/server/Cups.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Protocol/CountrySeasonRecords.h"
#include "Game/Protocol/NationRecords.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Tables.h"

namespace sample {

/// The cups that have ended: each had another winner, who swallowed the last ones.
struct Cups : Feature {
    using Feature::Feature;

    void sendCups(const Request& request);
};

static constexpr int kCamps = 8, kMostCups = 500;

static constexpr Answer<Cups> kAnswers[] = { { 323, &Cups::sendCups } };
static const RegisterFeature<Cups> kRegistration(kAnswers);

Cup cupAt(int time)
{
    // The last matching row wins, so the table has to be in order of time. Before the first cup
    // the result is a default Cup.
    Cup cup;
    for (const CountryTimeConfig& row : readTable<CountryTimeConfig>())
        if (row.roundNo == 0 && row.trigerSeconds < time)
            cup = { row.cupNo, row.trigerSeconds };
    return cup;
}

// Steps of 3 around 8 camps meet each of them once, so no two ranks share a camp. In cup 1, rank 1
// is camp (5 + 3) % 8 + 1 = 1 and rank 2 is camp 4.
static int campAt(int cup, int rank) { return (cup * 5 + rank * 3) % kCamps + 1; }
static int countSwallowed(int cup) { return 1 + cup % 3; }
// In cup 1 two camps are swallowed, those of ranks 7 and 8.
static bool isSwallowed(int cup, int rank) { return rank > kCamps - countSwallowed(cup); }
static const Person& kingOf(int cup, int camp) { return commonerOf(camp, cup); }

static CountryCupCampEntry resultOf(int cup, int rank)
{
    const int camp = campAt(cup, rank), lead = kCamps - rank;
    CountryCupCampEntry result { .rank = rank, .camp = camp };
    std::string swallowed = "[0,0,0,0,0,0,0,0]";
    if (!isSwallowed(cup, rank)) {
        result.nationLevel = 1 + lead * 3 / 7;
        result.development = 2600 * lead + 170 * cup;
        result.cantonCount = lead;
        result.cityCount = 12 * lead + cup;
        setField(result.kingName, kingOf(cup, camp).name);
    }
    for (int loser = kCamps; rank == 1 && isSwallowed(cup, loser); --loser) {
        // The digit of camp 3 is at index 2 * 3 - 1 = 5, behind the bracket and two digits with
        // their commas.
        swallowed[static_cast<size_t>(2 * campAt(cup, loser) - 1)] = '1';
        ++result.swallowedCount;
    }
    setField(result.swallowedCamps, swallowed);
    return result;
}

CupResult cupResultOf(int cup, int camp)
{
    // Without an earlier cup the camp's own number serves as its rank.
    if (cup < 1)
        return { camp, 1 };
    int rank = 1;
    while (campAt(cup, rank) != camp && rank < kCamps)
        ++rank;
    return { rank, resultOf(cup, rank).nationLevel };
}

/// The better a camp did, the more of its lords held a city.
static void addLords(std::vector<CountryCupLordEntry>& lords, int cup, int rank)
{
    const int camp = campAt(cup, rank);
    // The last post has 8 holders at rank 1 and only 4 at rank 5.
    const std::pair<int, int> holdersOfPost[] = { { 6, 1 }, { 5, 1 }, { 4, 2 }, { 1, kCamps + 1 - rank } };
    int number = cup; // the king is the first
    for (const auto& [post, holders] : holdersOfPost)
        for (int i = 0; i < holders; ++i) {
            // The number runs on from post to post; the first lord is the one whom kingOf gives.
            const Person& lord = commonerOf(camp, number++);
            lords.push_back({ .camp = camp, .officialType = post, .peerage = lord.peerage });
            setField(lords.back().name, lord.name);
        }
}

/// Every answer begins with the list of cups: only that ends the client's wait.
void Cups::sendCups(const Request& request)
{
    const int running = cupAt(player.now()).number, asked = request.word(2);
    std::vector<CountryCupEntry> cups;
    for (int cup = 1; cup < running; ++cup)
        cups.push_back({ .zoneId = player.getServerId(), .cupNumber = cup, .camp = campAt(cup, 1) });
    player.sendList(273, cups);
    if (asked < 1 || asked > kMostCups)
        return;

    std::vector<CountryCupCampEntry> camps;
    std::vector<CountryCupLordEntry> lords;
    for (int rank = 1; rank <= kCamps; ++rank) {
        camps.push_back(resultOf(asked, rank));
        if (!isSwallowed(asked, rank))
            addLords(lords, asked, rank);
    }
    const auto isGeneral = [this](const CountryCupLordEntry& lord) {
        return lord.camp == player.role.camp && lord.officialType == kGeneral;
    };
    // In the cup that ended last, a veteran takes the place of the first general of his camp. If
    // the camp was swallowed it has no lords, and nothing is replaced.
    if (const auto own = std::ranges::find_if(lords, isGeneral);
        player.isVeteran && asked == running - 1 && own != lords.end()) {
        own->peerage = player.attributes.peerage;
        std::memcpy(own->name, player.role.name, sizeof(own->name));
    }
    player.sendList(274, camps);
    player.sendList(275, lords);
}

} // namespace sample
