/*
 * Runs the convoys between the cities, the player's own and a set of others, with their robberies
 * and awards. depart makes a convoy; tick compares times and holds it up, releases it, and at its
 * end replaces it or, for the player's own, turns it into an award. holdUp and release begin and
 * end a robbery, whether the clock or a battle set up by planFight decides it. enterMap fills the
 * roads and sends them all; after that changes are sent one by one.
 */
#include "Game/Data/ConvoyTables.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Protocol/CountryWatchRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/ConvoyGroups.h"
#include "sample/server/Deeds.h"
#include "sample/server/Dots.h"
#include "sample/server/Fronts.h"
#include "sample/server/Heroes.h"

namespace sample {

// One load is 100 / 5 = 20 percent of the cargo, and a robbery takes one at most.
static constexpr int kLoads = 5; // of a whole cargo
static constexpr int kCargoNumbers = 5000; // the second number of a movement, by which nobody asks for it

/// The convoys on the roads, their robbers, and what both bring.
struct Convoys : Feature {
    using Feature::Feature;
    void enter() override;
    void enterMap(int stage) override;
    void tick() override;
    void renewOwner() override;

    void dispatch(const Request& request);
    void sendDetail(const Request& request);
    void sendRobbers(const Request& request);
    void sendAwards(const Request&) { player.sendList(175, awards); }
    void receive(const Request& request);
    void rob(const Request& request);
    void defend(const Request& request);
    void watch(const Request& request);
    void deploy(const Request& request) { battles().begin(heroesOf(request, 1)); }
    void beginDefence(const Request& request) { battles().beginDefence(request); }
    void retreat(const Request&) { battles().giveUp(false); }

    // info and movement repeat each other: times, robbed flags and loads stand in both. setLoads,
    // holdUp and release write both, and so must any further change, or the map and the details
    // disagree.
    struct Convoy {
        // Moves back with each robbery, but only at the release, when the time held up is added to
        // the duration.
        int getEndTime() const { return info.startTime + info.duration; }
        void setLoads(int loads)
        {
            // With 3 loads left awardPercent becomes 100 * 3 / 5 = 60.
            info.remaining = movement.memberCount = loads;
            info.awardPercent = 100 * loads / kLoads;
        }

        ConvoyInfo info {};
        ConvoyMovement movement {};
        Crew robbers; // while it is held up
        int releaseTime = 0; // likewise
    };
    Convoy depart(const Crew& crew, int camp, int task, const std::vector<int>& way, int secondsOfRoad);
    Convoy departOther(size_t place);
    Convoy* findConvoy(int convoyId);
    void fillRoads();
    void tickOthers();
    void tickOwn();
    void arriveOwn();

    void ambush(Convoy& convoy, const Person& robber, int seconds);
    void holdUp(Convoy& convoy, const Crew& robbers, int camp, int seconds);
    void release(Convoy& convoy, bool haveRobbersWon);
    Battles::Plan planFight(Convoy& convoy, bool isPlayerRobber);
    void tell(const Convoy& convoy);

    ConvoyAwardDto awardOf(const ConvoyInfo& convoy, int percent) const;
    void keep(ConvoyAwardDto award);
    Battles& battles() const { return *player.find<Battles>(); }
    ConvoyGroups& groups() const { return *player.find<ConvoyGroups>(); }

