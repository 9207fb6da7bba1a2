/*
 * Plays the war as a timetable: begin clears the figures and sets the first turn, tick lets cities
 * fall as turns come due until end sets the turn to zero, and countVictory books each deed under
 * its player, where the versus event reads the scores.
 */
#include "sample/server/VersusWar.h"

#include "Game/Protocol/VersusRecords.h"
#include "sample/server/Marches.h"
#include "sample/server/Player.h"

namespace sample {

static const RegisterFeature<VersusWar> kRegistration;

static constexpr int kSecondsToFirstCity = 5, kSecondsOfTurn = 30;

std::span<const Person* const> versusPlayers()
{
    // The list is made at the first call and then kept, so the index of a person, and with it his
    // side, does not change.
    static constexpr size_t kCount = 9;
    static const std::vector<const Person*> kAll = [] {
        std::vector<const Person*> all;
        for (const std::span<const Person> people : { std::span<const Person>(kPeople), commoners() })
            for (const Person& person : people)
                if (isOnline(person) && all.size() < kCount)
                    all.push_back(&person);
        return all;
    }();
    return kAll;
}

const Person& versusPlayerOf(int side, int number)
{
    if (side != 1 && side != 2)
        return commonerOf(1 + number % kCountries, number);
    // Side 1 has the odd indices, (9 - 1 + 1) / 2 = 4 of them, and side 2 the five even ones.
    // Number 5 on side 1 wraps to 1 and gives index 3.
    const size_t first = side % 2, count = (versusPlayers().size() - first + 1) / 2;
    return *versusPlayers()[first + 2 * (static_cast<size_t>(number) % count)];
}

void VersusWar::begin()
{
    figures.clear();
    turns = 0;
    start = player.now();
    nextTurn = start + kSecondsToFirstCity;
    player.find<Cities>()->renewVersus();
    player.find<Marches>()->renewVersus();
    tellScore();
}

void VersusWar::tick()
{
    static constexpr int kGarrisons = 3; // of a main slot
    Cities& cities = *player.find<Cities>();
    // The loop makes up for all turns that came due since the last tick.
    for (; nextTurn > 0 && nextTurn <= player.now() && cities.life != Life::Still; nextTurn += kSecondsOfTurn) {
        const int side = turns % 2;
        const Person& winner = versusPlayerOf(side + 1, turns++ / 2);
        // A city brings 10 + 10 + 30 = 50 points, as only the last of its garrisons counts as the
        // city taken.
        if (cities.conquerNext(kVersusFirstCamp + side, winner))
            for (int beaten = 1; beaten <= kGarrisons; ++beaten)
                countVictory(winner.id, beaten == kGarrisons ? kCitiesTaken : kTroopsBeaten);
    }
}

void VersusWar::countVictory(int playerId, Figure deed)
{
    static constexpr int kScoreOfVictory = 10, kScoreOfCity = 20;
    Figures& his = figures[playerId];
    ++his[kVictories];
    ++his[kTroopsBeaten];
    if (deed != kTroopsBeaten)
        ++his[deed];
    his[kScore] += kScoreOfVictory + (deed == kCitiesTaken ? kScoreOfCity : 0);
    if (playerId == player.role.playerId)
        tellScore();
}

void VersusWar::tellScore()
{
    player.send(S2CVersusSelf {
        .startTime = start, .score = figures[player.role.playerId][kScore], .level = player.attributes.dungeonLevel });
}

} // namespace sample
