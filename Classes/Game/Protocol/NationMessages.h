/*
 * Numbers the messages that tell listeners about changes in the nation, its officials, its members
 * and the peerage. The type in the brackets is what a message brings along: nothing, a single
 * value or a result of the server. Those without a record only say that something changed, and the
 * listener then reads the new state from NationProcessor, which stores it before posting.
 */
#pragma once

#include "Game/Runtime/Message.h"

// Naming the two types is enough to declare the messages. Code that reads a result needs its full
// definition.
struct S2CCommonAwardResult;
struct S2CCommonResult;

// Posted once for each updated entry, so one sync may bring it several times.
inline constexpr Message<> kOfficialsChanged { 528 };
inline constexpr Message<> kNationChanged { 529 };
inline constexpr Message<> kOfficialCandidatesArrived { 530 };
inline constexpr Message<> kPeerageCountsArrived { 537 };
inline constexpr Message<> kPeeragePlayersArrived { 538 };
inline constexpr Message<> kPeerageTasksArrived { 539 };
// NationProcessor posts it with a null record, so a listener must not read the result unchecked.
inline constexpr Message<S2CCommonResult> kPlayerPortraitChanged { 543 };
inline constexpr Message<> kNationMembersArrived { 545 };
inline constexpr Message<> kNationLogArrived { 582 };
inline constexpr Message<> kNationStoreArrived { 586 };
inline constexpr Message<> kCountrySurpriseChanged { 588 };
inline constexpr Message<> kNationScoreChanged { 589 }; // nobody posts it
inline constexpr Message<int> kCantonOpened { 524 }; // the result's value
inline constexpr Message<int> kCantonOpenRefused { 525 }; // the result's value
inline constexpr Message<int> kCantonCancelled { 526 }; // the result's value
inline constexpr Message<int> kCantonCancelRefused { 527 }; // the result's value
inline constexpr Message<S2CCommonResult> kOfficialAppointed { 531 };
inline constexpr Message<S2CCommonResult> kOfficialApplied { 532 };
inline constexpr Message<S2CCommonResult> kOfficialDismissed { 533 };
inline constexpr Message<S2CCommonResult> kOfficialResignAnswered { 534 };
inline constexpr Message<> kNationLevelRaised { 535 };
inline constexpr Message<S2CCommonAwardResult> kPeerageSalaryAnswered { 540 };
inline constexpr Message<S2CCommonResult> kPeerageTaskAnswered { 541 };
inline constexpr Message<S2CCommonAwardResult> kPeerageRaised { 542 }; // opens features; brings the awards, if any
inline constexpr Message<S2CCommonResult> kNationMemberOpened { 546 };
inline constexpr Message<S2CCommonResult> kNationMemberLocked { 547 };
inline constexpr Message<> kNationStoreBought { 587 };
