#pragma once

#include <string>
#include <vector>

/// S2CVersusInfo::state
enum VersusState {
    kVersusClosed,
    kVersusJoining,
    kVersusMatching,
    kVersusPreparing,
    kVersusFighting,
    kVersusResult,
    kVersusResting,
};

inline constexpr int kVersusPhases = 5;
inline constexpr const char* kVersusWinnerMark = "versus/versus_contend_win.png";

/// The mark on the panel's strip, and the view, that stand for a state: 0 to 4.
int versusPhaseOf(int state);
std::string versusStateText(int state); // empty for one that is not known
int versusJoinLimit(); // a day

/// Where a score stands on a ladder whose rungs, these scores, are evenly spaced: 0 to 100.
int ladderPercent(std::vector<int> rungs, int score);
