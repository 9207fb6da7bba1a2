/*
 * Runs the fights for city slots on two maps and keeps the list of the player's groups that hold
 * or guard such slots. An attack plans a battle against the slot's holder; a win brings up the
 * next guard or, when none is left, captures the slot and posts the attacking group there. A timer
 * in tick marks the player's first post as attacked, which is what allows him to defend it. Cities
 * keeps the slots and their queues of guards, Marches the state of the groups, and the list here
 * has to change along with both.
 */
#include "Game/Protocol/CountryGuardRecords.h"
#include "Game/Protocol/CountryWatchRecords.h"
#include "Game/Protocol/VersusRecords.h"
#include "sample/server/Battles.h"
#include "sample/server/Calendar.h"
#include "sample/server/Deeds.h"
#include "sample/server/Encampments.h"
#include "sample/server/Heroes.h"
#include "sample/server/Marches.h"
#include "sample/server/Mercenaries.h"
#include "sample/server/Nation.h"
#include "sample/server/Tables.h"
#include "sample/server/VersusWar.h"

namespace sample {

/// Fights for the slots of cities, the guards who defend them, and the other fights of the map.
struct Captures : Feature {
    using Feature::Feature;
    void enterMap(int stage) override;
    void tick() override;

    void attack(const Request& request);
    void deploy(const Request& request) { player.find<Battles>()->begin(heroesOf(request, 1)); }
    void defend(const Request& request);
    void beginDefence(const Request& request);
    void goOn(const Request& request);
    void leave(const Request&) { player.find<Battles>()->giveUp(false); }
    void attackBarbarians(const Request& request);
    void attackEncampment(const Request& request);

    void sendGuards(const Request& request);
    void withdraw(const Request& request);
    void guard(const Request& request);
    void withdrawGuard(const Request& request);
    void revokeGuard(const Request& request);

    Battles::Plan planCapture();
    BattleKind battleKind() const { return map == kWorldMap ? kCaptureBattle : kVersusBattle; }
    void tellDefences();
    void followTarget(Battles::Plan& plan, int cityId) const;
    const Person& raiderOf(int slotId) const; // of his post
    const CountrySlot* slotOf(const Request& request) const
    {
        return cities().findSlot(request.word(1), request.word(2));
    }
    Cities& cities() const { return *player.find<Cities>(); }
    const CountryEncampInfo* findGroup(int groupId) const;
    const CountryEncampInfo* groupOf(const std::vector<DeployedHero>& team) const;
    bool isHeld(const DefendInfo& defence) const; // the post
    bool mayRevoke(const CountrySlot& slot, int post) const;
    void takePost(int groupId, int cityId, int slotId, bool isWaiting);
    void leavePost(int groupId);
    void vacate(int cityId, int slotId);

