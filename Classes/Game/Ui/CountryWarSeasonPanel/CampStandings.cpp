/*
 * Gathers the eight camps' figures from the last situation response and from the canton count of
 * countryWar, and sorts them for display. The sorting functions work on their own copy, so the
 * caller's list keeps the order of the camps.
 */
#include "Game/Ui/CountryWarSeasonPanel/CampStandings.h"

#include "Game/Data/AttributeUtils.h"
#include "Game/Framework/User.h"
#include "Game/Protocol/CountryWarProcessor.h"
#include "Game/Protocol/PlayerProcessor.h"
#include "Game/Protocol/RankingRecords.h"
#include "Game/Runtime/SortBy.h"

CampStandings listCampStandings()
{
    const S2CCountrySituationResponse& situation = player().countrySituation;
    CampStandings camps;
    for (int index = 0; index < kCountries; ++index)
        camps[index] = { .index = index,
            .captures = situation.captures[index],
            .cantons = countryWar().calculateCampCanton(index + 1),
            .nationLevel = situation.nationLevels[index],
            .evolution = situation.evolutions[index] };
    return camps;
}

CampStandings inSituationOrder(CampStandings camps)
{
    // Tuples compare from the left, so later values only break ties: evolution 3 at level 1 comes
    // before evolution 2 at level 9.
    sortBy(camps, [](const CampSituationInfo& camp) {
        return descending(std::tuple(camp.evolution, camp.nationLevel, camp.cantons, camp.captures));
    });
    return camps;
}

CampStandings inCupOrder(CampStandings camps)
{
    sortBy(camps, [](const CampSituationInfo& camp) {
        return descending(std::tuple(camp.nationLevel, camp.cantons, camp.captures, camp.evolution));
    });
    return camps;
}

CupTimes findCupTimes()
{
    CupTimes times;
    AttributeUtils::calculateCountryCupTime(times.startText, times.endText, times.start, times.end);
    return times;
}

int secondsUntil(int time)
{
    const int now = serverNow();
    // At 100, a time of 130 gives 30, and a time of 90 gives 0.
    return time > now ? time - now : 0;
}
