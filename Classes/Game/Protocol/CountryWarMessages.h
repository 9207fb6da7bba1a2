/*
 * Declares the messages that tell the client's listeners what changed in the country war. Each
 * constant ties a number to the payload type its listeners receive; a Message<> has no payload, so
 * the listener reads the stored state instead. The numbers are separate from those of the server's
 * records: 317 is kSlotInfoArrived here, while incoming record 317 goes to
 * processWatcherInvateNotify. A new constant needs a number that none of the others has.
 */
#pragma once

#include "Game/Runtime/Message.h"

#include <vector>

// Naming a type as a template argument does not need its definition, so declarations do here. Code
// that reads a payload's fields must include the record's own header, such as
// CountryTroopRecords.h for S2CMarch.
struct CountryEncampInfo;
struct S2CBanditPoint;
struct S2CCommonAwardResult;
struct S2CCommonResult;
struct S2CConvoyMovement;
struct S2CCountryBattleReport;
struct S2CCountryBroadCityInfo;
struct S2CCountryBroadSlotInfo;
struct S2CCountryCityInfo;
struct S2CCountrySlotInfo;
struct S2CCountryWatcherInspireNotify;
struct S2CEncamp;
struct S2CGatherMarch;
struct S2CMarch;
struct S2CResourcePoint;
struct S2CTreasureBoxAward;
struct S2CWatchOnline;

// Cities and their slots
inline constexpr Message<> kCityListArrived { 315 };
// Also posted for a city that has no stored record, so the payload can be the only copy of it.
inline constexpr Message<S2CCountryCityInfo> kCityInfoArrived { 316 };
// The payload is a copy of slotInfo, made after its heroes were limited.
inline constexpr Message<S2CCountrySlotInfo> kSlotInfoArrived { 317 };
// Posted once the stored city records have been patched, so a listener may read either those or
// the payload.
inline constexpr Message<S2CCountryBroadCityInfo> kCityChanged { 318 };
inline constexpr Message<> kCityStoresChanged { 319 }; // nobody posts it
inline constexpr Message<S2CCountryBroadSlotInfo> kSlotChanged { 320 };
inline constexpr Message<> kCityResourcesChanged { 339 }; // nobody posts it
// Follows kCityChanged, and only when a listed city passed into or out of the hands of the
// player's camp on this map.
inline constexpr Message<> kOwnCityCountChanged { 365 };
// Names no city, so a listener has to read again the level of the city it shows.
inline constexpr Message<> kCityLevelChanged { 592 };

// Marches, camps and convoys
inline constexpr Message<> kMarchesChanged { 332 };
inline constexpr Message<S2CMarch> kMarchAdded { 333 };
inline constexpr Message<S2CMarch> kMarchChanged { 334 };
inline constexpr Message<> kOwnMarchEnded { 335 };
inline constexpr Message<> kGatherMarchesArrived { 357 };
inline constexpr Message<S2CGatherMarch> kGatherMarchAdded { 358 };
inline constexpr Message<S2CGatherMarch> kGatherMarchChanged { 359 };
inline constexpr Message<int> kGatherMarchRemoved { 360 }; // its id
inline constexpr Message<> kOwnGroupsChanged { 367 };
inline constexpr Message<S2CEncamp> kEncampAdded { 368 };
inline constexpr Message<S2CEncamp> kEncampChanged { 369 };
inline constexpr Message<int> kEncampRemoved { 370 }; // its id
inline constexpr Message<std::vector<CountryEncampInfo>> kCityEncampsArrived { 371 };
inline constexpr Message<S2CConvoyMovement> kConvoyAdded { 455 };
inline constexpr Message<S2CConvoyMovement> kConvoyChanged { 456 };
inline constexpr Message<int> kConvoyRemoved { 457 }; // its movement id
inline constexpr Message<S2CCommonResult> kCaptureDispatchAnswered { 321 }; // none when a battle was continued
inline constexpr Message<S2CCommonResult> kMoveToCityAnswered { 324 };
inline constexpr Message<> kHeroSetOut { 326 }; // the city panel has sent him
inline constexpr Message<int> kDevelopFightEnded { 379 }; // its id; the server tells of none
inline constexpr Message<S2CCommonResult> kTransferAccepted { 345 };
inline constexpr Message<S2CCommonResult> kMarchSpedUp { 347 };
inline constexpr Message<S2CCommonResult> kMarchCalledBack { 348 };
inline constexpr Message<S2CCommonResult> kTransferSpedUp { 349 };
inline constexpr Message<S2CCommonResult> kTransferCalledBack { 350 };