    // Belongs to the map he is on. takePost keeps one entry for each group, and the order matters,
    // since the first entry is the one that is raided. The state of an entry is true while its
    // group waits in the queue and false when it holds the slot.
    std::vector<DefendInfo> defences;
    std::vector<DefendInfo> restingDefences; // on the map where he is not
    std::vector<DeployedHero> attackers;
    // Also the index into raidTimes, so the two maps have to be numbered 0 and 1.
    int map = kWorldMap;
    int raidTimes[2] {}; // by map: at which the slot of his first group at a post is attacked, once
    // 0 when the team belongs to no group. The slot is then captured without a garrison of his
    // own, which guard can supply later.
    int attackingGroup = 0;
    int streak = 0; // battles since the player's last attack
    bool hasBegun = false;
    DayWatch days { player };
};

static constexpr int kSecondsToRaid = 900; // after his first login
static constexpr int kSecondsToVersusRaid = 120; // after he has taken a post
static constexpr int kAttackRow = 100; // of the constants: its forage
static constexpr int kNoForage = 6;

// Several numbers share a method, and some methods tell them apart by the id: attack waives the
// forage for 336, and sendGuards answers 129 with the whole queue.
static constexpr Answer<Captures> kAnswers[] = {
    { 122, &Captures::withdraw },
    { 123, &Captures::withdraw },
    { 124, &Captures::sendGuards },
    { 125, &Captures::guard },
    { 126, &Captures::withdrawGuard },
    { 127, &Captures::revokeGuard },
    { 128, &Captures::revokeGuard },
    { 129, &Captures::sendGuards },
    { 131, &Captures::refuse }, // the client can begin no transport, so none is called back or sped up
    { 132, &Captures::refuse },
    { 133, &Captures::attack },
    { 134, &Captures::deploy },
    { 135, &Captures::goOn },
    { 136, &Captures::deploy },
    { 137, &Captures::leave },
    { 138, &Captures::leave },
    { 194, &Captures::attackBarbarians },
    { 195, &Captures::deploy },
    { 196, &Captures::leave },
    { 257, &Captures::leave },
    { 258, &Captures::defend },
    { 259, &Captures::beginDefence },
    { 260, &Captures::leave },
    { 336, &Captures::attack },
    { 337, &Captures::deploy },
    { 412, &Captures::attack },
    { 413, &Captures::deploy },
    { 414, &Captures::goOn },
    { 415, &Captures::deploy },
    { 416, &Captures::leave },
    { 417, &Captures::leave },
    { 418, &Captures::defend },
    { 419, &Captures::beginDefence },
    { 420, &Captures::leave },
    { 426, &Captures::attackEncampment },
    { 427, &Captures::deploy },
    { 430, &Captures::leave },
};
static const RegisterFeature<Captures> kRegistration(kAnswers);

// --- Battles ---

/// A target of the nation brings more.
void Captures::followTarget(Battles::Plan& plan, int cityId) const
{
    // Scales only the goods that are already in the plan, so they have to be added before the
    // call. Fractions are dropped: 50 at a factor of 1.25 becomes 62.
    const float factor = map == kWorldMap ? rewardFactorOf(player, cityId) : 1;
    for (AwardTriple& award : plan.spoils.goods)
        award.count = static_cast<int>(static_cast<float>(award.count) * factor);
}

Battles::Plan Captures::planCapture()
{
    Cities& cities = *player.find<Cities>();
    // These two numbers are captured by the callback, so the result goes to the slot that was
    // fought for, whatever slot is current by then.
    const int city = cities.getCurrentCity(), slot = cities.getCurrentSlot();
    const CountrySlot* fought = cities.findSlot(city, slot);
    const Person* holder = fought ? findPerson(fought->holderId) : nullptr;
    // The plan needs some enemy even if the slot has no known holder, so a fixed person takes that
    // place. No heroes are listed for him below.
    Battles::Plan plan {
        .kind = battleKind(), .enemy = holder ? holder : &kPeople[3], .enemyCamp = fought ? fought->holderCamp : 0
    };
    plan.spoils.goods.push_back(money(kWarCoins, 50));
    followTarget(plan, city);
    plan.lent = hire(attackers);
    if (holder) { // those whom the slot shows
        const CountrySlotGarrison garrison = cities.garrisonOf(city, *fought);
        for (int place = 0; const CountrySlotHero& hero : std::span(garrison.heroes, garrison.heroCount)) {
            // Fills three rows and then the next column: the fifth hero, at place 4, stands in row
            // 1 of column 9.
            plan.enemies.push_back(Battles::makeEnemy(hero.heroType, hero.level, hero.grade, place % 3, 8 + place / 3));
            ++place;
        }
    }
    // The guards step in one after the other. The main slot takes the city with it.
    const int guards = fought ? cities.countGuards(city, *fought) : 0;
    const bool isMainSlot = fought && !fought->isVice && fought->holderId != player.role.playerId;
    // attack sets this to 0 and goOn does not, so it is 1 in the first battle and rises with each
    // that follows.
    ++streak;
    // The sum stays the same while the siege goes on. With two guards the first battle sends 2 +
    // 1; once one of them has stepped in, the second sends 1 + 2.
    plan.siege = { .guards = guards + streak,
        .quartered = fought ? cities.countGuards(city, *fought, true) : 0,
        .streak = streak,
        .end = isMainSlot && guards == 0 ? kCityFell : 0 };
    // A series of battles counts as one attack on the city, won or lost, because isFirst is true
    // only in its first battle.
    plan.finished = [this, &cities, city, slot, guards, isMainSlot, isFirst = streak == 1](bool won, int) {
        if (map == kWorldMap && isFirst)
            countDeed(player, Deed::AttackCity);
        if (!won)
            return;
        if (map == kVersusMap)
            player.find<VersusWar>()->countVictory(
                player.role.playerId, isMainSlot && guards == 0 ? VersusWar::kCitiesTaken : VersusWar::kTroopsBeaten);
        // While guards remain, a win only removes the present holder and nothing is captured yet.
        // The player then comes back through goOn for the next one.
        if (guards > 0)
            return cities.leave(city, slot);
        cities.capture(city, slot, attackingGroup);
        takePost(attackingGroup, city, slot, false);
        if (map == kWorldMap)
            countDeed(player, Deed::Capture);
    };
    return plan;
}

void Captures::attack(const Request& request)
{
    static constexpr int kWithHiredHeroes = 336; // for whom no price is named
    const Cities& cities = *player.find<Cities>();
    // Checked before paying, so a request without a valid slot costs no forage.
    if (!cities.findSlot(cities.getCurrentCity(), cities.getCurrentSlot()))
        return refuse(request);
    if (request.id() != kWithHiredHeroes && !player.pay({ forage(constant(kAttackRow)) }))
        return fail(request, kNoForage);
    accept(request);
    streak = 0;
    // Kept for goOn, which sends the same heroes into every further battle of the series.
    attackers = heroesOf(request, 3);
    const CountryEncampInfo* group = groupOf(attackers);
    attackingGroup = group ? group->groupId : 0;
    player.find<Battles>()->prepare(planCapture(), attackers);
}

/// The next battle of consecutive captures: against the guard who has stepped in.
void Captures::goOn(const Request& request)
{
    const CountrySlot* slot = cities().findSlot(cities().getCurrentCity(), cities().getCurrentSlot());
    // After the last win the slot is his own, so there is nobody left to go on against.
    if (!slot || slot->holderId == player.role.playerId)
        return refuse(request);
    accept(request);
    player.find<Battles>()->prepare(planCapture(), attackers);
}

void Captures::tick()
{
    // At midnight the practice city has its garrison again.
    if (map == kWorldMap && days.countNewDays(player) > 0)
        for (const auto& [cityId, slotId] : cities().getSparringPlacesOfPlayer())
            while (cities().findSlot(cityId, slotId)->holderId == player.role.playerId) // each of his guards steps in
                vacate(cityId, slotId);
    int& raidTime = raidTimes[map];
    // A raid that is due does not break into a running battle. It is moved to at least
    // kSecondsWithoutRaids from now, and an already later time is left alone.
    if (raidTime != 0 && player.find<Battles>()->isFighting())
        raidTime = std::max(raidTime, player.now() + kSecondsWithoutRaids);
    const bool isAlive = map == kVersusMap ? cities().life != Life::Still : cities().isAlive();
    // 0 means that no raid is planned. While the map is not alive a raid that is due keeps its
    // time and waits.
    if (raidTime == 0 || raidTime > player.now() || !isAlive)
        return;
    // Cleared before looking for a post, so the raid is used up even when he holds none. On the
    // versus map takePost sets a new time.
    raidTime = 0;
    if (defences.empty())
        return;
    const DefendInfo& post = defences.front();
    // defend accepts only a slot in this state. On the world map the player is also invited by a
    // message that names the raider.
    cities().setSlotState(post.cityId, post.slotId, kSlotFighting);
    if (map != kWorldMap)
        return;
    S2CWatchInvitation alarm { .ownerId = player.role.playerId, .cityId = post.cityId, .slotId = post.slotId };
    setField(alarm.name, raiderOf(post.slotId).name);
    player.send(alarm);
}

// The alarm in tick and the battle in defend both ask here, so the name announced belongs to the
// one who is fought. The slot matters only on the versus map.
const Person& Captures::raiderOf(int slotId) const
{
    return map == kVersusMap ? versusPlayerOf(2, slotId)
                             : commonerOf(Land::get().getFront(player.role.camp).enemyCamp, 1);
}

/// The slot that he looks at.
void Captures::defend(const Request& request)
{
    const int cityId = cities().getCurrentCity(), slotId = cities().getCurrentSlot();
    const CountrySlot* slot = cities().findSlot(cityId, slotId);
    // Needs his own slot, marked by tick as under attack. Once the battle is decided the mark is
    // gone, and a repeated request is refused.
    if (!slot || slot->holderId != player.role.playerId || slot->slotState != kSlotFighting)
        return refuse(request);
    const Person& raider = raiderOf(slotId);
    const int raidersCamp = map == kVersusMap ? kVersusSecondCamp : raider.camp;
    Battles::Plan plan { .kind = battleKind(),
        .enemy = &raider,
        .isDefence = true,
        .enemyCamp = raidersCamp,
        .enemies = Battles::raidersOf(raider),
        .siege = { .guards = 0, .quartered = 0 } }; // nobody to go on against
    followTarget(plan, cityId);
    // Shared by both endings below, so walking away from the battle counts as a defeat. On the
    // versus map a victory is counted in either case, for the player or for the raider.
    const auto decide = [this, cityId, slotId, raidersCamp, &raider](bool won) {
        cities().setSlotState(cityId, slotId, kSlotHeld);
        if (map == kVersusMap)
            won ? player.find<VersusWar>()->countVictory(player.role.playerId, VersusWar::kDefences)
                : player.find<VersusWar>()->countVictory(raider.id);
        if (won)
            return;
        // The beaten group has to leave its post before the slot goes to the raider.
        vacate(cityId, slotId);
        cities().fall(cityId, slotId, raidersCamp, raider);
    };
    plan.finished = [decide](bool won, int) { decide(won); };
    plan.abandoned = [decide] { decide(false); };
    accept(request);
    player.find<Battles>()->prepare(
        std::move(plan), player.find<Marches>()->teamOf(cities().queueOf(cityId, *slot).ownGarrison));
}

void Captures::beginDefence(const Request& request)
{
    accept(request);
    // No heroes are passed, unlike in deploy, because defend has already given the garrison's team
    // to prepare.
    player.find<Battles>()->begin();
}

void Captures::attackBarbarians(const Request& request)
{
    // Three enemies, 923 to 925, stand in rows 0 to 2. The plan has no callback, so the result
    // changes nothing in this feature.
    Battles::Plan plan { .kind = kBarbarianBattle };
    for (int row = 0; row < 3; ++row)
        plan.enemies.push_back(Battles::makeEnemy(923 + row, 20, 4, row, 8));
    accept(request);
    player.find<Battles>()->prepare(std::move(plan), heroesOf(request, 3));
}

void Captures::attackEncampment(const Request& request)
{
    const Person* owner = findPerson(request.word(1));
    // Only someone of another camp can be attacked. The encampment is driven off by a win, and a
    // defeat leaves it where it is.
    if (!owner || owner->camp == player.role.camp)
        return refuse(request);
    Battles::Plan plan { .kind = kEncampBattle, .enemy = owner };
    plan.finished = [this, owner](bool won, int) {
        if (won)
            player.find<Encampments>()->driveOff(*owner);
    };
    accept(request);
    player.find<Battles>()->prepare(std::move(plan), heroesOf(request, 3));
}

// --- Guards ---

void Captures::sendGuards(const Request& request)
{
    cities().look(request);
    const bool isWhole = request.id() == 129;
    S2CSlotDefense answer { .id = isWhole ? 120 : 121 };
    std::vector<CountryGuardInfo> guards;
    // An unknown slot is answered too, with an empty list. The short form contains only the
    // player's own guards, and the garrison only if the slot is his.
    if (const CountrySlot* slot = slotOf(request)) {
        if (isWhole || slot->holderId == player.role.playerId)
            answer.garrison = cities().garrisonOf(request.word(1), *slot);
        for (const CountryGuardInfo& guard : cities().queueOf(request.word(1), *slot).guards)
            if (isWhole || guard.ownerId == player.role.playerId)
                guards.push_back(guard);
    }
    answer.count = static_cast<int>(guards.size());
    // The header is copied as raw bytes with the guards directly behind it, so count has to be set
    // before this line. Changing the layout of either record changes the message.
    std::string record(reinterpret_cast<const char*>(&answer), sizeof(answer));
    record.append(reinterpret_cast<const char*>(guards.data()), guards.size() * sizeof(CountryGuardInfo));
    player.sendBytes(record);
}

bool Captures::mayRevoke(const CountrySlot& slot, int post) const
{
    const int own = player.attributes.officialType;
    // Works only on slots of his own camp, and 0 stands for no office. An equal post is enough: 3
    // may revoke 3 or 2, but not 4.
    return slot.holderCamp == player.role.camp && own != 0 && own >= post;
}

/// The garrison camps, and who waits behind it steps in.
void Captures::vacate(int cityId, int slotId)
{
    const CountrySlot* slot = cities().findSlot(cityId, slotId);
    if (!slot) // he has gone to the other map meanwhile
        return;
    Cities::Queue& queue = cities().queueOf(cityId, *slot);
    // The old group is released before another takes over. With an ownGarrison of 0 no entry
    // matches and only the list is sent again.
    leavePost(queue.ownGarrison);
    std::vector<CountryGuardInfo> guards = queue.guards;
    // Only if the first in the queue is the player's own is the change handled here. Otherwise
    // Cities deals with it, as his groups behind that guard do not jump ahead.
    if (guards.empty() || guards.front().ownerId != player.role.playerId)
        return cities().leave(cityId, slotId);
    const int next = guards.front().guardId;
    // The shortened copy is put back after capture, so the others keep their places whatever
    // capture does to the queue. If his group A waits before B, A becomes the holder and B is now
    // first.
    guards.erase(guards.begin());
    cities().capture(cityId, slotId, next);
    queue.guards = std::move(guards);
    // Turns the group's waiting entry into a holding one; takePost drops the old entry by itself.
    takePost(next, cityId, slotId, false);
    cities().setSlotState(cityId, slotId, kSlotHeld);
}

/// The player's own garrison, or another's by the right of his post.
void Captures::withdraw(const Request& request)
{
    const int cityId = request.word(1);
    const CountrySlot* slot = slotOf(request);
    // A slot under attack cannot be given up, so a raid has to be fought or lost first. The rank
    // is compared only when the slot belongs to someone else.
    if (!slot || slot->slotState != kSlotHeld
        || (slot->holderId != player.role.playerId
            && !mayRevoke(*slot, cities().garrisonOf(cityId, *slot).officialType)))
        return refuse(request);
    vacate(cityId, slot->slotId);
    accept(request);
}

const CountryEncampInfo* Captures::findGroup(int groupId) const
{
    const std::vector<CountryEncampInfo>& groups = player.find<Marches>()->getGroups();
    const auto found = std::ranges::find(groups, groupId, &CountryEncampInfo::groupId);
    return found == groups.end() ? nullptr : &*found;
}

/// That of its first hero: a team that was put together by hand names none.
const CountryEncampInfo* Captures::groupOf(const std::vector<DeployedHero>& team) const
{
    for (const CountryEncampInfo& group : player.find<Marches>()->getGroups())
        if (!team.empty() && std::ranges::count(group.heroes, team[0].heroId, &CountryGuardHero::heroId) > 0)
            return &group;
    return nullptr;
}

bool Captures::isHeld(const DefendInfo& defence) const
{
    // A holding group is judged by who owns the slot, a waiting one by whether its id is still in
    // the queue. A slot that cannot be found counts as not held.
    const CountrySlot* slot = cities().findSlot(defence.cityId, defence.slotId);
    if (!slot || !defence.state)
        return slot && slot->holderId == player.role.playerId;
    return std::ranges::count(
               cities().queueOf(defence.cityId, *slot).guards, defence.groupId, &CountryGuardInfo::guardId)
        > 0;
}

void Captures::takePost(int groupId, int cityId, int slotId, bool isWaiting)
{
    const CountryEncampInfo* group = findGroup(groupId);
    // A team without a group gets no entry here, even though its slot has been captured.
    if (!group)
        return;
    // A group is at one post at a time, so its former entry goes before the new one is added at
    // the end.
    std::erase_if(defences, [groupId](const DefendInfo& defence) { return defence.groupId == groupId; });
    defences.push_back({ .cityId = cityId, .slotId = slotId, .groupId = groupId, .state = isWaiting });
    player.find<Marches>()->setState(groupId, isWaiting ? war::kDefending : war::kGarrisoned, 0, slotId);
    // Every new post on the versus map starts the wait again, even if a raid was already near.
    if (map == kVersusMap)
        raidTimes[map] = player.now() + kSecondsToVersusRaid;
    tellDefences();
}

void Captures::leavePost(int groupId)
{
    // The group's state is touched only if it had an entry on this map, so one that is elsewhere
    // keeps its state.
    if (std::erase_if(defences, [groupId](const DefendInfo& defence) { return defence.groupId == groupId; }) > 0)
        player.find<Marches>()->setState(groupId, war::kEncamped);
    tellDefences();
}

/// A group may be at its post from the beginning. A new match on the versus map has nobody there.
void Captures::enterMap(int stage)
{
    // With two maps one spare list is enough: the swap brings back the posts of the map he enters
    // and stores those of the other. Entering the same map again leaves them in place.
    if (std::exchange(map, stage) != stage)
        defences.swap(restingDefences);
    if (map == kVersusMap)
        std::erase_if(defences, [this](const DefendInfo& defence) { return !isHeld(defence); });
    // Runs only on the very first entry. Groups that are already garrisoned get an entry, and
    // their slot is captured so that Cities agrees with it.
    for (const CountryEncampInfo& group : player.find<Marches>()->getGroups())
        if (!hasBegun && group.encampState == war::kGarrisoned) {
            defences.push_back({ .cityId = group.cityId, .slotId = group.slotIndex, .groupId = group.groupId });
            player.find<Cities>()->capture(group.cityId, group.slotIndex, group.groupId);
        }
    if (!std::exchange(hasBegun, true))
        raidTimes[kWorldMap] = player.now() + kSecondsToRaid;
    // A raid that came due while he was away does not strike on arrival: it comes
    // kSecondsWithoutRaids after he enters.
    if (raidTimes[map] != 0)
        raidTimes[map] = std::max(raidTimes[map], player.now() + kSecondsWithoutRaids);
    tellDefences();
}

/// With what the groups are by now.
void Captures::tellDefences()
{
    // The entries hold copies of strength and heroes, so they are refreshed before each sending.
    // If a group no longer exists, its entry keeps the last values.
    for (DefendInfo& defence : defences)
        if (const CountryEncampInfo* group = findGroup(defence.groupId)) {
            defence.fighting = group->fighting;
            defence.heroCount = group->heroCount;
            std::ranges::copy(group->heroes, defence.heroes);
        }
    player.sendListWith(std::array { 231, 0, 0 }, defences);
}

/// A free slot becomes the group's own, and so does one that he took with hired heroes.
void Captures::guard(const Request& request)
{
    static constexpr int kSecondsBetweenGuards = 30;
    const auto asked = request.as<C2SCountryDefenseGroup>();
    const CountrySlot* slot = slotOf(request);
    const CountryEncampInfo* group = groupOf(heroesOf(request, 4));
    if (!slot || !group || group->encampState != war::kEncamped)
        return refuse(request);
    Cities::Queue& queue = cities().queueOf(asked.cityId, *slot);
    // There are three cases. A free slot is taken at once, and so is his own slot without a group.
    // If anyone's group stands there already, his own included, the new one joins the queue.
    const bool isWaiting = slot->holderKind != 0 && (slot->holderId != player.role.playerId || queue.ownGarrison != 0);
    if (!isWaiting)
        cities().capture(asked.cityId, asked.slotId, group->groupId);
    queue.guardTime = player.now() + kSecondsBetweenGuards;
    if (isWaiting) {
        // The id of the group serves as the id of the guard. vacate, isHeld and withdrawGuard
        // depend on this to get from the queue back to the group.
        CountryGuardInfo& own = queue.guards.emplace_back(CountryGuardInfo { .guardId = group->groupId,
            .ownerId = player.role.playerId,
            .officialType = player.attributes.officialType,
            .fighting = group->fighting,
            .starCount = player.attributes.peerage,
            .heroCount = group->heroCount });
        player.sign(own);
        std::ranges::copy(group->heroes, own.heroes);
    }
    takePost(group->groupId, asked.cityId, asked.slotId, isWaiting);
    cities().setSlotState(asked.cityId, asked.slotId, slot->slotState);
    if (map == kWorldMap)
        countDeed(player, Deed::GuardCity);
    accept(request);
}

void Captures::withdrawGuard(const Request& request)
{
    const CountrySlot* slot = slotOf(request);
    const auto isAsked = [&](const CountryGuardInfo& guard) {
        return guard.guardId == request.word(3) && guard.ownerId == player.role.playerId;
    };
    // The erasure is itself the test: if nothing matched both the id and the owner, the request is
    // refused. A missing slot is caught before its queue is touched.
    if (!slot || std::erase_if(cities().queueOf(request.word(1), *slot).guards, isAsked) == 0)
        return refuse(request);
    // Out of the queue, the group must also lose its entry here, which makes it encamped and free
    // to be posted again.
    leavePost(request.word(3));
    cities().setSlotState(request.word(1), slot->slotId, slot->slotState);
    accept(request);
}

void Captures::revokeGuard(const Request& request)
{
    const CountrySlot* slot = slotOf(request);
    const auto isAsked = [&](const CountryGuardInfo& guard) {
        // His own guards are left to withdrawGuard. The lambda uses slot without a test, which
        // holds because it runs only after the check for null below.
        return guard.guardId == request.word(3) && guard.ownerId != player.role.playerId
            && mayRevoke(*slot, guard.officialType);
    };
    if (!slot || std::erase_if(cities().queueOf(request.word(1), *slot).guards, isAsked) == 0)
        return refuse(request);
    // There is no leavePost here: the guard belongs to someone else, so the player's own list has
    // no entry for it.
    cities().setSlotState(request.word(1), slot->slotId, slot->slotState);
    accept(request);
}

} // namespace sample
