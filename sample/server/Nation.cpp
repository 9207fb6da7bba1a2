/*
 * Holds, for each player, a state of all countries (level, development, announcement, strategy
 * slots) and one store, and answers requests from it. The player's camp picks the country anew at
 * each call through ownIndex(), so nothing has to be moved when the camp changes. Handlers check
 * before they change anything, and accept() comes last, once the change is made. The free
 * functions reach the same state through the player's Nation feature, for code that needs the
 * bonus, the reward factor or a new strategy.
 */
#include "sample/server/Nation.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Data/NationTables.h"
#include "Game/Data/PropNumbers.h"
#include "Game/Protocol/GuildRecords.h"
#include "Game/Protocol/NationRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "engine/base/Utf8.h"
#include "sample/server/Cities.h"
#include "sample/server/Dots.h"
#include "sample/server/Marches.h"
#include "sample/server/Player.h"
#include "sample/server/Profile.h"
#include "sample/server/Tables.h"

namespace sample {

/// The player's nation: its level, cantons, announcement, log, store and strategy.
struct Nation : Feature {
    explicit Nation(Player& owner);
    void enter() override;
    void enterMap(int) override { tellStrategy(); }
    void renewOwner() override;

    void raise(const Request& request);
    void setCanton(const Request& request);
    void announce(const Request& request);
    void sendLog(const Request&);
    void sendStore(const Request&) { player.sendList(316, goods); }
    void buy(const Request& request);
    void sendStrategy(const Request&)
    {
        player.find<Cities>()->watch(); // the map's screen asks for it, once it is there
        tellStrategy();
    }
    void publishStrategy(const Request& request);
    void cancelStrategy(const Request& request);
    void sendSoldierLine(const Request& request);

    // A camp outside 1 to kCountries is pulled to the nearest country, so the index always fits
    // the arrays: camp 0 reads entry 0.
    int ownIndex() const { return std::clamp(player.role.camp, 1, kCountries) - 1; }
    NationEntry& own() { return nations.nations[ownIndex()]; }
    S2CStrategyUnitsResponse& strategy() { return strategies[ownIndex()]; }
    // Every level in use needs a row in the table, since the result is dereferenced at once.
    // raise() keeps to this by refusing when the next level has no row.
    const NationLevelConfig& ownLevel() { return *findRow(levels, own().level); }
    int countCantons() const;
    void tell();
    void tellStrategy();
    void order(int camp, int slot, int strategyType, int cityId);
    void countGoods()
    {
        // Counts the goods still unsold, so it has to run again after each sale.
        setDot(player, &S2CContentTips::nationStore, std::ranges::count(goods, 0, &NationGoods::isSold));
    }

