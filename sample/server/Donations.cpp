/*
 * Lets the player spend goods and limited chances to raise technologies, and open gifts that raise
 * a gift level. A donation takes one chance of its kind; both kinds come back on one clock kept in
 * kCounterTechDonationTime, which recoverChances() moves on at each tick and before the
 * technologies are sent. findLevel() joins a technology to its row of costs and effects, which
 * donate() and bonusOfTechnology() both read. A request that succeeds sends the changed list anew.
 */
#include "Game/Data/GuildTables.h"
#include "Game/Protocol/GuildRecords.h"
#include "Game/Protocol/PlayerCounters.h"
#include "Game/Runtime/TimeUtils.h"
#include "sample/server/Deeds.h"
#include "sample/server/Nation.h"
#include "sample/server/People.h"
#include "sample/server/Player.h"
#include "sample/server/Profile.h"
#include "sample/server/Tables.h"

namespace sample {

/// The technologies to which the nation's members donate, and the gifts that they get.
struct Donations : Feature {
    explicit Donations(Player& owner);
    void enter() override { player.sendWords(259, 3); }
    void tick() override { recoverChances(); }

    void sendTechnologies(const Request&);
    void donate(const Request& request);
    void recommend(const Request& request);
    void sendGifts(const Request&);
    void receiveGift(const Request& request);
    void removeGifts(const Request& request);

    const GuildTechLevelConfig* findLevel(int techId, int level) const;
    GuildTechEntry* findTechnology(int techId);
    bool hasAllChances() const;
    void recoverChances();
    void addGifts();

