#pragma once

#include "Game/Data/PropNumbers.h"
#include "Game/Protocol/ConvoyRecords.h"

#include <optional>
#include <span>
#include <string>

struct ConvoyTaskConfig;

inline constexpr int kConvoyPlaces = 5; // in a group
inline constexpr int kConvoyLoads = 5; // of a whole cargo

/// What ConvoyProcessor::requestConvoyGroupOp() takes.
enum ConvoyGroupOp { kNoGroupOp, kCreateGroup, kJoinGroup, kLeaveGroup, kDismissGroup, kKickOut, kInviteToGroup };
/// The requests that the results of those name.
enum ConvoyGroupRequest {
    kCreateGroupRequest = 343,
    kDismissGroupRequest = 344,
    kJoinGroupRequest = 345,
    kLeaveGroupRequest = 346,
    kKickOutRequest = 347,
};

// --- The player's group

bool isInConvoyGroup();
bool isConvoyCaptain();
/// The frame of the group panel's layout.
int convoyGroupFrame(bool isInGroup, bool isCaptain, bool isUnderWay);
/// The caption of a button that does this; empty for what has none.
std::string groupOpCaption(ConvoyGroupOp operation);
/// The text that tells the result of a request; 0 for other requests.
int groupOpResultText(int requestId, bool isDone);
/// Whether a group with such a leader may be joined; the player is told when not.
bool requireLeaderPeerage(int peerage);
bool requireFreePlace(int memberCount);

// --- Starting a convoy

/// With a tip when he may not.
bool mayStartConvoy(const ConvoyTaskConfig& task);
/// What the captain is asked: it names those who go with him, or else those who cannot.
std::string convoyStartQuestion(const ConvoyTaskConfig& task, std::span<const GroupMemberMain> members);

// --- On the road

/// The row of a record's kind, which counts from 1; or null.
const ConvoyTaskConfig* findConvoyTask(int kind);
std::string convoyRoute(int startCity, int targetCity); // empty when a city is unknown
std::string convoyCargo(int remaining);

struct ConvoyClock {
    int secondsLeft(int now) const { return endTime - now; }
    double percent(int now) const; // 100 without a duration

    int endTime = 0;
    int duration = 0;
};
/// The end moves on while robbers hold the convoy, so that its countdown stands.
ConvoyClock convoyClock(const ConvoyMovement& movement, int now);
/// By its movement, where the map has one.
ConvoyClock convoyClock(const ConvoyInfo& convoy);

struct ConvoyYield {
    int amount = 0;
    int merit = 0;
    friend bool operator==(ConvoyYield, ConvoyYield) = default;
};
/// Its flat part shrinks with the cargo too, and the bonus comes on top. Nothing without the rows of its kind and
/// level.
std::optional<ConvoyYield> convoyYield(const ConvoyInfo& convoy);