    const std::vector<NationLevelConfig> levels = readTable<NationLevelConfig>();
    S2CNationEntries nations {};
    std::string announcements[kCountries] = { "The crown thanks all who fight." };
    std::vector<NationGoods> goods;
    S2CStrategyUnitsResponse strategies[kCountries] {};
};

static constexpr Answer<Nation> kAnswers[] = {
    { 115, &Nation::sendStrategy },
    { 116, &Nation::publishStrategy },
    { 117, &Nation::cancelStrategy },
    { 299, &Nation::raise },
    { 300, &Nation::setCanton },
    { 301, &Nation::setCanton },
    { 308, &Nation::announce },
    { 365, &Nation::sendLog },
    { 371, &Nation::sendStore },
    { 372, &Nation::buy },
    { 373, &Nation::ignore }, // the scores: the client reads nothing of their record (318)
    { 441, &Nation::sendSoldierLine },
};
static const RegisterFeature<Nation> kRegistration(kAnswers);

Nation::Nation(Player& owner)
    : Feature(owner)
{
    // The levels count as reached two days ago, so a conditionTime of up to 172,800 seconds is
    // already met at the start.
    static constexpr int kTwoDays = 2 * 86'400;
    static constexpr struct {
        AwardTriple award;
        int full, lowest, now; // prices
    } kOffers[] = { { prop(1021), 100, 50, 100 }, { prop(1022), 300, 150, 240 }, { prop(1023), 400, 200, 200 },
        { prop(1101), 200, 100, 160 }, { coin(50'000), 120, 60, 120 }, { forage(20'000), 160, 80, 80 },
        { gold(100), 500, 250, 450 } };
    for (int camp = 1; camp <= kCountries; ++camp) {
        // A country of camp 2 at level 3 starts with 3 * 1150 + 2 * 50 = 3550 development.
        const int level = kFirstStandings[camp - 1].level;
        nations.nations[camp - 1] = { camp, 1150 * level + 50 * camp, level, player.now() - kTwoDays };
    }
    // The id is the size before the insertion plus one, which numbers the seven offers 1 to 7.
    for (const auto& offer : kOffers)
        goods.push_back({ .goodsId = static_cast<int>(goods.size()) + 1,
            .award = offer.award,
            .listPrice = offer.full,
            .lowestPrice = offer.lowest,
            .price = offer.now });
    // Only the first slot of each country gets a target here.
    for (int camp = 1; camp <= kCountries; ++camp)
        order(camp, 0, 0, Land::get().getFront(camp).enemyCity);
}

// Camps count from 1, slots from 0. The whole slot is replaced and nothing is sent, so a caller
// that wants the client to know must send the strategy itself.
void Nation::order(int camp, int slot, int strategyType, int cityId)
{
    StrategyUnit& unit = strategies[camp - 1].units[slot];
    unit = { .strategyType = strategyType, .cityId = cityId, .time = player.now(), .officialType = kGeneral };
    // renewOwner() recognises these slots by this very name; both places must use the same
    // commoner.
    setField(unit.publisherName, commonerOf(camp, 1).name); // he is a general in every country
}

/// It names cities of the world.
void Nation::tellStrategy()
{
    player.send(player.find<Cities>()->getStage() == kVersusMap ? S2CStrategyUnitsResponse {} : strategy());
}

void setStrategy(Player& player, int slot, int strategyType, int cityId)
{
    Nation& nation = *player.find<Nation>();
    nation.order(player.role.camp, slot, strategyType, cityId);
    player.send(nation.strategy());
}

// With isOwn an attack on the city becomes a defence (type 0 to 1), without it the reverse. A slot
// of type 2, or one that already fits, stays as it is and sends nothing.
void turnStrategy(Player& player, int cityId, bool isOwn)
{
    enum { kAttack, kDefend };
    Nation& nation = *player.find<Nation>();
    for (StrategyUnit& unit : nation.strategy().units)
        if (unit.cityId == cityId && unit.strategyType == (isOwn ? kAttack : kDefend)) {
            unit.strategyType = isOwn ? kDefend : kAttack;
            player.send(nation.strategy());
        }
}

float rewardFactorOf(const Player& player, int cityId)
{
    // Read once and shared by all players.
    static const std::vector<StrategyTypeConfig> kTypes = readTable<StrategyTypeConfig>();
    // The first slot that names the city and has a known type decides; later slots for the same
    // city are not added to it. A city that no slot names gets the neutral factor 1.
    for (const StrategyUnit& unit : player.find<Nation>()->strategy().units)
        if (const auto* type = unit.cityId == cityId ? findRow(kTypes, unit.strategyType) : nullptr)
            return type->awardPlus;
    return 1;
}

void Nation::enter()
{
    player.send(nations);
    tell();
    countGoods();
}

/// Nobody else buys in the store, and of his country's calls those are his that no general has published.
void Nation::renewOwner()
{
    for (NationGoods& offer : goods)
        if (offer.isSold)
            std::ranges::copy(player.role.name, offer.buyer);
    // Slots come either from order(), under the commoner's name, or from publishStrategy(), under
    // the player's. Any other name than the commoner's is therefore the player's former one. Empty
    // slots have no city and are passed over.
    for (StrategyUnit& unit : strategy().units)
        if (unit.cityId > 0 && engine::fieldText(unit.publisherName) != commonerOf(player.role.camp, 1).name)
            std::ranges::copy(player.role.name, unit.publisherName);
    tellStrategy();
}

void Nation::tell()
{
    S2CNation record { .nation = own() };
    setField(record.announcement, announcements[ownIndex()]);
    player.send(record);
}

int bonusOfNation(const Player& player) { return player.find<Nation>()->ownLevel().attribute; }

void tellNation(Player& player)
{
    player.find<Nation>()->tell();
    player.find<Nation>()->tellStrategy();
}

int Nation::countCantons() const
{
    const Cities& cities = *player.find<Cities>();
    // The holder is compared as well as the mark, so a canton held by another country does not
    // count. Cities that findCity() does not know are left out.
    return static_cast<int>(std::ranges::count_if(Land::get().cities, [&](const CityConfig& row) {
        const CountryCity* city = cities.findCity(row.id);
        return city && city->isCanton && city->holderCamp == player.role.camp;
    }));
}

/// The nation comes before the result, whose tip names the level.
void Nation::raise(const Request& request)
{
    // The conditions stand in the row of the present level, not of the one to be reached.
    const NationLevelConfig& level = ownLevel();
    if (player.attributes.officialType < kChancellor || !findRow(levels, own().level + 1)
        || countCantons() < level.conditionCanton || own().development < level.conditionEvolution
        || player.now() - own().levelTime < level.conditionTime)
        return refuse(request);
    ++own().level;
    // The waiting time for the next level starts anew.
    own().levelTime = player.now();
    tell();
    // bonusOfNation() reads the row of the new level from here on, so the attributes are sent
    // again.
    tellAttributes(player);
    accept(request);
}

/// Giving one up costs a tenth of the development.
void Nation::setCanton(const Request& request)
{
    // Requests 300 and 301 share this handler: the first opens a canton, the second gives it up.
    const bool opens = request.id() == 300;
    Cities& cities = *player.find<Cities>();
    const CountryCity* city = cities.findCity(request.word(1));
    // A request for the state that the city already has is refused too. The limit of cantons is
    // checked only for opening, so that one can be given up at any count.
    if (!city || city->holderCamp != player.role.camp || (city->isCanton == 1) == opens
        || (city->cityKind != kCantonCity && city->cityKind != kCapitalCity)
        || player.attributes.officialType < kGeneral || (opens && countCantons() >= ownLevel().canton))
        return refuse(request);
    cities.change(city->cityId, [opens](CountryCity& changed) { changed.isCanton = opens; });
    player.sendWords(324, 0, city->cityId, opens, 0);
    // Whole numbers: 3550 loses 355 and keeps 3195, while anything below 10 loses nothing.
    if (!opens)
        own().development -= own().development / 10;
    tell();
    accept(request);
}

void Nation::announce(const Request& request)
{
    // Without an office the request is dropped with no answer; otherwise the new record is the
    // answer.
    if (player.attributes.officialType < 1)
        return;
    announcements[ownIndex()] = engine::fieldText(request.as<RequestNationAnnounce>().announcement);
    tell();
}

void Nation::sendLog(const Request&)
{
    static constexpr int kLines = 30;
    static constexpr const char* kDeeds[] = { "was made a general", "took a city from the enemy", "laid down his post",
        "gave to the nation's technologies", "came over from another country", "set a new target",
        "held the border for three days" };
    std::vector<NationLogEntry> log;
    for (int i = 0; i < kLines; ++i) {
        log.push_back({ .first = (kLines - i + 3) / 4 }); // the year
        setField(log.back().second, commonerOf(player.role.camp, i).name);
        setField(log.back().third, kDeeds[i % std::ssize(kDeeds)]);
    }
    player.sendList(310, log);
}

void Nation::buy(const Request& request)
{
    static constexpr int kPriceOfPoint = 4;
    const auto offer = std::ranges::find(goods, request.word(1), &NationGoods::goodsId);
    // pay() stands last in the condition, so an unknown or sold offer costs nothing.
    if (offer == goods.end() || offer->isSold || !player.pay({ money(kJade, offer->price) }))
        return player.sendListWith(std::array { 19, request.id(), 1, 0, 0, 0 }, Goods {});
    offer->isSold = 1;
    // Copies the full length of the buyer field, so the role's name must be at least as long;
    // renewOwner() copies the other way round, by the length of the name. The two must stay equal
    // in size.
    std::memcpy(offer->buyer, player.role.name, sizeof(offer->buyer));
    countGoods();
    // The division drops the remainder: a price of 450 brings 112 points.
    player.addToCounter(kCounterStorePoints, offer->price / kPriceOfPoint);
    player.give(offer->award);
    player.sendListWith(std::array { 19, request.id(), 0, 0, 0, 0 }, std::array { offer->award });
    sendStore(request);
}

void Nation::publishStrategy(const Request& request)
{
    const int slot = request.word(1);
    // Here the slot counts from 0, and one out of range is refused, not clamped.
    if (slot < 0 || slot >= std::ssize(strategy().units) || player.attributes.officialType < 1)
        return refuse(request);
    StrategyUnit& unit = strategy().units[slot];
    unit = { .strategyType = std::clamp(request.word(2), 0, 2),
        .cityId = request.word(3),
        .time = player.now(),
        .officialType = player.attributes.officialType,
        .officialCityId = player.attributes.officialCityId };
    std::memcpy(unit.publisherName, player.role.name, sizeof(unit.publisherName));
    player.send(strategy());
    accept(request);
}

void Nation::cancelStrategy(const Request& request)
{
    strategy().units[std::clamp(request.word(1), 0, 2)] = {};
    player.send(strategy());
    accept(request);
}

/// To one of the strategy's targets, thin, firm or deep.
void Nation::sendSoldierLine(const Request& request)
{
    static constexpr int kRowOfThinLine = 102;
    // This request counts the slots from 1, unlike publishStrategy().
    const int cityId = strategy().units[std::clamp(request.word(1), 1, 3) - 1].cityId;
    const int kind = std::clamp(request.word(2), 1, 3);
    // The target is checked before paying, so an empty slot costs no banners. The price comes from
    // constant row 102, 103 or 104 for kind 1, 2 or 3.
    if (cityId < 1 || !player.pay({ prop(kBanner, constant(kRowOfThinLine + kind - 1)) }))
        return refuse(request);
    // The kind, 1 to 3, also serves as the count of soldiers.
    player.find<Marches>()->sendSoldiers(cityId, kind);
    accept(request);
}

} // namespace sample
