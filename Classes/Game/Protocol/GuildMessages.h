/*
 * Gives the client's guild notices their numbers and payload types, so that the poster and its
 * listeners agree at compile time. A handler such as GuildProcessor::processInfo first stores what
 * has come in and then posts one of these constants. A Message<> carries nothing, so its listener
 * reads the new state from the processor or the player; a typed one hands over a pointer to the
 * record or value. The numbers are a set of their own, not the ids of incoming records: 245 here
 * is kGuildCreateAnswered, while incoming record 245 removes a work.
 */
#pragma once

#include "Game/Runtime/Message.h"

// Forward declarations are enough to name the payload types. Code that reads a payload must
// include the header that defines it, such as GuildWorkRecords.h for S2CGuildWork.
struct S2CCommonAwardResult;
struct S2CCommonResult;
struct S2CGuildLetter;
struct S2CGuildWork;

// Posted once the new value is in the player's attributes, so listeners read it there.
inline constexpr Message<> kPlayerContestLevelChanged { 174 };
inline constexpr Message<> kPlayerContestRankingChanged { 175 };
inline constexpr Message<> kGuildInfoArrived { 246 };
inline constexpr Message<> kGuildMembersArrived { 247 };
inline constexpr Message<> kGuildsArrived { 248 };
inline constexpr Message<> kPlayerPeerageChanged { 265 };
inline constexpr Message<> kStrategyArrived { 272 };
inline constexpr Message<> kGuildLogArrived { 276 };
inline constexpr Message<> kGuildTechsArrived { 287 };
inline constexpr Message<> kGuildGiftsArrived { 291 };
inline constexpr Message<> kGuildGiftKeyChanged { 294 };
inline constexpr Message<> kGuildLettersArrived { 302 };
inline constexpr Message<S2CGuildLetter> kGuildLetterArrived { 303 };
inline constexpr Message<> kAppliedGuildsArrived { 309 };
inline constexpr Message<> kGuildApplicantsArrived { 310 };
// Uses the same struct as the guild's letters, so the payload's type does not tell the two apart.
inline constexpr Message<S2CGuildLetter> kNationLetterArrived { 603 };
inline constexpr Message<> kNationLettersArrived { 604 };
inline constexpr Message<S2CCommonResult> kGuildCreateAnswered { 245 };
inline constexpr Message<S2CCommonResult> kGuildJoinAnswered { 250 };
inline constexpr Message<> kGuildEdited { 251 };
inline constexpr Message<> kGuildConfigSaved { 252 };
inline constexpr Message<int> kGuildMemberOperated { 253 }; // the result's value
inline constexpr Message<> kGuildLeft { 254 };
inline constexpr Message<> kGuildDismissed { 255 };
inline constexpr Message<S2CCommonResult> kGuildApplyRefused { 311 };
inline constexpr Message<S2CCommonResult> kGuildApplyApproved { 312 };
inline constexpr Message<S2CCommonResult> kGuildPacketPublished { 266 };
inline constexpr Message<> kGuildPacketOfAnother { 267 };
inline constexpr Message<S2CCommonResult> kStrategyPublishAnswered { 273 };
inline constexpr Message<S2CCommonResult> kStrategyCancelAnswered { 274 };
inline constexpr Message<S2CCommonResult> kTechDonated { 288 };
inline constexpr Message<> kTechRecommended { 289 };
inline constexpr Message<> kGuildGiftReceived { 293 };
inline constexpr Message<> kGuildLetterSubmitted { 304 };
inline constexpr Message<> kGuildLetterRemoved { 305 };
inline constexpr Message<> kGuildTaskAwarded { 307 };
inline constexpr Message<S2CCommonAwardResult> kGuildSignedIn { 308 };
inline constexpr Message<> kPlayerGuildChanged { 249 };
inline constexpr Message<> kKickedFromGuild { 280 };
inline constexpr Message<> kGuildApplicationApproved { 313 };

// Works that members help with
inline constexpr Message<> kWorksChanged { 282 };
inline constexpr Message<S2CGuildWork> kWorkAdded { 283 };
// Posted once for each held work that the record updated; a sync that matches no work posts
// nothing.
inline constexpr Message<S2CGuildWork> kWorkChanged { 284 };
// Concerns helpCount alone; the list of works to help with has kHelpWorksArrived.
inline constexpr Message<> kHelpCountChanged { 285 };
inline constexpr Message<> kHelpWorksArrived { 286 };

// Packets, supplies and tasks
inline constexpr Message<> kPacketsArrived { 260 };
inline constexpr Message<> kPacketHistoryArrived { 261 };
inline constexpr Message<> kPacketRankingArrived { 262 };
inline constexpr Message<> kPacketReceived { 263 };
inline constexpr Message<> kPacketReviewed { 264 };
inline constexpr Message<> kSuppliesSentArrived { 295 };
inline constexpr Message<> kSuppliesReceivedArrived { 296 };
inline constexpr Message<> kGuildTasksArrived { 306 };
inline constexpr Message<> kGuildSupplySupplied { 297 };
inline constexpr Message<S2CCommonResult> kGuildSupplyCancelled { 298 };
inline constexpr Message<S2CCommonResult> kGuildSupplyReceived { 299 };
inline constexpr Message<S2CCommonResult> kGuildSupplyRejected { 300 };
inline constexpr Message<S2CCommonResult> kGuildSupplyRemoved { 301 };