    const std::vector<ConvoyTaskConfig> tasks = readTable<ConvoyTaskConfig>();
    const std::vector<ConvoyAwardConfig> levels = readTable<ConvoyAwardConfig>();
    Convoy own;
    // The place in this vector decides country, owner and shield in departOther, so a successor
    // has to take the same place.
    std::vector<Convoy> others; // the countries take turns, beginning with the player's
    // Those of another convoy are dropped when its place is filled anew; those of the player's own
    // stay after its arrival.
    std::map<int, std::vector<ConvoyRobDto>> robberies; // by convoy
    std::vector<ConvoyAwardDto> awards;
    // Raised before use, so ids begin with 1 and 0 can stand for no convoy.
    int lastConvoy = 0;
    int lastAward = 0;
    int robberyTime = 0; // of the next one among the others
    int calmUntil = 0; // nobody robs the player's own before: the notice would go by unread
    Dice dice { 3 };
};

// The seconds are for one road: over three roads the others take 300, the player's own 150.
static constexpr int kSecondsOfRoad = 100, kSecondsOfOwnRoad = 50, kRoads = 3;
static constexpr size_t kConvoys = 24, kMostConvoys = 499; // of others
// Near the player's capital: the enemy's can be robbed, another of his has a shield, and the third is robbed by others.
static constexpr size_t kOpenPlace = 0, kShieldedPlace = kCountries, kRobbedPlace = 2 * kCountries;
static constexpr int kSecondsToRobbery = 15, kSecondsOfRobbery = 20, kSecondsBetweenRobberies = 70;
// robTimes is the index, so his convoy is ambushed at most twice, and the second time only if the
// journey is long enough.
static constexpr int kOwnRobberies[] = { 20, 80 }; // after so many seconds of travel
// He has 30 seconds to answer a robbery; once he does, planFight allows 100 from then on.
static constexpr int kSecondsToDefend = 30, kLongestFight = 100;

static constexpr Answer<Convoys> kAnswers[] = {
    { 144, &Convoys::watch },
    { 177, &Convoys::dispatch },
    { 178, &Convoys::sendDetail },
    { 179, &Convoys::sendRobbers },
    { 180, &Convoys::rob },
    { 181, &Convoys::deploy },
    { 182, &Convoys::defend },
    { 183, &Convoys::beginDefence },
    { 184, &Convoys::retreat },
    { 185, &Convoys::sendAwards },
    { 186, &Convoys::receive },
};
static const RegisterFeature<Convoys> kRegistration(kAnswers);

/// A convoy of yesterday waits with its award at the first login.
void Convoys::enter()
{
    // keep raises lastAward, so a later call adds nothing.
    if (!player.isVeteran || lastAward > 0)
        return;
    static constexpr int kYesterdays = 1'000'000; // its id
    const ConvoyInfo convoy { .convoyId = kYesterdays,
        .task = 3,
        .startCity = 101,
        .targetCity = 103,
        .level = 6,
        .robTimes = 1,
        .remaining = kLoads - 1,
        .members = { memberOf(player, 0), memberOf(kPeople[1], 1) } };
    // 80 percent for the four loads that arrived; the robbery below took the other 20.
    keep(awardOf(convoy, 100 - 100 / kLoads));
    robberies[kYesterdays] = { { .task = convoy.task,
        .camp = kPeople[5].camp,
        .members = { memberOf(kPeople[5], 0), memberOf(kPeople[6], 1) },
        .taken = awardOf(convoy, 100 / kLoads).amount } };
}

// --- On the roads ---

Convoys::Convoy Convoys::depart(const Crew& crew, int camp, int task, const std::vector<int>& way, int secondsOfRoad)
{
    // The crew must not be empty: its first member becomes the owner.
    const GroupMemberMain& leader = crew.front();
    // Tasks count from 1 and rows from 0. The row is read without a check, so the task has to
    // exist.
    const int id = ++lastConvoy, safeLoads = findRow(tasks, task - 1)->assure;
    // The max keeps a way of a single city from lasting 0 seconds, with which the convoy would
    // arrive at once.
    const int duration = secondsOfRoad * std::max(static_cast<int>(way.size()) - 1, 1);
    Convoy convoy { .info = { .convoyId = id,
                        .task = task,
                        .ownerId = leader.playerId,
                        .camp = camp,
                        .startCity = way.front(),
                        .targetCity = way.back(),
                        .startTime = player.now(),
                        .duration = duration,
                        .level = 1,
                        .guarantee = safeLoads,
                        .awardPercent = 100,
                        .remaining = kLoads },
        .movement = { .movementId = id,
            .task = task,
            .convoyId = id + kCargoNumbers,
            .ownerPortrait = leader.portrait,
            .camp = camp,
            .startCity = way.front(),
            .targetCity = way.back(),
            .startTime = player.now(),
            .duration = duration,
            .starCount = 1,
            .escapeCount = safeLoads,
            .memberCount = kLoads } };
    std::ranges::copy(crew, convoy.info.members);
    std::ranges::transform(crew, convoy.movement.memberIds, &GroupMemberMain::playerId);
    std::memcpy(convoy.movement.ownerName, leader.name, sizeof(leader.name));
    std::ranges::copy(way, convoy.movement.path);
    return convoy;
}

Convoys::Convoy Convoys::departOther(size_t place)
{
    const Land& land = Land::get();
    // Place 0 and each multiple of kCountries give the player's country, the places between them
    // the next ones in turn: for camp 1, place 1 gives 2.
    const int country = (player.role.camp - 1 + static_cast<int>(place)) % kCountries + 1;
    // The first 24 places start from home cities of their country, number 0 in the first round of
    // countries, 3 in the second and so on. The further ones start anywhere.
    const int from = place < kConvoys ? land.getHomeCities(country)[place / kCountries * 3] : dice.pick(land.cities).id;
    // In the first two rounds the owner is an enemy of the country where the convoy starts; after
    // that he is of the country itself.
    const Person& leader
        = travellerOf(place < kRobbedPlace ? land.getFront(country).enemyCamp : country, dice.below(40));
    // One throw a statement: the order of arguments is the compiler's choice.
    const std::vector<int> way = land.wander(from, kRoads, dice);
    const int task = dice.between(1, 6);
    Convoy convoy = depart(bandOf(leader), leader.camp, task, way, kSecondsOfRoad);
    convoy.info.level = convoy.movement.starCount = dice.between(1, 10);
    // Needs the guarantee that depart has filled in. The open place has the full cargo, the others
    // anything from the guaranteed loads up to five.
    convoy.setLoads(place == kOpenPlace ? kLoads : dice.between(convoy.info.guarantee, kLoads));
    convoy.info.heroCount = Battles::show(Battles::teamOf(leader), convoy.info.heroes);
    // Shields occur only in the second round, on places that 3 does not divide. Even ones get the
    // end of the journey as end time, odd ones 0.
    if (place / kCountries == kShieldedPlace / kCountries && place % 3 != 0) {
        convoy.movement.isShielded = 1;
        convoy.movement.shieldEndTime = place % 2 == 0 ? player.now() + convoy.info.duration : 0;
    }
    return convoy;
}

Convoys::Convoy* Convoys::findConvoy(int convoyId)
{
    // Without a convoy of his own the id here is 0; the first check keeps a request for 0 from
    // finding that empty record.
    if (convoyId > 0 && convoyId == own.info.convoyId)
        return &own;
    const auto found = std::ranges::find(others, convoyId, [](const Convoy& convoy) { return convoy.info.convoyId; });
    return found == others.end() ? nullptr : &*found;
}

/// Those that are new since the last visit are well under way.
void Convoys::fillRoads()
{
    // The number never shrinks. New places are empty records with the end time 0, so the loop
    // fills them like those whose time is over.
    others.resize(std::max(others.size(), player.find<Cities>()->life == Life::Crowded ? kMostConvoys : kConvoys));
    for (size_t place = 0; place < others.size(); ++place)
        if (Convoy& convoy = others[place]; convoy.getEndTime() <= player.now()) {
            // A convoy still held up can be past its end here, as the held time is added only at
            // the release. Its battle is closed and its robberies dropped while the old id is
            // still known.
            player.find<Fronts>()->closeBattle(kConvoyBattle, convoy.info.convoyId);
            robberies.erase(convoy.info.convoyId);
            convoy = departOther(place);
            // Both records get the same start, 15 to 50 seconds ago. A journey lasts at least 100,
            // so none is over already.
            convoy.info.startTime = convoy.movement.startTime -= dice.between(15, kSecondsOfRoad / 2);
        }
}

void Convoys::enterMap(int stage)
{
    if (stage != kWorldMap)
        return player.sendLongList(176, 177, std::vector<ConvoyMovement> {});
    fillRoads();
    robberyTime = calmUntil = player.now() + kSecondsToRobbery;
    std::vector<ConvoyMovement> movements;
    for (const Convoy& convoy : others)
        movements.push_back(convoy.movement);
    if (own.info.convoyId > 0)
        movements.push_back(own.movement);
    player.sendLongList(176, 177, movements);
    // Sent without a convoy too: the record then has the id 0.
    player.sendEntry(172, own.info);
}

void Convoys::tick()
{
    // The player's own convoy goes on and arrives even while the others are not moved.
    if (player.find<Cities>()->isAlive())
        tickOthers();
    if (own.info.convoyId > 0)
        tickOwn();
}

void Convoys::tickOthers()
{
    for (size_t place = 0; place < others.size(); ++place) {
        Convoy& convoy = others[place];
        // Comes before the check of the end, because the release adds the held time and so puts
        // that end off. Robbers win when their time is over, except the player, who then gets
        // nothing.
        if (convoy.info.isRobbed && convoy.releaseTime <= player.now()) // the player has not even fought
            release(convoy, convoy.robbers.front().playerId != player.role.playerId);
        if (!convoy.info.isRobbed && convoy.getEndTime() <= player.now()) { // the next one leaves at once
            player.sendWords(179, convoy.info.convoyId);
            robberies.erase(convoy.info.convoyId);
            convoy = departOther(place);
            player.sendEntry(177, convoy.movement);
        }
    }
    // fillRoads must have run before, as the place is read without a check. A robbery that falls
    // due while the prey is still held waits until it is free.
    if (Convoy& prey = others[kRobbedPlace]; robberyTime <= player.now() && !prey.info.isRobbed) {
        // The next is due 20 + 70 = 90 seconds after this one begins, so 70 after it ends.
        robberyTime = player.now() + kSecondsOfRobbery + kSecondsBetweenRobberies;
        ambush(prey, player.find<Fronts>()->enemy(dice.below(40)), kSecondsOfRobbery);
    }
}

/// Robbers come only while the player can see them.
void Convoys::tickOwn()
{
    // If nobody has driven the robbers off in time, they win. Until then the method ends here, so
    // a convoy that is held up cannot arrive.
    if (own.info.isRobbed) {
        if (own.releaseTime <= player.now())
            release(own, true);
        return;
    }
    if (own.getEndTime() <= player.now())
        return arriveOwn();
    // Time held up does not count. Started at 1000, held for 30 seconds and now at 1060, it has
    // travelled 30: past the 20 but short of the 80, so the second robbery waits.
    const int travelled = player.now() - own.info.startTime - own.movement.pausedSeconds;
    const int robbed = own.info.robTimes;
    if (robbed >= std::ssize(kOwnRobberies) || travelled < kOwnRobberies[robbed] || player.now() < calmUntil
        || !player.find<Cities>()->isAlive())
        return;
    const Person& robber = player.find<Fronts>()->enemy(robbed);
    ambush(own, robber, kSecondsToDefend);
    S2CRobNotice notice { .battleKind = kConvoyBattle, .secondValue = robber.portrait, .targetId = own.info.convoyId };
    setField(notice.name, robber.name);
    player.send(notice);
}

void Convoys::arriveOwn()
{
    // own is emptied first, so that its id is 0 from here on. The copy serves for the award, and
    // the last line sends the empty record in place of the old one.
    const ConvoyInfo info = std::exchange(own, {}).info;
    groups().setEscort({});
    player.sendWords(179, info.convoyId);
    // With one load lost and two companions this is 80 * (100 + 20) / 100 = 96 percent.
    keep(awardOf(info, info.awardPercent * (100 + info.bonusPercent) / 100));
    player.sendEntry(172, own.info);
}

void Convoys::renewOwner()
{
    if (own.info.convoyId == 0)
        return;
    player.sign(own.movement);
    // Member 0 is the player, since getCrew puts the captain first and he is the captain of his
    // own crew.
    own.info.members[0] = memberOf(player, 0);
    tell(own);
}

// --- Robberies ---

void Convoys::ambush(Convoy& convoy, const Person& robber, int seconds)
{
    holdUp(convoy, bandOf(robber), robber.camp, seconds);
    // For the player's own convoy findPerson yields no owner, and no battle is opened on the
    // fronts.
    if (const Person* owner = findPerson(convoy.info.ownerId))
        player.find<Fronts>()->openBattle(kConvoyBattle, convoy.info.convoyId, robber, *owner);
}

void Convoys::holdUp(Convoy& convoy, const Crew& robbers, int camp, int seconds)
{
    // The crew must not be empty, as its first member gives the name.
    convoy.robbers = robbers;
    convoy.releaseTime = player.now() + seconds;
    convoy.info.isRobbed = convoy.movement.isRobbed = 1;
    convoy.info.robberCamp = camp;
    // release measures from here how long the convoy stood.
    convoy.movement.robbedTime = player.now();
    std::ranges::copy(robbers.front().name, convoy.info.robberName);
    std::ranges::copy(robbers.front().name, convoy.movement.robberName);
    tell(convoy);
}

/// It goes on from where it stood. Robbers who have won take one load, unless no more is left than is guaranteed.
void Convoys::release(Convoy& convoy, bool haveRobbersWon)
{
    ConvoyInfo& info = convoy.info;
    ConvoyRobDto robbery { .task = info.task, .camp = info.robberCamp };
    std::ranges::copy(convoy.robbers, robbery.members);
    // Counted even if nothing is taken, because tickOwn chooses the next robbery by it.
    ++info.robTimes;
    if (haveRobbersWon && info.remaining > info.guarantee) {
        convoy.setLoads(info.remaining - 1);
        // Made after the load is gone and the robbery counted, so the award shows both as they are
        // now. Its share is one load, 20 percent.
        ConvoyAwardDto loot = awardOf(info, 100 / kLoads);
        robbery.taken = loot.amount;
        loot.isRobbery = 1;
        std::ranges::copy(convoy.robbers, loot.robbers);
        // Only the player's loot joins his awards; for other robbers it merely gives the amount
        // for the list of robberies.
        if (loot.robbers[0].playerId == player.role.playerId)
            keep(loot);
    }
    robberies[info.convoyId].push_back(robbery);
    info.isRobbed = convoy.movement.isRobbed = 0;
    const int held = player.now() - std::exchange(convoy.movement.robbedTime, 0);
    // Held from 1020 to 1050, the convoy gets 30 seconds more in pausedSeconds and in both
    // durations: it arrives 30 later, and tickOwn leaves them out of the travel.
    convoy.movement.pausedSeconds += held;
    info.duration = convoy.movement.duration += held;
    tell(convoy);
    player.find<Fronts>()->closeBattle(kConvoyBattle, info.convoyId);
}

void Convoys::tell(const Convoy& convoy)
{
    player.sendEntry(178, convoy.movement);
    // Addresses are compared, so own itself has to be passed and not a copy.
    if (&convoy == &own)
        player.sendEntry(172, own.info);
}

/// The player's battle decides the robbery; he loses it by leaving.
Battles::Plan Convoys::planFight(Convoy& convoy, bool isPlayerRobber)
{
    // Starts the time anew for the fight; otherwise tick could release the convoy when the 30
    // seconds to defend are over.
    convoy.releaseTime = player.now() + kLongestFight;
    // Captures the id and not the convoy, because its place may hold another one when the fight
    // ends. If it is gone or already released, the result is dropped.
    const auto decide = [this, id = convoy.info.convoyId, isPlayerRobber](bool hasPlayerWon) {
        if (Convoy* held = findConvoy(id); held && held->info.isRobbed)
            release(*held, hasPlayerWon == isPlayerRobber);
    };
    return { .kind = kConvoyBattle,
        .isDefence = !isPlayerRobber,
        .finished = [decide](bool won, int) { decide(won); },
        .abandoned = [decide] { decide(false); } };
}

void Convoys::rob(const Request& request)
{
    Convoy* prey = findConvoy(request.word(1));
    // pay stands last, so a token is spent only on a convoy that exists, is not his own and is not
    // being robbed.
    if (!prey || prey == &own || prey->info.isRobbed || !player.pay({ prop(kRobToken) }))
        return refuse(request);
    // Has to come before the fight can end, as decide passes over a convoy that is not held up.
    holdUp(*prey, groups().getCrew(), player.role.camp, kLongestFight);
    Battles::Plan plan = planFight(*prey, true);
    plan.enemy = findPerson(prey->info.ownerId);
    battles().prepare(std::move(plan));
}

void Convoys::defend(const Request& request)
{
    // Without a convoy the ids could both be 0, but then isRobbed is 0 too and the request is
    // refused.
    if (request.word(1) != own.info.convoyId || !own.info.isRobbed)
        return refuse(request);
    Battles::Plan plan = planFight(own, false);
    plan.attacker = findPerson(own.robbers.front().playerId);
    accept(request);
    battles().prepareDefence(std::move(plan));
}

/// A notice in the chat may name a convoy that nobody robs any more: then some other fight is shown.
void Convoys::watch(const Request& request)
{
    const Convoy* convoy = findConvoy(request.word(1));
    // Null as well when the player himself is the robber, as findPerson does not know him; the
    // same holds for the owner of his own convoy.
    const Person* robber = convoy && convoy->info.isRobbed ? findPerson(convoy->robbers.front().playerId) : nullptr;
    const Person* owner = convoy ? findPerson(convoy->info.ownerId) : nullptr;
    if (robber && owner)
        battles().prepareWatched({ .enemy = owner, .attacker = robber, .watchedKind = kConvoyBattle });
    else
        battles().watch(request);
}

// --- Awards ---

/// For this share of the whole cargo.
ConvoyAwardDto Convoys::awardOf(const ConvoyInfo& convoy, int percent) const
{
    ConvoyAwardDto award { .convoyId = convoy.convoyId,
        .task = convoy.task,
        .level = convoy.level,
        .startCity = convoy.startCity,
        .targetCity = convoy.targetCity,
        .robTimes = convoy.robTimes,
        .remaining = convoy.remaining };
    std::ranges::copy(convoy.members, award.members);
    const ConvoyTaskConfig* task = findRow(tasks, convoy.task - 1);
    // Without a row for the task or the level, amount and merit stay unset.
    if (const ConvoyAwardConfig* level = task ? findRow(levels, convoy.level) : nullptr) {
        // Multiplied before it is divided, so that whole numbers keep the share: 250 at 20 percent
        // gives 50. Dividing 20 by 100 first would give 0.
        award.amount = (task->awardExt + level->award[task->id]) * percent / 100;
        award.merit = (task->exploitExt + level->exploit[task->id]) * percent / 100;
    }
    return award;
}

void Convoys::keep(ConvoyAwardDto award)
{
    // The numbers only rise, so lastAward names the award kept last, which receive relies on.
    award.awardId = ++lastAward;
    awards.insert(awards.begin(), award);
    setDot(player, &S2CContentTips::convoyAwards, awards.size());
}

/// The row of his own convoy asks by the player's id, as soon as its time is over.
void Convoys::receive(const Request& request)
{
    int id = request.word(1);
    // The request can come before tickOwn has noticed the end, so the convoy is brought in here on
    // the same conditions. Its award has then just got the number lastAward.
    if (id == player.role.playerId && own.info.convoyId > 0 && !own.info.isRobbed && own.getEndTime() <= player.now()) {
        arriveOwn();
        id = lastAward;
    }
    const auto award = std::ranges::find(awards, id, &ConvoyAwardDto::awardId);
    const ConvoyTaskConfig* task = award == awards.end() ? nullptr : findRow(tasks, award->task - 1);
    if (!task)
        return refuseAward(request);
    // Must come before the erase, after which award no longer points to anything valid.
    player.reward(
        request.id(), id, { { task->awardType, task->awardParam, award->amount }, money(kExploit, award->merit) });
    awards.erase(award);
    setDot(player, &S2CContentTips::convoyAwards, awards.size());
}

// --- The other requests ---

/// Those of his group go along who have what it takes. Each of them adds to the award.
void Convoys::dispatch(const Request& request)
{
    static constexpr int kNoToken = 3, kBonusOfMember = 10;
    // A number below 1 is sorted out first, as it would ask for a negative row.
    const ConvoyTaskConfig* task = request.word(1) > 0 ? findRow(tasks, request.word(1) - 1) : nullptr;
    // A missing token has a result of its own, so it is checked before the common refusal.
    if (player.held(prop(kConvoyToken)) < 1)
        return player.send(S2CCommonResult { .requestId = request.id(), .result = kNoToken });
    // The order matters: the task is checked before its price is read, and pay comes last, so a
    // refusal costs nothing.
    if (!task || own.info.convoyId > 0 || !player.pay({ prop(kConvoyToken), gold(task->consume) }))
        return refuse(request);
    Crew crew = groups().getCrew();
    // The player is exempt, for he has just paid. At a price of 100 a companion with 40 gold stays
    // behind.
    std::erase_if(crew, [this, task](const GroupMemberMain& member) {
        return member.playerId != player.role.playerId && (member.convoyTokens < 1 || member.gold < task->consume);
    });
    const Land& land = Land::get();
    own = depart(crew, player.role.camp, task->id + 1, land.wander(land.getCapital(player.role.camp), kRoads, dice),
        kSecondsOfOwnRoad);
    own.info.level = own.movement.starCount = dice.between(3, 8);
    // A crew of three gives 10 * (3 - 1) = 20 percent.
    own.info.bonusPercent = kBonusOfMember * (static_cast<int>(crew.size()) - 1);
    for (const HeroEntry& hero : player.find<Heroes>()->all())
        if (own.info.heroCount < std::ssize(own.info.heroes))
            own.info.heroes[own.info.heroCount++] = { hero.heroType, hero.grade, hero.level, hero.tactic, 1.F };
    // Set after the others were sorted out, so only those who really travel are shown as busy.
    groups().setEscort(crew);
    countDeed(player, Deed::SendConvoy);
    accept(request);
    player.sendEntry(177, own.movement);
    player.sendEntry(172, own.info);
}

void Convoys::sendDetail(const Request& request)
{
    const Convoy* convoy = findConvoy(request.word(1));
    player.sendEntry(173, convoy ? convoy->info : ConvoyInfo {}); // it may have arrived meanwhile
}

void Convoys::sendRobbers(const Request& request)
{
    const auto found = robberies.find(request.word(1));
    player.sendList(174, found == robberies.end() ? std::vector<ConvoyRobDto>() : found->second);
}

} // namespace sample
