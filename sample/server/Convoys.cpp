#include "Game/Protocol/ConvoyRecords.h"
#include "Game/Protocol/CountryTroopRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Player.h"

namespace sample {

/// Groups that escort convoys over the map, the convoys themselves, robbers and awards.
struct Convoys : Feature {
    explicit Convoys(Player& owner);
    void enter() override;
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
    void depart(ConvoyInfo& convoy, int task, int camp);
    static ConvoyMovement movementOf(const ConvoyInfo& convoy);

    S2CGroupInfoSynch group {};
    std::vector<GroupEntry> groups;
    ConvoyInfo own {};
    ConvoyInfo other {}; // one that can be robbed
    std::vector<ConvoyAwardDto> awards;
    int lastConvoy = 0;
};

static constexpr int kSecondsOnRoad = 900;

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
    other.members[0] = memberOf(kPeople[3]);
    depart(other, 2, kPeople[3].camp);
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
}

void Convoys::depart(ConvoyInfo& convoy, int task, int camp)
{
    convoy.convoyId = ++lastConvoy;
    convoy.task = task;
    convoy.ownerId = convoy.members[0].playerId;
    convoy.camp = camp;
    convoy.startCity = camp * 100 + 1;
    convoy.targetCity = camp * 100;
    convoy.startTime = player.now();
    convoy.duration = kSecondsOnRoad;
    convoy.level = 1;
    convoy.awardPercent = 100;
    convoy.remaining = 5;
    convoy.isRobbed = 0;
}

ConvoyMovement Convoys::movementOf(const ConvoyInfo& convoy)
{
    ConvoyMovement movement { .movementId = convoy.convoyId,
        .task = convoy.task,
        .convoyId = convoy.convoyId,
        .ownerPortrait = convoy.members[0].portrait,
        .camp = convoy.camp,
        .startCity = convoy.startCity,
        .targetCity = convoy.targetCity,
        .path = { convoy.startCity, convoy.targetCity },
        .startTime = convoy.startTime,
        .duration = convoy.duration,
        .memberCount = 1,
        .memberIds = { convoy.ownerId } };
    std::memcpy(movement.ownerName, convoy.members[0].name, sizeof(movement.ownerName));
    return movement;
}

void Convoys::enter()
{
    std::vector<ConvoyMovement> movements;
    for (const ConvoyInfo* convoy : { &own, &other })
        if (convoy->convoyId > 0)
            movements.push_back(movementOf(*convoy));
    player.sendList(176, movements);
    player.sendEntry(172, own);
}

void Convoys::tick()
{
    if (other.startTime + other.duration <= player.now()) { // the next one leaves at once
        player.sendWords(179, other.convoyId);
        depart(other, other.task % 3 + 1, kPeople[3].camp);
        player.sendEntry(177, movementOf(other));
    }
    if (own.convoyId > 0 && own.startTime + own.duration <= player.now()) {
        player.sendWords(179, own.convoyId);
        ConvoyAwardDto award { .awardId = static_cast<int>(awards.size()) + 1,
            .convoyId = own.convoyId,
            .task = own.task,
            .level = own.level,
            .startCity = own.startCity,
            .targetCity = own.targetCity,
            .remaining = own.remaining,
            .amount = 5000,
            .merit = 20 };
        award.members[0] = self();
        awards.push_back(award);
        own = {};
        player.sendEntry(172, own);
    }
}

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
    if (own.convoyId > 0)
        return refuse(request);
    own = {};
    own.members[0] = self();
    depart(own, std::clamp(request.word(1), 1, 3), player.role.camp);
    accept(request);
    player.sendEntry(172, own);
    player.sendEntry(177, movementOf(own));
}

void Convoys::sendDetail(const Request& request)
{
    player.sendEntry(173, request.word(1) == own.convoyId ? own : other);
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
    sendAwards(request);
}

void Convoys::rob(const Request& request)
{
    if (request.word(1) != other.convoyId)
        return;
    Battles::Plan plan { .kind = kConvoyBattle, .enemy = &kPeople[3] };
    plan.finished = [this](bool won, int) {
        if (!won)
            return;
        other.isRobbed = 1;
        other.robberCamp = player.role.camp;
        std::memcpy(other.robberName, player.role.name, sizeof(other.robberName));
        player.sendEntry(178, movementOf(other));
    };
    player.find<Battles>()->prepare(std::move(plan));
}

} // namespace sample