    // findLevel() gives out pointers into this list, so it has to stay unchanged as long as the
    // feature lives.
    const std::vector<GuildTechLevelConfig> levels = readTable<GuildTechLevelConfig>();
    int recoverySeconds = 0; // of one chance of each kind
    std::vector<GuildTechEntry> technologies;
    std::vector<GuildGiftEntry> gifts;
    int giftLevel = 2;
    int giftPoints = 340; // on the way to the next level
    int giftCount = 1200; // that the members have opened
};

static constexpr Answer<Donations> kAnswers[] = {
    { 277, &Donations::sendTechnologies },
    { 278, &Donations::donate },
    { 279, &Donations::recommend },
    { 295, &Donations::sendGifts },
    { 296, &Donations::removeGifts },
    { 297, &Donations::receiveGift },
    { 298, &Donations::receiveGift },
};
static const RegisterFeature<Donations> kRegistration(kAnswers);

static constexpr int kMostChances = 10;
static constexpr int kChances[] = { kCounterTechDonations, kCounterTechDonations + 1 }; // counters, by kind

/// The first technology is about to rise, the last at its top.
Donations::Donations(Player& owner)
    : Feature(owner)
{
    static constexpr int kRecoveryRow = 12, kTopLevel = 10;
    // At least 1, because recoverChances() divides by it.
    recoverySeconds = std::max(1, constant(kRecoveryRow));
    // Levels go round 1, 2, 3 by id: id 5 begins at level 2 with 350 points. The table must not be
    // empty, as front() and back() are used below.
    for (const GuildTechEntryConfig& row : readTable<GuildTechEntryConfig>())
        technologies.push_back({ .techId = row.id, .level = 1 + (row.id - 1) % 3, .points = 70 * row.id });
    technologies.front().points = 470;
    technologies.front().isRecommended = 1;
    technologies.back() = { .techId = technologies.back().techId, .level = kTopLevel };
    for (const int counter : kChances)
        player.attributes.counters[counter] = kMostChances;
    addGifts();
}

// --- Technologies

const GuildTechLevelConfig* Donations::findLevel(int techId, int level) const
{
    const auto found = std::ranges::find_if(
        levels, [&](const GuildTechLevelConfig& row) { return row.techType == techId && row.level == level; });
    return found == levels.end() ? nullptr : &*found;
}

GuildTechEntry* Donations::findTechnology(int techId)
{
    const auto found = std::ranges::find(technologies, techId, &GuildTechEntry::techId);
    return found == technologies.end() ? nullptr : &*found;
}

int bonusOfTechnology(const Player& player, int techId)
{
    // The list is searched here because findTechnology() is not const. A technology or a level
    // that is not found gives a bonus of 0.
    const Donations& donations = *player.find<Donations>();
    const auto found = std::ranges::find(donations.technologies, techId, &GuildTechEntry::techId);
    const GuildTechLevelConfig* level
        = found == donations.technologies.end() ? nullptr : donations.findLevel(techId, found->level);
    return level ? level->value1 : 0;
}

bool Donations::hasAllChances() const
{
    return std::ranges::all_of(kChances, [this](int counter) { return player.counter(counter) >= kMostChances; });
}

void Donations::recoverChances()
{
    const int since = player.counter(kCounterTechDonationTime);
    // With all chances full the kept time is out of date and must bring nothing.
    const int recovered = hasAllChances() ? 0 : (player.now() - since) / recoverySeconds;
    if (recovered < 1)
        return;
    for (const int counter : kChances)
        player.attributes.counters[counter] = std::min(kMostChances, player.counter(counter) + recovered);
    // Moves on by whole periods, not to now: with 600 seconds for a chance and 1500 gone by, two
    // come back and 300 seconds count towards the next.
    player.setCounter(kCounterTechDonationTime, since + recovered * recoverySeconds);
}

/// The panel asks for the list when its countdown ends, which may be before the tick that gives the chance back.
void Donations::sendTechnologies(const Request&)
{
    recoverChances();
    player.sendList(249, technologies);
}

/// The list comes before the result, at which the panel reads it.
void Donations::donate(const Request& request)
{
    static constexpr int kNoChance = 2;
    const bool isSecondKind = request.word(2) == 1;
    const int chances = kChances[isSecondKind];
    GuildTechEntry* technology = findTechnology(request.word(1));
    const GuildTechLevelConfig* level = technology ? findLevel(technology->techId, technology->level) : nullptr;
    if (player.counter(chances) < 1)
        return fail(request, kNoChance);
    // The payment is tried last, so an unknown technology or one without a next level costs
    // nothing.
    if (!level || !findLevel(technology->techId, technology->level + 1)
        || !player.pay({ isSecondKind ? money(level->consumeParam2, level->consumeCount2)
                                      : money(level->consumeParam1, level->consumeCount1) }))
        return refuse(request);
    // Asked before the chance is taken: the clock starts with the first chance missing and
    // otherwise runs on. Started at every donation, it would keep putting off the next recovery.
    if (hasAllChances())
        player.attributes.counters[kCounterTechDonationTime] = player.now();
    player.addToCounter(chances, -1);
    player.give({ money(kMerit, level->receiveMerit), money(kPrestige, level->receivePrestige) });
    technology->points += level->receivePoint;
    // What is over counts towards the next level: if the row asked 500 points and gave 50, 470
    // would become 520, and 20 would stay after the rise. level still points to the old row here.
    if (technology->points >= level->levelPoint) {
        technology->points -= level->levelPoint;
        ++technology->level;
        tellAttributes(player);
    }
    countDeed(player, Deed::GiveToNation);
    sendTechnologies(request);
    accept(request);
}

void Donations::recommend(const Request& request)
{
    static constexpr int kMostRecommended = 2;
    GuildTechEntry* technology = findTechnology(request.word(1));
    const bool recommends = request.word(2) == 1;
    // The limit of two holds for new recommendations only; taking one back is open at any count.
    // Both need an official type of at least 1.
    if (!technology || player.attributes.officialType < 1
        || (recommends && std::ranges::count(technologies, 1, &GuildTechEntry::isRecommended) >= kMostRecommended))
        return refuse(request);
    technology->isRecommended = recommends;
    sendTechnologies(request);
    accept(request);
}

// --- Gifts

/// One of each type; the last has expired.
void Donations::addGifts()
{
    static constexpr int kTypes = 5;
    static constexpr int kProps[kTypes] = { 1021, 1021, 1022, 1023, 1101 };
    // Type 1 lasts half a day, type 2 a day, type 4 two days, and type 5 ended a day ago.
    for (int type = 1; type <= kTypes; ++type) {
        gifts.push_back({ .giftId = type,
            .giftType = type,
            .value = type * 100,
            .award = prop(kProps[type - 1], type == 2 ? 3 : 1),
            .keyCount = type,
            .expiryTime = player.now() + (type == kTypes ? -kDay : type * kDay / 2) });
        setField(gifts.back().name, commonerOf(player.role.camp, type).name);
    }
}

void Donations::sendGifts(const Request&)
{
    player.sendListWith(std::array { 258, giftLevel, giftPoints, giftCount, 0 }, gifts);
}

void Donations::receiveGift(const Request& request)
{
    static constexpr int kPointsOfGiftLevel = 1000;
    Goods received;
    // Request 298 takes all that are open, 297 the one with the given id. Received and expired
    // ones are passed over either way.
    for (GuildGiftEntry& gift : gifts)
        if (!gift.isReceived && gift.expiryTime >= player.now()
            && (request.id() == 298 || gift.giftId == request.word(1))) {
            gift.isReceived = 1;
            received.push_back(gift.award);
            ++giftCount;
            giftPoints += gift.value;
        }
    // With all four open gifts taken at the start, 340 points and 1000 more make 1340: the level
    // rises from 2 to 3 and 340 stay.
    giftLevel += giftPoints / kPointsOfGiftLevel;
    giftPoints %= kPointsOfGiftLevel;
    if (received.empty())
        return refuseAward(request);
    player.reward(297, request.word(1), received);
    sendGifts(request);
}

void Donations::removeGifts(const Request& request)
{
    const bool isAll = request.word(1) == 1;
    // Clearing all keeps the gifts that can still be received; removing one by its id does not ask
    // about its state.
    std::erase_if(gifts, [&](const GuildGiftEntry& gift) {
        return isAll ? gift.isReceived || gift.expiryTime <= player.now() : gift.giftId == request.word(2);
    });
    sendGifts(request);
}

} // namespace sample
