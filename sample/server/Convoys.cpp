#include "Game/Protocol/ConvoyRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/Battles.h"
#include "sample/server/Dots.h"
#include "sample/server/Fronts.h"
#include "sample/server/Heroes.h"

namespace sample {

/// Groups that escort convoys over the map, the convoys themselves, robbers and awards.
struct Convoys : Feature {
    explicit Convoys(Player& owner);
    void enterMap(int stage) override;
    void tick() override;

    void sendGroup(const Request&) { player.send(group); }
    void sendGroups(const Request&) { player.sendList(290, groups); }
    void sendMembers(const Request& request);
    void found(const Request& request);
    void join(const Request& request);
    void leave(const Request& request);
    void dispatch(const Request& request);
    void sendDetail(const Request& request);
    void sendRobbers(const Request&);
    void sendAwards(const Request&) { player.sendList(175, awards); }
    void receive(const Request& request);
    void rob(const Request& request);
    void deploy(const Request& request) { player.find<Battles>()->begin(heroesOf(request, 1)); }
    void retreat(const Request&) { player.find<Battles>()->giveUp(false); }

    GroupMemberMain self() const;
    static GroupMemberMain memberOf(const Person& person);

    struct Convoy {
        int getEndTime() const { return info.startTime + info.duration + movement.pausedSeconds; }

        ConvoyInfo info {};
        ConvoyMovement movement {};
    };
    Convoy depart(const GroupMemberMain& leader, int camp, int task, const std::vector<int>& way);
    Convoy departOther(size_t place);
    Convoy* findOther(int convoyId);
    void fillRoads();
    void tickOthers();
    void arriveOwn();
    void holdUp(Convoy& convoy, std::string_view robber, int camp);
    void release(Convoy& convoy);

