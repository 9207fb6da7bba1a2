#include "Game/Data/WorldMapTables.h"
#include "Game/Protocol/CountryPointRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Heroes.h"
#include "sample/server/Tables.h"

namespace sample {

/// Resource points and bandits of the world map.
struct Points : Feature {
    explicit Points(Player& owner);
    void enter() override;
    void tick() override;

    void sendResource(const Request& request);
    void gather(const Request& request);
    void retreat(const Request& request);
    void attackGathering(const Request& request);
    void deployAttack(const Request& request);
    void leaveBattle(const Request&) { player.find<Battles>()->giveUp(false); }
    void sendBandits(const Request& request);
    void attackBandits(const Request& request);
    void deploy(const Request& request) { player.find<Battles>()->begin(heroesOf(request, 1)); }
    void giveUpBandits(const Request&) { player.find<Battles>()->giveUp(true); }

    ResourcePoint* findResource(int resourceId);
    BanditPoint* findBandits(int id); // by their own id or by their place's
    ResourceInfo describe(const ResourcePoint& point) const;
    void tellTasks();
    void finishGathering(size_t task);

    struct Gathering {
        GatherInfo task {};
        GatherMarching march {};
    };
    const std::vector<ResourcePosConfig> places;
    const std::vector<ResourceTypeConfig> resourceTypes;
    const std::vector<BanditPosConfig> camps;
    const std::vector<BanditTypeConfig> banditTypes;
    std::vector<ResourcePoint> resources;
    std::vector<BanditPoint> bandits;
    std::vector<Gathering> gatherings;
    int lastTask = 0;
};

static constexpr int kPointsOnMap = 60;
static constexpr int kFirstBandits = 10'000; // above every place's id
static constexpr int kSecondsOfWay = 60, kSecondsOfGathering = 600;
enum Phase { kGoing = 0, kAtPoint = 1, kReturning = 3 };

static constexpr Answer<Points> kAnswers[] = {
    { 261, &Points::sendResource },
    { 262, &Points::gather },
    { 263, &Points::retreat },
    { 264, &Points::attackGathering },
    { 265, &Points::deployAttack },
    { 266, &Points::refuse }, // nobody attacks the player
    { 267, &Points::refuse },
    { 268, &Points::leaveBattle },
    { 269, &Points::sendBandits },
    { 270, &Points::attackBandits },
    { 271, &Points::deploy },
    { 272, &Points::giveUpBandits },
};
static const RegisterFeature<Points> kRegistration(kAnswers);

Points::Points(Player& owner)
    : Feature(owner)
    , places(readTable<ResourcePosConfig>())
    , resourceTypes(readTable<ResourceTypeConfig>())
    , camps(readTable<BanditPosConfig>())
    , banditTypes(readTable<BanditTypeConfig>())
{
    // Every sixth place, so that all countries have some.
    for (size_t i = 0; i < places.size() && !resourceTypes.empty() && resources.size() < kPointsOnMap; i += 6) {
        const int number = static_cast<int>(resources.size()) + 1;
        resources.push_back({ .resourceId = number,
            .pointId = places[i].id,
            .resourceType = resourceTypes[resources.size() % resourceTypes.size()].id });
        if (number % 5 == 0) {
            const Person& person = kPeople[number % static_cast<int>(std::size(kPeople))];
            ResourcePoint& point = resources.back();
            point.occupantId = person.id;
            point.occupantCamp = person.camp;
            point.starCount = person.peerage;
            point.pointState = 1;
            setField(point.occupantName, person.name);
        }
    }
    for (size_t i = 0; i < camps.size() && !banditTypes.empty() && bandits.size() < kPointsOnMap; i += 6) {
        const BanditTypeConfig& type = banditTypes[bandits.size() % banditTypes.size()];
        bandits.push_back({ .banditId = kFirstBandits + static_cast<int>(bandits.size()),
            .pointId = camps[i].id,
            .banditType = type.id,
            .maxLife = type.armyCount,
            .life = type.armyCount });
    }
}

void Points::enter()
{
    std::vector<GatherMarching> marches;
    for (const Gathering& gathering : gatherings)
        marches.push_back(gathering.march);
    player.sendList(220, resources);
    player.sendList(225, marches);
    player.sendList(232, bandits);
    player.send(S2CBarbarianState {});
    tellTasks();
}

ResourcePoint* Points::findResource(int resourceId)
{
    for (ResourcePoint& point : resources)
        if (point.resourceId == resourceId)
            return &point;
    return nullptr;
}

BanditPoint* Points::findBandits(int id)
{
    for (BanditPoint& point : bandits)
        if (point.banditId == id || point.pointId == id)
            return &point;
    return nullptr;
}

// --- Gathering ---

ResourceInfo Points::describe(const ResourcePoint& point) const
{
    const ResourceTypeConfig* type = findRow(resourceTypes, point.resourceType);
    ResourceInfo info { .gatherId = point.resourceId,
        .pointId = point.pointId,
        .resourceType = point.resourceType,
        .baseSpeed = type->collectSpeed,
        .amount = type->produceCount,
        .startTime = player.now(),
        .duration = type->continueTime,
        .gathererId = point.occupantId,
        .camp = point.occupantCamp,
        .starCount = point.starCount,
        .runStart = player.now(),
        .runDuration = kSecondsOfGathering,
        .runSpeed = type->collectSpeed,
        .state = point.pointState };
    std::memcpy(info.gathererName, point.occupantName, sizeof(info.gathererName));
    if (const Person* person = findPerson(point.occupantId)) {
        info.gathererPortrait = person->portrait;
        info.fighting = person->fighting;
        info.heroCount = 1;
        info.heroes[0] = { person->camp * 100 + 1, 5, 25, 0, 1.F };
    }
    return info;
}

void Points::sendResource(const Request& request)
{
    if (const ResourcePoint* point = findResource(request.word(1)))
        player.sendEntry(229, describe(*point));
}

void Points::tellTasks()
{
    std::vector<GatherInfo> tasks;
    for (const Gathering& gathering : gatherings)
        tasks.push_back(gathering.task);
    player.sendList(230, tasks);
}

void Points::gather(const Request& request)
{
    const auto asked = request.as<C2SCountryResourceGatherRequest>();
    ResourcePoint* point = findResource(asked.gatherId);
    if (!point || point->occupantId != 0 || asked.count < 1)
        return refuse(request);
    Gathering gathering { .task = { .taskId = ++lastTask,
                              .pointId = point->pointId,
                              .gatherId = point->resourceId,
                              .resourceType = point->resourceType,
                              .groupId = asked.group },
        .march = { .movementId = lastTask,
            .phase = kGoing,
            .pointId = point->pointId,
            .ownerId = player.role.playerId,
            .camp = player.role.camp,
            .cityId = findRow(places, point->pointId)->cityID,
            .startTime = player.now(),
            .duration = kSecondsOfWay } };
    std::memcpy(gathering.march.ownerName, player.role.name, sizeof(player.role.name));
    for (const DeployedHero& chosen : heroesOf(request, 3))
        if (const HeroEntry* hero = player.find<Heroes>()->all().find(chosen.heroId)) {
            GatherInfo& task = gathering.task;
            task.heroes[task.heroCount++] = { hero->heroId, hero->heroType, hero->grade, hero->level, hero->tactic,
                hero->actionForce, hero->armyCapacity, hero->soldiers };
            task.fighting += 1000;
            gathering.march.leaderHeroType = task.heroes[0].heroType;
            gathering.march.soldiers += hero->soldiers;
        }
    point->occupantId = player.role.playerId;
    point->occupantCamp = player.role.camp;
    point->pointState = 1;
    std::memcpy(point->occupantName, player.role.name, sizeof(player.role.name));
    gatherings.push_back(gathering);
    player.sendEntry(222, *point);
    player.sendEntry(226, gathering.march);
    tellTasks();
    accept(request);
}

void Points::tick()
{
    for (size_t i = 0; i < gatherings.size();) {
        GatherMarching& march = gatherings[i].march;
        if (march.startTime + march.duration > player.now()) {
            ++i;
            continue;
        }
        if (march.phase == kReturning) {
            finishGathering(i);
            continue;
        }
        march.phase = march.phase == kGoing ? kAtPoint : kReturning;
        gatherings[i].task.state = march.phase == kAtPoint ? 1 : 3;
        march.startTime += march.duration;
        march.duration = march.phase == kAtPoint ? kSecondsOfGathering : kSecondsOfWay;
        player.sendEntry(227, march);
        tellTasks();
    }
}

void Points::finishGathering(size_t task)
{
    const Gathering done = gatherings[task];
    gatherings.erase(gatherings.begin() + static_cast<std::ptrdiff_t>(task));
    player.sendWords(228, done.march.movementId);
    if (ResourcePoint* point = findResource(done.task.gatherId)) {
        *point = { .resourceId = point->resourceId, .pointId = point->pointId, .resourceType = point->resourceType };
        player.sendEntry(222, *point);
    }
    const ResourceTypeConfig* type = findRow(resourceTypes, done.task.resourceType);
    player.give(AwardTriple { type->produceType, type->produceParam, type->produceCount });
    tellTasks();
}

void Points::retreat(const Request& request)
{
    for (Gathering& gathering : gatherings)
        if (gathering.task.gatherId == request.word(1)) {
            gathering.march.phase = kReturning;
            gathering.march.startTime = player.now();
            gathering.march.duration = kSecondsOfWay;
            gathering.task.state = kReturning;
            player.sendEntry(227, gathering.march);
            tellTasks();
            return accept(request);
        }
    refuse(request);
}

void Points::attackGathering(const Request& request)
{
    for (const ResourcePoint& point : resources)
        if (const Person* person = findPerson(point.occupantId); person && point.resourceId == request.word(1)) {
            Battles::Plan plan { .kind = kGatherBattle, .enemy = person };
            plan.finished = [this, id = point.resourceId](bool won, int) {
                ResourcePoint* fought = findResource(id);
                if (!won || !fought)
                    return;
                *fought = { .resourceId = id, .pointId = fought->pointId, .resourceType = fought->resourceType };
                player.sendEntry(222, *fought);
            };
            return player.find<Battles>()->prepare(std::move(plan));
        }
}

/// The troops are the answer: an accepted request would place them twice.
void Points::deployAttack(const Request&) { player.find<Battles>()->begin(); }

// --- Bandits ---

void Points::sendBandits(const Request& request)
{
    const BanditPoint* point = findBandits(request.word(1));
    if (!point)
        return;
    S2CBanditInfo answer { .info = { .banditId = point->banditId,
                               .cityId = findRow(camps, point->pointId)->cityID,
                               .pointId = point->pointId,
                               .banditType = point->banditType,
                               .startTime = player.now(),
                               .duration = 7200,
                               .maxLife = point->maxLife,
                               .life = point->life,
                               .starCount = 3,
                               .fighting = 6000,
                               .heroCount = 1,
                               .heroes = { { 921, 3, 10, 0, 1.F } },
                               .isFirstAttack = 1 } };
    player.send(answer);
}

void Points::attackBandits(const Request& request)
{
    const BanditPoint* point = findBandits(request.word(1));
    if (!point)
        return refuse(request);
    accept(request);
    Battles::Plan plan { .kind = kBanditBattle };
    for (int row = 0; row < 3; ++row)
        plan.enemies.push_back(Battles::makeEnemy(921 + row, 10, 2, row, 8));
    plan.finished = [this, id = point->pointId](bool won, int) {
        BanditPoint* fought = findBandits(id);
        if (!won || !fought)
            return;
        const BanditTypeConfig* type = findRow(banditTypes, fought->banditType);
        player.give(AwardTriple { type->awardType, type->awardParam, type->awardCount });
        fought->life -= fought->maxLife / 2;
        if (fought->life > 0)
            return player.sendEntry(234, *fought);
        player.sendWords(235, fought->banditId);
        std::erase_if(bandits, [id](const BanditPoint& gone) { return gone.pointId == id; });
    };
    player.find<Battles>()->prepare(std::move(plan), heroesOf(request, 3));
}

} // namespace sample
