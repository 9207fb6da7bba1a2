#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

struct NationScoreAwardConfig;

/// What an award of the country war was given for: CountryAwardEntry::style.
enum WarAwardStyle {
    kDayScoreAward,
    kOfficialAward,
    kTreasureBoxAward,
    kDayRankingAward,
    kTotalRankingAward,
    kSettlementAward
};

/// The families of the table of awards that can be listed: NationScoreAwardConfig::awardStyle.
enum StageAwardType { kOfficialAwards = 1, kRankingAwards = 3, kCampStageAwards = 5 };

/// The places of a ranking that win one row of awards.
struct RankRange {
    const NationScoreAwardConfig* row = nullptr;
    int first = 1; // behind the table's row before
    int last = 0;
    bool isEndOfTable = false;

    bool isSinglePlace() const { return last <= 3; }
    bool spans(int rank) const { return first <= rank && rank <= last; }
    bool holds(int rank) const { return isSinglePlace() ? rank == last : spans(rank); }
    std::string label() const; // "2", "4--10"
};
int countRankRanges();
std::optional<RankRange> findRankRange(int index); // the best places have index 0
/// The row of a post or of a camp's stage; null when there is none.
const NationScoreAwardConfig* findStageAward(int type, int number);

/// By what they yield, and the richer first. Unknown cities follow, then the empty places.
void sortScoredCities(std::span<int32_t> cityIds);

// Countdowns in the shortest form that fits; nothing for a time that is over.
std::optional<std::string> seasonCountdown(int seconds);
std::optional<std::string> contestCountdown(int seconds); // it leaves whole days out
