#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

struct TopPlayerEntry;

namespace sample {

class Player;

/// The other players of the zone: the same ones on the map, in the guild, in rankings and among the friends.
struct Person {
    int id;
    const char* name;
    int portrait;
    int camp;
    int level;
    int peerage;
    int fighting;
    int vipLevel;
};

inline constexpr Person kPeople[] = {
    { 200'001, "Wilma Oak", 8, 1, 14, 5, 26'000, 2 },
    { 200'002, "Tobin Hart", 5, 1, 13, 4, 24'500, 1 },
    { 200'003, "Agnes Pike", 2, 1, 12, 4, 23'000, 0 },
    { 200'004, "Ruben Clay", 4, 2, 15, 6, 29'000, 4 },
    { 200'005, "Maren Low", 6, 2, 11, 3, 19'000, 0 },
    { 200'006, "Piet Storm", 7, 3, 16, 6, 33'000, 5 },
    { 200'007, "Ilse Brook", 2, 3, 10, 3, 16'500, 0 },
    { 200'008, "Jonas Weir", 3, 4, 13, 5, 25'000, 3 },
    { 200'009, "Petra Holm", 8, 5, 9, 2, 14'000, 0 },
    { 200'010, "Arno Field", 1, 6, 12, 4, 22'000, 1 },
    { 200'011, "Edda Moss", 6, 7, 8, 2, 12'000, 0 },
    { 200'012, "Cort Vane", 5, 8, 14, 5, 27'000, 2 },
};

/// The camp of those who hold the places on which the countries practise.
inline constexpr int kWildfolk = 10;

/// The many who only fill the world map: forty of each country.
std::span<const Person> commoners();
/// Any number names one, also of the wildfolk.
const Person& commonerOf(int camp, int number);
/// One of the people, the commoners or the wildfolk; null for a stranger.
const Person* findPerson(int id);
/// All of a country, the people first.
std::vector<const Person*> peopleOf(int camp);
inline bool isOnline(const Person& person) { return person.id % 3 != 0; }
/// Now, or some hours ago.
inline int lastSeen(const Person& person, int now)
{
    return isOnline(person) ? now : now - 3600 * (1 + (person.id - kPeople[0].id) / 3 % 60);
}

struct GuildPlace {
    int guildId = 0;
    int post = 0;
    std::string name = {}; // the guild's
};
/// Where somebody is now. Every record that tells a guild takes it from here, as it takes a post from postTypeOf().
GuildPlace guildPlaceOf(const Player& player, int playerId);
/// For another country. Who led it leaves it to the next member, or ends it.
void leaveGuild(Player& player);

/// The first of the hero types that serve a camp.
inline int firstHeroOf(int camp) { return camp == kWildfolk ? 921 : camp * 100 + 1; }
/// The hero at the head of his troops.
inline int leaderOf(const Person& person) { return firstHeroOf(person.camp) + person.id / 8 % 5; }

/// The person's row of a ranking, without his post.
TopPlayerEntry rankedPerson(const Person& person, int rank);
TopPlayerEntry rankedPlayer(const Player& player);
/// Those who are worth most, the best first: the twenty of a ranking, or more.
std::vector<TopPlayerEntry> topPlayers(const std::function<int(const TopPlayerEntry&)>& worth, size_t count = 20);
/// The player's own place in his country's ranking of the day, by the exploits that he has won since midnight.
int dayRankOf(const Player& player);
/// The twenty with their posts, as the player sees them.
std::vector<TopPlayerEntry> rankingFor(const Player& player, const std::function<int(const TopPlayerEntry&)>& worth);

} // namespace sample
