/*
 * Holds the state of every role and passes requests, ticks and changes of goods on to the features
 * that make up its world. Players::letIn() turns a login, a creation or a return into a Player;
 * from then on answer() looks up the handler by request id. The makers must be registered before a
 * Player is built, because its constructor makes the features from them once. Records go out
 * through sendBytes(), which drops them while `client` is null, so the same code runs whether the
 * player is there or away. Currencies change through earn(), which limits the amount and tells the
 * client.
 */
#include "sample/server/Player.h"

#include "Game/Data/PlayerTables.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Protocol/PlayerRecords.h"
#include "engine/base/Utf8.h"
#include "sample/server/Battles.h"
#include "sample/server/Cities.h"
#include "sample/server/Deeds.h"
#include "sample/server/Gateway.h"
#include "sample/server/Heroes.h"
#include "sample/server/Mobilisation.h"
#include "sample/server/Nation.h"
#include "sample/server/Profile.h"
#include "sample/server/Props.h"
#include "sample/server/Tables.h"

#include <cstdio>

namespace sample {

using engine::fieldText;

// Created at first use, so that code running during static initialisation can add to it, whatever
// the order in which the files are initialised.
std::vector<FeatureMaker>& featureMakers()
{
    static std::vector<FeatureMaker> makers;
    return makers;
}

std::set<int>& answeredRequests()
{
    static std::set<int> ids;
    return ids;
}

void registerRequest(int id)
{
    // insert() tells whether the id is new. A second registration ends the process at once, so it
    // never stays open which feature answers.
    if (answeredRequests().insert(id).second)
        return;
    std::fprintf(stderr, "Two features of the stand-in server answer request %d\n", id);
    std::abort();
}

// The first word of the request comes back as the value, and the result keeps its default, where
// fail() puts a code.
void Feature::accept(const Request& request)
{
    player.send(S2CCommonResult { .requestId = request.id(), .value = request.word(1) });
}

void Feature::refuse(const Request& request) { fail(request, 1); }

void Feature::fail(const Request& request, int code)
{
    player.send(S2CCommonResult { .requestId = request.id(), .result = code, .value = request.word(1) });
}

// For requests that reward() answers when they succeed: the refusal then comes in the same kind of
// record.
void Feature::refuseAward(const Request& request)
{
    player.send(S2CCommonAwardResult { .requestId = request.id(), .result = 1, .value = request.word(1) });
}

void Feature::succeed(const Request& request, int value, int extra)
{
    player.send(S2CCommonResult { .requestId = request.id(), .value = value, .extra = extra });
}

// --- One player ---

/// The VIP level that his points give, and what it finishes free.
static void settleVipLevel(S2CPlayerAttribute& own)
{
    // The highest row that the points reach wins, in whatever order the rows come, and a level
    // never falls. The row of the present level matches too, so its free time is set even when the
    // level stays.
    for (const VipLevelConfig& row : readTable<VipLevelConfig>())
        if (own.vipPoints >= row.consume && row.id >= own.vipLevel) {
            own.vipLevel = row.id;
            own.freeSpeedUpSeconds = row.freeTime;
        }
}

/// A lord who has played for some weeks.
static S2CPlayerAttribute firstAttributes(int camp)
{
    S2CPlayerAttribute own {};
    own.experience = 120;
    own.level = 12;
    own.gold = 5000;
    own.coin = 800'000;
    own.wood = own.stone = own.iron = 300'000;
    own.merit = own.honor = own.guildCoin = own.symbol = own.jade = own.warCoin = 2000;
    own.token = 60;
    own.prestige = 300;
    own.exploit = 450;
    own.dailyActivity = 35;
    own.fortunePoints = 20;
    own.vipPoints = 1400;
    // Needs the points from the line above; level and free time follow from them.
    settleVipLevel(own);
    own.injuredSoldiers = 120;
    own.forage = 60'000;
    own.soldiers = 8000;
    own.chapter = 2;
    own.camp = camp;
    own.capitalCityId = camp * 100 + 1;
    own.peerage = 4;
    own.contestLevel = 1;
    own.counters[kCounterSevenDays] = 3;
    return own;
}

/// He has stores enough to try everything, but no standing yet.
static S2CPlayerAttribute newcomersAttributes(int camp)
{
    // What is not overwritten below stays as the veteran has it, such as the gold and the capital.
    // A field added to firstAttributes() therefore reaches newcomers as well.
    S2CPlayerAttribute own = firstAttributes(camp);
    own.level = own.chapter = 1;
    own.experience = own.peerage = own.prestige = own.exploit = own.dailyActivity = own.injuredSoldiers = 0;
    // settleVipLevel() does not lower a level, so the veteran's must be cleared before it runs
    // again.
    own.vipLevel = own.vipPoints = 0;
    settleVipLevel(own);
    own.coin = 150'000;
    own.wood = own.stone = own.iron = 50'000;
    own.soldiers = 1000;
    own.counters[kCounterSevenDays] = 1;
    return own;
}

// Members are initialised in the order of their declaration: `works` receives this player before
// clock, features and answers exist, so its constructor can keep the reference but not use those
// yet.
Player::Player(const RoleBlock& newRole, int newServerId, int now, bool veteran)
    : isVeteran(veteran)
    , role(newRole)
    , attributes(veteran ? firstAttributes(newRole.camp) : newcomersAttributes(newRole.camp))
    , works(*this)
    , serverId(newServerId)
    , clock(now)
{
    // A feature joins the list only after its constructor has returned. During construction find()
    // therefore sees just the features made earlier.
    for (const FeatureMaker& make : featureMakers())
        features.push_back(make(*this, answers));
    // The list is complete from here on. The power is worked out last, when dressAll() has done
    // its part.
    find<Heroes>()->dressAll();
    attributes.fighting = firstTeamsPower(*this);
}

void Player::enter(Sender& newClient, int now)
{
    client = nullptr; // who comes again hears of his battle by what it has brought
    // The clock jumps without a tick, so that playOut() and the features below already reckon with
    // the present time.
    clock = now;
    find<Battles>()->playOut();
    client = &newClient;
    // Every feature enters before the first one hears of the map. The tips go last, since the
    // features keep fields in them.
    for (const std::unique_ptr<Feature>& feature : features)
        feature->enter();
    enterMap(find<Cities>()->getStage());
    works.enter();
    sendTips();
}

void Player::enterMap(int stage)
{
    for (const std::unique_ptr<Feature>& feature : features)
        feature->enterMap(stage);
}

void Player::leave(const Sender& oldClient)
{
    // A new connection may have taken over before the old one closes. Without the comparison, the
    // late farewell of the old one would silence the new one.
    if (client == &oldClient)
        client = nullptr;
}

void Player::answer(const Request& request)
{
    // A request that no feature has registered gets no reply.
    if (const auto found = answers.find(request.id()); found != answers.end())
        found->second(request);
}

void Player::tick(int now)
{
    // Several calls within one second do the work once. The clock moves before works and features
    // tick, so both see the new time through now().
    if (now == clock)
        return;
    clock = now;
    works.tick();
    for (const std::unique_ptr<Feature>& feature : features)
        feature->tick();
}

void Player::sendBytes(std::string_view record)
{
    if (client)
        client->sendBytes(record);
}

// The pointer leads into `attributes`, and writing through it tells nobody; earn() is the way to
// change an amount. Types without a row, such as 14 and 18, give null, and earn() then does
// nothing.
int32_t* Player::economy(int type)
{
    static constexpr std::pair<int, int32_t S2CPlayerAttribute::*> kEconomies[] = {
        { 1, &S2CPlayerAttribute::gold },
        { 2, &S2CPlayerAttribute::coin },
        { 3, &S2CPlayerAttribute::wood },
        { 4, &S2CPlayerAttribute::stone },
        { 5, &S2CPlayerAttribute::iron },
        { 6, &S2CPlayerAttribute::merit },
        { 7, &S2CPlayerAttribute::honor },
        { 8, &S2CPlayerAttribute::guildCoin },
        { 9, &S2CPlayerAttribute::token },
        { 10, &S2CPlayerAttribute::contestScore },
        { 11, &S2CPlayerAttribute::symbol },
        { 12, &S2CPlayerAttribute::prestige },
        { 13, &S2CPlayerAttribute::exploit },
        { 15, &S2CPlayerAttribute::fortunePoints },
        { 16, &S2CPlayerAttribute::injuredSoldiers },
        { 17, &S2CPlayerAttribute::jade },
        { 19, &S2CPlayerAttribute::soldiers },
        { 20, &S2CPlayerAttribute::forage },
        { 21, &S2CPlayerAttribute::warCoin },
        { 22, &S2CPlayerAttribute::versusScore },
    };
    for (const auto& [known, amount] : kEconomies)
        if (known == type)
            return &(attributes.*amount);
    return nullptr;
}

/// The points travel only with all other attributes.
static void gainVipPoints(Player& player, int points)
{
    S2CPlayerAttribute& own = player.attributes;
    // Kept from before the points are added, so that the level is announced only when it has
    // changed.
    const int level = own.vipLevel;
    own.vipPoints += points;
    settleVipLevel(own);
    player.send(own);
    if (own.vipLevel != level) {
        player.send(S2CPlayerValue { .id = 11, .value = own.vipLevel });
        tellAttributes(player);
    }
}

void Player::earn(int economyType, int change)
{
    if (economyType == kVipPoints && change > 0)
        return gainVipPoints(*this, change);
    if (int32_t* amount = economy(economyType); amount && change != 0) {
        // The sum is made in 64 bits and then limited: 1'900'000'000 and 500'000'000 more end at
        // 2'000'000'000 instead of overflowing. Taking 80 from 50 leaves 0, and the client hears
        // of a change of -30.
        const int before = *amount;
        *amount = static_cast<int32_t>(std::clamp<int64_t>(int64_t { before } + change, 0, 2'000'000'000));
        if (amount == &attributes.fortunePoints) // they too travel only with all other attributes
            return send(attributes);
        // Spent gold adds up in `consumption`, by what was really taken and not by what was asked.
        if (amount == &attributes.gold && change < 0)
            send(S2CPlayerValue { .id = 10, .value = attributes.consumption += before - *amount });
        send(S2CEconomyChange { .economyType = economyType, .change = *amount - before, .value = *amount });
        // Only gains count here and below; spending prestige or exploits takes nothing off the
        // tallies.
        if (amount == &attributes.prestige && change > 0)
            addToCounter(kCounterPrestigeToday, change);
        if (amount == &attributes.exploit && change > 0)
            countDeed(*this, Deed::EarnExploits, change);
    }
}

/// The currency that a thing is; 0 when it is none.
static int economyOf(const AwardTriple& thing)
{
    // For type 2, every id but kForage means soldiers. For type 1, the id itself is the number of
    // the currency.
    if (thing.type == 2)
        return thing.awardId == kForage ? kForageCurrency : kSoldierCurrency;
    return thing.type == 1 ? thing.awardId : 0;
}

int Player::held(const AwardTriple& thing)
{
    if (const int32_t* amount = economy(economyOf(thing)))
        return *amount;
    // A thing that is neither a currency nor a prop counts as 0, so pay() refuses a price that
    // asks for one.
    return thing.type == prop(0).type ? find<Props>()->count(thing.awardId) : 0;
}

bool Player::pay(const Goods& price)
{
    // The first pass only checks: with 500 held, a price of 300 and again 300 of the same thing
    // fails at the second part, as 600 is more than 500. A negative count is refused, because
    // paying it would add goods.
    std::map<std::pair<int, int>, int64_t> sums; // a price may name one thing twice
    for (const AwardTriple& part : price)
        if (part.count < 0 || (sums[{ int(part.type), int(part.awardId) }] += part.count) > held(part))
            return false;
    // Nothing is taken before the whole price has been checked, so a refusal leaves the stores as
    // they were.
    for (const AwardTriple& part : price) {
        if (const int economyType = economyOf(part))
            earn(economyType, -part.count);
        else
            find<Props>()->consume(part.awardId, part.count);
    }
    return true;
}

void Player::give(AwardTriple award)
{
    // Currencies are booked here. Anything else is offered to the features in their order until
    // one takes it; countIncome() runs in either case.
    if (const int economyType = economyOf(award))
        earn(economyType, award.count);
    else
        for (const std::unique_ptr<Feature>& feature : features)
            if (feature->take(award))
                break;
    countIncome(*this, award);
}

void Player::give(const Goods& awards)
{
    for (const AwardTriple& award : awards)
        give(award);
}

void Player::reward(int requestId, int value, const Goods& awards)
{
    // The goods are booked first, so the client has the new amounts before the answer to its
    // request.
    give(awards);
    send(S2CCommonAwardResult { .requestId = requestId, .value = value, .awards = slotsOf(awards) });
}

void Player::markSeen(int kind)
{
    for (const std::unique_ptr<Feature>& feature : features)
        feature->markSeen(kind);
}

void Player::renewOwner()
{
    // To be called after the role's name has changed: features such as Points keep copies of it in
    // their records.
    works.renewOwner();
    for (const std::unique_ptr<Feature>& feature : features)
        feature->renewOwner();
}

void Player::bookPayment(const TreasureConfig& treasure)
{
    for (const std::unique_ptr<Feature>& feature : features)
        feature->bookPayment(treasure);
}

// A wrong index reads as 0 and setCounter() ignores it, so addToCounter() with one has no effect.
int Player::counter(int index) const { return index >= 0 && index < kPlayerCounters ? attributes.counters[index] : 0; }

void Player::setCounter(int index, int value)
{
    if (index < 0 || index >= kPlayerCounters)
        return;
    S2CPlayerCounters record {};
    attributes.counters[index] = value;
    // The record carries the whole array, not the one counter, so both arrays must have the same
    // layout.
    std::memcpy(record.counters, attributes.counters, sizeof(record.counters));
    send(record);
}

// --- All players ---

static constexpr int kSamplePlayerServer = 1;

Player* Players::letIn(const Request& request, Gateway& gateway, Sender& client, int now)
{
    // Before somebody is in, these four ids alone are answered; anything else yields null without
    // a reply.
    switch (request.id()) {
    case 0:
        return logIn(request, gateway, client, now);
    case 1:
        return create(request, gateway, client, now);
    case 170: // before a role is made
        client.send(kRecommendedCamp);
        return nullptr;
    case 174:
        return comeBack(request, client, now);
    default:
        return nullptr;
    }
}

Player* Players::findRole(int accountId, int serverId)
{
    for (Role& role : roles)
        if (role.accountId == accountId && role.player.getServerId() == serverId)
            return &role.player;
    return nullptr;
}

Player& Players::add(int accountId, const RoleBlock& role, int serverId, int now, bool isVeteran)
{
    // Features and works keep a reference to their player, and callers a pointer. A std::list
    // never moves its elements, so adding roles leaves them valid.
    return roles.emplace_back(accountId, role, serverId, now, isVeteran).player;
}

static RoleBlock makeRole(int number, std::string_view name, int camp, int portraitId)
{
    // The first role gets 10'000'001, far above the ids in People.cpp, so findPerson() does not
    // take a role for one of the cast. Roles are never removed, so the size of the list gives a
    // new number each time.
    RoleBlock role { .playerId = 10'000'000 + number, .camp = camp, .portraitId = portraitId };
    setField(role.name, name);
    return role;
}

Player* Players::logIn(const Request& request, Gateway& gateway, Sender& client, int now)
{
    const auto asked = request.as<RequestEnterGame>();
    const int server = gateway.getChosenServer(asked.accountId);
    // The account must have chosen this same server at the gateway; 0 counts as no choice.
    if (server == 0 || server != asked.serverId) { // not the way through the gateway
        client.send(S2CPlayerLogin { .result = 2 });
        return nullptr;
    }
    Player* player = findRole(asked.accountId, server);
    const bool isRuler = asked.accountId == gateway.getRulerAccount();
    // Two accounts find a veteran's role ready at their first login on the sample server. Others
    // must go through create().
    if (!player && (isRuler || asked.accountId == gateway.getFirstAccount()) && server == kSamplePlayerServer) {
        const RoleBlock role = makeRole(static_cast<int>(roles.size()) + 1, isRuler ? "Ruler" : "Player", 1, 1);
        player = &add(asked.accountId, role, server, now, true);
        if (isRuler) {
            givePost(*player, kRuler);
            mobilise(*player);
        }
    }
    if (!player) {
        // Result 0 says that the account has no role here, unlike the 2 above.
        client.send(S2CPlayerLogin { .result = 0 });
        return nullptr;
    }
    S2CPlayerLogin answer { .result = 1, .playerId = player->role.playerId };
    std::memcpy(answer.name, player->role.name, sizeof(answer.name));
    answer.camp = player->role.camp;
    answer.portraitId = player->role.portraitId;
    // Sent straight to the connection, which the player does not have yet, and ahead of all that
    // enter() sends.
    client.send(answer);
    gateway.noteRole(asked.accountId, server);
    player->find<Battles>()->playOut(); // on the map on which it began
    player->find<Cities>()->enterWorld(request); // only a lost line finds him where he was
    player->enter(client, now);
    return player;
}

Player* Players::create(const Request& request, Gateway& gateway, Sender& client, int now)
{
    const auto asked = request.as<RequestCreatePlayer>();
    const int server = gateway.getChosenServer(asked.accountId);
    const std::string_view name = fieldText(asked.name);
    // Names are unique within one server; the same name may exist on another.
    const bool isTaken = std::any_of(roles.begin(), roles.end(), [&](const Role& role) {
        return role.player.getServerId() == server && fieldText(role.player.role.name) == name;
    });
    // The client names the chosen figure, from 0: three men, then three women.
    static constexpr int kPortraitOfFigure[] = { 1, 3, 4, 2, 6, 8 };
    // Figure 3, the first of the women, gets portrait 2. Numbers outside 0 to 5 and camps outside
    // 1 to 8 move to the nearest end.
    S2CCreatePlayer answer { .portraitId = kPortraitOfFigure[std::clamp(asked.portraitId, 0, 5)],
        .camp = std::clamp(asked.camp, 1, 8) };
    setField(answer.name, name);
    // The 2 goes before the 1: no server chosen or a role already there, then a name that is taken
    // or empty. Only 0 goes on to make a role.
    answer.result = server == 0 || findRole(asked.accountId, server) ? 2 : isTaken || name.empty() ? 1 : 0;
    if (answer.result != 0) {
        client.send(answer);
        return nullptr;
    }
    Player& player = add(asked.accountId,
        makeRole(static_cast<int>(roles.size()) + 1, name, answer.camp, answer.portraitId), server, now, false);
    // The player has no connection yet, so these 100 gold cause no message ahead of the answer.
    if (answer.camp == kRecommendedCamp.camp)
        player.earn(kRecommendedCamp.awardEconomyType, kRecommendedCamp.awardCount);
    answer.playerId = player.role.playerId;
    client.send(answer);
    gateway.noteRole(asked.accountId, server);
    player.enter(client, now);
    return &player;
}

Player* Players::comeBack(const Request& request, Sender& client, int now)
{
    const auto found = std::find_if(roles.begin(), roles.end(), [&request](const Role& role) {
        return role.player.role.playerId == request.word(1) && role.player.getServerId() == request.word(2);
    });
    const bool isKnown = found != roles.end();
    client.sendWords(170, isKnown ? 0 : 1);
    if (!isKnown)
        return nullptr;
    // Unlike logIn() this does not call enterWorld(), so the player is on the stage where the lost
    // connection left him.
    found->player.enter(client, now);
    return &found->player;
}

} // namespace sample