    S2CGroupInfoSynch group {};
    std::vector<GroupEntry> groups;
    Convoy own;
    std::vector<Convoy> others; // the countries take turns, beginning with the player's
    std::vector<ConvoyAwardDto> awards;
    int lastConvoy = 0;
    int robberyTime = 0; // of the next one
    Dice dice { 3 };
};

static constexpr int kSecondsOfRoad = 100, kRoads = 3;
static constexpr size_t kConvoys = 24, kMostConvoys = 499; // of others
// Near the player's capital: the enemy's can be robbed, another of his has a shield, and the third is robbed by others.
static constexpr size_t kOpenPlace = 0, kShieldedPlace = kCountries, kRobbedPlace = 2 * kCountries;
static constexpr int kSecondsToRobbery = 15, kSecondsOfRobbery = 20, kSecondsBetweenRobberies = 70;

static constexpr Answer<Convoys> kAnswers[] = {
    { 177, &Convoys::dispatch },
    { 178, &Convoys::sendDetail },
    { 179, &Convoys::sendRobbers },
    { 180, &Convoys::rob },
    { 181, &Convoys::deploy },
    { 182, &Convoys::refuse }, // nobody robs the player
    { 183, &Convoys::refuse },
    { 184, &Convoys::retreat },
    { 185, &Convoys::sendAwards },
    { 186, &Convoys::receive },
    { 343, &Convoys::found },
    { 344, &Convoys::leave },
    { 345, &Convoys::join },
    { 346, &Convoys::leave },
    { 347, &Convoys::accept }, // a member is sent away: the own group has no other
    { 348, &Convoys::accept }, // an invitation
    { 349, &Convoys::sendGroup },
    { 350, &Convoys::sendGroups },
    { 351, &Convoys::sendMembers },
};
static const RegisterFeature<Convoys> kRegistration(kAnswers);

GroupMemberMain Convoys::memberOf(const Person& person)
{
    GroupMemberMain member { .playerId = person.id,
        .portrait = person.portrait,
        .peerage = person.peerage,
        .fighting = person.fighting,
        .addition = 10,
        .gold = 200,
        .convoyTokens = 2,
        .robTokens = 2 };
    setField(member.name, person.name);
    return member;
}

GroupMemberMain Convoys::self() const
{
    GroupMemberMain member { .playerId = player.role.playerId,
        .portrait = player.role.portraitId,
        .peerage = player.attributes.peerage,
        .fighting = player.attributes.fighting,
        .addition = 20,
        .gold = 1000,
        .convoyTokens = 5,
        .robTokens = 5 };
    std::memcpy(member.name, player.role.name, sizeof(member.name));
    return member;
}

Convoys::Convoys(Player& owner)
    : Feature(owner)
{
    for (int i = 0; i < 3; ++i) {
        const Person& leader = kPeople[i];
        groups.push_back({ .groupId = i + 1,
            .leaderId = leader.id,
            .leaderPortrait = leader.portrait,
            .leaderPeerage = leader.peerage,
            .fighting = leader.fighting,
            .heroes = { { leader.camp * 100 + 1, 5, leader.level * 2, 0 } },
            .heroCount = 1,
            .memberIds = { leader.id },
            .memberCount = 1,
            .addition = 10 });
        setField(groups.back().leaderName, leader.name);
    }
    ConvoyAwardDto award { .awardId = 1,
        .convoyId = 1,
        .task = 1,
        .level = 2,
        .startCity = 101,
        .targetCity = 103,
        .remaining = 5,
        .amount = 3000,
        .merit = 10 };
    award.members[0] = self();
    awards.push_back(award);
    setDot(player, &S2CContentTips::convoyAwards, awards.size());
}

// --- On the roads ---

Convoys::Convoy Convoys::depart(const GroupMemberMain& leader, int camp, int task, const std::vector<int>& way)
{
    const int id = ++lastConvoy;
    const int duration = kSecondsOfRoad * std::max(static_cast<int>(way.size()) - 1, 1);
    Convoy convoy { .info = { .convoyId = id,
                        .task = task,
                        .ownerId = leader.playerId,
                        .camp = camp,
                        .startCity = way.front(),
                        .targetCity = way.back(),
                        .startTime = player.now(),
                        .duration = duration,
                        .level = 1,
                        .awardPercent = 100,
                        .remaining = 5,
                        .members = { leader } },
        .movement = { .movementId = id,
            .task = task,
            .convoyId = id,
            .ownerPortrait = leader.portrait,
            .camp = camp,
            .startCity = way.front(),
            .targetCity = way.back(),
            .startTime = player.now(),
            .duration = duration,
            .starCount = 1,
            .escapeCount = 1,
            .memberCount = 5,
            .memberIds = { leader.playerId } } };
    std::memcpy(convoy.movement.ownerName, leader.name, sizeof(leader.name));
    std::ranges::copy(way, convoy.movement.path);
    convoy.info.guarantee = convoy.movement.escapeCount;
    return convoy;
}

Convoys::Convoy Convoys::departOther(size_t place)
{
    const Land& land = Land::get();
    const int country = (player.role.camp - 1 + static_cast<int>(place)) % kCountries + 1;
    const int from = place < kConvoys ? land.getHomeCities(country)[place / kCountries] : dice.pick(land.cities).id;
    const Person& leader
        = commonerOf(place < kRobbedPlace ? land.getFront(country).enemyCamp : country, dice.below(40));
    Convoy convoy = depart(memberOf(leader), leader.camp, dice.between(1, 6), land.wander(from, kRoads, dice));
    convoy.info.level = convoy.movement.starCount = dice.between(1, 10);
    convoy.info.remaining = convoy.movement.memberCount = place == kOpenPlace ? 5 : dice.between(1, 5);
    convoy.info.heroCount = 1;
    convoy.info.heroes[0] = { leaderOf(leader), 5, 25, 0, 1.F };
    if (place / kCountries == kShieldedPlace / kCountries && place % 3 != 0) {
        convoy.movement.isShielded = 1;
        convoy.movement.shieldEndTime = place % 2 == 0 ? player.now() + convoy.info.duration : 0;
    }
    return convoy;
}

Convoys::Convoy* Convoys::findOther(int convoyId)
{
    const auto found = std::ranges::find(others, convoyId, [](const Convoy& convoy) { return convoy.info.convoyId; });
    return found == others.end() ? nullptr : &*found;
}

/// Those that are new since the last visit are well under way.
void Convoys::fillRoads()
{
    others.resize(std::max(others.size(), player.find<Cities>()->life == Life::Crowded ? kMostConvoys : kConvoys));
    for (size_t place = 0; place < others.size(); ++place)
        if (Convoy& convoy = others[place]; convoy.getEndTime() <= player.now()) {
            player.find<Fronts>()->closeBattle(kConvoyBattle, convoy.info.convoyId);
            convoy = departOther(place);
            convoy.info.startTime = convoy.movement.startTime -= dice.between(15, kSecondsOfRoad / 2);
        }
}

void Convoys::enterMap(int stage)
{
    if (stage != kWorldMap)
        return;
    fillRoads();
    robberyTime = player.now() + kSecondsToRobbery;
    std::vector<ConvoyMovement> movements;
    for (const Convoy& convoy : others)
        movements.push_back(convoy.movement);
    if (own.info.convoyId > 0)
        movements.push_back(own.movement);
    player.sendLongList(176, 177, movements);
    player.sendEntry(172, own.info);
}

void Convoys::tick()
{
    if (player.find<Cities>()->isAlive())
        tickOthers();
    if (own.info.convoyId > 0 && own.getEndTime() <= player.now())
        arriveOwn();
}

void Convoys::tickOthers()
{
    for (size_t place = 0; place < others.size(); ++place) {
        Convoy& convoy = others[place];
        if (convoy.movement.isRobbed && convoy.movement.robbedTime + kSecondsOfRobbery <= player.now())
            release(convoy);
        if (!convoy.movement.isRobbed && convoy.getEndTime() <= player.now()) { // the next one leaves at once
            player.sendWords(179, convoy.info.convoyId);
            convoy = departOther(place);
            player.sendEntry(177, convoy.movement);
        }
    }
    if (Convoy& prey = others[kRobbedPlace]; robberyTime <= player.now() && !prey.movement.isRobbed) {
        robberyTime = player.now() + kSecondsOfRobbery + kSecondsBetweenRobberies;
        Fronts& fronts = *player.find<Fronts>();
        const Person& robber = fronts.enemy(dice.below(40));
        holdUp(prey, robber.name, robber.camp);
        fronts.openBattle(kConvoyBattle, prey.info.convoyId, robber, findPerson(prey.info.ownerId));
    }
}

void Convoys::holdUp(Convoy& convoy, std::string_view robber, int camp)
{
    convoy.info.isRobbed = convoy.movement.isRobbed = 1;
    convoy.info.robberCamp = camp;
    convoy.movement.robbedTime = player.now();
    setField(convoy.info.robberName, robber);
    setField(convoy.movement.robberName, robber);
    player.sendEntry(178, convoy.movement);
}

/// It goes on from where it stood, lighter by one load unless it has no more than is guaranteed.
void Convoys::release(Convoy& convoy)
{
    convoy.info.isRobbed = convoy.movement.isRobbed = 0;
    convoy.info.remaining = convoy.movement.memberCount = std::max(convoy.info.remaining - 1, convoy.info.guarantee);
    ++convoy.info.robTimes;
    convoy.movement.pausedSeconds += player.now() - std::exchange(convoy.movement.robbedTime, 0);
    player.sendEntry(178, convoy.movement);
    player.find<Fronts>()->closeBattle(kConvoyBattle, convoy.info.convoyId);
}

void Convoys::arriveOwn()
{
    const ConvoyInfo info = std::exchange(own, {}).info;
    player.sendWords(179, info.convoyId);
    ConvoyAwardDto award { .awardId = static_cast<int>(awards.size()) + 1,
        .convoyId = info.convoyId,
        .task = info.task,
        .level = info.level,
        .startCity = info.startCity,
        .targetCity = info.targetCity,
        .remaining = info.remaining,
        .amount = 5000,
        .merit = 20 };
    award.members[0] = self();
    awards.push_back(award);
    setDot(player, &S2CContentTips::convoyAwards, awards.size());
    player.sendEntry(172, own.info);
}

// --- Requests ---

void Convoys::sendMembers(const Request& request)
{
    S2CGroupMembers answer { .groupId = request.word(1) };
    for (const GroupEntry& entry : groups)
        if (entry.groupId == request.word(1))
            for (int i = 0; i < entry.memberCount; ++i) {
                const Person* person = findPerson(entry.memberIds[i]);
                GroupMemberInfo& info = answer.members[answer.count++];
                info.member = person ? memberOf(*person) : self();
                info.heroes[0] = entry.heroes[0];
                info.heroCount = 1;
            }
    player.send(answer);
}

void Convoys::found(const Request& request)
{
    group = { .groupId = 100 };
    group.members[0] = self();
    accept(request);
    player.send(group);
}

void Convoys::join(const Request& request)
{
    for (const GroupEntry& entry : groups)
        if (entry.groupId == request.word(1)) {
            group = { .groupId = entry.groupId };
            group.members[0] = memberOf(*findPerson(entry.leaderId));
            group.members[1] = self();
            accept(request);
            return player.send(group);
        }
    refuse(request);
}

void Convoys::leave(const Request& request)
{
    group = {};
    accept(request);
    player.send(group);
}

void Convoys::dispatch(const Request& request)
{
    if (own.info.convoyId > 0)
        return refuse(request);
    const Land& land = Land::get();
    own = depart(self(), player.role.camp, std::clamp(request.word(1), 1, 6),
        land.wander(land.getCapital(player.role.camp), kRoads, dice));
    for (const HeroEntry& hero : player.find<Heroes>()->all())
        if (own.info.heroCount < std::ssize(own.info.heroes))
            own.info.heroes[own.info.heroCount++] = { hero.heroType, hero.grade, hero.level, hero.tactic, 1.F };
    accept(request);
    player.sendEntry(172, own.info);
    player.sendEntry(177, own.movement);
}

void Convoys::sendDetail(const Request& request)
{
    if (const Convoy* convoy = request.word(1) == own.info.convoyId ? &own : findOther(request.word(1)))
        player.sendEntry(173, convoy->info);
}

void Convoys::sendRobbers(const Request&)
{
    ConvoyRobDto robbers { .task = 1, .camp = kPeople[5].camp, .taken = 200 };
    robbers.members[0] = memberOf(kPeople[5]);
    player.sendList(174, std::array { robbers });
}

void Convoys::receive(const Request& request)
{
    const int id = request.word(1);
    const auto award = std::find_if(
        awards.begin(), awards.end(), [id](const ConvoyAwardDto& candidate) { return candidate.awardId == id; });
    if (award == awards.end())
        return refuseAward(request);
    player.reward(request.id(), id, { { 1, 2, award->amount }, { 1, 13, award->merit } });
    awards.erase(award);
    setDot(player, &S2CContentTips::convoyAwards, awards.size());
    sendAwards(request);
}

void Convoys::rob(const Request& request)
{
    const Convoy* prey = findOther(request.word(1));
    if (!prey)
        return;
    Battles::Plan plan { .kind = kConvoyBattle, .enemy = findPerson(prey->info.ownerId) };
    plan.finished = [this, id = prey->info.convoyId](bool won, int) {
        if (Convoy* convoy = findOther(id); convoy && won && !convoy->movement.isRobbed)
            holdUp(*convoy, engine::fieldText(player.role.name), player.role.camp);
    };
    player.find<Battles>()->prepare(std::move(plan));
}

} // namespace sample
