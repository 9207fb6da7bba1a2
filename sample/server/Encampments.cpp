/*
 * Fills the world map with other people's camps beside the player's own and keeps them changing.
 * camps begins with a scene of sceneCount entries, then come the passing ones in order of age;
 * resting queues people who have no camp. enterMap() builds and sends it all, tick() moves one
 * owner from camps to resting and brings another back, and driveOff() removes one early. own
 * mirrors the player's encamped groups through follow(), and sendCity() joins both for one city.
 */
#include "sample/server/Encampments.h"

#include "sample/server/Battles.h"
#include "sample/server/Fronts.h"
#include "sample/server/Marches.h"
#include "sample/server/Player.h"

namespace sample {

static constexpr size_t kCamps = 300, kMostCamps = 2000;
static constexpr int kCampsAtHome = 8; // of each country, in the first view of its capital
// 300 camps, with one leaving every 6 seconds, make 1800 seconds.
static constexpr int kSecondsOfTurn = 6, kTurnsToNeighbour = 40; // a camp stays for half an hour

static constexpr Answer<Encampments> kAnswers[] = { { 422, &Encampments::sendCity } };
static const RegisterFeature<Encampments> kRegistration(kAnswers);

// The camp goes by its owner's id, which driveOff() looks for. An id of 9 gives group mode 2, an
// id of 10 gives 0, since only remainders below 3 are used.
CountryEncampMain& Encampments::add(const Person& person, int cityId)
{
    CountryEncampMain camp { .encampId = person.id,
        .ownerId = person.id,
        .ownerPortrait = person.portrait,
        .camp = person.camp,
        .cityId = cityId,
        .fighting = person.fighting,
        .starCount = person.peerage,
        .groupMode = person.id % 7 < 3 ? person.id % 7 : 0 };
    setField(camp.ownerName, person.name);
    return camps.emplace_back(camp);
}

static bool isNearCapital(const CityConfig& city)
{
    return city.camp >= 1 && city.camp <= kCountries
        && std::ranges::count(Land::get().getHomeCities(city.camp), city.id) > 0;
}

/// The capital is number 0 and no other; then the nearest first, and round again.
static int homeCityOf(int camp, size_t number)
{
    std::vector<int> sites;
    std::ranges::copy_if(Land::get().getHomeCities(camp), std::back_inserter(sites), &Land::isCampSite);
    // With 5 sites, numbers 1 to 4 take places 1 to 4, and number 5 takes place 1 again. A number
    // above 0 needs at least two sites, or the remainder divides by 0.
    return sites[number == 0 ? 0 : 1 + (number - 1) % (sites.size() - 1)];
}

/// Mostly in his own country, and away from its capital, where the scene has enough to show.
int Encampments::chooseCity(const Person& person)
{
    const Land& land = Land::get();
    const CityConfig* city = &dice.pick(land.cities);
    // After 32 tries any country will do, but the city still has to be a camp site away from a
    // capital. The loop needs one such city to end.
    for (int tries = 0;
        (tries < 32 && city->camp != person.camp) || isNearCapital(*city) || !Land::isCampSite(city->id); ++tries)
        city = &dice.pick(land.cities);
    return city->id;
}

/// Those that stay: some around every capital, an enemy among them, and next to the player's one who is attacked.
void Encampments::setScene()
{
    const Land& land = Land::get();
    std::map<int, size_t> settled; // by camp: one beside the capital, the others further out
    for (const Person& person : kPeople)
        add(person, homeCityOf(person.camp, settled[person.camp]++));
    for (int camp = 1; camp <= kCountries; ++camp) {
        for (int i = 1; i < kCampsAtHome; ++i)
            add(commonerOf(camp, i), homeCityOf(camp, static_cast<size_t>(i)));
        // Numbers above kCampsAtHome are none of the commoners 1 to 7 who camp at home, so nobody
        // is settled twice.
        add(commonerOf(land.getFront(camp).enemyCamp, kCampsAtHome + camp), land.getCapital(camp));
    }
    Fronts& fronts = *player.find<Fronts>();
    const Person& attacked = fronts.enemy(0);
    add(attacked, homeCityOf(player.role.camp, 1)).battleState = 1;
    fronts.openBattle(kEncampBattle, attacked.id, commonerOf(player.role.camp, 1), attacked);
    // Marks where the camps that tick() may send away begin, so it is taken before fill() adds
    // them.
    sceneCount = camps.size();

    // Only those without a camp, since a second one would have the same id.
    for (const Person& person : commoners())
        if (std::ranges::find(camps, person.id, &CountryEncampMain::ownerId) == camps.end())
            resting.push_back(&person);
}

void Encampments::fill(size_t count)
{
    static constexpr int kFirstSpareId = 1'000'000; // when there are more camps than people
    // People from the queue come first, up to 300 camps. Above that a commoner may have several,
    // under spare ids: the first, made with 300 standing, gets 1000300.
    for (; camps.size() < std::min(count, kCamps); resting.pop_front())
        add(*resting.front(), chooseCity(*resting.front()));
    while (camps.size() < count) {
        const Person& person = dice.pick(commoners());
        const int id = kFirstSpareId + static_cast<int>(camps.size());
        add(person, chooseCity(person)).encampId = id;
    }
}

void Encampments::enterMap(int stage)
{
    if (stage != kWorldMap)
        return player.sendList(341, own); // nobody else camps there
    if (camps.empty())
        setScene();
    // Has to come before own is counted and copied below, since forming the groups can change it.
    player.find<Marches>()->getGroups(); // they tell of themselves when they are formed
    fill(player.find<Cities>()->life == Life::Crowded ? kMostCamps - own.size() : kCamps);
    std::vector<CountryEncampMain> all = own;
    all.insert(all.end(), camps.begin(), camps.end());
    player.sendLongList(341, 347, all);
    nextTime = player.now() + kSecondsOfTurn;
}

/// The oldest leaves, another comes, and one has new orders.
void Encampments::tick()
{
    if (!player.find<Cities>()->isAlive() || player.now() < nextTime)
        return;
    nextTime = player.now() + kSecondsOfTurn;
    const auto oldest = camps.begin() + static_cast<std::ptrdiff_t>(sceneCount);
    // When the oldest has a spare id, it stays, and nobody new comes in that turn.
    if (oldest->encampId == oldest->ownerId) {
        // Whatever needs oldest comes before the erase, which ends the iterator. The owner joins
        // resting before the next one is taken, so the queue is not empty there.
        player.sendWords(349, oldest->encampId);
        resting.push_back(findPerson(oldest->ownerId));
        camps.erase(oldest);
        const Person& next = *resting.front();
        resting.pop_front();
        // Used about one turn in 40, so a newcomer settles near the player's capital every four
        // minutes or so.
        const int nearby = homeCityOf(player.role.camp, static_cast<size_t>(dice.below(kCampsAtHome)));
        player.sendEntry(347, add(next, dice.below(kTurnsToNeighbour) == 0 ? nearby : chooseCity(next)));
    }
    CountryEncampMain& ordered = camps[static_cast<size_t>(dice.below(static_cast<int>(camps.size())))];
    ordered.groupMode = (ordered.groupMode + 1) % 3;
    player.sendEntry(348, ordered);
}

void Encampments::driveOff(const Person& owner)
{
    const auto camp = std::ranges::find(camps, owner.id, &CountryEncampMain::encampId);
    if (camp == camps.end())
        return;
    // Worked out while camp is still valid. Without it, losing a camp of the scene would make
    // tick() pass over one of the others and keep it for good.
    sceneCount -= camp - camps.begin() < static_cast<std::ptrdiff_t>(sceneCount) ? 1 : 0;
    camps.erase(camp);
    // Only the address is kept, so owner must outlive its time in the queue.
    resting.push_back(&owner);
    player.sendWords(349, owner.id);
}

void Encampments::follow(const CountryEncampInfo& group)
{
    const auto held = std::ranges::find(own, group.encampId, &CountryEncampMain::encampId);
    // 347 tells of a new camp, 348 of a changed one, 349 of one that is gone. A group that is not
    // encamped and had no camp is passed over.
    if (group.encampState != war::kEncamped) {
        if (held == own.end())
            return;
        own.erase(held);
        return player.sendWords(349, group.encampId);
    }
    CountryEncampMain camp { .encampId = group.encampId,
        .ownerId = group.ownerId,
        .ownerPortrait = group.ownerPortrait,
        .camp = group.ownerCamp,
        .cityId = group.cityId,
        .fighting = group.fighting,
        .starCount = player.attributes.peerage,
        .groupMode = group.groupMode };
    camp.battleState = group.fightFlag;
    std::memcpy(camp.ownerName, group.ownerName, sizeof(camp.ownerName));
    if (held == own.end())
        player.sendEntry(347, own.emplace_back(camp));
    else
        player.sendEntry(348, *held = camp);
}

void Encampments::sendCity(const Request& request)
{
    std::vector<CountryEncampInfo> here;
    for (const CountryEncampInfo& group : player.find<Marches>()->getGroups())
        if (group.cityId == request.word(1) && group.encampState == war::kEncamped)
            here.push_back(group);
    for (const CountryEncampMain& camp : camps)
        if (camp.cityId == request.word(1)) {
            // Looked up by ownerId, since a spare encampId is nobody's id. The team must not be
            // empty and has to fit into group.heroes.
            const Team team = Battles::teamOf(*findPerson(camp.ownerId));
            CountryEncampInfo group { .encampId = camp.encampId,
                .groupId = 1,
                .ownerId = camp.ownerId,
                .ownerPortrait = camp.ownerPortrait,
                .ownerCamp = camp.camp,
                .cityId = camp.cityId,
                .fighting = camp.fighting,
                .leaderHeroType = team.front().heroType,
                .heroCount = static_cast<int>(team.size()),
                .fightFlag = camp.battleState > 0,
                .groupMode = camp.groupMode };
            std::memcpy(group.ownerName, camp.ownerName, sizeof(group.ownerName));
            std::ranges::transform(team, group.heroes, [](const DeployHeroItem& hero) {
                return CountryGuardHero { 1, hero.heroType, hero.grade, hero.level, hero.tactic, 10, hero.maxLife,
                    hero.life };
            });
            here.push_back(group);
        }
    player.sendList(343, here);
}

} // namespace sample
