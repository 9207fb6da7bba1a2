/*
 * Decides what the nation screens may offer: what a tap on a post does, which camps, seats and
 * strategy targets are listed and in what order, and how far technologies and locks have run. The
 * functions read the shared tables and the config rows at each call and keep nothing in between,
 * so an answer is as fresh as those tables. The tap functions only name a deed, which the caller
 * carries out. requireVoice is the one that speaks to the player itself, by a warning.
 */
#include "Game/Ui/NationPanel/NationRules.h"

#include "Game/Data/CountryWarTables.h"
#include "Game/Data/Figure.h"
#include "Game/Data/GuildTables.h"
#include "Game/Ui/NationPanel/NationWords.h"
#include "Game/World/RoadFounder.h"

#include <set>

// --- Posts

static const OfficialEntry* firstOfType(const std::vector<OfficialEntry*>& posts, int officialType)
{
    // The list's own order decides between several posts of one type; no match gives null, which
    // callers have to expect.
    const auto found = std::ranges::find(posts, officialType, &OfficialEntry::officialType);
    return found == posts.end() ? nullptr : *found;
}

const OfficialEntry* findThrone(int camp)
{
    std::vector<OfficialEntry*> posts;
    nations().getCentralOfficialEntryByCamp(camp, posts);
    return firstOfType(posts, kRuler);
}

const OfficialEntry* findCaptainPost(int cityId)
{
    std::vector<OfficialEntry*> posts;
    nations().getOfficialEntryByCityId(cityId, posts);
    return firstOfType(posts, kGovernor);
}

std::string postPicture(int officialType, int camp)
{
    const auto* type = findConfig<OfficialTypeConfig>(officialType);
    const NationEntry* realm = nations().getNationEntryByCamp(camp);
    if (!type)
        return {};
    // The ruler's icon "x" at nation level 3 gives nation/x3.png. Without a nation entry it falls
    // back to nation/x.png, the form that the other posts use.
    return officialType == kRuler && realm ? formatted("nation/%s%d.png", type->icon, realm->level)
                                           : formatted("nation/%s.png", type->icon);
}

static constexpr SeatTap tip(int textId) { return { SeatTap::kTip, textId }; }
static constexpr SeatTap kOtherCamp = tip(927);

/// A post that goes to the stronger.
static SeatTap tapOnContested(const OfficialEntry& post)
{
    // A playerId of 0 or less marks a vacant post, which is applied for; a taken one has to be
    // fought for.
    return { post.playerId > 0 ? SeatTap::kChallenge : SeatTap::kApply };
}

/// A post that the higher officials give and take.
static SeatTap tapOnGranted(const OfficialEntry& post)
{
    static constexpr SeatTap kTooLow = tip(1522);
    const int own = nation::own().officialType;
    // Strictly higher: an official of the same type as the holder gets the tip and can't dismiss
    // him.
    if (post.playerId > 0)
        return own > post.officialType ? SeatTap { SeatTap::kDismiss } : kTooLow;
    if (own != kRuler)
        return { SeatTap::kApply };
    // Only the ruler gets this far, with a vacant post before him. He fills those below his own
    // type.
    return { post.officialType < kRuler ? SeatTap::kAppoint : SeatTap::kNeedsHigherPost };
}

SeatTap tapOnCentralSeat(const OfficialEntry* post)
{
    static constexpr SeatTap kRulerStays = tip(1125), kThroneIsNotGiven = tip(1126);
    if (!post)
        return {};
    // The order of the checks matters. Another camp's seat is ruled out first, and the player's
    // own seat comes before the question of contested or granted, or a tap on it would offer to
    // challenge or dismiss himself.
    if (post->camp != nation::ownCamp())
        return kOtherCamp;
    if (!nation::ownNation())
        return {};
    if (war::isPlayer(post->playerId))
        return post->officialType == kRuler ? kRulerStays : SeatTap { SeatTap::kResign };
    // Both ways to the throne end in a tip, so tapOnContested and tapOnGranted don't get the
    // ruler's post from here.
    if (post->officialType == kRuler)
        return kThroneIsNotGiven;
    return post->officialType == kGeneral ? tapOnContested(*post) : tapOnGranted(*post);
}

