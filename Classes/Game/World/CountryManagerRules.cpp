// What the state of the country war and the time of day allow.

#include "Game/Data/Columns.h"
#include "Game/Data/Figure.h"
#include "Game/Data/SharedTexts.h"
#include "Game/Framework/MessageTips.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/BonusRecords.h"
#include "Game/Protocol/ConvoyProcessor.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Runtime/TimeUtils.h"
#include "Game/World/CountryManager.h"

namespace {

// Both ends are included, so the result depends on the numeric order of WarState: a state inserted
// between two others falls into the ranges that span it.
bool isStateIn(WarState first, WarState last)
{
    const int state = player().getCountryWarState();
    return state >= first && state <= last;
}

/// Between the wars the player still acts at home.
bool canActAt(int cityId)
{
    // In the battle state every city passes; otherwise the answer depends on the city given.
    return countryWar().isCountryWarInBattleState() || countryWar().isCountryStateCityOperable(cityId);
}

bool requireFreeTeam(int busyTeams, int limitAttribute, int refusalFormat, bool warn = true)
{
    const int limit = truncate(player().getTotalAttribute(limitAttribute));
    // The limit itself is already full: with a limit of 3, two busy teams pass and three are
    // refused. `warn` affects only the message, never the result.
    if (busyTeams >= limit && warn)
        showMessageWarnFormat(refusalFormat, limit);
    return busyTeams < limit;
}

bool requireGathering(int refusalText, bool warn)
{
    static constexpr int kGatherLimitFormat = 358;
    // The team limit is checked first, and && stops there on a refusal, so the player gets one
    // message rather than two.
    return requireFreeTeam(countryWar().ownGatherings.getCount(), kTotalGatherLimit, kGatherLimitFormat, warn)
        && require(isStateIn(kWarTruce, kWarBalance), refusalText, warn);
}

} // namespace

bool CountryManager::isCountryWarInBattleState() const { return countryWar().isCountryWarInBattleState(); }

bool CountryManager::isInTruceBanlanceState() const
{
    // Two checks of a single state instead of one range, so a state lying between truce and
    // balance does not count here, though it does for gathering. On the versus map the answer is
    // always no.
    return !isOnVersusMap() && (isStateIn(kWarTruce, kWarTruce) || isStateIn(kWarBalance, kWarBalance));
}

bool CountryManager::isCountryWarStateResTranferable(int cityId) const { return require(canActAt(cityId), 422); }

bool CountryManager::isCountryWarStateResTranferAttackable() const
{
    return require(isStateIn(kWarSecondBattle, kWarLastBattle), 423);
}

bool CountryManager::isCountryWarStateCityAttackable(int cityId) const { return require(canActAt(cityId), 424); }

bool CountryManager::isCountryWarStateDevelopRobable() const
{
    return require(isStateIn(kWarSecondBattle, kWarLastBattle), 427);
}

bool CountryManager::isCountryWarStateDemageRobable() const
{
    return require(isStateIn(kWarFirstBattle, kWarLastBattle), 1099);
}

bool CountryManager::isCountryWarStateGatherable(bool warn) const { return requireGathering(428, warn); }

// Shares the gathering limit and the span of states with isCountryWarStateGatherable; only the
// refusal text differs, and it always warns.
bool CountryManager::isCountryWarStateGatherAttackable() const { return requireGathering(429, true); }

bool CountryManager::isCountryWarStateBanditAttackable() const
{
    return require(isStateIn(kWarTruce, kWarBalance), 439);
}

bool CountryManager::isCountryWarStateDefenseable(int cityId) const
{
    // A full set of defence teams is reported before the city is looked at.
    return requireFreeTeam(countryWar().ownDefences.getCount(), kTotalDefendLimit, kDefenceLimitFormat)
        && require(canActAt(cityId), 430);
}

bool CountryManager::isCountryWarStateQuarterable(bool warn, int cityId) const
{
    return require(canActAt(cityId), 1457, warn);
}

bool CountryManager::isCountryWarStateHeroMoveable(int cityId) const { return require(canActAt(cityId), 431); }

bool CountryManager::isCountryWarStateConvoyable() const
{
    static constexpr int kUnderWayText = 1156, kWrongTimeText = 1112;
    // A convoyId below 1 means that no convoy of the player's is under way. That is tested before
    // the hour, so its message takes precedence.
    return require(convoys().ownConvoy.convoyId < 1, kUnderWayText) && require(isInConvoyTime(), kWrongTimeText);
}

bool CountryManager::isCountryWarStateCapitalChangable() const
{
    return require(isStateIn(kWarFirstBattle, kWarLastBattle), 1158);
}

bool CountryManager::isInConvoyTime() const
{
    static constexpr int64_t kHour = 3600, kGameZone = 8 * kHour;
    static constexpr int kFirstWindow = 24, kSecondWindow = 26; // constants of the game: the hours from and to
    // Shifts the server's clock by eight hours before taking the time of day: 72000 becomes
    // 100800, and modulo 86400 that is 14400, or 04:00.
    const int64_t second = (serverNow() + kGameZone) % (24 * kHour);
    const auto isIn = [second, &figure = *Figure::getInstance()](int window) {
        // Each window takes two neighbouring constants, 24 and 25 or 26 and 27. The start is
        // included and the end is not: from 12 to 14 covers seconds 43200 to 50399. A window
        // across midnight would never match, so the first hour must be the smaller.
        return second >= figure.getInitValue(window) * kHour && second < figure.getInitValue(window + 1) * kHour;
    };
    return isIn(kFirstWindow) || isIn(kSecondWindow);
}

bool CountryManager::isInBarbarianTime() const
{
    static constexpr int kComeAfter = 8, kGoBefore = 9; // constants of the client
    const int second = TimeUtils::calcDayElapseTime();
    const Figure& figure = *Figure::getInstance();
    // Both limits are excluded, and they are compared with the seconds directly, without the hour
    // factor used for convoys.
    return second > figure.getClientInitValue(kComeAfter) && second < figure.getClientInitValue(kGoBefore);
}
