#pragma once

/// In the request for a list of players each has the same number.
enum RankingKind {
    kNoRanking = -1,
    kGuildRanking = 0,
    kStrengthRanking = 1,
    kLevelRanking = 2,
    kPeerageRanking = 3,
    kArenaRanking = 4,
    kExploitRanking = 5,
    kContestRanking = 6, // kContestList in the request
};
inline constexpr int kContestList = 4;
