/*
 * Answers questions about the award tables and formats countdowns, without state of its own. A
 * ranking row stores only its last place, so ranges come from walking the table in its order, and
 * that order matters.
 */
#include "Game/Ui/CountryWarAwardPanel/WarAwardRules.h"

#include "Game/Data/ConfigManager.h"
#include "Game/Data/NationScoreTables.h"
#include "Game/Data/WorldMapTables.h"
#include "Game/Runtime/GameText.h"
#include "Game/Runtime/SortBy.h"
#include "Game/Runtime/TimeUtils.h"

static constexpr int kDaysFormat = 2, kHoursFormat = 3, kMinutesFormat = 4, kSecondsFormat = 5;

std::string RankRange::label() const
{
    return isSinglePlace() ? std::to_string(last) : formatted("%d--%d", first, last);
}

int countRankRanges()
{
    int count = 0;
    for (const NationScoreAwardConfig* row : allConfigs<NationScoreAwardConfig>())
        count += row->awardStyle == kRankingAwards;
    return count;
}

std::optional<RankRange> findRankRange(int index)
{
    // Index 0 is the row with id 20, index 3 the one with id 23.
    static constexpr int kIdOfFirstPlace = 20;
    int rowsLeft = allConfigs<NationScoreAwardConfig>().size(), first = 1;
    for (const NationScoreAwardConfig* row : allConfigs<NationScoreAwardConfig>()) {
        --rowsLeft;
        if (row->awardStyle == kRankingAwards && row->id == kIdOfFirstPlace + index)
            return RankRange { .row = row, .first = first, .last = row->awardNumber, .isEndOfTable = rowsLeft == 0 };
        // A row that ends at 3 makes the next one begin at 4. Rows of other families move this
        // too, so the first ranking row may get an odd start; holds and label do not mind, as they
        // go by last alone up to place 3.
        first = row->awardNumber + 1;
    }
    return std::nullopt;
}

const NationScoreAwardConfig* findStageAward(int type, int number)
{
    for (const NationScoreAwardConfig* row : allConfigs<NationScoreAwardConfig>())
        if (row->awardStyle == type && row->awardNumber == number)
            return row;
    return nullptr;
}

void sortScoredCities(std::span<int32_t> cityIds)
{
    static constexpr int kFirstYields[] = { 1, 8, 2, 0 };
    sortBy(cityIds, [](int id) {
        static const CityConfig kUnknown;
        const CityConfig* found = id >= 1 ? findConfig<CityConfig>(id) : nullptr;
        const CityConfig& city = found ? *found : kUnknown;
        const auto place = std::ranges::find(kFirstYields, city.awardParam) - std::begin(kFirstYields);
        // False sorts before true, so empty places go last and unknown cities just before them.
        // Within a type, params 1, 8, 2 and 0 lead in that order; the rest share place 4 and go by
        // their number.
        return std::tuple(id < 1, !found, city.awardType, place, city.awardParam, descending(city.awardCount));
    });
}

std::optional<std::string> seasonCountdown(int seconds)
{
    // With days of 86400 seconds, 90061 splits into 1 day, 1 hour, 1 minute and 1 second.
    const int hours = seconds % kDay / kHour, minutes = seconds % kHour / kMinute, rest = seconds % kMinute;
    if (seconds >= kDay)
        return formatText(kDaysFormat, seconds / kDay, hours, minutes, rest);
    if (seconds >= kHour)
        return formatText(kHoursFormat, hours, minutes, rest);
    if (seconds >= kMinute)
        return formatText(kMinutesFormat, minutes, rest);
    return seconds >= 1 ? std::optional(formatText(kSecondsFormat, rest)) : std::nullopt;
}

// A remainder of 0, as after exactly one day, gives nothing.
std::optional<std::string> contestCountdown(int seconds) { return seasonCountdown(seconds % kDay); }
