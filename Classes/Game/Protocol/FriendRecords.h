/*
 * Defines the messages and the fixed record layouts with which friends and duels are exchanged.
 * Records named S2C arrive from the server and start with their id, except FriendEntry, which is
 * the repeated element of the three player lists. They are read as raw memory, so field order,
 * sizes and the packing of 4 are part of the protocol, and the assertions stop the build when a
 * layout's size changes.
 */
#pragma once

#include "Game/Protocol/CommonRecords.h"
#include "Game/Runtime/Message.h"

// Declared early because the messages below name these types as their payload before the
// definitions.
struct S2CDuelAnswer;
struct S2CFriendGift;
struct S2CFriendOperation;

inline constexpr Message<> kFriendsArrived { 145 }; // the friends, or who asks to be one
inline constexpr Message<> kFoundFriendsArrived { 146 };
inline constexpr Message<> kFriendApplied { 147 };
inline constexpr Message<> kFriendGiftGiven { 148 };
inline constexpr Message<S2CFriendGift> kFriendGiftReceived { 149 };
inline constexpr Message<S2CFriendOperation> kFriendDeleted { 150 };
inline constexpr Message<S2CFriendOperation> kFriendReplied { 151 };
inline constexpr Message<> kDuelCancelled { 152 };
inline constexpr Message<> kDuelDeployed { 155 };
// Payload of kDuelRequested, telling the dialog whether the player was asked or is asking.
enum DuelMode : int32_t { kDuelIncoming = 1, kDuelOutgoing = 2 };
inline constexpr Message<DuelMode> kDuelRequested { 156 };
inline constexpr Message<S2CDuelAnswer> kDuelAnswered { 157 };

// friendOrder sorts by these values upwards, so renumbering them would also reorder the lists.
enum FriendRelation : int32_t { kHasApplied = 1, kWasAsked = 2, kIsFriend = 3 };

#pragma pack(push, 4)

struct FriendEntry {
    int32_t playerId;
    char name[32];
    int32_t portrait;
    int32_t camp;
    int32_t fighting;
    int32_t peerage;
    int32_t vipLevel;
    int32_t isOnline;
    int32_t relation; // FriendRelation
    int32_t isGiftGiven; // today
    int32_t isGiftWaiting;
    int32_t lastOnline; // server time
};
// Eleven 32-bit words and the 32 bytes of the name make 76; isOnline follows the id, the name and
// five words, 4 + 32 + 20 = 56.
static_assert(sizeof(FriendEntry) == 76 && offsetof(FriendEntry, isOnline) == 56);

/// An award with the id of the friend who gave it.
struct S2CFriendGift {
    int32_t id = 65;
    int32_t unused4;
    int32_t result; // 0 received
    int32_t playerId;
    int32_t isGiftWaiting; // the friend's new value
    AwardSlots awards;
    int32_t extras[5];
};
static_assert(sizeof(S2CFriendGift) == sizeof(S2CCommonAwardResult));

struct S2CFriendOperation {
    int32_t id = 64;
    // Also the index into the handler table in processOperateResult.
    int32_t operation; // 0 apply, 1 answer an application, 2 delete, 3 give a gift
    int32_t result;
    int32_t playerId;
    int32_t relation;
    int32_t isGiftGiven;
    int32_t isGiftWaiting;
};
static_assert(sizeof(S2CFriendOperation) == 28);

struct S2CDuelRequest {
    int32_t id = 40;
    int32_t playerId;
    int32_t value;
    char name[32];
};
static_assert(sizeof(S2CDuelRequest) == 44);

struct S2CDuelAnswer {
    int32_t id = 41;
    // Keeps answer at byte 36, after the id and these eight words.
    int32_t unused4[8];
    int32_t answer; // 0 asked, 1 offline, 2 busy
};
static_assert(sizeof(S2CDuelAnswer) == 40);

struct S2CDuelAgreed {
    int32_t id = 42;
    int32_t unused4;
};
static_assert(sizeof(S2CDuelAgreed) == 8);

struct S2CDuelBegin {
    int32_t id = 43;
    int32_t playerId; // the opponent
    // Copied to the battle's mirrorSide, where 1 means that the deploy lists are mirrored.
    int32_t side; // the player's
};
static_assert(sizeof(S2CDuelBegin) == 12);

/// Outgoing 46 (recommend, without a name) and 47 (find).
struct RequestFriendFind {
    // A search keeps this default; the recommendation overrides it with 46.
    int32_t id = 47;
    char name[32];
};
static_assert(sizeof(RequestFriendFind) == 36);

#pragma pack(pop)