// Resource points, bandits and barbarians
inline constexpr Message<> kResourceInfoArrived { 351 };
inline constexpr Message<> kResourcePointsArrived { 352 };
inline constexpr Message<int> kResourcePointAdded { 353 }; // its point
inline constexpr Message<S2CResourcePoint> kResourcePointChanged { 354 };
// Posted after the removal, so the point can no longer be looked up; -1 means that the removed id
// was not stored.
inline constexpr Message<int> kResourcePointRemoved { 355 }; // its point or -1
// Comes in two situations. When all points are removed, they are still stored during this message;
// when a new list arrives, the store already holds the new points and kResourcePointsArrived
// follows.
inline constexpr Message<> kResourcePointsCleared { 356 };
// Has two senders: an answer about a bandit posts it with a null payload after banditInfo was
// filled, a battle report with the report itself. A listener must test the payload before reading
// it.
inline constexpr Message<S2CCountryBattleReport> kBanditInfoArrived { 380 };
inline constexpr Message<> kBanditPointsArrived { 381 };
inline constexpr Message<S2CBanditPoint> kBanditPointAdded { 382 };
inline constexpr Message<S2CBanditPoint> kBanditPointChanged { 383 };
inline constexpr Message<int> kBanditPointRemoved { 384 }; // its point or -1
// Same two situations as kResourcePointsCleared, with the bandit points.
inline constexpr Message<> kBanditPointsCleared { 385 };
inline constexpr Message<> kBarbariansChanged { 482 };
inline constexpr Message<int> kGatherAccepted { 362 }; // the result's value
inline constexpr Message<S2CCommonResult> kGatherRetreatAnswered { 363 };
inline constexpr Message<> kBarbarianLured { 484 };

// Defence
inline constexpr Message<> kWholeDefenseArrived { 398 };
// The guards are in slotDefense; for kWholeDefenseArrived they are in wholeDefense, already
// sorted.
inline constexpr Message<> kSlotDefenseArrived { 400 };
inline constexpr Message<S2CCommonResult> kSlotWithdrawAnswered { 325 };
inline constexpr Message<S2CCommonResult> kDefenseWithdrawAnswered { 402 };
inline constexpr Message<S2CCommonResult> kDefenseDispatchAnswered { 403 };

// Watching a battle
inline constexpr Message<> kWatchLayoutArrived { 411 };
inline constexpr Message<S2CWatchOnline> kWatchOnlineChanged { 412 };
inline constexpr Message<> kWatchersChanged { 414 };
inline constexpr Message<int> kTreasureBoxDropped { 416 }; // the box
inline constexpr Message<int> kTreasureBoxChanged { 417 }; // the box
inline constexpr Message<int> kTreasureBoxRemoved { 418 }; // the box
inline constexpr Message<S2CTreasureBoxAward> kTreasureBoxAwarded { 419 };
inline constexpr Message<S2CCountryWatcherInspireNotify> kWatcherInspired { 420 };
inline constexpr Message<S2CCommonResult> kInspireAnswered { 415 };
inline constexpr Message<S2CCommonAwardResult> kWatchSupportAwarded { 389 };

// The war, its seasons and awards
inline constexpr Message<> kSeasonAwardsArrived { 277 };
inline constexpr Message<> kSeasonRankingArrived { 278 };
inline constexpr Message<> kCupsArrived { 561 };
inline constexpr Message<> kCupCampsArrived { 562 };
inline constexpr Message<> kCupLordsArrived { 563 };
inline constexpr Message<> kMercenariesArrived { 578 };
inline constexpr Message<> kSupportersArrived { 580 };
inline constexpr Message<S2CCommonAwardResult> kSeasonAwardReceived { 279 };
inline constexpr Message<S2CCommonAwardResult> kWarCoinTurnedIn { 390 };
inline constexpr Message<S2CCommonAwardResult> kWarCoinTurnedOut { 391 };
inline constexpr Message<> kCountryWarStateChanged { 328 };
inline constexpr Message<> kCountryWarStateArrived { 338 };