SeatTap tapOnCitySeat(const OfficialEntry* post)
{
    static constexpr SeatTap kNotOurCity = tip(1023), kNotForTheRuler = tip(1540);
    if (!post)
        return kNotOurCity;
    // The city's home area counts here, not who holds it now. A city without a config row gets the
    // same tip as a foreign one.
    if (const auto* city = findConfig<CityConfig>(post->cityId); !city || city->area != nation::ownCamp())
        return kOtherCamp;
    if (war::isPlayer(post->playerId))
        return { SeatTap::kResign };
    // Types from 1 up to kGovernor are contested; those outside that range are granted by
    // officials.
    if (post->officialType < 1 || post->officialType > kGovernor)
        return tapOnGranted(*post);
    return nation::own().officialType == kRuler ? kNotForTheRuler : tapOnContested(*post);
}

static bool requireVoice(int noPostText, int lowRankFormat)
{
    static constexpr int kLeastRankValue = 21;
    if (nation::own().officialType < 1) {
        showMessageWarn(noPostText);
        return false;
    }
    // The least rank comes from a client value and is compared with the player's peerage as a
    // number; being equal is enough.
    const int least = Figure::getInstance()->getClientInitValue(kLeastRankValue);
    if (nation::own().peerage >= least)
        return true;
    // Without a row for that rank there is no name to show, so the refusal is silent.
    if (const auto* rank = findConfig<PeerageConfig>(least))
        showMessageWarnFormat(lowRankFormat, least, rank->name);
    return false;
}

bool requireVoiceOnBoard() { return requireVoice(1366, 539); }
bool requireVoiceByMail() { return requireVoice(1367, 540); }

// --- Countries and cantons

std::vector<int> rankOtherCamps()
{
    // Sorted in falling order as whole tuples: level first, then cantons, then the camp's number.
    // (3, 2, 5) comes before (3, 1, 7), and of two equals the higher camp number leads. An open
    // camp without a nation entry counts as level 0.
    std::vector<std::tuple<int, int, int>> standings; // level, cantons, camp
    for (int camp = 1; const int isOpen : user().zoneFlags) {
        const NationEntry* realm = nations().getNationEntryByCamp(camp);
        if (isOpen > 0 && camp != nation::ownCamp())
            standings.emplace_back(realm ? realm->level : 0, nations().getCantonCount(camp), camp);
        // Counted for closed camps and the player's own too, since the position in zoneFlags is
        // the camp's number less 1: flags 1, 0, 1 open camps 1 and 3.
        ++camp;
    }
    std::ranges::sort(standings, std::greater {});
    std::vector<int> camps(standings.size());
    std::ranges::transform(standings, camps.begin(), [](const auto& standing) { return std::get<2>(standing); });
    return camps;
}

std::vector<int> cantonSeatsOf(int camp)
{
    std::vector<int> seats;
    for (const CountryCity& city : countryWar().cities) {
        const auto* row = city.cityKind == kCantonCity ? findConfig<CityConfig>(city.cityId) : nullptr;
        if (row && row->area == camp)
            seats.push_back(city.cityId);
    }
    // Each id collected above has a config row, which is why the key reads it without a check.
    // Seats of one city type follow their ids.
    sortBy(seats, [](int id) { return std::tuple(findConfig<CityConfig>(id)->cityType, id); });
    return seats;
}

bool hasDoubleEvolution(int cityId)
{
    const auto isOwnCanton = [](int seatId) {
        const CountryCity* seat = countryWar().getCountryCityByCityId(seatId);
        return seat && seat->isCanton > 0 && seat->holderCamp == player().getCountryWarSide();
    };
    const auto* row = findConfig<CityConfig>(cityId);
    const CountryCity* city = countryWar().getCountryCityByCityId(cityId);
    if (!row || !city)
        return false;
    // A capital or canton city answers for itself. A small city goes by the seat that its row
    // names in belong, and must be held by the player's side as well.
    if (row->cityType == kCapitalCity || row->cityType == kCantonCity)
        return isOwnCanton(cityId);
    return row->cityType == kSmallCity && isOwnCanton(row->belong) && city->holderCamp == player().getStageCampSide();
}

// --- Technologies

