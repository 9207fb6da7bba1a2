#pragma once

#include <string>
#include <string_view>

struct ContendRankingConfig;

/// S2CContendState::state
enum ContendState { kContendIdle, kContendDispatching, kContendFighting, kContendCoolingDown, kContendScheduled };
/// S2CContendState::playerStates, of those on the stage
enum ContenderState {
    kContenderAbsent,
    kContenderWaiting,
    kContenderDispatching,
    kContenderDeployed,
    kContenderFighting,
    kContenderWon,
    kContenderLost,
    kContenderCancelled,
    kContenderLeft,
};

// Empty for a state that is not known.
std::string contendStateText(int state);
std::string_view contenderStatePicture(int state);

/// The band of the ranking awards that a place lies in; the last for those beyond it. Null for a player without a
/// place.
const ContendRankingConfig* findRankingBand(int ranking);
/// Its places: "4 - 10", or one number.
std::string rankingRangeText(const ContendRankingConfig& band);