TechStanding techStandingOf(int sumOfLevels)
{
    TechStanding top;
    // Pays for the levels one after another, so the order of the rows matters. With costs 10, 20
    // and 30 a sum of 35 leaves 25, then 5, which is short of 30: the third row's id is returned
    // with 5 of 30. A sum of 60 pays for all three and returns the last id with 0 of 0.
    for (const GuildTechMainConfig* row : allConfigs<GuildTechMainConfig>()) {
        if (sumOfLevels < row->consume)
            return { row->id, sumOfLevels, row->consume };
        sumOfLevels -= row->consume;
        top.level = row->id;
    }
    return top;
}

// --- Strategy

int getCityAttackWeight(int cityId)
{
    std::vector<City*> neighbours;
    RoadFounder::findLinkCitys(cityId, nation::ownCamp(), neighbours);
    // The bool becomes 1 or 0, the weight by which strategyCandidates orders cities of one type.
    return !neighbours.empty();
}

int getCityDefenceWeight(int cityId)
{
    std::vector<City*> neighbours;
    RoadFounder::findLinkOtherCampCitys(cityId, nation::ownCamp(), neighbours);
    return !neighbours.empty();
}

// An id divided by this gives the region, and the remainder the place in it: 305 is number 5 of
// region 3.
static constexpr int kIdsOfRegion = 100; // the first is the camp's practice city

static bool canBeTarget(const CountryCity& city, int strategyType)
{
    const bool isOwn = city.holderCamp == nation::ownCamp();
    // Defence aims at the camp's own cities, the other types at those of another camp. A city with
    // holder 0 suits neither attack nor defence, as own camps differ from 0.
    const bool fits = strategyType == kDefenceStrategy ? isOwn : !isOwn && city.holderCamp != 0;
    // A city already aimed at by the same type is left out, so one type can't take it twice; under
    // another type it stays available.
    return fits && city.cityId % kIdsOfRegion != 0
        && std::ranges::none_of(guild().strategy.units,
            [&](const StrategyUnit& unit) { return unit.strategyType == strategyType && unit.cityId == city.cityId; });
}

std::vector<int> strategyCandidates(int strategyType)
{
    const auto weightOf = strategyType == kDefenceStrategy ? getCityDefenceWeight : getCityAttackWeight;
    // The set sorts while it fills: false comes before true, so the home region leads, and the
    // negated weight puts 1 ahead of 0. (false, 2, -1, 305) precedes (false, 2, 0, 302). The id at
    // the end keeps cities with equal keys apart; without it the set would drop them.
    std::set<std::tuple<bool, int, int, int>> ordered; // abroad, city type, less the weight, id
    for (const CountryCity& city : countryWar().cities) {
        const auto* row = findConfig<CityConfig>(city.cityId);
        if (row && canBeTarget(city, strategyType))
            ordered.emplace(row->id / kIdsOfRegion != nation::ownCamp(), row->cityType, -weightOf(row->id), row->id);
    }
    std::vector<int> ids(ordered.size());
    std::ranges::transform(ordered, ids.begin(), [](const auto& keys) { return std::get<3>(keys); });
    return ids;
}

std::string strategyBonusText(int strategyType)
{
    static constexpr int kBonusFormat = 589;
    const auto* type = findConfig<StrategyTypeConfig>(strategyType);
    // A multiplier of 1 or less changes nothing, so it counts as no bonus.
    return type && type->awardPlus > 1 ? formatText(kBonusFormat, type->awardPlus) : "";
}

int cancelLockLeft(int slot)
{
    static constexpr int kShortLockValue = 67, kLockValue = 68;
    // The slot must be an index within units; it isn't checked here.
    const StrategyUnit& unit = guild().strategy.units[slot];
    // An official of at least the type stored with the target waits by the first value, others by
    // the second.
    const bool isPeer = nation::own().officialType >= unit.officialType;
    const int64_t lock = Figure::getInstance()->getInitValue(isPeer ? kShortLockValue : kLockValue);
    // With a lock of 600, set at 1000, the time 1300 leaves 300 seconds; at 1700 the sum is -100
    // and the clamp makes it 0. The sum is in 64 bits, so that it can't overflow before the clamp.
    return static_cast<int>(std::clamp<int64_t>(lock + unit.time - serverNow(), 0, INT32_MAX));
}
